/*
 * Brings the numbers of sliders and scrollbars in order and sends their changes out through the
 * control's pane, storing a value first and reporting it after.
 */
#include "framework/controls/sliders/slider_control.h"

#include "framework/views/builders/attribute_readers.h"
#include "framework/views/pane.h"
#include <cmath>

namespace Zalmo {

// Scripts can give what is not a number, which counts as the least, and numbers so large that no place can be
// worked out from them.
SliderValues SliderValues::normalized() const
{
    constexpr double kMost = 1e300;
    // The limit keeps maximum - minimum finite, as 2e300 still fits a double.
    const double low = std::isnan(minimum) ? 0 : std::clamp(minimum, -kMost, kMost);
    // The comparison also fails for a maximum that is not a number, and the range shrinks to low:
    // 10 to 0 becomes 10 to 10.
    const double high = maximum > low ? std::min(maximum, kMost) : low;
    return { value > low ? std::min(value, high) : low, low, high };
}

SliderValues readSliderValues(const CBuildContext& context)
{
    return { readSliderValue(context, 0), readSliderMinimum(context, 0), readSliderMaximum(context, 0) };
}

void relayNumber(CMessenger& view, const CValMsg<CNumber>& message)
{
    // The view names itself and its own ID as the sender, while modifiers and time stay those of
    // the first message.
    view.passValue(CValMsg<CNumber>(
        &view, message.modifiers(), message.time(), view.getID(), message.value(), message.values()));
}

void CSliderControl::setValueAndNotify(CNumber value, Report report)
{
    const CViewKeeper keeper;
    const double before = getValue();
    setValue(value);
    // The value is read back because it may have been brought into range: 150 for a slider already
    // at its maximum of 100 is reported only with Report::Always.
    if (report == Report::Always || getValue() != before)
        sendValue(CValueMessage::kChanged, { getValue(), before, before });
}

void CSliderControl::sendValue(uint32_t change, const ValueChange<CNumber>& values)
{
    CPane& pane = getPane();
    pane.passValue(CValMsg<CNumber>(&pane, pane.getID(), change, values));
}

void CSliderControl::sendValue(
    uint32_t change, const ValueChange<CNumber>& values, const CPointerEvent& event)
{
    CPane& pane = getPane();
    pane.passValue(CValMsg<CNumber>(&pane, event.modifiers, event.time, pane.getID(), change, values));
}

bool CScrollbarControl::isVerticalBar(int32_t orientation, const CRect& frame)
{
    if (orientation == kSlider_Horizontal || orientation == kSlider_Vertical)
        return orientation == kSlider_Vertical;
    // A square frame counts as horizontal.
    return heightOf(frame) > widthOf(frame);
}

CScrollbarControl::CScrollbarControl(const CBuildContext& context)
    : CScrollbarControl(readSliderValues(context), readScrollPage(context, 0),
        { readScrollButtonIncrement(context, 1), readScrollPageIncrement(context, 10) })
{
}

}
