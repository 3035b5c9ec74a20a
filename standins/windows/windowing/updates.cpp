/*
 * Tracks what each window still has to draw and sends the messages for it. markForDrawing records
 * the area, the ground and the frame as due and passes them down to the children. drawNow sends
 * what is due at once, while nextToDraw finds the next window for a later WM_PAINT. Frames are
 * drawn by either as soon as they are met.
 */
#include "standins/windows/windowing/updates.h"

#include "standins/windows/painting.h"
#include "standins/windows/windowing/desktop.h"
#include "standins/windows/windowing/window_layout.h"

namespace {

// Whether what is done to a window is done to those within it.
bool includesChildren(const Window& window, UINT flags)
{
    if (flags & (RDW_ALLCHILDREN | RDW_NOCHILDREN))
        return flags & RDW_ALLCHILDREN;
    return !window.has(WS_CLIPCHILDREN);
}

const Window* findWaiting(const Window& window)
{
    // A window comes before its children, and the desktop itself never waits.
    if (!window.isDesktop() && (window.isFrameDue || !window.update.isEmpty()))
        return &window;
    for (const Window* child : window.children)
        if (child->has(WS_VISIBLE) && !child->has(WS_MINIMIZE))
            if (const Window* found = findWaiting(*child))
                return found;
    return nullptr;
}

// The frame is never left to the program's next turn.
void drawFrameIfDue(const WindowHold& window)
{
    // Cleared before sending, so that a frame marked again by the handler stays due.
    if (std::exchange(window->isFrameDue, false))
        SendMessageW(window->handle, WM_NCPAINT, 1, 0);
}

}

void markForDrawing(Window& window, const Region& area, UINT flags)
{
    if (area.isEmpty() || !window.isVisible())
        return;
    if (!window.isDesktop()) {
        const POINT origin = window.clientOrigin();
        if (flags & RDW_INVALIDATE) {
            // visibleArea works in screen coordinates, so the area is moved there and back.
            // Covered parts are left out.
            const Region part =
                moved(visibleArea(window, TargetPart::Client, moved(area, origin.x, origin.y)), -origin.x,
                    -origin.y);
            window.update |= part;
            window.isGroundDue |= (flags & RDW_ERASE) && !part.isEmpty();
            window.isFrameDue |= (flags & RDW_FRAME) != 0;
        }
        if (flags & RDW_VALIDATE)
            window.update -= area;
        // With nothing left to draw, no ground is due either.
        if ((flags & RDW_NOERASE) || window.update.isEmpty())
            window.isGroundDue = false;
    }
    if (!includesChildren(window, flags))
        return;
    // The area moves on into the child's client coordinates: for a child at 20, 10 whose client
    // area starts at 2, 2, the point 30, 30 becomes 8, 18.
    for (Window* child : window.children)
        if (child->has(WS_VISIBLE) && area.intersects(child->place))
            markForDrawing(*child,
                moved(area, -child->place.left - child->client.left, -child->place.top - child->client.top),
                flags);
}

void drawNow(HWND handle, UINT flags)
{
    // Looked up by handle at each level, as a handler called before may have deleted the window.
    const WindowHold window = Desktop::instance().windows.find(handle);
    if (!window || !window->isVisible())
        return;
    drawFrameIfDue(window);
    if (!window->update.isEmpty())
        SendMessageW(handle, WM_PAINT, 0, 0);
    if (includesChildren(*window, flags))
        for (const HWND child : Desktop::instance().windows.childrenOf(handle))
            drawNow(child, flags);
}

HWND nextToDraw()
{
    WindowList& windows = Desktop::instance().windows;
    for (;;) {
        const Window* waiting = findWaiting(*windows.desktop());
        if (!waiting)
            return nullptr;
        if (!waiting->isFrameDue)
            return waiting->handle;
        // The handler may change any window, so the search then starts again from the desktop.
        drawFrameIfDue(windows.find(waiting->handle));
    }
}
