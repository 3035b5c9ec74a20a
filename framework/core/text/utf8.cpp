#include "framework/core/text/utf8.h"
#include <algorithm>
#include <cstring>

namespace Zalmo {

namespace {

constexpr uint8_t kCopyrightIn8BitText = 0xA9;

// The bytes of the character there, or 0 where none stands whole.
uint32_t wholeSequenceLength(const char* bytes, uint32_t available)
{
    const uint32_t length = utf8SequenceLength(bytes);
    if (length > available)
        return 0;
    for (uint32_t i = 1; i < length; ++i)
        if (utf8SequenceLength(bytes + i) != 0)
            return 0;
    return length;
}

}

uint32_t utf8Length(char32_t character)
{
    if (character < 0x80)
        return 1;
    if (character < 0x800)
        return 2;
    if (character < 0x10000)
        return 3;
    if (character < 0x200000)
        return 4;
    if (character < 0x4000000)
        return 5;
    return character < 0x7FFFFFFF ? 6 : utf8Length(kReplacementCharacter);
}

uint32_t encodeUtf8(char32_t character, char* buffer)
{
    static constexpr uint8_t kLeadBits[] = { 0, 0, 0xC0, 0xE0, 0xF0, 0xF8, 0xFC };

    if (character >= 0x7FFFFFFF)
        character = kReplacementCharacter;
    const uint32_t length = utf8Length(character);
    for (uint32_t i = length - 1; i > 0; --i) {
        buffer[i] = static_cast<char>(0x80 | (character & 0x3F));
        character >>= 6;
    }
    buffer[0] = static_cast<char>(kLeadBits[length] | character);
    return length;
}

char32_t readUtf8(const char* bytes, uint32_t& length)
{
    static constexpr uint8_t kLeadMask[] = { 0, 0x7F, 0x1F, 0x0F, 0x07, 0x03, 0x03 };

    length = utf8SequenceLength(bytes);
    if (length == 0)
        return kReplacementCharacter;
    char32_t character = static_cast<uint8_t>(bytes[0]) & kLeadMask[length];
    for (uint32_t i = 1; i < length; ++i)
        character = character << 6 | (static_cast<uint8_t>(bytes[i]) & 0x3F);
    return character;
}

uint32_t utf8ByteCount(const char* bytes, uint32_t characters)
{
    const char* end = bytes;
    while (characters-- > 0)
        end += utf8SequenceLength(end);
    return static_cast<uint32_t>(end - bytes);
}

uint32_t countUtf8Characters(char* bytes, uint32_t length, Repair repair, char replacement)
{
    uint32_t characters = 0;
    for (uint32_t offset = 0; offset < length; ++characters) {
        uint32_t step = wholeSequenceLength(bytes + offset, length - offset);
        if (step == 0) {
            if (repair == Repair::No)
                return characters;
            const bool isCopyright = static_cast<uint8_t>(bytes[offset]) == kCopyrightIn8BitText;
            bytes[offset] = isCopyright ? 'c' : replacement;
            step = 1;
        }
        offset += step;
    }
    return characters;
}

void fillRepeated(const char* sequence, uint32_t length, uint32_t count, char* destination)
{
    for (; count > 0; --count, destination += length)
        std::memcpy(destination, sequence, length);
}

void copyAscii(const char* source, char* destination, uint32_t count)
{
    std::transform(source, source + count, destination, [](char byte) { return byte & 0x80 ? '?' : byte; });
}

uint32_t utf16ToUtf8(const char16_t* units, char* output, uint32_t& count)
{
    char* end = output;
    uint32_t characters = 0;
    for (uint32_t i = 0; i < count; ++i, ++characters) {
        char32_t character = units[i];
        if (isHighSurrogate(units[i]) && i + 1 < count && isLowSurrogate(units[i + 1]))
            character = 0x10000 + ((character - 0xD800) << 10) + (units[++i] - 0xDC00);
        end += encodeUtf8(character, end);
    }
    count = characters;
    return static_cast<uint32_t>(end - output);
}

uint32_t utf8ToUtf16(const char* bytes, char16_t* output, uint32_t characters)
{
    char16_t* end = output;
    for (; characters > 0; --characters) {
        uint32_t length = 0;
        char32_t character = readUtf8(bytes, length);
        bytes += length;
        if (character > 0x10FFFF)
            character = kReplacementCharacter;
        if (character >= 0x10000) {
            character -= 0x10000;
            *end++ = static_cast<char16_t>(0xD800 + (character >> 10));
            character = 0xDC00 + (character & 0x3FF);
        }
        *end++ = static_cast<char16_t>(character);
    }
    return static_cast<uint32_t>(end - output);
}

void utf8ToUtf32(const char* bytes, char32_t* output, uint32_t characters)
{
    for (; characters > 0; --characters) {
        uint32_t length = 0;
        *output++ = readUtf8(bytes, length);
        bytes += length;
    }
}

uint32_t utf32ToUtf8(const char32_t* units, char* output, uint32_t count)
{
    char* end = output;
    for (uint32_t i = 0; i < count; ++i)
        end += encodeUtf8(units[i], end);
    return static_cast<uint32_t>(end - output);
}

}
