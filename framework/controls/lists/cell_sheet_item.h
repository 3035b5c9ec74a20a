#pragma once

#include "framework/core/values/rect.h"
#include "framework/drawing/region.h"
#include "framework/views/view.h"
#include <optional>

namespace Zalmo {

class CCellSheet;
class CCursor;
class CMenu;

// A point in a cell, counted from its corner.
struct CellPlace
{
    int32_t index = -1;
    CPoint point;
};

// A cell that has to be drawn. The item draws within the rectangle, takes what it has painted out of
// `unpainted`, and adds what the sheet is to fill as a gap or as a mark.
struct CellPaint
{
    // All of the rectangle is painted, and all around it is gap.
    void finish() const;

    CSystemPort& port;
    int32_t index;
    CRect rect;
    // With the gaps around it.
    CRect frame;
    bool isHovered;
    CRegion& unpainted;
    CRegion& gaps;
    CRegion& marks;
};

struct CellMenu
{
    // Null is none.
    CMenu* menu = nullptr;
    bool selectsCell = false;
};

// What is in a cell of a sheet, which owns it. A cell can do without: then the sheet says what it looks like
// and does. So it does for every item, too, that does not override an operation.
class CCellSheetItem
{
public:
    explicit CCellSheetItem(CCellSheet& sheet)
        : m_sheet(sheet)
    {
    }
    virtual ~CCellSheetItem();
    CCellSheetItem(const CCellSheetItem&) = delete;
    CCellSheetItem& operator=(const CCellSheetItem&) = delete;

    bool isSelected() const { return m_isSelected; }

    // The arrow keys skip items that are not.
    virtual bool isSelectable() const { return true; }

    // Measured once, until it is invalidated.
    CPoint getSize();
    void invalidateSize();
    void invalidate(Paint paint);

    virtual void draw(const CellPaint& cell);
    // See CCellSheet for these.
    virtual std::optional<uint32_t> getHoverPart(const CellPlace& place);
    virtual CellMenu getContextMenu(const CellPlace& place);
    virtual CCursor& getCursor(const CPointerEvent& event, const CellPlace& place);
    virtual CCursor& getContextCursor(const CPointerEvent& event, const CellPlace& place);
    virtual void mouseDown(const CMouseEvent& event, const CellPlace& place);
    virtual void contextDown(const CMouseEvent& event, const CellPlace& place);
    virtual bool multiClick(const CMouseEvent& event, uint32_t count, const CellPlace& place);

    // While the cell's context menu is open it hears the sheet's messages first.
    virtual bool handleMenu(const CMenuMessage&) { return false; }
    virtual bool handleCommand(const CCommandMessage&) { return false; }
    virtual bool handleValue(const CValueMessage&) { return false; }
    virtual bool handleKey(const CKeyboardMessage&) { return false; }

protected:
    CCellSheet& getSheet() const { return m_sheet; }
    // For the room that there is in the sheet.
    virtual CPoint measureSize(CPoint available);

private:
    friend CCellSheet;

    CCellSheet& m_sheet;
    std::optional<CPoint> m_size;
    bool m_isSelected = false;
};

}
