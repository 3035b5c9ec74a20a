#pragma once

#include "standins/windows/errors.h"
#include <algorithm>
#include <string_view>

// Answers a text as most calls of the system do: the units written without the terminator, or, when the
// buffer is too small, nothing written and the size needed with the terminator.
inline DWORD writeText(std::u16string_view text, WCHAR* buffer, DWORD size)
{
    if (!buffer || size <= text.size())
        return static_cast<DWORD>(text.size() + 1);
    *std::copy(text.begin(), text.end(), buffer) = 0;
    return static_cast<DWORD>(text.size());
}
