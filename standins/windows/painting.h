#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"

// What of a window has to be drawn again, and the shape of windows. Everything is in device pixels of the
// client area, the shape in those of the whole window.

struct PAINTSTRUCT
{
    HDC hdc;
    BOOL fErase;
    RECT rcPaint;
    BOOL fRestore;
    BOOL fIncUpdate;
    BYTE rgbReserved[32];
};

// Between the two calls the context is clipped to what has to be drawn. BeginPaint sends WM_NCPAINT and
// WM_ERASEBKGND where they are due, and nothing has to be drawn afterwards.
STANDIN_API HDC BeginPaint(HWND window, PAINTSTRUCT* paint);
STANDIN_API BOOL EndPaint(HWND window, const PAINTSTRUCT* paint);

// Null is the whole client area.
STANDIN_API BOOL InvalidateRect(HWND window, const RECT* rectangle, BOOL erase);
STANDIN_API BOOL InvalidateRgn(HWND window, HRGN region, BOOL erase);
STANDIN_API BOOL ValidateRect(HWND window, const RECT* rectangle);
STANDIN_API BOOL ValidateRgn(HWND window, HRGN region);
// The kind of the region (region_handles.h); it is copied into the one given.
STANDIN_API INT GetUpdateRgn(HWND window, HRGN region, BOOL erase);

// Sends WM_PAINT at once when something has to be drawn. Does nothing for no window.
STANDIN_API BOOL UpdateWindow(HWND window);

constexpr UINT RDW_INVALIDATE = 0x001;
constexpr UINT RDW_INTERNALPAINT = 0x002;
constexpr UINT RDW_ERASE = 0x004;
constexpr UINT RDW_VALIDATE = 0x008;
constexpr UINT RDW_NOERASE = 0x020;
constexpr UINT RDW_NOCHILDREN = 0x040;
constexpr UINT RDW_ALLCHILDREN = 0x080;
constexpr UINT RDW_UPDATENOW = 0x100;
constexpr UINT RDW_ERASENOW = 0x200;
constexpr UINT RDW_FRAME = 0x400;
STANDIN_API BOOL RedrawWindow(HWND window, const RECT* rectangle, HRGN region, UINT flags);

constexpr UINT SW_SCROLLCHILDREN = 1;
constexpr UINT SW_INVALIDATE = 2;
constexpr UINT SW_ERASE = 4;
STANDIN_API INT ScrollWindowEx(HWND window, INT dx, INT dy, const RECT* scrolled, const RECT* clip,
    HRGN update, RECT* updateBounds, UINT flags);

// The system owns the region afterwards; null gives the window back its rectangle. GetWindowRgn copies into
// the region given. Both questions fail (0) for a window without a shape.
STANDIN_API INT SetWindowRgn(HWND window, HRGN region, BOOL redraw);
STANDIN_API INT GetWindowRgn(HWND window, HRGN region);
STANDIN_API INT GetWindowRgnBox(HWND window, RECT* bounds);
