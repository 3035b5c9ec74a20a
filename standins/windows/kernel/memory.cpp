/*
 * Provides heap and global memory on top of the C allocator. Heap and global blocks alike are made
 * by reallocate, which stores the size in front and hands out the address behind it, so they must
 * be released through blockOf. Global memory adds a small record whose address is the handle, so
 * the handle stays the same when the data moves. LocalFree stands apart and takes a pointer
 * without such a header.
 */
#include "standins/windows/memory.h"

#include "standins/windows/errors.h"
#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <sys/sysinfo.h>

namespace {

// Each block carries its exact size in front, which the C library does not remember.
constexpr SIZE_T kHeader = alignof(std::max_align_t);
// The header is a whole alignment unit, so that the address behind it is aligned as well as the
// block itself.
static_assert(kHeader >= sizeof(SIZE_T));

// No memory is that large. A sanitizer would end the program on such a request, where a null pointer is
// expected.
constexpr SIZE_T kTooLarge = SIZE_T { 1 } << 39;

void* blockOf(const void* memory)
{
    return const_cast<char*>(static_cast<const char*>(memory)) - kHeader;
}

SIZE_T sizeOf(const void* memory)
{
    SIZE_T size;
    std::memcpy(&size, blockOf(memory), sizeof size);
    return size;
}

// Null memory makes this a plain allocation. On failure the old block stays valid and unchanged,
// and the last error is left to the caller. Growing from 10 to 16 bytes with zeroNewBytes clears
// bytes 10 to 15.
void* reallocate(void* memory, SIZE_T size, bool zeroNewBytes)
{
    const SIZE_T oldSize = memory ? sizeOf(memory) : 0;
    void* block =
        size < kTooLarge ? std::realloc(memory ? blockOf(memory) : nullptr, kHeader + size) : nullptr;
    if (!block)
        return nullptr;

    std::memcpy(block, &size, sizeof size);
    char* moved = static_cast<char*>(block) + kHeader;
    if (zeroNewBytes && size > oldSize)
        std::memset(moved + oldSize, 0, size - oldSize);
    return moved;
}

struct MoveableMemory
{
    void* address;
};

// Only null is recognised as a bad handle. Any other value must come from GlobalAlloc and not be
// freed yet.
MoveableMemory* moveable(HGLOBAL memory)
{
    if (!memory)
        SetLastError(ERROR_INVALID_HANDLE);
    return static_cast<MoveableMemory*>(memory);
}

}

HANDLE GetProcessHeap()
{
    static char heap;
    return &heap;
}

void* HeapAlloc(HANDLE, DWORD flags, SIZE_T size)
{
    return reallocate(nullptr, size, flags & HEAP_ZERO_MEMORY);
}

void* HeapReAlloc(HANDLE, DWORD flags, void* memory, SIZE_T size)
{
    // Unlike realloc, this does not allocate when there is no old block.
    return memory ? reallocate(memory, size, flags & HEAP_ZERO_MEMORY) : nullptr;
}

BOOL HeapFree(HANDLE, DWORD, void* memory)
{
    if (memory)
        std::free(blockOf(memory));
    return TRUE;
}

SIZE_T HeapSize(HANDLE, DWORD, const void* memory)
{
    return memory ? sizeOf(memory) : ~SIZE_T { 0 };
}

HGLOBAL GlobalAlloc(UINT flags, SIZE_T size)
{
    if (!(flags & GMEM_MOVEABLE)) {
        SetLastError(ERROR_INVALID_PARAMETER);
        return nullptr;
    }
    void* address = reallocate(nullptr, size, flags & GMEM_ZEROINIT);
    if (!address) {
        SetLastError(ERROR_NOT_ENOUGH_MEMORY);
        return nullptr;
    }
    return new MoveableMemory { address };
}

HGLOBAL GlobalReAlloc(HGLOBAL memory, SIZE_T size, UINT flags)
{
    MoveableMemory* block = moveable(memory);
    if (!block)
        return nullptr;
    // The handle survives, but an address that GlobalLock gave out earlier may not. If this fails,
    // the record still points to the old data.
    void* address = reallocate(block->address, size, flags & GMEM_ZEROINIT);
    if (!address) {
        SetLastError(ERROR_NOT_ENOUGH_MEMORY);
        return nullptr;
    }
    block->address = address;
    return memory;
}

HGLOBAL GlobalFree(HGLOBAL memory)
{
    if (MoveableMemory* block = moveable(memory)) {
        std::free(blockOf(block->address));
        delete block;
    }
    return nullptr;
}

void* LocalFree(void* memory)
{
    // The pointer must come directly from the C allocator. One from HeapAlloc lies kHeader bytes
    // past the start of its block.
    std::free(memory);
    return nullptr;
}

SIZE_T GlobalSize(HGLOBAL memory)
{
    const MoveableMemory* block = moveable(memory);
    return block ? sizeOf(block->address) : 0;
}

void* GlobalLock(HGLOBAL memory)
{
    const MoveableMemory* block = moveable(memory);
    return block ? block->address : nullptr;
}

BOOL GlobalUnlock(HGLOBAL memory)
{
    // FALSE without an error: the memory is not locked any more. Only GlobalReAlloc moves it.
    if (moveable(memory))
        SetLastError(ERROR_SUCCESS);
    return FALSE;
}

void GlobalMemoryStatus(MEMORYSTATUS* status)
{
    struct sysinfo system = {};
    sysinfo(&system);
    const auto bytes = [&](auto count) { return SIZE_T { count } * system.mem_unit; };

    *status = { .dwLength = sizeof *status,
        .dwMemoryLoad = 0,
        .dwTotalPhys = bytes(system.totalram),
        .dwAvailPhys = bytes(system.freeram + system.bufferram),
        .dwTotalPageFile = bytes(system.totalram + system.totalswap),
        .dwAvailPageFile = bytes(system.freeram + system.freeswap),
        .dwTotalVirtual = SIZE_T { 1 } << 47,
        .dwAvailVirtual = SIZE_T { 1 } << 47 };
    // The total stays zero if sysinfo fails, which would divide by zero. With 8 GiB in all and 2
    // GiB available, the load is 100 - 25 = 75.
    if (status->dwTotalPhys)
        status->dwMemoryLoad = static_cast<DWORD>(100 - status->dwAvailPhys * 100 / status->dwTotalPhys);
}
