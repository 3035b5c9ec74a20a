/*
 * Keeps one pointer for each tile of a pixmap and asks the virtual heap for a tile only when the
 * entry is locked or all are acquired. All arrays are linked in one list, through which their
 * pointers are cleared when the heap goes.
 */
#include "framework/pixmaps/tile_array.h"

#include "framework/pixmaps/virtual_heap.h"
#include <algorithm>

namespace Zalmo {

CTileArray::CTileArray(uint8_t tileClass)
    : m_class(tileClass)
{
    linkBefore(nullptr);
}

CTileArray::CTileArray(const CTileArray& other)
    : CTileArray(other.m_class)
{
    m_tiles.resize(other.size());
}

CTileArray& CTileArray::operator=(const CTileArray& other)
{
    // The count is read before the entries go, since both arrays may be the same.
    const std::size_t count = other.size();
    resize(0);
    m_class = other.m_class;
    m_tiles.resize(count);
    return *this;
}

CTileArray::~CTileArray()
{
    resize(0);
    unlink();
}

void CTileArray::resize(std::size_t count)
{
    // An array that has tiles has a heap.
    for (std::size_t entry = size(); entry > count; --entry)
        if (CVirtualTile* tile = m_tiles[entry - 1])
            CVirtualHeap::instance(false)->releaseTile(*tile);
    m_tiles.resize(count);
}

void CTileArray::acquireAll()
{
    CVirtualHeap& heap = *CVirtualHeap::instance(true);
    // The heap hears of all missing tiles at once, before they are acquired one by one.
    heap.growClass(m_class, std::ranges::count(m_tiles, nullptr));
    for (CVirtualTile*& tile : m_tiles)
        if (!tile)
            tile = &heap.acquireTile(m_class);
}

uint8_t* CTileArray::lock(std::size_t entry)
{
    CVirtualTile*& tile = m_tiles[entry];
    if (!tile)
        tile = &CVirtualHeap::instance(true)->acquireTile(m_class);
    return tile->lock();
}

void CTileArray::unlock(std::size_t entry)
{
    // An entry that was never locked has no tile, and nothing to unlock.
    if (m_tiles[entry])
        m_tiles[entry]->unlock();
}

void CTileArray::markDirty(std::size_t entry)
{
    if (m_tiles[entry])
        m_tiles[entry]->markDirty();
}

void CTileArray::forgetAllTiles()
{
    for (CTileArray* array = first(); array; array = array->next())
        std::ranges::fill(array->m_tiles, nullptr);
}

}
