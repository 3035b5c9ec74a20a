#include "standins/windows/controls/control.h"

#include "standins/windows/painting.h"

LRESULT Control::passOn(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_SETFONT:
        m_font = reinterpret_cast<HFONT>(wParam);
        if (lParam)
            redraw();
        return 0;
    case WM_GETFONT:
        return reinterpret_cast<LRESULT>(m_font);
    case WM_PAINT:
        paint();
        return 0;
    }
    return DefWindowProcW(m_window.handle, message, wParam, lParam);
}

void Control::tellParent(WORD notification) const
{
    if (m_window.isDestroyed)
        return;
    SendMessageW(m_window.parent->handle, WM_COMMAND, MAKEWPARAM(static_cast<INT>(m_window.id), notification),
        reinterpret_cast<LPARAM>(m_window.handle));
}

void Control::redraw() const
{
    InvalidateRect(m_window.handle, nullptr, TRUE);
}
