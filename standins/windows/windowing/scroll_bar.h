#pragma once

#include "standins/windows/controls/control_painter.h"
#include "standins/windows/scroll.h"
#include "standins/windows/windowing/scroll_range.h"

// How a scroll bar looks and where its parts are, be it a window of its own or a side of another one.
class ScrollBar
{
public:
    // In the coordinates of the area.
    ScrollBar(const RECT& area, bool isVertical, const ScrollRange& range);

    // A code of WM_VSCROLL: a line or a page up or down, or SB_THUMBTRACK for the thumb. -1 for nothing.
    INT codeAt(POINT place) const;
    // When the thumb is pulled so far from where it stands.
    INT positionAfter(POINT from, POINT to) const;
    void draw(ControlPainter& painter) const;
    // The place on the screen stays the caller's to fill in.
    void describe(SCROLLBARINFO& info) const;

private:
    INT along(POINT place) const { return m_isVertical ? place.y : place.x; }
    RECT part(INT start, INT end) const;
    int64_t steps() const;

    RECT m_area;
    bool m_isVertical;
    ScrollRange m_range;
    // Along the bar: between the arrows.
    INT m_wayStart;
    INT m_wayEnd;
    // As long as the way is short, or everything is seen, there is none.
    INT m_thumbStart = 0;
    INT m_thumbEnd = 0;
};
