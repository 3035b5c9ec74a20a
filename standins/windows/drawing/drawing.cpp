/*
 * Fills, frames and scrolls areas of a device context. Each call resolves its handles first and
 * converts logical coordinates to pixels of the context. The filling calls then pass rectangles, a
 * brush and a raster operation to a short-lived DrawingStep, which clips them and reports the
 * change. ScrollDC works directly on the context's target and so has to unpack and pack a selected
 * bitmap itself.
 */
#include "standins/windows/drawing.h"

#include "standins/windows/bitmap.h"
#include "standins/windows/drawing/drawing_step.h"
#include "standins/windows/monitor.h"

namespace {

// The region in pixels of the context.
Region scaled(const ContextObject& context, const Region& region)
{
    Region result;
    // Each rectangle is scaled on its own, and the union joins the results into one region again,
    // even where they touch or overlap.
    for (const RECT& part : region.rectangles())
        result |= Region(context.pixelsOf(part));
    return result;
}

}

std::shared_ptr<const BrushObject> fillingBrush(HBRUSH handle)
{
    constexpr UINT_PTR kSystemColors = 31;
    const auto color = reinterpret_cast<UINT_PTR>(handle);
    // Small handle values are system colours plus one, so that colour 0 differs from a null
    // handle. COLOR_WINDOW is 5 and arrives as 6. Other values are looked up as brushes.
    if (color && color <= kSystemColors)
        return std::make_shared<BrushObject>(pixelOf(GetSysColor(static_cast<INT>(color) - 1)));
    return holdGdiObjectOf<BrushObject>(handle);
}

INT FillRect(HDC handle, const RECT* rectangle, HBRUSH brushHandle)
{
    ContextObject* context = contextOf(handle);
    const auto brush = context ? fillingBrush(brushHandle) : nullptr;
    if (!brush)
        return 0;
    if (!rectangle)
        return refuse();
    DrawingStep(*context).paint(context->pixelsOf(*rectangle), *brush, RasterOperation(PATCOPY));
    return 1;
}

BOOL PaintRgn(HDC handle, HRGN regionHandle)
{
    ContextObject* context = contextOf(handle);
    const auto* object = context ? gdiObjectOf<RegionObject>(regionHandle) : nullptr;
    if (!object)
        return FALSE;
    std::vector<RECT> parts;
    for (const RECT& part : object->region.rectangles())
        parts.push_back(context->pixelsOf(part));
    // The brush selected into the context is combined by its mix mode, unlike in FillRect, which
    // always copies the brush given.
    DrawingStep(*context).paint(
        parts, *context->state.brush.object, RasterOperation::ofMixMode(context->state.mixMode));
    return TRUE;
}

BOOL FrameRgn(HDC handle, HRGN regionHandle, HBRUSH brushHandle, INT width, INT height)
{
    ContextObject* context = contextOf(handle);
    const auto* object = context ? gdiObjectOf<RegionObject>(regionHandle) : nullptr;
    const auto* brush = object ? gdiObjectOf<BrushObject>(brushHandle) : nullptr;
    if (!brush)
        return FALSE;
    // Comes after the handle checks, so a bad handle is reported before a bad thickness.
    if (width <= 0 || height <= 0)
        return refuse();
    const Region whole = scaled(*context, object->region);
    const INT dx = thickness(context->scaleX(), width);
    const INT dy = thickness(context->scaleY(), height);
    // Keeps what is still covered after a shift to both sides. A square from 0 to 10 with a
    // thickness of 2 gives 2 to 12 and -2 to 8, which share 2 to 8.
    const Region narrower = moved(whole, dx, 0) & moved(whole, -dx, 0);
    // The same is done up and down, which leaves the inside. Taking it from the whole region
    // leaves a frame that follows its outline, holes included.
    const Region frame = whole - (moved(narrower, 0, dy) & moved(narrower, 0, -dy));
    DrawingStep(*context).paint(
        frame.rectangles(), *brush, RasterOperation::ofMixMode(context->state.mixMode));
    return TRUE;
}

BOOL ScrollDC(
    HDC handle, INT dx, INT dy, const RECT* scrolled, const RECT* clip, HRGN update, RECT* updateBounds)
{
    ContextObject* context = contextOf(handle);
    if (!context)
        return FALSE;
    const DrawingTarget& target = context->target();
    const Region all(0, 0, target.size.cx, target.size.cy);
    // The drawable area is in pixels of the surface and the clip in pixels of the context, so the
    // area is moved by the origin before the two are intersected.
    const Region limits = (clip ? Region(context->pixelsOf(*clip)) : all)
        & moved(context->drawableArea(), -target.origin.x, -target.origin.y);
    const Region source = scrolled ? Region(context->pixelsOf(*scrolled)) : all;
    const POINT step { pixelAt(dx * context->scaleX()), pixelAt(dy * context->scaleY()) };
    const BitmapObject& bitmap = *context->state.bitmap.object;
    const bool isBitmap = context->ground == ContextObject::Ground::Bitmap;
    // The scroll reads and writes the surface, so a bitmap's pixels are unpacked to it beforehand
    // and packed back afterwards. The whole area is taken, because pixels move between places.
    if (isBitmap)
        bitmap.unpack(all.bounds());
    const Region due = scrollPixels(target, source, limits, step);
    if (isBitmap)
        bitmap.pack(all.bounds());
    if (auto* object = update ? gdiObjectOf<RegionObject>(update) : nullptr)
        object->region = due;
    // The caller gets the bounds of the area due for repainting in logical units, whereas the
    // update region above stays in pixels.
    if (updateBounds)
        *updateBounds = context->logicalOf(due.bounds());
    return TRUE;
}
