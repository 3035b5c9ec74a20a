#pragma once

#include "framework/pixmaps/tile_memory.h"
#include <optional>

namespace Zalmo {

class CFilePort;
class CVirtualHeap;

// A tile of a virtual pixmap. It has a slot in a swap file, and memory while the heap leaves it some.
class CVirtualTile
{
public:
    CVirtualTile(CVirtualHeap& heap, CFilePort& file, uint64_t offset, uint8_t tileClass);

    uint8_t tileClass() const { return m_class; }
    uint32_t size() const { return tileBytes(m_class); }
    const CFilePort& file() const { return m_file; }
    uint64_t slotOffset() const { return m_offset; }

    // The tile's bytes, which stay where they are until it is unlocked as often as it was locked.
    uint8_t* lock();
    void unlock() { --m_lockCount; }
    // After its bytes were changed. Nothing while it has no memory.
    void markDirty();

    bool isEvictable() const { return m_memory && m_lockCount == 0; }
    // Saves the bytes in the slot and gives the memory back, if it has any.
    void evict();

private:
    friend CVirtualHeap;

    void load();
    void writeOut();

    CVirtualHeap& m_heap;
    CFilePort& m_file;
    uint64_t m_offset;
    // Its own places in the heap's lists.
    std::list<CVirtualTile>::iterator m_place;
    std::optional<TileMemories::iterator> m_memory;
    uint16_t m_lockCount = 0;
    uint8_t m_class;
    bool m_isDirty = false;
    // The slot holds what the tile held when it was last saved.
    bool m_isSaved = false;
};

using VirtualTiles = std::list<CVirtualTile>;

}
