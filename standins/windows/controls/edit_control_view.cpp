/*
 * Lays out, scrolls and draws the text of an edit control. The path runs from textArea, the
 * rectangle left for text, to lines, which sets the text in that width, and on to caret and paint,
 * which turn places in those lines into pixels. The scroll position is a first column in pixels
 * and a first line counted in whole lines, and scrollTo holds both within the text. turnWheel and
 * scrollByCode also redraw, while scrollTo and scrollToCaret leave that to the caller.
 */
#include "standins/windows/controls/edit_control.h"

#include "standins/windows/controls/control_painter.h"
#include "standins/windows/input.h"
#include "standins/windows/monitor.h"
#include "standins/windows/painting.h"
#include "standins/windows/scroll.h"
#include <algorithm>

RECT EditControl::textArea() const
{
    const SIZE size = m_window.clientSize();
    const RECT all { 0, 0, size.cx, size.cy };
    // Text beyond the client area could not be read.
    RECT area = isEmpty(m_givenArea) ? all : intersection(m_givenArea, all);
    area.left += m_leftMargin;
    // Margins wider than the area leave a width of 0, never a negative one.
    area.right = std::max(area.right - m_rightMargin, area.left);
    return area;
}

const EditLines& EditControl::lines() const
{
    // Kept after the first call, so whatever changes the text, font, width or style has to empty
    // m_lines first.
    if (m_lines)
        return *m_lines;
    const RECT area = textArea();
    const INT width = area.right - area.left;
    const std::u16string& text = m_text.text();
    // One bullet for each unit keeps the places in the drawn text equal to those in the real one.
    // A width of 0, as when the margins fill the area, turns wrapping off.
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
    // Only whole lines count: 50 pixels at a line height of 16 give 3. A field lower than one line
    // still counts as 1.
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
    // The 0 is applied last, because a text smaller than the area makes the upper limits negative.
    m_firstColumn = std::max(std::min(column, lastColumn), 0);
    m_firstLine = std::max(std::min(line, count - shown), 0);
    if (!m_window.has(WS_VSCROLL))
        return;
    const ScrollRange& old = m_window.scrollRanges[SB_VERT];
    // Leaves an unchanged scroll bar alone. The page is compared as SetScrollInfo keeps it, no
    // larger than the range.
    if (old.high == count - 1 && old.page == static_cast<UINT>(std::min(shown, count))
        && old.position == m_firstLine)
        return;
    const SCROLLINFO info { sizeof(SCROLLINFO), SIF_RANGE | SIF_PAGE | SIF_POS, 0, count - 1,
        static_cast<UINT>(shown), m_firstLine, 0 };
    SetScrollInfo(m_window.handle, SB_VERT, &info, TRUE);
}

void EditControl::scrollByCode(WORD code, INT position)
{
    // One line stays in view from page to page.
    const INT page = std::max(linesShown() - 1, 1);
    const INT count = static_cast<INT>(lines().count());
    // Codes not listed keep the line, which ends the method below. Results such as -1 or count may
    // lie outside the text, since scrollTo limits them.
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
    // WHEEL_PAGESCROLL is the largest UINT, so it has to be told apart before the cap of 100.
    const INT notch =
        perNotch == WHEEL_PAGESCROLL ? linesShown() : static_cast<INT>(std::min(perNotch, 100u));
    // Small turns add up: at 3 lines a notch, a delta of 30 gives 90, which is no line yet, and
    // the next one makes 180, which is 1 line with 60 left over.
    m_wheelRest += delta * notch;
    scrollTo(m_firstColumn, m_firstLine - m_wheelRest / WHEEL_DELTA);
    m_wheelRest %= WHEEL_DELTA;
    redraw();
    return true;
}

RECT EditControl::caret() const
{
    const RECT area = textArea();
    const INT height = lineHeight(m_font);
    const POINT place = lines().pointOf(m_text.caret());
    // The blanks at the end of a full line go past its end.
    const INT x = std::min(area.left - m_firstColumn + place.x, area.right - 1);
    const INT y = area.top - m_firstLine * height + place.y;
    // Empty when the caret is scrolled out of the area.
    return intersection({ x, y, x + 1, y + height }, area);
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
    if (hasFocus)
        painter.fill(Region(caret()), pixelOf(colors.text));
    // A line that has no room is not begun.
    const std::size_t last = std::min<std::size_t>(m_firstLine + linesShown(), lines().count());
    for (std::size_t i = m_firstLine; i < last; ++i) {
        const INT top = area.top + (static_cast<INT>(i) - m_firstLine) * height;
        const POINT place { area.left - m_firstColumn, top };
        const POINT text { place.x + lines().indentOf(i), top };
        painter.setTextColor(colors.text);
        painter.write(m_font, lines().line(i), text, area, lines().directionOf(i));
        // The part of the selection in this line: 3 to 12 in a line from 5 to 9 leaves 5 to 9. For
        // a line outside the selection, start is not below end.
        const std::size_t start = std::max(m_text.selectionStart(), lines().startOf(i));
        const std::size_t end = std::min(m_text.selectionEnd(), lines().endOf(i));
        if (!hasFocus || start >= end)
            continue;
        painter.setTextColor(GetSysColor(COLOR_HIGHLIGHTTEXT));
        for (const auto& [left, right] : lines().columnsOf(i, start, end)) {
            const RECT selected = intersection({ place.x + left, top, place.x + right, top + height }, area);
            painter.fill(Region(selected), pixelOf(GetSysColor(COLOR_HIGHLIGHT)));
            // Written again from the same origin as the whole line, so the letters stay where the
            // first pass put them.
            painter.write(m_font, lines().line(i), text, selected, lines().directionOf(i));
        }
    }
    EndPaint(m_window.handle, &paint);
}
