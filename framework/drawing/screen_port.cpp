/*
 * Places ports on the screen and converts between their coordinate systems: bounds count from 0,
 * 0, drawing coordinates add the origin, and client coordinates become those of the screen by the
 * screen origin. A window port asks the system for its place at each call. A desktop port keeps a
 * fixed rectangle and owns a context that begins at the screen's corner, so its origin and clip
 * are shifted by that rectangle's place.
 */
#include "framework/drawing/screen_port.h"

#include "framework/core/errors/exception.h"
#include "framework/core/values/rect_math.h"
#include "framework/platform/desktop.h"
#include "framework/platform/gdi_handle.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "standins/windows/device_context.h"
#include "standins/windows/region_handles.h"

namespace Zalmo {

namespace {

CRect movedBy(const CRect& rect, CPoint offset)
{
    return movedRect(rect, offset.x, offset.y);
}

}

CRect CScreenPort::getScreenBounds()
{
    return movedBy(getBounds(), getScreenOrigin());
}

// With the client corner at 300, 200 on the screen and the origin at 10, 20 this gives 290, 180,
// so the drawing point 10, 20 lands on that corner.
CPoint CScreenPort::getScreenOffset()
{
    const CPoint screen = getScreenOrigin();
    const CPoint origin = getOrigin();
    return { screen.x - origin.x, screen.y - origin.y };
}

CRect CWindowPort::getBounds()
{
    RECT client;
    if (!ZalmoSDKWrapper::instance().GetClientRect(getHWND(), &client))
        return {};
    return { client.left, client.top, client.right, client.bottom };
}

CRect CWindowPort::getDrawingBounds()
{
    return movedBy(getBounds(), getOrigin());
}

CPoint CWindowPort::getScreenOrigin()
{
    POINT origin {};
    ZalmoSDKWrapper::instance().ClientToScreen(getHWND(), &origin);
    return { origin.x, origin.y };
}

CRegion CWindowPort::getWindowRegion()
{
    const CRegion bounds(getBounds());
    CRegion shape;
    RECT window;
    // A window without a region of its own ends here too and counts as its plain client rectangle.
    if (shape.readWindowRegion(getHWND()) == RGN_ERROR
        || !ZalmoSDKWrapper::instance().GetWindowRect(getHWND(), &window))
        return bounds;
    // The shape counts from the corner of the whole window, frame included, but the bounds from
    // the client area. With the window at 100 and its client area at 108 the shape moves by -8.
    const CPoint client = getScreenOrigin();
    shape.offset(window.left - client.x, window.top - client.y);
    CRegion::intersect(shape, bounds, shape);
    return shape;
}

CDesktopPort::CDesktopPort()
    : CDesktopPort([] {
        CDesktop* desktop = CDesktop::get(true);
        desktop->refresh();
        return desktop->getDesktopBounds();
    }())
{
}

CDesktopPort::CDesktopPort(const CRect& screenRect)
    : m_screenRect(screenRect)
{
    // What throws comes first: nothing would delete the context of a port that is not finished.
    CRegion usable;
    CDesktop::get(true)->getUsableRegion(usable);
    const GdiHandle clip(usable.toDeviceHRGN());
    m_context = CreateDCW(u"DISPLAY", nullptr, nullptr, nullptr);
    OSThrowLastNull(m_context);
    // The screen's own context is not scaled as those of windows are.
    const auto scale = static_cast<float>(ZalmoSDKWrapper::instance().getUIScale());
    // SetWorldTransform fails unless the context is in the advanced mode.
    SetGraphicsMode(m_context, GM_ADVANCED);
    const XFORM transform { scale, 0, 0, scale, 0, 0 };
    SetWorldTransform(m_context, &transform);
    CDesktopPort::setOrigin({});
    // The region is in device pixels, which neither origin nor transform moves. The context takes
    // a copy, so the handle may be freed afterwards.
    SelectClipRgn(m_context, clip.get());
}

CDesktopPort::~CDesktopPort()
{
    DeleteDC(m_context);
}

CRect CDesktopPort::getBounds()
{
    return { 0, 0, widthOf(m_screenRect), heightOf(m_screenRect) };
}

CRect CDesktopPort::getDrawingBounds()
{
    return movedBy(getBounds(), getOrigin());
}

CPoint CDesktopPort::getScreenOrigin()
{
    return originOf(m_screenRect);
}

CPoint CDesktopPort::getOrigin()
{
    const CPoint window = CScreenPort::getOrigin();
    return { window.x + m_screenRect.left, window.y + m_screenRect.top };
}

// For a port at 100, 50 the origin 0, 0 becomes the window origin -100, -50, and drawing at 0, 0
// reaches the port's corner. getOrigin adds the same amount back, so the two must change together.
void CDesktopPort::setOrigin(CPoint origin)
{
    CScreenPort::setOrigin({ origin.x - m_screenRect.left, origin.y - m_screenRect.top });
}

// The context begins at the corner of the screen, not at that of the port.
CRegion CDesktopPort::getClip()
{
    CRegion clip;
    if (clip.setFromClipRegion(m_context) != SIMPLEREGION)
        return CRegion(getDrawingBounds());
    const CPoint window = CScreenPort::getOrigin();
    clip.offset(window.x, window.y);
    return clip;
}

void CDesktopPort::setClip(const CRegion& clip)
{
    const CPoint window = CScreenPort::getOrigin();
    CRegion local = clip;
    local.offset(-window.x, -window.y);
    HRGN region = local.toDeviceHRGN();
    SelectClipRgn(m_context, region);
    DeleteObject(region);
}

CRect CWrapperPort::getBounds()
{
    SIZE extent;
    if (!GetViewportExtEx(m_context, &extent))
        return {};
    return { 0, 0, extent.cx, extent.cy };
}

CRect CWrapperPort::getDrawingBounds()
{
    return movedBy(getBounds(), getOrigin());
}

}
