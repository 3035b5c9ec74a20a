#pragma once

#include "framework/pixmaps/pix_buffer.h"

namespace Zalmo {

// Kernels that light an image from one of eight sides, for samples of 8 bits. Each sample gets the difference
// of the three neighbors on one side and the three on the other, each sum weighted by a table of 766 entries.
// The view with the relief is one pixel larger than the destination on every side.
//
// Directions: 0 right, 2 left, 3 up, 1 down, 4 down right, 5 down left, 7 up right, 6 and all others up left.

// Every plane of an image is its own relief.
void embossDirectional8(
    const CPixBuffer& destination, const CPixBuffer& source, const int32_t* table, uint32_t direction);

// Plane 0 of the relief lights an image or a color.
template <int32_t Planes> struct EmbossOnto
{
    void operator()(const CPixBuffer& destination, const CPixBuffer& base, const CPixBuffer& relief,
        const int32_t* table, uint32_t direction) const;
};
inline constexpr EmbossOnto<1> embossOnto8;
inline constexpr EmbossOnto<3> embossOntoRGB8;

template <int32_t Planes> struct EmbossOntoColor
{
    void operator()(const CPixBuffer& destination, const CPixBuffer& relief, const uint8_t* color,
        const int32_t* table, uint32_t direction) const;
};
inline constexpr EmbossOntoColor<1> embossOntoValue8;
inline constexpr EmbossOntoColor<3> embossOntoColorRGB8;

}
