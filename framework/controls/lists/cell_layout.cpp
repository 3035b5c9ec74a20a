/*
 * Computes where the cells of a sheet lie and which cells a point or a rectangle meets. The
 * constructor cleans the parameters and settles the columns, the rows and the final cell size;
 * setLengths can then replace the even steps along the flow by a table of starts. Each question is
 * split into two independent axes, answered in 64 bits and brought back to 32 by saturation. Even
 * cells need only a division and cells with own lengths a binary search, so no question walks
 * through the cells.
 */
#include "framework/controls/lists/cell_layout.h"

#include <algorithm>

namespace Zalmo {

namespace {

int32_t notNegative(int32_t value)
{
    return std::max(value, 0);
}

CPoint notNegative(CPoint point)
{
    return { notNegative(point.x), notNegative(point.y) };
}

// How many cells of a grid fit side by side: one at least, none without a size.
int32_t countThatFits(int64_t room, int64_t size, int64_t spacing)
{
    // One spacing is added to the room because the last cell needs none after it: 100 with cells
    // of 30 and gaps of 5 gives 105 / 35 = 3.
    return size > 0 ? saturateToInt32(std::max<int64_t>(1, (room + spacing) / (size + spacing))) : 0;
}

int32_t dividedUp(int32_t count, int32_t by)
{
    // Rounds up, so 10 cells by 3 make 4 lines. The sum is done in 64 bits, as a count near the
    // limit would overflow.
    return by > 0 ? saturateToInt32((int64_t { count } + by - 1) / by) : 0;
}

}

// One direction of the layout.
struct CellLayout::Axis
{
    int64_t count;
    int64_t size;
    int64_t spacing;
    int64_t insetBefore;
    int64_t insetAfter;
    // Null when all cells are as long as the size.
    const std::vector<int64_t>* starts;

    struct Span
    {
        int64_t first;
        int64_t last;
    };

    int64_t startOf(int64_t cell) const
    {
        // The cell may also be count itself: the table has one more start than there are cells.
        return insetBefore + (starts ? starts->at(static_cast<std::size_t>(cell)) : cell * (size + spacing));
    }
    // Taken from the next start, which works for both kinds of cells. With an inset of 10, a size
    // of 30 and gaps of 5, cell 1 starts at 45 and cell 0 ends at 40.
    int64_t endOf(int64_t cell) const { return startOf(cell + 1) - spacing; }
    // The last cell that starts there or before.
    int64_t cellAt(int64_t place) const
    {
        // With starts 0, 25, 65 the place 24 is in cell 0 and 25 in cell 1. The division needs a
        // size or a spacing above 0, and the clamp a count of at least 1; callers see to both by
        // asking isValid first.
        const int64_t cell = starts
            ? std::upper_bound(starts->begin(), starts->end(), place - insetBefore) - starts->begin() - 1
            : (place - insetBefore) / (size + spacing);
        return std::clamp<int64_t>(cell, 0, count - 1);
    }
    // The spacing around the cells belongs to them.
    bool reaches(int64_t low, int64_t high) const
    {
        // The low end is included and the high end is not.
        return count > 0 && high > insetBefore - spacing && low < startOf(count);
    }
    std::optional<Span> cellsBetween(int64_t low, int64_t high) const
    {
        if (!reaches(low, high))
            return {};
        // Even cells count the gaps on both sides as theirs, so the high end is moved on by one
        // spacing. With a size of 30 and gaps of 5, the range 0 to 30 gives cell 0 alone, and 0 to
        // 31 touches the gap and gives cells 0 and 1. In a table the gap belongs to the cell
        // before it.
        return Span { cellAt(low), cellAt(high - 1 + (starts ? 0 : spacing)) };
    }
    int64_t hitTest(int64_t place) const
    {
        if (starts)
            return place >= insetBefore && place < endOf(count - 1) ? cellAt(place) : -1;
        // Moving the place by half a gap splits the gap: with 30 and 5, place 32 becomes 34 and
        // hits cell 0, while 33 becomes 35 and hits cell 1.
        return reaches(place, place + 1) ? cellAt(place + spacing / 2) : -1;
    }
};

CellParameters CellParameters::limited() const
{
    return { options,
        { notNegative(insets.left), notNegative(insets.top), notNegative(insets.right),
            notNegative(insets.bottom) },
        notNegative(cellSize), notNegative(spacing), notNegative(count) };
}

// The count across the flow comes first, because the count along it and the shared size are
// derived from it.
CellLayout::CellLayout(const CellParameters& parameters, CPoint viewSize)
    : m_parameters(parameters.limited())
    , m_cellSize(m_parameters.cellSize)
{
    const auto& [options, insets, size, spacing, count] = m_parameters;
    const int32_t width = saturateToInt32(int64_t { viewSize.x } - insets.left - insets.right);
    const int32_t height = saturateToInt32(int64_t { viewSize.y } - insets.top - insets.bottom);
    const bool flowsRight = m_parameters.has(kCellSheet_FlowRight);
    // What is left over is shared out in whole pixels.
    const auto share = [&](int64_t room, int64_t cellSize, int64_t gap, int32_t cells) {
        // A room of 110 with three cells of 30 and gaps of 5 leaves 115 - 105 = 10. Each cell gets
        // 3 more and one pixel stays free. Insets larger than the view make this negative, and
        // then nothing is shared.
        const int64_t rest = room + gap - (cellSize + gap) * cells;
        const bool isShared = m_parameters.has(kCellSheet_FillEmpty) && cells > 0 && rest > 0;
        return saturateToInt32(cellSize + (isShared ? rest / cells : 0));
    };
    if (m_parameters.has(kCellSheet_OneDimension)) {
        m_counts = flowsRight ? CPoint(count, 1) : CPoint(1, count);
        int32_t& across = flowsRight ? m_cellSize.y : m_cellSize.x;
        // The one line of cells fills the view across but never gets narrower than the cell size,
        // so it may reach beyond the view.
        across = std::max(across, flowsRight ? height : width);
    } else if (flowsRight) {
        m_counts.y = countThatFits(height, size.y, spacing.y);
        m_counts.x = dividedUp(count, m_counts.y);
        m_cellSize.y = share(height, size.y, spacing.y, m_counts.y);
    } else {
        m_counts.x = countThatFits(width, size.x, spacing.x);
        m_counts.y = dividedUp(count, m_counts.x);
        m_cellSize.x = share(width, size.x, spacing.x, m_counts.x);
    }
    m_isValid = count > 0 && m_cellSize.x > 0 && m_cellSize.y > 0;
}

void CellLayout::setLengths(const std::vector<int32_t>& lengths)
{
    const int64_t spacing =
        m_parameters.has(kCellSheet_FlowRight) ? m_parameters.spacing.x : m_parameters.spacing.y;
    // Lengths 20, 0, 30 with gaps of 5 give the starts 0, 25, 30, 65. There must be a length for
    // each cell, since the lookups go up to the start at count.
    m_starts.assign(1, 0);
    m_starts.reserve(lengths.size() + 1);
    for (const int32_t length : lengths)
        m_starts.push_back(m_starts.back() + notNegative(length) + spacing);
}

CellLayout::Axis CellLayout::horizontal() const
{
    const CRect& insets = m_parameters.insets;
    // Only the axis along the flow uses the table; the other keeps even cells.
    const bool isOfStarts = hasStarts() && m_parameters.has(kCellSheet_FlowRight);
    return { m_counts.x, m_cellSize.x, m_parameters.spacing.x, insets.left, insets.right,
        isOfStarts ? &m_starts : nullptr };
}

CellLayout::Axis CellLayout::vertical() const
{
    const CRect& insets = m_parameters.insets;
    const bool isOfStarts = hasStarts() && !m_parameters.has(kCellSheet_FlowRight);
    return { m_counts.y, m_cellSize.y, m_parameters.spacing.y, insets.top, insets.bottom,
        isOfStarts ? &m_starts : nullptr };
}

CPoint CellLayout::contentSize() const
{
    // Without a cell there is no last one whose end could be taken.
    if (!m_isValid)
        return {};
    const auto length = [](const Axis& axis) {
        return saturateToInt32(axis.endOf(axis.count - 1) + axis.insetAfter);
    };
    return { length(horizontal()), length(vertical()) };
}

CPoint CellLayout::cellOfIndex(int32_t index) const
{
    // With 3 columns index 7 is column 1 in row 2, and indexOfCell leads back: 3 * 2 + 1 = 7.
    return columns() > 0 ? CPoint(index % columns(), index / columns()) : CPoint();
}

int32_t CellLayout::indexOfCell(CPoint cell) const
{
    return saturateToInt32(int64_t { columns() } * cell.y + cell.x);
}

// The cell is not checked: with a table of starts, one outside it makes at() throw.
CRect CellLayout::rectOf(CPoint cell) const
{
    const Axis x = horizontal();
    const Axis y = vertical();
    return { saturateToInt32(x.startOf(cell.x)), saturateToInt32(y.startOf(cell.y)),
        saturateToInt32(x.endOf(cell.x)), saturateToInt32(y.endOf(cell.y)) };
}

CRect CellLayout::frameOf(CPoint cell) const
{
    const CRect rect = rectOf(cell);
    const CPoint spacing = m_parameters.spacing;
    return { saturateToInt32(int64_t { rect.left } - spacing.x),
        saturateToInt32(int64_t { rect.top } - spacing.y),
        saturateToInt32(int64_t { rect.right } + spacing.x),
        saturateToInt32(int64_t { rect.bottom } + spacing.y) };
}

std::optional<CellSpan> CellLayout::cellsIn(const CRect& rect) const
{
    if (!m_isValid || isEmptyRect(rect))
        return {};
    const std::optional<Axis::Span> columns = horizontal().cellsBetween(rect.left, rect.right);
    const std::optional<Axis::Span> rows = vertical().cellsBetween(rect.top, rect.bottom);
    if (!columns || !rows)
        return {};
    const auto cell = [](int64_t column, int64_t row) {
        return CPoint(static_cast<int32_t>(column), static_cast<int32_t>(row));
    };
    // The last row may include places past the count, so callers have to check each index.
    return CellSpan { cell(columns->first, rows->first), cell(columns->last, rows->last) };
}

int32_t CellLayout::hitTest(CPoint point) const
{
    if (!m_isValid)
        return -1;
    const int64_t column = horizontal().hitTest(point.x);
    const int64_t row = vertical().hitTest(point.y);
    if (column < 0 || row < 0)
        return -1;
    const int64_t index = column + columns() * row;
    // Ten cells in 4 columns leave two places free in the last row: column 3 of row 2 would be 11
    // and gives -1.
    return index < m_parameters.count ? static_cast<int32_t>(index) : -1;
}

}
