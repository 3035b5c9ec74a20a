/*
 * Keeps the lines of lists in memory, where a real widget would have rows on the screen. Adding
 * and removing items keeps the lines in step with the rows, and the item methods find their line
 * through the row's index. A list reads its selection from the lines and writes it back to them,
 * down through nested items. An item widget joins its list while it is constructed and can hold
 * lines of its own.
 */
#include "tests/toolkit/recording_lists.h"

#include "toolkit/elements/controls/list_elements.h"
#include "toolkit/elements/controls/list_item_element.h"

using namespace Vantix;

std::string RecordingLines::texts() const
{
    // Nothing separates the lines; a star marks a selected one, so a and b with a selected give
    // a*b.
    std::string all;
    for (const Line& line : lines)
        all += line.text.toUtf8() + (line.isSelected ? "*" : "");
    return all;
}

RecordingLines::Line& RecordingLines::lineOf(const ListItemElement& item)
{
    // Counts the lookups, those made by the const methods below included.
    ++looks;
    // The row's index must match a line; at throws for one that does not, a negative one included,
    // as it becomes a huge number.
    return lines.at(static_cast<std::size_t>(item.getRow()->getIndex()));
}

void RecordingLines::addItem(UIWidget& itemWidget, int index)
{
    // The line is made first, so that whatever the base does with the new item already finds it.
    lines.insert(lines.begin() + index, Line());
    UIWidgetListInterface::addItem(itemWidget, index);
}

void RecordingLines::removeItem(UIWidget& itemWidget, Row row)
{
    // The index is read before the base removes the item, while it still points at this line.
    lines.erase(lines.begin() + itemWidget.getListItemInterface().getIndex());
    UIWidgetListInterface::removeItem(itemWidget, row);
}

Size RecordingLines::itemGetPreferredSize(ListItemElement& item) const
{
    // Ten for each character and 15 high, so abc wants 30 by 15. The const_cast is needed because
    // lineOf counts its calls.
    return { 10 * static_cast<int>(const_cast<RecordingLines*>(this)->lineOf(item).text.length()), 15 };
}

void RecordingLines::itemSetText(ListItemElement& item, const String& text)
{
    lineOf(item).text = text;
}

void RecordingLines::itemSetEnabled(ListItemElement& item, bool isEnabled)
{
    lineOf(item).isEnabled = isEnabled;
}

bool RecordingLines::itemGetSelected(ListItemElement& item) const
{
    return const_cast<RecordingLines*>(this)->lineOf(item).isSelected;
}

// Lists.

void RecordingList::select(std::initializer_list<std::size_t> places)
{
    // Lines that are not named lose their selection, so this replaces the old one as a user's
    // click would.
    for (std::size_t i = 0; i < lines.size(); ++i)
        lines[i].isSelected = std::find(places.begin(), places.end(), i) != places.end();
    // The element takes over the selection before the event, so a handler of onChange sees the new
    // one.
    uiElementUpdatePropertyFromWidget(kVnProperty_Selection);
    uiElementNotifyEvent("onChange");
}

void* RecordingList::getInterface(UIWidgetInterfaceID id) const
{
    auto* list = const_cast<RecordingList*>(this);
    return id == kList ? static_cast<UIWidgetListInterface*>(list) : RecordingWidget::getInterface(id);
}

UIWidgetListInterface::Items RecordingList::getSelectedItems() const
{
    // Line and child are matched by position, which covers the list's direct children and not the
    // nested items.
    Items items;
    for (std::size_t i = 0; i < lines.size(); ++i)
        if (lines[i].isSelected)
            items.push_back(elementAs<ListItemElement>(getElement().getChildren().at(i)));
    return items;
}

bool RecordingList::allowsSeveralItems() const
{
    // A tree view allows several items whatever its style says.
    return getElement().getStyle() & ListBoxElement::kSelectsSeveral
        || elementAs<TreeViewElement>(&getElement());
}

namespace {

bool selectBelow(const ElementBase& node, const UIWidgetListInterface::Items& items)
{
    bool hasChanged = false;
    for (ElementBase* child : node.getChildren()) {
        auto* item = elementAs<ListItemElement>(child);
        // Children that are no items, or have no row yet, have no line to mark; what lies below
        // them is skipped too.
        if (!item || !item->getRow())
            continue;
        // The line belongs to the list that holds the row, which for nested items is not the
        // outermost one. The cast requires that list to be a RecordingLines.
        bool& isSelected = static_cast<RecordingLines&>(item->getRow()->getList()).lineOf(*item).isSelected;
        const bool isWanted = std::find(items.begin(), items.end(), item) != items.end();
        // The exchange stores the new state and returns the old one for comparison. With |= the
        // right side runs even after a change was found; || would skip the remaining items.
        hasChanged |= std::exchange(isSelected, isWanted) != isWanted;
        hasChanged |= selectBelow(*item, items);
    }
    return hasChanged;
}

}

bool RecordingList::setSelectedItems(const Items& items)
{
    // A list for one item keeps the first of those asked for and deselects the rest.
    const bool isCut = items.size() > 1 && !allowsSeveralItems();
    return selectBelow(getElement(), isCut ? Items { items[0] } : items);
}

void RecordingList::setColumnTitle(unsigned column, const String& title)
{
    note("title " + std::to_string(column) + " " + title.toUtf8());
}

void RecordingList::setColumnWidth(unsigned column, unsigned width)
{
    note("width " + std::to_string(column) + " " + std::to_string(width));
}

void RecordingList::revealItem(const UIWidget& itemWidget)
{
    note("reveals " + std::to_string(itemWidget.getListItemInterface().getIndex()));
}

// Items.

RecordingListItem::RecordingListItem(ElementBase& element, Log& log)
    : RecordingWidget(element, log)
    , UIWidgetListItemInterface(element)
{
    // The index has to be set first, because the next line passes it on as the place of the new
    // line.
    setIndex(getList().getRowFor(getItem()));
    getList().addItem(*this, getIndex());
}

void* RecordingListItem::getInterface(UIWidgetInterfaceID id) const
{
    auto* item = const_cast<RecordingListItem*>(this);
    // An item answers as a list itself, for the items nested in it.
    if (id == kList)
        return static_cast<UIWidgetListInterface*>(item);
    return id == kListItem ? static_cast<UIWidgetListItemInterface*>(item)
                           : RecordingWidget::getInterface(id);
}
