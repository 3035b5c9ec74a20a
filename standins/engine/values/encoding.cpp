#include "standins/engine/encoding.h"

#include "standins/windows/text.h"
#include <algorithm>

namespace VxCore {

namespace {

constexpr std::size_t kSpecials = 32;
constexpr char16_t kFirstSpecial = 0x80;

// Five bytes have no character, and stand for themselves.
constexpr char16_t kWindows1252[kSpecials + 1] =
    u"\u20AC\x81\u201A\u0192\u201E\u2026\u2020\u2021\u02C6\u2030\u0160\u2039\u0152\x8D\u017D\x8F"
    u"\x90\u2018\u2019\u201C\u201D\u2022\u2013\u2014\u02DC\u2122\u0161\u203A\u0153\x9D\u017E\u0178";

// The first name of a form is the one that it gives for itself.
constexpr Encoding kEncodings[] = {
    { "UTF-8", Encoding::Form::Utf8 },
    { "UTF8", Encoding::Form::Utf8 },
    { "UCS-2LE", Encoding::Form::Utf16 },
    { "UTF-16LE", Encoding::Form::Utf16 },
    { "UTF-16", Encoding::Form::Utf16 },
    { "UCS-2BE", Encoding::Form::Utf16BigEndian },
    { "UTF-16BE", Encoding::Form::Utf16BigEndian },
    { "BINARY", Encoding::Form::SingleByte, 0xFF },
    { "ASCII", Encoding::Form::SingleByte, 0x7F, '?' },
    { "ISO-8859-1", Encoding::Form::SingleByte, 0xFF, '?' },
    { "LATIN1", Encoding::Form::SingleByte, 0xFF, '?' },
    { "windows-1252", Encoding::Form::SingleByte, 0xFF, '?', kWindows1252 },
    { "CP1252", Encoding::Form::SingleByte, 0xFF, '?', kWindows1252 },
};

}

const Encoding* Encoding::find(const String& name)
{
    for (const Encoding& encoding : kEncodings)
        if (name.ucmp(encoding.name) == 0)
            return &encoding;
    return nullptr;
}

const Encoding& Encoding::utf8()
{
    return *find("UTF-8");
}

const Encoding& Encoding::utf16(bool bigEndian)
{
    return *find(bigEndian ? "UCS-2BE" : "UCS-2LE");
}

const Encoding& Encoding::windows1252()
{
    return *find("windows-1252");
}

bool Encoding::isOfAnyByteOrder() const
{
    return std::string_view(name) == "UTF-16";
}

namespace {

std::u16string unitsOfPairs(std::string_view bytes, bool bigEndian)
{
    std::u16string units(bytes.size() / 2, u'\0');
    for (std::size_t i = 0; i < units.size(); ++i) {
        auto first = static_cast<uint8_t>(bytes[2 * i]);
        auto second = static_cast<uint8_t>(bytes[2 * i + 1]);
        units[i] = static_cast<char16_t>(bigEndian ? first << 8 | second : second << 8 | first);
    }
    return units;
}

std::string pairsOfUnits(std::u16string_view units, bool bigEndian)
{
    std::string bytes;
    bytes.reserve(units.size() * 2);
    for (char16_t unit : units) {
        char low = static_cast<char>(unit & 0xFF);
        char high = static_cast<char>(unit >> 8);
        bytes += bigEndian ? high : low;
        bytes += bigEndian ? low : high;
    }
    return bytes;
}

bool decodeUtf8(std::string_view bytes, String& text)
{
    text.clear();
    if (bytes.empty())
        return true;
    INT size = static_cast<INT>(bytes.size());
    INT length = MultiByteToWideChar(CP_UTF8, MB_ERR_INVALID_CHARS, bytes.data(), size, nullptr, 0);
    bool isValid = length > 0;
    if (!isValid)
        length = MultiByteToWideChar(CP_UTF8, 0, bytes.data(), size, nullptr, 0);
    std::u16string units(static_cast<std::size_t>(length), u'\0');
    MultiByteToWideChar(CP_UTF8, 0, bytes.data(), size, units.data(), length);
    text = std::move(units);
    return isValid;
}

std::string encodeUtf8(const String& text)
{
    if (text.isEmpty())
        return {};
    INT length = static_cast<INT>(text.length());
    INT size = WideCharToMultiByte(CP_UTF8, 0, text.data(), length, nullptr, 0, nullptr, nullptr);
    std::string bytes(static_cast<std::size_t>(size), '\0');
    WideCharToMultiByte(CP_UTF8, 0, text.data(), length, bytes.data(), size, nullptr, nullptr);
    return bytes;
}

String decodeSingleBytes(std::string_view bytes, const char16_t* special)
{
    if (!special)
        return Encoder::fromBinary(bytes);
    std::u16string units(bytes.size(), u'\0');
    std::ranges::transform(bytes, units.begin(), [special](char byte) -> char16_t {
        const auto value = static_cast<uint8_t>(byte);
        const bool isSpecial = value >= kFirstSpecial && value < kFirstSpecial + kSpecials;
        return isSpecial ? special[value - kFirstSpecial] : value;
    });
    return units;
}

}

bool Encoding::decode(std::string_view bytes, String& text) const
{
    switch (form) {
    case Form::Utf8:
        return decodeUtf8(bytes, text);
    case Form::Utf16:
    case Form::Utf16BigEndian:
        text = unitsOfPairs(bytes, form == Form::Utf16BigEndian);
        return bytes.size() % 2 == 0;
    case Form::SingleByte:
        text = decodeSingleBytes(bytes, special);
    }
    return true;
}

char Encoding::encode(char16_t unit) const
{
    const std::u16string_view specials(special ? special : u"");
    if (const std::size_t index = specials.find(unit); index != specials.npos)
        return static_cast<char>(kFirstSpecial + index);
    const bool isTaken = unit >= kFirstSpecial && unit < kFirstSpecial + specials.size();
    return unit > largest || isTaken ? replacement : static_cast<char>(unit);
}

std::string Encoding::encode(const String& text) const
{
    if (form == Form::Utf8)
        return encodeUtf8(text);
    if (form != Form::SingleByte)
        return pairsOfUnits(text.view(), form == Form::Utf16BigEndian);

    std::string bytes = Encoder::toBinary(text);
    for (std::size_t i = 0; replacement && i < bytes.size(); ++i)
        if (text[i] >= kFirstSpecial)
            bytes[i] = encode(text[i]);
    return bytes;
}

}
