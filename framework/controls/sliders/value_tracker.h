#pragma once

#include "framework/controls/sliders/slider_control.h"
#include "framework/views/tracking/tracker.h"

namespace Zalmo {

// Follows the mouse while it changes a control's value, and reports it: that the change begins, each step,
// what has come of it, and that it is over.
class CValueTracker : public CTracker
{
protected:
    CValueTracker(CSliderControl& control, uint32_t options);

    // False when a handler has removed the control.
    bool reportBeginning();
    bool reportStep(CNumber before);
    void reportEnd(CNumber before);
    CNumber getStartValue() const { return m_startValue; }

private:
    bool report(uint32_t change, CNumber before);

    CSliderControl& m_control;
    const CNumber m_startValue;
};

}
