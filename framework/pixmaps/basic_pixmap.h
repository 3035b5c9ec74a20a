#pragma once

#include "framework/pixmaps/pixmap.h"

namespace Zalmo {

// A pixmap whose planes lie one after the other in one block, so that any rectangle of it can be had at once.
class CBasicPixmap : public CPixmap
{
public:
    void setSize(CPoint size) override;
    int64_t getPixelCount() const { return int64_t { getWidth() } * getHeight(); }
    // From one plane to the next; 0 when there is no next one.
    int64_t getPlaneBytes() const { return getPlaneCount() < 2 ? 0 : planeSize(); }
    int64_t getPlaneBits() const { return getPlaneBytes() * 8; }
    // Null without storage.
    virtual uint8_t* getBaseAddress() = 0;

    // The view covers what there is of the rectangle and the planes.
    CPixBuffer lock(PlaneRange planes = {}) { return lock(getBounds(), planes); }
    CPixBuffer lock(const CRect& rect, PlaneRange planes = {});
    // From the top left pixel on; a width or height below 1 reaches to the edge.
    CPixBuffer lock(int32_t x, int32_t y, int32_t width, int32_t height, PlaneRange planes = {});

    uint8_t* lockTile(const Tile& tile) override;

protected:
    // Each row begins at a multiple of the alignment.
    CBasicPixmap(int32_t depth, int32_t planeCount, int32_t rowAlignment);

    // Storage of that many bytes for pixels of the new size. When it throws, the old one is left.
    virtual void resizeStorage(CPoint size, int32_t byteCount) = 0;

private:
    int64_t planeSize() const { return int64_t { getRowBytes() } * getHeight(); }

    int32_t m_rowAlignment;
};

}
