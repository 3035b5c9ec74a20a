#pragma once

#include <algorithm>
#include <cstdint>

namespace Zalmo {

// Descriptions and scripts give any numbers. Lengths and places are kept to what is longer than any screen or
// list, and so short that the sum of a thousand of them does not overflow.
constexpr int32_t kLongestLength = 1'000'000;

constexpr int32_t limitedLength(int32_t length)
{
    return std::clamp(length, -kLongestLength, kLongestLength);
}

}
