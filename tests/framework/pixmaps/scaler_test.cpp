/*
 * Checks the scaling of pixmaps from its weights up to whole images, and the windows that show a
 * piece of a pixmap as one buffer. Weights are first compared by hand, then drive a slow scaler
 * written out here, whose results the real one has to match exactly for pixmaps in rows and in
 * tiles. Further cases cover rectangles that do not fit and the number of steps. The window cases
 * follow pixels both ways: into the view, with a rule for what lies outside, and back once they
 * are marked as changed.
 */
#include "framework/pixmaps/pixmap_scaler.h"

#include "framework/pixmaps/pix_window.h"
#include "framework/pixmaps/sample_kernels.h"
#include "framework/pixmaps/virtual_pixmap.h"
#include "tests/framework/pixmaps/pixmap_fixture.h"
#include <bit>

using testing::Each;
using testing::ElementsAre;

namespace Zalmo {
namespace {

TEST(ResampleWeights, AverageOrInterpolate)
{
    std::vector<ResampleWeight> weights;
    // The two samples of the target each cover 2.5 of the source. The first takes samples 0 and 1
    // whole and half of sample 2; those between first and last count as 1 without being listed.
    // The sum of weights is 2.5, and the returned 0.4 brings it back to 1.
    EXPECT_EQ(buildShrinkWeights(weights, 2, 5, 0), 0.4f);
    EXPECT_THAT(weights, ElementsAre(ResampleWeight { 1, 0.5, 0, 2 }, ResampleWeight { 0.5, 1, 2, 4 }));
    // The last argument is added to the indices, here 10.
    buildShrinkWeights(weights, 2, 4, 10);
    EXPECT_THAT(weights, ElementsAre(ResampleWeight { 1, 1, 10, 11 }, ResampleWeight { 1, 1, 12, 13 }));
    // The end samples of source and target coincide, so the step is (2 - 1) / (5 - 1) = 0.25.
    // Where a target sample falls right on a source sample, first and last are equal and the
    // second weight is 0.
    buildEnlargeWeights(weights, 5, 2, 0);
    EXPECT_THAT(weights,
        ElementsAre(ResampleWeight { 1, 0, 0, 0 }, ResampleWeight { 0.75, 0.25, 0, 1 },
            ResampleWeight { 0.5, 0.5, 0, 1 }, ResampleWeight { 0.25, 0.75, 0, 1 },
            ResampleWeight { 1, 0, 1, 1 }));
}

TEST(ResampleWeights, StayWithinTheSource)
{
    std::vector<ResampleWeight> weights;
    for (int32_t sourceCount = 1; sourceCount < 150; ++sourceCount)
        for (int32_t count = 1; count < 150; ++count) {
            // Equal sizes need no weights from either function.
            if (count == sourceCount)
                continue;
            if (count < sourceCount)
                buildShrinkWeights(weights, count, sourceCount, 0);
            else
                buildEnlargeWeights(weights, count, sourceCount, 0);
            // Rounding must neither skip the ends of the source nor lead past them, since the
            // indices are used to read pixels.
            ASSERT_EQ(weights.front().first, 0);
            ASSERT_EQ(weights.back().last, sourceCount - 1) << count << " of " << sourceCount;
        }
}

Samples scaledRow(int32_t depth, const Samples& samples, int32_t width)
{
    CMemoryPixmap source(depth, static_cast<int32_t>(samples.size()), 1, 1);
    setSamples(source, samples);
    CMemoryPixmap destination(depth, width, 1, 1);
    scalePixmap(destination, source);
    return samplesOf(destination);
}

TEST(Scaler, ScalesRows)
{
    for (int32_t depth : { 8, 16 }) {
        // The middle sample is shared: (10 + 20 + 15) x 0.4 = 18 and (15 + 40 + 50) x 0.4 = 42.
        EXPECT_THAT(scaledRow(depth, { 10, 20, 30, 40, 50 }, 2), ElementsAre(18, 42));
        EXPECT_THAT(scaledRow(depth, { 10, 21 }, 1), ElementsAre(16));
        EXPECT_THAT(scaledRow(depth, { 0, 100 }, 5), ElementsAre(0, 25, 50, 75, 100));
        // Steps of half a sample; the fourth is 75.5 and rounds up to 76.
        EXPECT_THAT(scaledRow(depth, { 0, 100, 51 }, 5), ElementsAre(0, 50, 100, 76, 51));
        EXPECT_THAT(scaledRow(depth, { 7, 8 }, 2), ElementsAre(7, 8));
    }
    // Summing many of the greatest samples must not overflow or round down from the maximum.
    EXPECT_THAT(scaledRow(16, Samples(1000, 0xFFFF), 7), Each(0xFFFFu));
    const auto bits = [](float value) { return std::bit_cast<uint32_t>(value); };
    EXPECT_THAT(scaledRow(32, { bits(0), bits(1) }, 3), ElementsAre(bits(0), bits(0.5), bits(1)));
    // Floating-point samples are neither rounded nor held at 0: the mean of -1 and 0.5 stays
    // -0.25.
    EXPECT_THAT(scaledRow(32, { bits(-1), bits(0.5) }, 1), ElementsAre(bits(-0.25)));
}

// One axis after the other, each sample as the sum that its weights say.
struct PlainScaler
{
    // Enlarging and copying leave the scale at 1, because their weights already add up to 1.
    PlainScaler(int32_t count, int32_t sourceCount)
        : weights(count)
    {
        if (count < sourceCount)
            scale = buildShrinkWeights(weights, count, sourceCount, 0);
        else if (count > sourceCount)
            buildEnlargeWeights(weights, count, sourceCount, 0);
        else
            for (int32_t i = 0; i < count; ++i)
                weights[i] = { 1, 0, i, i };
    }

    template <class At> uint32_t sample(int32_t index, At at) const
    {
        const ResampleWeight& weight = weights[index];
        double sum = static_cast<double>(weight.firstWeight) * at(weight.first);
        for (int32_t i = weight.first + 1; i < weight.last; ++i)
            sum += at(i);
        // With a single source sample, first and last are the same, and adding it again would
        // count it twice.
        if (weight.first < weight.last)
            sum += static_cast<double>(weight.lastWeight) * at(weight.last);
        return static_cast<uint32_t>(sum * scale + 0.5);
    }

    std::vector<ResampleWeight> weights;
    float scale = 1;
};

// Scales across first and then down, rounding to whole samples in between. The order and that
// rounding affect the last digit, so they have to agree with the real scaler for an exact
// comparison.
Samples plainlyScaled(const Samples& source, CPoint from, CPoint to)
{
    const PlainScaler x(to.x, from.x);
    const PlainScaler y(to.y, from.y);
    Samples rows;
    for (int32_t row = 0; row < from.y; ++row)
        for (int32_t column = 0; column < to.x; ++column)
            rows.push_back(x.sample(column, [&](int32_t i) { return source[row * from.x + i]; }));
    Samples result;
    for (int32_t row = 0; row < to.y; ++row)
        for (int32_t column = 0; column < to.x; ++column)
            result.push_back(y.sample(row, [&](int32_t i) { return rows[i * to.x + column]; }));
    return result;
}

TEST(Scaler, ScalesEachAxisByItself)
{
    constexpr CPoint kFrom { 150, 140 };
    for (int32_t depth : { 8, 16 }) {
        CMemoryPixmap source = patternPixmap(kFrom.x, kFrom.y, 2, depth);
        // The tiled pixmap takes the depth as a power of two: 3 for 8 bits, 4 for 16. At 150 x 140
        // the source spans several tiles of 64, so sums cross their edges.
        CVirtualPixmap tiled(
            std::countr_zero(static_cast<uint32_t>(depth)), kFrom.x, kFrom.y, 2, CVirtualPixmap::kTiles64);
        copyPixmap(tiled, source);
        // The sizes leave both axes alone, change one, change both, or shrink one while enlarging
        // the other; some differ from the source by a single pixel.
        for (const auto& [width, height] : { std::pair { 150, 140 }, { 300, 140 }, { 70, 140 }, { 150, 333 },
                 { 151, 141 }, { 64, 200 }, { 150, 139 }, { 260, 3 }, { 37, 41 } }) {
            CMemoryPixmap scaled(depth, width, height, 1);
            scalePixmap(scaled, source, {}, { 1, 1 });
            EXPECT_EQ(samplesOf(scaled), plainlyScaled(samplesOf(source, 1), kFrom, { width, height }))
                << width << " x " << height;

            CVirtualPixmap tiledResult(
                std::countr_zero(static_cast<uint32_t>(depth)), width, height, 1, CVirtualPixmap::kTiles64);
            scalePixmap(tiledResult, tiled, {}, { 1, 1 });
            EXPECT_EQ(samplesOf(tiledResult), samplesOf(scaled));
        }
    }
}

TEST(Scaler, ScalesOnlyWhatLiesInThePixmaps)
{
    CMemoryPixmap source = patternPixmap(10, 10);
    CMemoryPixmap destination({ 5, 5, 9, 9 }, 8, 1);
    destination.clear();
    // The source rectangle ends at 11 in a pixmap that is 10 wide, and the next call starts left
    // of the destination. Both are skipped as a whole instead of being cut to fit.
    scalePixmapRect(destination, source, { 5, 5, 9, 9 }, { 1, 1, 11, 3 });
    scalePixmapRect(destination, source, { 4, 5, 9, 9 }, { 1, 1, 10, 3 });
    EXPECT_THAT(samplesOf(destination), Each(0u));

    scalePixmapRect(destination, source, { 6, 5, 8, 6 }, { 2, 3, 4, 5 });
    const Samples all = samplesOf(source);
    // Two source rows go into one, so sample i is averaged with the one 10 further on, a row
    // below; the added 1 rounds halves up.
    const auto average = [&](int32_t i) { return (all[i] + all[i + 10] + 1) / 2; };
    EXPECT_THAT(samplesOf(destination),
        ElementsAre(0, average(32), average(33), 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0));
}

TEST(Scaler, ReadsASmallPieceOfTheSourceInEachStep)
{
    struct Case
    {
        CPoint from;
        CPoint to;
        uint32_t steps;
    };
    // The steps multiply over the axes: shrinking by 3 and by 10 gives 4 and 16, the next powers
    // of two. Shrinking by 1000 stops at 128 instead of going on to 1024.
    for (const Case& c : { Case { { 200, 100 }, { 100, 100 }, 2 }, { { 300, 300 }, { 300, 300 }, 1 },
             { { 1000, 1 }, { 1, 1 }, 128 }, { { 300, 1000 }, { 100, 100 }, 4 * 16 } }) {
        CMemoryPixmap source(8, c.from.x, c.from.y, 1);
        CMemoryPixmap destination(8, c.to.x, c.to.y, 1);
        EXPECT_EQ(
            CPixmapScaler(destination, source, destination.getBounds(), source.getBounds()).getStepCount(),
            c.steps);
    }
}

using Outside = CPixWindow::Outside;

TEST(PixWindow, ShowsWhatLiesOutside)
{
    CMemoryPixmap pixmap(8, 2, 1, 1);
    setSamples(pixmap, { 1, 2 });
    // Returns the first row of the window as a copy, since the view must not be used once the
    // window is gone.
    const auto seen = [&](const CRect& rect, Outside outside) {
        const uint32_t value = 9;
        const CPixWindow window(pixmap, rect, {}, outside, &value);
        const uint8_t* row = window.getView().getRow(0, 0);
        return std::vector<int>(row, row + window.getView().getWidth());
    };
    // The first row is at y = -1, so nothing of the pixmap is in it; the next window starts at y =
    // 0 and shows the 1 and 2.
    EXPECT_THAT(seen({ -1, -1, 3, 1 }, Outside::Values), ElementsAre(9, 9, 9, 9));
    EXPECT_THAT(seen({ -1, 0, 3, 1 }, Outside::Values), ElementsAre(9, 1, 2, 9));
    EXPECT_THAT(seen({ -1, -1, 4, 1 }, Outside::NearestPixel), ElementsAre(1, 1, 2, 2, 2));
    // Without any overlap there is no nearest pixel to repeat, and the given value is used.
    EXPECT_THAT(seen({ 5, 5, 7, 7 }, Outside::NearestPixel), ElementsAre(9, 9));
    EXPECT_THAT(seen({ 1, 0, 2, 1 }, Outside::Undefined), ElementsAre(2));
}

TEST(PixWindow, WritesBackWhatWasChanged)
{
    CVirtualPixmap pixmap(3, 100, 2, 1, CVirtualPixmap::kTiles64);
    pixmap.clear();
    for (bool isChanged : { false, true }) {
        // The window crosses the tile edge at column 64 and starts above the pixmap. Of its four
        // pixels two exist, so two sevens arrive when it is marked as changed.
        CPixWindow window(pixmap, { 63, -1, 65, 1 });
        const uint32_t value = 7;
        fillBuffer<uint8_t>(window.getView(), &value);
        if (isChanged)
            window.markDirty();
        window.flush();
        const Samples samples = samplesOf(pixmap);
        EXPECT_EQ(std::ranges::count(samples, 7u), isChanged ? 2 : 0);
        EXPECT_EQ(samples[63], isChanged ? 7u : 0u);
    }
}

TEST(PixWindow, KeepsTheOldPixelsWhileNewOnesAreWritten)
{
    CMemoryPixmap pixmap(8, 3, 1, 1);
    setSamples(pixmap, { 1, 2, 3 });
    CPixWindow window(pixmap, { 1, 0, 3, 1 }, {}, Outside::Values, nullptr, CPixWindow::AlwaysCopy::Yes);
    // The view is fetched anew for each write, because changing the copy mode can change where it
    // points.
    const auto write = [&](uint32_t value) {
        fillBuffer<uint8_t>(window.getView(), &value);
        window.markDirty();
    };
    write(7);
    EXPECT_THAT(samplesOf(pixmap), ElementsAre(1, 2, 3));
    // Ending the copy first writes the changed pixels back; from then on the view is the pixmap
    // itself, and the 8 shows at once.
    window.setAlwaysCopy(CPixWindow::AlwaysCopy::No);
    EXPECT_THAT(samplesOf(pixmap), ElementsAre(1, 7, 7));
    write(8);
    EXPECT_THAT(samplesOf(pixmap), ElementsAre(1, 8, 8));
    // The new copy has to start from the current pixels, so it holds the 8 before the 9 is
    // written.
    window.setAlwaysCopy(CPixWindow::AlwaysCopy::Yes);
    EXPECT_EQ(*window.getView().getRow(0, 0), 8);
    write(9);
    EXPECT_THAT(samplesOf(pixmap), ElementsAre(1, 8, 8));
    window.flush();
    EXPECT_THAT(samplesOf(pixmap), ElementsAre(1, 9, 9));
}

}
}
