#pragma once

#include "framework/pixmaps/memory_pixmap.h"
#include <array>
#include <memory>

namespace Zalmo {

// A pixmap for scratch work, with a view of all of it, or of the part that was locked last. Its storage only
// grows.
class CPooledPixBuffer
{
public:
    CPooledPixBuffer(int32_t depth, int32_t planeCount, int32_t rowAlignment, uint32_t granularity);
    CPooledPixBuffer(const CPooledPixBuffer& other);
    CPooledPixBuffer& operator=(const CPooledPixBuffer& other);

    CMemoryPixmap& getPixmap() { return m_pixmap; }
    const CPixBuffer& getView() const { return m_view; }

    // The view is of the whole pixmap afterwards.
    void setBounds(const CRect& bounds);
    void setOrigin(CPoint origin);
    void setSize(CPoint size);
    void reset();

    void lock(const CRect& rect, PlaneRange planes = {});
    void lock(PlaneRange planes = {}) { lock(m_pixmap.getBounds(), planes); }

private:
    CMemoryPixmap m_pixmap;
    CPixBuffer m_view;
};

// Keeps unused scratch pixmaps for the next caller that needs one of that depth and so many planes.
class CPixBufferPool
{
public:
    // What new pixmaps are made with.
    explicit CPixBufferPool(int32_t rowAlignment = 4, uint32_t granularity = 4096);
    // That of the process.
    static CPixBufferPool* instance(bool create = true);

    // The newest one that was given back, or a new one without pixels. Null without memory.
    std::unique_ptr<CPooledPixBuffer> acquire(int32_t depth, int32_t planeCount);
    void release(std::unique_ptr<CPooledPixBuffer> buffer);
    void clear();

private:
    using Resting = std::vector<std::unique_ptr<CPooledPixBuffer>>;
    // Null for a kind that is not kept.
    Resting* restingOf(int32_t depth, int32_t planeCount);

    int32_t m_rowAlignment;
    uint32_t m_granularity;
    std::array<Resting, 32> m_resting;
};

}
