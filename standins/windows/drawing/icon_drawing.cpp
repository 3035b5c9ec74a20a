/*
 * Draws an icon by turning its mask and colours into one picture with premultiplied alpha and
 * blending that onto the target. The picture is made anew for each call and lives in a temporary
 * source context, so the icon's own bitmaps are only read.
 */
#include "standins/windows/drawing.h"
#include "standins/windows/drawing/copying.h"
#include "standins/windows/drawing/icon_table.h"
#include <algorithm>
#include <span>

namespace {

constexpr uint32_t kOpaque = 0xFF000000;

uint32_t multiplied(uint32_t pixel)
{
    const uint32_t alpha = pixel >> 24;
    // Blending with AC_SRC_ALPHA expects colours already multiplied by their alpha. Adding 127
    // rounds to the nearest value: a channel of 201 at alpha 128 is 100.9 and becomes 101.
    uint32_t result = alpha << 24;
    for (const int shift : { 0, 8, 16 })
        result |= ((pixel >> shift & 0xFF) * alpha + 127) / 255 << shift;
    return result;
}

const Surface& pixelsOf(const GdiObject& object)
{
    const auto& bitmap = static_cast<const BitmapObject&>(object);
    bitmap.unpack(bitmap.surface()->bounds());
    return *bitmap.surface();
}

std::span<const uint32_t> allOf(const Surface& surface)
{
    return { surface.row(0), static_cast<std::size_t>(surface.width()) * surface.height() };
}

// Colours that were drawn, or made without a thought of alpha, have the same all over.
bool hasOwnAlpha(const Surface& colors)
{
    // Alpha that is 0 everywhere or 255 everywhere doesn't count as the picture's own; 128
    // everywhere does, and so does any mixture.
    const uint32_t first = *colors.row(0) >> 24;
    return (first && first != 255)
        || std::ranges::any_of(allOf(colors), [&](uint32_t pixel) { return pixel >> 24 != first; });
}

// A picture to blend. What has no alpha of its own has a mask, white where nothing is drawn; below the mask
// of an icon without colours are two colours for the rest.
std::shared_ptr<BitmapObject> pictureOf(const Icon& icon)
{
    const Surface& mask = pixelsOf(*icon.mask);
    const Surface& colors = icon.colors ? pixelsOf(*icon.colors) : mask;
    // Without colours, a mask of 64 rows gives a picture of 32: rows 0 to 31 are the mask, and row
    // y takes its colour from row y + 32.
    const INT height = icon.colors ? colors.height() : mask.height() / 2;
    auto picture = std::make_shared<BitmapObject>(colors.width(), height);
    const bool hasAlpha = icon.colors && hasOwnAlpha(colors);
    for (INT y = 0; y < height; ++y)
        for (INT x = 0; x < colors.width(); ++x) {
            uint32_t& pixel = picture->surface()->row(y)[x];
            const uint32_t color = colors.row(icon.colors ? y : y + height)[x];
            // Unpacked black equals kOpaque, so any other mask value leaves the pixel out. Pixels
            // beyond the mask's edges are drawn.
            const bool isLeftOut = y < mask.height() && x < mask.width() && mask.row(y)[x] != kOpaque;
            pixel = hasAlpha ? multiplied(color) : isLeftOut ? 0 : color | kOpaque;
        }
    return picture;
}

}

BOOL DrawIconEx(HDC handle, INT x, INT y, HICON iconHandle, INT width, INT height, UINT, HBRUSH, UINT flags)
{
    ContextObject* context = contextOf(handle);
    const auto icon = context ? findIcon(iconHandle) : nullptr;
    if (!icon)
        return FALSE;
    if (flags != DI_NORMAL)
        return refuse();
    ContextObject source(ContextObject::Ground::Bitmap, ContextObject::Owner::Caller);
    source.state.bitmap.object = pictureOf(*icon);
    const RECT all = source.state.bitmap.object->surface()->bounds();
    // A width or height of 0 means the picture's own size. Adding as double keeps a large position
    // plus size from overflowing INT.
    const RECT place { x, y, pixelAt(static_cast<double>(x) + (width ? width : all.right)),
        pixelAt(static_cast<double>(y) + (height ? height : all.bottom)) };
    blendPixels({ *context, context->pixelsOf(place), source, all }, { AC_SRC_OVER, 0, 255, AC_SRC_ALPHA });
    return TRUE;
}
