#pragma once

#include "framework/core/memory/block.h"

namespace Zalmo {

// a * b / 255 for numbers up to 255, rounded to the nearest and halves down. Number has 16 bits or more, or
// is a vector of such.
template <class Number> constexpr Number multiplyBytes(Number a, Number b)
{
    const Number product = a * b + 127;
    // The same as a division by 255.
    return (product + 1 + (product >> 8)) >> 8;
}

// All the results of `multiplyBytes`, that of a and b at a * 256 + b: each row of 256 bytes is a look-up
// table for one opacity.
class CBlendTable : public CMemoryBlock
{
public:
    CBlendTable();

    static const CBlendTable* instance(bool create = true);
};

}
