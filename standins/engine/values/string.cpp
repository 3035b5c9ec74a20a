#include "standins/engine/string.h"

#include "standins/engine/encoding.h"
#include "standins/engine/localizer.h"
#include "standins/engine/values/number_text.h"
#include "standins/windows/text.h"
#include <algorithm>

namespace VxCore {

namespace {

bool isAscii(std::string_view text)
{
    return std::none_of(text.begin(), text.end(), [](char c) { return c & 0x80; });
}

}

bool String::isBlank(char16_t unit)
{
    return (unit >= 9 && unit <= 13) || unit == u' ' || unit == 0xA0 || unit == 0xFEFF || unit == 0x2028
        || unit == 0x2029 || unit == 0x3000;
}

String::String(const char* utf8)
    : String(utf8 ? std::string_view(utf8) : std::string_view())
{
}

// Not inline: the compiler takes the copy of a short literal for one beyond its end.
String::String(const char16_t* text)
    : m_text(text ? text : u"")
{
}

String::String(std::string_view utf8)
{
    if (isAscii(utf8))
        m_text.assign(utf8.begin(), utf8.end());
    else
        Encoding::utf8().decode(utf8, *this);
}

std::string String::toUtf8() const
{
    if (std::all_of(m_text.begin(), m_text.end(), [](char16_t unit) { return unit < 0x80; }))
        return std::string(m_text.begin(), m_text.end());
    return Encoding::utf8().encode(*this);
}

String& String::operator+=(std::u16string_view text)
{
    m_text += text;
    return *this;
}

String& String::operator+=(char16_t unit)
{
    m_text += unit;
    return *this;
}

namespace {

char16_t lowered(char16_t unit)
{
    if (unit < 0x80)
        return unit >= u'A' && unit <= u'Z' ? static_cast<char16_t>(unit + 32) : unit;
    CharLowerBuffW(&unit, 1);
    return unit;
}

}

int String::ucmp(const String& other) const
{
    std::size_t shared = std::min(length(), other.length());
    for (std::size_t i = 0; i < shared; ++i)
        if (int difference = lowered(m_text[i]) - lowered(other.m_text[i]))
            return difference;
    return length() < other.length() ? -1 : length() > other.length();
}

String String::toLower() const
{
    String result = *this;
    CharLowerBuffW(result.m_text.data(), static_cast<DWORD>(result.length()));
    return result;
}

String String::toUpper() const
{
    String result = *this;
    CharUpperBuffW(result.m_text.data(), static_cast<DWORD>(result.length()));
    return result;
}

String String::toMixed() const
{
    String result = toLower();
    bool startsWord = true;
    for (char16_t& unit : result.m_text) {
        if (startsWord)
            CharUpperBuffW(&unit, 1);
        startsWord = isBlank(unit) || unit == u'-';
    }
    return result;
}

String String::trimmed() const
{
    auto first = std::find_if_not(m_text.begin(), m_text.end(), isBlank);
    auto last = std::find_if_not(m_text.rbegin(), std::make_reverse_iterator(first), isBlank).base();
    return std::u16string(first, last);
}

String& String::convertLF(int mode)
{
    const std::u16string_view end = mode == 1 ? u"\r" : mode == 2 || mode == 0 ? u"\r\n" : u"\n";
    std::u16string converted;
    converted.reserve(m_text.size());
    for (std::size_t i = 0; i < m_text.size(); ++i) {
        if (m_text[i] != u'\r' && m_text[i] != u'\n') {
            converted += m_text[i];
            continue;
        }
        converted += end;
        if (m_text[i] == u'\r' && i + 1 < m_text.size() && m_text[i + 1] == u'\n')
            ++i;
    }
    m_text = std::move(converted);
    return *this;
}

String& String::localize()
{
    Localizer::localize(*this);
    return *this;
}

String String::fromNumber(double number, int radix)
{
    return NumberText::write(number, radix);
}

String Encoder::fromBinary(std::string_view bytes)
{
    std::u16string text(bytes.size(), u'\0');
    std::transform(bytes.begin(), bytes.end(), text.begin(), [](char c) { return static_cast<uint8_t>(c); });
    return text;
}

std::string Encoder::toBinary(const String& text)
{
    std::string bytes(text.length(), '\0');
    std::transform(text.view().begin(), text.view().end(), bytes.begin(),
        [](char16_t unit) { return static_cast<char>(unit & 0xFF); });
    return bytes;
}

}
