#pragma once

#include "framework/drawing/system_port.h"
#include "toolkit_backend/widgets/zalmo_widget.h"

namespace Vantix {

// What all controls of the toolkit add to those of the framework: the element hears of the keyboard coming
// and going, and may draw itself.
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

// Labels and pictures are clicked as soon as they are pressed.
template <class Base> class PressedControl : public WidgetControl<Base>
{
public:
    using WidgetControl<Base>::WidgetControl;

    void primaryMouseDown(const Zalmo::CMouseEvent& event) override
    {
        const Zalmo::AliveGuard self(*this);
        if (ZalmoWidget* widget = this->getWidget())
            widget->uiElementNotifyEvent("onClick");
        if (self)
            WidgetControl<Base>::primaryMouseDown(event);
    }
};

}
