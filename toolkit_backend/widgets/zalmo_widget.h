#pragma once

#include "framework/controls/own_colors.h"
#include "framework/views/pane.h"
#include "toolkit/events/mouse_state.h"
#include "toolkit_backend/framework_widget.h"

namespace Vantix {

// The widget of an element that one control of the framework shows. What a kind of control can do beside what
// all can, it adds by overriding; its class makes the control in the constructor:
//
//     ZalmoSwitchWidget::ZalmoSwitchWidget(ElementBase& element)
//         : ZalmoWidget(element, "Vantix/ObjIDs/Switch")
//     {
//         setFrameworkControl(new CVNSwitch(*this, getParentView(), parametersWith(kFocusable)));
//     }
//
// The control belongs to its parent view. It may go at any time; the widget is invalid then.
class ZalmoWidget : public FrameworkWidget
{
public:
    // Options of controls that take the keyboard.
    static constexpr uint32_t kFocusable = Zalmo::kView_Target | Zalmo::kView_Bullseye | Zalmo::kView_TabStop;

    ~ZalmoWidget() override;

    // Takes the control off the screen.
    void invalidate() override;
    bool isValid() const override { return static_cast<bool>(m_control); }
    Zalmo::CPane* getFrameworkView() const override { return m_control.get(); }

    Size getMaximumSize() const override;
    Size getPreferredSize() const override;
    VxCore::Rect getOutset() const override { return {}; }
    VxCore::Rect getWindowBounds() const override;
    VxCore::Rect getBounds() const override;
    void setBounds(const VxCore::Rect& bounds) override;

    bool getActive() const override { return m_control->isTarget(); }
    void setActive(bool isActive) override;
    bool canFocus() const override { return m_control->isEnabled() && UIWidget::canFocus(); }
    bool canBecomeActive() const override;
    bool getEnabled() const override { return m_control->isEnabledSelf(); }
    void setEnabled(bool isEnabled) override { m_control->setEnabled(isEnabled); }
    bool getVisible() const override { return m_control->isVisible(); }
    void setVisible(bool isVisible) override { m_control->setShown(isVisible); }
    void show(bool isVisible) override { setVisible(isVisible); }

    String getHelpTip() override { return m_helpTip; }
    void setHelpTip(const String& text) override;
    String getTitle() override { return m_title; }
    void setTitle(const String& title) override { m_title = title; }
    String getTextJustify() override { return m_justify; }
    void setTextJustify(const String& justify) override { m_justify = justify; }
    void doNotifyWithDetails(const String& event, const BasicArray& details) override;

    // The control has been changed by the user.
    bool handleValue(const Zalmo::CValueMessage& message) override;

    // What the control tells beside its messages. The handlers may do away with both.
    void focusChanged(bool hasFocus);
    void notifyMouse(MouseState::EventType type, int button = MouseState::kNoButton);
    // Tells the listeners of a click, then the handler. Answers whether that is done with it.
    bool notifyClick();
    // What the script has chosen for this element, and not for one around it.
    Zalmo::OwnColors getOwnColors() const;
    // False while the handler draws, and the control with it.
    bool hasDrawHandler() const;
    // Answers whether the script has drawn the element.
    bool drawCustom(const ZalmoGraphics::Canvas& canvas);

protected:
    ZalmoWidget(ElementBase& element, const char* objectID);

    // Where the element's control goes: into the control of its container. Error -33 without one.
    Zalmo::CView& getParentView() const;
    Zalmo::ViewParameters parametersWith(uint32_t options) const;
    // As the creation properties and values say it: "center", "right", or left.
    static int32_t alignmentOf(const String& justify);

    // The control of this widget says that its value is another one now.
    bool isChange(const Zalmo::CValueMessage& message) const;

    void setFrameworkControl(Zalmo::CPane* control);
    template <class Control> Control& controlAs() const { return static_cast<Control&>(*m_control.get()); }

private:
    Zalmo::AliveGuard<Zalmo::CPane> m_control;
    String m_title;
    String m_helpTip;
    String m_justify;
};

}
