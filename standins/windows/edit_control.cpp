/*
 * Runs an edit control from its window messages. Keys, mouse, clipboard and EM_ messages change
 * text_, its selection or the view; edits end in textChanged, which scrolls to the caret, redraws
 * and tells the parent, while moveCaret does the same without telling. No layout is kept: whoever
 * needs lines builds EditLines afresh from shownText. Their coordinates start at the corner of the
 * text area, before scrolling by scrolled_.
 */
#include "standins/windows/edit_control.h"

#include "standins/windows/clipboard.h"
#include "standins/windows/control_painter.h"
#include "standins/windows/input.h"
#include "standins/windows/monitor.h"
#include "standins/windows/painting.h"

#include <algorithm>

namespace {

constexpr WCHAR kBullet = u'\u2022';

}

LRESULT EditControl::handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    // Messages in this range that handleEditMessage does not know are answered with 0 and are not
    // passed on.
    if (message >= EM_GETSEL && message <= EM_GETMARGINS)
        return handleEditMessage(message, wParam, lParam);
    switch (message) {
    case WM_SETTEXT:
        text_.set(lParam ? reinterpret_cast<const WCHAR*>(lParam) : u"");
        // The old offset belonged to the old text. textChanged then scrolls as far as the new
        // caret needs.
        scrolled_ = {};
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
        // When the capture goes elsewhere, the button release may not arrive here, so selecting
        // has to end now.
        isSelecting_ = false;
        return 0;
    case WM_KEYDOWN:
        pressKey(static_cast<INT>(wParam));
        return 0;
    case WM_CHAR:
        typeCharacter(static_cast<WCHAR>(wParam));
        return 0;
    case WM_CUT:
        copy();
        // copy puts no password on the clipboard, so erasing it here would lose the text.
        if (!window_.has(ES_PASSWORD))
            erase(text_.selectionStart(), text_.selectionEnd());
        return 0;
    case WM_COPY:
        copy();
        return 0;
    case WM_PASTE:
        paste();
        return 0;
    case WM_CLEAR:
        erase(text_.selectionStart(), text_.selectionEnd());
        return 0;
    case WM_UNDO:
        undo();
        return TRUE;
    case WM_ERASEBKGND:
        // Claims the background as erased, since paint fills the whole client area itself.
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
            givenArea_ = lParam ? *reinterpret_cast<const RECT*>(lParam) : RECT {};
        redraw();
        return 0;
    case EM_GETLINECOUNT:
        return static_cast<LRESULT>(linesOf(shownText()).count());
    case EM_REPLACESEL:
        // replaceSelection does not check for read-only, so a program can change text that the
        // user cannot.
        replaceSelection(reinterpret_cast<const WCHAR*>(lParam));
        return 0;
    case EM_CANUNDO:
        return text_.canUndo();
    case EM_UNDO:
        undo();
        return TRUE;
    case EM_SETREADONLY:
        window_.style = wParam ? window_.style | ES_READONLY : window_.style & ~ES_READONLY;
        redraw();
        return TRUE;
    case EM_SETMARGINS:
        // wParam tells which margins to set; the left one is in the low word of lParam and the
        // right one in the high word.
        if (wParam & EC_LEFTMARGIN)
            leftMargin_ = LOWORD(lParam);
        if (wParam & EC_RIGHTMARGIN)
            rightMargin_ = HIWORD(lParam);
        redraw();
        return 0;
    case EM_GETMARGINS:
        return MAKELPARAM(leftMargin_, rightMargin_);
    }
    return 0;
}

LRESULT EditControl::handleMouse(UINT message, POINT place)
{
    const RECT area = textArea();
    const std::u16string shown = shownText();
    // From client to text coordinates: with the area at 4 and 50 scrolled, a click at x 10 is at
    // 10 - 4 + 50 = 56.
    const std::size_t hit =
        linesOf(shown).placeAt({ place.x - area.left + scrolled_.x, place.y - area.top + scrolled_.y });
    switch (message) {
    case WM_LBUTTONDOWN:
        // With the capture, moves and the release still arrive when the pointer leaves the window.
        SetCapture(window_.handle);
        isSelecting_ = true;
        SetFocus(window_.handle);
        moveCaret(hit, GetKeyState(VK_SHIFT) < 0);
        break;
    case WM_LBUTTONDBLCLK: {
        // Going one place on before looking back lets a hit on the first letter of a word find
        // that word and not the one before.
        const std::size_t start = text_.wordBefore(text_.after(hit));
        text_.select(start, text_.wordAfter(start));
        redraw();
        break;
    }
    case WM_MOUSEMOVE:
        if (isSelecting_)
            moveCaret(hit, true);
        break;
    case WM_LBUTTONUP:
        // The flag is cleared first, because ReleaseCapture brings WM_CAPTURECHANGED back here. A
        // release without a press in this control leaves the capture alone.
        if (std::exchange(isSelecting_, false))
            ReleaseCapture();
        break;
    }
    return 0;
}

void EditControl::pressKey(INT key)
{
    // GetKeyState sets the highest bit while a key is down, which makes the result negative.
    const bool isByWord = GetKeyState(VK_CONTROL) < 0;
    const bool extends = GetKeyState(VK_SHIFT) < 0;
    const std::size_t caret = text_.caret();
    const std::u16string shown = shownText();
    const EditLines lines = linesOf(shown);
    const std::size_t line = lines.lineAt(caret);
    const POINT point = lines.pointOf(caret);
    const INT height = lineHeight(font_);
    switch (key) {
    case VK_LEFT:
        return moveCaret(isByWord ? text_.wordBefore(caret) : text_.before(caret), extends);
    case VK_RIGHT:
        return moveCaret(isByWord ? text_.wordAfter(caret) : text_.after(caret), extends);
    // Up and down look for the place one line height away at the x of the caret. No column is
    // remembered between keys, and on the first line y stays at 0.
    case VK_UP:
        return moveCaret(lines.placeAt({ point.x, std::max(point.y - height, 0) }), extends);
    case VK_DOWN:
        return moveCaret(lines.placeAt({ point.x, point.y + height }), extends);
    case VK_HOME:
        return moveCaret(isByWord ? 0 : lines.startOf(line), extends);
    case VK_END:
        return moveCaret(isByWord ? text_.text().size() : lines.endOf(line), extends);
    case VK_DELETE:
        if (text_.hasSelection())
            return erase(text_.selectionStart(), text_.selectionEnd());
        return erase(caret, text_.after(caret));
    }
}

void EditControl::typeCharacter(WCHAR character)
{
    switch (character) {
    case VK_BACK:
        if (text_.hasSelection())
            return erase(text_.selectionStart(), text_.selectionEnd());
        return erase(text_.before(text_.caret()), text_.caret());
    // Ctrl with a letter arrives as the letter's code less 64, so Ctrl+C is 3.
    case 'C' - '@':
        return copy();
    case 'V' - '@':
        return paste();
    case 'X' - '@':
        // The steps of cutting stand under WM_CUT, so the key goes by way of that message.
        SendMessageW(window_.handle, WM_CUT, 0, 0);
        return;
    case 'Z' - '@':
        return undo();
    case '\r':
    case '\n':
        // Either character puts in the pair, as lines in the text end with both. A single line
        // swallows them.
        if (isMultiLine() && !isReadOnly())
            replaceSelection(u"\r\n");
        return;
    }
    // Other control characters are dropped, among them 0x7F, which Ctrl+Backspace sends.
    const bool isText = (character >= ' ' && character != 0x7F) || (character == '\t' && isMultiLine());
    if (isText && !isReadOnly())
        replaceSelection({ &character, 1 });
}

void EditControl::replaceSelection(std::u16string_view text)
{
    text_.replaceSelection(text);
    textChanged();
}

void EditControl::erase(std::size_t from, std::size_t to)
{
    // An empty range must stop here, or the parent would get EN_CHANGE for a text that is the
    // same.
    if (from == to || isReadOnly())
        return;
    text_.select(from, to);
    replaceSelection({});
}

void EditControl::undo()
{
    if (!text_.canUndo() || isReadOnly())
        return;
    text_.undo();
    textChanged();
}

// Nobody reads a password from the clipboard.
void EditControl::copy() const
{
    if (text_.hasSelection() && !window_.has(ES_PASSWORD))
        clipboardText() = text_.selected();
}

void EditControl::paste()
{
    if (isReadOnly() || clipboardText().empty())
        return;
    // A copy is cut, so the clipboard keeps its lines: "ab", a break and "cd" become "ab". Without
    // a break the search gives npos, the greatest size, and the minimum keeps the full length.
    std::u16string text = clipboardText();
    // One line takes no more than that.
    if (!isMultiLine())
        text.resize(std::min(text.find_first_of(u"\r\n"), text.size()));
    replaceSelection(text);
}

LRESULT EditControl::readSelection(DWORD* start, DWORD* end) const
{
    if (start)
        *start = static_cast<DWORD>(text_.selectionStart());
    if (end)
        *end = static_cast<DWORD>(text_.selectionEnd());
    // The result has 16 bits for each end, so places above 65535 come whole through the pointers
    // alone.
    return MAKELPARAM(static_cast<INT>(text_.selectionStart()), static_cast<INT>(text_.selectionEnd()));
}

// 0 and -1 is everything, -1 at the start is nothing.
void EditControl::select(LPARAM start, LPARAM end)
{
    // The cast to 32 bits also recognises a -1 that came as 0xFFFFFFFF in a wider parameter. Both
    // ends then go to the caret, which leaves nothing selected.
    if (static_cast<INT>(start) < 0)
        start = end = static_cast<LPARAM>(text_.caret());
    const std::size_t to = static_cast<INT>(end) < 0 ? text_.text().size() : static_cast<DWORD>(end);
    text_.select(static_cast<DWORD>(start), to);
    scrollToCaret();
    redraw();
}

void EditControl::moveCaret(std::size_t place, bool extendsSelection)
{
    text_.moveTo(place, extendsSelection);
    scrollToCaret();
    redraw();
}

// The parent is told last, so that it finds the control already scrolled if it asks or changes
// something in reply.
void EditControl::textChanged()
{
    scrollToCaret();
    redraw();
    tellParent(EN_CHANGE);
}

RECT EditControl::textArea() const
{
    const SIZE size = window_.clientSize();
    // An empty given rectangle stands for the client area. Margins are taken off either one, and
    // the right edge is held at the left one so that the width cannot become negative.
    RECT area = isEmpty(givenArea_) ? RECT { 0, 0, size.cx, size.cy } : givenArea_;
    area.left += leftMargin_;
    area.right = std::max(area.right - rightMargin_, area.left);
    return area;
}

std::u16string EditControl::shownText() const
{
    // One bullet for each unit keeps the length, so places in text_ are also places in the shown
    // text.
    return window_.has(ES_PASSWORD) ? std::u16string(text_.text().size(), kBullet) : text_.text();
}

EditLines EditControl::linesOf(std::u16string_view shown) const
{
    const RECT area = textArea();
    const INT width = area.right - area.left;
    // A width of 0 is passed where lines must not wrap: in a single line, or with ES_AUTOHSCROLL.
    // Alignment still needs the real width.
    EditLines lines(shown, font_, isMultiLine() && !window_.has(ES_AUTOHSCROLL) ? width : 0);
    lines.align(window_.has(ES_CENTER) ? EditLines::Alignment::Centre
            : window_.has(ES_RIGHT)    ? EditLines::Alignment::Right
                                       : EditLines::Alignment::Left,
        width);
    return lines;
}

void EditControl::scrollToCaret()
{
    const RECT area = textArea();
    const std::u16string shown = shownText();
    const POINT caret = linesOf(shown).pointOf(text_.caret());
    // The last column is kept for the caret, which is one pixel wide.
    const INT lastColumn = area.right - area.left - 1;
    const INT lastRow = std::max(area.bottom - area.top - lineHeight(font_), 0);
    // Scrolls no further than needed. In an area 100 wide, a caret at 150 moves the offset from 0
    // to 51 and so stands in column 99; going back to 30 sets it to 30. If the area is too small,
    // the last rule wins.
    scrolled_.x = std::max(std::min(scrolled_.x, caret.x), caret.x - lastColumn);
    scrolled_.y = std::max(std::min(scrolled_.y, caret.y), caret.y - lastRow);
}

void EditControl::paint()
{
    PAINTSTRUCT paint;
    // Needed although the painter works from the window handle: it marks the area as painted,
    // without which WM_PAINT would keep coming.
    BeginPaint(window_.handle, &paint);
    const SIZE size = window_.clientSize();
    const RECT area = textArea();
    const POINT corner { area.left - scrolled_.x, area.top - scrolled_.y };
    const std::u16string shown = shownText();
    const EditLines lines = linesOf(shown);
    const INT height = lineHeight(font_);
    const bool hasFocus = GetFocus() == window_.handle;

    ControlPainter painter(window_.handle);
    painter.fill(Region(0, 0, size.cx, size.cy), pixelOf(GetSysColor(COLOR_WINDOW)));
    for (std::size_t i = 0; i < lines.count(); ++i) {
        // Cuts the selection to this line. With 3 to 12 selected and lines from 0 to 8 and 10 to
        // 15, the pieces are 3 to 8 and 10 to 12; a line outside it gets a start that is not below
        // its end.
        const std::size_t start = std::max(text_.selectionStart(), lines.startOf(i));
        const std::size_t end = std::min(text_.selectionEnd(), lines.endOf(i));
        const POINT place = lines.pointOf(lines.startOf(i));
        if (hasFocus && start < end) {
            const INT left = lines.pointOf(start).x;
            const INT right = left + textWidth(font_, std::u16string_view(shown).substr(start, end - start));
            const RECT selected { corner.x + left, corner.y + place.y, corner.x + right,
                corner.y + place.y + height };
            // The highlight goes below the letters, so it is filled before they are written, and
            // it is cut to the text area because a scrolled line may reach past it.
            painter.fill(Region(selected) & Region(area), pixelOf(GetSysColor(COLOR_HIGHLIGHT)));
        }
        painter.write(font_, lines.line(i), { corner.x + place.x, corner.y + place.y }, area);
    }
    if (hasFocus) {
        // The caret is a bar drawn here, after all lines so that no highlight hides it. It shows
        // with the focus alone, which is why focus messages redraw.
        const POINT caret = lines.pointOf(text_.caret());
        painter.fill(Region(corner.x + caret.x, corner.y + caret.y, corner.x + caret.x + 1,
                         corner.y + caret.y + height)
                & Region(area),
            pixelOf(GetSysColor(COLOR_WINDOWTEXT)));
    }
    EndPaint(window_.handle, &paint);
}
