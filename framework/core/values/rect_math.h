/*
 * Measures, moves and combines whole-number rectangles. Sums and differences are formed in 64 bits
 * and then saturated, mostly through movedPoint, so that large coordinates do not wrap around.
 * Rectangles without an area are accepted as input; intersectRects and unionRects give back all
 * zeros when no area is left.
 */
#pragma once

#include "framework/core/values/point.h"
#include "framework/core/values/rect.h"
#include <algorithm>

namespace Zalmo {

// Scripts can give any bounds. What gets out of range stays at its end.

constexpr bool isEmptyRect(const CRect& rect)
{
    // Edges in the wrong order count as empty, just like equal ones.
    return rect.left >= rect.right || rect.top >= rect.bottom;
}

constexpr int32_t widthOf(const CRect& rect)
{
    // From -2000000000 to 2000000000 the difference is 4000000000, which becomes 2147483647. Edges
    // in the wrong order give a negative width.
    return saturateToInt32(int64_t { rect.right } - rect.left);
}

constexpr int32_t heightOf(const CRect& rect)
{
    return saturateToInt32(int64_t { rect.bottom } - rect.top);
}

constexpr CPoint originOf(const CRect& rect)
{
    return { rect.left, rect.top };
}

constexpr CPoint movedPoint(CPoint point, int32_t dx, int32_t dy)
{
    return { saturateToInt32(int64_t { point.x } + dx), saturateToInt32(int64_t { point.y } + dy) };
}

constexpr CRect rectAt(CPoint origin, CPoint size)
{
    // A negative size puts the end before the origin, which makes an empty rectangle.
    const CPoint end = movedPoint(origin, size.x, size.y);
    return { origin.x, origin.y, end.x, end.y };
}

constexpr CRect movedRect(const CRect& rect, int32_t dx, int32_t dy)
{
    // The two corners saturate separately, so a rectangle pushed against the end of the range gets
    // smaller.
    const CPoint origin = movedPoint(originOf(rect), dx, dy);
    const CPoint end = movedPoint({ rect.right, rect.bottom }, dx, dy);
    return { origin.x, origin.y, end.x, end.y };
}

// By how much each edge moves inwards, or outwards.
constexpr CRect shrunkRect(const CRect& rect, const CRect& insets)
{
    // Insets of 1, 2, 3, 4 turn 0, 0, 100, 50 into 1, 2, 97, 46. Insets larger than the rectangle
    // leave the edges crossed.
    const CPoint origin = movedPoint(originOf(rect), insets.left, insets.top);
    const CPoint end = movedPoint({ rect.right, rect.bottom }, -insets.right, -insets.bottom);
    return { origin.x, origin.y, end.x, end.y };
}

constexpr CRect grownRect(const CRect& rect, const CRect& outsets)
{
    return shrunkRect(rect, { -outsets.left, -outsets.top, -outsets.right, -outsets.bottom });
}

constexpr bool containsRect(const CRect& outer, const CRect& inner)
{
    // Compares edges only, so an empty inner rectangle still has to lie within the outer one.
    return inner.left >= outer.left && inner.top >= outer.top && inner.right <= outer.right
        && inner.bottom <= outer.bottom;
}

// What both cover; all 0 when that is nothing.
constexpr CRect intersectRects(const CRect& left, const CRect& right)
{
    // For 0 to 10 and 20 to 30 this gives left 20 and right 10, which counts as empty. Rectangles
    // that only touch share nothing either.
    const CRect common { std::max(left.left, right.left), std::max(left.top, right.top),
        std::min(left.right, right.right), std::min(left.bottom, right.bottom) };
    return isEmptyRect(common) ? CRect() : common;
}

// The smallest rectangle around both, where an empty one does not count.
constexpr CRect unionRects(const CRect& left, const CRect& right)
{
    // An empty rectangle's position must not stretch the result, so it is dropped before the edges
    // are compared.
    if (isEmptyRect(left))
        return isEmptyRect(right) ? CRect() : right;
    if (isEmptyRect(right))
        return left;
    return { std::min(left.left, right.left), std::min(left.top, right.top),
        std::max(left.right, right.right), std::max(left.bottom, right.bottom) };
}

}
