/*
 * Keeps the origin, clip, pattern alignment and drawing tools of a port in step with its device
 * context. The origin is stored only in the context, as its window origin, and the clip is held
 * there without it, so getClip adds the origin and setClip takes it off. Tools are both selected
 * into the context and remembered in the port. The state saver at the end restores what the
 * context had selected, but neither the port's remembered tools nor its origin and clip.
 */
#include "framework/drawing/system_port.h"

#include "framework/core/values/rect_math.h"
#include "framework/platform/device_scale.h"
#include "framework/platform/gdi_handle.h"
#include "framework/platform/system_geometry.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "standins/windows/device_context.h"
#include "standins/windows/region_handles.h"

namespace Zalmo {

namespace {

CPoint readWindowOrigin(HDC context)
{
    POINT origin;
    if (!ZalmoSDKWrapper::instance().GetWindowOrgEx(context, &origin))
        return {};
    return { origin.x, origin.y };
}

void selectClip(HDC context, const CRegion& clip)
{
    // The context takes a copy of the region, so this one is still ours to delete.
    HRGN region = clip.toDeviceHRGN();
    SelectClipRgn(context, region);
    DeleteObject(region);
}

}

HDC CSystemPort::beginDrawing()
{
    resetOrigin();
    resetClip();
    return resetDC();
}

float CSystemPort::getDeviceScale()
{
    return static_cast<float>(ZalmoSDKWrapper::instance().getDCScale(getDC()));
}

CPoint CSystemPort::getOrigin()
{
    return readWindowOrigin(getDC());
}

void CSystemPort::setOrigin(CPoint origin)
{
    HDC context = getDC();
    // Each change of the origin, moveOrigin included, drops the pattern origin, so
    // setPatternOrigin has to come after it.
    m_patternOrigin = {};
    ZalmoSDKWrapper::instance().SetWindowOrgEx(context, origin.x, origin.y, nullptr);
    alignPatterns(context, origin);
}

void CSystemPort::moveOrigin(CPoint delta)
{
    const CPoint origin = getOrigin();
    setOrigin({ origin.x + delta.x, origin.y + delta.y });
}

void CSystemPort::moveOriginBack(CPoint delta)
{
    moveOrigin({ -delta.x, -delta.y });
}

CRegion CSystemPort::getClip()
{
    CRegion clip;
    // Only a clip that is a single rectangle is read back; for other answers the whole drawing
    // bounds stand in.
    if (clip.setFromClipRegion(getDC()) != SIMPLEREGION)
        return CRegion(getDrawingBounds());
    const CPoint origin = getOrigin();
    clip.offset(origin.x, origin.y);
    return clip;
}

void CSystemPort::setClip(const CRegion& clip)
{
    const CPoint origin = getOrigin();
    CRegion local = clip;
    local.offset(-origin.x, -origin.y);
    selectClip(getDC(), local);
}

// Destructors put a port back with this, and may not throw. Without memory for its region the clip is a
// rectangle around it, or stays.
void CSystemPort::setOriginAndClip(CPoint origin, const CRegion& clip)
{
    // The origin goes first because setClip subtracts the current one. With origin 10, 10 a clip
    // from 10, 10 to 60, 60 is selected as 0, 0 to 50, 50; under an old origin of 0, 0 it would
    // sit 10 too far right and down.
    setOrigin(origin);
    try {
        setClip(clip);
    } catch (const std::bad_alloc&) {
        HDC context = getDC();
        const CPoint corner = readWindowOrigin(context);
        const DeviceScale scale(getDeviceScale());
        const RECT pixels = scale.toDevice(toSystem(movedRect(clip.getBounds(), -corner.x, -corner.y)));
        const GdiHandle region(CreateRectRgn(pixels.left, pixels.top, pixels.right, pixels.bottom));
        // Selecting a null region would remove the clip altogether, so without a region the old
        // one stays.
        if (region.get())
            SelectClipRgn(context, region.get());
    }
}

void CSystemPort::resetOriginAndClip()
{
    resetOrigin();
    resetClip();
}

// Local points count from the port's corner: with origin 10, 20 the drawing point 15, 50 becomes
// 5, 30. The overloads change their argument in place, and localToDrawing undoes them as long as
// the origin is the same.
void CSystemPort::drawingToLocal(CPoint& point)
{
    const CPoint origin = getOrigin();
    point = { point.x - origin.x, point.y - origin.y };
}

void CSystemPort::drawingToLocal(CRect& rect)
{
    const CPoint origin = getOrigin();
    rect = movedRect(rect, -origin.x, -origin.y);
}

void CSystemPort::drawingToLocal(CRegion& region)
{
    const CPoint origin = getOrigin();
    region.offset(-origin.x, -origin.y);
}

void CSystemPort::localToDrawing(CPoint& point)
{
    const CPoint origin = getOrigin();
    point = { point.x + origin.x, point.y + origin.y };
}

void CSystemPort::localToDrawing(CRect& rect)
{
    const CPoint origin = getOrigin();
    rect = movedRect(rect, origin.x, origin.y);
}

void CSystemPort::localToDrawing(CRegion& region)
{
    const CPoint origin = getOrigin();
    region.offset(origin.x, origin.y);
}

// Stock objects need no deleting, and selecting them releases the earlier tools, which GDI would
// not delete while selected. The port's own brush, pen and font are left as they were, so getBrush
// may name one that the context no longer holds.
HDC CSystemPort::resetDC()
{
    HDC context = getDC();
    resetPatternOrigin();
    SelectObject(context, GetStockObject(NULL_BRUSH));
    SelectObject(context, GetStockObject(NULL_PEN));
    SelectObject(context, GetStockObject(SYSTEM_FONT));
    SetTextColor(context, PALETTERGB(0, 0, 0));
    SetBkColor(context, PALETTERGB(255, 255, 255));
    SetROP2(context, R2_COPYPEN);
    SetBkMode(context, OPAQUE);
    return context;
}

// The brush is also kept because the paint and draw calls without a brush argument take it from
// m_brush, not from the context.
void CSystemPort::setBrush(const CBrush& brush)
{
    brush.selectInto(getDC());
    m_brush = brush;
}

void CSystemPort::setPen(const CPen& pen)
{
    pen.selectInto(getDC());
    m_pen = pen;
}

void CSystemPort::setBrushAndPen(const CBrush& brush, const CPen& pen)
{
    brush.selectWithPenInto(getDC(), pen);
    m_brush = brush;
    m_pen = pen;
}

void CSystemPort::setBackground(const CBrush& background)
{
    // This goes through the same selectInto as setBrush, so the context changes while m_brush
    // stays.
    background.selectInto(getDC());
    m_background = background;
}

void CSystemPort::setFont(const CFont& font)
{
    font.selectInto(getDC());
    m_font = font;
}

void CSystemPort::setPatternOrigin(int32_t x, int32_t y)
{
    m_patternOrigin = { x, y };
    HDC context = getDC();
    // The window origin is read directly because getOrigin may be overridden: that of CDesktopPort
    // adds the port's place on the screen.
    alignPatterns(context, readWindowOrigin(context));
}

void CSystemPort::alignPatterns(HDC context, CPoint windowOrigin)
{
    // Patterns repeat every 8 pixels, so only the remainder counts, and the mask keeps it from 0
    // to 7 for negative differences too. Pattern origin 0 with window origin 3 gives -3 & 7 = 5,
    // where the drawing coordinate 8 lies.
    ZalmoSDKWrapper::instance().SetBrushOrgEx(
        context, (m_patternOrigin.x - windowOrigin.x) & 7, (m_patternOrigin.y - windowOrigin.y) & 7, nullptr);
}

// The handles are only borrowed, so the objects must outlive the saver. The destructor asks the
// port for its context again, which has to be the same one by then.
CDCStateSaver::CDCStateSaver(CSystemPort& port)
    : m_port(port)
{
    HDC context = port.getDC();
    m_brush = GetCurrentObject(context, OBJ_BRUSH);
    m_pen = GetCurrentObject(context, OBJ_PEN);
    m_font = GetCurrentObject(context, OBJ_FONT);
    m_textColor = GetTextColor(context);
    m_backColor = GetBkColor(context);
    m_mixMode = GetROP2(context);
    m_backMode = GetBkMode(context);
    m_brushOrigin = {};
    GetBrushOrgEx(context, &m_brushOrigin);
}

CDCStateSaver::~CDCStateSaver()
{
    HDC context = m_port.getDC();
    // A new brush origin applies to the next brush selected, so it is set before the brush goes
    // back.
    SetBrushOrgEx(context, m_brushOrigin.x, m_brushOrigin.y, nullptr);
    SelectObject(context, m_brush);
    SelectObject(context, m_pen);
    SelectObject(context, m_font);
    SetTextColor(context, m_textColor);
    SetBkColor(context, m_backColor);
    SetROP2(context, m_mixMode);
    SetBkMode(context, m_backMode);
}

}
