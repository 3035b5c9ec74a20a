/*
 * Lays out a grid of cells and draws an optional dividing line along one side. A frame number
 * picks a row of kFrames, whose insets keep the cells clear of the line and whose style draws it.
 * The same number reaches the grid's layout, the default size and draw, so all three have to go
 * through frameOf to agree.
 */
#include "framework/panes/grids/tool_grid.h"

#include "framework/drawing/system_port.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CToolGrid> builder("CToolGrid");

// The position in the table is the value that declareConstants gives to the name, so the rows must
// stay in the order of the ToolFrame enum.
constexpr struct
{
    const char* name;
    CRect insets;
    uint32_t style;
} kFrames[] = {
    { "kToolFrame_Normal", {}, kFrameEmpty },
    { "kToolFrame_LDiv", { 4, 1, 0, 1 }, kDividerLeft },
    { "kToolFrame_TDiv", { 1, 4, 1, 0 }, kDividerTop },
    { "kToolFrame_RDiv", { 0, 1, 3, 1 }, kDividerRight },
    { "kToolFrame_BDiv", { 1, 0, 1, 3 }, kDividerBottom },
};

const auto& frameOf(int32_t kind)
{
    // A number outside the table, such as -1 or 5, falls back to the first row, which has no line
    // and no insets.
    return kFrames[kind >= 0 && kind < std::ssize(kFrames) ? kind : 0];
}

CGridPane::Grid gridFor(CPoint count, int32_t frame)
{
    return { .count = count, .cellSize = { 29, 25 }, .frame = frameOf(frame).insets };
}

}

CToolGrid::CToolGrid(CView& parent, const ViewParameters& parameters, CPoint count, int32_t frame)
    : CGridPane(parent, parameters, gridFor(count, frame))
    , m_frame(frame)
{
}

CToolGrid::CToolGrid(CView& parent, const CBuildContext& context)
    : CGridPane(parent, context, gridFor(readCellCount(context, { 1, 1 }), readToolFrame(context, 0)))
    , m_frame(readToolFrame(context, 0))
{
}

void CToolGrid::declareConstants(CBuildContext& context)
{
    for (int32_t kind = 0; kind < std::ssize(kFrames); ++kind)
        context.defineConstant(kFrames[kind].name, kind);
}

// A little more than the cells take, as palettes have been laid out so.
void CToolGrid::fillDefaults(CBuildContext& context)
{
    const CPoint count = readCellCount(context, { 1, 1 });
    const CRect insets = frameOf(readToolFrame(context, 0)).insets;
    // For 3 by 2 cells with the line at the left this gives 30 * 3 + 4 + 0 - 1 = 93 by 26 * 2 + 1
    // + 1 - 1 = 53.
    context.attributes.setDefaultSize(
        30 * count.x + insets.left + insets.right - 1, 26 * count.y + insets.top + insets.bottom - 1);
}

void CToolGrid::draw(const CPaintRecord& record)
{
    CFrameGraphic frame(getContentRect(), frameOf(m_frame).style);
    record.port.drawGraphic(frame);
    // The cells are painted within the frame's interior, so they cannot cover the line; when just
    // the line needs drawing, nothing is left to paint.
    const CRegion interior = intersection(record.region, CRegion(frame.getInteriorRect()));
    if (!interior.isEmpty())
        paint({ record.port, interior });
}

}
