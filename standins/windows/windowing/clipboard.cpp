#include "standins/windows/windowing/clipboard.h"

#include "standins/windows/user/attendant.h"

std::u16string& clipboardText()
{
    static auto& text = *new std::u16string;
    return text;
}

const std::u16string& textToPaste()
{
    callHandler(&Attendant::clipboardHandler);
    return clipboardText();
}

BOOL IsClipboardFormatAvailable(UINT format)
{
    return (format == CF_TEXT || format == CF_UNICODETEXT) && !textToPaste().empty();
}
