/*
 * Registers a script class for the length of a block and finds it by its ID. The constructor
 * enters it in the dictionary and the destructor takes it out, so the final lookup must fail.
 */
#include "tests/exposure/shapes.h"
#include <gmock/gmock.h>

using namespace Plexa;

namespace {

struct Circle
{
    static constexpr ClassNumber kClassNumber = 25900;
    static constexpr FourCharID classID = 'cCrc';
};

TEST(ClassDictionary, HoldsTheClassesInTheOrderOfTheirNumbers)
{
    {
        const TScriptClass<Circle> circle("Circle", kUsualMembers);
        EXPECT_THAT(classDictionary(), testing::IsSupersetOf<const ScriptClass*>({ &kShapeClass, &circle }));
        EXPECT_TRUE(std::ranges::is_sorted(classDictionary(), {}, &ScriptClass::number));
        EXPECT_EQ(findClassDescription('cCrc'), &circle);
        // Circle was registered without a way to make objects, so create() returns an empty
        // reference, unlike that of Paint.
        EXPECT_FALSE(circle.create());
        EXPECT_TRUE(liveCast<Paint>(findClassDescription('cPnt')->create().get()));
    }
    EXPECT_EQ(findClassDescription('cCrc'), nullptr);
}

}
