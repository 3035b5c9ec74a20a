/*
 * Opens a menu from a pane and keeps the pressed and rollover looks that go with it. Mouse events
 * and the opener's callback both end in setState, and getPictureState turns the result into what a
 * picture needs. The flyout variant adds an arrow picture and a size that follows from its control
 * size.
 */
#include "framework/panes/popups/menu_popup.h"

#include "framework/core/values/rect_math.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/system_port.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include "framework/views/menus/menu_opener.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CMenuPopup> menuBuilder("CMenuPopup");
const CPaneBuilder<CFlyoutPopup> flyoutBuilder("CFlyoutPopup");

}

CMenuPopup::CMenuPopup(CView& parent, const CBuildContext& context)
    : CPane(parent, context)
    , m_position(PopupPosition::read(context))
{
}

void CMenuPopup::setMenu(CMenu* menu)
{
    if (menu == m_menu.get())
        return;
    m_menu = menu;
    // Having a menu or none changes the enabled look, so the pane is drawn again.
    redrawSelf(Paint::Later);
}

void CMenuPopup::setState(bool isPressed, bool isRollover, Paint paint)
{
    const bool wasPressed = std::exchange(m_isPressed, isPressed);
    const bool wasRollover = std::exchange(m_isRollover, isRollover);
    // Mouse moves arrive here again and again with the same state, so just a real change is drawn.
    if (wasPressed != isPressed || wasRollover != isRollover)
        redrawSelf(paint);
}

InterfaceState CMenuPopup::getPictureState() const
{
    return { .isEnabled = m_menu && isEnabled(),
        .isActive = isReachable(),
        .isPressed = m_isPressed,
        .isRollover = m_isRollover };
}

void CMenuPopup::primaryMouseDown(const CMouseEvent& event)
{
    // A press outside the pane's region opens nothing.
    if (getBoundsRegion().containsPoint(event.position.floorToPoint()))
        openMenu(event);
}

void CMenuPopup::openMenu(const CMouseEvent& event)
{
    openMenuFor(*this, this, m_menu.get(), event, m_position.anchorIn(getContentRect()),
        // The mouse may be anywhere afterwards.
        [this](bool isOpen) { setState(isOpen, isOpen && m_isRollover); });
}

// The arrow.

CFlyoutPopup::CFlyoutPopup(CView& parent, const CBuildContext& context)
    : CMenuPopup(parent, context)
    , m_controlSize(readControlSize(context, kControlSize_Normal))
{
}

void CFlyoutPopup::fillDefaults(CBuildContext& context)
{
    const CPoint size = sizeFor(readControlSize(context, kControlSize_Normal));
    context.attributes.setDefaultSize(size.x, size.y);
}

void CFlyoutPopup::draw(const CPaintRecord& record)
{
    paint(record);
    // A size other than small gets the larger arrow, the same split that sizeFor makes.
    const PictureKind kind =
        m_controlSize == kControlSize_Small ? kPicture_IconTabFlyout : kPicture_FENFlyout;
    record.port.drawPictureImage(CDrawTools::instance(true)->getPicture(kind).getImageFor(getPictureState()),
        PictureAnchor { originOf(getContentRect()) });
}

}
