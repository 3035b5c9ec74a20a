/*
 * Implements check boxes and radio buttons on a native window, but keeps the value in m_value and
 * paints the mark itself. setValue and the BM_SETCHECK message both end in setCheck, which stores
 * the value and repaints at once. BM_GETCHECK and drawFace read the same member, so callers inside
 * the program and those that send messages see one state.
 */
#include "framework/controls/buttons/check_button.h"

#include "framework/drawing/screen_port.h"
#include "framework/drawing/widget_skin.h"
#include "framework/platform/keyboard_message.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include "standins/windows/controls.h"
#include "standins/windows/messages.h"
#include "standins/windows/painting.h"
#include <algorithm>

namespace Zalmo {

namespace {

const CPaneBuilder<CCheckButton> checkBuilder("CCheckButton");
const CPaneBuilder<CRadioButton> radioBuilder("CRadioButton");

// Both count alike.
static_assert(kOn == BST_CHECKED && kNeutral == BST_INDETERMINATE && kOff == BST_UNCHECKED);

}

CMarkedButton::CMarkedButton(CView& parent, const ViewParameters& parameters, const CFont& font,
    uint32_t kind, const CStr& title, EButtonValue value, bool isTriState)
    : CSystemButton(parent, parameters, font, kind)
    , m_isTriState(isTriState)
{
    // The window must exist first, because setValue does nothing without one.
    createButton(title);
    setValue(value);
}

CMarkedButton::CMarkedButton(CView& parent, const CBuildContext& context, uint32_t kind)
    : CSystemButton(parent, context, readControlFont(context), kind)
    , m_isTriState(readTriState(context, false))
{
    createButton(readButtonLabel(context));
    setValue(static_cast<EButtonValue>(readButtonValue(context, kOff)));
}

void CMarkedButton::fillDefaults(CBuildContext& context)
{
    CDesktopPort port;
    // The label is measured after localizing, since a translation may be longer or shorter than
    // the key's own text.
    const CPoint label = measureLabel(port, readButtonLabel(context).localize(), readControlFont(context));
    context.attributes.setDefaultSize(
        label.x + readPadWidth(context, 0) + kLabelIndent, readPadHeight(context, 0) + kBoxHeight);
}

EButtonValue CMarkedButton::getValue() const
{
    // Without a native window the button reads as off, whatever was stored before.
    return getNativeWindow() ? m_value : kOff;
}

void CMarkedButton::setValue(EButtonValue value)
{
    // An unchanged value causes no repaint.
    if (getNativeWindow() && value != getValue())
        setCheck(value);
}

void CMarkedButton::setCheck(WPARAM check)
{
    // A radio button knows only on and off, so BST_INDETERMINATE turns it off. A check box takes 0
    // to 2 and keeps its old value for anything larger, which keeps m_value within the table in
    // drawFace.
    if (isRadioKind())
        m_value = check == BST_CHECKED ? kOn : kOff;
    else if (check <= BST_INDETERMINATE)
        m_value = static_cast<EButtonValue>(check);
    InvalidateRect(getNativeWindow(), nullptr, FALSE);
    // Paints now instead of waiting until the message queue is empty, so the new mark shows even
    // if the caller goes on working.
    UpdateWindow(getNativeWindow());
}

LRESULT CMarkedButton::onOtherMessage(const CNativeMessage& message)
{
    if (message.message == BM_GETCHECK)
        return static_cast<LRESULT>(m_value);
    // Neither check message reaches the base class, so no second copy of the value can arise
    // there. BM_SETCHECK skips the comparison in setValue and repaints even for an equal value.
    if (message.message != BM_SETCHECK)
        return CSystemButton::onOtherMessage(message);
    setCheck(message.wParam);
    return 0;
}

CPoint CMarkedButton::getMinimumSize() const
{
    // Measuring the label needs a window port; until there is one, the minimum is zero.
    if (!getWindowPort())
        return {};
    const CPoint label = measureOwnLabel();
    return { label.x + kLabelIndent, std::max(label.y, kBoxHeight) };
}

void CMarkedButton::drawFace(CSystemPort& port, const CRect& rect, WidgetState state)
{
    const CBrush background = getBackgroundBrush().brush;
    CWidgetSkin skin(port, rect, &background);
    // The order follows the button values: 0 is off, 1 is on and 2 is mixed. Reordering either
    // side would show the wrong mark.
    constexpr CheckValue kMarks[] = { CheckValue::Unchecked, CheckValue::Checked, CheckValue::Mixed };
    if (isRadioKind())
        skin.paintRadioButton(rect, isOn(), state);
    else
        skin.paintCheckBox(rect, kMarks[m_value], state);
    // The text starts kLabelIndent to the right of the edge, which leaves room for the mark; both
    // size calculations add the same amount.
    drawLabel(port, getText(), { rect.left + kLabelIndent, rect.top, rect.right, rect.bottom }, getFont(),
        HorizontalAlignment::Left, getLabelPen(state.isEnabled ? kColor_ContentText : kColor_DisabledText));
}

bool CCheckButton::wantsKey(const CKeyboardMessage& message) const
{
    const CKeyStroke& stroke = message.keyStroke();
    // Plus, minus and the equals sign are claimed only without the command key. With it, and for
    // other keys, the base class decides.
    return (!message.modifiers().has(CKeyModifiers::kCommand)
               && (stroke.isPlusOrMinus() || stroke.character == '='))
        || CMarkedButton::wantsKey(message);
}

}
