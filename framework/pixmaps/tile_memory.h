#pragma once

#include <cstddef>
#include <cstdint>
#include <list>
#include <memory>

namespace Zalmo {

class CVirtualTile;

// Tiles come in 16 sizes; those of a class have 256 << class bytes.
constexpr uint8_t kTileClassCount = 16;
constexpr uint32_t tileBytes(uint8_t tileClass)
{
    return 256u << tileClass;
}

// Where the memory of tiles comes from, when not from the process heap.
class CTileAllocator
{
public:
    virtual ~CTileAllocator() = default;
    // Null when there is none left.
    virtual void* allocate(std::size_t size) = 0;
    virtual void free(void* memory) = 0;
};

// Null is the process heap. An allocator lives on until the last memory that came from it is freed.
void setTileAllocator(std::unique_ptr<CTileAllocator> allocator);

// Memory for one tile. It serves a tile, or waits for the next one of its class.
class CTileMemory
{
public:
    // Throws ERROR_OUTOFMEMORY.
    explicit CTileMemory(uint8_t tileClass);
    CTileMemory(const CTileMemory&) = delete;
    CTileMemory& operator=(const CTileMemory&) = delete;
    ~CTileMemory();

    uint8_t* data() const { return static_cast<uint8_t*>(m_data); }
    uint8_t tileClass() const { return m_class; }
    uint32_t size() const { return tileBytes(m_class); }

    CVirtualTile* tile = nullptr;

private:
    std::shared_ptr<CTileAllocator> m_allocator;
    void* m_data;
    uint8_t m_class;
};

// Memory moves from list to list and stays where it is.
using TileMemories = std::list<CTileMemory>;

}
