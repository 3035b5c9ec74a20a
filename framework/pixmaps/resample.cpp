/*
 * Scales the planes that both views have, first along x and then along y, with weights made
 * beforehand for each destination column and row. Both passes use scaleRows, which makes a row
 * from an average of several, a blend of two or a plain copy. For x a plane is transposed before
 * and after, so that its columns are rows meanwhile. The second pass reads what the first one
 * wrote, which is as wide as the destination and still as high as the source.
 */
#include "framework/pixmaps/resample.h"
#include <array>
#include <cstring>
#include <type_traits>

namespace Zalmo {

namespace {

using Mode = ResampleAxis::Mode;

// The stride counts samples, not bytes, so that views and work buffers are walked in the same way.
template <class Sample> struct Rows
{
    Sample* first;
    ptrdiff_t stride;

    Sample* operator[](int32_t row) const { return first + stride * row; }
};

template <class Sample> Rows<Sample> rowsOf(const CPixBuffer& view, int32_t plane)
{
    // The divisor is made signed, as a negative row length divided by an unsigned size would
    // become a huge number. The row length has to be a multiple of the sample size.
    return { view.getRow<Sample>(plane, 0), view.getRowBytes() / ptrdiff_t { sizeof(Sample) } };
}

// Rows become columns; width and height are those of the source.
template <class Sample>
void transpose(const Rows<Sample>& to, const Rows<Sample>& from, int32_t width, int32_t height)
{
    // So many rows stay in the cache while their columns are written.
    constexpr int32_t kBlock = 8;
    for (int32_t top = 0; top < height; top += kBlock)
        for (int32_t x = 0; x < width; ++x)
            for (int32_t y = top; y < std::min(top + kBlock, height); ++y)
                to[x][y] = from[y][x];
}

// Halves go up.
template <class Sample> Sample toSample(double value)
{
    // Integer samples are not negative, so cutting off after adding a half rounds to the nearest:
    // 2.5 gives 3. There is no clamp, since the weights add up to about 1.
    if constexpr (std::is_floating_point_v<Sample>)
        return static_cast<Sample>(value);
    else
        return static_cast<Sample>(static_cast<int32_t>(value + 0.5));
}

template <class Real, class Sample>
void blendRow(Sample* __restrict to, const Sample* __restrict first, const Sample* __restrict last,
    const ResampleWeight& weight, int32_t width)
{
    const Real firstWeight = weight.firstWeight;
    const Real lastWeight = weight.lastWeight;
    for (int32_t x = 0; x < width; ++x)
        to[x] = toSample<Sample>(first[x] * firstWeight + last[x] * lastWeight);
}

// The same for 8 bits, without numbers of more than 16: the weights are fractions of four digits of 8 bits,
// and multiplied digit by digit from the last one. That of the first weight is always 0.
template <>
void blendRow<double>(uint8_t* __restrict to, const uint8_t* __restrict first, const uint8_t* __restrict last,
    const ResampleWeight& weight, int32_t width)
{
    // The fraction has to be below 1, because 1 would give 2^32, which 32 bits cannot hold;
    // scaleRows copies the row in that case. 0.75 gives the digits 192, 0, 0, 0.
    const auto digits = [](double fraction) {
        const uint32_t all = static_cast<uint32_t>(fraction * 0x1p32);
        return std::array<uint16_t, 4> { static_cast<uint8_t>(all >> 24), static_cast<uint8_t>(all >> 16),
            static_cast<uint8_t>(all >> 8), static_cast<uint8_t>(all) };
    };
    const auto a = digits(weight.firstWeight);
    const auto b = digits(weight.lastWeight);
    for (int32_t x = 0; x < width; ++x) {
        // The upper 8 bits of each sum are carried into the next digit. Digits of both weights at
        // the same place add up to 256 at most, so no sum leaves 16 bits. The 128 rounds the
        // result. Samples 100 and 200 with weights 0.75 and 0.25 give 100 * 192 + 200 * 64 + 128 =
        // 32128, and its upper byte is 125.
        uint16_t sum = last[x] * b[3];
        sum = first[x] * a[2] + last[x] * b[2] + (sum >> 8);
        sum = first[x] * a[1] + last[x] * b[1] + (sum >> 8);
        sum = first[x] * a[0] + last[x] * b[0] + (sum >> 8) + 128;
        to[x] = static_cast<uint8_t>(sum >> 8);
    }
}

template <class Sample> void addRow(double* __restrict sums, const Sample* __restrict row, int32_t width)
{
    for (int32_t x = 0; x < width; ++x)
        sums[x] += row[x];
}

template <class Real, class Sample>
void averageRows(Sample* __restrict to, const Rows<Sample>& from, const ResampleWeight& weight, float scale,
    std::vector<double>& between)
{
    const int32_t width = static_cast<int32_t>(between.size());
    const int32_t lastRow = weight.last - weight.first;
    std::ranges::fill(between, 0);
    for (int32_t row = 1; row < lastRow; ++row)
        addRow(between.data(), from[row], width);

    const Sample* __restrict first = from[0];
    const Sample* __restrict last = from[lastRow];
    const double* __restrict whole = between.data();
    const Real firstWeight = weight.firstWeight;
    // With a single source row, first and last are the same one, and a weight of 0 keeps it from
    // counting twice.
    const Real lastWeight = lastRow > 0 ? weight.lastWeight : 0;
    for (int32_t x = 0; x < width; ++x)
        to[x] = toSample<Sample>((first[x] * firstWeight + whole[x] + last[x] * lastWeight) * scale);
}

// Real is the precision of weighted samples.
template <class Real, class Sample>
void scaleRows(
    const Rows<Sample>& to, const Rows<Sample>& from, int32_t width, int32_t count, const ResampleAxis& axis)
{
    std::vector<double> between(width);
    for (int32_t i = 0; i < count; ++i) {
        const ResampleWeight& weight = axis.weights[i];
        // Weights count source rows along the whole axis, but the view begins at the first one
        // this piece needs. If that is row 40, a weight that begins with 43 reads row 3 of the
        // view.
        const Rows<Sample> source { from[weight.first - axis.weights[0].first], from.stride };
        if (axis.mode == Mode::Shrink)
            averageRows<Real>(to[i], source, weight, axis.scale, between);
        else if (weight.first < weight.last && weight.firstWeight < 1)
            blendRow<Real>(to[i], source[0], source[1], weight, width);
        else
            std::memcpy(to[i], source[0], width * sizeof(Sample));
    }
}

}

template <class Sample>
void resample(
    const CPixBuffer& destination, const CPixBuffer& source, const ResampleAxis& x, const ResampleAxis& y)
{
    // Floats are weighted in their own precision along x.
    using XReal = std::conditional_t<std::is_floating_point_v<Sample>, float, double>;
    const int32_t width = destination.getWidth();
    const int32_t height = destination.getHeight();
    const int32_t sourceWidth = source.getWidth();
    const int32_t sourceHeight = source.getHeight();
    const auto workRows = [](std::vector<Sample>& samples, int32_t rowLength, int32_t count) {
        samples.resize(static_cast<std::size_t>(rowLength) * count);
        return Rows<Sample> { samples.data(), rowLength };
    };
    // Three buffers, because each step reads one while it writes another. Their sizes are the same
    // for all planes, so they are allocated for the first plane and then reused.
    std::vector<Sample> columns, scaledColumns, scaledRows;

    const int32_t planeCount = std::min(destination.getPlaneCount(), source.getPlaneCount());
    for (int32_t plane = 0; plane < planeCount; ++plane) {
        const Rows<Sample> to = rowsOf<Sample>(destination, plane);
        Rows<Sample> from = rowsOf<Sample>(source, plane);
        if (x.mode != Mode::Keep) {
            // Columns are scaled as rows, since only samples in a row can be worked on together.
            const auto before = workRows(columns, sourceHeight, sourceWidth);
            const auto after = workRows(scaledColumns, sourceHeight, width);
            // A source 6 wide and 4 high that becomes 3 wide goes through 6 rows of 4 samples,
            // then 3 rows of 4, and ends as 4 rows of 3.
            transpose(before, from, sourceWidth, sourceHeight);
            scaleRows<XReal>(after, before, sourceHeight, width, x);
            from = workRows(scaledRows, width, sourceHeight);
            transpose(from, after, sourceHeight, width);
        }
        if (y.mode != Mode::Keep)
            scaleRows<double>(to, from, width, height, y);
        else
            for (int32_t row = 0; row < height; ++row)
                std::memcpy(to[row], from[row], width * sizeof(Sample));
    }
}

template void resample<uint8_t>(
    const CPixBuffer&, const CPixBuffer&, const ResampleAxis&, const ResampleAxis&);
template void resample<uint16_t>(
    const CPixBuffer&, const CPixBuffer&, const ResampleAxis&, const ResampleAxis&);
template void resample<float>(const CPixBuffer&, const CPixBuffer&, const ResampleAxis&, const ResampleAxis&);

}
