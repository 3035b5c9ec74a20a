#include "framework/panes/values/number_compound.h"

#include "framework/core/values/framework_ids.h"
#include "framework/platform/keyboard_message.h"
#include "framework/views/builders/attribute_readers.h"
#include "standins/windows/input.h"

namespace Zalmo {

CNumberCompound::CNumberCompound(CView& parent, const CBuildContext& context)
    : CPane(
        parent, context, readViewParameters(context, &parent).with(kView_Target | kView_InvalidOnActivate))
    , CSliderControl(readSliderValues(context))
    , m_steps(ValueSteps::read(context))
{
}

void CNumberCompound::makeField(const ViewParameters& parameters, const CFont& font,
    const CEditString::Look& look, const CEditNumber::Format& format)
{
    m_field = new CEditNumber(*this, parameters.with(kView_TabStop), font, look,
        { .values = getValues(), .steps = m_steps, .format = format });
    // The whole steps the number.
    m_field->setPassVerticalArrows(true);
}

void CNumberCompound::setSteps(const ValueSteps& steps)
{
    m_steps = steps;
    m_field->setSteps(steps);
}

void CNumberCompound::setValues(const SliderValues& values)
{
    storeValues(values);
    m_field->setValues(getValues());
    showInPart(getValues());
}

bool CNumberCompound::focusField()
{
    if (isNoFocusOnClick() || !m_field->isActiveAndVisible() || m_field->isTarget())
        return true;
    return m_field->takeTarget(m_field->isSupressSurrenders() ? Resign::Force : Resign::Ask);
}

bool CNumberCompound::handleValue(const CValueMessage& message)
{
    const auto* number = dynamic_cast<const CValMsg<CNumber>*>(&message);
    const bool isFields = message.id() == m_field->getID();
    if (!number || (!isFields && message.id() != getPartID()))
        return CPane::handleValue(message);

    const AliveGuard self(*this);
    storeValues({ number->values().now, getMinimum(), getMaximum() });
    if (isFields) {
        showInPart(getValues());
    } else {
        m_field->setMixed(false);
        m_field->setValue(getValue());
        m_field->selectAll();
        m_field->refresh();
    }
    numberChanged(isFields ? ChangedBy::Field : ChangedBy::Part);
    if (self)
        passValue(CValMsg<CNumber>(
            this, message.modifiers(), message.time(), getID(), message.value(), number->values()));
    return true;
}

bool CNumberCompound::handleKey(const CKeyboardMessage& message)
{
    const CKeyStroke& key = message.keyStroke();
    if (!isEditing() || message.id() != frameworkIDs().keyDown || !key.isVerticalArrow())
        return CPane::handleKey(message);
    const double delta = m_steps.choose(message.modifiers());
    step(key.virtualKey == VK_UP ? delta : -delta);
    return true;
}

void CNumberCompound::commitEdit(const CMouseEvent& event, double delta, uint32_t phase)
{
    const AliveGuard self(*this);
    if (focusField() && self)
        m_field->scrub(
            event, delta, phase, isNoFocusOnClick() ? CEditNumber::Focus::Leave : CEditNumber::Focus::Take);
}

}
