#pragma once

#include "toolkit_backend/widgets/widget_control.h"

namespace Vantix {

using CVNPane = MouseControl<Zalmo::CPane>;

// A place for what a script draws. The values that its kind of element has are kept here, since there is no
// control that shows them.
class ZalmoCustomWidget : public ZalmoWidget
{
public:
    explicit ZalmoCustomWidget(ElementBase& element)
        : ZalmoWidget(element, "Vantix/ObjIDs/Custom")
    {
        setFrameworkControl(new CVNPane(*this, getParentView(), parametersWith(0)));
    }

    String getText() override { return m_text; }
    void setText(const String& text) override { change(m_text, text); }
    bool getState() const override { return m_isOn; }
    void setState(bool isOn) override { change(m_isOn, isOn); }
    ValueAndLimits getValueAndLimits() const override { return m_value; }
    void setValueAndLimits(const ValueAndLimits& value) override { change(m_value, value); }
    // The script has the image itself.
    void setImage(const UIImage&) override { getFrameworkView()->invalidate(); }

private:
    template <class Value> void change(Value& member, const Value& value)
    {
        member = value;
        getFrameworkView()->invalidate();
    }

    String m_text;
    bool m_isOn = false;
    ValueAndLimits m_value;
};

}
