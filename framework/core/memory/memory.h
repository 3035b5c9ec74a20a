#pragma once

#include <cstddef>
#include <cstdint>

namespace Zalmo {

// The framework's allocators. An allocation that fails is tried once more after the virtual heap has given
// memory back; then it throws a CSystemError. A size of 0 may give null.

void* allocMemory(std::size_t size);
void* allocMemoryZeroed(std::size_t size, bool zeroed);
void* reallocMemory(void* memory, std::size_t size);
void freeMemory(void* memory, std::size_t size = 0);

void* allocProcessHeap(std::size_t size, bool zeroed);
void* reallocProcessHeap(void* memory, std::size_t size);
void freeProcessHeap(void* memory);
std::size_t processHeapSize(const void* memory);

void* allocMoveable(std::size_t size);
void* reallocMoveable(void* handle, std::size_t size);
void* lockMoveable(void* handle);

// Frees memory ahead of an allocation of that size. The virtual heap installs its function when it is made
// and takes it away (null) when it goes; the answer is the function before. Only the thread that installed it
// is ever asked.
using MakeRoomFunction = void (*)(std::size_t size);
MakeRoomFunction setMakeRoom(MakeRoomFunction function);

std::size_t getPhysicalMemorySize();

void moveBytes(const void* source, void* destination, std::size_t count);
void fillBytes(void* memory, uint8_t byte, std::size_t count);
// From the last byte or word to the first.
void copyBytesBackward(const uint8_t* source, uint8_t* destination, std::size_t count);
void copyBytesBackward(const uint32_t* source, uint32_t* destination, std::size_t count);
bool equalBytes(const void* left, const void* right, std::size_t count);

// The low bound wins when the bounds are the wrong way round.
constexpr uint64_t clampUnsigned(uint64_t value, uint64_t low, uint64_t high)
{
    return value < low ? low : value < high ? value : high;
}
constexpr int64_t clampSigned(int64_t value, int64_t low, int64_t high)
{
    return value < low ? low : value < high ? value : high;
}

}
