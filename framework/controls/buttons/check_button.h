#pragma once

#include "framework/controls/buttons/system_button.h"

namespace Zalmo {

// A button of the system with a box or a circle before its label. The system keeps no value for a button that
// it does not draw, so it is here, and the system's messages about it are answered with it.
class CMarkedButton : public CSystemButton
{
public:
    static constexpr int32_t kBoxHeight = 16;
    static constexpr int32_t kLabelIndent = 21;

    static void fillDefaults(CBuildContext& context);

    EButtonValue getValue() const override;
    void setValue(EButtonValue value) override;
    bool allowsMixed() const override { return m_isTriState; }

    CPoint getMinimumSize() const override;

protected:
    CMarkedButton(CView& parent, const ViewParameters& parameters, const CFont& font, uint32_t kind,
        const CStr& title, EButtonValue value, bool isTriState);
    CMarkedButton(CView& parent, const CBuildContext& context, uint32_t kind);

    void drawFace(CSystemPort& port, const CRect& rect, WidgetState state) override;
    LRESULT onOtherMessage(const CNativeMessage& message) override;

private:
    void setCheck(WPARAM check);

    EButtonValue m_value = kOff;
    bool m_isTriState;
};

class CCheckButton : public CMarkedButton
{
public:
    CCheckButton(CView& parent, const ViewParameters& parameters, const CFont& font, const CStr& title,
        EButtonValue value = kOff, bool isTriState = false)
        : CMarkedButton(parent, parameters, font, kCheckButton, title, value, isTriState)
    {
    }
    CCheckButton(CView& parent, const CBuildContext& context)
        : CMarkedButton(parent, context, kCheckButton)
    {
    }

    void sendClick(CKeyModifiers modifiers, CTime time) override { toggleAndTell(modifiers, time); }

protected:
    // Plus and minus, as in the system's own dialogs.
    bool wantsKey(const CKeyboardMessage& message) const override;
};

// The handler of its command sets the values of its group. Tab goes to the one that is on.
class CRadioButton : public CMarkedButton
{
public:
    CRadioButton(CView& parent, const ViewParameters& parameters, const CFont& font, const CStr& title,
        EButtonValue value = kOff, bool isTriState = false)
        : CMarkedButton(parent, parameters, font, kRadioButton, title, value, isTriState)
    {
    }
    CRadioButton(CView& parent, const CBuildContext& context)
        : CMarkedButton(parent, context, kRadioButton)
    {
    }

    bool acceptsTabFocus() const override { return isOn() && CMarkedButton::acceptsTabFocus(); }
};

}
