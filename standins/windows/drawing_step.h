#pragma once

#include "standins/windows/context_object.h"
#include "standins/windows/raster_operation.h"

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

// Lives while a call draws on a context: the pixels that it works on, and where it may change them.
class DrawingStep
{
public:
    explicit DrawingStep(ContextObject& context);
    ~DrawingStep();
    DrawingStep(const DrawingStep&) = delete;
    DrawingStep& operator=(const DrawingStep&) = delete;

    Surface& surface() { return *surface_; }
    POINT origin() const { return origin_; }

    // Fills the parts, given in pixels of the context, which do not overlap.
    void paint(std::span<const RECT> parts, const BrushObject& brush, RasterOperation operation);
    void paint(const RECT& part, const BrushObject& brush, RasterOperation operation)
    {
        paint({ &part, 1 }, brush, operation);
    }

    // Calls back for each piece of the rectangle that may be changed, in pixels of the surface.
    template <class Change> void change(const RECT& part, Change change)
    {
        const RECT wanted = moved(part, origin_.x, origin_.y);
        for (const RECT& piece : area_.rectangles()) {
            const RECT changed = intersection(wanted, piece);
            if (isEmpty(changed))
                continue;
            if (bitmap_)
                bitmap_->unpack(changed);
            change(changed);
            if (bitmap_)
                bitmap_->pack(changed);
            changed_ = united(changed_, changed);
        }
    }

    // Nothing outside can be drawn; in pixels of the context.
    RECT limits() const { return moved(area_.bounds(), -origin_.x, -origin_.y); }

private:
    const ContextState& state_;
    std::shared_ptr<Surface> surface_;
    POINT origin_;
    const Region& area_;
    // Null for a window and the screen.
    std::shared_ptr<const BitmapObject> bitmap_;
    RECT changed_ = {};
};
