#pragma once

#include "framework/controls/buttons/system_button.h"
#include "toolkit_backend/conversions.h"
#include "toolkit_backend/widgets/system_keys.h"

namespace Vantix {

// Their controls: these paint in a window of the system's own, and a script draws them there.
template <class Base> class SystemButtonControl : public SystemKeys<MouseControl<Base>>
{
public:
    using SystemKeys<MouseControl<Base>>::SystemKeys;

    void draw(const Zalmo::CPaintRecord& record) override { Base::draw(record); }

protected:
    void drawFace(Zalmo::CSystemPort& port, const Zalmo::CRect& rect, Zalmo::WidgetState state) override
    {
        const auto drawItself = [&](const Zalmo::CPaintRecord& record) {
            Base::drawFace(record.port, rect, state);
        };
        if (!this->drawByScript({ port, Zalmo::CRegion(rect) }, rect, drawItself))
            Base::drawFace(port, rect, state);
    }
};

// Base of the widgets over buttons of the system that are on or off.
class ZalmoSystemButtonWidget : public ZalmoWidget
{
public:
    using ZalmoWidget::ZalmoWidget;

    Size getMinimumSize() const override;
    void fontChanged(const Zalmo::CFont& font) override { button().setFont(font); }
    bool getState() const override { return button().isOn(); }
    void setState(bool isOn) override { button().setOn(isOn); }
    String getTitle() override { return toVxString(button().getText()); }
    void setTitle(const String& title) override { button().setText(toFrameworkString(title)); }
    String getText() override { return getTitle(); }
    void setText(const String& text) override { setTitle(text); }

protected:
    Zalmo::CSystemButton& button() const { return controlAs<Zalmo::CSystemButton>(); }
};

}
