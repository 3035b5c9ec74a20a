#include "toolkit/elements/controls/value_elements.h"

#include "toolkit/properties/component_properties.h"
#include "toolkit/properties/control_properties.h"
#include "toolkit/properties/display_properties.h"
#include "toolkit/properties/geometry_properties.h"
#include "toolkit/properties/value_properties.h"

namespace Vantix {

namespace {

// The value comes after its limits, which it has to fit.
void putValueAndLimits(
    ElementBase& element, const Variant& value, const Variant& minimum, const Variant& maximum)
{
    const auto put = [&](PropertyID id, const Variant& number, int otherwise) {
        if (number.isUndefined() || element.put(id, number, nullptr))
            element.put(id, otherwise, nullptr);
    };
    put(kVnProperty_MinValue, minimum, 0);
    put(kVnProperty_MaxValue, maximum, 100);
    put(kVnProperty_Value, value, 0);
}

}

constinit const ElementClass ProgressbarElement::kClass {
    .name = "Progressbar",
    .types = { { "progressbar" } },
    .interfaceID = 'M  /',
    .attributes = kHasGraphics | kHasNumericValue,
    .components = { shared<ComponentProperties>, shared<GeometryProperties>, shared<DisplayProperties>,
        shared<ProgressbarValueProperties> },
    .help = { .text = "Shows how far something is.", .arguments = "value, maxvalue" },
};

void ProgressbarElement::applyArguments(const BasicArray& arguments)
{
    putValueAndLimits(*this, arguments[0], {}, arguments[1]);
    putCreationPropertiesFromArgument(2, arguments);
}

constinit const ElementClass SliderElement::kClass {
    .name = "Slider",
    .types = { { "slider" } },
    .interfaceID = 'M  2',
    .attributes = kIsControl | kHasGraphics | kTakesFocus | kHasNumericValue,
    .defaultEvent = "onChange",
    .components = { shared<ComponentProperties>, shared<GeometryProperties>, shared<DisplayProperties>,
        shared<ControlProperties>, shared<ValueProperties> },
    .help = { .text = "A number that the user drags.",
        .arguments = "value, minvalue, maxvalue",
        .handlers = "onChanging,onClick" },
};

void SliderElement::applyArguments(const BasicArray& arguments)
{
    putValueAndLimits(*this, arguments[0], arguments[1], arguments[2]);
    putCreationPropertiesFromArgument(3, arguments);
}

constinit const ElementClass ScrollbarElement::kClass {
    .name = "Scrollbar",
    .types = { { "scrollbar" } },
    .interfaceID = 'M  1',
    .attributes = kIsControl | kIsScrollbar | kHasGraphics | kTakesFocus | kHasNumericValue,
    .defaultEvent = "onChange",
    .components = { shared<ComponentProperties>, shared<GeometryProperties>, shared<DisplayProperties>,
        shared<ControlProperties>, shared<ValueProperties>, shared<ScrollingProperties> },
    .help = { .text = "A number that the user scrolls.",
        .arguments = "value, minvalue, maxvalue",
        .handlers = "onChanging" },
};

void ScrollbarElement::applyArguments(const BasicArray& arguments)
{
    putValueAndLimits(*this, arguments[0], arguments[1], arguments[2]);
    putCreationPropertiesFromArgument(3, arguments);
    const int64_t minimum = readProperty(kVnProperty_MinValue).toInteger();
    const int64_t maximum = readProperty(kVnProperty_MaxValue).toInteger();
    put(kVnProperty_JumpDelta, (maximum - minimum) / 5, nullptr);
    put(kVnProperty_StepDelta, 1, nullptr);
}

}
