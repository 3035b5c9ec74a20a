#pragma once

#include "standins/engine/error.h"
#include "standins/engine/string.h"

namespace VxCore {

class Array;
class LiveObject;
class Variant;

// Reads the notation in which scripts write objects and arrays: values only, no expressions. Members are
// written into the object one by one as a script would; a nested object with a class name before its brace is
// made by the object around it. What was written before an error stays.
class NotationReader
{
public:
    // Both stay with the caller. The error may be null; it gets the place of the failure.
    NotationReader(const String& text, Error* error);

    int readObject(LiveObject& object);
    // The brackets may be missing, as in the text that an array gives for itself.
    int readArray(Array& array);

private:
    int readMembers(LiveObject& object);
    int readMember(LiveObject& object);
    int readItems(LiveObject& owner, Array& array, char16_t end);
    int readValue(LiveObject& owner, Variant& value);
    int readNamedValue(LiveObject& owner, Variant& value);
    int readNested(LiveObject& object, Variant& value);
    int readName(String& name);
    int readQuoted(String& text);
    int readEscape(String& text);
    int readNumber(Variant& value);

    void skipBlanks();
    bool skip(char16_t unit);
    char16_t peek() const { return m_next < m_text.size() ? m_text[m_next] : u'\0'; }
    int readEnd();
    int fail(const char* message);
    int failAt(int code, std::size_t offset);

    const String& m_source;
    std::u16string_view m_text;
    std::size_t m_next = 0;
    int m_depth = 0;
    Error m_ownError;
    Error& m_error;
};

}
