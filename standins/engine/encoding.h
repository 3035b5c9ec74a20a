#pragma once

#include "standins/engine/string.h"

namespace VxCore {

// A character encoding of files and connections, known by its names.
class STANDIN_API Encoding
{
public:
    enum class Form { Utf8, Utf16, Utf16BigEndian, SingleByte };

    // Names are compared without regard to case; null for an unknown one.
    static const Encoding* find(const String& name);
    static const Encoding& utf8();
    static const Encoding& utf16(bool bigEndian);
    static const Encoding& windows1252();

    // One unit for each byte, and no text at all.
    bool isBinary() const { return form == Form::SingleByte && !replacement; }
    // Whether only the text itself tells its byte order.
    bool isOfAnyByteOrder() const;

    // False when some of the bytes have no meaning in the encoding; they become U+FFFD.
    bool decode(std::string_view bytes, String& text) const;
    std::string encode(const String& text) const;

    const char* name;
    Form form;
    // Of a single-byte encoding: the largest character, and what stands for those beyond it.
    char16_t largest = 0;
    char replacement = 0;
    // The characters of the bytes from 0x80 to 0x9F, where they are not those of the same number.
    const char16_t* special = nullptr;

private:
    char encode(char16_t unit) const;
};

}
