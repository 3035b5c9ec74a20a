/*
 * Works out which part of a window shows on the screen, and keeps pixels and redrawing in step
 * when windows change. visibleArea cuts an area down by the parents and by the windows in front;
 * drawingTarget and LayoutChange build on it. A top-level window owns one surface that all windows
 * inside it share, so areas are computed on the screen and then moved to that window's corner. A
 * LayoutChange has to be made before the change and end after it, as it compares the two states.
 */
#include "standins/windows/windowing/window_layout.h"

#include "standins/windows/drawing/context_object.h"
#include "standins/windows/painting.h"
#include "standins/windows/windowing/screen.h"
#include "standins/windows/windowing/updates.h"

namespace {

// Raised at the end of each LayoutChange. An unchanged stamp means that none has ended in between.
uint64_t layoutChanges = 1;

Region areaOf(const Window& window)
{
    const RECT place = placeOnScreen(window);
    return window.shape ? moved(*window.shape, place.left, place.top) & Region(place) : Region(place);
}

// Takes away what the parent's children cover, from the front to the last one. Most windows do not overlap,
// and that has to be seen quickly: there may be thousands.
void uncover(Region& area, const Window& parent, const Window* last = nullptr)
{
    const POINT origin = parent.clientOrigin();
    // The bounds are brought into the parent's client coordinates, where child->place is, so a
    // child that is out of the way costs one comparison. With the client area at 100, 50, an area
    // starting at 110, 60 starts at 10, 10 here.
    RECT bounds = moved(area.bounds(), -origin.x, -origin.y);
    for (const Window* child : parent.children) {
        // Children run from the front, so those after the last one lie behind it and cover nothing
        // of it.
        if (child == last)
            return;
        if (!child->has(WS_VISIBLE) || isEmpty(intersection(bounds, child->place)))
            continue;
        area -= areaOf(*child);
        bounds = moved(area.bounds(), -origin.x, -origin.y);
    }
}

RECT clientOnScreen(const Window& window)
{
    const POINT origin = window.clientOrigin();
    const SIZE size = window.clientSize();
    return { origin.x, origin.y, origin.x + size.cx, origin.y + size.cy };
}

}

RECT placeOnScreen(const Window& window)
{
    const POINT origin = window.origin();
    const SIZE size = window.size();
    return { origin.x, origin.y, origin.x + size.cx, origin.y + size.cy };
}

Region visibleArea(const Window& window, TargetPart part)
{
    return visibleArea(window, part, Region(placeOnScreen(window)));
}

Region visibleArea(const Window& window, TargetPart part, Region area)
{
    // The desktop and destroyed windows have no parent and have to be turned away here, because
    // the loop below follows parents until it meets a top-level window.
    if (!window.isVisible() || window.isDesktop())
        return {};
    area &= Region(part == TargetPart::Client ? clientOnScreen(window) : placeOnScreen(window));
    if (part == TargetPart::Client && window.has(WS_CLIPCHILDREN))
        uncover(area, window);
    // Each step up cuts by the shape, by siblings in front if the style asks for it, and by the
    // parent's client area. A child from 10 to 90 in a client area 60 wide ends at 60.
    for (const Window* each = &window; !each->isTopLevel(); each = each->parent) {
        if (each->shape)
            area &= areaOf(*each);
        if (each->has(WS_CLIPSIBLINGS))
            uncover(area, *each->parent, each);
        area &= Region(clientOnScreen(*each->parent));
    }
    return area;
}

void fitSurface(Window& window)
{
    constexpr uint32_t kNotDrawnYet = 0xFFF0F0F0;
    const SIZE size = window.size();
    // The exchange happens only when the window cannot be seen. It lets go of the surface and
    // tells whether there was one, so forgetPixels is not called again for a window without
    // pixels.
    if (!window.isVisible() && std::exchange(window.surface, nullptr))
        forgetPixels(window);
    if (!window.isVisible())
        return;
    if (!window.surface)
        window.surface = std::make_shared<Surface>(size.cx, size.cy, kNotDrawnYet);
    else if (size.cx != window.surface->width() || size.cy != window.surface->height())
        window.surface->resize(size.cx, size.cy, kNotDrawnYet);
}

uint64_t layoutStamp()
{
    return layoutChanges;
}

DrawingTarget drawingTarget(HWND handle, TargetPart part)
{
    const WindowHold window = handle ? windowOf(handle) : nullptr;
    if (!handle || (window && window->isDesktop()))
        return Screen::instance().target();
    if (!window)
        return {};
    const Window& top = topLevelOf(*window);
    const POINT corner = top.origin();
    const POINT origin = part == TargetPart::Client ? window->clientOrigin() : window->origin();
    const SIZE size = part == TargetPart::Client ? window->clientSize() : window->size();
    // The surface starts at the top-level window's corner. With that at 200, 100 and a client area
    // at 230, 160, drawing starts at 30, 60.
    return { top.surface, { origin.x - corner.x, origin.y - corner.y }, size,
        moved(visibleArea(*window, part), -corner.x, -corner.y) };
}

LayoutChange::LayoutChange(Window& window, Pixels pixels)
    : m_window(window)
    , m_pixels(pixels)
    , m_oldPlace(placeOnScreen(window))
    , m_oldClientOrigin(window.clientOrigin())
    , m_oldArea(visibleArea(window, TargetPart::Window))
{
}

LayoutChange::~LayoutChange()
{
    ++layoutChanges;
    // This comes first, so that the surface has its new size before anything is marked for
    // drawing.
    if (m_window.isTopLevel())
        followTopLevel();

    const POINT origin = m_window.clientOrigin();
    const POINT step { origin.x - m_oldClientOrigin.x, origin.y - m_oldClientOrigin.y };
    const Region area = visibleArea(m_window, TargetPart::Window);
    // Only pixels that were visible before and still are after the step can be kept. A child
    // visible from 0 to 80 moves 20 to the right and now shows from 0 to 100: 20 to 100 is kept,
    // and 0 to 20 has to be drawn.
    const Region kept = m_pixels == Pixels::Keep ? moved(m_oldArea, step.x, step.y) & area : Region();
    if (!m_window.isTopLevel()) {
        const Window& top = topLevelOf(m_window);
        const POINT corner = top.origin();
        // Only windows inside another need the copy; a top-level window's pixels are stored
        // relative to itself and do not move within its surface.
        if ((step.x || step.y) && top.surface)
            top.surface->copy(moved(kept, -corner.x, -corner.y), *top.surface, step);
        const POINT parent = m_window.parent->clientOrigin();
        // What the window no longer covers belongs to the parent and to the siblings behind, hence
        // RDW_ALLCHILDREN.
        markForDrawing(*m_window.parent, moved(m_oldArea - area, -parent.x, -parent.y),
            RDW_INVALIDATE | RDW_ERASE | RDW_ALLCHILDREN);
    }
    markForDrawing(m_window, moved(area - kept, -origin.x, -origin.y),
        RDW_INVALIDATE | RDW_ERASE | RDW_FRAME | RDW_ALLCHILDREN);
}

void LayoutChange::followTopLevel()
{
    Screen::instance().noteChange(m_oldPlace);
    Screen::instance().noteChange(placeOnScreen(m_window));
    fitSurface(m_window);
}
