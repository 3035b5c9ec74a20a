/*
 * Gives a name's bucket number and a C string's length; a null pointer counts as length 0 and
 * hashes to bucket 0.
 */
#pragma once

#include <cstdint>
#include <cstring>

namespace Zalmo {

// Below the table size.
constexpr uint32_t hashBytes(const char* bytes, uint32_t length, uint32_t tableSize)
{
    uint32_t hash = 0;
    for (uint32_t i = 0; bytes && i < length; ++i)
        hash = (hash << 8 | static_cast<uint8_t>(bytes[i])) % tableSize;
    return hash;
}

inline uint32_t cStringLength(const char* text)
{
    return text ? static_cast<uint32_t>(std::strlen(text)) : 0;
}

}
