/*
 * Walks over the tiles under a rectangle and keeps those of one cell locked at a time, one tile
 * for each chosen plane. Each step unlocks the old cell, moves the index on, locks the new tiles
 * and aims the view at the part inside the area. Tiles are derived from the index, the grid and
 * the pixmap, so unlocking has to come before a change to one of these.
 */
#include "framework/pixmaps/pix_accessor.h"

namespace Zalmo {

CPixAccessor::CPixAccessor(CPixmap& pixmap, const CRect& area, PlaneRange planes)
    : m_pixmap(&pixmap)
    , m_planes(planes.within(pixmap.getPlaneCount()))
{
    setArea(area);
}

// The locks stay with the accessor that took them; copying their number would unlock the same
// tiles twice.
CPixAccessor::CPixAccessor(const CPixAccessor& other)
    : m_pixmap(other.m_pixmap)
    , m_planes(other.m_planes)
    , m_cells(other.m_cells)
{
}

CPixAccessor& CPixAccessor::operator=(const CPixAccessor& other)
{
    // Has to happen while the pixmap and grid are still those the tiles were locked with.
    leaveCell();
    m_pixmap = other.m_pixmap;
    m_planes = other.m_planes;
    m_cells = other.m_cells;
    return *this;
}

void CPixAccessor::setArea(const CRect& area)
{
    leaveCell();
    // Without planes there is nothing to lock, so the grid gets no cells.
    const CRect covered = m_planes.count ? intersectRects(area, m_pixmap->getBounds()) : CRect();
    m_cells.setup(covered, tileRect({}));
}

bool CPixAccessor::next()
{
    unlockCell();
    // Stops at the end, so that further calls keep returning false and do not begin again.
    m_cell = std::min(m_cell + 1, m_cells.getCellCount());
    if (m_cell == m_cells.getCellCount())
        return false;
    try {
        if (lockCell())
            return true;
    } catch (...) {
        // Gives back the planes that were locked before the failure.
        leaveCell();
        throw;
    }
    leaveCell();
    return false;
}

void CPixAccessor::leaveCell()
{
    unlockCell();
    m_cell = -1;
}

CRect CPixAccessor::getCell() const
{
    if (m_lockedPlanes == 0)
        return {};
    return m_cells.cellRect(m_cell % m_cells.getColumns(), m_cell / m_cells.getColumns());
}

void CPixAccessor::markDirty()
{
    for (int32_t plane = 0; plane < m_lockedPlanes; ++plane)
        m_pixmap->markTileDirty(tileOf(plane));
}

CPixmap::Tile CPixAccessor::tileOf(int32_t plane) const
{
    const CRect area = getArea();
    // In a grid of 3 columns, cell 5 lies in column 2 and row 1, counted from the tile at the
    // area's top left corner.
    return { m_pixmap->getTileColumn(area.left) + m_cell % m_cells.getColumns(),
        m_pixmap->getTileRow(area.top) + m_cell / m_cells.getColumns(), m_planes.first + plane };
}

CRect CPixAccessor::tileRect(const CPixmap::Tile& tile) const
{
    return rectAt({ m_pixmap->getTileLeft(tile.column), m_pixmap->getTileTop(tile.row) },
        { m_pixmap->getTileWidth(), m_pixmap->getTileHeight() });
}

bool CPixAccessor::lockCell()
{
    // The view first spans the whole tile, as the locked pointers begin there; aiming it then
    // moves them to the cell.
    m_view = CPixBuffer(tileRect(tileOf(0)), m_planes, m_pixmap->getDepth(), m_pixmap->getRowBytes());
    for (; m_lockedPlanes < m_planes.count; ++m_lockedPlanes) {
        uint8_t* pixels = m_pixmap->lockTile(tileOf(m_lockedPlanes));
        // The count covers just the planes locked so far, which the caller then unlocks.
        if (!pixels)
            return false;
        m_view.setPlane(m_lockedPlanes, pixels);
    }
    aimAt(getCell());
    return true;
}

void CPixAccessor::unlockCell()
{
    while (m_lockedPlanes > 0)
        m_pixmap->unlockTile(tileOf(--m_lockedPlanes));
}

}
