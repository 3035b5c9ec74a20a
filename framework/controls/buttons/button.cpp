/*
 * Implements a button whose appearance comes from an exchangeable look, made from a style or from
 * a description. Sizes, insets and drawing are taken from the look, and a fixed size of 16 by 16
 * stands in for the content when there is none. draw hands the button's state, value and rectangle
 * to the look before it is drawn, and handleKey turns the release of the space bar into a press.
 */
#include "framework/controls/buttons/button.h"

#include "framework/core/values/framework_ids.h"
#include "framework/core/values/rect_math.h"
#include "framework/drawing/system_port.h"
#include "framework/platform/keyboard_message.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include "standins/windows/input.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CButton> builder("CButton");

constexpr CPoint kSizeWithoutLook { 16, 16 };

}

CButton::CButton(
    CView& parent, const ViewParameters& parameters, int32_t style, uint32_t kind, EButtonValue value)
    : CCustomButton(parent, parameters, kind, value)
{
    setLook(CButtonGraphic::createForStyle(style));
}

CButton::CButton(CView& parent, const CBuildContext& context)
    : CCustomButton(parent, context)
{
    setLook(readButtonGraphic(context));
    // The description speaks of the look alone.
    if (m_look)
        setFrame(grownRect(getFrame(), m_look->getFrameInsets()));
}

CButton::CButton(CView& parent, const CBuildContext& context, const ViewParameters& parameters, int32_t style,
    uint32_t kind, EButtonValue value)
    : CCustomButton(parent, context, parameters, kind, value)
{
    setLook(CButtonGraphic::createForStyle(style));
}

void CButton::fillDefaults(CBuildContext& context)
{
    // This look serves for measuring and is gone on return. Its frame insets are left out of the
    // default size because the constructor adds them to the frame later.
    const std::unique_ptr<CButtonGraphic> look = readButtonGraphic(context);
    const CPoint content = look ? look->getContentSize() : kSizeWithoutLook;
    const CRect insets = look ? look->getInsets() : CRect();
    context.attributes.setDefaultSize(readInteriorWidth(context, content.x) + insets.left + insets.right,
        readInteriorHeight(context, content.y) + insets.top + insets.bottom);
}

// The look needs its owner to ask for the background and the area to draw, so the two are
// connected whenever a look is set. Null removes the previous look.
void CButton::setLook(std::unique_ptr<CButtonGraphic> look)
{
    m_look = std::move(look);
    if (m_look)
        m_look->setOwner(this);
}

CPoint CButton::getFaceSize() const
{
    return m_look ? m_look->getContentSize() : kSizeWithoutLook;
}

// Face, insets and frame insets add up: a face 40 wide, with insets of 4 and frame insets of 1 on
// either side, gives 50.
CPoint CButton::getMinimumSize() const
{
    const CPoint face = getFaceSize();
    const CRect insets = m_look ? m_look->getInsets() : CRect();
    const CRect margins = m_look ? m_look->getFrameInsets() : CRect();
    return { face.x + insets.left + insets.right + margins.left + margins.right,
        face.y + insets.top + insets.bottom + margins.top + margins.bottom };
}

// A picture shows a button that is on as rolled over and keeps the pressed state for the mouse.
// The look differs: there, looksPressed counts a button that is on as pressed.
InterfaceState CButton::getPictureState() const
{
    return { .isEnabled = isEnabled(),
        .isActive = isReachable(),
        .isPressed = (getDrawState() & kPressed) != 0,
        .isRollover = isOn() || (getDrawState() & kRollover) != 0 };
}

void CButton::draw(const CPaintRecord& record)
{
    // Without a look, or when the frame insets leave no room, only the background is painted and
    // drawButton is not called.
    const CRect rect = m_look ? shrunkRect(getContentRect(), m_look->getFrameInsets()) : CRect();
    if (isEmptyRect(rect))
        return paint(record);
    m_look->setState({ .isEnabled = isEnabled(),
                         .isActive = isReachable(),
                         .isPressed = looksPressed(),
                         .isRollover = (getDrawState() & kRollover) != 0 },
        isActive() && isFocused());
    m_look->setValue(getValue());
    m_look->setRect(rect);

    // Some looks draw nothing into a buffer.
    CRegion behind = record.region;
    // A look that needs no backdrop covers its rectangle itself, so that part is cut out of the
    // background and not painted twice. With a draw buffer the whole region is painted first.
    if (!m_look->needsBackdrop() && !usesDrawBuffer())
        CRegion::subtract(behind, CRegion(rect), behind);
    if (!behind.isEmpty())
        paint({ record.port, behind });
    record.port.drawGraphic(*m_look);
    drawButton(record, m_look->getContentRect());
}

void CButton::onDeactivate()
{
    CCustomButton::onDeactivate();
    // An earlier mark is kept here; only the next press or release of the space bar in handleKey
    // clears it.
    m_skipsNextSpace |= isFocused();
}

bool CButton::handleKey(const CKeyboardMessage& message)
{
    if (isFocused() && message.keyStroke().virtualKey == VK_SPACE) {
        const bool isRelease = message.id() == frameworkIDs().keyUp;
        // The flag is read before it is cleared. After a return to the window, a lone release is
        // skipped, while a press followed by a release clears the flag first and so reaches
        // press().
        const bool isSkipped = m_skipsNextSpace;
        // Only a release whose press went elsewhere is left out.
        if (isRelease || message.id() == frameworkIDs().keyDown)
            m_skipsNextSpace = false;
        // When press() refuses, the key goes on to the base class like any other.
        if (isRelease && !isSkipped && press())
            return true;
    }
    return CCustomButton::handleKey(message);
}

}
