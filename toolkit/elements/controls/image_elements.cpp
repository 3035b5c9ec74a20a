/*
 * Describes the icon button and the image, which take a picture as first argument and creation
 * properties as second. Both hand their arguments to applyImageArguments(). The icon button can
 * also become a toggle, which gives it a value component that its class table does not list.
 */
#include "toolkit/elements/controls/image_elements.h"

#include "toolkit/properties/component_properties.h"
#include "toolkit/properties/control_properties.h"
#include "toolkit/properties/display_properties.h"
#include "toolkit/properties/geometry_properties.h"
#include "toolkit/properties/image_properties.h"
#include "toolkit/properties/title_properties.h"
#include "toolkit/properties/value_properties.h"

namespace Vantix {

namespace {

// A picture that is none is an error, while other elements leave out what does not fit.
void applyImageArguments(ElementBase& element, const BasicArray& arguments)
{
    // An undefined first argument leaves the icon as it is, without an error.
    if (!arguments[0].isUndefined())
        element.writeProperty(kVnProperty_Icon, arguments[0]);
    element.putCreationPropertiesFromArgument(1, arguments);
}

}

constinit const ElementClass IconButtonElement::kClass {
    .name = "IconButton",
    .types = { { "iconbutton" } },
    .interfaceID = 'M  *',
    .attributes = kIsControl | kHasMnemonic | kHasImage | kHasGraphics | kTakesFocus | kHasTitle,
    .defaultEvent = "onClick",
    .components = { shared<ComponentProperties>, shared<GeometryProperties>, shared<DisplayProperties>,
        shared<ControlProperties>, shared<ImageProperties>, placedTitle<6> },
    .help = { .text = "A button with a picture.",
        .arguments = "image",
        .creationProperties = "style:\"button\",toggle:boolean" },
};

void IconButtonElement::applyArguments(const BasicArray& arguments)
{
    applyImageArguments(*this, arguments);
}

// Turns the button into a toggle if "toggle" converts to true; otherwise it stays without the
// value component.
void IconButtonElement::applyCreationProperties()
{
    ElementBase::applyCreationProperties();
    if (!takeCreationProperty("toggle").toBoolean())
        return;

    // A resource text may give the value before it says that there is one.
    uint32_t id = 0;
    uint32_t kind = 0;
    Variant value;
    if (getIDForName("value", id, kind, VxCore::kJavaScriptNames) == VxCore::kDone) {
        value = readProperty(id);
        // The plain property has to go before the component brings its own "value". If a script
        // had set true, that is read, the property deleted, the component attached and true
        // written to it.
        deleteID(id);
    }
    attach(shared<BoolValueProperties>);
    // Without an earlier value the component keeps its own initial one.
    if (!value.isUndefined())
        writeProperty(kVnProperty_Value, value);
}

// Unlike the icon button, a picture has neither kIsControl nor ControlProperties, and does not
// take the focus.
constinit const ElementClass ImageElement::kClass {
    .name = "Image",
    .types = { { "image" } },
    .interfaceID = 'M  +',
    .attributes = kHasImage | kHasGraphics | kHasTitle,
    .components = { shared<ComponentProperties>, shared<GeometryProperties>, shared<DisplayProperties>,
        shared<ImageProperties>, placedTitle<0> },
    .help = { .text = "A picture.", .arguments = "image", .handlers = "onClick" },
};

void ImageElement::applyArguments(const BasicArray& arguments)
{
    applyImageArguments(*this, arguments);
}

}
