/*
 * Lays cells over an area by cutting each side on its own: one axis object holds the columns,
 * another the rows, and a cell is where the two cuts cross. Lookups go from pixels to a range of
 * cells or back to rectangles, clipped to the area first. Until a setup has cut the axes there are
 * no cells to find.
 */
#include "framework/pixmaps/pix_grid.h"

namespace Zalmo {

void CPixGrid::setup(const CRect& area, const CRect& cell)
{
    m_x = CutAxis(area.left, widthOf(area), cell.left, widthOf(cell));
    m_y = CutAxis(area.top, heightOf(area), cell.top, heightOf(cell));
}

namespace {

int32_t equalLength(int32_t length, int32_t outerLength, int32_t maximum)
{
    if (maximum < 1)
        return length;
    // Rounds up the number of cells that the longer length needs. For 500 made from 1000 with a
    // maximum of 256 that is 999 / 256 + 1 = 4, so cells are 125 long.
    const int32_t count = (std::max(length, outerLength) - 1) / maximum + 1;
    // The division may leave a rest, which becomes one more, smaller cell: 10 in 3 gives 3, 3, 3
    // and 1. The lower limit keeps cells from having no length when the count exceeds the length.
    return std::max(length / count, 1);
}

}

void CPixGrid::setupEqualCells(
    const CRect& area, const CRect& outer, int32_t maximumCellWidth, int32_t maximumCellHeight)
{
    if (isEmptyRect(area) || isEmptyRect(outer))
        return clear();
    const CPoint cellSize { equalLength(widthOf(area), widthOf(outer), maximumCellWidth),
        equalLength(heightOf(area), heightOf(outer), maximumCellHeight) };
    setup(area, rectAt(originOf(area), cellSize));
}

void CPixGrid::setOrigin(CPoint origin)
{
    m_x.moveTo(origin.x);
    m_y.moveTo(origin.y);
}

CRect CPixGrid::getArea() const
{
    return { m_x.getStart(), m_y.getStart(), m_x.getEnd(), m_y.getEnd() };
}

CRect CPixGrid::cellRect(int32_t column, int32_t row) const
{
    return { m_x.startOf(column), m_y.startOf(row), m_x.endOf(column), m_y.endOf(row) };
}

CellRange CPixGrid::cellAt(CPoint point) const
{
    return cellRange(rectAt(point, { 1, 1 }));
}

CellRange CPixGrid::cellRange(const CRect& rect) const
{
    const CRect covered = intersectRects(rect, getArea());
    // Nothing is looked up on the axes for a rectangle outside, so partAt gets only places within
    // the area.
    if (isEmptyRect(covered))
        return { 0, 0, 0, 0 };
    const int32_t column = m_x.partAt(covered.left);
    const int32_t row = m_y.partAt(covered.top);
    // Right and bottom are exclusive, so the last pixel touched is one before them.
    return { column, row, m_x.partAt(covered.right - 1) - column + 1,
        m_y.partAt(covered.bottom - 1) - row + 1 };
}

CRect CPixGrid::cellsCovering(const CRect& rect) const
{
    const CellRange range = cellRange(rect);
    if (range.columns == 0)
        return {};
    const CRect first = cellRect(range.column, range.row);
    const CRect last = cellRect(range.column + range.columns - 1, range.row + range.rows - 1);
    return { first.left, first.top, last.right, last.bottom };
}

bool CPixGrid::isSameGrid(const CPixGrid& other) const
{
    return m_x.isCutLike(other.m_x) && m_y.isCutLike(other.m_y);
}

}
