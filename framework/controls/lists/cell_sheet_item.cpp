#include "framework/controls/lists/cell_sheet_item.h"

#include "framework/controls/lists/cell_sheet.h"

namespace Zalmo {

void CellPaint::finish() const
{
    CRegion::subtract(unpainted, CRegion(rect), unpainted);
    CRegion::unite(gaps, CRegion(frame), gaps);
}

CCellSheetItem::~CCellSheetItem()
{
    m_sheet.itemRemoved(*this);
}

CPoint CCellSheetItem::getSize()
{
    if (!m_size) {
        const CRect insets = m_sheet.getCells().insets;
        m_size = measureSize({ std::max(m_sheet.getWidth() - insets.left - insets.right, 0),
            std::max(m_sheet.getHeight() - insets.top - insets.bottom, 0) });
    }
    return *m_size;
}

void CCellSheetItem::invalidateSize()
{
    m_size.reset();
    m_sheet.forgetLengths();
}

void CCellSheetItem::invalidate(Paint paint)
{
    m_sheet.invalidateCell(m_sheet.indexOfItem(this), paint);
}

CPoint CCellSheetItem::measureSize(CPoint)
{
    return m_sheet.getCells().cellSize;
}

void CCellSheetItem::draw(const CellPaint& cell)
{
    m_sheet.drawCell(cell);
}

std::optional<uint32_t> CCellSheetItem::getHoverPart(const CellPlace& place)
{
    return m_sheet.getHoverPart(place);
}

CellMenu CCellSheetItem::getContextMenu(const CellPlace& place)
{
    return m_sheet.getCellContextMenu(place);
}

CCursor& CCellSheetItem::getCursor(const CPointerEvent& event, const CellPlace& place)
{
    return m_sheet.getCellCursor(event, place);
}

CCursor& CCellSheetItem::getContextCursor(const CPointerEvent& event, const CellPlace& place)
{
    return m_sheet.getCellContextCursor(event, place);
}

void CCellSheetItem::mouseDown(const CMouseEvent& event, const CellPlace& place)
{
    m_sheet.cellMouseDown(event, place);
}

void CCellSheetItem::contextDown(const CMouseEvent& event, const CellPlace& place)
{
    m_sheet.cellContextDown(event, place);
}

bool CCellSheetItem::multiClick(const CMouseEvent& event, uint32_t count, const CellPlace& place)
{
    return m_sheet.cellMultiClick(event, count, place);
}

}
