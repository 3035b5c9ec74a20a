#include "toolkit/elements/controls/list_elements.h"

#include "toolkit/elements/controls/list_box_columns.h"
#include "toolkit/layout/geometry_values.h"
#include "toolkit/peers/list_interfaces.h"
#include "toolkit/properties/component_properties.h"
#include "toolkit/properties/control_properties.h"
#include "toolkit/properties/display_properties.h"
#include "toolkit/properties/geometry_properties.h"
#include "toolkit/properties/list_properties.h"
#include "toolkit/script_values.h"

namespace Vantix {

constinit const ElementClass ListBoxElement::kClass {
    .name = "ListBox",
    .types = { { "listbox" } },
    .interfaceID = 'M  ,',
    .attributes = kIsControl | kHoldsItems | kHasGraphics | kHasBackgroundColors | kTakesFocus,
    .defaultEvent = "onChange",
    .components = { shared<ComponentProperties>, shared<GeometryProperties>, shared<DisplayProperties>,
        shared<ControlProperties>, shared<ListBaseProperties>, shared<ListBoxProperties>,
        shared<ListNodeProperties> },
    .help = { .text = "A list of items, of which the user selects one or several. `selection` takes an "
                      "item or its index; with `multiselect` it is an array.",
        .arguments = "items",
        .creationProperties = "items:string[],multiselect:boolean",
        .handlers = "onClick,onDoubleClick" },
};

constinit const ElementClass TreeViewElement::kClass {
    .name = "TreeView",
    .types = { { "treeview" } },
    .interfaceID = 'M  4',
    .attributes = kIsControl | kHoldsItems | kHasGraphics | kTakesFocus,
    .defaultEvent = "onChange",
    .components = { shared<ComponentProperties>, shared<GeometryProperties>, shared<DisplayProperties>,
        shared<ControlProperties>, shared<TreeViewProperties>, shared<ListNodeProperties> },
    .help = { .text = "A list whose nodes hold further items.",
        .arguments = "items",
        .creationProperties = "items:string[]" },
};

namespace {

constexpr PropertyID kColumns = 'cols';

void addItems(ElementBase& list, const char* type, const Variant& texts)
{
    for (const Variant& text : variantToArray(texts).value_or(Array()))
        list.callMethod(kVnProperty_Add, { type, text });
}

// The frame around all items, one below the other.
Size measureList(ElementBase& list)
{
    const Variant itemSize = list.readProperty(kVnProperty_ItemSize);
    const Dimension* held = valueAs<Dimension>(itemSize);
    Size size = held ? held->getSize() : Size();
    UIWidget* widget = list.getValidWidget();
    if (UIWidgetListInterface* rows = listInterfaceOf(widget))
        rows->setItemSize(toDeviceUnits(size));
    const auto rows = static_cast<int64_t>(list.getChildren().size());
    size.height = clamped(size.height * std::max<int64_t>(1, rows));
    return widget ? toScriptUnits(widget->getFrameSize(toDeviceUnits(size))) : size;
}

}

// List boxes.

ListBoxElement::ListBoxElement(WidgetCreator creator)
    : TElement(creator)
{
}

ListBoxElement::ListBoxElement(ElementBase* parent, const String& type)
    : TElement(parent, type)
{
    createColumns();
}

void ListBoxElement::createColumns()
{
    storePropertyValue(kColumns, newObject<ListBoxColumns>(*this, m_columns), From::Widget);
}

void ListBoxElement::applyArguments(const BasicArray& arguments)
{
    putCreationPropertiesFromArgument(1, arguments);
    addItems(*this, "item", arguments[0]);
}

void ListBoxElement::applyCreationProperties()
{
    ElementBase::applyCreationProperties();
    const auto takeFlag = [this](const char* name, ListStyle bit) {
        if (getCreationProperty(name).toBoolean())
            addStyle(bit);
    };
    takeFlag("showHeaders", kShowsHeaders);
    takeFlag("multiselect", kSelectsSeveral);

    // Every item has a cell for each.
    constexpr int kMostColumns = 1000;
    const Variant count = takeCreationProperty("numberOfColumns");
    if (count.isNumber() && count.toInteger() > kMostColumns)
        throw RuntimeError(VxCore::kOutOfRange, count);
    if (count.isNumber() && count.toInteger() > 1) {
        addStyle(kHasColumns);
        m_columns = static_cast<unsigned>(count.toInteger());
        createColumns();
    }
    const Variant held = getPropertyValue(kColumns);
    auto& columns = static_cast<ListBoxColumns&>(*held.getLiveObject());
    const auto takeColumns = [&](const char* name, ListStyle bit, ListBoxColumns::Member member) {
        const auto values = variantToArray(takeCreationProperty(name));
        if (!values)
            return;
        addStyle(bit);
        if (member != ListBoxColumns::kTitles || (getStyle() & kShowsHeaders))
            columns.set(member, *values);
    };
    takeColumns("columnTitles", kHasColumnTitles, ListBoxColumns::kTitles);
    takeColumns("columnWidths", kHasColumnWidths, ListBoxColumns::kPreferredWidths);
    takeColumns("columnVisible", kHasColumnVisible, ListBoxColumns::kVisible);

    const Variant items = takeCreationProperty("items");
    if (variantToArray(items))
        addStyle(kHasCreationItems);
    addItems(*this, "item", items);
}

Size ListBoxElement::getPreferredSize()
{
    return measureList(*this);
}

// Trees.

void TreeViewElement::applyArguments(const BasicArray& arguments)
{
    putCreationPropertiesFromArgument(1, arguments);
    addItems(*this, "node", arguments[0]);
}

void TreeViewElement::applyCreationProperties()
{
    ElementBase::applyCreationProperties();
    addItems(*this, "node", takeCreationProperty("items"));
}

Size TreeViewElement::getPreferredSize()
{
    return measureList(*this);
}

}
