#pragma once

#include "toolkit_backend/widgets/list_widget.h"

namespace Vantix {

// There is no control for trees, and a text in its place says so. Scripts can fill the tree all the same.
class ZalmoTreeViewWidget : public ZalmoListWidget
{
public:
    explicit ZalmoTreeViewWidget(ElementBase& element);

    // The text can be read, however little is in the tree.
    Size getFrameSize(Size content) override;

    Size getItemSize() const override { return {}; }
    void setItemSize(Size) override { }
    bool allowsSeveralItems() const override { return true; }
    bool setSelectedItems(const Items&) override { return false; }
    void revealItem(const UIWidget&) override { }

    Size itemGetPreferredSize(ListItemElement&) const override { return {}; }
    String itemGetText(ListItemElement&) override { return {}; }
    void itemSetText(ListItemElement&, const String&) override { }
    void itemSetImage(ListItemElement&, const UIImage&) override { }
    void itemSetEnabled(ListItemElement&, bool) override { }
    bool itemGetSelected(ListItemElement&) const override { return true; }
    void itemSetSelected(ListItemElement&, bool) override { }

protected:
    void placeControl() override { }
};

}
