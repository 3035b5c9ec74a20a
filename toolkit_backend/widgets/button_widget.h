#pragma once

#include "framework/controls/buttons/button.h"
#include "framework/views/window_button.h"
#include "toolkit/peers/control_interfaces.h"
#include "toolkit_backend/widgets/widget_control.h"

namespace Vantix {

// A push button with a title. One of them may answer Return, one Escape; wide buttons beside these look like
// buttons of a dialog.
class CVNCustomButton : public ButtonControl<Zalmo::CButton>, public Zalmo::WindowButton
{
public:
    CVNCustomButton(ZalmoWidget& widget, Zalmo::CView& parent, const Zalmo::ViewParameters& parameters,
        const Zalmo::CFont& font);
    ~CVNCustomButton() override;
    void dispose() override;

    const Zalmo::CStr& getTitle() const { return m_title; }
    void setTitle(const Zalmo::CStr& title);
    void setFont(const Zalmo::CFont& font);

    CPane& getPane() override { return *this; }
    bool press() override { return CButton::press(); }
    bool isDefault() const override { return m_isDefault; }
    bool isCancel() const override { return m_isCancel; }
    void setDefault(bool isDefault) override { changeRole(m_isDefault, isDefault); }
    void setCancel(bool isCancel) override { changeRole(m_isCancel, isCancel); }
    // The look goes by the role.
    void setDefaultLook(bool) override { }

    Zalmo::CPoint getMinimumSize() const override;
    void draw(const Zalmo::CPaintRecord& record) override;
    void drawButton(const Zalmo::CPaintRecord& record, const Zalmo::CRect& rect) override;
    void sendClick(Zalmo::CKeyModifiers modifiers, Zalmo::CTime time) override;
    // Its mnemonic presses it.
    bool canTakeFocus(const Zalmo::CKeyboardMessage&) override { return press(); }

private:
    void changeRole(bool& role, bool isOn);
    bool isDialogButton() const;

    Zalmo::CStr m_title;
    Zalmo::CFont m_font;
    bool m_isDefault = false;
    bool m_isCancel = false;
};

class ZalmoButtonWidget : public ZalmoWidget, public UIWidgetButtonInterface
{
public:
    explicit ZalmoButtonWidget(ElementBase& element);

    void* getInterface(UIWidgetInterfaceID id) const override;
    void fontChanged(const Zalmo::CFont& font) override { button().setFont(font); }
    Size getMinimumSize() const override;
    Size getPreferredSize() const override;
    bool getState() const override { return button().isOn(); }
    void setState(bool isOn) override { button().setOn(isOn); }
    String getText() override { return getTitle(); }
    void setText(const String& text) override { setTitle(text); }
    String getTitle() override;
    void setTitle(const String& title) override;

    bool isCancel() const override { return button().isCancel(); }
    void setCancel(bool isCancel) override { button().setCancel(isCancel); }
    bool isDefault() const override { return button().isDefault(); }
    void setDefault(bool isDefault) override { button().setDefault(isDefault); }

    // False without a handler: the button then closes its dialog, when that is its role.
    bool handleCommand(const Zalmo::CCommandMessage& message) override;

private:
    CVNCustomButton& button() const { return controlAs<CVNCustomButton>(); }
};

}
