/*
 * Converts texts between UTF-8 and UTF-16, and for the clipboard their line ends as well, on top
 * of the plain conversions.
 */
#include "standins/display/sdl_text.h"

#include "standins/windows/text.h"

std::u16string fromSdl(const char* text)
{
    std::u16string wide(MultiByteToWideChar(CP_UTF8, 0, text, -1, nullptr, 0), u'\0');
    MultiByteToWideChar(CP_UTF8, 0, text, -1, wide.data(), static_cast<INT>(wide.size()));
    // Given -1, the call counts the closing zero too, which must not become part of the text.
    wide.pop_back();
    return wide;
}

std::string toSdl(const std::u16string& text)
{
    std::string narrow(WideCharToMultiByte(CP_UTF8, 0, text.c_str(), -1, nullptr, 0, nullptr, nullptr), '\0');
    WideCharToMultiByte(
        CP_UTF8, 0, text.c_str(), -1, narrow.data(), static_cast<INT>(narrow.size()), nullptr, nullptr);
    narrow.pop_back();
    return narrow;
}

std::u16string fromClipboard(const char* text)
{
    std::u16string lines;
    for (const char16_t character : fromSdl(text)) {
        // A pair that is there already stays as it is: "a\nb\r\nc" becomes "a\r\nb\r\nc".
        if (character == '\n' && !lines.ends_with(u'\r'))
            lines += u'\r';
        lines += character;
    }
    return lines;
}

std::string toClipboard(std::u16string text)
{
    // Only the pair loses its carriage return; a single one stays.
    for (std::size_t end = 0; (end = text.find(u"\r\n", end)) != text.npos;)
        text.erase(end, 1);
    return toSdl(text);
}
