/*
 * Turns the mouse, the keys and typed characters into caret moves, selections and edits. A press
 * fixes the anchor, takes the capture and starts a timer; pull then extends the selection until
 * release. pressKey takes Delete and Insert and leaves the other keys to moveByKey, while
 * characters, including those typed with Control, come through typeCharacter. Taking the focus can
 * run the program's own handlers, so the window is tested again after it.
 */
#include "standins/windows/controls/edit_control.h"

#include "standins/windows/controls/control_painter.h"
#include "standins/windows/input.h"
#include "standins/windows/menu.h"
#include "standins/windows/messages.h"
#include "standins/windows/windowing/clipboard.h"
#include <algorithm>

std::size_t EditControl::placeAt(POINT place) const
{
    const RECT area = textArea();
    // Adds what is scrolled away, in pixels across and in lines down. With 30 pixels scrolled and
    // the area at 2, an x of 12 becomes 40; with three lines of 15 above, a y of 5 at a top of 0
    // becomes 50.
    return lines().placeAt(
        { place.x - area.left + m_firstColumn, place.y - area.top + m_firstLine * lineHeight(m_font) });
}

void EditControl::press(POINT place)
{
    const std::size_t hit = placeAt(place);
    const bool extends = GetKeyState(VK_SHIFT) < 0;
    // The end of the selection where the caret is not. With 4 to 9 selected and the caret at 4 it
    // is 9, and a press with Shift at 12 then selects 9 to 12. It is read before SetFocus, whose
    // handlers may change the selection.
    const std::size_t anchor =
        m_text.selectionStart() == m_text.caret() ? m_text.selectionEnd() : m_text.selectionStart();
    const POINT corner { m_firstColumn, m_firstLine };
    m_pressedWord.reset();
    SetFocus(m_window.handle);
    // A handler may have destroyed the window or moved the focus elsewhere; the press then has no
    // further effect.
    if (m_window.isDestroyed || GetFocus() != m_window.handle)
        return;
    // Whatever had the focus may have asked the user something, and he has let go since.
    m_isSelecting = GetKeyState(VK_LBUTTON) < 0;
    if (m_isSelecting) {
        constexpr UINT kPullPause = 50;
        // The capture brings moves from outside the window, and the timer keeps pulling while the
        // mouse rests there.
        SetCapture(m_window.handle);
        SetTimer(m_window.handle, kPullTimer, kPullPause, nullptr);
    }
    // A handler that selects the text at the focus must not scroll it away from under the mouse.
    scrollTo(corner.x, corner.y);
    m_text.select(extends ? anchor : hit, hit);
    moveCaret(hit, true);
}

void EditControl::pressTwice(POINT place)
{
    press(place);
    // With the button already up, or the press given up, the caret stays as press left it and no
    // word is selected.
    if (!m_isSelecting)
        return;
    // The letter under the cursor counts, not the side of it that is nearer.
    const std::size_t hit = m_text.caret();
    // A click on the right half of the "a" in "ab" puts the caret at 1, whose x lies to the right
    // of the cursor. The letter meant is then the one before, at 0.
    const bool isOnLetterBefore = lines().pointOf(hit).x > place.x - textArea().left + m_firstColumn;
    const std::size_t letter = isOnLetterBefore ? m_text.before(hit) : hit;
    // In a password all is selected, so that the ends of its words do not show.
    m_pressedWord = isPassword() ? EditText::Range { 0, m_text.text().size() } : m_text.wordAt(letter);
    m_text.select(m_pressedWord->start, m_pressedWord->end);
    redraw();
}

void EditControl::pull(POINT place)
{
    if (!m_isSelecting)
        return;
    std::size_t hit = placeAt(place);
    // Back within the word of the double click, exactly that word is selected again.
    if (m_pressedWord && hit >= m_pressedWord->start && hit <= m_pressedWord->end) {
        m_text.select(m_pressedWord->start, m_pressedWord->end);
        return redraw();
    }
    if (m_pressedWord) {
        const bool isBefore = hit < m_pressedWord->start;
        const EditText::Range word = m_text.wordAt(hit);
        // With the word 10 to 15 pressed, a hit in the word 2 to 6 selects from 15 back to 2, and
        // one in 18 to 23 selects from 10 to 23. The anchor changes sides so that the pressed word
        // stays selected.
        hit = isBefore ? word.start : std::max(word.end, hit);
        m_text.select(isBefore ? m_pressedWord->end : m_pressedWord->start, hit);
    }
    // Without a pressed word, a tick at the same place causes no repaint. With one, select has
    // already set the range, but scrolling and redrawing are still to be done.
    if (hit != m_text.caret() || m_pressedWord)
        moveCaret(hit, true);
}

void EditControl::release()
{
    // The capture can change with no selection under way, and the timer is then left alone.
    if (std::exchange(m_isSelecting, false))
        KillTimer(m_window.handle, kPullTimer);
}

void EditControl::showMenu(POINT place)
{
    // Kept apart from the members because the window may be destroyed while the menu is open; what
    // follows the menu uses this handle alone.
    const HWND handle = m_window.handle;
    // The program may select the text now, or take the field away.
    SetFocus(handle);
    if (!IsWindow(handle))
        return;
    const bool canCopy = m_text.hasSelection() && !isPassword();
    // Each command is the message that carries it out, so the choice can be sent as it is. No text
    // means a separator.
    const struct
    {
        const WCHAR* text;
        UINT message;
        bool isPossible;
    } commands[] = {
        { u"&Undo", EM_UNDO, m_text.canUndo() && !isReadOnly() },
        { nullptr, 0, false },
        { u"Cu&t", WM_CUT, canCopy && !isReadOnly() },
        { u"&Copy", WM_COPY, canCopy },
        { u"&Paste", WM_PASTE, !textToPaste().empty() && !isReadOnly() },
        { u"&Delete", WM_CLEAR, m_text.hasSelection() && !isReadOnly() },
        { nullptr, 0, false },
        { u"Select &All", EM_SETSEL, !m_text.text().empty() },
    };
    const HMENU menu = CreatePopupMenu();
    for (const auto& [text, message, isPossible] : commands) {
        // The menu item wants a pointer to writable text, so the label is a copy that lives until
        // the item is inserted.
        std::u16string label = text ? text : u"";
        const MENUITEMINFOW item { .cbSize = sizeof(MENUITEMINFOW),
            .fMask = MIIM_STATE | MIIM_ID | MIIM_TYPE,
            .fType = text ? MFT_STRING : MFT_SEPARATOR,
            .fState = isPossible ? MFS_ENABLED : MFS_DISABLED,
            .wID = message,
            .dwTypeData = label.data() };
        InsertMenuItemW(menu, GetMenuItemCount(menu), TRUE, &item);
    }
    ClientToScreen(handle, &place);
    const BOOL chosen =
        TrackPopupMenuEx(menu, TPM_RETURNCMD | TPM_NONOTIFY, place.x, place.y, handle, nullptr);
    DestroyMenu(menu);
    // Zero means that nothing was chosen. Select All needs 0 and -1, which select takes as
    // everything.
    if (chosen)
        SendMessageW(handle, static_cast<UINT>(chosen), 0, chosen == EM_SETSEL ? -1 : 0);
}

void EditControl::pressKey(INT key)
{
    const bool isControl = GetKeyState(VK_CONTROL) < 0;
    const bool isShift = GetKeyState(VK_SHIFT) < 0;
    const std::size_t caret = m_text.caret();
    switch (key) {
    case VK_DELETE:
        if (isShift && !isControl)
            return cut();
        // Shift and Control together do not cut but erase up to the next word, as Control alone
        // does.
        return eraseSelectionOr(caret, isControl ? wordAfter(caret) : letterAfter(caret));
    case VK_INSERT:
        if (isControl)
            return copy();
        if (isShift)
            return paste();
        return;
    }
    moveByKey(key, isShift);
}

void EditControl::moveByKey(INT key, bool extendsSelection)
{
    const bool isControl = GetKeyState(VK_CONTROL) < 0;
    const std::size_t caret = m_text.caret();
    const std::size_t line = lines().lineAt(caret);
    // Without Shift the caret leaves a selection at the side where it goes.
    const bool leavesSelection = m_text.hasSelection() && !extendsSelection && !isControl;
    // One line has nothing above and below.
    if (!isMultiLine() && (key == VK_UP || key == VK_DOWN))
        key = key == VK_UP ? VK_LEFT : VK_RIGHT;
    else if ((key == VK_LEFT || key == VK_RIGHT) && lines().beginsAtRight(line))
        key = key == VK_LEFT ? VK_RIGHT : VK_LEFT;
    // From here on Left means back in the text and Right means forward, not a side of the screen:
    // the keys have been exchanged for a line that begins at the right. In a single line Up has
    // become Left and Down Right.
    switch (key) {
    case VK_LEFT:
        // With 4 to 9 selected, Left goes to 4 and Right to 9, whichever end the caret is at. With
        // Control the move starts from the caret instead.
        return moveCaret(leavesSelection ? m_text.selectionStart()
                : isControl              ? wordBefore(caret)
                                         : letterBefore(caret),
            extendsSelection);
    case VK_RIGHT:
        return moveCaret(leavesSelection ? m_text.selectionEnd()
                : isControl              ? wordAfter(caret)
                                         : letterAfter(caret),
            extendsSelection);
    case VK_UP:
    case VK_DOWN:
        return moveByLines(key == VK_UP ? -1 : 1, extendsSelection);
    case VK_PRIOR:
    case VK_NEXT:
        if (isMultiLine())
            moveByLines(key == VK_PRIOR ? -linesShown() : linesShown(), extendsSelection);
        return;
    case VK_HOME:
        return moveCaret(isControl ? 0 : lines().startOf(line), extendsSelection);
    case VK_END:
        return moveCaret(isControl ? m_text.text().size() : lines().lastPlaceOf(line), extendsSelection);
    }
}

void EditControl::moveByLines(INT count, bool extendsSelection)
{
    const POINT caret = lines().pointOf(m_text.caret());
    const INT column = m_wantedColumn.value_or(caret.x);
    const INT height = lineHeight(m_font);
    const INT last = static_cast<INT>(lines().count()) - 1;
    const INT line = std::clamp(caret.y / height + count, 0, last);
    moveCaret(lines().placeAt({ column, line * height }), extendsSelection);
    // Has to follow moveCaret, which resets it.
    m_wantedColumn = column;
}

void EditControl::typeCharacter(WCHAR character)
{
    constexpr WCHAR kControlBackspace = 0x7F;
    const std::size_t caret = m_text.caret();
    switch (character) {
    case VK_BACK:
        // Takes a single step of m_text.before, not a whole letter as Delete and the arrow keys
        // do.
        return eraseSelectionOr(m_text.before(caret), caret);
    case kControlBackspace:
        return eraseSelectionOr(wordBefore(caret), caret);
    // Control with a letter arrives as the letter's place in the alphabet: 'A' - '@' is 1.
    case 'A' - '@':
        return select(0, -1);
    case 'C' - '@':
        return copy();
    case 'V' - '@':
        return paste();
    case 'X' - '@':
        return cut();
    case 'Z' - '@':
        return undo();
    case '\r':
    case '\n':
        if (isMultiLine() && !isReadOnly())
            replaceSelection(u"\r\n");
        return;
    }
    // A tab counts as text in a field of several lines only; the remaining control characters are
    // dropped.
    const bool isText = character >= ' ' || (character == '\t' && isMultiLine());
    if (isText && !isReadOnly())
        replaceSelection({ &character, 1 });
}

// Steps at least once and goes on while the place lies inside a letter, so the caret does not stop
// within one. letterAfter does the same forwards.
std::size_t EditControl::letterBefore(std::size_t place) const
{
    do
        place = m_text.before(place);
    while (lines().isInLetter(place));
    return place;
}

std::size_t EditControl::letterAfter(std::size_t place) const
{
    do
        place = m_text.after(place);
    while (lines().isInLetter(place));
    return place;
}

// The caret must not show where the words of a password end.
std::size_t EditControl::wordBefore(std::size_t place) const
{
    return isPassword() ? 0 : m_text.wordBefore(place);
}

std::size_t EditControl::wordAfter(std::size_t place) const
{
    return isPassword() ? m_text.text().size() : m_text.wordAfter(place);
}
