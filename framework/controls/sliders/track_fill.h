#pragma once

#include "framework/core/layout_constants.h"
#include "framework/platform/color.h"
#include <functional>

namespace Zalmo {

// The colours along a slider's track.
struct TrackFill
{
    using Painter = std::function<CColor(double part)>;

    int32_t kind = kSliderFill_None;
    // Read as red, green and blue, as cyan, magenta and yellow, or as hue, saturation and brightness.
    CColor first { 0xFF000000 };
    CColor second { 0xFFFFFFFF };
    // For the custom kind.
    Painter painter = {};

    // From 0 to 1 along the track.
    CColor colorAt(double part) const;
};

}
