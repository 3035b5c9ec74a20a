#pragma once

#include "framework/panes/values/edit_number.h"

namespace Zalmo {

// A number field together with something else that changes its number. The parts follow each other, and
// whatever one of them says goes on to the supervisor as if the whole had said it. Labels, mnemonics and the
// arrow keys go to the field.
class CNumberCompound : public CPane, public CSliderControl
{
public:
    CPane& getPane() override { return *this; }
    void setValues(const SliderValues& values) override;
    // Null when a handler has deleted it.
    CEditNumber* getField() const { return m_field.get(); }
    const ValueSteps& getSteps() const { return m_steps; }
    void setSteps(const ValueSteps& steps);
    bool isMixed() const { return m_field && m_field->isMixed(); }
    void setMixed(bool isMixed);

    bool handleValue(const CValueMessage& message) override;
    bool handleKey(const CKeyboardMessage& message) override;
    bool canTakeFocus(const CKeyboardMessage& message) override
    {
        return m_field && m_field->canTakeFocus(message);
    }
    bool isEditing() const override { return isVisible() && isActive() && isEnabled(); }
    void commitEdit(const CMouseEvent& event, double delta, uint32_t phase) override;

protected:
    CNumberCompound(CView& parent, const CBuildContext& context);

    // The subclass makes the field, for it knows the place.
    void makeField(const ViewParameters& parameters, const CFont& font, const CEditString::Look& look,
        const CEditNumber::Format& format);
    // The other part, which may not be there yet.
    virtual CObjID getPartID() const = 0;
    virtual void showInPart(const SliderValues& values) = 0;
    virtual void step(double delta) = 0;
    enum class ChangedBy : uint8_t { Field, Part };
    virtual void numberChanged(ChangedBy) { }
    // True when the field has the keyboard, or is not to get it.
    bool focusField();

private:
    AliveGuard<CEditNumber> m_field;
    ValueSteps m_steps;
};

}
