/*
 * Combines 8-bit samples by a mask, by arithmetic or by a table of offsets. The mask kernels give
 * forEachSample a function that it calls once for each row and that returns another for the
 * columns; this one passes two samples or colors and the mask to a Mixer, which weighs them by
 * lookup. The other kernels go through forEachRow and need no weights. A result depends on the
 * inputs at its own place, read before it is written, so the destination can also be an input.
 */
#include "framework/pixmaps/kernels/blend_kernels.h"

#include "framework/pixmaps/sample_kernels.h"

namespace Zalmo {

namespace {

// Holds just a pointer, so the table has to stay alive while a kernel runs. The table is read as
// rows of 256 entries, one row for each weight and one entry for each sample.
class Mixer
{
public:
    explicit Mixer(const uint8_t* blendTable)
        : m_table(blendTable)
    {
    }

    // The ends of a mask, which are most of it, are exact.
    uint8_t operator()(uint8_t empty, uint8_t full, uint8_t mask) const
    {
        if (mask == 255)
            return full;
        if (mask == 0)
            return empty;
        // The two weights add up to 255. For mask 64, empty 100 and full 200 these are entry 191 *
        // 256 + 100 = 48996 and entry 64 * 256 + 200 = 16584. The sum is cut to a byte without
        // clamping, so the table has to keep it within 255.
        return static_cast<uint8_t>(m_table[(255 - mask) * 256 + empty] + m_table[mask * 256 + full]);
    }

private:
    const uint8_t* m_table;
};

// Calls `mix(plane, y)` for each row, which gives the function of a column that makes the sample.
template <class Rows> void forEachSample(const CPixBuffer& destination, int32_t planeCount, Rows rows)
{
    const int32_t width = destination.getWidth();
    for (int32_t plane = 0; plane < planeCount; ++plane)
        for (int32_t y = 0; y < destination.getHeight(); ++y) {
            uint8_t* const to = destination.getRow(plane, y);
            // Asked for once a row, so that row pointers are not looked up again for each sample.
            const auto sampleAt = rows(plane, y);
            for (int32_t x = 0; x < width; ++x)
                to[x] = sampleAt(x);
        }
}

uint8_t clampToByte(int32_t value)
{
    return static_cast<uint8_t>(std::clamp(value, 0, 255));
}

}

template <int32_t Planes>
void MaskBlend<Planes>::operator()(const CPixBuffer& destination, const CPixBuffer& first,
    const CPixBuffer& second, const CPixBuffer& mask, const uint8_t* blendTable) const
{
    const Mixer mix(blendTable);
    forEachSample(destination, Planes, [&](int32_t plane, int32_t y) {
        // Captures by value, because this function is used after the outer one has returned. The
        // mask row comes from plane 0 for all planes.
        return [=, a = first.getRow(plane, y), b = second.getRow(plane, y), m = mask.getRow(0, y)](
                   int32_t x) { return mix(a[x], b[x], m[x]); };
    });
}

template <int32_t Planes>
void MaskBlendColor<Planes>::operator()(const CPixBuffer& destination, const CPixBuffer& source,
    const CPixBuffer& mask, const uint8_t* color, const uint8_t* blendTable, MaskUse use) const
{
    const Mixer mix(blendTable);
    // XOR with 255 is the same as 255 - m, so 64 becomes 191, and XOR with 0 changes nothing. This
    // saves a test for each sample.
    const uint8_t inversion = use == MaskUse::Inverted ? 255 : 0;
    forEachSample(destination, Planes, [&](int32_t plane, int32_t y) {
        return [=, c = color[plane], s = source.getRow(plane, y), m = mask.getRow(0, y)](
                   int32_t x) { return mix(c, s[x], m[x] ^ inversion); };
    });
}

template <int32_t Planes>
void MaskTwoColors<Planes>::operator()(const CPixBuffer& destination, const CPixBuffer& mask,
    const uint8_t* fullColor, const uint8_t* emptyColor, const uint8_t* blendTable) const
{
    const Mixer mix(blendTable);
    forEachSample(destination, Planes, [&](int32_t plane, int32_t y) {
        // The mixer wants the empty side first, the reverse of this kernel's parameters. Swapping
        // the two would invert the mask.
        return [=, a = emptyColor[plane], b = fullColor[plane], m = mask.getRow(0, y)](
                   int32_t x) { return mix(a, b, m[x]); };
    });
}

// The bodies are in this file, so a plane count can be linked elsewhere only if it is listed here.
// The lists match the constants in the header.
template struct MaskBlend<1>;
template struct MaskBlend<2>;
template struct MaskBlend<3>;
template struct MaskBlend<4>;
template struct MaskBlendColor<1>;
template struct MaskBlendColor<2>;
template struct MaskBlendColor<3>;
template struct MaskBlendColor<4>;
template struct MaskTwoColors<1>;
template struct MaskTwoColors<2>;
template struct MaskTwoColors<3>;
template struct MaskTwoColors<4>;

template <Arithmetic Operation>
void PlaneArithmetic<Operation>::operator()(
    const CPixBuffer& destination, const CPixBuffer& left, const CPixBuffer& right) const
{
    forEachRow<uint8_t>(
        [](uint8_t* to, const uint8_t* a, const uint8_t* b, int32_t width) {
            // Both samples are widened to 32 bits, so sums up to 510 and differences down to -255
            // are exact before they are cut or clamped.
            std::transform(a, a + width, b, to, [](int32_t a, int32_t b) -> uint8_t {
                switch (Operation) {
                case Arithmetic::AddWrap:
                    // 200 + 100 = 300 becomes 44 here and 255 when clamped.
                    return static_cast<uint8_t>(a + b);
                case Arithmetic::AddClamp:
                    return static_cast<uint8_t>(std::min(a + b, 255));
                case Arithmetic::SubtractWrap:
                    // 10 - 20 = -10 becomes 246 here and 0 when clamped.
                    return static_cast<uint8_t>(a - b);
                case Arithmetic::SubtractClamp:
                    return static_cast<uint8_t>(std::max(a - b, 0));
                case Arithmetic::Average:
                    return static_cast<uint8_t>((a + b) / 2);
                }
                // Not reached by the five operations, which all return above.
                return 0;
            });
        },
        destination, left, right);
}

template struct PlaneArithmetic<Arithmetic::AddWrap>;
template struct PlaneArithmetic<Arithmetic::AddClamp>;
template struct PlaneArithmetic<Arithmetic::SubtractWrap>;
template struct PlaneArithmetic<Arithmetic::SubtractClamp>;
template struct PlaneArithmetic<Arithmetic::Average>;

void addTable8(
    const CPixBuffer& destination, const CPixBuffer& left, const CPixBuffer& right, const int32_t* table)
{
    forEachRow<uint8_t>(
        [table](uint8_t* to, const uint8_t* a, const uint8_t* b, int32_t width) {
            // The index is a byte, so it stays within 256 entries. Entries may be negative: 50
            // with an entry of -70 gives 0, and 200 with 80 gives 255.
            std::transform(
                a, a + width, b, to, [table](int32_t a, uint8_t b) { return clampToByte(a + table[b]); });
        },
        destination, left, right);
}

void addTable8(const CPixBuffer& destination, const CPixBuffer& right, const int32_t* table)
{
    addTable8(destination, destination, right, table);
}

}
