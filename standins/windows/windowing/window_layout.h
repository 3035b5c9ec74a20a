#pragma once

#include "standins/windows/windowing/window_list.h"

// What of a window can be drawn on: not what lies outside its parents, and not what siblings or children
// cover, as far as its styles say so. On the screen; the shape of a top-level window is not looked at, since
// each has pixels of its own.
Region visibleArea(const Window& window, TargetPart part);
// What of an area can be. Only the windows that lie there cost time.
Region visibleArea(const Window& window, TargetPart part, Region area);

RECT placeOnScreen(const Window& window);

// Gives a top-level window pixels of its size, for as long as it can be seen.
void fitSurface(Window& window);

// Lives around a change of a window's place, order, shape or visibility. Afterwards the pixels of the window
// have moved along, and what has come to light is due to be drawn again.
class LayoutChange
{
public:
    enum class Pixels { Keep, Drop };

    explicit LayoutChange(Window& window, Pixels pixels = Pixels::Keep);
    ~LayoutChange();
    LayoutChange(const LayoutChange&) = delete;
    LayoutChange& operator=(const LayoutChange&) = delete;

private:
    void followTopLevel();

    Window& m_window;
    Pixels m_pixels;
    RECT m_oldPlace;
    POINT m_oldClientOrigin;
    Region m_oldArea;
};
