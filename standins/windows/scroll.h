#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"

// The numbers behind scroll bars. For SB_CTL they are the control's own affair: the calls become messages to
// it (SBM_SETSCROLLINFO and SBM_GETSCROLLINFO, controls.h).

constexpr INT SB_HORZ = 0;
constexpr INT SB_VERT = 1;
constexpr INT SB_CTL = 2;

constexpr UINT SIF_RANGE = 0x01;
constexpr UINT SIF_PAGE = 0x02;
constexpr UINT SIF_POS = 0x04;
constexpr UINT SIF_DISABLENOSCROLL = 0x08;
constexpr UINT SIF_TRACKPOS = 0x10;
constexpr UINT SIF_ALL = SIF_RANGE | SIF_PAGE | SIF_POS | SIF_TRACKPOS;

struct SCROLLINFO
{
    UINT cbSize;
    UINT fMask;
    INT nMin;
    INT nMax;
    UINT nPage;
    INT nPos;
    INT nTrackPos;
};

// WM_HSCROLL and WM_VSCROLL, low word of wParam; left is up and right is down.
constexpr WORD SB_LINEUP = 0;
constexpr WORD SB_LINEDOWN = 1;
constexpr WORD SB_PAGEUP = 2;
constexpr WORD SB_PAGEDOWN = 3;
constexpr WORD SB_THUMBPOSITION = 4;
constexpr WORD SB_THUMBTRACK = 5;
constexpr WORD SB_TOP = 6;
constexpr WORD SB_BOTTOM = 7;
constexpr WORD SB_ENDSCROLL = 8;

// Answers the position, kept within the range.
STANDIN_API INT SetScrollInfo(HWND window, INT bar, const SCROLLINFO* info, BOOL redraw);
STANDIN_API BOOL GetScrollInfo(HWND window, INT bar, SCROLLINFO* info);
// Answers the previous position.
STANDIN_API INT SetScrollPos(HWND window, INT bar, INT position, BOOL redraw);

// Where the parts of a bar at the side of a window are, for who paints it in place of the system: the bar on
// the screen, and within it the length of an arrow and both ends of the thumb, 0 without one.
struct SCROLLBARINFO
{
    DWORD cbSize;
    RECT rcScrollBar;
    INT dxyLineButton;
    INT xyThumbTop;
    INT xyThumbBottom;
};

constexpr INT OBJID_VSCROLL = -5;
constexpr INT OBJID_HSCROLL = -6;
STANDIN_API BOOL GetScrollBarInfo(HWND window, INT which, SCROLLBARINFO* info);
