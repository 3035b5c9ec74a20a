/*
 * Draws a text in colours it asks for, and lets the mouse through unless it has SS_NOTIFY. A new
 * text or enabled state triggers a redraw, and paint() reads the window's text and style afresh.
 */
#include "standins/windows/controls/static_control.h"

#include "standins/windows/controls/control_painter.h"
#include "standins/windows/controls/menu_table.h"
#include "standins/windows/monitor.h"
#include "standins/windows/painting.h"

LRESULT StaticControl::handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_NCHITTEST:
        return m_window.has(SS_NOTIFY) ? HTCLIENT : HTTRANSPARENT;
    case WM_SETTEXT:
    case WM_ENABLE:
        redraw();
        // No return here: passOn() still has to see the message.
        break;
    }
    return passOn(message, wParam, lParam);
}

void StaticControl::paint()
{
    PAINTSTRUCT paint;
    BeginPaint(m_window.handle, &paint);
    const SIZE size = m_window.clientSize();
    const RECT all { 0, 0, size.cx, size.cy };
    const std::u16string label = m_window.has(SS_NOPREFIX) ? m_window.text : withoutMnemonic(m_window.text);
    // In a width of 100, a text of 40 leaves 60: it starts at 30 when centred and at 60 when
    // right-aligned.
    const INT rest = size.cx - textWidth(m_font, label);
    const DWORD alignment = m_window.style & 3;
    ControlPainter painter(m_window.handle);
    const Colors colors = askColors(WM_CTLCOLORSTATIC, paint.hdc, COLOR_BTNFACE);
    painter.fill(all, colors.ground);
    painter.setTextColor(colors.text);
    painter.write(m_font, label,
        { alignment == SS_CENTER        ? rest / 2
                : alignment == SS_RIGHT ? rest
                                        : 0,
            0 },
        all);
    EndPaint(m_window.handle, &paint);
}
