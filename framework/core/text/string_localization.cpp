#include "framework/core/memory/block.h"
#include "framework/core/process/process.h"
#include "framework/core/text/string.h"
#include "framework/core/text/string_table.h"
#include <algorithm>
#include <span>
#include <string>

namespace Zalmo {

namespace {

struct Escape
{
    char32_t character;
    std::u32string_view text;
};

constexpr Escape kBackslashEscapes[] = {
    { '"', U"\"" },
    { '\\', U"\\" },
    { 'n', U"\n" },
    { 'r', U"\r" },
    { 't', U"\t" },
};

constexpr Escape kCaretEscapes[] = {
    { '!', U"\u00AC" },
    { '"', U"\"" },
    { '#', U"\u2318" },
    { '*', U"*" },
    { 'A', U"'" },
    { 'B', U"\u2022" },
    { 'C', U"\u00A9" },
    { 'D', U"\u00B0" },
    { 'E', U"\u00EA" },
    { 'F', U"/" },
    { 'I', U"\u2206" },
    { 'L', U"\\" },
    { 'N', U"\r\n" },
    { 'O', U"Control" },
    { 'P', U"Alt" },
    { 'Q', U"?" },
    { 'R', U"\u00AE" },
    { 'S', U"\u2211" },
    { 'T', U"\u2122" },
    { 'U', U"\"" },
    { 'V', U"|" },
    { '[', U"\u201C" },
    { ']', U"\u201D" },
    { '^', U"^" },
    { '`', U"`" },
    { 'b', U"\b" },
    { 'e', U"\u00E9" },
    { 'l', U"\\" },
    { 'n', U"\n" },
    { 'o', U"control" },
    { 'p', U"alt" },
    { 'r', U"\r" },
    { 't', U"\t" },
    { '{', U"\u2018" },
    { '}', U"\u2019" },
};

uint32_t hexadecimalDigit(char32_t character)
{
    if (character >= '0' && character <= '9')
        return character - '0';
    const char32_t letter = character | 0x20;
    return letter >= 'a' && letter <= 'f' ? letter - 'a' + 10 : 0;
}

// Takes up to four digits off the text. Where the text ends early, the last digit found is not the lowest
// one.
char32_t takeCodePoint(std::u32string_view& text)
{
    char32_t value = 0;
    for (int place = 3; place >= 0 && !text.empty(); --place) {
        value += hexadecimalDigit(text.front());
        if (place > 0)
            value *= 16;
        text.remove_prefix(1);
    }
    return value;
}

}

CStr& CStr::unescape()
{
    if (view().find_first_of("\\^") == std::string_view::npos)
        return *this;

    CMemoryBlock characters;
    const uint32_t length = toUtf32(characters);
    std::u32string_view text(characters.as<char32_t>(), length);
    std::u32string result;
    while (!text.empty()) {
        const char32_t character = text.front();
        text.remove_prefix(1);
        if ((character != '\\' && character != '^') || text.empty()) {
            result += character;
            continue;
        }
        const char32_t code = text.front();
        text.remove_prefix(1);
        if (character == '^' && code == '+') {
            if (const char32_t value = takeCodePoint(text))
                result += value;
            continue;
        }
        const std::span<const Escape> escapes =
            character == '^' ? std::span<const Escape>(kCaretEscapes) : kBackslashEscapes;
        const auto escape = std::ranges::find(escapes, code, &Escape::character);
        if (escape != escapes.end())
            result += escape->text;
        else
            (result += character) += code;
    }
    return assignUtf32(result.data(), 0, static_cast<uint32_t>(result.size()));
}

CStr& CStr::localize()
{
    if (!isLocalizationKey())
        return *this;
    const std::string_view text = view().substr(3);
    const std::size_t equals = text.find('=');
    const std::string key(text.substr(0, equals));
    if (key.empty()) {
        clear();
        return *this;
    }
    const uint32_t keyLength = static_cast<uint32_t>(key.size());
    if (CStringTable::instance(true)->find(key.data(), keyLength, *this))
        return *this;

    CProcess* process = CProcess::getCurrent();
    if (!process || process->skipsHostLocalization() || !process->localizeThroughHost(*this)) {
        CStr fallback;
        if (equals != std::string_view::npos)
            fallback.setText(text.substr(equals + 1));
        *this = fallback.unescape();
    }
    CStringTable::instance(true)->insert(key.data(), keyLength, *this, Existing::Keep);
    return *this;
}

}
