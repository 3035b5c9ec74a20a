/*
 * Cuts plane ranges to what a pixmap has, and moves a view by shifting its plane pointers.
 */
#include "framework/pixmaps/pix_buffer.h"

namespace Zalmo {

PlaneRange PlaneRange::within(int32_t planeCount) const
{
    if (planeCount < 1)
        return { 0, 0 };
    // Of 4 planes, a range from 1 with count -1 becomes planes 1 to 3; a start of 9 falls back to
    // plane 3.
    const int32_t start = std::clamp(first, 0, planeCount - 1);
    const int32_t available = planeCount - start;
    return { start, count < 0 ? available : std::min(count, available) };
}

CPixBuffer::CPixBuffer(const CRect& rect, PlaneRange planes, int32_t pixelBits, int32_t rowBytes)
    : m_planes(planes.count)
    , m_rect(rect)
    , m_firstPlane(planes.first)
    , m_pixelBits(pixelBits)
    , m_rowBytes(rowBytes)
{
}

uint8_t* CPixBuffer::getPlane(int32_t index) const
{
    return index >= 0 && index < getPlaneCount() ? m_planes[index] : nullptr;
}

void CPixBuffer::moveTo(const CRect& rect)
{
    // With pixels of 1 bit, 10 to the right is one byte and bit 2; 3 to the left is one byte back
    // and bit 5.
    const int64_t bits = (int64_t { rect.left } - m_rect.left) * m_pixelBits + m_bitOffset;
    const int64_t rows = int64_t { rect.top } - m_rect.top;
    for (uint8_t*& plane : m_planes)
        plane += rows * m_rowBytes + (bits >> 3);
    m_bitOffset = bits & 7;
    m_rect = rect;
}

}
