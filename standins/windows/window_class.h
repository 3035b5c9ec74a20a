#pragma once

#include "standins/export.h"
#include "standins/windows/window_messages.h"

// Window classes and the procedures that windows share.

using WNDPROC = LRESULT (*)(HWND window, UINT message, WPARAM wParam, LPARAM lParam);

constexpr UINT CS_VREDRAW = 0x01;
constexpr UINT CS_HREDRAW = 0x02;
constexpr UINT CS_DBLCLKS = 0x08;
constexpr UINT CS_OWNDC = 0x20;

struct WNDCLASSW
{
    UINT style;
    WNDPROC lpfnWndProc;
    INT cbClsExtra;
    INT cbWndExtra;
    HINSTANCE hInstance;
    HICON hIcon;
    HCURSOR hCursor;
    HBRUSH hbrBackground;
    const WCHAR* lpszMenuName;
    const WCHAR* lpszClassName;
};

// A name is registered once for each instance; the second time fails with ERROR_CLASS_ALREADY_EXISTS. The
// classes of the system ("STATIC", "BUTTON", "EDIT", "SCROLLBAR", "COMBOBOX", "MDICLIENT",
// "tooltips_class32") are there for every instance.
STANDIN_API ATOM RegisterClassW(const WNDCLASSW* description);
// Fails while a window of the class is left.
STANDIN_API BOOL UnregisterClassW(const WCHAR* name, HINSTANCE instance);

STANDIN_API LRESULT DefWindowProcW(HWND window, UINT message, WPARAM wParam, LPARAM lParam);
STANDIN_API LRESULT CallWindowProcW(
    WNDPROC procedure, HWND window, UINT message, WPARAM wParam, LPARAM lParam);
