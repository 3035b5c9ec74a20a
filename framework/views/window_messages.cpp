#include "standins/windows/window_messages.h"
#include "framework/core/messages/message.h"
#include "framework/core/process/process.h"
#include "framework/core/values/framework_ids.h"
#include "framework/core/values/rect_math.h"
#include "framework/drawing/cursor.h"
#include "framework/platform/system_geometry.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "framework/views/mdi_pane.h"
#include "framework/views/native_control.h"
#include "framework/views/pane.h"
#include "framework/views/popup.h"
#include "framework/views/tracking/tip.h"
#include "framework/views/tracking/tracker.h"
#include "framework/views/window_menu.h"
#include "framework/views/window_pen.h"
#include "standins/windows/controls.h"
#include "standins/windows/gdi_objects.h"
#include "standins/windows/mdi.h"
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

POINT pointOf(LPARAM lParam)
{
    return { GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam) };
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
        ZalmoSDKWrapper::instance().windowRectToLogical(m_window.m_handle, paint.rcPaint);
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

    Answer themeChanged(Message message)
    {
        noteThemeChange();
        return redrawSoon(message);
    }

    // The mouse.

    // Pointer 0 is the mouse. A pen has told of itself before.
    void tellOfPointer(bool isDown, Message message)
    {
        CProcess* process = CProcess::getCurrent();
        Pen& pen = m_window.pen();
        const bool isPen = isDown ? pen.isOnWindow() : pen.hasPressed;
        pen.hasPressed = isDown && isPen;
        if (!process || isPen)
            return;
        const POINT point = pointOf(message.lParam);
        isDown ? process->onPointerDown(0, static_cast<float>(point.x), static_cast<float>(point.y))
               : process->onPointerUp(0);
    }

    Answer penDown(Message)
    {
        const Pen& pen = m_window.pen();
        const CPoint place = pen.getPosition();
        if (CProcess* process = pen.isOnWindow() ? CProcess::getCurrent() : nullptr)
            process->onPointerDown(
                pen.getPointer(), static_cast<float>(place.x), static_cast<float>(place.y));
        return {};
    }

    Answer penUp(Message)
    {
        const Pen& pen = m_window.pen();
        if (CProcess* process = pen.isOnWindow() ? CProcess::getCurrent() : nullptr)
            process->onPointerUp(pen.getPointer());
        return {};
    }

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
        if (message.message <= WM_LBUTTONUP)
            tellOfPointer(isDown, message);
        CMouseEvent event(toLogical(pointOf(message.lParam)), CKeyModifiers(KeyState::OfMessage),
            messageTime(), button, isDown ? ids.mouseDown : ids.mouseUp);
        const auto& sample = m_window.pen().getNewestSample();
        if (sample && button == ids.primaryButton && isDown) {
            event = CMouseEvent(*sample, event.button, event.message);
            event.position = m_window.port().screenToClient(sample->position);
        }

        // What a click has brought about may take its time, and listen to the user meanwhile.
        CTracker* tracker = CTracker::getCurrent();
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
        const CDoublePoint point = m_window.port().screenToClient(toLogical(pointOf(message.lParam)));
        CView* view = m_window.findViewAt(m_window.windowToLocal(point));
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
        const AliveGuard window(m_window);
        if (!view->dispatchWheel({ view->windowToLocal(point), modifiers, messageTime() }, axis, count))
            return {};
        // Something else may have come under the pointer.
        const CView* pointed = CView::getMouseOverView();
        if (window && pointed && pointed->getWindow() == &m_window && !CTracker::getCurrent())
            pointerIsAt(point);
        return 0;
    }

    Answer cancelMode(Message message)
    {
        const AliveGuard window(m_window);
        if (CTracker* tracker = CTracker::getCurrent()) {
            if (CProcess* process = CProcess::getCurrent())
                process->onPointerUp(m_window.pen().getPointer());
            m_window.pen().reset();
            m_window.pen().hasPressed = false;
            tracker->abort();
        }
        CPopup::hideVisiblePopups();
        CPopup::requestQuitAllPopups();
        return window ? endSizeMove(message) : Answer();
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
            if (CView* target = m_window.getOwnTarget())
                m_window.m_lastTarget = target;
            m_window.propagateActivation(state, other);
            return {};
        }
        const AliveGuard window(m_window);
        if (callDefault(message, result))
            m_window.propagateActivation(state, other);
        if (isAppInactive)
            appIsActive(true);
        // Controls are disabled until now, and could not have it.
        if (window && m_window.m_handle)
            m_window.takeTargetBack();
        if (window && m_window.m_handle)
            passFocusOn();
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

    // The system gives the focus to the window itself when it becomes active, and when the control that had
    // it is hidden, if only for a moment. It belongs to the target.
    void passFocusOn()
    {
        const HWND handle = m_window.m_handle;
        if (!m_window.acceptsFocus() || !m_window.isEnabled() || GetFocus() != handle)
            return;
        const AliveGuard window(m_window);
        m_window.requestTargetFromChain(Resign::Force);
        CView* target = window ? m_window.getOwnTarget() : nullptr;
        const HWND focus = target ? target->getFocusWindowHandle() : nullptr;
        if (focus && focus != handle && GetFocus() == handle)
            SetFocus(focus);
    }

    Answer setFocus(Message message)
    {
        LRESULT result;
        if (callDefault(message, result))
            passFocusOn();
        return result;
    }

    // Another document of the frame takes over.
    Answer mdiActivate(Message message)
    {
        LRESULT result;
        if (!callDefault(message, result) || !m_window.hasFlag(kMDIDocument))
            return result;
        const AliveGuard window(m_window);
        if (reinterpret_cast<HWND>(message.wParam) == m_window.m_handle)
            m_window.deactivate();
        if (window && reinterpret_cast<HWND>(message.lParam) == m_window.m_handle)
            m_window.activate();
        if (window)
            m_window.syncContentSize();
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
        const bool isComplete =
            !m_window.hasFlag(kInSizeMoveLoop) && !(isSize ? m_window.isSizing() : m_window.isMoving());
        const auto set = [&](bool isOn) { isSize ? m_window.setSizing(isOn) : m_window.setMoving(isOn); };
        if (!m_window.isVisible())
            return;
        set(true);
        if (window)
            m_window.announceStep(isSize ? frameworkIDs().windowResize : frameworkIDs().windowMove);
        if (window && isComplete)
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
        LRESULT result = 0;
        // The system would spread the documents over all of a frame.
        if (!m_window.hasFlag(kMDIFrame) && !callDefault(message, result))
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

    // Menus and controls.

    Answer initMenu(Message)
    {
        m_window.updateMenuBar(false, false);
        return 0;
    }

    Answer command(Message message)
    {
        const auto handle = reinterpret_cast<HWND>(message.lParam);
        NativeControl* control = NativeControl::fromHandle(handle);
        if (control && control->handleCommand(highWord(message.wParam)))
            return 0;
        CMDIPane* documents = CMDIPane::paneOfMDIClient(handle);
        if (documents && documents->handleNotification(highWord(message.wParam)))
            return 0;
        WindowMenu* menu = handle ? nullptr : m_window.m_menuBar.get();
        const auto id = CObjID::fromNumber(lowWord(message.wParam));
        const bool isChosen = menu && menu->chooseEntry(id, CKeyModifiers(KeyState::OfMessage), CTime::now());
        return isChosen ? Answer(0) : Answer();
    }

    Answer measureItem(Message message)
    {
        MEASUREITEMSTRUCT& item = *reinterpret_cast<MEASUREITEMSTRUCT*>(message.lParam);
        if (item.CtlType != ODT_MENU)
            return {};
        auto* entry = reinterpret_cast<DrawnMenuEntry*>(item.itemData);
        if (!entry)
            return 0;
        item.itemWidth = 200;
        item.itemHeight = static_cast<UINT>(GetSystemMetrics(SM_CYMENU));
        CDesktopPort port;
        entry->measureItem(port, item);
        return 1;
    }

    Answer drawItem(Message message)
    {
        const auto* item = reinterpret_cast<const DRAWITEMSTRUCT*>(message.lParam);
        if (!item)
            return {};
        if (item->CtlType != ODT_MENU) {
            // Those that draw themselves have the tag of their kind as their number.
            const bool isList = item->CtlType == ODT_COMBOBOX;
            const bool isButton = item->CtlType == ODT_BUTTON;
            const UINT tag = handleKindTag(isList ? TagKind::Popup : TagKind::Control);
            NativeControl* control = NativeControl::fromHandle(item->hwndItem);
            return control && (isList || isButton) && item->CtlID == tag && message.wParam == tag
                ? Answer(control->handleDrawItem(*item))
                : Answer();
        }
        auto* entry = reinterpret_cast<DrawnMenuEntry*>(item->itemData);
        if (!entry)
            return 0;
        CWrapperPort port(item->hDC);
        entry->drawItem(port, fromSystem(item->rcItem), *item);
        return 1;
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
    { WM_MDIACTIVATE, WM_MDIACTIVATE, &Messages::mdiActivate },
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
    pen().follow(handle, record);
    if (const auto answer = Messages(*this).handle(record))
        return *answer;
    return self && m_handle ? defaultProc(record) : DefWindowProcW(handle, message, wParam, lParam);
}

LRESULT CWindow::defaultProc(const CNativeMessage& message)
{
    const auto procedure = hasFlag(kInMDIClient) ? &DefMDIChildProcW : &DefWindowProcW;
    return procedure(m_handle, message.message, message.wParam, message.lParam);
}

}
