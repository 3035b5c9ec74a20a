#pragma once

#include "framework/platform/device_scale.h"
#include "framework/platform/win_sdk_wrapper_impl.h"
#include <memory>

struct MONITORINFO;
struct SCROLLINFO;
struct TPMPARAMS;

// The calls of the system that take or answer coordinates, for callers who count in logical units: what goes
// in is multiplied by a scale, what comes out is divided by it, and always cut towards zero. A device context
// from here has the scale as its world transform, so that one draws in logical units on it too.
//
// The calls are named as those of the system and answer what they answer. Coordinates are converted back only
// after a success.
class WinSDKWrapper
{
public:
    explicit WinSDKWrapper(std::unique_ptr<WinSDKWrapperImpl> impl)
        : m_impl(std::move(impl))
    {
    }
    virtual ~WinSDKWrapper() = default;

    double getWindowScale(HWND window) const { return m_impl->getWindowScale(window); }
    double getMonitorScale(HMONITOR monitor) const { return m_impl->getMonitorScale(monitor); }
    double getDCScale(HDC context) const { return m_impl->getDCScale(context); }
    double getUIScale() const { return m_impl->getUIScale(); }
    double setUIScale(double scale) { return m_impl->setUIScale(scale); }
    double setScreenScale(double scale) { return m_impl->setScreenScale(scale); }
    // Of the monitor that the cursor is on.
    double getCursorScale() const { return m_impl->getCursorScale(); }

    // Windows.
    HWND CreateWindowW(const WCHAR* className, const WCHAR* title, DWORD style, INT x, INT y, INT width,
        INT height, HWND parent, HMENU menu, HINSTANCE instance, void* argument) const;
    HWND CreateWindowExW(DWORD extendedStyle, const WCHAR* className, const WCHAR* title, DWORD style, INT x,
        INT y, INT width, INT height, HWND parent, HMENU menu, HINSTANCE instance, void* argument) const;
    bool MoveWindow(HWND window, INT x, INT y, INT width, INT height, bool repaint) const;
    bool SetWindowPos(HWND window, HWND insertAfter, INT x, INT y, INT width, INT height, UINT flags) const;
    bool GetClientRect(HWND window, RECT* rect) const;
    bool GetWindowRect(HWND window, RECT* rect) const;
    bool ClientToScreen(HWND window, POINT* point) const;
    bool ScreenToClient(HWND window, POINT* point) const;
    HWND ChildWindowFromPoint(HWND parent, POINT point) const;
    HWND WindowFromPoint(POINT point) const;
    bool InvalidateRect(HWND window, const RECT* rect, bool erase) const;
    INT ScrollWindowEx(HWND window, INT dx, INT dy, const RECT* scrolled, const RECT* clip, HRGN update,
        RECT* updateBounds, UINT flags) const;
    BOOL TrackPopupMenuEx(
        HMENU menu, UINT flags, INT x, INT y, HWND owner, const TPMPARAMS* parameters) const;

    // Only the track position of scroll bars is a place; without SIF_TRACKPOS it is 0.
    bool GetScrollInfo(HWND window, INT bar, SCROLLINFO* info) const;
    INT SetScrollInfo(HWND window, INT bar, const SCROLLINFO* info, bool redraw) const;
    void scrollInfoToDevice(HWND window, const SCROLLINFO& info, SCROLLINFO& out) const;
    void scrollInfoToLogical(HWND window, const SCROLLINFO& info, SCROLLINFO& out) const;
    // As a scroll bar tells its parent; the code is one of SB_LINEUP and so on.
    void notifyParentOfScroll(HWND window, bool isHorizontal, WORD code, WORD position) const;

    // The cursor and the monitors.
    bool GetCursorPos(POINT* point) const;
    bool SetCursorPos(double x, double y) const;
    bool GetMonitorInfoW(HMONITOR monitor, MONITORINFO* info) const;

    // Device contexts. That of no window, the screen, has no transform.
    HDC GetDC(HWND window) const;
    HDC GetDCEx(HWND window, HRGN clip, DWORD flags) const;
    HDC CreateCompatibleDC(HDC context) const;
    HBITMAP CreateCompatibleBitmap(HDC context, INT width, INT height) const;
    // Not scaled.
    HBITMAP CreateBitmap(INT width, INT height, UINT planes, UINT bitsPerPixel, const void* bits) const;
    // The source's rectangle is in its own pixels.
    bool StretchBlt(HDC target, INT x, INT y, INT width, INT height, HDC source, INT sourceX, INT sourceY,
        INT sourceWidth, INT sourceHeight, DWORD rasterOperation) const;
    bool GetViewportExtEx(HDC context, SIZE* size) const;
    bool GetViewportOrgEx(HDC context, POINT* point) const;
    bool GetWindowExtEx(HDC context, SIZE* size) const;
    bool GetWindowOrgEx(HDC context, POINT* point) const;
    bool SetViewportExtEx(HDC context, INT x, INT y, SIZE* previous) const;
    bool SetViewportOrgEx(HDC context, INT x, INT y, POINT* previous) const;
    bool SetWindowExtEx(HDC context, INT x, INT y, SIZE* previous) const;
    bool SetWindowOrgEx(HDC context, INT x, INT y, POINT* previous) const;
    bool SetBrushOrgEx(HDC context, INT x, INT y, POINT* previous) const;

    // Conversions alone.
    INT dcValueToDevice(HDC context, INT length) const { return scaleOf(context).toDevice(length); }
    INT dcValueToLogical(HDC context, INT length) const { return scaleOf(context).toLogical(length); }
    void dcPointToDevice(HDC context, POINT& point) const { point = scaleOf(context).toDevice(point); }
    void dcPointToLogical(HDC context, POINT& point) const { point = scaleOf(context).toLogical(point); }
    INT windowValueToDevice(HWND window, INT length) const { return scaleOf(window).toDevice(length); }
    INT windowValueToLogical(HWND window, INT length) const { return scaleOf(window).toLogical(length); }
    void windowPointToDevice(HWND window, POINT& point) const { point = scaleOf(window).toDevice(point); }
    void windowPointToLogical(HWND window, POINT point, POINT& out) const
    {
        out = scaleOf(window).toLogical(point);
    }
    void windowRectToDevice(HWND window, RECT& rect) const { rect = scaleOf(window).toDevice(rect); }
    // In place the origin is converted and then the size; into another rectangle, each side by itself.
    void windowRectToLogical(HWND window, RECT& rect) const { rect = scaleOf(window).toLogicalBySize(rect); }
    void windowRectToLogical(HWND window, const RECT& rect, RECT& out) const
    {
        out = scaleOf(window).toLogical(rect);
    }

private:
    using DeviceScale = Zalmo::DeviceScale;

    DeviceScale scaleOf(HWND window) const { return DeviceScale(getWindowScale(window)); }
    DeviceScale scaleOf(HDC context) const { return DeviceScale(getDCScale(context)); }
    DeviceScale uiScale() const { return DeviceScale(getUIScale()); }

    std::unique_ptr<WinSDKWrapperImpl> m_impl;
};

// The scale that a wrapper starts with: 1; that of the system, which is 2 from 144 dots an inch on; or 2.
enum class ScaleMode : int32_t { Single, System, Double };

// The wrapper that the whole framework uses.
class ZalmoSDKWrapper : public WinSDKWrapper
{
public:
    // The first call decides on the scale, and with it every other one lives.
    static ZalmoSDKWrapper& instance(ScaleMode mode = ScaleMode::Single);

    struct Scales
    {
        double ui;
        double screen;
    };
    // Answers those before, for restoreScales.
    Scales overrideScales(double scale);
    void restoreScales(Scales scales);

private:
    explicit ZalmoSDKWrapper(ScaleMode mode);
};

namespace Zalmo {

// In the system's pixels, so that nothing is decided on yet by asking.
bool hasMonitorTallerThan1080();
bool hasMonitorAtLeastHigh(INT height);

}
