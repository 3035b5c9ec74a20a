/*
 * Makes bitmaps from raw bits, to match a context, or from a description with memory that the
 * caller writes to directly. Each function checks size and format before it builds a BitmapObject,
 * because the object allocates its pixels at once, and then answers with the handle from
 * addGdiObject. Colour tables are turned into opaque 32-bit pixels here, so that later work needs
 * neither the description nor the palette.
 */
#include "standins/windows/bitmap.h"
#include "standins/windows/drawing/context_object.h"
#include <algorithm>
#include <cstring>

namespace {

constexpr uint32_t kOpaque = 0xFF000000;

bool isPossibleSize(int64_t width, int64_t height)
{
    constexpr int64_t kMostPixels = int64_t { 1 } << 28;
    // Dividing avoids the product, and the width is known to be positive by then. 16384 by 16384
    // is just possible, as 2^28 / 16384 = 16384; one more row is refused.
    return width > 0 && height > 0 && width <= kMostPixels && height <= kMostPixels / width;
}

std::vector<uint32_t> paletteOf(HDC handle, const BITMAPINFO& description, UINT usage)
{
    const BITMAPINFOHEADER& header = description.bmiHeader;
    // One entry for every value that the bits can hold, 256 for 8 bits. Those that the table does
    // not give stay opaque black.
    std::vector<uint32_t> colors(std::size_t { 1 } << header.biBitCount, kOpaque);
    // A count of 0 stands for a full table, and a count that is too large is cut to one.
    const std::size_t given =
        header.biClrUsed ? std::min<std::size_t>(header.biClrUsed, colors.size()) : colors.size();
    // The table follows a header of the size that the header itself states, which may be more than
    // BITMAPINFOHEADER.
    const char* table = reinterpret_cast<const char*>(&description) + header.biSize;
    if (usage == DIB_RGB_COLORS) {
        for (std::size_t i = 0; i < given; ++i) {
            RGBQUAD color;
            std::memcpy(&color, table + i * sizeof(color), sizeof(color));
            colors[i] = kOpaque | color.rgbRed << 16 | color.rgbGreen << 8 | color.rgbBlue;
        }
        return colors;
    }
    // The table holds 16-bit indices into the palette selected into the context. The handle must
    // be valid here, which CreateDIBSection has checked.
    const auto& palette = contextOf(handle)->state.palette.object->colors;
    for (std::size_t i = 0; i < given; ++i) {
        WORD index;
        std::memcpy(&index, table + i * sizeof(index), sizeof(index));
        // An index beyond the palette leaves black.
        if (index < palette.size())
            colors[i] = palette[index];
    }
    return colors;
}

bool areMasksUsual(const BITMAPINFO& description)
{
    if (description.bmiHeader.biCompression == BI_RGB)
        return true;
    if (description.bmiHeader.biCompression != BI_BITFIELDS
        || description.bmiHeader.biSize != sizeof(BITMAPV5HEADER))
        return false;
    // The cast needs the full header, hence the check of the size before. Only the masks that
    // match the surface's own order of channels pass, as nothing converts others.
    const auto& header = reinterpret_cast<const BITMAPV5HEADER&>(description);
    return header.bV5RedMask == 0x00FF0000 && header.bV5GreenMask == 0x0000FF00
        && header.bV5BlueMask == 0x000000FF;
}

bool isPossibleDepth(WORD bits)
{
    return bits == 1 || bits == 8 || bits == 32;
}

}

HBITMAP CreateBitmap(INT width, INT height, UINT planes, UINT bitsPerPixel, const void* bits)
{
    if (!isPossibleSize(width, height) || planes != 1 || (bitsPerPixel != 1 && bitsPerPixel != 32))
        return refuse();
    const auto bitmap = bitsPerPixel == 32
        ? std::make_shared<BitmapObject>(width, height)
        : std::make_shared<BitmapObject>(width, height, PixelFormat::monochrome());
    // Fills the surface for 32 bits and the packed rows for 1 bit. The caller's memory must have
    // rows of the same length: 10 by 4 monochrome pixels are 2 * 4 = 8 bytes.
    if (bits)
        std::memcpy(bitmap->bits(), bits, static_cast<std::size_t>(bitmap->rowBytes()) * height);
    return addGdiObject(bitmap);
}

HBITMAP CreateCompatibleBitmap(HDC handle, INT width, INT height)
{
    const ContextObject* context = contextOf(handle);
    if (!context)
        return nullptr;
    if (!isPossibleSize(width, height))
        return refuse();
    // A context on a bitmap passes on the format of the one selected, so before any other is
    // selected the result is monochrome.
    if (context->ground != ContextObject::Ground::Bitmap)
        return addGdiObject(std::make_shared<BitmapObject>(width, height));
    return addGdiObject(
        std::make_shared<BitmapObject>(width, height, context->state.bitmap.object->format()));
}

HBITMAP CreateDIBSection(
    HDC context, const BITMAPINFO* description, UINT usage, void** bits, HANDLE section, DWORD)
{
    if (usage == DIB_PAL_COLORS && !contextOf(context))
        return nullptr;
    if (!description || !bits || section || usage > DIB_PAL_COLORS)
        return refuse();
    const BITMAPINFOHEADER& header = description->bmiHeader;
    // Widened first, because the lowest 32-bit height has no positive counterpart in 32 bits.
    const int64_t height = std::abs(int64_t { header.biHeight });
    if (header.biSize < sizeof(BITMAPINFOHEADER) || header.biPlanes != 1
        || !isPossibleDepth(header.biBitCount) || !isPossibleSize(header.biWidth, height)
        || !areMasksUsual(*description))
        return refuse();
    // A positive height means that the bottom row comes first, a negative one the top row.
    PixelFormat format { header.biBitCount, 4, header.biHeight > 0, {} };
    if (header.biBitCount < 32)
        format.colors = paletteOf(context, *description, usage);
    const auto bitmap =
        std::make_shared<BitmapObject>(header.biWidth, static_cast<INT>(height), std::move(format));
    // From here on `describe` reveals the same address that the caller gets.
    bitmap->showBits();
    *bits = bitmap->bits();
    return addGdiObject(bitmap);
}
