#pragma once

#include "framework/controls/scrolling/custom_scrollbar.h"
#include "framework/controls/sliders/value_tracker.h"

namespace Zalmo {

// Scrolls while the mouse is held on a bar: the thumb follows it, and an arrow or the track beside the thumb
// steps on and on, faster and faster.
class CScrollbarTracker : public CValueTracker
{
public:
    explicit CScrollbarTracker(CCustomScrollbar& bar);

    bool begin() override;
    bool move(bool hasMoved, bool haveModifiersChanged) override;
    bool tick(CTime now) override;
    void end(bool isCancelled) override;

private:
    using Part = CCustomScrollbar::Part;

    CNumber getStep() const;
    void step();
    void followMouse();

    CCustomScrollbar& m_bar;
    // The part that was pressed; it is active while the mouse is over it.
    Part m_part = Part::None;
    bool m_isActive = false;
    int32_t m_grabOffset = 0;
    CTime m_lastStep;
    double m_delay = 0.333;
};

}
