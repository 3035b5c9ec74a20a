#pragma once

#include "framework/controls/lists/cell_sheet_item.h"
#include "framework/core/alive_guard.h"
#include <memory>
#include <vector>

namespace Zalmo {

class CListSheet;
class CListSheetNode;

// A row that has to be drawn. The row takes what it has painted out of `unpainted`; the rest gets the sheet's
// background.
struct RowPaint
{
    CSystemPort& port;
    CRect rect;
    // 0 for the outermost rows.
    int32_t depth;
    CRegion& unpainted;
};

// A row of a list sheet. Rows form a tree, in which a node owns the rows below it. Subclasses say how large a
// row is and what is in it; everything else has a default, which the sheet can change for all its rows.
// Points are counted from the row's corner.
class CListSheetSlot : public Guarded
{
public:
    CListSheetSlot() = default;
    virtual ~CListSheetSlot() = default;
    CListSheetSlot(const CListSheetSlot&) = delete;
    CListSheetSlot& operator=(const CListSheetSlot&) = delete;

    // Null for a row that is in no sheet.
    CListSheetNode* getParent() const { return m_parent; }
    virtual CListSheet* getSheet() const;
    virtual CListSheetNode* toNode() { return nullptr; }
    bool isBelow(const CListSheetNode& node) const;
    // As they stand under each other; null at the ends.
    CListSheetSlot* getNextRow();
    CListSheetSlot* getPreviousRow();

    // See CListSheet::setCurrentRow.
    bool isSelected() const { return m_isSelected; }
    virtual void setSelected(bool isSelected) { m_isSelected = isSelected; }

    // Measured once, until it is invalidated. A row without height is invisible.
    CPoint getSize();
    void invalidateSize();
    // With the rows below that are shown.
    virtual CPoint getTotalSize() { return getSize(); }
    // In the sheet's coordinates; nothing while a node above is collapsed.
    std::optional<CRect> getRect() { return rectOfHeight(getSize().y); }
    std::optional<CRect> getTreeRect() { return rectOfHeight(getTotalSize().y); }
    bool isShown() { return getTop().has_value(); }
    // Expands the nodes above.
    void reveal();
    void redraw(Paint paint);

    // Erases the row.
    virtual void draw(const RowPaint& paint);
    virtual std::optional<uint32_t> getHoverPart(CPoint) { return 0; }
    virtual CellMenu getContextMenu(CPoint point);
    // Where it opens for a click on the point.
    virtual CView::Anchor getContextMenuPlacement(CPoint point);
    virtual CCursor& getCursor(const CPointerEvent& event, CPoint point);
    // For a click that opens the menu, where there is one.
    virtual CCursor& getTrackingCursor(const CPointerEvent& event, CPoint point);
    virtual void mouseDown(const CMouseEvent& event, CPoint point);
    virtual void contextDown(const CMouseEvent& event, CPoint point);
    // Opens and closes a node.
    virtual bool multiClick(const CMouseEvent& event, uint32_t count, CPoint point);

    // The current row, and the one whose menu is open, hear the sheet's messages first.
    virtual bool handleMenu(const CMenuMessage&) { return false; }
    virtual bool handleCommand(const CCommandMessage&) { return false; }
    virtual bool handleValue(const CValueMessage&) { return false; }
    virtual bool handleKey(const CKeyboardMessage&) { return false; }

protected:
    virtual CPoint measure() = 0;
    void drawAt(CSystemPort& port, const CRect& rect, int32_t depth, CRegion& unpainted);

private:
    friend CListSheetNode;

    virtual std::optional<int32_t> getTop();
    std::optional<CRect> rectOfHeight(int32_t height);

    CListSheetNode* m_parent = nullptr;
    std::optional<CPoint> m_size;
    bool m_isSelected = false;
};

// A row that can have child rows. It loads them when they are first asked for.
class CListSheetNode : public CListSheetSlot
{
public:
    ~CListSheetNode() override;

    CListSheetNode* toNode() override { return this; }
    // Whether selecting the node selects all below it.
    virtual bool selectionIncludesChildren() const { return false; }
    void setSelected(bool isSelected) override;

    bool isLoaded() const { return m_isLoaded; }
    bool isExpanded() const { return m_isExpanded; }
    // False when nothing changes: a node without rows stays collapsed.
    bool setExpanded(bool isExpanded);

    // True when they were loaded by this call.
    bool load();
    bool reload();
    // With the nodes below: all of them, or those that are shown.
    enum class Levels : bool { Shown, All };
    bool loadTree(Levels levels);
    // The next load begins anew. Until then the rows stay, unless they are discarded.
    void unload();
    void discardChildren();
    // Operations on the rows load them first.
    uint32_t getChildCount() const { return static_cast<uint32_t>(m_children.size()); }
    CListSheetSlot& getChildAt(uint32_t index) const { return *m_children[index]; }
    // The count when it is none of them.
    uint32_t indexOfChild(const CListSheetSlot* row) const;
    // Behind the end means the end.
    void insertChild(std::unique_ptr<CListSheetSlot> row, uint32_t index);
    void appendChild(std::unique_ptr<CListSheetSlot> row) { insertChild(std::move(row), UINT32_MAX); }
    void moveChild(uint32_t from, uint32_t to);
    void removeChildAt(uint32_t index);
    void clearChildren();

    CPoint getTotalSize() override;
    CPoint getChildrenSize();
    // Something below has another size.
    virtual void childrenChanged();
    void drawTree(CSystemPort& port, const CRect& sheet, int32_t top, int32_t depth, CRegion& unpainted);
    void drawChildren(CSystemPort& port, const CRect& sheet, int32_t top, int32_t depth, CRegion& unpainted);
    // The height is counted from the node's first row on.
    CListSheetSlot* findRowAt(int32_t height);

protected:
    // Hooks.
    virtual void loadChildren() { }
    virtual bool canExpand() { return getChildCount() > 0; }
    virtual void didExpand() { }
    virtual bool canCollapse() { return true; }
    virtual void didCollapse() { }

private:
    friend CListSheetSlot;

    void deleteChildren();
    void showExpanded(bool isExpanded);
    std::optional<int32_t> getTopOf(const CListSheetSlot& row);

    std::vector<std::unique_ptr<CListSheetSlot>> m_children;
    std::optional<CPoint> m_childrenSize;
    bool m_isLoaded = false;
    bool m_isExpanded = false;
};

}
