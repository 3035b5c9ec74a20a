/*
 * Plain value types that start out as zeros and compare member by member, so two values are equal
 * just when their numbers match exactly, with no tolerance for rounding.
 */
#pragma once

// What widgets tell and take beside texts, truths and sizes.
namespace Vantix {

struct ValueAndLimits
{
    double value = 0;
    double minimum = 0;
    double maximum = 0;
    friend bool operator==(const ValueAndLimits&, const ValueAndLimits&) = default;
};

struct ScrollDeltas
{
    double step = 0;
    double jump = 0;
    friend bool operator==(const ScrollDeltas&, const ScrollDeltas&) = default;
};

struct TextRange
{
    unsigned start = 0;
    unsigned end = 0;
    friend bool operator==(const TextRange&, const TextRange&) = default;
};

}
