/*
 * Carries out drawing on a context's surface and reports it afterwards. paint passes each
 * rectangle through change, which clips it and gathers the bounds of what was touched, and the
 * destructor hands these bounds to the surface once.
 */
#include "standins/windows/drawing/drawing_step.h"

#include "standins/windows/drawing/brush_pixels.h"
#include <algorithm>
#include <new>

namespace {

constexpr uint32_t kOpaque = 0xFF000000;

}

// The state and the drawable area are held by reference, so the context must outlive the step.
DrawingStep::DrawingStep(ContextObject& context)
    : m_state(context.state)
    , m_surface(context.target().surface)
    , m_origin(context.target().origin)
    , m_area(context.drawableArea())
    , m_bitmap(context.ground == ContextObject::Ground::Bitmap ? m_state.bitmap.object : nullptr)
{
}

DrawingStep::~DrawingStep()
{
    if (isEmpty(m_changed))
        return;
    try {
        m_surface->noteChange(m_changed);
    } catch (const std::bad_alloc&) {
        // The picture is right. The screen shows it with the next change.
    }
}

void DrawingStep::paint(std::span<const RECT> parts, const BrushObject& brush, RasterOperation operation)
{
    if (brush.isNull)
        return;
    const BrushPixels pixels(brush, m_state, m_origin);
    // A solid brush with an operation that ignores the target gives one value for every pixel, so
    // whole rows can be filled at once.
    const bool isPlain = pixels.isSolid() && !operation.needsTarget();
    const uint32_t plain = operation(pixels.at(0, 0), 0, 0) | kOpaque;
    for (const RECT& part : parts)
        change(part, [&](const RECT& changed) {
            for (INT y = changed.top; y < changed.bottom; ++y) {
                uint32_t* row = m_surface->row(y);
                if (isPlain)
                    std::fill(row + changed.left, row + changed.right, plain);
                else
                    for (INT x = changed.left; x < changed.right; ++x)
                        row[x] = operation(pixels.at(x, y), 0, row[x]) | kOpaque;
            }
            // An operation that reads the target may let the old picture show through, so it does
            // not count as covering.
            if (!operation.needsTarget())
                m_surface->noteCover(changed);
        });
}
