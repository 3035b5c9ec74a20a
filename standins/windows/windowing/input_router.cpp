/*
 * Gives a mouse or key message its window when a program takes it, and then does what a click
 * brings with it. route fills in the window, puts the place into client or screen coordinates and
 * marks second presses. settle remembers the press, may activate the window and has the cursor
 * shape set. Both use m_lastPress, and settle reads the m_part that routeMouse left, so it belongs
 * after the route of the same message and before that of another.
 */
#include "standins/windows/windowing/input_router.h"

#include "standins/windows/monitor.h"
#include "standins/windows/windowing/activation.h"
#include "standins/windows/windowing/desktop.h"
#include "standins/windows/windowing/window_hit.h"
#include <cstdlib>

namespace {

// Frame messages lie in the same order as those of the client area, 0x160 lower: WM_LBUTTONDOWN,
// 0x201, becomes WM_NCLBUTTONDOWN, 0xA1.
constexpr UINT kFromClientToFrame = WM_MOUSEMOVE - WM_NCMOUSEMOVE;
constexpr UINT kFromPressToSecondPress = WM_LBUTTONDBLCLK - WM_LBUTTONDOWN;

bool isPress(UINT message)
{
    return message == WM_LBUTTONDOWN || message == WM_RBUTTONDOWN || message == WM_MBUTTONDOWN
        || message == WM_XBUTTONDOWN;
}

// The message as it is called in the client area, and before it was found to be a second press.
UINT plainMessage(UINT message)
{
    if (message >= WM_NCMOUSEMOVE && message <= WM_NCXBUTTONDBLCLK)
        message += kFromClientToFrame;
    // WM_NCLBUTTONDBLCLK, 0xA3, is 0x203 by now and becomes WM_LBUTTONDOWN, 0x201.
    return isPress(message - kFromPressToSecondPress) ? message - kFromPressToSecondPress : message;
}

}

std::optional<MSG> InputRouter::route(const MSG& input)
{
    return input.message >= WM_MOUSEFIRST ? routeMouse(input) : routeKey(input);
}

std::optional<MSG> InputRouter::routeKey(MSG input) const
{
    const Desktop& desktop = Desktop::instance();
    input.hwnd = desktop.focus;
    // Without a focus the active window gets the key as if Alt were held.
    if (!input.hwnd && desktop.active) {
        input.hwnd = desktop.active;
        // The shift of 4 keeps press and release apart: WM_KEYUP, 0x101, becomes WM_SYSKEYUP,
        // 0x105.
        if (input.message < WM_SYSKEYDOWN)
            input.message += WM_SYSKEYDOWN - WM_KEYDOWN;
    }
    return input;
}

std::optional<MSG> InputRouter::routeMouse(MSG input)
{
    const Desktop& desktop = Desktop::instance();
    const LPARAM onScreen = MAKELPARAM(input.pt.x, input.pt.y);
    if (input.message == WM_MOUSEWHEEL || input.message == WM_MOUSEHWHEEL) {
        input.hwnd = desktop.focus ? desktop.focus : desktop.active;
        input.lParam = onScreen;
        return input.hwnd ? std::optional(input) : std::nullopt;
    }

    const WindowHit hit = desktop.capture ? WindowHit { desktop.capture, HTCLIENT } : windowAt(input.pt);
    const WindowHold window = desktop.windows.find(hit.window);
    if (!window || topLevelOf(*window).has(WS_DISABLED)) {
        // No window gets such a press, but a program that has a list open sees that the user turns away.
        input.hwnd = nullptr;
        input.lParam = onScreen;
        return isPress(input.message) ? std::optional(input) : std::nullopt;
    }
    m_part = hit.part;
    input.hwnd = hit.window;
    const bool isInClient = hit.part == HTCLIENT;
    // isSecondPress compares the window, so input.hwnd has to be set by now. On the frame a double
    // click does not depend on the class style.
    if (isPress(input.message) && isSecondPress(input)
        && (!isInClient || window->windowClass->style & CS_DBLCLKS))
        input.message += kFromPressToSecondPress;
    if (isInClient) {
        POINT place = input.pt;
        ScreenToClient(hit.window, &place);
        input.lParam = MAKELPARAM(place.x, place.y);
        return input;
    }
    input.message -= kFromClientToFrame;
    input.wParam = static_cast<WPARAM>(hit.part);
    input.lParam = onScreen;
    return input;
}

bool InputRouter::isSecondPress(const MSG& press) const
{
    // Both messages are plain presses here. The unsigned difference of the times survives a wrap
    // of the tick count.
    return press.hwnd == m_lastPress.window && press.message == m_lastPress.message
        && press.time - m_lastPress.time <= GetDoubleClickTime()
        && std::abs(press.pt.x - m_lastPress.place.x) <= GetSystemMetrics(SM_CXDOUBLECLK) / 2
        && std::abs(press.pt.y - m_lastPress.place.y) <= GetSystemMetrics(SM_CYDOUBLECLK) / 2;
}

bool InputRouter::settle(const MSG& taken)
{
    const UINT message = plainMessage(taken.message);
    if (message < WM_MOUSEFIRST || message == WM_MOUSEWHEEL || message == WM_MOUSEHWHEEL)
        return true;
    if (isPress(message)) {
        // A third press is a first one again.
        const bool isSecond = isSecondPress({ taken.hwnd, message, 0, 0, taken.time, taken.pt });
        // An empty Press has the message 0, which matches no press. Of three quick clicks the
        // second clears it, and the third is stored as a first.
        m_lastPress = isSecond ? Press {} : Press { taken.hwnd, message, taken.time, taken.pt };
    }
    if (GetCapture() || !taken.hwnd)
        return true;

    const LPARAM details = MAKELPARAM(m_part, static_cast<INT>(message));
    const HWND top = GetAncestor(taken.hwnd, GA_ROOT);
    // A press in a child of the active window gets here as well, which is why top is compared
    // again before activating.
    if (isPress(message) && taken.hwnd != GetActiveWindow()) {
        const LRESULT answer =
            SendMessageW(taken.hwnd, WM_MOUSEACTIVATE, reinterpret_cast<WPARAM>(top), details);
        if (answer != MA_NOACTIVATE && answer != MA_NOACTIVATEANDEAT && top != GetActiveWindow())
            activate(top, ActivatedBy::Mouse);
        if (answer == MA_ACTIVATEANDEAT || answer == MA_NOACTIVATEANDEAT)
            return false;
    }
    SendMessageW(taken.hwnd, WM_SETCURSOR, reinterpret_cast<WPARAM>(taken.hwnd), details);
    // The messages sent above may have destroyed the window, and then nobody is left to get the
    // click.
    return IsWindow(taken.hwnd);
}
