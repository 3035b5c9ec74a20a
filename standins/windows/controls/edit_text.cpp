#include "standins/windows/controls/edit_text.h"
#include <algorithm>
#include <utility>

namespace {

bool isSpace(char16_t unit)
{
    return unit <= ' ';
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

void EditText::replaceSelection(std::u16string_view text)
{
    const bool isTyped = text.size() == 1;
    const bool goesOn = isTyped && m_before && !hasSelection() && m_typedUntil == m_caret && m_caret;
    if (!goesOn)
        m_before = State { m_text, m_anchor, m_caret };
    const std::size_t start = selectionStart();
    m_text.replace(start, selectionEnd() - start, text);
    moveTo(start + text.size(), false);
    m_typedUntil = isTyped ? m_caret : 0;
}

void EditText::undo()
{
    if (!m_before)
        return;
    State now { m_text, m_anchor, m_caret };
    m_text = m_before->text;
    select(m_before->anchor, m_before->caret);
    m_before = std::move(now);
    m_typedUntil = 0;
}

std::size_t EditText::before(std::size_t place) const
{
    if (place < 2)
        return 0;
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
    while (place && isSpace(m_text[place - 1]))
        --place;
    while (place && !isSpace(m_text[place - 1]))
        --place;
    return place;
}

std::size_t EditText::wordAfter(std::size_t place) const
{
    while (place < m_text.size() && !isSpace(m_text[place]))
        ++place;
    while (place < m_text.size() && isSpace(m_text[place]))
        ++place;
    return place;
}
