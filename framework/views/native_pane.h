#pragma once

#include "framework/views/native_message.h"
#include "framework/views/pane.h"
#include "framework/views/window.h"
#include "standins/windows/window_class.h"

namespace Zalmo {

// A pane that stands for a window of the system in its place. The window is where the pane is and shows what
// can be seen of it. The pane hears the messages of the window first: keys go to the framework's window, and
// the mouse only comes where the keyboard may go. The subclass makes the window in an open one of the
// framework.
class CNativePane : public CPane
{
public:
    ~CNativePane() override;
    void dispose() override;

    // Null before it is made, and after its parent has closed.
    HWND getNativeWindow() const { return m_native; }
    // As far as the user can use the pane.
    void enableNativeWindow();

    void frameChanged(const CRect& delta) override;
    void updateNativeWindows() override;
    bool needsRedrawAfterScroll(int32_t dx, int32_t dy) override;
    void draw(const CPaintRecord& record) override;
    void onShow() override;
    void onHide() override;
    void onEnable() override;
    void onDisable() override;
    void onActivate() override;
    void onDeactivate() override;
    HWND getFocusWindowHandle() override;

protected:
    using CPane::CPane;

    void onEnterWindow(CWindow& window) override;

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
    bool makeNativeWindow(const NativeWindow& description, void* owner, WNDPROC procedure);
    // Where the window would be if all of it could be seen.
    virtual CRect getNativeRect() const;
    virtual void placeNativeWindow();
    // Whether the user can do anything with it.
    virtual bool isUsable() const { return isReachable() && isEnabled(); }

    // For the procedure that the subclass gives: nothing is thrown through the system.
    static LRESULT hear(CNativePane* pane, const CNativeMessage& message);
    virtual LRESULT handleNativeMessage(const CNativeMessage& message);
    // These answer what the window's own procedure does, unless they say otherwise.
    virtual LRESULT callNativeProc(const CNativeMessage& message);
    virtual LRESULT handleKeyMessage(const CNativeMessage& message);
    virtual LRESULT handleSysKeyMessage(const CNativeMessage& message);
    virtual LRESULT onSetFocus(const CNativeMessage& message);
    virtual LRESULT onKillFocus(const CNativeMessage& message) { return callNativeProc(message); }
    virtual LRESULT onPaint(const CNativeMessage& message) { return callNativeProc(message); }
    virtual LRESULT onCancelMode(const CNativeMessage& message) { return callNativeProc(message); }
    virtual LRESULT onSetCursor(const CNativeMessage&) { return TRUE; }
    virtual LRESULT onOtherMessage(const CNativeMessage& message) { return callNativeProc(message); }
    // A press comes to the pane first, and is ignored while a field may not lose the keyboard.
    virtual LRESULT onLeftButtonDown(const CNativeMessage& message);
    virtual LRESULT onLeftButtonUp(const CNativeMessage& message);
    virtual LRESULT onLeftButtonDoubleClick(const CNativeMessage& message);
    virtual LRESULT onRightButtonDown(const CNativeMessage& message);
    virtual LRESULT onRightButtonUp(const CNativeMessage& message);
    virtual LRESULT onRightButtonDoubleClick(const CNativeMessage& message);
    // A window that closes takes its children along, but not the panes.
    LRESULT onDestroyed(const CNativeMessage& message);

private:
    using MouseHook = void (CView::*)(const CMouseEvent&);
    LRESULT handleMouse(const CNativeMessage& message, MouseHook hook);

    HWND m_native = nullptr;
    WNDPROC m_procedure = nullptr;
};

}
