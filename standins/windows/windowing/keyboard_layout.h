#pragma once

#include "standins/windows/types.h"
#include <optional>

// A US keyboard: where its keys lie (their scan codes), and what they type.

UINT scanCodeOf(INT key);
// 0 when no key lies there.
INT keyAt(UINT scanCode);

// 0 when the key types nothing. Letters are small here.
WCHAR signOf(INT key, bool isShifted);

struct KeyStroke
{
    INT key;
    bool isShifted;
};

// How to type the character; nothing when no key does.
std::optional<KeyStroke> strokeFor(WCHAR character);
