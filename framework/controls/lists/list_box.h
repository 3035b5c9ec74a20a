#pragma once

#include "framework/controls/lists/cell_sheet.h"
#include "framework/controls/lists/list_box_item.h"
#include "framework/controls/own_colors.h"
#include "framework/platform/font.h"
#include <map>

namespace Zalmo {

// What a list box looks like beside the rows in it.
struct ListBoxLook
{
    // ListBoxOption bits.
    uint32_t options = kListBox_NoOptions;
    CFont font = CFont();
    CRect insets = {};
    // Less than 1 is what the rows need.
    CPoint cellSize = {};
    CPoint spacing = {};
};

// A column of rows, which are all as high as the highest one and as wide as the widest. Positions count from
// 1; 0 is none, or the first. Indexes count from 0, as those of cells.
class CListBox : public CCellSheet
{
public:
    CListBox(CView& parent, const ViewParameters& parameters, const ListBoxLook& look);
    CListBox(CView& parent, const CBuildContext& context);

    // Null when there is none.
    CListBoxItem* getItem(int32_t index) const;
    CListBoxItem* getItemOneBased(int32_t position) const { return getItem(position - 1); }
    // 0 also for one that is not there.
    int32_t getItemIndex(const CListBoxItem* item) const { return std::max(indexOfItem(item), 0); }
    int32_t getItemNumber(const CListBoxItem* item) const { return indexOfItem(item) + 1; }

    // The first one that is selected. Selecting through these functions sends no message.
    int32_t getSelectedNumber() const;
    void selectNumber(int32_t position, Paint paint);

    // Positions behind the end mean the end.
    void insertItem(std::unique_ptr<CListBoxItem> item, int32_t position, Paint paint);
    void appendItem(std::unique_ptr<CListBoxItem> item, Paint paint);
    void prependItem(std::unique_ptr<CListBoxItem> item, Paint paint);
    void insertTitle(const CStr& title, int32_t position, Paint paint);
    void appendTitle(const CStr& title, Paint paint);
    void prependTitle(const CStr& title, Paint paint);
    void removeItem(int32_t position, Paint paint);
    void removeAllRows(Paint paint);
    void reload(Paint paint) { reloadCells(paint); }
    // Where subclasses put in the rows of a list that is loaded anew.
    virtual void fillItems() { }
    // Whatever has changed in the rows: all is measured and drawn again.
    void itemsChanged(Paint paint);
    // The row had that extent before.
    void itemChanged(CListBoxItem& item, CPoint extentBefore, Paint paint);

    const CFont& getFont() const { return m_font; }
    void setFont(const CFont& font);
    int32_t getTextWidth(const CStr& text) const;
    virtual OwnColors getOwnColors() const { return {}; }
    Background getBackgroundBrush() const override;

    // What the rows need.
    int32_t getMaxItemWidth();
    int32_t getMaxIconHeight();
    int32_t getDefaultItemHeight();
    void updateCellSize();

    std::optional<uint32_t> getHoverPart(const CellPlace&) override { return {}; }
    int32_t getSourceCount() override;

protected:
    void removeAllItems() override;

private:
    void finishLook();
    // Another extent in place of one; 0 is none, for a row that comes or goes.
    void replaceExtent(CPoint before, CPoint now);

    CFont m_font;
    // How many rows have each width, and how many pictures each height, once they are known.
    using Lengths = std::map<int32_t, int32_t>;
    std::optional<Lengths> m_widths;
    std::optional<Lengths> m_iconHeights;
};

}
