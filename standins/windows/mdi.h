#pragma once

#include "standins/windows/window_class.h"

// Windows within a window: the class "MDICLIENT" and its documents.

// What the creation of an "MDICLIENT" takes as its argument.
struct CLIENTCREATESTRUCT
{
    HMENU hWindowMenu;
    UINT idFirstChild;
};

STANDIN_API LRESULT DefFrameProcW(HWND frame, HWND client, UINT message, WPARAM wParam, LPARAM lParam);
STANDIN_API LRESULT DefMDIChildProcW(HWND window, UINT message, WPARAM wParam, LPARAM lParam);
