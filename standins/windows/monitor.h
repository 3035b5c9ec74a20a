/*
 * Declares how a program finds a monitor and reads its rectangles, and how it asks for system
 * sizes, settings and colours. A monitor handle comes from a point, a window, a rectangle or the
 * enumeration, and is then handed to GetMonitorInfoW. Sizes, settings and colours need no handle:
 * a constant from the matching group picks the value.
 */
#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"

// Monitors, the sizes of the system's own parts, and what the user has set for all programs.

constexpr DWORD MONITOR_DEFAULTTONULL = 0;
constexpr DWORD MONITOR_DEFAULTTOPRIMARY = 1;
constexpr DWORD MONITOR_DEFAULTTONEAREST = 2;
constexpr DWORD MONITORINFOF_PRIMARY = 1;
constexpr INT CCHDEVICENAME = 32;

struct MONITORINFO
{
    // The caller sets this before the call, as it tells how much room there is to fill.
    DWORD cbSize;
    RECT rcMonitor;
    RECT rcWork;
    DWORD dwFlags;
};

// Deriving from MONITORINFO lets its address pass as a MONITORINFO*; cbSize must then hold the
// size of this larger structure.
struct MONITORINFOEXW : MONITORINFO
{
    WCHAR szDevice[CCHDEVICENAME];
};

using MONITORENUMPROC = BOOL (*)(HMONITOR monitor, HDC context, RECT* rectangle, LPARAM argument);

// `otherwise` is one of the MONITOR_DEFAULTTO values and decides the answer when no monitor is
// hit; with MONITOR_DEFAULTTONULL the caller has to expect null.
STANDIN_API HMONITOR MonitorFromPoint(POINT point, DWORD otherwise);
STANDIN_API HMONITOR MonitorFromWindow(HWND window, DWORD otherwise);
STANDIN_API HMONITOR MonitorFromRect(const RECT* rectangle, DWORD otherwise);
// cbSize says which of the two structures it is.
STANDIN_API BOOL GetMonitorInfoW(HMONITOR monitor, MONITORINFO* info);
// The procedure ends it by answering FALSE.
STANDIN_API BOOL EnumDisplayMonitors(
    HDC context, const RECT* clip, MONITORENUMPROC procedure, LPARAM argument);

// These are the numbers Windows uses, gaps included, so a new one takes its Windows number and not
// the next free one.
constexpr INT SM_CXSCREEN = 0;
constexpr INT SM_CYSCREEN = 1;
constexpr INT SM_CXVSCROLL = 2;
constexpr INT SM_CYHSCROLL = 3;
constexpr INT SM_CYCAPTION = 4;
constexpr INT SM_CXBORDER = 5;
constexpr INT SM_CYBORDER = 6;
constexpr INT SM_CXDLGFRAME = 7;
constexpr INT SM_CYDLGFRAME = 8;
constexpr INT SM_CXICON = 11;
constexpr INT SM_CYICON = 12;
constexpr INT SM_CXCURSOR = 13;
constexpr INT SM_CYCURSOR = 14;
constexpr INT SM_CYMENU = 15;
constexpr INT SM_SWAPBUTTON = 23;
constexpr INT SM_CXSIZEFRAME = 32;
constexpr INT SM_CYSIZEFRAME = 33;
constexpr INT SM_CXDOUBLECLK = 36;
constexpr INT SM_CYDOUBLECLK = 37;
constexpr INT SM_CXSMICON = 49;
constexpr INT SM_CYSMICON = 50;
constexpr INT SM_CYSMCAPTION = 51;
constexpr INT SM_CXDRAG = 68;
constexpr INT SM_CYDRAG = 69;
constexpr INT SM_CXVIRTUALSCREEN = 78;
constexpr INT SM_CYVIRTUALSCREEN = 79;
constexpr INT SM_CMONITORS = 80;
STANDIN_API INT GetSystemMetrics(INT which);

constexpr UINT SPI_GETWORKAREA = 48;
constexpr UINT SPI_GETWHEELSCROLLLINES = 104;
// An answer to SPI_GETWHEELSCROLLLINES that stands for a whole page; test for it before
// multiplying by the number of lines.
constexpr UINT WHEEL_PAGESCROLL = 0xFFFFFFFF;
STANDIN_API BOOL SystemParametersInfoW(UINT action, UINT number, void* value, UINT flags);

constexpr INT COLOR_MENU = 4;
constexpr INT COLOR_WINDOW = 5;
constexpr INT COLOR_WINDOWTEXT = 8;
constexpr INT COLOR_MENUTEXT = 7;
constexpr INT COLOR_APPWORKSPACE = 12;
constexpr INT COLOR_HIGHLIGHT = 13;
constexpr INT COLOR_HIGHLIGHTTEXT = 14;
constexpr INT COLOR_BTNFACE = 15;
constexpr INT COLOR_BTNSHADOW = 16;
constexpr INT COLOR_GRAYTEXT = 17;
constexpr INT COLOR_BTNTEXT = 18;
constexpr INT COLOR_BTNHIGHLIGHT = 20;
constexpr INT COLOR_3DDKSHADOW = 21;
constexpr INT COLOR_3DLIGHT = 22;
constexpr INT COLOR_INFOBK = 24;
// 0x00BBGGRR.
STANDIN_API DWORD GetSysColor(INT which);
