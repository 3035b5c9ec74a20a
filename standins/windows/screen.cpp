/*
 * Composes the windows of the desktop into one surface that spans the bounding box of the
 * monitors. Changed areas gather in changes_, in screen coordinates; refreshed() fills just these
 * with the desktop colour and paints the windows over them. The surface starts at the top left
 * corner of bounds(), so places are shifted by it: with a monitor at -1920, a window at x 100
 * begins in column 2020. setMonitors() drops the surface, and refreshed() makes it again.
 */
#include "standins/windows/screen.h"

#include "standins/windows/desktop.h"
#include "standins/windows/window_layout.h"

#include <algorithm>
#include <ranges>

namespace {

constexpr uint32_t kDesktopColour = 0xFF3A6EA5;
constexpr uint32_t kOpaque = 0xFF000000;

// Weighs each colour channel by opacity, where 255 gives above and 0 gives below; adding 127
// rounds to the nearest value. 200 over 100 at opacity 128 is (38300 + 127) / 255 = 150.
uint32_t mixed(uint32_t below, uint32_t above, uint32_t opacity)
{
    uint32_t result = kOpaque;
    for (const int shift : { 0, 8, 16 }) {
        const uint32_t sum = (above >> shift & 0xFF) * opacity + (below >> shift & 0xFF) * (255 - opacity);
        result |= (sum + 127) / 255 << shift;
    }
    return result;
}

void mixInto(Surface& screen, const Region& area, const Window& window, POINT offset)
{
    const Surface& from = *window.surface;
    for (const RECT& wanted : area.rectangles()) {
        // Clipping to both surfaces keeps the two row accesses below within their pixels.
        const RECT part =
            intersection(intersection(wanted, screen.bounds()), moved(from.bounds(), offset.x, offset.y));
        for (INT y = part.top; y < part.bottom; ++y)
            for (INT x = part.left; x < part.right; ++x) {
                const uint32_t above = from.row(y - offset.y)[x - offset.x];
                // The alpha byte of the window's pixel does not count in this comparison.
                if (window.transparentColour && (above | kOpaque) == pixelOf(*window.transparentColour))
                    continue;
                uint32_t& below = screen.row(y)[x];
                below = mixed(below, above, window.opacity);
            }
    }
}

}

Screen& Screen::instance()
{
    // Deliberately on the heap and not destroyed, so it can still be used while other static
    // objects are torn down.
    static auto& screen = *new Screen;
    return screen;
}

Screen::Screen()
{
    setMonitors({});
}

void Screen::setMonitors(std::vector<WindowsDriver::Monitor> monitors)
{
    monitors_ = std::move(monitors);
    if (monitors_.empty())
        monitors_.emplace_back();
    // Made when somebody looks.
    surface_ = nullptr;
}

RECT Screen::bounds() const
{
    Region all;
    for (const WindowsDriver::Monitor& monitor : monitors_)
        all |= Region(monitor.area);
    return all.bounds();
}

Surface& Screen::refreshed()
{
    const RECT all = bounds();
    if (!surface_) {
        surface_ = std::make_shared<Surface>(all.right - all.left, all.bottom - all.top);
        // A new surface has no picture yet, so all of it must be painted.
        changes_ = Region(all);
    }
    const WindowHold desktop = Desktop::instance().windows.desktop();
    for (const Window* window : desktop->children) {
        const POINT corner = window->origin();
        if (window->surface && window->isVisible())
            changes_ |= moved(window->surface->takeChanges(), corner.x, corner.y);
    }
    if (changes_.isEmpty())
        return *surface_;

    surface_->fill(moved(changes_, -all.left, -all.top), kDesktopColour);
    // From the last child to the first, so the first one ends up on top.
    for (const Window* window : desktop->children | std::views::reverse) {
        if (!window->surface || !window->isVisible())
            continue;
        const RECT place = placeOnScreen(*window);
        Region area = changes_ & Region(place);
        if (window->shape)
            area &= moved(*window->shape, place.left, place.top);
        // Only now, since changes_, place and the moved shape are all in screen coordinates.
        area.translate(-all.left, -all.top);
        const POINT offset { place.left - all.left, place.top - all.top };
        if (window->hasExtended(WS_EX_LAYERED) && (window->opacity < 255 || window->transparentColour))
            mixInto(*surface_, area, *window, offset);
        else
            surface_->copy(area, *window->surface, offset);
    }
    changes_ = {};
    return *surface_;
}

DrawingTarget Screen::target()
{
    // Must come first: the surface may not exist before it, and it is dereferenced below.
    refreshed();
    const RECT all = bounds();
    return { surface_, { -all.left, -all.top }, { surface_->width(), surface_->height() },
        Region(surface_->bounds()) };
}

Surface& screenSurface()
{
    return Screen::instance().refreshed();
}
