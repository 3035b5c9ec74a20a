/*
 * Turns mouse, keyboard and button messages into three states: held, pushed and checked. A press
 * by mouse or space bar makes the button held and pushed; release() ends both and calls click()
 * only if the button was still pushed. click() changes the check where the kind asks for it and
 * then tells the parent. Messages that end in a break still go to passOn() after the state has
 * changed. Drawing is done here, or by the parent for owner-drawn buttons.
 */
#include "standins/windows/button_control.h"

#include "standins/windows/control_painter.h"
#include "standins/windows/input.h"
#include "standins/windows/menu_table.h"
#include "standins/windows/monitor.h"
#include "standins/windows/painting.h"

LRESULT ButtonControl::handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    const SIZE size = window_.clientSize();
    const POINT place { GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam) };
    switch (message) {
    case WM_LBUTTONDBLCLK:
        // Buttons that are quick to press are pressed twice; others tell that it was a double click.
        if (window_.has(BS_NOTIFY) || kind() == BS_OWNERDRAW || kind() == BS_RADIOBUTTON) {
            tellParent(BN_DOUBLECLICKED);
            return 0;
        }
        [[fallthrough]];
    case WM_LBUTTONDOWN:
        press();
        return 0;
    case WM_MOUSEMOVE:
        // Moving off the button ends the push but not the hold, so coming back pushes it again,
        // and letting go outside makes no click.
        if (isHeld_ && GetCapture() == window_.handle)
            setPushed(contains(RECT { 0, 0, size.cx, size.cy }, place));
        return 0;
    case WM_LBUTTONUP:
        release();
        return 0;
    case WM_CAPTURECHANGED:
    case WM_CANCELMODE:
        isHeld_ = false;
        setPushed(false);
        break;
    case WM_KEYDOWN:
        // A key held down repeats this message; only the first one counts.
        if (wParam == VK_SPACE && !isHeld_) {
            isHeld_ = true;
            setPushed(true);
        }
        return 0;
    case WM_KEYUP:
        if (wParam == VK_SPACE)
            release();
        return 0;
    case WM_SETFOCUS:
    case WM_KILLFOCUS:
        focus(message == WM_SETFOCUS);
        return 0;
    case WM_ENABLE:
    case WM_UPDATEUISTATE:
    case WM_SETTEXT:
        redraw();
        break;
    case WM_ERASEBKGND:
        // Tells that the background is done, as painting covers the whole area.
        return TRUE;
    case WM_PRINTCLIENT:
        if (kind() == BS_OWNERDRAW)
            paintByParent(reinterpret_cast<HDC>(wParam));
        return 0;
    case BM_GETCHECK:
        return static_cast<LRESULT>(check_);
    case BM_SETCHECK:
        check_ = wParam;
        redraw();
        return 0;
    case BM_GETSTATE:
        return static_cast<LRESULT>(
            (check_ & 3) | (isPushed_ ? BST_PUSHED : 0) | (GetFocus() == window_.handle ? BST_FOCUS : 0));
    case BM_SETSTATE:
        setPushed(wParam);
        return 0;
    case BM_SETSTYLE:
        // Only the low half holds the button's kind and flags: style 0x50010000 with wParam 9
        // becomes 0x50010009.
        window_.style = (window_.style & 0xFFFF0000) | LOWORD(wParam);
        if (lParam)
            redraw();
        return 0;
    case BM_CLICK:
        click();
        return 0;
    }
    return passOn(message, wParam, lParam);
}

void ButtonControl::setPushed(bool isPushed)
{
    if (std::exchange(isPushed_, isPushed) != isPushed)
        redraw();
}

void ButtonControl::press()
{
    // Set before the calls below, since messages that they cause may clear it again, which the
    // check after them relies on.
    isHeld_ = true;
    SetCapture(window_.handle);
    SetFocus(window_.handle);
    // Taking the focus may have led to anything.
    if (isHeld_ && !window_.isDestroyed)
        setPushed(true);
}

void ButtonControl::release()
{
    // Does nothing when the hold has already ended, for example because the focus or the capture
    // was lost in between.
    if (!std::exchange(isHeld_, false))
        return;
    // Has to be read before the push is undone, and before giving up the capture, which sends
    // WM_CAPTURECHANGED here.
    const bool isClick = isPushed_;
    setPushed(false);
    if (GetCapture() == window_.handle)
        ReleaseCapture();
    if (isClick)
        click();
}

void ButtonControl::click()
{
    if (kind() == BS_AUTOCHECKBOX)
        check_ = check_ == BST_UNCHECKED ? BST_CHECKED : BST_UNCHECKED;
    // Goes round 0, 1, 2 and back to 0.
    if (kind() == BS_AUTO3STATE)
        check_ = (check_ + 1) % 3;
    if (kind() == BS_AUTORADIOBUTTON)
        check_ = BST_CHECKED;
    redraw();
    // Comes last, so that a parent asking with BM_GETCHECK gets the new check. Kinds without an
    // automatic check keep the old one until BM_SETCHECK.
    tellParent(BN_CLICKED);
}

void ButtonControl::focus(bool hasFocus)
{
    // Losing the focus drops the hold without a click; a later key release then finds nothing
    // held.
    if (!hasFocus && isHeld_) {
        isHeld_ = false;
        setPushed(false);
    }
    redraw();
    if (window_.has(BS_NOTIFY))
        tellParent(hasFocus ? BN_SETFOCUS : BN_KILLFOCUS);
}

void ButtonControl::paint()
{
    PAINTSTRUCT paint;
    BeginPaint(window_.handle, &paint);
    if (kind() == BS_OWNERDRAW) {
        paintByParent(paint.hdc);
    } else {
        const SIZE size = window_.clientSize();
        const RECT all { 0, 0, size.cx, size.cy };
        const std::u16string label = withoutMnemonic(window_.text);
        const bool isDefault = kind() == BS_DEFPUSHBUTTON;
        const INT edge = isDefault ? 2 : 1;
        ControlPainter painter(window_.handle);
        painter.fill(
            Region(all), pixelOf(GetSysColor(isPushed_ || isDefault ? COLOR_HIGHLIGHT : COLOR_GRAYTEXT)));
        // The first fill shows only as a frame around this one, two pixels wide for the default
        // button and one for others.
        painter.fill(Region(edge, edge, size.cx - edge, size.cy - edge), pixelOf(GetSysColor(COLOR_BTNFACE)));
        painter.write(font_, label,
            { (size.cx - textWidth(font_, label)) / 2, (size.cy - lineHeight(font_)) / 2 }, all);
    }
    EndPaint(window_.handle, &paint);
}

void ButtonControl::paintByParent(HDC context)
{
    const SIZE size = window_.clientSize();
    const UINT state = (isPushed_ ? ODS_SELECTED : 0) | (window_.has(WS_DISABLED) ? ODS_DISABLED : 0)
        | (GetFocus() == window_.handle ? ODS_FOCUS : 0)
        | (window_.hiddenCues & UISF_HIDEACCEL ? ODS_NOACCEL : 0)
        | (window_.hiddenCues & UISF_HIDEFOCUS ? ODS_NOFOCUSRECT : 0);
    const DRAWITEMSTRUCT item { ODT_BUTTON, static_cast<UINT>(window_.id), 0, ODA_DRAWENTIRE, state,
        window_.handle, context, { 0, 0, size.cx, size.cy }, 0 };
    // The item lives on the stack, which is enough because SendMessageW returns only after the
    // parent has handled it.
    SendMessageW(window_.parent->handle, WM_DRAWITEM, static_cast<WPARAM>(window_.id),
        reinterpret_cast<LPARAM>(&item));
}
