#include "scriptobjects/linkora/vo_string.h"

#include "framework/core/text/utf8.h"

namespace VxObjects {

std::u16string toUTF16(std::string_view text)
{
    std::u16string result;
    text = text.substr(0, text.find('\0'));
    while (!text.empty()) {
        uint32_t length = Zalmo::utf8SequenceLength(text.data());
        const bool isCut = length > text.size();
        const char32_t character =
            isCut ? Zalmo::kReplacementCharacter : Zalmo::readUtf8(text.data(), length);
        text.remove_prefix(isCut ? text.size() : std::max(length, 1u));
        if (character == 0)
            break;
        if (character > 0x10FFFF)
            result += static_cast<char16_t>(Zalmo::kReplacementCharacter);
        else if (character < 0x10000)
            result += static_cast<char16_t>(character);
        else
            result += { static_cast<char16_t>(0xD7C0 + (character >> 10)),
                static_cast<char16_t>(0xDC00 + (character & 0x3FF)) };
    }
    return result;
}

VoString toUTF8(std::u16string_view text)
{
    text = text.substr(0, text.find(u'\0'));
    // As many as it can become.
    VoString result(text.size() * 3, '\0');
    auto units = static_cast<uint32_t>(text.size());
    result.resize(Zalmo::utf16ToUtf8(text.data(), result.data(), units));
    return result;
}

}
