#include "scriptobjects/linkora/classes/script_text.h"

namespace VxObjects {

VoString withDoubledBackslashes(std::string_view text)
{
    VoString doubled;
    for (const char byte : text)
        doubled.append(byte == '\\' ? 2 : 1, byte);
    return doubled;
}

VoString withSingleBackslashes(std::string_view text)
{
    VoString single;
    for (std::size_t i = 0; i < text.size(); ++i) {
        single += text[i];
        if (text.substr(i).starts_with("\\\\"))
            ++i;
    }
    return single;
}

}
