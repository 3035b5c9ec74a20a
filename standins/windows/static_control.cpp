/*
 * Shows a label on the button-face colour, and redraws it when its text or enabled state is to
 * change.
 */
#include "standins/windows/static_control.h"

#include "standins/windows/control_painter.h"
#include "standins/windows/menu_table.h"
#include "standins/windows/monitor.h"
#include "standins/windows/painting.h"

LRESULT StaticControl::handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_NCHITTEST:
        // Without SS_NOTIFY the mouse goes through to the window beneath.
        return window_.has(SS_NOTIFY) ? HTCLIENT : HTTRANSPARENT;
    case WM_SETTEXT:
    case WM_ENABLE:
        redraw();
        break;
    }
    return passOn(message, wParam, lParam);
}

void StaticControl::paint()
{
    PAINTSTRUCT paint;
    BeginPaint(window_.handle, &paint);
    const SIZE size = window_.clientSize();
    const RECT all { 0, 0, size.cx, size.cy };
    const std::u16string label = window_.has(SS_NOPREFIX) ? window_.text : withoutMnemonic(window_.text);
    // The free width: a label of 40 in a client width of 100 leaves 60, so it starts at 30 centred
    // and at 60 on the right. A label that is too wide makes it negative and starts outside the
    // left edge.
    const INT rest = size.cx - textWidth(font_, label);
    const DWORD alignment = window_.style & 3;
    ControlPainter painter(window_.handle);
    painter.fill(Region(all), pixelOf(GetSysColor(COLOR_BTNFACE)));
    painter.write(font_, label,
        { alignment == SS_CENTER        ? rest / 2
                : alignment == SS_RIGHT ? rest
                                        : 0,
            0 },
        all);
    EndPaint(window_.handle, &paint);
}
