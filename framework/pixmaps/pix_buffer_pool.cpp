/*
 * Lends scratch pixmaps and keeps those that come back, stacked by depth and number of planes.
 * Each buffer pairs a pixmap with a view into its storage, and locks again after each change of
 * bounds, origin or size so that the view matches. Buffers of a kind that is not kept are freed on
 * release.
 */
#include "framework/pixmaps/pix_buffer_pool.h"

#include "framework/core/process/service.h"
#include <bit>

namespace Zalmo {

// The view is taken from the pixmap, which therefore has to be declared before it.
CPooledPixBuffer::CPooledPixBuffer(
    int32_t depth, int32_t planeCount, int32_t rowAlignment, uint32_t granularity)
    : m_pixmap(depth, 0, 0, planeCount, rowAlignment, granularity)
    , m_view(m_pixmap.lock())
{
}

CPooledPixBuffer::CPooledPixBuffer(const CPooledPixBuffer& other)
    : m_pixmap(other.m_pixmap)
{
    // The other's view points into the other's storage, so the same rectangle and planes are
    // locked here instead of copying the view.
    lock(other.m_view.getRect(), { other.m_view.getFirstPlane(), other.m_view.getPlaneCount() });
}

// The same part, but of its own pixels.
CPooledPixBuffer& CPooledPixBuffer::operator=(const CPooledPixBuffer& other)
{
    m_pixmap = other.m_pixmap;
    lock(other.m_view.getRect(), { other.m_view.getFirstPlane(), other.m_view.getPlaneCount() });
    return *this;
}

void CPooledPixBuffer::setBounds(const CRect& bounds)
{
    m_pixmap.setBounds(bounds);
    // The storage may have moved, which would leave the old pointers behind.
    lock();
}

void CPooledPixBuffer::setOrigin(CPoint origin)
{
    m_pixmap.setOrigin(origin);
    lock();
}

void CPooledPixBuffer::setSize(CPoint size)
{
    m_pixmap.setSize(size);
    lock();
}

void CPooledPixBuffer::reset()
{
    m_pixmap.reset();
    // Drops the pointers into the storage that was just released.
    m_view = {};
}

void CPooledPixBuffer::lock(const CRect& rect, PlaneRange planes)
{
    m_view = m_pixmap.lock(rect, planes);
}

CPixBufferPool::CPixBufferPool(int32_t rowAlignment, uint32_t granularity)
    : m_rowAlignment(rowAlignment)
    , m_granularity(granularity)
{
}

CPixBufferPool* CPixBufferPool::instance(bool create)
{
    return CServiceT<CPixBufferPool>::get(create);
}

CPixBufferPool::Resting* CPixBufferPool::restingOf(int32_t depth, int32_t planeCount)
{
    constexpr int32_t kMostPlanes = 8;
    const bool isKept = planeCount >= 1 && planeCount <= kMostPlanes && depth >= 8 && depth <= 64
        && std::has_single_bit(static_cast<uint32_t>(depth));
    // Depths 8, 16, 32 and 64 give 0 to 3, each with 8 slots: depth 32 with 3 planes is 2 * 8 + 2
    // = 18, and depth 64 with 8 planes is 31, the last.
    return isKept
        ? &m_resting[std::countr_zero(static_cast<uint32_t>(depth / 8)) * kMostPlanes + planeCount - 1]
        : nullptr;
}

std::unique_ptr<CPooledPixBuffer> CPixBufferPool::acquire(int32_t depth, int32_t planeCount)
{
    Resting* const resting = restingOf(depth, planeCount);
    if (resting && !resting->empty()) {
        // Comes with the bounds and pixels of its last use, so the caller has to set the size and
        // must not expect cleared pixels.
        auto buffer = std::move(resting->back());
        resting->pop_back();
        return buffer;
    }
    try {
        // Only a lack of memory becomes null; other exceptions go on to the caller.
        return std::make_unique<CPooledPixBuffer>(depth, planeCount, m_rowAlignment, m_granularity);
    } catch (const std::bad_alloc&) {
        return nullptr;
    }
}

void CPixBufferPool::release(std::unique_ptr<CPooledPixBuffer> buffer)
{
    if (!buffer)
        return;
    const CMemoryPixmap& pixmap = buffer->getPixmap();
    // If the kind is not kept, the buffer stays in the parameter and is destroyed on return.
    if (Resting* const resting = restingOf(pixmap.getDepth(), pixmap.getPlaneCount()))
        resting->push_back(std::move(buffer));
}

void CPixBufferPool::clear()
{
    // Buffers that are lent out are not affected and can still be released afterwards.
    for (Resting& resting : m_resting)
        resting.clear();
}

}
