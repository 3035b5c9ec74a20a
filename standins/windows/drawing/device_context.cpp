/*
 * Hands out device contexts for windows, the screen, bitmaps and monitors, takes them back and
 * answers questions about them. Each one is a ContextObject registered as a GDI object, and its
 * owner decides how it ends: ReleaseDC removes those of the system, DeleteDC those of the caller,
 * and a window's lasting context goes when its LastingContext is destroyed. GetDC and GetWindowDC
 * are GetDCEx with fixed flags. After the painted area of an existing context changes,
 * forgetTarget has to follow.
 */
#include "standins/windows/device_context.h"

#include "standins/windows/drawing/context_object.h"
#include "standins/windows/windowing/screen.h"
#include "standins/windows/windowing/window_list.h"
#include <algorithm>
#include <string_view>

namespace {

using Ground = ContextObject::Ground;
using Owner = ContextObject::Owner;

HDC addContext(std::shared_ptr<ContextObject> context)
{
    return reinterpret_cast<HDC>(addGdiObject(std::move(context)));
}

std::shared_ptr<ContextObject> makeWindowContext(HWND window, TargetPart part, Owner owner)
{
    const bool isScreen = !window || window == GetDesktopWindow();
    auto context = std::make_shared<ContextObject>(isScreen ? Ground::Screen : Ground::Window, owner);
    // The handle is stored as the caller gave it, null included, because ReleaseDC compares it
    // with the one it receives.
    context->window = window;
    context->part = part;
    return context;
}

// The context that a window has for good.
struct LastingContext
{
    explicit LastingContext(HWND window)
        : handle(addContext(makeWindowContext(window, TargetPart::Client, Owner::Window)))
    {
    }
    // Takes the handle out of the GDI objects along with the window's last hold on this object,
    // since neither ReleaseDC nor DeleteDC removes it.
    ~LastingContext() { takeGdiObject(reinterpret_cast<HGDIOBJ>(handle)); }

    const HDC handle;
};

HDC lastingContextOf(Window& window)
{
    // Made on first use and then reused, so repeated calls return the same handle and the state
    // set on it persists.
    if (!window.ownContext)
        window.ownContext = std::make_shared<LastingContext>(window.handle);
    return static_cast<LastingContext*>(window.ownContext.get())->handle;
}

// The region comes in pixels of the screen.
Region withinWindow(const Region& region, const Window& window, TargetPart part, DWORD flags)
{
    const bool isClient = part == TargetPart::Client;
    const POINT corner = isClient ? window.clientOrigin() : window.origin();
    // Moves the region from the screen to the window's own corner. With the corner at (100, 50), a
    // rectangle from (110, 60) to (120, 70) becomes (10, 10) to (20, 20).
    const Region own = moved(region, -corner.x, -corner.y);
    if (flags & DCX_INTERSECTRGN)
        return own;
    const SIZE size = isClient ? window.clientSize() : window.size();
    // For exclusion the result is the rest of the client area or window, so both flags end up as
    // one area in which painting is allowed.
    return Region(0, 0, size.cx, size.cy) - own;
}

bool isDisplay(const WCHAR* name)
{
    return name && std::u16string_view(name) == u"DISPLAY";
}

}

// Makes the lasting contexts of a window and of all windows below it drop their remembered target.
// Windows that never asked for such a context have none and are passed over, but their children
// are still visited.
void forgetPixels(const Window& window)
{
    if (window.ownContext)
        contextOf(static_cast<LastingContext*>(window.ownContext.get())->handle)->forgetTarget();
    for (const Window* child : window.children)
        forgetPixels(*child);
}

HDC GetDCEx(HWND handle, HRGN clip, DWORD flags)
{
    // The handle values 0 and 1 do not name a region object and mean no clipping here.
    const bool isClipped = reinterpret_cast<UINT_PTR>(clip) > 1;
    // The region passes to this call: it is taken before the window is checked, so the caller must
    // not use or delete it afterwards, even when null is returned.
    const auto limit = isClipped ? std::dynamic_pointer_cast<RegionObject>(takeGdiObject(clip)) : nullptr;
    const WindowHold window = handle ? windowOf(handle) : nullptr;
    if (handle && !window)
        return nullptr;

    const TargetPart part = flags & DCX_WINDOW ? TargetPart::Window : TargetPart::Client;
    // A lasting context covers the client area only, so asking for the whole window or for a
    // cached context gives a temporary one even when the class has CS_OWNDC.
    const bool isLasting =
        window && window->windowClass->style & CS_OWNDC && !(flags & (DCX_WINDOW | DCX_CACHE));
    const HDC context =
        isLasting ? lastingContextOf(*window) : addContext(makeWindowContext(handle, part, Owner::System));
    if (window && limit && flags & (DCX_INTERSECTRGN | DCX_EXCLUDERGN)) {
        ContextObject* object = contextOf(context);
        object->paintedArea = withinWindow(limit->region, *window, part, flags);
        // A lasting context may already have worked out its target without this clipping, so that
        // has to be dropped.
        object->forgetTarget();
    }
    return context;
}

HDC GetDC(HWND window)
{
    return GetDCEx(window, nullptr, 0);
}

HDC GetWindowDC(HWND window)
{
    return GetDCEx(window, nullptr, DCX_WINDOW);
}

INT ReleaseDC(HWND window, HDC handle)
{
    ContextObject* context = contextOf(handle);
    if (!context)
        return 0;
    // The window must be the very one the context was fetched for, and contexts from the Create
    // functions belong to DeleteDC.
    if (context->owner == Owner::Caller || context->window != window)
        return refuse();
    if (context->owner == Owner::Window) {
        // The lasting context stays alive with its pens, brushes and other state. Only the
        // clipping of this one use is undone.
        context->paintedArea.reset();
        context->forgetTarget();
    } else {
        takeGdiObject(reinterpret_cast<HGDIOBJ>(handle));
    }
    return 1;
}

HDC CreateCompatibleDC(HDC source)
{
    // The source is only checked for being valid, and nothing is taken from it. Null is accepted.
    if (source && !contextOf(source))
        return nullptr;
    return addContext(std::make_shared<ContextObject>(Ground::Bitmap, Owner::Caller));
}

HDC CreateDCW(const WCHAR* driver, const WCHAR*, const WCHAR*, const void*)
{
    if (isDisplay(driver))
        return addContext(std::make_shared<ContextObject>(Ground::Screen, Owner::Caller));
    return refuse();
}

HDC CreateICW(const WCHAR* driver, const WCHAR* device, const WCHAR*, const void*)
{
    // The device name goes before the driver name. DISPLAY matches the first monitor in the list,
    // any other name must equal a monitor's device name, and with neither name nothing is found.
    const WCHAR* name = device ? device : driver;
    const auto& monitors = Screen::instance().monitors();
    const auto found = std::ranges::find_if(monitors,
        [&](const auto& monitor) { return isDisplay(name) || (name && monitor.deviceName == name); });
    if (found == monitors.end())
        return refuse();
    auto context = std::make_shared<ContextObject>(Ground::Nothing, Owner::Caller);
    context->monitor = found - monitors.begin();
    return addContext(std::move(context));
}

BOOL DeleteDC(HDC handle)
{
    const ContextObject* context = contextOf(handle);
    if (!context)
        return FALSE;
    if (context->owner != Owner::Caller)
        return refuse();
    // The owner has to be read before this, as the object may be gone once its handle is taken.
    takeGdiObject(reinterpret_cast<HGDIOBJ>(handle));
    return TRUE;
}

INT GetDeviceCaps(HDC handle, INT which)
{
    const ContextObject* context = contextOf(handle);
    if (!context)
        return 0;
    const auto& monitors = Screen::instance().monitors();
    // Keeps a stored index within the present list: index 2 with two monitors left becomes 1. The
    // list must not be empty, or size() - 1 would wrap around.
    const auto& monitor = monitors[std::min(context->monitor, monitors.size() - 1)];
    switch (which) {
    case HORZRES:
        return monitor.area.right - monitor.area.left;
    case VERTRES:
        return monitor.area.bottom - monitor.area.top;
    case BITSPIXEL:
        // A bitmap context answers for the bitmap selected into it, while sizes and dots per inch
        // come from the monitor for every kind of context.
        return context->ground == Ground::Bitmap ? context->state.bitmap.object->bitsPerPixel()
                                                 : monitor.bitsPerPixel;
    case PLANES:
        return 1;
    case LOGPIXELSX:
        return monitor.dotsPerInch.cx;
    case LOGPIXELSY:
        return monitor.dotsPerInch.cy;
    }
    return 0;
}
