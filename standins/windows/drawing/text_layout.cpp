#include "standins/windows/drawing/text_layout.h"

#include "standins/windows/text_drawing.h"
#include <algorithm>

char32_t LetterReader::next()
{
    const char16_t first = m_rest.front();
    m_rest.remove_prefix(1);
    const bool isPair = (first & 0xFC00) == 0xD800 && !m_rest.empty() && (m_rest.front() & 0xFC00) == 0xDC00;
    if (!isPair)
        return first;
    const char16_t second = m_rest.front();
    m_rest.remove_prefix(1);
    return 0x10000 + ((first & 0x3FF) << 10) + (second & 0x3FF);
}

INT widthOf(std::u16string_view text, Typeface& typeface)
{
    INT width = 0;
    for (LetterReader letters(text); !letters.isAtEnd();)
        width += typeface.widthOf(letters.next());
    return width;
}

TextLayout::TextLayout(std::u16string_view text, UINT format, INT width, Typeface& typeface)
    : m_typeface(typeface)
{
    if (format & DT_NOPREFIX)
        m_text = text;
    else
        takeMnemonics(text);
    if (format & DT_HIDEPREFIX)
        m_mnemonic.reset();

    if (format & DT_SINGLELINE) {
        addLine(0, m_text.size());
        return;
    }
    for (std::size_t start = 0; start < m_text.size();) {
        const std::size_t end = std::min(m_text.find_first_of(u"\r\n", start), m_text.size());
        if (format & DT_WORDBREAK)
            addWrapped(start, end, width);
        else
            addLine(start, end);
        start = end + (m_text.compare(end, 2, u"\r\n") ? 1 : 2);
    }
}

INT TextLayout::width() const
{
    return m_lines.empty() ? 0 : std::ranges::max_element(m_lines, {}, &Line::width)->width;
}

void TextLayout::takeMnemonics(std::u16string_view text)
{
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] == u'&' && ++i < text.size() && text[i] != u'&')
            m_mnemonic = m_text.size();
        if (i < text.size())
            m_text += text[i];
    }
}

void TextLayout::addLine(std::size_t start, std::size_t end)
{
    const auto text = std::u16string_view(m_text).substr(start, end - start);
    const bool hasMnemonic = m_mnemonic && *m_mnemonic >= start && *m_mnemonic < end;
    m_lines.push_back(
        { text, widthOf(text, m_typeface), hasMnemonic ? std::optional(*m_mnemonic - start) : std::nullopt });
}

void TextLayout::addWrapped(std::size_t start, std::size_t end, INT width)
{
    const std::u16string_view text = std::u16string_view(m_text).substr(0, end);
    std::size_t lineEnd = start;
    INT used = 0;
    while (lineEnd < end) {
        // A word with the blanks before it. One that is too long for a line is left whole.
        const std::size_t word = std::min(text.find_first_not_of(u' ', lineEnd), end);
        const std::size_t wordEnd = std::min(text.find(u' ', word), end);
        const INT more = widthOf(text.substr(lineEnd, wordEnd - lineEnd), m_typeface);
        if (lineEnd > start && used + more > width) {
            addLine(start, lineEnd);
            start = lineEnd = word;
            used = 0;
            if (start == end)
                return;
        } else {
            lineEnd = wordEnd;
            used += more;
        }
    }
    addLine(start, end);
}
