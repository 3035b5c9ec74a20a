#pragma once

#include "framework/views/tracking/tracker.h"

namespace Zalmo {

// Takes hold of a view's content and moves it with the mouse, as far as the view scrolls. While it may go
// both ways, Shift keeps it to the one along which the mouse has gone farther.
class CPanner : public CTracker
{
public:
    enum Axes : uint32_t { kHorizontal = 1, kVertical = 2 };

    CPanner(CView& view, uint32_t axes)
        : CTracker(view, 0)
        , m_axes(axes)
    {
    }

    void setAxes(bool horizontal, bool vertical)
    {
        m_axes = (horizontal ? kHorizontal : 0U) | (vertical ? kVertical : 0U);
    }

    bool begin() override;
    bool move(bool hasMoved, bool haveModifiersChanged) override;

private:
    CDoublePoint constrained(CDoublePoint distance) const;

    uint32_t m_axes;
    CPoint m_start;
};

}
