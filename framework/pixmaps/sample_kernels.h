#pragma once

#include "framework/pixmaps/pix_buffer.h"
#include <cstring>

namespace Zalmo {

// The elementary kernels. A kernel is a loop over views: the first one is written and gives the size, and is
// as large as the others. Sample is an unsigned type as wide as the pixmap's depth.

// Calls `work` with a sample of the type for that depth; other depths have no kernels.
template <class Work> void withSampleType(int32_t depth, Work work)
{
    switch (depth) {
    case 8:
        return work(uint8_t {});
    case 16:
        return work(uint16_t {});
    case 32:
        return work(uint32_t {});
    }
}

// Calls `work(row, rows of the others..., width)` for each row of the planes that all views have.
template <class Sample, class Work, class... Views>
void forEachRow(Work work, const CPixBuffer& view, const Views&... others)
{
    const int32_t planeCount = std::min({ view.getPlaneCount(), others.getPlaneCount()... });
    for (int32_t plane = 0; plane < planeCount; ++plane)
        for (int32_t y = 0; y < view.getHeight(); ++y)
            work(view.getRow<Sample>(plane, y), others.template getRow<Sample>(plane, y)..., view.getWidth());
}

// Source and destination may overlap when the destination lies behind.
template <class Sample> void copyBackward(const Sample* source, Sample* destination, std::size_t count)
{
    std::copy_backward(source, source + count, destination + count);
}

template <class Sample> void copyRows(const CPixBuffer& destination, const CPixBuffer& source)
{
    forEachRow<Sample>(
        [](Sample* to, const Sample* from, int32_t width) { std::memmove(to, from, width * sizeof(Sample)); },
        destination, source);
}

// One value for each plane of the view; null stands for zeros.
template <class Sample> void fillBuffer(const CPixBuffer& view, const uint32_t* values)
{
    for (int32_t plane = 0; plane < view.getPlaneCount(); ++plane)
        for (int32_t y = 0; y < view.getHeight(); ++y)
            std::fill_n(view.getRow<Sample>(plane, y), view.getWidth(),
                static_cast<Sample>(values ? values[plane] : 0));
}

template <class Sample> void invertBuffer(const CPixBuffer& destination, const CPixBuffer& source)
{
    forEachRow<Sample>(
        [](Sample* to, const Sample* from, int32_t width) {
            std::transform(from, from + width, to, [](Sample value) { return static_cast<Sample>(~value); });
        },
        destination, source);
}
template <class Sample> void invertBuffer(const CPixBuffer& view)
{
    invertBuffer<Sample>(view, view);
}

template <class Sample> void swapBuffers(const CPixBuffer& left, const CPixBuffer& right)
{
    forEachRow<Sample>(
        [](Sample* a, Sample* b, int32_t width) { std::swap_ranges(a, a + width, b); }, left, right);
}

// A table has 256 entries.
void applyTable8(const CPixBuffer& destination, const CPixBuffer& source, const uint8_t* table);
void applyTable8(const CPixBuffer& view, const uint8_t* table);
// The table is one of several that lie one after the other, such as those of CBlendTable.
void applyTableRow8(const CPixBuffer& view, const uint8_t* tables, uint8_t row);

// These fill what the view covers around the inner rectangle, which has a pixel at least: with one value for
// each plane, or with the nearest pixel inside.

template <class Sample> void fillMargins(const CPixBuffer& view, const CRect& inner, const uint32_t* values)
{
    const CRect& outer = view.getRect();
    const auto fill = [&](const CRect& margin) {
        if (isEmptyRect(margin))
            return;
        CPixBuffer part = view;
        part.moveTo(margin);
        fillBuffer<Sample>(part, values);
    };
    fill({ outer.left, outer.top, outer.right, inner.top });
    fill({ outer.left, inner.top, inner.left, inner.bottom });
    fill({ inner.right, inner.top, outer.right, inner.bottom });
    fill({ outer.left, inner.bottom, outer.right, outer.bottom });
}

template <class Sample> void extendEdges(const CPixBuffer& view, const CRect& inner)
{
    const CRect& outer = view.getRect();
    const int32_t left = inner.left - outer.left;
    const int32_t right = inner.right - outer.left;
    for (int32_t plane = 0; plane < view.getPlaneCount(); ++plane)
        for (int32_t y = outer.top; y < outer.bottom; ++y) {
            Sample* row = view.getRow<Sample>(plane, y - outer.top);
            const int32_t nearest = std::clamp(y, inner.top, inner.bottom - 1);
            if (nearest != y)
                std::copy_n(view.getRow<Sample>(plane, nearest - outer.top) + left, right - left, row + left);
            std::fill(row, row + left, row[left]);
            std::fill(row + right, row + view.getWidth(), row[right - 1]);
        }
}

}
