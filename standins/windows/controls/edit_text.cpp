/*
 * Edits a text that the caller owns, keeping caret, selection and one saved state for undo. Both
 * ways of editing, replaceSelection and erase, first call begin, which decides whether the change
 * goes on with the last step or needs a new saved state, and then leave the caret where the change
 * ended. Moving by letters and by words only computes places; select and moveTo put the caret
 * there.
 */
#include "standins/windows/controls/edit_text.h"
#include <algorithm>
#include <utility>

namespace {

enum class Kind { Blank, Letter, Sign };

Kind kindOf(char16_t unit)
{
    // The two blanks above 0x7F are tested first, as they also lie in the ranges of signs below.
    if (unit <= u' ' || unit == u'\u00A0' || unit == u'\u3000')
        return Kind::Blank;
    const bool isPlainLetter = (unit >= u'0' && unit <= u'9') || (unit >= u'A' && unit <= u'Z')
        || (unit >= u'a' && unit <= u'z') || unit == u'_';
    const bool isFarSign = (unit >= 0x80 && unit < 0xC0) || (unit >= 0x2000 && unit < 0x2070)
        || (unit >= 0x3000 && unit < 0x3040);
    // Both halves of a surrogate pair come out as letters, so no word ends between them.
    return isPlainLetter || (unit >= 0x80 && !isFarSign) ? Kind::Letter : Kind::Sign;
}

bool isDigitAt(std::u16string_view text, std::size_t place)
{
    return place < text.size() && text[place] >= u'0' && text[place] <= u'9';
}

// The signs of a number belong to it: the point between its digits, and those before it that are none between
// two words. A comma mostly parts two numbers.
Kind kindAt(std::u16string_view text, std::size_t place)
{
    const char16_t unit = text[place];
    const bool isPoint = unit == u'.';
    const bool isBehindWord = place && kindOf(text[place - 1]) == Kind::Letter;
    const bool isBeforeNumber = isDigitAt(text, place + 1)
        || (!isPoint && text.substr(place + 1, 1) == u"." && isDigitAt(text, place + 2));
    // So "3.14", "-5" and "-.5" are one word each, while the minus in "a-5" and the comma in
    // "1,000" stay signs.
    const bool isInNumber =
        isBehindWord ? isPoint && isDigitAt(text, place - 1) : isPoint || unit == u'-' || unit == u'+';
    return isBeforeNumber && isInNumber ? Kind::Letter : kindOf(unit);
}

bool isFirstHalf(char16_t unit)
{
    return unit >= 0xD800 && unit < 0xDC00;
}

}

std::u16string EditText::selected() const
{
    return m_text.substr(selectionStart(), selectionEnd() - selectionStart());
}

void EditText::select(std::size_t anchor, std::size_t caret)
{
    m_anchor = std::min(anchor, m_text.size());
    m_caret = std::min(caret, m_text.size());
}

void EditText::moveTo(std::size_t place, bool extendsSelection)
{
    select(extendsSelection ? m_anchor : place, place);
}

void EditText::set(std::u16string_view text)
{
    m_text = text;
    select(0, 0);
    m_before.reset();
}

void EditText::begin(Step step, bool goesOn)
{
    // Has to run before the text changes. A run of changes keeps its first state, so undoing after
    // three letters typed in a row removes all three.
    if (!m_before || step == Step::Other || step != m_lastStep || !goesOn)
        m_before = State { m_text, m_anchor, m_caret };
    m_lastStep = step;
}

void EditText::replaceSelection(std::u16string_view text)
{
    // Only a single unit counts as typing, so a line end, which is two, is a step of its own.
    begin(text.size() == 1 ? Step::Typing : Step::Other, !hasSelection() && m_caret == m_lastPlace);
    const std::size_t start = selectionStart();
    m_text.replace(start, selectionEnd() - start, text);
    moveTo(start + text.size(), false);
    m_lastPlace = m_caret;
}

void EditText::erase(std::size_t from, std::size_t to)
{
    // Erasing goes on where the caret was left: removing 4 to 5 leaves it at 4, and the next one
    // continues if the caret is still there.
    begin(hasSelection() ? Step::Other : Step::Erasing, m_caret == m_lastPlace);
    m_text.erase(from, to - from);
    moveTo(from, false);
    m_lastPlace = m_caret;
}

void EditText::undo()
{
    if (!m_before)
        return;
    State now { m_text, m_anchor, m_caret };
    m_text = m_before->text;
    // Comes after the text is restored, because select limits both places to its length.
    select(m_before->anchor, m_before->caret);
    m_before = std::move(now);
    // Makes the next change save a new state, even if it is typed at the same place.
    m_lastStep = Step::Other;
}

std::size_t EditText::before(std::size_t place) const
{
    if (place < 2)
        return 0;
    // Line ends and surrogate pairs are crossed as one: behind a line end at place 2, the place
    // before is 0.
    const bool isPair =
        (m_text[place - 2] == '\r' && m_text[place - 1] == '\n') || isFirstHalf(m_text[place - 2]);
    return place - (isPair ? 2 : 1);
}

std::size_t EditText::after(std::size_t place) const
{
    if (place + 1 >= m_text.size())
        return m_text.size();
    const bool isPair = (m_text[place] == '\r' && m_text[place + 1] == '\n') || isFirstHalf(m_text[place]);
    return place + (isPair ? 2 : 1);
}

std::size_t EditText::wordBefore(std::size_t place) const
{
    while (place && kindOf(m_text[place - 1]) == Kind::Blank)
        --place;
    return place ? wordAt(place - 1).start : 0;
}

std::size_t EditText::wordAfter(std::size_t place) const
{
    // In "ab  cd", place 0 goes over the word to 2 and then over the blanks to 4.
    if (place < m_text.size() && kindOf(m_text[place]) != Kind::Blank)
        place = wordAt(place).end;
    while (place < m_text.size() && kindOf(m_text[place]) == Kind::Blank)
        ++place;
    return place;
}

EditText::Range EditText::wordAt(std::size_t place) const
{
    if (m_text.empty())
        return { 0, 0 };
    // Behind the last letter of a word is still that word.
    if (place == m_text.size() || (place && kindOf(m_text[place]) == Kind::Blank))
        --place;
    // Between two blanks this is still a blank, and the range then covers the run of blanks.
    const Kind kind = kindAt(m_text, place);
    Range word { place, place };
    while (word.start && kindAt(m_text, word.start - 1) == kind)
        --word.start;
    while (word.end < m_text.size() && kindAt(m_text, word.end) == kind)
        ++word.end;
    return word;
}
