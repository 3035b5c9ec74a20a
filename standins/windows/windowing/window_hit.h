#pragma once

#include "standins/windows/window.h"

// Which window a place on the screen belongs to, and which part of it (an answer of WM_NCHITTEST). Hidden
// windows and disabled children are looked through, and those that want it.
struct WindowHit
{
    HWND window = nullptr;
    INT part = HTNOWHERE;
};

WindowHit windowAt(POINT place);
