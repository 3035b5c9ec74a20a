#include "toolkit/properties/control_properties.h"

#include "toolkit/elements/handler_failures.h"
#include "toolkit/events/key_state.h"
#include "toolkit/peers/ui_widget.h"
#include "toolkit/script_values.h"

namespace Vantix {

namespace {

// Of all elements of a window one is the active one.
void writeActive(ElementBase& element, const Variant& value)
{
    const bool isActive = value.toBoolean();
    const UIWidget* widget = element.getValidWidget();
    if (isActive && widget && !widget->canBecomeActive())
        return;
    const Ref<ElementBase> window = element.getWindow();
    if (window && window.get() != &element) {
        const Ref<ElementBase> active = window->getActiveElement();
        if (isActive && active && active.get() != &element) {
            active->put(kVnProperty_Active, false, nullptr);
            // A field that the user leaves counts as active until its handler has ended. That one may have
            // asked him something, and he is further on already.
            element.refreshPropertyFromWidget(kVnProperty_Active);
        }
        if (isActive)
            window->setActiveElement(&element);
        else if (active.get() == &element)
            window->setActiveElement(nullptr);
    }
    element.storeProperty(kVnProperty_Active, isActive);
}

// The name of the key, for a character as well.
Variant asKeyName(ElementBase&, const Variant& value)
{
    const String key = value.toString();
    const int code =
        key.length() == 1 ? KeyState::mapUnicodeToKeyCode(key[0]) : KeyState::mapKeyNameToCode(key);
    if (code == KeyState::kNoKey)
        throw RuntimeError(VxCore::kBadArgument, value);
    return key.length() == 1 ? KeyState::getKeyName(code) : key;
}

// As if the user had used the control.
Variant notify(ElementBase& element, const BasicArray& arguments)
{
    const String& usual = element.getDefaultEventName();
    const String event = arguments[0].isUndefined() ? usual : arguments[0].toString();
    // The text may come from a script that has removed the element.
    UIWidget* widget = element.getValidWidget();
    const bool isEnabled =
        widget ? widget->getEnabled() : element.readProperty(kVnProperty_Enabled).toBoolean();
    if (!isEnabled || event.isEmpty())
        return {};

    const Array details = argumentsFrom(arguments, 1);
    if (widget) {
        widget->doNotifyWithDetails(event, details);
        return {};
    }
    if (element.has(kHasBooleanValue) && event == usual)
        element.writeProperty(kVnProperty_Value, !element.readProperty(kVnProperty_Value).toBoolean());
    if (event == "onClose")
        return element.callMethod(kVnProperty_Close, details);
    Variant result;
    Error error;
    const int code = element.notifyWithArgs(event, details, result, &error);
    if (hasFailed(code))
        throw error.isEmpty() ? RuntimeError(code) : RuntimeError(error);
    return result;
}

constexpr PropertyRow kMembers[] = {
    { .member = { "active", 'actv', kSharedReadWrite, "boolean" },
        .initial = false,
        .write = writeActive,
        .ask = asking<&UIWidget::getActive>,
        .tell = telling<&UIWidget::setActive> },
    { .member = { "notify", 'ntfy', kSharedMethod, "undefined,event:string" }, .call = notify },
    { .member = { "shortcutKey", 'shky', kSharedReadWrite, "string" }, .accept = asKeyName },
};
constinit const PropertyTable kTable(kMembers);

}

ControlProperties::ControlProperties()
    : UIElementProperties(kTable)
{
}

}
