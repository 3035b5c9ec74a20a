/*
 * Finds the window at a place by walking the tree from the front and then asking the candidates
 * themselves. windowAt gathers handles through collectAt and sends WM_NCHITTEST to one after the
 * other until an answer is not HTTRANSPARENT. ChildWindowFromPoint asks nobody and goes by
 * rectangles alone.
 */
#include "standins/windows/windowing/window_hit.h"

#include "standins/windows/windowing/desktop.h"
#include "standins/windows/windowing/window_layout.h"

namespace {

bool covers(const Window& window, POINT place)
{
    const RECT all = placeOnScreen(window);
    return contains(all, place)
        && (!window.shape || window.shape->contains({ place.x - all.left, place.y - all.top }));
}

bool canBeHit(const Window& window)
{
    // A layered window that calls itself transparent is there to be seen only.
    const bool isOnlySeen = window.hasExtended(WS_EX_LAYERED | WS_EX_TRANSPARENT);
    return window.has(WS_VISIBLE) && !window.has(WS_MINIMIZE) && !isOnlySeen
        && (window.isTopLevel() || !window.has(WS_DISABLED));
}

// All windows there, in the order in which they are asked.
void collectAt(const Window& parent, POINT place, std::vector<HWND>& found)
{
    // What lies inside a child is added before the child itself. If A in front contains B, and C
    // is behind, the order is B, A, C.
    for (const Window* child : parent.children) {
        if (!canBeHit(*child) || !covers(*child, place))
            continue;
        const POINT corner = child->origin();
        if (contains(child->client, { place.x - corner.x, place.y - corner.y }))
            collectAt(*child, place, found);
        found.push_back(child->handle);
    }
}

}

WindowHit windowAt(POINT place)
{
    std::vector<HWND> found;
    // The list is complete before anyone is asked, since a procedure may destroy windows and so
    // change the children being walked.
    collectAt(*Desktop::instance().windows.desktop(), place, found);
    for (const HWND window : found) {
        const auto part = SendMessageW(window, WM_NCHITTEST, 0, MAKELPARAM(place.x, place.y));
        if (part != HTTRANSPARENT)
            return { window, static_cast<INT>(part) };
    }
    return {};
}

HWND WindowFromPoint(POINT place)
{
    const HWND found = windowAt(place).window;
    return found ? found : GetDesktopWindow();
}

HWND ChildWindowFromPoint(HWND handle, POINT place)
{
    const WindowHold parent = windowOf(handle);
    if (!parent)
        return nullptr;
    const SIZE size = parent->clientSize();
    if (!contains(RECT { 0, 0, size.cx, size.cy }, place))
        return nullptr;
    // The place is already in the parent's client coordinates, as child->place is. Hidden and
    // disabled children count too.
    for (const Window* child : parent->children)
        if (contains(child->place, place))
            return child->handle;
    return handle;
}
