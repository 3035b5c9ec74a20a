/*
 * Creates button looks by class name or style number and paints them. A button sets rectangle,
 * value and state on its look, then calls draw, which picks one virtual drawing by state and
 * value; the drawings of the base class come down to drawFace, which fills the ground and leaves
 * body or chevron to a helper. Colours and the area to paint in come from the owner if there is
 * one, and otherwise from the shared tools and the look's own rectangle.
 */
#include "framework/drawing/button_graphic.h"

#include "framework/core/lasting.h"
#include "framework/core/text/string.h"
#include "framework/core/values/rect_math.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/screen_port.h"
#include "framework/drawing/widget_skin.h"
#include <map>
#include <string>

namespace Zalmo {

namespace {

// One plain function for each look, so that its address can serve as a Factory in the table.
template <class Graphic> std::unique_ptr<CButtonGraphic> make()
{
    return std::make_unique<Graphic>();
}

using Styles = std::map<std::string, CButtonGraphic::Factory>;

Styles& styles()
{
    return lasting<[] {
        return Styles {
            { "CButtonGraphic", make<CButtonGraphic> },
            { "CBevelButtonGraphic", make<CBevelButtonGraphic> },
            { "CDisclosureButtonGraphic", make<CDisclosureButtonGraphic> },
            { "CToolButtonGraphic", make<CToolButtonGraphic> },
            { "CEmptyButtonGraphic", make<CEmptyButtonGraphic> },
        };
    }>();
}

}

// The built-in names are in the same table, so registering one of them changes nothing unless it
// was unregistered before.
void CButtonGraphic::registerStyle(const CStr& className, Factory factory)
{
    styles().try_emplace(className.utf8(), factory);
}

// Later requests for the name then get the plain look.
void CButtonGraphic::unregisterStyle(const CStr& className)
{
    styles().erase(className.utf8());
}

std::unique_ptr<CButtonGraphic> CButtonGraphic::createByClassName(const CStr& className)
{
    const auto found = styles().find(className.utf8());
    return found == styles().end() ? make<CButtonGraphic>() : found->second();
}

// Does not ask the table, so registered looks are not reached this way.
std::unique_ptr<CButtonGraphic> CButtonGraphic::createForStyle(int32_t buttonStyle)
{
    switch (buttonStyle) {
    case kButtonStyle_Bevel:
        return make<CBevelButtonGraphic>();
    case kButtonStyle_Disclosure:
        return make<CDisclosureButtonGraphic>();
    case kButtonStyle_Tool:
        return make<CToolButtonGraphic>();
    case kButtonStyle_None:
        return make<CEmptyButtonGraphic>();
    default:
        return make<CButtonGraphic>();
    }
}

// m_isDefault already includes enabled and active, so a default button in an inactive window is
// drawn like the others.
void CButtonGraphic::setState(InterfaceState state, bool isDefault)
{
    m_state = pictureStateIndex(state);
    m_isDefault = isDefault && state.isEnabled && state.isActive;
}

// Written out to leave m_owner alone: the look takes over another's appearance but stays with its
// own button. The copy constructor does copy the owner. A new member that belongs to the
// appearance has to be added here.
CButtonGraphic& CButtonGraphic::operator=(const CButtonGraphic& other)
{
    m_rect = other.m_rect;
    m_state = other.m_state;
    m_value = other.m_value;
    m_isDefault = other.m_isDefault;
    return *this;
}

CRect CButtonGraphic::getContentRect() const
{
    return shrunkRect(m_rect, getInsets());
}

CRect CToolButtonGraphic::getContentRect() const
{
    // Down and right by one pixel, so that the content seems to sink with the button.
    const int32_t shift = getState() == PictureState::Pressed ? 1 : 0;
    return movedRect(CButtonGraphic::getContentRect(), shift, shift);
}

// The insets are a CRect used as four widths, not as a place. The plain look needs 22 + 2 + 2 = 26
// across and 18 + 2 + 3 = 23 down.
int32_t CButtonGraphic::getMinimumWidth() const
{
    const CRect insets = getInsets();
    return getContentWidth() + insets.left + insets.right;
}

int32_t CButtonGraphic::getMinimumHeight() const
{
    const CRect insets = getInsets();
    return getContentHeight() + insets.top + insets.bottom;
}

// The pointers are to virtual functions, so an override in a derived look is the one called. The
// rows must follow the order of PictureState, and a new state needs a row of its own.
void CButtonGraphic::draw(CSystemPort& port)
{
    using Look = CButtonGraphic;
    // In the order of the states, each for off, on and mixed.
    static constexpr void (Look::*kDrawings[][3])(CSystemPort&) = {
        { &Look::drawNormalOff, &Look::drawNormalOn, &Look::drawNormalMixed },
        { &Look::drawPressedOff, &Look::drawPressedOn, &Look::drawPressedMixed },
        { &Look::drawRolloverOff, &Look::drawRolloverOn, &Look::drawRolloverMixed },
        { &Look::drawInactiveOff, &Look::drawInactiveOn, &Look::drawInactiveMixed },
        { &Look::drawDisabledOff, &Look::drawDisabledOn, &Look::drawDisabledMixed },
        { &Look::drawDisabledInactiveOff, &Look::drawDisabledInactiveOn, &Look::drawDisabledInactiveMixed },
    };
    // In other states a default button takes its ordinary drawing; drawBody still marks it as
    // focused.
    if (m_isDefault && m_state == PictureState::Normal)
        return drawDefault(port);
    // A description of a layout can give any number.
    const std::size_t value = m_value <= kNeutral ? m_value : kOff;
    // A value above kNeutral has become off by now, which keeps the index within the three
    // columns.
    const auto drawing = kDrawings[static_cast<std::size_t>(m_state)][value];
    (this->*drawing)(port);
}

void CButtonGraphic::drawFace(CSystemPort& port, Face face)
{
    CDrawTools& tools = *CDrawTools::instance(true);
    const bool isOnFlat =
        face == Face::RaisedOnFlat || face == Face::PressedOnFlat || face == Face::DisabledOnFlat;
    // Leaves before anything is filled, so on a port that is no window these faces leave no trace.
    if (isOnFlat && !dynamic_cast<CWindowPort*>(&port))
        return;
    if (isOnFlat || face == Face::Flat)
        port.fillRect(m_rect, tools.getBrush(kBrush_Window));
    if (face == Face::Background || face == Face::ChevronDown || face == Face::ChevronUp)
        port.fillRect(m_rect, m_owner ? m_owner->getLookBackground() : tools.getBrush(kBrush_Face));

    // Disabled is the pressed body without isEnabled, which suits its use for buttons that are on.
    switch (face) {
    case Face::Background:
    case Face::Flat:
        return;
    case Face::Raised:
    case Face::RaisedOnFlat:
        return drawBody(port, {});
    case Face::Pressed:
    case Face::PressedOnFlat:
        return drawBody(port, { .isPressed = true });
    case Face::Disabled:
    case Face::DisabledOnFlat:
        return drawBody(port, { .isPressed = true, .isEnabled = false });
    case Face::ChevronDown:
        return drawChevron(port, kPicture_DiscloseChevronDown);
    case Face::ChevronUp:
        return drawChevron(port, kPicture_DiscloseChevronUp);
    }
}

// The caller's isFocused is replaced by the default mark. The brush is a local declared before the
// skin, which gets its address, and so outlives it.
void CButtonGraphic::drawBody(CSystemPort& port, WidgetState state)
{
    state.isFocused = m_isDefault;
    const CBrush background =
        m_owner ? m_owner->getLookBackground() : CDrawTools::instance(true)->getBrush(kBrush_Face);
    CWidgetSkin skin(port, m_owner ? m_owner->getLookArea() : m_rect, &background);
    skin.paintButtonBody(m_rect, state);
}

// The picture for m_state is taken, so one Face can look different when pressed or disabled.
void CButtonGraphic::drawChevron(CSystemPort& port, PictureKind kind)
{
    const CPicture& chevron = CDrawTools::instance(true)->getPicture(kind);
    port.drawPictureImage(chevron.getStateImage(m_state), m_rect);
}

}
