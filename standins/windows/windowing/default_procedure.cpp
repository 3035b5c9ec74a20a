/*
 * Answers the messages that a window procedure does not handle itself, by finding the message in a
 * table and calling the function beside it. Messages without a row get 0. Several answers send
 * further messages: a position change becomes WM_MOVE and WM_SIZE, a new title repaints the frame,
 * and wheel and context menu messages climb from parent to parent. These go through SendMessageW,
 * so each window's own procedure can step in before the default does.
 */
#include "standins/windows/cursor.h"
#include "standins/windows/drawing/surface.h"
#include "standins/windows/monitor.h"
#include "standins/windows/painting.h"
#include "standins/windows/windowing/desktop.h"
#include "standins/windows/windowing/frame_press.h"
#include "standins/windows/windowing/window_frame.h"
#include "standins/windows/windowing/window_layout.h"
#include "standins/windows/windowing/window_sizes.h"
#include <algorithm>

namespace {

using DefaultAnswer = LRESULT (*)(const WindowHold& window, UINT message, WPARAM wParam, LPARAM lParam);

// Nothing checks the type: the message alone decides what lParam points to, so each answer must
// name the right one.
template <class Data> Data& at(LPARAM lParam)
{
    return *reinterpret_cast<Data*>(lParam);
}

// Sent as a message rather than drawn directly, so that windows with a frame of their own can draw
// it. The 1 stands for the whole frame.
void redrawFrame(const WindowHold& window)
{
    if (window->isVisible())
        SendMessageW(window->handle, WM_NCPAINT, 1, 0);
}

LRESULT setText(const WindowHold& window, UINT, WPARAM, LPARAM lParam)
{
    window->text = lParam ? &at<const WCHAR>(lParam) : u"";
    // Only a caption shows the text, so other windows need no new frame.
    if (window->has(WS_CAPTION))
        redrawFrame(window);
    return TRUE;
}

// wParam counts the closing zero too: with room for 4, "Hello" gives "Hel" and the answer 3.
LRESULT getText(const WindowHold& window, UINT, WPARAM wParam, LPARAM lParam)
{
    if (!wParam || !lParam)
        return 0;
    WCHAR* buffer = &at<WCHAR>(lParam);
    const std::size_t length = window->text.copy(buffer, wParam - 1);
    buffer[length] = 0;
    return static_cast<LRESULT>(length);
}

LRESULT create(const WindowHold& window, UINT, WPARAM, LPARAM lParam)
{
    if (const WCHAR* name = at<CREATESTRUCTW>(lParam).lpszName)
        window->text = name;
    return TRUE;
}

// The frame is worked out from the size alone, relative to the window's corner, and then moved
// back. For a place of (100, 50) to (300, 200), a client part of (4, 24) to (196, 146) becomes
// (104, 74) to (296, 196).
LRESULT calculateClient(const WindowHold& window, UINT, WPARAM, LPARAM lParam)
{
    RECT& place = at<RECT>(lParam);
    const FrameParts parts = framePartsOf(*window, { place.right - place.left, place.bottom - place.top });
    place = moved(parts.client, place.left, place.top);
    return 0;
}

LRESULT limitSize(const WindowHold& window, UINT, WPARAM, LPARAM lParam)
{
    WINDOWPOS& wanted = at<WINDOWPOS>(lParam);
    // Limits hold for windows with a sizing frame and for those that are neither popup nor child.
    const bool isFree = window->has(WS_THICKFRAME) || !(window->style & (WS_POPUP | WS_CHILD));
    if (wanted.flags & SWP_NOSIZE || !isFree || window->has(WS_MINIMIZE))
        return 0;
    const MINMAXINFO limits = sizeLimitsOf(*window);
    // The lower limit is applied last and wins if the two conflict. With limits of 100 and 800, a
    // width of 50 becomes 100 and 900 becomes 800.
    wanted.cx = std::max(std::min(wanted.cx, limits.ptMaxTrackSize.x), limits.ptMinTrackSize.x);
    wanted.cy = std::max(std::min(wanted.cy, limits.ptMaxTrackSize.y), limits.ptMinTrackSize.y);
    return 0;
}

// WM_MOVE carries the corner of the client area, not of the window: on the screen for a top-level
// window, otherwise within the parent's client area.
LRESULT tellPositionChange(const WindowHold& window, UINT, WPARAM, LPARAM lParam)
{
    const UINT flags = at<const WINDOWPOS>(lParam).flags;
    if (!(flags & SWP_NOMOVE)) {
        const POINT origin = window->clientOrigin();
        const POINT around = window->isTopLevel() ? POINT {} : window->parent->clientOrigin();
        SendMessageW(window->handle, WM_MOVE, 0, MAKELPARAM(origin.x - around.x, origin.y - around.y));
    }
    // The procedure may have destroyed the window while it handled WM_MOVE.
    if (!(flags & SWP_NOSIZE) && !window->isDestroyed) {
        const SIZE size = window->clientSize();
        SendMessageW(window->handle, WM_SIZE, sizeStateOf(*window), MAKELPARAM(size.cx, size.cy));
    }
    return 0;
}

// Painting has to be begun and ended even with nothing to draw, because that settles the update
// region; otherwise WM_PAINT would be asked for again.
LRESULT paintNothing(const WindowHold& window, UINT, WPARAM, LPARAM)
{
    PAINTSTRUCT paint;
    BeginPaint(window->handle, &paint);
    EndPaint(window->handle, &paint);
    return 0;
}

LRESULT paintFrame(const WindowHold& window, UINT, WPARAM, LPARAM)
{
    drawFrame(*window);
    return 0;
}

// A class may name a colour of the system, plus one, in place of a brush.
LRESULT eraseGround(const WindowHold& window, UINT, WPARAM, LPARAM)
{
    const auto color = reinterpret_cast<UINT_PTR>(window->windowClass->background);
    constexpr UINT_PTR kSystemColors = 31;
    // The added one keeps 0 free to mean no background: a value of 6 fills with system colour 5.
    // FALSE tells the sender that nothing was erased.
    if (!color || color > kSystemColors)
        return FALSE;
    const DrawingTarget target = drawingTarget(window->handle, TargetPart::Client);
    // The update region is relative to the client area, so it is moved to the surface's
    // coordinates and cut to what is visible.
    if (target.surface)
        target.surface->fill(moved(window->update, target.origin.x, target.origin.y) & target.visible,
            pixelOf(GetSysColor(static_cast<INT>(color) - 1)));
    return TRUE;
}

LRESULT activateFrame(const WindowHold& window, UINT, WPARAM wParam, LPARAM)
{
    // Stored before the frame is redrawn, so that it is drawn in its new state. The TRUE below has
    // no effect in activate, which ignores the answer.
    window->isFrameActive = wParam;
    redrawFrame(window);
    return TRUE;
}

// By the time activate sends WM_ACTIVATE this window is already the active one, so SetFocus does
// not start another activation. Afterwards activate finds the focus inside the window and leaves
// it there.
LRESULT takeFocus(const WindowHold& window, UINT, WPARAM wParam, LPARAM)
{
    if (LOWORD(wParam) != WA_INACTIVE && !window->has(WS_MINIMIZE))
        SetFocus(window->handle);
    return 0;
}

// The parent is asked first and any answer other than 0 is final, so one ancestor can decide for
// all windows within it.
LRESULT answerMouseActivation(const WindowHold& window, UINT message, WPARAM wParam, LPARAM lParam)
{
    if (!window->isTopLevel())
        if (const LRESULT answer = SendMessageW(window->parent->handle, message, wParam, lParam))
            return answer;
    return window->hasExtended(WS_EX_NOACTIVATE) ? MA_NOACTIVATE : MA_ACTIVATE;
}

// The edges that can be moved say so.
const WCHAR* cursorOf(INT part)
{
    const std::pair<INT, const WCHAR*> edges[] = {
        { HTLEFT, IDC_SIZEWE },
        { HTRIGHT, IDC_SIZEWE },
        { HTTOP, IDC_SIZENS },
        { HTBOTTOM, IDC_SIZENS },
        { HTTOPLEFT, IDC_SIZENWSE },
        { HTBOTTOMRIGHT, IDC_SIZENWSE },
        { HTTOPRIGHT, IDC_SIZENESW },
        { HTBOTTOMLEFT, IDC_SIZENESW },
    };
    const auto edge = std::ranges::find(edges, part, [](const auto& row) { return row.first; });
    return edge == std::end(edges) ? IDC_ARROW : edge->second;
}

// Parents may show another cursor over their children.
LRESULT chooseCursor(const WindowHold& window, UINT message, WPARAM wParam, LPARAM lParam)
{
    if (!window->isTopLevel() && SendMessageW(window->parent->handle, message, wParam, lParam))
        return TRUE;
    // wParam names the window under the cursor. A parent that is asked about its child thus fails
    // this test, sets the arrow or an edge cursor and returns FALSE, after which the child still
    // makes its own choice.
    const bool isOwnClient =
        GET_X_LPARAM(lParam) == HTCLIENT && reinterpret_cast<HWND>(wParam) == window->handle;
    if (!isOwnClient)
        SetCursor(LoadCursorW(nullptr, cursorOf(GET_X_LPARAM(lParam))));
    else if (window->windowClass->cursor)
        SetCursor(window->windowClass->cursor);
    return FALSE;
}

LRESULT passToParent(const WindowHold& window, UINT message, WPARAM wParam, LPARAM lParam)
{
    return window->isTopLevel() ? 0 : SendMessageW(window->parent->handle, message, wParam, lParam);
}

// A negative key state means that the key is down. The command goes to the top-level window, so
// Alt+F4 works from any child that leaves the key to this default.
LRESULT pressSystemKey(const WindowHold& window, UINT, WPARAM wParam, LPARAM)
{
    if (wParam == VK_F4 && GetKeyState(VK_MENU) < 0)
        SendMessageW(topLevelOf(*window).handle, WM_SYSCOMMAND, SC_CLOSE, 0);
    return 0;
}

LRESULT close(const WindowHold& window, UINT, WPARAM, LPARAM)
{
    DestroyWindow(window->handle);
    return 0;
}

LRESULT cancelMode(const WindowHold& window, UINT, WPARAM, LPARAM)
{
    if (GetCapture() == window->handle)
        ReleaseCapture();
    return 0;
}

LRESULT answerFormat(const WindowHold&, UINT, WPARAM, LPARAM)
{
    return NFR_UNICODE;
}

// Any wParam other than ICON_BIG means the small icon. The previous handle is returned and not
// destroyed, so it stays the caller's concern.
LRESULT setIcon(const WindowHold& window, UINT, WPARAM wParam, LPARAM lParam)
{
    HICON& icon = window->icons[wParam == ICON_BIG];
    return reinterpret_cast<LRESULT>(std::exchange(icon, reinterpret_cast<HICON>(lParam)));
}

LRESULT getIcon(const WindowHold& window, UINT, WPARAM wParam, LPARAM)
{
    return reinterpret_cast<LRESULT>(window->icons[wParam == ICON_BIG]);
}

LRESULT getCues(const WindowHold& window, UINT, WPARAM, LPARAM)
{
    return window->hiddenCues;
}

// True when the request would change nothing. With hidden cues of 1, setting bits 3 gives 1 & 3 =
// 1, not 3, so there is news; clearing bit 2 finds it already clear, so there is none.
bool hasCues(const Window& window, WPARAM wanted)
{
    const WORD bits = HIWORD(wanted);
    return (LOWORD(wanted) == UIS_SET && (window.hiddenCues & bits) == bits)
        || (LOWORD(wanted) == UIS_CLEAR && !(window.hiddenCues & bits));
}

// The top-level window decides for all within it. They hear only of what is new: each would be drawn again.
LRESULT changeCues(const WindowHold& window, UINT, WPARAM wParam, LPARAM)
{
    if (!window->isTopLevel())
        SendMessageW(window->parent->handle, WM_CHANGEUISTATE, wParam, 0);
    else if (!hasCues(*window, wParam))
        SendMessageW(window->handle, WM_UPDATEUISTATE, wParam, 0);
    return 0;
}

// Each child that leaves the message to this default passes it on in the same way, so it reaches
// the whole tree below.
LRESULT updateCues(const WindowHold& window, UINT message, WPARAM wParam, LPARAM lParam)
{
    const WORD bits = HIWORD(wParam);
    if (LOWORD(wParam) == UIS_SET)
        window->hiddenCues |= bits;
    if (LOWORD(wParam) == UIS_CLEAR)
        window->hiddenCues &= ~bits;
    for (const HWND child : Desktop::instance().windows.childrenOf(window->handle))
        SendMessageW(child, message, wParam, lParam);
    return 0;
}

LRESULT setRedraw(const WindowHold& window, UINT, WPARAM wParam, LPARAM)
{
    // Only the style bit changes. No LayoutChange is made, so nothing is marked for drawing here
    // and layoutStamp stays the same.
    window->style = wParam ? window->style | WS_VISIBLE : window->style & ~WS_VISIBLE;
    // A hidden one is shown by this, without a change of the layout.
    if (wParam && window->isTopLevel())
        fitSurface(*window);
    return 0;
}

struct DefaultRow
{
    UINT message;
    DefaultAnswer answer;
};

// The first row that matches is used, so a second row for the same message would have no effect.
constexpr DefaultRow kDefaults[] = {
    { WM_NCCREATE, create },
    { WM_NCCALCSIZE, calculateClient },
    { WM_NCHITTEST,
        [](const WindowHold& window, UINT, WPARAM, LPARAM lParam) -> LRESULT {
            return frameHitTest(*window, { GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam) });
        } },
    { WM_SETTEXT, setText },
    { WM_GETTEXT, getText },
    { WM_GETTEXTLENGTH,
        [](const WindowHold& window, UINT, WPARAM, LPARAM) {
            return static_cast<LRESULT>(window->text.size());
        } },
    { WM_WINDOWPOSCHANGING, limitSize },
    { WM_WINDOWPOSCHANGED, tellPositionChange },
    { WM_PAINT, paintNothing },
    { WM_NCPAINT, paintFrame },
    { WM_ERASEBKGND, eraseGround },
    { WM_NCACTIVATE, activateFrame },
    { WM_ACTIVATE, takeFocus },
    { WM_MOUSEACTIVATE, answerMouseActivation },
    { WM_SETCURSOR, chooseCursor },
    { WM_MOUSEWHEEL, passToParent },
    { WM_MOUSEHWHEEL, passToParent },
    { WM_CONTEXTMENU, passToParent },
    { WM_SYSKEYDOWN, pressSystemKey },
    { WM_NCLBUTTONDOWN, pressFrame },
    { WM_NCLBUTTONDBLCLK, doubleClickFrame },
    { WM_SYSCOMMAND, carryOutSystemCommand },
    { WM_CLOSE, close },
    { WM_CANCELMODE, cancelMode },
    { WM_NOTIFYFORMAT, answerFormat },
    { WM_SETICON, setIcon },
    { WM_GETICON, getIcon },
    { WM_QUERYUISTATE, getCues },
    { WM_CHANGEUISTATE, changeCues },
    { WM_UPDATEUISTATE, updateCues },
    { WM_SETREDRAW, setRedraw },
};

}

LRESULT DefWindowProcW(HWND handle, UINT message, WPARAM wParam, LPARAM lParam)
{
    // Held until the answer returns, because some answers destroy the window or run procedures
    // that may do so.
    const WindowHold window = windowOf(handle);
    if (!window)
        return 0;
    const auto row = std::ranges::find(kDefaults, message, &DefaultRow::message);
    return row == std::end(kDefaults) ? 0 : row->answer(window, message, wParam, lParam);
}
