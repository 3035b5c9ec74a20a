#pragma once

#include "framework/pixmaps/virtual_tile.h"
#include <array>
#include <vector>

namespace Zalmo {

class CSwapFile;

// Memory for the tiles of virtual pixmaps, within a limit: when it is reached, the tiles that were not used
// for the longest time are saved in swap files. Memory that a tile leaves is kept for the next one. The heap
// also makes room when the framework's allocators fail. Main thread only.
class CVirtualHeap
{
public:
    static CVirtualHeap* instance(bool create);

    CVirtualHeap();
    CVirtualHeap(const CVirtualHeap&) = delete;
    CVirtualHeap& operator=(const CVirtualHeap&) = delete;
    // Takes the tiles away from the pixmaps that still have some.
    ~CVirtualHeap();

    // Opens the swap files once: on the drives (1 is A:), or on all fixed ones when none are given. The first
    // tile does so too, where the plug-in's process says.
    void openSwapFiles(const std::vector<uint32_t>& drives = {});
    bool isReady() const { return !m_files.empty(); }

    // A tile without memory, whose bytes have no defined value. Throws when the swap files are full.
    CVirtualTile& acquireTile(uint8_t tileClass);
    void releaseTile(CVirtualTile& tile);
    // Makes slots until there are that many unused tiles, or the swap files are full. The answer is their
    // number.
    std::size_t growClass(uint8_t tileClass, std::size_t target);

    // Bytes of memory for tiles.
    void setLimit(uint64_t limit);
    uint64_t getLimit() const { return m_limit; }
    uint64_t getAllocated() const { return m_allocated; }
    // Frees memory for an allocation of that size, and a little more.
    void makeRoom(uint64_t size);

    // For the tiles: memory for one that has none, the newest place in the order of use, and the way back.
    void loadTile(CVirtualTile& tile);
    void touchTile(CVirtualTile& tile);
    void detachMemory(CVirtualTile& tile);

private:
    void setUp();
    void addMemory(uint8_t tileClass);
    // Frees that much: unused memory first, then that of tiles.
    void releaseMemory(uint64_t size);
    void evictTiles(uint64_t size);
    void freeCachedMemory(uint64_t size);

    std::vector<std::unique_ptr<CSwapFile>> m_files;
    VirtualTiles m_usedTiles;
    std::array<VirtualTiles, kTileClassCount> m_freeTiles;
    // The oldest use first.
    TileMemories m_resident;
    std::array<TileMemories, kTileClassCount> m_cache;
    uint64_t m_allocated = 0;
    // The part of it that no tile has.
    uint64_t m_cached = 0;
    uint64_t m_limit;
};

}
