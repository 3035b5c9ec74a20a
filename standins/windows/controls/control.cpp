/*
 * Holds what the controls share: a derived handle deals with its own messages and leaves the rest
 * to passOn, which keeps the font, calls the virtual paint and ends in DefWindowProcW.
 */
#include "standins/windows/controls/control.h"

#include "standins/windows/device_context.h"
#include "standins/windows/monitor.h"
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
    // Handlers may thus notify during destruction without reaching the parent.
    if (m_window.isDestroyed)
        return;
    SendMessageW(m_window.parent->handle, WM_COMMAND, MAKEWPARAM(static_cast<INT>(m_window.id), notification),
        reinterpret_cast<LPARAM>(m_window.handle));
}

void Control::redraw() const
{
    InvalidateRect(m_window.handle, nullptr, TRUE);
}

Control::Colors Control::askColors(UINT message, HDC context, INT systemGround) const
{
    const bool isDisabled = m_window.has(WS_DISABLED);
    // Set before asking and read back afterwards, since the parent may put its own text colour
    // into the context.
    SetTextColor(context, GetSysColor(isDisabled ? COLOR_GRAYTEXT : COLOR_WINDOWTEXT));
    const LRESULT answer = SendMessageW(m_window.parent->handle, message, reinterpret_cast<WPARAM>(context),
        reinterpret_cast<LPARAM>(m_window.handle));
    // Without an answer a system colour index plus 1 stands for the brush, a form Windows knows;
    // the 1 keeps index 0 from being null.
    const auto ground = answer ? static_cast<UINT_PTR>(answer) : static_cast<UINT_PTR>(systemGround) + 1;
    return { reinterpret_cast<HBRUSH>(ground), GetTextColor(context) };
}
