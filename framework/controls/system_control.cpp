#include "framework/controls/system_control.h"

#include "framework/core/memory/block.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include "standins/windows/window.h"
#include "standins/windows/window_messages.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CSystemControl> builder("CSystemControl");

ViewParameters around(ViewParameters parameters, const CRect& insets)
{
    parameters.frame = grownRect(parameters.frame, insets);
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
    if (!makeNativeWindow(description, static_cast<NativeControl*>(this), &nativeProcedure))
        return;
    sendFont();
    updateNativeWindows();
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

// Where the control is.

CRect CSystemControl::getFrame() const
{
    return shrunkRect(CNativePane::getFrame(), m_insets);
}

CRect CSystemControl::getNativeRect() const
{
    const CRect rect = shrunkRect(shrunkRect(getContentRect(), m_insets), getNativeInsets());
    return { rect.left, rect.top, std::max(rect.right, rect.left), std::max(rect.bottom, rect.top) };
}

void CSystemControl::placeNativeWindow()
{
    // The one that has the keyboard would lose it.
    if (!isTarget())
        ShowWindow(getNativeWindow(), SW_HIDE);
    CNativePane::placeNativeWindow();
}

// Messages.

LRESULT CSystemControl::nativeProcedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    return hear(static_cast<CSystemControl*>(NativeControl::fromHandle(window)), { message, wParam, lParam });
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
