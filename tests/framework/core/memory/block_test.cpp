#include "framework/core/memory/block.h"

#include "framework/core/errors/exception.h"
#include "standins/windows/memory.h"
#include <cstring>
#include <gmock/gmock.h>
#include <limits>

#if defined(__SANITIZE_ADDRESS__)
// An allocation that is too great fails, as it would without the sanitizer.
extern "C" __attribute__((visibility("default"))) const char* __asan_default_options()
{
    return "allocator_may_return_null=1";
}
#endif

namespace Zalmo {
namespace {

// Says when it was asked for storage, and of what size.
class CountingBlock : public CMemoryBlock
{
public:
    using CMemoryBlock::CMemoryBlock;
    std::vector<std::size_t> capacities;

protected:
    void reallocate(std::size_t newCapacity, std::size_t oldCapacity, Contents contents) override
    {
        capacities.push_back(newCapacity);
        CMemoryBlock::reallocate(newCapacity, oldCapacity, contents);
    }
    void release(std::size_t capacity) override
    {
        capacities.push_back(0);
        CMemoryBlock::release(capacity);
    }
};

CMemoryBlock blockOf(std::string_view text)
{
    return CMemoryBlock(text.data(), 0, text.size(), 4);
}

std::string textOf(const CBlock& block)
{
    return std::string(reinterpret_cast<const char*>(block.data()), block.size());
}

TEST(Block, TakesStorageInSteps)
{
    CountingBlock block(0, 16);
    for (std::size_t size : { 0, 1, 15, 16, 17, 0, 0 })
        block.setSize(size);
    EXPECT_THAT(block.capacities, testing::ElementsAre(16, 32, 0));
    EXPECT_EQ(CMemoryBlock(3, 0).granularity(), 1u);
}

TEST(Block, InsertsAndErases)
{
    CMemoryBlock block = blockOf("held");
    block.insertBytes(4, blockOf("xyz"), 1, 1);
    EXPECT_EQ(textOf(block), "heldy");
    block.insertFill(1, 2, '-');
    EXPECT_EQ(textOf(block), "h--eldy");
    block.insertBytes(1, block, 0, 7);
    EXPECT_EQ(textOf(block), "hh--eldy--eldy");
    block.erase(1, 7);
    block.insertWord(1, 'a' | 'b' << 8);
    EXPECT_EQ(textOf(block), "h-ab-eldy");
    CMemoryBlock units = blockOf("12345678");
    units.insertByte(1, 'x');
    units.erase(8, 1);
    units.insertDoubleWord(1, 'a' | 'b' << 8 | 'c' << 16 | 'd' << 24);
    EXPECT_EQ(textOf(units), "1x23abcd4567");

    CMemoryBlock cut;
    block.cutInto(1, 3, cut);
    EXPECT_EQ(textOf(cut), "-ab");
    // What has no room in the target stays.
    block.cutInto(0, 4, cut, 1);
    EXPECT_EQ(textOf(cut), "-h-");
    EXPECT_EQ(textOf(block), "eldy");
    block.erase(0, 4);
    EXPECT_EQ(block.data(), nullptr);
}

TEST(Block, TakesOffsetsBehindTheEndAsTheEnd)
{
    CMemoryBlock block = blockOf("abc");
    block.fill(2, 100, 'x');
    block.insertFill(50, 1, '!');
    EXPECT_EQ(textOf(block), "abx!");
    block.erase(3, 100);
    block.erase(100, 1);
    block.insertBytes(3, blockOf("def"), 2, 100);
    EXPECT_EQ(textOf(block), "abxf");
    EXPECT_EQ(textOf(CMemoryBlock(block, 3, 100)), "f");
    EXPECT_EQ(block.getPointer(0), nullptr);
    block.copyFrom(block, 1, 2);
    EXPECT_EQ(textOf(block), "bx");
    block.truncateBy(100);
    EXPECT_TRUE(block.isEmpty());
}

TEST(Block, HoldsPointers)
{
    int first = 0;
    int second = 0;
    CPointerBlock block(2 * sizeof(void*), 0, 1);
    EXPECT_EQ(block.setPointer(1, &first), nullptr);
    EXPECT_EQ(block.setPointer(1, &second), &first);
    EXPECT_EQ(block.getPointer(1), &second);

    const CObjectBlock copy(block);
    EXPECT_EQ(copy, block);
    block = CMemoryBlock();
    EXPECT_FALSE(copy == block);
}

TEST(Memory, KeepsItsContentWhenItGrows)
{
    void* memory = reallocProcessHeap(nullptr, 5);
    std::memcpy(memory, "kept", 5);
    memory = reallocProcessHeap(memory, 5000);
    EXPECT_STREQ(static_cast<char*>(memory), "kept");
    freeProcessHeap(memory);

    void* handle = allocMoveable(5);
    std::memcpy(lockMoveable(handle), "kept", 5);
    handle = reallocMoveable(handle, 5000);
    EXPECT_STREQ(static_cast<char*>(lockMoveable(handle)), "kept");
    GlobalFree(handle);
}

TEST(Memory, CopiesBackwardOverTheSource)
{
    uint8_t bytes[] = { 1, 2, 3, 4 };
    copyBytesBackward(bytes, bytes + 1, 3);
    EXPECT_THAT(bytes, testing::ElementsAre(1, 1, 2, 3));
    uint32_t words[] = { 1, 2, 3, 4 };
    copyBytesBackward(words, words + 1, 3);
    EXPECT_THAT(words, testing::ElementsAre(1, 1, 2, 3));
    EXPECT_EQ(clampSigned(-5, 3, 1), 3);
}

TEST(Memory, AsksForRoomOnceAndThrowsThen)
{
    static std::size_t asked;
    constexpr std::size_t kTooMuch = std::numeric_limits<std::size_t>::max() / 2;

    CMemoryBlock block = blockOf("kept");
    const MakeRoomFunction before = setMakeRoom([](std::size_t size) { asked += size; });
    EXPECT_THROW(allocMemory(kTooMuch), CSystemError);
    EXPECT_EQ(asked, kTooMuch);
    EXPECT_THROW(allocProcessHeap(kTooMuch, true), CSystemError);
    EXPECT_THROW(allocMoveable(kTooMuch), CSystemError);
    setMakeRoom(before);

    asked = 0;
    EXPECT_THROW(block.setSize(kTooMuch), CSystemError);
    EXPECT_THROW(block.insertGap(0, std::numeric_limits<std::size_t>::max()), CSystemError);
    EXPECT_EQ(textOf(block), "kept");
    EXPECT_EQ(asked, 0u);
}

}
}
