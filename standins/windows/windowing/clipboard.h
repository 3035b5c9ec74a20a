#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"
#include <string>

constexpr UINT CF_TEXT = 1;
constexpr UINT CF_UNICODETEXT = 13;

// Text is there in both forms or in none.
STANDIN_API BOOL IsClipboardFormatAvailable(UINT format);

// The text on the clipboard, for the system's own controls.
std::u16string& clipboardText();
