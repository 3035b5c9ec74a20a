#include "toolkit/properties/window_display_properties.h"

#include "toolkit/elements/window_element.h"
#include "toolkit/peers/ui_widget.h"
#include "toolkit/properties/window_properties.h"

namespace Vantix {

namespace {

Variant show(ElementBase& element, const BasicArray&)
{
    return requireWindow(element).show();
}

Variant hide(ElementBase& element, const BasicArray&)
{
    requireWindow(element).hide();
    return {};
}

bool tellVisible(ElementBase& element, UIWidget&, const Variant& value)
{
    element.callMethod(value.toBoolean() ? kVnProperty_Show : kVnProperty_Hide);
    return true;
}

constexpr PropertyRow kMembers[] = {
    { .member = { "graphics", 'gfx ', 0xff0041, "object" } },
    { .member = { "visible", 'vsbl', 0xff0042, "boolean;;;true" },
        .initial = false,
        .accept = asBoolean,
        .ask = asking<&UIWidget::getVisible>,
        .tell = tellVisible },
    { .member = { "show", 'show', 0xff0045, "any" }, .call = show },
    { .member = { "hide", 'hide', 0xff0045, "undefined" }, .call = hide },
};
constinit const PropertyTable kTable(kMembers);

}

WindowDisplayProperties::WindowDisplayProperties()
    : UIElementProperties(kTable)
{
}

}
