#include "framework/core/memory/stream.h"

#include "framework/core/memory/memory_container.h"
#include <algorithm>

namespace Zalmo {

namespace {

constexpr uint64_t kFillPiece = 16384;
constexpr std::size_t kWidestUnit = 16;

}

CStream& CStream::readUnits(void* units, uint64_t count, std::size_t width)
{
    read(units, count * width);
    if (!byteSwap || !units)
        return *this;
    auto* unit = static_cast<uint8_t*>(units);
    for (; count > 0; --count, unit += width)
        std::reverse(unit, unit + width);
    return *this;
}

CStream& CStream::writeUnits(const void* units, uint64_t count, std::size_t width)
{
    if (!byteSwap || width == 1)
        return write(units, count * width);
    uint8_t swapped[kWidestUnit];
    const auto* unit = static_cast<const uint8_t*>(units);
    for (; count > 0; --count, unit += width) {
        std::reverse_copy(unit, unit + width, swapped);
        write(swapped, width);
    }
    return *this;
}

void CStream::writeFill(uint64_t count, uint8_t byte)
{
    const CMemoryBlock piece(std::min(count, kFillPiece), byte, 1);
    for (; count > 0; count -= std::min(count, kFillPiece))
        write(piece.data(), std::min(count, kFillPiece));
}

void CStream::readContainer(CMemoryContainer& container, uint64_t count)
{
    container.setSize(count);
    read(container.block().data(), count);
    container.setReadPosition(0);
    container.byteSwap = byteSwap;
}

void CStream::writeContainer(const CMemoryContainer& container)
{
    if (container.getSize() > 0)
        write(container.block().data(), container.getSize());
}

}
