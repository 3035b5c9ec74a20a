/*
 * Shows, hides, minimises, maximises and enables windows. `ShowWindow` looks a command up in a
 * table; `show` then sets the state bits, finds the place that belongs to them and leaves the move
 * to `SetWindowPos`. Minimising also hides the owned windows, and `isHiddenWithOwner` remembers
 * which of them to bring back. Programs run their own code during the messages sent on the way, so
 * windows are kept by `WindowHold` and checked for `isDestroyed`.
 */
#include "standins/windows/errors.h"
#include "standins/windows/monitor.h"
#include "standins/windows/windowing/activation.h"
#include "standins/windows/windowing/desktop.h"
#include "standins/windows/windowing/window_layout.h"
#include "standins/windows/windowing/window_sizes.h"

namespace {

constexpr DWORD kShowStates = WS_MINIMIZE | WS_MAXIMIZE;

// Minimised windows are kept off the screen.
constexpr RECT kParkedPlace = { -32000, -32000, -31840, -31972 };

struct ShowCommand
{
    INT command;
    // WS_MINIMIZE, WS_MAXIMIZE, 0 for the normal state, or whatever it is.
    DWORD state;
    // Not enough by itself: `show` activates only top-level windows that do not end up minimised.
    bool activates;
};

// All bits set, so it cannot be mistaken for a real state, which has no bits outside
// `kShowStates`.
constexpr DWORD kSameState = ~0u;
// SW_HIDE has no row, as `ShowWindow` deals with it before. A command without a row shows nothing.
constexpr ShowCommand kShowCommands[] = {
    { SW_SHOWNORMAL, 0, true },
    { SW_SHOWMINIMIZED, WS_MINIMIZE, true },
    { SW_SHOWMAXIMIZED, WS_MAXIMIZE, true },
    { SW_SHOWNOACTIVATE, 0, false },
    { SW_SHOW, kSameState, true },
    { SW_MINIMIZE, WS_MINIMIZE, false },
    { SW_SHOWMINNOACTIVE, WS_MINIMIZE, false },
    { SW_SHOWNA, kSameState, false },
    { SW_RESTORE, 0, true },
};

RECT placeInState(const Window& window, DWORD state)
{
    if (state == WS_MINIMIZE)
        return kParkedPlace;
    // `carryOut` leaves `normalPlace` alone while a window is minimised or maximised, so it still
    // holds the place from before.
    if (state != WS_MAXIMIZE)
        return window.normalPlace;
    if (!window.isTopLevel()) {
        // A maximised child fills the client area of its parent; only top-level windows go by the
        // monitor and WM_GETMINMAXINFO.
        const SIZE size = window.parent->clientSize();
        return { 0, 0, size.cx, size.cy };
    }
    const MINMAXINFO limits = sizeLimitsOf(window);
    return { limits.ptMaxPosition.x, limits.ptMaxPosition.y, limits.ptMaxPosition.x + limits.ptMaxSize.x,
        limits.ptMaxPosition.y + limits.ptMaxSize.y };
}

void hide(const WindowHold& window)
{
    const HWND handle = window->handle;
    SendMessageW(handle, WM_SHOWWINDOW, FALSE, 0);
    // Fetched before the window is hidden, as it may be gone afterwards. For a top-level window it
    // is null, and the focus then goes nowhere.
    const HWND parent = window->isTopLevel() || window->isDestroyed ? nullptr : window->parent->handle;
    SetWindowPos(handle, nullptr, 0, 0, 0, 0,
        SWP_HIDEWINDOW | SWP_NOSIZE | SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
    if (window->isDestroyed)
        return;
    leaveActivation(*window);
    // The focus does not stay on what cannot be seen.
    if (Desktop::instance().focus == handle)
        SetFocus(parent);
}

std::vector<WindowHold> ownedBy(HWND owner)
{
    // Holds, not bare pointers: a message to one of these windows may destroy another that is
    // still to come.
    std::vector<WindowHold> owned;
    for (const HWND each : Desktop::instance().windows.childrenOf(nullptr))
        if (const WindowHold window = Desktop::instance().windows.find(each); window->owner == owner)
            owned.push_back(window);
    return owned;
}

constexpr UINT kOnlyShowing = SWP_NOSIZE | SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE;

// What belongs to a minimised window goes with it, and comes back with it.
void hideOwned(HWND owner)
{
    for (const WindowHold& window : ownedBy(owner)) {
        // A window that was hidden already gets no mark, so it stays hidden when the owner
        // returns.
        if (window->isDestroyed || !window->has(WS_VISIBLE))
            continue;
        SendMessageW(window->handle, WM_SHOWWINDOW, FALSE, SW_PARENTCLOSING);
        SetWindowPos(window->handle, nullptr, 0, 0, 0, 0, SWP_HIDEWINDOW | kOnlyShowing);
        window->isHiddenWithOwner = true;
        // Goes down the chain: a palette's own popup disappears with the main window too.
        hideOwned(window->handle);
        leaveActivation(*window);
    }
}

void showOwned(HWND owner)
{
    for (const WindowHold& window : ownedBy(owner)) {
        // Reads the mark and clears it in one step. Without a mark the window is passed over,
        // along with all that it owns.
        if (window->isDestroyed || !std::exchange(window->isHiddenWithOwner, false))
            continue;
        SendMessageW(window->handle, WM_SHOWWINDOW, TRUE, SW_PARENTOPENING);
        SetWindowPos(window->handle, nullptr, 0, 0, 0, 0, SWP_SHOWWINDOW | kOnlyShowing);
        showOwned(window->handle);
    }
}

void tellSizeAndPlace(const WindowHold& window)
{
    const SIZE size = window->clientSize();
    SendMessageW(window->handle, WM_SIZE, sizeStateOf(*window), MAKELPARAM(size.cx, size.cy));
    // The WM_SIZE handler may have destroyed the window.
    if (window->isDestroyed)
        return;
    const POINT origin = window->clientOrigin();
    SendMessageW(window->handle, WM_MOVE, 0, MAKELPARAM(origin.x, origin.y));
}

void show(const WindowHold& window, const ShowCommand& command)
{
    const HWND handle = window->handle;
    const DWORD oldState = window->style & kShowStates;
    const DWORD state = command.state == kSameState ? oldState : command.state;
    const bool isNew = !window->has(WS_VISIBLE);
    // A visible window already in the wanted state is left alone: SW_SHOW neither activates it nor
    // brings it forward.
    if (!isNew && state == oldState)
        return;
    if (isNew)
        SendMessageW(handle, WM_SHOWWINDOW, TRUE, 0);
    if (window->isDestroyed)
        return;

    UINT flags = SWP_SHOWWINDOW;
    // Read after WM_SHOWWINDOW, whose handler may have moved the window.
    RECT place = window->place;
    if (state != oldState) {
        place = placeInState(*window, state);
        const LayoutChange change(*window);
        // Before `SetWindowPos`, where `carryOut` decides by these bits whether to record the
        // place as the normal one. SWP_FRAMECHANGED has the client area worked out anew even if
        // the size stays the same.
        window->style = (window->style & ~kShowStates) | state;
        flags |= SWP_FRAMECHANGED;
    }
    const bool activates = command.activates && window->isTopLevel() && state != WS_MINIMIZE;
    // What is not activated keeps its position in the order as well; HWND_TOP below then has no
    // effect.
    if (!activates)
        flags |= SWP_NOACTIVATE | SWP_NOZORDER;
    SetWindowPos(
        handle, HWND_TOP, place.left, place.top, place.right - place.left, place.bottom - place.top, flags);
    if (window->isDestroyed)
        return;
    if (state == WS_MINIMIZE) {
        hideOwned(handle);
        leaveActivation(*window);
    } else if (oldState == WS_MINIMIZE) {
        showOwned(handle);
    }
    // A window that was moved while hidden has not been told.
    if (!std::exchange(window->wasShown, true) && window->isTopLevel())
        tellSizeAndPlace(window);
}

}

BOOL ShowWindow(HWND handle, INT command)
{
    const WindowHold window = windowOf(handle);
    if (!window || window->isDesktop())
        return FALSE;
    const bool wasVisible = window->has(WS_VISIBLE);
    // A direct call overrules what the owner did: a palette that is hidden by command while its
    // owner is minimised stays hidden when the owner comes back.
    window->isHiddenWithOwner = false;
    if (command == SW_HIDE) {
        if (wasVisible)
            hide(window);
        return wasVisible;
    }
    for (const ShowCommand& each : kShowCommands)
        if (each.command == command)
            show(window, each);
    return wasVisible;
}

BOOL IsWindowVisible(HWND handle)
{
    const WindowHold window = windowOf(handle);
    if (!window)
        return FALSE;
    // The window's own style is not enough: a button with WS_VISIBLE in a hidden dialog cannot be
    // seen. Owners are not asked.
    for (const Window* each = window.get(); each; each = each->parent)
        if (!each->has(WS_VISIBLE))
            return FALSE;
    return TRUE;
}

BOOL IsIconic(HWND handle)
{
    const WindowHold window = windowOf(handle);
    return window && window->has(WS_MINIMIZE);
}

BOOL IsZoomed(HWND handle)
{
    const WindowHold window = windowOf(handle);
    return window && window->has(WS_MAXIMIZE);
}

BOOL EnableWindow(HWND handle, BOOL enable)
{
    const WindowHold window = windowOf(handle);
    if (!window)
        return FALSE;
    const bool wasDisabled = window->has(WS_DISABLED);
    // Already as wanted, so no message is sent. The result tells whether the window was disabled
    // before, not whether the call succeeded.
    if (wasDisabled == !enable)
        return wasDisabled;
    if (enable) {
        window->style &= ~WS_DISABLED;
    } else {
        // Sent while the window is still enabled, so that it can end a drag or the like first.
        SendMessageW(handle, WM_CANCELMODE, 0, 0);
        window->style |= WS_DISABLED;
        if (GetFocus() == handle)
            SetFocus(nullptr);
    }
    // Sent after the style has changed, so a handler that calls `IsWindowEnabled` gets the new
    // answer.
    SendMessageW(handle, WM_ENABLE, enable != FALSE, 0);
    return wasDisabled;
}

BOOL IsWindowEnabled(HWND handle)
{
    const WindowHold window = windowOf(handle);
    return window && !window->has(WS_DISABLED);
}

BOOL GetWindowPlacement(HWND handle, WINDOWPLACEMENT* placement)
{
    const WindowHold window = windowOf(handle);
    if (!window || !placement)
        return FALSE;
    // The caller has to fill in `length` beforehand.
    if (placement->length != sizeof(WINDOWPLACEMENT)) {
        SetLastError(ERROR_INVALID_PARAMETER);
        return FALSE;
    }
    placement->flags = 0;
    // A program that hides a window for a moment shows it again in this state.
    placement->showCmd = !window->has(WS_VISIBLE) ? SW_HIDE
        : window->has(WS_MINIMIZE)                ? SW_SHOWMINIMIZED
        : window->has(WS_MAXIMIZE)                ? SW_SHOWMAXIMIZED
                                                  : SW_SHOWNORMAL;
    placement->ptMinPosition = placement->ptMaxPosition = { -1, -1 };
    // Also while the window is minimised or maximised, so the parked place is not reported here.
    placement->rcNormalPosition = window->normalPlace;
    return TRUE;
}
