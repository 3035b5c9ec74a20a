/*
 * Computes destination samples from neighborhoods of source samples, plane by plane. Means, modes
 * and ranks share one sliding loop that keeps a running state and updates it with the column that
 * leaves and the column that enters. Smallest, largest and range first reduce the window's rows to
 * one value per column and then search those columns for each pixel. Sharpening and softening
 * share a loop over four neighbors, and the mosaic works on blocks that do not overlap. The size
 * of the source is not checked, so the caller must provide the margin that each kernel reads.
 */
#include "framework/pixmaps/kernels/window_kernels.h"

#include <array>
#include <numeric>

namespace Zalmo {

namespace {

// Calls `work(sample)` for one column of the window whose first pixel is at x and y.
template <class Sample, class Work>
void forEachInColumn(
    const CPixBuffer& source, int32_t plane, const PixelWindow& window, int32_t x, int32_t y, Work work)
{
    // A sheared window shifts each row by its own start: with height 3 and shear 1 the rows begin
    // at x + 2, x + 1 and x.
    for (int32_t row = 0; row < window.height; ++row)
        work(source.getRow<Sample>(plane, y + row)[x + window.getRowStart(row)]);
}

// Slides the window over each row of the destination: `begin` before its first pixel, `enter` and `leave` for
// the samples that come and go, `result` for each pixel.
template <class Sample, class Begin, class Enter, class Leave, class Result>
void slide(const CPixBuffer& destination, const CPixBuffer& source, const PixelWindow& window, Begin begin,
    Enter enter, Leave leave, Result result)
{
    // Must come first: the first pixel of each row is written without a look at the width, and a
    // mean divides by the window's area.
    if (destination.isEmpty() || window.isEmpty())
        return;
    for (int32_t plane = destination.getPlaneCount(); plane-- > 0;)
        for (int32_t y = 0; y < destination.getHeight(); ++y) {
            Sample* const to = destination.getRow<Sample>(plane, y);
            // The state starts anew on each row, so nothing is carried over from the end of the
            // row above.
            begin();
            // Only the first pixel of a row pays for the whole window; each later one costs two
            // columns.
            for (int32_t x = 0; x < window.width; ++x)
                forEachInColumn<Sample>(source, plane, window, x, y, enter);
            to[0] = result();
            for (int32_t x = 1; x < destination.getWidth(); ++x) {
                // With a width of 3, the step to x = 1 drops column 0 and takes in column 3.
                // Leaving comes first, so the state never holds more samples than the window has.
                forEachInColumn<Sample>(source, plane, window, x - 1, y, leave);
                forEachInColumn<Sample>(source, plane, window, x + window.width - 1, y, enter);
                to[x] = result();
            }
        }
}

template <class Sample, class Sum>
void boxMean(
    const CPixBuffer& destination, const CPixBuffer& source, const PixelWindow& window, Rounding rounding)
{
    // The sum type must hold the area times the largest sample, plus the half. For bytes in 32
    // bits that allows about 16.8 million samples.
    const Sum area = window.getArea();
    // Added before the division to round to nearest: for 9 samples with the sum 14, (14 + 4) / 9
    // is 2, while rounding down gives 1.
    const Sum half = rounding == Rounding::Nearest ? area / 2 : 0;
    Sum sum = 0;
    // The half goes in once at the start of a row and stays there, since afterwards only samples
    // are added and taken away.
    slide<Sample>(
        destination, source, window, [&] { sum = half; }, [&](Sample sample) { sum += sample; },
        [&](Sample sample) { sum -= sample; }, [&] { return static_cast<Sample>(sum / area); });
}

}

void boxMean8(
    const CPixBuffer& destination, const CPixBuffer& source, const PixelWindow& window, Rounding rounding)
{
    boxMean<uint8_t, uint32_t>(destination, source, window, rounding);
}

void boxMean32(
    const CPixBuffer& destination, const CPixBuffer& source, const PixelWindow& window, Rounding rounding)
{
    boxMean<uint32_t, uint64_t>(destination, source, window, rounding);
}

// The smallest and the largest come column by column, and then of the columns.

namespace {

using Choice = const uint8_t& (*)(const uint8_t&, const uint8_t&);

// Leaves in each column the chosen value of `height` rows from y on. It reads as many samples of
// each row as there are columns, and the first row is taken as it is, so the height must be at
// least 1.
template <Choice Choose>
void chooseInColumns(
    std::vector<uint8_t>& columns, const CPixBuffer& source, int32_t plane, int32_t y, int32_t height)
{
    const uint8_t* const first = source.getRow(plane, y);
    std::copy_n(first, columns.size(), columns.data());
    for (int32_t row = 1; row < height; ++row) {
        const uint8_t* const next = source.getRow(plane, y + row);
        for (std::size_t x = 0; x < columns.size(); ++x)
            columns[x] = Choose(columns[x], next[x]);
    }
}

// Searches `width` columns again for each pixel, so the work per pixel grows with the width plus
// the height of the window and not with their product. The width must be at least 1.
template <Choice Choose> uint8_t chosenOf(const uint8_t* columns, int32_t width)
{
    uint8_t chosen = columns[0];
    for (int32_t x = 1; x < width; ++x)
        chosen = Choose(chosen, columns[x]);
    return chosen;
}

// Calls `prepare(plane, y)` for each row and `result(x)` for its pixels.
template <class Prepare, class Result>
void forEachResult(const CPixBuffer& destination, Prepare prepare, Result result)
{
    for (int32_t plane = destination.getPlaneCount(); plane-- > 0;)
        for (int32_t y = 0; y < destination.getHeight(); ++y) {
            // Has to run before the row's results, which read the columns it fills.
            prepare(plane, y);
            uint8_t* const to = destination.getRow(plane, y);
            for (int32_t x = 0; x < destination.getWidth(); ++x)
                to[x] = result(x);
        }
}

// One column for each source column that a row touches: 10 pixels under a window of width 3 need
// 12, and the last pixel reads columns 9 to 11.
std::vector<uint8_t> columnsUnder(const CPixBuffer& destination, const PixelWindow& window)
{
    return std::vector<uint8_t>(static_cast<std::size_t>(destination.getWidth() + window.width - 1));
}

template <Choice Choose>
void chooseInWindows(const CPixBuffer& destination, const CPixBuffer& source, const PixelWindow& window)
{
    // A window without rows would still read one row, and one without columns would still read one
    // column.
    if (window.isEmpty())
        return;
    std::vector<uint8_t> columns = columnsUnder(destination, window);
    forEachResult(
        destination,
        [&](int32_t plane, int32_t y) { chooseInColumns<Choose>(columns, source, plane, y, window.height); },
        [&](int32_t x) { return chosenOf<Choose>(columns.data() + x, window.width); });
}

}

void localMin8(const CPixBuffer& destination, const CPixBuffer& source, const PixelWindow& window)
{
    chooseInWindows<std::min<uint8_t>>(destination, source, window);
}

void localMax8(const CPixBuffer& destination, const CPixBuffer& source, const PixelWindow& window)
{
    chooseInWindows<std::max<uint8_t>>(destination, source, window);
}

void localRange8(const CPixBuffer& destination, const CPixBuffer& source, const PixelWindow& window)
{
    if (window.isEmpty())
        return;
    std::vector<uint8_t> smallest = columnsUnder(destination, window);
    // Copied only for its size; both are filled anew for each row.
    std::vector<uint8_t> largest = smallest;
    forEachResult(
        destination,
        [&](int32_t plane, int32_t y) {
            chooseInColumns<std::min<uint8_t>>(smallest, source, plane, y, window.height);
            chooseInColumns<std::max<uint8_t>>(largest, source, plane, y, window.height);
        },
        [&](int32_t x) {
            // The largest is never below the smallest of the same window, so the difference fits a
            // byte.
            return static_cast<uint8_t>(chosenOf<std::max<uint8_t>>(largest.data() + x, window.width)
                - chosenOf<std::min<uint8_t>>(smallest.data() + x, window.width));
        });
}

// How often each value occurs.

void localMode8(const CPixBuffer& destination, const CPixBuffer& source, const PixelWindow& window)
{
    std::array<uint32_t, 256> counts {};
    // The search goes through all 256 counters for each pixel and returns the first of equal
    // maxima: if 10 and 40 both occur three times, the result is 10.
    slide<uint8_t>(
        destination, source, window, [&] { counts.fill(0); }, [&](uint8_t sample) { ++counts[sample]; },
        [&](uint8_t sample) { --counts[sample]; },
        [&] { return static_cast<uint8_t>(std::ranges::max_element(counts) - counts.begin()); });
}

namespace {

// Finds the sample of a given rank from a histogram of the window. Samples index the counters
// directly, so each must be below `bins`.
template <class Sample>
void localRank(const CPixBuffer& destination, const CPixBuffer& source, uint32_t* counts, uint32_t bins,
    const PixelWindow& window, uint32_t rank)
{
    // Both loops below rely on this range. A rank of at most the area is reached before the
    // counters run out, and a rank of at least 1 stops the way down at value 0, where nothing lies
    // below.
    rank = std::max(std::min(rank, window.getArea()), 1u);
    // The value of the last pixel, and how many samples of the window are not above it: the next value is
    // near.
    Sample value = 0;
    uint32_t upToValue = 0;
    slide<Sample>(
        destination, source, window,
        [&] {
            // An empty histogram with value 0 and no samples up to it is a consistent start for
            // the counting that follows.
            std::fill_n(counts, bins, 0);
            value = 0;
            upToValue = 0;
        },
        [&](Sample sample) {
            ++counts[sample];
            // Samples above the value leave the number unchanged, so it stays right without a new
            // count.
            upToValue += sample <= value;
        },
        [&](Sample sample) {
            --counts[sample];
            upToValue -= sample <= value;
        },
        [&] {
            // For the samples 2, 5, 5, 9 and rank 2, the value climbs from 0 to 2 with one sample
            // and to 5 with three, and stops there.
            while (upToValue < rank)
                upToValue += counts[++value];
            // Steps down while the samples below the value already suffice. If 9 then gives way to
            // 3, four samples are up to 5; without the two fives 2 remain, which is enough, so the
            // value goes to 4 and on to 3. There only one would remain, and 3 is the result.
            while (upToValue - counts[value] >= rank)
                upToValue -= counts[value--];
            return value;
        });
}

}

void localRank8(
    const CPixBuffer& destination, const CPixBuffer& source, const PixelWindow& window, uint32_t rank)
{
    std::array<uint32_t, 256> counts {};
    localRank<uint8_t>(destination, source, counts.data(), 256, window, rank);
}

// The histogram is working memory: it is cleared at the start of each row, so its former contents
// do not matter.
void localRank32(const CPixBuffer& destination, const CPixBuffer& source, uint32_t* histogram, uint32_t bins,
    const PixelWindow& window, uint32_t rank)
{
    localRank<uint32_t>(destination, source, histogram, bins, window, rank);
}

// Four neighbors.

namespace {

template <class Result>
void withNeighbors(const CPixBuffer& destination, const CPixBuffer& source, Result result)
{
    for (int32_t plane = destination.getPlaneCount(); plane-- > 0;)
        for (int32_t y = 0; y < destination.getHeight(); ++y) {
            uint8_t* const to = destination.getRow(plane, y);
            // Row y of the source lies above the pixel and y + 1 holds it, because of the margin.
            // Skipping one column keeps center[x - 1] inside the row at x = 0.
            const uint8_t* const above = source.getRow(plane, y) + 1;
            const uint8_t* const center = source.getRow(plane, y + 1) + 1;
            const uint8_t* const below = source.getRow(plane, y + 2) + 1;
            for (int32_t x = 0; x < destination.getWidth(); ++x)
                to[x] = result(int32_t { center[x] }, center[x - 1] + center[x + 1] + above[x] + below[x]);
        }
}

}

void sharpenTable8(const CPixBuffer& destination, const CPixBuffer& source, const int32_t* table)
{
    withNeighbors(destination, source, [table](int32_t center, int32_t neighbors) {
        // Four neighbors add up to at most 1020, the last index of the table. If the table held a
        // quarter of each index, a center of 100 with neighbors of 360 would give 100 + 100 - 90 =
        // 110. The clamp is needed because the difference can leave the range of a byte.
        return static_cast<uint8_t>(std::clamp(center + table[4 * center] - table[neighbors], 0, 255));
    });
}

void softenWeighted8(const CPixBuffer& destination, const CPixBuffer& source, int32_t centerWeight)
{
    // This weight would make the divisor 0.
    if (centerWeight == -4)
        return;
    withNeighbors(destination, source, [centerWeight](int32_t center, int32_t neighbors) {
        // With weight 4, a center of 100 and neighbors of 360 give (400 + 360) / 8 = 95. From
        // weight 0 up this is a true average and needs no clamp.
        return static_cast<uint8_t>((centerWeight * center + neighbors) / (centerWeight + 4));
    });
}

void mosaic8(const CPixBuffer& destination, const CPixBuffer& source, CPoint blockSize, Rounding rounding)
{
    if (blockSize.x < 1 || blockSize.y < 1)
        return;
    const uint32_t area = static_cast<uint32_t>(blockSize.x) * static_cast<uint32_t>(blockSize.y);
    const uint32_t half = rounding == Rounding::Nearest ? area / 2 : 0;
    // Only blocks that fit are visited: with a width of 10 and blocks of 4 they begin at 0 and 4,
    // and columns 8 and 9 are not written.
    for (int32_t plane = destination.getPlaneCount(); plane-- > 0;)
        for (int32_t top = 0; top + blockSize.y <= destination.getHeight(); top += blockSize.y)
            for (int32_t left = 0; left + blockSize.x <= destination.getWidth(); left += blockSize.x) {
                uint32_t sum = half;
                for (int32_t y = top; y < top + blockSize.y; ++y) {
                    const uint8_t* const row = source.getRow(plane, y) + left;
                    sum = std::accumulate(row, row + blockSize.x, sum);
                }
                // Writing starts after the whole block has been summed, so source and destination
                // may be the same pixels.
                for (int32_t y = top; y < top + blockSize.y; ++y)
                    std::fill_n(
                        destination.getRow(plane, y) + left, blockSize.x, static_cast<uint8_t>(sum / area));
            }
}

}
