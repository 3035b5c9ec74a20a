/*
 * Checks pixmaps whose tiles are held by the virtual heap: the tile size that follows from depth
 * and class, the numbering of tiles, and the pixels that come back when the heap's limit is low.
 * Depths are given as powers of two, so 3 means 8 bits. A size that cannot be had must leave the
 * pixmap usable.
 */
#include "framework/pixmaps/virtual_pixmap.h"

#include "framework/core/errors/exception.h"
#include "framework/pixmaps/virtual_heap.h"
#include "tests/framework/pixmaps/pixmap_fixture.h"

using Order = Zalmo::CVirtualPixmap::Order;

namespace Zalmo {
namespace {

TEST(VirtualPixmap, HasTilesOfItsClass)
{
    struct Case
    {
        int32_t depthLog2;
        int8_t tileClass;
        CPoint size;
    };
    // Class 0 gives 256 bytes a tile: 16 * 16 at 8 bits, 8 * 8 * 4 at 32 bits, 64 * 32 / 8 at 1
    // bit. Class 6 has 256 << 6 = 16384 = 128 * 128.
    for (const Case& c : { Case { 3, 0, { 16, 16 } }, { 5, 0, { 8, 8 } }, { 0, 0, { 64, 32 } },
             { 3, 6, { 128, 128 } }, { 3, 15, { 4096, 2048 } }, { 0, CVirtualPixmap::kTiles64, { 64, 64 } },
             { 5, CVirtualPixmap::kTiles512, { 512, 512 } }, { 3, -127, { 128, 128 } } }) {
        const CVirtualPixmap pixmap(c.depthLog2, 10, 10, 1, c.tileClass);
        EXPECT_EQ(CPoint(pixmap.getTileWidth(), pixmap.getTileHeight()), c.size);
    }
}

TEST(VirtualPixmap, NumbersItsTiles)
{
    constexpr CPixmap::Tile kTile { 1, 1, 2 };
    CVirtualPixmap planar(3, 300, 200, 3, CVirtualPixmap::kTiles128);
    // Three columns and two rows make 6 tiles a plane: 2 * 6 + 1 * 3 + 1 = 16. Interleaved it is
    // (1 * 3 + 1) * 3 + 2 = 14.
    EXPECT_EQ(planar.entryOf(kTile), 16u);
    EXPECT_EQ(
        CVirtualPixmap(3, 300, 200, 3, CVirtualPixmap::kTiles128, Order::Interleaved).entryOf(kTile), 14u);

    planar.setOrigin({ 50, 50 });
    EXPECT_EQ(planar.getTileLeft(2), 306);
    EXPECT_EQ(planar.getTileColumn(306), 2);
    EXPECT_EQ(planar.getTileY(190), 12);
    // Left of the origin the column stays at 0 and the offset in the tile turns negative.
    EXPECT_EQ(planar.getTileColumn(49), 0);
    EXPECT_EQ(planar.getTileX(49), -1);
}

TEST(VirtualPixmap, HoldsMorePixelsThanTheHeapHasMemory)
{
    CVirtualHeap::instance(true)->setLimit(16 << 10);
    for (Order order : { Order::Planar, Order::Interleaved })
        for (int32_t depthLog2 : { 3, 4, 5 }) {
            CMemoryPixmap pattern = patternPixmap(300, 200, 3, 1 << depthLog2);
            CVirtualPixmap pixmap(depthLog2, 300, 200, 3, CVirtualPixmap::kTiles64, order);
            copyPixmap(pixmap, pattern);
            for (int32_t plane = 0; plane < 3; ++plane)
                EXPECT_EQ(samplesOf(pixmap, plane), samplesOf(pattern, plane));
        }
}

TEST(VirtualPixmap, KeepsItsSizeWhenANewOneFails)
{
    CVirtualPixmap pixmap(3, 100, 100, 1, 15);
    // 8 MiB a tile, and more of them than all swap files can hold.
    EXPECT_THROW(pixmap.setSize({ 0x7FFFFFFF, 0x7FFFFFFF }), CException);
    EXPECT_EQ(pixmap.getSize(), CPoint(100, 100));
    pixmap.clear();
    pixmap.setSize({ 0, 0 });
    EXPECT_EQ(pixmap.getBounds(), CRect());
}

}
}
