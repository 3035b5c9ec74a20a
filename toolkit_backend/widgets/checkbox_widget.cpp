#include "toolkit_backend/widgets/checkbox_widget.h"

#include "framework/controls/buttons/check_button.h"
#include "framework/core/messages/message.h"
#include "framework/core/process/process.h"

namespace Vantix {

using CVNCheckButton = SystemButtonControl<Zalmo::CCheckButton>;

ZalmoCheckboxWidget::ZalmoCheckboxWidget(ElementBase& element)
    : ZalmoSystemButtonWidget(element, "Vantix/ObjIDs/Checkbox")
{
    setFrameworkControl(new CVNCheckButton(
        *this, getParentView(), parametersWith(kFocusable), getFrameworkFont(), Zalmo::CStr()));
}

void ZalmoCheckboxWidget::doNotifyWithDetails(const String& event, const BasicArray& details)
{
    const Zalmo::CProcess* process = Zalmo::CProcess::getCurrent();
    if (process && event == getElement().getDefaultEventName())
        button().sendClick(process->getCurrentModifiers(), process->getLastMessageTime());
    else
        ZalmoSystemButtonWidget::doNotifyWithDetails(event, details);
}

bool ZalmoCheckboxWidget::handleValue(const Zalmo::CValueMessage& message)
{
    if (!isChange(message))
        return false;
    uiElementUpdatePropertyFromWidget(kVnProperty_Value);
    notifyClick();
    return true;
}

}
