#include "framework/controls/sliders/value_tracker.h"

#include "framework/views/pane.h"

namespace Zalmo {

CValueTracker::CValueTracker(CSliderControl& control, uint32_t options)
    : CTracker(control.getPane(), options)
    , m_control(control)
    , m_startValue(control.getValue())
{
}

bool CValueTracker::report(uint32_t change, CNumber before)
{
    m_control.sendValue(change, { m_control.getValue(), before, m_startValue }, m_latest);
    return getView();
}

bool CValueTracker::reportBeginning()
{
    m_control.sendValue(
        CValueMessage::kTrackingBegan, { m_startValue, m_startValue, m_startValue }, m_latest);
    return getView();
}

bool CValueTracker::reportStep(CNumber before)
{
    return report(CValueMessage::kTracked, before);
}

void CValueTracker::reportEnd(CNumber before)
{
    if (m_control.getValue() != before && !reportStep(before))
        return;
    if (m_control.getValue() != m_startValue && !report(CValueMessage::kChanged, m_startValue))
        return;
    report(CValueMessage::kTrackingEnded, m_startValue);
}

}
