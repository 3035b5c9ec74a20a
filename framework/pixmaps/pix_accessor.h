#pragma once

#include "framework/pixmaps/pix_grid.h"
#include "framework/pixmaps/pixmap.h"

namespace Zalmo {

// Walks over a rectangle of a pixmap cell by cell: a cell is what lies in one tile. Only the tiles of the
// current cell are locked.
class CPixAccessor
{
public:
    // The rectangle is cut to the pixmap.
    CPixAccessor(CPixmap& pixmap, const CRect& area, PlaneRange planes = {});
    // A copy has no current cell.
    CPixAccessor(const CPixAccessor& other);
    CPixAccessor& operator=(const CPixAccessor& other);
    ~CPixAccessor() { leaveCell(); }

    void setArea(const CRect& area);
    CRect getArea() const { return m_cells.getArea(); }
    PlaneRange getPlanes() const { return m_planes; }
    bool hasCells() const { return !m_cells.isEmpty(); }
    bool isSingleCell() const { return m_cells.getCellCount() == 1; }
    // Whether both walk in step.
    bool isSameGrid(const CPixAccessor& other) const { return m_cells.isSameGrid(other.m_cells); }

    // On to the next cell, row by row; the first one when there is none. False behind the last one, and for a
    // pixmap without storage.
    bool next();
    void leaveCell();
    CRect getCell() const;

    // Aims the view at a piece of the current cell, in the pixmap's coordinates.
    void aimAt(const CRect& piece) { m_view.moveTo(piece); }
    const CPixBuffer& getView() const { return m_view; }
    // After something was written through the view.
    void markDirty();

private:
    CPixmap::Tile tileOf(int32_t plane) const;
    CRect tileRect(const CPixmap::Tile& tile) const;
    bool lockCell();
    void unlockCell();

    CPixmap* m_pixmap;
    PlaneRange m_planes;
    CPixGrid m_cells;
    // -1 is none; the number of cells is the end.
    int32_t m_cell = -1;
    int32_t m_lockedPlanes = 0;
    CPixBuffer m_view;
};

}
