#pragma once

#include "standins/windows/windowing/window_list.h"

// How large the window may be, by its own account (WM_GETMINMAXINFO).
MINMAXINFO sizeLimitsOf(const Window& window);
// wParam of WM_SIZE.
WPARAM sizeStateOf(const Window& window);
