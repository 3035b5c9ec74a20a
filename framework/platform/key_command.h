#pragma once

#include "framework/core/process/key_modifiers.h"

namespace Zalmo {

class CKeyboardMessage;
class CStr;
enum class Repeats : bool;

// A key with its modifiers that stands for a command, such as "ctrl+shift+s".
struct CKeyCommand
{
    int32_t keyCode = 0;
    CKeyModifiers modifiers;

    static CKeyCommand fromText(const CStr& text);
    // As menus show it, such as "Ctrl+Shift+S"; false, and empty, when there is no such key.
    bool getDisplayText(CStr& text) const;
    bool matches(const CKeyboardMessage& message, Repeats repeats) const;

    friend constexpr bool operator==(const CKeyCommand&, const CKeyCommand&) = default;
};

}
