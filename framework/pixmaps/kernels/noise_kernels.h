#pragma once

#include "framework/pixmaps/pix_buffer.h"

namespace Zalmo {

// Kernels that draw random numbers, for samples of 8 bits. The same seed gives the same image: numbers are
// drawn from the last plane's last pixel to the first. A call leaves the seed where the next one goes on;
// without a seed of their own, callers share one.
extern uint32_t gRandomSeed;

// Spreads samples around their value, with a standard deviation of about the amount.
void addGaussianNoise8(
    const CPixBuffer& destination, const CPixBuffer& source, uint32_t amount, uint32_t& seed = gRandomSeed);
void addGaussianNoise8(const CPixBuffer& view, uint32_t amount, uint32_t& seed = gRandomSeed);

// Puts the fill color in place of pixels, with a probability of threshold / 32768.
template <int32_t Planes> struct Dissolve
{
    void operator()(const CPixBuffer& destination, const CPixBuffer& source, const uint8_t* fill,
        int32_t threshold, uint32_t& seed = gRandomSeed) const;
    void operator()(
        const CPixBuffer& view, const uint8_t* fill, int32_t threshold, uint32_t& seed = gRandomSeed) const
    {
        (*this)(view, view, fill, threshold, seed);
    }
};
inline constexpr Dissolve<1> dissolve8;
inline constexpr Dissolve<3> dissolveRGB8;

// Plane 0 gets `often` with that probability, and else the other value.
void dissolveValues8(
    const CPixBuffer& view, const uint8_t* other, const uint8_t* often, int32_t threshold, uint32_t& seed);

void randomFill8(const CPixBuffer& view, uint32_t& seed = gRandomSeed);

}
