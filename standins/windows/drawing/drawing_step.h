#pragma once

#include "standins/windows/drawing/context_object.h"
#include "standins/windows/drawing/raster_operation.h"
#include <span>

constexpr RECT united(const RECT& first, const RECT& second)
{
    if (isEmpty(first))
        return second;
    return { first.left < second.left ? first.left : second.left,
        first.top < second.top ? first.top : second.top,
        first.right > second.right ? first.right : second.right,
        first.bottom > second.bottom ? first.bottom : second.bottom };
}

// A brush may also be a colour of the system plus one. Null for a handle that is none.
std::shared_ptr<const BrushObject> fillingBrush(HBRUSH brush);

// Lives while a call draws on a context: the pixels that it works on, and where it may change them.
class DrawingStep
{
public:
    explicit DrawingStep(ContextObject& context);
    ~DrawingStep();
    DrawingStep(const DrawingStep&) = delete;
    DrawingStep& operator=(const DrawingStep&) = delete;

    Surface& surface() { return *m_surface; }
    POINT origin() const { return m_origin; }

    // Fills the parts, given in pixels of the context, which do not overlap.
    void paint(std::span<const RECT> parts, const BrushObject& brush, RasterOperation operation);
    void paint(const RECT& part, const BrushObject& brush, RasterOperation operation)
    {
        paint({ &part, 1 }, brush, operation);
    }

    // Calls back for each piece of the rectangle that may be changed, in pixels of the surface.
    template <class Change> void change(const RECT& part, Change change)
    {
        const RECT wanted = moved(part, m_origin.x, m_origin.y);
        for (const RECT& piece : m_area.rectangles()) {
            const RECT changed = intersection(wanted, piece);
            if (isEmpty(changed))
                continue;
            if (m_bitmap)
                m_bitmap->unpack(changed);
            change(changed);
            if (m_bitmap)
                m_bitmap->pack(changed);
            m_changed = united(m_changed, changed);
        }
    }

    // Nothing outside can be drawn; in pixels of the context.
    RECT limits() const { return moved(m_area.bounds(), -m_origin.x, -m_origin.y); }

private:
    const ContextState& m_state;
    std::shared_ptr<Surface> m_surface;
    POINT m_origin;
    const Region& m_area;
    // Null for a window and the screen.
    std::shared_ptr<const BitmapObject> m_bitmap;
    RECT m_changed = {};
};
