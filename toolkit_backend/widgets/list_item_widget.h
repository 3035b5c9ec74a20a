#pragma once

#include "toolkit/peers/list_interfaces.h"
#include "toolkit/peers/ui_widget.h"

namespace Vantix {

// The widget of an item of any list. It has no control of its own: the list has a row for it, as long as both
// widgets live. The items of a node are rows of the same list.
class ZalmoListItemWidget : public UIWidget, public UIWidgetListItemInterface
{
public:
    // Error -33 where there is no list.
    explicit ZalmoListItemWidget(ElementBase& element);
    ~ZalmoListItemWidget() override;

    bool isValid() const override { return UIWidget::isValid() && getListWidget(); }
    void* getInterface(UIWidgetInterfaceID id) const override;
    UIWidgetGState& getGState() const override { return *m_gstate; }

    Size getPreferredSize() const override { return getList().itemGetPreferredSize(getItem()); }
    bool getEnabled() const override { return getList().itemGetEnabled(getItem()); }
    void setEnabled(bool isEnabled) override { getList().itemSetEnabled(getItem(), isEnabled); }
    String getText() override { return getList().itemGetText(getItem()); }
    void setText(const String& text) override { getList().itemSetText(getItem(), text); }
    const UIImage* getImage() const override { return m_image.get(); }
    void setImage(const UIImage& image) override;

private:
    std::unique_ptr<UIWidgetGState> m_gstate;
    Ref<UIImage> m_image;
};

}
