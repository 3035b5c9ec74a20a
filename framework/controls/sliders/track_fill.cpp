/*
 * Works out the colour at a place on a track, mixing in the colour model of the fill and
 * converting only the result.
 */
#include "framework/controls/sliders/track_fill.h"

#include "framework/core/values/numbers.h"
#include "framework/pixmaps/color_space.h"

namespace Zalmo {

namespace {

CColor mixed(CColor first, CColor second, double part)
{
    // Needs a part from 0 to 1, or the result may not fit a byte. From 0 to 200, 0.25 gives 50.
    const auto channel = [part](uint8_t from, uint8_t to) {
        return static_cast<uint8_t>(roundToNearest(from * (1 - part) + to * part));
    };
    return { channel(first.red(), second.red()), channel(first.green(), second.green()),
        channel(first.blue(), second.blue()) };
}

CColor inverted(CColor color)
{
    return CColor(~color.value & 0xFFFFFF);
}

}

CColor TrackFill::colorAt(double part) const
{
    constexpr CColor kGray(128, 128, 128);
    switch (kind) {
    case kSliderFill_Custom:
        return painter ? painter(part) : kGray;
    case kSliderFill_SolidRGB:
        return mixed(first, first, 0);
    case kSliderFill_SolidCMY:
        return inverted(first);
    case kSliderFill_SolidHSV:
        return hsbToRgb8(first);
    case kSliderFill_GradientRGB:
        return mixed(first, second, part);
    case kSliderFill_GradientCMY:
        return inverted(mixed(first, second, part));
    case kSliderFill_GradientHSV:
        // Hue is mixed as a plain number, not around the circle: halfway from 250 to 10 is 130.
        return hsbToRgb8(mixed(first, second, part));
    default:
        return kGray;
    }
}

}
