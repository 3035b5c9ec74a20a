#include "toolkit/peers/list_interfaces.h"

#include "toolkit/elements/controls/list_item_element.h"
#include <algorithm>

namespace Vantix {

namespace {

[[noreturn]] void refuse()
{
    throw RuntimeError(VxCore::kNotAvailable);
}

UIWidgetListItemInterface* itemInterfaceOf(const UIWidget* widget)
{
    return widget ? static_cast<UIWidgetListItemInterface*>(widget->getInterface(UIWidget::kListItem))
                  : nullptr;
}

UIWidget* listWidgetOf(const ElementBase& item)
{
    const ElementBase* list = item.getParent();
    return list ? list->getValidWidget() : nullptr;
}

}

UIWidgetListInterface* listInterfaceOf(const UIWidget* widget)
{
    return widget ? static_cast<UIWidgetListInterface*>(widget->getInterface(UIWidget::kList)) : nullptr;
}

// What a back end overrides when its lists can do it.

Size UIWidgetListInterface::getItemSize() const
{
    refuse();
}
void UIWidgetListInterface::setItemSize(Size)
{
    refuse();
}
UIWidgetListInterface::Items UIWidgetListInterface::getSelectedItems() const
{
    refuse();
}
bool UIWidgetListInterface::allowsSeveralItems() const
{
    refuse();
}
bool UIWidgetListInterface::setSelectedItems(const Items&)
{
    refuse();
}
void UIWidgetListInterface::setColumnTitle(unsigned, const String&)
{
    refuse();
}
void UIWidgetListInterface::setColumnWidth(unsigned, unsigned)
{
    refuse();
}
void UIWidgetListInterface::setColumnVisible(unsigned, bool)
{
    refuse();
}
void UIWidgetListInterface::revealItem(const UIWidget&)
{
    refuse();
}
std::unique_ptr<UIWidgetGState> UIWidgetListInterface::newItemGState(UIWidget&)
{
    refuse();
}
Size UIWidgetListInterface::itemGetPreferredSize(ListItemElement&) const
{
    refuse();
}
String UIWidgetListInterface::itemGetText(ListItemElement&)
{
    refuse();
}
void UIWidgetListInterface::itemSetText(ListItemElement&, const String&)
{
    refuse();
}
void UIWidgetListInterface::itemSetImage(ListItemElement&, const UIImage&)
{
    refuse();
}
void UIWidgetListInterface::itemSetEnabled(ListItemElement&, bool)
{
    refuse();
}
bool UIWidgetListInterface::itemGetChecked(ListItemElement&) const
{
    refuse();
}
void UIWidgetListInterface::itemSetChecked(ListItemElement&, bool)
{
    refuse();
}
bool UIWidgetListInterface::itemGetExpanded(ListItemElement&) const
{
    refuse();
}
void UIWidgetListInterface::itemSetExpanded(ListItemElement&, bool)
{
    refuse();
}
bool UIWidgetListInterface::itemGetSelected(ListItemElement&) const
{
    refuse();
}
void UIWidgetListInterface::itemSetSelected(ListItemElement&, bool)
{
    refuse();
}
void UIWidgetListInterface::itemInvalidate(ListItemElement&)
{
    refuse();
}

bool UIWidgetListInterface::itemGetEnabled(ListItemElement& item) const
{
    // While the widget is the one to know, the element would ask back.
    const bool isKnown = item.isValueStored(kVnProperty_Enabled);
    const Variant enabled = isKnown ? item.getPropertyValue(kVnProperty_Enabled) : Variant();
    return enabled.isUndefined() || enabled.toBoolean();
}

bool UIWidgetListInterface::deselectItem(ListItemElement& item)
{
    Items others = getSelectedItems();
    return std::erase(others, &item) > 0 && setSelectedItems(others);
}

// Rows.

int UIWidgetListInterface::getRowFor(const ListItemElement& item) const
{
    const int index = item.getCreationIndex();
    return index < 0 ? length() : std::min(index, length());
}

void UIWidgetListInterface::addItem(UIWidget& itemWidget, int index)
{
    moveRows(index, 1);
    m_items.push_back(std::make_unique<Zalmo::AliveGuard<UIWidget>>(itemWidget));
    itemAdded(itemWidget, index);
}

void UIWidgetListInterface::moveRows(int from, int by)
{
    if (from >= length())
        return;
    for (const auto& each : m_items)
        if (auto* item = itemInterfaceOf(each->get()); item && item->getIndex() >= from)
            item->setIndex(item->getIndex() + by);
}

void UIWidgetListInterface::removeItem(UIWidget& itemWidget, Row row)
{
    // Long lists are emptied from their end.
    const auto found = std::find_if(
        m_items.rbegin(), m_items.rend(), [&](const auto& each) { return each->get() == &itemWidget; });
    if (found == m_items.rend())
        return;
    if (const auto* leaving = itemInterfaceOf(&itemWidget))
        moveRows(leaving->getIndex() + 1, -1);
    m_items.erase(std::next(found).base());
    itemWidget.invalidate();
    itemRemoved(itemWidget, row);
}

void UIWidgetListInterface::removeAllItems()
{
    std::vector<Ref<ElementBase>> elements;
    for (const auto& each : m_items)
        if (const UIWidget* widget = each->get())
            elements.emplace_back(&widget->getElement());
    while (!elements.empty()) {
        elements.back()->releaseWidget();
        elements.pop_back();
    }
}

// Items.

UIWidgetListItemInterface::UIWidgetListItemInterface(ElementBase& item)
    : DelegatingInterface(item)
    , m_listWidget(listWidgetOf(item))
{
}

UIWidget* UIWidgetListItemInterface::getListWidget() const
{
    UIWidget* widget = m_listWidget.get();
    return widget && widget->isValid() ? widget : nullptr;
}

UIWidgetListInterface& UIWidgetListItemInterface::getList() const
{
    UIWidgetListInterface* list = listInterfaceOf(getListWidget());
    if (!list)
        refuse();
    return *list;
}

ListItemElement& UIWidgetListItemInterface::getItem() const
{
    auto* item = elementAs<ListItemElement>(&element());
    if (!item)
        refuse();
    return *item;
}

int UIWidgetListItemInterface::getIndex() const
{
    return delegate() ? delegate()->getIndex() : m_index;
}

void UIWidgetListItemInterface::setIndex(int index)
{
    if (delegate())
        return delegate()->setIndex(index);
    m_index = index;
}

bool UIWidgetListItemInterface::getChecked() const
{
    return delegate() ? delegate()->getChecked() : getList().itemGetChecked(getItem());
}

void UIWidgetListItemInterface::setChecked(bool isChecked)
{
    delegate() ? delegate()->setChecked(isChecked) : getList().itemSetChecked(getItem(), isChecked);
}

bool UIWidgetListItemInterface::getExpanded() const
{
    return delegate() ? delegate()->getExpanded() : getList().itemGetExpanded(getItem());
}

void UIWidgetListItemInterface::setExpanded(bool isExpanded)
{
    delegate() ? delegate()->setExpanded(isExpanded) : getList().itemSetExpanded(getItem(), isExpanded);
}

bool UIWidgetListItemInterface::getSelected() const
{
    return delegate() ? delegate()->getSelected() : getList().itemGetSelected(getItem());
}

void UIWidgetListItemInterface::setSelected(bool isSelected)
{
    delegate() ? delegate()->setSelected(isSelected) : getList().itemSetSelected(getItem(), isSelected);
}

void UIWidgetListItemInterface::setInvalid()
{
    delegate() ? delegate()->setInvalid() : getList().itemInvalidate(getItem());
}

void UIWidgetListItemInterface::subItemSetImage(ElementBase& subItem, const UIImage& image)
{
    delegate() ? delegate()->subItemSetImage(subItem, image) : setInvalid();
}

void UIWidgetListItemInterface::subItemSetText(ElementBase& subItem, const String& text)
{
    delegate() ? delegate()->subItemSetText(subItem, text) : setInvalid();
}

// How items look.

UIWidgetListItemGState::UIWidgetListItemGState(UIWidget& itemWidget)
    : UIWidgetGState(&itemWidget, Inherit::Colors)
    , m_listWidget(listWidgetOf(itemWidget.getElement()))
{
}

const UIWidgetGState& UIWidgetListItemGState::getListState() const
{
    if (!m_listWidget)
        throw RuntimeError(VxCore::kInternalError);
    return m_listWidget.get()->getGState();
}

String UIWidgetListItemGState::getFontName() const
{
    return getListState().getFontName();
}

double UIWidgetListItemGState::getFontSize() const
{
    return getListState().getFontSize();
}

VxCore::Point UIWidgetListItemGState::measureString(const String& text, bool option) const
{
    return getListState().measureString(text, option);
}

void UIWidgetListItemGState::getThemeBGColor(int themeID, Color& color) const
{
    getListState().getThemeBGColor(themeID, color);
}

void UIWidgetListItemGState::getThemeTextColor(int themeID, Color& color) const
{
    getListState().getThemeTextColor(themeID, color);
}

}
