/*
 * Converts text between UTF-16 and UTF-8 through the Windows functions, and bytes to hexadecimal
 * digits and back. Each function returns a new string and keeps no state.
 */
#include "standins/host/model/text.h"

#include "standins/windows/text.h"
#include <algorithm>

namespace host {

std::string toUtf8(std::u16string_view text)
{
    const auto length = static_cast<INT>(text.size());
    // Three bytes are enough for each unit: a surrogate pair needs four for its two units.
    std::string utf8(text.size() * 3, '\0');
    utf8.resize(text.empty() ? 0
                             : WideCharToMultiByte(CP_UTF8, 0, text.data(), length, utf8.data(),
                                 static_cast<INT>(utf8.size()), nullptr, nullptr));
    return utf8;
}

std::u16string toUtf16(std::string_view utf8)
{
    const auto length = static_cast<INT>(utf8.size());
    std::u16string text(utf8.size(), u'\0');
    // UTF-16 never needs more units than UTF-8 has bytes, so length serves as capacity too. Empty
    // text skips the call, which rejects a length of 0.
    text.resize(utf8.empty() ? 0 : MultiByteToWideChar(CP_UTF8, 0, utf8.data(), length, text.data(), length));
    return text;
}

std::string toConsole(std::string text)
{
    std::ranges::replace(text, '\r', '\n');
    return text;
}

constexpr std::string_view kDigits = "0123456789abcdef";

std::string toHexadecimal(std::string_view bytes)
{
    std::string digits;
    for (const char character : bytes) {
        const auto byte = static_cast<uint8_t>(character);
        digits += { kDigits[byte >> 4], kDigits[byte & 15] };
    }
    return digits;
}

std::string fromHexadecimal(std::string_view digits)
{
    std::string bytes;
    // A last digit without a partner is left out.
    for (std::size_t i = 0; i + 1 < digits.size(); i += 2)
        bytes += static_cast<char>(kDigits.find(digits[i]) << 4 | kDigits.find(digits[i + 1]));
    return bytes;
}

}
