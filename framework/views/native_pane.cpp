#include "framework/views/native_pane.h"

#include "framework/core/errors/exception.h"
#include "framework/core/errors/reporter.h"
#include "framework/core/process/environment.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "standins/windows/input.h"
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

bool CNativePane::makeNativeWindow(
    const NativeWindow& description, const CRect& place, void* owner, WNDPROC procedure)
{
    CWindow* window = getWindow();
    const HWND parent = window ? window->getHandle() : nullptr;
    if (!parent || m_native)
        return false;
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

void CNativePane::enableNativeWindow()
{
    EnableWindow(m_native, isUsable());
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
    EnableWindow(m_native, FALSE);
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
    try {
        return pane->handleNativeMessage(message);
    } catch (...) {
        reportCurrentException();
        return 0;
    }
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

bool CNativePane::mayTakeMouse()
{
    const AliveGuard self(*this);
    const Resign resign = isSupressSurrenders() ? Resign::Force : Resign::Ask;
    return (isTarget() || currentTargetAllowsResign(resign)) && self;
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
