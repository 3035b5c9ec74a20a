#include "toolkit_backend/widgets/sliding_value_widget.h"

#include "framework/controls/sliders/slider_control.h"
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
    if (range != 0)
        for (double rest = kFewestSteps / std::abs(range); rest > 1; rest /= 10)
            scale *= 10;
    return std::max(scale, kFewestSteps);
}

double ZalmoSlidingValueWidget::fractionOf(const ValueAndLimits& value)
{
    const double range = value.maximum - value.minimum;
    return range == 0 ? 0 : (value.value - value.minimum) / range;
}

}
