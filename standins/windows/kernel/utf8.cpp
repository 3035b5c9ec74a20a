/*
 * Converts between UTF-8 and UTF-16, once for text and once for names, with the same loops.
 * toUtf16 and toUtf8 handle what is well formed and leave the rest to a callback. For widen and
 * narrow that puts in U+FFFD; for names it keeps each damaged byte as a lone low surrogate, so
 * that narrowName can give back the exact bytes that widenName took.
 */
#include "standins/windows/kernel/utf8.h"
#include <algorithm>
#include <optional>

namespace {

constexpr char32_t kReplacement = 0xFFFD;
constexpr char16_t kDamagedByte = 0xDC00;
// A backslash that is part of a name becomes 0xDC5C, which tells it from one that separates.
constexpr char16_t kBackslash = kDamagedByte + '\\';

// Takes one character off the front. A damaged sequence goes as a whole and gives nothing.
std::optional<char32_t> takeCharacter(std::string_view& text)
{
    const auto byteAt = [&](std::size_t index) { return static_cast<unsigned char>(text[index]); };
    // The text must not be empty.
    const unsigned char lead = byteAt(0);
    if (lead < 0x80) {
        text.remove_prefix(1);
        return lead;
    }

    // Bytes from 80 to C1 and from F5 up cannot start a character. They count as length 1, which
    // is reported as damage below.
    const std::size_t length = lead < 0xC2 ? 1 : lead < 0xE0 ? 2 : lead < 0xF0 ? 3 : lead < 0xF5 ? 4 : 1;
    // The second byte tells overlong forms, surrogates and values past the end from good ones.
    unsigned char low = lead == 0xE0 ? 0xA0 : lead == 0xF0 ? 0x90 : 0x80;
    unsigned char high = lead == 0xED ? 0x9F : lead == 0xF4 ? 0x8F : 0xBF;
    // The mask leaves the payload of the lead byte: E2 82 AC gives 2, then 0x82, then 0x20AC.
    char32_t character = lead & (0x7F >> length);
    std::size_t taken = 1;
    for (; taken < length && taken < text.size() && byteAt(taken) >= low && byteAt(taken) <= high; ++taken) {
        character = character << 6 | (byteAt(taken) & 0x3F);
        low = 0x80;
        high = 0xBF;
    }
    // Takes only the bytes that fitted: in E2 41 the 41 stays and is read as "A" next.
    text.remove_prefix(taken);
    if (length == 1 || taken < length)
        return std::nullopt;
    return character;
}

void append(std::u16string& text, char32_t character)
{
    if (character < 0x10000) {
        text += static_cast<char16_t>(character);
        return;
    }
    // 0xD7C0 is 0xD800 less 0x10000 >> 10. U+1F600 gives 0xD83D here and 0xDE00 below.
    text += static_cast<char16_t>(0xD7C0 + (character >> 10));
    text += static_cast<char16_t>(0xDC00 + (character & 0x3FF));
}

void append(std::string& text, char32_t character)
{
    if (character < 0x80) {
        text += static_cast<char>(character);
        return;
    }
    const int continuations = character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
    // The shift makes the length marker: C0, E0 or F0 for one, two or three continuation bytes.
    text += static_cast<char>((0xFF00 >> (continuations + 1) & 0xFF) | character >> 6 * continuations);
    for (int i = continuations - 1; i >= 0; --i)
        text += static_cast<char>(0x80 | (character >> 6 * i & 0x3F));
}

template <class OnDamage> std::u16string toUtf16(std::string_view text, OnDamage onDamage)
{
    std::u16string result;
    result.reserve(text.size());
    while (!text.empty()) {
        const std::string_view rest = text;
        if (const auto character = takeCharacter(text))
            append(result, *character);
        else
            onDamage(result, rest.substr(0, rest.size() - text.size()));
    }
    return result;
}

// A high surrogate joins the low one after it, as D83D DE00 gives U+1F600, and the second unit is
// skipped. Any other surrogate goes to the callback.
template <class OnLoneSurrogate> std::string toUtf8(std::u16string_view text, OnLoneSurrogate onLoneSurrogate)
{
    std::string result;
    result.reserve(text.size());
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char16_t unit = text[i];
        const bool isSurrogate = (unit & 0xF800) == 0xD800;
        if (!isSurrogate)
            append(result, unit);
        else if (unit < 0xDC00 && i + 1 < text.size() && (text[i + 1] & 0xFC00) == 0xDC00)
            append(result, 0x10000 + ((unit & 0x3FFu) << 10) + (text[++i] & 0x3FFu));
        else
            onLoneSurrogate(result, unit);
    }
    return result;
}

}

std::u16string widen(std::string_view text)
{
    return toUtf16(text, [](std::u16string& result, std::string_view) { append(result, kReplacement); });
}

std::string narrow(std::u16string_view text)
{
    return toUtf8(text, [](std::string& result, char16_t) { append(result, kReplacement); });
}

std::u16string widenName(std::string_view name)
{
    return toUtf16(name, [](std::u16string& result, std::string_view damaged) {
        // Without unsigned char, a byte from 0x80 up could count as negative and miss the range
        // that narrowName turns back.
        for (const char byte : damaged)
            result += static_cast<char16_t>(kDamagedByte + static_cast<unsigned char>(byte));
    });
}

std::u16string widenRealName(std::string_view name)
{
    // Each backslash in this result is a byte of the name itself and separates nothing, so all are
    // replaced.
    std::u16string result = widenName(name);
    std::ranges::replace(result, u'\\', kBackslash);
    return result;
}

std::string narrowName(std::u16string_view name)
{
    return toUtf8(name, [](std::string& result, char16_t unit) {
        // Other bytes below 0x80 are never damaged; among them is the real separator.
        if (unit == kBackslash || (unit >= kDamagedByte + 0x80 && unit <= kDamagedByte + 0xFF))
            result += static_cast<char>(unit - kDamagedByte);
        else
            append(result, kReplacement);
    });
}
