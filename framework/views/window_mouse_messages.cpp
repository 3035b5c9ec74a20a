/*
 * Turns the system's mouse, wheel and pen messages into events for the views of a window. Points
 * arrive in pixels, become logical client coordinates, and are made local to the window or a view
 * just before they are handed over. A tracker that is current in the window comes before the
 * views: it takes releases and most presses, and stops hover handling. The pen's state, updated
 * before these handlers run, decides whether a mouse press really came from a pen.
 */
#include "framework/views/window_messages.h"

#include "framework/core/process/process.h"
#include "framework/core/values/framework_ids.h"
#include "framework/drawing/cursor.h"
#include "framework/platform/system_geometry.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "framework/views/pane.h"
#include "framework/views/popup.h"
#include "framework/views/tracking/tracker.h"
#include "framework/views/window_pen.h"
#include "standins/windows/monitor.h"
#include "standins/windows/window.h"
#include "standins/windows/window_messages.h"

namespace Zalmo {

namespace {

POINT pointOf(LPARAM lParam)
{
    // These macros keep the sign, which a point left of or above the origin needs: a low word of
    // 0xFFFF is -1, not 65535.
    return { GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam) };
}

CDoublePoint toLogical(HWND window, POINT pixel)
{
    POINT point;
    ZalmoSDKWrapper::instance().windowPointToLogical(window, pixel, point);
    return CPoint(point.x, point.y);
}

// While a script runs, the host may deliver messages itself, which the process has not seen.
CTime timeOf(const CNativeMessage& message)
{
    const CProcess* process = CProcess::getCurrent();
    // Message and lParam must both agree before the time of the last message is used. Without a
    // process the empty record has message 0, which is no mouse message, so the current time is
    // taken.
    const MSG last = process ? process->getLastMessage() : MSG {};
    return last.message == message.message && last.lParam == message.lParam ? CTime::fromMessage(last)
                                                                            : CTime::now();
}

}

// Pointer 0 is the mouse. A pen has told of itself before.
void CWindow::Messages::tellOfPointer(bool isDown, Message message)
{
    CProcess* process = CProcess::getCurrent();
    Pen& pen = m_window.pen();
    // A release can't ask isOnWindow(): the pen has already seen WM_LBUTTONUP and may have been
    // reset by it. So the press leaves a note in hasPressed, and the release reads it before the
    // next line clears it.
    const bool isPen = isDown ? pen.isOnWindow() : pen.hasPressed;
    pen.hasPressed = isDown && isPen;
    if (!process || isPen)
        return;
    const POINT point = pointOf(message.lParam);
    isDown ? process->onPointerDown(0, static_cast<float>(point.x), static_cast<float>(point.y))
           : process->onPointerUp(0);
}

MessageAnswer CWindow::Messages::penDown(Message)
{
    const Pen& pen = m_window.pen();
    const CPoint place = pen.getPosition();
    if (CProcess* process = pen.isOnWindow() ? CProcess::getCurrent() : nullptr)
        process->onPointerDown(pen.getPointer(), static_cast<float>(place.x), static_cast<float>(place.y));
    // The empty answer matters: the default procedure makes the mouse messages from this one, and
    // they do the actual clicking.
    return {};
}

MessageAnswer CWindow::Messages::penUp(Message)
{
    const Pen& pen = m_window.pen();
    if (CProcess* process = pen.isOnWindow() ? CProcess::getCurrent() : nullptr)
        process->onPointerUp(pen.getPointer());
    return {};
}

MessageAnswer CWindow::Messages::mouseButton(Message message)
{
    // Down, up and double click for each of the buttons, with the wheel in between.
    const FrameworkIDs& ids = frameworkIDs();
    const bool isExtra = message.message >= WM_XBUTTONDOWN;
    // The messages come in threes per button. WM_RBUTTONUP is 4 after WM_LBUTTONDOWN: 4 / 3 = 1 is
    // the context button, and 4 % 3 = 1 a release. A remainder of 2 is a double click, which is
    // left to the default procedure. Extra buttons count from their own start and are told apart
    // by the high word of wParam.
    const UINT place = message.message - (isExtra ? WM_XBUTTONDOWN : WM_LBUTTONDOWN);
    const WORD extra = HIWORD(message.wParam);
    if (place % 3 == 2 || (isExtra && extra != XBUTTON1 && extra != XBUTTON2))
        return {};
    const CObjID buttons[] = { ids.primaryButton, ids.contextButton, ids.tertiaryButton };
    const CObjID button = !isExtra ? buttons[place / 3]
        : extra == XBUTTON1        ? ids.backwardButton
                                   : ids.forwardButton;
    const bool isDown = place % 3 == 0;
    // Only the primary button's press and release pass this test, so the other buttons are not
    // reported as pointers.
    if (message.message <= WM_LBUTTONUP)
        tellOfPointer(isDown, message);
    CMouseEvent event(toLogical(m_window.m_handle, pointOf(message.lParam)),
        CKeyModifiers(KeyState::OfMessage), timeOf(message), button, isDown ? ids.mouseDown : ids.mouseUp);
    // For a primary press by pen, the sample replaces the mouse event, as it also carries the
    // pressure. Its position is on the screen and has to be brought into the window.
    const auto& sample = m_window.pen().getNewestSample();
    if (sample && button == ids.primaryButton && isDown) {
        event = CMouseEvent(*sample, event.button, event.message);
        event.position = m_window.port().screenToClient(sample->position);
    }

    // What a click has brought about may take its time, and listen to the user meanwhile.
    CTracker* tracker = CTracker::getCurrentIn(m_window);
    // A tracker that is not running yet still swallows releases, but lets presses through to the
    // views. While it runs, the release of its own button stops it, other releases are dropped,
    // and presses reach it only if it wants them, in screen coordinates.
    if (tracker && (tracker->isRunning() || !isDown)) {
        if (!isDown && tracker->getButton() == button) {
            tracker->stop();
        } else if (isDown && tracker->wantsMouseDowns()) {
            event.position = m_window.port().clientToScreen(event.position);
            tracker->dispatchMouseDown(event);
        }
        return 0;
    }
    event.position = m_window.windowToLocal(event.position);
    const CRegion region = m_window.getDrawRegion();
    // The press or release is used up even when it falls outside the drawn region or the window
    // takes no mouse events.
    if (!m_window.isVisible() || !m_window.acceptsMouseEvents()
        || !region.containsPoint(event.position.floorToPoint()))
        return 0;
    // Focus and clip are changed for the handler only; the saver puts the port's state back at the
    // end of the scope.
    const CPortStateSaver saver(m_window.port());
    m_window.focusPort();
    m_window.port().setClip(region);
    isDown ? m_window.handleMouseDown(event) : m_window.handleMouseUp(event);
    return 0;
}

void CWindow::Messages::pointerIsAt(CDoublePoint point)
{
    // Expects client coordinates. An inactive window gets the default cursor and no view under the
    // mouse.
    if (m_window.isActive() && m_window.acceptsMouseEvents())
        return m_window.handleMouseMoved(
            { m_window.windowToLocal(point), CKeyModifiers(KeyState::OfMessage), CTime::now() });
    CIconCursor::defaultCursor().set();
    clearMouseOverView();
}

MessageAnswer CWindow::Messages::mouseMove(Message message)
{
    if (!CTracker::getCurrentIn(m_window))
        pointerIsAt(toLogical(m_window.m_handle, pointOf(message.lParam)));
    return 0;
}

MessageAnswer CWindow::Messages::setCursor(Message message)
{
    // TRUE keeps the system from replacing the cursor that is shown during tracking.
    if (CTracker::getCurrentIn(m_window))
        return TRUE;
    // Windows inside this one, and the frame, are left to the default procedure.
    if (reinterpret_cast<HWND>(message.wParam) != m_window.m_handle || LOWORD(message.lParam) != HTCLIENT)
        return {};
    POINT cursor;
    // The message carries a hit code instead of a point, so the position has to be asked for.
    ZalmoSDKWrapper::instance().GetCursorPos(&cursor);
    pointerIsAt(m_window.port().screenToClient(fromSystem(cursor)));
    return TRUE;
}

MessageAnswer CWindow::Messages::mouseWheel(Message message)
{
    // Unlike the other mouse messages, this one gives its point on the screen.
    const CDoublePoint point =
        m_window.port().screenToClient(toLogical(m_window.m_handle, pointOf(message.lParam)));
    CView* view = m_window.findViewAt(m_window.windowToLocal(point));
    CKeyModifiers modifiers(KeyState::OfMessage);
    modifiers.setShift(message.wParam & MK_SHIFT);
    modifiers.setCommand(message.wParam & MK_CONTROL);

    // Stays at 3 if the system gives no setting. The greatest value stands for whole pages, as
    // does a held Control key; then one notch counts as one page.
    UINT lines = 3;
    SystemParametersInfoW(SPI_GETWHEELSCROLLLINES, 0, &lines, 0);
    if (lines == UINT32_MAX || message.wParam & MK_CONTROL) {
        lines = 1;
        modifiers.setPageScroll(true);
    }
    const auto delta = static_cast<int16_t>(HIWORD(message.wParam));
    // One notch is 120. With 3 lines, a delta of 120 gives -3 and one of -60 gives 180 / 120 = 1,
    // cut toward zero. The product is made in 64 bits so that a large setting can't overflow it.
    const auto count = static_cast<int32_t>(-(static_cast<int64_t>(lines) * delta) / WHEEL_DELTA);
    const uint32_t axis = modifiers.has(CKeyModifiers::kShift) ? kWheel_Horizontal : kWheel_Vertical;
    const AliveGuard window(m_window);
    if (!view->dispatchWheel({ view->windowToLocal(point), modifiers, timeOf(message) }, axis, count))
        return {};
    // Something else may have come under the pointer.
    const CView* pointed = CView::getMouseOverView();
    // The wheel's handler may have closed the window or started a tracker, so both are checked
    // before the hover state is renewed.
    if (window && pointed && pointed->getWindow() == &m_window && !CTracker::getCurrentIn(m_window))
        pointerIsAt(point);
    return 0;
}

MessageAnswer CWindow::Messages::cancelMode(Message message)
{
    const AliveGuard window(m_window);
    // Not that of a slider whose handler makes this window, which is disabled at first.
    if (CTracker* tracker = CTracker::getCurrentIn(m_window)) {
        if (CProcess* process = CProcess::getCurrent())
            process->onPointerUp(m_window.pen().getPointer());
        m_window.pen().reset();
        // reset() leaves this flag alone. Left set, it would make the next release count as the
        // pen's.
        m_window.pen().hasPressed = false;
        tracker->abort();
    }
    CPopup::hideVisiblePopups();
    CPopup::requestQuitAllPopups();
    // Aborting the tracker or closing popups may have destroyed the window.
    return window ? endSizeMove(message) : MessageAnswer();
}

}
