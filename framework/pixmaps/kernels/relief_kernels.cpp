/*
 * Lights an image as a relief: the sums of three neighbors on one side and of the three opposite
 * ones go through a table, and the difference is added to a base. The base is the relief's own
 * sample, another image or a plain color. A Light is built once for a relief and direction and
 * then called with pointers into that relief. The relief needs a margin of one pixel all round, so
 * it is two wider and two higher than the destination.
 */
#include "framework/pixmaps/kernels/relief_kernels.h"

namespace Zalmo {

namespace {

struct Side
{
    CPoint neighbors[3];
};

// The side that is added; the opposite one is taken away.
constexpr Side kSides[] = {
    { { { 1, -1 }, { 1, 0 }, { 1, 1 } } },
    { { { -1, 1 }, { 0, 1 }, { 1, 1 } } },
    { { { -1, -1 }, { -1, 0 }, { -1, 1 } } },
    { { { -1, -1 }, { 0, -1 }, { 1, -1 } } },
    { { { 1, 0 }, { 0, 1 }, { 1, 1 } } },
    { { { -1, 0 }, { 0, 1 }, { -1, 1 } } },
    { { { -1, 0 }, { 0, -1 }, { -1, -1 } } },
    { { { 1, 0 }, { 0, -1 }, { 1, -1 } } },
};
// Stands in for directions outside the table.
constexpr uint32_t kUpLeft = 6;

// The light on a pixel of one relief, from a pointer to its place there.
class Light
{
public:
    Light(const CPixBuffer& relief, const int32_t* table, uint32_t direction)
        : m_table(table)
    {
        const Side& side = kSides[direction < std::size(kSides) ? direction : kUpLeft];
        // Turns a neighbor into a distance in bytes: with rows of 100 bytes, { 1, -1 } becomes
        // -99. The opposite neighbor is then the same distance negated. The offsets hold for just
        // those views that have this row length.
        for (std::size_t i = 0; i < std::size(m_offsets); ++i)
            m_offsets[i] = ptrdiff_t { relief.getRowBytes() } * side.neighbors[i].y + side.neighbors[i].x;
    }

    int32_t operator()(const uint8_t* center) const
    {
        // Each sum runs from 0 to 765, and the table has to cover that range. On a flat area both
        // are equal and the light is 0.
        int32_t added = 0, taken = 0;
        for (const ptrdiff_t offset : m_offsets) {
            added += center[offset];
            taken += center[-offset];
        }
        return m_table[added] - m_table[taken];
    }

private:
    const int32_t* m_table;
    ptrdiff_t m_offsets[3];
};

uint8_t lit(int32_t base, int32_t light)
{
    // Added in 64 bits, since the light comes from table entries of any size and could overflow
    // 32.
    return static_cast<uint8_t>(std::clamp(int64_t { base } + light, int64_t { 0 }, int64_t { 255 }));
}

const uint8_t* rowInside(const CPixBuffer& relief, int32_t plane, int32_t y)
{
    // Skips the margin, so that x = 0, y = 0 of the destination is row 1, column 1 of the relief.
    return relief.getRow(plane, y + 1) + 1;
}

// `baseAt(plane, y, x)` gives what is lit.
template <int32_t Planes, class Base>
void embossOnto(const CPixBuffer& destination, const CPixBuffer& relief, const Light& light, Base baseAt)
{
    for (int32_t y = 0; y < destination.getHeight(); ++y) {
        const uint8_t* const center = rowInside(relief, 0, y);
        for (int32_t x = 0; x < destination.getWidth(); ++x) {
            // Computed once from plane 0 and added to all planes, so the relief needs just one
            // plane.
            const int32_t amount = light(center + x);
            for (int32_t plane = 0; plane < Planes; ++plane)
                destination.getRow(plane, y)[x] = lit(baseAt(plane, y, x), amount);
        }
    }
}

}

void embossDirectional8(
    const CPixBuffer& destination, const CPixBuffer& source, const int32_t* table, uint32_t direction)
{
    const Light light(source, table, direction);
    // Here each plane is lit by its own relief. A result at x, y reads columns x to x + 2 and rows
    // y to y + 2 of the source, so with rising rows and columns a destination that starts at the
    // source's first pixel overwrites nothing still needed.
    for (int32_t plane = destination.getPlaneCount(); plane-- > 0;)
        for (int32_t y = 0; y < destination.getHeight(); ++y) {
            uint8_t* const to = destination.getRow(plane, y);
            const uint8_t* const center = rowInside(source, plane, y);
            for (int32_t x = 0; x < destination.getWidth(); ++x)
                to[x] = lit(center[x], light(center + x));
        }
}

template <int32_t Planes>
void EmbossOnto<Planes>::operator()(const CPixBuffer& destination, const CPixBuffer& base,
    const CPixBuffer& relief, const int32_t* table, uint32_t direction) const
{
    // The base has no margin and is read at the destination's own coordinates, just before that
    // sample is written.
    embossOnto<Planes>(destination, relief, Light(relief, table, direction),
        [&](int32_t plane, int32_t y, int32_t x) { return base.getRow(plane, y)[x]; });
}

template <int32_t Planes>
void EmbossOntoColor<Planes>::operator()(const CPixBuffer& destination, const CPixBuffer& relief,
    const uint8_t* color, const int32_t* table, uint32_t direction) const
{
    // The row and column play no part here, as the base is the same everywhere.
    embossOnto<Planes>(destination, relief, Light(relief, table, direction),
        [&](int32_t plane, int32_t, int32_t) { return color[plane]; });
}

// These are the plane counts that can be linked from other files.
template struct EmbossOnto<1>;
template struct EmbossOnto<3>;
template struct EmbossOntoColor<1>;
template struct EmbossOntoColor<3>;

}
