#pragma once

#include "framework/core/layout_constants.h"
#include "framework/core/values/rect_math.h"
#include <optional>
#include <vector>

namespace Zalmo {

// What the cells of a sheet are laid out by. Lengths and the count are never below 0.
struct CellParameters
{
    // CellSheetOption bits.
    uint32_t options = kCellSheet_NoOptions;
    // Kept free around all cells.
    CRect insets;
    CPoint cellSize;
    // Between two cells.
    CPoint spacing;
    int32_t count = 0;

    bool has(CellSheetOption option) const { return options & option; }
    // Whether each cell says how long it is.
    bool hasOwnLengths() const { return has(kCellSheet_OneDimension) && has(kCellSheet_SizeVariable); }
    CellParameters limited() const;
    friend bool operator==(const CellParameters&, const CellParameters&) = default;
};

// The columns and rows from the first to the last one, both included.
struct CellSpan
{
    CPoint first;
    CPoint last;
    friend bool operator==(const CellSpan&, const CellSpan&) = default;
};

// Where each cell of a sheet lies: in a grid that fills the width (with FlowRight the height) of the view, or
// in one column (with FlowRight one row). Places count from the corner of the sheet's content. Every question
// is answered at once, however many cells there are.
class CellLayout
{
public:
    CellLayout() = default;
    CellLayout(const CellParameters& parameters, CPoint viewSize);

    // For cells with lengths of their own, one for each: heights, or widths with FlowRight. Until they are
    // given all are as long as the cell size says.
    void setLengths(const std::vector<int32_t>& lengths);

    // False without cells, and when they have no width or no height: then there is nothing to see or to hit.
    bool isValid() const { return m_isValid; }
    int32_t columns() const { return m_counts.x; }
    int32_t rows() const { return m_counts.y; }
    // With the room that is shared out among the cells.
    CPoint cellSize() const { return m_cellSize; }
    CPoint contentSize() const;

    // Cells are numbered row by row.
    CPoint cellOfIndex(int32_t index) const;
    int32_t indexOfCell(CPoint cell) const;
    CRect rectOf(CPoint cell) const;
    // The rectangle and the spacing around it.
    CRect frameOf(CPoint cell) const;
    std::optional<CellSpan> cellsIn(const CRect& rect) const;
    // The index, or -1. Half of each gap belongs to the cell beside it; between cells with lengths of their
    // own all of it belongs to the one before.
    int32_t hitTest(CPoint point) const;

private:
    struct Axis;
    Axis horizontal() const;
    Axis vertical() const;
    bool hasStarts() const { return !m_starts.empty(); }

    CellParameters m_parameters;
    CPoint m_counts;
    CPoint m_cellSize;
    bool m_isValid = false;
    // Of cells with lengths of their own: the start of each along the flow, and one for a cell behind the
    // last.
    std::vector<int64_t> m_starts;
};

}
