#pragma once

#include "framework/pixmaps/pix_grid.h"
#include <vector>

namespace Zalmo {

// A grid that keeps a number for each cell, and if wanted a rectangle within it, such as the part that has
// changed. Ranges count as far as they lie in the grid.
class CPixState : public CPixGrid
{
public:
    enum class Tracking : uint8_t { Off, On };

    explicit CPixState(Tracking tracking = Tracking::Off)
        : m_tracking(tracking)
    {
    }

    // All states become 0 and all rectangles empty.
    void setup(const CRect& area, const CRect& cell) override;

    uint32_t getState(int32_t column, int32_t row) const { return m_states[indexOf(column, row)]; }
    void setState(const CellRange& cells, uint32_t value);
    void lowerState(const CellRange& cells, uint32_t maximum);
    void raiseState(const CellRange& cells, uint32_t minimum);
    // What is missing to the value, or 0.
    void complementState(const CellRange& cells, uint32_t value);

    // While it is off, rectangles are empty and stay so.
    void setTracking(Tracking tracking);
    CRect getCellRect(int32_t column, int32_t row) const;
    void clearCellRect(const CellRange& cells) { setCellRect(cells, {}); }
    // The whole cell, or what the rectangle covers of it.
    void setCellRect(const CellRange& cells) { setCellRect(cells, getArea()); }
    void setCellRect(const CellRange& cells, const CRect& rect);
    void clipCellRect(const CellRange& cells, const CRect& rect);
    // Makes them large enough for what the rectangle covers of the cell too.
    void addCellRect(const CellRange& cells, const CRect& rect);

private:
    std::size_t indexOf(int32_t column, int32_t row) const
    {
        return static_cast<std::size_t>(row) * getColumns() + column;
    }
    template <class Change> void changeStates(const CellRange& cells, Change change);
    template <class Change> void changeRects(const CellRange& cells, Change change);

    std::vector<uint32_t> m_states;
    std::vector<CRect> m_rects;
    Tracking m_tracking;
};

}
