#pragma once

#include "framework/controls/lists/cell_layout.h"
#include "framework/controls/lists/cell_selection.h"
#include "framework/controls/lists/cell_sheet_item.h"
#include "framework/controls/scrolling/sheet.h"
#include <memory>

namespace Zalmo {

// A sheet of cells, numbered from 0, of which the user selects one or some. They lie in a grid, a column or a
// row (see CellLayout), and each can have an item that says what is in it; only such a cell can be selected.
//
// Whatever a cell looks like and does can be changed for all of them here, by a subclass, or for one by its
// item. The supervisor hears of a selection by value messages with the codes of CValueMessage.
class CCellSheet : public CSheet
{
public:
    // In place of a code: no message is sent.
    static constexpr uint32_t kQuietly = 0;

    CCellSheet(CView& parent, const ViewParameters& parameters, const CellParameters& cells);
    CCellSheet(CView& parent, const CBuildContext& context);
    CCellSheet(CView& parent, const CBuildContext& context, const ViewParameters& parameters,
        const CellParameters& cells);
    ~CCellSheet() override;
    void dispose() override;
    void initialize() override;

    // Items. Null and -1 when there is none.
    int32_t getItemCount() const { return static_cast<int32_t>(m_items.size()); }
    CCellSheetItem* itemAt(int32_t index) const;
    int32_t indexOfItem(const CCellSheetItem* item) const;
    // It is being deleted.
    virtual void itemRemoved(CCellSheetItem&) { }
    void invalidateItemSizes();
    // An item has got another length.
    void forgetLengths() { m_hasLengths = false; }

    // Cells. Without a change nothing is laid out anew.
    const CellParameters& getCells() const { return m_cells; }
    void setLayout(const CellParameters& cells, Paint paint = Paint::Later);
    void setCellSize(CPoint size, Paint paint = Paint::Later);
    void setCellSpacing(CPoint spacing, Paint paint = Paint::Later);
    void setFrameInsets(const CRect& insets, Paint paint = Paint::Later);
    void setFlowRight(bool isOn, Paint paint = Paint::Later) { setOption(kCellSheet_FlowRight, isOn, paint); }
    void setOneDimension(bool isOn, Paint paint = Paint::Later)
    {
        setOption(kCellSheet_OneDimension, isOn, paint);
    }
    void setSizeVariable(bool isOn, Paint paint = Paint::Later)
    {
        setOption(kCellSheet_SizeVariable, isOn, paint);
    }
    void setVariableResizes(bool isOn, Paint paint = Paint::Later)
    {
        setOption(kCellSheet_VariableResizes, isOn, paint);
    }
    // Those before the first that has changed are not drawn again.
    void setCellCount(int32_t count, int32_t firstChanged, Paint paint = Paint::Later);
    void relayout(Paint paint = Paint::Later);
    // Without any cells and items, and then with those that there are now.
    void clearCells(Paint paint);
    void reloadCells(Paint paint);
    // How many cells there are to load. Subclasses can make the items here.
    virtual int32_t getSourceCount() { return m_cells.count; }

    // Where they are, in the sheet's coordinates. Cells are named by column and row, or by their index.
    CPoint getCellSize() const { return layout().cellSize(); }
    CRect getCellArea() const;
    CPoint cellOfIndex(int32_t index) const { return layout().cellOfIndex(index); }
    int32_t indexOfCell(CPoint cell) const { return layout().indexOfCell(cell); }
    CRect getCellRect(CPoint cell) const { return contentToLocal(layout().rectOf(cell)); }
    // With the gaps around it.
    CRect getCellFrame(CPoint cell) const { return contentToLocal(layout().frameOf(cell)); }
    std::optional<CellSpan> getCellsInRect(const CRect& rect) const;
    // -1 beside all cells.
    int32_t hitTest(CPoint point) const { return layout().hitTest(localToContent(point)); }

    // The selection.
    bool hasSelection() const;
    CellSelection::Extent getSelectionRange() const { return CellSelection::extentOf(getSelectionMask()); }
    CellMask getSelectionMask() const;
    // In ascending order.
    const std::vector<int32_t>& getSelectedCells() const { return m_selected; }
    // These draw the cells that change, and tell the supervisor with the code when there are any. The first
    // one takes them in ascending order, and time only for those that are and were selected.
    bool selectCells(std::vector<int32_t> cells, uint32_t code, Paint paint = Paint::Later);
    bool setSelectionMask(const CellMask& mask, uint32_t code, Paint paint = Paint::Later);
    // Keys go on from its anchor.
    void setAnchor(int32_t index) { m_anchor = index; }
    bool setSelection(const CellSelection& selection, uint32_t code, Paint paint = Paint::Later);
    void selectNone(uint32_t code, Paint paint = Paint::Later);
    void selectAll(uint32_t code, Paint paint = Paint::Later);
    void selectRange(int32_t first, int32_t last, Paint paint = Paint::Later);
    void selectCell(int32_t index, Extend extend, Toggle toggle, uint32_t code, Paint paint = Paint::Later);
    void selectFirst();
    void selectLast();
    void moveSelection(CellStep step, Extend extend);
    void notifySelection(uint32_t code);
    void revealCell(int32_t index, Reveal reveal = Reveal::WhenHidden);
    void invalidateCell(int32_t index, Paint paint);

    // Drawing. By default cells are empty and the gaps between them black.
    virtual void drawCell(const CellPaint& cell);
    virtual void eraseCell(const CellPaint& cell);
    virtual void drawSpacing(const CPaintRecord& record);
    virtual void drawMarked(const CPaintRecord& record);
    // Where there are no cells.
    virtual void drawEmpty(const CPaintRecord& record) { eraseBackground(record); }
    // Around the cells that are being selected with the mouse.
    virtual void drawBandFrame(CSystemPort& port, const CRect& rect);

    // What the pointer is over: a cell, and a part of it that the cell gives a number. Cells that answer none
    // look the same all the time.
    virtual std::optional<uint32_t> getHoverPart(const CellPlace&) { return 0; }
    void setHover(int32_t index, uint32_t part, Paint paint);

    virtual CCursor& getSheetCursor(const CPointerEvent& event);
    virtual CCursor& getSheetContextCursor(const CPointerEvent& event);
    virtual CCursor& getCellCursor(const CPointerEvent& event, const CellPlace& place);
    virtual CCursor& getCellContextCursor(const CPointerEvent& event, const CellPlace& place);

    // Presses, in a cell and beside all of them.
    virtual void cellMouseDown(const CMouseEvent& event, const CellPlace& place);
    virtual void cellContextDown(const CMouseEvent& event, const CellPlace& place);
    virtual bool cellMultiClick(const CMouseEvent&, uint32_t count, const CellPlace&) { return false; }
    virtual void mouseDownOutside(const CMouseEvent& event);
    virtual void contextDownOutside(const CMouseEvent& event);

    // Context menus. The cell whose menu is open hears what it says first.
    virtual CMenu* getSheetContextMenu(const CPointerEvent&) { return getContextMenu(); }
    virtual CellMenu getCellContextMenu(const CellPlace&) { return { getContextMenu() }; }
    void popUpContextMenu(const CMouseEvent& event, CMenu& menu, int32_t index);

    void draw(const CPaintRecord& record) override;
    void frameChanged(const CRect& delta) override;
    ScrollSteps getScrollSteps() const override;
    CPoint getScrollEnd() const override;
    void primaryMouseDown(const CMouseEvent& event) override;
    bool primaryMultiClick(const CMouseEvent& event, uint32_t count) override;
    void contextMouseDown(const CMouseEvent& event) override;
    void mouseEnter(const CPointerEvent& event) override { updateHover(event); }
    void mouseMoved(const CPointerEvent& event) override { updateHover(event); }
    void mouseHover(const CPointerEvent& event) override { updateHover(event); }
    void mouseLeave() override { setHover(-1, 0, Paint::Now); }
    void adjustCursor(const CPointerEvent& event) override;
    void adjustTrackingCursor(const CPointerEvent& event) override;
    bool handleSheetKey(const CKeyboardMessage& message) override;
    bool handleKey(const CKeyboardMessage& message) override;
    bool handleCommand(const CCommandMessage& message) override;
    bool handleValue(const CValueMessage& message) override;
    bool handleMenu(const CMenuMessage& message) override;

protected:
    // For subclasses that have items. The count of cells is another thing: see setCellCount.
    void insertItemAt(int32_t index, std::unique_ptr<CCellSheetItem> item);
    std::unique_ptr<CCellSheetItem> takeItemAt(int32_t index);
    virtual void removeAllItems();
    void forgetPointer();

private:
    const CellLayout& layout() const;
    void setOption(CellSheetOption option, bool isOn, Paint paint);
    enum class Invalidate : bool { No, Yes };
    void layOut(Invalidate invalidate);
    // Whether anything of the cells from that one on can be seen.
    bool isSeenFrom(int32_t index) const;
    CellSelection getSelection() const;
    // By a key. -1 reveals none.
    void selectAndReveal(const CellSelection& selection, int32_t index);

    std::optional<CellPlace> cellAt(const CPointerEvent& event) const;
    bool canBeUsed() const { return isEnabled() && isActive(); }
    template <class Message>
    bool isTakenByContextCell(const Message& message, bool (CCellSheetItem::*handle)(const Message&));
    void updateHover(const CPointerEvent& event);
    // Of the cell's item, or else of the sheet.
    template <class OfItem, class OfSheet, class... Arguments>
    decltype(auto) ask(int32_t index, OfItem ofItem, OfSheet ofSheet, const Arguments&... arguments);

    CellParameters m_cells;
    std::vector<std::unique_ptr<CCellSheetItem>> m_items;
    mutable std::size_t m_lastFound = 0;
    std::vector<int32_t> m_selected;
    mutable CellLayout m_layout;
    mutable bool m_hasLengths = false;
    // All -1 for none.
    int32_t m_anchor = -1;
    int32_t m_hoverCell = -1;
    uint32_t m_hoverPart = 0;
    int32_t m_contextCell = -1;
    int32_t m_lastClickCell = -1;
};

template <class OfItem, class OfSheet, class... Arguments>
decltype(auto) CCellSheet::ask(int32_t index, OfItem ofItem, OfSheet ofSheet, const Arguments&... arguments)
{
    CCellSheetItem* item = itemAt(index);
    return item ? (item->*ofItem)(arguments...) : (this->*ofSheet)(arguments...);
}

}
