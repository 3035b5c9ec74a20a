/*
 * Runs scripts that assign bounds, sizes, locations and margins to an element and compares what
 * they read back as text. A failed script answers with its error code, so refusals go through the
 * same comparison. The last test leaves scripts aside and asks a bare Bounds object through put
 * and get.
 */
#include "tests/toolkit/toolkit_test.h"
#include "toolkit/layout/geometry_values.h"

using namespace Vantix;

namespace {

class GeometryValues : public ToolkitTest
{
};

TEST_F(GeometryValues, TakeAnyReasonableValue)
{
    // The rows share one element, so their order matters: the size assigned from bounds 1,2,3,5
    // takes the first two numbers, 1,2, and not the extent 2,3. Extents stay within int: from
    // -2000000000, the greatest width of 2147483647 ends at 147483647.
    for (auto [script, expected] : std::initializer_list<std::pair<const char*, const char*>> {
             { "root.bounds = [10, 20, 110, 70]; root.bounds", "10,20,110,70" },
             { "root.bounds = { x: 10, y: 20, width: 100, height: 50 }; root.bounds", "10,20,110,70" },
             { "root.bounds = { left: 1, top: 2, right: 3, bottom: 4 }; root.bounds", "1,2,3,4" },
             { "root.bounds = '[1, 2, 3, 5]'; root.bounds", "1,2,3,5" },
             { "root.bounds = '{ x: 1, y: 2, width: 3, height: 4 }'; root.bounds", "1,2,4,6" },
             { "root.bounds = { x: 1, y: 2 }", "19: Bad argument" },
             { "root.bounds = [1, 2, 3]", "19: Bad argument" },
             { "root.bounds = 5", "47" },
             { "root.bounds = [-2e9, 0, 2e9, 10]; root.bounds", "-2000000000,0,147483647,10" },
             { "root.bounds = { x: 2e9, y: 0, width: 2e9, height: 1 }; root.bounds.width", "147483647" },
             { "root.bounds = [1, 2, 3, 5]; root.margins = 5; root.margins", "5,5,5,5" },
             { "root.size = root.bounds; root.size", "1,2" },
             { "root.location = [1.7, 2.2]; root.location", "1,2" },
             { "root.size.length = 7", "46" },
             { "root.size.length", "2" },
         })
        EXPECT_THAT(run(script), testing::StartsWith(expected)) << script;
}

TEST_F(GeometryValues, StoreTheirChangesInTheElement)
{
    EXPECT_EQ(run("root.margins.left = 5; root.margins"), "5,0,0,0");
    // A maximum cuts a size set after it, and the next line shows that it also cuts one already
    // there. A minimum above the maximum is cut too, 250 to 200.
    EXPECT_EQ(run("root.size = [500, 500]; root.maximumSize = [300, 400]; root.size"), "300,400");
    EXPECT_EQ(run("root.maximumSize = [200, 200]; root.size"), "200,200");
    EXPECT_EQ(run("root.minimumSize = [250, 10]; root.minimumSize"), "200,10");
    EXPECT_EQ(
        run("var g = root.add('group'); g.bounds = [0, 0, 50, 60]; g.bounds.x = 5; g.bounds"), "5,0,50,60");
    // Each of these is a value of its own.
    EXPECT_EQ(
        run("g.bounds.left = g.bounds.top = 10; g.bounds[2] = g.bounds[3] = 90; g.bounds"), "10,10,90,90");
    EXPECT_EQ(run("g.minimumSize.width = g.minimumSize.height = 40; g.minimumSize"), "40,40");
}

TEST_F(GeometryValues, KeepTheSizeUntilThereIsAnOrigin)
{
    const auto bounds = newObject<Bounds>();
    Variant value;
    EXPECT_FALSE(bounds->isComplete());
    // The return value is 0 even though nothing is set, so the undefined value is what tells.
    EXPECT_EQ(bounds->get("left", value), 0);
    EXPECT_TRUE(value.isUndefined());
    // The width has to survive until the left edge is known; the right edge is then 10 + 100 =
    // 110.
    bounds->put("width", 100);
    bounds->put("left", 10);
    bounds->get("right", value);
    EXPECT_EQ(value, Variant(110));
    bounds->get("width", value);
    EXPECT_EQ(value, Variant(100));
}

}
