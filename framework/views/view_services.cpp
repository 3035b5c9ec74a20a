/*
 * Answers the process's questions about views, windows, popups and the desktop through the
 * ViewHooks interface. One static object is installed while the program's statics are initialized.
 * Methods that concern a window look it up by handle, user or screen point and pass the call on;
 * each has its own answer for when none is found.
 */
#include "framework/core/process/process.h"
#include "framework/core/process/view_hooks.h"
#include "framework/drawing/cursor.h"
#include "framework/platform/desktop.h"
#include "framework/platform/gesture.h"
#include "framework/views/popup.h"
#include "standins/windows/messages.h"
#include "standins/windows/window.h"

namespace Zalmo {

namespace {

// What the process asks the views and windows for.
class FrameworkViews : public ViewHooks
{
public:
    // True only for an active window that accepts the mouse and whose draw region holds the
    // pointer. If the window is inactive or does not accept the mouse, the default cursor is set
    // and the answer is false.
    bool pointerIsAt(const CPointerEvent& event) override
    {
        CWindow* window = CWindow::findAtScreenPoint(event.position);
        if (!window)
            return false;
        const CDoublePoint place = window->screenToLocal(event.position);
        if (!window->getDrawRegion().containsPoint(place.floorToPoint()))
            return false;
        if (!window->isActive() || !window->acceptsMouseEvents()) {
            CIconCursor::defaultCursor().set();
            return false;
        }
        // Moves within a window come as messages. This is for one that opens or goes under a pointer that
        // rests.
        const CView* over = CView::getMouseOverView();
        // Made up only while the view under the pointer is unknown or in another window, so asking
        // again with a resting pointer does not repeat the move.
        if (!over || over->getWindow() != window)
            window->handleMouseMoved({ place, event.modifiers, event.time });
        return true;
    }
    void clearMouseOverView() override { CView::clearMouseOverView(); }
    bool isPopupOpen() override { return CPopup::anyPopupOpen(); }
    // A press on a handle without a framework window closes all popups and returns true; otherwise
    // handleOutsidePress decides.
    bool pressWithOpenPopup(const MSG& message) override
    {
        CWindow* window = CWindow::findWindowOfHandle(message.hwnd);
        if (window)
            return CPopup::handleOutsidePress(window, message.pt);
        CPopup::closeAllPopups(CPopup::UpdateWindows::Yes);
        return true;
    }
    void takePenMessages() override { CWindow::dispatchPenMessages(); }
    bool handleKey(const CKeyboardMessage& message) override
    {
        return CWindow::findAnyFloaterForMnemonic(message);
    }
    void routeGesture(GestureKind kind, const CGesture& gesture) override
    {
        CWindow* window = CWindow::findAtScreenPoint(gesture.getLocation());
        if (!window || !window->isActive() || !window->acceptsMouseEvents())
            return;
        // The kind must fit the real class of the gesture, since the casts are not checked at run
        // time.
        switch (kind) {
        case GestureKind::Magnify:
            return window->onMagnify(static_cast<const CMagnifyGesture&>(gesture));
        case GestureKind::Rotate:
            return window->onRotate(static_cast<const CRotateGesture&>(gesture));
        case GestureKind::Swipe:
            return window->onSwipe(static_cast<const CSwipeGesture&>(gesture));
        }
    }
    bool isTextControl(const CMessenger& messenger) override
    {
        // Gives null for a messenger that is not a view, which then counts as no text control.
        const auto* view = dynamic_cast<const CView*>(&messenger);
        return view && view->isTextControl();
    }
    HWND getWindowHandle(const CView& view) override
    {
        const CContext* context = view.getContext();
        return context ? context->getHandle() : nullptr;
    }

    bool isFrameworkWindow(HWND window) override { return CWindow::isFrameworkWindow(window); }
    HWND getWindowOfUser(HWND window) override
    {
        // The base class is named in the call below, or the method would call itself. It gets the
        // framework window's handle if there is one, else the handle passed in.
        const CWindow* used = CWindow::findWindowOfUser(window);
        return ViewHooks::getWindowOfUser(used ? used->getHandle() : window);
    }
    Hear whenToHear(const MSG& input) override
    {
        CWindow* window = CWindow::findWindowOfHandle(input.hwnd);
        // An input for a handle without a window is heard later.
        return window ? window->whenToHear(input) : Hear::Later;
    }
    void takeTargetBack() override
    {
        if (CWindow* window = CWindow::findWindowOfUser(GetActiveWindow()))
            window->takeTargetBack();
    }
    bool showsProgress(HWND handle) override
    {
        const CWindow* window = CWindow::findWindowOfUser(handle);
        return window && window->showsProgress();
    }
    void activateNextWindow() override { CWindow::activateNextWindow(); }
    // An empty result says that no window object belongs to the handle. That differs from 0, which
    // is a valid answer to a message.
    std::optional<LRESULT> handleWindowMessage(
        HWND handle, UINT message, WPARAM wParam, LPARAM lParam) override
    {
        CWindow* window = CWindow::fromHandle(handle);
        return window ? std::optional(window->dispatch(message, wParam, lParam)) : std::nullopt;
    }

    void setAppActive(bool isActive) override { CDesktop::get(true)->setAppActive(isActive); }
    void beginModal() override { CDesktop::get(true)->beginModal(); }
    void endModal() override { CDesktop::get(true)->endModal(); }
    bool isModal() override { return CDesktop::get(true)->isModal(); }
};

FrameworkViews frameworkViews;
// The comma expression calls install for its effect and yields true. It has to stand below
// frameworkViews, since statics in one source file are initialized from top to bottom. The order
// between source files is not fixed, so install must not depend on statics that another file sets
// up at run time.
[[maybe_unused]] const bool isInstalled = (ViewHooks::install(&frameworkViews), true);

}

}
