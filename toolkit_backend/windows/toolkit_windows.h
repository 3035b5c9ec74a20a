#pragma once

#include "framework/core/messages/message.h"
#include "framework/core/values/framework_ids.h"
#include "framework/views/dialog.h"
#include "framework/views/floater.h"
#include "toolkit/elements/running_handler.h"
#include "toolkit_backend/windows/window_widget.h"

namespace Vantix {

// What the toolkit's windows add to those of the framework. Their widget decides whether they close.
template <class Base> class ToolkitWindow : public Base
{
public:
    ToolkitWindow(
        ZalmoWindowWidget& widget, Zalmo::CExecutable& supervisor, const Zalmo::WindowParameters& parameters)
        : Base(&supervisor, parameters)
        , m_widget(widget)
    {
    }

    // Their controls are not needed afterwards: a window that opens again gets new ones.
    void destroyContents() override { this->destroyChildren(); }

    bool handleCommand(const Zalmo::CCommandMessage& message) override
    {
        const Zalmo::FrameworkIDs& ids = Zalmo::frameworkIDs();
        if (message.id() != ids.windowCloseBox && message.id() != ids.closeCommand)
            return Base::handleCommand(message);
        if (m_widget)
            m_widget->close();
        return true;
    }
    // What a script has chosen for a key comes before what the window does with it.
    bool handleKey(const Zalmo::CKeyboardMessage& message) override
    {
        const Zalmo::AliveGuard self(*this);
        return (m_widget && m_widget->tellKey(message)) || !self || Base::handleKey(message);
    }
    bool answerKey(const Zalmo::CKeyboardMessage& message) override
    {
        const Zalmo::AliveGuard self(*this);
        return (m_widget && m_widget->pressShortcut(message)) || !self || Base::answerKey(message) || !self
            || (m_widget && m_widget->closeForKey(message));
    }
    bool showsProgress() const override
    {
        return m_widget && RunningHandler::hasShown(m_widget->getElement());
    }
    // A handler works behind a progress palette.
    bool isBusy() const override { return m_widget && RunningHandler::isBusyIn(m_widget->getElement()); }

    // Those that wait for it are free before it is gone, so that the system can go on with one of them.
    void hide() override
    {
        if (m_widget)
            m_widget->endModality();
        Base::hide();
    }
    void onActivate() override
    {
        Base::onActivate();
        if (m_widget)
            m_widget->activationChanged(true);
    }
    void deactivate() override
    {
        // The handlers of its elements run before its own, and may ask.
        if (m_widget && this->isActive())
            m_widget->getElement().storePropertyValue(kVnProperty_Active, false, ElementBase::From::Widget);
        Base::deactivate();
    }
    void onDeactivate() override
    {
        Base::onDeactivate();
        if (m_widget)
            m_widget->activationChanged(false);
    }

    Zalmo::CPoint getMinimumSize() const override
    {
        const Zalmo::CPoint least = Base::getMinimumSize();
        const Zalmo::CPoint wanted = getSizeLimit(kVnProperty_MinimumSize, least);
        return { std::max(wanted.x, least.x), std::max(wanted.y, least.y) };
    }
    Zalmo::CPoint getMaximumSize() const override
    {
        return getSizeLimit(kVnProperty_MaximumSize, Base::getMaximumSize());
    }

    // A color that a script has chosen comes before that of the theme.
    Zalmo::Background getBackgroundBrush() const override
    {
        const bool hasOwn = this->hasBackgroundBrush(Zalmo::ForState { this->isEnabledSelf() });
        return hasOwn ? Zalmo::CView::getBackgroundBrush() : Base::getBackgroundBrush();
    }

protected:
    ZalmoWindowWidget* getWidget() const { return m_widget.get(); }

private:
    Zalmo::CPoint getSizeLimit(PropertyID id, Zalmo::CPoint usual) const
    {
        return m_widget ? m_widget->getSizeLimit(id, usual) : usual;
    }

    const Zalmo::AliveGuard<ZalmoWindowWidget> m_widget;
};

// Its default and its cancel button close it, unless the script has a handler for their click.
class VantixZalmoDialog : public ToolkitWindow<Zalmo::CDialog>
{
public:
    using ToolkitWindow::ToolkitWindow;

    bool handleCommand(const Zalmo::CCommandMessage& message) override;
    bool answerKey(const Zalmo::CKeyboardMessage& message) override;
    // It lies over the window that was shown last.
    HWND getOwnerWindowHandle() override;

private:
    void findLaterButtons();
    int closeValueOf(const Zalmo::CMessenger* button) const;
};

class VantixZalmoPalette : public ToolkitWindow<Zalmo::CFloater>
{
public:
    using ToolkitWindow::ToolkitWindow;
};

class VantixZalmoWindow : public ToolkitWindow<Zalmo::CWindow>
{
public:
    using ToolkitWindow::ToolkitWindow;

    HWND getOwnerWindowHandle() override;
};

}
