#pragma once

#include "framework/core/memory/block.h"
#include "framework/pixmaps/basic_pixmap.h"

namespace Zalmo {

// A pixmap in a block of memory. With a granularity the block grows in steps of it and does not shrink, so
// that the pixmap can be resized again and again; without one it is as large as the pixels.
class CMemoryPixmap : public CBasicPixmap
{
public:
    CMemoryPixmap(int32_t depth, int32_t width, int32_t height, int32_t planeCount, int32_t rowAlignment = 4,
        uint32_t granularity = 0);
    CMemoryPixmap(const CRect& bounds, int32_t depth, int32_t planeCount, int32_t rowAlignment = 4,
        uint32_t granularity = 0);
    CMemoryPixmap(const CMemoryPixmap&) = default;
    CMemoryPixmap& operator=(const CMemoryPixmap& other);

    void reset() override;
    uint8_t* getBaseAddress() override { return m_storage.data(); }
    std::size_t getStorageSize() const { return m_storage.size(); }
    // The size stays, but there are no pixels until it changes.
    void releaseStorage() { m_storage.clear(); }

protected:
    void resizeStorage(CPoint size, int32_t byteCount) override;

private:
    CMemoryBlock m_storage;
    uint32_t m_granularity;
};

}
