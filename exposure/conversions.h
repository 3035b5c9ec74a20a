#pragma once

#include "hostactions/identifiers.h"
#include <span>
#include <string_view>

namespace Plexa {

// Texts with their length in the first byte. What does not fit is error 1200, and nothing is written.
void toPascalString(std::string_view text, std::span<char> buffer);
void fromPascalString(const char* pascalString, std::span<char> buffer);

// Halves go away from zero; a negative number keeps its bits.
uint32_t roundToUInt32(double number);

}
