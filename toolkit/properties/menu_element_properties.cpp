#include "toolkit/properties/menu_element_properties.h"

#include "toolkit/elements/menu_element.h"
#include "toolkit/events/key_state.h"
#include "toolkit/properties/text_properties.h"
#include "toolkit/script_values.h"

namespace Vantix {

namespace {

// Menu elements have only widgets of this class.
UIWidgetMenu& menuOf(UIWidget& widget)
{
    return static_cast<UIWidgetMenu&>(widget);
}

Variant askChecked(ElementBase&, UIWidget& widget)
{
    return menuOf(widget).getChecked();
}

bool tellChecked(ElementBase&, UIWidget& widget, const Variant& value)
{
    menuOf(widget).setChecked(value.toBoolean());
    return true;
}

// The empty text takes the key away.
KeyState keyOf(const Variant& value)
{
    KeyState key;
    const String text = value.toString();
    if (!text.isEmpty() && !key.parseKeyName(text))
        throw RuntimeError(VxCore::kBadArgument, value);
    return key;
}

Variant asShortcut(ElementBase&, const Variant& value)
{
    keyOf(value);
    return value.toString();
}

bool tellShortcut(ElementBase&, UIWidget& widget, const Variant& value)
{
    menuOf(widget).setShortcutKey(keyOf(value));
    return true;
}

void readId(ElementBase& element, Variant& value)
{
    value = element.getName();
}

// Methods.

Variant find(ElementBase&, const BasicArray& arguments)
{
    const Ref<MenuElement> found = MenuElement::findMenuElement(arguments[0].toString());
    return found ? Variant(found) : Variant(nullptr);
}

// As if the user had chosen it.
Variant notify(ElementBase& element, const BasicArray& arguments)
{
    const String event = arguments[0].isUndefined() ? element.getDefaultEventName() : arguments[0].toString();
    UIWidget* widget = element.getValidWidget();
    if (!event.isEmpty() && widget && widget->getEnabled())
        widget->doNotifyWithDetails(event, argumentsFrom(arguments, 1));
    return {};
}

Variant remove(ElementBase& element, const BasicArray&)
{
    static_cast<MenuElement&>(element).removeFromHostMenu();
    return {};
}

Variant show(ElementBase& element, const BasicArray& arguments)
{
    if (element.getElementType() != "popupmenu")
        throw RuntimeError(VxCore::kFailed, "Can only show a menu of type 'popupmenu'");
    const int x = getIntegerArgument(arguments[0]);
    const int y = getIntegerArgument(arguments[1]);
    UIWidget* widget = element.getValidWidget();
    if (!widget)
        throw RuntimeError(VxCore::kInternalError);
    menuOf(*widget).showPopup(x, y);
    return {};
}

constexpr PropertyRow kMembers[] = {
    { .member = { "checked", 'chkd', kSharedReadWrite, "boolean;;;false" },
        .initial = false,
        .accept = asBoolean,
        .ask = askChecked,
        .tell = tellChecked },
    { .member = { "enabled", 'enbl', kSharedReadWrite, "boolean;;;true" },
        .initial = true,
        .accept = asBoolean,
        .ask = asking<&UIWidget::getEnabled>,
        .tell = telling<&UIWidget::setEnabled> },
    { .member = { "find", 'find', kSharedMethod, "MenuElement" }, .call = find },
    { .member = { "remove", 'remv', kSharedMethod, nullptr }, .call = remove },
    { .member = { "id", 'id  ', kSharedReadOnly, "string" }, .read = readId },
    { .member = { "location", 'locn', kSharedReadOnly, "string" }, .initial = "" },
    { .member = { "notify", 'ntfy', kSharedMethod, "undefined,event:string" }, .call = notify },
    { .member = { "separatorAfter", 'sepa', kSharedReadOnly, "boolean" }, .initial = false },
    { .member = { "separatorBefore", 'sepb', kSharedReadOnly, "boolean" }, .initial = false },
    { .member = { "show", 'show', kSharedMethod, "undefined" }, .call = show },
    { .member = { "text", 'text', kSharedReadWrite, "string" },
        .initial = "",
        .accept = asText,
        .ask = askingLines<&UIWidget::getTitle>,
        .tell = telling<&UIWidget::setTitle> },
    { .member = { "type", 'type', kSharedReadOnly, "string" }, .initial = "menu" },
    { .member = { "shortcutKey", 'shky', kSharedReadWrite, "string" },
        .initial = "",
        .accept = asShortcut,
        .tell = tellShortcut },
};
constinit const PropertyTable kTable(kMembers);

}

MenuElementProperties::MenuElementProperties()
    : UIElementProperties(kTable)
{
}

}
