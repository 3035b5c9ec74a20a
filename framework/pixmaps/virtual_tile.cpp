#include "framework/pixmaps/virtual_tile.h"

#include "framework/pixmaps/virtual_heap.h"
#include "framework/platform/files/file_port.h"

namespace Zalmo {

namespace {

// Reading and writing may run out of memory, and the heap then looks for tiles to evict.
class Kept
{
public:
    explicit Kept(uint16_t& lockCount)
        : m_lockCount(lockCount)
    {
        ++m_lockCount;
    }
    Kept(const Kept&) = delete;
    ~Kept() { --m_lockCount; }

private:
    uint16_t& m_lockCount;
};

}

CVirtualTile::CVirtualTile(CVirtualHeap& heap, CFilePort& file, uint64_t offset, uint8_t tileClass)
    : m_heap(heap)
    , m_file(file)
    , m_offset(offset)
    , m_class(tileClass)
{
}

uint8_t* CVirtualTile::lock()
{
    if (!m_memory)
        load();
    ++m_lockCount;
    m_heap.touchTile(*this);
    return (*m_memory)->data();
}

void CVirtualTile::markDirty()
{
    if (!m_memory)
        return;
    m_isDirty = true;
    m_heap.touchTile(*this);
}

void CVirtualTile::evict()
{
    if (!m_memory)
        return;
    writeOut();
    m_heap.detachMemory(*this);
}

void CVirtualTile::load()
{
    m_heap.loadTile(*this);
    if (!m_isSaved)
        return;
    try {
        const Kept kept(m_lockCount);
        m_file.readAt((*m_memory)->data(), size(), m_offset);
    } catch (...) {
        // Else the next lock would take what is there for the tile's bytes.
        m_heap.detachMemory(*this);
        throw;
    }
}

void CVirtualTile::writeOut()
{
    if (!m_isDirty)
        return;
    const Kept kept(m_lockCount);
    m_file.writeAt((*m_memory)->data(), size(), m_offset);
    m_isSaved = true;
    m_isDirty = false;
}

}
