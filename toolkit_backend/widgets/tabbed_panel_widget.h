#pragma once

#include "framework/panes/tabs/tabbed_frame.h"
#include "toolkit/peers/panel_interfaces.h"
#include "toolkit_backend/widgets/container_widget.h"

namespace Vantix {

class CVNTabbedPane;

// A row of tabs with one page in front. The pages are made by their own widgets.
class ZalmoTabbedPanelWidget : public ZalmoContainerWidget, public UIWidgetSelectionInterface
{
public:
    explicit ZalmoTabbedPanelWidget(ElementBase& element);

    void* getInterface(UIWidgetInterfaceID id) const override;
    void fontChanged(const Zalmo::CFont& font) override;
    Size getPreferredSize() const override { return {}; }
    Size getFrameSize(Size content) override;
    String getTitle() override { return "Tab"; }
    void setTitle(const String&) override { }

    // The page in front. There is always one, as long as one can be used.
    LiveObject* getSelection() const override;
    bool setSelection(LiveObject* child) override;
    // Another page has come to the front.
    bool handleValue(const Zalmo::CValueMessage& message) override;

    // What the pages need. No two of them ever have the same id.
    Zalmo::CTabbedFrame& getFrame() const { return controlAs<Zalmo::CTabbedFrame>(); }
    Zalmo::CObjID makePageID();
    void pageAdded(CVNTabbedPane& page);
    void selectFirstEnabled();

private:
    CVNTabbedPane* getPageAt(uint32_t index) const;

    uint32_t m_pageCount = 0;
};

}
