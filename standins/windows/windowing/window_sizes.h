#pragma once

#include "standins/windows/windowing/window_list.h"

// A coordinate or a length as windows can have it: those of windows within windows are added up.
INT withinReach(INT pixels);

// How large the window may be, by its own account (WM_GETMINMAXINFO).
MINMAXINFO sizeLimitsOf(const Window& window);
// wParam of WM_SIZE.
WPARAM sizeStateOf(const Window& window);
