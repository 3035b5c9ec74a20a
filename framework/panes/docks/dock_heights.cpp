/*
 * Calculates new heights for a run of docks without touching a view: callers hand over a span of
 * DockHeight and find the heights changed in place. Both ways in rest on the same two steps,
 * finding how much room a dock has left in one direction and handing an amount to docks in turn
 * until it is used up. Sums run in 64 bits, so that large limits cannot overflow them.
 */
#include "framework/panes/docks/dock_heights.h"

#include "framework/core/values/numbers.h"
#include <cstdlib>
#include <ranges>

namespace Zalmo {

namespace {

// As far as a dock can grow, or with -1 shrink.
int32_t roomOf(const DockHeight& dock, int32_t direction)
{
    const int64_t room =
        direction > 0 ? int64_t { dock.maximum } - dock.height : int64_t { dock.height } - dock.minimum;
    return saturateToInt32(std::max<int64_t>(room, 0));
}

// What of the amount the docks take, one after the other.
template <class Docks> int64_t change(Docks&& docks, int64_t amount, int32_t direction)
{
    int64_t taken = 0;
    for (DockHeight& dock : docks) {
        const auto step = static_cast<int32_t>(std::min<int64_t>(roomOf(dock, direction), amount - taken));
        dock.height += direction * step;
        taken += step;
    }
    return taken;
}

}

void shareHeight(std::span<DockHeight> docks, int32_t available)
{
    int64_t least = 0;
    for (DockHeight& dock : docks) {
        dock.height = dock.minimum;
        least += dock.minimum;
    }
    if (least >= available)
        return;

    int64_t left = available;
    for (DockHeight& dock : docks) {
        const int32_t share = truncateToInt32(roundToNearest(dock.share * available));
        dock.height = std::max(std::min(share, dock.maximum), dock.minimum);
        left -= dock.height;
    }
    const int32_t direction = left > 0 ? 1 : -1;
    left = std::abs(left);
    // With 10 left and three docks that can grow, the first round gives 3 to each, the next gives
    // the last 1 to the first dock. A round in which no dock has room left ends the loop.
    for (int64_t changing = static_cast<int64_t>(docks.size()); left > 0 && changing > 0;) {
        const int64_t step = std::max<int64_t>(left / changing, 1);
        changing = 0;
        for (DockHeight& dock : docks) {
            left -= change(std::span(&dock, 1), std::min(step, left), direction);
            changing += roomOf(dock, direction) > 0;
        }
    }
}

void moveBorder(std::span<DockHeight> docks, std::size_t above, int32_t offset, Others below)
{
    const std::span<DockHeight> upper = docks.first(above);
    const std::span<DockHeight> lower = docks.subspan(above);
    const int32_t direction = offset < 0 ? -1 : 1;
    int64_t amount = std::abs(int64_t { offset });
    if (below == Others::HoldBack) {
        int64_t room = 0;
        for (const DockHeight& dock : lower)
            room += roomOf(dock, -direction);
        amount = std::min(amount, room);
    }
    // Reversed, so that the dock next to the border changes first. Only what was really taken
    // above is passed on below.
    const int64_t moved = change(upper | std::views::reverse, amount, direction);
    if (below != Others::Stay)
        change(lower, moved, -direction);
}

}
