#pragma once

#include "toolkit/peers/delegating_interface.h"
#include "toolkit/peers/ui_widget_gstate.h"

// What the widgets of lists and of their items can do.
//
// An item has no control of its own: its widget hands texts, pictures and states to the widget of its list,
// which has a row for it.
namespace Vantix {

class ListItemElement;

// For the widgets of list boxes, drop-down lists and trees. What a back end does not override is error -36.
class UIWidgetListInterface
{
public:
    using Items = std::vector<ListItemElement*>;

    UIWidgetListInterface() = default;
    UIWidgetListInterface(const UIWidgetListInterface&) = delete;
    UIWidgetListInterface& operator=(const UIWidgetListInterface&) = delete;
    virtual ~UIWidgetListInterface() = default;

    // In device units.
    virtual Size getItemSize() const;
    virtual void setItemSize(Size size);

    virtual Items getSelectedItems() const;
    virtual bool allowsSeveralItems() const;
    // Afterwards exactly these are selected, the first one alone where the list allows no more. Tells the
    // element nothing, and answers whether anything is different now.
    virtual bool setSelectedItems(const Items& items);
    // The same for one item less.
    virtual bool deselectItem(ListItemElement& item);

    virtual void setColumnTitle(unsigned column, const String& title);
    virtual void setColumnWidth(unsigned column, unsigned width);
    virtual void setColumnVisible(unsigned column, bool isVisible);

    // The widgets of the items in the order in which they came. Their rows are what getIndex says.
    int length() const { return static_cast<int>(m_items.size()); }
    UIWidget* getChild(int n) const { return m_items.at(static_cast<std::size_t>(n))->get(); }

    // An item's widget enters its list at the end of its constructor, with its row set:
    //
    //     setIndex(list.getRowFor(item));
    //     list.addItem(*this, getIndex());
    int getRowFor(const ListItemElement& item) const;
    virtual void addItem(UIWidget& itemWidget, int index);
    // Makes the widget invalid. Nothing happens for one that is not in the list any more.
    enum class Row { Remove, Leave };
    virtual void removeItem(UIWidget& itemWidget, Row row);
    virtual void removeAllItems();
    virtual void revealItem(const UIWidget& itemWidget);

    // The items' operations end here.
    virtual std::unique_ptr<UIWidgetGState> newItemGState(UIWidget& itemWidget);
    virtual Size itemGetPreferredSize(ListItemElement& item) const;
    virtual String itemGetText(ListItemElement& item);
    virtual void itemSetText(ListItemElement& item, const String& text);
    virtual void itemSetImage(ListItemElement& item, const UIImage& image);
    virtual bool itemGetEnabled(ListItemElement& item) const;
    virtual void itemSetEnabled(ListItemElement& item, bool isEnabled);
    virtual bool itemGetChecked(ListItemElement& item) const;
    virtual void itemSetChecked(ListItemElement& item, bool isChecked);
    virtual bool itemGetExpanded(ListItemElement& item) const;
    virtual void itemSetExpanded(ListItemElement& item, bool isExpanded);
    virtual bool itemGetSelected(ListItemElement& item) const;
    virtual void itemSetSelected(ListItemElement& item, bool isSelected);
    // Has the whole row drawn again.
    virtual void itemInvalidate(ListItemElement& item);

protected:
    virtual void itemAdded(UIWidget& itemWidget, int index) { }
    virtual void itemRemoved(UIWidget& itemWidget, Row row) { }

private:
    // Adds to the index of each item from that one on.
    void moveRows(int from, int by);

    // The guards stay where they are while a long list loses items one by one.
    std::vector<std::unique_ptr<Zalmo::AliveGuard<UIWidget>>> m_items;
};

// Null for a widget that is no list.
UIWidgetListInterface* listInterfaceOf(const UIWidget* widget);

// For the widgets of items.
class UIWidgetListItemInterface
    : public DelegatingInterface<UIWidgetListItemInterface, ElementBase, UIWidget::kListItem>
{
public:
    // The widget of the list, or of the node around the item, must be there.
    explicit UIWidgetListItemInterface(ElementBase& item);

    void initListItemInterfaceDelegation(const UIWidget& delegate) { initDelegation(delegate); }
    UIWidgetListItemInterface* getDelegateListItemInterface() const { return delegate(); }
    UIWidgetListItemInterface& delegateToListItemInterface() const { return backEnd(); }

    // Null when it has gone. The item's widget is not valid any more then, which its "isValid" has to say:
    //
    //     bool isValid() const override { return UIWidget::isValid() && getListWidget(); }
    UIWidget* getListWidget() const;
    // Error -36 without one.
    UIWidgetListInterface& getList() const;
    ListItemElement& getItem() const;

    virtual int getIndex() const;
    virtual void setIndex(int index);
    virtual bool getChecked() const;
    virtual void setChecked(bool isChecked);
    virtual bool getExpanded() const;
    virtual void setExpanded(bool isExpanded);
    virtual bool getSelected() const;
    virtual void setSelected(bool isSelected);
    // Has the whole row drawn again.
    virtual void setInvalid();
    // The cells behind the first one.
    virtual void subItemSetImage(ElementBase& subItem, const UIImage& image);
    virtual void subItemSetText(ElementBase& subItem, const String& text);

private:
    Zalmo::AliveGuard<UIWidget> m_listWidget;
    int m_index = -1;
};

// Items look like their list.
class UIWidgetListItemGState : public UIWidgetGState
{
public:
    explicit UIWidgetListItemGState(UIWidget& itemWidget);

    String getFontName() const override;
    double getFontSize() const override;
    VxCore::Point measureString(const String& text, bool option) const override;
    void getThemeBGColor(int themeID, Color& color) const override;
    void getThemeTextColor(int themeID, Color& color) const override;

private:
    const UIWidgetGState& getListState() const;

    Zalmo::AliveGuard<UIWidget> m_listWidget;
};

}
