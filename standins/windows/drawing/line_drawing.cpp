/*
 * Draws straight lines on a device context and fills recorded paths. MoveToEx and LineTo share the
 * position kept in the context; while a path is open, LineTo adds to it and paints nothing.
 * Otherwise a thin pen goes through thinLine, and a wide one becomes a path of a single line that
 * paintPath turns into pixels. Paths need an order of calls: BeginPath, EndPath, then WidenPath if
 * wanted, then FillPath.
 */
#include "standins/windows/drawing.h"
#include "standins/windows/drawing/drawing_step.h"
#include "standins/windows/drawing/path_pixels.h"
#include <algorithm>
#include <cmath>
#include <utility>

namespace {

// The pixels on the way from one coordinate to another, without the last.
std::pair<INT, INT> wayBetween(INT from, INT to)
{
    // The range ends before its second number: 2 to 5 gives 2 up to 5, and 5 to 2 gives 3 up to 6,
    // which are the pixels 5, 4 and 3. Equal coordinates give one pixel, the thickness of a level
    // or upright line.
    return from < to ? std::pair { from, to } : std::pair { to + (from != to), from + 1 };
}

// A line, pixel for pixel in logical units.
std::vector<RECT> thinLine(const ContextObject& context, POINT from, POINT to, const RECT& limits)
{
    if (from == to)
        return {};
    if (from.x == to.x || from.y == to.y) {
        const auto [left, right] = wayBetween(from.x, to.x);
        const auto [top, bottom] = wayBetween(from.y, to.y);
        return { context.pixelsOf({ left, top, right, bottom }) };
    }

    const double dx = static_cast<double>(to.x) - from.x;
    const double dy = static_cast<double>(to.y) - from.y;
    const bool isFlat = std::abs(dx) >= std::abs(dy);
    // One step for each pixel of the longer way leaves no gaps. It is not zero here, as equal
    // points have returned above.
    const double steps = isFlat ? std::abs(dx) : std::abs(dy);
    // Only the steps that can be seen are taken.
    const RECT seen = context.logicalOf(limits);
    // Turns a place on the longer way back into a step: from 10 to 0, place 4 is step (4 - 10) *
    // 10 / -10 = 6.
    const auto stepAt = [&](INT place) {
        return isFlat ? (static_cast<double>(place) - from.x) * steps / dx
                      : (static_cast<double>(place) - from.y) * steps / dy;
    };
    const auto [first, last] =
        std::minmax({ stepAt(isFlat ? seen.left : seen.top), stepAt(isFlat ? seen.right : seen.bottom) });
    std::vector<RECT> parts;
    // Stopping short of `steps` leaves out the end point, as wayBetween does.
    for (double i = std::max(std::floor(first), 0.0); i < std::min(last + 1, steps); ++i) {
        const INT x = pixelAt(from.x + dx * i / steps);
        const INT y = pixelAt(from.y + dy * i / steps);
        parts.push_back(context.pixelsOf({ x, y, x + 1, y + 1 }));
    }
    return parts;
}

// Half a pixel is added before scaling: at scale 2 and offset 0, pixel 3 has its middle at 7.
PathPoint middleOf(const ContextObject& context, POINT point)
{
    const PathPoint offset = context.offset();
    return { (point.x + 0.5) * context.scaleX() + offset.x, (point.y + 0.5) * context.scaleY() + offset.y };
}

void paintPath(ContextObject& context, const GdiPath& path, const BrushObject& brush)
{
    DrawingStep step(context);
    step.paint(pixelsOf(path, step.limits(), context.scaleX()), brush,
        RasterOperation::ofMixMode(context.state.mixMode));
}

}

BOOL MoveToEx(HDC handle, INT x, INT y, POINT* previous)
{
    ContextObject* context = contextOf(handle);
    if (!context)
        return FALSE;
    const POINT before = std::exchange(context->state.position, { x, y });
    if (previous)
        *previous = before;
    // Otherwise the next LineTo would join the old figure to the new position with a line.
    if (context->path && context->path->isOpen)
        context->path->lines.startFigure();
    return TRUE;
}

BOOL LineTo(HDC handle, INT x, INT y)
{
    ContextObject* context = contextOf(handle);
    if (!context)
        return FALSE;
    const POINT to { x, y };
    const POINT from = std::exchange(context->state.position, to);
    if (context->path && context->path->isOpen) {
        context->path->lines.addLine(middleOf(*context, from), middleOf(*context, to));
        return TRUE;
    }
    const auto& pen = context->state.pen.object;
    if (pen->width > 1) {
        GdiPath line { .pen = pen };
        line.lines.addLine(middleOf(*context, from), middleOf(*context, to));
        paintPath(*context, line, *pen->brush);
        return TRUE;
    }
    DrawingStep step(*context);
    step.paint(thinLine(*context, from, to, step.limits()), *pen->brush,
        RasterOperation::ofMixMode(context->state.mixMode));
    return TRUE;
}

BOOL BeginPath(HDC handle)
{
    ContextObject* context = contextOf(handle);
    if (!context)
        return FALSE;
    context->path.emplace();
    return TRUE;
}

BOOL EndPath(HDC handle)
{
    ContextObject* context = contextOf(handle);
    if (!context)
        return FALSE;
    if (!context->path || !context->path->isOpen)
        return refuse();
    context->path->isOpen = false;
    return TRUE;
}

BOOL WidenPath(HDC handle)
{
    ContextObject* context = contextOf(handle);
    if (!context)
        return FALSE;
    if (!context->path || context->path->isOpen)
        return refuse();
    // The lines stay as they are; having a pen makes pixelsOf stroke them instead of filling them.
    context->path->pen = context->state.pen.object;
    return TRUE;
}

BOOL FillPath(HDC handle)
{
    ContextObject* context = contextOf(handle);
    if (!context)
        return FALSE;
    if (!context->path || context->path->isOpen)
        return refuse();
    // The path is taken out of the context, so a second FillPath is refused until another path has
    // been made.
    paintPath(*context, *std::exchange(context->path, std::nullopt), *context->state.brush.object);
    return TRUE;
}
