/*
 * Declares the window procedure that keeps an MDI client's active document.
 */
#pragma once

#include "standins/windows/window_class.h"

LRESULT mdiClientProcedure(HWND client, UINT message, WPARAM wParam, LPARAM lParam);
