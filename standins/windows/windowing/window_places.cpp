/*
 * Moves, resizes and measures windows, and converts points between them. `SetWindowPos` is the
 * centre: it strips a request of what would not change, lets the window alter it in
 * WM_WINDOWPOSCHANGING, limits and strips it again, has `carryOut` store the result and then
 * reports it. `MoveWindow` and `BringWindowToTop` only choose its flags. A message may destroy the
 * window, so the hold keeps the object and `isDestroyed` is asked afterwards.
 */
#include "standins/windows/windowing/activation.h"
#include "standins/windows/windowing/desktop.h"
#include "standins/windows/windowing/screen.h"
#include "standins/windows/windowing/window_layout.h"
#include "standins/windows/windowing/window_order.h"
#include "standins/windows/windowing/window_sizes.h"
#include <algorithm>

namespace {

// With all three set, WM_WINDOWPOSCHANGED is sent only if one of `kOtherChanges` is left.
constexpr UINT kChangesNothing = SWP_NOSIZE | SWP_NOMOVE | SWP_NOZORDER;
constexpr UINT kOtherChanges = SWP_SHOWWINDOW | SWP_HIDEWINDOW | SWP_FRAMECHANGED;

// Says only what will be different.
void dropWhatStays(const Window& window, WINDOWPOS& wanted)
{
    const SIZE size = window.size();
    // Values that came with these flags are meaningless, such as the zeros of `BringWindowToTop`.
    // The present ones replace them, since `carryOut` builds the whole rectangle from the request.
    if (wanted.flags & SWP_NOMOVE) {
        wanted.x = window.place.left;
        wanted.y = window.place.top;
    }
    if (wanted.flags & SWP_NOSIZE) {
        wanted.cx = size.cx;
        wanted.cy = size.cy;
    }
    if (wanted.x == window.place.left && wanted.y == window.place.top)
        wanted.flags |= SWP_NOMOVE;
    if (wanted.cx == size.cx && wanted.cy == size.cy)
        wanted.flags |= SWP_NOSIZE;
    // At most one of the two flags is left after this.
    if (window.has(WS_VISIBLE))
        wanted.flags &= ~SWP_SHOWWINDOW;
    else
        wanted.flags &= ~SWP_HIDEWINDOW;
}

// Some windows look different altogether when their size changes.
LayoutChange::Pixels pixelsAfter(const Window& window, const WINDOWPOS& wanted)
{
    const SIZE size = window.size();
    // Width and height count separately: a window with CS_HREDRAW alone can keep its pixels when
    // it only grows taller.
    const bool mustDraw = (wanted.cx != size.cx && window.windowClass->style & CS_HREDRAW)
        || (wanted.cy != size.cy && window.windowClass->style & CS_VREDRAW);
    return mustDraw || wanted.flags & SWP_NOCOPYBITS ? LayoutChange::Pixels::Drop
                                                     : LayoutChange::Pixels::Keep;
}

void carryOut(const WindowHold& window, const WINDOWPOS& wanted)
{
    const RECT place { wanted.x, wanted.y, wanted.x + wanted.cx, wanted.y + wanted.cy };
    RECT client = place;
    const bool hasNewFrame = !(wanted.flags & SWP_NOSIZE) || wanted.flags & SWP_FRAMECHANGED;
    if (hasNewFrame) {
        // The window turns its whole rectangle into its client area, which is then stored from the
        // window's own corner. For a place at 100, 50 a client corner at 104, 74 becomes 4, 24.
        SendMessageW(window->handle, WM_NCCALCSIZE, FALSE, reinterpret_cast<LPARAM>(&client));
        client = moved(client, -place.left, -place.top);
        if (window->isDestroyed)
            return;
    }
    if (!(wanted.flags & SWP_NOZORDER))
        putBehind(*window, wanted.hwndInsertAfter);

    const LayoutChange change(*window, pixelsAfter(*window, wanted));
    window->place = place;
    if (hasNewFrame) {
        window->client = client;
        window->isFrameDue = true;
        const SIZE size = window->clientSize();
        // What lies outside the new client area no longer has to be drawn.
        window->update &= Region(0, 0, size.cx, size.cy);
    }
    // Recorded in the normal state only, so that a minimised or maximised window keeps the place
    // to which it is restored. `show` therefore changes the state bits before it calls
    // `SetWindowPos`.
    if (!window->has(WS_MINIMIZE) && !window->has(WS_MAXIMIZE))
        window->normalPlace = place;
    if (wanted.flags & SWP_SHOWWINDOW)
        window->style |= WS_VISIBLE;
    if (wanted.flags & SWP_HIDEWINDOW) {
        window->style &= ~WS_VISIBLE;
        window->update = {};
    }
}

// Changes the point in place: `direction` is 1 to add the client origin, -1 to take it away.
BOOL convert(HWND handle, POINT* point, INT direction)
{
    const WindowHold window = windowOf(handle);
    if (!window || !point)
        return FALSE;
    const POINT origin = window->clientOrigin();
    point->x += direction * origin.x;
    point->y += direction * origin.y;
    return TRUE;
}

}

BOOL SetWindowPos(HWND handle, HWND insertAfter, INT x, INT y, INT width, INT height, UINT flags)
{
    const WindowHold window = windowOf(handle);
    if (!window || window->isDesktop())
        return FALSE;
    WINDOWPOS wanted { handle, insertAfter, x, y, width, height, flags };
    dropWhatStays(*window, wanted);
    if (!(flags & SWP_NOSENDCHANGING))
        SendMessageW(handle, WM_WINDOWPOSCHANGING, 0, reinterpret_cast<LPARAM>(&wanted));
    if (window->isDestroyed)
        return FALSE;
    // Only now, since the program may have written any numbers into the request. The limits keep
    // the sums in `carryOut` from overflowing, and a negative size becomes 0.
    wanted.x = withinReach(wanted.x);
    wanted.y = withinReach(wanted.y);
    wanted.cx = std::max(withinReach(wanted.cx), 0);
    wanted.cy = std::max(withinReach(wanted.cy), 0);
    // Once more, as the program may have asked for what is already there, or set flags again.
    dropWhatStays(*window, wanted);

    carryOut(window, wanted);
    // Asked after `carryOut`, so a window that has just been shown counts as visible.
    if (!(wanted.flags & SWP_NOACTIVATE) && window->isTopLevel() && window->has(WS_VISIBLE))
        activate(handle);
    const bool hasChanged =
        (wanted.flags & kChangesNothing) != kChangesNothing || wanted.flags & kOtherChanges;
    if (hasChanged && !window->isDestroyed)
        SendMessageW(handle, WM_WINDOWPOSCHANGED, 0, reinterpret_cast<LPARAM>(&wanted));
    return TRUE;
}

BOOL MoveWindow(HWND handle, INT x, INT y, INT width, INT height, BOOL repaint)
{
    return SetWindowPos(
        handle, nullptr, x, y, width, height, SWP_NOZORDER | SWP_NOACTIVATE | (repaint ? 0 : SWP_NOREDRAW));
}

BOOL BringWindowToTop(HWND handle)
{
    // Without SWP_NOACTIVATE, so a visible top-level window is activated as well.
    return SetWindowPos(handle, HWND_TOP, 0, 0, 0, 0, SWP_NOSIZE | SWP_NOMOVE);
}

BOOL GetWindowRect(HWND handle, RECT* rectangle)
{
    const WindowHold window = windowOf(handle);
    if (!window || !rectangle)
        return FALSE;
    *rectangle = window->isDesktop() ? Screen::instance().monitors().front().area : placeOnScreen(*window);
    return TRUE;
}

BOOL GetClientRect(HWND handle, RECT* rectangle)
{
    const WindowHold window = windowOf(handle);
    if (!window || !rectangle)
        return FALSE;
    if (window->isDesktop())
        return GetWindowRect(handle, rectangle);
    const SIZE size = window->clientSize();
    *rectangle = { 0, 0, size.cx, size.cy };
    return TRUE;
}

BOOL ClientToScreen(HWND handle, POINT* point)
{
    return convert(handle, point, 1);
}

BOOL ScreenToClient(HWND handle, POINT* point)
{
    return convert(handle, point, -1);
}

INT MapWindowPoints(HWND from, HWND to, POINT* points, UINT count)
{
    // From client to screen by one window, and back by the other; a null handle stands for the
    // screen and adds nothing. With client origins at 300, 200 and 100, 50 the step is 200, 150.
    POINT step {};
    if ((from && !ClientToScreen(from, &step)) || (to && !ScreenToClient(to, &step)))
        return 0;
    for (UINT i = 0; i < count; ++i) {
        points[i].x += step.x;
        points[i].y += step.y;
    }
    // The step in two 16-bit halves, x in the lower. It is also 0 when both origins coincide, not
    // just on failure.
    return static_cast<INT>(MAKELPARAM(step.x, step.y));
}
