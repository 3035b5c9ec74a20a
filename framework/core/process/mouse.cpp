/*
 * Maps mouse buttons to virtual keys with regard to the user's swap setting, tells presses from
 * other messages, and turns pixels into logical units through a scale function that can be
 * installed. The swap setting is asked for at each call, so a change takes effect at once.
 */
#include "framework/core/process/mouse.h"

#include "framework/core/values/numbers.h"
#include "standins/windows/input.h"
#include "standins/windows/message_box.h"
#include "standins/windows/monitor.h"
#include "standins/windows/window_messages.h"

namespace Zalmo {

namespace {

ScreenScaleFunction screenScale = nullptr;

}

int32_t primaryButtonVirtualKey()
{
    return GetSystemMetrics(SM_SWAPBUTTON) ? VK_RBUTTON : VK_LBUTTON;
}

int32_t secondaryButtonVirtualKey()
{
    return GetSystemMetrics(SM_SWAPBUTTON) ? VK_LBUTTON : VK_RBUTTON;
}

int32_t middleButtonVirtualKey()
{
    return VK_MBUTTON;
}

int32_t backwardButtonVirtualKey()
{
    return VK_XBUTTON1;
}

int32_t forwardButtonVirtualKey()
{
    return VK_XBUTTON2;
}

bool isPrimaryButtonDown(KeyState state)
{
    return isVirtualKeyDown(primaryButtonVirtualKey(), state);
}

bool isSecondaryButtonDown(KeyState state)
{
    return isVirtualKeyDown(secondaryButtonVirtualKey(), state);
}

bool isMiddleButtonDown(KeyState state)
{
    return isVirtualKeyDown(middleButtonVirtualKey(), state);
}

bool isReleaseTaken()
{
    return !isPrimaryButtonDown(KeyState::OfMessage);
}

bool isMousePress(UINT message)
{
    constexpr UINT kFirstOfFrame = 161;
    constexpr UINT kPresses = 0x156D;
    // Both groups number their messages alike, so one mask serves for both. WM_RBUTTONDOWN lies 3
    // past WM_LBUTTONDOWN and bit 3 is set; WM_LBUTTONUP lies 1 past it and bit 1 is not.
    const UINT place = message - (message < WM_MOUSEFIRST ? kFirstOfFrame : WM_LBUTTONDOWN);
    // A message below the start of its group, such as WM_MOUSEMOVE, wraps to a huge unsigned
    // number. The range test turns it away and has to come before the shift, which is undefined
    // for such a count.
    return place < 16 && (kPresses >> place & 1);
}

CPoint getCursorPosition()
{
    POINT pixel {};
    GetCursorPos(&pixel);
    return screenPointFromPixel(pixel);
}

CPoint screenPointFromPixel(POINT pixel)
{
    // At a scale of 1.5, pixel 300 becomes unit 200.
    const double scale = screenScale ? screenScale() : 1;
    return { truncateToInt32(pixel.x / scale), truncateToInt32(pixel.y / scale) };
}

void setScreenScale(ScreenScaleFunction function)
{
    screenScale = function;
}

void beep()
{
    MessageBeep(MB_ICONWARNING);
}

}
