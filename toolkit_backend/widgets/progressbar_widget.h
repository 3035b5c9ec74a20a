#pragma once

#include "framework/controls/progress_bar.h"
#include "toolkit_backend/widgets/sliding_value_widget.h"
#include "toolkit_backend/widgets/widget_control.h"

namespace Vantix {

using CVNSystemProgress = WidgetControl<Zalmo::CSystemProgress>;

class ZalmoProgressbarWidget : public ZalmoWidget
{
public:
    explicit ZalmoProgressbarWidget(ElementBase& element)
        : ZalmoWidget(element, "Vantix/ObjIDs/Progressbar")
    {
        setFrameworkControl(new CVNSystemProgress(*this, getParentView(), parametersWith(0)));
    }

    ValueAndLimits getValueAndLimits() const override { return m_value; }
    // Shown at once: a script that is at work lets nothing else be drawn.
    void setValueAndLimits(const ValueAndLimits& value) override
    {
        m_value = value;
        controlAs<CVNSystemProgress>().setValue(
            ZalmoSlidingValueWidget::fractionOf(value), Zalmo::Paint::Now);
    }

private:
    ValueAndLimits m_value;
};

}
