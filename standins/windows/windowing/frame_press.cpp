/*
 * Turns a button press on a window's frame into moving, sizing, scrolling or a system command.
 * pressFrame sorts the press by the part that was hit: edges and the caption are sent on as
 * WM_SYSCOMMAND, which carryOutSystemCommand answers with a drag, while scroll bars and boxes are
 * followed at once. All of these run a nested message loop through FramePress, which holds the
 * capture and yields places of the cursor until the button is up. Messages handled meanwhile can
 * destroy the window, hence the WindowHold and the checks of isDestroyed.
 */
#include "standins/windows/windowing/frame_press.h"

#include "standins/windows/messages.h"
#include "standins/windows/monitor.h"
#include "standins/windows/threads.h"
#include "standins/windows/windowing/scroll_bar.h"
#include "standins/windows/windowing/window_frame.h"
#include "standins/windows/windowing/window_sizes.h"
#include <algorithm>

namespace {

// The low four bits of a command carry a detail: SC_SIZE + WMSZ_LEFT is 0xF001, and the mask gives
// back SC_SIZE, 0xF000.
constexpr WPARAM kCommandBits = 0xFFF0;

// The edges that a press on the frame moves: the name that WM_SIZING has for them, and which of the two
// vertical and of the two horizontal ones it is, -1 for the left or upper one.
struct SizingEdge
{
    INT hit;
    WPARAM edge;
    INT column;
    INT row;
};

constexpr SizingEdge kSizingEdges[] = {
    { HTLEFT, WMSZ_LEFT, -1, 0 },
    { HTRIGHT, WMSZ_RIGHT, 1, 0 },
    { HTTOP, WMSZ_TOP, 0, -1 },
    { HTTOPLEFT, WMSZ_TOPLEFT, -1, -1 },
    { HTTOPRIGHT, WMSZ_TOPRIGHT, 1, -1 },
    { HTBOTTOM, WMSZ_BOTTOM, 0, 1 },
    { HTBOTTOMLEFT, WMSZ_BOTTOMLEFT, -1, 1 },
    { HTBOTTOMRIGHT, WMSZ_BOTTOMRIGHT, 1, 1 },
};

// Keeps the mouse while a button is held on a frame, and hands out its moves.
class FramePress
{
public:
    explicit FramePress(const WindowHold& window)
        : m_window(window)
    {
        // While a window has the capture, InputRouter treats the whole screen as its client area.
        // So the loop gets WM_MOUSEMOVE and WM_LBUTTONUP instead of their frame forms, even
        // outside the window.
        SetCapture(window->handle);
    }

    ~FramePress()
    {
        if (m_timer)
            KillTimer(nullptr, m_timer);
        // Another window may have taken the capture meanwhile, and then it keeps it.
        if (GetCapture() == m_window->handle)
            ReleaseCapture();
    }

    FramePress(const FramePress&) = delete;
    FramePress& operator=(const FramePress&) = delete;

    // A window that the press made active may have run a loop of its own, and taken the release.
    bool isHeld() const { return GetKeyState(VK_LBUTTON) < 0 && GetCapture() == m_window->handle; }

    // The next place of the cursor; nothing when the button is up or another window took the mouse.
    std::optional<POINT> nextMove()
    {
        MSG message;
        while (isHeld()) {
            if (GetMessageW(&message, nullptr, 0, 0) <= 0) {
                // The loops around this one have to end as well.
                PostQuitMessage(static_cast<INT>(message.wParam));
                break;
            }
            // Noted before the test for the release, so that wasReleasedAt judges the very place
            // where the button went up.
            m_last = message.pt;
            if (message.message == WM_LBUTTONUP)
                return std::nullopt;
            if (message.message == WM_MOUSEMOVE || isTick(message))
                return message.pt;
            TranslateMessage(&message);
            DispatchMessageW(&message);
        }
        // The hold ended without a release taken by this loop, so the callers must not treat it as
        // a completed click or drag.
        m_isCancelled = true;
        return std::nullopt;
    }

    // From now on a cursor that rests is a move too, again and again.
    void tickEvery(UINT milliseconds)
    {
        // Without a window SetTimer starts a further timer under a new id, so the old one would go
        // on ticking.
        if (m_timer)
            KillTimer(nullptr, m_timer);
        m_timer = SetTimer(nullptr, 0, milliseconds, nullptr);
    }

    bool wasCancelled() const { return m_isCancelled || m_window->isDestroyed; }

    // The order matters: a destroyed window is not asked for its frame.
    bool wasReleasedAt(INT hit) const { return !wasCancelled() && frameHitTest(*m_window, m_last) == hit; }

private:
    bool isTick(const MSG& message) const
    {
        return m_timer && message.message == WM_TIMER && !message.hwnd && message.wParam == m_timer;
    }

    WindowHold m_window;
    UINT_PTR m_timer = 0;
    POINT m_last = {};
    bool m_isCancelled = false;
};

// The moves are thrown away and only the place of the release counts, so the cursor may leave a
// box and come back.
bool isReleasedOn(const WindowHold& window, INT hit)
{
    FramePress press(window);
    while (press.nextMove()) { }
    return press.wasReleasedAt(hit);
}

// One pair of edges, of which `side` moves, kept within the limits.
void stretch(INT& low, INT& high, INT side, INT by, INT least, INT most)
{
    // The least length wins over the most. Dragging the left edge of 100 to 300 by 150 with a
    // least length of 120 gives 200 - 150 = 50, raised to 120, and low becomes 180 while high
    // stays. With side 0 neither edge changes.
    const INT length = std::max(std::min(high - low + side * by, most), least);
    if (side > 0)
        high = low + length;
    if (side < 0)
        low = high - length;
}

RECT stretched(RECT place, const SizingEdge& edge, POINT by, const MINMAXINFO& limits)
{
    const POINT& least = limits.ptMinTrackSize;
    const POINT& most = limits.ptMaxTrackSize;
    stretch(place.left, place.right, edge.column, by.x, least.x, most.x);
    stretch(place.top, place.bottom, edge.row, by.y, least.y, most.y);
    return place;
}

// The mouse must get hold of the caption again.
RECT withCaptionInSight(const RECT& place, POINT mouse)
{
    MONITORINFO monitor { .cbSize = sizeof(MONITORINFO) };
    GetMonitorInfoW(MonitorFromPoint(mouse, MONITOR_DEFAULTTONEAREST), &monitor);
    // This only pushes down: with a work area from 0, a top at -30 moves by 30, and a top at 200
    // by max(-200, 0) = 0.
    return moved(place, 0, std::max(monitor.rcWork.top - place.top, 0));
}

// Moves the whole window, or one of its edges, along with the mouse.
void drag(const WindowHold& window, const SizingEdge* edge, POINT from)
{
    const HWND handle = window->handle;
    // Each step starts from this place and the whole way of the mouse, so limits and corrections
    // do not add up from move to move.
    const RECT start = window->place;
    const MINMAXINFO limits = sizeLimitsOf(*window);
    FramePress press(window);
    // Tested ahead of WM_ENTERSIZEMOVE, so that a drag that cannot start is not announced.
    if (!press.isHeld())
        return;
    SendMessageW(handle, WM_ENTERSIZEMOVE, 0, 0);
    while (const auto to = press.nextMove()) {
        const POINT by { to->x - from.x, to->y - from.y };
        RECT place = edge ? stretched(start, *edge, by, limits) : moved(start, by.x, by.y);
        if (!edge && window->isTopLevel())
            place = withCaptionInSight(place, *to);
        // The window may change the rectangle behind lParam, so SetWindowPos has to come
        // afterwards and use what is left in it.
        SendMessageW(
            handle, edge ? WM_SIZING : WM_MOVING, edge ? edge->edge : 0, reinterpret_cast<LPARAM>(&place));
        SetWindowPos(handle, nullptr, place.left, place.top, place.right - place.left,
            place.bottom - place.top, SWP_NOZORDER | SWP_NOACTIVATE);
    }
    // A cancelled drag ends here too, and the window stays at the last place it was given.
    SendMessageW(handle, WM_EXITSIZEMOVE, 0, 0);
}

// What a press on the scroll bar of a window tells it.
class ScrollPress
{
public:
    ScrollPress(const WindowHold& window, bool isVertical)
        : m_window(window)
        , m_isVertical(isVertical)
        , m_press(window)
    {
    }

    void run(POINT from)
    {
        // SB_LINEUP is 0 and a valid code, so only a negative one stands for a press on nothing.
        // SB_ENDSCROLL is told even then.
        const INT code = bar().codeAt(inWindow(from));
        if (code == SB_THUMBTRACK)
            pull(from);
        else if (code >= 0)
            repeat(code, from);
        tell(SB_ENDSCROLL);
    }

private:
    // Built afresh at each call, because the window's answer to a scroll message may change its
    // range or its frame.
    ScrollBar bar() const
    {
        const FrameParts parts = framePartsOf(*m_window, m_window->size());
        return { m_isVertical ? parts.verticalBar : parts.horizontalBar, m_isVertical, range() };
    }

    ScrollRange& range() const { return m_window->scrollRanges[m_isVertical ? SB_VERT : SB_HORZ]; }

    POINT inWindow(POINT place) const
    {
        const POINT corner = m_window->origin();
        return { place.x - corner.x, place.y - corner.y };
    }

    void tell(INT code, INT position = 0) const
    {
        if (!m_window->isDestroyed)
            SendMessageW(
                m_window->handle, m_isVertical ? WM_VSCROLL : WM_HSCROLL, MAKEWPARAM(code, position), 0);
    }

    // For as long as the cursor is on what was pressed.
    void repeat(INT code, POINT place)
    {
        constexpr UINT kFirstPause = 400;
        constexpr UINT kPause = 50;
        tell(code);
        UINT pause = kFirstPause;
        m_press.tickEvery(pause);
        DWORD last = GetTickCount();
        while (const auto next = m_press.nextMove()) {
            // Moves of the mouse end the wait as well as ticks do, and without this test they
            // would speed up the scrolling: a move 100 ms after the press is passed over, since
            // 100 < 400. The unsigned difference stays right when the tick count wraps.
            if (GetTickCount() - last < pause || m_window->isDestroyed)
                continue;
            last = GetTickCount();
            // True just for the first repeat, which switches the timer from 400 to 50 ms; later
            // rounds leave it running.
            if (std::exchange(pause, kPause) != kPause)
                m_press.tickEvery(kPause);
            // Asked anew each time: once the thumb has come under the cursor the code differs, and
            // the scrolling pauses without ending the press.
            if (bar().codeAt(inWindow(*next)) == code)
                tell(code);
        }
    }

    void pull(POINT from)
    {
        const ScrollBar start = bar();
        INT position = range().position;
        while (const auto next = m_press.nextMove()) {
            // Reckoned from the place of the press and not from the last move, so that small moves
            // are not lost one by one.
            const INT wanted = start.positionAfter(from, *next);
            // Stores the new position and skips it when it equals the old one, so the window hears
            // of each change once.
            if (std::exchange(position, wanted) == wanted || m_window->isDestroyed)
                continue;
            // The message has room for 16 bits of the position, so 70000 arrives as 4464. The
            // whole number has to be stored before the window is told.
            range().trackPosition = position;
            tell(SB_THUMBTRACK, position);
        }
        // A cancelled pull gives no final position, just the SB_ENDSCROLL that run sends.
        if (!m_press.wasCancelled())
            tell(SB_THUMBPOSITION, position);
    }

    WindowHold m_window;
    bool m_isVertical;
    FramePress m_press;
};

}

LRESULT pressFrame(const WindowHold& window, UINT, WPARAM hit, LPARAM place)
{
    const INT part = static_cast<INT>(hit);
    const auto edge = std::ranges::find(kSizingEdges, part, &SizingEdge::hit);
    // Sent as a command instead of dragging here, so that the window's procedure can refuse or
    // replace it.
    if (edge != std::end(kSizingEdges))
        return SendMessageW(window->handle, WM_SYSCOMMAND, SC_SIZE + edge->edge, place);
    if (part == HTCAPTION)
        return SendMessageW(window->handle, WM_SYSCOMMAND, SC_MOVE + HTCAPTION, place);

    if (part == HTVSCROLL || part == HTHSCROLL) {
        ScrollPress(window, part == HTVSCROLL).run({ GET_X_LPARAM(place), GET_Y_LPARAM(place) });
        return 0;
    }

    // 0 stands for a part without a command, and a press there has no effect.
    const WPARAM command = part == HTCLOSE ? SC_CLOSE
        : part == HTMINBUTTON              ? SC_MINIMIZE
        : part != HTMAXBUTTON              ? 0
        : window->has(WS_MAXIMIZE)         ? SC_RESTORE
                                           : SC_MAXIMIZE;
    if (command && isReleasedOn(window, part))
        SendMessageW(window->handle, WM_SYSCOMMAND, command, place);
    return 0;
}

LRESULT doubleClickFrame(const WindowHold& window, UINT message, WPARAM hit, LPARAM place)
{
    // Other parts take a second press like a first one, so quick clicks on a box or a scroll bar
    // all count.
    if (hit != HTCAPTION || !window->has(WS_MAXIMIZEBOX))
        return pressFrame(window, message, hit, place);
    return SendMessageW(
        window->handle, WM_SYSCOMMAND, window->has(WS_MAXIMIZE) ? SC_RESTORE : SC_MAXIMIZE, place);
}

LRESULT carryOutSystemCommand(const WindowHold& window, UINT, WPARAM command, LPARAM place)
{
    const HWND handle = window->handle;
    const POINT from { GET_X_LPARAM(place), GET_Y_LPARAM(place) };
    switch (command & kCommandBits) {
    case SC_CLOSE:
        return SendMessageW(handle, WM_CLOSE, 0, 0);
    case SC_MINIMIZE:
        return ShowWindow(handle, SW_MINIMIZE), 0;
    case SC_MAXIMIZE:
        return ShowWindow(handle, SW_MAXIMIZE), 0;
    case SC_RESTORE:
        return ShowWindow(handle, SW_RESTORE), 0;
    case SC_MOVE:
    case SC_SIZE:
        break;
    default:
        return 0;
    }
    // A maximized window can be neither moved nor sized until it is restored.
    if (window->has(WS_MAXIMIZE))
        return 0;
    const bool isSizing = (command & kCommandBits) == SC_SIZE;
    // SC_MOVE comes with HTCAPTION, 2, which also equals WMSZ_RIGHT. The row found is therefore
    // used only when sizing. SC_SIZE without a known edge drags nothing.
    const auto edge = std::ranges::find(kSizingEdges, command & ~kCommandBits, &SizingEdge::edge);
    if (!isSizing || edge != std::end(kSizingEdges))
        drag(window, isSizing ? edge : nullptr, from);
    return 0;
}
