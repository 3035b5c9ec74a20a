#pragma once

#include "framework/controls/lists/cell_selection.h"
#include "framework/core/values/rect.h"
#include "framework/views/tracking/tracker.h"

namespace Zalmo {

class CCellSheet;

// Draws a rectangle with the mouse over a sheet and selects the cells that it touches; with Ctrl or Shift
// beside those that are selected already. No sheet starts one by itself.
class CCellBandSelector : public CTracker
{
public:
    explicit CCellBandSelector(CCellSheet& sheet);

    bool begin() override;
    bool move(bool hasMoved, bool haveModifiersChanged) override;
    void end(bool isCancelled) override;
    void drawTree(const CPaintRecord& record) override;

private:
    // False when the sheet is gone.
    bool selectCells();
    CDoubleRect bandTo(CDoublePoint point) const;
    CRect bandInView() const;
    void setBand(const CDoubleRect& band);

    CCellSheet& m_sheet;
    CellMask m_startMask;
    // What stays selected wherever the band is.
    CellMask m_baseMask;
    CellMask m_mask;
    // In the coordinates of the content, so that it stays on its cells when the sheet scrolls.
    CDoublePoint m_press;
    CDoubleRect m_band;
};

}
