#include "toolkit/elements/controls/list_item_element.h"

#include "framework/core/values/find_near.h"
#include "toolkit/elements/controls/list_elements.h"
#include "toolkit/peers/list_interfaces.h"
#include "toolkit/properties/component_properties.h"
#include "toolkit/properties/list_item_properties.h"
#include "toolkit/properties/list_properties.h"
#include "toolkit/script_values.h"
#include <algorithm>

namespace Vantix {

constinit const ElementClass ListItemElement::kClass {
    .name = "ListItem",
    .types = { { "item", "DropDownList" }, { "item", "ListBox" }, { "item", "TreeView" },
        { "item", "ListItem" }, { "separator", "DropDownList" }, { "node", "TreeView" },
        { "node", "ListItem" } },
    .interfaceID = 'M  -',
    .attributes = kHasText,
    .components = { shared<Narrowed<ComponentProperties, 'cprp', 'prnt', '2src', 'type'>>,
        shared<Narrowed<TextProperties, 'text'>>, shared<ImageProperties>, shared<ListItemProperties> },
    .help = { .text = "An item of a list." },
};

ListItemElement::ListItemElement(WidgetCreator creator)
    : TElement(creator)
{
}

ListItemElement::ListItemElement(ElementBase* parent, const String& type)
    : TElement(parent, type)
    , m_lastIndex(parent ? parent->getChildren().size() : 0)
{
    ListItemElement::typeChanged(type);
    const auto* list = elementAs<ListBoxElement>(parent);
    if (list && isPlainItem())
        for (unsigned column = 1; column < list->getNumberOfColumns(); ++column)
            m_subItems.push_back(newObject<ListItemSubItem>(*this));
}

void ListItemElement::applyArguments(const BasicArray& arguments)
{
    putPropertyFromArgument(kVnProperty_Text, 0, arguments);
    if (!arguments[1].isUndefined())
        m_creationIndex = static_cast<int>(getUnsignedArgument(arguments[1]));
    putCreationPropertiesFromArgument(2, arguments);
}

void ListItemElement::toString(String& text)
{
    text = readProperty(kVnProperty_Text).toString();
}

// What it is, and where.

ListItemElement::ItemType ListItemElement::getItemType() const
{
    const String type = getElementType().toLower();
    return type == "node" ? ItemType::Node : type == "separator" ? ItemType::Separator : ItemType::Item;
}

void ListItemElement::typeChanged(const String&)
{
    if (m_nodeProperties)
        removeComponent(std::exchange(m_nodeProperties, nullptr));
    const bool isNode = getItemType() == ItemType::Node;
    setAttributes(isNode ? kHasText | kHoldsItems : kHasText);
    if (isNode)
        m_nodeProperties = &attach(shared<ListNodeProperties>);
}

ElementBase* ListItemElement::getList() const
{
    ElementBase* parent = getParent();
    while (elementAs<ListItemElement>(parent))
        parent = parent->getParent();
    return parent;
}

int ListItemElement::getIndex() const
{
    const ElementBase* parent = getParent();
    if (!parent)
        return -1;
    const auto& items = parent->getChildren();
    const auto isThere = [&](std::size_t place) { return items[place] == this; };
    const std::size_t found = Zalmo::findNear(m_lastIndex, items.size(), isThere);
    if (found == items.size())
        return -1;
    m_lastIndex = found;
    return static_cast<int>(found);
}

int ListItemElement::getCreationIndex() const
{
    const int index = getIndex();
    return index < 0 ? m_creationIndex : index;
}

// The selection is the list's.

// Null before the item is in it.
ElementBase* ListItemElement::getListAround() const
{
    const ElementBase* parent = getParent();
    return parent && parent->containsElement(*this) ? getList() : nullptr;
}

namespace {

bool isAmong(const ElementBase& item, const Variant& selection)
{
    const auto isItem = [&](const Variant& value) { return value.getLiveObject() == &item; };
    const Array* items = selection.getArray();
    return items ? std::any_of(items->begin(), items->end(), isItem) : isItem(selection);
}

}

bool ListItemElement::isSelected() const
{
    ElementBase* list = getListAround();
    return list ? isAmong(*this, list->readProperty(kVnProperty_Selection)) : m_isSelectedLater;
}

void ListItemElement::setSelected(bool isSelected)
{
    if (getItemType() == ItemType::Separator)
        return;
    ElementBase* list = getListAround();
    if (!list) {
        m_isSelectedLater = isSelected;
        return;
    }
    if (isSelected)
        return list->writeProperty(kVnProperty_Selection, this);

    const Variant selection = list->readProperty(kVnProperty_Selection);
    if (!isAmong(*this, selection))
        return;
    Array others;
    if (const Array* selected = selection.getArray())
        for (const Variant& item : *selected)
            if (item.getLiveObject() != this)
                others.append(item);
    const bool isEmpty = others.isEmpty();
    const Variant left = isEmpty ? Variant(nullptr) : Variant(std::move(others));
    UIWidget* widget = list->getValidWidget();
    UIWidgetListInterface* rows = listInterfaceOf(widget);
    if (!rows || !list->isViewInSync(kVnProperty_Selection))
        return list->storeProperty(kVnProperty_Selection, left);
    // Long lists lose many items one by one, so the other rows are not read for each.
    const bool hasChanged = rows->deselectItem(*this);
    list->storePropertyValue(kVnProperty_Selection, left, From::Widget);
    // Only what is selected still is a change for the script.
    if (hasChanged && !isEmpty)
        widget->uiElementNotifyEvent("onChange");
}

// The row.

UIWidgetListItemInterface* ListItemElement::getRow() const
{
    const UIWidget* widget = getValidWidget();
    return widget ? static_cast<UIWidgetListItemInterface*>(widget->getInterface(UIWidget::kListItem))
                  : nullptr;
}

void ListItemElement::releaseWidget()
{
    for (const Ref<ElementBase>& child : copyOfChildren())
        child->releaseWidget();
    const UIWidgetListItemInterface* row = getRow();
    UIWidgetListInterface* rows = row ? listInterfaceOf(row->getListWidget()) : nullptr;
    if (rows)
        rows->removeItem(*getValidWidget(), UIWidgetListInterface::Row::Remove);
    ElementBase::releaseWidget();
}

void ListItemElement::invalidate()
{
    for (const Ref<ListItemSubItem>& cell : m_subItems)
        cell->invalidate();
    ElementBase::invalidate();
}

// Cells.

constinit const ElementClass ListItemSubItem::kClass {
    .name = "",
    .types = {},
    .attributes = kHasText,
    .components = { shared<SubItemProperties>, shared<SubItemTextProperties>,
        shared<SubItemImageProperties> },
};

ListItemSubItem::ListItemSubItem(ListItemElement& item)
    : ElementBase(kClass, "", &item)
{
}

UIWidgetListItemInterface* ListItemSubItem::getRow() const
{
    const auto* item = elementAs<ListItemElement>(getParent());
    return item ? item->getRow() : nullptr;
}

}
