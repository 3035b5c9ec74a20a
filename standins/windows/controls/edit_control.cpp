#include "standins/windows/controls/edit_control.h"

#include "standins/windows/controls/control_painter.h"
#include "standins/windows/input.h"
#include "standins/windows/monitor.h"
#include "standins/windows/painting.h"
#include "standins/windows/windowing/clipboard.h"
#include <algorithm>

namespace {

constexpr WCHAR kBullet = u'\u2022';

}

LRESULT EditControl::handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    if (message >= EM_GETSEL && message <= EM_GETMARGINS)
        return handleEditMessage(message, wParam, lParam);
    switch (message) {
    case WM_SETTEXT:
        m_text.set(lParam ? reinterpret_cast<const WCHAR*>(lParam) : u"");
        m_scrolled = {};
        textChanged();
        return TRUE;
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
    case WM_LBUTTONDBLCLK:
    case WM_MOUSEMOVE:
    case WM_LBUTTONUP:
        return handleMouse(message, { GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam) });
    case WM_CAPTURECHANGED:
        m_isSelecting = false;
        return 0;
    case WM_KEYDOWN:
        pressKey(static_cast<INT>(wParam));
        return 0;
    case WM_CHAR:
        typeCharacter(static_cast<WCHAR>(wParam));
        return 0;
    case WM_CUT:
        copy();
        if (!m_window.has(ES_PASSWORD))
            erase(m_text.selectionStart(), m_text.selectionEnd());
        return 0;
    case WM_COPY:
        copy();
        return 0;
    case WM_PASTE:
        paste();
        return 0;
    case WM_CLEAR:
        erase(m_text.selectionStart(), m_text.selectionEnd());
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
        redraw();
        return 0;
    case EM_GETLINECOUNT:
        return static_cast<LRESULT>(linesOf(shownText()).count());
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
        redraw();
        return 0;
    case EM_GETMARGINS:
        return MAKELPARAM(m_leftMargin, m_rightMargin);
    }
    return 0;
}

LRESULT EditControl::handleMouse(UINT message, POINT place)
{
    const RECT area = textArea();
    const std::u16string shown = shownText();
    const std::size_t hit =
        linesOf(shown).placeAt({ place.x - area.left + m_scrolled.x, place.y - area.top + m_scrolled.y });
    switch (message) {
    case WM_LBUTTONDOWN:
        SetCapture(m_window.handle);
        m_isSelecting = true;
        SetFocus(m_window.handle);
        moveCaret(hit, GetKeyState(VK_SHIFT) < 0);
        break;
    case WM_LBUTTONDBLCLK: {
        const std::size_t start = m_text.wordBefore(m_text.after(hit));
        m_text.select(start, m_text.wordAfter(start));
        redraw();
        break;
    }
    case WM_MOUSEMOVE:
        if (m_isSelecting)
            moveCaret(hit, true);
        break;
    case WM_LBUTTONUP:
        if (std::exchange(m_isSelecting, false))
            ReleaseCapture();
        break;
    }
    return 0;
}

void EditControl::pressKey(INT key)
{
    const bool isByWord = GetKeyState(VK_CONTROL) < 0;
    const bool extends = GetKeyState(VK_SHIFT) < 0;
    const std::size_t caret = m_text.caret();
    const std::u16string shown = shownText();
    const EditLines lines = linesOf(shown);
    const std::size_t line = lines.lineAt(caret);
    const POINT point = lines.pointOf(caret);
    const INT height = lineHeight(m_font);
    switch (key) {
    case VK_LEFT:
        return moveCaret(isByWord ? m_text.wordBefore(caret) : m_text.before(caret), extends);
    case VK_RIGHT:
        return moveCaret(isByWord ? m_text.wordAfter(caret) : m_text.after(caret), extends);
    case VK_UP:
        return moveCaret(lines.placeAt({ point.x, std::max(point.y - height, 0) }), extends);
    case VK_DOWN:
        return moveCaret(lines.placeAt({ point.x, point.y + height }), extends);
    case VK_HOME:
        return moveCaret(isByWord ? 0 : lines.startOf(line), extends);
    case VK_END:
        return moveCaret(isByWord ? m_text.text().size() : lines.endOf(line), extends);
    case VK_DELETE:
        if (m_text.hasSelection())
            return erase(m_text.selectionStart(), m_text.selectionEnd());
        return erase(caret, m_text.after(caret));
    }
}

void EditControl::typeCharacter(WCHAR character)
{
    switch (character) {
    case VK_BACK:
        if (m_text.hasSelection())
            return erase(m_text.selectionStart(), m_text.selectionEnd());
        return erase(m_text.before(m_text.caret()), m_text.caret());
    case 'C' - '@':
        return copy();
    case 'V' - '@':
        return paste();
    case 'X' - '@':
        SendMessageW(m_window.handle, WM_CUT, 0, 0);
        return;
    case 'Z' - '@':
        return undo();
    case '\r':
    case '\n':
        if (isMultiLine() && !isReadOnly())
            replaceSelection(u"\r\n");
        return;
    }
    const bool isText = (character >= ' ' && character != 0x7F) || (character == '\t' && isMultiLine());
    if (isText && !isReadOnly())
        replaceSelection({ &character, 1 });
}

void EditControl::replaceSelection(std::u16string_view text)
{
    m_text.replaceSelection(text);
    textChanged();
}

void EditControl::erase(std::size_t from, std::size_t to)
{
    if (from == to || isReadOnly())
        return;
    m_text.select(from, to);
    replaceSelection({});
}

void EditControl::undo()
{
    if (!m_text.canUndo() || isReadOnly())
        return;
    m_text.undo();
    textChanged();
}

// Nobody reads a password from the clipboard.
void EditControl::copy() const
{
    if (m_text.hasSelection() && !m_window.has(ES_PASSWORD))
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
    const std::size_t to = static_cast<INT>(end) < 0 ? m_text.text().size() : static_cast<DWORD>(end);
    m_text.select(static_cast<DWORD>(start), to);
    scrollToCaret();
    redraw();
}

void EditControl::moveCaret(std::size_t place, bool extendsSelection)
{
    m_text.moveTo(place, extendsSelection);
    scrollToCaret();
    redraw();
}

void EditControl::textChanged()
{
    scrollToCaret();
    redraw();
    tellParent(EN_CHANGE);
}

RECT EditControl::textArea() const
{
    const SIZE size = m_window.clientSize();
    RECT area = isEmpty(m_givenArea) ? RECT { 0, 0, size.cx, size.cy } : m_givenArea;
    area.left += m_leftMargin;
    area.right = std::max(area.right - m_rightMargin, area.left);
    return area;
}

std::u16string EditControl::shownText() const
{
    return m_window.has(ES_PASSWORD) ? std::u16string(m_text.text().size(), kBullet) : m_text.text();
}

EditLines EditControl::linesOf(std::u16string_view shown) const
{
    const RECT area = textArea();
    const INT width = area.right - area.left;
    EditLines lines(shown, m_font, isMultiLine() && !m_window.has(ES_AUTOHSCROLL) ? width : 0);
    lines.align(m_window.has(ES_CENTER) ? EditLines::Alignment::Centre
            : m_window.has(ES_RIGHT)    ? EditLines::Alignment::Right
                                        : EditLines::Alignment::Left,
        width);
    return lines;
}

void EditControl::scrollToCaret()
{
    const RECT area = textArea();
    const std::u16string shown = shownText();
    const POINT caret = linesOf(shown).pointOf(m_text.caret());
    const INT lastColumn = area.right - area.left - 1;
    const INT lastRow = std::max(area.bottom - area.top - lineHeight(m_font), 0);
    m_scrolled.x = std::max(std::min(m_scrolled.x, caret.x), caret.x - lastColumn);
    m_scrolled.y = std::max(std::min(m_scrolled.y, caret.y), caret.y - lastRow);
}

void EditControl::paint()
{
    PAINTSTRUCT paint;
    BeginPaint(m_window.handle, &paint);
    const SIZE size = m_window.clientSize();
    const RECT area = textArea();
    const POINT corner { area.left - m_scrolled.x, area.top - m_scrolled.y };
    const std::u16string shown = shownText();
    const EditLines lines = linesOf(shown);
    const INT height = lineHeight(m_font);
    const bool hasFocus = GetFocus() == m_window.handle;

    ControlPainter painter(m_window.handle);
    painter.fill(Region(0, 0, size.cx, size.cy), pixelOf(GetSysColor(COLOR_WINDOW)));
    for (std::size_t i = 0; i < lines.count(); ++i) {
        const std::size_t start = std::max(m_text.selectionStart(), lines.startOf(i));
        const std::size_t end = std::min(m_text.selectionEnd(), lines.endOf(i));
        const POINT place = lines.pointOf(lines.startOf(i));
        if (hasFocus && start < end) {
            const INT left = lines.pointOf(start).x;
            const INT right = left + textWidth(m_font, std::u16string_view(shown).substr(start, end - start));
            const RECT selected { corner.x + left, corner.y + place.y, corner.x + right,
                corner.y + place.y + height };
            painter.fill(Region(selected) & Region(area), pixelOf(GetSysColor(COLOR_HIGHLIGHT)));
        }
        painter.write(m_font, lines.line(i), { corner.x + place.x, corner.y + place.y }, area);
    }
    if (hasFocus) {
        const POINT caret = lines.pointOf(m_text.caret());
        painter.fill(Region(corner.x + caret.x, corner.y + caret.y, corner.x + caret.x + 1,
                         corner.y + caret.y + height)
                & Region(area),
            pixelOf(GetSysColor(COLOR_WINDOWTEXT)));
    }
    EndPaint(m_window.handle, &paint);
}
