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

enum class CButtonGraphic::Face : uint8_t {
    Nothing,
    Background, // of what the button lies on
    Flat,
    Raised,
    Pressed,
    Disabled,
    RaisedOnFlat,
    PressedOnFlat,
    DisabledOnFlat,
    Chevron,
};

struct CButtonGraphic::Look
{
    using enum Face;

    static const Look kPlain;
    static const Look kBevel;
    static const Look kDisclosure;
    static const Look kTool;
    static const Look kEmpty;

    CRect insets;
    CPoint contentSize;
    bool needsBackdrop;
    // Pressed, it moves the content a little.
    bool movesContent;
    Face defaultFace;
    // For off, on and mixed.
    Face normal[3];
    Face pressed[3];
    Face rollover[3];
    // Also when it is disabled.
    Face inactive[3];
};

const CButtonGraphic::Look CButtonGraphic::Look::kPlain {
    .insets = { 2, 2, 2, 3 },
    .contentSize = { 22, 18 },
    .needsBackdrop = false,
    .movesContent = false,
    .defaultFace = Raised,
    .normal = { Background, Pressed, Pressed },
    .pressed = { Pressed, Pressed, Pressed },
    .rollover = { Background, Pressed, Pressed },
    .inactive = { Background, Disabled, Disabled },
};
const CButtonGraphic::Look CButtonGraphic::Look::kBevel {
    .insets = { 2, 2, 2, 2 },
    .contentSize = { 23, 19 },
    .needsBackdrop = false,
    .movesContent = false,
    .defaultFace = Raised,
    .normal = { RaisedOnFlat, PressedOnFlat, RaisedOnFlat },
    .pressed = { PressedOnFlat, RaisedOnFlat, RaisedOnFlat },
    .rollover = { RaisedOnFlat, RaisedOnFlat, RaisedOnFlat },
    .inactive = { RaisedOnFlat, DisabledOnFlat, DisabledOnFlat },
};
const CButtonGraphic::Look CButtonGraphic::Look::kDisclosure {
    .insets = { 1, 1, 1, 1 },
    .contentSize = { 15, 14 },
    .needsBackdrop = true,
    .movesContent = false,
    .defaultFace = Raised,
    .normal = { Chevron, Chevron, Chevron },
    .pressed = { Chevron, Chevron, Chevron },
    .rollover = { Chevron, Chevron, Chevron },
    .inactive = { Chevron, Chevron, Chevron },
};
const CButtonGraphic::Look CButtonGraphic::Look::kTool {
    .insets = { 2, 2, 2, 2 },
    .contentSize = { 23, 19 },
    .needsBackdrop = false,
    .movesContent = true,
    .defaultFace = Flat,
    .normal = { Flat, Pressed, Pressed },
    .pressed = { Pressed, Pressed, Pressed },
    .rollover = { Raised, Pressed, Pressed },
    .inactive = { Flat, Disabled, Disabled },
};
const CButtonGraphic::Look CButtonGraphic::Look::kEmpty {
    .insets = { 2, 2, 2, 2 },
    .contentSize = { 22, 18 },
    .needsBackdrop = true,
    .movesContent = false,
    .defaultFace = Nothing,
    .normal = {},
    .pressed = {},
    .rollover = {},
    .inactive = {},
};

CButtonGraphic::CButtonGraphic()
    : CButtonGraphic(Look::kPlain)
{
}
CBevelButtonGraphic::CBevelButtonGraphic()
    : CButtonGraphic(Look::kBevel)
{
}
CDisclosureButtonGraphic::CDisclosureButtonGraphic()
    : CButtonGraphic(Look::kDisclosure)
{
}
CToolButtonGraphic::CToolButtonGraphic()
    : CButtonGraphic(Look::kTool)
{
}
CEmptyButtonGraphic::CEmptyButtonGraphic()
    : CButtonGraphic(Look::kEmpty)
{
}

namespace {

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

void CButtonGraphic::registerStyle(const CStr& className, Factory factory)
{
    styles().try_emplace(className.utf8(), factory);
}

void CButtonGraphic::unregisterStyle(const CStr& className)
{
    styles().erase(className.utf8());
}

std::unique_ptr<CButtonGraphic> CButtonGraphic::createByClassName(const CStr& className)
{
    const auto found = styles().find(className.utf8());
    return found == styles().end() ? make<CButtonGraphic>() : found->second();
}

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

void CButtonGraphic::setState(InterfaceState state, bool isDefault)
{
    m_state = pictureStateIndex(state);
    m_isDefault = isDefault && state.isEnabled && state.isActive;
}

CRect CButtonGraphic::getContentRect() const
{
    const int32_t shift = m_look.movesContent && m_state == PictureState::Pressed ? 1 : 0;
    return movedRect(shrunkRect(m_rect, m_look.insets), shift, shift);
}

CRect CButtonGraphic::getInsets() const
{
    return m_look.insets;
}

CPoint CButtonGraphic::getContentSize() const
{
    return m_look.contentSize;
}

CPoint CButtonGraphic::getPreferredSize() const
{
    const CRect& insets = m_look.insets;
    const CPoint content = m_look.contentSize;
    return { content.x + insets.left + insets.right, content.y + insets.top + insets.bottom };
}

bool CButtonGraphic::needsBackdrop() const
{
    return m_look.needsBackdrop;
}

void CButtonGraphic::draw(CSystemPort& port)
{
    if (m_isDefault && m_state == PictureState::Normal)
        return drawFace(port, m_look.defaultFace);
    // A description of a layout can give any number.
    const std::size_t value = m_value <= kNeutral ? m_value : kOff;
    switch (m_state) {
    case PictureState::Normal:
        return drawFace(port, m_look.normal[value]);
    case PictureState::Pressed:
        return drawFace(port, m_look.pressed[value]);
    case PictureState::Rollover:
        return drawFace(port, m_look.rollover[value]);
    case PictureState::Inactive:
    case PictureState::Disabled:
    case PictureState::DisabledInactive:
        return drawFace(port, m_look.inactive[value]);
    }
}

void CButtonGraphic::drawFace(CSystemPort& port, Face face)
{
    CDrawTools& tools = *CDrawTools::instance(true);
    const bool isOnFlat =
        face == Face::RaisedOnFlat || face == Face::PressedOnFlat || face == Face::DisabledOnFlat;
    if (isOnFlat && !dynamic_cast<CWindowPort*>(&port))
        return;
    if (isOnFlat || face == Face::Flat)
        port.fillRect(m_rect, tools.getBrush(kBrush_Window));
    if (face == Face::Background || face == Face::Chevron)
        port.fillRect(m_rect, m_owner ? m_owner->getLookBackground() : tools.getBrush(kBrush_Face));

    switch (face) {
    case Face::Nothing:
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
    case Face::Chevron:
        return drawChevron(port);
    }
}

void CButtonGraphic::drawBody(CSystemPort& port, WidgetState state)
{
    state.isFocused = m_isDefault;
    const CBrush background =
        m_owner ? m_owner->getLookBackground() : CDrawTools::instance(true)->getBrush(kBrush_Face);
    CWidgetSkin skin(port, m_owner ? m_owner->getLookArea() : m_rect, &background);
    skin.paintButtonBody(m_rect, state);
}

void CButtonGraphic::drawChevron(CSystemPort& port)
{
    const CPicture& chevron = CDrawTools::instance(true)->getPicture(
        m_value == kOff ? kPicture_DiscloseChevronDown : kPicture_DiscloseChevronUp);
    port.drawPictureImage(chevron.getStateImage(m_state), m_rect);
}

}
