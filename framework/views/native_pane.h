#pragma once

#include "framework/views/native_message.h"
#include "framework/views/pane.h"
#include "framework/views/window.h"
#include "standins/windows/window_class.h"

namespace Zalmo {

// A pane that stands for a window of the system in its place, and hears the messages of that window first:
// keys go to the framework's window, and the mouse only comes where the keyboard may go. The subclass makes
// the window in an open one of the framework, and says where it is and what can be seen of it.
class CNativePane : public CPane
{
public:
    ~CNativePane() override;
    void dispose() override;

    // Null before it is made, and after its parent has closed.
    HWND getNativeWindow() const { return m_native; }

    void onHide() override;
    void onEnable() override;
    void onDisable() override;
    void onActivate() override;
    void onDeactivate() override;
    HWND getFocusWindowHandle() override;

protected:
    using CPane::CPane;

    void onEnterWindow(CWindow& window) override;

    // Out of sight, where the window waits until its pane scrolls back.
    static constexpr CPoint kParkingPlace { 4096, 4096 };

    struct NativeWindow
    {
        const char16_t* className;
        DWORD style;
        // By which it is told from other windows.
        uint32_t tag = CWindow::handleKindTag(CWindow::TagKind::Control);
        // For the class of the window.
        void* argument = nullptr;
    };
    // By the owner the subclass finds itself again from the window. False without an open window, and when
    // there is one already.
    bool makeNativeWindow(
        const NativeWindow& description, const CRect& place, void* owner, WNDPROC procedure);
    // Whether the user can do anything with it.
    virtual bool isUsable() const { return isActive() && isEnabled(); }
    void enableNativeWindow();

    // For the procedure that the subclass gives: nothing is thrown through the system.
    static LRESULT hear(CNativePane* pane, const CNativeMessage& message);
    // These answer what the window's own procedure does, unless they say otherwise.
    virtual LRESULT handleNativeMessage(const CNativeMessage& message) = 0;
    virtual LRESULT callNativeProc(const CNativeMessage& message);
    virtual LRESULT handleKeyMessage(const CNativeMessage& message);
    virtual LRESULT handleSysKeyMessage(const CNativeMessage& message);
    virtual LRESULT onSetFocus(const CNativeMessage& message);
    // A window that closes takes its children along, but not the panes.
    LRESULT onDestroyed(const CNativeMessage& message);
    // A field that may not lose the keyboard keeps the mouse away, too.
    bool mayTakeMouse();

private:
    HWND m_native = nullptr;
    WNDPROC m_procedure = nullptr;
};

}
