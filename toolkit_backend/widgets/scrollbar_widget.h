#pragma once

#include "toolkit_backend/widgets/sliding_value_widget.h"

namespace Vantix {

class ZalmoScrollbarWidget : public ZalmoSlidingValueWidget
{
public:
    explicit ZalmoScrollbarWidget(ElementBase& element);

protected:
    bool isVertical() const override;
    Zalmo::CPane* makeControl(const Zalmo::CRect& frame, bool isVertical) override;
};

}
