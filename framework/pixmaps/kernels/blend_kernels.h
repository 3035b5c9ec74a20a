#pragma once

#include "framework/pixmaps/pix_buffer.h"

namespace Zalmo {

// Kernels that mix samples of 8 bits. The first view is written and gives the size. A mask is a view of one
// plane: 0 takes the first of two things, 255 the second, and what lies between mixes them by the blend table
// (CBlendTable). Colors have a byte for each plane.

template <int32_t Planes> struct MaskBlend
{
    void operator()(const CPixBuffer& destination, const CPixBuffer& first, const CPixBuffer& second,
        const CPixBuffer& mask, const uint8_t* blendTable) const;
    // The destination is the first image.
    void operator()(const CPixBuffer& destination, const CPixBuffer& second, const CPixBuffer& mask,
        const uint8_t* blendTable) const
    {
        (*this)(destination, destination, second, mask, blendTable);
    }
};
inline constexpr MaskBlend<1> maskBlendGray8;
inline constexpr MaskBlend<2> maskBlendGrayAlpha8;
inline constexpr MaskBlend<3> maskBlendRGB8;
inline constexpr MaskBlend<4> maskBlendRGBA8;

enum class MaskUse { AsIs, Inverted };

// The image shows where the mask is full, and the color where it is empty.
template <int32_t Planes> struct MaskBlendColor
{
    void operator()(const CPixBuffer& destination, const CPixBuffer& source, const CPixBuffer& mask,
        const uint8_t* color, const uint8_t* blendTable, MaskUse use = MaskUse::AsIs) const;
};
inline constexpr MaskBlendColor<1> maskBlendColorGray8;
inline constexpr MaskBlendColor<2> maskBlendColorGrayAlpha8;
inline constexpr MaskBlendColor<3> maskBlendColorRGB8;
inline constexpr MaskBlendColor<4> maskBlendColorRGBA8;

// The color of a full mask comes before that of an empty one.
template <int32_t Planes> struct MaskTwoColors
{
    void operator()(const CPixBuffer& destination, const CPixBuffer& mask, const uint8_t* fullColor,
        const uint8_t* emptyColor, const uint8_t* blendTable) const;
};
inline constexpr MaskTwoColors<1> maskTwoColorsGray8;
inline constexpr MaskTwoColors<2> maskTwoColorsGrayAlpha8;
inline constexpr MaskTwoColors<3> maskTwoColorsRGB8;
inline constexpr MaskTwoColors<4> maskTwoColorsRGBA8;

// The arithmetic of all planes. Results beyond a byte keep its low bits (Wrap) or its nearest end (Clamp).
enum class Arithmetic { AddWrap, AddClamp, SubtractWrap, SubtractClamp, Average };
template <Arithmetic Operation> struct PlaneArithmetic
{
    void operator()(const CPixBuffer& destination, const CPixBuffer& left, const CPixBuffer& right) const;
    // The destination is the left side.
    void operator()(const CPixBuffer& destination, const CPixBuffer& right) const
    {
        (*this)(destination, destination, right);
    }
};
inline constexpr PlaneArithmetic<Arithmetic::AddWrap> addWrap8;
inline constexpr PlaneArithmetic<Arithmetic::AddClamp> addClamp8;
inline constexpr PlaneArithmetic<Arithmetic::SubtractWrap> subtractWrap8;
inline constexpr PlaneArithmetic<Arithmetic::SubtractClamp> subtractClamp8;
// Rounded down.
inline constexpr PlaneArithmetic<Arithmetic::Average> average8;

// left + table[right], clamped; the table has 256 entries.
void addTable8(
    const CPixBuffer& destination, const CPixBuffer& left, const CPixBuffer& right, const int32_t* table);
void addTable8(const CPixBuffer& destination, const CPixBuffer& right, const int32_t* table);

}
