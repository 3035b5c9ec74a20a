#include "framework/controls/system_control.h"

#include "framework/core/memory/block.h"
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
    : CNativePane(parent, around(parameters, insets))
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
    : CNativePane(parent, context, around(parameters, insets))
    , m_insets(insets)
    , m_font(font)
{
}

void CSystemControl::createNativeWindow(const NativeWindow& description)
{
    if (!makeNativeWindow(
            description, localToWindow(getNativeRect()), static_cast<NativeControl*>(this), &nativeProcedure))
        return;
    sendFont();
    updateNativeRegion();
}

// Text and font.

void CSystemControl::setText(const CStr& text)
{
    if (!getNativeWindow())
        return;
    CMemoryBlock characters;
    SetWindowTextW(getNativeWindow(), CStr(text).localize().toUtf16Z(characters));
    if (isVisible())
        invalidateAllClipped();
}

CStr CSystemControl::getText() const
{
    const INT length = getNativeWindow() ? GetWindowTextLengthW(getNativeWindow()) : 0;
    std::u16string text(static_cast<std::size_t>(length) + 1, u'\0');
    return length > 0
        ? CStr(text.data(), static_cast<uint32_t>(GetWindowTextW(getNativeWindow(), text.data(), length + 1)))
        : CStr();
}

void CSystemControl::setFont(const CFont& font)
{
    m_font = font;
    if (!getNativeWindow())
        return;
    sendFont();
    if (isVisible())
        invalidateAllClipped();
}

void CSystemControl::sendFont()
{
    constexpr double kFineDisplay = 1.5;
    const bool isFine = ZalmoSDKWrapper::instance().getWindowScale(getNativeWindow()) >= kFineDisplay;
    if (isFine)
        m_font.prepareDoubleSize();
    const HFONT font = isFine ? m_font.getDoubleSizeGdiFont() : m_font.getGdiFont();
    SendMessageW(getNativeWindow(), WM_SETFONT, reinterpret_cast<WPARAM>(font), 0);
}

// Where the control is, and what can be seen of it.

CRect CSystemControl::getFrame() const
{
    return shrunk(CNativePane::getFrame(), m_insets);
}

CRect CSystemControl::getNativeRect() const
{
    const CRect rect = shrunk(shrunk(getContentRect(), m_insets), getNativeInsets());
    return { rect.left, rect.top, std::max(rect.right, rect.left), std::max(rect.bottom, rect.top) };
}

void CSystemControl::frameChanged(const CRect& delta)
{
    CNativePane::frameChanged(delta);
    if (!getNativeWindow())
        return;
    const CRect rect = getNativeRect();
    const CView* parent = getParent();
    const bool isInside = parent && !isEmptyRect(intersectRects(rect, parentToLocal(parent->getBounds())));
    const CPoint place = isInside ? originOf(localToWindow(rect)) : kParkingPlace;
    // The one that has the keyboard would lose it.
    if (!isTarget())
        ShowWindow(getNativeWindow(), SW_HIDE);
    ZalmoSDKWrapper::instance().MoveWindow(
        getNativeWindow(), place.x, place.y, widthOf(rect), heightOf(rect), false);
    updateNativeRegion();
}

// The region is one rectangle around what can be seen.
void CSystemControl::updateNativeRegion()
{
    if (!getNativeWindow() || !isVisible())
        return;
    const CRegion visible = getDrawRegion();
    if (visible.isEmpty()) {
        SetWindowRgn(getNativeWindow(), nullptr, FALSE);
        ShowWindow(getNativeWindow(), SW_HIDE);
        return;
    }
    const CRect native = getNativeRect();
    RECT box = toSystem(movedRect(visible.getBounds(), -native.left, -native.top));
    ZalmoSDKWrapper::instance().windowRectToDevice(getNativeWindow(), box);
    RECT current {};
    if (!GetWindowRgnBox(getNativeWindow(), &current) || fromSystem(current) != fromSystem(box))
        SetWindowRgn(getNativeWindow(), CreateRectRgn(box.left, box.top, box.right, box.bottom), TRUE);
    ShowWindow(getNativeWindow(), SW_SHOW);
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
    if (!getNativeWindow())
        return;
    InvalidateRect(getNativeWindow(), nullptr, FALSE);
    UpdateWindow(getNativeWindow());
}

// State.

void CSystemControl::onShow()
{
    CNativePane::onShow();
    if (getNativeWindow())
        frameChanged({});
}

// Messages.

LRESULT CSystemControl::nativeProcedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    return hear(static_cast<CSystemControl*>(NativeControl::fromHandle(window)), { message, wParam, lParam });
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
    return message.message == WM_NCDESTROY ? onDestroyed(message) : onOtherMessage(message);
}

LRESULT CSystemControl::handleMouse(const CNativeMessage& message, MouseHook hook)
{
    const AliveGuard self(*this);
    if (!mayTakeMouse())
        return 0;
    if (hook)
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

LRESULT CSystemControl::onSetCursor(const CNativeMessage& message)
{
    // The pointer is over the pane too, and the window does not hear of that otherwise.
    if (CWindow* window = getWindow())
        SendMessageW(window->getHandle(), WM_SETCURSOR, reinterpret_cast<WPARAM>(window->getHandle()),
            MAKELPARAM(HTCLIENT, HIWORD(message.lParam)));
    return TRUE;
}

}
