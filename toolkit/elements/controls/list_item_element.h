#pragma once

#include "toolkit/elements/element_base.h"

namespace Vantix {

class ListItemSubItem;
class UIWidgetListItemInterface;

// A line of a list box, a drop-down list or a tree; a "node" of a tree holds further items. In a list box
// with several columns it has a cell for each one after the first.
class ListItemElement : public TElement<ListItemElement>
{
public:
    static const ElementClass kClass;

    explicit ListItemElement(WidgetCreator creator);
    ListItemElement(ElementBase* parent, const String& type);

    enum class ItemType { Item, Separator, Node };
    ItemType getItemType() const;
    bool isPlainItem() const { return getItemType() == ItemType::Item; }

    // Around all nodes; null when the item is in none.
    ElementBase* getList() const;
    // Its place among the items of its list or node; -1 while it is not among them.
    int getIndex() const;
    // The place that a new row takes: the item's own, or the one for which it is made. -1 is the end.
    int getCreationIndex() const;

    // One for each column after the first.
    const std::vector<Ref<ListItemSubItem>>& getSubItems() const { return m_subItems; }

    // As the list's selection says. Before the item is in its list, this is what it will be there.
    bool isSelected() const;
    void setSelected(bool isSelected);

    // Null without a valid widget.
    UIWidgetListItemInterface* getRow() const;

    void toString(String& text) override;
    void invalidate() override;
    void applyArguments(const BasicArray& arguments) override;
    void typeChanged(const String& type) override;
    void releaseWidget() override;

private:
    ElementBase* getListAround() const;

    int m_creationIndex = -1;
    mutable std::size_t m_lastIndex = 0;
    bool m_isSelectedLater = false;
    UIElementProperties* m_nodeProperties = nullptr;
    std::vector<Ref<ListItemSubItem>> m_subItems;
};

// The cell of an item in one of the columns after the first. The item holds it; it is no child.
class ListItemSubItem : public ElementBase
{
public:
    static const ElementClass kClass;

    explicit ListItemSubItem(ListItemElement& item);

    // Null without a valid widget.
    UIWidgetListItemInterface* getRow() const;

    Ref<ElementBase> newInstance(ElementBase&, const String&, const BasicArray&) override { return nullptr; }
};

}
