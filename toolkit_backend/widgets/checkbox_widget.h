#pragma once

#include "toolkit_backend/widgets/system_button_widget.h"

namespace Vantix {

class ZalmoCheckboxWidget : public ZalmoSystemButtonWidget
{
public:
    explicit ZalmoCheckboxWidget(ElementBase& element);

    // The default event is a click, which also changes the value.
    void doNotifyWithDetails(const String& event, const BasicArray& details) override;
    bool handleValue(const Zalmo::CValueMessage& message) override;
};

}
