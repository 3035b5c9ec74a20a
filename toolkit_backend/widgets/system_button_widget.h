#pragma once

#include "framework/controls/buttons/system_button.h"
#include "toolkit_backend/conversions.h"
#include "toolkit_backend/widgets/zalmo_widget.h"

namespace Vantix {

// Base of the widgets over buttons of the system that are on or off.
class ZalmoSystemButtonWidget : public ZalmoWidget
{
public:
    using ZalmoWidget::ZalmoWidget;

    void fontChanged(const Zalmo::CFont& font) override { button().setFont(font); }
    bool getState() const override { return button().isOn(); }
    void setState(bool isOn) override { button().setOn(isOn); }
    String getTitle() override { return toVxString(button().getText()); }
    void setTitle(const String& title) override { button().setText(toFrameworkString(title)); }
    String getText() override { return getTitle(); }
    void setText(const String& text) override { setTitle(text); }

private:
    Zalmo::CSystemButton& button() const { return controlAs<Zalmo::CSystemButton>(); }
};

}
