/*
 * Describes three clickable elements as constant tables of type names, attribute bits, property
 * components and help text. The checkbox and the radio button consist of their table alone, while
 * the button also has code that ties its widget to the window's default and cancel elements.
 * Attribute bits and components are listed separately, so a change to one, such as kHasText, may
 * need the matching component, here TextProperties.
 */
#include "toolkit/elements/controls/button_elements.h"

#include "toolkit/properties/component_properties.h"
#include "toolkit/properties/control_properties.h"
#include "toolkit/properties/display_properties.h"
#include "toolkit/properties/geometry_properties.h"
#include "toolkit/properties/text_properties.h"
#include "toolkit/properties/value_properties.h"

namespace Vantix {

// Designated initializers have to keep the order in which ElementClass declares its members.
constinit const ElementClass ButtonElement::kClass {
    .name = "Button",
    .types = { { "button" } },
    .interfaceID = 'M  %',
    .attributes = kIsControl | kShortcutNotifies | kHasText | kHasMnemonic | kHasGraphics | kTakesFocus,
    .defaultEvent = "onClick",
    .arguments = { kVnProperty_Text },
    .components = { shared<ComponentProperties>, shared<GeometryProperties>, shared<DisplayProperties>,
        shared<ControlProperties>, shared<TextProperties> },
    .help = { .text =
                  "A button with a text. The one with the name or text `ok` answers the Enter key, and "
                  "`cancel` the Escape key. With an `onClick` of its own such a button no longer closes the "
                  "dialog: call `window.close(1)` in it." },
};

void ButtonElement::createWidget()
{
    // With a valid widget there is nothing new to tell the window, so the properties are not sent
    // again.
    if (hasValidWidget())
        return;
    ElementBase::createWidget();
    ElementBase* window = getWindow();
    // The window may have been given this button before the button had a widget. Both properties
    // are checked, and a button that is default and cancel at once has both sent again; without a
    // window nothing is sent.
    for (PropertyID id : { kVnProperty_DefaultElement, kVnProperty_CancelElement })
        if (window && elementOf(window->readProperty(id)) == this)
            window->resendPropertyToView(id);
}

// Beside what the button has, kHasBooleanValue and BoolValueProperties belong together here.
constinit const ElementClass CheckboxElement::kClass {
    .name = "Checkbox",
    .types = { { "checkbox" } },
    .interfaceID = 'M  &',
    .attributes = kIsControl | kShortcutNotifies | kHasText | kHasMnemonic | kHasGraphics | kTakesFocus
        | kHasBooleanValue,
    .defaultEvent = "onClick",
    .arguments = { kVnProperty_Text },
    .components = { shared<ComponentProperties>, shared<GeometryProperties>, shared<DisplayProperties>,
        shared<ControlProperties>, shared<TextProperties>, shared<BoolValueProperties> },
    .help = { .text = "A box to tick, with a text." },
};

// Differs from the checkbox in its value component: RadioBtnBoolValueProperties stands in the
// place of BoolValueProperties.
constinit const ElementClass RadioButtonElement::kClass {
    .name = "RadioButton",
    .types = { { "radiobutton" } },
    .interfaceID = 'M  0',
    .attributes = kIsControl | kShortcutNotifies | kHasText | kHasMnemonic | kHasGraphics | kTakesFocus
        | kHasBooleanValue,
    .defaultEvent = "onClick",
    .arguments = { kVnProperty_Text },
    .components = { shared<ComponentProperties>, shared<GeometryProperties>, shared<DisplayProperties>,
        shared<ControlProperties>, shared<TextProperties>, shared<RadioBtnBoolValueProperties> },
    .help = { .text = "One of several choices: the others in its container go off when it goes on." },
};

}
