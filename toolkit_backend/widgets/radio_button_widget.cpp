#include "toolkit_backend/widgets/radio_button_widget.h"

#include "framework/controls/buttons/check_button.h"
#include "framework/core/messages/message.h"

namespace Vantix {

using CVNRadioButton = SystemButtonControl<Zalmo::CRadioButton>;

ZalmoRadioButtonWidget::ZalmoRadioButtonWidget(ElementBase& element)
    : ZalmoSystemButtonWidget(element, "Vantix/ObjIDs/RadioButton")
{
    setFrameworkControl(new CVNRadioButton(
        *this, getParentView(), parametersWith(kFocusable), getFrameworkFont(), Zalmo::CStr()));
}

bool ZalmoRadioButtonWidget::handleCommand(const Zalmo::CCommandMessage& message)
{
    if (message.id() != getObjectID())
        return false;
    // A button that a script draws is drawn at once, and the script may do away with any of them.
    const Zalmo::AliveGuard self(*this);
    const Ref<ElementBase> clicked(&getElement());
    const std::vector<ElementBase*> members = clicked->getRadioGroup();
    for (const Ref<ElementBase>& each : std::vector<Ref<ElementBase>>(members.begin(), members.end()))
        if (UIWidget* widget = each->getValidWidget()) {
            widget->setState(each == clicked);
            each->refreshPropertyFromWidget(kVnProperty_Value);
        }
    return !self || notifyClick();
}

}
