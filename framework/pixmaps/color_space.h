#pragma once

#include "framework/platform/color.h"

namespace Zalmo {

// From hue, saturation and brightness, which stand where red, green and blue do in the result. The hue goes
// once around in six sectors of 43, from red. What is shifted instead of divided stays a little below the
// pure colours.
constexpr CColor hsbToRgb8(CColor hsb)
{
    const uint32_t hue = hsb.red();
    const uint32_t saturation = hsb.green();
    const uint32_t brightness = hsb.blue();
    const auto scaled = [&](uint32_t part) {
        return static_cast<uint8_t>((65535 - part * saturation) * brightness >> 16);
    };
    const auto v = static_cast<uint8_t>(brightness);
    const auto p = static_cast<uint8_t>((255 - saturation) * brightness >> 8);
    const uint32_t part = hue % 43 * 6;
    const uint8_t q = scaled(part);
    const uint8_t t = scaled(255 - part);
    if (saturation == 0)
        return { v, v, v };
    switch (hue / 43) {
    case 0:
        return { v, t, p };
    case 1:
        return { q, v, p };
    case 2:
        return { p, v, t };
    case 3:
        return { p, q, v };
    case 4:
        return { t, p, v };
    default:
        return { v, p, q };
    }
}

}
