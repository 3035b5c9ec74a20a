/*
 * Creates and destroys windows and delivers messages straight to their procedures. Creation adds
 * the window without its visible style, introduces it by messages and shows it last. Destruction
 * hides it, destroys the windows it owns, announces the end from the top down and removes the
 * windows from the bottom up. A procedure may destroy windows during any message, so the code
 * keeps a WindowHold or looks the handle up again afterwards, and checks isDestroyed before going
 * on.
 */
#include "standins/windows/drag_drop.h"
#include "standins/windows/errors.h"
#include "standins/windows/menu.h"
#include "standins/windows/modules.h"
#include "standins/windows/threads.h"
#include "standins/windows/windowing/activation.h"
#include "standins/windows/windowing/desktop.h"
#include "standins/windows/windowing/window_sizes.h"

namespace {

constexpr SIZE kDefaultSize = { 960, 720 };

// Where a program leaves the place to the system: each one a little further down than the one before.
POINT nextCorner()
{
    constexpr INT kStep = 26;
    constexpr INT kMostSteps = 8;
    static INT step = 0;
    // The first call makes step 1 and returns 52, 52. It goes on to 208, then back to 26, so the
    // corners repeat after eight windows.
    step = (step + 1) % kMostSteps;
    return { kStep * (step + 1), kStep * (step + 1) };
}

RECT placeFor(const CREATESTRUCTW& wanted)
{
    const bool isOverlapped = !(wanted.style & (WS_CHILD | WS_POPUP));
    POINT corner { wanted.x, wanted.y };
    // CW_USEDEFAULT in x decides for y as well, and in cx for the height. Children and popups get
    // 0 instead.
    if (corner.x == CW_USEDEFAULT)
        corner = isOverlapped ? nextCorner() : POINT {};
    SIZE size { wanted.cx, wanted.cy };
    if (size.cx == CW_USEDEFAULT)
        size = isOverlapped ? kDefaultSize : SIZE {};
    corner = { withinReach(corner.x), withinReach(corner.y) };
    // A negative width or height counts as 0, so right and bottom are never less than left and
    // top.
    return { corner.x, corner.y, corner.x + std::max(withinReach(size.cx), 0),
        corner.y + std::max(withinReach(size.cy), 0) };
}

bool isWithinParent(const CREATESTRUCTW& wanted)
{
    // With both WS_CHILD and WS_POPUP set, the window counts as top-level.
    return (wanted.style & (WS_CHILD | WS_POPUP)) == WS_CHILD;
}

WindowHold addWindow(const std::shared_ptr<const WindowClass>& windowClass, const CREATESTRUCTW& wanted)
{
    WindowList& windows = Desktop::instance().windows;
    const bool needsRelative = wanted.hwndParent || isWithinParent(wanted);
    const WindowHold relative = needsRelative ? windowOf(wanted.hwndParent) : nullptr;
    // A child without a valid parent fails here, with the error set by windowOf. A top-level
    // window may go without a relative.
    if (needsRelative && !relative)
        return nullptr;

    Window window;
    window.windowClass = windowClass;
    window.procedure = windowClass->procedure;
    window.instance = wanted.hInstance;
    window.thread = GetCurrentThreadId();
    window.extraBytes.resize(windowClass->extraBytes);
    // It appears when all is ready.
    window.style = wanted.style & ~(WS_VISIBLE | WS_MINIMIZE | WS_MAXIMIZE);
    window.extendedStyle = wanted.dwExStyle;
    window.hiddenCues = UISF_HIDEACCEL;
    window.place = placeFor(wanted);
    window.normalPlace = window.place;
    if (isWithinParent(wanted)) {
        window.parent = relative.get();
        // For a child the menu argument is its number, so it goes into id and menu stays null;
        // forget must not destroy it as a menu.
        window.id = reinterpret_cast<LONG_PTR>(wanted.hMenu);
        window.hiddenCues = relative->hiddenCues;
        return windows.add(std::move(window));
    }
    // A top-level window without a style of its own has a caption.
    if (!(window.style & WS_POPUP))
        window.style |= WS_CAPTION;
    window.parent = windows.desktop().get();
    // The owner is always a top-level window: if a button is given as the parent of a dialog, the
    // window around the button becomes the owner.
    if (relative && !relative->isDesktop())
        window.owner = topLevelOf(*relative).handle;
    window.menu = wanted.hMenu;
    return windows.add(std::move(window));
}

LPARAM pointTo(const void* data)
{
    return reinterpret_cast<LPARAM>(data);
}

// What a window has been told before it is there. False when it does not want to be.
bool introduce(const WindowHold& window, const CREATESTRUCTW& wanted)
{
    const HWND handle = window->handle;
    if (!SendMessageW(handle, WM_NCCREATE, 0, pointTo(&wanted)))
        return false;
    if (window->isDestroyed)
        return false;
    RECT client = window->place;
    // The rectangle goes out in the parent's coordinates and comes back as the client area, which
    // is then stored relative to the window. A place of 50, 40 and an answer starting at 54, 74
    // give a client area starting at 4, 34.
    SendMessageW(handle, WM_NCCALCSIZE, FALSE, pointTo(&client));
    window->client = moved(client, -window->place.left, -window->place.top);
    if (SendMessageW(handle, WM_CREATE, 0, pointTo(&wanted)) == -1)
        return false;
    // A destroyed window has lost its parent and would not count as top-level, so isDestroyed has
    // to be asked too.
    if (!window->isDestroyed && !window->isTopLevel())
        SendMessageW(
            handle, WM_SIZE, SIZE_RESTORED, MAKELPARAM(window->clientSize().cx, window->clientSize().cy));
    return !window->isDestroyed;
}

// Clears what the desktop still knows of the handle before and after the window leaves the list.
// The caller's hold keeps the window itself alive until the end.
void forget(const WindowHold& window)
{
    Desktop& desktop = Desktop::instance();
    const HWND handle = window->handle;
    if (desktop.capture == handle)
        desktop.capture = nullptr;
    if (desktop.focus == handle)
        desktop.focus = nullptr;
    if (desktop.active == handle)
        desktop.active = nullptr;
    if (!window->has(WS_CHILD) && window->menu)
        DestroyMenu(window->menu);
    if (window->systemMenu)
        DestroyMenu(window->systemMenu);
    RevokeDragDrop(handle);
    desktop.windows.remove(*window);
    // This lock is taken after remove, which uses the list's own lock, so the two are not held
    // together here.
    std::lock_guard guard(desktop.lock);
    desktop.queue.forgetWindow(handle);
    desktop.timers.forgetWindow(handle);
    desktop.wake();
}

// The window hears of its end before its children, which are gone before it.
void tellEnd(HWND handle)
{
    SendMessageW(handle, WM_DESTROY, 0, 0);
    // childrenOf returns a copy of the handles. A handler may have destroyed some of them by now,
    // hence IsWindow.
    for (const HWND child : Desktop::instance().windows.childrenOf(handle))
        if (IsWindow(child))
            tellEnd(child);
}

// Children go first, because WindowList::remove wants a window without any. For A with B inside,
// tellEnd sends WM_DESTROY to A, then B, and this sends WM_NCDESTROY to B, then A.
void end(HWND handle)
{
    WindowList& windows = Desktop::instance().windows;
    if (!windows.find(handle))
        return;
    for (const HWND child : windows.childrenOf(handle))
        end(child);
    SendMessageW(handle, WM_NCDESTROY, 0, 0);
    // Looked up again, since the procedure may have brought about its removal during the message.
    if (const WindowHold window = windows.find(handle))
        forget(window);
}

void destroyOwned(HWND owner)
{
    // Null stands for the desktop, so these are all top-level windows. Destroying one may take
    // others along, so each is looked up when its turn comes.
    for (const HWND each : Desktop::instance().windows.childrenOf(nullptr)) {
        const WindowHold window = Desktop::instance().windows.find(each);
        if (window && window->owner == owner)
            DestroyWindow(each);
    }
}

}

HWND CreateWindowExW(DWORD extendedStyle, const WCHAR* className, const WCHAR* title, DWORD style, INT x,
    INT y, INT width, INT height, HWND parent, HMENU menu, HINSTANCE instance, void* argument)
{
    const auto windowClass = WindowClasses::instance().find(className, instance);
    if (!windowClass) {
        SetLastError(ERROR_CANNOT_FIND_WND_CLASS);
        return nullptr;
    }
    // The structure has its fields nearly in reverse: height before width, and y before x.
    const CREATESTRUCTW wanted { argument, instance, menu, parent, height, width, y, x, style, title,
        className, extendedStyle };
    const WindowHold window = addWindow(windowClass, wanted);
    if (!window)
        return nullptr;
    if (!introduce(window, wanted)) {
        if (!window->isDestroyed)
            end(window->handle);
        return nullptr;
    }
    // The style passed in is used, because addWindow left these bits out of the window's own.
    // Maximised wins if both are set.
    if (style & WS_VISIBLE)
        ShowWindow(window->handle,
            style & WS_MAXIMIZE       ? SW_SHOWMAXIMIZED
                : style & WS_MINIMIZE ? SW_SHOWMINIMIZED
                                      : SW_SHOW);
    return window->isDestroyed ? nullptr : window->handle;
}

BOOL DestroyWindow(HWND handle)
{
    const WindowHold window = windowOf(handle);
    if (!window)
        return FALSE;
    if (window->isDesktop() || window->thread != GetCurrentThreadId()) {
        SetLastError(ERROR_ACCESS_DENIED);
        return FALSE;
    }
    // A handler that calls DestroyWindow for the same window during its end gets FALSE here, which
    // keeps the steps below from running twice.
    if (std::exchange(window->isEnding, true))
        return FALSE;
    // Only a child hears that it is hidden.
    if (!window->isTopLevel())
        ShowWindow(handle, SW_HIDE);
    else if (window->has(WS_VISIBLE))
        SetWindowPos(handle, nullptr, 0, 0, 0, 0,
            SWP_HIDEWINDOW | SWP_NOMOVE | SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
    // Handlers that run while it is hidden may destroy its parent, and this window with it.
    if (window->isDestroyed)
        return TRUE;
    leaveActivation(*window);
    if (window->isTopLevel())
        destroyOwned(handle);
    tellEnd(handle);
    end(handle);
    return TRUE;
}

BOOL IsWindow(HWND handle)
{
    return windowOf(handle) != nullptr;
}

LRESULT SendMessageW(HWND handle, UINT message, WPARAM wParam, LPARAM lParam)
{
    // The hold keeps the Window valid while its procedure runs, even if the procedure destroys it.
    const WindowHold window = windowOf(handle);
    if (!window || !window->procedure)
        return 0;
    // Messages are delivered by a direct call, so a window of another thread is refused rather
    // than waited for.
    if (window->thread != GetCurrentThreadId()) {
        SetLastError(ERROR_ACCESS_DENIED);
        return 0;
    }
    return window->procedure(handle, message, wParam, lParam);
}

LRESULT CallWindowProcW(WNDPROC procedure, HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    return procedure ? procedure(window, message, wParam, lParam) : 0;
}
