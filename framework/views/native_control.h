#pragma once

#include "framework/views/native_message.h"

struct DRAWITEMSTRUCT;

namespace Zalmo {

// What a window needs of the controls of the system in it, whose messages to their parent it gets. A control
// keeps a pointer to this in the GWLP_USERDATA of its window, and one of the tags of controls as the window's
// id (CWindow::handleKindTag).
class NativeControl
{
public:
    static bool isControlWindow(HWND window);
    // Null when it is none.
    static NativeControl* fromHandle(HWND window);

    // WM_COMMAND; false leaves it to the system.
    virtual bool handleCommand(WORD notification) { return false; }
    // WM_HSCROLL and WM_VSCROLL.
    virtual bool handleScrollCode(WORD code, WORD position) { return false; }
    // WM_CTLCOLOREDIT and the like: a brush, or 0.
    virtual LRESULT handleCtlColor(const CNativeMessage& message) { return 0; }
    // WM_DRAWITEM.
    virtual LRESULT handleDrawItem(const DRAWITEMSTRUCT& item) { return 0; }

protected:
    ~NativeControl() = default;
};

}
