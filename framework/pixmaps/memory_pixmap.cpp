/*
 * Gives a pixmap its own block of memory, sized exactly or in steps of the granularity.
 */
#include "framework/pixmaps/memory_pixmap.h"

namespace Zalmo {

CMemoryPixmap::CMemoryPixmap(int32_t depth, int32_t width, int32_t height, int32_t planeCount,
    int32_t rowAlignment, uint32_t granularity)
    : CMemoryPixmap({ 0, 0, width, height }, depth, planeCount, rowAlignment, granularity)
{
}

CMemoryPixmap::CMemoryPixmap(
    const CRect& bounds, int32_t depth, int32_t planeCount, int32_t rowAlignment, uint32_t granularity)
    : CBasicPixmap(depth, planeCount, rowAlignment)
    , m_granularity(granularity)
{
    // Set here and not through the base constructor, during which an override of this class could
    // not be called yet.
    setBounds(bounds);
}

CMemoryPixmap& CMemoryPixmap::operator=(const CMemoryPixmap& other)
{
    // First what may fail.
    m_storage = other.m_storage;
    m_granularity = other.m_granularity;
    CBasicPixmap::operator=(other);
    return *this;
}

void CMemoryPixmap::reset()
{
    CBasicPixmap::reset();
    releaseStorage();
}

void CMemoryPixmap::resizeStorage(CPoint, int32_t byteCount)
{
    const std::size_t needed = byteCount;
    // With a granularity of 4096, a need of 5000 bytes makes the block 8192 large, and a later
    // need of 3000 leaves it so. Without one the block follows each change, also downwards.
    if (m_granularity == 0)
        m_storage.setSize(needed);
    else if (needed > m_storage.size())
        m_storage.setSize((needed + m_granularity - 1) / m_granularity * m_granularity);
}

}
