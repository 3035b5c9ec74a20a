/*
 * Converts between plain text and text with a length byte, checking the sizes before writing, and
 * rounds doubles to 32-bit patterns.
 */
#include "exposure/conversions.h"

#include "hostactions/errors.h"
#include "standins/engine/variant.h"
#include <algorithm>
#include <cmath>

namespace Plexa {

void toPascalString(std::string_view text, std::span<char> buffer)
{
    // The length byte takes one place, hence ">=": a buffer of 4 holds at most 3 characters.
    if (text.size() >= buffer.size() || text.size() > 255)
        throwError(Fault::Internal);
    buffer[0] = static_cast<char>(text.size());
    std::copy(text.begin(), text.end(), buffer.begin() + 1);
}

void fromPascalString(const char* pascalString, std::span<char> buffer)
{
    // Without the cast, a length above 127 would turn negative where char is signed.
    std::size_t length = static_cast<uint8_t>(pascalString[0]);
    if (length >= buffer.size())
        throwError(Fault::Internal);
    std::copy_n(pascalString + 1, length, buffer.begin());
    buffer[length] = 0;
}

uint32_t roundToUInt32(double number)
{
    // So -2.5 becomes -3 and comes back as 0xFFFFFFFD.
    return static_cast<uint32_t>(VxCore::toInt32(std::round(number)));
}

}
