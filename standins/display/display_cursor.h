#pragma once

#include "standins/windows/types.h"
#include <SDL.h>
#include <memory>

// Has the real pointer look like one of the window system's cursors.
class DisplayCursor
{
public:
    void show(HCURSOR cursor);

private:
    struct Free
    {
        void operator()(SDL_Cursor* cursor) const { SDL_FreeCursor(cursor); }
    };

    std::unique_ptr<SDL_Cursor, Free> m_cursor;
    HCURSOR m_shown = nullptr;
};
