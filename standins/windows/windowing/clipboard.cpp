/*
 * Keeps one text as the whole clipboard; pasting and format checks first call the attendant's
 * handler, and only copyText raises the count of copies.
 */
#include "standins/windows/windowing/clipboard.h"

#include "standins/windows/user/attendant.h"
#include "standins/windows/windows_driver.h"

std::u16string& clipboardText()
{
    // Never freed, so it outlives static destruction.
    static auto& text = *new std::u16string;
    return text;
}

namespace {

uint32_t copies = 0;

}

void copyText(std::u16string_view text)
{
    clipboardText() = text;
    ++copies;
}

uint32_t WindowsDriver::countCopies()
{
    return copies;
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
