/*
 * Hands out tiles and decides which of them keep memory. A tile moves between the free list of its
 * class and the list of used ones, while its memory moves separately between the resident list and
 * the cache of its class. The first lock of a tile without memory leads to loadTile, which prefers
 * cached memory, then evicts old tiles, then allocates. m_allocated counts resident and cached
 * memory together and m_cached only the latter, so each move between the lists must adjust them.
 */
#include "framework/pixmaps/virtual_heap.h"

#include "framework/core/errors/exception.h"
#include "framework/core/host/lumivorex_plugin.h"
#include "framework/core/memory/memory.h"
#include "framework/core/process/service.h"
#include "framework/pixmaps/swap_file.h"
#include "framework/pixmaps/swap_places.h"
#include "framework/pixmaps/tile_array.h"
#include <algorithm>

namespace Zalmo {

namespace {

constexpr uint64_t kLowestLimit = 16 << 20;
// Small tiles get their slots in batches of this many bytes.
constexpr uint32_t kSlotBatch = 64 << 10;

void makeRoomInHeap(std::size_t size)
{
    // Asks only for a heap that exists: this runs when memory is short, and making a heap would
    // need more of it.
    if (CVirtualHeap* heap = CVirtualHeap::instance(false))
        heap->makeRoom(size);
}

}

CVirtualHeap* CVirtualHeap::instance(bool create)
{
    return CServiceT<CVirtualHeap>::get(create);
}

CVirtualHeap::CVirtualHeap()
    : m_limit(std::max<uint64_t>(getPhysicalMemorySize() / 2, kLowestLimit))
{
    setMakeRoom(makeRoomInHeap);
}

CVirtualHeap::~CVirtualHeap()
{
    // Unhooked first, so that an allocation failing during the teardown no longer reaches the
    // heap.
    setMakeRoom(nullptr);
    CTileArray::forgetAllTiles();
}

void CVirtualHeap::openSwapFiles(const std::vector<uint32_t>& drives)
{
    if (!isReady())
        m_files = makeSwapFiles(drives);
}

void CVirtualHeap::setUp()
{
    if (isReady())
        return;
    if (CLumivorexPlugin* plugin = CLumivorexPlugin::getCurrent())
        plugin->setUpVirtualHeap();
    else
        openSwapFiles();
}

CVirtualTile& CVirtualHeap::acquireTile(uint8_t tileClass)
{
    VirtualTiles& free = m_freeTiles[tileClass];
    // A batch is 256 tiles for class 0 and one for class 8; for larger classes the division gives
    // 0, and max makes it 1.
    if (free.empty() && growClass(tileClass, std::max(kSlotBatch / tileBytes(tileClass), 1u)) == 0)
        throw CError(
            "$$$/Zalmo/VirtualHeap/AcquireTileError=No more virtual tiles can be allocated.", Notice::Alert);
    m_usedTiles.splice(m_usedTiles.end(), free, free.begin());
    CVirtualTile& tile = m_usedTiles.back();
    tile.m_place = std::prev(m_usedTiles.end());
    return tile;
}

void CVirtualHeap::releaseTile(CVirtualTile& tile)
{
    if (tile.m_memory)
        detachMemory(tile);
    tile.m_lockCount = 0;
    tile.m_isDirty = false;
    // Otherwise the next owner's first lock would read the former owner's bytes from the slot.
    tile.m_isSaved = false;
    VirtualTiles& free = m_freeTiles[tile.tileClass()];
    free.splice(free.begin(), m_usedTiles, tile.m_place);
}

std::size_t CVirtualHeap::growClass(uint8_t tileClass, std::size_t target)
{
    setUp();
    VirtualTiles& free = m_freeTiles[tileClass];
    for (const std::unique_ptr<CSwapFile>& file : m_files) {
        if (free.size() >= target)
            break;
        // Each further file is asked only for what the earlier ones left short.
        free.splice(free.end(), file->allocateSlots(*this, tileClass, target - free.size()));
    }
    return free.size();
}

void CVirtualHeap::setLimit(uint64_t limit)
{
    m_limit = limit;
    if (m_allocated > limit)
        releaseMemory(m_allocated - limit);
}

void CVirtualHeap::makeRoom(uint64_t size)
{
    // The extra is a sixteenth, from 4 KB to 64 KB: 512 KB asks for 544 KB, and 16 KB for 20 KB.
    releaseMemory(size + std::clamp<uint64_t>(size / 16, 4 << 10, 64 << 10));
}

void CVirtualHeap::loadTile(CVirtualTile& tile)
{
    TileMemories& cache = m_cache[tile.tileClass()];
    if (cache.empty()) {
        // The min keeps this from wrapping when more is allocated than the limit, as when locked
        // tiles could not be evicted. With 16 KB of headroom and 32 KB cached, a 64 KB tile asks
        // for 16 KB to be evicted; if that leaves none of its class, 48 KB of the cache is freed
        // before the allocation.
        const uint64_t headroom = m_limit - std::min(m_limit, m_allocated);
        if (tile.size() > m_cached + headroom)
            evictTiles(tile.size() - m_cached - headroom);
        if (cache.empty()) {
            if (tile.size() > headroom)
                freeCachedMemory(tile.size() - headroom);
            addMemory(tile.tileClass());
        }
    }
    m_resident.splice(m_resident.end(), cache, cache.begin());
    m_cached -= tile.size();
    tile.m_memory = std::prev(m_resident.end());
    m_resident.back().tile = &tile;
}

void CVirtualHeap::touchTile(CVirtualTile& tile)
{
    m_resident.splice(m_resident.end(), m_resident, *tile.m_memory);
}

void CVirtualHeap::detachMemory(CVirtualTile& tile)
{
    TileMemories& cache = m_cache[tile.tileClass()];
    cache.splice(cache.begin(), m_resident, *tile.m_memory);
    m_cached += tile.size();
    tile.m_memory.reset();
    cache.front().tile = nullptr;
}

void CVirtualHeap::addMemory(uint8_t tileClass)
{
    const auto add = [&] {
        m_cache[tileClass].emplace_front(tileClass);
        m_cached += tileBytes(tileClass);
        m_allocated += tileBytes(tileClass);
    };
    try {
        // A failed allocation throws before the counters change, so they stay right for the second
        // try.
        return add();
    } catch (...) {
        // The system has less memory than the limit says.
    }
    releaseMemory(tileBytes(tileClass));
    // With 100 MB still allocated the limit drops to 95 MB, so later loads evict sooner instead of
    // running into the same failure.
    if (m_allocated > kLowestLimit)
        setLimit(m_allocated - m_allocated / 20);
    add();
}

void CVirtualHeap::releaseMemory(uint64_t size)
{
    if (size > m_cached)
        evictTiles(size - m_cached);
    freeCachedMemory(size);
}

void CVirtualHeap::evictTiles(uint64_t size)
{
    for (uint64_t evicted = 0; evicted < size;) {
        // From the start each time: saving a tile may evict further ones.
        const auto oldest = std::ranges::find_if(
            m_resident, [](const CTileMemory& memory) { return memory.tile->isEvictable(); });
        // What is left is locked, so the caller may get less than it asked for.
        if (oldest == m_resident.end())
            return;
        evicted += oldest->size();
        oldest->tile->evict();
    }
}

void CVirtualHeap::freeCachedMemory(uint64_t size)
{
    uint64_t freed = 0;
    for (TileMemories& cache : m_cache)
        while (freed < size && !cache.empty()) {
            freed += cache.front().size();
            m_cached -= cache.front().size();
            m_allocated -= cache.front().size();
            cache.pop_front();
        }
}

}
