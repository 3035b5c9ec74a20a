/*
 * Registers class entries for the length of a block and looks them up by ID. Constructing an entry
 * adds it to the dictionary and destroying it takes it out, so the same lookup fails after the
 * block.
 */
#include "exposure/class_dictionary.h"

#include "tests/exposure/shapes.h"
#include <gmock/gmock.h>

using namespace Plexa;

namespace {

TEST(ClassDictionary, HoldsTheClassesInTheOrderOfTheirNumbers)
{
    {
        ClassEntry paint(kPaintClass, create<Paint>);
        ClassEntry shape(kShapeClass);
        // A superset is enough, as the dictionary may hold other entries too.
        EXPECT_THAT(classDictionary(), testing::IsSupersetOf({ &shape, &paint }));
        EXPECT_TRUE(std::is_sorted(classDictionary().begin(), classDictionary().end(),
            [](auto* left, auto* right) { return left->description.number < right->description.number; }));
        EXPECT_EQ(findClassDescription('cPnt'), &kPaintClass);
        EXPECT_TRUE(liveCast<Paint>(paint.factory().get()));
    }
    EXPECT_EQ(findClassDescription('cPnt'), nullptr);
}

}
