#include "toolkit/properties/display_properties.h"

#include "toolkit/elements/element_base.h"
#include "toolkit/peers/ui_widget.h"

namespace Vantix {

namespace {

// By the element's own methods, which classes replace.
bool tellVisible(ElementBase& element, UIWidget&, const Variant& value)
{
    element.callMethod(value.toBoolean() ? kVnProperty_Show : kVnProperty_Hide);
    return true;
}

void setVisible(ElementBase& element, bool isVisible)
{
    UIWidget* widget = element.getValidWidget();
    if (!widget)
        return element.storeProperty(kVnProperty_Visible, isVisible);
    widget->show(isVisible);
    element.storePropertyValue(kVnProperty_Visible, isVisible, ElementBase::From::Widget);
}

Variant show(ElementBase& element, const BasicArray&)
{
    setVisible(element, true);
    return 0;
}

Variant hide(ElementBase& element, const BasicArray&)
{
    setVisible(element, false);
    return {};
}

constexpr PropertyRow kMembers[] = {
    { .member = { "graphics", 'gfx ', 0xff0041, "object" } },
    { .member = { "visible", 'vsbl', 0xff0042, "boolean;;;true" },
        .initial = true,
        .accept = asBoolean,
        .ask = asking<&UIWidget::getVisible>,
        .tell = tellVisible },
    { .member = { "show", 'show', 0xff0045, "any" }, .call = show },
    { .member = { "hide", 'hide', 0xff0045, "undefined" }, .call = hide },
};
constinit const PropertyTable kTable(kMembers);

}

DisplayProperties::DisplayProperties()
    : UIElementProperties(kTable)
{
}

}
