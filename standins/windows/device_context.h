#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"

// Device contexts of windows and of the screen.

constexpr DWORD DCX_WINDOW = 0x01;
constexpr DWORD DCX_CACHE = 0x02;
constexpr DWORD DCX_CLIPCHILDREN = 0x08;
constexpr DWORD DCX_CLIPSIBLINGS = 0x10;
constexpr DWORD DCX_EXCLUDERGN = 0x40;
constexpr DWORD DCX_INTERSECTRGN = 0x80;

// No window is the screen. GetDCEx owns the region afterwards; it is in pixels of the screen. 1 stands for
// all of the window, as in WM_NCPAINT.
STANDIN_API HDC GetDC(HWND window);
STANDIN_API HDC GetDCEx(HWND window, HRGN clip, DWORD flags);
STANDIN_API HDC GetWindowDC(HWND window);
STANDIN_API INT ReleaseDC(HWND window, HDC context);
STANDIN_API HWND WindowFromDC(HDC context);
