#pragma once

#include "toolkit_backend/widgets/system_button_widget.h"

namespace Vantix {

class ZalmoRadioButtonWidget : public ZalmoSystemButtonWidget
{
public:
    explicit ZalmoRadioButtonWidget(ElementBase& element);

    // Of the radio buttons beside one another, the one that was clicked is on.
    bool handleCommand(const Zalmo::CCommandMessage& message) override;
};

}
