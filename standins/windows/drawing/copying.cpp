/*
 * Copies pixels from one device context to another: as they are, stretched, mixed by a raster
 * operation, blended, or with one colour left out. The calls turn their handles and rectangles
 * into a CopyWay through wayBetween and give up when it returns nothing. copyPixels then opens a
 * DrawingStep on the target and hands each piece that may change to a callback, which does the
 * actual mixing. Raster operations that need no source leave this path early and paint with the
 * target's brush instead.
 */
#include "standins/windows/drawing/copying.h"

#include "standins/windows/drawing/brush_pixels.h"
#include "standins/windows/drawing/drawing_step.h"
#include "standins/windows/drawing/pixel_source.h"
#include "standins/windows/drawing/renderer.h"
#include <optional>

namespace {

constexpr uint32_t kOpaque = 0xFF000000;

// One side of a copy as the caller gave it, in the logical units of its own context, so both sides
// can be converted separately and differ in scale.
struct Place
{
    HDC context;
    INT x;
    INT y;
    INT width;
    INT height;

    bool isTurned() const { return width < 0 || height < 0; }
    RECT in(const ContextObject& object) const
    {
        // The far edges are added as double, because x + width as INT could overflow, for example
        // 2147483647 + 1.
        return object.pixelsOf(
            { x, y, pixelAt(static_cast<double>(x) + width), pixelAt(static_cast<double>(y) + height) });
    }
};

// Nothing, with an error, where there is no way.
std::optional<CopyWay> wayBetween(const Place& from, const Place& to)
{
    ContextObject* target = contextOf(to.context);
    // The source is looked up only once the target is known to exist, so a call with two bad
    // handles fails on the first alone.
    ContextObject* source = target ? contextOf(from.context) : nullptr;
    if (!source)
        return std::nullopt;
    // A negative width or height on either side is refused here, so the copying code below has no
    // mirrored rectangles to handle.
    if (to.isTurned() || from.isTurned()) {
        refuse();
        return std::nullopt;
    }
    return CopyWay { *target, to.in(*target), *source, from.in(*source) };
}

enum class Covering { All, Parts };

// Calls back with the step, each part that changes, in pixels of the target's surface, the source, and where
// the part begins in it.
template <class Copy> void copyPixels(const CopyWay& way, Covering covering, Copy copy)
{
    // Returns before a step is opened. The calling function still reports success for an empty
    // rectangle.
    if (isEmpty(way.to) || isEmpty(way.from))
        return;
    DrawingStep step(way.target);
    const PixelSource source(way.source, way.from, way.target, way.to, step.limits());
    const POINT origin = step.origin();
    step.change(source.area(), [&](const RECT& changed) {
        // The source is addressed in pixels of the target context, not of the surface. With an
        // origin of (100, 50), a piece that starts at (110, 55) on the surface starts at (10, 5)
        // in the source.
        copy(step, changed, source, POINT { changed.left - origin.x, changed.top - origin.y });
        if (covering == Covering::Parts)
            return;
        step.surface().noteCover(changed);
        for (const auto& [text, place] : source.texts()) {
            const RECT seen = moved(place, origin.x, origin.y);
            // A text counts as copied when its middle lies in this piece. One that reaches from 10
            // to 30 across has its middle at 20, so a piece that ends at 15 does not take it
            // along.
            if (contains(changed, { (seen.left + seen.right) / 2, (seen.top + seen.bottom) / 2 }))
                step.surface().noteText(text, seen);
        }
    });
}

// Calls back for each pair of pixels.
template <class Mix>
void mixPixels(Surface& surface, const RECT& changed, const PixelSource& source, POINT place, const Mix& mix)
{
    const uint32_t* from = source.at(place);
    // The source pointer moves on by the full width of the source, not of the piece, since a piece
    // may be narrower than the rows it is read from.
    for (INT y = changed.top; y < changed.bottom; ++y, from += source.width()) {
        uint32_t* row = surface.row(y) + changed.left;
        for (INT x = 0; x < changed.right - changed.left; ++x)
            row[x] = mix(row[x], from[x], POINT { changed.left + x, y });
    }
}

void mixPixels(const CopyWay& way, RasterOperation operation)
{
    const ContextState& state = way.target.state;
    copyPixels(way, Covering::Parts,
        [&](DrawingStep& step, const RECT& changed, const PixelSource& pixels, POINT place) {
            // The brush needs the step's origin because the callback asks for its pixels by
            // surface position.
            const BrushPixels brush(*state.brush.object, state, step.origin());
            mixPixels(step.surface(), changed, pixels, place, [&](uint32_t below, uint32_t above, POINT at) {
                return operation(brush.at(at.x, at.y), above, below) | kOpaque;
            });
        });
}

BOOL paintPlace(const Place& to, DWORD operation)
{
    ContextObject* context = contextOf(to.context);
    if (!context)
        return FALSE;
    // The step is a temporary that ends with this statement, and its destructor reports the change
    // to the surface.
    DrawingStep(*context).paint(to.in(*context), *context->state.brush.object, RasterOperation(operation));
    return TRUE;
}

}

BOOL BitBlt(
    HDC target, INT x, INT y, INT width, INT height, HDC source, INT sourceX, INT sourceY, DWORD operation)
{
    return StretchBlt(target, x, y, width, height, source, sourceX, sourceY, width, height, operation);
}

BOOL StretchBlt(HDC target, INT x, INT y, INT width, INT height, HDC source, INT sourceX, INT sourceY,
    INT sourceWidth, INT sourceHeight, DWORD operation)
{
    const Place to { target, x, y, width, height };
    const RasterOperation mixing(operation);
    // Decided before the source handle is looked at, so operations such as PATCOPY work with a
    // null source.
    if (!mixing.needsSource())
        return paintPlace(to, operation);
    const auto way = wayBetween({ source, sourceX, sourceY, sourceWidth, sourceHeight }, to);
    if (!way)
        return FALSE;
    if (operation == SRCCOPY)
        copyPixels(*way);
    else
        mixPixels(*way, mixing);
    return TRUE;
}

void copyPixels(const CopyWay& way)
{
    // The pixels of bitmaps keep their alpha on the way to another bitmap.
    const uint32_t opaque = way.target.ground == ContextObject::Ground::Bitmap ? 0 : kOpaque;
    copyPixels(way, Covering::All,
        [&](DrawingStep& step, const RECT& changed, const PixelSource& pixels, POINT place) {
            mixPixels(step.surface(), changed, pixels, place,
                [opaque](uint32_t, uint32_t above, POINT) { return above | opaque; });
        });
}

void blendPixels(const CopyWay& way, const BLENDFUNCTION& blend)
{
    // Without per-pixel alpha and with a constant of 255 nothing of the target shows through, so
    // this is treated like a plain copy that also carries texts over. A constant of 128 gives
    // about 0.5 and leaves the target partly visible.
    const bool isCovering = !blend.AlphaFormat && blend.SourceConstantAlpha == 255;
    const auto alpha = blend.AlphaFormat ? Renderer::Alpha::Premultiplied : Renderer::Alpha::Ignored;
    copyPixels(way, isCovering ? Covering::All : Covering::Parts,
        [&](DrawingStep& step, const RECT& changed, const PixelSource& pixels, POINT place) {
            renderer().blend(canvasOn(step.surface(), changed), pixels.at(place), pixels.width(), alpha,
                blend.SourceConstantAlpha / 255.0);
        });
}

BOOL AlphaBlend(HDC target, INT x, INT y, INT width, INT height, HDC source, INT sourceX, INT sourceY,
    INT sourceWidth, INT sourceHeight, BLENDFUNCTION blend)
{
    // Only source-over without flags is accepted, with AlphaFormat either 0 or AC_SRC_ALPHA. The
    // check comes before the handles are looked up.
    if (blend.BlendOp != AC_SRC_OVER || blend.BlendFlags || blend.AlphaFormat > AC_SRC_ALPHA)
        return refuse();
    const auto way =
        wayBetween({ source, sourceX, sourceY, sourceWidth, sourceHeight }, { target, x, y, width, height });
    if (!way)
        return FALSE;
    blendPixels(*way, blend);
    return TRUE;
}

BOOL TransparentBlt(HDC target, INT x, INT y, INT width, INT height, HDC source, INT sourceX, INT sourceY,
    INT sourceWidth, INT sourceHeight, UINT transparentColor)
{
    const auto way =
        wayBetween({ source, sourceX, sourceY, sourceWidth, sourceHeight }, { target, x, y, width, height });
    if (!way)
        return FALSE;
    const uint32_t leftOut = pixelOf(transparentColor);
    copyPixels(*way, Covering::Parts,
        [&](DrawingStep& step, const RECT& changed, const PixelSource& pixels, POINT place) {
            mixPixels(step.surface(), changed, pixels, place, [&](uint32_t below, uint32_t above, POINT) {
                // Alpha is filled in before comparing, so a source pixel matches by its colour
                // alone, whatever its alpha byte holds. A match keeps the target pixel untouched.
                return (above | kOpaque) == leftOut ? below : above | kOpaque;
            });
        });
    return TRUE;
}
