/*
 * Does what controls have in common: passOn keeps the font, starts the painting and leaves other
 * messages to the default procedure, while tellParent sends notifications as WM_COMMAND.
 */
#include "standins/windows/control.h"

#include "standins/windows/painting.h"

LRESULT Control::passOn(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_SETFONT:
        font_ = reinterpret_cast<HFONT>(wParam);
        if (lParam)
            redraw();
        return 0;
    case WM_GETFONT:
        return reinterpret_cast<LRESULT>(font_);
    case WM_PAINT:
        paint();
        return 0;
    }
    return DefWindowProcW(window_.handle, message, wParam, lParam);
}

void Control::tellParent(WORD notification) const
{
    // A window that is being destroyed reports nothing more.
    if (window_.isDestroyed)
        return;
    SendMessageW(window_.parent->handle, WM_COMMAND, MAKEWPARAM(static_cast<INT>(window_.id), notification),
        reinterpret_cast<LPARAM>(window_.handle));
}

void Control::redraw() const
{
    InvalidateRect(window_.handle, nullptr, TRUE);
}
