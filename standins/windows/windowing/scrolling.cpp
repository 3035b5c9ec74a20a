/*
 * Keeps the scroll ranges of windows and answers the scroll functions from them. The two bars at a
 * window's sides have their ranges in the window itself, while a bar that is a control is asked by
 * message. Changes to a side bar go through changeRange, which puts page and position back within
 * bounds. Drawing is only marked as due here.
 */
#include "standins/windows/controls.h"
#include "standins/windows/errors.h"
#include "standins/windows/scroll.h"
#include "standins/windows/windowing/scroll_bar.h"
#include "standins/windows/windowing/scroll_range.h"
#include "standins/windows/windowing/window_frame.h"
#include <algorithm>

void changeRange(ScrollRange& range, const SCROLLINFO& info)
{
    if (info.fMask & SIF_RANGE) {
        range.low = info.nMin;
        // A highest value below the lowest leaves a range of one position.
        range.high = std::max(info.nMin, info.nMax);
    }
    if (info.fMask & SIF_PAGE)
        range.page = info.nPage;
    if (info.fMask & SIF_POS)
        range.position = info.nPos;
    // Done whatever the mask names, since a new range or page can push the old position out. The
    // length is at least 1 and may exceed 32 bits.
    const int64_t length = int64_t { range.high } - range.low + 1;
    range.page = static_cast<UINT>(std::min<int64_t>(range.page, length));
    // The last position still shows a full page: for 0 to 99 with a page of 10 it is 90, so 95
    // becomes 90. As the page is no longer than the range, this never falls below low, which clamp
    // needs.
    const int64_t last = int64_t { range.high } - std::max<int64_t>(int64_t { range.page } - 1, 0);
    range.position = static_cast<INT>(std::clamp<int64_t>(range.position, range.low, last));
}

void readRange(const ScrollRange& range, SCROLLINFO& info)
{
    if (info.fMask & SIF_RANGE) {
        info.nMin = range.low;
        info.nMax = range.high;
    }
    if (info.fMask & SIF_PAGE)
        info.nPage = range.page;
    if (info.fMask & SIF_POS)
        info.nPos = range.position;
    if (info.fMask & SIF_TRACKPOS)
        info.nTrackPos = range.trackPosition;
}

INT SetScrollInfo(HWND handle, INT bar, const SCROLLINFO* info, BOOL redraw)
{
    const WindowHold window = windowOf(handle);
    if (!window || !info)
        return 0;
    if (bar == SB_CTL)
        return static_cast<INT>(
            SendMessageW(handle, SBM_SETSCROLLINFO, redraw, reinterpret_cast<LPARAM>(info)));
    // Index 1 is the vertical bar; any other value of bar but SB_CTL means the horizontal one.
    ScrollRange& range = window->scrollRanges[bar == SB_VERT];
    changeRange(range, *info);
    if (redraw && window->isVisible())
        window->isFrameDue = true;
    // The position after clamping, which may differ from the one asked for.
    return range.position;
}

BOOL GetScrollInfo(HWND handle, INT bar, SCROLLINFO* info)
{
    const WindowHold window = windowOf(handle);
    if (!window || !info)
        return FALSE;
    if (info->cbSize != sizeof(SCROLLINFO)) {
        SetLastError(ERROR_INVALID_PARAMETER);
        return FALSE;
    }
    if (bar == SB_CTL)
        return SendMessageW(handle, SBM_GETSCROLLINFO, 0, reinterpret_cast<LPARAM>(info)) != 0;
    readRange(window->scrollRanges[bar == SB_VERT], *info);
    return TRUE;
}

INT SetScrollPos(HWND window, INT bar, INT position, BOOL redraw)
{
    // The mask names the position alone, so that range and page stay as they are when the same
    // structure is written back.
    SCROLLINFO info { .cbSize = sizeof(SCROLLINFO), .fMask = SIF_POS };
    if (!GetScrollInfo(window, bar, &info))
        return 0;
    const INT previous = info.nPos;
    info.nPos = position;
    SetScrollInfo(window, bar, &info, redraw);
    return previous;
}

BOOL GetScrollBarInfo(HWND handle, INT which, SCROLLBARINFO* info)
{
    const WindowHold window = windowOf(handle);
    if (!window || !info)
        return FALSE;
    const bool isVertical = which == OBJID_VSCROLL;
    const FrameParts parts = framePartsOf(*window, window->size());
    const RECT& bar = isVertical ? parts.verticalBar : parts.horizontalBar;
    // An empty rectangle means that the window shows no such bar.
    if (info->cbSize != sizeof(SCROLLBARINFO) || isEmpty(bar)) {
        SetLastError(ERROR_INVALID_PARAMETER);
        return FALSE;
    }
    const POINT corner = window->origin();
    info->rcScrollBar = moved(bar, corner.x, corner.y);
    // The bar can stay in window coordinates here, because describe() gives only distances from
    // its start.
    ScrollBar(bar, isVertical, window->scrollRanges[isVertical]).describe(*info);
    return TRUE;
}
