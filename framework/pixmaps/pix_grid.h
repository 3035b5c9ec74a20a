#pragma once

#include "framework/core/values/rect_math.h"
#include "framework/pixmaps/cut_axis.h"

namespace Zalmo {

// Cells of a grid, row by row; the whole of one or none.
struct CellRange
{
    int32_t column = 0;
    int32_t row = 0;
    int32_t columns = 1;
    int32_t rows = 1;

    friend bool operator==(const CellRange&, const CellRange&) = default;
};

// An area cut into cells of equal size; the first and last ones of a row or column may be smaller.
class CPixGrid
{
public:
    CPixGrid() = default;
    // The rectangle is any cell of the grid, wherever it lies.
    CPixGrid(const CRect& area, const CRect& cell) { CPixGrid::setup(area, cell); }
    virtual ~CPixGrid() = default;

    virtual void setup(const CRect& area, const CRect& cell);
    // Cells of equal size, none larger than the maximum. The outer rectangle is what the area is made from or
    // into: it is cut into as many cells, so a larger one asks for more of them. A maximum below 1 is none.
    void setupEqualCells(
        const CRect& area, const CRect& outer, int32_t maximumCellWidth, int32_t maximumCellHeight);
    void clear() { setup({}, {}); }
    void setOrigin(CPoint origin);

    int32_t getColumns() const { return m_x.getCount(); }
    int32_t getRows() const { return m_y.getCount(); }
    int32_t getCellCount() const { return getColumns() * getRows(); }
    bool isEmpty() const { return getCellCount() == 0; }
    CRect getArea() const;

    CRect cellRect(int32_t column, int32_t row) const;
    // The cell with the pixel; no cells outside.
    CellRange cellAt(CPoint point) const;
    // The cells that the rectangle touches, and what they cover.
    CellRange cellRange(const CRect& rect) const;
    CRect cellsCovering(const CRect& rect) const;
    CellRange allCells() const { return { 0, 0, getColumns(), getRows() }; }

    // Calls `work(column, row)` for each cell of the range that there is, row by row, until it answers false.
    // True when it never did.
    template <class Work> bool forEachCell(const CellRange& cells, Work work) const;

    // Whether the cells have the same sizes, wherever they lie.
    bool isSameGrid(const CPixGrid& other) const;

private:
    CutAxis m_x;
    CutAxis m_y;
};

template <class Work> bool CPixGrid::forEachCell(const CellRange& cells, Work work) const
{
    const int32_t columnEnd = std::min(cells.column + cells.columns, getColumns());
    const int32_t rowEnd = std::min(cells.row + cells.rows, getRows());
    for (int32_t row = std::max(cells.row, 0); row < rowEnd; ++row)
        for (int32_t column = std::max(cells.column, 0); column < columnEnd; ++column)
            if (!work(column, row))
                return false;
    return true;
}

}
