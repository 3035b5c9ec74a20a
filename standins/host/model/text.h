#pragma once

#include <string>
#include <string_view>

namespace host {

std::string toUtf8(std::u16string_view text);
std::u16string toUtf16(std::string_view utf8);

// What a console shows of a text in UTF-8: error messages have the line ends of message boxes.
std::string toConsole(std::string text);

// Two lower-case digits for each byte, and back.
std::string toHexadecimal(std::string_view bytes);
std::string fromHexadecimal(std::string_view digits);

}
