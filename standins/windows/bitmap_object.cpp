/*
 * Keeps a bitmap as a surface of 32-bit pixels to draw on and, where the program's format differs,
 * also as packed bytes in that format. The packed bytes exist only for other depths or for rows
 * stored from the bottom up; otherwise the surface serves as both. unpack() carries the bytes to
 * the surface and pack() carries them back, so a caller unpacks before using the surface and packs
 * after drawing.
 */
#include "standins/windows/bitmap_object.h"

#include "standins/windows/bitmap.h"

#include <algorithm>
#include <cstring>

namespace {

constexpr uint32_t kColourBits = 0x00FFFFFF;

// The sum of squares over blue, green and red: 0x000010 and 0x000013 are 9 apart. The parts are
// signed before the subtraction, as either may be the larger.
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
class ColourFinder
{
public:
    // Holds a reference, so the colours must outlive the finder.
    explicit ColourFinder(const std::vector<uint32_t>& colours)
        : colours_(colours)
    {
    }

    uint8_t operator()(uint32_t pixel)
    {
        if ((pixel & kColourBits) != lastColour_) {
            lastColour_ = pixel & kColourBits;
            // Of equally near colours the first wins. The value is a byte, so a table can use at
            // most 256 entries.
            const auto nearest = std::ranges::min_element(
                colours_, {}, [&](uint32_t colour) { return distance(colour, lastColour_); });
            lastValue_ = static_cast<uint8_t>(nearest - colours_.begin());
        }
        return lastValue_;
    }

private:
    const std::vector<uint32_t>& colours_;
    // Has bits that a masked pixel cannot have, so the first pixel is always looked up.
    uint32_t lastColour_ = ~kColourBits;
    uint8_t lastValue_ = 0;
};

}

BitmapObject::BitmapObject(INT width, INT height)
    : BitmapObject(width, height, { 32, 4 })
{
}

BitmapObject::BitmapObject(INT width, INT height, PixelFormat format)
    : GdiObject(kKind)
    , format_(std::move(format))
    , surface_(std::make_shared<Surface>(width, height))
{
    // Zeros at first, and never resized afterwards, so the address from bits() stays valid.
    if (bitsPerPixel() != 32 || format_.isBottomUp)
        packed_.resize(std::size_t(rowBytes()) * height);
}

void* BitmapObject::bits() const
{
    return packed_.empty() ? static_cast<void*>(surface_->row(0)) : packed_.data();
}

INT BitmapObject::rowBytes() const
{
    // Whole bytes first, then whole steps of the alignment: 10 pixels of 1 bit take 2 bytes, or 4
    // when aligned to 4.
    const INT bytes = (surface_->width() * bitsPerPixel() + 7) / 8;
    return (bytes + format_.rowAlignment - 1) / format_.rowAlignment * format_.rowAlignment;
}

std::byte* BitmapObject::packedRow(INT y) const
{
    // From the bottom up, row 0 of 3 is the last one in memory, 3 - 1 - 0 = 2.
    return packed_.data() + std::size_t(format_.isBottomUp ? surface_->height() - 1 - y : y) * rowBytes();
}

void BitmapObject::unpack(const RECT& area, const std::vector<uint32_t>& colours) const
{
    if (packed_.empty())
        return;
    // Keeps the loops inside both buffers when the area reaches beyond the bitmap.
    const RECT part = intersection(area, surface_->bounds());
    for (INT y = part.top; y < part.bottom; ++y) {
        const std::byte* packed = packedRow(y);
        uint32_t* pixels = surface_->row(y);
        // With 1 bit the leftmost pixel is the highest bit: x = 10 is in byte 1, shifted by 7 - 2
        // = 5. Each value is an index into colours, which needs an entry for it.
        if (bitsPerPixel() == 32)
            std::memcpy(pixels + part.left, packed + part.left * 4, (part.right - part.left) * 4);
        else if (isMonochrome())
            for (INT x = part.left; x < part.right; ++x)
                pixels[x] = colours[std::to_integer<int>(packed[x / 8] >> (7 - x % 8)) & 1];
        else
            for (INT x = part.left; x < part.right; ++x)
                pixels[x] = colours[std::to_integer<uint8_t>(packed[x])];
    }
}

void BitmapObject::pack(const RECT& area) const
{
    if (packed_.empty())
        return;
    const RECT part = intersection(area, surface_->bounds());
    // One finder for the whole area, so that its last colour also serves the next row.
    ColourFinder valueOf(format_.colours);
    for (INT y = part.top; y < part.bottom; ++y) {
        std::byte* packed = packedRow(y);
        const uint32_t* pixels = surface_->row(y);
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
            const int shift = 7 - x % 8;
            // Clears the one bit before setting it, so the other seven pixels in the byte, which
            // may lie outside the area, stay as they are.
            packed[x / 8] = (packed[x / 8] & ~(std::byte { 1 } << shift)) | value << shift;
        }
    }
}

INT BitmapObject::describe(INT size, void* out) const
{
    constexpr INT kSize = sizeof(BITMAP);
    // Without a buffer the caller learns the size it needs; one that is too small gets nothing and
    // 0.
    if (!out)
        return kSize;
    if (size < kSize)
        return 0;
    const BITMAP description { 0, surface_->width(), surface_->height(), rowBytes(), 1,
        static_cast<WORD>(bitsPerPixel()), areBitsShown_ ? bits() : nullptr };
    std::memcpy(out, &description, kSize);
    return kSize;
}

std::unique_ptr<GdiObject> BitmapObject::copy() const
{
    auto copy = std::make_unique<BitmapObject>(surface_->width(), surface_->height(), format_);
    // Both forms are copied, since either may hold changes that have not reached the other. The
    // copy has its own memory, so drawing on one leaves the other alone.
    copy->packed_ = packed_;
    copy->surface_->copy(Region(surface_->bounds()), *surface_, {});
    return copy;
}
