#include "framework/panes/tabs/tab_menu_button.h"

#include "framework/core/values/rect_math.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/system_port.h"
#include "framework/views/menus/menu_opener.h"

namespace Zalmo {

void TabMenuButton::setState(uint32_t state, const CRect& place)
{
    if (std::exchange(m_state, state) != state && m_owner.isVisible())
        m_owner.redrawRegion(CRegion(place), Paint::Now);
}

void TabMenuButton::setRollover(bool isOver, const CRect& place)
{
    setState(isOver ? m_state | kRollover : m_state & ~kRollover, place);
}

InterfaceState TabMenuButton::getLook() const
{
    return { .isEnabled = m_owner.isEnabled(),
        .isActive = m_owner.isReachable(),
        .isPressed = (m_state & kPressed) != 0,
        .isRollover = (m_state & kRollover) != 0 };
}

void TabMenuButton::openMenu(const CMouseEvent& event, const CRect& place, CMenu& menu, CMessenger& receiver)
{
    CMessenger* target = receiver.isInTargetChain() ? CMessenger::getCurrentTarget() : &receiver;
    openMenuFor(m_owner, target, &menu, event, { { place.left + 1, place.bottom } },
        // The mouse may be anywhere afterwards.
        [&](bool isOpen) { setState(isOpen ? m_state | kPressed : 0, place); });
}

void TabMenuButton::draw(CSystemPort& port, const CRect& place, const CBrush& ground) const
{
    CDrawTools& tools = *CDrawTools::instance(true);
    const CPoint corner { place.left - 19, place.top + 3 };
    port.drawPictureMask(tools.getPicture(kPicture_Tb2FlyoutShapeFill).getNormalImage(),
        PictureAnchor { corner }, ground, CSystemPort::Covered::Inside);
    port.drawPictureImage(
        tools.getPicture(kPicture_Tb2FlyoutShape).getNormalImage(), PictureAnchor { corner });
    port.drawPictureImage(tools.getPicture(kPicture_Tb2OptionFlyout).getImageFor(getLook()),
        PictureAnchor { movedPoint(corner, 22, 2) });
}

}
