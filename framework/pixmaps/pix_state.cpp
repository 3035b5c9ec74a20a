/*
 * Keeps the numbers and rectangles of the cells in two vectors, row by row, both indexed by
 * indexOf. The public operations hand a small function to changeStates or changeRects, which apply
 * it to the cells of a range that exist. Setup must cut the grid before the vectors are sized, as
 * their lengths come from the cell count. The vector of rectangles has entries only while tracking
 * is on, and its being empty is what the other methods test.
 */
#include "framework/pixmaps/pix_state.h"

namespace Zalmo {

void CPixState::setup(const CRect& area, const CRect& cell)
{
    CPixGrid::setup(area, cell);
    m_states.assign(getCellCount(), 0);
    // Sets the same mode again, for its effect of sizing the rectangles to the new grid and
    // emptying them.
    setTracking(m_tracking);
}

template <class Change> void CPixState::changeStates(const CellRange& cells, Change change)
{
    forEachCell(cells, [&](int32_t column, int32_t row) {
        uint32_t& state = m_states[indexOf(column, row)];
        state = change(state);
        return true;
    });
}

void CPixState::setState(const CellRange& cells, uint32_t value)
{
    changeStates(cells, [=](uint32_t) { return value; });
}

void CPixState::lowerState(const CellRange& cells, uint32_t maximum)
{
    changeStates(cells, [=](uint32_t state) { return std::min(state, maximum); });
}

void CPixState::raiseState(const CellRange& cells, uint32_t minimum)
{
    changeStates(cells, [=](uint32_t state) { return std::max(state, minimum); });
}

void CPixState::complementState(const CellRange& cells, uint32_t value)
{
    // With a value of 10, a state of 3 becomes 7 and one of 12 becomes 0. Without the minimum the
    // unsigned difference would wrap around.
    changeStates(cells, [=](uint32_t state) { return value - std::min(state, value); });
}

void CPixState::setTracking(Tracking tracking)
{
    m_tracking = tracking;
    // Also forgets the rectangles kept so far when tracking was already on.
    m_rects.assign(tracking == Tracking::On ? getCellCount() : 0, {});
}

CRect CPixState::getCellRect(int32_t column, int32_t row) const
{
    return m_rects.empty() ? CRect() : m_rects[indexOf(column, row)];
}

// `change` gets what is kept for a cell, and the cell.
template <class Change> void CPixState::changeRects(const CellRange& cells, Change change)
{
    if (m_rects.empty())
        return;
    forEachCell(cells, [&](int32_t column, int32_t row) {
        CRect& kept = m_rects[indexOf(column, row)];
        kept = change(kept, cellRect(column, row));
        return true;
    });
}

void CPixState::setCellRect(const CellRange& cells, const CRect& rect)
{
    // Starts from the whole cell and forgets what was kept, so the result may be larger than
    // before.
    changeRects(cells, [&](const CRect&, const CRect& cell) { return intersectRects(cell, rect); });
}

void CPixState::clipCellRect(const CellRange& cells, const CRect& rect)
{
    // Starts from what was kept, so it can only shrink.
    changeRects(cells, [&](const CRect& kept, const CRect&) { return intersectRects(kept, rect); });
}

void CPixState::addCellRect(const CellRange& cells, const CRect& rect)
{
    // The rectangle is cut to the cell before it is joined, which keeps the result from reaching
    // into neighbours.
    changeRects(cells,
        [&](const CRect& kept, const CRect& cell) { return unionRects(kept, intersectRects(cell, rect)); });
}

}
