#pragma once

#include "framework/core/memory/container.h"

namespace Zalmo {

class CMemoryBlock;

// A container over a block that it does not own.
class CBlockContainer : public CContainer
{
public:
    // Without a block it stores nothing.
    explicit CBlockContainer(CMemoryBlock* block);

    // Call it when the block was changed directly.
    void resync();

protected:
    void setSizeImpl(uint64_t size) override;
    void setPositionImpl(uint64_t) override { }
    void readImpl(void* buffer, uint64_t count) override;
    void writeImpl(const void* buffer, uint64_t count) override;

private:
    CMemoryBlock* m_block;
};

}
