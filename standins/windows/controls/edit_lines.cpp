#include "standins/windows/controls/edit_lines.h"

#include "standins/windows/controls/control_painter.h"
#include <algorithm>

EditLines::EditLines(std::u16string_view text, HFONT font, INT wrapWidth)
    : m_text(text)
    , m_font(font)
{
    std::size_t start = 0;
    for (std::size_t end; (end = text.find(u"\r\n", start)) != text.npos; start = end + 2)
        addParagraph(start, end, wrapWidth);
    addParagraph(start, text.size(), wrapWidth);
}

// Breaks after the last space that fits, or else wherever the line is full.
void EditLines::addParagraph(std::size_t start, std::size_t end, INT wrapWidth)
{
    while (wrapWidth && textWidth(m_font, m_text.substr(start, end - start)) > wrapWidth) {
        std::size_t fitting = start + 1;
        while (fitting < end && textWidth(m_font, m_text.substr(start, fitting + 1 - start)) <= wrapWidth)
            ++fitting;
        const std::size_t space = m_text.substr(0, fitting + 1).rfind(u' ');
        const std::size_t next = space != m_text.npos && space > start ? space + 1 : fitting;
        if (next >= end)
            break;
        m_lines.push_back({ start, next, 0 });
        start = next;
    }
    m_lines.push_back({ start, end, 0 });
}

void EditLines::align(Alignment alignment, INT width)
{
    for (Line& line : m_lines) {
        const INT rest = width - textWidth(m_font, m_text.substr(line.start, line.end - line.start));
        const INT indent = alignment == Alignment::Left ? 0
            : alignment == Alignment::Centre            ? rest / 2
                                                        : rest;
        line.indent = std::max(indent, 0);
    }
}

std::u16string_view EditLines::line(std::size_t index) const
{
    return m_text.substr(m_lines[index].start, m_lines[index].end - m_lines[index].start);
}

std::size_t EditLines::lineAt(std::size_t place) const
{
    const auto next = std::ranges::upper_bound(m_lines, place, {}, &Line::start);
    return next - m_lines.begin() - 1;
}

POINT EditLines::pointOf(std::size_t place) const
{
    const std::size_t index = lineAt(place);
    const Line& line = m_lines[index];
    const std::size_t length = std::min(place, line.end) - line.start;
    return { line.indent + textWidth(m_font, m_text.substr(line.start, length)),
        static_cast<INT>(index) * lineHeight(m_font) };
}

std::size_t EditLines::placeAt(POINT point) const
{
    const INT row = std::clamp(point.y / lineHeight(m_font), 0, static_cast<INT>(m_lines.size()) - 1);
    const Line& line = m_lines[row];
    // The nearer side of the character that was hit.
    for (std::size_t place = line.start; place < line.end; ++place) {
        const INT before = textWidth(m_font, m_text.substr(line.start, place - line.start));
        const INT after = textWidth(m_font, m_text.substr(line.start, place + 1 - line.start));
        if (point.x - line.indent < (before + after) / 2)
            return place;
    }
    return line.end;
}
