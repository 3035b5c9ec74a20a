#pragma once

#include "framework/core/process/key_modifiers.h"
#include "toolkit/events/key_state.h"

namespace Zalmo {
class CKeyboardMessage;
}

// The keyboard as the toolkit and the framework see it.
namespace Vantix {

// Of key events. Ctrl is both Control and Command to the framework.
uint32_t toolkitModifiers(Zalmo::CKeyModifiers modifiers);
uint32_t toolkitLocks(Zalmo::CKeyModifiers modifiers);

// The one key that is held beside modifiers and mouse buttons; 255 for none or several.
int probeKeyboard();

// "ctrl+shift+F5". The key is one of the framework's codes, 0 for none.
struct ShortcutKey
{
    int32_t keyCode = 0;
    Zalmo::CKeyModifiers modifiers;
};
ShortcutKey parseShortcutKey(const String& text);

// What an element's "shortcutKey" is compared with; no key for a message that presses none. Keys that give a
// character count with it, so that lists and fields have it first.
KeyState shortcutOf(const Zalmo::CKeyboardMessage& message);

}
