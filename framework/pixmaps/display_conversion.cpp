/*
 * Interleaves planes of 8-bit samples into 32-bit pixels with the bytes blue, green, red, alpha,
 * and splits such pixels back into planes. Basic pixmaps go through convert, which checks both
 * kinds, locks both rectangles, cuts the destination to the size they share and then runs a
 * kernel. The functions that take a CPixmap hand their kernels to the pixmap walkers instead.
 * Kernels take their size from the destination, so a source has to cover at least that area. What
 * becomes of the fourth byte is a template argument, which keeps that choice out of the pixel
 * loop.
 */
#include "framework/pixmaps/display_conversion.h"

#include "framework/pixmaps/basic_pixmap.h"
#include "framework/pixmaps/blend_table.h"
#include "framework/pixmaps/pix_walker.h"
#include "framework/pixmaps/sample_kernels.h"

namespace Zalmo {

namespace {

// What the last byte of a pixel becomes: what it was, 0, 255, the alpha, or the alpha with the
// colours multiplied by it. Of these, only Kept makes the result depend on the old pixels.
enum class FourthByte : uint8_t { Kept, Zero, Opaque, Alpha, MultipliedAlpha };

// A row of each plane. Grey is three equal colours.
struct PlaneRows
{
    const uint8_t* red;
    const uint8_t* green;
    const uint8_t* blue;
    const uint8_t* alpha;
};

// Eight samples at a time, in 16 bits to leave room for products.
constexpr int32_t kStep = 8;
using Samples = uint16_t __attribute__((vector_size(2 * kStep)));

// Goes through memcpy because a row pointer plus x need not be aligned for a vector.
Samples load(const uint8_t* samples)
{
    uint8_t __attribute__((vector_size(kStep))) bytes;
    std::memcpy(&bytes, samples, kStep);
    return __builtin_convertvector(bytes, Samples);
}

// Writes 32 bytes and reads eight samples from each row it uses, however few pixels are left, so
// shorter ends have to come through the copies in joinRow.
template <FourthByte fourth> void joinSamples(uint8_t* pixels, const PlaneRows& rows, int32_t x)
{
    Samples red = load(rows.red + x);
    Samples green = load(rows.green + x);
    Samples blue = load(rows.blue + x);
    Samples last {};
    if constexpr (fourth == FourthByte::Opaque)
        last += 255;
    if constexpr (fourth == FourthByte::Alpha || fourth == FourthByte::MultipliedAlpha)
        last = load(rows.alpha + x);
    if constexpr (fourth == FourthByte::MultipliedAlpha) {
        red = multiplyBytes(red, last);
        green = multiplyBytes(green, last);
        blue = multiplyBytes(blue, last);
    }

    // The low byte of a lane comes first in memory, so blue 0x10 and green 0x20 make 0x2010 and
    // are stored as 10 20. This relies on little-endian order. Red and the fourth byte pair up
    // likewise.
    const Samples lower = blue | green << 8;
    const Samples upper = red | last << 8;
    // Indices from 8 on mean lanes of `upper`. Taking the two in turn puts each pixel's four bytes
    // side by side, four pixels in each half.
    Samples halves[] = { __builtin_shufflevector(lower, upper, 0, 8, 1, 9, 2, 10, 3, 11),
        __builtin_shufflevector(lower, upper, 4, 12, 5, 13, 6, 14, 7, 15) };
    if constexpr (fourth == FourthByte::Kept) {
        // The odd lanes hold red and the fourth byte, and the mask picks out the latter. That byte
        // is still 0 in `halves`, as `last` was not set, so OR can put the old one in.
        constexpr Samples kFourth { 0, 0xFF00, 0, 0xFF00, 0, 0xFF00, 0, 0xFF00 };
        Samples before[2];
        std::memcpy(before, pixels, sizeof before);
        halves[0] |= before[0] & kFourth;
        halves[1] |= before[1] & kFourth;
    }
    std::memcpy(pixels, halves, sizeof halves);
}

// A width of 13 takes one full step and leaves five pixels for the end. All four rows have to be
// valid whatever the fourth byte is, because the end copies each of them, alpha included.
template <FourthByte fourth> void joinRow(uint8_t* pixels, const PlaneRows& rows, int32_t width)
{
    int32_t x = 0;
    for (; x + kStep <= width; x += kStep)
        joinSamples<fourth>(pixels + 4 * x, rows, x);
    if (x == width)
        return;
    // The rest is done on copies that are long enough.
    uint8_t copies[4][kStep] {};
    uint8_t lastPixels[4 * kStep] {};
    const auto copy = [&](uint8_t* to, const uint8_t* from) {
        std::copy(from + x, from + width, to);
        return to;
    };
    // The old pixels come along because Kept takes its byte from them. Afterwards just the
    // remaining ones go back, 20 bytes for five pixels, so nothing past the row is written.
    std::copy(pixels + 4 * x, pixels + 4 * width, lastPixels);
    joinSamples<fourth>(lastPixels,
        { copy(copies[0], rows.red), copy(copies[1], rows.green), copy(copies[2], rows.blue),
            copy(copies[3], rows.alpha) },
        0);
    std::copy_n(lastPixels, 4 * (width - x), pixels + 4 * x);
}

template <FourthByte fourth> void joinPlanes(const CPixBuffer& destination, const CPixBuffer& source)
{
    // Alpha is the last plane of the view, so the caller decides by its plane count which one that
    // is. With one or three planes this is a colour plane, which merely gives joinRow a valid row.
    const int32_t alpha = source.getPlaneCount() - 1;
    // With a step of 0, plane 0 serves as red, green and blue at once.
    const int32_t step = source.getPlaneCount() < 3 ? 0 : 1;
    for (int32_t y = 0; y < destination.getHeight(); ++y)
        joinRow<fourth>(destination.getRow(0, y),
            { source.getRow(0, y), source.getRow(step, y), source.getRow(2 * step, y),
                source.getRow(alpha, y) },
            destination.getWidth());
}

// Multiplies the colours in place, so a second run would multiply them again. The old fourth byte
// is not read.
void multiplyByMask(const CPixBuffer& destination, const CPixBuffer& mask)
{
    for (int32_t y = 0; y < destination.getHeight(); ++y) {
        uint8_t* pixel = destination.getRow(0, y);
        const uint8_t* alpha = mask.getRow(0, y);
        for (int32_t x = 0; x < destination.getWidth(); ++x, pixel += 4) {
            for (int32_t color = 0; color < 3; ++color)
                pixel[color] = multiplyBytes<int>(alpha[x], pixel[color]);
            pixel[3] = alpha[x];
        }
    }
}

using Kernel = void(const CPixBuffer& destination, const CPixBuffer& source);

// One side of a conversion and what the kernel expects of it. It holds references, so it must not
// outlive the arguments it was made from.
struct BasicPart
{
    CBasicPixmap& pixmap;
    const CRect& rect;
    int32_t depth;
    int32_t planeCount;

    CPixBuffer lock() const { return pixmap.lock(rect, { 0, planeCount }); }
    // The depth has to match exactly, but more planes are allowed, as `lock` asks just for the
    // first ones.
    bool isOfItsKind() const { return pixmap.getDepth() == depth && pixmap.getPlaneCount() >= planeCount; }
};

void convert(const BasicPart& source, const BasicPart& destination, Kernel kernel)
{
    // Tested before the locks, so that a pixmap of the wrong kind leaves both untouched.
    if (!source.isOfItsKind() || !destination.isOfItsKind())
        return;
    const CPixBuffer from = source.lock();
    CPixBuffer to = destination.lock();
    if (from.isEmpty() || to.isEmpty())
        return;
    // The views can differ in size: 100 x 50 and 80 x 60 share 80 x 50.
    const CPoint commonSize { std::min(from.getWidth(), to.getWidth()),
        std::min(from.getHeight(), to.getHeight()) };
    // The destination alone is cut, since its size drives the loops. Its origin stays, so the
    // first pixels of both views still belong together.
    to.moveTo(rectAt(originOf(to.getRect()), commonSize));
    kernel(to, from);
}

}

void convertGrayToInverted8(
    CBasicPixmap& source, CBasicPixmap& destination, const CRect& sourceRect, const CRect& destinationRect)
{
    convert({ source, sourceRect, 8, 1 }, { destination, destinationRect, 8, 1 }, invertBuffer<uint8_t>);
}

void convertGrayAlphaToBGRA32(
    CBasicPixmap& source, CBasicPixmap& destination, const CRect& sourceRect, const CRect& destinationRect)
{
    // With two planes, joinPlanes spreads plane 0 over the three colours and multiplies them by
    // plane 1.
    convert({ source, sourceRect, 8, 2 }, { destination, destinationRect, 32, 1 },
        joinPlanes<FourthByte::MultipliedAlpha>);
}

void convertRGBToBGRX32(
    CBasicPixmap& source, CBasicPixmap& destination, const CRect& sourceRect, const CRect& destinationRect)
{
    convert(
        { source, sourceRect, 8, 3 }, { destination, destinationRect, 32, 1 }, joinPlanes<FourthByte::Kept>);
}

void convertRGBAToPremultipliedBGRA32(
    CBasicPixmap& source, CBasicPixmap& destination, const CRect& sourceRect, const CRect& destinationRect)
{
    convert({ source, sourceRect, 8, 4 }, { destination, destinationRect, 32, 1 },
        joinPlanes<FourthByte::MultipliedAlpha>);
}

void premultiplyByMask32(
    CBasicPixmap& mask, CBasicPixmap& pixmap, const CRect& maskRect, const CRect& pixmapRect)
{
    // The mask takes the place of the source, while the pixmap is both read and written.
    convert({ mask, maskRect, 8, 1 }, { pixmap, pixmapRect, 32, 1 }, multiplyByMask);
}

namespace {

// The first planes of the source.
void convertTiled(CPixmap& destination, CPixmap& source, const CRect& destinationRect,
    const CRect& sourceRect, int32_t planeCount, Kernel kernel)
{
    // Other depths leave the destination alone. The plane count passed on matters beyond reading
    // less: joinPlanes finds the alpha by it.
    if (destination.getDepth() == 32 && source.getDepth() == 8)
        walkPixmaps(
            { destination, destinationRect, { 0, 1 } }, { source, sourceRect, { 0, planeCount } }, kernel);
}

}

void convertPixmapRectToBGRA32(
    CPixmap& destination, CPixmap& source, const CRect& destinationRect, const CRect& sourceRect)
{
    // Planes after the fourth are ignored, so five are treated like four.
    const int32_t planeCount = std::min(source.getPlaneCount(), 4);
    // Two planes are grey and alpha, four are colours and alpha; one and three have no alpha.
    const bool hasAlpha = planeCount % 2 == 0;
    convertTiled(destination, source, destinationRect, sourceRect, planeCount,
        hasAlpha ? joinPlanes<FourthByte::Alpha> : joinPlanes<FourthByte::Opaque>);
}

void convertPixmapToBGRA32(CPixmap& destination, CPixmap& source)
{
    convertPixmapRectToBGRA32(destination, source, destination.getBounds(), source.getBounds());
}

void convertPixmapRectToBGRX32(
    CPixmap& destination, CPixmap& source, const CRect& destinationRect, const CRect& sourceRect)
{
    // Grey with alpha is cut to grey and four planes to three, so an alpha plane does not reach
    // the kernel.
    const int32_t planeCount = source.getPlaneCount() < 3 ? 1 : 3;
    convertTiled(destination, source, destinationRect, sourceRect, planeCount, joinPlanes<FourthByte::Zero>);
}

void convertPixmapToBGRX32(CPixmap& destination, CPixmap& source)
{
    convertPixmapRectToBGRX32(destination, source, destination.getBounds(), source.getBounds());
}

void reverseByteOrderRect(CPixmap& pixmap, const CRect& rect)
{
    if (pixmap.getDepth() != 32)
        return;
    // Swaps in place: blue, green, red, alpha becomes alpha, red, green, blue, and a second call
    // brings the first order back.
    walkPixmap({ pixmap, rect, {} }, [](const CPixBuffer& view) {
        forEachRow<uint32_t>(
            [](uint32_t* pixels, int32_t width) {
                std::transform(
                    pixels, pixels + width, pixels, [](uint32_t pixel) { return __builtin_bswap32(pixel); });
            },
            view);
    });
}

void reverseByteOrder(CPixmap& pixmap)
{
    reverseByteOrderRect(pixmap, pixmap.getBounds());
}

namespace {

uint8_t withAlpha(uint8_t color, uint8_t alpha, Alpha use)
{
    return use == Alpha::Multiply ? static_cast<uint8_t>(multiplyBytes<int>(alpha, color)) : color;
}

}

void joinInvertedGrayAlpha8(
    const CPixBuffer& destination, const CPixBuffer& gray, const CPixBuffer& alpha, Alpha use)
{
    for (int32_t y = 0; y < destination.getHeight(); ++y)
        for (int32_t x = 0; x < destination.getWidth(); ++x) {
            const uint8_t a = alpha.getRow(0, y)[x];
            // Inverts before multiplying. With alpha 0 the result is then 0, while inverting last
            // would give 255.
            destination.getRow(0, y)[x] = withAlpha(255 - gray.getRow(0, y)[x], a, use);
            destination.getRow(1, y)[x] = a;
        }
}

void joinBGRX32Alpha8(
    const CPixBuffer& destination, const CPixBuffer& pixels, const CPixBuffer& alpha, Alpha use)
{
    for (int32_t y = 0; y < destination.getHeight(); ++y)
        for (int32_t x = 0; x < destination.getWidth(); ++x) {
            const uint8_t a = alpha.getRow(0, y)[x];
            // Planes run from red to blue and bytes from blue to red: at x = 3, planes 0, 1 and 2
            // read bytes 14, 13 and 12. Byte 15 is not used.
            for (int32_t plane = 0; plane < 3; ++plane)
                destination.getRow(plane, y)[x] = withAlpha(pixels.getRow(0, y)[4 * x + 2 - plane], a, use);
            destination.getRow(3, y)[x] = a;
        }
}

// Changes plane 0 and leaves the alpha in plane 1. The samples must not be multiplied yet, or they
// would be multiplied twice.
void premultiplyGrayAlpha8(const CPixBuffer& view)
{
    for (int32_t y = 0; y < view.getHeight(); ++y)
        for (int32_t x = 0; x < view.getWidth(); ++x) {
            uint8_t& gray = view.getRow(0, y)[x];
            gray = withAlpha(gray, view.getRow(1, y)[x], Alpha::Multiply);
        }
}

}
