#pragma once

#include "framework/pixmaps/pix_buffer.h"

namespace Zalmo {

// Hue, saturation and brightness as bytes: red is 0, green 85, blue 170. All is whole numbers, and a color
// that goes there and back may change by a few steps.

// One color, in place.
void hsbToRgb8(uint8_t* color);
void rgbToHsb8(uint8_t* color);

// Images of three planes.
void hsbToRgb8(const CPixBuffer& destination, const CPixBuffer& source);
void hsbToRgb8(const CPixBuffer& view);
void rgbToHsb8(const CPixBuffer& destination, const CPixBuffer& source);
void rgbToHsb8(const CPixBuffer& view);

// From several planes to one, means rounded to the nearest.
void maxOf3Planes8(const CPixBuffer& destination, const CPixBuffer& source);
template <int32_t Planes> struct MeanOfPlanes
{
    void operator()(const CPixBuffer& destination, const CPixBuffer& source) const;
};
inline constexpr MeanOfPlanes<2> meanOf2Planes8;
inline constexpr MeanOfPlanes<3> meanOf3Planes8;
inline constexpr MeanOfPlanes<4> meanOf4Planes8;

// And from one to several.
template <int32_t Planes> struct ReplicateToPlanes
{
    void operator()(const CPixBuffer& destination, const CPixBuffer& source) const;
};
inline constexpr ReplicateToPlanes<2> replicateTo2Planes8;
inline constexpr ReplicateToPlanes<3> replicateTo3Planes8;
inline constexpr ReplicateToPlanes<4> replicateTo4Planes8;

}
