/*
 * Converts colors between RGB and hue, saturation and brightness, and turns several planes into
 * one or one into several. The conversions of images gather a color from three planes, call the
 * function for a single color and spread the result again. Loops follow the destination's size, so
 * the source has to be at least as large.
 */
#include "framework/pixmaps/kernels/color_kernels.h"

#include "framework/pixmaps/color_space.h"
#include <cstring>

namespace Zalmo {

void hsbToRgb8(uint8_t* color)
{
    // Not a recursion: the argument is a CColor, which selects another overload. Its three
    // components carry hue, saturation and brightness on the way in.
    const CColor rgb = hsbToRgb8(CColor(color[0], color[1], color[2]));
    color[0] = rgb.red();
    color[1] = rgb.green();
    color[2] = rgb.blue();
}

void rgbToHsb8(uint8_t* color)
{
    // How far the hue can move to either side of red, green or blue.
    constexpr int32_t kSector = 43;
    const int32_t red = color[0], green = color[1], blue = color[2];
    const int32_t brightness = std::max({ red, green, blue });
    const int32_t range = brightness - std::min({ red, green, blue });
    int32_t hue = 0;
    // Grey has no hue and gets 0, which also avoids dividing by 0. On a tie red goes before green
    // and green before blue. Below red the hue is negative and the cast wraps it round: 200, 0, 50
    // gives -50 * 43 / 200 = -10, stored as 246.
    if (range != 0)
        hue = red == brightness   ? (green - blue) * kSector / range
            : green == brightness ? (blue - red) * kSector / range + 85
                                  : (red - green) * kSector / range + 170;
    color[0] = static_cast<uint8_t>(hue);
    // Adding half the divisor rounds to the nearest: a range of 100 at brightness 200 gives 25600
    // / 200 = 128. Black would divide by 0 and gets saturation 0.
    color[1] = static_cast<uint8_t>(brightness ? (range * 255 + brightness / 2) / brightness : 0);
    color[2] = static_cast<uint8_t>(brightness);
}

namespace {

void convert(const CPixBuffer& destination, const CPixBuffer& source, void (*convertColor)(uint8_t*))
{
    for (int32_t y = 0; y < destination.getHeight(); ++y)
        for (int32_t x = 0; x < destination.getWidth(); ++x) {
            uint8_t color[3];
            // All three samples are read before one is written, which lets the one-view versions
            // pass the same view twice.
            for (int32_t plane = 0; plane < 3; ++plane)
                color[plane] = source.getRow(plane, y)[x];
            convertColor(color);
            for (int32_t plane = 0; plane < 3; ++plane)
                destination.getRow(plane, y)[x] = color[plane];
        }
}

}

void hsbToRgb8(const CPixBuffer& destination, const CPixBuffer& source)
{
    // The parameter type of `convert` selects the overload for a single color.
    convert(destination, source, hsbToRgb8);
}

void hsbToRgb8(const CPixBuffer& view)
{
    hsbToRgb8(view, view);
}

void rgbToHsb8(const CPixBuffer& destination, const CPixBuffer& source)
{
    convert(destination, source, rgbToHsb8);
}

void rgbToHsb8(const CPixBuffer& view)
{
    rgbToHsb8(view, view);
}

void maxOf3Planes8(const CPixBuffer& destination, const CPixBuffer& source)
{
    for (int32_t y = 0; y < destination.getHeight(); ++y) {
        uint8_t* const to = destination.getRow(0, y);
        const uint8_t *const a = source.getRow(0, y), *const b = source.getRow(1, y),
                             *const c = source.getRow(2, y);
        for (int32_t x = 0; x < destination.getWidth(); ++x)
            to[x] = std::max({ a[x], b[x], c[x] });
    }
}

template <int32_t Planes>
void MeanOfPlanes<Planes>::operator()(const CPixBuffer& destination, const CPixBuffer& source) const
{
    constexpr int32_t kRounding = Planes == 2 ? 1 : 2;
    for (int32_t y = 0; y < destination.getHeight(); ++y) {
        uint8_t* const to = destination.getRow(0, y);
        const uint8_t* rows[Planes];
        for (int32_t plane = 0; plane < Planes; ++plane)
            rows[plane] = source.getRow(plane, y);
        for (int32_t x = 0; x < destination.getWidth(); ++x) {
            int32_t sum = kRounding;
            for (const uint8_t* row : rows)
                sum += row[x];
            // The result fits a byte even for full samples: with four planes, 1022 / 4 is 255.
            to[x] = static_cast<uint8_t>(sum / Planes);
        }
    }
}

template struct MeanOfPlanes<2>;
template struct MeanOfPlanes<3>;
template struct MeanOfPlanes<4>;

template <int32_t Planes>
void ReplicateToPlanes<Planes>::operator()(const CPixBuffer& destination, const CPixBuffer& source) const
{
    // Plane 0 of the destination may be the source row itself, which memmove allows and memcpy
    // does not.
    for (int32_t plane = 0; plane < Planes; ++plane)
        for (int32_t y = 0; y < destination.getHeight(); ++y)
            std::memmove(destination.getRow(plane, y), source.getRow(0, y),
                static_cast<std::size_t>(destination.getWidth()));
}

// Other plane counts would not link, as the template's body is not in the header.
template struct ReplicateToPlanes<2>;
template struct ReplicateToPlanes<3>;
template struct ReplicateToPlanes<4>;

}
