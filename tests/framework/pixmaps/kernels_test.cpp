/*
 * Checks the basic operations on samples: filling, inverting, swapping, copying, looking up in a
 * table and filling the space around a rectangle. Several tests repeat the same steps for 8, 16
 * and 32 bits. Besides the result they check what must stay untouched, such as planes outside a
 * range, samples outside a rectangle and pixmaps that do not match in size or depth.
 */
#include "framework/pixmaps/sample_kernels.h"

#include "framework/pixmaps/blend_table.h"
#include "tests/framework/pixmaps/pixmap_fixture.h"

using testing::Each;
using testing::ElementsAre;

namespace Zalmo {
namespace {

TEST(Kernels, FillPlanesOfARange)
{
    for (int32_t depth : { 8, 16, 32 }) {
        CMemoryPixmap pixmap = patternPixmap(3, 2, 4, depth);
        const Samples untouched = samplesOf(pixmap, 0);
        const uint32_t values[] = { 1, 2, 3 };
        // The range starts at plane 1 and -1 takes it to the last one. The first value goes to the
        // first plane of the range, so each filled plane holds its own number.
        fillPixmap(pixmap, values, { 1, -1 });
        EXPECT_EQ(samplesOf(pixmap, 0), untouched);
        for (uint32_t plane = 1; plane < 4; ++plane)
            EXPECT_THAT(samplesOf(pixmap, plane), Each(plane));
        pixmap.clear();
        EXPECT_THAT(samplesOf(pixmap, 3), Each(0u));
    }
}

TEST(Kernels, InvertAndSwap)
{
    for (const auto& [depth, ones] : { std::pair { 8, 0xFFu }, { 16, 0xFFFFu }, { 32, 0xFFFFFFFFu } }) {
        CMemoryPixmap left(depth, 3, 1, 1);
        CMemoryPixmap right(depth, 3, 1, 1);
        setSamples(left, { 0, 1, 2 });
        setSamples(right, { 7, 8, 9 });
        // The rectangle reaches past the 3 x 1 pixmap and is cut to it, so the second and third
        // samples are inverted and the first is kept.
        invertPixmapRect(left, { 1, 0, 5, 5 });
        EXPECT_THAT(samplesOf(left), ElementsAre(0, ones - 1, ones - 2));
        // Inverting the whole row restores the two samples inverted before and turns the first
        // into all ones.
        invertPixmap(left);
        EXPECT_THAT(samplesOf(left), ElementsAre(ones, 1, 2));
        swapPixmaps(left, right);
        EXPECT_THAT(samplesOf(left), ElementsAre(7, 8, 9));
        EXPECT_THAT(samplesOf(right), ElementsAre(ones, 1, 2));
    }
}

TEST(Kernels, CopyRectangles)
{
    CMemoryPixmap source = patternPixmap(4, 4, 3);
    CMemoryPixmap destination(8, 3, 2, 1);
    destination.clear();
    // The target rectangle comes before the source one, and the last argument picks plane 1 of the
    // source. Its rows 2 and 3 from column 2 on are samples 10, 11, 14 and 15.
    copyPixmapRect(destination, source, { 1, 0, 3, 2 }, { 2, 2, 4, 4 }, {}, { 1, 1 });
    const Samples plane = samplesOf(source, 1);
    EXPECT_THAT(samplesOf(destination), ElementsAre(0, plane[10], plane[11], 0, plane[14], plane[15]));
}

TEST(Kernels, LeaveAloneWhatDoesNotFit)
{
    CMemoryPixmap small(8, 2, 2, 1);
    small.clear();
    CMemoryPixmap large = patternPixmap(4, 4);
    CMemoryPixmap deep = patternPixmap(2, 2, 1, 16);
    // The first copy differs in size, the next copy and the swap in depth, and the last rectangle
    // lies outside the small pixmap. None of them may write.
    copyPixmap(small, large);
    copyPixmap(small, deep);
    swapPixmaps(small, deep);
    copyPixmapRect(small, large, { 5, 5, 7, 7 }, { 0, 0, 2, 2 });
    EXPECT_THAT(samplesOf(small), Each(0u));

    // No kernel takes 64 bits; the planes that only one side has are left.
    CMemoryPixmap wide(64, 1, 1, 1);
    *reinterpret_cast<uint64_t*>(wide.getBaseAddress()) = 5;
    wide.clear();
    EXPECT_EQ(*reinterpret_cast<uint64_t*>(wide.getBaseAddress()), 5u);
    CMemoryPixmap planes = patternPixmap(2, 2, 3);
    // The first plane is copied, while the third has no partner in the source and keeps its
    // pattern.
    copyPixmap(planes, small);
    EXPECT_THAT(samplesOf(planes, 0), Each(0u));
    EXPECT_EQ(samplesOf(planes, 2)[0], 100u);
}

TEST(Kernels, LookSamplesUp)
{
    const uint8_t* blendTable = CBlendTable::instance()->data();
    CMemoryPixmap pixmap(8, 3, 1, 1);
    // The table has a row for each opacity, holding sample x opacity / 255: 100 at 128 gives 50.
    // Row 255 changes nothing and row 0 gives zeros.
    for (const auto& [opacity, first, second] :
        { std::tuple { 128, 128, 50 }, { 255, 255, 100 }, { 0, 0, 0 } }) {
        setSamples(pixmap, { 255, 100, 0 });
        applyTableRow8(pixmap.lock(), blendTable, static_cast<uint8_t>(opacity));
        EXPECT_THAT(samplesOf(pixmap), ElementsAre(first, second, 0));
    }
    CMemoryPixmap result(8, 3, 1, 1);
    setSamples(pixmap, { 10, 20, 30 });
    // Each row has 256 entries, so this is the start of the row for 255, which returns each sample
    // as it is.
    applyTable8(result.lock(), pixmap.lock(), blendTable + 255 * 256);
    EXPECT_EQ(samplesOf(result), samplesOf(pixmap));
}

TEST(Kernels, CopyBackwardOverTheSource)
{
    uint16_t numbers[] = { 1, 2, 3, 4 };
    // The target overlaps the source one place further on. Copying from the front would spread the
    // first number and give 1, 1, 1, 1.
    copyBackward(numbers, numbers + 1, 3);
    EXPECT_THAT(numbers, ElementsAre(1, 1, 2, 3));
}

TEST(Kernels, FillWhatLiesAroundARectangle)
{
    const CRect inside(11, 21, 13, 23);
    for (int32_t depth : { 8, 16, 32 })
        withSampleType(depth, [&](auto sample) {
            using Sample = decltype(sample);
            // The bounds start at 10, 20, so the inner rectangle covers the middle 2 x 2 of 4 x 4
            // samples.
            CMemoryPixmap pixmap({ 10, 20, 14, 24 }, depth, 1);
            setSamples(pixmap, { 0, 0, 0, 0, 0, 1, 2, 0, 0, 3, 4, 0, 0, 0, 0, 0 });
            // Each outer sample takes the nearest one inside: the top left corner becomes 1 and
            // the bottom right corner 4.
            extendEdges<Sample>(pixmap.lock(), inside);
            EXPECT_THAT(samplesOf(pixmap), ElementsAre(1, 1, 2, 2, 1, 1, 2, 2, 3, 3, 4, 4, 3, 3, 4, 4));

            const uint32_t value = 9;
            // A rectangle as large as the pixmap has no margin, so nothing is filled.
            fillMargins<Sample>(pixmap.lock(), pixmap.getBounds(), &value);
            EXPECT_EQ(samplesOf(pixmap)[0], 1u);
            fillMargins<Sample>(pixmap.lock(), inside, &value);
            EXPECT_THAT(samplesOf(pixmap), ElementsAre(9, 9, 9, 9, 9, 1, 2, 9, 9, 3, 4, 9, 9, 9, 9, 9));
        });
}

}
}
