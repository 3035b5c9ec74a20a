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

Variant show(ElementBase& element, const BasicArray&)
{
    return element.show();
}

Variant hide(ElementBase& element, const BasicArray&)
{
    element.hide();
    return {};
}

constexpr PropertyRow kMembers[] = {
    { .member = { "graphics", 'gfx ', kSharedReadOnly, "object" } },
    { .member = { "visible", 'vsbl', kSharedReadWrite, "boolean;;;true" },
        .initial = true,
        .accept = asBoolean,
        .ask = asking<&UIWidget::getVisible>,
        .tell = tellVisible },
    { .member = { "show", 'show', kSharedMethod, "any" }, .call = show },
    { .member = { "hide", 'hide', kSharedMethod, "undefined" }, .call = hide },
};
constinit const PropertyTable kTable(kMembers);

}

DisplayProperties::DisplayProperties()
    : UIElementProperties(kTable)
{
}

WindowDisplayProperties::WindowDisplayProperties()
{
    setDefaultValue(kVnProperty_Visible, false);
}

}
