/*
 * Takes the memory of a tile from the allocator that is set, or from the process heap when there
 * is none. Each piece shares ownership of its allocator and returns to it, even when another has
 * been set since.
 */
#include "framework/pixmaps/tile_memory.h"

#include "framework/core/errors/exception.h"
#include "standins/windows/memory.h"

namespace Zalmo {

namespace {

std::shared_ptr<CTileAllocator>& currentAllocator()
{
    static std::shared_ptr<CTileAllocator> allocator;
    return allocator;
}

}

void setTileAllocator(std::unique_ptr<CTileAllocator> allocator)
{
    // Null makes new tiles use the process heap again.
    currentAllocator() = std::move(allocator);
}

// Not through the framework's allocators, which would ask the virtual heap to make room.
CTileMemory::CTileMemory(uint8_t tileClass)
    : m_allocator(currentAllocator())
    , m_data(m_allocator ? m_allocator->allocate(tileBytes(tileClass))
                         : HeapAlloc(GetProcessHeap(), 0, tileBytes(tileClass)))
    , m_class(tileClass)
{
    OSThrowNull(m_data);
}

CTileMemory::~CTileMemory()
{
    if (m_allocator)
        m_allocator->free(m_data);
    else
        HeapFree(GetProcessHeap(), 0, m_data);
}

}
