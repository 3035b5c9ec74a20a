#include "standins/windows/controls/scroll_bar_control.h"

#include "standins/windows/controls/control_painter.h"
#include "standins/windows/monitor.h"
#include "standins/windows/painting.h"
#include <algorithm>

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

RECT ScrollBarControl::thumb() const
{
    const SIZE size = m_window.clientSize();
    const bool isVertical = m_window.has(SBS_VERT);
    const INT arrow = isVertical ? size.cx : size.cy;
    const INT way = std::max((isVertical ? size.cy : size.cx) - 2 * arrow, 0);
    const int64_t length = int64_t { m_range.high } - m_range.low + 1;
    const INT extent = m_range.page ? static_cast<INT>(way * m_range.page / length) : std::min(arrow, way);
    const INT thumbLength = std::clamp(extent, std::min(8, way), way);
    const int64_t steps = std::max<int64_t>(length - std::max<int64_t>(m_range.page, 1), 1);
    const INT start =
        arrow + static_cast<INT>((way - thumbLength) * (int64_t { m_range.position } - m_range.low) / steps);
    return isVertical ? RECT { 0, start, size.cx, start + thumbLength }
                      : RECT { start, 0, start + thumbLength, size.cy };
}

void ScrollBarControl::paint()
{
    PAINTSTRUCT paint;
    BeginPaint(m_window.handle, &paint);
    const SIZE size = m_window.clientSize();
    ControlPainter painter(m_window.handle);
    painter.fill(Region(0, 0, size.cx, size.cy), pixelOf(GetSysColor(COLOR_BTNFACE)));
    painter.fill(Region(thumb()), pixelOf(GetSysColor(COLOR_GRAYTEXT)));
    EndPaint(m_window.handle, &paint);
}
