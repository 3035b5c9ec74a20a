#pragma once

#include "framework/core/values/rect_math.h"
#include <cstddef>
#include <vector>

namespace Zalmo {

// Planes from one on; a count below 0 means all that follow.
struct PlaneRange
{
    int32_t first = 0;
    int32_t count = -1;

    // Those of them that a pixmap of so many planes has.
    PlaneRange within(int32_t planeCount) const;
};

// Where the pixels of a rectangle lie: what the kernels work on. It owns no pixels, and is good until the
// pixmap changes its size or storage.
class CPixBuffer
{
public:
    // Covers nothing.
    CPixBuffer() = default;
    // Planes are set afterwards; each begins with the first pixel of the rectangle.
    CPixBuffer(const CRect& rect, PlaneRange planes, int32_t pixelBits, int32_t rowBytes);

    bool isEmpty() const { return m_planes.empty() || isEmptyRect(m_rect); }
    const CRect& getRect() const { return m_rect; }
    int32_t getWidth() const { return widthOf(m_rect); }
    int32_t getHeight() const { return heightOf(m_rect); }
    int32_t getPlaneCount() const { return static_cast<int32_t>(m_planes.size()); }
    // The pixmap's plane that is plane 0 here.
    int32_t getFirstPlane() const { return m_firstPlane; }
    int32_t getPixelBytes() const { return m_pixelBits / 8; }
    int32_t getRowBytes() const { return m_rowBytes; }
    int32_t getRowBits() const { return m_rowBytes * 8; }
    // Where the first pixel begins in its byte, when samples are smaller than that.
    int32_t getBitOffset() const { return m_bitOffset; }

    // The byte of the first pixel; null for a plane that is not there.
    uint8_t* getPlane(int32_t index) const;
    void setPlane(int32_t index, uint8_t* pointer) { m_planes[index] = pointer; }
    template <class Sample = uint8_t> Sample* getRow(int32_t plane, int32_t y) const
    {
        return reinterpret_cast<Sample*>(m_planes[plane] + ptrdiff_t { m_rowBytes } * y);
    }

    // Another rectangle of the same planes.
    void moveTo(const CRect& rect);

private:
    std::vector<uint8_t*> m_planes;
    CRect m_rect;
    int32_t m_firstPlane = 0;
    int32_t m_pixelBits = 0;
    int32_t m_rowBytes = 0;
    int32_t m_bitOffset = 0;
};

}
