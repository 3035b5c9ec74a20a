#include "framework/core/memory/block.h"

#include "framework/core/errors/exception.h"
#include "standins/windows/errors.h"
#include <algorithm>
#include <limits>
#include <utility>

namespace Zalmo {

namespace {

std::size_t grown(std::size_t size, std::size_t count)
{
    if (count > std::numeric_limits<std::size_t>::max() - size)
        throw CSystemError(ERROR_OUTOFMEMORY);
    return size + count;
}

}

std::size_t CBlock::roundUp(std::size_t size) const
{
    const std::size_t rest = size % m_granularity;
    return rest ? grown(size, m_granularity - rest) : size;
}

void CBlock::setSize(std::size_t size, Contents contents)
{
    if (size == m_size)
        return;
    const std::size_t oldCapacity = roundUp(m_size);
    if (size == 0) {
        release(oldCapacity);
    } else if (const std::size_t newCapacity = roundUp(size); newCapacity != oldCapacity) {
        reallocate(newCapacity, oldCapacity, contents);
    }
    m_size = size;
}

void CBlock::setSizeFill(std::size_t size, uint8_t byte, Contents contents)
{
    const std::size_t kept = contents == Contents::Keep ? std::min(size, m_size) : 0;
    setSize(size, contents);
    fill(kept, size - kept, byte);
}

void CBlock::truncateBy(std::size_t count)
{
    setSize(m_size - std::min(count, m_size));
}

CBlock& CBlock::operator=(const CBlock& other)
{
    if (this != &other)
        copyFrom(other, 0, other.m_size);
    return *this;
}

void CBlock::setData(const void* source, std::size_t offset, std::size_t length)
{
    setSize(length, Contents::Drop);
    if (source)
        moveBytes(static_cast<const uint8_t*>(source) + offset, m_data, length);
}

void CBlock::copyFrom(const CBlock& source, std::size_t offset, std::size_t length)
{
    offset = std::min(offset, source.m_size);
    length = std::min(length, source.m_size - offset);
    if (this != &source)
        return setData(source.m_data, offset, length);
    truncateBy(m_size - offset - length);
    erase(0, offset);
}

void CBlock::fill(std::size_t offset, std::size_t count, uint8_t byte)
{
    offset = std::min(offset, m_size);
    fillBytes(m_data + offset, byte, std::min(count, m_size - offset));
}

void CBlock::insertGap(std::size_t offset, std::size_t count)
{
    const std::size_t oldSize = m_size;
    offset = std::min(offset, oldSize);
    setSize(grown(oldSize, count));
    moveBytes(m_data + offset, m_data + offset + count, oldSize - offset);
}

void CBlock::insertFill(std::size_t offset, std::size_t count, uint8_t byte)
{
    offset = std::min(offset, m_size);
    insertGap(offset, count);
    fill(offset, count, byte);
}

void CBlock::insertBytes(
    std::size_t offset, const CBlock& source, std::size_t sourceOffset, std::size_t count)
{
    if (this == &source)
        return insertBytes(offset, CMemoryBlock(source, sourceOffset, count), 0, count);
    sourceOffset = std::min(sourceOffset, source.m_size);
    insertRaw(offset, source.m_data, sourceOffset, std::min(count, source.m_size - sourceOffset));
}

void CBlock::insertRaw(std::size_t offset, const void* source, std::size_t sourceOffset, std::size_t count)
{
    offset = std::min(offset, m_size);
    insertGap(offset, count);
    if (source)
        moveBytes(static_cast<const uint8_t*>(source) + sourceOffset, m_data + offset, count);
}

void CBlock::insertByte(std::size_t index, uint8_t value)
{
    insertRaw(index, &value, 0, sizeof(value));
}

void CBlock::insertWord(std::size_t index, uint16_t value)
{
    insertRaw(std::min(index, m_size / sizeof(value)) * sizeof(value), &value, 0, sizeof(value));
}

void CBlock::insertDoubleWord(std::size_t index, uint32_t value)
{
    insertRaw(std::min(index, m_size / sizeof(value)) * sizeof(value), &value, 0, sizeof(value));
}

void CBlock::erase(std::size_t offset, std::size_t count)
{
    offset = std::min(offset, m_size);
    count = std::min(count, m_size - offset);
    moveBytes(m_data + offset + count, m_data + offset, m_size - offset - count);
    truncateBy(count);
}

void CBlock::cutInto(std::size_t offset, std::size_t count, CBlock& target, std::size_t targetOffset)
{
    targetOffset = std::min(targetOffset, target.m_size);
    cutInto(offset, std::min(count, target.m_size - targetOffset), target.m_data, targetOffset);
}

void CBlock::cutInto(std::size_t offset, std::size_t count, CBlock& target)
{
    target.copyFrom(*this, offset, count);
    erase(offset, count);
}

void CBlock::cutInto(std::size_t offset, std::size_t count, void* target, std::size_t targetOffset)
{
    offset = std::min(offset, m_size);
    count = std::min(count, m_size - offset);
    if (target)
        moveBytes(m_data + offset, static_cast<uint8_t*>(target) + targetOffset, count);
    erase(offset, count);
}

void* CBlock::getPointer(std::size_t index) const
{
    return index < pointerCount() ? as<void*>()[index] : nullptr;
}

void* CBlock::setPointer(std::size_t index, void* pointer)
{
    return index < pointerCount() ? std::exchange(as<void*>()[index], pointer) : nullptr;
}

bool operator==(const CBlock& left, const CBlock& right)
{
    return left.m_size == right.m_size && equalBytes(left.m_data, right.m_data, left.m_size);
}

}
