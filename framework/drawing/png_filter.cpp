/*
 * Turns filtered PNG rows back into their bytes, in place. unfilterPNGRow picks the unfilter made
 * for the size of a pixel, which picks the prediction by filter type. Where the left neighbour
 * counts, addPrediction goes from left to right and adds to each byte what its finished neighbours
 * predict.
 */
#include "framework/drawing/png_filter.h"
#include <algorithm>
#include <cstdlib>
#include <functional>

namespace Zalmo {

namespace {

enum FilterType : uint8_t { Sub = 1, Up = 2, Average = 3, Paeth = 4 };

// The estimate is left + above - aboveLeft, and the neighbour nearest to it wins; ties go to left,
// then to above. Left 10, above 20 and aboveLeft 12 give 18, so 20 wins with a distance of 2
// against 8 and 6.
int predict(int left, int above, int aboveLeft)
{
    const int toLeft = std::abs(above - aboveLeft);
    const int toAbove = std::abs(left - aboveLeft);
    const int toAboveLeft = std::abs(left + above - 2 * aboveLeft);
    if (toLeft <= toAbove && toLeft <= toAboveLeft)
        return left;
    return toAbove <= toAboveLeft ? above : aboveLeft;
}

// The size of a pixel is known to the compiler, which so keeps the last pixel in registers.
template <uint32_t pixelBytes, class Predict>
void addPrediction(uint8_t* row, const uint8_t* above, std::size_t size, Predict predict)
{
    // Nothing stands before the first pixel, so its neighbours there count as 0.
    int left[pixelBytes] = {};
    int aboveLeft[pixelBytes] = {};
    for (std::size_t i = 0; i + pixelBytes <= size; i += pixelBytes)
        for (uint32_t byte = 0; byte < pixelBytes; ++byte) {
            const int up = above[i + byte];
            // Sums wrap at 256: 250 + 10 gives 4. The finished byte is kept, since the next pixel
            // is predicted from it.
            left[byte] = (row[i + byte] + predict(left[byte], up, aboveLeft[byte])) & 255;
            aboveLeft[byte] = up;
            row[i + byte] = static_cast<uint8_t>(left[byte]);
        }
}

template <uint32_t pixelBytes>
void unfilter(uint8_t filterType, uint8_t* row, const uint8_t* above, std::size_t size)
{
    switch (filterType) {
    case Sub:
        return addPrediction<pixelBytes>(row, above, size, [](int left, int, int) { return left; });
    case Up:
        std::transform(row, row + size, above, row, std::plus<uint8_t>());
        return;
    case Average:
        return addPrediction<pixelBytes>(
            row, above, size, [](int left, int up, int) { return (left + up) >> 1; });
    case Paeth:
        return addPrediction<pixelBytes>(row, above, size, predict);
    default:
        return;
    }
}

}

void unfilterPNGRow(
    uint8_t filterType, uint8_t* row, const uint8_t* above, std::size_t size, uint32_t pixelBytes)
{
    // There are no pixels of 5 or 7 bytes.
    constexpr decltype(&unfilter<1>) kUnfilter[] = { unfilter<1>, unfilter<2>, unfilter<3>, unfilter<4>,
        nullptr, unfilter<6>, nullptr, unfilter<8> };
    // The size must be 1 to 4, 6 or 8. An unknown colour type would give 0, but decode returns
    // before it gets here.
    kUnfilter[pixelBytes - 1](filterType, row, above, size);
}

}
