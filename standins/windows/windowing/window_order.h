#pragma once

#include "standins/windows/windowing/window_list.h"

// The order of the children of one window, from front to back. Topmost windows stay before all others, and
// owned windows before their owner.

// To the front, with its owner and all that this owns behind it.
void bringForward(Window& window);
// As SetWindowPos says it: behind another window, or one of the HWND_ constants.
void putBehind(Window& window, HWND other);
