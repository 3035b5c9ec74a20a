#pragma once

#include "toolkit/peers/list_interfaces.h"
#include "toolkit_backend/widgets/zalmo_widget.h"

namespace Vantix {

// Base of the widgets of lists. Their control lies in a frame, with scroll bars or a title beside it: that is
// what has the element's place.
//
// Each item has a row in the control; its index is that of the item's widget.
class ZalmoListWidget : public ZalmoWidget, public UIWidgetListInterface
{
public:
    ~ZalmoListWidget() override;
    void invalidate() override;
    void* getInterface(UIWidgetInterfaceID id) const override;

    VxCore::Rect getWindowBounds() const override;
    VxCore::Rect getBounds() const override;
    void setBounds(const VxCore::Rect& bounds) override;
    bool getVisible() const override { return m_frame.get()->isVisible(); }
    void setVisible(bool isVisible) override { m_frame.get()->setShown(isVisible); }

    // The user has selected something.
    bool handleValue(const Zalmo::CValueMessage& message) override;

    Items getSelectedItems() const override;
    std::unique_ptr<UIWidgetGState> newItemGState(UIWidget& itemWidget) override;
    // No list of this back end has these.
    bool itemGetChecked(ListItemElement&) const override { return false; }
    void itemSetChecked(ListItemElement&, bool) override { }
    bool itemGetExpanded(ListItemElement&) const override { return false; }
    void itemSetExpanded(ListItemElement&, bool) override { }
    // Items are selected by way of their list.
    void itemSetSelected(ListItemElement&, bool) override;

protected:
    using ZalmoWidget::ZalmoWidget;

    void setControl(Zalmo::CPane& frame, Zalmo::CPane& control);
    Zalmo::CPane& getFrame() const { return *m_frame.get(); }
    // The frame has got another size.
    virtual void placeControl() = 0;

    // Of the item's row; -1 without one.
    static int indexOf(const ListItemElement& item);
    static bool isSeparator(const UIWidget& itemWidget);

private:
    Zalmo::AliveGuard<Zalmo::CPane> m_frame;
};

}
