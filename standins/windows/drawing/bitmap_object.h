#pragma once

#include "standins/windows/drawing/gdi_object.h"
#include "standins/windows/drawing/surface.h"
#include <vector>

// How the pixels of a bitmap lie in memory when that is not the way of a surface.
struct PixelFormat
{
    INT bitsPerPixel;
    // Every row starts at a multiple of so many bytes.
    INT rowAlignment;
    bool isBottomUp = false;
    // What the values below 256 stand for, as pixels.
    std::vector<uint32_t> colors = {};

    static PixelFormat monochrome() { return { 1, 2, false, { 0xFF000000, 0xFFFFFFFF } }; }
};

// A bitmap. One of 32 bits from the top is a surface and nothing else. Any other keeps its pixels packed, and
// its surface is a place to work on a part of them: `unpack` it first, and `pack` what has changed.
class BitmapObject : public GdiObject
{
public:
    static constexpr GdiKind kKind = GdiKind::Bitmap;

    BitmapObject(INT width, INT height);
    BitmapObject(INT width, INT height, PixelFormat format);

    const std::shared_ptr<Surface>& surface() const { return m_surface; }
    const PixelFormat& format() const { return m_format; }
    INT bitsPerPixel() const { return m_format.bitsPerPixel; }
    bool isMonochrome() const { return bitsPerPixel() == 1; }
    // Where the program finds the pixels, and how long a row of them is.
    void* bits() const;
    INT rowBytes() const;
    void showBits() { m_areBitsShown = true; }

    void unpack(const RECT& area) const { unpack(area, m_format.colors); }
    // With other colours, for a monochrome bitmap that is drawn in those of a context.
    void unpack(const RECT& area, const std::vector<uint32_t>& colors) const;
    void pack(const RECT& area) const;

    INT describe(INT size, void* out) const override;
    std::unique_ptr<GdiObject> copy() const override;

private:
    std::byte* packedRow(INT y) const;

    PixelFormat m_format;
    std::shared_ptr<Surface> m_surface;
    mutable std::vector<std::byte> m_packed;
    bool m_areBitsShown = false;
};
