/*
 * Declares a list widget whose control is a combo box, with a static text beside it for the title.
 * A call about one item brings its element, and findRow() turns that element into a row of the
 * combo box. Text set on the widget as a whole goes to the title, while the text of a row goes
 * through itemSetText().
 */
#pragma once

#include "toolkit_backend/widgets/list_widget.h"

namespace Zalmo {

class CComboItem;
class CStaticText;

}

namespace Vantix {

class CVNComboBox;

// A box with the selected item, which opens the list. The title stands to its left.
class ZalmoDropDownListWidget : public ZalmoListWidget
{
public:
    explicit ZalmoDropDownListWidget(ElementBase& element);

    void fontChanged(const Zalmo::CFont& font) override;
    Size getFrameSize(Size content) override;
    String getTitle() override;
    void setTitle(const String& title) override;
    // Text and title are one thing here: both pairs of calls end in getTitle() and setTitle().
    String getText() override { return getTitle(); }
    void setText(const String& text) override { setTitle(text); }

    Size getItemSize() const override { return m_itemSize; }
    // This only stores the size, which getItemSize() hands back; it starts at 80 by 13.
    void setItemSize(Size size) override { m_itemSize = size; }
    bool allowsSeveralItems() const override { return false; }
    bool setSelectedItems(const Items& items) override;

    Size itemGetPreferredSize(ListItemElement& item) const override;
    String itemGetText(ListItemElement& item) override;
    void itemSetText(ListItemElement& item, const String& text) override;
    void itemSetImage(ListItemElement& item, const UIImage& image) override;
    bool itemGetEnabled(ListItemElement& item) const override;
    void itemSetEnabled(ListItemElement& item, bool isEnabled) override;
    void itemSetExpanded(ListItemElement& item, bool isExpanded) override;
    bool itemGetSelected(ListItemElement& item) const override;

protected:
    void placeControl() override;
    void itemAdded(UIWidget& itemWidget, int index) override;
    void itemRemoved(UIWidget& itemWidget, Row row) override;

private:
    CVNComboBox& combo() const;
    // Null for a separator, which has nothing to change.
    Zalmo::CComboItem* findRow(const ListItemElement& item) const;
    int getTitleWidth() const;

    Zalmo::CStaticText* m_title;
    Size m_itemSize { 80, 13 };
};

}
