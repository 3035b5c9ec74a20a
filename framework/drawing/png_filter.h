#pragma once

#include <cstddef>
#include <cstdint>

namespace Zalmo {

// Rows of a PNG file are stored as differences from their neighbours. This gives a row its own bytes back;
// the row above has had its turn, and is all 0 for the first one. A row of an unknown type stays as it is.
void unfilterPNGRow(
    uint8_t filterType, uint8_t* row, const uint8_t* above, std::size_t size, uint32_t pixelBytes);

}
