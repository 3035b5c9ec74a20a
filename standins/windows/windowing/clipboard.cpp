#include "standins/windows/windowing/clipboard.h"

std::u16string& clipboardText()
{
    static auto& text = *new std::u16string;
    return text;
}

BOOL IsClipboardFormatAvailable(UINT format)
{
    return (format == CF_TEXT || format == CF_UNICODETEXT) && !clipboardText().empty();
}
