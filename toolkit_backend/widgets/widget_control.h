#pragma once

#include "framework/core/process/mouse.h"
#include "framework/drawing/system_port.h"
#include "framework/platform/keyboard_message.h"
#include "framework/views/window.h"
#include "standins/windows/input.h"
#include "toolkit_backend/widgets/zalmo_widget.h"
#include <optional>

namespace Vantix {

// What all controls of the toolkit add to those of the framework: the element hears of the keyboard coming
// and going and of its keys, and may draw itself.
//
//     class CVNSwitch : public WidgetControl<Zalmo::CSwitch>
//     {
//     public:
//         using WidgetControl::WidgetControl;
//     };
//
// The constructor takes the widget, and then what the framework's control takes.
template <class Base> class WidgetControl : public Base
{
public:
    template <class... Arguments>
    explicit WidgetControl(ZalmoWidget& widget, Arguments&&... arguments)
        : Base(std::forward<Arguments>(arguments)...)
        , m_widget(widget)
    {
    }

    void onTargetChainHook1() override
    {
        const Zalmo::AliveGuard self(*this);
        Base::onTargetChainHook1();
        if (self && m_widget)
            m_widget->focusChanged(true);
    }
    void onResignedTarget() override
    {
        const Zalmo::AliveGuard self(*this);
        Base::onResignedTarget();
        if (self && m_widget)
            m_widget->focusChanged(false);
    }
    bool handleKey(const Zalmo::CKeyboardMessage& message) override
    {
        const Zalmo::AliveGuard self(*this);
        return tellKey(message) || !self || Base::handleKey(message);
    }

    // The color that a script has chosen, or what lies behind the control.
    void paint(const Zalmo::CPaintRecord& record) override
    {
        if (this->hasBackgroundBrush(Zalmo::ForState { this->isEnabledSelf() }))
            record.port.eraseRegion(record.region, this->getBackgroundBrush().brush);
        else
            Base::paint(record);
    }
    void draw(const Zalmo::CPaintRecord& record) override
    {
        if (!drawByScript(record))
            Base::draw(record);
    }

protected:
    // Null when it is gone.
    ZalmoWidget* getWidget() const { return m_widget.get(); }
    Zalmo::OwnColors getWidgetColors() const
    {
        return m_widget ? m_widget->getOwnColors() : Zalmo::OwnColors();
    }
    // True when the control is not to have the key.
    virtual bool tellKey(const Zalmo::CKeyboardMessage& message)
    {
        // It would start a handler that still works once more, inside itself.
        const bool isPress = message.keyStroke().virtualKey == VK_SPACE && !this->isTextControl();
        const Zalmo::CWindow* window = this->getWindow();
        return m_widget && ((isPress && window && window->isBusy()) || m_widget->notifyKey(message));
    }
    // True also when the control is gone afterwards.
    bool drawByScript(const Zalmo::CPaintRecord& record)
    {
        return drawByScript(
            record, this->getBounds(), [this](const Zalmo::CPaintRecord& own) { this->drawSelf(own); });
    }
    // For controls that do not draw through the view: into that rectangle of the record's port, and how they
    // do it themselves.
    template <class Draw>
    bool drawByScript(const Zalmo::CPaintRecord& record, const Zalmo::CRect& rect, Draw drawItself)
    {
        if (!m_widget || !m_widget->hasDrawHandler())
            return false;
        const Zalmo::AliveGuard self(*this);
        paint(record);
        const auto paintControl = [&](Zalmo::CSystemPort& port) {
            if (self)
                drawItself({ port, Zalmo::CRegion(rect) });
        };
        return m_widget->drawCustom({ record.port, rect, paintControl }) || !self;
    }

private:
    const Zalmo::AliveGuard<ZalmoWidget> m_widget;
};

// Controls whose elements hear of the mouse before the control does.
template <class Base> class MouseControl : public WidgetControl<Base>
{
public:
    // As events of the mouse count them.
    enum Button : int { kPrimary, kMiddle, kContext };

    using WidgetControl<Base>::WidgetControl;

    void mouseEnter(const Zalmo::CPointerEvent& event) override
    {
        if (tell(EventType::MouseOver))
            Base::mouseEnter(event);
    }
    void mouseMoved(const Zalmo::CPointerEvent& event) override
    {
        if (tell(EventType::MouseMove))
            Base::mouseMoved(event);
    }
    void mouseLeave() override
    {
        if (tell(EventType::MouseOut))
            Base::mouseLeave();
    }

    void primaryMouseDown(const Zalmo::CMouseEvent& event) override
    {
        press(kPrimary, [&] { Base::primaryMouseDown(event); });
    }
    void contextMouseDown(const Zalmo::CMouseEvent& event) override
    {
        press(kContext, [&] { Base::contextMouseDown(event); });
    }
    void tertiaryMouseDown(const Zalmo::CMouseEvent& event) override
    {
        press(kMiddle, [&] { Base::tertiaryMouseDown(event); });
    }
    void primaryMouseUp(const Zalmo::CMouseEvent& event) override
    {
        if (tellRelease(kPrimary))
            Base::primaryMouseUp(event);
    }
    void contextMouseUp(const Zalmo::CMouseEvent& event) override
    {
        if (tellRelease(kContext))
            Base::contextMouseUp(event);
    }
    void tertiaryMouseUp(const Zalmo::CMouseEvent& event) override
    {
        if (tellRelease(kMiddle))
            Base::tertiaryMouseUp(event);
    }

protected:
    using EventType = MouseState::EventType;

    // False when the control is gone afterwards, as all of these.
    bool tell(EventType type, int button = MouseState::kNoButton)
    {
        const Zalmo::AliveGuard self(*this);
        if (ZalmoWidget* widget = this->getWidget())
            widget->notifyMouse(type, button);
        return static_cast<bool>(self);
    }
    virtual bool tellPress(Button button) { return tell(EventType::MouseDown, button); }
    // For controls that wait for the release themselves, and click before it arrives here.
    bool tellEarlyRelease()
    {
        if (!m_pressed || m_isReleaseTold)
            return true;
        m_isReleaseTold = true;
        return tell(EventType::MouseUp, *m_pressed);
    }

private:
    template <class Forward> void press(Button button, Forward forward)
    {
        // Some controls take every button for the first one.
        if (m_pressed)
            return forward();
        const Zalmo::AliveGuard self(*this);
        m_isReleaseTold = false;
        if (!tellPress(button))
            return;
        m_pressed = button;
        forward();
        // Who has followed the mouse until the release hears of it here, wherever that was; a release over
        // the control still arrives and is not told again.
        if (!self || (!isHeld(button) && !tellEarlyRelease()))
            return;
        m_isReleaseTold =
            m_isReleaseTold && Zalmo::CView::findViewAtScreenPoint(Zalmo::getCursorPosition()) == this;
        m_pressed.reset();
    }
    static bool isHeld(Button button)
    {
        constexpr bool (*kQuestions[])(Zalmo::KeyState) = { Zalmo::isPrimaryButtonDown,
            Zalmo::isMiddleButtonDown, Zalmo::isSecondaryButtonDown };
        return kQuestions[button](Zalmo::KeyState::Now);
    }
    bool tellRelease(Button button)
    {
        return std::exchange(m_isReleaseTold, false) || tell(EventType::MouseUp, button);
    }

    // While the control handles the press.
    std::optional<Button> m_pressed;
    bool m_isReleaseTold = false;
};

// Buttons that the framework draws.
template <class Base> class ButtonControl : public MouseControl<Base>
{
public:
    using MouseControl<Base>::MouseControl;

    void sendClick(Zalmo::CKeyModifiers modifiers, Zalmo::CTime time) override
    {
        if (this->tellEarlyRelease())
            Base::sendClick(modifiers, time);
    }
};

// Labels and pictures are clicked when the button is released over them.
template <class Base> class ClickedControl : public MouseControl<Base>
{
public:
    using MouseControl<Base>::MouseControl;

    void mouseLeave() override
    {
        m_isPressed = false;
        MouseControl<Base>::mouseLeave();
    }
    void primaryMouseUp(const Zalmo::CMouseEvent& event) override
    {
        const Zalmo::AliveGuard self(*this);
        MouseControl<Base>::primaryMouseUp(event);
        ZalmoWidget* widget = self && std::exchange(m_isPressed, false) ? this->getWidget() : nullptr;
        if (widget && this->isEnabled())
            widget->notifyClick();
    }

protected:
    bool tellPress(typename MouseControl<Base>::Button button) override
    {
        m_isPressed = button == MouseControl<Base>::kPrimary;
        return MouseControl<Base>::tellPress(button);
    }

private:
    bool m_isPressed = false;
};

// Lists and sliders are clicked as soon as they are pressed.
template <class Base> class PressedControl : public MouseControl<Base>
{
public:
    using MouseControl<Base>::MouseControl;

protected:
    bool tellPress(typename MouseControl<Base>::Button button) override
    {
        const Zalmo::AliveGuard self(*this);
        const bool isClick = this->isEnabled() && button == MouseControl<Base>::kPrimary;
        if (MouseControl<Base>::tellPress(button) && isClick)
            if (ZalmoWidget* widget = this->getWidget())
                widget->notifyClick();
        return static_cast<bool>(self);
    }
};

}
