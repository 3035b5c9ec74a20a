/*
 * Checks the memory behind a pixmap: how rows and planes are laid out, how storage grows or is
 * refused, which part a lock shows and what a copy owns. Places are compared as distances from the
 * base address, so the expected numbers follow from the bytes of a row and a plane. The last case
 * is about a table of products of two bytes.
 */
#include "framework/core/errors/exception.h"
#include "framework/pixmaps/blend_table.h"
#include "standins/windows/errors.h"
#include "tests/framework/pixmaps/pixmap_fixture.h"

using testing::ElementsAre;

namespace Zalmo {
namespace {

TEST(Pixmap, AlignsItsRows)
{
    struct Case
    {
        int32_t depth, width, alignment, rowBytes;
    };
    for (const Case& c :
        { Case { 8, 5, 4, 8 }, { 16, 3, 4, 8 }, { 8, 0, 4, 0 }, { 1, 9, 1, 2 }, { 64, 1, 0, 8 } })
        EXPECT_EQ(CMemoryPixmap(c.depth, c.width, 1, 1, c.alignment).getRowBytes(), c.rowBytes);
    // Rows of 10 bytes are padded to 12, and three of them make 36. A single plane has no next one
    // to reach, and the distance is 0.
    EXPECT_EQ(CMemoryPixmap(8, 10, 3, 2).getPlaneBytes(), 36);
    EXPECT_EQ(CMemoryPixmap(8, 10, 3, 1).getPlaneBytes(), 0);
}

TEST(Pixmap, KeepsStorageInStepsWhenToldTo)
{
    CMemoryPixmap exact(8, 10, 3, 2);
    EXPECT_EQ(exact.getStorageSize(), 72u);
    exact.reset();
    EXPECT_EQ(exact.getStorageSize(), 0u);

    CMemoryPixmap pooled(8, 10, 3, 2, 4, 4096);
    // 1000 x 3 x 2 is 6000 bytes and takes two steps of 4096; the smaller size after it keeps the
    // 8192.
    for (const auto& [width, storage] : { std::pair { 5, 4096u }, { 1000, 8192u }, { 10, 8192u } }) {
        pooled.setSize({ width, 3 });
        EXPECT_EQ(pooled.getStorageSize(), storage);
    }
    pooled.setBounds({ 10, 20, 110, 70 });
    EXPECT_EQ(pooled.getSize(), CPoint(100, 50));
    EXPECT_EQ(pooled.getOrigin(), CPoint(10, 20));
    pooled.reset();
    EXPECT_EQ(pooled.getBounds(), CRect());
    EXPECT_EQ(pooled.getStorageSize(), 0u);
}

TEST(Pixmap, RefusesWhatItCannotAddress)
{
    const auto isRefused = [](CPoint size, int32_t planeCount) {
        CMemoryPixmap pixmap(8, 4, 4, planeCount);
        try {
            pixmap.setSize(size);
        } catch (const CSystemError& error) {
            // A refused size has to leave the old one in place.
            return error.code() == ERROR_OUTOFMEMORY && pixmap.getSize() == CPoint(4, 4);
        }
        return false;
    };
    // A row of one byte is padded to 4, so this needs 4 x 2^30 bytes, which would be 0 in 32 bits.
    // The next two also reach or pass 2^32, and the last exceeds a signed 64-bit number.
    EXPECT_TRUE(isRefused({ 1, 1 << 30 }, 1));
    EXPECT_TRUE(isRefused({ 65537, 65537 }, 1));
    EXPECT_TRUE(isRefused({ 1 << 30, 1 }, 4));
    EXPECT_TRUE(isRefused({ 0x7FFFFFFF, 0x7FFFFFFF }, 4));
}

TEST(Pixmap, LocksWhatThereIs)
{
    CMemoryPixmap pixmap(CRect(10, 20, 20, 25), 8, 3);
    const auto offset = [&](const CPixBuffer& view) { return view.getPlane(0) - pixmap.getBaseAddress(); };

    // The rectangle is in the pixmap's coordinates and is cut to its bounds; column 15 lies 5
    // bytes in.
    const CPixBuffer part = pixmap.lock({ 15, 0, 100, 22 });
    EXPECT_EQ(part.getRect(), CRect(15, 20, 20, 22));
    EXPECT_EQ(part.getPlaneCount(), 3);
    EXPECT_EQ(offset(part), 5);
    EXPECT_TRUE(pixmap.lock({ 0, 0, 10, 10 }).isEmpty());

    // A first plane past the end becomes the last, one below 0 the first. A count of -1 takes what
    // is left, and 0 takes none.
    const CPixBuffer lastPlane = pixmap.lock({ 5, -1 });
    EXPECT_EQ(lastPlane.getFirstPlane(), 2);
    EXPECT_EQ(lastPlane.getPlaneCount(), 1);
    EXPECT_EQ(offset(lastPlane), 2 * pixmap.getPlaneBytes());
    EXPECT_EQ(offset(lastPlane), 2 * pixmap.getPlaneBits() / 8);
    EXPECT_EQ(pixmap.lock({ -1, 2 }).getFirstPlane(), 0);
    EXPECT_EQ(pixmap.lock({ 1, 0 }).getPlaneCount(), 0);

    // This form counts from the pixmap's corner, and a width of 0 reaches to the right edge.
    const CPixBuffer toTheEdge = pixmap.lock(3, 1, 0, 2);
    EXPECT_EQ(toTheEdge.getRect(), CRect(13, 21, 20, 23));
    EXPECT_EQ(offset(toTheEdge), pixmap.getRowBytes() + 3);
    EXPECT_EQ(offset(toTheEdge), pixmap.getByteOffset(3, 1));

    pixmap.releaseStorage();
    EXPECT_TRUE(pixmap.lock().isEmpty());
    pixmap.clear();
}

TEST(Pixmap, ViewsMoveByBits)
{
    CMemoryPixmap pixmap(1, 32, 4, 1);
    CPixBuffer view = pixmap.lock({ 8, 1, 16, 2 });
    EXPECT_EQ(view.getBitOffset(), 0);
    // Column 7 is bit 7 of byte 0; column 17 below is bit 1 of byte 2.
    view.moveTo({ 7, 1, 16, 2 });
    EXPECT_EQ(view.getBitOffset(), 7);
    EXPECT_EQ(view.getPlane(0), pixmap.getBaseAddress() + pixmap.getRowBytes());
    view.moveTo({ 17, 0, 18, 1 });
    EXPECT_EQ(view.getBitOffset(), 1);
    EXPECT_EQ(view.getPlane(0), pixmap.getBaseAddress() + 2);
}

TEST(Pixmap, CopiesItsPixels)
{
    CMemoryPixmap original = patternPixmap(3, 2, 2);
    original.setOrigin({ 5, 5 });
    CMemoryPixmap copy = original;
    original.clear();
    EXPECT_EQ(copy.getBounds(), CRect(5, 5, 8, 7));
    EXPECT_THAT(samplesOf(copy, 1), ElementsAre(50, 57, 64, 74, 81, 88));
    EXPECT_THAT(samplesOf(original, 1), ElementsAre(0, 0, 0, 0, 0, 0));
    original = copy;
    EXPECT_EQ(samplesOf(original, 1), samplesOf(copy, 1));
}

TEST(BlendTable, HoldsEveryRoundedProduct)
{
    const uint8_t* table = CBlendTable::instance()->data();
    // Products are divided by 255 and rounded: 1 x 128 gives 0.502, so 1, but 1 x 127 gives 0.498,
    // so 0.
    for (const auto& [a, b, product] : { std::tuple { 128, 128, 64 }, { 1, 128, 1 }, { 1, 127, 0 },
             { 255, 255, 255 }, { 102, 255, 102 }, { 0, 255, 0 } }) {
        EXPECT_EQ(table[a * 256 + b], product);
        EXPECT_EQ(table[b * 256 + a], product);
    }
    EXPECT_EQ(CBlendTable::instance()->size(), 65536u);
}

}
}
