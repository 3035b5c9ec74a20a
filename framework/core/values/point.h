/*
 * Defines a point in 16-bit, 32-bit, float and double coordinates, with conversions between them.
 * A conversion that keeps the value exactly is implicit, and one that may lose something is
 * explicit, so a loss has to be written out by the caller. The same rule lets mixed forms be
 * compared: the narrower point is widened first.
 */
#pragma once

#include "framework/core/values/numbers.h"
#include <cstdint>

namespace Zalmo {

// Places and extents in the four number forms. Whole numbers are cut towards zero; a 16-bit one keeps the low
// 16 bits.

struct CPoint;
struct CFloatPoint;
struct CDoublePoint;

// The narrowest form: it converts to the three others by itself, and nothing converts to it
// without a cast.
struct CShortPoint
{
    int16_t x = 0;
    int16_t y = 0;

    constexpr CShortPoint() = default;
    constexpr CShortPoint(int16_t x, int16_t y)
        : x(x)
        , y(y)
    {
    }
    explicit CShortPoint(const CPoint& point);
    explicit CShortPoint(const CFloatPoint& point);
    explicit CShortPoint(const CDoublePoint& point);
    friend constexpr bool operator==(const CShortPoint&, const CShortPoint&) = default;
};

struct CPoint
{
    int32_t x = 0;
    int32_t y = 0;

    constexpr CPoint() = default;
    constexpr CPoint(int32_t x, int32_t y)
        : x(x)
        , y(y)
    {
    }
    // Implicit, as an int32_t holds any int16_t.
    constexpr CPoint(const CShortPoint& point)
        : CPoint(point.x, point.y)
    {
    }
    // Not a number becomes 0, and values out of range stop at the ends of int32_t.
    explicit CPoint(const CFloatPoint& point);
    explicit CPoint(const CDoublePoint& point);
    friend constexpr bool operator==(const CPoint&, const CPoint&) = default;
};

struct CFloatPoint
{
    float x = 0;
    float y = 0;

    constexpr CFloatPoint() = default;
    constexpr CFloatPoint(float x, float y)
        : x(x)
        , y(y)
    {
    }
    constexpr CFloatPoint(const CShortPoint& point)
        : CFloatPoint(point.x, point.y)
    {
    }
    // Explicit, since a float has 24 significant bits: 16777217 becomes 16777216.
    constexpr explicit CFloatPoint(const CPoint& point)
        : CFloatPoint(static_cast<float>(point.x), static_cast<float>(point.y))
    {
    }
    explicit CFloatPoint(const CDoublePoint& point);
    // Compares the numbers exactly, without a tolerance; a coordinate that is not a number makes a
    // point unequal even to itself.
    friend constexpr bool operator==(const CFloatPoint&, const CFloatPoint&) = default;
};

// The widest form: a double holds any int32_t and any float exactly, so the other three convert to
// it implicitly.
struct CDoublePoint
{
    double x = 0;
    double y = 0;

    constexpr CDoublePoint() = default;
    constexpr CDoublePoint(double x, double y)
        : x(x)
        , y(y)
    {
    }
    constexpr CDoublePoint(const CShortPoint& point)
        : CDoublePoint(point.x, point.y)
    {
    }
    constexpr CDoublePoint(const CPoint& point)
        : CDoublePoint(point.x, point.y)
    {
    }
    constexpr CDoublePoint(const CFloatPoint& point)
        : CDoublePoint(point.x, point.y)
    {
    }
    // -1.5 becomes -2, whereas the conversion to CPoint cuts it to -1.
    CPoint floorToPoint() const;
    // Halves go up, also below zero.
    CPoint roundToPoint() const;
    friend constexpr bool operator==(const CDoublePoint&, const CDoublePoint&) = default;
};

}
