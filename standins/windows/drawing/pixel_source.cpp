/*
 * Prepares the pixels that one context copies from another. The constructor finds which part of
 * the target the source can supply, then either reads the source's surface directly or makes a
 * surface of its own. The copy is needed for stretching, for reducing to two colors and when both
 * contexts share a surface. Afterwards at() finds pixels by their place in the target, using
 * m_start.
 */
#include "standins/windows/drawing/pixel_source.h"

#include "standins/windows/bitmap.h"
#include <algorithm>

namespace {

// The mean of each of the four bytes, rounded to the nearest: 10 and 13 give (23 + 1) / 2 = 12.
uint32_t meanOf(const Surface& surface, const Stretch::Run& columns, const Stretch::Run& rows)
{
    const uint32_t count = (columns.end - columns.start) * (rows.end - rows.start);
    if (count == 1)
        return surface.row(rows.start)[columns.start];
    uint64_t sums[4] = {};
    for (INT y = rows.start; y < rows.end; ++y)
        for (INT x = columns.start; x < columns.end; ++x)
            for (int i = 0; i < 4; ++i)
                sums[i] += surface.row(y)[x] >> (8 * i) & 0xFF;
    uint32_t pixel = 0;
    for (int i = 0; i < 4; ++i)
        pixel |= static_cast<uint32_t>((sums[i] + count / 2) / count) << (8 * i);
    return pixel;
}

// Null for a window and the screen.
const BitmapObject* bitmapOf(const ContextObject& context)
{
    return context.ground == ContextObject::Ground::Bitmap ? context.state.bitmap.object.get() : nullptr;
}

}

PixelSource::PixelSource(
    ContextObject& source, const RECT& from, ContextObject& target, const RECT& to, const RECT& limits)
{
    const DrawingTarget& ground = source.target();
    // The area stays empty, and at() must not be called then.
    if (!ground.surface)
        return;
    m_surface = ground.surface;
    const RECT onSurface = moved(from, ground.origin.x, ground.origin.y);
    const RECT there =
        intersection(moved({ 0, 0, ground.size.cx, ground.size.cy }, ground.origin.x, ground.origin.y),
            m_surface->bounds());

    const BitmapObject* bitmap = bitmapOf(source);
    const BitmapObject* targetBitmap = bitmapOf(target);
    const bool isTwoColored = bitmap && bitmap->isMonochrome();
    const bool needsTwoColors = targetBitmap && targetBitmap->isMonochrome();
    // Here the target's colors stand for the two values; in the other direction the source's
    // background decides.
    if (isTwoColored && !needsTwoColors)
        bitmap->unpack(onSurface, { pixelOf(target.state.textColor), pixelOf(target.state.backColor) });
    else if (bitmap)
        bitmap->unpack(onSurface);

    const StretchedBox box(onSurface, to);
    m_area = intersection(intersection(to, limits), box.toTarget(intersection(onSurface, there)));
    if (isEmpty(m_area))
        return;
    // Where the surface's first pixel would fall in the target: if column 30 goes to 100, this is
    // 70, and at() reads 100 - 70 = 30.
    m_start = { to.left - onSurface.left, to.top - onSurface.top };
    // This has to come before makeOwnPixels, which replaces the surface that holds the texts.
    collectTexts(onSurface, box);
    const bool reducesColors = needsTwoColors && !isTwoColored;
    // On a shared surface, writing could overwrite pixels still to be read. Reducing changes
    // pixels in place, so without a copy it would change the source.
    if (box.changesSize() || reducesColors || target.target().surface == m_surface)
        makeOwnPixels(box, there, target.state.stretchMode == HALFTONE);
    if (reducesColors)
        reduceToTwoColors(pixelOf(source.state.backColor));
}

void PixelSource::collectTexts(const RECT& from, const StretchedBox& box)
{
    // A text belongs to the copy when its middle is inside, even if its ends are cut off.
    for (const auto& [text, place] : m_surface->texts())
        if (contains(from, { (place.left + place.right) / 2, (place.top + place.bottom) / 2 }))
            m_texts.push_back({ text, box.toTarget(place) });
}

void PixelSource::makeOwnPixels(const StretchedBox& box, const RECT& there, bool isMean)
{
    const auto columns = box.across.runs(m_area.left, m_area.right, there.left, there.right, isMean);
    const auto rows = box.down.runs(m_area.top, m_area.bottom, there.top, there.bottom, isMean);
    auto made = std::make_shared<Surface>(m_area.right - m_area.left, m_area.bottom - m_area.top);
    for (INT y = 0; y < made->height(); ++y)
        std::ranges::transform(columns, made->row(y),
            [&](const Stretch::Run& column) { return meanOf(*m_surface, column, rows[y]); });
    // Replaced last, since meanOf reads the old surface until here.
    m_surface = std::move(made);
    m_start = { m_area.left, m_area.top };
}

void PixelSource::reduceToTwoColors(uint32_t ground)
{
    constexpr uint32_t kOpaque = 0xFF000000;
    // The background becomes white and the rest black. The top byte is filled before comparing, so
    // `ground` must have it full to match.
    for (INT y = 0; y < m_surface->height(); ++y)
        for (uint32_t& pixel : std::span(m_surface->row(y), m_surface->width()))
            pixel = (pixel | kOpaque) == ground ? ~0u : kOpaque;
}
