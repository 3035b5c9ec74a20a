/*
 * Maps pixels between a source row and a longer or shorter target row, in 64 bits so that the
 * products do not overflow.
 */
#include "standins/windows/drawing/stretch.h"
#include <algorithm>

INT Stretch::toTarget(INT place) const
{
    return to + static_cast<INT>((int64_t { place } - from) * toSize / fromSize);
}

std::vector<Stretch::Run> Stretch::runs(INT start, INT end, INT first, INT last, bool isMean) const
{
    std::vector<Run> runs;
    runs.reserve(end - start);
    for (int64_t i = int64_t { start } - to; i < int64_t { end } - to; ++i) {
        // From 4 pixels to 2, the first target pixel gets 0 and 1 as a mean, or else only 1.
        const int64_t low =
            isMean ? i * fromSize / toSize : (2 * i + 1) * fromSize / (int64_t { toSize } * 2);
        const int64_t high = isMean ? std::max((i + 1) * fromSize / toSize, low + 1) : low + 1;
        const INT runStart = std::clamp(static_cast<INT>(from + low), first, last - 1);
        runs.push_back({ runStart, std::clamp(static_cast<INT>(from + high), runStart + 1, last) });
    }
    return runs;
}
