#pragma once

#include "standins/windows/windowing/window_list.h"

// The parts of a window around its client area, within the window itself. A part that it lacks is empty.
struct FrameParts
{
    RECT client;
    RECT caption;
    RECT closeBox;
    RECT maximiseBox;
    RECT minimiseBox;
    RECT menuBar;
    RECT verticalBar;
    RECT horizontalBar;
};

FrameParts framePartsOf(const Window& window, SIZE size);
// What lies at the place on the screen: an answer for WM_NCHITTEST.
INT frameHitTest(const Window& window, POINT place);
void drawFrame(const Window& window);
