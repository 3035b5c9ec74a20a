#pragma once

#include "framework/core/layout_constants.h"
#include "framework/drawing/system_port.h"
#include "framework/drawing/theme_names.h"
#include "framework/views/pane.h"

namespace Zalmo {

// What all buttons have in common, however they are drawn: a kind and a value. It is a base beside CPane.
class CButtonControl
{
public:
    explicit CButtonControl(uint32_t kind)
        : m_kind(kind)
    {
    }

    virtual CPane& getPane() = 0;
    // As if the user had clicked; false when the button cannot be clicked now.
    virtual bool press() = 0;
    virtual EButtonValue getValue() const = 0;
    virtual void setValue(EButtonValue value) = 0;
    // Whether the value may be kNeutral.
    virtual bool allowsMixed() const { return false; }

    uint32_t getKind() const { return m_kind; }
    bool isPushKind() const { return m_kind == kPushButton || m_kind == kCTAGroupButton; }
    bool isCheckKind() const { return m_kind == kCheckButton; }
    bool isRadioKind() const { return m_kind == kRadioButton; }
    bool isOff() const { return getValue() == kOff; }
    bool isOn() const { return getValue() == kOn; }
    bool isMixed() const { return getValue() == kNeutral; }
    void setOn(bool isOn) { setValue(isOn ? kOn : kOff); }
    void toggle() { setOn(!isOn()); }

protected:
    ~CButtonControl() = default;

    // What a click tells the supervisor: a command with the button's id, or the new value of a check button.
    // The button is painted before, so that it does not look pressed behind a dialog that the click opens.
    void tellCommand(CKeyModifiers modifiers, CTime time);
    void toggleAndTell(CKeyModifiers modifiers, CTime time);

    void drawLabel(CSystemPort& port, const CStr& label, const CRect& rect, const CFont& font,
        HorizontalAlignment alignment, const CPen& pen);
    // The view's own one, or else that of the theme.
    CPen getLabelPen(ColorKind themeColor);

private:
    uint32_t m_kind;
};

}
