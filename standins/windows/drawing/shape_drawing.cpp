/*
 * Draws rectangles, rounded rectangles and ellipses with the brush and the pen of a context.
 * outlinedBox() works out two nested boxes, the whole shape and what the outline leaves of it;
 * drawShape() paints the inner one with the brush and the ring between them with the brush of the
 * pen.
 */
#include "standins/windows/drawing.h"
#include "standins/windows/drawing/drawing_step.h"
#include "standins/windows/drawing/rounded_box.h"

namespace {

enum class Shape { Rectangle, RoundRectangle, Ellipse };

// The pixels of a shape with its outline, and how much of them the outline takes.
struct OutlinedBox
{
    RoundedBox whole;
    RoundedBox inside;
};

OutlinedBox outlinedBox(const ContextObject& context, Shape shape, RECT bounds, SIZE corner)
{
    // Nothing can be seen farther away, and the outline needs room.
    bounds = { pixelAt(bounds.left), pixelAt(bounds.top), pixelAt(bounds.right), pixelAt(bounds.bottom) };
    const PenObject& pen = *context.state.pen.object;
    INT width = pen.width;
    // Outside the advanced mode, the right and bottom edges do not belong to the shape.
    const INT edge = context.state.graphicsMode == GM_ADVANCED ? 0 : 1;
    if (pen.style == PS_NULL) {
        width = 0;
        // Without an outline the shape loses one more row and column in the compatible mode, and
        // the inside is the whole.
        bounds.right -= edge;
        bounds.bottom -= edge;
    } else if (!pen.isInsideFrame()) {
        // The pen is centred on the edge. From 0 to 10 with width 3 and edge 1, the whole goes
        // from -1 to 11: the outline takes -1 to 1 and 8 to 10.
        bounds = { bounds.left - width / 2, bounds.top - width / 2, bounds.right - edge + (width + 1) / 2,
            bounds.bottom - edge + (width + 1) / 2 };
    } else if (shape == Shape::Ellipse) {
        // Its curve touches the middle of the first pixels and covers nothing there.
        ++bounds.left;
        ++bounds.top;
    }
    const RECT pixels = context.pixelsOf(bounds);
    // The corner is given as the width and height of a full ellipse, hence the halves. Only the
    // other shapes use it.
    const RoundedBox whole = shape == Shape::Ellipse
        ? RoundedBox::ellipse(pixels)
        : RoundedBox(pixels, corner.cx / 2.0 * context.scaleX(), corner.cy / 2.0 * context.scaleY());
    const RoundedBox inside =
        width ? whole.shrunk(thickness(context.scaleX(), width), thickness(context.scaleY(), width)) : whole;
    return { whole, inside };
}

BOOL drawShape(HDC handle, Shape shape, const RECT& bounds, SIZE corner)
{
    ContextObject* context = contextOf(handle);
    if (!context)
        return FALSE;
    const auto [whole, inside] = outlinedBox(*context, shape, bounds, corner);
    const auto operation = RasterOperation::ofMixMode(context->state.mixMode);
    DrawingStep step(*context);
    // The two paintings share no pixel. Otherwise an operation that depends on what is there, such
    // as XOR, would be applied twice where they meet.
    step.paint(inside.pixels(step.limits()), *context->state.brush.object, operation);
    step.paint(whole.pixelsAround(inside, step.limits()), *context->state.pen.object->brush, operation);
    return TRUE;
}

}

BOOL Rectangle(HDC context, INT left, INT top, INT right, INT bottom)
{
    return drawShape(context, Shape::Rectangle, { left, top, right, bottom }, {});
}

BOOL Ellipse(HDC context, INT left, INT top, INT right, INT bottom)
{
    return drawShape(context, Shape::Ellipse, { left, top, right, bottom }, {});
}

BOOL RoundRect(HDC context, INT left, INT top, INT right, INT bottom, INT cornerWidth, INT cornerHeight)
{
    return drawShape(
        context, Shape::RoundRectangle, { left, top, right, bottom }, { cornerWidth, cornerHeight });
}
