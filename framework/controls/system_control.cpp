#include "framework/controls/system_control.h"

#include "framework/core/errors/exception.h"
#include "framework/core/errors/reporter.h"
#include "framework/core/memory/block.h"
#include "framework/core/process/environment.h"
#include "framework/platform/system_geometry.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include "standins/windows/input.h"
#include "standins/windows/painting.h"
#include "standins/windows/region_handles.h"
#include "standins/windows/window.h"
#include "standins/windows/window_messages.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CSystemControl> builder("CSystemControl");

// Out of sight, where a control waits until its pane scrolls back.
constexpr CPoint kParkingPlace { 4096, 4096 };

constexpr CRect shrunk(const CRect& rect, const CRect& insets)
{
    return { rect.left + insets.left, rect.top + insets.top, rect.right - insets.right,
        rect.bottom - insets.bottom };
}

ViewParameters around(ViewParameters parameters, const CRect& insets)
{
    parameters.frame = shrunk(parameters.frame, { -insets.left, -insets.top, -insets.right, -insets.bottom });
    return parameters.with(kView_InvalidOnActivate, kBind_PortCoordinates);
}

}

CSystemControl::CSystemControl(
    CView& parent, const ViewParameters& parameters, const CFont& font, const CRect& insets)
    : CPane(parent, around(parameters, insets))
    , m_insets(insets)
    , m_font(font)
{
}

CSystemControl::CSystemControl(CView& parent, const CBuildContext& context, const CRect& insets)
    : CSystemControl(parent, context, readViewParameters(context, &parent), readControlFont(context), insets)
{
}

CSystemControl::CSystemControl(CView& parent, const CBuildContext& context, const ViewParameters& parameters,
    const CFont& font, const CRect& insets)
    : CPane(parent, context, around(parameters, insets))
    , m_insets(insets)
    , m_font(font)
{
}

CSystemControl::~CSystemControl()
{
    CSystemControl::dispose();
}

void CSystemControl::dispose()
{
    if (const HWND native = m_native) {
        if (CWindow* window = getWindow())
            window->removeNativePane(this);
        SetWindowLongPtrW(native, GWLP_USERDATA, 0);
        SetWindowLongPtrW(native, GWLP_WNDPROC, reinterpret_cast<LONG_PTR>(m_nativeProcedure));
        m_native = nullptr;
        DestroyWindow(native);
    }
    CPane::dispose();
}

void CSystemControl::createNativeWindow(const NativeWindow& description)
{
    CWindow* window = getWindow();
    const HWND parent = window ? window->getHandle() : nullptr;
    if (!parent || m_native)
        return;
    const CRect place = localToWindow(getNativeRect());
    const UINT_PTR tag = CWindow::handleKindTag(description.tag);
    m_native = ZalmoSDKWrapper::instance().CreateWindowExW(0, description.className, nullptr,
        WS_CHILD | WS_CLIPSIBLINGS | description.style, place.left, place.top, widthOf(place),
        heightOf(place), parent, reinterpret_cast<HMENU>(tag), getProcessModuleHandle(), nullptr);
    OSThrowLastNull(m_native);
    SetWindowLongPtrW(m_native, GWLP_USERDATA, reinterpret_cast<LONG_PTR>(static_cast<NativeControl*>(this)));
    m_nativeProcedure = reinterpret_cast<WNDPROC>(
        SetWindowLongPtrW(m_native, GWLP_WNDPROC, reinterpret_cast<LONG_PTR>(&nativeProcedure)));
    sendFont();
    window->addNativePane(this);
    enableNativeWindow();
    updateNativeRegion();
}

// Text and font.

void CSystemControl::setText(const CStr& text)
{
    if (!m_native)
        return;
    CMemoryBlock characters;
    SetWindowTextW(m_native, CStr(text).localize().toUtf16Z(characters));
    if (isVisible())
        invalidateAllClipped();
}

CStr CSystemControl::getText() const
{
    const INT length = m_native ? GetWindowTextLengthW(m_native) : 0;
    std::u16string text(static_cast<std::size_t>(length) + 1, u'\0');
    return length > 0
        ? CStr(text.data(), static_cast<uint32_t>(GetWindowTextW(m_native, text.data(), length + 1)))
        : CStr();
}

void CSystemControl::setFont(const CFont& font)
{
    m_font = font;
    if (!m_native)
        return;
    sendFont();
    if (isVisible())
        invalidateAllClipped();
}

void CSystemControl::sendFont()
{
    constexpr double kFineDisplay = 1.5;
    const bool isFine = ZalmoSDKWrapper::instance().getWindowScale(m_native) >= kFineDisplay;
    if (isFine)
        m_font.prepareDoubleSize();
    const HFONT font = isFine ? m_font.getDoubleSizeGdiFont() : m_font.getGdiFont();
    SendMessageW(m_native, WM_SETFONT, reinterpret_cast<WPARAM>(font), 0);
}

// Where the control is, and what can be seen of it.

CRect CSystemControl::getFrame() const
{
    return shrunk(CPane::getFrame(), m_insets);
}

CRect CSystemControl::getNativeRect() const
{
    const CRect rect = shrunk(shrunk(getContentRect(), m_insets), getNativeInsets());
    return { rect.left, rect.top, std::max(rect.right, rect.left), std::max(rect.bottom, rect.top) };
}

void CSystemControl::frameChanged(const CRect& delta)
{
    CPane::frameChanged(delta);
    if (!m_native)
        return;
    const CRect rect = getNativeRect();
    const CView* parent = getParent();
    const bool isInside = parent && !isEmptyRect(intersectRects(rect, parentToLocal(parent->getBounds())));
    const CPoint place = isInside ? originOf(localToWindow(rect)) : kParkingPlace;
    // The one that has the keyboard would lose it.
    if (!isTarget())
        ShowWindow(m_native, SW_HIDE);
    ZalmoSDKWrapper::instance().MoveWindow(m_native, place.x, place.y, widthOf(rect), heightOf(rect), false);
    updateNativeRegion();
}

// The region is one rectangle around what can be seen.
void CSystemControl::updateNativeRegion()
{
    if (!m_native || !isVisible())
        return;
    const CRegion visible = getDrawRegion();
    if (visible.isEmpty()) {
        SetWindowRgn(m_native, nullptr, FALSE);
        ShowWindow(m_native, SW_HIDE);
        return;
    }
    const CRect native = getNativeRect();
    RECT box = toSystem(movedRect(visible.getBounds(), -native.left, -native.top));
    ZalmoSDKWrapper::instance().windowRectToDevice(m_native, box);
    RECT current {};
    if (!GetWindowRgnBox(m_native, &current) || fromSystem(current) != fromSystem(box))
        SetWindowRgn(m_native, CreateRectRgn(box.left, box.top, box.right, box.bottom), TRUE);
    ShowWindow(m_native, SW_SHOW);
}

bool CSystemControl::needsRedrawAfterScroll(int32_t dx, int32_t dy)
{
    const bool isNeeded = CPane::needsRedrawAfterScroll(dx, dy);
    if (!isVisible())
        return isNeeded;
    invalidate();
    return true;
}

void CSystemControl::draw(const CPaintRecord&)
{
    // Without a window all windows would be meant.
    if (!m_native)
        return;
    InvalidateRect(m_native, nullptr, FALSE);
    UpdateWindow(m_native);
}

// State.

void CSystemControl::enableNativeWindow()
{
    EnableWindow(m_native, isUsable());
}

void CSystemControl::onShow()
{
    CPane::onShow();
    if (m_native)
        frameChanged({});
}

void CSystemControl::onHide()
{
    ShowWindow(m_native, SW_HIDE);
    CPane::onHide();
}

void CSystemControl::onEnable()
{
    CPane::onEnable();
    enableNativeWindow();
}

void CSystemControl::onDisable()
{
    EnableWindow(m_native, FALSE);
    CPane::onDisable();
}

void CSystemControl::onActivate()
{
    CPane::onActivate();
    enableNativeWindow();
}

void CSystemControl::onDeactivate()
{
    EnableWindow(m_native, FALSE);
    CPane::onDeactivate();
}

HWND CSystemControl::getFocusWindowHandle()
{
    return m_native ? m_native : CPane::getFocusWindowHandle();
}

// Messages.

LRESULT CSystemControl::nativeProcedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    auto* control = static_cast<CSystemControl*>(NativeControl::fromHandle(window));
    if (!control)
        return 0;
    const CViewKeeper keeper;
    try {
        return control->handleNativeMessage({ message, wParam, lParam });
    } catch (...) {
        reportCurrentException();
        return 0;
    }
}

LRESULT CSystemControl::callNativeProc(const CNativeMessage& message)
{
    return CallWindowProcW(m_nativeProcedure, m_native, message.message, message.wParam, message.lParam);
}

LRESULT CSystemControl::handleNativeMessage(const CNativeMessage& message)
{
    using Handler = LRESULT (CSystemControl::*)(const CNativeMessage&);
    struct Row
    {
        UINT first;
        UINT last;
        Handler handler;
    };
    constexpr Row kRows[] = {
        { WM_SETFOCUS, WM_SETFOCUS, &CSystemControl::onSetFocus },
        { WM_KILLFOCUS, WM_KILLFOCUS, &CSystemControl::onKillFocus },
        { WM_PAINT, WM_PAINT, &CSystemControl::onPaint },
        { WM_CANCELMODE, WM_CANCELMODE, &CSystemControl::onCancelMode },
        { WM_SETCURSOR, WM_SETCURSOR, &CSystemControl::onSetCursor },
        { WM_KEYDOWN, WM_DEADCHAR, &CSystemControl::handleKeyMessage },
        { WM_SYSKEYDOWN, WM_SYSDEADCHAR, &CSystemControl::handleSysKeyMessage },
        { WM_LBUTTONDOWN, WM_LBUTTONDOWN, &CSystemControl::onLeftButtonDown },
        { WM_LBUTTONUP, WM_LBUTTONUP, &CSystemControl::onLeftButtonUp },
        { WM_LBUTTONDBLCLK, WM_LBUTTONDBLCLK, &CSystemControl::onLeftButtonDoubleClick },
        { WM_RBUTTONDOWN, WM_RBUTTONDOWN, &CSystemControl::onRightButtonDown },
        { WM_RBUTTONUP, WM_RBUTTONUP, &CSystemControl::onRightButtonUp },
        { WM_RBUTTONDBLCLK, WM_RBUTTONDBLCLK, &CSystemControl::onRightButtonDoubleClick },
    };
    for (const Row& row : kRows)
        if (message.message >= row.first && message.message <= row.last)
            return (this->*row.handler)(message);
    if (message.message != WM_NCDESTROY)
        return onOtherMessage(message);
    // A window that closes takes the control along, but not the pane.
    const HWND native = std::exchange(m_native, nullptr);
    return CallWindowProcW(m_nativeProcedure, native, message.message, message.wParam, message.lParam);
}

LRESULT CSystemControl::handleMouse(const CNativeMessage& message, MouseHook hook)
{
    const AliveGuard self(*this);
    const Resign resign = isSupressSurrenders() ? Resign::Force : Resign::Ask;
    if (!isTarget() && !currentTargetAllowsResign(resign))
        return 0;
    if (self && hook)
        (this->*hook)({});
    return self ? callNativeProc(message) : 0;
}

LRESULT CSystemControl::onLeftButtonDown(const CNativeMessage& message)
{
    return handleMouse(message, &CView::primaryMouseDown);
}

LRESULT CSystemControl::onLeftButtonUp(const CNativeMessage& message)
{
    return handleMouse(message, &CView::primaryMouseUp);
}

LRESULT CSystemControl::onLeftButtonDoubleClick(const CNativeMessage& message)
{
    return handleMouse(message, nullptr);
}

LRESULT CSystemControl::onRightButtonDown(const CNativeMessage& message)
{
    return handleMouse(message, &CView::contextMouseDown);
}

LRESULT CSystemControl::onRightButtonUp(const CNativeMessage& message)
{
    return handleMouse(message, &CView::contextMouseUp);
}

LRESULT CSystemControl::onRightButtonDoubleClick(const CNativeMessage& message)
{
    return handleMouse(message, nullptr);
}

LRESULT CSystemControl::handleKeyMessage(const CNativeMessage& message)
{
    if (CWindow* window = getWindow())
        window->dispatchKeyMessage(message, CWindow::KeySource::Control);
    return 0;
}

LRESULT CSystemControl::handleSysKeyMessage(const CNativeMessage& message)
{
    const AliveGuard self(*this);
    CWindow* window = getWindow();
    if (window && message.message == WM_SYSKEYDOWN)
        window->showAccelerators(true);
    if (window && window->dispatchKeyMessage(message, CWindow::KeySource::Window))
        return 0;
    return self ? callNativeProc(message) : 0;
}

LRESULT CSystemControl::onSetCursor(const CNativeMessage& message)
{
    // The pointer is over the pane too, and the window does not hear of that otherwise.
    if (CWindow* window = getWindow())
        SendMessageW(window->getHandle(), WM_SETCURSOR, reinterpret_cast<WPARAM>(window->getHandle()),
            MAKELPARAM(HTCLIENT, HIWORD(message.lParam)));
    return TRUE;
}

LRESULT CSystemControl::onSetFocus(const CNativeMessage& message)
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
