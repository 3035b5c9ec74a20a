#pragma once

#include "framework/core/values/rect_math.h"

namespace Zalmo {

// The direction in which a bar or a slider goes, so that nothing has to be written once for each.
struct Axis
{
    bool isVertical = false;

    constexpr int32_t of(CPoint point) const { return isVertical ? point.y : point.x; }
    constexpr int32_t start(const CRect& rect) const { return isVertical ? rect.top : rect.left; }
    constexpr int32_t end(const CRect& rect) const { return isVertical ? rect.bottom : rect.right; }
    constexpr int32_t length(const CRect& rect) const { return isVertical ? heightOf(rect) : widthOf(rect); }
    constexpr CPoint size(int32_t length, int32_t thickness) const
    {
        return isVertical ? CPoint(thickness, length) : CPoint(length, thickness);
    }
    // What of a rectangle lies between two places along the direction.
    constexpr CRect cut(const CRect& rect, int32_t from, int32_t to) const
    {
        return isVertical ? CRect(rect.left, from, rect.right, to) : CRect(from, rect.top, to, rect.bottom);
    }
};

constexpr bool containsPoint(const CRect& rect, CPoint point)
{
    return point.x >= rect.left && point.x < rect.right && point.y >= rect.top && point.y < rect.bottom;
}

}
