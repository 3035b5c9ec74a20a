/*
 * Runs kernels for blending, arithmetic, noise, color and relief on tiny pixmaps whose results can
 * be worked out by hand. Samples are set plane by plane, locked buffers are passed to a kernel,
 * and the planes are read back. Where a kernel draws random numbers, a fixed seed makes the
 * outcome repeatable, and counts are compared within a tolerance. Several tests reuse a pixmap
 * that an earlier call has changed, so the order of the calls matters.
 */
#include "framework/pixmaps/blend_table.h"
#include "framework/pixmaps/kernels/blend_kernels.h"
#include "framework/pixmaps/kernels/color_kernels.h"
#include "framework/pixmaps/kernels/noise_kernels.h"
#include "framework/pixmaps/kernels/relief_kernels.h"
#include "tests/framework/pixmaps/pixmap_fixture.h"
#include <array>

using testing::Each;
using testing::ElementsAre;

namespace Zalmo {
namespace {

// Each plane gets the same samples; tests that need different planes set them afterwards.
CMemoryPixmap rowOf(const Samples& samples, int32_t planeCount = 1)
{
    CMemoryPixmap pixmap(8, static_cast<int32_t>(samples.size()), 1, planeCount);
    for (int32_t plane = 0; plane < planeCount; ++plane)
        setSamples(pixmap, samples, plane);
    return pixmap;
}

TEST(BlendKernels, MixThroughAMask)
{
    const uint8_t* const table = CBlendTable::instance()->data();
    CMemoryPixmap a = rowOf({ 0, 255, 10, 10 }, 4), b = rowOf({ 255, 0, 20, 20 }, 4);
    CMemoryPixmap mask = rowOf({ 128, 128, 0, 255 }), result = rowOf({ 7, 7, 7, 7 }, 4);
    const uint8_t colorA[] = { 0, 100, 0, 0 }, colorB[] = { 255, 200, 0, 0 };

    // A mask of 0 gives a and 255 gives b. At 128 the part of b is slightly larger, so 0 and 255
    // mix to 128, but 255 and 0 to 127.
    maskBlendRGB8(result.lock(), a.lock(), b.lock(), mask.lock(), table);
    EXPECT_THAT(samplesOf(result, 2), ElementsAre(128, 127, 10, 20));
    EXPECT_THAT(samplesOf(result, 3), Each(7u)) << "three planes";
    // With no separate destination the mix is written into a, which no longer holds its first
    // samples.
    maskBlendGray8(a.lock(), b.lock(), mask.lock(), table);
    EXPECT_EQ(samplesOf(a), samplesOf(result));

    // The color shows where the mask is 0 and the image where it is 255. In the second plane the
    // color 100 adds 100 x 127 / 255 = 50 to the image's 128.
    maskBlendColorGrayAlpha8(result.lock(), b.lock(), mask.lock(), colorA, table);
    EXPECT_THAT(samplesOf(result, 1), ElementsAre(50 + 128, 50, 100, 20));
    // Inverting swaps the last two samples and lowers the image's part of the first to 127.
    maskBlendColorGrayAlpha8(result.lock(), b.lock(), mask.lock(), colorA, table, MaskUse::Inverted);
    EXPECT_THAT(samplesOf(result, 1), ElementsAre(50 + 127, 50, 20, 100));
    // The color passed first belongs to a mask of 255, so 200 x 128 / 255 + 100 x 127 / 255 gives
    // 100 + 50.
    maskTwoColorsRGBA8(result.lock(), mask.lock(), colorB, colorA, table);
    EXPECT_THAT(samplesOf(result), ElementsAre(128, 128, 0, 255));
    EXPECT_THAT(samplesOf(result, 1), ElementsAre(150, 150, 100, 200));
}

TEST(BlendKernels, CalculateWithPlanes)
{
    CMemoryPixmap a = rowOf({ 10, 250, 255 }), b = rowOf({ 20, 10, 0 }), result = rowOf({ 0, 0, 0 });
    const auto expect = [&](const auto& kernel, const Samples& samples) {
        kernel(result.lock(), a.lock(), b.lock());
        EXPECT_EQ(samplesOf(result), samples);
    };
    // Wrapping keeps the low eight bits: 250 + 10 becomes 4 and 10 - 20 becomes 246. Clamping
    // stops at 0 and 255, and the average takes 127.5 down to 127.
    expect(addWrap8, { 30, 4, 255 });
    expect(addClamp8, { 30, 255, 255 });
    expect(subtractWrap8, { 246, 240, 255 });
    expect(subtractClamp8, { 0, 240, 255 });
    expect(average8, { 15, 130, 127 });

    std::array<int32_t, 256> table {};
    table[20] = -300;
    table[10] = 300;
    table[0] = -5;
    // A sample of b selects the amount that is added to a: 20 selects -300, which stops at 0, and
    // 10 selects 300, which stops at 255.
    addTable8(a.lock(), b.lock(), table.data());
    EXPECT_THAT(samplesOf(a), ElementsAre(0, 255, 250));
}

TEST(NoiseKernels, RepeatWhatASeedGives)
{
    CMemoryPixmap pixmap(8, 2, 1, 2);
    uint32_t seed = 1;
    randomFill8(pixmap.lock(), seed);
    EXPECT_EQ(samplesOf(pixmap, 1)[1], 131u) << "the last pixel comes first";

    CMemoryPixmap gray = rowOf(Samples(10000, 128)), again = gray;
    // Each run has a seed of its own, as the kernel may change it; equal starts must also end
    // equal.
    uint32_t first = 5, second = 5;
    addGaussianNoise8(gray.lock(), 10, first);
    addGaussianNoise8(again.lock(), 10, second);
    EXPECT_EQ(samplesOf(gray), samplesOf(again));
    EXPECT_EQ(first, second);
    double squares = 0;
    // The root of the mean squared distance from 128 is the standard deviation, which should come
    // near the requested 10.
    for (const uint32_t sample : samplesOf(gray))
        squares += (sample - 128.0) * (sample - 128.0);
    EXPECT_NEAR(std::sqrt(squares / 10000), 10, 0.5);
    // A strength of 0 must leave the samples as they are, so gray still equals the other run.
    addGaussianNoise8(gray.lock(), 0, first);
    EXPECT_EQ(samplesOf(gray), samplesOf(again));
}

TEST(NoiseKernels, DissolveWholePixels)
{
    CMemoryPixmap image = rowOf(Samples(10000, 50), 3);
    const uint8_t fill[] = { 1, 2, 3 };
    uint32_t seed = 1;
    // The share is out of 32768, so 8192 fills about a quarter, or 2500 of the 10000 pixels.
    dissolveRGB8(image.lock(), fill, 8192, seed);
    const Samples red = samplesOf(image, 0), blue = samplesOf(image, 2);
    int filled = 0;
    for (std::size_t i = 0; i < red.size(); ++i) {
        filled += red[i] == 1;
        // A pixel is filled in all planes or in none: blue is 3 exactly where red is 1.
        ASSERT_EQ(blue[i], red[i] == 1 ? 3u : 50u);
    }
    EXPECT_NEAR(filled, 2500, 150);
    dissolve8(image.lock(), fill, 0, seed);
    EXPECT_EQ(samplesOf(image), red);
    dissolve8(image.lock(), fill, 32768);
    EXPECT_THAT(samplesOf(image), Each(1u));
    // The image is all 1 by now, so the samples of 3 were written by this call.
    dissolveValues8(image.lock(), &fill[1], &fill[2], 8192, seed);
    EXPECT_NEAR(std::ranges::count(samplesOf(image), 3u), 2500, 150);
}

TEST(ColorKernels, ConvertColors)
{
    // The way back loses a little: hue 170 returns as 169, a gray comes back without its hue, and
    // black without hue and saturation.
    const struct
    {
        std::array<uint8_t, 3> hsb, rgb, back;
    } cases[] = {
        { { 0, 255, 255 }, { 255, 1, 0 }, { 0, 255, 255 } },
        { { 85, 255, 255 }, { 4, 255, 0 }, { 85, 255, 255 } },
        { { 170, 255, 255 }, { 0, 10, 255 }, { 169, 255, 255 } },
        { { 99, 0, 128 }, { 128, 128, 128 }, { 0, 0, 128 } },
        { { 213, 255, 0 }, { 0, 0, 0 }, { 0, 0, 0 } },
    };
    for (const auto& [hsb, rgb, back] : cases) {
        // Both conversions work in place, hence the copy, and the second starts from the rounded
        // result of the first.
        auto color = hsb;
        hsbToRgb8(color.data());
        EXPECT_EQ(color, rgb);
        rgbToHsb8(color.data());
        EXPECT_EQ(color, back);
    }
    // Full red and blue without green lie five sixths of the way round the hues, which is about
    // 213.
    CMemoryPixmap magenta = rowOf({ 255 }, 3);
    setSamples(magenta, { 0 }, 1);
    rgbToHsb8(magenta.lock());
    EXPECT_EQ(samplesOf(magenta)[0], 213u);
}

TEST(ColorKernels, ChangeTheNumberOfPlanes)
{
    CMemoryPixmap planes = rowOf({ 1, 1, 0 }, 4), gray = rowOf({ 0, 0, 0 });
    setSamples(planes, { 1, 0, 200 }, 1);
    setSamples(planes, { 0, 0, 100 }, 2);
    maxOf3Planes8(gray.lock(), planes.lock());
    EXPECT_THAT(samplesOf(gray), ElementsAre(1, 1, 200));
    // Fractions go up: 1 and 0 have a mean of 1 here, and so do 1, 0 and 0 in the call for three
    // planes.
    meanOf2Planes8(gray.lock(), planes.lock());
    EXPECT_THAT(samplesOf(gray), ElementsAre(1, 1, 100));
    meanOf3Planes8(gray.lock(), planes.lock());
    EXPECT_THAT(samplesOf(gray), ElementsAre(1, 1, 100));
    replicateTo3Planes8(planes.lock(), gray.lock());
    EXPECT_EQ(samplesOf(planes, 2), samplesOf(gray));
    // The fourth plane is not written; it still ends in 0 where the gray has 100.
    EXPECT_NE(samplesOf(planes, 3), samplesOf(gray));
}

TEST(ReliefKernels, LightFromEightSides)
{
    // Three samples add up to 765 at most, so 766 entries cover each sum. An entry equals its
    // index, which makes the light a plain difference of sums.
    std::vector<int32_t> table(766);
    for (int32_t sum = 0; sum < 766; ++sum)
        table[sum] = sum;
    // Brighter to the right by 1 and downwards by 10; the center is 11.
    CMemoryPixmap relief(8, 3, 3, 3);
    setSamples(relief, { 0, 1, 2, 10, 11, 12, 20, 21, 22 });
    CMemoryPixmap pixel(8, 1, 1, 1);
    // Direction 0 is the right column less the left, 36 - 30, and 1 the bottom row less the top,
    // 63 - 3. Direction 4 is the lower right corner less the upper left, 55 - 11. The ninth entry
    // shows that 8 gives the same as 6.
    const int32_t lights[] = { 6, 60, -6, -60, 44, 36, -44, -36, -44 };
    for (uint32_t direction = 0; direction < std::size(lights); ++direction) {
        const uint8_t gray = 100;
        embossOntoValue8(pixel.lock(), relief.lock(), &gray, table.data(), direction);
        // A negative light wraps round in the unsigned sum and still ends at the right value: 100
        // and -60 give 40.
        EXPECT_EQ(samplesOf(pixel)[0], 100u + lights[direction]) << direction;
        // The light is added to the relief's own center instead of a given gray, and 11 - 60 stops
        // at 0.
        embossDirectional8(pixel.lock(), relief.lock({ 0, 1 }), table.data(), direction);
        EXPECT_EQ(samplesOf(pixel)[0], static_cast<uint32_t>(std::max(0, 11 + lights[direction])))
            << direction;
    }

    CMemoryPixmap image(8, 1, 1, 3);
    for (int32_t plane = 0; plane < 3; ++plane)
        setSamples(image, { static_cast<uint32_t>(100 * plane) }, plane);
    // The image is read and written in place. The light of 60 turns its 0 into 60, while 200 + 60
    // stops at 255.
    embossOntoRGB8(image.lock(), image.lock(), relief.lock(), table.data(), 1);
    EXPECT_EQ(samplesOf(image, 0)[0], 60u);
    EXPECT_EQ(samplesOf(image, 2)[0], 255u);
}

}
}
