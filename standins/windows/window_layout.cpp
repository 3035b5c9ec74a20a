/*
 * Works out where windows lie on the screen and which part of each can be drawn on, and repairs
 * the picture after a window moves, resizes, shows or hides. Places are computed in screen
 * coordinates, then shifted to the corner of the top-level window, whose surface is shared by all
 * windows within it. A LayoutChange must be made before the change and end after it, because its
 * destructor compares the old layout with the new one.
 */
#include "standins/windows/window_layout.h"

#include "standins/windows/painting.h"
#include "standins/windows/screen.h"
#include "standins/windows/updates.h"

namespace {

// Starts at 1 and only rises, so a stamp of 0 matches no layout.
uint64_t layoutChanges = 1;

// A shape is kept relative to the window's corner, so it is shifted to the screen and then cut to
// the rectangle.
Region areaOf(const Window& window)
{
    const RECT place = placeOnScreen(window);
    return window.shape ? moved(*window.shape, place.left, place.top) & Region(place) : Region(place);
}

// Takes away what a window covers. Most windows do not overlap, and that is quickly seen.
void uncover(Region& area, const Window& window)
{
    if (window.has(WS_VISIBLE) && area.intersects(placeOnScreen(window)))
        area -= areaOf(window);
}

// Children are listed from front to back: those before the window cover it, and the walk stops at
// the window itself.
void uncoverSiblings(Region& area, const Window& window)
{
    for (const Window* sibling : window.parent->children) {
        if (sibling == &window)
            return;
        uncover(area, *sibling);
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
    if (!window.isVisible() || window.isDesktop())
        return {};
    Region area(part == TargetPart::Client ? clientOnScreen(window) : placeOnScreen(window));
    if (part == TargetPart::Client && window.has(WS_CLIPCHILDREN))
        for (const Window* child : window.children)
            uncover(area, *child);
    // Climbs to the top-level window, cutting by each shape, by siblings in front and by the
    // parent's client area. For a top-level window the loop does not run: it has its own surface,
    // so other top-level windows take nothing away here.
    for (const Window* each = &window; !each->isTopLevel(); each = each->parent) {
        if (each->shape)
            area &= areaOf(*each);
        if (each->has(WS_CLIPSIBLINGS))
            uncoverSiblings(area, *each);
        area &= Region(clientOnScreen(*each->parent));
    }
    return area;
}

void fitSurface(Window& window)
{
    constexpr uint32_t kNotDrawnYet = 0xFFF0F0F0;
    const SIZE size = window.size();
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
    // With the top-level corner at (100, 50) and a client origin of (108, 80), drawing starts at
    // (8, 30) on the surface.
    const Window& top = topLevelOf(*window);
    const POINT corner = top.origin();
    const POINT origin = part == TargetPart::Client ? window->clientOrigin() : window->origin();
    const SIZE size = part == TargetPart::Client ? window->clientSize() : window->size();
    return { top.surface, { origin.x - corner.x, origin.y - corner.y }, size,
        moved(visibleArea(*window, part), -corner.x, -corner.y) };
}

LayoutChange::LayoutChange(Window& window, Pixels pixels)
    : window_(window)
    , pixels_(pixels)
    , oldPlace_(placeOnScreen(window))
    , oldClientOrigin_(window.clientOrigin())
    , oldArea_(visibleArea(window, TargetPart::Window))
{
}

LayoutChange::~LayoutChange()
{
    ++layoutChanges;
    if (window_.isTopLevel())
        followTopLevel();

    const POINT origin = window_.clientOrigin();
    const POINT step { origin.x - oldClientOrigin_.x, origin.y - oldClientOrigin_.y };
    const Region area = visibleArea(window_, TargetPart::Window);
    // Only pixels seen both before and after the change can be kept. A client origin going from
    // (10, 10) to (15, 10) gives a step of (5, 0).
    const Region kept = pixels_ == Pixels::Keep ? moved(oldArea_, step.x, step.y) & area : Region();
    // A top-level window takes its surface along, so only windows within one need their pixels
    // copied.
    if (!window_.isTopLevel()) {
        const Window& top = topLevelOf(window_);
        const POINT corner = top.origin();
        if ((step.x || step.y) && top.surface)
            top.surface->copy(moved(kept, -corner.x, -corner.y), *top.surface, step);
        const POINT parent = window_.parent->clientOrigin();
        // What the window no longer covers must be drawn again by the parent and its children.
        markForDrawing(*window_.parent, moved(oldArea_ - area, -parent.x, -parent.y),
            RDW_INVALIDATE | RDW_ERASE | RDW_ALLCHILDREN);
    }
    markForDrawing(window_, moved(area - kept, -origin.x, -origin.y),
        RDW_INVALIDATE | RDW_ERASE | RDW_FRAME | RDW_ALLCHILDREN);
}

void LayoutChange::followTopLevel()
{
    Screen::instance().noteChange(oldPlace_);
    Screen::instance().noteChange(placeOnScreen(window_));
    fitSurface(window_);
}
