#pragma once

#include <cstddef>
#include <cstdint>
#include <span>

namespace Zalmo {

struct DockHeight
{
    int32_t height;
    int32_t minimum;
    int32_t maximum;
    // What it gets of a height that is shared, from 0 to 1.
    double share = 0;
};

// Gives the docks their shares of a height, within their limits; what then is left over or missing is spread
// among those that can still change. When the minimums need more than there is, they have them all the same.
void shareHeight(std::span<DockHeight> docks, int32_t available);

enum class Others : uint8_t {
    // Go on below in the same height, as far as they can.
    GiveWay,
    // Only let the border go as far as they can give way.
    HoldBack,
    // Cannot change.
    Stay,
};
// Moves the border below the first `above` docks, which had these heights before. The nearest ones change
// first.
void moveBorder(std::span<DockHeight> docks, std::size_t above, int32_t offset, Others below);

}
