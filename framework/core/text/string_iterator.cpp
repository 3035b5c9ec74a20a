#include "framework/core/text/string_iterator.h"

#include "framework/core/text/string.h"
#include "framework/core/text/utf8.h"
#include <algorithm>

namespace Zalmo {

CStrIterator::CStrIterator(const CStr& string, uint32_t index)
    : CStrIterator(&string, 0, 0)
{
    moveTo(index);
}

CStrIterator::CStrIterator(const CStrIterator& other, int32_t delta)
    : CStrIterator(other)
{
    advance(delta);
}

uint32_t CStrIterator::stringLength() const
{
    return m_string->length();
}

void CStrIterator::moveTo(uint32_t index)
{
    if (index == 0)
        return moveToStart();
    if (index >= stringLength())
        return moveToEnd();
    while (m_index < index && m_offset < m_string->byteLength())
        ++*this;
    while (m_index > index && m_offset > 0)
        --*this;
}

void CStrIterator::advance(int32_t count)
{
    const int64_t index = int64_t { m_index } + count;
    moveTo(static_cast<uint32_t>(std::clamp<int64_t>(index, 0, stringLength())));
}

void CStrIterator::moveToStart()
{
    *this = m_string->begin();
}

void CStrIterator::moveToEnd()
{
    *this = m_string->end();
}

void CStrIterator::moveToLast()
{
    *this = m_string->last();
}

bool CStrIterator::isAtEnd() const
{
    return m_index >= stringLength();
}

bool CStrIterator::isAtStartOfText() const
{
    return m_index == 0 && m_string->isNotEmpty();
}

bool CStrIterator::isLast() const
{
    return m_index + 1 == stringLength();
}

char32_t CStrIterator::operator*() const
{
    const std::string_view text = m_string->view();
    uint32_t length = 0;
    return m_offset < text.size() ? readUtf8(&text[m_offset], length) : 0;
}

CStrIterator& CStrIterator::operator++()
{
    const std::string_view text = m_string->view();
    if (m_offset < text.size()) {
        m_offset += std::max(utf8SequenceLength(&text[m_offset]), 1u);
        ++m_index;
    }
    return *this;
}

CStrIterator& CStrIterator::operator--()
{
    const std::string_view text = m_string->view().substr(0, m_offset);
    m_offset = static_cast<uint32_t>(text.size());
    if (m_index == 0 || text.empty())
        return *this;
    do
        --m_offset;
    while (m_offset > 0 && utf8SequenceLength(&text[m_offset]) == 0);
    --m_index;
    return *this;
}

char32_t CStrIterator::next()
{
    const char32_t character = **this;
    ++*this;
    return character;
}

char32_t CStrIterator::previous()
{
    const char32_t character = **this;
    --*this;
    return character;
}

char32_t CStrIterator::stepToNext()
{
    return *++*this;
}

char32_t CStrIterator::stepToPrevious()
{
    return *--*this;
}

bool CStrIterator::findNext(char32_t character)
{
    char sequence[6];
    return findBytes({ sequence, encodeUtf8(character, sequence) });
}

bool CStrIterator::findNext(const CStr& text)
{
    return findBytes(text.view());
}

bool CStrIterator::findPrevious(char32_t character)
{
    char sequence[6];
    return findBytesBefore({ sequence, encodeUtf8(character, sequence) });
}

bool CStrIterator::findPreviousText(const CStr& text)
{
    return findBytesBefore(text.view());
}

// No character begins inside another one, so a match of the bytes is a match of the characters.
bool CStrIterator::findBytes(std::string_view wanted)
{
    const std::string_view text = m_string->view();
    const std::size_t found = wanted.empty() ? text.npos : text.find(wanted, m_offset);
    if (found == text.npos) {
        moveToEnd();
        return false;
    }
    m_index += countWholeCharacters(text.substr(m_offset, found - m_offset));
    m_offset = static_cast<uint32_t>(found);
    return true;
}

bool CStrIterator::findBytesBefore(std::string_view wanted)
{
    const std::string_view text = m_string->view();
    const std::size_t found = wanted.empty() || m_offset == 0 ? text.npos : text.rfind(wanted, m_offset - 1);
    if (found == text.npos) {
        moveToStart();
        return false;
    }
    m_index -= countWholeCharacters(text.substr(found, m_offset - found));
    m_offset = static_cast<uint32_t>(found);
    return true;
}

}
