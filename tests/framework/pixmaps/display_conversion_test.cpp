/*
 * Checks conversions between separate 8-bit planes and 32-bit pixels that hold blue, green, red
 * and a fourth byte, in both directions. The helpers make pixmaps of 13 x 3 in which each plane or
 * pixel has a single value, so a whole result can be told in a few bytes. Some conversions take
 * the source first and others the destination, so the order of arguments changes from test to
 * test.
 */
#include "framework/pixmaps/display_conversion.h"

#include "tests/framework/pixmaps/pixmap_fixture.h"

using testing::Each;
using testing::ElementsAre;

namespace Zalmo {
namespace {

using Pixel = std::vector<int>;
using Convert = void (*)(CBasicPixmap&, CBasicPixmap&, const CRect&, const CRect&);

// Odd sizes, with one value for each plane.
CMemoryPixmap planesOf(const std::vector<uint32_t>& values)
{
    // There is one plane for each value, so the length of the list decides which planes a
    // conversion finds.
    CMemoryPixmap pixmap(8, 13, 3, static_cast<int32_t>(values.size()));
    fillPixmap(pixmap, values.data());
    return pixmap;
}

CMemoryPixmap pixelsOf(uint32_t value)
{
    CMemoryPixmap pixmap(32, 13, 3, 1);
    fillPixmap(pixmap, &value);
    return pixmap;
}

// The bytes that all pixels have.
Pixel pixelOf(CMemoryPixmap& pixmap)
{
    // Only if all samples are equal can the first four bytes stand for the whole pixmap. They are
    // returned in memory order.
    EXPECT_THAT(samplesOf(pixmap), Each(samplesOf(pixmap)[0]));
    const uint8_t* bytes = pixmap.getBaseAddress();
    return { bytes[0], bytes[1], bytes[2], bytes[3] };
}

TEST(DisplayConversion, JoinsPlanesForBlending)
{
    struct Case
    {
        Convert convert;
        std::vector<uint32_t> planes;
        Pixel pixel;
    };
    // Colors are multiplied by alpha / 255, as in 200 x 128 / 255 = 100. The 0x77 in the BGRX case
    // is what the pixel held before. With a mask of 64 the color bytes go from 0x77, or 119, to
    // about 30, while the last byte becomes the mask value itself.
    for (const Case& c : {
             Case { convertGrayAlphaToBGRA32, { 100, 128 }, { 50, 50, 50, 128 } },
             { convertRGBToBGRX32, { 200, 100, 50 }, { 50, 100, 200, 0x77 } },
             { convertRGBAToPremultipliedBGRA32, { 200, 100, 50, 128 }, { 25, 50, 100, 128 } },
             { convertRGBAToPremultipliedBGRA32, { 200, 100, 50, 255 }, { 50, 100, 200, 255 } },
             { convertRGBAToPremultipliedBGRA32, { 200, 100, 50, 0 }, { 0, 0, 0, 0 } },
             { premultiplyByMask32, { 64 }, { 30, 30, 30, 64 } },
             // Planes that are not there.
             { convertRGBToBGRX32, { 200, 100 }, { 0x77, 0x77, 0x77, 0x77 } },
         }) {
        CMemoryPixmap source = planesOf(c.planes);
        // A known value in each byte shows which ones a conversion leaves alone.
        CMemoryPixmap pixels = pixelsOf(0x77777777);
        c.convert(source, pixels, source.getBounds(), pixels.getBounds());
        EXPECT_EQ(pixelOf(pixels), c.pixel);
    }
}

TEST(DisplayConversion, InvertsGray)
{
    CMemoryPixmap source(8, 3, 1, 1);
    CMemoryPixmap destination(8, 3, 1, 1);
    setSamples(source, { 0, 1, 255 });
    convertGrayToInverted8(source, destination, source.getBounds(), destination.getBounds());
    EXPECT_THAT(samplesOf(destination), ElementsAre(255, 254, 0));
}

TEST(DisplayConversion, StaysWithinBothPixmaps)
{
    CMemoryPixmap source(8, 3, 3, 1);
    // Zeros are inverted to 255, so a converted sample can be told from the cleared destination.
    source.clear();
    // The bounds start at 10, 10 and span two columns and three rows, hence six characters in each
    // result.
    CMemoryPixmap destination({ 10, 10, 12, 13 }, 8, 1);
    const auto convertedAt = [&](const CRect& from, const CRect& to) {
        destination.clear();
        convertGrayToInverted8(source, destination, from, to);
        const Samples samples = samplesOf(destination);
        std::string converted;
        for (uint32_t sample : samples)
            converted += sample ? 'x' : '-';
        return converted;
    };
    // From 2, 1 on, the source has one column and two rows left, so just the first sample of two
    // rows is marked.
    EXPECT_EQ(convertedAt({ 2, 1, 9, 9 }, { 10, 10, 90, 90 }), "x-x---");
    // 11, 12 is the last place in the destination, so one sample fits although the source offers
    // nine.
    EXPECT_EQ(convertedAt({ 0, 0, 3, 3 }, { 11, 12, 90, 90 }), "-----x");
    // Column 3 is just past the source, and the target of the next case ends before the
    // destination begins; neither writes anything.
    EXPECT_EQ(convertedAt({ 3, 0, 9, 9 }, { 10, 10, 12, 13 }), "------");
    EXPECT_EQ(convertedAt({ 0, 0, 3, 3 }, { 0, 0, 3, 3 }), "------");
}

TEST(DisplayConversion, JoinsPlanesAsTheyAre)
{
    struct Case
    {
        std::vector<uint32_t> planes;
        Pixel withAlpha;
        Pixel without;
    };
    // A lone gray goes to all three colors, a missing alpha becomes 255 and a fifth plane is
    // ignored.
    for (const Case& c : { Case { { 9 }, { 9, 9, 9, 255 }, { 9, 9, 9, 0 } },
             { { 9, 5 }, { 9, 9, 9, 5 }, { 9, 9, 9, 0 } }, { { 3, 2, 1 }, { 1, 2, 3, 255 }, { 1, 2, 3, 0 } },
             { { 3, 2, 1, 5 }, { 1, 2, 3, 5 }, { 1, 2, 3, 0 } },
             { { 3, 2, 1, 5, 99 }, { 1, 2, 3, 5 }, { 1, 2, 3, 0 } } }) {
        CMemoryPixmap source = planesOf(c.planes);
        CMemoryPixmap pixels = pixelsOf(0x77777777);
        convertPixmapToBGRA32(pixels, source);
        EXPECT_EQ(pixelOf(pixels), c.withAlpha);
        // The pixels still hold the alpha of the call above, so the 0 in the last byte must have
        // been written here.
        convertPixmapToBGRX32(pixels, source);
        EXPECT_EQ(pixelOf(pixels), c.without);
    }
}

TEST(DisplayConversion, ReversesBytes)
{
    // The lowest byte comes first in memory, so the pixel starts as 1, 2, 3, 4. The second
    // reversal works on the result of the first and brings that back.
    CMemoryPixmap pixels = pixelsOf(0x04030201);
    reverseByteOrder(pixels);
    EXPECT_EQ(pixelOf(pixels), (Pixel { 4, 3, 2, 1 }));
    reverseByteOrderRect(pixels, pixels.getBounds());
    EXPECT_EQ(pixelOf(pixels), (Pixel { 1, 2, 3, 4 }));
}

TEST(DisplayConversion, TakesPixelsApart)
{
    CMemoryPixmap alpha = planesOf({ 128 });
    // In memory these are 50, 100, 200 and 0x77. The last byte is not used, as alpha comes from a
    // pixmap of its own.
    CMemoryPixmap pixels = pixelsOf(0x77C86432);
    CMemoryPixmap colors = planesOf({ 0, 0, 0, 0 });
    CMemoryPixmap invertedGray = planesOf({ 155 });
    CMemoryPixmap grays = planesOf({ 0, 0 });
    const auto planes = [](CMemoryPixmap& pixmap) {
        Samples first;
        // Index 38 is the last of the 13 x 3 samples, so a kernel that stops before the end is
        // noticed.
        for (int32_t plane = 0; plane < pixmap.getPlaneCount(); ++plane)
            first.push_back(samplesOf(pixmap, plane)[38]);
        return first;
    };

    joinBGRX32Alpha8(colors.lock(), pixels.lock(), alpha.lock(), Alpha::Keep);
    EXPECT_THAT(planes(colors), ElementsAre(200, 100, 50, 128));
    joinBGRX32Alpha8(colors.lock(), pixels.lock(), alpha.lock(), Alpha::Multiply);
    EXPECT_THAT(planes(colors), ElementsAre(100, 50, 25, 128));
    // 155 inverted is 100. The call after it multiplies in place, and 100 x 128 / 255 is 50.
    joinInvertedGrayAlpha8(grays.lock(), invertedGray.lock(), alpha.lock(), Alpha::Keep);
    EXPECT_THAT(planes(grays), ElementsAre(100, 128));
    premultiplyGrayAlpha8(grays.lock());
    EXPECT_THAT(planes(grays), ElementsAre(50, 128));
}

}
}
