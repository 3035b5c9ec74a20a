#include "standins/windows/window_messages.h"
#include "framework/core/messages/message.h"
#include "framework/core/process/process.h"
#include "framework/core/values/framework_ids.h"
#include "framework/core/values/rect_math.h"
#include "framework/drawing/cursor.h"
#include "framework/platform/system_geometry.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "framework/views/native_control.h"
#include "framework/views/pane.h"
#include "framework/views/popup.h"
#include "framework/views/tracking/tip.h"
#include "framework/views/tracking/tracker.h"
#include "standins/windows/controls.h"
#include "standins/windows/gdi_objects.h"
#include "standins/windows/menu.h"
#include "standins/windows/monitor.h"
#include "standins/windows/painting.h"
#include "standins/windows/region_handles.h"
#include "standins/windows/window.h"

namespace Zalmo {

namespace {

WORD lowWord(uint64_t value)
{
    return static_cast<WORD>(value);
}

WORD highWord(uint64_t value)
{
    return static_cast<WORD>(value >> 16);
}

// Places have a sign.
POINT pointOf(LPARAM lParam)
{
    return { static_cast<int16_t>(lowWord(static_cast<uint64_t>(lParam))),
        static_cast<int16_t>(highWord(static_cast<uint64_t>(lParam))) };
}

// While another application is in front.
constinit bool isAppInactive = false;

}

// What the window does with the messages of the system. A handler answers what the system gets; nothing
// leaves the message to the default procedure.
class CWindow::Messages
{
public:
    explicit Messages(CWindow& window)
        : m_window(window)
    {
    }

    std::optional<LRESULT> handle(const CNativeMessage& message);

private:
    using Answer = std::optional<LRESULT>;
    using Message = const CNativeMessage&;

    struct Row
    {
        UINT first;
        UINT last;
        Answer (Messages::*handler)(Message);
    };
    static const Row kRows[];

    // For handlers that go on after the system's own work. Nothing when the window is gone after it.
    bool callDefault(Message message, LRESULT& result)
    {
        const AliveGuard window(m_window);
        result = m_window.defaultProc(message);
        return window && m_window.m_handle;
    }

    CDoublePoint toLogical(POINT pixel) const
    {
        POINT point;
        ZalmoSDKWrapper::instance().windowPointToLogical(m_window.m_handle, pixel, point);
        return CPoint(point.x, point.y);
    }
    static CTime messageTime()
    {
        const CProcess* process = CProcess::getCurrent();
        return process ? process->getLastMessageTime() : CTime::now();
    }

    // Painting.

    Answer paint(Message)
    {
        CRegion update;
        update.setFromUpdateRegion(m_window.m_handle, false);
        PAINTSTRUCT paint;
        BeginPaint(m_window.m_handle, &paint);
        CRegion::unite(update, CRegion(fromSystem(paint.rcPaint)), update);
        EndPaint(m_window.m_handle, &paint);
        m_window.CContext::addToUpdateRegion(update);
        m_window.refresh(Paint::Now);
        return 0;
    }

    Answer redrawSoon(Message)
    {
        m_window.invalidate();
        return {};
    }

    // The mouse.

    Answer mouseButton(Message message)
    {
        // Down, up and double click for each of the buttons, with the wheel in between.
        const FrameworkIDs& ids = frameworkIDs();
        const bool isExtra = message.message >= WM_XBUTTONDOWN;
        const UINT place = message.message - (isExtra ? WM_XBUTTONDOWN : WM_LBUTTONDOWN);
        const WORD extra = highWord(message.wParam);
        if (place % 3 == 2 || (isExtra && extra != XBUTTON1 && extra != XBUTTON2))
            return {};
        const CObjID buttons[] = { ids.primaryButton, ids.contextButton, ids.tertiaryButton };
        const CObjID button = !isExtra ? buttons[place / 3]
            : extra == XBUTTON1        ? ids.backwardButton
                                       : ids.forwardButton;
        const bool isDown = place % 3 == 0;
        CMouseEvent event(toLogical(pointOf(message.lParam)), CKeyModifiers(KeyState::OfMessage),
            messageTime(), button, isDown ? ids.mouseDown : ids.mouseUp);

        if (CTracker* tracker = CTracker::getCurrent()) {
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
        if (!m_window.isVisible() || !m_window.acceptsMouseEvents()
            || !region.containsPoint(event.position.floorToPoint()))
            return 0;
        const CPortStateSaver saver(m_window.port());
        m_window.focusPort();
        m_window.port().setClip(region);
        isDown ? m_window.handleMouseDown(event) : m_window.handleMouseUp(event);
        return 0;
    }

    void pointerIsAt(CDoublePoint point)
    {
        if (m_window.isActive() && m_window.acceptsMouseEvents())
            return m_window.handleMouseMoved(
                { m_window.windowToLocal(point), CKeyModifiers(KeyState::OfMessage), messageTime() });
        CIconCursor::defaultCursor().set();
        clearMouseOverView();
    }

    Answer mouseMove(Message message)
    {
        if (!CTracker::getCurrent())
            pointerIsAt(toLogical(pointOf(message.lParam)));
        return 0;
    }

    Answer setCursor(Message message)
    {
        if (CTracker::getCurrent())
            return TRUE;
        if (reinterpret_cast<HWND>(message.wParam) != m_window.m_handle
            || lowWord(static_cast<uint64_t>(message.lParam)) != HTCLIENT)
            return {};
        POINT cursor;
        ZalmoSDKWrapper::instance().GetCursorPos(&cursor);
        pointerIsAt(m_window.port().screenToClient(fromSystem(cursor)));
        return TRUE;
    }

    Answer mouseWheel(Message message)
    {
        const CDoublePoint point =
            m_window.windowToLocal(m_window.port().screenToClient(toLogical(pointOf(message.lParam))));
        CView* view = m_window.findViewAt(point);
        CKeyModifiers modifiers(KeyState::OfMessage);
        modifiers.setShift(message.wParam & MK_SHIFT);
        modifiers.setCommand(message.wParam & MK_CONTROL);

        UINT lines = 3;
        SystemParametersInfoW(SPI_GETWHEELSCROLLLINES, 0, &lines, 0);
        if (lines == UINT32_MAX || message.wParam & MK_CONTROL) {
            lines = 1;
            modifiers.setPageScroll(true);
        }
        const auto delta = static_cast<int16_t>(highWord(message.wParam));
        const auto count = static_cast<int32_t>(-(static_cast<int64_t>(lines) * delta) / WHEEL_DELTA);
        const uint32_t axis = modifiers.has(CKeyModifiers::kShift) ? kWheel_Horizontal : kWheel_Vertical;
        const CDoublePoint inView = view->windowToLocal(m_window.localToWindow(point));
        return view->dispatchWheel({ inView, modifiers, messageTime() }, axis, count) ? Answer(0) : Answer();
    }

    Answer cancelMode(Message message)
    {
        if (CTracker* tracker = CTracker::getCurrent())
            tracker->abort();
        CPopup::hideVisiblePopups();
        CPopup::requestQuitAllPopups();
        return endSizeMove(message);
    }

    // Keys.

    Answer key(Message message)
    {
        return m_window.dispatchKeyMessage(message, KeySource::Window) ? Answer(0) : Answer();
    }

    Answer sysKey(Message message)
    {
        if (message.message == WM_SYSKEYDOWN)
            m_window.showAccelerators(true);
        return key(message);
    }

    Answer updateUIState(Message message)
    {
        LRESULT result;
        if (callDefault(message, result))
            m_window.redrawAll(Paint::Later);
        return result;
    }

    // Activation.

    static void appIsActive(bool isActive)
    {
        CProcess* process = CProcess::getCurrent();
        isAppInactive = !isActive;
        if (process)
            isActive ? process->activateTree(false) : process->deactivateTree();
        if (isActive)
            refreshAfterThemeChange();
    }

    Answer activate(Message message)
    {
        const UINT state = lowWord(message.wParam);
        const auto other = reinterpret_cast<HWND>(message.lParam);
        LRESULT result = 0;
        if (state == WA_INACTIVE) {
            m_window.propagateActivation(state, other);
            return {};
        }
        if (callDefault(message, result))
            m_window.propagateActivation(state, other);
        if (isAppInactive)
            appIsActive(true);
        return result;
    }

    Answer activateApp(Message message)
    {
        if (!message.wParam) {
            CPopup::closeAllPopups(CPopup::UpdateWindows::Yes);
            appIsActive(false);
            return {};
        }
        const LRESULT result = m_window.defaultProc(message);
        appIsActive(true);
        return result;
    }

    Answer nonClientActivate(Message message)
    {
        const LRESULT result = m_window.defaultProc(message);
        if (message.wParam && isAppInactive)
            appIsActive(true);
        return result;
    }

    Answer setFocus(Message message)
    {
        LRESULT result;
        if (callDefault(message, result) && m_window.acceptsFocus() && m_window.isEnabled()
            && GetFocus() == m_window.m_handle)
            m_window.requestTargetFromChain(Resign::Force);
        return result;
    }

    Answer showWindow(Message message)
    {
        // Together with its owner.
        if (message.lParam)
            return {};
        if (message.wParam) {
            m_window.CContext::show();
            return 0;
        }
        m_window.deactivate();
        m_window.CContext::hide();
        return 0;
    }

    Answer enable(Message message)
    {
        if (m_window.isFloating())
            return {};
        if (!message.wParam) {
            m_window.enableFloaters(false);
            return {};
        }
        LRESULT result;
        if (callDefault(message, result))
            m_window.enableFloaters(true);
        return result;
    }

    // Whoever hears of it decides what closing means.
    Answer close(Message)
    {
        m_window.dispatchCommand(CCommandMessage(&m_window, frameworkIDs().windowCloseBox));
        return 0;
    }

    // Place and size.

    Answer enterSizeMove(Message message)
    {
        LRESULT result;
        if (callDefault(message, result))
            m_window.setFlag(kInSizeMoveLoop, true);
        return result;
    }

    Answer exitSizeMove(Message message)
    {
        LRESULT result;
        if (callDefault(message, result))
            endSizeMove(message);
        return result;
    }

    Answer endSizeMove(Message)
    {
        const AliveGuard window(m_window);
        m_window.setFlag(kInSizeMoveLoop, false);
        m_window.setSizing(false);
        if (window)
            m_window.setMoving(false);
        return {};
    }

    // Outside the system's loop a change is complete by itself.
    void announceChange(bool isSize)
    {
        const AliveGuard window(m_window);
        const auto set = [&](bool isOn) { isSize ? m_window.setSizing(isOn) : m_window.setMoving(isOn); };
        if (!m_window.isVisible())
            return;
        set(true);
        if (window)
            m_window.announceStep(isSize ? frameworkIDs().windowResize : frameworkIDs().windowMove);
        if (window && !m_window.hasFlag(kInSizeMoveLoop))
            set(false);
    }

    Answer move(Message message)
    {
        LRESULT result;
        if (callDefault(message, result)) {
            m_window.syncContentSize();
            announceChange(false);
        }
        return result;
    }

    Answer size(Message message)
    {
        LRESULT result;
        if (!callDefault(message, result))
            return result;
        m_window.syncContentSize();
        if (message.wParam == SIZE_RESTORED)
            m_window.setNormalState();
        else if (message.wParam == SIZE_MINIMIZED)
            m_window.setCollapsedState();
        else if (message.wParam == SIZE_MAXIMIZED)
            m_window.setZoomedState();
        announceChange(true);
        return result;
    }

    Answer windowPosChanged(Message message)
    {
        LRESULT result;
        if (callDefault(message, result))
            m_window.syncContentSize();
        return result;
    }

    Answer getMinMaxInfo(Message message)
    {
        LRESULT result;
        if (!callDefault(message, result))
            return result;
        constexpr int32_t kGreatest = 32767;
        constexpr int32_t kRoomy = 16320;
        const double scale = m_window.getUIScale();
        const CRect insets = m_window.m_frameInsets;
        const auto pixels = [&](int32_t inner, int32_t frame) {
            const double length = static_cast<double>(inner) + (inner == INT32_MAX ? 0 : frame);
            return std::clamp(truncateToInt32(length * scale), 1, kGreatest);
        };
        const auto sizeOf = [&](CPoint inner) {
            return POINT { pixels(inner.x, widthOf(insets)), pixels(inner.y, heightOf(insets)) };
        };
        const POINT minimum = sizeOf(m_window.getMinimumSize());
        const POINT maximum = sizeOf(m_window.getMaximumSize());
        MINMAXINFO& info = *reinterpret_cast<MINMAXINFO*>(message.lParam);
        const auto maximized = [&](INT length, INT limit) {
            return std::min(length < kRoomy ? length + 64 : length, limit);
        };
        info.ptMaxSize = { maximized(info.ptMaxSize.x, maximum.x), maximized(info.ptMaxSize.y, maximum.y) };
        info.ptMinTrackSize = { std::max(info.ptMinTrackSize.x, minimum.x),
            std::max(info.ptMinTrackSize.y, minimum.y) };
        info.ptMaxTrackSize = maximum;
        return result;
    }

    // Whole units at a scale of two.
    Answer sizing(Message message)
    {
        if (m_window.getUIScale() <= 1)
            return {};
        RECT& rect = *reinterpret_cast<RECT*>(message.lParam);
        const INT width = (rect.right - rect.left) / 2 * 2;
        const INT height = (rect.bottom - rect.top) / 2 * 2;
        switch (message.wParam) {
        case WMSZ_RIGHT:
        case WMSZ_BOTTOM:
        case WMSZ_BOTTOMRIGHT:
            rect.right = rect.left + width;
            rect.bottom = rect.top + height;
            break;
        case WMSZ_LEFT:
        case WMSZ_TOP:
        case WMSZ_TOPLEFT:
            rect.left = rect.right - width;
            rect.top = rect.bottom - height;
            break;
        default:
            break;
        }
        return {};
    }

    // Controls.

    Answer command(Message message)
    {
        NativeControl* control = NativeControl::fromHandle(reinterpret_cast<HWND>(message.lParam));
        return control && control->handleCommand(highWord(message.wParam)) ? Answer(0) : Answer();
    }

    Answer scroll(Message message)
    {
        NativeControl* control = NativeControl::fromHandle(reinterpret_cast<HWND>(message.lParam));
        return control && control->handleScrollCode(lowWord(message.wParam), highWord(message.wParam))
            ? Answer(0)
            : Answer();
    }

    Answer controlColor(Message message)
    {
        NativeControl* control = NativeControl::fromHandle(reinterpret_cast<HWND>(message.lParam));
        const LRESULT brush = control ? control->handleCtlColor(message) : 0;
        return brush ? Answer(brush) : Answer();
    }

    Answer notify(Message message)
    {
        if (reinterpret_cast<const NMHDR*>(message.lParam)->code != TTN_GETDISPINFOW)
            return {};
        CTip::onGetDisplayInfo(*reinterpret_cast<NMTTDISPINFOW*>(message.lParam));
        return 0;
    }

    Answer notifyFormat(Message message)
    {
        return message.lParam == NF_REQUERY ? Answer(NFR_UNICODE) : Answer();
    }

    CWindow& m_window;
};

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
    { WM_SHOWWINDOW, WM_SHOWWINDOW, &Messages::showWindow },
    { WM_ENABLE, WM_ENABLE, &Messages::enable },
    { WM_CLOSE, WM_CLOSE, &Messages::close },
    { WM_ENTERSIZEMOVE, WM_ENTERSIZEMOVE, &Messages::enterSizeMove },
    { WM_EXITSIZEMOVE, WM_EXITSIZEMOVE, &Messages::exitSizeMove },
    { WM_GETMINMAXINFO, WM_GETMINMAXINFO, &Messages::getMinMaxInfo },
    { WM_SIZING, WM_SIZING, &Messages::sizing },
    { WM_MOVE, WM_MOVE, &Messages::move },
    { WM_SIZE, WM_SIZE, &Messages::size },
    { WM_WINDOWPOSCHANGED, WM_WINDOWPOSCHANGED, &Messages::windowPosChanged },
    { WM_DISPLAYCHANGE, WM_DISPLAYCHANGE, &Messages::redrawSoon },
    { WM_COMMAND, WM_COMMAND, &Messages::command },
    { WM_HSCROLL, WM_VSCROLL, &Messages::scroll },
    { WM_CTLCOLOREDIT, WM_CTLCOLOREDIT, &Messages::controlColor },
    { WM_CTLCOLORBTN, WM_CTLCOLORBTN, &Messages::controlColor },
    { WM_CTLCOLORSTATIC, WM_CTLCOLORSTATIC, &Messages::controlColor },
    { WM_NOTIFY, WM_NOTIFY, &Messages::notify },
    { WM_NOTIFYFORMAT, WM_NOTIFYFORMAT, &Messages::notifyFormat },
};

std::optional<LRESULT> CWindow::Messages::handle(const CNativeMessage& message)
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
    const AliveGuard self(*this);
    const HWND handle = m_handle;
    if (const auto answer = Messages(*this).handle(record))
        return *answer;
    return self && m_handle ? defaultProc(record) : DefWindowProcW(handle, message, wParam, lParam);
}

LRESULT CWindow::defaultProc(const CNativeMessage& message)
{
    return DefWindowProcW(m_handle, message.message, message.wParam, message.lParam);
}

namespace {

// Windows of the system inside a window have update regions of their own.
template <class Visit> void forEachVisibleDescendant(HWND parent, Visit visit)
{
    const auto procedure = [](HWND window, LPARAM argument) -> BOOL {
        if (IsWindowVisible(window))
            (*reinterpret_cast<Visit*>(argument))(window);
        return TRUE;
    };
    EnumChildWindows(parent, procedure, reinterpret_cast<LPARAM>(&visit));
}

CPoint originIn(HWND ancestor, HWND window)
{
    POINT corner {};
    MapWindowPoints(window, ancestor, &corner, 1);
    ZalmoSDKWrapper::instance().windowPointToLogical(ancestor, corner, corner);
    return { corner.x, corner.y };
}

}

CRegion CWindow::getUpdateRegion() const
{
    CRegion region = CContext::getUpdateRegion();
    if (!isVisible())
        return region;
    CRegion own;
    own.setFromUpdateRegion(m_handle, false);
    CRegion::unite(region, own, region);
    forEachVisibleDescendant(m_handle, [&](HWND window) {
        CRegion inside;
        inside.setFromUpdateRegion(window, false);
        const CPoint origin = originIn(m_handle, window);
        inside.offset(origin.x, origin.y);
        CRegion::unite(region, inside, region);
    });
    return region;
}

void CWindow::addToUpdateRegion(const CRegion& region)
{
    CContext::addToUpdateRegion(region);
    if (!isVisible())
        return;
    const auto invalidate = [](HWND window, const CRegion& area) {
        const HRGN handle = area.toDeviceHRGN(window);
        InvalidateRgn(window, handle, FALSE);
        DeleteObject(handle);
    };
    invalidate(m_handle, region);
    forEachVisibleDescendant(m_handle, [&](HWND window) {
        const CPoint origin = originIn(m_handle, window);
        CRegion inside = region;
        inside.offset(-origin.x, -origin.y);
        RECT client;
        if (ZalmoSDKWrapper::instance().GetClientRect(window, &client)
            && CRegion::intersect(inside, CRegion(fromSystem(client)), inside))
            invalidate(window, inside);
    });
}

void CWindow::removeFromUpdateRegion(const CRegion& region)
{
    CContext::removeFromUpdateRegion(region);
    if (!isVisible())
        return;
    CRegion own = region;
    for (const CPane* pane : m_nativePanes)
        if (pane->isVisible())
            CRegion::subtract(own, CRegion(pane->localToWindow(pane->getBounds())), own);
    const HRGN handle = own.toDeviceHRGN(m_handle);
    ValidateRgn(m_handle, handle);
    DeleteObject(handle);
}

}
