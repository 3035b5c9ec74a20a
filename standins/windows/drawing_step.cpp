/*
 * Fills parts of a surface with a brush and reports what a drawing call changed. paint passes each
 * part to change, which cuts it to the drawable area and unpacks and packs a selected bitmap
 * around the pixel work. The destructor then tells the surface once, with one rectangle around all
 * changes.
 */
#include "standins/windows/drawing_step.h"

#include "standins/windows/brush_pixels.h"

#include <algorithm>

namespace {

constexpr uint32_t kOpaque = 0xFF000000;

}

DrawingStep::DrawingStep(ContextObject& context)
    : state_(context.state)
    , surface_(context.target().surface)
    , origin_(context.target().origin)
    , area_(context.drawableArea())
    , bitmap_(context.ground == ContextObject::Ground::Bitmap ? state_.bitmap.object : nullptr)
{
}

DrawingStep::~DrawingStep()
{
    if (!isEmpty(changed_))
        surface_->noteChange(changed_);
}

void DrawingStep::paint(std::span<const RECT> parts, const BrushObject& brush, RasterOperation operation)
{
    if (brush.isNull)
        return;
    const BrushPixels pixels(brush, state_, origin_);
    const bool isPlain = pixels.isSolid() && !operation.needsTarget();
    // With a solid brush and an operation that ignores the target, this one pixel holds for the
    // whole fill.
    const uint32_t plain = operation(pixels.at(0, 0), 0, 0) | kOpaque;
    for (const RECT& part : parts)
        change(part, [&](const RECT& changed) {
            for (INT y = changed.top; y < changed.bottom; ++y) {
                uint32_t* row = surface_->row(y);
                if (isPlain)
                    std::fill(row + changed.left, row + changed.right, plain);
                else
                    for (INT x = changed.left; x < changed.right; ++x)
                        row[x] = operation(pixels.at(x, y), 0, row[x]) | kOpaque;
            }
            // An operation that reads the target lets the old content show through, so it does not
            // count as a cover.
            if (!operation.needsTarget())
                surface_->noteCover(changed);
        });
}
