#pragma once

#include "toolkit_backend/widgets/zalmo_widget.h"

namespace Zalmo {

class CScrollbarControl;
class CSliderControl;

}

namespace Vantix {

// Base of the widgets over a value between limits that the user moves. Sliders take the numbers as they are;
// scroll bars go in whole steps, so that small ranges are made larger for them.
class ZalmoSlidingValueWidget : public ZalmoWidget
{
public:
    // A control that becomes higher than it is wide, or the other way, is made anew.
    void setBounds(const VxCore::Rect& bounds) override;
    ValueAndLimits getValueAndLimits() const override;
    void setValueAndLimits(const ValueAndLimits& value) override;
    // Of scroll bars.
    ScrollDeltas getScrollDeltas() const override { return m_deltas; }
    void setScrollDeltas(ScrollDeltas deltas) override;

    bool handleValue(const Zalmo::CValueMessage& message) override;

    // By which a scroll bar's numbers are multiplied.
    static double scaleFor(double range);
    // How far the value has come, from 0 to 1; 0 where there is nowhere to go.
    static double fractionOf(const ValueAndLimits& value);

protected:
    using ZalmoWidget::ZalmoWidget;

    virtual bool isVertical() const = 0;
    // In that place and along its longer side.
    virtual Zalmo::CPane* makeControl(const Zalmo::CRect& frame, bool isVertical) = 0;

private:
    Zalmo::CSliderControl& slider() const;
    // Null for a slider.
    Zalmo::CScrollbarControl* scrollbar() const;

    double m_scale = 1;
    ScrollDeltas m_deltas;
};

}
