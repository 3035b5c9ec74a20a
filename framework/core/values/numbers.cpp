/*
 * Converts doubles to whole and fixed-point numbers and between degrees and radians. The integer
 * conversions share one template that saturates, because casting a double that does not fit is
 * undefined in C++.
 */
#include "framework/core/values/numbers.h"
#include <cmath>
#include <limits>

namespace Zalmo {

namespace {

template <class Integer> Integer truncated(double value)
{
    // 2^31 or 2^63, which a double holds exactly while the greatest integer may not.
    constexpr double kEnd = -static_cast<double>(std::numeric_limits<Integer>::min());
    // Not a number fails both comparisons below and would reach the cast.
    if (std::isnan(value))
        return 0;
    if (value >= kEnd)
        return std::numeric_limits<Integer>::max();
    return value <= -kEnd ? std::numeric_limits<Integer>::min() : static_cast<Integer>(value);
}

}

double roundToNearest(double value)
{
    // -2.5 becomes -3 and then stays -3; floor(value + 0.5) would give -2.
    return value >= 0 ? std::floor(value + 0.5) : std::ceil(value - 0.5);
}

double floorValue(double value)
{
    return std::floor(value);
}

double ceilValue(double value)
{
    return std::ceil(value);
}

int32_t truncateToInt32(double value)
{
    return truncated<int32_t>(value);
}

int64_t truncateToInt64(double value)
{
    return truncated<int64_t>(value);
}

double pi()
{
    static const double value = std::acos(-1.0);
    return value;
}

double degreesToRadians(double degrees)
{
    return pi() * (degrees / 180);
}

double radiansToDegrees(double radians)
{
    return radians * 180 / pi();
}

int32_t doubleToFixed(double value)
{
    // 1.5 becomes 98304. From 32768 upwards the result stays at the greatest int32_t.
    return truncateToInt32(roundToNearest(value * 65536));
}

}
