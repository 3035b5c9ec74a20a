/*
 * Shows a text beside the cursor, driven by relayed mouse messages and two timers. follow() looks
 * up the tool under the cursor and starts the first timer, or calls show() at once if there is no
 * delay. show() fetches the text, sizes and places the window and starts the second timer, which
 * takes it away again. m_current ties these steps together: it is an index into m_tools, or kNone.
 */
#include "standins/windows/controls/tool_tip_control.h"

#include "standins/windows/controls/control_painter.h"
#include "standins/windows/controls/edit_lines.h"
#include "standins/windows/messages.h"
#include "standins/windows/monitor.h"
#include "standins/windows/painting.h"
#include <algorithm>

namespace {

constexpr std::size_t kNone = ~std::size_t { 0 };
constexpr UINT_PTR kShowTimer = 1;
constexpr UINT_PTR kHideTimer = 2;
constexpr INT kBelowCursor = 20;
constexpr INT kMargin = 3;

}

ToolTipControl::ToolTipControl(Window& window)
    : Control(window)
    , m_current(kNone)
{
    // Whatever its maker says, it lies above all others and has no frame.
    window.style = (window.style & ~WS_CAPTION) | WS_POPUP;
    window.extendedStyle |= WS_EX_TOOLWINDOW | WS_EX_TOPMOST | WS_EX_NOACTIVATE;
    window.place = {};
}

LRESULT ToolTipControl::handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case TTM_ADDTOOLW:
        addTool(*reinterpret_cast<const TOOLINFOW*>(lParam));
        return TRUE;
    case TTM_SETDELAYTIME:
        setDelay(wParam, GET_X_LPARAM(lParam));
        return 0;
    case TTM_SETMAXTIPWIDTH:
        return std::exchange(m_widest, static_cast<INT>(lParam));
    case TTM_RELAYEVENT:
        follow(*reinterpret_cast<const MSG*>(lParam));
        return 0;
    case TTM_POP:
        hide();
        return 0;
    case WM_TIMER:
        handleTimer(wParam);
        return 0;
    case WM_NCHITTEST:
        return HTTRANSPARENT;
    }
    return passOn(message, wParam, lParam);
}

void ToolTipControl::addTool(const TOOLINFOW& info)
{
    // The callback value is a marker and no string, so it must be ruled out before the text is
    // copied. A null text becomes an empty one, for which show() brings up no tip.
    const bool hasNoText = info.lpszText == LPSTR_TEXTCALLBACKW;
    m_tools.push_back({ info.uFlags, info.hwnd, info.uId, info.rect,
        hasNoText || !info.lpszText ? u"" : info.lpszText, hasNoText });
}

// A negative time brings back the default: -1 gives 500 or 5000 milliseconds.
void ToolTipControl::setDelay(WPARAM which, INT milliseconds)
{
    if (which == TTDT_INITIAL)
        m_initialDelay = milliseconds < 0 ? 500 : milliseconds;
    if (which == TTDT_AUTOPOP)
        m_showTime = milliseconds < 0 ? 5000 : milliseconds;
}

ToolTipControl::Tool* ToolTipControl::toolAt(const MSG& message)
{
    // The first match in the order of adding wins. With TTF_IDISHWND the tool is a whole window,
    // named by its id. Otherwise it is a rectangle in its window's coordinates, so the point is
    // converted first, as the message may come from a child.
    const auto found = std::ranges::find_if(m_tools, [&](const Tool& tool) {
        if (tool.flags & TTF_IDISHWND)
            return reinterpret_cast<HWND>(tool.id) == message.hwnd;
        POINT place { GET_X_LPARAM(message.lParam), GET_Y_LPARAM(message.lParam) };
        MapWindowPoints(message.hwnd, tool.window, &place, 1);
        return (tool.window == message.hwnd || IsChild(tool.window, message.hwnd))
            && contains(tool.area, place);
    });
    return found == m_tools.end() ? nullptr : &*found;
}

void ToolTipControl::follow(const MSG& message)
{
    if (message.message != WM_MOUSEMOVE) {
        hide();
        return;
    }
    const Tool* tool = toolAt(message);
    const std::size_t index = tool ? static_cast<std::size_t>(tool - m_tools.data()) : kNone;
    // Moves within the same tool end here and do not restart the delay.
    if (std::exchange(m_current, index) == index)
        return;
    hide();
    // hide() has just reset it to kNone.
    m_current = index;
    if (index == kNone)
        return;
    if (m_initialDelay)
        SetTimer(m_window.handle, kShowTimer, static_cast<UINT>(m_initialDelay), nullptr);
    else
        show();
}

void ToolTipControl::handleTimer(UINT_PTR timer)
{
    // Timers repeat until killed, and each of these is meant to fire once.
    KillTimer(m_window.handle, timer);
    // When the time is up m_current stays, unlike in hide(), so moving on within the same tool
    // does not bring the tip back.
    if (timer == kShowTimer)
        show();
    else
        ShowWindow(m_window.handle, SW_HIDE);
}

std::u16string ToolTipControl::textOf(Tool& tool)
{
    if (!tool.hasNoText)
        return tool.text;
    NMTTDISPINFOW question {};
    question.hdr = { m_window.handle, tool.id, TTN_GETDISPINFOW };
    question.lpszText = question.szText;
    question.uFlags = tool.flags;
    SendMessageW(tool.window, WM_NOTIFY, tool.id, reinterpret_cast<LPARAM>(&question));
    const std::u16string text = question.lpszText ? question.lpszText : u"";
    // With this flag the answer is kept, and the owner is not asked again.
    if (question.uFlags & TTF_DI_SETITEM) {
        tool.text = text;
        tool.hasNoText = false;
    }
    return text;
}

void ToolTipControl::show()
{
    // kNone is the largest value, so this covers it too.
    if (m_current >= m_tools.size())
        return;
    const std::u16string text = textOf(m_tools[m_current]);
    if (text.empty() || m_window.isDestroyed)
        return;
    m_shown = text;
    SIZE size {};
    const EditLines lines(m_shown, m_font, std::max(m_widest, 0));
    for (std::size_t i = 0; i < lines.count(); ++i)
        size.cx = std::max(size.cx, textWidth(m_font, lines.line(i)));
    size.cx += 2 * kMargin;
    size.cy = static_cast<INT>(lines.count()) * lineHeight(m_font) + 2 * kMargin;

    POINT cursor {};
    GetCursorPos(&cursor);
    MONITORINFO monitor { .cbSize = sizeof(MONITORINFO) };
    GetMonitorInfoW(MonitorFromPoint(cursor, MONITOR_DEFAULTTONEAREST), &monitor);
    // Pushed left to fit: 100 wide with the cursor at 1900 on a monitor from 0 to 1920, it starts
    // at 1820. If it is wider than the monitor, the left edge wins.
    const INT left = std::max(std::min(cursor.x, monitor.rcMonitor.right - size.cx), monitor.rcMonitor.left);
    // With a bottom of 1080, a cursor at 1050 and a height of 25, the tip would end at 1095, so it
    // goes above and its top is 1025.
    const bool fitsBelow = cursor.y + kBelowCursor + size.cy <= monitor.rcMonitor.bottom;
    const INT top = fitsBelow ? cursor.y + kBelowCursor : cursor.y - size.cy;
    SetWindowPos(m_window.handle, HWND_TOPMOST, left, top, size.cx, size.cy, SWP_NOACTIVATE | SWP_SHOWWINDOW);
    redraw();
    SetTimer(m_window.handle, kHideTimer, static_cast<UINT>(m_showTime), nullptr);
}

void ToolTipControl::hide()
{
    KillTimer(m_window.handle, kShowTimer);
    KillTimer(m_window.handle, kHideTimer);
    m_current = kNone;
    ShowWindow(m_window.handle, SW_HIDE);
}

void ToolTipControl::paint()
{
    PAINTSTRUCT paint;
    BeginPaint(m_window.handle, &paint);
    const SIZE size = m_window.clientSize();
    const RECT all { 0, 0, size.cx, size.cy };
    ControlPainter painter(m_window.handle);
    painter.fill(Region(all), pixelOf(GetSysColor(COLOR_WINDOWTEXT)));
    // Leaves one pixel of the first fill on each side as the frame.
    painter.fill(Region(1, 1, size.cx - 1, size.cy - 1), pixelOf(GetSysColor(COLOR_INFOBK)));
    const EditLines lines(m_shown, m_font, std::max(m_widest, 0));
    for (std::size_t i = 0; i < lines.count(); ++i)
        painter.write(
            m_font, lines.line(i), { kMargin, kMargin + static_cast<INT>(i) * lineHeight(m_font) }, all);
    EndPaint(m_window.handle, &paint);
}
