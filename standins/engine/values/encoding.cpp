#include "standins/engine/encoding.h"

#include "standins/windows/text.h"

namespace VxCore {

namespace {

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

const Encoding& Encoding::latin1()
{
    return *find("ISO-8859-1");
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
        text = Encoder::fromBinary(bytes);
    }
    return true;
}

std::string Encoding::encode(const String& text) const
{
    if (form == Form::Utf8)
        return encodeUtf8(text);
    if (form != Form::SingleByte)
        return pairsOfUnits(text.view(), form == Form::Utf16BigEndian);

    std::string bytes = Encoder::toBinary(text);
    for (std::size_t i = 0; replacement && i < bytes.size(); ++i)
        if (text[i] > largest)
            bytes[i] = replacement;
    return bytes;
}

}
