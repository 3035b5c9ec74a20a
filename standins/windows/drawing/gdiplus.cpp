/*
 * Implements flat GDI+ functions on top of the GDI handle table. The pointers that callers hold
 * are really handles, looked up again with their kind on each use. Shapes become a path, which
 * fill or outline hands to draw; draw finds the device context, opens a drawing step and lets the
 * renderer paint on a canvas for each changed part. Between GdipGetDC and GdipReleaseDC the
 * context is lent out, and changing or drawing on the graphics answers ObjectBusy.
 */
#include "standins/windows/gdiplus.h"

#include "standins/windows/bitmap.h"
#include "standins/windows/drawing/drawing_step.h"
#include "standins/windows/drawing/renderer.h"
#include "standins/windows/drawing/smooth_objects.h"
#include "standins/windows/drawing_driver.h"
#include <algorithm>
#include <cmath>
#include <utility>

namespace {

// Lines run through the middle of pixels, and all but filled rectangles with them, so that a filled shape and
// its outline cover each other.
constexpr double kLineMiddle = 0.5;

// Holds at most one failure, used up by the next drawing that gets as far as the check in draw.
std::optional<GpStatus> forcedFailure;

// The record is never read through its pointer: it is only cast back to the handle it was made
// from. One of another kind, or one already deleted, gives null.
template <class Object, class Record> Object* objectOf(Record* record)
{
    return gdiObjectOf<Object>(reinterpret_cast<HGDIOBJ>(record));
}

template <class Object, class Record, class... Values> GpStatus create(Record** record, Values... values)
{
    // Checked before anything is made, so a call without a place for the result leaves no object
    // in the table.
    if (!record)
        return InvalidParameter;
    *record = reinterpret_cast<Record*>(addGdiObject(std::make_shared<Object>(values...)));
    return Ok;
}

template <class Object, class Record> GpStatus destroy(Record* record)
{
    // The kind is checked first, so that a pen, for example, can't be deleted through
    // GdipDeleteBrush.
    if (!objectOf<Object>(record))
        return InvalidParameter;
    takeGdiObject(reinterpret_cast<HGDIOBJ>(record));
    return Ok;
}

template <class Object, class Record, class Change> GpStatus change(Record* record, Change change)
{
    Object* object = objectOf<Object>(record);
    if (!object)
        return InvalidParameter;
    change(*object);
    return Ok;
}

template <class Change> GpStatus changeGraphics(GpGraphics* record, Change change)
{
    SmoothGraphics* graphics = objectOf<SmoothGraphics>(record);
    if (!graphics)
        return InvalidParameter;
    // Even a change that does nothing is useful here: it still reports an invalid graphics object
    // or one whose context is lent out.
    if (graphics->isContextLent)
        return ObjectBusy;
    change(*graphics);
    return Ok;
}

template <class Add> GpStatus addToPath(GpPath* record, Add add)
{
    return change<SmoothPath>(record, [&](SmoothPath& path) { add(path.path); });
}

bool isSmooth(SmoothingMode mode)
{
    return mode == SmoothingModeHighQuality || mode == SmoothingModeAntiAlias;
}

// The pixels that a path touches when it grows by so many units.
RECT pixelsAround(const ContextObject& context, const Path& path, double margin)
{
    // The margin is in units and grows with the scale, while the last pixel on each side is fixed.
    // At a scale of 2, a margin of 1 adds two pixels per side, and then one more to allow for
    // rounding.
    const PathPoint offset = context.offset();
    const PathPoint low = path.lowest();
    const PathPoint high = path.highest();
    return { pixelAt((low.x - margin) * context.scaleX() + offset.x) - 1,
        pixelAt((low.y - margin) * context.scaleY() + offset.y) - 1,
        pixelAt((high.x + margin) * context.scaleX() + offset.x) + 1,
        pixelAt((high.y + margin) * context.scaleY() + offset.y) + 1 };
}

// Gives each visible part a canvas that counts in the units of the graphics, with the path on it.
template <class Draw>
GpStatus draw(GpGraphics* record, const Path& path, double margin, bool isCovering, Draw drawOn)
{
    const SmoothGraphics* graphics = objectOf<SmoothGraphics>(record);
    if (!graphics)
        return InvalidParameter;
    if (graphics->isContextLent)
        return ObjectBusy;
    // The exchange empties the stored failure as it returns it, so the drawing after this one
    // works again. It comes before the checks of context and path, so an empty path uses it up
    // too.
    if (forcedFailure)
        return *std::exchange(forcedFailure, std::nullopt);
    // The graphics object keeps only a handle, so its context may have been deleted since it was
    // created.
    ContextObject* context = contextOf(graphics->context);
    if (!context)
        return Win32Error;
    // Nothing to draw counts as success, and the lowest and highest points are not asked of a path
    // that has none.
    if (path.isEmpty())
        return Ok;

    DrawingStep step(*context);
    step.change(pixelsAround(*context, path, margin), [&](const RECT& changed) {
        // Step origin and context offset together place the path's zero point on the canvas. The
        // scale is passed separately, so the path itself stays in units.
        const PathPoint offset = context->offset();
        Canvas canvas =
            canvasOn(step.surface(), changed, { step.origin().x + offset.x, step.origin().y + offset.y });
        canvas.scale = { context->scaleX(), context->scaleY() };
        canvas.isSmooth = isSmooth(graphics->smoothing);
        drawOn(canvas);
        // Only for fills whose colour is fully opaque; outlines and translucent fills pass false.
        if (isCovering)
            step.surface().noteCover(changed);
    });
    return Ok;
}

GpStatus fill(GpGraphics* graphics, GpBrush* record, const Path& path, GpFillMode mode)
{
    const SmoothBrush* brush = objectOf<SmoothBrush>(record);
    if (!brush)
        return InvalidParameter;
    // The path's bounds are taken before this shift of half a unit, and the margin of 1 passed to
    // draw leaves room for it.
    const Path::Steps steps = path.stepsWithSlantsMoved(kLineMiddle);
    // The top byte of the colour is its alpha: 0xFF102030 gives 255 and covers what lies below,
    // 0x80102030 gives 128 and doesn't.
    return draw(graphics, path, 1, brush->color >> 24 == 255, [&](const Canvas& canvas) {
        renderer().fill(canvas, steps,
            mode == FillModeAlternate ? Renderer::Overlap::Free : Renderer::Overlap::Filled, brush->color);
    });
}

GpStatus outline(GpGraphics* graphics, GpPen* record, const Path& path)
{
    const SmoothPen* pen = objectOf<SmoothPen>(record);
    if (!pen)
        return InvalidParameter;
    // The casts need the renderer's caps and joins to have the same numbers as those of GDI+. The
    // two setters for pens keep the values between flat and round, and between miter and round.
    const Stroke stroke { pen->width, static_cast<Stroke::Cap>(pen->cap),
        static_cast<Stroke::Join>(pen->join) };
    // Pointed corners reach far beyond the line, so mitred joins need a larger margin. A pen of
    // width 4 with another join gets 4 * 1 + 1 = 5 units.
    const double margin = pen->width * (pen->join == LineJoinMiter ? kLongestMitre : 1) + 1;
    // Taken by value, because the origin is moved. Unlike in fill, the whole path shifts by half a
    // unit, which is one pixel at a scale of 2.
    return draw(graphics, path, margin, false, [&](Canvas canvas) {
        canvas.origin.x += kLineMiddle * canvas.scale.x;
        canvas.origin.y += kLineMiddle * canvas.scale.y;
        renderer().draw(canvas, path.steps(), stroke, pen->color);
    });
}

}

void WindowsDriver::failNextSmoothDrawing(GpStatus status)
{
    // A second call before any drawing replaces the first status.
    forcedFailure = status;
}

GpStatus GdipCreateFromHDC(HDC context, GpGraphics** graphics)
{
    // The context must exist now, but only its handle is kept. Several graphics objects can be
    // made for the same context.
    return contextOf(context) ? create<SmoothGraphics>(graphics, context) : InvalidParameter;
}

GpStatus GdipDeleteGraphics(GpGraphics* graphics)
{
    return destroy<SmoothGraphics>(graphics);
}

GpStatus GdipSetPageUnit(GpGraphics* graphics, GpUnit unit)
{
    // Pixels are the only unit accepted, so there is nothing to store, just the usual checks of
    // the graphics object.
    return unit == UnitPixel ? changeGraphics(graphics, [](SmoothGraphics&) {}) : InvalidParameter;
}

GpStatus GdipSetSmoothingMode(GpGraphics* record, SmoothingMode mode)
{
    return changeGraphics(record, [&](SmoothGraphics& graphics) { graphics.smoothing = mode; });
}

GpStatus GdipSetCompositingQuality(GpGraphics* graphics, CompositingQuality)
{
    // The quality is ignored; a valid graphics object that isn't lent out answers Ok.
    return changeGraphics(graphics, [](SmoothGraphics&) {});
}

GpStatus GdipFlush(GpGraphics* graphics, GpFlushIntention)
{
    return changeGraphics(graphics, [](SmoothGraphics&) {});
}

GpStatus GdipSaveGraphics(GpGraphics* record, GraphicsState* state)
{
    if (!state)
        return InvalidParameter;
    return changeGraphics(record, [&](SmoothGraphics& graphics) {
        // The state is the depth of the stack after the push: the first save gives 1, the second
        // 2. So 0 never names a saved state.
        graphics.savedSmoothing.push_back(graphics.smoothing);
        *state = static_cast<GraphicsState>(graphics.savedSmoothing.size());
    });
}

GpStatus GdipRestoreGraphics(GpGraphics* record, GraphicsState state)
{
    const SmoothGraphics* found = objectOf<SmoothGraphics>(record);
    // Checked before the change, because the state is used as an index below.
    if (!found || !state || state > found->savedSmoothing.size())
        return InvalidParameter;
    return changeGraphics(record, [&](SmoothGraphics& graphics) {
        // Restoring also drops the states saved later. After two saves, restoring 1 takes the
        // entry at index 0 and empties the stack, so state 2 is then invalid.
        graphics.smoothing = graphics.savedSmoothing[state - 1];
        graphics.savedSmoothing.resize(state - 1);
    });
}

GpStatus GdipGetDC(GpGraphics* record, HDC* context)
{
    if (!context)
        return InvalidParameter;
    // The caller gets the same handle the graphics object was made from. A second call before the
    // release answers ObjectBusy and leaves the output alone.
    return changeGraphics(record, [&](SmoothGraphics& graphics) {
        graphics.isContextLent = true;
        *context = graphics.context;
    });
}

GpStatus GdipReleaseDC(GpGraphics* record, HDC context)
{
    // Looked up directly, since changeGraphics would answer ObjectBusy for exactly the state that
    // this call ends. The handle must be the one that was lent.
    SmoothGraphics* graphics = objectOf<SmoothGraphics>(record);
    if (!graphics || graphics->context != context || !graphics->isContextLent)
        return InvalidParameter;
    graphics->isContextLent = false;
    return Ok;
}

GpStatus GdipCreatePath(GpFillMode mode, GpPath** path)
{
    // The fill mode stays with the path and is used when GdipFillPath draws it; outlines don't
    // need it.
    return create<SmoothPath>(path, mode);
}

GpStatus GdipDeletePath(GpPath* path)
{
    return destroy<SmoothPath>(path);
}

GpStatus GdipStartPathFigure(GpPath* record)
{
    return addToPath(record, [](Path& path) { path.startFigure(); });
}

GpStatus GdipClosePathFigure(GpPath* record)
{
    return addToPath(record, [](Path& path) { path.closeFigure(); });
}

GpStatus GdipAddPathLine(GpPath* record, float x1, float y1, float x2, float y2)
{
    return addToPath(record, [&](Path& path) { path.addLine({ x1, y1 }, { x2, y2 }); });
}

GpStatus GdipAddPathBezier(
    GpPath* record, float x1, float y1, float x2, float y2, float x3, float y3, float x4, float y4)
{
    return addToPath(record, [&](Path& path) {
        path.addCurve({ x1, y1 }, { x2, y2 }, { x3, y3 }, { x4, y4 });
    });
}

GpStatus GdipAddPathRectangle(GpPath* record, float x, float y, float width, float height)
{
    return addToPath(record, [&](Path& path) { path.addRectangle({ x, y }, width, height); });
}

GpStatus GdipAddPathEllipse(GpPath* record, float x, float y, float width, float height)
{
    return addToPath(record, [&](Path& path) { path.addEllipse({ x, y }, width, height); });
}

GpStatus GdipCreateSolidFill(ARGB color, GpSolidFill** brush)
{
    return create<SmoothBrush>(brush, color);
}

GpStatus GdipDeleteBrush(GpBrush* brush)
{
    return destroy<SmoothBrush>(brush);
}

GpStatus GdipCreatePen1(ARGB color, float width, GpUnit, GpPen** pen)
{
    // The unit is not looked at: the width counts in the units of the graphics and grows with the
    // context's scale.
    return create<SmoothPen>(pen, color, width);
}

GpStatus GdipDeletePen(GpPen* pen)
{
    return destroy<SmoothPen>(pen);
}

GpStatus GdipSetPenLineCap197819(GpPen* record, GpLineCap start, GpLineCap end, GpDashCap)
{
    // A stroke has a single cap for both ends, so different ones are refused, as are caps outside
    // the range from flat to round. The dash cap is ignored.
    if (start != end || start < LineCapFlat || start > LineCapRound)
        return InvalidParameter;
    return change<SmoothPen>(record, [&](SmoothPen& pen) { pen.cap = start; });
}

GpStatus GdipSetPenLineJoin(GpPen* record, GpLineJoin join)
{
    if (join < LineJoinMiter || join > LineJoinRound)
        return InvalidParameter;
    return change<SmoothPen>(record, [&](SmoothPen& pen) { pen.join = join; });
}

GpStatus GdipFillPath(GpGraphics* graphics, GpBrush* brush, GpPath* record)
{
    const SmoothPath* path = objectOf<SmoothPath>(record);
    // The path is only read, so it can be filled and outlined repeatedly, or extended between
    // drawings.
    return path ? fill(graphics, brush, path->path, path->mode) : InvalidParameter;
}

GpStatus GdipDrawPath(GpGraphics* graphics, GpPen* pen, GpPath* record)
{
    const SmoothPath* path = objectOf<SmoothPath>(record);
    return path ? outline(graphics, pen, path->path) : InvalidParameter;
}

GpStatus GdipFillRectangle(GpGraphics* graphics, GpBrush* brush, float x, float y, float width, float height)
{
    Path path;
    path.addRectangle({ x, y }, width, height);
    // One rectangle doesn't overlap itself, so either fill mode would give the same picture.
    return fill(graphics, brush, path, FillModeAlternate);
}

GpStatus GdipFillRectangleI(GpGraphics* graphics, GpBrush* brush, INT x, INT y, INT width, INT height)
{
    return GdipFillRectangle(graphics, brush, static_cast<float>(x), static_cast<float>(y),
        static_cast<float>(width), static_cast<float>(height));
}

GpStatus GdipFillEllipse(GpGraphics* graphics, GpBrush* brush, float x, float y, float width, float height)
{
    Path path;
    path.addEllipse({ x, y }, width, height);
    return fill(graphics, brush, path, FillModeAlternate);
}

GpStatus GdipDrawEllipse(GpGraphics* graphics, GpPen* pen, float x, float y, float width, float height)
{
    Path path;
    path.addEllipse({ x, y }, width, height);
    return outline(graphics, pen, path);
}

GpStatus GdipFillPolygon(
    GpGraphics* graphics, GpBrush* brush, const GpPointF* points, INT count, GpFillMode mode)
{
    if (!points || count < 1)
        return InvalidParameter;
    Path path;
    // Joins neighbouring points, so 4 points add 3 lines. A single point adds none, and the empty
    // path then draws nothing and answers Ok.
    for (INT i = 1; i < count; ++i)
        path.addLine({ points[i - 1].X, points[i - 1].Y }, { points[i].X, points[i].Y });
    return fill(graphics, brush, path, mode);
}
