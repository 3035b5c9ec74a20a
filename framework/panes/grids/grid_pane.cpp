/*
 * Lays out equal cells in columns and rows and derives the pane's size from them. A description
 * supplies the grid, whose total size becomes the default size; code gives the place of the first
 * cell, and the pane is put around it. Children find their cell through getInteriorRect, which
 * turns a part number into column and row.
 */
#include "framework/panes/grids/grid_pane.h"

#include "framework/core/values/rect_math.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CGridPane> builder("CGridPane");

CGridPane::Grid readGrid(const CBuildContext& context)
{
    return { .count = readCellCount(context, { 1, 1 }),
        .cellSize = readCellSize(context, { 1, 1 }),
        .spacing = readCellSpacing(context, {}),
        .frame = readFrameSize(context, {}) };
}

ViewParameters around(ViewParameters parameters, const CGridPane::Grid& grid)
{
    // Moves the corner out by the margins, so that the first cell lands on the given place: a cell
    // at (10, 10) with margins of 4 left and 6 on top puts the pane at (6, 4).
    const CPoint corner = movedPoint(originOf(parameters.frame), -grid.frame.left, -grid.frame.top);
    parameters.frame = rectAt(corner, grid.getSize());
    return parameters;
}

}

CPoint CGridPane::Grid::getSize() const
{
    const auto length = [](int32_t before, int32_t number, int32_t size, int32_t space, int32_t after) {
        // Spacing lies between cells, one fewer than there are: margins of 4 and 4 with three
        // cells of 20 and spacing 2 make 8 + 60 + 4 = 72.
        return saturateToInt32(
            int64_t { before } + after + int64_t { number } * size + (int64_t { number } - 1) * space);
    };
    return { length(frame.left, count.x, cellSize.x, spacing.x, frame.right),
        length(frame.top, count.y, cellSize.y, spacing.y, frame.bottom) };
}

CGridPane::CGridPane(CView& parent, ViewParameters parameters, const Grid& grid)
    : CPane(parent, around(std::move(parameters), grid))
    , m_grid(grid)
{
}

CGridPane::CGridPane(CView& parent, const CBuildContext& context)
    : CGridPane(parent, context, readGrid(context))
{
}

CGridPane::CGridPane(CView& parent, const CBuildContext& context, const Grid& grid)
    : CPane(parent, context)
    , m_grid(grid)
{
}

void CGridPane::fillDefaults(CBuildContext& context)
{
    const CPoint size = readGrid(context).getSize();
    context.attributes.setDefaultSize(size.x, size.y);
}

CRect CGridPane::getCellRect(CPoint cell) const
{
    const CRect content = getContentRect();
    // One step is a cell and its spacing: column 2 with cells of 20, spacing 2 and a left margin
    // of 4 begins 48 from the content's left edge. The cell is not checked against the count.
    return rectAt({ content.left + m_grid.frame.left + cell.x * (m_grid.cellSize.x + m_grid.spacing.x),
                      content.top + m_grid.frame.top + cell.y * (m_grid.cellSize.y + m_grid.spacing.y) },
        m_grid.cellSize);
}

CRect CGridPane::getInteriorRect(int32_t part) const
{
    // Without columns the division below would be by zero; an empty rectangle at the first cell's
    // corner is returned instead.
    if (m_grid.count.x < 1 || m_grid.count.y < 1)
        return rectAt(originOf(getCellRect({})), {});
    // Part 5 in three columns is column 2, row 1, both counted from 0.
    return getCellRect({ part % m_grid.count.x, part / m_grid.count.x });
}

}
