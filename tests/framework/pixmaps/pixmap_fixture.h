/*
 * Turns the pixels of one plane into a plain list of numbers and back, so that tests can compare
 * and set them whatever the layout of the pixmap. Samples run row by row from the top left,
 * without the padding at row ends. The pattern pixmap is filled through the same setter.
 */
#pragma once

#include "framework/pixmaps/memory_pixmap.h"
#include "framework/pixmaps/pixmap_drivers.h"
#include <cstring>
#include <gmock/gmock.h>
#include <vector>

namespace Zalmo {

using Samples = std::vector<uint32_t>;

// One plane, row by row; samples of 8, 16 or 32 bits.
inline Samples samplesOf(CPixmap& pixmap, int32_t plane = 0)
{
    CMemoryPixmap copy(pixmap.getBounds(), pixmap.getDepth(), 1);
    copyPixmap(copy, pixmap, {}, { plane, 1 });
    const CPixBuffer view = copy.lock();
    Samples samples;
    for (int32_t y = 0; y < view.getHeight(); ++y)
        for (int32_t x = 0; x < view.getWidth(); ++x) {
            uint32_t sample = 0;
            // Fills the low bytes of a zeroed number, which relies on little-endian order.
            std::memcpy(&sample, view.getRow(0, y) + x * view.getPixelBytes(), view.getPixelBytes());
            samples.push_back(sample);
        }
    return samples;
}

inline void setSamples(CBasicPixmap& pixmap, const Samples& samples, int32_t plane = 0)
{
    const CPixBuffer view = pixmap.lock({ plane, 1 });
    for (std::size_t i = 0; i < samples.size(); ++i) {
        const int32_t x = static_cast<int32_t>(i) % view.getWidth();
        const int32_t y = static_cast<int32_t>(i) / view.getWidth();
        // A sample that is too great loses its high bytes: in 8 bits, 300 is stored as 44.
        std::memcpy(view.getRow(0, y) + x * view.getPixelBytes(), &samples[i], view.getPixelBytes());
    }
}

// Each sample tells its plane and place.
inline CMemoryPixmap patternPixmap(int32_t width, int32_t height, int32_t planeCount = 1, int32_t depth = 8)
{
    CMemoryPixmap pixmap(depth, width, height, planeCount);
    for (int32_t plane = 0; plane < planeCount; ++plane) {
        Samples samples;
        // In a width of 3, sample 3 of plane 1 is 21 + 3 + 50 = 74.
        for (int32_t i = 0; i < width * height; ++i)
            samples.push_back(i * 7 + i / width * 3 + plane * 50);
        setSamples(pixmap, samples, plane);
    }
    return pixmap;
}

}
