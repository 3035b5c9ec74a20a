/*
 * Draws an arrow, with the icon beside it if there is room, and opens a menu on a mouse press. The
 * shape of the rectangle decides the layout at each drawing, so resizing is enough to switch it.
 * The menu is held through a guard and set from outside. While it is open, the pressed bit of the
 * draw state stays on.
 */
#include "framework/controls/buttons/icon_button_drop_down.h"

#include "framework/core/values/rect_math.h"
#include "framework/drawing/draw_tools.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include "framework/views/menus/menu_opener.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CIconButtonDropDown> builder("CIconButtonDropDown");

constexpr int32_t kArrowWidth = 12;

}

CIconButtonDropDown::CIconButtonDropDown(CView& parent, const ViewParameters& parameters, const Icon& icon,
    int32_t style, uint32_t kind, EButtonValue value)
    : CIconButton(parent, parameters, icon, style, kind, value)
{
}

CIconButtonDropDown::CIconButtonDropDown(CView& parent, const CBuildContext& context)
    : CIconButton(parent, context)
    , m_position(PopupPosition::read(context))
    , m_arrow(context.getPictureOr("arrow", {}))
    , m_darkArrow(context.getPictureOr("arrow_dbg", {}))
{
}

// The menu position keeps its default here, unlike in the constructor above; setMenuPosition() can
// change it.
CIconButtonDropDown::CIconButtonDropDown(CView& parent, const CBuildContext& context,
    const ViewParameters& parameters, const Icon& icon, int32_t style, uint32_t kind, EButtonValue value)
    : CIconButton(parent, context, parameters, icon, style, kind, value)
    , m_arrow(context.getPictureOr("arrow", {}))
    , m_darkArrow(context.getPictureOr("arrow_dbg", {}))
{
}

void CIconButtonDropDown::setMenu(CMenu* menu)
{
    if (menu == m_menu.get())
        return;
    m_menu = menu;
    redraw(Paint::Later);
}

const CPicture& CIconButtonDropDown::getArrow(bool isWide) const
{
    // The button's own arrow goes first, and its dark variant counts only if the normal one
    // exists. Otherwise the framework's stock arrow is taken, in a size that depends on the
    // layout.
    if (m_arrow.getSize().x != 0)
        return choosePicture(m_arrow, m_darkArrow);
    return CDrawTools::instance(true)->getPicture(isWide ? kPicture_PopupDnArrowMd : kPicture_PopupDnArrowLg);
}

void CIconButtonDropDown::drawButton(const CPaintRecord& record, const CRect& rect)
{
    // With 40 by 18 the arrow gets the right 12 and the icon the other 28. A square or tall button
    // shows the arrow alone, over the whole rectangle.
    const bool isWide = widthOf(rect) > heightOf(rect);
    CRect arrowPart = rect;
    if (isWide) {
        arrowPart.left = rect.right - kArrowWidth;
        CIconButton::drawButton(record, { rect.left, rect.top, arrowPart.left, rect.bottom });
    }
    drawPicture(record.port, getArrow(isWide), arrowPart);
}

void CIconButtonDropDown::primaryMouseDown(const CMouseEvent& event)
{
    // The base class is not called, so the press starts no tracking and sends no click of its own.
    openMenuFor(*this, this, m_menu.get(), event, m_position.anchorIn(getContentRect()), [this](bool isOpen) {
        // The mouse may be anywhere afterwards.
        const uint32_t state = getDrawState();
        // Closing clears rollover along with the press, 0x6 to 0x0; the next mouse move over the
        // button sets it again.
        setDrawState(getValue(), isOpen ? state | kPressed : state & ~(kPressed | kRollover), Paint::Now);
    });
}

}
