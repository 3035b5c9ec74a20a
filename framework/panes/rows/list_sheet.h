#pragma once

#include "framework/controls/scrolling/sheet.h"
#include "framework/panes/rows/list_row.h"

namespace Zalmo {

// Invisible, above the outermost rows of a sheet.
class CListSheetRoot : public CListSheetNode
{
public:
    explicit CListSheetRoot(CListSheet& sheet)
        : m_sheet(sheet)
    {
    }
    CListSheet* getSheet() const override { return &m_sheet; }

protected:
    CPoint measure() override { return {}; }
    void loadChildren() override;

private:
    std::optional<int32_t> getTop() override;

    CListSheet& m_sheet;
};

// Shows a tree of rows as one list, each under the one before. One row is the current one: arrow keys and
// clicks choose it, and it hears messages before the sheet does. Which rows there are is up to a subclass, or
// to the code that fills the root.
class CListSheet : public CSheet
{
public:
    // From the mouse to a context menu.
    static constexpr int32_t kMenuDistance = 4;

    CListSheet(CView& parent, const ViewParameters& parameters);
    CListSheet(CView& parent, const CBuildContext& context);
    ~CListSheet() override;
    void dispose() override;

    // Made when it is first asked for.
    CListSheetRoot& getRoot() const;
    // Rows are laid out and drawn anew after this only.
    void relayout(Paint paint);
    void reloadNode(CListSheetNode& node, Paint paint);
    void setNodeExpanded(CListSheetNode& node, bool isExpanded, Paint paint);
    void setChildrenExpanded(CListSheetNode& node, bool isExpanded, Paint paint);

    CListSheetSlot* getCurrentRow() const { return m_current.get(); }
    // Null is none. True when it was another one.
    bool setCurrentRow(CListSheetSlot* row, Paint paint);
    // Expands what is above the row, and scrolls there.
    void showRow(CListSheetSlot& row);
    void redrawRow(CListSheetSlot& row, Paint paint);
    // Null beside all rows.
    CListSheetSlot* getRowAt(CPoint point) const;
    CListSheetSlot* getHotRow() const { return m_hot.get(); }
    CListSheetSlot* getMenuRow() const { return m_menuRow.get(); }
    void openContextMenu(const CMouseEvent& event, CMenu& menu, CListSheetSlot& row, bool selectsRow);

    // What the rows do that do not override it themselves.
    virtual void eraseRowBackground(CListSheetSlot& row, const RowPaint& paint);
    virtual CellMenu getRowContextMenu(CListSheetSlot& row, CPoint point) { return { getContextMenu() }; }
    virtual Anchor getRowMenuPlacement(CListSheetSlot& row, CPoint point);
    // The cursor that is then set.
    virtual CCursor& setRowCursor(CListSheetSlot& row, const CPointerEvent& event, CPoint point);
    virtual CCursor& setRowTrackingCursor(CListSheetSlot& row, const CPointerEvent& event, CPoint point);
    virtual void rowMouseDown(CListSheetSlot& row, const CMouseEvent& event, CPoint point);
    virtual void rowContextMouseDown(CListSheetSlot& row, const CMouseEvent& event, CPoint point);
    virtual bool rowMultiClick(CListSheetSlot& row, const CMouseEvent& event, uint32_t count, CPoint point);

    void initialize() override;
    void draw(const CPaintRecord& record) override;
    void frameChanged(const CRect& delta) override;
    CPoint getScrollEnd() const override;
    void primaryMouseDown(const CMouseEvent& event) override;
    bool primaryMultiClick(const CMouseEvent& event, uint32_t count) override;
    void contextMouseDown(const CMouseEvent& event) override;
    void mouseEnter(const CPointerEvent& event) override { updateHotRow(event); }
    void mouseMoved(const CPointerEvent& event) override { updateHotRow(event); }
    void mouseHover(const CPointerEvent& event) override { updateHotRow(event); }
    void mouseLeave() override { setHotRow(nullptr, 0); }
    void adjustCursor(const CPointerEvent& event) override;
    void adjustTrackingCursor(const CPointerEvent& event) override;
    bool handleSheetKey(const CKeyboardMessage& message) override;
    bool handleKey(const CKeyboardMessage& message) override;
    bool handleCommand(const CCommandMessage& message) override;
    bool handleValue(const CValueMessage& message) override;
    bool handleMenu(const CMenuMessage& message) override;

protected:
    // Hooks.
    virtual std::unique_ptr<CListSheetRoot> createRootNode();
    virtual void loadRootChildren(CListSheetNode& root) { }
    virtual void currentRowChanged(Paint paint) { }

private:
    friend CListSheetRoot;

    CPoint placeIn(CListSheetSlot& row, const CPointerEvent& event) const;
    void redrawSelection(CListSheetSlot& row, Paint paint);
    void redrawRect(const std::optional<CRect>& rect, Paint paint);
    void setHotRow(CListSheetSlot* row, uint32_t part);
    void updateHotRow(const CPointerEvent& event);
    bool canBeUsed() const { return isEnabled() && isActive(); }
    bool expandCurrent(bool isExpanded);
    template <class Message>
    bool isTakenByRow(const Message& message, bool (CListSheetSlot::*handle)(const Message&));
    void popUpMenu(const CMouseEvent& event, CMenu& menu, CListSheetSlot* row);

    mutable std::unique_ptr<CListSheetRoot> m_root;
    AliveGuard<CListSheetSlot> m_current;
    AliveGuard<CListSheetSlot> m_hot;
    uint32_t m_hotPart = 0;
    AliveGuard<CListSheetSlot> m_menuRow;
    AliveGuard<CListSheetSlot> m_pressed;
};

}
