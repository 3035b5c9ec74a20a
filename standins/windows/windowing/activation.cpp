/*
 * Moves activation, keyboard focus and mouse capture between windows, with the current holders
 * kept in the Desktop. Messages are sent while a change is under way, and a window procedure may
 * start another change or destroy a window before it returns. State is therefore stored before the
 * new holder is told, and looked up again after messages. Setting the focus activates the
 * top-level window first, and activation in turn gives that window the focus if none within it has
 * it.
 */
#include "standins/windows/windowing/activation.h"

#include "standins/windows/input.h"
#include "standins/windows/windowing/desktop.h"
#include "standins/windows/windowing/window_order.h"
#include <algorithm>

namespace {

bool canBeActive(const Window& window)
{
    return window.isTopLevel() && window.has(WS_VISIBLE) && !window.has(WS_DISABLED)
        && !window.has(WS_MINIMIZE) && !window.hasExtended(WS_EX_NOACTIVATE);
}

// Tries the window named as next active, then the chain of owners, then the frontmost top-level
// window that qualifies. Null means that none does.
HWND findSuccessor(const Window& window)
{
    const WindowList& windows = Desktop::instance().windows;
    // The window that is told that another one takes over may show and hide one of its own first.
    const WindowHold expected = windows.find(Desktop::instance().nextActive);
    if (expected && expected.get() != &window && canBeActive(*expected))
        return expected->handle;
    for (WindowHold owner = windows.find(window.owner); owner; owner = windows.find(owner->owner))
        if (canBeActive(*owner))
            return owner->handle;
    const auto& others = windows.desktop()->children;
    const auto next = std::ranges::find_if(
        others, [&](const Window* other) { return other != &window && canBeActive(*other); });
    return next == others.end() ? nullptr : (*next)->handle;
}

void tell(HWND window, UINT message, WPARAM wParam, HWND other)
{
    if (window)
        SendMessageW(window, message, wParam, reinterpret_cast<LPARAM>(other));
}

// No window gets the focus within one that is disabled or minimised.
bool canHaveFocus(const Window& window)
{
    for (const Window* each = &window; !each->isDesktop(); each = each->parent)
        if (each->has(WS_DISABLED) || each->has(WS_MINIMIZE))
            return false;
    return true;
}

}

bool activate(HWND handle, ActivatedBy by)
{
    Desktop& desktop = Desktop::instance();
    if (desktop.active == handle)
        return true;
    if (handle && !IsWindowEnabled(handle))
        return false;
    // A window that is hidden from the start may still be activated; only one that gets hidden
    // during the messages is turned down below.
    const bool isSeen = IsWindowVisible(handle);
    const HWND previous = desktop.active;
    // Each activation takes a new number. If a window procedure activates something during the two
    // messages below, the number has moved on, and this outer call stops and only reports the
    // result.
    const uint64_t change = ++desktop.activations;
    // The outer value is put back afterwards, so that nested activations do not lose it.
    const HWND outerNext = std::exchange(desktop.nextActive, handle);
    tell(previous, WM_NCACTIVATE, FALSE, handle);
    tell(previous, WM_ACTIVATE, WA_INACTIVE, handle);
    desktop.nextActive = outerNext;
    if (desktop.activations != change)
        return desktop.active == handle;

    // The handle is looked up only now, because the messages may have destroyed the window.
    const WindowHold window = desktop.windows.find(handle);
    desktop.active = window ? handle : nullptr;
    if (!window) {
        moveFocus(nullptr);
        return !handle;
    }
    // The window procedure may have hidden or disabled the window.
    if (window->has(WS_DISABLED) || (isSeen && !window->has(WS_VISIBLE))) {
        // Cleared first, so that the call for the successor sends no deactivation to a window that
        // was never told it had become active.
        desktop.active = nullptr;
        activate(findSuccessor(*window), by);
        return false;
    }
    bringForward(*window);
    if (!desktop.isInFront)
        tellApplication(true);
    tell(handle, WM_NCACTIVATE, TRUE, previous);
    tell(handle, WM_ACTIVATE, by == ActivatedBy::Mouse ? WA_CLICKACTIVE : WA_ACTIVE, previous);
    // The answer to WM_ACTIVATE may already have put the focus on a window inside this one, and
    // that choice stands.
    if (desktop.active == handle && !desktop.windows.isInside(desktop.focus, handle))
        moveFocus(handle);
    return desktop.active == handle;
}

void leaveActivation(const Window& window)
{
    Desktop& desktop = Desktop::instance();
    if (desktop.active == window.handle)
        activate(findSuccessor(window));
    else if (desktop.activeBefore == window.handle)
        desktop.activeBefore = findSuccessor(window);
}

// The new focus is stored before anyone is told. If the loser moves the focus again while it
// handles WM_KILLFOCUS, the window meant here gets no WM_SETFOCUS, since it no longer has the
// focus.
void moveFocus(HWND window)
{
    Desktop& desktop = Desktop::instance();
    const HWND previous = std::exchange(desktop.focus, window);
    if (previous == window)
        return;
    tell(previous, WM_KILLFOCUS, reinterpret_cast<WPARAM>(window), nullptr);
    if (desktop.focus == window)
        tell(window, WM_SETFOCUS, reinterpret_cast<WPARAM>(previous), nullptr);
}

void moveCapture(HWND window)
{
    const HWND previous = std::exchange(Desktop::instance().capture, window);
    if (previous != window)
        tell(previous, WM_CAPTURECHANGED, 0, window);
}

void tellApplication(bool isInFront)
{
    Desktop& desktop = Desktop::instance();
    desktop.isInFront = isInFront;
    for (const HWND window : desktop.windows.childrenOf(nullptr))
        SendMessageW(window, WM_ACTIVATEAPP, isInFront, 0);
}

HWND GetActiveWindow()
{
    return Desktop::instance().active;
}

// Null is allowed and leaves no window active, but a child window or an unknown handle changes
// nothing and returns null.
HWND SetActiveWindow(HWND handle)
{
    const HWND previous = GetActiveWindow();
    const WindowHold window = handle ? windowOf(handle) : nullptr;
    if (handle && (!window || !window->isTopLevel()))
        return nullptr;
    activate(handle);
    return previous;
}

HWND GetForegroundWindow()
{
    return Desktop::instance().isInFront ? GetActiveWindow() : nullptr;
}

BOOL SetForegroundWindow(HWND handle)
{
    const WindowHold window = windowOf(handle);
    return window && window->isTopLevel() && activate(handle);
}

HWND GetFocus()
{
    return Desktop::instance().focus;
}

HWND SetFocus(HWND handle)
{
    const HWND previous = GetFocus();
    if (!handle) {
        moveFocus(nullptr);
        return previous;
    }
    // Activation runs window procedures, so the window may be destroyed by the time it succeeds.
    // If the top-level window is already active, activate returns at once without messages.
    const WindowHold window = windowOf(handle);
    if (!window || !canHaveFocus(*window) || !activate(topLevelOf(*window).handle) || window->isDestroyed)
        return nullptr;
    moveFocus(handle);
    return previous;
}

HWND GetCapture()
{
    return Desktop::instance().capture;
}

HWND SetCapture(HWND handle)
{
    const HWND previous = GetCapture();
    if (handle && !windowOf(handle))
        return nullptr;
    moveCapture(handle);
    return previous;
}

BOOL ReleaseCapture()
{
    moveCapture(nullptr);
    return TRUE;
}
