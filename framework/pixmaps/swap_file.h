#pragma once

#include "framework/pixmaps/virtual_tile.h"
#include "framework/platform/files/file.h"
#include "framework/platform/files/file_port.h"

namespace Zalmo {

// A file for tiles that have no memory. It goes with this object.
class CSwapFile
{
public:
    // A slot's place is counted in units of 256 bytes with 28 bits.
    static constexpr uint64_t kSizeLimit = uint64_t { 1 } << 36;
    // What stays free on the user's volume for other programs.
    static constexpr uint64_t kReserve = 8 << 20;

    CSwapFile(const CDirectory& directory, const CStr& name);
    CSwapFile(const CSwapFile&) = delete;
    CSwapFile& operator=(const CSwapFile&) = delete;
    ~CSwapFile();

    // New tiles with slots in the file: as many as wanted, or as the volume has room for.
    VirtualTiles allocateSlots(CVirtualHeap& heap, uint8_t tileClass, std::size_t wanted);

private:
    explicit CSwapFile(const CFile& file)
        : m_file(file)
    {
    }

    CFile m_file;
    CFilePort m_port;
    uint64_t m_size = 0;
};

}
