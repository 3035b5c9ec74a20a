/*
 * Runs push buttons, check boxes, radio buttons and owner-drawn buttons. A press by mouse or space
 * bar sets m_isHeld, and m_isPushed says whether the button looks pressed; release makes a click
 * only if both are still set. The click changes the check where the kind does so by itself, and
 * then tells the parent. Painting is done here, or by the parent through WM_DRAWITEM for
 * owner-drawn buttons.
 */
#include "standins/windows/controls/button_control.h"

#include "standins/windows/controls/control_painter.h"
#include "standins/windows/controls/menu_table.h"
#include "standins/windows/input.h"
#include "standins/windows/monitor.h"
#include "standins/windows/painting.h"
#include "standins/windows/windowing/keyboard.h"

LRESULT ButtonControl::handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    const SIZE size = m_window.clientSize();
    const POINT place { GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam) };
    switch (message) {
    case WM_LBUTTONDBLCLK:
        // Buttons that are quick to press are pressed twice; other buttons report a double-click.
        if (m_window.has(BS_NOTIFY) || kind() == BS_OWNERDRAW || kind() == BS_RADIOBUTTON) {
            tellParent(BN_DOUBLECLICKED);
            return 0;
        }
        [[fallthrough]];
    case WM_LBUTTONDOWN:
        press();
        return 0;
    case WM_MOUSEMOVE:
        // Dragging off the button lets it up, and dragging back pushes it again. A button held by
        // the space bar has no capture, so the mouse does not affect it.
        if (m_isHeld && GetCapture() == m_window.handle)
            setPushed(contains(RECT { 0, 0, size.cx, size.cy }, place));
        return 0;
    case WM_LBUTTONUP:
        release();
        return 0;
    case WM_CAPTURECHANGED:
    case WM_CANCELMODE:
        // Whoever takes the capture away ends the press without a click.
        m_isHeld = false;
        setPushed(false);
        break;
    case WM_KEYDOWN:
        // One that was pressed elsewhere would click when it is released.
        if (wParam == VK_SPACE && !m_isHeld && !(lParam & kWasDown)) {
            m_isHeld = true;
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
        // This only marks the window for painting, so the default procedure can still store the
        // new text or state before it is drawn.
        redraw();
        break;
    case WM_ERASEBKGND:
        return TRUE;
    case WM_PRINTCLIENT:
        if (kind() == BS_OWNERDRAW)
            paintByParent(reinterpret_cast<HDC>(wParam));
        return 0;
    case BM_GETCHECK:
        return static_cast<LRESULT>(m_check);
    case BM_SETCHECK:
        m_check = wParam;
        redraw();
        return 0;
    case BM_GETSTATE:
        return static_cast<LRESULT>(
            (m_check & 3) | (m_isPushed ? BST_PUSHED : 0) | (GetFocus() == m_window.handle ? BST_FOCUS : 0));
    case BM_SETSTATE:
        // Only the look changes; since m_isHeld is not set, no click can follow from this.
        setPushed(wParam);
        return 0;
    case BM_SETSTYLE:
        // The low word holds the button's own styles and is replaced, the high word stays:
        // 0x50010003 with 0xB becomes 0x5001000B.
        m_window.style = (m_window.style & 0xFFFF0000) | LOWORD(wParam);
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
    if (std::exchange(m_isPushed, isPushed) != isPushed)
        redraw();
}

void ButtonControl::press()
{
    SetFocus(m_window.handle);
    // Taking the focus may have led to anything, and the user may have let go.
    if (m_window.isDestroyed || GetFocus() != m_window.handle || GetKeyState(VK_LBUTTON) >= 0)
        return;
    m_isHeld = true;
    SetCapture(m_window.handle);
    setPushed(true);
}

void ButtonControl::release()
{
    // A release without a press that began here does nothing.
    if (!std::exchange(m_isHeld, false))
        return;
    // This is noted first, because setPushed clears the flag. Giving up the capture can also bring
    // WM_CAPTURECHANGED back to this window, which by then finds nothing held.
    const bool isClick = m_isPushed;
    setPushed(false);
    if (GetCapture() == m_window.handle)
        ReleaseCapture();
    if (isClick)
        click();
}

void ButtonControl::click()
{
    // A check of 2 is cleared here too, since only an unchecked box becomes checked.
    if (kind() == BS_AUTOCHECKBOX)
        m_check = m_check == BST_UNCHECKED ? BST_CHECKED : BST_UNCHECKED;
    // The check goes from 0 to 1 to 2 and back to 0.
    if (kind() == BS_AUTO3STATE)
        m_check = (m_check + 1) % 3;
    if (kind() == BS_AUTORADIOBUTTON)
        m_check = BST_CHECKED;
    redraw();
    // The parent is told last, so BM_GETCHECK already gives it the new value. Kinds without
    // automatic checking leave the change to the parent.
    tellParent(BN_CLICKED);
}

void ButtonControl::focus(bool hasFocus)
{
    // Losing the focus in the middle of a press drops it without a click.
    if (!hasFocus && m_isHeld) {
        m_isHeld = false;
        setPushed(false);
        // Or the next click would arrive here, wherever it is.
        if (GetCapture() == m_window.handle)
            ReleaseCapture();
    }
    redraw();
    if (m_window.has(BS_NOTIFY))
        tellParent(hasFocus ? BN_SETFOCUS : BN_KILLFOCUS);
}

void ButtonControl::paint()
{
    PAINTSTRUCT paint;
    BeginPaint(m_window.handle, &paint);
    if (kind() == BS_OWNERDRAW) {
        paintByParent(paint.hdc);
    } else {
        const SIZE size = m_window.clientSize();
        const RECT all { 0, 0, size.cx, size.cy };
        const std::u16string label = withoutMnemonic(m_window.text);
        const bool isDefault = kind() == BS_DEFPUSHBUTTON;
        // The border is what remains of the first fill around the second, which is smaller by this
        // width on each side.
        const INT edge = isDefault ? 2 : 1;
        ControlPainter painter(m_window.handle);
        painter.fill(
            Region(all), pixelOf(GetSysColor(m_isPushed || isDefault ? COLOR_HIGHLIGHT : COLOR_GRAYTEXT)));
        painter.fill(Region(edge, edge, size.cx - edge, size.cy - edge), pixelOf(GetSysColor(COLOR_BTNFACE)));
        // The label is centred: one that is 40 wide in a button of 100 starts at 30.
        painter.write(m_font, label,
            { (size.cx - textWidth(m_font, label)) / 2, (size.cy - lineHeight(m_font)) / 2 }, all);
    }
    EndPaint(m_window.handle, &paint);
}

void ButtonControl::paintByParent(HDC context)
{
    const SIZE size = m_window.clientSize();
    // The parent draws from these flags alone, so they carry the pressed, disabled and focused
    // states as well as the cues that the window hides.
    const UINT state = (m_isPushed ? ODS_SELECTED : 0) | (m_window.has(WS_DISABLED) ? ODS_DISABLED : 0)
        | (GetFocus() == m_window.handle ? ODS_FOCUS : 0)
        | (m_window.hiddenCues & UISF_HIDEACCEL ? ODS_NOACCEL : 0)
        | (m_window.hiddenCues & UISF_HIDEFOCUS ? ODS_NOFOCUSRECT : 0);
    // The area is the whole client area, whether the context comes from paint or from
    // WM_PRINTCLIENT.
    const DRAWITEMSTRUCT item { ODT_BUTTON, static_cast<UINT>(m_window.id), 0, ODA_DRAWENTIRE, state,
        m_window.handle, context, { 0, 0, size.cx, size.cy }, 0 };
    SendMessageW(m_window.parent->handle, WM_DRAWITEM, static_cast<WPARAM>(m_window.id),
        reinterpret_cast<LPARAM>(&item));
}
