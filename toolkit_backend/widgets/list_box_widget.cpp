/*
 * Runs a list box inside a scroller for a script's list element. A row has the same index as its
 * item's element, and findRow() leads from an item to its row; where it finds none, getters return
 * an empty or false value and setters do nothing. Selections made by the script are applied with
 * kQuietly, while the user's clicks and changes come in through handleValue(). Changes to rows ask
 * for Paint::Later.
 */
#include "toolkit_backend/widgets/list_box_widget.h"

#include "framework/controls/lists/list_box.h"
#include "framework/controls/scrolling/scroller.h"
#include "framework/drawing/draw_tools.h"
#include "toolkit/elements/controls/list_elements.h"
#include "toolkit/elements/controls/list_item_element.h"
#include "toolkit_backend/conversions.h"
#include "toolkit_backend/graphics/zalmo_image.h"
#include "toolkit_backend/widgets/widget_control.h"
#include <algorithm>

namespace Vantix {

using namespace Zalmo;

namespace {

// The frame around a list shows whether the list has the keyboard.
class ListFrame : public CScroller
{
public:
    using CScroller::CScroller;

    void draw(const CPaintRecord& record) override
    {
        CScroller::draw(record);
        // The list's state is read at each drawing and not stored, so a change of focus needs no
        // more than a redraw of the frame.
        const CScrollPane* list = getContentPane();
        if (list && list->isActive() && list->isTarget())
            record.port.fillFrame(getContentRect(), { 1, 1, 1, 1 },
                CBrush(CDrawTools::instance(true)->getColor(kColor_ButtonFocused)));
    }
};

class CVNListBox : public PressedControl<CListBox>
{
public:
    using PressedControl::PressedControl;

    OwnColors getOwnColors() const override { return getWidgetColors(); }
    void onTargetChainHook1() override
    {
        redrawFrame();
        PressedControl::onTargetChainHook1();
    }
    void onResignedTarget() override
    {
        redrawFrame();
        PressedControl::onResignedTarget();
    }

private:
    void redrawFrame() const
    {
        // The ring belongs to the parent's drawing, so redrawing the list alone would leave it out
        // of date.
        if (CView* frame = getParent())
            frame->invalidate();
    }
};

class ZalmoCListBoxItem : public CListBoxItem
{
public:
    using CListBoxItem::CListBoxItem;

    bool isSelectable() const override { return isEnabled(); }
    void mouseDown(const CMouseEvent& event, const CellPlace& place) override
    {
        // Clicks on a disabled row end here; the base class never gets to select it.
        if (isSelectable())
            CListBoxItem::mouseDown(event, place);
    }
    bool multiClick(const CMouseEvent&, uint32_t count, const CellPlace&) override
    {
        CCellSheet& list = getSheet();
        // Only a count of exactly two is passed on. The message carries the list's own ID, without
        // which ZalmoListBoxWidget::handleValue() would not take it for a double click.
        return count == 2
            && list.passValue(CValueMessage(&list, list.getID(), ZalmoListBoxWidget::kDoubleClick));
    }
};

}

ZalmoListBoxWidget::ZalmoListBoxWidget(ElementBase& element)
    : ZalmoListWidget(element, "Vantix/ObjIDs/ListBox")
{
    constexpr CRect kFirstFrame { 0, 0, 100, 100 };
    auto& scroller = *new ListFrame(getParentView(),
        { .frame = kFirstFrame, .options = kView_Target, .id = CObjID("Vantix/ObjIDs/ListBoxScroller") },
        { .attributes =
                kScroller_XBar | kScroller_YBar | kScroller_WellFrame | kScroller_AutoHideScrollBars });
    // Only the difference between outer and inner size is kept, for getFrameSize(). If the
    // interior of the 100 by 100 frame came to 82 by 84, m_around would be 18 by 16.
    const CRect interior = scroller.getInteriorRect(kInterior_ScrollerPane);
    m_around = { widthOf(kFirstFrame) - widthOf(interior), heightOf(kFirstFrame) - heightOf(interior) };

    const ViewParameters parameters { .frame = interior,
        .options = kFocusable,
        .binding = kBind_Sizeable | kBind_Scrollable | kBind_LimitTopLeft,
        .id = getObjectID() };
    // Read once, when the control is made. In a constructor this virtual call reaches the version
    // of this class, not one from a derived class.
    const uint32_t several = allowsSeveralItems() ? kListBox_MultiSelect : kListBox_NoOptions;
    const ListBoxLook look { .options = kListBox_DeselectOutside | several, .font = getFrameworkFont() };
    setControl(scroller, *new CVNListBox(*this, scroller, parameters, look));
}

CListBox& ZalmoListBoxWidget::list() const
{
    return controlAs<CListBox>();
}

void ZalmoListBoxWidget::fontChanged(const CFont& font)
{
    list().setFont(font);
}

Size ZalmoListBoxWidget::getFrameSize(Size content)
{
    return clampToHalfScreen({ content.width + m_around.width, content.height + m_around.height });
}

bool ZalmoListBoxWidget::handleValue(const CValueMessage& message)
{
    // Changes of the selection are the base class's business. Whatever else carries this ID is a
    // click, and only kDoubleClick is told as "onDoubleClick".
    if (message.id() != getObjectID() || isChange(message))
        return ZalmoListWidget::handleValue(message);
    uiElementNotifyEvent(message.value() == kDoubleClick ? "onDoubleClick" : "onClick");
    return true;
}

// The selection.

bool ZalmoListBoxWidget::allowsSeveralItems() const
{
    return getElement().getStyle() & ListBoxElement::kSelectsSeveral;
}

ZalmoListBoxWidget::Items ZalmoListBoxWidget::getSelectedItems() const
{
    const std::vector<ElementBase*>& children = getElement().getChildren();
    // The row of an item that is being added is there before the item.
    if (list().getItemCount() != static_cast<int32_t>(children.size()))
        return ZalmoListWidget::getSelectedItems();
    Items selected;
    // Rows serve as indices into children, which is why the counts had to agree: with 4 rows and 3
    // children, index 3 would be out of range. Separators drop out because itemGetSelected() is
    // false for them.
    for (const int32_t index : list().getSelectedCells())
        if (auto* item = elementAs<ListItemElement>(children[static_cast<std::size_t>(index)]);
            item && itemGetSelected(*item))
            selected.push_back(item);
    return selected;
}

bool ZalmoListBoxWidget::setSelectedItems(const Items& items)
{
    std::vector<int32_t> cells;
    // Items without a row are skipped. In a list with single selection the first item that has a
    // row wins, and later ones are ignored.
    for (const ListItemElement* item : items)
        if (const int index = indexOf(*item); index >= 0 && (cells.empty() || allowsSeveralItems()))
            cells.push_back(index);
    // The anchor must be taken before the sorting, as it is the last item in the caller's order.
    // Items at 4, 1, 4 give anchor 4 and then cells 1, 4. An empty selection sets the anchor to
    // -1.
    list().setAnchor(cells.empty() ? -1 : cells.back());
    std::ranges::sort(cells);
    // Works only on sorted cells, because unique() finds just those duplicates that stand next to
    // each other.
    cells.erase(std::ranges::unique(cells).begin(), cells.end());
    if (!list().selectCells(std::move(cells), CCellSheet::kQuietly))
        return false;
    if (!items.empty())
        list().revealCell(indexOf(*items.front()));
    return true;
}

bool ZalmoListBoxWidget::deselectItem(ListItemElement& item)
{
    std::vector<int32_t> cells = list().getSelectedCells();
    // If the item was not selected, nothing is erased, selectCells() is not called and the result
    // is false.
    return std::erase(cells, indexOf(item)) > 0 && list().selectCells(std::move(cells), CCellSheet::kQuietly);
}

void ZalmoListBoxWidget::revealItem(const UIWidget& itemWidget)
{
    list().revealCell(itemWidget.getListItemInterface().getIndex());
}

// Items.

Size ZalmoListBoxWidget::getItemSize() const
{
    const CPoint size = list().getCellSize();
    return { size.x, size.y };
}

void ZalmoListBoxWidget::setItemSize(Size size)
{
    list().setCellSize({ size.width, size.height });
}

void ZalmoListBoxWidget::itemAdded(UIWidget& itemWidget, int index)
{
    const ListBoxRow row { .flags = isSeparator(itemWidget) ? ListBoxRow::kSeparator : ListBoxRow::kNormal };
    // Inserting and removing count from 1, while getItem(), revealCell() and the selection count
    // from 0. The item at index 0 therefore goes in as 1, and itemRemoved() adds one in the same
    // way.
    list().insertItem(std::make_unique<ZalmoCListBoxItem>(list(), row), index + 1, Paint::Later);
}

void ZalmoListBoxWidget::itemRemoved(UIWidget& itemWidget, Row row)
{
    // The list is touched only while this widget is still valid; during its teardown the row is
    // left alone.
    if (row == Row::Remove && isValid())
        list().removeItem(itemWidget.getListItemInterface().getIndex() + 1, Paint::Later);
}

CListBoxItem* ZalmoListBoxWidget::findRow(const ListItemElement& item) const
{
    CListBoxItem* row = list().getItem(indexOf(item));
    return row && !row->isSeparator() ? row : nullptr;
}

Size ZalmoListBoxWidget::itemGetPreferredSize(ListItemElement& item) const
{
    constexpr int kAroundText = 6;
    constexpr int kBetweenRows = 2;
    const CListBoxItem* row = findRow(item);
    const VxCore::Point text = getGState().measureString(row ? toVxString(row->getTitle()) : String(), false);
    const CPoint picture = row ? row->getPicture().getSize() : CPoint();
    // The margin is added only when there is text. Text of 40.2 by 13 beside a picture of 16 by 16
    // gives 62.2 by 18, and adding 0.5 before the cast rounds this to 62 by 18.
    const double width = text.x > 0 ? text.x + kAroundText : 0;
    const double height = std::max<double>(text.y, picture.y);
    return { static_cast<int>(width + picture.x + 0.5), static_cast<int>(height + kBetweenRows + 0.5) };
}

String ZalmoListBoxWidget::itemGetText(ListItemElement& item)
{
    const CListBoxItem* row = findRow(item);
    return row ? toVxString(row->getTitle()) : String();
}

void ZalmoListBoxWidget::itemSetText(ListItemElement& item, const String& text)
{
    if (CListBoxItem* row = findRow(item))
        row->setTitle(toFrameworkString(text), Paint::Later);
}

void ZalmoListBoxWidget::itemSetImage(ListItemElement& item, const UIImage& image)
{
    const CPicture& picture = ZalmoUIImage::pictureOf(image);
    CListBoxItem* row = findRow(item);
    if (!row)
        return;
    row->setIconWidth(picture.getSize().x, Paint::Later);
    row->setPicture(picture, Paint::Later);
}

bool ZalmoListBoxWidget::itemGetEnabled(ListItemElement& item) const
{
    const CListBoxItem* row = findRow(item);
    return row && row->isEnabled();
}

void ZalmoListBoxWidget::itemSetEnabled(ListItemElement& item, bool isEnabled)
{
    CListBoxItem* row = findRow(item);
    if (!row)
        return;
    row->setEnabled(isEnabled);
    // Unlike setTitle() and setPicture(), setEnabled() is given no paint argument, so the redraw
    // is requested separately.
    row->invalidate(Paint::Later);
}

bool ZalmoListBoxWidget::itemGetSelected(ListItemElement& item) const
{
    const CListBoxItem* row = findRow(item);
    return row && row->isSelected();
}

}
