/*
 * Holds one row of a list box, works out how much room it takes and paints it. The setters that
 * take a Paint go through change(), which stores the new value and hands the list the extent from
 * before it. measureSize() and draw() add up the same distances, so a change to one needs the same
 * change in the other.
 */
#include "framework/controls/lists/list_box_item.h"

#include "framework/controls/lists/list_box.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/system_port.h"

namespace Zalmo {

CListBoxItem::CListBoxItem(CListBox& list, ListBoxRow row)
    : CCellSheetItem(list)
    , m_row(std::move(row))
{
    m_row.title.localize();
    if (isSeparator())
        m_row.flags |= ListBoxRow::kDisabled;
}

CListBox& CListBoxItem::getList() const
{
    return static_cast<CListBox&>(getSheet());
}

template <class Value> void CListBoxItem::change(Value& member, Value value, Paint paint)
{
    // Has to be taken before the assignment, since getExtent() reads the picture out of m_row and
    // the list could not ask for the old extent afterwards.
    const CPoint before = getExtent();
    member = std::move(value);
    invalidateSize();
    getList().itemChanged(*this, before, paint);
}

void CListBoxItem::setTitle(const CStr& title, Paint paint)
{
    change(m_row.title, CStr(title).localize(), paint);
}

void CListBoxItem::setPicture(const CPicture& picture, Paint paint)
{
    change(m_row.picture, picture, paint);
}

void CListBoxItem::setIconWidth(int32_t width, Paint paint)
{
    change(m_row.iconWidth, width, paint);
}

void CListBoxItem::setIndent(int32_t indent, Paint paint)
{
    change(m_row.indent, indent, paint);
}

bool CListBoxItem::setEnabled(bool isEnabled)
{
    const bool before = this->isEnabled();
    // Touches the one bit, so a separator stays a separator. draw() tests isSeparator() as well,
    // so clearing kDisabled does not make a line look usable.
    m_row.flags = isEnabled ? m_row.flags & ~ListBoxRow::kDisabled : m_row.flags | ListBoxRow::kDisabled;
    return before;
}

CPoint CListBoxItem::measureSize(CPoint)
{
    const int32_t height = getList().getDefaultItemHeight();
    if (isSeparator())
        return { 0, height };
    const int32_t picture = hasPicture() ? 2 + getIconWidth() : 0;
    const int32_t title = m_row.title.isEmpty() ? 0 : getList().getTextWidth(m_row.title) + 2;
    // With an indent of 10, a picture 16 wide and a title 50 wide this is 10 + 18 + 52 + 2 = 82.
    return { m_row.indent + picture + title + 2, height };
}

void CListBoxItem::draw(const CellPaint& cell)
{
    CListBox& list = getList();
    const CRect& rect = cell.rect;
    CDrawTools& tools = *CDrawTools::instance(true);
    const bool isActive = list.isReachable();
    const bool isUsable = list.isEnabled() && isEnabled() && !isSeparator();
    // A selected row in a list that is not reachable gets the ordinary ground.
    const bool isHighlighted = isUsable && isActive && isSelected();
    if (isHighlighted)
        cell.port.fillRect(rect, tools.getBrush(kBrush_Light));
    else
        list.eraseCell(cell);

    const int32_t middle = rect.top + heightOf(rect) / 2;
    if (isSeparator()) {
        cell.port.fillRect({ rect.left, middle, rect.right, middle + 1 }, tools.getBrush(kBrush_DimFrame));
        return cell.finish();
    }
    // With an indent of 10 and a picture 16 wide, the picture begins at 12 and the title at 30.
    int32_t x = rect.left + m_row.indent;
    if (hasPicture()) {
        const CPictureImage& image = m_row.picture.getImageFor(
            { .isEnabled = isUsable, .isActive = isActive, .isPressed = isHighlighted });
        cell.port.drawPictureImage(image, { .point = { x + 2, middle }, .y = 0.5 });
        x += 2 + getIconWidth();
    }
    if (!m_row.title.isEmpty()) {
        CFont font = list.getFont();
        font.setTextColor(isHighlighted ? tools.getColor(kColor_ContentText)
                                        : list.getOwnColors().text.value_or(tools.getColor(kColor_Text)));
        cell.port.drawText(m_row.title, { x + 2, middle }, font, HorizontalAlignment::Left,
            TextAnchor::CellMiddle, isUsable && isActive ? 0u : kTextDisabled);
    }
    cell.finish();
}

}
