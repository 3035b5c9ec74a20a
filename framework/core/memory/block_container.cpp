#include "framework/core/memory/block_container.h"

#include "framework/core/memory/block.h"
#include <algorithm>

namespace Zalmo {

CBlockContainer::CBlockContainer(CMemoryBlock* block)
    : m_block(block)
{
    resync();
}

void CBlockContainer::resync()
{
    resetSize(m_block ? m_block->size() : 0);
}

void CBlockContainer::setSizeImpl(uint64_t size)
{
    if (m_block)
        m_block->setSize(size);
}

void CBlockContainer::readImpl(void* buffer, uint64_t count)
{
    if (m_block)
        moveBytes(m_block->data() + getPosition(), buffer, count);
}

void CBlockContainer::writeImpl(const void* buffer, uint64_t count)
{
    if (!m_block)
        return;
    m_block->setSize(std::max<uint64_t>(m_block->size(), getPosition() + count));
    moveBytes(buffer, m_block->data() + getPosition(), count);
}

}
