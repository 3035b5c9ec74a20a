/*
 * Converts text between UTF-16 and UTF-8, one function per direction.
 */
#pragma once

#include <string>
#include <string_view>

namespace host {

std::string toUtf8(std::u16string_view text);
std::u16string toUtf16(std::string_view utf8);

}
