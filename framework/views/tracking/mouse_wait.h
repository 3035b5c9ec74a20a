#pragma once

#include "framework/views/tracking/tracker.h"
#include <optional>

namespace Zalmo {

// Finds out what a press becomes: true when the mouse is dragged away or held, false when the button is
// released before. Nothing happens in the view meanwhile.
class CMouseWait : public CTracker
{
public:
    explicit CMouseWait(CView& view);

    // The press is in the view's coordinates. A threshold is how far the mouse must go on one of the axes;
    // with one below 1 every press is a drag. Times are seconds.
    virtual bool waitForDragOrHold(const CMouseEvent& down, CPoint thresholds, double holdTime);
    virtual bool waitForHold(const CMouseEvent& down, double holdTime);
    virtual bool waitForDrag(const CMouseEvent& down, CPoint thresholds);
    virtual bool waitForRelease(const CMouseEvent& down);

    bool begin() override;
    bool move(bool hasMoved, bool haveModifiersChanged) override;
    bool tick(CTime now) override;
    void end(bool isCancelled) override;

private:
    bool wait(CMouseEvent down, std::optional<CPoint> thresholds, std::optional<double> holdTime);

    const CPoint m_originOnScreen;
    std::optional<CPoint> m_thresholds;
    std::optional<double> m_holdTime;
    bool m_isDecided = false;
};

}
