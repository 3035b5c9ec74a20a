#include "framework/core/memory/memory_container.h"

#include "framework/core/errors/exception.h"
#include <gmock/gmock.h>

namespace Zalmo {
namespace {

using testing::ElementsAre;

std::vector<int> bytesOf(const CMemoryContainer& container)
{
    const CMemoryBlock& block = container.block();
    return { block.data(), block.data() + block.size() };
}

TEST(Stream, WritesValuesInItsByteOrder)
{
    CMemoryContainer container(8);
    container.writeU16Value(0x0102).writeBool32Value(true);
    container.byteSwap = true;
    container.writeU16Value(0x0102).writeU64Value(0x0102030405060708).writeBool16Value(true);
    EXPECT_THAT(bytesOf(container), ElementsAre(2, 1, 1, 0, 0, 0, 1, 2, 1, 2, 3, 4, 5, 6, 7, 8, 0, 1));

    container.setReadPosition(8);
    EXPECT_EQ(container.readU64Value(), 0x0102030405060708u);
    EXPECT_TRUE(container.readBool16Value());

    double number = 0;
    container.writeF64Value(-2.5);
    container.setReadPosition(18);
    container.readF64(number);
    EXPECT_EQ(number, -2.5);
}

TEST(Container, NeverReadsPastTheEnd)
{
    CMemoryContainer container(1);
    uint8_t bytes[4];
    container.setSize(10);
    container.setReadPosition(8);
    EXPECT_THROW(container.read(bytes, 4), CError);
    EXPECT_THROW(container.skipRead(~uint64_t { 0 }), CError);
    EXPECT_THROW(container.setReadPosition(11), CError);
    EXPECT_EQ(container.getPosition(), 8u);
    container.read(bytes, 2);
    EXPECT_EQ(container.getPosition(), 10u);
}

TEST(Container, GrowsWhereItIsWritten)
{
    CMemoryContainer container(1);
    const uint8_t bytes[] = { 7, 8 };
    container.writeAt(bytes, 2, 4);
    EXPECT_EQ(container.getSize(), 6u);
    container.alignFill(4, 9);
    container.alignFill(4, 9);
    container.alignFill(0, 9);
    EXPECT_EQ(container.getSize(), 8u);
    EXPECT_EQ(container.block().data()[7], 9);
    container.setReadPosition(1);
    container.alignRead(4);
    EXPECT_EQ(container.getPosition(), 4u);
    container.alignWrite(12);
    EXPECT_EQ(container.getSize(), 12u);
    container.setSize(3);
    EXPECT_EQ(container.getPosition(), 3u);
}

TEST(Container, TakesOverWholeContents)
{
    constexpr uint64_t kSize = (5 << 20) / 2;
    CMemoryContainer source(4096);
    source.writeFill(kSize - 1, 'a');
    source.writeU8Value('z');
    source.setReadPosition(0);

    CMemoryContainer target(4096);
    target.setSize(2 * kSize);
    target.copyFrom(source);
    EXPECT_EQ(target.getPosition(), kSize);
    EXPECT_TRUE(target.block() == source.block());

    CMemoryContainer end(1);
    target.setReadPosition(kSize - 2);
    target.readContainer(end, 2);
    EXPECT_THAT(bytesOf(end), ElementsAre('a', 'z'));
    CMemoryContainer copy(1);
    copy.writeContainer(end);
    EXPECT_THAT(bytesOf(copy), ElementsAre('a', 'z'));
}

TEST(BlockContainer, WorksOnSomebodyElsesBlock)
{
    CMemoryBlock block(2, 'a', 1);
    CBlockContainer container(&block);
    block.setSizeFill(4, 'b', CBlock::Contents::Keep);
    EXPECT_EQ(container.getSize(), 2u);
    container.resync();
    container.setReadPosition(2);
    EXPECT_EQ(container.readU16Value(), 'b' | 'b' << 8);

    CBlockContainer nothing(nullptr);
    nothing.writeU16Value(1);
    EXPECT_EQ(nothing.getSize(), 2u);
}

}
}
