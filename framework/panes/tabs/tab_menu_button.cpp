#include "framework/panes/tabs/tab_menu_button.h"

#include "framework/core/values/rect_math.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/system_port.h"
#include "framework/views/menus/menu.h"

namespace Zalmo {

// While the menu is open. The mouse may be anywhere afterwards, and the button may be gone.
class TabMenuButton::PressedLook
{
public:
    PressedLook(TabMenuButton& button, const CRect& place)
        : m_button(button)
        , m_place(place)
        , m_owner(button.m_owner)
        , m_before(button.m_state)
    {
        m_button.setState(m_before | kPressed, m_place);
    }
    PressedLook(const PressedLook&) = delete;
    PressedLook& operator=(const PressedLook&) = delete;
    ~PressedLook()
    {
        if (m_owner)
            m_button.setState(m_before & ~kRollover, m_place);
    }

private:
    TabMenuButton& m_button;
    CRect m_place;
    AliveGuard<CView> m_owner;
    uint32_t m_before;
};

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
        .isActive = m_owner.isActive(),
        .isPressed = (m_state & kPressed) != 0,
        .isRollover = (m_state & kRollover) != 0 };
}

void TabMenuButton::openMenu(const CMouseEvent& event, const CRect& place, CMenu& menu, CMessenger& receiver)
{
    // The press that closed the menu does not open it again.
    if (menu.closedSince(event.time))
        return;
    CMouseEvent opening = event;
    opening.position = m_owner.localToScreen(CPoint(place.left + 1, place.bottom));
    const PressedLook look(*this, place);
    menu.popUp(receiver.isInTargetChain() ? CMessenger::getCurrentTarget() : &receiver, opening, 0, 0);
}

void TabMenuButton::draw(CSystemPort& port, const CRect& place) const
{
    CDrawTools& tools = *CDrawTools::instance(true);
    const CPoint ground { place.left - 19, place.top + 3 };
    port.drawPictureMask(tools.getPicture(kPicture_Tb2FlyoutShapeFill).getNormalImage(),
        PictureAnchor { ground }, tools.getBrush(kBrush_FrontTab), CSystemPort::Covered::Inside);
    port.drawPictureImage(
        tools.getPicture(kPicture_Tb2FlyoutShape).getNormalImage(), PictureAnchor { ground });
    port.drawPictureImage(tools.getPicture(kPicture_Tb2OptionFlyout).getImageFor(getLook()),
        PictureAnchor { movedPoint(ground, 22, 2) });
}

}
