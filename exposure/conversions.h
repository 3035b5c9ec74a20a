#pragma once

#include "exposure/class_description.h"
#include <span>
#include <string>
#include <string_view>

namespace Plexa {

// Four characters as one id, and back in reading order.
FourCharID fourCharStringToID(std::string_view fourCharacters);
std::string swapFourCharID(FourCharID id);

// Texts with their length in the first byte. What does not fit is error 1200, and nothing is written.
void toPascalString(std::string_view text, std::span<char> buffer);
void fromPascalString(const char* pascalString, std::span<char> buffer);

// Halves go away from zero; a negative number keeps its bits.
uint32_t roundToUInt32(double number);

}
