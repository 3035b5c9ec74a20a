/*
 * Looks up the elements of a collection by index, name and object, through the same calls that the
 * engine makes. A table of cases covers the calls and their codes; the other tests cover IDs and
 * names that are resolved in two steps, first to an ID and then to a value.
 */
#include "tests/exposure/shapes.h"
#include <gmock/gmock.h>

using namespace Plexa;
using VxCore::BasicArray;
using VxCore::Variant;

namespace {

const std::vector<const char*> kNames { "square", "circle" };

TEST(Collection, FindsElementsByIndexNameAndObject)
{
    auto shapes = newProxy<Shapes>(kNames);
    LiveRef<VxCore::LiveObject> circle = shapes->getElement(1);
    auto nameless = newProxy<Shapes>(kNames, ElementNames::No);
    struct Case
    {
        Shapes& shapes;
        FourCharID method;
        BasicArray arguments;
        int code;
        Variant result = {};
    };
    // Method 0 counts from 1: 2 gives the circle, 3 is past the end and gives null without an
    // error, 0 is refused. 'pidx' counts from 0, so the circle is 1 there. It compares objects,
    // not names, hence 1302 for another shape called "circle".
    for (const Case& test : std::initializer_list<Case> {
             { *shapes, 0, { 2 }, 0, circle },
             { *shapes, 0, { 3 }, 0, nullptr },
             { *shapes, 0, { 0 }, 1220 },
             { *shapes, 0, {}, 1220 },
             { *shapes, 0, { true }, 1220 },
             { *shapes, 0, { "circle" }, 0, circle },
             { *shapes, 'mByN', { "circle" }, 0, circle },
             { *shapes, 'mByN', {}, 1242 },
             { *shapes, 'pidx', { circle }, 0, 1 },
             { *shapes, 'pidx', { "circle" }, 1225 },
             { *shapes, 'pidx', { newProxy<Shape>("circle") }, 1302 },
             { *nameless, 0, { "square" }, 1304 },
             { *nameless, 'mByN', { "square" }, 1304 },
         }) {
        // Starts empty for each case, so a refused call must also leave the result untouched.
        Variant result;
        EXPECT_EQ(test.shapes.call(test.method, test.arguments, result, nullptr), test.code);
        EXPECT_EQ(result, test.result);
    }
}

TEST(Collection, RefusesIDsUnlessItKnowsThem)
{
    try {
        newProxy<Shapes>(kNames)->getByID(1);
        FAIL();
    } catch (const VxCore::Error& error) {
        EXPECT_EQ(error.getCode(), 1306);
    }
}

TEST(Collection, TakesAnUnknownNameForThatOfAnElement)
{
    auto shapes = newProxy<Shapes>(kNames);
    uint32_t id = 0;
    uint32_t kind = 0;
    Variant value;
    ASSERT_EQ(shapes->getIDForName("circle", id, kind, kJavaScript), 0);
    EXPECT_EQ(shapes->get(id, value, nullptr), 0);
    EXPECT_EQ(value, Variant(shapes->getElement(1)));

    // For JavaScript an unknown name still gets an ID, and the error, 1200, comes only when that
    // ID is read. For COM, or without element names, the name itself is refused.
    ASSERT_EQ(shapes->getIDForName("triangle", id, kind, kJavaScript), 0);
    EXPECT_EQ(shapes->get(id, value, nullptr), 1200);
    EXPECT_EQ(shapes->getIDForName("circle", id, kind, kCom), VxCore::kUnknownMember);
    EXPECT_EQ(newProxy<Shapes>(kNames, ElementNames::No)->getIDForName("square", id, kind, kJavaScript),
        VxCore::kUnknownMember);
}

}
