/*
 * Turns the key states of Windows into modifier bits. A state has its high bit set while the key
 * is down, which makes the value negative.
 */
#include "framework/core/process/key_modifiers.h"

#include "standins/windows/messages.h"

namespace Zalmo {

bool isVirtualKeyDown(int32_t virtualKey, KeyState state)
{
    return (state == KeyState::OfMessage ? GetKeyState(virtualKey) : GetAsyncKeyState(virtualKey)) < 0;
}

void CKeyModifiers::readCurrent(KeyState state)
{
    // Drops PageScroll too, which no key below sets again.
    m_bits = 0;
    setControl(isVirtualKeyDown(VK_CONTROL, state));
    // Copies the Control bit, so it has to follow setControl.
    setCommand(has(kControl));
    setAlt(isVirtualKeyDown(VK_MENU, state));
    setShift(isVirtualKeyDown(VK_SHIFT, state));
    setSpace(isVirtualKeyDown(VK_SPACE, state));
    // Held down or switched on.
    setCapsLock(GetKeyState(VK_CAPITAL) & 0x8001);
}

}
