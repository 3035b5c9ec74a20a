/*
 * Describes the drop-down list, fills it with items and works out its preferred size. Texts come
 * from the first argument or from the creation property "items", and both ways end in addItems(),
 * which goes through the element's own "add" method. The preferred size is that of an item with
 * the frame around it, measured by the widget if there is a valid one.
 */
#include "toolkit/elements/controls/drop_down_list_element.h"

#include "toolkit/layout/geometry_values.h"
#include "toolkit/peers/ui_widget.h"
#include "toolkit/properties/component_properties.h"
#include "toolkit/properties/control_properties.h"
#include "toolkit/properties/display_properties.h"
#include "toolkit/properties/geometry_properties.h"
#include "toolkit/properties/list_properties.h"
#include "toolkit/properties/title_properties.h"
#include "toolkit/script_values.h"

namespace Vantix {

constinit const ElementClass DropDownListElement::kClass {
    .name = "DropDownList",
    .types = { { "dropdownlist" } },
    .interfaceID = 'M  \'',
    .attributes = kIsControl | kHoldsItems | kHasMnemonic | kHasGraphics | kHasBackgroundColors | kTakesFocus
        | kHasTitle,
    .defaultEvent = "onChange",
    .components = { shared<ComponentProperties>, shared<GeometryProperties>, shared<DisplayProperties>,
        shared<ControlProperties>, shared<ListBaseProperties>, shared<ListNodeProperties>, placedTitle<0> },
    .help = { .text = "A list that opens to have one item chosen: its `selection`, which takes an index, "
                      "too. An item with the text `-` is a line.",
        .arguments = "items",
        .creationProperties = "items:string[]" },
};

void DropDownListElement::applyArguments(const BasicArray& arguments)
{
    putCreationPropertiesFromArgument(1, arguments);
    // Anything that does not convert to an array adds no items.
    if (const auto texts = variantToArray(arguments[0]))
        addItems(*texts);
}

void DropDownListElement::applyCreationProperties()
{
    ElementBase::applyCreationProperties();
    const auto texts = variantToArray(takeCreationProperty("items"));
    if (!texts)
        return;
    // An empty array sets the bit too; only a value that is no array leaves it unset.
    addStyle(kHasCreationItems);
    addItems(*texts);
}

void DropDownListElement::addItems(const BasicArray& texts)
{
    for (std::size_t i = 0; i < texts.length(); ++i) {
        // The texts { "A", "-", "B" } give an item, a separator and an item, in that order. Only a
        // text that is exactly "-" counts, and it is still passed on as the text.
        const char* type = texts[i].toString() == "-" ? "separator" : "item";
        callMethod(kVnProperty_Add, { type, texts[i] });
    }
}

// The frame around the largest item.
Size DropDownListElement::getPreferredSize()
{
    UIWidget* widget = getValidWidget();
    // Without a valid widget this is false even if there are no children, so the size is then read
    // with readProperty().
    const bool isEmptyList = widget && getChildren().empty();
    const Variant itemSize =
        isEmptyList ? getPropertyValue(kVnProperty_ItemSize) : readProperty(kVnProperty_ItemSize);
    const Dimension* held = valueAs<Dimension>(itemSize);
    // If the property holds no Dimension, the general preferred size of an element serves as the
    // item size.
    const Size size = held ? held->getSize() : ElementBase::getPreferredSize();
    if (!widget)
        return getFrameSize(size);
    // The view is given the item size before the widget is asked for its frame, so this call does
    // more than measure.
    if (auto* items = dynamic_cast<UIElementProperties*>(lookupComponent(kVnProperty_ItemSize)))
        items->setViewProperty(*this, kVnProperty_ItemSize, newObject<Dimension>(size));
    // The widget reckons in device units, so the size is converted on the way in and back on the
    // way out.
    return toScriptUnits(widget->getFrameSize(toDeviceUnits(size)));
}

}
