#pragma once

#include "framework/panes/grids/grid_pane.h"

namespace Zalmo {

// A grid for tool buttons, perhaps with a line at one side.
class CToolGrid : public CGridPane
{
public:
    // Where the line is.
    enum ToolFrame : int32_t {
        kToolFrame_Normal,
        kToolFrame_LDiv,
        kToolFrame_TDiv,
        kToolFrame_RDiv,
        kToolFrame_BDiv,
    };

    // The place in the parameters is that of the first cell.
    CToolGrid(
        CView& parent, const ViewParameters& parameters, CPoint count, int32_t frame = kToolFrame_Normal);
    CToolGrid(CView& parent, const CBuildContext& context);
    static void declareConstants(CBuildContext& context);
    static void fillDefaults(CBuildContext& context);

    void draw(const CPaintRecord& record) override;

private:
    int32_t m_frame;
};

}
