/*
 * Routes the system's messages to handlers through a table of message ranges, and answers
 * painting, key, display and theme messages. The pen sees a message first, then the first row that
 * covers it calls its handler. An empty answer sends the message on to the default procedure,
 * while a value ends the matter. Handlers that need the system's work done before their own call
 * the default procedure themselves and return its result, so that it does not run twice.
 */
#include "framework/views/window_messages.h"

#include "framework/platform/desktop.h"
#include "framework/platform/system_geometry.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "framework/views/unpainted_windows.h"
#include "framework/views/window_pen.h"
#include "standins/windows/mdi.h"
#include "standins/windows/painting.h"
#include "standins/windows/window.h"
#include "standins/windows/window_messages.h"

namespace Zalmo {

// Both ends of a row belong to it, and the first row that fits wins, so ranges must not swallow
// messages meant for a later row. WM_KEYDOWN to WM_DEADCHAR, for example, also covers WM_KEYUP and
// WM_CHAR.
const CWindow::Messages::Row CWindow::Messages::kRows[] = {
    { WM_PAINT, WM_PAINT, &Messages::paint },
    { WM_MOUSEMOVE, WM_MOUSEMOVE, &Messages::mouseMove },
    { WM_SETCURSOR, WM_SETCURSOR, &Messages::setCursor },
    { WM_LBUTTONDOWN, WM_MBUTTONDBLCLK, &Messages::mouseButton },
    { WM_MOUSEWHEEL, WM_MOUSEWHEEL, &Messages::mouseWheel },
    { WM_XBUTTONDOWN, WM_XBUTTONDBLCLK, &Messages::mouseButton },
    { WM_CANCELMODE, WM_CANCELMODE, &Messages::cancelMode },
    { WM_KEYDOWN, WM_DEADCHAR, &Messages::key },
    { WM_SYSKEYDOWN, WM_SYSDEADCHAR, &Messages::sysKey },
    { WM_UPDATEUISTATE, WM_UPDATEUISTATE, &Messages::updateUIState },
    { WM_ACTIVATE, WM_ACTIVATE, &Messages::activate },
    { WM_ACTIVATEAPP, WM_ACTIVATEAPP, &Messages::activateApp },
    { WM_NCACTIVATE, WM_NCACTIVATE, &Messages::nonClientActivate },
    { WM_SETFOCUS, WM_SETFOCUS, &Messages::setFocus },
    { WM_MDIACTIVATE, WM_MDIACTIVATE, &Messages::mdiActivate },
    { WM_SHOWWINDOW, WM_SHOWWINDOW, &Messages::showWindow },
    { WM_ENABLE, WM_ENABLE, &Messages::enable },
    { WM_CLOSE, WM_CLOSE, &Messages::close },
    { WM_SYSCOMMAND, WM_SYSCOMMAND, &Messages::systemCommand },
    { WM_ENTERSIZEMOVE, WM_ENTERSIZEMOVE, &Messages::enterSizeMove },
    { WM_EXITSIZEMOVE, WM_EXITSIZEMOVE, &Messages::exitSizeMove },
    { WM_GETMINMAXINFO, WM_GETMINMAXINFO, &Messages::getMinMaxInfo },
    { WM_SIZING, WM_SIZING, &Messages::sizing },
    { WM_MOVE, WM_MOVE, &Messages::move },
    { WM_SIZE, WM_SIZE, &Messages::size },
    { WM_WINDOWPOSCHANGED, WM_WINDOWPOSCHANGED, &Messages::windowPosChanged },
    { WM_DISPLAYCHANGE, WM_DISPLAYCHANGE, &Messages::displayChange },
    { WM_THEMECHANGED, WM_THEMECHANGED, &Messages::themeChanged },
    { WM_POINTERDOWN, WM_POINTERDOWN, &Messages::penDown },
    { WM_POINTERUP, WM_POINTERUP, &Messages::penUp },
    { WM_INITMENU, WM_INITMENU, &Messages::initMenu },
    { WM_MEASUREITEM, WM_MEASUREITEM, &Messages::measureItem },
    { WM_DRAWITEM, WM_DRAWITEM, &Messages::drawItem },
    { WM_COMMAND, WM_COMMAND, &Messages::command },
    { WM_HSCROLL, WM_VSCROLL, &Messages::scroll },
    { WM_CTLCOLOREDIT, WM_CTLCOLOREDIT, &Messages::controlColor },
    { WM_CTLCOLORBTN, WM_CTLCOLORBTN, &Messages::controlColor },
    { WM_CTLCOLORSTATIC, WM_CTLCOLORSTATIC, &Messages::controlColor },
    { WM_NOTIFY, WM_NOTIFY, &Messages::notify },
    { WM_NOTIFYFORMAT, WM_NOTIFYFORMAT, &Messages::notifyFormat },
};

MessageAnswer CWindow::Messages::handle(const CNativeMessage& message)
{
    for (const Row& row : kRows)
        if (message.message >= row.first && message.message <= row.last)
            return (this->*row.handler)(message);
    return {};
}

LRESULT CWindow::dispatch(UINT message, WPARAM wParam, LPARAM lParam)
{
    const CViewKeeper keeper;
    const CNativeMessage record { message, wParam, lParam };
    // A handler may destroy the window and this object with it. The guard and the copied handle
    // allow the message to be finished without touching members that are gone.
    const AliveGuard self(*this);
    const HWND handle = m_handle;
    // Has to come before the handlers, since those for buttons and pens ask the pen for its state.
    pen().follow(handle, record);
    if (const auto answer = Messages(*this).handle(record))
        return *answer;
    // The guard is tested before the member is read. When the window has gone, the system's plain
    // procedure gets the handle from the start of the call.
    return self && m_handle ? defaultProc(record) : DefWindowProcW(handle, message, wParam, lParam);
}

LRESULT CWindow::defaultProc(const CNativeMessage& message)
{
    // MDI children need a default procedure of their own, which also does the work of the MDI
    // client for them.
    const auto procedure = hasFlag(kInMDIClient) ? &DefMDIChildProcW : &DefWindowProcW;
    return procedure(m_handle, message.message, message.wParam, message.lParam);
}

// The result is filled in either way. After false the caller may return it, but must not use the
// window any more.
bool CWindow::Messages::callDefault(Message message, LRESULT& result)
{
    const AliveGuard window(m_window);
    result = m_window.defaultProc(message);
    return window && m_window.m_handle;
}

MessageAnswer CWindow::Messages::paint(Message)
{
    const HWND window = m_window.m_handle;
    PAINTSTRUCT paint;
    try {
        CRegion update;
        // Must be read before BeginPaint, which empties the system's update region. The pair of
        // calls below draws nothing; it only tells the system that the request is met, and
        // refresh() does the painting from the region collected here.
        update.setFromUpdateRegion(window, false);
        BeginPaint(window, &paint);
        EndPaint(window, &paint);
        ZalmoSDKWrapper::instance().windowRectToLogical(window, paint.rcPaint);
        // The rectangle from BeginPaint is added too, so that what is painted covers both.
        CRegion::unite(update, CRegion(fromSystem(paint.rcPaint)), update);
        m_window.CContext::addToUpdateRegion(update);
        m_window.refresh(Paint::Now);
    } catch (...) {
        // A failure ends here when another attempt is granted. Otherwise the area is declared
        // valid, and only a failure not yet known for this window goes on to the caller.
        if (paintOnceMore(window))
            return 0;
        // The system would ask for it without an end.
        ValidateRect(window, nullptr);
        if (!isFailureKnown(window))
            throw;
    }
    return 0;
}

MessageAnswer CWindow::Messages::displayChange(Message message)
{
    CDesktop::get(true)->refresh();
    return redrawSoon(message);
}

MessageAnswer CWindow::Messages::redrawSoon(Message)
{
    // Only marks the window. The empty answer lets the default procedure have the message as well.
    m_window.invalidate();
    return {};
}

MessageAnswer CWindow::Messages::themeChanged(Message message)
{
    noteThemeChange();
    return redrawSoon(message);
}

MessageAnswer CWindow::Messages::key(Message message)
{
    // A key that nobody took gets an empty answer, so that the default procedure can still use it.
    return m_window.dispatchKeyMessage(message, KeySource::Window) ? MessageAnswer(0) : MessageAnswer();
}

MessageAnswer CWindow::Messages::sysKey(Message message)
{
    // Only the press shows the accelerators; releases and characters go straight on. What stays
    // untaken reaches the system, which opens menus with Alt.
    if (message.message == WM_SYSKEYDOWN)
        m_window.showAccelerators(true);
    return key(message);
}

MessageAnswer CWindow::Messages::updateUIState(Message message)
{
    LRESULT result;
    if (callDefault(message, result))
        m_window.redrawAll(Paint::Later);
    return result;
}

}
