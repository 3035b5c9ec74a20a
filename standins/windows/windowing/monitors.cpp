/*
 * Answers questions about monitors, system sizes, settings and colors from the one Screen object
 * and two fixed tables. The lookups by point and by window both turn their argument into a
 * rectangle and leave the choice to MonitorFromRect. A handle is a position in the monitor list
 * plus one, so it is good only while the list keeps its order. The first monitor counts as the
 * primary one, and the list must not be empty, since its first element is used unchecked.
 */
#include "standins/windows/errors.h"
#include "standins/windows/monitor.h"
#include "standins/windows/windowing/screen.h"
#include "standins/windows/windowing/window_layout.h"
#include <algorithm>

namespace {

using WindowsDriver::Monitor;

// Handles count the monitors from 1.
HMONITOR handleOf(std::size_t index)
{
    return reinterpret_cast<HMONITOR>(UINT_PTR { index + 1 });
}

const Monitor* monitorOf(HMONITOR handle)
{
    const auto& monitors = Screen::instance().monitors();
    const UINT_PTR number = reinterpret_cast<UINT_PTR>(handle);
    // With two monitors, 1 and 2 are valid; null and 3 set the error.
    if (number && number <= monitors.size())
        return &monitors[number - 1];
    SetLastError(ERROR_INVALID_HANDLE);
    return nullptr;
}

int64_t areaOf(const RECT& rectangle)
{
    // The width is widened first, since 65536 by 65536 would not fit into 32 bits.
    return int64_t { rectangle.right - rectangle.left } * (rectangle.bottom - rectangle.top);
}

int64_t distanceBetween(const RECT& first, const RECT& second)
{
    // The gap along each axis, 0 where the spans overlap. From 0..1920 to 2000..2100 it is 2000 -
    // 1920 = 80. The squared sum is enough for comparing, so no root is taken.
    const int64_t dx = std::max({ first.left - second.right, second.left - first.right, 0 });
    const int64_t dy = std::max({ first.top - second.bottom, second.top - first.bottom, 0 });
    return dx * dx + dy * dy;
}

// Sizes before scaling; GetSystemMetrics passes them through the screen's scale.
constexpr struct
{
    INT which;
    INT value;
} kMetrics[] = {
    { SM_CXVSCROLL, 17 },
    { SM_CYHSCROLL, 17 },
    { SM_CYCAPTION, 22 },
    { SM_CXDLGFRAME, 3 },
    { SM_CYDLGFRAME, 3 },
    { SM_CXICON, 32 },
    { SM_CYICON, 32 },
    { SM_CXCURSOR, 32 },
    { SM_CYCURSOR, 32 },
    { SM_CYMENU, 20 },
    { SM_CXSIZEFRAME, 8 },
    { SM_CYSIZEFRAME, 8 },
    { SM_CXDOUBLECLK, 4 },
    { SM_CYDOUBLECLK, 4 },
    { SM_CXSMICON, 16 },
    { SM_CYSMICON, 16 },
    { SM_CYSMCAPTION, 17 },
    { SM_CXDRAG, 4 },
    { SM_CYDRAG, 4 },
};

// The index is the number given to GetSysColor, so the order must stay. Blue is in the high byte
// and red in the low one, as in any COLORREF.
constexpr DWORD kSystemColors[] = { 0xC8C8C8, 0x000000, 0xD1B499, 0xDBCDBF, 0xF0F0F0, 0xFFFFFF, 0x646464,
    0x000000, 0x000000, 0x000000, 0xB4B4B4, 0xFCF7F4, 0xABABAB, 0xFF9933, 0xFFFFFF, 0xF0F0F0, 0xA0A0A0,
    0x6D6D6D, 0x000000, 0x000000, 0xFFFFFF, 0x696969, 0xE3E3E3, 0x000000, 0xE1FFFF };

}

HMONITOR MonitorFromRect(const RECT* rectangle, DWORD otherwise)
{
    const auto& monitors = Screen::instance().monitors();
    const auto shared = [&](const Monitor& monitor) {
        return areaOf(intersection(monitor.area, *rectangle));
    };
    // A window with 300 columns on one monitor and 500 on the next belongs to the second. On a tie
    // the earlier monitor wins.
    const auto best = std::ranges::max_element(monitors, {}, shared);
    // An empty rectangle shares no area with any monitor, so it is left to the fallback below.
    if (shared(*best) > 0)
        return handleOf(best - monitors.begin());
    if (otherwise == MONITOR_DEFAULTTONULL)
        return nullptr;
    if (otherwise == MONITOR_DEFAULTTOPRIMARY)
        return handleOf(0);
    // Any other value of the fallback ends here, too, not just the one for the nearest.
    const auto nearest = std::ranges::min_element(
        monitors, {}, [&](const Monitor& monitor) { return distanceBetween(monitor.area, *rectangle); });
    return handleOf(nearest - monitors.begin());
}

HMONITOR MonitorFromPoint(POINT point, DWORD otherwise)
{
    // A point has no area to share, so it becomes one pixel. Right edges are exclusive: on a
    // monitor from 0 to 1920, x = 1919 is inside and 1920 is not.
    const RECT pixel { point.x, point.y, point.x + 1, point.y + 1 };
    return MonitorFromRect(&pixel, otherwise);
}

HMONITOR MonitorFromWindow(HWND handle, DWORD otherwise)
{
    const WindowHold window = windowOf(handle);
    // For an unknown window the rectangle is empty, so the fallback alone decides.
    const RECT place = window ? placeOnScreen(*window) : RECT {};
    return MonitorFromRect(&place, otherwise);
}

BOOL GetMonitorInfoW(HMONITOR handle, MONITORINFO* info)
{
    const Monitor* monitor = monitorOf(handle);
    if (!monitor || !info)
        return FALSE;
    // The size tells which of the two structures the caller has. It is checked before anything is
    // written, so a failing call leaves the structure as it was.
    if (info->cbSize != sizeof(MONITORINFO) && info->cbSize != sizeof(MONITORINFOEXW)) {
        SetLastError(ERROR_INVALID_PARAMETER);
        return FALSE;
    }
    info->rcMonitor = monitor->area;
    info->rcWork = monitor->workArea;
    info->dwFlags = handle == handleOf(0) ? MONITORINFOF_PRIMARY : 0;
    if (info->cbSize == sizeof(MONITORINFOEXW)) {
        WCHAR* name = static_cast<MONITORINFOEXW*>(info)->szDevice;
        // copy answers how many characters it wrote, at most CCHDEVICENAME - 1, so the closing
        // zero stays inside the array.
        name[monitor->deviceName.copy(name, CCHDEVICENAME - 1)] = 0;
    }
    return TRUE;
}

BOOL EnumDisplayMonitors(HDC context, const RECT* clip, MONITORENUMPROC procedure, LPARAM argument)
{
    // A copy, since the procedure may do anything, and the loop needs a list that holds still.
    const std::vector<Monitor> monitors = Screen::instance().monitors();
    for (std::size_t i = 0; i < monitors.size(); ++i) {
        RECT area = clip ? intersection(monitors[i].area, *clip) : monitors[i].area;
        // Monitors outside the clip are left out. A procedure that answers FALSE ends the round
        // and makes the whole call answer FALSE.
        if (!isEmpty(area) && !procedure(handleOf(i), context, &area, argument))
            return FALSE;
    }
    return TRUE;
}

INT GetSystemMetrics(INT which)
{
    const Screen& screen = Screen::instance();
    const RECT& primary = screen.monitors().front().area;
    const RECT all = screen.bounds();
    switch (which) {
    case SM_CXSCREEN:
        return primary.right - primary.left;
    case SM_CYSCREEN:
        return primary.bottom - primary.top;
    case SM_CXVIRTUALSCREEN:
        return all.right - all.left;
    case SM_CYVIRTUALSCREEN:
        return all.bottom - all.top;
    case SM_CXBORDER:
    case SM_CYBORDER:
        return 1;
    case SM_SWAPBUTTON:
        return screen.mouse.areButtonsSwapped;
    case SM_CMONITORS:
        return static_cast<INT>(screen.monitors().size());
    }
    // Only sizes from the table are scaled; the answers above go out as they are. An unknown
    // metric gives 0.
    for (const auto& [metric, value] : kMetrics)
        if (metric == which)
            return screen.scaled(value);
    return 0;
}

BOOL SystemParametersInfoW(UINT action, UINT, void* value, UINT)
{
    if (value && action == SPI_GETWORKAREA) {
        *static_cast<RECT*>(value) = Screen::instance().monitors().front().workArea;
        return TRUE;
    }
    if (value && action == SPI_GETWHEELSCROLLLINES) {
        *static_cast<UINT*>(value) = Screen::instance().mouse.wheelLines;
        return TRUE;
    }
    SetLastError(ERROR_INVALID_PARAMETER);
    return FALSE;
}

DWORD GetSysColor(INT which)
{
    // An index out of range gives 0 without setting an error, which looks the same as black.
    return which >= 0 && which < static_cast<INT>(std::size(kSystemColors)) ? kSystemColors[which] : 0;
}
