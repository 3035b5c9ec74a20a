/*
 * Combines an icon button with a slider control whose slider appears in a popup. A press sends the
 * stored values to the opener; numbers from the popup come back through handleValue, are stored
 * and are relayed as the button's own. A popupClosed command ends the pressed look.
 */
#include "framework/panes/popups/popup_slider.h"

#include "framework/core/values/framework_ids.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CPopupSlider> builder("CPopupSlider");

constexpr uint32_t kOptions = kView_Target | kView_InvalidOnActivate;

}

CPopupSlider::CPopupSlider(CView& parent, const ViewParameters& parameters, const Icon& icon, int32_t style,
    const CSliderPopup::Look& popup, const SliderValues& values)
    : CIconButton(parent, parameters.with(kOptions), icon, style)
    , CSliderControl(values)
    , m_look(popup)
{
}

CPopupSlider::CPopupSlider(CView& parent, const CBuildContext& context)
    : CIconButton(parent, context, readViewParameters(context, &parent).with(kOptions),
        { readIcon(context), readIconOffset(context, {}) }, kButtonStyle_Default, kPushButton)
    , CSliderControl(readSliderValues(context))
    , m_look(CSliderPopup::Look::read(context))
    , m_position(PopupPosition::read(context))
{
    setLook(readButtonGraphic(context));
}

// The button has its size without an icon, too.
CPoint CPopupSlider::getFaceSize() const
{
    const CPoint icon = CIconButton::getFaceSize();
    const CPoint look = CButton::getFaceSize();
    // Each direction is decided alone. An icon face of 16 by 0 and a button face of 20 by 20 give
    // 16 by 20.
    return { icon.x > 0 ? icon.x : look.x, icon.y > 0 ? icon.y : look.y };
}

void CPopupSlider::setValues(const SliderValues& values)
{
    storeValues(values);
    // The popup gets the values as stored, not the argument, so that both hold the same.
    m_popup.setValues(getValues());
}

void CPopupSlider::showOpen(bool isOpen)
{
    const uint32_t state = getDrawState();
    // Changes just the pressed bit; the button's value and its other state bits go back in as they
    // were.
    setDrawState(CIconButton::getValue(), isOpen ? state | kPressed : state & ~kPressed, Paint::Now);
}

void CPopupSlider::primaryMouseDown(const CMouseEvent& event)
{
    // A press that misses the button, or finds it disabled or inactive, still closes the popups of
    // others.
    if (!isEnabled() || !isActive() || !hitTest(event))
        return SliderPopupOpener::closeOthers(*this);
    m_popup.press(*this, event,
        { .id = "zalmo/popupSlider/popup",
            .look = m_look,
            .values = getValues(),
            .anchor = m_position.anchorIn(getContentRect()) },
        [this](bool isOpen) { showOpen(isOpen); });
}

bool CPopupSlider::handleCommand(const CCommandMessage& message)
{
    if (message.id() != frameworkIDs().popupClosed || !m_popup.owns(message.source()))
        return CIconButton::handleCommand(message);
    showOpen(false);
    return true;
}

bool CPopupSlider::handleValue(const CValueMessage& message)
{
    const auto* number = dynamic_cast<const CValMsg<CNumber>*>(&message);
    // The cast gives null for a message that carries no number; that, or a number from another
    // source, is left to the button.
    if (!number || !m_popup.owns(message.source()))
        return CIconButton::handleValue(message);
    // Stored directly and not through setValues, which would send the number back to the popup it
    // came from. The limits stay as they are.
    storeValues({ number->values().now, getMinimum(), getMaximum() });
    // Relayed after storing, so a listener that asks this control for its value gets the new one.
    relayNumber(*this, *number);
    return true;
}

}
