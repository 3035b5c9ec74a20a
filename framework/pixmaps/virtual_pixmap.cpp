/*
 * Maps the pixels of a pixmap onto a flat array of tiles. The tile class and depth fix the tile's
 * shape once, in the constructor; the size then gives the tiles across and down, from which
 * entryOf computes the index that locking, unlocking and marking use.
 */
#include "framework/pixmaps/virtual_pixmap.h"

#include "framework/core/errors/exception.h"
#include "standins/windows/errors.h"
#include <limits>

namespace Zalmo {

namespace {

uint8_t tileClassFor(int32_t depthLog2, int8_t tileClass)
{
    constexpr int8_t kFirstPreset = CVirtualPixmap::kTiles64;
    // Presets are negative. At 8 bits (depthLog2 3) kTiles128 gives 3 + 1 + 2 = 6, and 256 << 6 is
    // 16384 bytes, or 128 x 128 pixels.
    return static_cast<uint8_t>(tileClass < 0 ? depthLog2 + 1 + 2 * (tileClass - kFirstPreset) : tileClass);
}

// Square, or twice as wide as high.
CPoint tileSizeFor(int32_t depthLog2, uint8_t tileClass)
{
    const int32_t pixelsLog2 = 11 + tileClass - depthLog2;
    return { 1 << (pixelsLog2 + 1) / 2, 1 << pixelsLog2 / 2 };
}

int32_t countTiles(int32_t length, int32_t tileLength)
{
    return length < 1 ? 0 : (length - 1) / tileLength + 1;
}

}

CVirtualPixmap::CVirtualPixmap(int32_t depthLog2, int32_t width, int32_t height, int32_t planeCount,
    int8_t tileClass, Order order, Tiles tiles)
    : CPixmap(1 << depthLog2, planeCount)
    , m_tiles(tileClassFor(depthLog2, tileClass))
    , m_order(order)
{
    m_tileSize = tileSizeFor(depthLog2, tileClassFor(depthLog2, tileClass));
    m_rowBytes = (m_tileSize.x << depthLog2) / 8;
    resizeTiles({ width, height });
    if (tiles == Tiles::AtOnce)
        m_tiles.acquireAll();
}

void CVirtualPixmap::setSize(CPoint size)
{
    if (size == getSize())
        return;
    const CPoint oldSize = getSize();
    try {
        resizeTiles(size);
        m_tiles.acquireAll();
    } catch (...) {
        // The array may have grown before the tiles ran out, so the old shape is put back.
        resizeTiles(oldSize);
        throw;
    }
}

std::size_t CVirtualPixmap::entryOf(const Tile& tile) const
{
    // With 4 tiles across, 2 down and 3 planes, row 1, column 2 is position 6; plane 1 of it is
    // entry 19 interleaved and 14 planar.
    const std::size_t position = static_cast<std::size_t>(tile.row) * m_tilesAcross + tile.column;
    if (m_order == Order::Interleaved)
        return position * getPlaneCount() + tile.plane;
    return static_cast<std::size_t>(tile.plane) * m_tilesAcross * m_tilesDown + position;
}

void CVirtualPixmap::resizeTiles(CPoint size)
{
    const int32_t across = countTiles(size.x, m_tileSize.x);
    const int32_t down = countTiles(size.y, m_tileSize.y);
    const int64_t places = int64_t { across } * down;
    const int32_t planeCount = std::max(getPlaneCount(), 1);
    if (places > std::numeric_limits<int32_t>::max() / planeCount)
        throw CSystemError(ERROR_OUTOFMEMORY);
    // Resized before the fields change, so a throw leaves the old shape in them.
    m_tiles.resize(places * planeCount);

    m_size = size;
    m_tilesAcross = across;
    m_tilesDown = down;
}

}
