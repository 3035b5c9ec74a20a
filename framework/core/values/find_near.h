#pragma once

#include <algorithm>
#include <cstddef>

namespace Zalmo {

// Finds a thing in a long list by looking around the place where it, or one beside it, was found before.
// Answers the count when the thing is at no place.
template <class IsThere> std::size_t findNear(std::size_t former, std::size_t count, IsThere isThere)
{
    std::size_t below = std::min(former, count);
    for (std::size_t above = below; below > 0 || above < count; ++above) {
        if (above < count && isThere(above))
            return above;
        if (below > 0 && isThere(--below))
            return below;
    }
    return count;
}

}
