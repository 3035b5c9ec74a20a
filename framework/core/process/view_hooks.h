#pragma once

#include "standins/windows/types.h"
#include <optional>

struct MSG;

namespace Zalmo {

class CGesture;
class CKeyboardMessage;
class CMessenger;
class CPointerEvent;
class CStr;
class CView;

enum class GestureKind : uint8_t { Magnify, Rotate, Swipe };
enum class Hear : uint8_t { Later, Now, Never };

// What the process needs to know of the views and windows that are built on it. They install an object of
// their own; before that there are none, and the answers here say so.
class ViewHooks
{
public:
    static ViewHooks& current();
    // Answers what was installed before. Null takes it away.
    static ViewHooks* install(ViewHooks* hooks);

    // The pointer is there. True when the window under it takes it, or has it already. Over a window that
    // refuses it, the default cursor is shown.
    virtual bool pointerIsAt(const CPointerEvent&) { return false; }
    virtual void clearMouseOverView() { }
    virtual bool isPopupOpen() { return false; }
    // A mouse button goes down while a popup is open. Popups beside the pointer close. False keeps the press
    // from the window.
    virtual bool pressWithOpenPopup(const MSG&) { return true; }
    // Pens have messages of their own, which become samples (see CPointerEvent).
    virtual void takePenMessages() { }
    // A key that no view handled: Enter for the default button, the menus' shortcuts.
    virtual bool handleKey(const CKeyboardMessage&) { return false; }
    virtual void routeGesture(GestureKind, const CGesture&) { }
    virtual void showHelpText(const CStr&, CView&) { }
    virtual bool isTextControl(const CMessenger&) { return false; }
    // Of the window that the view lives in.
    virtual HWND getWindowHandle(const CView&) { return nullptr; }

    // Of a window of the system.
    virtual bool isFrameworkWindow(HWND) { return false; }
    // The top-level window that the user works in when he uses this one.
    virtual HWND getWindowOfUser(HWND window);
    // What the user does in a window while one of his presses or keys is being handled there.
    virtual Hear whenToHear(const MSG& input) { return Hear::Later; }
    // The active window takes the keyboard to where it is going.
    virtual void takeTargetBack() { }
    // Whether the window shows how far a handler is.
    virtual bool showsProgress(HWND) { return false; }
    // When a popup is the active window, the one below it takes over.
    virtual void activateNextWindow() { }
    // Called by the procedure of the framework's window classes. Nothing when no window of the framework
    // belongs to the handle: before it is tied to one and after it is cut off, messages still come.
    virtual std::optional<LRESULT> handleWindowMessage(HWND, UINT message, WPARAM wParam, LPARAM lParam)
    {
        return {};
    }

    virtual void setAppActive(bool) { }
    // Around everything that keeps the user from the other windows.
    virtual void beginModal() { }
    virtual void endModal() { }
    virtual bool isModal() { return false; }

protected:
    ~ViewHooks() = default;
};

}
