/*
 * Keeps a scroll range and paints it as a bar. Messages set or read m_range through change() and
 * read(), and paint() builds a fresh ScrollBar from it each time, so the range is the only state
 * this class adds.
 */
#include "standins/windows/controls/scroll_bar_control.h"

#include "standins/windows/painting.h"
#include "standins/windows/windowing/scroll_bar.h"

LRESULT ScrollBarControl::handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case SBM_SETSCROLLINFO:
        return change(reinterpret_cast<const SCROLLINFO*>(lParam), wParam);
    case SBM_GETSCROLLINFO:
        return read(reinterpret_cast<SCROLLINFO*>(lParam));
    case WM_ENABLE:
        redraw();
        return 0;
    case WM_ERASEBKGND:
        // Claims the erasing as done, so the background is not filled before paint() runs.
        return TRUE;
    }
    return passOn(message, wParam, lParam);
}

LRESULT ScrollBarControl::change(const SCROLLINFO* info, bool redraws)
{
    if (!info)
        return 0;
    changeRange(m_range, *info);
    if (redraws)
        redraw();
    return m_range.position;
}

LRESULT ScrollBarControl::read(SCROLLINFO* info) const
{
    if (info)
        readRange(m_range, *info);
    return TRUE;
}

void ScrollBarControl::paint()
{
    PAINTSTRUCT paint;
    BeginPaint(m_window.handle, &paint);
    const SIZE size = m_window.clientSize();
    ControlPainter painter(m_window.handle);
    ScrollBar({ 0, 0, size.cx, size.cy }, m_window.has(SBS_VERT), m_range).draw(painter);
    EndPaint(m_window.handle, &paint);
}
