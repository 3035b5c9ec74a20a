#include "framework/views/system_pane.h"

#include "framework/core/errors/exception.h"
#include "framework/core/errors/reporter.h"
#include "framework/core/messages/menu_message.h"
#include "framework/core/process/environment.h"
#include "framework/core/values/framework_ids.h"
#include "framework/core/work_mark.h"
#include "framework/drawing/cursor.h"
#include "framework/platform/system_geometry.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include "framework/views/window.h"
#include "standins/windows/input.h"
#include "standins/windows/painting.h"
#include "standins/windows/region_handles.h"
#include "standins/windows/window.h"
#include "standins/windows/window_messages.h"
#include <algorithm>

namespace Zalmo {

namespace {

const CPaneBuilder<CSystemPane> builder("CSystemPane");

constexpr uint32_t kOptions = kView_Target | kView_Bullseye | kView_InvalidOnActivate;
// Out of sight, where a host waits until its pane scrolls back.
constexpr CPoint kParkingPlace { 4096, 4096 };

bool isEditCommand(CObjID id)
{
    const FrameworkIDs& ids = frameworkIDs();
    const CObjID commands[] = { ids.undoCommand, ids.redoCommand, ids.cutCommand, ids.copyCommand,
        ids.pasteCommand, ids.clearCommand, ids.selectAllCommand, ids.selectNoneCommand };
    return std::ranges::find(commands, id) != std::end(commands);
}

}

CSystemPane::CSystemPane(CView& parent, const ViewParameters& parameters)
    : CPane(parent, parameters.with(kOptions | kView_NoFocusOnClick, kBind_PortCoordinates))
{
}

CSystemPane::CSystemPane(CView& parent, const CBuildContext& context)
    : CPane(parent, context, readViewParameters(context, &parent).with(kOptions, kBind_PortCoordinates))
{
}

CSystemPane::~CSystemPane()
{
    CSystemPane::dispose();
}

void CSystemPane::dispose()
{
    if (const HWND host = m_host) {
        if (CWindow* window = getWindow())
            window->removeNativePane(this);
        SetWindowLongPtrW(host, GWLP_USERDATA, 0);
        SetWindowLongPtrW(host, GWLP_WNDPROC, reinterpret_cast<LONG_PTR>(m_originalProcedure));
        m_host = nullptr;
        DestroyWindow(host);
    }
    CPane::dispose();
}

void CSystemPane::createHost()
{
    CWindow* window = getWindow();
    const HWND parent = window ? window->getHandle() : nullptr;
    if (!parent || m_host)
        return;
    const CRect place = localToWindow(getContentRect());
    const auto tag = static_cast<UINT_PTR>(CWindow::handleKindTag(CWindow::TagKind::SystemPane));
    m_host = ZalmoSDKWrapper::instance().CreateWindowExW(0, u"STATIC", nullptr,
        WS_CHILD | WS_CLIPSIBLINGS | WS_CLIPCHILDREN, place.left, place.top, widthOf(place), heightOf(place),
        parent, reinterpret_cast<HMENU>(tag), getProcessModuleHandle(), nullptr);
    OSThrowLastNull(m_host);
    SetWindowLongPtrW(m_host, GWLP_USERDATA, reinterpret_cast<LONG_PTR>(this));
    m_originalProcedure = reinterpret_cast<WNDPROC>(
        SetWindowLongPtrW(m_host, GWLP_WNDPROC, reinterpret_cast<LONG_PTR>(&hostProcedure)));
    window->addNativePane(this);
    enableHost();
    // It may be scrolled half out of sight already.
    placeHost();
}

bool CSystemPane::isSystemPaneHost(HWND window)
{
    return window
        && static_cast<uint32_t>(GetWindowLongPtrW(window, GWLP_ID))
        == CWindow::handleKindTag(CWindow::TagKind::SystemPane);
}

CSystemPane* CSystemPane::systemPaneOfHost(HWND window)
{
    return isSystemPaneHost(window) ? reinterpret_cast<CSystemPane*>(GetWindowLongPtrW(window, GWLP_USERDATA))
                                    : nullptr;
}

// Where the host is, and what can be seen of it.

void CSystemPane::frameChanged(const CRect& delta)
{
    CPane::frameChanged(delta);
    placeHost();
}

void CSystemPane::placeHost()
{
    if (!m_host)
        return;
    const CRect content = getContentRect();
    const CPoint size { std::max(0, widthOf(content)), std::max(0, heightOf(content)) };
    const CView* parent = getParent();
    const bool isInside = parent && !isEmptyRect(intersectRects(content, parentToLocal(parent->getBounds())));
    const CRect place = rectAt(isInside ? originOf(localToWindow(content)) : kParkingPlace, size);
    ZalmoSDKWrapper::instance().MoveWindow(
        m_host, place.left, place.top, size.x, size.y, IsWindowVisible(m_host));
    updateNativeWindows();
}

void CSystemPane::updateNativeWindows()
{
    if (!m_host || !isVisible())
        return;
    const CRegion visible = getDrawRegion();
    if (visible.isEmpty()) {
        ShowWindow(m_host, SW_HIDE);
        return;
    }
    const CRect content = getContentRect();
    RECT box = toSystem(movedRect(visible.getBounds(), -content.left, -content.top));
    ZalmoSDKWrapper::instance().windowRectToDevice(m_host, box);
    SetWindowRgn(m_host, CreateRectRgn(box.left, box.top, box.right, box.bottom), TRUE);
    ShowWindow(m_host, SW_SHOW);
}

bool CSystemPane::needsRedrawAfterScroll(int32_t dx, int32_t dy)
{
    if (!isVisible())
        return CPane::needsRedrawAfterScroll(dx, dy);
    invalidate();
    return true;
}

void CSystemPane::draw(const CPaintRecord&)
{
    RedrawWindow(m_host, nullptr, nullptr, RDW_INVALIDATE | RDW_ALLCHILDREN | RDW_UPDATENOW | RDW_FRAME);
}

void CSystemPane::adjustCursor(const CPointerEvent&)
{
    CIconCursor::defaultCursor().set();
}

// State.

void CSystemPane::enableHost()
{
    EnableWindow(m_host, isActive() && isEnabled());
}

void CSystemPane::onShow()
{
    CPane::onShow();
    updateNativeWindows();
}

void CSystemPane::onHide()
{
    ShowWindow(m_host, SW_HIDE);
    CPane::onHide();
}

void CSystemPane::onEnable()
{
    CPane::onEnable();
    enableHost();
}

void CSystemPane::onDisable()
{
    EnableWindow(m_host, FALSE);
    CPane::onDisable();
}

void CSystemPane::onActivate()
{
    CPane::onActivate();
    enableHost();
    if (m_host && m_onActivation)
        m_onActivation(true);
}

void CSystemPane::onDeactivate()
{
    const AliveGuard self(*this);
    EnableWindow(m_host, FALSE);
    if (m_host && m_onActivation)
        m_onActivation(false);
    if (self)
        CPane::onDeactivate();
}

// The keyboard.

bool CSystemPane::isTabStop() const
{
    return CPane::isTabStop() || (m_isTabStop && m_isTabStop());
}

bool CSystemPane::takeTabFocus(TabDirection direction)
{
    const AliveGuard self(*this);
    return becomeTarget(Resign::Ask) && self && m_takeFocus && m_takeFocus(direction);
}

bool CSystemPane::tabInto(TabDirection direction)
{
    const CViewKeeper keeper;
    CView* next = findAdjacentTabStop(nullptr, direction);
    if (!next)
        return false;
    const WorkMark mark(*this, &CSystemPane::m_isMovingFocus);
    if (!next->isTarget())
        return next->takeTarget(Resign::Ask);
    // Once around: as if it had just come.
    const AliveGuard again(next);
    next->onEnterTargetChain();
    if (again)
        next->onBecameTarget();
    if (again)
        next->onTargetTaken();
    return true;
}

HWND CSystemPane::getFocusWindowHandle()
{
    return m_host ? m_host : CPane::getFocusWindowHandle();
}

void CSystemPane::onResignedTarget()
{
    const AliveGuard self(*this);
    if (m_host && !m_isMovingFocus && m_onResign)
        m_onResign();
    if (self)
        CPane::onResignedTarget();
}

bool CSystemPane::handleCommand(const CCommandMessage& message)
{
    return (isTarget() && isEditCommand(message.id())) || CPane::handleCommand(message);
}

bool CSystemPane::handleMenu(const CMenuMessage& message)
{
    if (!isTarget() || !isEditCommand(message.id()))
        return CPane::handleMenu(message);
    message.enableItem(false);
    return true;
}

// The host's messages.

LRESULT CSystemPane::hostProcedure(HWND host, UINT message, WPARAM wParam, LPARAM lParam)
{
    CSystemPane* pane = systemPaneOfHost(host);
    if (!pane)
        return 0;
    const CViewKeeper keeper;
    try {
        return pane->handleNativeMessage({ message, wParam, lParam });
    } catch (...) {
        reportCurrentException();
        return 0;
    }
}

LRESULT CSystemPane::callNativeProc(const CNativeMessage& message)
{
    return CallWindowProcW(m_originalProcedure, m_host, message.message, message.wParam, message.lParam);
}

LRESULT CSystemPane::handleNativeMessage(const CNativeMessage& message)
{
    const auto isBetween = [&](UINT first, UINT last) {
        return message.message >= first && message.message <= last;
    };
    if (message.message == WM_NCDESTROY)
        return forgetHost(message);
    if (message.message == WM_SETFOCUS)
        return onSetFocus(message);
    if (message.message == WM_SETCURSOR)
        return TRUE;
    if (isBetween(WM_KEYDOWN, WM_DEADCHAR))
        return handleKeyMessage(message);
    if (isBetween(WM_SYSKEYDOWN, WM_SYSDEADCHAR))
        return handleSysKeyMessage(message);
    if (isBetween(WM_LBUTTONDOWN, WM_RBUTTONDBLCLK))
        return handleMouseButton(message);
    return callNativeProc(message);
}

// A window that closes takes the host along, but not the pane.
LRESULT CSystemPane::forgetHost(const CNativeMessage& message)
{
    const HWND host = std::exchange(m_host, nullptr);
    return CallWindowProcW(m_originalProcedure, host, message.message, message.wParam, message.lParam);
}

LRESULT CSystemPane::handleKeyMessage(const CNativeMessage& message)
{
    if (CWindow* window = getWindow())
        window->dispatchKeyMessage(message, CWindow::KeySource::Control);
    return 0;
}

LRESULT CSystemPane::handleSysKeyMessage(const CNativeMessage& message)
{
    const AliveGuard self(*this);
    CWindow* window = getWindow();
    if (window && message.message == WM_SYSKEYDOWN)
        window->showAccelerators(true);
    if (window && window->dispatchKeyMessage(message, CWindow::KeySource::Window))
        return 0;
    return self ? callNativeProc(message) : 0;
}

// A field that may not lose the keyboard keeps the mouse away, too.
LRESULT CSystemPane::handleMouseButton(const CNativeMessage& message)
{
    const AliveGuard self(*this);
    const Resign resign = isSupressSurrenders() ? Resign::Force : Resign::Ask;
    if (!isTarget() && !currentTargetAllowsResign(resign))
        return 0;
    return self ? callNativeProc(message) : 0;
}

LRESULT CSystemPane::onSetFocus(const CNativeMessage& message)
{
    const AliveGuard self(*this);
    const LRESULT result = callNativeProc(message);
    if (!self || GetFocus() != m_host)
        return result;
    becomeTarget(Resign::Force);
    if (CWindow* window = self ? getWindow() : nullptr)
        window->showFocusRects(true);
    return result;
}

}
