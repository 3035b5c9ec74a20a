/*
 * Sends the messages of a text field to the methods that act on them, and holds those that change
 * text, selection and layout. A change of the text ends in textChanged, one of font, style, size
 * or margins in layoutChanged. Both drop m_lines, which is made again when next asked for. The
 * parent is told last, since its handler may act on the field again.
 */
#include "standins/windows/controls/edit_control.h"

#include "standins/windows/input.h"
#include "standins/windows/messages.h"
#include "standins/windows/windowing/clipboard.h"
#include <algorithm>

LRESULT EditControl::handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    // Messages within these numbers that have no case in handleEditMessage are answered with 0.
    if (message >= EM_GETSEL && message <= EM_GETMARGINS)
        return handleEditMessage(message, wParam, lParam);
    const POINT place { GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam) };
    switch (message) {
    case WM_SETTEXT:
        m_text.set(lParam ? reinterpret_cast<const WCHAR*>(lParam) : u"");
        // The old scroll position belongs to the old text and is reset before textChanged scrolls
        // to the caret.
        m_firstColumn = m_firstLine = 0;
        textChanged();
        return TRUE;
    case WM_SETFONT:
        // The new font has to be stored before the lines are made again.
        passOn(message, wParam, lParam);
        layoutChanged();
        return 0;
    case WM_STYLECHANGED:
        layoutChanged();
        return 0;
    case WM_SIZE:
        // A rectangle from EM_SETRECT lasts until the next change of size; the text then fills the
        // client area again.
        m_givenArea = {};
        layoutChanged();
        return 0;
    case WM_SETFOCUS:
        redraw();
        tellParent(EN_SETFOCUS);
        return 0;
    case WM_KILLFOCUS:
        redraw();
        tellParent(EN_KILLFOCUS);
        return 0;
    case WM_ENABLE:
        redraw();
        return 0;
    case WM_LBUTTONDOWN:
        press(place);
        return 0;
    case WM_LBUTTONDBLCLK:
        pressTwice(place);
        return 0;
    case WM_MOUSEMOVE:
        pull(place);
        return 0;
    case WM_LBUTTONUP:
        // Losing the capture brings WM_CAPTURECHANGED, and release ends the selecting there. That
        // way it ends alike when another window takes the capture.
        if (m_isSelecting)
            ReleaseCapture();
        return 0;
    case WM_RBUTTONUP:
        showMenu(place);
        return 0;
    case WM_CAPTURECHANGED:
        release();
        return 0;
    case WM_TIMER:
        // A mouse at rest outside sends no moves, so the timer repeats the pull at the cursor's
        // present place.
        if (wParam == kPullTimer) {
            POINT cursor;
            GetCursorPos(&cursor);
            ScreenToClient(m_window.handle, &cursor);
            pull(cursor);
        }
        return 0;
    case WM_MOUSEWHEEL:
        // The turn is in the high word of wParam and has a sign, which GET_Y_LPARAM keeps. A turn
        // that is not used here goes on to the default handling.
        if (turnWheel(GET_Y_LPARAM(static_cast<LPARAM>(wParam))))
            return 0;
        break;
    case WM_VSCROLL:
        scrollByCode(LOWORD(wParam), HIWORD(wParam));
        return 0;
    case WM_KEYDOWN:
        pressKey(static_cast<INT>(wParam));
        return 0;
    case WM_CHAR:
        typeCharacter(static_cast<WCHAR>(wParam));
        return 0;
    case WM_CUT:
        cut();
        return 0;
    case WM_COPY:
        copy();
        return 0;
    case WM_PASTE:
        paste();
        return 0;
    case WM_CLEAR:
        // The empty range means that without a selection nothing is erased.
        eraseSelectionOr(0, 0);
        return 0;
    case WM_UNDO:
        undo();
        return TRUE;
    case WM_ERASEBKGND:
        return TRUE;
    }
    return passOn(message, wParam, lParam);
}

LRESULT EditControl::handleEditMessage(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case EM_GETSEL:
        return readSelection(reinterpret_cast<DWORD*>(wParam), reinterpret_cast<DWORD*>(lParam));
    case EM_SETSEL:
        select(static_cast<LPARAM>(wParam), lParam);
        return 0;
    case EM_GETRECT:
        *reinterpret_cast<RECT*>(lParam) = textArea();
        return 0;
    case EM_SETRECT:
        // One line always fills the client area.
        if (isMultiLine())
            m_givenArea = lParam ? *reinterpret_cast<const RECT*>(lParam) : RECT {};
        layoutChanged();
        return 0;
    case EM_GETLINECOUNT:
        return static_cast<LRESULT>(lines().count());
    case EM_REPLACESEL:
        replaceSelection(reinterpret_cast<const WCHAR*>(lParam));
        return 0;
    case EM_CANUNDO:
        return m_text.canUndo();
    case EM_UNDO:
        undo();
        return TRUE;
    case EM_SETREADONLY:
        m_window.style = wParam ? m_window.style | ES_READONLY : m_window.style & ~ES_READONLY;
        redraw();
        return TRUE;
    case EM_SETMARGINS:
        if (wParam & EC_LEFTMARGIN)
            m_leftMargin = LOWORD(lParam);
        if (wParam & EC_RIGHTMARGIN)
            m_rightMargin = HIWORD(lParam);
        layoutChanged();
        return 0;
    case EM_GETMARGINS:
        return MAKELPARAM(m_leftMargin, m_rightMargin);
    case EM_GETPASSWORDCHAR:
        return isPassword() ? kBullet : 0;
    }
    return 0;
}

// Does not ask whether the field is read-only, so EM_REPLACESEL can write to such a field. Typing
// and pasting test for it beforehand.
void EditControl::replaceSelection(std::u16string_view text)
{
    m_text.replaceSelection(text);
    textChanged();
}

// A selection takes the place of the given range. If there is none and both ends are equal, as for
// Backspace at the start, nothing happens and the parent hears of no change.
void EditControl::eraseSelectionOr(std::size_t from, std::size_t to)
{
    if (m_text.hasSelection()) {
        from = m_text.selectionStart();
        to = m_text.selectionEnd();
    }
    if (from == to || isReadOnly())
        return;
    m_text.erase(from, to);
    textChanged();
}

void EditControl::undo()
{
    if (!m_text.canUndo() || isReadOnly())
        return;
    m_text.undo();
    textChanged();
}

void EditControl::cut()
{
    if (isPassword() || !m_text.hasSelection())
        return;
    copy();
    eraseSelectionOr(0, 0);
}

// A password is never copied to the clipboard.
void EditControl::copy() const
{
    if (m_text.hasSelection() && !isPassword())
        copyText(m_text.selected());
}

void EditControl::paste()
{
    if (isReadOnly())
        return;
    std::u16string text = textToPaste();
    // Without this, pasting nothing would erase the selection.
    if (text.empty())
        return;
    // One line takes no more than that.
    if (!isMultiLine())
        text.resize(std::min(text.find_first_of(u"\r\n"), text.size()));
    replaceSelection(text);
}

LRESULT EditControl::readSelection(DWORD* start, DWORD* end) const
{
    if (start)
        *start = static_cast<DWORD>(m_text.selectionStart());
    if (end)
        *end = static_cast<DWORD>(m_text.selectionEnd());
    // The start is in the low 16 bits and the end in the high ones: 5 to 9 gives 0x00090005.
    // Places above 65535 do not fit, and only the pointers give them whole.
    return MAKELPARAM(static_cast<INT>(m_text.selectionStart()), static_cast<INT>(m_text.selectionEnd()));
}

// 0 and -1 is everything, -1 at the start is nothing.
void EditControl::select(LPARAM start, LPARAM end)
{
    if (static_cast<INT>(start) < 0)
        start = end = static_cast<LPARAM>(m_text.caret());
    const bool isEverything = !static_cast<INT>(start) && static_cast<INT>(end) < 0;
    // In a text of 10 units, 3 and -1 select from 3 to 10. A start of -1 has made both ends the
    // caret above, so the end is not negative then.
    const std::size_t to = static_cast<INT>(end) < 0 ? m_text.text().size() : static_cast<DWORD>(end);
    m_text.select(static_cast<DWORD>(start), to);
    m_wantedColumn.reset();
    // Selecting everything does not scroll.
    if (!isEverything)
        scrollToCaret();
    redraw();
}

// Forgets the wanted column, so moveByLines has to set it again after calling this.
void EditControl::moveCaret(std::size_t place, bool extendsSelection)
{
    m_text.moveTo(place, extendsSelection);
    m_wantedColumn.reset();
    scrollToCaret();
    redraw();
}

void EditControl::textChanged()
{
    m_wantedColumn.reset();
    m_lines.reset();
    scrollToCaret();
    redraw();
    // Comes last, when text, lines and scroll position agree, as the parent may read or change the
    // text at once.
    tellParent(EN_CHANGE);
}

void EditControl::layoutChanged()
{
    m_lines.reset();
    // Asks for the same position again under the new layout. The text is unchanged, so the parent
    // is not told.
    scrollTo(m_firstColumn, m_firstLine);
    redraw();
}
