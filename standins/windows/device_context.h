#pragma once

#include "standins/export.h"
#include "standins/windows/gdi_objects.h"

// Device contexts: what one draws on, and with what. A handle that is none makes every function fail with
// ERROR_INVALID_HANDLE and change nothing.
//
// Points and sizes that one draws with are logical units. They go through the world transform; the window
// origin is taken off and the viewport origin added, and that is the pixel, counted from the corner of the
// context. The clip region and the brush origin are in those pixels from the start.

// Windows and the screen.
constexpr DWORD DCX_WINDOW = 0x01;
constexpr DWORD DCX_CACHE = 0x02;
constexpr DWORD DCX_CLIPCHILDREN = 0x08;
constexpr DWORD DCX_CLIPSIBLINGS = 0x10;
constexpr DWORD DCX_EXCLUDERGN = 0x40;
constexpr DWORD DCX_INTERSECTRGN = 0x80;

// No window is the screen. A window whose class has CS_OWNDC has one context for its client area, which keeps
// all that is set until the window goes. GetDCEx owns the region afterwards; it is in pixels of the screen. 1
// stands for all of the window, as in WM_NCPAINT.
STANDIN_API HDC GetDC(HWND window);
STANDIN_API HDC GetDCEx(HWND window, HRGN clip, DWORD flags);
STANDIN_API HDC GetWindowDC(HWND window);
// 1 when the context was released, or is the window's own; what GetDCEx has cut off can be drawn on again.
STANDIN_API INT ReleaseDC(HWND window, HDC context);

// Contexts of the caller, who deletes them. One that is compatible draws on a bitmap, and on next to nothing
// until it gets one; no source is the screen.
STANDIN_API HDC CreateCompatibleDC(HDC source);
// Only "DISPLAY" is there: the whole screen.
STANDIN_API HDC CreateDCW(const WCHAR* driver, const WCHAR* device, const WCHAR* output, const void* mode);
// Only for questions: "DISPLAY", or the device name of a monitor, as the driver or the device.
STANDIN_API HDC CreateICW(const WCHAR* driver, const WCHAR* device, const WCHAR* output, const void* mode);
STANDIN_API BOOL DeleteDC(HDC context);

constexpr INT HORZRES = 8;
constexpr INT VERTRES = 10;
constexpr INT BITSPIXEL = 12;
constexpr INT PLANES = 14;
constexpr INT LOGPIXELSX = 88;
constexpr INT LOGPIXELSY = 90;
STANDIN_API INT GetDeviceCaps(HDC context, INT which);

// Answers the object of that kind selected before. Null for a deleted object, and for a bitmap on a context
// that is not the caller's own.
STANDIN_API HGDIOBJ SelectObject(HDC context, HGDIOBJ object);
constexpr UINT OBJ_PEN = 1;
constexpr UINT OBJ_BRUSH = 2;
constexpr UINT OBJ_PAL = 5;
constexpr UINT OBJ_FONT = 6;
constexpr UINT OBJ_BITMAP = 7;
STANDIN_API HGDIOBJ GetCurrentObject(HDC context, UINT kind);
STANDIN_API HPALETTE SelectPalette(HDC context, HPALETTE palette, BOOL inBackground);
// How many of its colours are new to the device: none, on a screen that has them all.
STANDIN_API UINT RealizePalette(HDC context);

// Coordinates.
constexpr INT GM_COMPATIBLE = 1;
constexpr INT GM_ADVANCED = 2;

struct XFORM
{
    float eM11;
    float eM12;
    float eM21;
    float eM22;
    float eDx;
    float eDy;
};

// The mode before, or 0.
STANDIN_API INT SetGraphicsMode(HDC context, INT mode);
STANDIN_API INT GetGraphicsMode(HDC context);
STANDIN_API BOOL GetWorldTransform(HDC context, XFORM* transform);
// Needs GM_ADVANCED. The system here scales and moves, but does not turn or slant: that fails.
STANDIN_API BOOL SetWorldTransform(HDC context, const XFORM* transform);

STANDIN_API BOOL GetWindowOrgEx(HDC context, POINT* origin);
STANDIN_API BOOL SetWindowOrgEx(HDC context, INT x, INT y, POINT* previous);
STANDIN_API BOOL GetViewportOrgEx(HDC context, POINT* origin);
STANDIN_API BOOL SetViewportOrgEx(HDC context, INT x, INT y, POINT* previous);
// Both extents are the size of what is drawn on, in pixels; setting one is allowed and changes nothing.
STANDIN_API BOOL GetWindowExtEx(HDC context, SIZE* extent);
STANDIN_API BOOL SetWindowExtEx(HDC context, INT width, INT height, SIZE* previous);
STANDIN_API BOOL GetViewportExtEx(HDC context, SIZE* extent);
STANDIN_API BOOL SetViewportExtEx(HDC context, INT width, INT height, SIZE* previous);
STANDIN_API BOOL GetBrushOrgEx(HDC context, POINT* origin);
STANDIN_API BOOL SetBrushOrgEx(HDC context, INT x, INT y, POINT* previous);

// The region is copied, in and out; no region takes the clip away. GetClipRgn answers 1, 0 without a clip
// region, which leaves the given one as it is, and -1 on failure.
STANDIN_API INT SelectClipRgn(HDC context, HRGN region);
STANDIN_API INT GetClipRgn(HDC context, HRGN region);

// How colours are put on. Setters answer the value before; CLR_INVALID or 0 is a failure.
constexpr INT R2_BLACK = 1;
constexpr INT R2_NOTCOPYPEN = 4;
constexpr INT R2_NOT = 6;
constexpr INT R2_XORPEN = 7;
constexpr INT R2_NOTXORPEN = 10;
constexpr INT R2_NOP = 11;
constexpr INT R2_MERGENOTPEN = 12;
constexpr INT R2_COPYPEN = 13;
constexpr INT R2_MERGEPEN = 15;
constexpr INT R2_WHITE = 16;
STANDIN_API INT SetROP2(HDC context, INT mode);
STANDIN_API INT GetROP2(HDC context);

constexpr INT TRANSPARENT = 1;
constexpr INT OPAQUE = 2;
STANDIN_API INT SetBkMode(HDC context, INT mode);
STANDIN_API INT GetBkMode(HDC context);
STANDIN_API COLORREF SetBkColor(HDC context, COLORREF color);
STANDIN_API COLORREF GetBkColor(HDC context);
STANDIN_API COLORREF SetTextColor(HDC context, COLORREF color);
STANDIN_API COLORREF GetTextColor(HDC context);
