#pragma once

#include <cstdint>
#include <string_view>

namespace Zalmo {

class CStr;

// A position in a string, between its start and its end. It knows the byte and the character it stands at,
// so that walking and searching never start over. The string must outlive it, and a change of the string in
// front of it makes it useless.
class CStrIterator
{
public:
    CStrIterator(const CStr& string, uint32_t index);
    CStrIterator(const CStrIterator& other, int32_t delta);

    uint32_t index() const { return m_index; }
    uint32_t byteOffset() const { return m_offset; }
    uint32_t stringLength() const;

    // An index behind the last character is the end.
    void moveTo(uint32_t index);
    void advance(int32_t count);
    void moveToStart();
    void moveToEnd();
    void moveToLast();

    bool isAtStart() const { return m_index == 0; }
    bool isAfterStart() const { return m_index != 0; }
    bool isAtEnd() const;
    bool isNotAtEnd() const { return !isAtEnd(); }
    // At the first character of a text that has one.
    bool isAtStartOfText() const;
    bool isNotAtStartOfText() const { return !isAtStartOfText(); }
    bool isLast() const;
    bool isNotLast() const { return !isLast(); }

    // The character here; 0 at the end.
    char32_t operator*() const;
    CStrIterator& operator++();
    CStrIterator& operator--();
    // The character here, then a step.
    char32_t next();
    char32_t previous();
    // A step, then the character there.
    char32_t stepToNext();
    char32_t stepToPrevious();

    // From here on. Not found: false, and the position is the end. An empty text is never found.
    bool findNext(char32_t character);
    bool findNext(const CStr& text);
    // Before here. Not found: false, and the position is the start.
    bool findPrevious(char32_t character);
    bool findPreviousText(const CStr& text);

    friend bool operator==(const CStrIterator&, const CStrIterator&) = default;

private:
    friend class CStr;
    CStrIterator(const CStr* string, uint32_t offset, uint32_t index)
        : m_string(string)
        , m_offset(offset)
        , m_index(index)
    {
    }

    bool findBytes(std::string_view wanted);
    bool findBytesBefore(std::string_view wanted);

    const CStr* m_string;
    uint32_t m_offset;
    uint32_t m_index;
};

}
