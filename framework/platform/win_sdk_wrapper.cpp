/*
 * Wraps calls of the system so that callers count in logical units while the system gets device
 * pixels. A call picks the scale of a window, a device context, a monitor or the whole interface,
 * multiplies what goes in by it and divides what comes out. Contexts handed out for a window, or
 * made compatible with another, get the scale as their world transform, so drawing on them needs
 * no conversion; StretchBlt takes the transforms off for its copy. One wrapper, made by the first
 * call of ZalmoSDKWrapper::instance, serves the framework.
 */
#include "framework/platform/win_sdk_wrapper.h"

#include "framework/core/process/mouse.h"
#include "framework/platform/pre81_impl.h"
#include "framework/platform/temporary_gdi_matrix.h"
#include "standins/windows/bitmap.h"
#include "standins/windows/device_context.h"
#include "standins/windows/input.h"
#include "standins/windows/menu.h"
#include "standins/windows/monitor.h"
#include "standins/windows/painting.h"
#include "standins/windows/scroll.h"
#include "standins/windows/window.h"
#include <algorithm>
#include <stdexcept>

using Zalmo::DeviceScale;

namespace {

// What the system wrote is converted only when it wrote something.
template <class Value> bool toLogical(DeviceScale scale, BOOL isDone, Value* value)
{
    if (isDone && value)
        *value = scale.toLogical(*value);
    return isDone;
}

// Shared by the setters of origins and extents. The new pair goes in as device pixels, and the old
// one, which the system writes to previous, comes back in logical units; previous may be null.
template <class Value>
bool setPair(
    BOOL (*set)(HDC, INT, INT, Value*), DeviceScale scale, HDC context, INT x, INT y, Value* previous)
{
    return toLogical(scale, set(context, scale.toDevice(x), scale.toDevice(y), previous), previous);
}

HDC withScale(HDC context, double scale)
{
    const XFORM transform { static_cast<float>(scale), 0, 0, static_cast<float>(scale), 0, 0 };
    // SetWorldTransform fails unless the context is in advanced mode, so the mode is set first.
    SetGraphicsMode(context, GM_ADVANCED);
    SetWorldTransform(context, &transform);
    return context;
}

void requireScrollInfo(const SCROLLINFO* info)
{
    if (!info)
        throw std::logic_error("Warning! ::GetScrollInfo called with NULL LPSCROLLINFO");
}

// Works on a copy, so a caller may pass one structure as both source and target, as GetScrollInfo
// does. Without SIF_TRACKPOS the field may hold anything, and 0 replaces it.
SCROLLINFO withTrackPosition(SCROLLINFO info, INT position)
{
    info.nTrackPos = info.fMask & SIF_TRACKPOS ? position : 0;
    return info;
}

}

HWND WinSDKWrapper::CreateWindowW(const WCHAR* className, const WCHAR* title, DWORD style, INT x, INT y,
    INT width, INT height, HWND parent, HMENU menu, HINSTANCE instance, void* argument) const
{
    return CreateWindowExW(0, className, title, style, x, y, width, height, parent, menu, instance, argument);
}

HWND WinSDKWrapper::CreateWindowExW(DWORD extendedStyle, const WCHAR* className, const WCHAR* title,
    DWORD style, INT x, INT y, INT width, INT height, HWND parent, HMENU menu, HINSTANCE instance,
    void* argument) const
{
    // The new window does not exist yet, so its parent's scale counts.
    const DeviceScale scale = scaleOf(parent);
    return ::CreateWindowExW(extendedStyle, className, title, style, scale.toDevice(x), scale.toDevice(y),
        scale.toDevice(width), scale.toDevice(height), parent, menu, instance, argument);
}

bool WinSDKWrapper::MoveWindow(HWND window, INT x, INT y, INT width, INT height, bool repaint) const
{
    // Position and size are cut separately: at scale 1.5 a window at 5 that is 5 wide goes to 7
    // and is 7 wide, so it ends at 14, although 10 alone would become 15.
    const DeviceScale scale = scaleOf(window);
    return ::MoveWindow(
        window, scale.toDevice(x), scale.toDevice(y), scale.toDevice(width), scale.toDevice(height), repaint);
}

bool WinSDKWrapper::SetWindowPos(
    HWND window, HWND insertAfter, INT x, INT y, INT width, INT height, UINT flags) const
{
    const DeviceScale scale = scaleOf(window);
    return ::SetWindowPos(window, insertAfter, scale.toDevice(x), scale.toDevice(y), scale.toDevice(width),
        scale.toDevice(height), flags);
}

bool WinSDKWrapper::GetClientRect(HWND window, RECT* rect) const
{
    if (!::GetClientRect(window, rect))
        return false;
    windowRectToLogical(window, *rect);
    return true;
}

bool WinSDKWrapper::GetWindowRect(HWND window, RECT* rect) const
{
    if (!::GetWindowRect(window, rect))
        return false;
    // At scale 1.5, sides at 10 and 21 become 6 and 13: the origin is 6.67 cut to 6, and the width
    // of 11 becomes 7. Windows of equal width thus stay equal wherever they are, which converting
    // each side would not ensure.
    windowRectToLogical(window, *rect);
    return true;
}

bool WinSDKWrapper::ClientToScreen(HWND window, POINT* point) const
{
    const DeviceScale scale = scaleOf(window);
    *point = scale.toDevice(*point);
    const bool isDone = ::ClientToScreen(window, point);
    *point = scale.toLogical(*point);
    return isDone;
}

bool WinSDKWrapper::ScreenToClient(HWND window, POINT* point) const
{
    const DeviceScale scale = scaleOf(window);
    *point = scale.toDevice(*point);
    const bool isDone = ::ScreenToClient(window, point);
    *point = scale.toLogical(*point);
    return isDone;
}

HWND WinSDKWrapper::ChildWindowFromPoint(HWND parent, POINT point) const
{
    return ::ChildWindowFromPoint(parent, scaleOf(parent).toDevice(point));
}

HWND WinSDKWrapper::WindowFromPoint(POINT point) const
{
    // There is no window yet to take a scale from, so that of the interface is used.
    return ::WindowFromPoint(uiScale().toDevice(point));
}

bool WinSDKWrapper::InvalidateRect(HWND window, const RECT* rect, bool erase) const
{
    if (!rect)
        return ::InvalidateRect(window, nullptr, erase);
    const RECT scaled = scaleOf(window).toDevice(*rect);
    return ::InvalidateRect(window, &scaled, erase);
}

INT WinSDKWrapper::ScrollWindowEx(HWND window, INT dx, INT dy, const RECT* scrolled, const RECT* clip,
    HRGN update, RECT* updateBounds, UINT flags) const
{
    const DeviceScale scale = scaleOf(window);
    const RECT scaledArea = scrolled ? scale.toDevice(*scrolled) : RECT {};
    const RECT scaledClip = clip ? scale.toDevice(*clip) : RECT {};
    const INT kind = ::ScrollWindowEx(window, scale.toDevice(dx), scale.toDevice(dy),
        scrolled ? &scaledArea : nullptr, clip ? &scaledClip : nullptr, update, updateBounds, flags);
    // 0 is the system's error, after which there are no bounds to convert. The update region is
    // left in device pixels.
    if (kind && updateBounds)
        *updateBounds = scale.toLogicalBySize(*updateBounds);
    return kind;
}

// Answers BOOL and not bool, because with TPM_RETURNCMD the system returns the number of the
// chosen item, which a bool would reduce to 1.
BOOL WinSDKWrapper::TrackPopupMenuEx(
    HMENU menu, UINT flags, INT x, INT y, HWND owner, const TPMPARAMS* parameters) const
{
    const DeviceScale scale = scaleOf(owner);
    TPMPARAMS scaled { .cbSize = sizeof(TPMPARAMS) };
    if (parameters)
        scaled.rcExclude = scale.toDevice(parameters->rcExclude);
    return ::TrackPopupMenuEx(
        menu, flags, scale.toDevice(x), scale.toDevice(y), owner, parameters ? &scaled : nullptr);
}

bool WinSDKWrapper::GetScrollInfo(HWND window, INT bar, SCROLLINFO* info) const
{
    requireScrollInfo(info);
    if (!::GetScrollInfo(window, bar, info))
        return false;
    scrollInfoToLogical(window, *info, *info);
    return true;
}

INT WinSDKWrapper::SetScrollInfo(HWND window, INT bar, const SCROLLINFO* info, bool redraw) const
{
    requireScrollInfo(info);
    SCROLLINFO scaled;
    scrollInfoToDevice(window, *info, scaled);
    return windowValueToLogical(window, ::SetScrollInfo(window, bar, &scaled, redraw));
}

void WinSDKWrapper::scrollInfoToDevice(HWND window, const SCROLLINFO& info, SCROLLINFO& out) const
{
    out = withTrackPosition(info, windowValueToDevice(window, info.nTrackPos));
}

void WinSDKWrapper::scrollInfoToLogical(HWND window, const SCROLLINFO& info, SCROLLINFO& out) const
{
    out = withTrackPosition(info, windowValueToLogical(window, info.nTrackPos));
}

void WinSDKWrapper::notifyParentOfScroll(HWND window, bool isHorizontal, WORD code, WORD position) const
{
    const auto scaled = static_cast<WORD>(windowValueToDevice(window, position));
    SendMessageW(GetParent(window), isHorizontal ? WM_HSCROLL : WM_VSCROLL, MAKEWPARAM(code, scaled),
        reinterpret_cast<LPARAM>(window));
}

bool WinSDKWrapper::GetCursorPos(POINT* point) const
{
    if (!::GetCursorPos(point))
        return false;
    // The monitor is looked up while the point is still as the system gave it, before the division
    // moves it. A point on no monitor counts as on the primary one.
    const HMONITOR monitor = MonitorFromPoint(*point, MONITOR_DEFAULTTOPRIMARY);
    *point = DeviceScale(getMonitorScale(monitor)).toLogical(*point);
    return true;
}

bool WinSDKWrapper::SetCursorPos(double x, double y) const
{
    const POINT point { Zalmo::truncateToInt32(x), Zalmo::truncateToInt32(y) };
    const DeviceScale scale(getMonitorScale(MonitorFromPoint(point, MONITOR_DEFAULTTOPRIMARY)));
    return ::SetCursorPos(scale.toDevice(x), scale.toDevice(y));
}

// The caller sets cbSize beforehand, as the system demands. Each side is divided by the one
// interface scale, so monitors that share an edge at 1920 still share it afterwards, at 960 for
// scale 2.
bool WinSDKWrapper::GetMonitorInfoW(HMONITOR monitor, MONITORINFO* info) const
{
    if (!::GetMonitorInfoW(monitor, info))
        return false;
    info->rcMonitor = uiScale().toLogical(info->rcMonitor);
    info->rcWork = uiScale().toLogical(info->rcWork);
    return true;
}

HDC WinSDKWrapper::GetDC(HWND window) const
{
    const HDC context = ::GetDC(window);
    return window && context ? withScale(context, getWindowScale(window)) : context;
}

HDC WinSDKWrapper::GetDCEx(HWND window, HRGN clip, DWORD flags) const
{
    const HDC context = ::GetDCEx(window, clip, flags);
    return window && context ? withScale(context, getWindowScale(window)) : context;
}

HDC WinSDKWrapper::CreateCompatibleDC(HDC context) const
{
    // A new memory context starts without a transform, so it is given the scale of the one it is
    // to match.
    const HDC created = ::CreateCompatibleDC(context);
    return created ? withScale(created, getDCScale(context)) : nullptr;
}

HBITMAP WinSDKWrapper::CreateCompatibleBitmap(HDC context, INT width, INT height) const
{
    // The transform enlarges what is drawn, so the bitmap needs the room: 100 by 50 at scale 2 is
    // 200 by 100 pixels.
    const DeviceScale scale = scaleOf(context);
    return ::CreateCompatibleBitmap(context, scale.toDevice(width), scale.toDevice(height));
}

HBITMAP WinSDKWrapper::CreateBitmap(
    INT width, INT height, UINT planes, UINT bitsPerPixel, const void* bits) const
{
    // The bits are laid out for exactly this size in pixels, so scaling it would misread them.
    return ::CreateBitmap(width, height, planes, bitsPerPixel, bits);
}

bool WinSDKWrapper::StretchBlt(HDC target, INT x, INT y, INT width, INT height, HDC source, INT sourceX,
    INT sourceY, INT sourceWidth, INT sourceHeight, DWORD rasterOperation) const
{
    // The scale is read before the target's transform is changed. Both contexts are then set to
    // scale 1, and the target's rectangle is scaled by hand. At scale 2, 50 units become 100
    // pixels; had the target kept its transform, they would become 200.
    const DeviceScale scale = scaleOf(target);
    const stSetTemporaryGDIMatrix sourcePixels(source, 1);
    const stSetTemporaryGDIMatrix targetPixels(target, 1);
    return ::StretchBlt(target, scale.toDevice(x), scale.toDevice(y), scale.toDevice(width),
        scale.toDevice(height), source, sourceX, sourceY, sourceWidth, sourceHeight, rasterOperation);
}

bool WinSDKWrapper::GetViewportExtEx(HDC context, SIZE* size) const
{
    return toLogical(scaleOf(context), ::GetViewportExtEx(context, size), size);
}

bool WinSDKWrapper::GetViewportOrgEx(HDC context, POINT* point) const
{
    return toLogical(scaleOf(context), ::GetViewportOrgEx(context, point), point);
}

bool WinSDKWrapper::GetWindowExtEx(HDC context, SIZE* size) const
{
    return toLogical(scaleOf(context), ::GetWindowExtEx(context, size), size);
}

bool WinSDKWrapper::GetWindowOrgEx(HDC context, POINT* point) const
{
    return toLogical(scaleOf(context), ::GetWindowOrgEx(context, point), point);
}

bool WinSDKWrapper::SetViewportExtEx(HDC context, INT x, INT y, SIZE* previous) const
{
    return setPair(::SetViewportExtEx, scaleOf(context), context, x, y, previous);
}

bool WinSDKWrapper::SetViewportOrgEx(HDC context, INT x, INT y, POINT* previous) const
{
    return setPair(::SetViewportOrgEx, scaleOf(context), context, x, y, previous);
}

bool WinSDKWrapper::SetWindowExtEx(HDC context, INT x, INT y, SIZE* previous) const
{
    return setPair(::SetWindowExtEx, scaleOf(context), context, x, y, previous);
}

bool WinSDKWrapper::SetWindowOrgEx(HDC context, INT x, INT y, POINT* previous) const
{
    return setPair(::SetWindowOrgEx, scaleOf(context), context, x, y, previous);
}

bool WinSDKWrapper::SetBrushOrgEx(HDC context, INT x, INT y, POINT* previous) const
{
    return setPair(::SetBrushOrgEx, scaleOf(context), context, x, y, previous);
}

ZalmoSDKWrapper& ZalmoSDKWrapper::instance(ScaleMode mode)
{
    // Windows that close while the process ends still ask it.
    static ZalmoSDKWrapper& wrapper = *new ZalmoSDKWrapper(mode);
    return wrapper;
}

ZalmoSDKWrapper::ZalmoSDKWrapper(ScaleMode mode)
    : WinSDKWrapper(std::make_unique<Pre81Impl>(mode))
{
    // The qualified name means the free function, not the member. What is handed over calls
    // instance() only when it is run; run before this constructor returns, it would enter the
    // initialization of the static there a second time, which is undefined.
    Zalmo::setScreenScale([] { return instance().getUIScale(); });
}

ZalmoSDKWrapper::Scales ZalmoSDKWrapper::overrideScales(double scale)
{
    // Nested overrides have to be undone in reverse order, since each answer holds the scales that
    // its own call replaced.
    return { setUIScale(scale), setScreenScale(scale) };
}

void ZalmoSDKWrapper::restoreScales(Scales scales)
{
    setUIScale(scales.ui);
    setScreenScale(scales.screen);
}

namespace Zalmo {

namespace {

INT greatestMonitorHeight()
{
    INT greatest = 0;
    // Captures nothing, because only such a lambda turns into the plain function pointer that the
    // system takes; the result travels through the last argument.
    auto measure = [](HMONITOR, HDC, RECT* area, LPARAM argument) -> BOOL {
        INT& greatest = *reinterpret_cast<INT*>(argument);
        // The difference of the sides also fits a monitor above the primary one: from -1080 to 0
        // is 1080.
        greatest = std::max(greatest, area->bottom - area->top);
        return TRUE;
    };
    EnumDisplayMonitors(nullptr, nullptr, measure, reinterpret_cast<LPARAM>(&greatest));
    return greatest;
}

}

bool hasMonitorTallerThan1080()
{
    // Heights are whole numbers, so more than 1080 means at least 1081.
    return hasMonitorAtLeastHigh(1081);
}

bool hasMonitorAtLeastHigh(INT height)
{
    return greatestMonitorHeight() >= height;
}

}
