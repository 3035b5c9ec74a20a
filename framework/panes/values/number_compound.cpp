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
    if (m_field)
        m_field->setSteps(steps);
}

void CNumberCompound::setMixed(bool isMixed)
{
    if (m_field)
        m_field->setMixed(isMixed);
}

void CNumberCompound::setValues(const SliderValues& values)
{
    const CViewKeeper keeper;
    storeValues(values);
    if (m_field)
        m_field->setValues(getValues());
    showInPart(getValues());
}

bool CNumberCompound::focusField()
{
    if (isNoFocusOnClick() || !m_field || !m_field->isActiveAndVisible() || m_field->isTarget())
        return true;
    return m_field->takeTarget(m_field->isSupressSurrenders() ? Resign::Force : Resign::Ask);
}

bool CNumberCompound::handleValue(const CValueMessage& message)
{
    const auto* number = dynamic_cast<const CValMsg<CNumber>*>(&message);
    CEditNumber* field = m_field.get();
    const bool isFields = field && message.id() == field->getID();
    if (!number || (!isFields && message.id() != getPartID()))
        return CPane::handleValue(message);

    storeValues({ number->values().now, getMinimum(), getMaximum() });
    if (isFields) {
        showInPart(getValues());
    } else if (field) {
        field->setMixed(false);
        field->setValue(getValue());
        field->selectAll();
        field->refresh();
    }
    numberChanged(isFields ? ChangedBy::Field : ChangedBy::Part);
    relayNumber(*this, *number);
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
    const CViewKeeper keeper;
    if (focusField() && m_field)
        m_field->scrub(
            event, delta, phase, isNoFocusOnClick() ? CEditNumber::Focus::Leave : CEditNumber::Focus::Take);
}

}
