#include "toolkit/properties/list_item_properties.h"

#include "toolkit/elements/controls/list_item_element.h"
#include "toolkit/graphics/ui_image.h"
#include "toolkit/peers/list_interfaces.h"

namespace Vantix {

namespace {

// The components of items are attached to nothing else.
ListItemElement& itemOf(ElementBase& element)
{
    return static_cast<ListItemElement&>(element);
}

template <bool (UIWidgetListItemInterface::*Getter)() const> Variant askingRow(ElementBase& item, UIWidget&)
{
    const UIWidgetListItemInterface* row = itemOf(item).getRow();
    return row ? Variant((row->*Getter)()) : Variant();
}

template <void (UIWidgetListItemInterface::*Setter)(bool)>
bool tellingRow(ElementBase& item, UIWidget&, const Variant& value)
{
    UIWidgetListItemInterface* row = itemOf(item).getRow();
    if (row)
        (row->*Setter)(value.toBoolean());
    return row;
}

void readIndex(ElementBase& item, Variant& value)
{
    const int index = itemOf(item).getIndex();
    value = index < 0 ? Variant() : Variant(index);
}

// A line between two items can be neither chosen nor enabled.
void readEnabled(ElementBase& item, Variant& value)
{
    if (itemOf(item).getItemType() == ListItemElement::ItemType::Separator)
        value = false;
}

void readSelected(ElementBase& item, Variant& value)
{
    value = itemOf(item).isSelected();
}

void writeSelected(ElementBase& item, const Variant& value)
{
    itemOf(item).setSelected(value.toBoolean());
}

void readSubItems(ElementBase& item, Variant& value)
{
    Array cells;
    for (const Ref<ListItemSubItem>& cell : itemOf(item).getSubItems())
        cells.append(cell);
    value = cells;
}

Variant itemToString(ElementBase& item, const BasicArray&)
{
    return item.readProperty(kVnProperty_Text);
}

Variant itemValueOf(ElementBase& item, const BasicArray&)
{
    return item.readProperty(kVnProperty_Index);
}

constexpr PropertyRow kItemMembers[] = {
    { .member = { "checked", 'chkd', kSharedReadWrite, "boolean" },
        .accept = asBoolean,
        .ask = askingRow<&UIWidgetListItemInterface::getChecked>,
        .tell = tellingRow<&UIWidgetListItemInterface::setChecked> },
    { .member = { "enabled", 'enbl', kSharedReadWrite, "boolean;;;true" },
        .initial = true,
        .accept = asBoolean,
        .read = readEnabled,
        .ask = asking<&UIWidget::getEnabled>,
        .tell = telling<&UIWidget::setEnabled> },
    { .member = { "expanded", 'expd', kSharedReadWrite, "boolean;;;false" },
        .initial = false,
        .accept = asBoolean,
        .ask = askingRow<&UIWidgetListItemInterface::getExpanded>,
        .tell = tellingRow<&UIWidgetListItemInterface::setExpanded> },
    { .member = { "index", 'indx', kSharedReadOnly, "number" }, .read = readIndex },
    { .member = { "selected", 'sltd', kSharedReadWrite, "boolean" },
        .write = writeSelected,
        .read = readSelected },
    { .member = { "toString", '2str', kSharedMethod, "string" }, .call = itemToString },
    { .member = { "valueOf", 'vlof', kSharedMethod, "number" }, .call = itemValueOf },
    { .member = { "subItems", 'subi', kSharedReadOnly, "Array" }, .read = readSubItems },
};
constinit const PropertyTable kItemTable(kItemMembers);

// Cells.

Variant cellToString(ElementBase& cell, const BasicArray&)
{
    const Variant text = cell.readProperty(kVnProperty_Text);
    const Variant image = cell.readProperty(kVnProperty_Icon);
    return text.toString().isEmpty() && !image.isUndefined() ? image : text;
}

UIWidgetListItemInterface* rowOf(const ElementBase& cell)
{
    return static_cast<const ListItemSubItem&>(cell).getRow();
}

constexpr PropertyRow kCellMembers[] = {
    { .member = { "parent", 'prnt', kSharedReadOnly, "object" } },
    { .member = { "toString", '2str', kSharedMethod, "string" }, .call = cellToString },
};
constinit const PropertyTable kCellTable(kCellMembers);

}

ListItemProperties::ListItemProperties()
    : UIElementProperties(kItemTable)
{
}

SubItemProperties::SubItemProperties()
    : UIElementProperties(kCellTable)
{
}

bool SubItemTextProperties::setViewProperty(ElementBase& subItem, uint32_t id, const Variant& value)
{
    UIWidgetListItemInterface* row = id == kVnProperty_Text ? rowOf(subItem) : nullptr;
    if (row)
        row->subItemSetText(subItem, value.toString());
    return row;
}

bool SubItemImageProperties::setViewProperty(ElementBase& subItem, uint32_t, const Variant& value)
{
    UIWidgetListItemInterface* row = rowOf(subItem);
    const LiveObject* object = value.getLiveObject();
    const auto* image = object ? static_cast<const UIImage*>(object->getAs(UIImage::kInterfaceID)) : nullptr;
    if (row && image)
        row->subItemSetImage(subItem, *image);
    return row && image;
}

}
