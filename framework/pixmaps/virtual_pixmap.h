#pragma once

#include "framework/pixmaps/pixmap.h"
#include "framework/pixmaps/tile_array.h"

namespace Zalmo {

// A pixmap in tiles of the virtual heap, which may lie on the disk. A tile holds one plane.
class CVirtualPixmap : public CPixmap
{
public:
    // For the tile class: square tiles of 64, 128, 256 or 512 pixels a side, whatever the depth.
    enum TilePreset : int8_t { kTiles64 = -128, kTiles128, kTiles256, kTiles512 };
    // Which tiles lie next to each other in the swap file: those of one plane, or those of one place.
    enum class Order : uint8_t { Planar, Interleaved };
    enum class Tiles : uint8_t { WhenUsed, AtOnce };

    // The depth is 1 << depthLog2 bits, at most 32. A tile of class c (0 to 15) has 256 << c bytes.
    CVirtualPixmap(int32_t depthLog2, int32_t width, int32_t height, int32_t planeCount, int8_t tileClass,
        Order order = Order::Planar, Tiles tiles = Tiles::WhenUsed);
    // A copy has the same shape, and no pixels.
    CVirtualPixmap(const CVirtualPixmap&) = default;
    CVirtualPixmap& operator=(const CVirtualPixmap&) = default;

    // Takes all the tiles at once.
    void setSize(CPoint size) override;

    uint8_t* lockTile(const Tile& tile) override { return m_tiles.lock(entryOf(tile)); }
    void unlockTile(const Tile& tile) override { m_tiles.unlock(entryOf(tile)); }
    void markTileDirty(const Tile& tile) override { m_tiles.markDirty(entryOf(tile)); }

    // The tile's place in the list of all of them.
    std::size_t entryOf(const Tile& tile) const;

private:
    void resizeTiles(CPoint size);

    CTileArray m_tiles;
    Order m_order;
    int32_t m_tilesAcross = 0;
    int32_t m_tilesDown = 0;
};

}
