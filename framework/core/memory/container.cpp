#include "framework/core/memory/container.h"

#include "framework/core/errors/exception.h"
#include "framework/core/memory/block.h"
#include <algorithm>
#include <limits>

namespace Zalmo {

namespace {

constexpr uint64_t kCopyPiece = 1 << 20;

}

void throwEndOfData()
{
    throw CError(
        "$$$/Zalmo/Container/Error/EndOfData=The end of data was reached while reading from a container.");
}

CStream& CContainer::read(void* buffer, uint64_t count)
{
    if (count == 0)
        return *this;
    if (count > m_size - m_position)
        throwEndOfData();
    readImpl(buffer, count);
    m_position += count;
    return *this;
}

CStream& CContainer::write(const void* buffer, uint64_t count)
{
    if (count == 0)
        return *this;
    writeImpl(buffer, count);
    m_position += count;
    m_size = std::max(m_size, m_position);
    return *this;
}

void CContainer::skipRead(uint64_t count)
{
    if (count > m_size - m_position)
        throwEndOfData();
    moveTo(m_position + count);
}

void CContainer::skipWrite(uint64_t count)
{
    setWritePosition(m_position + count);
}

void CContainer::readAt(void* buffer, uint64_t count, uint64_t position)
{
    setReadPosition(position);
    read(buffer, count);
}

void CContainer::writeAt(const void* buffer, uint64_t count, uint64_t position)
{
    setWritePosition(position);
    write(buffer, count);
}

void CContainer::setSize(uint64_t size)
{
    if (size == m_size)
        return;
    setSizeImpl(size);
    m_size = size;
    m_position = std::min(m_position, size);
}

void CContainer::setReadPosition(uint64_t position)
{
    if (position > m_size)
        throwEndOfData();
    moveTo(position);
}

void CContainer::setWritePosition(uint64_t position)
{
    if (position > m_size)
        setSize(position);
    moveTo(position);
}

void CContainer::alignRead(uint64_t alignment)
{
    skipRead(distanceToMultiple(alignment));
}

void CContainer::alignWrite(uint64_t alignment)
{
    skipWrite(distanceToMultiple(alignment));
}

void CContainer::alignFill(uint64_t alignment, uint8_t byte)
{
    writeFill(distanceToMultiple(alignment), byte);
}

void CContainer::copyFrom(CContainer& source)
{
    const uint64_t size = source.getSize();
    CMemoryBlock piece(kCopyPiece, 0, 1);
    if (m_size > 0) {
        setSizeImpl(0);
        resetSize(0);
    }
    // The odd piece goes first.
    for (uint64_t left = size, count = size % kCopyPiece; left > 0; left -= count, count = kCopyPiece) {
        source.read(piece.data(), count);
        write(piece.data(), count);
    }
}

void CContainer::resetSize(uint64_t size)
{
    m_size = size;
    m_position = 0;
}

void CContainer::moveTo(uint64_t position)
{
    if (position == m_position)
        return;
    setPositionImpl(position);
    m_position = position;
}

uint64_t CContainer::distanceToMultiple(uint64_t alignment) const
{
    const uint64_t beyond = alignment ? m_position % alignment : 0;
    return beyond ? alignment - beyond : 0;
}

}
