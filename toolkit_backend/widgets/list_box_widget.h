#pragma once

#include "toolkit_backend/widgets/list_widget.h"

namespace Zalmo {

class CListBox;
class CListBoxItem;

}

namespace Vantix {

// A column of items between scroll bars. Several can be selected when the script has asked for it.
class ZalmoListBoxWidget : public ZalmoListWidget
{
public:
    explicit ZalmoListBoxWidget(ElementBase& element);

    void fontChanged(const Zalmo::CFont& font) override;
    Size getFrameSize(Size content) override;
    // The user has clicked twice.
    static constexpr uint32_t kDoubleClick = 'dclk';
    bool handleValue(const Zalmo::CValueMessage& message) override;

    Size getItemSize() const override;
    void setItemSize(Size size) override;
    Items getSelectedItems() const override;
    bool allowsSeveralItems() const override;
    bool setSelectedItems(const Items& items) override;
    bool deselectItem(ListItemElement& item) override;
    void revealItem(const UIWidget& itemWidget) override;

    Size itemGetPreferredSize(ListItemElement& item) const override;
    String itemGetText(ListItemElement& item) override;
    void itemSetText(ListItemElement& item, const String& text) override;
    void itemSetImage(ListItemElement& item, const UIImage& image) override;
    bool itemGetEnabled(ListItemElement& item) const override;
    void itemSetEnabled(ListItemElement& item, bool isEnabled) override;
    bool itemGetSelected(ListItemElement& item) const override;

protected:
    // The scroller sees to it, and to the room of the bars that are not needed.
    void placeControl() override { }
    void itemAdded(UIWidget& itemWidget, int index) override;
    void itemRemoved(UIWidget& itemWidget, Row row) override;

private:
    Zalmo::CListBox& list() const;
    // Null for a separator, which has nothing to change.
    Zalmo::CListBoxItem* findRow(const ListItemElement& item) const;

    // What the scroll bars and the frame take.
    Size m_around;
};

}
