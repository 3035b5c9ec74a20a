/*
 * Keeps track of what each window still has to draw and hands it out for painting. The calls that
 * invalidate, validate or redraw all go through one helper, which settles the area and passes the
 * flags on. BeginPaint uses up the update region and gives a context clipped to it; scrolling
 * shifts pixels together with the parts that were still due. Update regions are in client
 * coordinates. The last functions set and read the shape of a window.
 */
#include "standins/windows/painting.h"

#include "standins/windows/device_context.h"
#include "standins/windows/drawing/gdi_object.h"
#include "standins/windows/region_handles.h"
#include "standins/windows/user/attendant.h"
#include "standins/windows/windowing/updates.h"
#include "standins/windows/windowing/window_layout.h"
#include <utility>

namespace {

Region wholeClient(const Window& window)
{
    RECT client {};
    GetClientRect(window.handle, &client);
    return Region(client);
}

// For no window the whole screen is meant.
BOOL mark(HWND handle, const RECT* rectangle, HRGN regionHandle, UINT flags)
{
    const WindowHold window = windowOf(handle ? handle : GetDesktopWindow());
    if (!window)
        return FALSE;
    Region area = rectangle ? Region(*rectangle) : wholeClient(*window);
    // A region takes precedence over a rectangle when both are given.
    if (regionHandle) {
        const auto* object = gdiObjectOf<RegionObject>(regionHandle);
        if (!object)
            return FALSE;
        area = object->region;
    }
    // Marking comes before drawing, so a call with both RDW_INVALIDATE and RDW_UPDATENOW draws the
    // area it has just added.
    if (flags & (RDW_INVALIDATE | RDW_VALIDATE))
        markForDrawing(*window, area, flags);
    if (flags & RDW_UPDATENOW)
        drawNow(window->handle, flags);
    return TRUE;
}

void eraseIfDue(const WindowHold& window, HDC context)
{
    if (!window->isGroundDue)
        return;
    // The ground stays due when the handler answers 0, that is, when nobody has erased it.
    window->isGroundDue = !SendMessageW(window->handle, WM_ERASEBKGND, reinterpret_cast<WPARAM>(context), 0);
}

void moveChildren(const Window& parent, const Region& area, POINT step)
{
    // Handles and places are collected first: SetWindowPos sends messages, and their handlers may
    // change the list of children. A child that is only partly inside the area moves as a whole.
    std::vector<std::pair<HWND, RECT>> moving;
    for (const Window* child : parent.children)
        if (area.intersects(child->place))
            moving.emplace_back(child->handle, child->place);
    for (const auto& [child, place] : moving)
        SetWindowPos(child, nullptr, place.left + step.x, place.top + step.y, 0, 0,
            SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE | SWP_NOCOPYBITS);
}

HDC paintingContext(const Window& window)
{
    const POINT origin = window.clientOrigin();
    // The update region counts from the client's corner, so it is shifted by the client's origin
    // to serve as the clip.
    const HRGN clip = addGdiObject(std::make_unique<RegionObject>(moved(window.update, origin.x, origin.y)));
    return GetDCEx(window.handle, clip, DCX_INTERSECTRGN);
}

}

HDC BeginPaint(HWND handle, PAINTSTRUCT* paint)
{
    const WindowHold window = windowOf(handle);
    if (!window || !paint)
        return nullptr;
    // Cleared before the message is sent, so that painting begun inside the handler does not send
    // it again. The 1 stands for the whole frame.
    if (std::exchange(window->isFrameDue, false))
        SendMessageW(handle, WM_NCPAINT, 1, 0);
    *paint = {};
    // The context takes its clip from the update region, so it has to be made before that is
    // emptied below. Erasing through it touches only what is due.
    paint->hdc = paintingContext(*window);
    eraseIfDue(window, paint->hdc);
    // Tells the program to erase by itself if WM_ERASEBKGND was not handled. The mark is cleared
    // either way.
    paint->fErase = std::exchange(window->isGroundDue, false);
    paint->rcPaint = std::exchange(window->update, {}).bounds();
    return paint->hdc;
}

BOOL EndPaint(HWND window, const PAINTSTRUCT* paint)
{
    // Only the context is given back here; BeginPaint has already emptied the update region.
    if (paint)
        ReleaseDC(window, paint->hdc);
    return TRUE;
}

BOOL InvalidateRect(HWND window, const RECT* rectangle, BOOL erase)
{
    return mark(window, rectangle, nullptr, RDW_INVALIDATE | (erase ? RDW_ERASE : 0));
}

BOOL InvalidateRgn(HWND window, HRGN region, BOOL erase)
{
    return mark(window, nullptr, region, RDW_INVALIDATE | (erase ? RDW_ERASE : 0));
}

BOOL ValidateRect(HWND window, const RECT* rectangle)
{
    return mark(window, rectangle, nullptr, RDW_VALIDATE);
}

BOOL ValidateRgn(HWND window, HRGN region)
{
    return mark(window, nullptr, region, RDW_VALIDATE);
}

BOOL RedrawWindow(HWND window, const RECT* rectangle, HRGN region, UINT flags)
{
    return mark(window, rectangle, region, flags);
}

BOOL UpdateWindow(HWND window)
{
    // To mark, null would mean the whole screen, so it is stopped here.
    if (!window)
        return TRUE;
    const BOOL isDone = mark(window, nullptr, nullptr, RDW_UPDATENOW);
    callHandler(&Attendant::screenHandler);
    return isDone;
}

INT GetUpdateRgn(HWND handle, HRGN region, BOOL erase)
{
    const WindowHold window = windowOf(handle);
    auto* object = gdiObjectOf<RegionObject>(region);
    if (!window || !object)
        return RGN_ERROR;
    if (erase)
        eraseIfDue(window, nullptr);
    // A copy: unlike in BeginPaint, the window's own update region stays as it is.
    object->region = window->update;
    return kindOf(object->region);
}

INT ScrollWindowEx(HWND handle, INT dx, INT dy, const RECT* scrolled, const RECT* clip, HRGN updateHandle,
    RECT* updateBounds, UINT flags)
{
    const WindowHold window = windowOf(handle);
    if (!window)
        return RGN_ERROR;
    // The limits bound where pixels may land, and the source is what moves within them.
    const Region limits = clip ? Region(*clip) & wholeClient(*window) : wholeClient(*window);
    const Region source = scrolled ? Region(*scrolled) & limits : limits;
    Region due = scrollPixels(drawingTarget(handle, TargetPart::Client), source, limits, { dx, dy });
    // What was due to be drawn is so at its new place.
    due |= moved(window->update & source, dx, dy) & limits;
    // Has to come after the line above, which still reads the old region. With dy = -10, rows 50
    // to 60 that were due are now in due as 40 to 50, and leave their old place here.
    window->update -= source;

    if (flags & SW_SCROLLCHILDREN)
        moveChildren(*window, source, { dx, dy });
    if (flags & SW_INVALIDATE)
        markForDrawing(*window, due, RDW_INVALIDATE | (flags & SW_ERASE ? RDW_ERASE : 0));
    if (updateBounds)
        *updateBounds = due.bounds();
    if (auto* object = updateHandle ? gdiObjectOf<RegionObject>(updateHandle) : nullptr)
        object->region = due;
    return kindOf(due);
}

INT SetWindowRgn(HWND handle, HRGN region, BOOL redraw)
{
    const WindowHold window = windowOf(handle);
    if (!window)
        return 0;
    // Stays empty for a null region, which takes the window's shape away.
    std::optional<Region> shape;
    if (region) {
        const auto* object = gdiObjectOf<RegionObject>(region);
        if (!object)
            return 0;
        shape = object->region;
        // From here on the handle no longer belongs to the caller. It is taken only after it has
        // proved to be a region, so a failed call leaves it with him.
        takeGdiObject(region);
    }
    // Made before the shape is replaced and alive until the return, so it spans the whole change.
    const LayoutChange change(*window);
    window->shape = std::move(shape);
    return 1;
}

INT GetWindowRgn(HWND handle, HRGN region)
{
    const WindowHold window = windowOf(handle);
    auto* object = gdiObjectOf<RegionObject>(region);
    // A window without a shape of its own answers RGN_ERROR, and the caller's region is left
    // alone.
    if (!window || !object || !window->shape)
        return RGN_ERROR;
    object->region = *window->shape;
    return kindOf(object->region);
}

INT GetWindowRgnBox(HWND handle, RECT* bounds)
{
    const WindowHold window = windowOf(handle);
    if (!window || !bounds || !window->shape)
        return RGN_ERROR;
    *bounds = window->shape->bounds();
    return kindOf(*window->shape);
}
