#include "standins/windows/controls/edit_lines.h"

#include "standins/windows/controls/control_painter.h"
#include <algorithm>
#include <ranges>

EditLines::EditLines(std::u16string text, HFONT font, INT wrapWidth)
    : m_text(std::move(text))
    , m_places(placesOf(font, m_text))
    , m_lineHeight(lineHeight(font))
{
    std::size_t start = 0;
    for (std::size_t end; (end = m_text.find(u"\r\n", start)) != m_text.npos; start = end + 2)
        addParagraph(start, end, wrapWidth);
    addParagraph(start, m_text.size(), wrapWidth);
    for (const Line& line : m_lines)
        m_width = std::max(m_width, m_places[line.end] - m_places[line.start]);
}

// Never between the halves of a letter.
std::size_t EditLines::wholeLetter(std::size_t place) const
{
    const bool isInside = place && place < m_text.size() && (m_text[place - 1] & 0xFC00) == 0xD800
        && (m_text[place] & 0xFC00) == 0xDC00;
    return place + isInside;
}

// Breaks after the last space that fits, or else wherever the line is full.
void EditLines::addParagraph(std::size_t start, std::size_t end, INT wrapWidth)
{
    while (wrapWidth && m_places[end] - m_places[start] > wrapWidth) {
        const auto tooFar =
            std::upper_bound(m_places.begin() + start, m_places.begin() + end, m_places[start] + wrapWidth);
        const std::size_t full = wholeLetter(std::max<std::size_t>(tooFar - m_places.begin() - 1, start + 1));
        const std::size_t space = std::u16string_view(m_text).substr(start, full + 1 - start).rfind(u' ');
        const std::size_t next = space != m_text.npos && space ? start + space + 1 : full;
        if (next >= end)
            break;
        m_lines.push_back({ start, next, 0, true });
        start = next;
    }
    m_lines.push_back({ start, end, 0, false });
}

void EditLines::align(Alignment alignment, INT width)
{
    for (Line& line : m_lines) {
        const INT rest = width - (m_places[line.end] - m_places[line.start]);
        const INT indent = alignment == Alignment::Left ? 0
            : alignment == Alignment::Centre            ? rest / 2
                                                        : rest;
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
    return wholeLetter(line.end - 1) == line.end ? line.end - 2 : line.end - 1;
}

std::size_t EditLines::lineAt(std::size_t place) const
{
    const auto next = std::ranges::upper_bound(m_lines, place, {}, &Line::start);
    return next - m_lines.begin() - 1;
}

INT EditLines::columnOf(std::size_t index, std::size_t place) const
{
    const Line& line = m_lines[index];
    return line.indent + m_places[std::clamp(place, line.start, line.end)] - m_places[line.start];
}

POINT EditLines::pointOf(std::size_t place) const
{
    const std::size_t index = lineAt(place);
    return { columnOf(index, place), static_cast<INT>(index) * m_lineHeight };
}

std::size_t EditLines::placeAt(POINT point) const
{
    const INT row = std::clamp(point.y / m_lineHeight, 0, static_cast<INT>(m_lines.size()) - 1);
    const Line& line = m_lines[row];
    const int64_t x = int64_t { point.x } - line.indent + m_places[line.start];
    // The nearer side of the letter that was hit.
    const auto letters = std::views::iota(line.start, lastPlaceOf(row));
    const auto hit = std::ranges::partition_point(letters,
        [&](std::size_t place) { return x >= (int64_t { m_places[place] } + m_places[place + 1]) / 2; });
    return wholeLetter(line.start + (hit - letters.begin()));
}
