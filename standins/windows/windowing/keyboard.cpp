/*
 * Keeps two states of the keys and mouse buttons. press, release and setButtons change m_now when
 * input arrives, and follow brings m_taken up to date when a message is taken. GetKeyState and
 * characterOf read m_taken, so a program sees the keys as they stood for the message it handles,
 * while GetAsyncKeyState reads m_now. Keyboard takes no lock itself; the two functions that read
 * its state for programs hold the one of the desktop.
 */
#include "standins/windows/windowing/keyboard.h"

#include "standins/windows/kernel/letter_case.h"
#include "standins/windows/windowing/desktop.h"
#include "standins/windows/windowing/keyboard_layout.h"

namespace {

constexpr LPARAM kAltIsDown = 1 << 29;
// Widened before the shift, because bit 31 is the sign of an INT.
constexpr LPARAM kIsRelease = LPARAM { 1 } << 31;
constexpr INT kScanCodeShift = 16;

struct ButtonMessage
{
    UINT message;
    INT key;
    bool isDown;
};

// The router turns a second press into its double-click message, with no plain press beside it, so
// those rows count as down too.
constexpr ButtonMessage kButtonMessages[] = {
    { WM_LBUTTONDOWN, VK_LBUTTON, true },
    { WM_LBUTTONUP, VK_LBUTTON, false },
    { WM_LBUTTONDBLCLK, VK_LBUTTON, true },
    { WM_RBUTTONDOWN, VK_RBUTTON, true },
    { WM_RBUTTONUP, VK_RBUTTON, false },
    { WM_RBUTTONDBLCLK, VK_RBUTTON, true },
    { WM_MBUTTONDOWN, VK_MBUTTON, true },
    { WM_MBUTTONUP, VK_MBUTTON, false },
    { WM_MBUTTONDBLCLK, VK_MBUTTON, true },
    { WM_XBUTTONDOWN, VK_XBUTTON1, true },
    { WM_XBUTTONUP, VK_XBUTTON1, false },
    { WM_XBUTTONDBLCLK, VK_XBUTTON1, true },
};

// One message serves both of the further buttons.
INT buttonOf(const ButtonMessage& row, const MSG& message)
{
    // The high word of wParam tells which of the two it was.
    return row.key == VK_XBUTTON1 && HIWORD(message.wParam) == XBUTTON2 ? VK_XBUTTON2 : row.key;
}

constexpr struct
{
    INT key;
    WPARAM bit;
} kHeldKeys[] = {
    { VK_LBUTTON, MK_LBUTTON },
    { VK_RBUTTON, MK_RBUTTON },
    { VK_SHIFT, MK_SHIFT },
    { VK_CONTROL, MK_CONTROL },
    { VK_MBUTTON, MK_MBUTTON },
    { VK_XBUTTON1, MK_XBUTTON1 },
    { VK_XBUTTON2, MK_XBUTTON2 },
};

}

void Keyboard::change(Key& key, bool isDown)
{
    // A held key repeats its press. Only the change from up to down may flip isOn, or Caps Lock
    // would flicker while it is held.
    if (isDown && !key.isDown) {
        key.isOn = !key.isOn;
        key.wasPressed = true;
    }
    key.isDown = isDown;
}

MSG Keyboard::messageFor(INT key, bool isDown)
{
    // This and the tests for Alt and Control read m_now, so they must come before change
    // overwrites it. Otherwise the release of a key would not see that it was down.
    const bool wasDown = m_now[key & 0xFF].isDown;
    const bool isWithAlt = key == VK_MENU || this->isDown(VK_MENU);
    // Control held together with Alt makes it an ordinary key again, while F10 is a system key in
    // any case.
    const bool isSystemKey = (isWithAlt && !this->isDown(VK_CONTROL)) || key == VK_F10;
    change(m_now[key & 0xFF], isDown);

    const UINT message =
        isSystemKey ? (isDown ? WM_SYSKEYDOWN : WM_SYSKEYUP) : (isDown ? WM_KEYDOWN : WM_KEYUP);
    // Pressing A, scan code 0x1E, gives 0x001E0001. Its release adds the bits for was down and
    // released: 0xC01E0001.
    const LPARAM details = 1 | LPARAM { scanCodeOf(key) } << kScanCodeShift | (isWithAlt ? kAltIsDown : 0)
        | (wasDown ? kWasDown : 0) | (isDown ? 0 : kIsRelease);
    return { nullptr, message, static_cast<WPARAM>(key), details, 0, {} };
}

MSG Keyboard::press(INT key)
{
    return messageFor(key, true);
}

MSG Keyboard::release(INT key)
{
    return messageFor(key, false);
}

void Keyboard::setButtons(const MSG& mouseMessage)
{
    for (const ButtonMessage& row : kButtonMessages)
        if (row.message == mouseMessage.message)
            change(m_now[buttonOf(row, mouseMessage)], row.isDown);
}

void Keyboard::follow(const MSG& message)
{
    const bool isKeyMessage = message.message == WM_KEYDOWN || message.message == WM_KEYUP
        || message.message == WM_SYSKEYDOWN || message.message == WM_SYSKEYUP;
    // Read from the message and not from m_now, which may be several queued messages ahead.
    if (isKeyMessage)
        change(m_taken[message.wParam & 0xFF], !(message.lParam & kIsRelease));
    for (const ButtonMessage& row : kButtonMessages)
        if (row.message == message.message)
            change(m_taken[buttonOf(row, message)], row.isDown);
}

WPARAM Keyboard::heldWithMouse() const
{
    WPARAM held = 0;
    for (const auto& [key, bit] : kHeldKeys)
        held |= isDown(key) ? bit : 0;
    return held;
}

WCHAR Keyboard::characterOf(INT key) const
{
    const bool isLetter = key >= 'A' && key <= 'Z';
    // With Alt held as well, the key gives its usual sign below. With Control alone, C gives 3.
    if (wasDown(VK_CONTROL) && !wasDown(VK_MENU)) {
        if (isLetter)
            return static_cast<WCHAR>(key - 'A' + 1);
        // Control and a bracket or the backslash between them: 27 to 29.
        if (key >= VK_OEM_4 && key <= VK_OEM_4 + 2)
            return static_cast<WCHAR>(key - VK_OEM_4 + VK_ESCAPE);
        if (key == VK_BACK)
            return 0x7F;
        return key == VK_SPACE || key == VK_RETURN ? static_cast<WCHAR>(key) : 0;
    }
    const bool isShifted = wasDown(VK_SHIFT);
    // Caps Lock concerns letters only, and Shift reverses it: both together give a small letter.
    return signOf(key, isLetter ? isShifted != wasSwitchedOn(VK_CAPITAL) : isShifted);
}

int16_t GetKeyState(INT key)
{
    Desktop& desktop = Desktop::instance();
    std::lock_guard guard(desktop.lock);
    // 0x8000 makes the result negative, which is what callers test for a key that is down.
    return static_cast<int16_t>(
        (desktop.keyboard.wasDown(key) ? 0x8000 : 0) | (desktop.keyboard.wasSwitchedOn(key) ? 1 : 0));
}

int16_t GetAsyncKeyState(INT key)
{
    Desktop& desktop = Desktop::instance();
    std::lock_guard guard(desktop.lock);
    // takePress clears its mark, so a press is reported to one call only.
    return static_cast<int16_t>(
        (desktop.keyboard.isDown(key) ? 0x8000 : 0) | (desktop.keyboard.takePress(key) ? 1 : 0));
}

BOOL GetKeyboardState(BYTE* keys)
{
    for (INT key = 0; key < 256; ++key) {
        const int16_t state = GetKeyState(key);
        // The sign moves down to bit 7 and the switched state stays in bit 0: 0x8001 becomes 0x81.
        keys[key] = static_cast<BYTE>((state < 0 ? 0x80 : 0) | (state & 1));
    }
    return TRUE;
}

UINT MapVirtualKeyW(UINT code, UINT kind)
{
    switch (kind) {
    case MAPVK_VK_TO_VSC:
        return scanCodeOf(static_cast<INT>(code));
    case MAPVK_VSC_TO_VK:
        return static_cast<UINT>(keyAt(code));
    case MAPVK_VK_TO_CHAR:
        // The sign without Shift is a small letter for a letter key, and this function answers
        // with the capital.
        return toUpper(signOf(static_cast<INT>(code), false));
    default:
        return 0;
    }
}

UINT GetDoubleClickTime()
{
    return 500;
}

UINT GetCaretBlinkTime()
{
    return 530;
}
