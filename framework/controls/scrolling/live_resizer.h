#pragma once

#include "framework/core/values/rect.h"
#include "framework/views/tracking/tracker.h"

namespace Zalmo {

class CWindow;

// Gives a window the size that the mouse drags it to, at every step.
class CLiveResizer : public CTracker
{
public:
    explicit CLiveResizer(CWindow& window);

    bool begin() override;
    bool move(bool hasMoved, bool haveModifiersChanged) override;
    void end(bool isCancelled) override;

private:
    CPoint getDistance() const;

    CWindow& m_window;
    CPoint m_startSize;
    CRect m_monitor;
    CRect m_workArea;
};

}
