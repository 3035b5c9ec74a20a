#pragma once

#include "framework/core/values/numbers.h"
#include "standins/windows/types.h"

namespace Zalmo {

// How many pixels of a device one logical unit covers. Every result is cut towards zero.
class DeviceScale
{
public:
    constexpr explicit DeviceScale(double factor)
        : m_factor(factor)
    {
    }

    int32_t toDevice(double value) const { return truncateToInt32(value * m_factor); }
    POINT toDevice(POINT point) const { return { toDevice(point.x), toDevice(point.y) }; }
    SIZE toDevice(SIZE size) const { return { toDevice(size.cx), toDevice(size.cy) }; }
    RECT toDevice(const RECT& rect) const
    {
        return { toDevice(rect.left), toDevice(rect.top), toDevice(rect.right), toDevice(rect.bottom) };
    }

    int32_t toLogical(double value) const { return truncateToInt32(value / m_factor); }
    POINT toLogical(POINT point) const { return { toLogical(point.x), toLogical(point.y) }; }
    SIZE toLogical(SIZE size) const { return { toLogical(size.cx), toLogical(size.cy) }; }
    RECT toLogical(const RECT& rect) const
    {
        return { toLogical(rect.left), toLogical(rect.top), toLogical(rect.right), toLogical(rect.bottom) };
    }
    // The origin, then the size: so a window is as large wherever it stands.
    RECT toLogicalBySize(const RECT& rect) const
    {
        const POINT origin = toLogical(POINT { rect.left, rect.top });
        const double width = static_cast<double>(rect.right) - rect.left;
        const double height = static_cast<double>(rect.bottom) - rect.top;
        return { origin.x, origin.y, origin.x + toLogical(width), origin.y + toLogical(height) };
    }

private:
    double m_factor;
};

}
