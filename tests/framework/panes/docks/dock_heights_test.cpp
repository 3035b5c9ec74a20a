/*
 * Checks how stacked docks divide a height and how they change when a border between two of them
 * moves. Both tests feed tables of plain DockHeight values to shareHeight and moveBorder, so they
 * need no window. Those functions change the docks in place, and heightsOf then picks out the
 * heights for the comparison.
 */
#include "framework/panes/docks/dock_heights.h"

#include <gmock/gmock.h>
#include <vector>

namespace Zalmo {
namespace {

std::vector<int32_t> heightsOf(const std::vector<DockHeight>& docks)
{
    std::vector<int32_t> heights;
    for (const DockHeight& dock : docks)
        heights.push_back(dock.height);
    return heights;
}

TEST(DockHeights, AreShared)
{
    struct Case
    {
        const char* name;
        int32_t available;
        std::vector<DockHeight> docks;
        std::vector<int32_t> heights;
    };
    // The elements of an initializer_list are const, but shareHeight has to write to the docks,
    // hence the vector.
    for (Case& each : std::vector<Case> {
             { "None", 100, {}, {} },
             { "By their shares", 100, { { 0, 10, 500, 0.25 }, { 0, 10, 500, 0.75 } }, { 25, 75 } },
             { "One has enough", 100, { { 0, 10, 30, 0.5 }, { 0, 10, 500, 0.5 } }, { 30, 70 } },
             { "One needs more", 100, { { 0, 60, 90, 0.5 }, { 0, 10, 500, 0.5 } }, { 60, 40 } },
             { "A rest", 100, { { 0, 0, 500, 1.0 / 3 }, { 0, 0, 500, 1.0 / 3 }, { 0, 0, 500, 1.0 / 3 } },
                 { 34, 33, 33 } },
             { "All have enough", 100, { { 0, 0, 30, 0.5 }, { 0, 0, 20, 0.5 } }, { 30, 20 } },
             { "New ones want all", 100, { { 0, 10, 500, 1 }, { 0, 10, 500, 1 } }, { 50, 50 } },
             { "No room", 40, { { 0, 30, 500, 0.5 }, { 0, 30, 500, 0.5 } }, { 30, 30 } },
             { "Endless", INT32_MAX, { { 0, 0, INT32_MAX, 0.5 }, { 0, 0, 9, 0.5 } }, { INT32_MAX - 9, 9 } },
         }) {
        // Limits win over shares: of 100 in halves, a dock that takes at most 30 leaves 70, and
        // one that needs 60 leaves 40. Minimums hold even without room, so 30 and 30 stay in 40.
        shareHeight(each.docks, each.available);
        EXPECT_EQ(heightsOf(each.docks), each.heights) << each.name;
    }
}

TEST(DockHeights, FollowABorder)
{
    struct Case
    {
        int32_t offset;
        Others below;
        std::vector<int32_t> heights;
    };
    for (const Case& each : std::initializer_list<Case> {
             { 0, Others::GiveWay, { 50, 50, 50 } },
             { 20, Others::GiveWay, { 50, 70, 30 } },
             // The second one can have 80, the third must keep 20.
             { 100, Others::GiveWay, { 100, 80, 20 } },
             { 100, Others::HoldBack, { 50, 80, 20 } },
             { 100, Others::Stay, { 100, 80, 50 } },
             { -70, Others::GiveWay, { 20, 10, 90 } },
             { -70, Others::HoldBack, { 50, 10, 90 } },
         }) {
        std::vector<DockHeight> docks { { 50, 20, 100 }, { 50, 10, 80 }, { 50, 20, 90 } };
        // Border 2 lies above the third dock. At an offset of 100 the second dock grows by 30 to
        // its maximum of 80. Then the first grows to 100 under GiveWay, but stays at 50 under
        // HoldBack.
        moveBorder(docks, 2, each.offset, each.below);
        EXPECT_EQ(heightsOf(docks), each.heights) << each.offset << ' ' << static_cast<int>(each.below);
    }
}

}
}
