/*
 * Compares kernels that look at a window of samples around each place with slow, plain versions of
 * the same rules. For each window shape the plain version gathers and sorts the samples under it,
 * and a rule picks the mean, mode, rank or range from that list. The later tests work out single
 * results by hand, for large samples, for arguments out of range, and for sharpening, softening
 * and mosaics.
 */
#include "framework/pixmaps/kernels/window_kernels.h"

#include "framework/pixmaps/kernels/noise_kernels.h"
#include "tests/framework/pixmaps/pixmap_fixture.h"
#include <numeric>

namespace Zalmo {
namespace {

// The rules as they are told, sample by sample.

Samples sortedWindow(
    const Samples& source, int32_t sourceWidth, const PixelWindow& window, int32_t x, int32_t y)
{
    // Sorting lets the rules find the smallest, the largest or any rank by its index. The window
    // begins at x, y and must lie wholly within the source.
    Samples samples;
    for (int32_t row = 0; row < window.height; ++row) {
        // Only the sign of the shear counts. Above 0 the first row starts furthest to the right,
        // as in 2, 1, 0 for three rows; below 0 the starts run 0, 1, 2.
        const int32_t start = window.shear > 0 ? window.height - 1 - row : window.shear < 0 ? row : 0;
        for (int32_t column = 0; column < window.width; ++column)
            samples.push_back(source[(y + row) * sourceWidth + x + start + column]);
    }
    std::ranges::sort(samples);
    return samples;
}

// The rounding is added before the division: 0 rounds down, and half the area rounds to the
// nearest.
uint32_t meanOf(const Samples& window, uint32_t rounding)
{
    return (std::accumulate(window.begin(), window.end(), rounding)) / static_cast<uint32_t>(window.size());
}

uint32_t modeOf(const Samples& window)
{
    uint32_t mode = 0;
    std::ptrdiff_t most = 0;
    // The samples are sorted and only a larger count replaces the mode, so the smallest wins a
    // tie: 1, 1, 3, 3 gives 1.
    for (const uint32_t sample : window)
        if (const auto count = std::ranges::count(window, sample); count > most) {
            mode = sample;
            most = count;
        }
    return mode;
}

TEST(WindowKernels, DoWhatTheirRulesSay)
{
    const CPoint size { 9, 5 };
    for (const PixelWindow& window :
        { PixelWindow { 1, 1 }, { 3, 1 }, { 1, 4 }, { 4, 3 }, { 3, 3, 1 }, { 2, 4, -5 } }) {
        const int32_t sheared = window.shear ? window.height - 1 : 0;
        // The source exceeds the result by as much as a window reaches past its first sample. A
        // sheared window of 3 x 3 needs 2 + 2 more columns and 2 more rows.
        CMemoryPixmap source(8, size.x + window.width - 1 + sheared, size.y + window.height - 1, 2);
        uint32_t seed = 3;
        randomFill8(source.lock(), seed);
        // Few values, so that some are equal.
        const CPixBuffer view = source.lock();
        for (int32_t y = 0; y < view.getHeight(); ++y)
            for (int32_t x = 0; x < view.getWidth(); ++x)
                view.getRow(1, y)[x] %= 5;

        // Runs the kernel over the whole source at once, then applies the rule to one window at a
        // time and compares both for each plane.
        const auto expect = [&](const char* what, auto kernel, auto rule) {
            CMemoryPixmap result(8, size.x, size.y, 2);
            kernel(result.lock(), view);
            for (int32_t plane = 0; plane < 2; ++plane) {
                const Samples samples = samplesOf(source, plane);
                Samples expected;
                for (int32_t y = 0; y < size.y; ++y)
                    for (int32_t x = 0; x < size.x; ++x)
                        expected.push_back(rule(sortedWindow(samples, view.getWidth(), window, x, y)));
                EXPECT_EQ(samplesOf(result, plane), expected)
                    << what << " " << window.width << " x " << window.height << " shear " << window.shear;
            }
        };
        // A destination with no columns and no memory: the call must return without writing.
        const CPixBuffer nothing({ 0, 0, 0, size.y }, { 0, 2 }, 8, 0);
        localMode8(nothing, view, window);

        const uint32_t area = window.getArea();
        expect(
            "mean", [&](const auto& to, const auto& from) { boxMean8(to, from, window, Rounding::Down); },
            [](const Samples& samples) { return meanOf(samples, 0); });
        expect(
            "rounded mean",
            [&](const auto& to, const auto& from) { boxMean8(to, from, window, Rounding::Nearest); },
            [&](const Samples& samples) { return meanOf(samples, area / 2); });
        expect(
            "mode", [&](const auto& to, const auto& from) { localMode8(to, from, window); }, modeOf);
        // Ranks count from 1, so 1 is the smallest sample, the area itself the largest, and the
        // one between them the middle. The index in the sorted list is one less.
        for (const uint32_t rank : { 1u, (area + 1) / 2, area })
            expect(
                "rank", [&](const auto& to, const auto& from) { localRank8(to, from, window, rank); },
                [&](const Samples& samples) { return samples[rank - 1]; });
        // The smallest, largest and range are compared for upright windows only.
        if (window.shear)
            continue;
        expect(
            "smallest", [&](const auto& to, const auto& from) { localMin8(to, from, window); },
            [](const Samples& samples) { return samples.front(); });
        expect(
            "largest", [&](const auto& to, const auto& from) { localMax8(to, from, window); },
            [](const Samples& samples) { return samples.back(); });
        expect(
            "range", [&](const auto& to, const auto& from) { localRange8(to, from, window); },
            [](const Samples& samples) { return samples.back() - samples.front(); });
    }
}

TEST(WindowKernels, TakeLargeSamples)
{
    CMemoryPixmap source(32, 4, 1, 1), result(32, 3, 1, 1);
    setSamples(source, { 4000000000, 4000000001, 2, 0 });
    // 4000000000 + 4000000001 does not fit in 32 bits, so the kernel needs a wider sum. Its half
    // ends in .5 and is rounded up to 4000000001.
    boxMean32(result.lock(), source.lock(), { 2, 1 }, Rounding::Nearest);
    EXPECT_THAT(samplesOf(result), testing::ElementsAre(4000000001, 2000000002, 1));
    setSamples(source, { 700, 1, 300, 2 });
    // There is one counter for each value from 0 to 700, the largest sample. They are handed over
    // unset, so the kernel has to clear them.
    uint32_t histogram[701];
    localRank32(result.lock(), source.lock(), histogram, 701, { 2, 1 }, 2);
    EXPECT_THAT(samplesOf(result), testing::ElementsAre(700, 300, 300));
}

TEST(WindowKernels, LimitTheirArguments)
{
    CMemoryPixmap source(8, 2, 1, 1), large(32, 2, 1, 1), pixel(8, 1, 1, 1), largePixel(32, 1, 1, 1);
    setSamples(source, { 6, 4 });
    setSamples(large, { 6, 4 });
    uint32_t histogram[7];
    // Ranks outside 1 to 2 move to the nearest end: 0 gives the smaller sample, 4, and 3 the
    // larger, 6.
    for (const auto& [rank, sample] : { std::pair { 0u, 4u }, { 3u, 6u }, { UINT32_MAX, 6u } }) {
        localRank8(pixel.lock(), source.lock(), { 2, 1 }, rank);
        EXPECT_EQ(samplesOf(pixel)[0], sample) << rank;
        localRank32(largePixel.lock(), large.lock(), histogram, 7, { 2, 1 }, rank);
        EXPECT_EQ(samplesOf(largePixel)[0], sample) << rank;
    }

    // The 9 is a mark that must survive all the calls below, none of which has anything to
    // compute.
    setSamples(pixel, { 9 });
    const CPixBuffer to = pixel.lock(), from = source.lock();
    for (const PixelWindow& none : { PixelWindow { 0, 1 }, { 1, 0 }, { -1, -1 } }) {
        boxMean8(to, from, none, Rounding::Down);
        localRank8(to, from, none, 1);
        localMode8(to, from, none);
        localMin8(to, from, none);
        localRange8(to, from, none);
        mosaic8(to, from, { none.width, none.height }, Rounding::Nearest);
    }
    // Four neighbors and a center weight of -4 add up to 0, by which no sum can be divided.
    softenWeighted8(to, from, -4);
    EXPECT_EQ(samplesOf(pixel)[0], 9u);
}

TEST(WindowKernels, SharpenAndSoften)
{
    CMemoryPixmap source(8, 3, 3, 1), pixel(8, 1, 1, 1);
    setSamples(source, { 0, 10, 0, 20, 50, 31, 0, 40, 0 });
    // Only the direct neighbors count: 10 + 20 + 31 + 40 is 101, and 101 / 4 goes down to 25. With
    // a weight of 4 it is (101 + 4 x 50) / 8, which goes down to 37.
    softenWeighted8(pixel.lock(), source.lock(), 0);
    EXPECT_EQ(samplesOf(pixel)[0], 25u);
    softenWeighted8(pixel.lock(), source.lock(), 4);
    EXPECT_EQ(samplesOf(pixel)[0], 37u);
    // Four samples add up to 1020 at most, hence 1021 entries. As an entry equals its index, the
    // result is the center plus four times itself less its neighbors, 149.
    std::vector<int32_t> table(1021);
    std::iota(table.begin(), table.end(), 0);
    sharpenTable8(pixel.lock(), source.lock(), table.data());
    EXPECT_EQ(samplesOf(pixel)[0], 50u + 200 - 101);
}

TEST(WindowKernels, MosaicMakesWholeBlocks)
{
    CMemoryPixmap image(8, 5, 2, 1);
    setSamples(image, { 0, 1, 10, 20, 7, 1, 1, 30, 40, 8 });
    // The block of 0, 1, 1, 1 has a mean of 0.75, rounded to 1, and 10, 20, 30, 40 have one of 25.
    // The fifth column makes no whole block and keeps 7 and 8.
    mosaic8(image.lock(), image.lock(), { 2, 2 }, Rounding::Nearest);
    EXPECT_THAT(samplesOf(image), testing::ElementsAre(1, 1, 25, 25, 7, 1, 1, 25, 25, 8));
    const Samples before = samplesOf(image);
    // A block 6 wide does not fit in 5 columns, so nothing changes.
    mosaic8(image.lock(), image.lock(), { 6, 1 }, Rounding::Down);
    EXPECT_EQ(samplesOf(image), before);
}

}
}
