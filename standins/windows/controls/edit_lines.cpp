/*
 * Breaks a text into lines and converts between places in it, counted in UTF-16 units, and points
 * in pixels. The constructor cuts it at line ends into paragraphs, addParagraph measures each and
 * breaks it to the wrapping width, and align then sets the indents, which are 0 until then. The
 * other methods only read. They have two sources: the running widths in m_places or, where shaped
 * returns a line, the positions of its letters, which need not rise from left to right.
 */
#include "standins/windows/controls/edit_lines.h"

#include "standins/windows/controls/control_painter.h"
#include "standins/windows/drawing/shaper.h"
#include "standins/windows/drawing/text_layout.h"
#include <algorithm>
#include <ranges>

EditLines::EditLines(std::u16string text, HFONT font, INT wrapWidth)
    : m_text(std::move(text))
    , m_typeface(typefaceOf(font))
    , m_places(m_text.size() + 1)
    , m_lineHeight(lineHeight(font))
{
    std::size_t start = 0;
    for (std::size_t end; (end = m_text.find(u"\r\n", start)) != m_text.npos; start = end + 2)
        addParagraph(start, end, wrapWidth);
    // Adds a line even for an empty text or after a final line end, so m_lines is never empty.
    // lineAt and placeAt rely on that.
    addParagraph(start, m_text.size(), wrapWidth);
    for (const Line& line : m_lines)
        m_width = std::max(m_width, m_places[line.end] - m_places[line.start]);
}

bool EditLines::isInLetter(std::size_t place) const
{
    // A unit that adds no width belongs to the letter before it: with places at 0, 8, 8 and 16,
    // place 1 is inside a letter. A line end is ruled out because the slot after '\r' belongs to
    // no paragraph.
    return place && place < m_text.size() && m_text[place] != u'\r' && m_places[place] == m_places[place + 1];
}

std::size_t EditLines::wholeLetter(std::size_t place) const
{
    while (isInLetter(place))
        ++place;
    return place;
}

// Breaks after the last space that fits, or else wherever the line is full.
void EditLines::addParagraph(std::size_t start, std::size_t end, INT wrapWidth)
{
    const std::u16string_view text = std::u16string_view(m_text).substr(start, end - start);
    // Each paragraph is measured from its own start, so widths can be compared only within one.
    measureUnits(text, m_typeface, &m_places[start]);
    const auto shaped = wrapWidth ? m_typeface.shape(text) : nullptr;
    const TextDirection direction = shaped ? shaped->direction() : TextDirection::Automatic;
    const std::size_t paragraph = start;
    const auto canBegin = [&](std::size_t place) {
        return shaped && place < end ? shaped->letters()[place - paragraph].canBegin
                                     : m_text[place - 1] == u' ';
    };
    // Without shaping and with units 8 wide, "aaa bbb" in a width of 40 is full at 5, steps back
    // to 4, behind the space, and becomes "aaa " and "bbb".
    while (wrapWidth && m_places[end] - m_places[start] > wrapWidth) {
        const auto tooFar =
            std::upper_bound(m_places.begin() + start, m_places.begin() + end, m_places[start] + wrapWidth);
        // At least one unit is taken, so that a width smaller than a letter still moves on.
        const std::size_t full = wholeLetter(std::max<std::size_t>(tooFar - m_places.begin() - 1, start + 1));
        // A space may go past the end.
        std::size_t next = full + (m_text[full] == u' ');
        while (next > start + 1 && !canBegin(next))
            --next;
        // No break was found, so the word itself is cut where the line is full.
        if (next <= start + 1)
            next = full;
        // Nothing is left for another line, as when only the final space did not fit.
        if (next >= end)
            break;
        m_lines.push_back({ start, next, 0, true, direction });
        start = next;
    }
    m_lines.push_back({ start, end, 0, false, direction });
}

void EditLines::align(Alignment alignment, INT width)
{
    for (Line& line : m_lines) {
        const INT rest = width - (m_places[line.end] - m_places[line.start]);
        const INT indent = alignment == Alignment::Left ? 0
            : alignment == Alignment::Centre            ? rest / 2
                                                        : rest;
        // In a width of 100, a line of 60 gets 20 when centred and 40 at the right. One that is
        // too wide stays at 0.
        line.indent = std::max(indent, 0);
    }
}

std::u16string_view EditLines::line(std::size_t index) const
{
    const Line& line = m_lines[index];
    return std::u16string_view(m_text).substr(line.start, line.end - line.start);
}

std::size_t EditLines::lastPlaceOf(std::size_t index) const
{
    const Line& line = m_lines[index];
    if (!line.isWrapped)
        return line.end;
    // The end counts as the start of the next line, so this steps back one letter: a wrapped line
    // from 0 to 4 has 3 as its last place.
    std::size_t place = line.end - 1;
    while (isInLetter(place))
        --place;
    return place;
}

std::size_t EditLines::lineAt(std::size_t place) const
{
    const auto next = std::ranges::upper_bound(m_lines, place, {}, &Line::start);
    return next - m_lines.begin() - 1;
}

std::shared_ptr<const ShapedLine> EditLines::shaped(std::size_t index) const
{
    return m_typeface.shape(line(index), directionOf(index));
}

bool EditLines::beginsAtRight(std::size_t index) const
{
    const auto drawn = shaped(index);
    return drawn && drawn->beginsAtRight();
}

INT EditLines::columnOf(std::size_t index, std::size_t place) const
{
    const Line& line = m_lines[index];
    place = std::clamp(place, line.start, line.end);
    const auto drawn = shaped(index);
    if (!drawn)
        return line.indent + m_places[place] - m_places[line.start];
    const auto& letters = drawn->letters();
    return line.indent + (place < line.end ? letters[place - line.start].start : letters.back().end);
}

std::vector<std::pair<INT, INT>> EditLines::columnsOf(
    std::size_t index, std::size_t start, std::size_t end) const
{
    const Line& line = m_lines[index];
    const auto drawn = shaped(index);
    if (!drawn)
        return { { columnOf(index, start), columnOf(index, end) } };
    std::vector<std::pair<INT, INT>> parts;
    for (std::size_t place = start; place < end; ++place) {
        const ShapedLine::Letter& letter = drawn->letters()[place - line.start];
        const INT left = line.indent + letter.left();
        const INT right = left + letter.width();
        // Joins pieces that touch on either side, since letters can run right to left: 40 to 48
        // and then 32 to 40 become 32 to 48.
        if (!parts.empty() && parts.back().second == left)
            parts.back().second = right;
        else if (!parts.empty() && parts.back().first == right)
            parts.back().first = left;
        else
            parts.push_back({ left, right });
    }
    return parts;
}

POINT EditLines::pointOf(std::size_t place) const
{
    const std::size_t index = lineAt(place);
    return { columnOf(index, place), static_cast<INT>(index) * m_lineHeight };
}

std::size_t EditLines::placeAt(POINT point) const
{
    // A point above or below the text goes to the first or last line.
    const std::size_t row = std::clamp(point.y / m_lineHeight, 0, static_cast<INT>(m_lines.size()) - 1);
    const Line& line = m_lines[row];
    const auto places = std::views::iota(line.start, lastPlaceOf(row) + 1);
    if (const auto drawn = shaped(row)) {
        // The nearest place, wherever in the text it is.
        const auto distance = [&](std::size_t place) {
            const auto& letters = drawn->letters();
            const INT x = place < line.end ? letters[place - line.start].start : letters.back().end;
            // The largest distance keeps the inside of a letter from being chosen, and 64 bits
            // keep far points from overflowing.
            return isInLetter(place) ? INT64_MAX : std::abs(int64_t { point.x } - line.indent - x);
        };
        return *std::ranges::min_element(places, {}, distance);
    }
    const int64_t x = int64_t { point.x } - line.indent + m_places[line.start];
    // The nearer side of the letter that was hit.
    const auto letters = std::views::iota(line.start, lastPlaceOf(row));
    // A unit is passed once x reaches its middle: with places at 0, 8 and 16, x = 5 passes the
    // first at 4 but not the second at 12, which gives place 1.
    const auto hit = std::ranges::partition_point(letters,
        [&](std::size_t place) { return x >= (int64_t { m_places[place] } + m_places[place + 1]) / 2; });
    return wholeLetter(line.start + (hit - letters.begin()));
}
