/*
 * Keeps the pixels of a bitmap on a surface of 32 bits and, when the program's layout differs from
 * that, in a packed buffer too. Work on a packed bitmap goes through the surface: `unpack` fills
 * an area of it from the packed rows, and `pack` writes the area back, with the nearest table
 * entry for each pixel of fewer than 32 bits. An empty buffer means that the surface is itself the
 * program's memory, and then both do nothing.
 */
#include "standins/windows/drawing/bitmap_object.h"

#include "standins/windows/bitmap.h"
#include <algorithm>
#include <cstring>

namespace {

constexpr uint32_t kColorBits = 0x00FFFFFF;

// The sum of the squared differences of the three channels, without the top byte: 0x102030 and
// 0x102233 are 2 * 2 + 3 * 3 = 13 apart.
uint32_t distance(uint32_t first, uint32_t second)
{
    uint32_t sum = 0;
    for (const int shift : { 0, 8, 16 }) {
        const INT step = static_cast<INT>(first >> shift & 0xFF) - static_cast<INT>(second >> shift & 0xFF);
        sum += step * step;
    }
    return sum;
}

// Finds the values for colours. Neighbours mostly have the same.
class ColorFinder
{
public:
    explicit ColorFinder(const std::vector<uint32_t>& colors)
        : m_colors(colors)
    {
    }

    uint8_t operator()(uint32_t pixel)
    {
        if ((pixel & kColorBits) != m_lastColor) {
            m_lastColor = pixel & kColorBits;
            // The first of equally near colours wins. Its index is the value, so the table may
            // have no more than 256 entries and must not be empty.
            const auto nearest = std::ranges::min_element(
                m_colors, {}, [&](uint32_t color) { return distance(color, m_lastColor); });
            m_lastValue = static_cast<uint8_t>(nearest - m_colors.begin());
        }
        return m_lastValue;
    }

private:
    // Only a reference: the table has to outlive the finder.
    const std::vector<uint32_t>& m_colors;
    // A masked pixel cannot have this value, so the first one is certain to be looked up.
    uint32_t m_lastColor = ~kColorBits;
    uint8_t m_lastValue = 0;
};

}

BitmapObject::BitmapObject(INT width, INT height)
    : BitmapObject(width, height, { 32, 4 })
{
}

BitmapObject::BitmapObject(INT width, INT height, PixelFormat format)
    : GdiObject(kKind)
    , m_format(std::move(format))
    , m_surface(std::make_shared<Surface>(width, height))
{
    if (bitsPerPixel() != 32 || m_format.isBottomUp)
        m_packed.resize(static_cast<std::size_t>(rowBytes()) * height);
}

void* BitmapObject::bits() const
{
    return m_packed.empty() ? static_cast<void*>(m_surface->row(0)) : m_packed.data();
}

INT BitmapObject::rowBytes() const
{
    const INT bytes = (m_surface->width() * bitsPerPixel() + 7) / 8;
    // Whole bytes first, then up to the alignment: 10 monochrome pixels take (10 + 7) / 8 = 2
    // bytes, which become 4 when rows start at multiples of 4.
    return (bytes + m_format.rowAlignment - 1) / m_format.rowAlignment * m_format.rowAlignment;
}

std::byte* BitmapObject::packedRow(INT y) const
{
    // With the bottom row first in memory, row 0 of a bitmap 3 high is the packed row 2.
    return m_packed.data()
        + static_cast<std::size_t>(m_format.isBottomUp ? m_surface->height() - 1 - y : y) * rowBytes();
}

// The packed values index `colors` directly, so it needs 2 entries for a monochrome bitmap and 256
// for one of 8 bits. With 32 bits it is not used.
void BitmapObject::unpack(const RECT& area, const std::vector<uint32_t>& colors) const
{
    if (m_packed.empty())
        return;
    const RECT part = intersection(area, m_surface->bounds());
    for (INT y = part.top; y < part.bottom; ++y) {
        const std::byte* packed = packedRow(y);
        uint32_t* pixels = m_surface->row(y);
        if (bitsPerPixel() == 32)
            std::memcpy(pixels + part.left, packed + part.left * 4, (part.right - part.left) * 4);
        else if (isMonochrome())
            for (INT x = part.left; x < part.right; ++x)
                pixels[x] = colors[std::to_integer<int>(packed[x / 8] >> (7 - x % 8)) & 1];
        else
            for (INT x = part.left; x < part.right; ++x)
                pixels[x] = colors[std::to_integer<uint8_t>(packed[x])];
    }
}

void BitmapObject::pack(const RECT& area) const
{
    if (m_packed.empty())
        return;
    const RECT part = intersection(area, m_surface->bounds());
    // The table may be empty for 32 bits, as the finder is not asked then.
    ColorFinder valueOf(m_format.colors);
    for (INT y = part.top; y < part.bottom; ++y) {
        std::byte* packed = packedRow(y);
        const uint32_t* pixels = m_surface->row(y);
        if (bitsPerPixel() == 32) {
            std::memcpy(packed + part.left * 4, pixels + part.left, (part.right - part.left) * 4);
            continue;
        }
        for (INT x = part.left; x < part.right; ++x) {
            const std::byte value { valueOf(pixels[x]) };
            if (!isMonochrome()) {
                packed[x] = value;
                continue;
            }
            // The leftmost pixel is the highest bit: x = 10 is in byte 1, shifted by 7 - 2 = 5.
            // The other bits stay as they are, since they may belong to pixels outside the area.
            const int shift = 7 - x % 8;
            packed[x / 8] = (packed[x / 8] & ~(std::byte { 1 } << shift)) | value << shift;
        }
    }
}

INT BitmapObject::describe(INT size, void* out) const
{
    constexpr INT kSize = sizeof(BITMAP);
    if (!out)
        return kSize;
    if (size < kSize)
        return 0;
    // The address of the pixels is given only after `showBits`.
    const BITMAP description { 0, m_surface->width(), m_surface->height(), rowBytes(), 1,
        static_cast<WORD>(bitsPerPixel()), m_areBitsShown ? bits() : nullptr };
    std::memcpy(out, &description, kSize);
    return kSize;
}

std::unique_ptr<GdiObject> BitmapObject::copy() const
{
    // The copy starts with its bits not shown, whatever this one has.
    auto copy = std::make_unique<BitmapObject>(m_surface->width(), m_surface->height(), m_format);
    copy->m_packed = m_packed;
    copy->m_surface->copy(Region(m_surface->bounds()), *m_surface, {});
    return copy;
}
