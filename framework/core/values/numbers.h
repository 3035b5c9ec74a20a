#pragma once

#include <algorithm>
#include <cstdint>

namespace Zalmo {

// Halves are rounded away from zero.
double roundToNearest(double value);
double floorValue(double value);
double ceilValue(double value);

// Towards zero; a value out of range becomes the nearest number of the type, and no number becomes 0.
int32_t truncateToInt32(double value);
int64_t truncateToInt64(double value);
constexpr int32_t saturateToInt32(int64_t value)
{
    return static_cast<int32_t>(std::clamp<int64_t>(value, INT32_MIN, INT32_MAX));
}

// The low bound wins when the bounds are the wrong way round.
constexpr double clampDouble(double value, double low, double high)
{
    if (low > value)
        return low;
    return value > high ? high : value;
}

double pi();
double degreesToRadians(double degrees);
double radiansToDegrees(double radians);

// 16.16 fixed point.
constexpr double fixedToDouble(int32_t fixed)
{
    return fixed * (1.0 / 65536);
}
int32_t doubleToFixed(double value);
constexpr int32_t intToFixed(int32_t value)
{
    return static_cast<int32_t>(static_cast<uint32_t>(value) << 16);
}

}
