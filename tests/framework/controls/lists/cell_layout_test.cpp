/*
 * Checks where a CellLayout puts its cells and which cell it finds at a point. The first test
 * compares counts, cell sizes and content sizes for a table of parameters. The others pin down the
 * borders between cells, first in a grid with equal cells and then in a column and a row whose
 * cells have lengths of their own.
 */
#include "framework/controls/lists/cell_layout.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace Zalmo {
namespace {

TEST(CellLayouts, FillTheView)
{
    struct Case
    {
        const char* what;
        // In order: options, insets, cell size, gaps and number of cells.
        CellParameters parameters;
        CPoint viewSize;
        CPoint counts;
        CPoint cellSize;
        CPoint contentSize;
    };
    const CRect insets { 1, 2, 3, 4 };
    // In the first grid four columns take 4 * 20 + 3 * 4 = 92 of the 100, and a fifth would need
    // 116. Ten cells then make three rows, 68 high. Sharing the width adds the spare 8, which is 2
    // for each column. A view too narrow for one cell still gets one column, and a height beyond
    // the range of int32_t stops at INT32_MAX.
    for (const Case& each : std::initializer_list<Case> {
             { "grid", { 0, {}, { 20, 20 }, { 4, 4 }, 10 }, { 100, 50 }, { 4, 3 }, { 20, 20 }, { 92, 68 } },
             { "grid with insets", { 0, insets, { 20, 20 }, { 4, 4 }, 10 }, { 95, 50 }, { 3, 4 }, { 20, 20 },
                 { 72, 98 } },
             { "narrow view", { 0, {}, { 20, 20 }, {}, 3 }, { 5, 50 }, { 1, 3 }, { 20, 20 }, { 20, 60 } },
             { "grid to the right", { kCellSheet_FlowRight, {}, { 20, 20 }, { 4, 4 }, 10 }, { 100, 50 },
                 { 5, 2 }, { 20, 20 }, { 116, 44 } },
             { "shared width", { kCellSheet_FillEmpty, {}, { 20, 20 }, { 4, 4 }, 10 }, { 100, 50 }, { 4, 3 },
                 { 22, 20 }, { 100, 68 } },
             { "column", { kCellSheet_OneDimension, insets, { 20, 20 }, { 0, 1 }, 3 }, { 100, 50 }, { 1, 3 },
                 { 96, 20 }, { 100, 68 } },
             { "row", { kCellSheet_OneDimension | kCellSheet_FlowRight, {}, { 20, 60 }, {}, 3 }, { 100, 50 },
                 { 3, 1 }, { 20, 60 }, { 60, 60 } },
             { "no cells", { 0, insets, { 20, 20 }, { 4, 4 }, 0 }, { 100, 50 }, { 4, 0 }, { 20, 20 }, {} },
             { "no height", { 0, insets, { 20, 0 }, { 4, 4 }, 9 }, { 100, 50 }, { 4, 3 }, { 20, 0 }, {} },
             { "huge", { kCellSheet_OneDimension, {}, { 20, 1 << 30 }, {}, 9 }, { 100, 50 }, { 1, 9 },
                 { 100, 1 << 30 }, { 100, INT32_MAX } },
         }) {
        const CellLayout layout(each.parameters, each.viewSize);
        EXPECT_EQ(CPoint(layout.columns(), layout.rows()), each.counts) << each.what;
        EXPECT_EQ(layout.cellSize(), each.cellSize) << each.what;
        EXPECT_EQ(layout.contentSize(), each.contentSize) << each.what;
        // The point 5, 5 is in the first cell unless the content is empty.
        EXPECT_EQ(layout.hitTest({ 5, 5 }), each.contentSize == CPoint() ? -1 : 0) << each.what;
    }
}

TEST(CellLayouts, ShareTheGapsAmongTheCells)
{
    const CellLayout layout({ 0, { 10, 0, 0, 0 }, { 20, 20 }, { 4, 4 }, 10 }, { 110, 50 });
    std::vector<int32_t> hits;
    // Cells start at 10, 34, 58 and 82. An inner gap is split in the middle, so 30 to 34 changes
    // hands at 32, but the outer cells reach out by the full gap, to 6 and 106.
    for (const int32_t x : { 5, 6, 31, 32, 55, 56, 105, 106 })
        hits.push_back(layout.hitTest({ x, 0 }));
    EXPECT_THAT(hits, ElementsAre(-1, 0, 0, 1, 1, 2, 3, -1));
    // Column 1 of row 2 is 2 * 4 + 1 = 9, the last of the ten cells.
    EXPECT_EQ(layout.hitTest({ 40, 50 }), 9);
    EXPECT_EQ(layout.hitTest({ 70, 50 }), -1) << "the last row is shorter";
    EXPECT_EQ(layout.rectOf({ 1, 2 }), CRect(34, 48, 54, 68));
    EXPECT_EQ(layout.frameOf({ 1, 2 }), CRect(30, 44, 58, 72));
    EXPECT_EQ(layout.cellsIn({ 0, 21, 40, 49 }), (CellSpan { { 0, 0 }, { 1, 2 } }));
    // The right edge is not part of the area, so it just misses the first cell, which begins at 6.
    EXPECT_EQ(layout.cellsIn({ 0, 0, 6, 50 }), std::nullopt);
}

TEST(CellLayouts, TakeLengthsFromTheCells)
{
    constexpr uint32_t kOptions = kCellSheet_OneDimension | kCellSheet_SizeVariable;
    CellLayout column({ kOptions, { 0, 5, 0, 5 }, { 10, 10 }, { 0, 2 }, 3 }, { 100, 50 });
    column.setLengths({ 15, 30, 20 });
    EXPECT_EQ(column.contentSize(), CPoint(100, 10 + 2 * 2 + 65));
    EXPECT_EQ(column.rectOf({ 0, 1 }), CRect(0, 22, 100, 52));
    std::vector<int32_t> hits;
    // The cells lie at 5 to 20, 22 to 52 and 54 to 74. Unlike in the grid, a gap belongs wholly to
    // the cell before it, so 21 still hits the first.
    for (const int32_t y : { 4, 5, 21, 22, 53, 54, 73, 74 })
        hits.push_back(column.hitTest({ 50, y }));
    EXPECT_THAT(hits, ElementsAre(-1, 0, 0, 1, 1, 2, 2, -1));
    EXPECT_EQ(column.cellsIn({ 0, 22, 10, 54 }), (CellSpan { { 0, 1 }, { 0, 1 } }));

    CellLayout row({ kOptions | kCellSheet_FlowRight, {}, { 10, 10 }, { 2, 0 }, 3 }, { 100, 50 });
    row.setLengths({ 15, 30, 20 });
    EXPECT_EQ(row.contentSize(), CPoint(69, 50));
    EXPECT_EQ(row.hitTest({ 17, 9 }), 1);
}

}
}
