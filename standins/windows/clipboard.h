#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"

// The clipboard, which holds text for the system's own controls: in both forms or in none.
constexpr UINT CF_TEXT = 1;
constexpr UINT CF_UNICODETEXT = 13;
STANDIN_API BOOL IsClipboardFormatAvailable(UINT format);
