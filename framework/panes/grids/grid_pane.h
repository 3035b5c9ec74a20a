#pragma once

#include "framework/views/pane.h"

namespace Zalmo {

// Equal cells in columns and rows. The interior parts are the cells, row by row, so that a child can say
// which one it is in.
class CGridPane : public CPane
{
public:
    struct Grid
    {
        // Columns and rows.
        CPoint count { 1, 1 };
        CPoint cellSize { 1, 1 };
        CPoint spacing = {};
        // Around all cells.
        CRect frame = {};

        CPoint getSize() const;
    };

    // The place in the parameters is that of the first cell; the size comes from the grid.
    CGridPane(CView& parent, ViewParameters parameters, const Grid& grid);
    CGridPane(CView& parent, const CBuildContext& context);
    CGridPane(CView& parent, const CBuildContext& context, const Grid& grid);
    static void fillDefaults(CBuildContext& context);

    CRect getCellRect(CPoint cell) const;
    CRect getInteriorRect(int32_t part) const override;

protected:
private:
    Grid m_grid;
};

}
