#pragma once

#include "framework/core/values/time.h"
#include "framework/views/tracking/tracker.h"

namespace Zalmo {

// Lets the mouse draw a rectangle over a view, with a frame of moving stripes.
class CZoomTracker : public CTracker
{
public:
    using CTracker::CTracker;

    // In the view's coordinates; also when the mouse has been released.
    const CRect& getRect() const { return m_rect; }

    bool begin() override;
    bool move(bool hasMoved, bool haveModifiersChanged) override;
    bool tick(CTime now) override;
    void end(bool isCancelled) override;
    void pointsShifted(double dx, double dy) override;
    void drawTree(const CPaintRecord& record) override;

private:
    void redraw(const CRect& area);

    CRect m_rect;
    bool m_isShown = false;
    CTime m_lastStep = CTime::now();
    int32_t m_phase = 0;
};

}
