#pragma once

#include "framework/core/values/longest_length.h"
#include "standins/engine/values/geometry.h"
#include <algorithm>
#include <cstdint>
#include <limits>

// Whole numbers of the back end's geometry. Vantix::Point and Vantix::Dimension are what scripts see of them.
namespace Vantix {

struct Place
{
    int x = 0;
    int y = 0;
    friend bool operator==(const Place&, const Place&) = default;
};

struct Size
{
    int width = 0;
    int height = 0;
    friend bool operator==(const Size&, const Size&) = default;
};

// Scripts write any 32-bit numbers. What is worked out from them is kept to the same range.
constexpr int clamped(int64_t length)
{
    using Limits = std::numeric_limits<int>;
    return static_cast<int>(std::clamp<int64_t>(length, Limits::min(), Limits::max()));
}

// Scripts measure in units of their own: device coordinates divided by a factor for each direction.
constexpr double kHorizontalScale = 1.0;
constexpr double kVerticalScale = 1.0;

constexpr Place toScriptUnits(Place place)
{
    return { static_cast<int>(place.x / kHorizontalScale), static_cast<int>(place.y / kVerticalScale) };
}
constexpr int toDeviceUnits(int length, double scale)
{
    constexpr double kLongest = Zalmo::kLongestLength;
    return static_cast<int>(std::clamp(length * scale, -kLongest, kLongest));
}
constexpr Place toDeviceUnits(Place place)
{
    return { toDeviceUnits(place.x, kHorizontalScale), toDeviceUnits(place.y, kVerticalScale) };
}
constexpr Size toScriptUnits(Size size)
{
    return { static_cast<int>(size.width / kHorizontalScale),
        static_cast<int>(size.height / kVerticalScale) };
}
constexpr Size toDeviceUnits(Size size)
{
    return { toDeviceUnits(size.width, kHorizontalScale), toDeviceUnits(size.height, kVerticalScale) };
}
constexpr VxCore::Rect toScriptUnits(const VxCore::Rect& rect)
{
    return { rect.left / kHorizontalScale, rect.top / kVerticalScale, rect.right / kHorizontalScale,
        rect.bottom / kVerticalScale };
}
constexpr VxCore::Rect toDeviceUnits(const VxCore::Rect& rect)
{
    return { rect.left * kHorizontalScale, rect.top * kVerticalScale, rect.right * kHorizontalScale,
        rect.bottom * kVerticalScale };
}

}
