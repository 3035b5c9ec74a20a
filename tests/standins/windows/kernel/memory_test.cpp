/*
 * Checks that heap and global memory report exact sizes, keep their content when they grow and
 * refuse impossible requests.
 */
#include "standins/windows/errors.h"
#include "standins/windows/memory.h"
#include <cstring>
#include <gtest/gtest.h>

TEST(Memory, KnowsExactSizesAndRefusesTheImpossible)
{
    const HANDLE heap = GetProcessHeap();
    char* memory = static_cast<char*>(HeapAlloc(heap, 0, 3));
    std::memcpy(memory, "abc", 3);
    memory = static_cast<char*>(HeapReAlloc(heap, HEAP_ZERO_MEMORY, memory, 5));
    EXPECT_EQ(HeapSize(heap, 0, memory), 5u);
    EXPECT_EQ(std::memcmp(memory, "abc\0\0", 5), 0);
    // The result is not assigned, because a refused request for 2^50 bytes must leave the old
    // block valid.
    EXPECT_FALSE(HeapReAlloc(heap, 0, memory, SIZE_T { 1 } << 50));
    EXPECT_EQ(memory[0], 'a');
    EXPECT_TRUE(HeapFree(heap, 0, memory));
}

TEST(Memory, MoveableMemoryKeepsItsHandle)
{
    const HGLOBAL memory = GlobalAlloc(GMEM_MOVEABLE, 2);
    std::memcpy(GlobalLock(memory), "ab", 2);
    EXPECT_EQ(GlobalReAlloc(memory, 100000, 0), memory);
    EXPECT_EQ(GlobalSize(memory), 100000u);
    // Locked again, since growing keeps the handle but may move the bytes.
    EXPECT_EQ(std::memcmp(GlobalLock(memory), "ab", 2), 0);
    // Null means success here.
    EXPECT_FALSE(GlobalFree(memory));
    EXPECT_FALSE(GlobalAlloc(GMEM_MOVEABLE, SIZE_T { 1 } << 50));
    EXPECT_EQ(GetLastError(), ERROR_NOT_ENOUGH_MEMORY);
}
