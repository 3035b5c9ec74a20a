#include "toolkit_backend/widgets/radio_button_widget.h"

#include "framework/controls/buttons/check_button.h"
#include "framework/controls/frames/group_pane.h"
#include "framework/core/messages/message.h"
#include "framework/core/values/framework_ids.h"
#include "framework/platform/keyboard_message.h"
#include "standins/windows/input.h"
#include <algorithm>

namespace Vantix {

namespace {

// In a group the arrow keys are the group's affair. A window has none for its buttons, so they see to it
// themselves.
class CVNRadioButton : public SystemButtonControl<Zalmo::CRadioButton>
{
public:
    using SystemButtonControl::SystemButtonControl;

    // The Tab key stops at the button that is on, and at the first one as long as none is.
    bool acceptsTabFocus() const override
    {
        const std::vector<ElementBase*> members = getMembers();
        const bool isAnyOn = std::ranges::any_of(
            members, [](ElementBase* each) { return isUsable(*each) && each->getValidWidget()->getState(); });
        const auto first = std::ranges::find_if(
            members.rbegin(), members.rend(), [](ElementBase* each) { return isUsable(*each); });
        const bool standsIn = !isAnyOn && first != members.rend() && *first == &getWidget()->getElement();
        return CRadioButton::acceptsTabFocus() || (standsIn && CMarkedButton::acceptsTabFocus());
    }

    bool handleKey(const Zalmo::CKeyboardMessage& message) override
    {
        const uint32_t key =
            message.id() == Zalmo::frameworkIDs().keyDown ? message.keyStroke().virtualKey : 0;
        const bool isBackward = key == VK_LEFT || key == VK_UP;
        if ((!isBackward && key != VK_RIGHT && key != VK_DOWN)
            || dynamic_cast<Zalmo::CGroupPane*>(getParent()))
            return SystemButtonControl::handleKey(message);
        focusNext(isBackward);
        return true;
    }

private:
    static bool isUsable(const ElementBase& member)
    {
        const UIWidget* widget = member.getValidWidget();
        return widget && widget->getEnabled() && widget->getVisible();
    }
    // From the last to the first.
    std::vector<ElementBase*> getMembers() const
    {
        return getWidget() ? getWidget()->getElement().getRadioGroup() : std::vector<ElementBase*>();
    }
    void focusNext(bool isBackward) const
    {
        std::vector<ElementBase*> members = getMembers();
        if (members.empty())
            return;
        if (!isBackward)
            std::ranges::reverse(members);
        std::ranges::rotate(members, std::ranges::find(members, &getWidget()->getElement()));
        const auto next = std::ranges::find_if(
            members.begin() + 1, members.end(), [](ElementBase* each) { return isUsable(*each); });
        if (next != members.end())
            (*next)->getValidWidget()->setActive(true);
    }
};

}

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
