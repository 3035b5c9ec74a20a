/*
 * Finds where a context draws and converts between logical units and pixels. `target` keeps its
 * result together with the drawable area until `forgetTarget` is called or, for a window, the
 * layout stamp changes; a screen is looked up each time. `drawableArea` therefore calls `target`
 * first. Conversions scale, add `offset` and round with `pixelAt`.
 */
#include "standins/windows/drawing/context_object.h"
#include <algorithm>
#include <cmath>

Selected<BitmapObject> ContextState::noBitmap()
{
    static const auto pixel = std::make_shared<BitmapObject>(1, 1, PixelFormat::monochrome());
    static const HGDIOBJ handle = addStockObject(pixel);
    return { handle, pixel };
}

const DrawingTarget& ContextObject::target()
{
    // What lies under a window that changes is drawn into the screen when the screen is read.
    if (m_isTargetKnown && ground != Ground::Screen
        && (ground != Ground::Window || m_layout == layoutStamp()))
        return m_target;
    if (ground == Ground::Bitmap) {
        const auto& surface = state.bitmap.object->surface();
        m_target = { surface, {}, { surface->width(), surface->height() }, Region(surface->bounds()) };
    } else if (ground != Ground::Nothing) {
        m_target = drawingTarget(window, part);
    }
    m_drawableArea = m_target.visible;
    // Both limits count from the context's origin and the visible area from the surface's, so they
    // are moved before they are cut out of it.
    for (const auto& limit : { state.clip, paintedArea })
        if (limit)
            m_drawableArea &= moved(*limit, m_target.origin.x, m_target.origin.y);
    m_layout = layoutStamp();
    m_isTargetKnown = true;
    return m_target;
}

const Region& ContextObject::drawableArea()
{
    target();
    return m_drawableArea;
}

PathPoint ContextObject::offset() const
{
    // Turned into double before subtracting, so that origins far apart do not overflow.
    return { static_cast<double>(state.viewportOrigin.x) - state.windowOrigin.x + state.transform.eDx,
        static_cast<double>(state.viewportOrigin.y) - state.windowOrigin.y + state.transform.eDy };
}

POINT ContextObject::pixelOf(POINT point) const
{
    const PathPoint shift = offset();
    // The offset is not scaled: with scale 2, window origin 10 and viewport origin 5, x = 20
    // becomes 40 - 5 = 35.
    return { pixelAt(point.x * scaleX() + shift.x), pixelAt(point.y * scaleY() + shift.y) };
}

RECT ContextObject::pixelsOf(const RECT& rectangle) const
{
    const POINT corner = pixelOf({ rectangle.left, rectangle.top });
    const POINT opposite = pixelOf({ rectangle.right, rectangle.bottom });
    return { corner.x, corner.y, opposite.x, opposite.y };
}

RECT ContextObject::logicalOf(const RECT& pixels) const
{
    const PathPoint shift = offset();
    // The way back divides, so the scale must not be 0, which SetWorldTransform sees to.
    const auto x = [&](INT pixel) { return pixelAt((pixel - shift.x) / scaleX()); };
    const auto y = [&](INT pixel) { return pixelAt((pixel - shift.y) / scaleY()); };
    return { x(pixels.left), y(pixels.top), x(pixels.right), y(pixels.bottom) };
}

INT pixelAt(double coordinate)
{
    constexpr double kFarthest = 1 << 28;
    // Halves go up: 1.5 becomes 2 and -1.5 becomes -1. The limits come first because a cast of a
    // value beyond INT is undefined; a NaN ends at the lower limit.
    return static_cast<INT>(std::floor(std::fmin(std::fmax(coordinate, -kFarthest), kFarthest) + 0.5));
}

INT thickness(double scale, INT width)
{
    return std::max(pixelAt(scale * width), 1);
}
