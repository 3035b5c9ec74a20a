#pragma once

#include "framework/pixmaps/pix_buffer.h"

namespace Zalmo {

// Kernels that make a sample of those in a window around its place. The window of the first pixel begins at
// the first pixel of the source, which is larger than the destination by the window's size less one. Without
// a window, or with blocks or weights that leave nothing to divide by, the destination stays as it is.
struct PixelWindow
{
    int32_t width = 1;
    int32_t height = 1;
    // Above 0 each row lies one column to the left of the row above it, below 0 to the right. Such a window
    // reaches over height - 1 more columns.
    int32_t shear = 0;

    int32_t getRowStart(int32_t row) const { return shear > 0 ? height - 1 - row : shear < 0 ? row : 0; }
    uint32_t getArea() const { return static_cast<uint32_t>(width) * static_cast<uint32_t>(height); }
    bool isEmpty() const { return width < 1 || height < 1; }
};

enum class Rounding { Down, Nearest };

void boxMean8(
    const CPixBuffer& destination, const CPixBuffer& source, const PixelWindow& window, Rounding rounding);
void boxMean32(
    const CPixBuffer& destination, const CPixBuffer& source, const PixelWindow& window, Rounding rounding);

// These take no shear.
void localMin8(const CPixBuffer& destination, const CPixBuffer& source, const PixelWindow& window);
void localMax8(const CPixBuffer& destination, const CPixBuffer& source, const PixelWindow& window);
// Largest less smallest.
void localRange8(const CPixBuffer& destination, const CPixBuffer& source, const PixelWindow& window);

// The most frequent value, and the smallest of several.
void localMode8(const CPixBuffer& destination, const CPixBuffer& source, const PixelWindow& window);
// Rank 1 is the smallest value, the window's area and all above it the largest, and the middle one the
// median.
void localRank8(
    const CPixBuffer& destination, const CPixBuffer& source, const PixelWindow& window, uint32_t rank);
// The histogram has a counter for every value that occurs.
void localRank32(const CPixBuffer& destination, const CPixBuffer& source, uint32_t* histogram, uint32_t bins,
    const PixelWindow& window, uint32_t rank);

// These look at the four neighbors of a pixel; the source is one pixel larger on every side. The table has
// 1021 entries, for four times the pixel and for the sum of the neighbors.
void sharpenTable8(const CPixBuffer& destination, const CPixBuffer& source, const int32_t* table);
// The pixel counts as much as so many neighbors.
void softenWeighted8(const CPixBuffer& destination, const CPixBuffer& source, int32_t centerWeight);

// Each whole block becomes its average; what remains at the right and at the bottom is left alone.
void mosaic8(const CPixBuffer& destination, const CPixBuffer& source, CPoint blockSize, Rounding rounding);

}
