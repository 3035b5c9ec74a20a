/*
 * Wraps the system's BUTTON window: the system handles mouse and keys, while the framework paints
 * the face and sends the commands. A click arrives as BN_CLICKED in handleCommand(), or starts in
 * press(), and both end in sendClick(). Both paint paths, WM_PAINT and WM_DRAWITEM, meet in
 * paintInto(), which asks the native window for its state and leaves the face to the subclass.
 * Subclass constructors must call createButton(), since the constructors here make no native
 * window.
 */
#include "framework/controls/buttons/system_button.h"

#include "framework/controls/native_painting.h"
#include "framework/core/process/mouse.h"
#include "framework/core/process/process.h"
#include "framework/core/values/numbers.h"
#include "framework/core/values/rect_math.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/image.h"
#include "framework/drawing/screen_port.h"
#include "framework/platform/keyboard_message.h"
#include "framework/platform/temporary_gdi_matrix.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include "standins/windows/controls.h"
#include "standins/windows/input.h"
#include "standins/windows/painting.h"
#include "standins/windows/window.h"

namespace Zalmo {

namespace {

// Descriptions may name what the buttons have in common, but there is nothing to show for it.
class SystemButtonBuilder : public CPaneBuilder<CSystemControl>
{
public:
    using CPaneBuilder::CPaneBuilder;

    CPane* create(CView&, const CBuildContext&) const override { return nullptr; }
};
const SystemButtonBuilder builder("CSystemButton");

// Shared by all system buttons. It is a count, so that nested users can overlap: after two
// suppressions the space bar works again only after two releases.
constinit uint32_t spaceSuppressions = 0;

ViewParameters asButton(const ViewParameters& parameters)
{
    // The framework's draw buffer is turned off, as paintInto() brings its own image.
    return parameters.with(kView_Target | kView_Bullseye | kView_TabStop).without(kView_DrawBuffer);
}

}

CSystemButton::CSystemButton(
    CView& parent, const ViewParameters& parameters, const CFont& font, uint32_t kind)
    : CSystemControl(parent, asButton(parameters), font)
    , CButtonControl(kind)
{
}

CSystemButton::CSystemButton(CView& parent, const CBuildContext& context, const CFont& font, uint32_t kind)
    : CSystemControl(parent, context, asButton(readViewParameters(context, &parent)), font)
    , CButtonControl(kind)
{
}

void CSystemButton::createButton(const CStr& title)
{
    createNativeWindow({ u"BUTTON", BS_NOTIFY | BS_MULTILINE | BS_OWNERDRAW });
    setText(title);
}

void CSystemButton::suppressSpaceKey()
{
    ++spaceSuppressions;
}

void CSystemButton::allowSpaceKey()
{
    // Without the check a surplus call would wrap 0 to 4294967295 and leave the space bar off.
    if (spaceSuppressions > 0)
        --spaceSuppressions;
}

// Clicks.

bool CSystemButton::press()
{
    if (!isVisible() || !isActive() || !isEnabled())
        return false;
    const AliveGuard self(*this);
    const Resign resign = isSupressSurrenders() ? Resign::Force : Resign::Ask;
    // A button in an active, visible window must become the target first; if that is refused, no
    // click is sent.
    if (isActiveAndVisible() && !isTarget() && !becomeTarget(resign))
        return false;
    // Changing the target can run other code, so the button may be gone by now. The result is true
    // even then.
    if (const CProcess* process = self ? CProcess::getCurrent() : nullptr)
        sendClick(process->getCurrentModifiers(), process->getLastMessageTime());
    return true;
}

bool CSystemButton::handleCommand(WORD notification)
{
    const CProcess* process = CProcess::getCurrent();
    // BS_NOTIFY brings other notifications as well, such as focus changes; those are left to the
    // caller.
    if (notification != BN_CLICKED || !process)
        return false;
    // Set before the click is sent, because the handler may destroy the button.
    m_isClicked = true;
    sendClick(process->getCurrentModifiers(), process->getLastMessageTime());
    return true;
}

LRESULT CSystemButton::onLeftButtonDown(const CNativeMessage& message)
{
    const AliveGuard self(*this);
    // Cleared before the base class handles the press, so that afterwards it tells whether
    // BN_CLICKED came in the meantime. If not, and isReleaseTaken() holds, press() sends the
    // click, and a normal click is not sent twice.
    m_isClicked = false;
    const LRESULT result = CSystemControl::onLeftButtonDown(message);
    if (self && !m_isClicked && isTarget() && isReleaseTaken())
        press();
    return result;
}

LRESULT CSystemButton::onLeftButtonDoubleClick(const CNativeMessage& message)
{
    // A fast user wants two clicks, not a double-click.
    return SendMessageW(getNativeWindow(), WM_LBUTTONDOWN, message.wParam, message.lParam);
}

bool CSystemButton::wantsKey(const CKeyboardMessage& message) const
{
    return spaceSuppressions == 0 && message.keyStroke().virtualKey == VK_SPACE;
}

LRESULT CSystemButton::handleKeyMessage(const CNativeMessage& message)
{
    // A wanted key goes straight to the native button, which makes the click from it; the rest
    // take the usual way through the base class.
    if (!wantsKey(CKeyboardMessage(message.message, message.wParam, message.lParam)))
        return CSystemControl::handleKeyMessage(message);
    const LRESULT result = callNativeProc(message);
    CWindow::resetKeyRepeat();
    return result;
}

// Looks.

void CSystemButton::setText(const CStr& text)
{
    // Translated first, so that the mnemonic is the one the user sees in the label.
    const CStr label = CStr(text).localize();
    setMnemonic(label.getMnemonic());
    CSystemControl::setText(label);
}

CPoint CSystemButton::measureLabel(CSystemPort& port, const CStr& label, const CFont& font)
{
    return { port.getTextWidth(label, font, kTextHasMnemonic), port.getFontMetrics(font).lineHeight() };
}

CPoint CSystemButton::measureOwnLabel() const
{
    CWindowPort* port = getWindowPort();
    return port ? measureLabel(*port, getText(), getFont()) : CPoint();
}

LRESULT CSystemButton::onPaint(const CNativeMessage&)
{
    const NativePainting painting(getNativeWindow());
    if (painting.context())
        paintInto(painting.context());
    return 0;
}

LRESULT CSystemButton::handleDrawItem(const DRAWITEMSTRUCT& item)
{
    paintInto(item.hDC);
    // Tells the system that WM_DRAWITEM was handled.
    return 1;
}

// Put together in an image, so that the label does not flicker.
void CSystemButton::paintInto(HDC context)
{
    const HWND native = getNativeWindow();
    const CRect rect = rectAt({}, getSize());
    if (isEmptyRect(rect))
        return;
    const double scale = getWindowScale();
    // The image is sized in pixels, with fractions cut off: 75 by 28 at a scale of 1.25 gives 93
    // by 35.
    const CRect pixels =
        rectAt({}, { truncateToInt32(rect.right * scale), truncateToInt32(rect.bottom * scale) });
    CImage& image = CDrawTools::instance(true)->getOffscreenImage(CDrawTools::Offscreen::Buffered, pixels);
    // With the scale in the matrix, drawFace() can work in unscaled units, whatever the window's
    // scale.
    const stSetTemporaryGDIMatrix matrix(image.getDC(), scale);
    image.setOriginAndClip({}, CRegion(rect));
    drawFace(image, rect,
        { .isPressed = (SendMessageW(native, BM_GETSTATE, 0, 0) & BST_PUSHED) != 0,
            .isEnabled = IsWindowEnabled(native) != FALSE,
            .isFocused = GetFocus() == native });
    CWrapperPort port(context);
    // The target gets the same scale, so one rectangle serves as source and destination.
    const stSetTemporaryGDIMatrix targetMatrix(context, scale);
    port.copyBits(image, rect, rect);
}

LRESULT CSystemButton::onOtherMessage(const CNativeMessage& message)
{
    switch (message.message) {
    case WM_ERASEBKGND:
        // Claims the background as erased, since paintInto() covers the whole button; erasing
        // first would flash.
        return 1;
    case WM_ENABLE:
    case WM_UPDATEUISTATE:
        // Not passed on, so the system's own drawing doesn't appear. The enabled state has already
        // changed when WM_ENABLE arrives, so the immediate repaint shows the new one.
        InvalidateRect(getNativeWindow(), nullptr, FALSE);
        UpdateWindow(getNativeWindow());
        return 0;
    default:
        return CSystemControl::onOtherMessage(message);
    }
}

}
