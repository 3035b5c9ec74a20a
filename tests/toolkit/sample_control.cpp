/*
 * Defines a small control entirely through tables: rows describe its members, a property table
 * wraps the rows, and the element class joins that table with the shared component, geometry and
 * display properties. Text and active are passed on to the widget, while level has no widget
 * functions and shout runs code of its own.
 */
#include "tests/toolkit/sample_control.h"

#include "toolkit/peers/ui_widget.h"
#include "toolkit/properties/component_properties.h"
#include "toolkit/properties/display_properties.h"
#include "toolkit/properties/geometry_properties.h"

using namespace Vantix;

namespace {

Variant shout(ElementBase& element, const BasicArray& arguments)
{
    // Only the text is put in capitals, not the argument: text "hey" with "yo" gives "HEYyo". The
    // argument is read without a check of the count.
    return element.readProperty(kVnProperty_Text).toString().toUpper() + arguments[0].toString();
}

constexpr PropertyRow kMembers[] = {
    { .member = { "text", 'text', kSharedReadWrite, "string" },
        .initial = "",
        .accept = asText,
        .ask = asking<&UIWidget::getText>,
        .tell = telling<&UIWidget::setText> },
    { .member = { "active", 'actv', kSharedReadWrite, "boolean" },
        .initial = false,
        .accept = asBoolean,
        .ask = asking<&UIWidget::getActive>,
        .tell = telling<&UIWidget::setActive> },
    { .member = { "level", 'levl', kSharedReadWrite, "number;0;;3" }, .initial = 3, .accept = asUnsigned },
    { .member = { "shout", 'shou', kSharedMethod, "string,end:string" }, .call = shout },
};
// Initialized at compile time, so the table is ready before any code that runs at startup could
// use it.
constinit const PropertyTable kTable(kMembers);

class SampleProperties : public UIElementProperties
{
public:
    SampleProperties()
        : UIElementProperties(kTable)
    {
    }
};

}

constinit const ElementClass SampleControl::kClass {
    .name = "Sample",
    .types = { { "sample" } },
    .attributes = kIsControl | kHasText | kTakesFocus,
    .defaultEvent = "onClick",
    .arguments = { kVnProperty_Text },
    .components = { shared<ComponentProperties>, shared<GeometryProperties>, shared<DisplayProperties>,
        shared<SampleProperties> },
};
