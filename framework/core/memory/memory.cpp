#include "framework/core/memory/memory.h"

#include "framework/core/errors/exception.h"
#include "standins/windows/memory.h"
#include "standins/windows/threads.h"
#include <atomic>
#include <cstdlib>
#include <cstring>

namespace Zalmo {

namespace {

std::atomic<MakeRoomFunction> makeRoom;
std::atomic<DWORD> makeRoomThread;

bool askForRoom(std::size_t size)
{
    if (GetCurrentThreadId() != makeRoomThread)
        return false;
    // While it works it may run out of memory itself, and is not asked again then.
    const struct Asked
    {
        MakeRoomFunction function = makeRoom.exchange(nullptr);
        ~Asked() { makeRoom = function; }
    } asked;
    if (asked.function)
        asked.function(size);
    return asked.function;
}

template <class Attempt> void* allocate(std::size_t size, Attempt attempt)
{
    void* memory = attempt();
    return memory || !askForRoom(size) ? memory : attempt();
}

void* required(void* memory)
{
    if (!memory)
        throw CSystemError(ERROR_OUTOFMEMORY);
    return memory;
}

// For the calls that leave an error code.
void* requiredOrLastError(void* memory)
{
    if (!memory && GetLastError() != ERROR_SUCCESS)
        throw CSystemError(GetLastError());
    return required(memory);
}

}

MakeRoomFunction setMakeRoom(MakeRoomFunction function)
{
    makeRoomThread = GetCurrentThreadId();
    return makeRoom.exchange(function);
}

void* allocMemory(std::size_t size)
{
    return allocMemoryZeroed(size, false);
}

void* allocMemoryZeroed(std::size_t size, bool zeroed)
{
    void* memory = allocate(size, [&] { return zeroed ? std::calloc(size, 1) : std::malloc(size); });
    return size ? required(memory) : memory;
}

void* reallocMemory(void* memory, std::size_t size)
{
    void* moved = allocate(size, [&] { return std::realloc(memory, size); });
    return size ? required(moved) : moved;
}

void freeMemory(void* memory, std::size_t)
{
    std::free(memory);
}

void* allocProcessHeap(std::size_t size, bool zeroed)
{
    const DWORD flags = zeroed ? HEAP_ZERO_MEMORY : 0;
    return required(allocate(size, [&] { return HeapAlloc(GetProcessHeap(), flags, size); }));
}

void* reallocProcessHeap(void* memory, std::size_t size)
{
    if (!memory)
        return allocProcessHeap(size, false);
    const auto attempt = [&] { return HeapReAlloc(GetProcessHeap(), 0, memory, size); };
    void* moved = size > processHeapSize(memory) ? allocate(size, attempt) : attempt();
    return requiredOrLastError(moved);
}

void freeProcessHeap(void* memory)
{
    if (memory)
        HeapFree(GetProcessHeap(), 0, memory);
}

std::size_t processHeapSize(const void* memory)
{
    const SIZE_T size = memory ? HeapSize(GetProcessHeap(), 0, memory) : 0;
    return size == static_cast<SIZE_T>(-1) ? 0 : size;
}

void* allocMoveable(std::size_t size)
{
    return requiredOrLastError(allocate(size, [&] { return GlobalAlloc(GMEM_MOVEABLE, size); }));
}

void* reallocMoveable(void* handle, std::size_t size)
{
    const std::size_t oldSize = GlobalSize(handle);
    if (size == oldSize)
        return handle;
    const auto attempt = [&] { return GlobalReAlloc(handle, size, 0); };
    return requiredOrLastError(size > oldSize ? allocate(size, attempt) : attempt());
}

void* lockMoveable(void* handle)
{
    void* memory = GlobalLock(handle);
    GlobalUnlock(handle);
    return memory;
}

std::size_t getPhysicalMemorySize()
{
    MEMORYSTATUS status {};
    status.dwLength = sizeof(status);
    GlobalMemoryStatus(&status);
    return status.dwTotalPhys;
}

void moveBytes(const void* source, void* destination, std::size_t count)
{
    if (count)
        std::memmove(destination, source, count);
}

void fillBytes(void* memory, uint8_t byte, std::size_t count)
{
    if (count)
        std::memset(memory, byte, count);
}

void copyBytesBackward(const uint8_t* source, uint8_t* destination, std::size_t count)
{
    while (count-- > 0)
        destination[count] = source[count];
}

void copyBytesBackward(const uint32_t* source, uint32_t* destination, std::size_t count)
{
    while (count-- > 0)
        destination[count] = source[count];
}

bool equalBytes(const void* left, const void* right, std::size_t count)
{
    return count == 0 || std::memcmp(left, right, count) == 0;
}

}
