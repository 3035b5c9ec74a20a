/*
 * Splits a text into lines and converts between places in the text and points in pixels. The
 * constructor cuts at each \r\n and addParagraph wraps what is too wide. The other methods rely on
 * lines_ holding at least one line, in order of start; align sets the indents that pointOf and
 * placeAt reckon with.
 */
#include "standins/windows/edit_lines.h"

#include "standins/windows/control_painter.h"

#include <algorithm>

EditLines::EditLines(std::u16string_view text, HFONT font, INT wrapWidth)
    : text_(text)
    , font_(font)
{
    std::size_t start = 0;
    for (std::size_t end; (end = text.find(u"\r\n", start)) != text.npos; start = end + 2)
        addParagraph(start, end, wrapWidth);
    // Runs even when nothing is left: an empty text gives one empty line, and "a\r\n" gives two
    // lines.
    addParagraph(start, text.size(), wrapWidth);
}

// Breaks after the last space that fits, or else wherever the line is full.
void EditLines::addParagraph(std::size_t start, std::size_t end, INT wrapWidth)
{
    while (wrapWidth && textWidth(font_, text_.substr(start, end - start)) > wrapWidth) {
        // One unit is taken however narrow the width is, or the loop would not advance.
        std::size_t fitting = start + 1;
        while (fitting < end && textWidth(font_, text_.substr(start, fitting + 1 - start)) <= wrapWidth)
            ++fitting;
        // The first unit that does not fit is searched too, so a space may hang over the edge:
        // with room for two letters, "ab cd" becomes "ab " and "cd".
        const std::size_t space = text_.substr(0, fitting + 1).rfind(u' ');
        const std::size_t next = space != text_.npos && space > start ? space + 1 : fitting;
        if (next >= end)
            break;
        lines_.push_back({ start, next, 0 });
        start = next;
    }
    lines_.push_back({ start, end, 0 });
}

void EditLines::align(Alignment alignment, INT width)
{
    for (Line& line : lines_) {
        const INT rest = width - textWidth(font_, text_.substr(line.start, line.end - line.start));
        const INT indent = alignment == Alignment::Left ? 0
            : alignment == Alignment::Centre            ? rest / 2
                                                        : rest;
        line.indent = std::max(indent, 0);
    }
}

std::u16string_view EditLines::line(std::size_t index) const
{
    return text_.substr(lines_[index].start, lines_[index].end - lines_[index].start);
}

std::size_t EditLines::lineAt(std::size_t place) const
{
    // At a wrap, where one line's end is the next one's start, this picks the later line.
    const auto next = std::ranges::upper_bound(lines_, place, {}, &Line::start);
    return next - lines_.begin() - 1;
}

POINT EditLines::pointOf(std::size_t place) const
{
    const std::size_t index = lineAt(place);
    const Line& line = lines_[index];
    // A place between \r and \n lies beyond line.end and counts as the end of the line.
    const std::size_t length = std::min(place, line.end) - line.start;
    return { line.indent + textWidth(font_, text_.substr(line.start, length)),
        static_cast<INT>(index) * lineHeight(font_) };
}

std::size_t EditLines::placeAt(POINT point) const
{
    const INT row = std::clamp(point.y / lineHeight(font_), 0, static_cast<INT>(lines_.size()) - 1);
    const Line& line = lines_[row];
    // The nearer side of the character that was hit.
    for (std::size_t place = line.start; place < line.end; ++place) {
        const INT before = textWidth(font_, text_.substr(line.start, place - line.start));
        const INT after = textWidth(font_, text_.substr(line.start, place + 1 - line.start));
        // For a character from 10 to 18 the middle is 14: 13 gives the place before it, 14 goes on
        // to the next.
        if (point.x - line.indent < (before + after) / 2)
            return place;
    }
    return line.end;
}
