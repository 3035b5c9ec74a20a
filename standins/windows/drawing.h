#pragma once

#include "standins/windows/gdi_objects.h"

// Lines, shapes and areas on a device context (device_context.h). FALSE, with ERROR_INVALID_HANDLE, for a
// handle that is none. FillRect alone does not look at the mix mode (SetROP2).

// Lines have the selected pen and leave out their last pixel.
STANDIN_API BOOL MoveToEx(HDC context, INT x, INT y, POINT* previous);
STANDIN_API BOOL LineTo(HDC context, INT x, INT y);

// Outlined with the selected pen and filled with the selected brush. With GM_ADVANCED a thin outline runs
// through the right and bottom coordinates, with GM_COMPATIBLE it stays one pixel before them; a pen with
// PS_INSIDEFRAME stays inside the bounds.
STANDIN_API BOOL Rectangle(HDC context, INT left, INT top, INT right, INT bottom);
STANDIN_API BOOL Ellipse(HDC context, INT left, INT top, INT right, INT bottom);
STANDIN_API BOOL RoundRect(
    HDC context, INT left, INT top, INT right, INT bottom, INT cornerWidth, INT cornerHeight);

// A brush may also be a colour of the system (monitor.h) plus one.
STANDIN_API INT FillRect(HDC context, const RECT* rectangle, HBRUSH brush);
// The selected brush. The region is in logical units.
STANDIN_API BOOL PaintRgn(HDC context, HRGN region);
// The inner edge of the region, so wide at the sides and so high at the top and the bottom.
STANDIN_API BOOL FrameRgn(HDC context, HRGN region, HBRUSH brush, INT width, INT height);

// A path gathers what MoveToEx and LineTo would draw between the first two calls. WidenPath makes it the
// outline of the selected pen's lines, and FillPath fills it with the selected brush and forgets it.
STANDIN_API BOOL BeginPath(HDC context);
STANDIN_API BOOL EndPath(HDC context);
STANDIN_API BOOL WidenPath(HDC context);
STANDIN_API BOOL FillPath(HDC context);

// What has to be drawn again is copied into the region, which is in pixels; its bounds are logical units.
STANDIN_API BOOL ScrollDC(
    HDC context, INT dx, INT dy, const RECT* scrolled, const RECT* clip, HRGN update, RECT* updateBounds);

constexpr UINT DFC_SCROLL = 3;
constexpr UINT DFCS_SCROLLSIZEGRIP = 8;
// Of the system's old parts only the size grip is there, in the lower right corner; the rest fail.
STANDIN_API BOOL DrawFrameControl(HDC context, RECT* rectangle, UINT kind, UINT state);

constexpr UINT DI_NORMAL = 3;
// A width or height of 0 is that of the icon. There is nothing but whole icons that stand still: the step and
// the brush are not looked at.
STANDIN_API BOOL DrawIconEx(
    HDC context, INT x, INT y, HICON icon, INT width, INT height, UINT step, HBRUSH flickerFree, UINT flags);
