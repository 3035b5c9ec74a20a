#include "toolkit/properties/list_properties.h"

#include "toolkit/elements/controls/list_item_element.h"
#include "toolkit/layout/geometry_values.h"
#include "toolkit/peers/factory.h"
#include "toolkit/peers/list_interfaces.h"
#include "toolkit/properties/container_properties.h"
#include "toolkit/script_values.h"
#include "toolkit/text_utilities.h"
#include <algorithm>
#include <cmath>

namespace Vantix {

namespace {

// The size of a line.

void readItemSize(ElementBase& list, Variant& value)
{
    if (!value.isUndefined())
        return;
    Size size;
    if (list.hasValidWidget())
        for (const Ref<ElementBase>& item : list.copyOfChildren()) {
            const Size wanted = item->getPreferredSize();
            size = { std::max(size.width, wanted.width), std::max(size.height, wanted.height) };
        }
    const bool hasItems = list.hasValidWidget() && !list.getChildren().empty();
    value = newObject<Dimension>(hasItems ? size : toScriptUnits(frameworkInfo().getListItemSize(list)));
}

Variant askItemSize(ElementBase&, UIWidget& widget)
{
    return newObject<Dimension>(toScriptUnits(widget.getListInterface().getItemSize()));
}

bool tellItemSize(ElementBase&, UIWidget& widget, const Variant& value)
{
    UIWidgetListInterface* rows = listInterfaceOf(&widget);
    const Dimension* size = valueAs<Dimension>(value);
    if (rows && size)
        rows->setItemSize(toDeviceUnits(size->getSize()));
    return rows;
}

constexpr PropertyRow kItemSize { .member = { "itemSize", 'itsz', kSharedReadWrite, "Dimension" },
    .accept = asValue<Dimension, 'itsz'>,
    .read = readItemSize,
    .isBound = true,
    .ask = askItemSize,
    .tell = tellItemSize };

// The selection. What a script writes names items, and the disabled ones select nothing.

Variant ifEnabled(ElementBase* item)
{
    return item && item->readProperty(kVnProperty_Enabled).toBoolean() ? Variant(item) : Variant();
}

Variant resolveInList(ElementBase& list, const Variant& target)
{
    if (target.isLiveObject()) {
        auto* item = elementAs<ListItemElement>(target);
        if (!item || !list.containsElement(*item))
            throw RuntimeError(kBadSelectionTarget, target);
        return ifEnabled(item);
    }
    const double index = std::trunc(target.toNumber());
    const auto& items = list.getChildren();
    const bool isInside = index >= 0 && index < static_cast<double>(items.size());
    return isInside ? ifEnabled(items[static_cast<std::size_t>(index)]) : Variant();
}

Variant resolveInTree(ElementBase&, const Variant& target)
{
    if (!target.isLiveObject())
        return {};
    auto* item = elementAs<ListItemElement>(target);
    if (!item)
        throw RuntimeError(kBadSelectionTarget, target);
    return ifEnabled(item);
}

template <Variant (*Resolve)(ElementBase&, const Variant&)>
void writeSelection(ElementBase& list, const Variant& value)
{
    if (value.isNull())
        return list.storeProperty(kVnProperty_Selection, nullptr);
    const auto targets = variantToArray(value);
    if (!targets) {
        const Variant item = Resolve(list, value);
        return item.isUndefined() ? void() : list.storeProperty(kVnProperty_Selection, item);
    }
    Array items;
    for (const Variant& target : *targets)
        if (Variant item = Resolve(list, target); !item.isUndefined())
            items.append(std::move(item));
    list.storeProperty(kVnProperty_Selection, items);
}

Variant askSelection(ElementBase&, UIWidget& widget)
{
    const UIWidgetListInterface& rows = widget.getListInterface();
    Array selected;
    for (ListItemElement* item : rows.getSelectedItems())
        selected.append(item);
    if (selected.isEmpty())
        return nullptr;
    return rows.allowsSeveralItems() ? Variant(selected) : selected[0];
}

void collectSelected(const ElementBase& node, Array& selected)
{
    for (ElementBase* child : node.getChildren()) {
        auto* item = elementAs<ListItemElement>(child);
        const UIWidgetListItemInterface* row = item ? item->getRow() : nullptr;
        if (row && row->getSelected())
            selected.append(child);
        collectSelected(*child, selected);
    }
}

Variant askTreeSelection(ElementBase& tree, UIWidget&)
{
    Array selected;
    collectSelected(tree, selected);
    if (selected.isEmpty())
        return nullptr;
    return selected.length() > 1 ? Variant(selected) : selected[0];
}

bool tellSelection(ElementBase& list, UIWidget& widget, const Variant& value)
{
    UIWidgetListInterface* rows = listInterfaceOf(&widget);
    if (!rows)
        return false;
    UIWidgetListInterface::Items items;
    for (const Variant& each : variantToArray(value).value_or(Array { value }))
        if (auto* item = elementAs<ListItemElement>(each); item && item->isAlive())
            items.push_back(item);
    const bool isNews = !list.isRestored(kVnProperty_Selection);
    const bool hasChanged = rows->setSelectedItems(items) && isNews;
    // A list that selects one item has taken one of several.
    list.refreshPropertyFromWidget(kVnProperty_Selection);
    if (hasChanged)
        widget.doNotify("onChange");
    return true;
}

constexpr PropertyRow kListMembers[] = {
    kItemSize,
    { .member = { "selection", 'slct', kSharedReadWrite, "ListItem" },
        .initial = nullptr,
        .write = writeSelection<resolveInList>,
        .ask = askSelection,
        .tell = tellSelection },
};
constinit const PropertyTable kListTable(kListMembers);

constexpr PropertyRow kTreeMembers[] = {
    kItemSize,
    { .member = { "selection", 'slct', kSharedReadWrite, "ListItem" },
        .initial = nullptr,
        .write = writeSelection<resolveInTree>,
        .ask = askTreeSelection,
        .tell = tellSelection },
};
constinit const PropertyTable kTreeTable(kTreeMembers);

// An item by its place, its text, or itself. Null when none has the text.
ElementBase* findItem(ElementBase& list, const Variant& wanted, const BasicArray& arguments)
{
    const auto& items = list.getChildren();
    if (wanted.isNumber())
        return items[static_cast<std::size_t>(
            getIntegerInRange(wanted, 0, static_cast<int32_t>(items.size()) - 1))];
    if (!wanted.isLiveObject())
        return elementOf(findChildByText(list, arguments));
    ElementBase* item = elementOf(wanted);
    if (std::find(items.begin(), items.end(), item) == items.end())
        throw RuntimeError(VxCore::kBadArgument, wanted);
    return item;
}

// List boxes.

Variant revealItem(ElementBase& list, const BasicArray& arguments)
{
    const Variant wanted = getRequiredArgument(arguments, 0);
    const ElementBase* item = findItem(list, wanted, arguments);
    if (!item)
        throw RuntimeError(VxCore::kBadArgument, wanted);
    UIWidgetListInterface* rows = listInterfaceOf(list.getValidWidget());
    const UIWidget* row = item->getValidWidget();
    if (!rows || !row)
        throw RuntimeError(VxCore::kInternalError);
    rows->revealItem(*row);
    return {};
}

constexpr PropertyRow kBoxMembers[] = {
    { .member = { "revealItem", 'rvli', kSharedMethod, "undefined,ListItem" }, .call = revealItem },
    { .member = { "columns", 'cols', kSharedReadOnly, "Object" } },
};
constinit const PropertyTable kBoxTable(kBoxMembers);

// Items.

Variant add(ElementBase& list, const BasicArray& arguments)
{
    if (!list.has(kHoldsItems))
        throw RuntimeError(VxCore::kFailed, ": Can only add() to a list element");
    if (arguments.isEmpty())
        throw RuntimeError(kItemTypeRequired);

    String type;
    String resourceText;
    const bool hasText = splitTypeSpecification(arguments[0].toString(), type, resourceText);
    if (!list.isTypeRegisteredAnywhere(type))
        throw RuntimeError(kUnknownType, type);
    int index = -1;
    Array creationArguments;
    if (!hasText) {
        if (!arguments[2].isUndefined())
            index = getIntegerInRange(arguments[2], 0, std::numeric_limits<int32_t>::max());
        for (std::size_t i = 1; i < arguments.length(); ++i)
            creationArguments.append(arguments[i]);
    }

    const Ref<ElementBase> item = list.createChild(type, creationArguments);
    try {
        if (hasText)
            item->applyResourceText(resourceText);
        Error error;
        if (list.hasValidWidget() && item->createWidgets(&error))
            throw RuntimeError(error);
    } catch (...) {
        list.removeChild(*item);
        throw;
    }
    const bool isSelected = item->readProperty(kVnProperty_Selected).toBoolean();
    list.insertChild(*item, index);
    // Only now does the list know it.
    if (isSelected)
        item->writeProperty(kVnProperty_Selected, true);
    return item;
}

Variant removeAll(ElementBase& list, const BasicArray&);

Variant remove(ElementBase& list, const BasicArray& arguments)
{
    // The handler of a changed selection may take both away.
    const Ref<ElementBase> keep(&list);
    const Ref<ElementBase> item = findItem(list, getRequiredArgument(arguments, 0), arguments);
    if (!item)
        return {};
    item->writeProperty(kVnProperty_Selected, false);
    removeAll(*item, {});
    if (item->getParent() == &list)
        list.removeChild(*item);
    return {};
}

Variant removeAll(ElementBase& list, const BasicArray&)
{
    for (std::size_t i = list.getChildren().size(); i-- > 0;)
        if (i < list.getChildren().size())
            remove(list, { static_cast<double>(i) });
    return {};
}

void readItems(ElementBase& list, Variant& value)
{
    value = list.readProperty(kVnProperty_Children);
}

constexpr PropertyRow kNodeMembers[] = {
    { .member = { "add", 'add ', kSharedMethod, "ListItem,type:string,text:string" }, .call = add },
    { .member = { "find", 'find', kSharedMethod, "ListItem,text:string" }, .call = findChildByText },
    { .member = { "items", 'itms', kSharedReadOnly, "object;;;;true" }, .read = readItems },
    { .member = { "remove", 'remv', kSharedMethod, "undefined,index:number" }, .call = remove },
    { .member = { "removeAll", 'rmal', kSharedMethod, "undefined" }, .call = removeAll },
};
constinit const PropertyTable kNodeTable(kNodeMembers);

}

ListBaseProperties::ListBaseProperties()
    : UIElementProperties(kListTable)
{
}

TreeViewProperties::TreeViewProperties()
    : UIElementProperties(kTreeTable)
{
}

ListBoxProperties::ListBoxProperties()
    : UIElementProperties(kBoxTable)
{
}

ListNodeProperties::ListNodeProperties()
    : UIElementProperties(kNodeTable)
{
}

}
