/*
 * Answers requests for a window's context with null.
 */
#include "standins/windows/device_context.h"

#include "standins/windows/gdi_object.h"

// Nothing draws on windows yet.
HDC GetDC(HWND)
{
    return nullptr;
}

HDC GetDCEx(HWND, HRGN clip, DWORD)
{
    // The region changes hands even without a context; 0 and 1 are no regions.
    if (reinterpret_cast<UINT_PTR>(clip) > 1)
        takeGdiObject(clip);
    return nullptr;
}

HDC GetWindowDC(HWND)
{
    return nullptr;
}

INT ReleaseDC(HWND, HDC)
{
    return 0;
}

HWND WindowFromDC(HDC)
{
    return nullptr;
}
