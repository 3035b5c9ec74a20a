/*
 * Measures text and splits it into lines. Where the typeface gives a shaped line, its letters
 * supply the places; otherwise the widths of single letters are added up. TextLayout first takes
 * the mnemonic marks out of the text, then cuts it at line breaks, and on demand wraps each
 * paragraph with the help of Pieces. Its lines are views into m_text, which must therefore be
 * complete before the first line is added and stay unchanged after.
 */
#include "standins/windows/drawing/text_layout.h"

#include "standins/windows/drawing/letter_reader.h"
#include "standins/windows/drawing/shaper.h"
#include "standins/windows/text_drawing.h"
#include <algorithm>

INT widthOf(std::u16string_view text, Typeface& typeface, TextDirection direction)
{
    if (const auto line = typeface.shape(text, direction))
        return line->width();
    INT width = 0;
    for (LetterReader letters(text); !letters.isAtEnd();)
        width += typeface.widthOf(letters.next());
    return width;
}

// Writes one place more than the text has units: the width before each unit, and the whole at the
// end. A letter 8 wide and then one of two units, 16 wide, give 0, 8, 24, 24.
void measureUnits(std::u16string_view text, Typeface& typeface, INT* places)
{
    INT x = *places = 0;
    if (const auto line = typeface.shape(text)) {
        for (const ShapedLine::Letter& letter : line->letters())
            *++places = x += letter.width();
        return;
    }
    for (LetterReader letters(text); !letters.isAtEnd();) {
        const std::size_t left = letters.left();
        x += typeface.widthOf(letters.next());
        for (std::size_t i = letters.left(); i < left; ++i)
            *++places = x;
    }
}

Reach reachOf(std::size_t unit, std::u16string_view text, Typeface& typeface, TextDirection direction)
{
    // Shaped letters may run from right to left, so the place comes from the letter itself and not
    // from the widths before it. The unit must be one of the text.
    if (const auto line = typeface.shape(text, direction)) {
        const ShapedLine::Letter& letter = line->letters()[unit];
        return { letter.left(), letter.width() };
    }
    return { widthOf(text.substr(0, unit), typeface), widthOf(text.substr(unit, 1), typeface) };
}

TextLayout::TextLayout(std::u16string_view text, UINT format, INT width, Typeface& typeface)
    : m_typeface(typeface)
{
    if (format & DT_NOPREFIX)
        m_text = text;
    else
        takeMnemonics(text);
    // The marks are still taken out of the text; only the underlined letter is forgotten.
    if (format & DT_HIDEPREFIX)
        m_mnemonic.reset();

    if (format & DT_SINGLELINE) {
        // Line breaks stay in the text here, and an empty text still gives one line. Below, an
        // empty text gives none.
        addLine(0, m_text.size());
        return;
    }
    for (std::size_t start = 0; start < m_text.size();) {
        const std::size_t end = std::min(m_text.find_first_of(u"\r\n", start), m_text.size());
        if (format & DT_WORDBREAK)
            addWrapped(start, end, width, format & DT_EDITCONTROL);
        else
            addLine(start, end);
        // A pair of CR and LF counts as one break: in "a\r\nb" the next line starts at 3. A break
        // at the very end adds no empty line.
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
        // The second of two ampersands is kept as a character, and a single one at the end is
        // dropped. "Save && &Exit" becomes "Save & Exit" with the mnemonic at 7; of several, the
        // last one counts.
        if (text[i] == u'&' && ++i < text.size() && text[i] != u'&')
            m_mnemonic = m_text.size();
        if (i < text.size())
            m_text += text[i];
    }
}

void TextLayout::addLine(std::size_t start, std::size_t end, TextDirection direction)
{
    const auto text = std::u16string_view(m_text).substr(start, end - start);
    // The mnemonic is counted from the start of the text, but a line needs it from its own start.
    const bool hasMnemonic = m_mnemonic && *m_mnemonic >= start && *m_mnemonic < end;
    m_lines.push_back({ text, widthOf(text, m_typeface, direction),
        hasMnemonic ? std::optional(*m_mnemonic - start) : std::nullopt, direction });
}

namespace {

// What the next line gets as a whole: a word with the blanks before it, or less where words are written
// without blanks.
class Pieces
{
public:
    Pieces(std::u16string_view text, Typeface& typeface)
        : m_text(text)
        , m_shaped(typeface.shape(text))
        , m_places(text.size() + 1)
    {
        measureUnits(text, typeface, m_places.data());
    }

    std::size_t skipBlanks(std::size_t place) const
    {
        return std::min(m_text.find_first_not_of(u' ', place), m_text.size());
    }

    // Looks no further than "most": a long word would be read again for each of its lines.
    std::size_t endOf(std::size_t place, std::size_t most) const
    {
        const std::size_t word = std::min(skipBlanks(place), most);
        const std::size_t end = std::min(m_text.substr(0, most).find(u' ', word), most);
        // With nothing but blanks before the limit, there is no letter to look at.
        if (!m_shaped || word == end)
            return end;
        const auto letters = m_shaped->letters().begin();
        // The search begins after the first letter, so that a piece holds at least one and
        // wrapping gets on.
        return std::find_if(letters + word + 1, letters + end, [](const auto& letter) {
            return letter.canBegin;
        }) - letters;
    }

    TextDirection direction() const { return m_shaped ? m_shaped->direction() : TextDirection::Automatic; }

    INT width(std::size_t start, std::size_t end) const { return m_places[end] - m_places[start]; }

    // The end of what fits into a line, one letter at least. Further units of a letter have no width.
    std::size_t endOfFitting(std::size_t start, INT most) const
    {
        // The start must lie before the end of the text. With places 0, 8, 24, 24, a width of 10
        // ends at 1, as does a width of 4, because the first letter is taken anyway; 24 ends at 3,
        // with both units of the second letter.
        const INT last = std::max(m_places[start] + most, m_places[start + 1]);
        return std::upper_bound(m_places.begin() + start, m_places.end(), last) - m_places.begin() - 1;
    }

private:
    std::u16string_view m_text;
    std::shared_ptr<const ShapedLine> m_shaped;
    // How much of the text there is before each unit.
    std::vector<INT> m_places;
};

}

// Collects pieces in a line until the next one does not fit. The direction of the whole paragraph
// is given to each of its lines, so that a line does not choose another by its own letters.
void TextLayout::addWrapped(std::size_t start, std::size_t end, INT width, bool breaksWords)
{
    const Pieces pieces(std::u16string_view(m_text).substr(start, end - start), m_typeface);
    const std::size_t length = end - start;
    std::size_t lineStart = 0;
    std::size_t lineEnd = 0;
    INT used = 0;
    while (lineEnd < length) {
        // Only a word that has the line for itself is broken. With one letter more it goes to the next line.
        const std::size_t most = breaksWords
            ? std::min(pieces.endOfFitting(lineEnd, width) + (lineEnd > lineStart), length)
            : length;
        const std::size_t pieceEnd = pieces.endOf(lineEnd, most);
        const INT more = pieces.width(lineEnd, pieceEnd);
        // With a width of 40, "one" of 20 and " two" of 25 make 45, so the line ends after "one".
        // The first piece of a line is taken even if it is too wide, or the loop would not end.
        if (lineEnd > lineStart && used + more > width) {
            addLine(start + lineStart, start + lineEnd, pieces.direction());
            // The blanks at the break belong to neither line. If only blanks were left, no further
            // line follows.
            lineStart = lineEnd = pieces.skipBlanks(lineEnd);
            used = 0;
            if (lineStart == length)
                return;
        } else {
            lineEnd = pieceEnd;
            used += more;
        }
    }
    // An empty paragraph comes straight here and gives an empty line.
    addLine(start + lineStart, end, pieces.direction());
}
