#include "toolkit_backend/widgets/sliding_value_widget.h"

#include "framework/controls/sliders/slider_control.h"
#include "framework/core/values/rect_math.h"
#include "toolkit_backend/conversions.h"
#include <algorithm>
#include <cmath>

namespace Vantix {

Zalmo::CSliderControl& ZalmoSlidingValueWidget::slider() const
{
    return dynamic_cast<Zalmo::CSliderControl&>(*getFrameworkView());
}

Zalmo::CScrollbarControl* ZalmoSlidingValueWidget::scrollbar() const
{
    return dynamic_cast<Zalmo::CScrollbarControl*>(getFrameworkView());
}

void ZalmoSlidingValueWidget::setBounds(const VxCore::Rect& bounds)
{
    if (!isValid())
        return;
    const Zalmo::CRect frame = toFrameworkRect(bounds);
    const int32_t width = widthOf(frame);
    const int32_t height = heightOf(frame);
    if (isVertical() ? height >= width : width >= height)
        return ZalmoWidget::setBounds(bounds);

    const ValueAndLimits value = getValueAndLimits();
    const bool isEnabled = getEnabled();
    const bool isShown = getFrameworkView()->isShownSelf();
    Zalmo::CView& parent = getParentView();
    const uint32_t place = parent.indexOfChild(getFrameworkView());
    setFrameworkControl(makeControl(frame, height > width));
    // The Tab key goes by the order of the controls.
    parent.insertChild(place, getFrameworkView());
    // The new control has the colors that the script gave to the former one.
    getGState().takeOver(getGState());
    setValueAndLimits(value);
    setEnabled(isEnabled);
    setVisible(isShown);
    setHelpTip(getHelpTip());
}

bool ZalmoSlidingValueWidget::handleValue(const Zalmo::CValueMessage& message)
{
    if (message.id() != getObjectID())
        return false;
    const Zalmo::AliveGuard self(*this);
    const bool isTracked = message.value() == Zalmo::CValueMessage::kTracked;
    if (isTracked || isChange(message)) {
        uiElementUpdatePropertyFromWidget(kVnProperty_Value);
        uiElementNotifyEvent(isTracked ? "onChanging" : "onChange");
    }
    if (self && isValid() && scrollbar())
        getFrameworkView()->update();
    return true;
}

ValueAndLimits ZalmoSlidingValueWidget::getValueAndLimits() const
{
    const Zalmo::SliderValues& values = slider().getValues();
    return { values.value / m_scale, values.minimum / m_scale, values.maximum / m_scale };
}

void ZalmoSlidingValueWidget::setValueAndLimits(const ValueAndLimits& value)
{
    if (scrollbar())
        m_scale = scaleFor(value.maximum - value.minimum);
    slider().setValues({ value.value * m_scale, value.minimum * m_scale, value.maximum * m_scale });
    if (scrollbar())
        setScrollDeltas(m_deltas);
}

void ZalmoSlidingValueWidget::setScrollDeltas(ScrollDeltas deltas)
{
    m_deltas = deltas;
    scrollbar()->setLineStep(deltas.step * m_scale);
    scrollbar()->setPageStep(deltas.jump * m_scale);
}

double ZalmoSlidingValueWidget::scaleFor(double range)
{
    constexpr double kFewestSteps = 100;
    double scale = 1;
    // Ranges as good as empty would take endless steps.
    if (const double most = kFewestSteps / std::abs(range); std::isfinite(most))
        for (double rest = most; rest > 1; rest /= 10)
            scale *= 10;
    return std::max(scale, kFewestSteps);
}

double ZalmoSlidingValueWidget::fractionOf(const ValueAndLimits& value)
{
    const double range = value.maximum - value.minimum;
    return range == 0 ? 0 : (value.value - value.minimum) / range;
}

}
