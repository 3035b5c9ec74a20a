#include "framework/controls/buttons/icon_button_drop_down.h"

#include "framework/core/values/rect_math.h"
#include "framework/drawing/draw_tools.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CIconButtonDropDown> builder("CIconButtonDropDown");

constexpr int32_t kArrowWidth = 12;

// While the menu is open. The mouse may be anywhere afterwards.
class PressedLook
{
public:
    explicit PressedLook(CCustomButton& button)
        : m_button(button)
        , m_before(button.getDrawState())
    {
        button.setDrawState(button.getValue(), m_before | CCustomButton::kPressed, Paint::Now);
    }
    PressedLook(const PressedLook&) = delete;
    PressedLook& operator=(const PressedLook&) = delete;
    ~PressedLook()
    {
        if (CCustomButton* button = m_button.get())
            button->setDrawState(button->getValue(), m_before & ~CCustomButton::kRollover, Paint::Now);
    }

private:
    AliveGuard<CCustomButton> m_button;
    uint32_t m_before;
};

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
    if (m_arrow.getSize().x != 0)
        return choosePicture(m_arrow, m_darkArrow);
    return CDrawTools::instance(true)->getPicture(isWide ? kPicture_PopupDnArrowMd : kPicture_PopupDnArrowLg);
}

void CIconButtonDropDown::drawButton(const CPaintRecord& record, const CRect& rect)
{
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
    CMenu* menu = m_menu.get();
    // The press that closed the menu does not open it again.
    if (!menu || !isActive() || !isEnabled() || menu->closedSince(event.time))
        return;
    const Anchor anchor = m_position.anchorIn(getContentRect());
    CMouseEvent opening = event;
    opening.position = localToScreen(anchor.point);
    const PressedLook look(*this);
    menu->popUp(this, opening, anchor.fx, anchor.fy);
}

}
