#pragma once

#include "framework/panes/tabs/tabbed_pane.h"
#include "toolkit/peers/panel_interfaces.h"
#include "toolkit_backend/widgets/container_widget.h"
#include "toolkit_backend/widgets/widget_control.h"

namespace Vantix {

class ZalmoTabbedPanelWidget;

class CVNTabbedPane : public WidgetControl<Zalmo::CTabbedPane>
{
public:
    using WidgetControl::getWidget;
    using WidgetControl::WidgetControl;
};

// A page of a tabbed panel, with its tab.
class ZalmoTabWidget : public ZalmoContainerWidget, public UIWidgetTabInterface
{
public:
    // Error -33 when the element is not in a tabbed panel.
    explicit ZalmoTabWidget(ElementBase& element);

    CVNTabbedPane& getPage() const { return controlAs<CVNTabbedPane>(); }
    bool isInFront() const;

    // Another page comes to the front in its place.
    void invalidate() override;
    void* getInterface(UIWidgetInterfaceID id) const override;
    // So that a layout leaves room for all tabs.
    Size getMinimumSize() const override;
    // The panel places its pages.
    void setBounds(const VxCore::Rect&) override { }

    bool getActive() const override { return m_isActive; }
    void setActive(bool isActive) override;
    void setEnabled(bool isEnabled) override;
    // Pages behind the one in front are covered, not hidden.
    bool getVisible() const override { return !isInFront() || getPage().isShownSelf(); }
    void setVisible(bool isVisible) override;

    // On the tab.
    String getText() override;
    void setText(const String& text) override;

private:
    const Zalmo::AliveGuard<ZalmoTabbedPanelWidget> m_panel;
    bool m_isActive = false;
};

}
