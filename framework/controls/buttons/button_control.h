#pragma once

#include "framework/core/layout_constants.h"
#include "framework/views/pane.h"

namespace Zalmo {

// What all buttons have in common, whoever draws them: a kind and a value. It is a base beside CPane.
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

private:
    uint32_t m_kind;
};

}
