/*
 * Defines a rectangle by its four edges in 16-bit, 32-bit, float and double numbers, with
 * conversions between them. As with the points, exact conversions are implicit and those that may
 * lose something are explicit. The constructors store edges as given, so a rectangle can have its
 * right edge before its left one; code that needs an area has to check.
 */
#pragma once

#include <cstdint>

namespace Zalmo {

// Right and bottom lie just outside. Numbers are converted as those of the points.

struct CRect;
struct CFloatRect;
struct CDoubleRect;

// From 10 to 30 covers the places 10 to 29, so the width is right - left, without adding 1.
struct CShortRect
{
    int16_t left = 0;
    int16_t top = 0;
    int16_t right = 0;
    int16_t bottom = 0;

    constexpr CShortRect() = default;
    constexpr CShortRect(int16_t left, int16_t top, int16_t right, int16_t bottom)
        : left(left)
        , top(top)
        , right(right)
        , bottom(bottom)
    {
    }
    explicit CShortRect(const CRect& rect);
    explicit CShortRect(const CFloatRect& rect);
    explicit CShortRect(const CDoubleRect& rect);
    friend constexpr bool operator==(const CShortRect&, const CShortRect&) = default;
};

struct CRect
{
    // The default is a rectangle of no size at 0, 0.
    int32_t left = 0;
    int32_t top = 0;
    int32_t right = 0;
    int32_t bottom = 0;

    constexpr CRect() = default;
    constexpr CRect(int32_t left, int32_t top, int32_t right, int32_t bottom)
        : left(left)
        , top(top)
        , right(right)
        , bottom(bottom)
    {
    }
    constexpr CRect(const CShortRect& rect)
        : CRect(rect.left, rect.top, rect.right, rect.bottom)
    {
    }
    // Edges are cut towards zero one by one, so -1.5 to 10.9 becomes -1 to 10: both edges move
    // inwards here, and the width is not kept.
    explicit CRect(const CFloatRect& rect);
    explicit CRect(const CDoubleRect& rect);
    friend constexpr bool operator==(const CRect&, const CRect&) = default;
};

struct CFloatRect
{
    float left = 0;
    float top = 0;
    float right = 0;
    float bottom = 0;

    constexpr CFloatRect() = default;
    constexpr CFloatRect(float left, float top, float right, float bottom)
        : left(left)
        , top(top)
        , right(right)
        , bottom(bottom)
    {
    }
    constexpr CFloatRect(const CShortRect& rect)
        : CFloatRect(rect.left, rect.top, rect.right, rect.bottom)
    {
    }
    // Explicit because large edges are rounded to what a float can hold, which can change the
    // width.
    explicit CFloatRect(const CRect& rect);
    explicit CFloatRect(const CDoubleRect& rect);
    friend constexpr bool operator==(const CFloatRect&, const CFloatRect&) = default;
};

// Takes the three other forms without loss, so CRect and CFloatRect use it as the step between
// them.
struct CDoubleRect
{
    double left = 0;
    double top = 0;
    double right = 0;
    double bottom = 0;

    constexpr CDoubleRect() = default;
    constexpr CDoubleRect(double left, double top, double right, double bottom)
        : left(left)
        , top(top)
        , right(right)
        , bottom(bottom)
    {
    }
    constexpr CDoubleRect(const CShortRect& rect)
        : CDoubleRect(rect.left, rect.top, rect.right, rect.bottom)
    {
    }
    constexpr CDoubleRect(const CRect& rect)
        : CDoubleRect(rect.left, rect.top, rect.right, rect.bottom)
    {
    }
    constexpr CDoubleRect(const CFloatRect& rect)
        : CDoubleRect(rect.left, rect.top, rect.right, rect.bottom)
    {
    }
    // The explicit conversion under a name, for callers who want the cut to be visible.
    CRect truncateToRect() const { return CRect(*this); }
    friend constexpr bool operator==(const CDoubleRect&, const CDoubleRect&) = default;
};

}
