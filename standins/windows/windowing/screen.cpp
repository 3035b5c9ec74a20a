/*
 * Puts the picture of the whole screen together from the surfaces of the top windows. Changed
 * areas gather in m_changes, in screen coordinates, both from noteChange and from the windows' own
 * surfaces. refreshed() then repaints just those areas, from the desktop's ground up to the
 * frontmost window, and empties the list. New monitors drop the picture, and the next refresh
 * makes it again in full.
 */
#include "standins/windows/windowing/screen.h"

#include "standins/windows/windowing/desktop.h"
#include "standins/windows/windowing/window_layout.h"
#include <algorithm>
#include <ranges>

namespace {

constexpr uint32_t kDesktopColor = 0xFF3A6EA5;
constexpr uint32_t kOpaque = 0xFF000000;

uint32_t mixed(uint32_t below, uint32_t above, uint32_t opacity)
{
    uint32_t result = kOpaque;
    for (const int shift : { 0, 8, 16 }) {
        // Weighs each colour channel and rounds to the nearest: 200 above 100 at opacity 128 gives
        // (25600 + 12700 + 127) / 255 = 150. The result is opaque whatever the alpha of the two.
        const uint32_t sum = (above >> shift & 0xFF) * opacity + (below >> shift & 0xFF) * (255 - opacity);
        result |= (sum + 127) / 255 << shift;
    }
    return result;
}

void mixInto(Surface& screen, const Region& area, const Window& window, POINT offset)
{
    const Surface& from = *window.surface;
    for (const RECT& wanted : area.rectangles()) {
        // The loops below index rows directly, so the part must lie within both the screen and the
        // window's surface.
        const RECT part =
            intersection(intersection(wanted, screen.bounds()), moved(from.bounds(), offset.x, offset.y));
        for (INT y = part.top; y < part.bottom; ++y)
            for (INT x = part.left; x < part.right; ++x) {
                const uint32_t above = from.row(y - offset.y)[x - offset.x];
                // Alpha is set to full before comparing, so a pixel matches the key by its colour
                // alone.
                if (window.transparentColor && (above | kOpaque) == pixelOf(*window.transparentColor))
                    continue;
                uint32_t& below = screen.row(y)[x];
                below = mixed(below, above, window.opacity);
            }
    }
}

}

Screen& Screen::instance()
{
    static auto& screen = *new Screen;
    return screen;
}

Screen::Screen()
{
    setMonitors({});
}

void Screen::setMonitors(std::vector<WindowsDriver::Monitor> monitors)
{
    m_monitors = std::move(monitors);
    // One default monitor stands in for none, as scaled() takes the first without asking.
    if (m_monitors.empty())
        m_monitors.emplace_back();
    // Made when the screen is read.
    m_surface = nullptr;
}

RECT Screen::bounds() const
{
    Region all;
    for (const WindowsDriver::Monitor& monitor : m_monitors)
        all |= Region(monitor.area);
    return all.bounds();
}

INT Screen::scaled(INT size) const
{
    // At 144 dots an inch a size of 10 becomes 10 * 144 / 96 = 15.
    return size * m_monitors.front().dotsPerInch.cx / 96;
}

Surface& Screen::refreshed()
{
    const RECT all = bounds();
    if (!m_surface) {
        m_surface = std::make_shared<Surface>(all.right - all.left, all.bottom - all.top);
        // A new surface holds nothing yet, so everything is due, whatever was noted before.
        m_changes = Region(all);
    }
    const WindowHold desktop = Desktop::instance().windows.desktop();
    // All changes are collected before anything is painted, since a change in one window also
    // needs the others at that place painted again.
    for (const Window* window : desktop->children) {
        const POINT corner = window->origin();
        if (window->surface && window->isVisible())
            m_changes |= moved(window->surface->takeChanges(), corner.x, corner.y);
    }
    if (m_changes.isEmpty())
        return *m_surface;

    m_surface->fill(moved(m_changes, -all.left, -all.top), kDesktopColor);
    // The children stand front to back; reversed, each window covers those behind it.
    for (const Window* window : desktop->children | std::views::reverse) {
        if (!window->surface || !window->isVisible())
            continue;
        const RECT place = placeOnScreen(*window);
        Region area = m_changes & Region(place);
        if (window->shape)
            area &= moved(*window->shape, place.left, place.top);
        // The surface starts at 0, 0, but the screen may not: with a monitor to the left of the
        // primary one, all.left is negative and is added back here.
        area.translate(-all.left, -all.top);
        const POINT offset { place.left - all.left, place.top - all.top };
        if (window->hasExtended(WS_EX_LAYERED) && (window->opacity < 255 || window->transparentColor))
            mixInto(*m_surface, area, *window, offset);
        else
            m_surface->copy(area, *window->surface, offset);
    }
    m_changes = {};
    return *m_surface;
}

DrawingTarget Screen::target()
{
    // Must come first: until then m_surface may be null.
    refreshed();
    const RECT all = bounds();
    return { m_surface, { -all.left, -all.top }, { m_surface->width(), m_surface->height() },
        Region(m_surface->bounds()) };
}

Surface& screenSurface()
{
    return Screen::instance().refreshed();
}
