#pragma once

#include "framework/controls/sliders/oxbel_slider.h"
#include "toolkit_backend/widgets/sliding_value_widget.h"
#include "toolkit_backend/widgets/widget_control.h"

namespace Vantix {

using CVNOxbelSlider = PressedControl<Zalmo::COxbelSlider>;

class ZalmoSliderWidget : public ZalmoSlidingValueWidget
{
public:
    explicit ZalmoSliderWidget(ElementBase& element)
        : ZalmoSlidingValueWidget(element, "Vantix/ObjIDs/Slider")
    {
        setFrameworkControl(ZalmoSliderWidget::makeControl({}, false));
    }

protected:
    bool isVertical() const override { return controlAs<CVNOxbelSlider>().isVertical(); }
    Zalmo::CPane* makeControl(const Zalmo::CRect& frame, bool isVertical) override
    {
        const Zalmo::COxbelSlider::Look look {
            .shape = { .orientation =
                           isVertical ? Zalmo::kControlOrient_Vertical : Zalmo::kControlOrient_Horizontal },
            .isCentered = true,
        };
        Zalmo::ViewParameters parameters = parametersWith(kFocusable);
        parameters.frame = frame;
        return new CVNOxbelSlider(*this, getParentView(), parameters, look, Zalmo::SliderValues());
    }
};

}
