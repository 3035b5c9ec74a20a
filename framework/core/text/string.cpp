#include "framework/core/text/string.h"

#include "framework/core/errors/exception.h"
#include "framework/core/memory/block.h"
#include "framework/core/text/string_data.h"
#include "framework/core/text/utf8.h"
#include "standins/windows/errors.h"
#include <algorithm>
#include <cstring>
#include <limits>

namespace Zalmo {

namespace {

uint32_t checkedLength(uint64_t byteLength)
{
    if (byteLength > std::numeric_limits<uint32_t>::max())
        throw CSystemError(ERROR_OUTOFMEMORY);
    return static_cast<uint32_t>(byteLength);
}

}

CStr::CStr(const char* ascii)
{
    *this = ascii;
}

CStr::CStr(const char* ascii, uint32_t length)
{
    assignAscii(ascii, length);
}

CStr::CStr(const char* ascii, uint32_t offset, uint32_t length)
    : CStr(ascii ? ascii + offset : nullptr, length)
{
}

CStr::CStr(char32_t character, uint32_t count)
{
    assignChar(character, count);
}

CStr::CStr(const CStr& other, const CStrIterator& from, const CStrIterator& to)
{
    const uint32_t start = other.offsetOf(from);
    const uint32_t end = other.offsetOf(to);
    if (end > start)
        setText(other.view().substr(start, end - start));
}

CStr::CStr(const CStr& other, const CStrIterator& from, uint32_t count)
{
    const uint32_t start = other.offsetOf(from);
    setText(other.view().substr(start, other.offsetAfter(start, count) - start));
}

CStr::CStr(const CStr& other, uint32_t index, uint32_t count)
    : CStr(other, CStrIterator(other, index), count)
{
}

CStr::CStr(const CStr& other)
    : m_data(other.m_data)
{
    if (m_data)
        m_data->retain();
}

CStr& CStr::operator=(const CStr& other)
{
    if (m_data != other.m_data)
        *this = CStr(other);
    return *this;
}

CStr& CStr::operator=(CStr&& other) noexcept
{
    std::swap(m_data, other.m_data);
    return *this;
}

CStr& CStr::operator=(const char* ascii)
{
    return assignAscii(ascii, ascii ? static_cast<uint32_t>(std::strlen(ascii)) : 0);
}

CStr& CStr::assignAscii(const char* ascii, uint32_t length)
{
    if (!ascii)
        length = 0;
    if (char* bytes = prepareBytes(length)) {
        copyAscii(ascii, bytes, length);
        m_data->characters = length;
    }
    return *this;
}

CStr& CStr::assignUtf8(const char* bytes)
{
    return assignUtf8(bytes, bytes ? static_cast<uint32_t>(std::strlen(bytes)) : 0);
}

CStr& CStr::assignUtf8(const char* bytes, uint32_t length)
{
    if (!bytes)
        length = 0;
    if (char* own = prepareBytes(length)) {
        std::memcpy(own, bytes, length);
        m_data->characters = countUtf8Characters(own, length, Repair::Yes);
    }
    return *this;
}

CStr& CStr::assignUtf8(const char* bytes, uint32_t offset, uint32_t length)
{
    return assignUtf8(bytes ? bytes + offset : nullptr, length);
}

CStr& CStr::assignUtf8(const CBlock& bytes, uint32_t offset, uint32_t length)
{
    const std::size_t start = std::min<std::size_t>(offset, bytes.size());
    const std::size_t available = std::min<std::size_t>(length, bytes.size() - start);
    return assignUtf8(bytes.as<char>() + start, static_cast<uint32_t>(available));
}

CStr& CStr::assignChar(char32_t character, uint32_t count)
{
    char sequence[6];
    const uint32_t length = encodeUtf8(character, sequence);
    if (char* bytes = prepareBytes(uint64_t { length } * count)) {
        fillRepeated(sequence, length, count, bytes);
        m_data->characters = count;
    }
    return *this;
}

CStr& CStr::assignUnshared(const CStr& other)
{
    *this = other;
    makeUnique();
    return *this;
}

CStr CStr::uniqueCopy() const
{
    CStr copy;
    copy.assignUnshared(*this);
    return copy;
}

void CStr::clear()
{
    if (m_data)
        std::exchange(m_data, nullptr)->release();
}

void CStr::dropIfShared()
{
    if (m_data && m_data->isShared())
        clear();
}

uint32_t CStr::length() const
{
    return m_data ? m_data->characters : 0;
}

uint32_t CStr::byteLength() const
{
    return m_data ? m_data->byteLength() : 0;
}

std::string_view CStr::view() const
{
    return m_data ? std::string_view(m_data->bytes(), m_data->byteLength()) : std::string_view();
}

bool CStr::isBlank() const
{
    return view().find_first_not_of(' ') == std::string_view::npos;
}

bool CStr::isLocalizationKey() const
{
    return view().starts_with("$$$");
}

CStrIterator CStr::begin() const
{
    return CStrIterator(this, 0, 0);
}

CStrIterator CStr::end() const
{
    return CStrIterator(this, byteLength(), length());
}

CStrIterator CStr::last() const
{
    return --end();
}

CStr CStr::substring(const CStrIterator& from, const CStrIterator& to) const
{
    return CStr(*this, from, to);
}

CStr CStr::substring(const CStrIterator& from, uint32_t count) const
{
    return CStr(*this, from, count);
}

CStr CStr::substringFrom(const CStrIterator& from) const
{
    return CStr(*this, from, end());
}

CStr CStr::substringTo(const CStrIterator& to) const
{
    return CStr(*this, begin(), to);
}

CStr& CStr::operator+=(const CStr& text)
{
    if (isEmpty())
        return *this = text;
    insert(end(), text);
    return *this;
}

void CStr::appendChar(char32_t character, uint32_t count)
{
    insertChar(end(), character, count);
}

void CStr::prepend(const CStr& text)
{
    insert(begin(), text);
}

void CStr::prependChar(char32_t character, uint32_t count)
{
    insertChar(begin(), character, count);
}

void CStr::insert(const CStrIterator& position, const CStr& text)
{
    replace(position, 0, text);
}

void CStr::insertChar(const CStrIterator& position, char32_t character, uint32_t count)
{
    replaceWithChar(position, 0, character, count);
}

void CStr::erase(const CStrIterator& position, uint32_t count)
{
    replace(position, count, CStr());
}

char32_t CStr::removeAt(const CStrIterator& position)
{
    const char32_t character = *position;
    erase(position);
    return character;
}

CStr CStr::cut(const CStrIterator& position, uint32_t count)
{
    CStr text = substring(position, count);
    erase(position, count);
    return text;
}

void CStr::truncate(uint32_t length)
{
    const uint32_t end = offsetAfter(0, length);
    replaceBytes(end, byteLength() - end, {});
}

void CStr::replace(const CStrIterator& position, uint32_t count, const CStr& text)
{
    // The text may be this string, whose bytes move.
    const CStr inserted(text);
    const uint32_t start = offsetOf(position);
    replaceBytes(start, offsetAfter(start, count) - start, inserted.view());
}

void CStr::replaceWithChar(const CStrIterator& position, uint32_t count, char32_t character, uint32_t repeat)
{
    if (repeat != 1)
        return replace(position, count, CStr(character, repeat));
    char sequence[6];
    const uint32_t start = offsetOf(position);
    const uint32_t length = encodeUtf8(character, sequence);
    replaceBytes(start, offsetAfter(start, count) - start, { sequence, length });
}

void CStr::setText(std::string_view text)
{
    if (char* bytes = prepareBytes(text.size())) {
        std::memcpy(bytes, text.data(), text.size());
        m_data->characters = countWholeCharacters(text);
    }
}

void CStr::makeUnique()
{
    if (m_data && m_data->isShared())
        std::exchange(m_data, new CStrData(*m_data))->release();
}

char* CStr::prepareBytes(uint64_t byteLength)
{
    dropIfShared();
    return setByteLength(byteLength);
}

char* CStr::setByteLength(uint64_t byteLength)
{
    const uint32_t length = checkedLength(byteLength);
    if (length == 0) {
        clear();
        return nullptr;
    }
    makeUnique();
    if (m_data)
        m_data->setByteLength(length);
    else
        m_data = new CStrData(length);
    return m_data->bytes();
}

void CStr::replaceBytes(uint32_t offset, uint32_t removed, std::string_view inserted)
{
    if (removed == 0 && inserted.empty())
        return;
    const uint32_t oldLength = byteLength();
    const uint64_t newLength = uint64_t { oldLength } - removed + inserted.size();
    if (newLength == 0)
        return clear();
    const uint32_t characters =
        length() - countWholeCharacters(view().substr(offset, removed)) + countWholeCharacters(inserted);

    char* bytes = setByteLength(std::max<uint64_t>(oldLength, newLength));
    std::memmove(bytes + offset + inserted.size(), bytes + offset + removed, oldLength - offset - removed);
    std::ranges::copy(inserted, bytes + offset);
    setByteLength(newLength);
    m_data->characters = characters;
}

uint32_t CStr::offsetOf(const CStrIterator& position) const
{
    const std::string_view text = view();
    uint32_t offset = position.byteOffset();
    if (offset >= text.size())
        return byteLength();
    // A position from before a change may lie inside a character.
    while (utf8SequenceLength(&text[offset]) == 0)
        --offset;
    return offset;
}

uint32_t CStr::offsetAfter(uint32_t offset, uint32_t characters) const
{
    const std::string_view text = view();
    for (; characters > 0 && offset < text.size(); --characters)
        offset += utf8SequenceLength(&text[offset]);
    return offset;
}

}
