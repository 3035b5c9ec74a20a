#pragma once

#include "standins/engine/values/geometry.h"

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

// Scripts measure in units of their own: device coordinates divided by a factor for each direction.
constexpr double kHorizontalScale = 1.0;
constexpr double kVerticalScale = 1.0;

constexpr Place toScriptUnits(Place place)
{
    return { static_cast<int>(place.x / kHorizontalScale), static_cast<int>(place.y / kVerticalScale) };
}
constexpr Place toDeviceUnits(Place place)
{
    return { static_cast<int>(place.x * kHorizontalScale), static_cast<int>(place.y * kVerticalScale) };
}
constexpr Size toScriptUnits(Size size)
{
    return { static_cast<int>(size.width / kHorizontalScale),
        static_cast<int>(size.height / kVerticalScale) };
}
constexpr Size toDeviceUnits(Size size)
{
    return { static_cast<int>(size.width * kHorizontalScale),
        static_cast<int>(size.height * kVerticalScale) };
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
