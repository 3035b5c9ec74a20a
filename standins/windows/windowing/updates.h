#pragma once

#include "standins/windows/windowing/window_list.h"

// Marks an area, in client coordinates, as due or no longer due to be drawn, with the flags of RedrawWindow.
void markForDrawing(Window& window, const Region& area, UINT flags);

// Sends WM_PAINT to the window and to those within it that the flags include, where it is due.
void drawNow(HWND window, UINT flags);

// The first window, in order, that waits for WM_PAINT; null for none.
HWND nextToDraw();
