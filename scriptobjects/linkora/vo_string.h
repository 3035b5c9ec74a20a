#pragma once

#include <string>
#include <string_view>

namespace VxObjects {

// Bytes; in most places they are UTF-8 text.
using VoString = std::string;

// UTF-8 with up to six bytes a character. A zero byte ends the text, and what is damaged or cut becomes
// U+FFFD.
std::u16string toUTF16(std::string_view text);
VoString toUTF8(std::u16string_view text);

}
