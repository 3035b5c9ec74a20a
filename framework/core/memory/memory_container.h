#pragma once

#include "framework/core/memory/block.h"
#include "framework/core/memory/block_container.h"

namespace Zalmo {

// Made before the container that works on it.
class CMemoryContainerStorage
{
protected:
    explicit CMemoryContainerStorage(std::size_t granularity)
        : m_storage(0, granularity)
    {
    }

    CMemoryBlock m_storage;
};

// A container with a block of its own.
class CMemoryContainer : private CMemoryContainerStorage, public CBlockContainer
{
public:
    explicit CMemoryContainer(std::size_t granularity)
        : CMemoryContainerStorage(granularity)
        , CBlockContainer(&m_storage)
    {
    }
    CMemoryContainer(const CMemoryContainer&) = delete;

    CMemoryBlock& block() { return m_storage; }
    const CMemoryBlock& block() const { return m_storage; }
};

}
