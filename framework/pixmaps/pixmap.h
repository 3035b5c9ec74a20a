#pragma once

#include "framework/pixmaps/pix_buffer.h"

namespace Zalmo {

// A raster image: a rectangle of pixels, placed at an origin, in planes of one channel each (grey; grey,
// alpha; red, green, blue; or these with alpha). A sample has 8, 16, 32 or 64 bits, all in a pixmap the same.
//
// Pixels lie in tiles of one size, counted from the origin; those of a pixmap in one block are a single tile.
// Kernels reach them through a CPixAccessor, or directly in a CBasicPixmap.
class CPixmap
{
public:
    virtual ~CPixmap() = default;

    CPoint getOrigin() const { return m_origin; }
    // Moves the coordinates, not the pixels.
    void setOrigin(CPoint origin) { m_origin = origin; }
    CPoint getSize() const { return m_size; }
    // The pixels have no defined values afterwards. When it throws, the old size is left.
    virtual void setSize(CPoint size) = 0;
    CRect getBounds() const { return rectAt(m_origin, m_size); }
    void setBounds(const CRect& bounds);
    // No pixels, at (0, 0).
    virtual void reset();
    // All samples become 0. Only for 8, 16 and 32 bits.
    void clear();

    int32_t getWidth() const { return m_size.x; }
    int32_t getHeight() const { return m_size.y; }
    int32_t getPlaneCount() const { return m_planeCount; }
    int32_t getDepth() const { return m_depth; }
    int32_t getSampleBytes() const { return m_depth / 8; }
    // From one row of a tile to the next.
    int32_t getRowBytes() const { return m_rowBytes; }
    int64_t getRowBits() const { return int64_t { m_rowBytes } * 8; }

    int32_t getTileWidth() const { return m_tileSize.x; }
    int32_t getTileHeight() const { return m_tileSize.y; }
    int32_t getTileLeft(int32_t column) const { return m_origin.x + column * m_tileSize.x; }
    int32_t getTileTop(int32_t row) const { return m_origin.y + row * m_tileSize.y; }
    int32_t getTileColumn(int32_t x) const { return (x - m_origin.x) / m_tileSize.x; }
    int32_t getTileRow(int32_t y) const { return (y - m_origin.y) / m_tileSize.y; }
    int32_t getTileX(int32_t x) const { return (x - m_origin.x) % m_tileSize.x; }
    int32_t getTileY(int32_t y) const { return (y - m_origin.y) % m_tileSize.y; }
    // Of a place in a tile.
    int64_t getBitOffset(int32_t x, int32_t y) const { return int64_t { m_depth } * x + getRowBits() * y; }
    int64_t getByteOffset(int32_t x, int32_t y) const
    {
        return int64_t { getSampleBytes() } * x + int64_t { m_rowBytes } * y;
    }

    struct Tile
    {
        int32_t column;
        int32_t row;
        int32_t plane;
    };
    // The first byte of a tile, which stays there until it is unlocked as often as it was locked. Null when
    // the pixmap has no storage.
    virtual uint8_t* lockTile(const Tile& tile) = 0;
    virtual void unlockTile(const Tile&) { }
    // After its pixels were changed.
    virtual void markTileDirty(const Tile&) { }

protected:
    CPixmap(int32_t depth, int32_t planeCount)
        : m_depth(depth)
        , m_planeCount(planeCount)
    {
    }
    CPixmap(const CPixmap&) = default;
    CPixmap& operator=(const CPixmap&) = default;

    CPoint m_size;
    // At least 1 x 1.
    CPoint m_tileSize { 1, 1 };
    int32_t m_rowBytes = 0;

private:
    CPoint m_origin;
    int32_t m_depth;
    int32_t m_planeCount;
};

}
