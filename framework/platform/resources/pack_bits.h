#pragma once

#include <cstdint>

namespace Zalmo {

// Bytes packed as runs: a count byte below 128 stands before one more literal bytes than it says, one above
// 128 before a byte that is repeated 257 - count times, and 128 stands for nothing.

// The destination needs room for one byte more per 128 begun. The answer is the size written.
uint32_t packBitsEncode(const uint8_t* source, uint8_t* destination, uint32_t size);
// Unpacks exactly that many bytes; the answer is the number of source bytes used. A last run that goes on
// behind them is cut. Throws the end-of-data error when the source holds too few.
uint32_t packBitsDecode(
    const uint8_t* source, uint32_t sourceSize, uint8_t* destination, uint32_t destinationSize);

}
