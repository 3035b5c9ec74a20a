#include "framework/views/native_pane.h"

#include "framework/core/errors/exception.h"
#include "framework/core/errors/reporter.h"
#include "framework/core/process/environment.h"
#include "framework/platform/system_geometry.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "framework/views/unpainted_windows.h"
#include "standins/windows/input.h"
#include "standins/windows/painting.h"
#include "standins/windows/region_handles.h"
#include "standins/windows/window.h"
#include "standins/windows/window_messages.h"

namespace Zalmo {

CNativePane::~CNativePane()
{
    CNativePane::dispose();
}

void CNativePane::dispose()
{
    if (const HWND native = m_native) {
        if (CWindow* window = getWindow())
            window->removeNativePane(this);
        SetWindowLongPtrW(native, GWLP_USERDATA, 0);
        SetWindowLongPtrW(native, GWLP_WNDPROC, reinterpret_cast<LONG_PTR>(m_procedure));
        m_native = nullptr;
        DestroyWindow(native);
    }
    CPane::dispose();
}

bool CNativePane::makeNativeWindow(const NativeWindow& description, void* owner, WNDPROC procedure)
{
    CWindow* window = getWindow();
    const HWND parent = window ? window->getHandle() : nullptr;
    if (!parent || m_native)
        return false;
    const CRect place = localToWindow(getNativeRect());
    const UINT_PTR tag = description.tag;
    m_native = ZalmoSDKWrapper::instance().CreateWindowExW(0, description.className, nullptr,
        WS_CHILD | WS_CLIPSIBLINGS | description.style, place.left, place.top, widthOf(place),
        heightOf(place), parent, reinterpret_cast<HMENU>(tag), getProcessModuleHandle(),
        description.argument);
    OSThrowLastNull(m_native);
    SetWindowLongPtrW(m_native, GWLP_USERDATA, reinterpret_cast<LONG_PTR>(owner));
    m_procedure = reinterpret_cast<WNDPROC>(
        SetWindowLongPtrW(m_native, GWLP_WNDPROC, reinterpret_cast<LONG_PTR>(procedure)));
    window->addNativePane(this);
    enableNativeWindow();
    return true;
}

void CNativePane::onEnterWindow(CWindow& window)
{
    if (m_native)
        window.addNativePane(this);
}

// Where the window is, and what can be seen of it.

CRect CNativePane::getNativeRect() const
{
    const CRect content = getContentRect();
    return { content.left, content.top, std::max(content.right, content.left),
        std::max(content.bottom, content.top) };
}

void CNativePane::frameChanged(const CRect& delta)
{
    CPane::frameChanged(delta);
    if (m_native)
        placeNativeWindow();
}

void CNativePane::placeNativeWindow()
{
    // Out of sight it waits there until its pane scrolls back.
    constexpr CPoint kParkingPlace { 4096, 4096 };
    const CRect rect = getNativeRect();
    const CView* parent = getParent();
    const bool isInside = parent && !isEmptyRect(intersectRects(rect, parentToLocal(parent->getBounds())));
    const CPoint place = isInside ? originOf(localToWindow(rect)) : kParkingPlace;
    ZalmoSDKWrapper::instance().MoveWindow(
        m_native, place.x, place.y, widthOf(rect), heightOf(rect), IsWindowVisible(m_native));
    updateNativeWindows();
}

// The region is one rectangle around what can be seen.
void CNativePane::updateNativeWindows()
{
    if (!m_native || !isVisible())
        return;
    const CRegion visible = getDrawRegion();
    if (visible.isEmpty()) {
        SetWindowRgn(m_native, nullptr, FALSE);
        ShowWindow(m_native, SW_HIDE);
        return;
    }
    const CRect rect = getNativeRect();
    RECT box = toSystem(movedRect(visible.getBounds(), -rect.left, -rect.top));
    ZalmoSDKWrapper::instance().windowRectToDevice(m_native, box);
    RECT current {};
    if (!GetWindowRgnBox(m_native, &current) || fromSystem(current) != fromSystem(box))
        SetWindowRgn(m_native, CreateRectRgn(box.left, box.top, box.right, box.bottom), TRUE);
    ShowWindow(m_native, SW_SHOW);
}

bool CNativePane::needsRedrawAfterScroll(int32_t dx, int32_t dy)
{
    const bool isNeeded = CPane::needsRedrawAfterScroll(dx, dy);
    if (!isVisible())
        return isNeeded;
    invalidate();
    return true;
}

void CNativePane::draw(const CPaintRecord&)
{
    // Without a window all windows would be meant.
    if (!m_native)
        return;
    InvalidateRect(m_native, nullptr, FALSE);
    UpdateWindow(m_native);
}

// State.

void CNativePane::enableNativeWindow()
{
    EnableWindow(m_native, isUsable());
}

void CNativePane::onShow()
{
    CPane::onShow();
    if (m_native)
        frameChanged({});
}

void CNativePane::onHide()
{
    ShowWindow(m_native, SW_HIDE);
    CPane::onHide();
}

void CNativePane::onEnable()
{
    CPane::onEnable();
    enableNativeWindow();
}

void CNativePane::onDisable()
{
    EnableWindow(m_native, FALSE);
    CPane::onDisable();
}

void CNativePane::onActivate()
{
    CPane::onActivate();
    enableNativeWindow();
}

void CNativePane::onDeactivate()
{
    enableNativeWindow();
    CPane::onDeactivate();
}

HWND CNativePane::getFocusWindowHandle()
{
    return m_native ? m_native : CPane::getFocusWindowHandle();
}

// Messages.

LRESULT CNativePane::hear(CNativePane* pane, const CNativeMessage& message)
{
    if (!pane)
        return 0;
    const CViewKeeper keeper;
    const bool isPainting = message.message == WM_PAINT;
    const HWND window = pane->m_native;
    try {
        const LRESULT answer = pane->handleNativeMessage(message);
        if (isPainting)
            forgetUnpainted(window);
        return answer;
    } catch (...) {
        if (!isPainting || (!paintOnceMore(window) && !isFailureKnown(window)))
            reportCurrentException();
        return 0;
    }
}

LRESULT CNativePane::handleNativeMessage(const CNativeMessage& message)
{
    struct Row
    {
        UINT first;
        UINT last;
        LRESULT (CNativePane::*handler)(const CNativeMessage&);
    };
    constexpr Row kRows[] = {
        { WM_SETFOCUS, WM_SETFOCUS, &CNativePane::onSetFocus },
        { WM_KILLFOCUS, WM_KILLFOCUS, &CNativePane::onKillFocus },
        { WM_PAINT, WM_PAINT, &CNativePane::onPaint },
        { WM_CANCELMODE, WM_CANCELMODE, &CNativePane::onCancelMode },
        { WM_SETCURSOR, WM_SETCURSOR, &CNativePane::onSetCursor },
        { WM_NCDESTROY, WM_NCDESTROY, &CNativePane::onDestroyed },
        { WM_KEYDOWN, WM_DEADCHAR, &CNativePane::handleKeyMessage },
        { WM_SYSKEYDOWN, WM_SYSDEADCHAR, &CNativePane::handleSysKeyMessage },
        { WM_LBUTTONDOWN, WM_LBUTTONDOWN, &CNativePane::onLeftButtonDown },
        { WM_LBUTTONUP, WM_LBUTTONUP, &CNativePane::onLeftButtonUp },
        { WM_LBUTTONDBLCLK, WM_LBUTTONDBLCLK, &CNativePane::onLeftButtonDoubleClick },
        { WM_RBUTTONDOWN, WM_RBUTTONDOWN, &CNativePane::onRightButtonDown },
        { WM_RBUTTONUP, WM_RBUTTONUP, &CNativePane::onRightButtonUp },
        { WM_RBUTTONDBLCLK, WM_RBUTTONDBLCLK, &CNativePane::onRightButtonDoubleClick },
    };
    for (const Row& row : kRows)
        if (message.message >= row.first && message.message <= row.last)
            return (this->*row.handler)(message);
    return onOtherMessage(message);
}

LRESULT CNativePane::callNativeProc(const CNativeMessage& message)
{
    return CallWindowProcW(m_procedure, m_native, message.message, message.wParam, message.lParam);
}

LRESULT CNativePane::onDestroyed(const CNativeMessage& message)
{
    const HWND native = std::exchange(m_native, nullptr);
    return CallWindowProcW(m_procedure, native, message.message, message.wParam, message.lParam);
}

LRESULT CNativePane::handleKeyMessage(const CNativeMessage& message)
{
    if (CWindow* window = getWindow())
        window->dispatchKeyMessage(message, CWindow::KeySource::Control);
    return 0;
}

LRESULT CNativePane::handleSysKeyMessage(const CNativeMessage& message)
{
    const AliveGuard self(*this);
    CWindow* window = getWindow();
    if (window && message.message == WM_SYSKEYDOWN)
        window->showAccelerators(true);
    if (window && window->dispatchKeyMessage(message, CWindow::KeySource::Window))
        return 0;
    return self ? callNativeProc(message) : 0;
}

LRESULT CNativePane::handleMouse(const CNativeMessage& message, MouseHook hook)
{
    const AliveGuard self(*this);
    const Resign resign = isSupressSurrenders() ? Resign::Force : Resign::Ask;
    // The handler of a window that the press has made active, or of a field that it has left, may hide the
    // pane. What has the mouse hears of the release all the same.
    const auto canHear = [&] { return self && (isVisible() || GetCapture() == m_native); };
    if (!(isTarget() || currentTargetAllowsResign(resign)) || !canHear())
        return 0;
    if (hook)
        (this->*hook)({});
    return canHear() ? callNativeProc(message) : 0;
}

LRESULT CNativePane::onLeftButtonDown(const CNativeMessage& message)
{
    return handleMouse(message, &CView::primaryMouseDown);
}

LRESULT CNativePane::onLeftButtonUp(const CNativeMessage& message)
{
    return handleMouse(message, &CView::primaryMouseUp);
}

LRESULT CNativePane::onLeftButtonDoubleClick(const CNativeMessage& message)
{
    return handleMouse(message, nullptr);
}

LRESULT CNativePane::onRightButtonDown(const CNativeMessage& message)
{
    return handleMouse(message, &CView::contextMouseDown);
}

LRESULT CNativePane::onRightButtonUp(const CNativeMessage& message)
{
    return handleMouse(message, &CView::contextMouseUp);
}

LRESULT CNativePane::onRightButtonDoubleClick(const CNativeMessage& message)
{
    return handleMouse(message, nullptr);
}

LRESULT CNativePane::onSetFocus(const CNativeMessage& message)
{
    const AliveGuard self(*this);
    const LRESULT result = callNativeProc(message);
    if (!self || GetFocus() != m_native)
        return result;
    becomeTarget(Resign::Force);
    if (CWindow* window = self ? getWindow() : nullptr)
        window->showFocusRects(true);
    return result;
}

}
