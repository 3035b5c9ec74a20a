/*
 * Keeps the content of one combo box choice and paints it, in the closed box or in a row of the
 * open list. The constructor brings the content into its kept form through Content::settle();
 * after that, the setters for visible properties store the new value first and then tell the box
 * through changed(), passing on when to paint. Painting ends in the static drawContent(), which
 * needs no item, just a Content and a Place. A Place with a list makes it a row, and then the
 * state of that list counts instead of the owner's.
 */
#include "framework/controls/lists/combo_item.h"

#include "framework/controls/lists/combo_box.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/system_port.h"

namespace Zalmo {

CComboItem::CComboItem(CComboBox& owner, Content content)
    : m_owner(owner)
    , m_content(std::move(content))
{
    m_content.settle();
}

void CComboItem::Content::settle()
{
    title.localize();
    // A separator starts out disabled whatever the caller asked for. setEnabled() can still set
    // the flag later, so isSelectable() and drawContent() test isSeparator as well.
    isEnabled &= !isSeparator;
    if (pictureWidth < 1)
        pictureWidth = picture.getSize().x;
}

void CComboItem::changed(Paint paint)
{
    m_owner.itemChanged(*this, paint);
}

void CComboItem::setTitle(const CStr& title, Paint paint)
{
    // The argument is const, so a copy is localized, which keeps the stored title in the same form
    // as settle() leaves it.
    m_content.title = CStr(title).localize();
    changed(paint);
}

void CComboItem::setEnabled(bool isEnabled, Paint paint)
{
    m_content.isEnabled = isEnabled;
    changed(paint);
}

void CComboItem::setPicture(const CPicture& picture, Paint paint)
{
    m_content.picture = picture;
    changed(paint);
}

void CComboItem::setPictureWidth(int32_t width, Paint paint)
{
    m_content.pictureWidth = width;
    changed(paint);
}

void CComboItem::setIndent(int32_t indent, Paint paint)
{
    m_content.indent = indent;
    changed(paint);
}

int32_t CComboItem::getWidth(CSystemPort& port, const CFont& font) const
{
    return CComboBox::kExtraWidth + port.getTextWidth(m_content.title, font) + CComboBox::kScrollBarWidth
        + m_content.pictureWidth;
}

const CView& CComboItem::getOwner() const
{
    return m_owner;
}

const CFont& CComboItem::getFont() const
{
    return m_owner.getFont();
}

CBrush CComboItem::listBackground()
{
    CDrawTools& tools = *CDrawTools::instance(true);
    return isInterfaceDark() ? CBrush(tools.getColor(kColor_Button)) : tools.getBrush(kBrush_White);
}

void CComboItem::drawContent(
    const Content& content, const Place& place, const CView& owner, const CFont& ownerFont)
{
    CDrawTools& tools = *CDrawTools::instance(true);
    const CView& view = place.list ? *place.list : owner;
    // Enabled decides how the picture looks; usable, which also needs a reachable view, decides on
    // the highlight and the text color.
    const bool isEnabled = view.isEnabled() && content.isEnabled && !content.isSeparator;
    const bool isUsable = isEnabled && view.isReachable();
    const bool isHighlighted = isUsable && place.isHighlighted;
    const CRect& rect = place.rect;
    // The highlight wins over hovering, and hovering over the plain background. The whole rect is
    // filled, so nothing of an earlier state shines through.
    place.port.fillRect(rect,
        isHighlighted         ? tools.getBrush(kBrush_Selection)
            : place.isHovered ? CBrush(tools.getColor(isInterfaceDark() ? kColor_Light : kColor_HoveredItem))
                              : place.background);

    // For a rect from 20 to 38 the middle is 29, and a separator is the one pixel row from 29 to
    // 30.
    const int32_t middle = rect.top + heightOf(rect) / 2;
    if (content.isSeparator)
        return place.port.fillRect(
            { rect.left, middle, rect.right, middle + 1 }, tools.getBrush(kBrush_DimFrame));

    // With rect.left 10, an indent of 8 and a picture width of 16, a row has its picture at 20 and
    // its title at 38. In the box the indent is left out.
    int32_t left = rect.left + (place.list ? content.indent : 0);
    if ((place.list || place.showsPicture) && content.pictureWidth > 0) {
        const InterfaceState state {
            .isEnabled = isEnabled, .isActive = view.isReachable(), .isPressed = isHighlighted
        };
        place.port.drawPictureImage(
            content.picture.getImageFor(state), { .point = { left + 2, middle }, .y = 0.5 });
        left += 2 + content.pictureWidth;
    }
    if (content.title.isEmpty())
        return;
    CFont font = ownerFont;
    // A color given in the Place wins even over that of highlighted text. An unusable item keeps
    // the color of the owner's font and is drawn with kTextDisabled instead.
    if (isUsable)
        font.setTextColor(place.textColor          ? *place.textColor
                : place.list && isHighlighted      ? tools.getColor(kColor_SelectedText)
                : place.list && !isInterfaceDark() ? kBlack
                                                   : tools.getColor(kColor_ContentText));
    left += 2;
    // Truncation works on a copy, so the item keeps its whole title for the next, perhaps wider,
    // place.
    CStr title = content.title;
    place.port.truncateText(title, font, rect.right - left, Truncation::End);
    place.port.drawText(title, { left, middle }, font, HorizontalAlignment::Left, TextAnchor::CellMiddle,
        isUsable ? uint32_t { 0 } : kTextDisabled);
}

}
