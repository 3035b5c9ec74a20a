#pragma once

#include "standins/windows/controls.h"
#include "standins/windows/gdi_objects.h"
#include "standins/windows/windowing/window_list.h"

// The life behind a window of one of the system's own classes. It goes with the window, but never while it
// handles a message.
class Control
{
public:
    explicit Control(Window& window)
        : m_window(window)
    {
    }

    virtual ~Control() = default;
    Control(const Control&) = delete;
    Control& operator=(const Control&) = delete;

    virtual LRESULT handle(UINT message, WPARAM wParam, LPARAM lParam) = 0;
    // Within the client area; empty where nothing can be typed.
    virtual RECT caret() const { return {}; }

protected:
    // What every control does with a message, and then what every window does.
    LRESULT passOn(UINT message, WPARAM wParam, LPARAM lParam);
    // Without a picture of its own only the background is drawn.
    virtual void paint() { DefWindowProcW(m_window.handle, WM_PAINT, 0, 0); }

    // With WM_COMMAND.
    void tellParent(WORD notification) const;
    void redraw() const;

    // What the parent answers to one of WM_CTLCOLOREDIT and its like, or else the system's own.
    struct Colors
    {
        HBRUSH ground;
        COLORREF text;
    };
    Colors askColors(UINT message, HDC context, INT systemGround) const;

    Window& m_window;
    HFONT m_font = nullptr;
};

template <class Kind> LRESULT controlProcedure(HWND handle, UINT message, WPARAM wParam, LPARAM lParam)
{
    const WindowHold window = windowOf(handle);
    if (!window)
        return 0;
    if (message == WM_NCCREATE)
        window->control = std::make_shared<Kind>(*window);
    const std::shared_ptr<Control> control = window->control;
    return control ? control->handle(message, wParam, lParam)
                   : DefWindowProcW(handle, message, wParam, lParam);
}
