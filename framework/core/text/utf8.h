#pragma once

#include <algorithm>
#include <cstdint>
#include <string_view>

// UTF-8 in its first form, with up to six bytes for 31 bits. The readers trust their input: a string repairs
// what it takes in with countUtf8Characters.

namespace Zalmo {

constexpr char32_t kReplacementCharacter = 0xFFFD;

// The length of the sequence that a byte starts; 0 for a byte that continues one.
constexpr uint32_t utf8SequenceLength(const char* bytes)
{
    const uint8_t lead = static_cast<uint8_t>(*bytes);
    return lead < 0x80 ? 1
        : lead < 0xC0  ? 0
        : lead < 0xE0  ? 2
        : lead < 0xF0  ? 3
        : lead < 0xF8  ? 4
        : lead < 0xFC  ? 5
                       : 6;
}

constexpr bool isHighSurrogate(char32_t unit)
{
    return unit >= 0xD800 && unit < 0xDC00;
}
constexpr bool isLowSurrogate(char32_t unit)
{
    return unit >= 0xDC00 && unit < 0xE000;
}

uint32_t utf8Length(char32_t character);
// Room for six bytes; the number written. What does not fit into 31 bits becomes U+FFFD.
uint32_t encodeUtf8(char32_t character, char* buffer);
// A byte that continues a sequence gives U+FFFD and the length 0.
char32_t readUtf8(const char* bytes, uint32_t& length);

// The bytes of that many characters.
uint32_t utf8ByteCount(const char* bytes, uint32_t characters);
// The characters of a text in good order.
inline uint32_t countWholeCharacters(std::string_view text)
{
    return static_cast<uint32_t>(
        std::ranges::count_if(text, [](const char& byte) { return utf8SequenceLength(&byte) != 0; }));
}

enum class Repair : uint8_t { No, Yes };
// Without repair the count ends at the first byte that is no part of a whole sequence. With repair each such
// byte becomes the replacement, or 'c' where it is a copyright sign from an 8-bit text, and counts.
uint32_t countUtf8Characters(char* bytes, uint32_t length, Repair repair, char replacement = '?');

void fillRepeated(const char* sequence, uint32_t length, uint32_t count, char* destination);
// Any byte that is not ASCII becomes '?'.
void copyAscii(const char* source, char* destination, uint32_t count);

// The output needs room for 3 bytes per UTF-16 unit, 6 per UTF-32 unit, 2 units per character.
// `count` are units before and characters after.
uint32_t utf16ToUtf8(const char16_t* units, char* output, uint32_t& count);
uint32_t utf8ToUtf16(const char* bytes, char16_t* output, uint32_t characters);
void utf8ToUtf32(const char* bytes, char32_t* output, uint32_t characters);
uint32_t utf32ToUtf8(const char32_t* units, char* output, uint32_t count);

}
