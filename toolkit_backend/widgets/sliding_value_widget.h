#pragma once

#include "toolkit_backend/widgets/zalmo_widget.h"

namespace Zalmo {

class CScrollbarControl;
class CSliderControl;

}

namespace Vantix {

// Base of the widgets over a value between limits. Sliders take the numbers as they are; scroll bars go in
// whole steps, so that small ranges are made larger for them.
class ZalmoSlidingValueWidget : public ZalmoWidget
{
public:
    ValueAndLimits getValueAndLimits() const override;
    void setValueAndLimits(const ValueAndLimits& value) override;
    // Of scroll bars.
    ScrollDeltas getScrollDeltas() const override { return m_deltas; }
    void setScrollDeltas(ScrollDeltas deltas) override;

    // By which a scroll bar's numbers are multiplied.
    static double scaleFor(double range);
    // How far the value has come, from 0 to 1; 0 where there is nowhere to go.
    static double fractionOf(const ValueAndLimits& value);

protected:
    using ZalmoWidget::ZalmoWidget;

private:
    Zalmo::CSliderControl& slider() const;
    // Null for a slider.
    Zalmo::CScrollbarControl* scrollbar() const;

    double m_scale = 1;
    ScrollDeltas m_deltas;
};

}
