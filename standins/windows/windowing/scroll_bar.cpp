/*
 * Works out once, in the constructor, where the arrows and the thumb of a scroll bar lie; hit
 * testing, dragging, drawing and describing all read those places. Everything is measured along
 * one axis, so the same arithmetic serves both directions. Equal ends of the thumb mean that there
 * is none, and then the bar answers no click and its arrows are drawn idle.
 */
#include "standins/windows/windowing/scroll_bar.h"

#include "standins/windows/monitor.h"
#include <algorithm>

namespace {

constexpr uint32_t kGround = 0xFFF0F0F0;
constexpr uint32_t kThumb = 0xFFB0B0B0;
constexpr uint32_t kArrow = 0xFF606060;
constexpr uint32_t kIdleArrow = 0xFFC0C0C0;
constexpr INT kShortestThumb = 8;

// Points to where the lines come from.
Region arrowIn(const RECT& box, bool isVertical, bool isForward)
{
    constexpr INT kRows = 4;
    const INT x = (box.left + box.right) / 2;
    const INT y = (box.top + box.bottom) / 2;
    Region arrow;
    for (INT row = 0; row < kRows; ++row) {
        // Row 0 is the tip and each further row is two pixels wider: 1, 3, 5, 7. Forward, the rows
        // run from 1 down to -2 off the middle, so the tip comes last along the bar.
        const INT at = isForward ? kRows / 2 - 1 - row : row - kRows / 2;
        arrow |= isVertical ? Region(x - row, y + at, x + row + 1, y + at + 1)
                            : Region(x + at, y - row, x + at + 1, y + row + 1);
    }
    return arrow & Region(box);
}

}

ScrollBar::ScrollBar(const RECT& area, bool isVertical, const ScrollRange& range)
    : m_area(area)
    , m_isVertical(isVertical)
    , m_range(range)
{
    const INT start = isVertical ? area.top : area.left;
    const INT end = isVertical ? area.bottom : area.right;
    // On a short bar they leave room for the thumb.
    const INT arrow = std::min(isVertical ? area.right - area.left : area.bottom - area.top,
        std::max(end - start - kShortestThumb, 0) / 2);
    // A bar 16 wide and 20 long has arrows of min(16, (20 - 8) / 2) = 6, which leaves a way of 8,
    // just enough for the shortest thumb.
    m_wayStart = start + arrow;
    m_wayEnd = end - arrow;

    const int64_t length = int64_t { range.high } - range.low + 1;
    const INT way = m_wayEnd - m_wayStart;
    if (way < kShortestThumb || steps() <= 0)
        return;
    // For 0 to 99 with a page of 10, a way of 200 gives a thumb of 200 * 10 / 100 = 20. Without a
    // page the thumb is as long as an arrow. The products are made in 64 bits so that wide ranges
    // don't overflow.
    const INT extent = range.page ? static_cast<INT>(way * int64_t { range.page } / length) : arrow;
    const INT thumb = std::clamp(extent, kShortestThumb, way);
    m_thumbStart =
        m_wayStart + static_cast<INT>((way - thumb) * (int64_t { range.position } - range.low) / steps());
    m_thumbEnd = m_thumbStart + thumb;
}

int64_t ScrollBar::steps() const
{
    // How many steps the position can take from low: 100 - 10 = 90 for 0 to 99 with a page of 10.
    // A page of 0 counts like 1.
    return int64_t { m_range.high } - m_range.low + 1 - std::max<int64_t>(m_range.page, 1);
}

RECT ScrollBar::part(INT start, INT end) const
{
    return m_isVertical ? RECT { m_area.left, start, m_area.right, end }
                        : RECT { start, m_area.top, end, m_area.bottom };
}

INT ScrollBar::codeAt(POINT place) const
{
    if (!contains(m_area, place) || m_thumbStart == m_thumbEnd)
        return -1;
    const INT at = along(place);
    // The order matters: the arrows are ruled out first, so what lies before or after the thumb is
    // on the way.
    return at < m_wayStart  ? SB_LINEUP
        : at >= m_wayEnd    ? SB_LINEDOWN
        : at < m_thumbStart ? SB_PAGEUP
        : at >= m_thumbEnd  ? SB_PAGEDOWN
                            : SB_THUMBTRACK;
}

INT ScrollBar::positionAfter(POINT from, POINT to) const
{
    // What the thumb has left to move in. When it fills the way, the position can't change, and
    // the division below would be by zero.
    const int64_t way = m_wayEnd - m_wayStart - (m_thumbEnd - m_thumbStart);
    if (way <= 0)
        return m_range.position;
    const int64_t start = std::clamp<int64_t>(m_thumbStart - m_wayStart + along(to) - along(from), 0, way);
    // The reverse of the constructor's placing, rounded to the nearest: with 180 to move in and 90
    // steps, a thumb pulled from 90 to 95 gives (95 * 90 + 90) / 180 = 48.
    return static_cast<INT>(m_range.low + (start * steps() + way / 2) / way);
}

void ScrollBar::draw(ControlPainter& painter) const
{
    const bool isIdle = m_thumbStart == m_thumbEnd;
    const INT start = m_isVertical ? m_area.top : m_area.left;
    const INT end = m_isVertical ? m_area.bottom : m_area.right;
    painter.fill(Region(m_area), kGround);
    painter.fill(arrowIn(part(start, m_wayStart), m_isVertical, false), isIdle ? kIdleArrow : kArrow);
    painter.fill(arrowIn(part(m_wayEnd, end), m_isVertical, true), isIdle ? kIdleArrow : kArrow);
    if (!isIdle)
        painter.fill(Region(part(m_thumbStart, m_thumbEnd)), kThumb);
}

void ScrollBar::describe(SCROLLBARINFO& info) const
{
    const INT start = m_isVertical ? m_area.top : m_area.left;
    const bool hasThumb = m_thumbStart != m_thumbEnd;
    // Distances from the start of the bar, not places in the window.
    info.dxyLineButton = m_wayStart - start;
    info.xyThumbTop = hasThumb ? m_thumbStart - start : 0;
    info.xyThumbBottom = hasThumb ? m_thumbEnd - start : 0;
}
