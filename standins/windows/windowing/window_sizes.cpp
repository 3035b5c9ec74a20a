/*
 * Supplies the numbers that placing and showing windows need: bounded coordinates, size limits and
 * the state word for WM_SIZE.
 */
#include "standins/windows/windowing/window_sizes.h"

#include "standins/windows/monitor.h"
#include "standins/windows/windowing/window_frame.h"
#include <algorithm>

INT withinReach(INT pixels)
{
    // 16777216 pixels: up to 127 such values can be added before an INT overflows.
    constexpr INT kFarthest = 1 << 24;
    return std::clamp(pixels, -kFarthest, kFarthest);
}

MINMAXINFO sizeLimitsOf(const Window& window)
{
    MONITORINFO monitor { .cbSize = sizeof(MONITORINFO) };
    GetMonitorInfoW(MonitorFromWindow(window.handle, MONITOR_DEFAULTTOPRIMARY), &monitor);
    const RECT& work = monitor.rcWork;
    // The edges of a maximised window lie outside.
    const INT edge = framePartsOf(window, window.size()).client.left;
    // With an edge of 4, a work area of 1920 x 1040 at 0, 0 gives 1928 x 1048 at -4, -4.
    const INT width = work.right - work.left + 2 * edge;
    const INT height = work.bottom - work.top + 2 * edge;

    MINMAXINFO limits = {};
    limits.ptMaxSize = { width, height };
    limits.ptMaxPosition = { work.left - edge, work.top - edge };
    limits.ptMaxTrackSize = { GetSystemMetrics(SM_CXVIRTUALSCREEN) + 2 * edge,
        GetSystemMetrics(SM_CYVIRTUALSCREEN) + 2 * edge };
    // The values so far are only a proposal, which the window may overwrite.
    SendMessageW(window.handle, WM_GETMINMAXINFO, 0, reinterpret_cast<LPARAM>(&limits));
    return limits;
}

WPARAM sizeStateOf(const Window& window)
{
    return window.has(WS_MINIMIZE) ? SIZE_MINIMIZED
        : window.has(WS_MAXIMIZE)  ? SIZE_MAXIMIZED
                                   : SIZE_RESTORED;
}
