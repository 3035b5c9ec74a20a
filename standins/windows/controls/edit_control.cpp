#include "standins/windows/controls/edit_control.h"

#include "standins/windows/controls/control_painter.h"
#include "standins/windows/input.h"
#include "standins/windows/menu.h"
#include "standins/windows/messages.h"
#include "standins/windows/monitor.h"
#include "standins/windows/painting.h"
#include "standins/windows/scroll.h"
#include "standins/windows/windowing/clipboard.h"
#include <algorithm>

namespace {

constexpr WCHAR kBullet = u'\u2022';
// While the mouse is held outside, the text goes on scrolling.
constexpr UINT_PTR kPullTimer = 1;
constexpr UINT kPullPause = 50;

}

LRESULT EditControl::handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    if (message >= EM_GETSEL && message <= EM_GETMARGINS)
        return handleEditMessage(message, wParam, lParam);
    const POINT place { GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam) };
    switch (message) {
    case WM_SETTEXT:
        m_text.set(lParam ? reinterpret_cast<const WCHAR*>(lParam) : u"");
        m_firstColumn = m_firstLine = 0;
        textChanged();
        return TRUE;
    case WM_SETFONT:
        passOn(message, wParam, lParam);
        layoutChanged();
        return 0;
    case WM_SIZE:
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
        if (wParam == kPullTimer) {
            POINT cursor;
            GetCursorPos(&cursor);
            ScreenToClient(m_window.handle, &cursor);
            pull(cursor);
        }
        return 0;
    case WM_MOUSEWHEEL:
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

std::size_t EditControl::placeAt(POINT place) const
{
    const RECT area = textArea();
    return lines().placeAt(
        { place.x - area.left + m_firstColumn, place.y - area.top + m_firstLine * lineHeight(m_font) });
}

void EditControl::press(POINT place)
{
    const std::size_t hit = placeAt(place);
    const bool extends = GetKeyState(VK_SHIFT) < 0;
    const std::size_t anchor =
        m_text.selectionStart() == m_text.caret() ? m_text.selectionEnd() : m_text.selectionStart();
    const POINT corner { m_firstColumn, m_firstLine };
    SetCapture(m_window.handle);
    m_isSelecting = true;
    m_pressedWord.reset();
    SetFocus(m_window.handle);
    if (m_window.isDestroyed || !m_isSelecting)
        return;
    SetTimer(m_window.handle, kPullTimer, kPullPause, nullptr);
    // Whoever selects the text when it gets the focus does not move it away from under the mouse.
    scrollTo(corner.x, corner.y);
    m_text.select(extends ? anchor : hit, hit);
    moveCaret(hit, true);
}

void EditControl::pressTwice(POINT place)
{
    press(place);
    if (!m_isSelecting)
        return;
    // The letter under the cursor counts, not the side of it that is nearer.
    const std::size_t hit = m_text.caret();
    const bool isOnLetterBefore = lines().pointOf(hit).x > place.x - textArea().left + m_firstColumn;
    const std::size_t letter = isOnLetterBefore ? m_text.before(hit) : hit;
    m_pressedWord = isPassword() ? EditText::Range { 0, m_text.text().size() } : m_text.wordAt(letter);
    m_text.select(m_pressedWord->start, m_pressedWord->end);
    redraw();
}

void EditControl::pull(POINT place)
{
    if (!m_isSelecting)
        return;
    std::size_t hit = placeAt(place);
    if (m_pressedWord && hit >= m_pressedWord->start && hit <= m_pressedWord->end) {
        m_text.select(m_pressedWord->start, m_pressedWord->end);
        return redraw();
    }
    if (m_pressedWord) {
        const bool isBefore = hit < m_pressedWord->start;
        const EditText::Range word = m_text.wordAt(hit);
        hit = isBefore ? word.start : std::max(word.end, hit);
        m_text.select(isBefore ? m_pressedWord->end : m_pressedWord->start, hit);
    }
    if (hit != m_text.caret() || m_pressedWord)
        moveCaret(hit, true);
}

void EditControl::release()
{
    if (std::exchange(m_isSelecting, false))
        KillTimer(m_window.handle, kPullTimer);
}

void EditControl::showMenu(POINT place)
{
    const bool canCopy = m_text.hasSelection() && !isPassword();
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
        { u"&Paste", WM_PASTE, !clipboardText().empty() && !isReadOnly() },
        { u"&Delete", WM_CLEAR, m_text.hasSelection() && !isReadOnly() },
        { nullptr, 0, false },
        { u"Select &All", EM_SETSEL, !m_text.text().empty() },
    };
    const HWND handle = m_window.handle;
    SetFocus(handle);
    const HMENU menu = CreatePopupMenu();
    for (const auto& [text, message, isPossible] : commands) {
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
        return eraseSelectionOr(caret, isControl ? wordAfter(caret) : m_text.after(caret));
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
    switch (key) {
    case VK_LEFT:
        return moveCaret(leavesSelection ? m_text.selectionStart()
                : isControl              ? wordBefore(caret)
                                         : m_text.before(caret),
            extendsSelection);
    case VK_RIGHT:
        return moveCaret(leavesSelection ? m_text.selectionEnd()
                : isControl              ? wordAfter(caret)
                                         : m_text.after(caret),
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
    m_wantedColumn = column;
}

void EditControl::typeCharacter(WCHAR character)
{
    constexpr WCHAR kControlBackspace = 0x7F;
    const std::size_t caret = m_text.caret();
    switch (character) {
    case VK_BACK:
        return eraseSelectionOr(m_text.before(caret), caret);
    case kControlBackspace:
        return eraseSelectionOr(wordBefore(caret), caret);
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
    const bool isText = character >= ' ' || (character == '\t' && isMultiLine());
    if (isText && !isReadOnly())
        replaceSelection({ &character, 1 });
}

// Nobody learns from the caret where the words of a password end.
std::size_t EditControl::wordBefore(std::size_t place) const
{
    return isPassword() ? 0 : m_text.wordBefore(place);
}

std::size_t EditControl::wordAfter(std::size_t place) const
{
    return isPassword() ? m_text.text().size() : m_text.wordAfter(place);
}

void EditControl::replaceSelection(std::u16string_view text)
{
    m_text.replaceSelection(text);
    textChanged();
}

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

// Nobody reads a password from the clipboard.
void EditControl::copy() const
{
    if (m_text.hasSelection() && !isPassword())
        clipboardText() = m_text.selected();
}

void EditControl::paste()
{
    if (isReadOnly() || clipboardText().empty())
        return;
    std::u16string text = clipboardText();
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
    return MAKELPARAM(static_cast<INT>(m_text.selectionStart()), static_cast<INT>(m_text.selectionEnd()));
}

// 0 and -1 is everything, -1 at the start is nothing.
void EditControl::select(LPARAM start, LPARAM end)
{
    if (static_cast<INT>(start) < 0)
        start = end = static_cast<LPARAM>(m_text.caret());
    const bool isEverything = !static_cast<INT>(start) && static_cast<INT>(end) < 0;
    const std::size_t to = static_cast<INT>(end) < 0 ? m_text.text().size() : static_cast<DWORD>(end);
    m_text.select(static_cast<DWORD>(start), to);
    m_wantedColumn.reset();
    // Whoever selects everything goes on seeing what was seen.
    if (!isEverything)
        scrollToCaret();
    redraw();
}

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
    tellParent(EN_CHANGE);
}

void EditControl::layoutChanged()
{
    m_lines.reset();
    scrollTo(m_firstColumn, m_firstLine);
    redraw();
}

RECT EditControl::textArea() const
{
    const SIZE size = m_window.clientSize();
    const RECT all { 0, 0, size.cx, size.cy };
    // Text beyond the client area could not be read.
    RECT area = isEmpty(m_givenArea) ? all : intersection(m_givenArea, all);
    area.left += m_leftMargin;
    area.right = std::max(area.right - m_rightMargin, area.left);
    return area;
}

const EditLines& EditControl::lines() const
{
    if (m_lines)
        return *m_lines;
    const RECT area = textArea();
    const INT width = area.right - area.left;
    const std::u16string& text = m_text.text();
    m_lines.emplace(
        isPassword() ? std::u16string(text.size(), kBullet) : text, m_font, wrapsLines() ? width : 0);
    m_lines->align(m_window.has(ES_CENTER) ? EditLines::Alignment::Centre
            : m_window.has(ES_RIGHT)       ? EditLines::Alignment::Right
                                           : EditLines::Alignment::Left,
        width);
    return *m_lines;
}

INT EditControl::linesShown() const
{
    const RECT area = textArea();
    return std::max((area.bottom - area.top) / lineHeight(m_font), 1);
}

void EditControl::scrollToCaret()
{
    const RECT area = textArea();
    const POINT caret = lines().pointOf(m_text.caret());
    const INT line = static_cast<INT>(lines().lineAt(m_text.caret()));
    const INT lastColumn = std::max(area.right - area.left - 1, 0);
    scrollTo(std::max(std::min(m_firstColumn, caret.x), caret.x - lastColumn),
        std::max(std::min(m_firstLine, line), line - linesShown() + 1));
}

// No further than there is text, and one pixel for the caret behind it.
void EditControl::scrollTo(INT column, INT line)
{
    const RECT area = textArea();
    const INT count = static_cast<INT>(lines().count());
    const INT shown = linesShown();
    const INT lastColumn = wrapsLines() ? 0 : lines().width() + 1 - (area.right - area.left);
    m_firstColumn = std::max(std::min(column, lastColumn), 0);
    m_firstLine = std::max(std::min(line, count - shown), 0);
    if (!m_window.has(WS_VSCROLL))
        return;
    const ScrollRange& old = m_window.scrollRanges[SB_VERT];
    if (old.high == count - 1 && old.page == static_cast<UINT>(std::min(shown, count))
        && old.position == m_firstLine)
        return;
    const SCROLLINFO info { sizeof(SCROLLINFO), SIF_RANGE | SIF_PAGE | SIF_POS, 0, count - 1,
        static_cast<UINT>(shown), m_firstLine, 0 };
    SetScrollInfo(m_window.handle, SB_VERT, &info, TRUE);
}

void EditControl::scrollByCode(WORD code, INT position)
{
    const INT page = std::max(linesShown() - 1, 1);
    const INT count = static_cast<INT>(lines().count());
    const INT line = code == SB_LINEUP                      ? m_firstLine - 1
        : code == SB_LINEDOWN                               ? m_firstLine + 1
        : code == SB_PAGEUP                                 ? m_firstLine - page
        : code == SB_PAGEDOWN                               ? m_firstLine + page
        : code == SB_THUMBTRACK || code == SB_THUMBPOSITION ? position
        : code == SB_TOP                                    ? 0
        : code == SB_BOTTOM                                 ? count
                                                            : m_firstLine;
    if (!isMultiLine() || line == m_firstLine)
        return;
    scrollTo(m_firstColumn, line);
    redraw();
}

// A field that shows everything leaves the wheel to those around it.
bool EditControl::turnWheel(INT delta)
{
    if (!isMultiLine() || static_cast<INT>(lines().count()) <= linesShown())
        return false;
    UINT perNotch = 0;
    SystemParametersInfoW(SPI_GETWHEELSCROLLLINES, 0, &perNotch, 0);
    const INT notch =
        perNotch == WHEEL_PAGESCROLL ? linesShown() : static_cast<INT>(std::min(perNotch, 100u));
    m_wheelRest += delta * notch;
    scrollTo(m_firstColumn, m_firstLine - m_wheelRest / WHEEL_DELTA);
    m_wheelRest %= WHEEL_DELTA;
    redraw();
    return true;
}

void EditControl::paint()
{
    PAINTSTRUCT paint;
    BeginPaint(m_window.handle, &paint);
    const bool isFixed = m_window.has(WS_DISABLED) || isReadOnly();
    const Colors colors = askColors(
        isFixed ? WM_CTLCOLORSTATIC : WM_CTLCOLOREDIT, paint.hdc, isFixed ? COLOR_BTNFACE : COLOR_WINDOW);
    const SIZE size = m_window.clientSize();
    const RECT area = textArea();
    const INT height = lineHeight(m_font);
    const bool hasFocus = GetFocus() == m_window.handle;

    ControlPainter painter(m_window.handle);
    painter.fill(RECT { 0, 0, size.cx, size.cy }, colors.ground);
    // Under the text, which can be found where nothing lies over it.
    if (hasFocus) {
        const POINT caret = lines().pointOf(m_text.caret());
        // The blanks at the end of a full line go past its end.
        const INT x = std::min(area.left - m_firstColumn + caret.x, area.right - 1);
        const INT y = area.top - m_firstLine * height + caret.y;
        painter.fill(Region(x, y, x + 1, y + height) & Region(area), pixelOf(colors.text));
    }
    // A line that has no room is not begun.
    const std::size_t last = std::min<std::size_t>(m_firstLine + linesShown(), lines().count());
    for (std::size_t i = m_firstLine; i < last; ++i) {
        const INT top = area.top + (static_cast<INT>(i) - m_firstLine) * height;
        const POINT place { area.left - m_firstColumn, top };
        painter.setTextColor(colors.text);
        writeLine(painter, i, place, area);
        const std::size_t start = std::max(m_text.selectionStart(), lines().startOf(i));
        const std::size_t end = std::min(m_text.selectionEnd(), lines().endOf(i));
        if (!hasFocus || start >= end)
            continue;
        const RECT selected = intersection(
            { place.x + lines().columnOf(i, start), top, place.x + lines().columnOf(i, end), top + height },
            area);
        painter.fill(Region(selected), pixelOf(GetSysColor(COLOR_HIGHLIGHT)));
        painter.setTextColor(GetSysColor(COLOR_HIGHLIGHTTEXT));
        writeLine(painter, i, place, selected);
    }
    EndPaint(m_window.handle, &paint);
}

// What a TAB leaves free is not written.
void EditControl::writeLine(ControlPainter& painter, std::size_t index, POINT place, const RECT& clip) const
{
    const std::u16string_view line = lines().line(index);
    for (std::size_t start = 0; start < line.size();) {
        const std::size_t end = std::min(line.find(u'\t', start), line.size());
        const INT x = place.x + lines().columnOf(index, lines().startOf(index) + start);
        if (end > start)
            painter.write(m_font, line.substr(start, end - start), { x, place.y }, clip);
        start = end + 1;
    }
}
