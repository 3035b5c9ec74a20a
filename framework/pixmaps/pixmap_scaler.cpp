/*
 * Scales a rectangle as a process that can be done in steps. The constructor prepares a resampling
 * table for each axis, cuts the destination into cells and decides into how many pieces each cell
 * is split. A step turns its number into a piece, finds the source pixels for it through the
 * tables, and resamples between two windows. The pieces get smaller as the reduction gets
 * stronger, which bounds the source needed at once.
 */
#include "framework/pixmaps/pixmap_scaler.h"

#include "framework/pixmaps/pix_window.h"
#include "framework/pixmaps/resample.h"

namespace Zalmo {

namespace {

constexpr int32_t kCellSize = 128;

// So many that each reads no more than a cell's length of the source, as long as pieces have a pixel.
int32_t countPieces(int32_t length, int32_t sourceLength)
{
    const double ratio = static_cast<double>(sourceLength) / length;
    int32_t count = 1;
    // From 1000 to 100 the ratio is 10 and the count 16, so pieces are 8 long and cover about 80
    // source pixels. Powers of two up to the cell size divide it without a rest, and at 128 a
    // piece is one pixel.
    while (count < ratio && count < kCellSize)
        count *= 2;
    return count;
}

}

CPixmapScaler::CPixmapScaler(CPixmap& destination, CPixmap& source, const CRect& destinationRect,
    const CRect& sourceRect, PlaneRange destinationPlanes, PlaneRange sourcePlanes)
    : m_destination(destination)
    , m_source(source)
    , m_destinationPlanes(destinationPlanes)
    , m_sourcePlanes(sourcePlanes)
{
    // Returning here leaves the grid without cells and the step count at 0, so running the process
    // does nothing.
    if (isEmptyRect(destinationRect) || isEmptyRect(sourceRect)
        || !containsRect(destination.getBounds(), destinationRect)
        || !containsRect(source.getBounds(), sourceRect) || destination.getDepth() != source.getDepth())
        return;
    m_x = ResampleTable(widthOf(destinationRect), widthOf(sourceRect), sourceRect.left);
    m_y = ResampleTable(heightOf(destinationRect), heightOf(sourceRect), sourceRect.top);
    // The first cell begins at the corner of the destination, not at a multiple of the cell size.
    setup(destinationRect, rectAt(originOf(destinationRect), { kCellSize, kCellSize }));
    m_piecesAcross = countPieces(widthOf(destinationRect), widthOf(sourceRect));
    m_piecesDown = countPieces(heightOf(destinationRect), heightOf(sourceRect));
    setStepCount(m_piecesAcross * m_piecesDown);
}

CRect CPixmapScaler::sourceRectFor(const CRect& piece) const
{
    const CRect area = getArea();
    // The tables count destination pixels from the start of the rectangle, while their answers are
    // used as source coordinates.
    const auto [left, right] = m_x.sourceOf(piece.left - area.left, piece.right - area.left);
    const auto [top, bottom] = m_y.sourceOf(piece.top - area.top, piece.bottom - area.top);
    return { left, top, right, bottom };
}

void CPixmapScaler::processCell(int32_t column, int32_t row, uint32_t step)
{
    const CPoint size { kCellSize / m_piecesAcross, kCellSize / m_piecesDown };
    // Steps go through the pieces row by row: with 4 across, step 5 is the second piece of the
    // second row.
    const int32_t across = static_cast<int32_t>(step) % m_piecesAcross;
    const int32_t down = static_cast<int32_t>(step) / m_piecesAcross;
    const CRect cell = cellRect(column, row);
    // Cells at the right and bottom may be smaller. In one 2 pixels wide, cut into pieces of 32,
    // only the first of each row has pixels; the others still count as steps, since all cells have
    // the same number.
    const CRect piece =
        intersectRects(rectAt({ cell.left + across * size.x, cell.top + down * size.y }, size), getArea());
    if (!isEmptyRect(piece))
        scale(piece);
}

void CPixmapScaler::scale(const CRect& piece) const
{
    CPixWindow destination(m_destination, piece, m_destinationPlanes);
    const CPixWindow source(m_source, sourceRectFor(piece), m_sourcePlanes);
    // The axes are moved to the piece, so that its first pixel uses the table entry for its place
    // in the whole rectangle.
    const ResampleAxis x = m_x.startingAt(piece.left - getArea().left);
    const ResampleAxis y = m_y.startingAt(piece.top - getArea().top);
    switch (m_destination.getDepth()) {
    case 8:
        resample<uint8_t>(destination.getView(), source.getView(), x, y);
        break;
    case 16:
        resample<uint16_t>(destination.getView(), source.getView(), x, y);
        break;
    case 32:
        resample<float>(destination.getView(), source.getView(), x, y);
        break;
    }
    destination.markDirty();
    // Flushed here and not left to the destructor, which would swallow a failure. An exception
    // passes through processCell, and the step stays undone.
    destination.flush();
}

void scalePixmapRect(CPixmap& destination, CPixmap& source, const CRect& destinationRect,
    const CRect& sourceRect, PlaneRange destinationPlanes, PlaneRange sourcePlanes)
{
    // The temporary lives until the end of the statement, long enough to finish every step without
    // reports.
    CPixmapScaler(destination, source, destinationRect, sourceRect, destinationPlanes, sourcePlanes)
        .finishAll();
}

void scalePixmap(CPixmap& destination, CPixmap& source, PlaneRange destinationPlanes, PlaneRange sourcePlanes)
{
    scalePixmapRect(
        destination, source, destination.getBounds(), source.getBounds(), destinationPlanes, sourcePlanes);
}

}
