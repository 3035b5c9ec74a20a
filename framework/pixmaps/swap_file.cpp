#include "framework/pixmaps/swap_file.h"

#include "framework/platform/files/directory.h"
#include "framework/platform/files/volume.h"
#include <algorithm>

namespace Zalmo {

// From here on the file exists and goes with the object, also when it cannot be opened.
CSwapFile::CSwapFile(const CDirectory& directory, const CStr& name)
    : CSwapFile(CFile(directory, name, IfMissing::Create))
{
    m_port.open(m_file, OpenMode::ReadWrite);
    m_port.setSize(0);
}

CSwapFile::~CSwapFile()
{
    // A failure here has no caller to report to, and a file that cannot be deleted is at least made short.
    const auto attempt = [](auto step) {
        try {
            step();
        } catch (...) {
        }
    };
    attempt([this] { m_port.setSize(0); });
    attempt([this] { m_port.close(); });
    attempt([this] { m_file.remove(); });
}

VirtualTiles CSwapFile::allocateSlots(CVirtualHeap& heap, uint8_t tileClass, std::size_t wanted)
{
    const uint64_t slotSize = tileBytes(tileClass);
    const uint64_t free = CVolume(m_file).getFreeSpace();
    const uint64_t room = std::min(free - std::min(free, kReserve), kSizeLimit - m_size);

    VirtualTiles tiles;
    const uint64_t count = std::min<uint64_t>(room / slotSize, wanted);
    for (uint64_t i = 0; i < count; ++i)
        tiles.emplace_back(heap, m_port, m_size + i * slotSize, tileClass);
    if (count == 0)
        return tiles;
    m_port.setSize(m_size + count * slotSize);
    m_size += count * slotSize;
    return tiles;
}

}
