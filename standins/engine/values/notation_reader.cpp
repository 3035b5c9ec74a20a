#include "standins/engine/values/notation_reader.h"

#include "standins/engine/array.h"
#include "standins/engine/live_object.h"
#include "standins/engine/values/number_text.h"
#include <algorithm>
#include <cmath>
#include <limits>

namespace VxCore {

namespace {

// Deeper texts are not written by people, and each level takes room on the stack.
constexpr int kDeepest = 100;

bool isNameStart(char16_t unit)
{
    return (unit >= u'a' && unit <= u'z') || (unit >= u'A' && unit <= u'Z') || unit == u'_' || unit == u'$'
        || (unit >= 0x80 && !String::isBlank(unit));
}

bool isDigit(char16_t unit)
{
    return unit >= u'0' && unit <= u'9';
}

}

NotationReader::NotationReader(const String& text, Error* error)
    : m_source(text)
    , m_text(text.view())
    , m_error(error ? *error : m_ownError)
{
}

int NotationReader::readObject(LiveObject& object)
{
    skipBlanks();
    if (!skip(u'{'))
        return fail("'{' expected");
    if (int code = readMembers(object))
        return code;
    return readEnd();
}

int NotationReader::readArray(Array& array)
{
    Ref<LiveObject> owner = Ref<LiveObject>::adopt(new LiveObject);
    skipBlanks();
    if (int code = readItems(*owner, array, skip(u'[') ? u']' : u'\0'))
        return code;
    return readEnd();
}

int NotationReader::readEnd()
{
    skipBlanks();
    return m_next < m_text.size() ? fail("end of text expected") : kDone;
}

int NotationReader::readMembers(LiveObject& object)
{
    for (;;) {
        skipBlanks();
        if (skip(u'}'))
            return kDone;
        if (int code = readMember(object))
            return code;
        skipBlanks();
        if (!skip(u',') && peek() != u'}')
            return fail("',' or '}' expected");
    }
}

int NotationReader::readMember(LiveObject& object)
{
    std::size_t start = m_next;
    String name;
    if (int code = readName(name))
        return code;
    skipBlanks();
    if (!skip(u':'))
        return fail("':' expected");

    Variant value;
    if (int code = readValue(object, value))
        return code;

    uint32_t id = 0;
    int code = object.createIDForName(name, id, kJavaScriptNames | kReadWriteProperty);
    if (code == kDone)
        code = object.put(id, value, &m_error);
    return code ? failAt(code, start) : kDone;
}

int NotationReader::readItems(LiveObject& owner, Array& array, char16_t end)
{
    for (;;) {
        skipBlanks();
        if (peek() == end && (end == u'\0' ? m_next >= m_text.size() : skip(end)))
            return kDone;
        Variant item;
        if (int code = readValue(owner, item))
            return code;
        array.append(std::move(item));
        skipBlanks();
        if (!skip(u',') && peek() != end)
            return fail("',' or the end of the list expected");
    }
}

int NotationReader::readValue(LiveObject& owner, Variant& value)
{
    if (m_depth >= kDeepest)
        return fail("nested too deeply");
    ++m_depth;
    skipBlanks();
    char16_t first = peek();
    int code = kDone;
    if (skip(u'{')) {
        Ref<LiveObject> object = Ref<LiveObject>::adopt(new LiveObject);
        code = readNested(*object, value);
    } else if (skip(u'[')) {
        Array items;
        code = readItems(owner, items, u']');
        value = std::move(items);
    } else if (first == u'"' || first == u'\'') {
        String text;
        code = readQuoted(text);
        value = std::move(text);
    } else if (isNameStart(first)) {
        code = readNamedValue(owner, value);
    } else {
        code = readNumber(value);
    }
    --m_depth;
    return code;
}

int NotationReader::readNested(LiveObject& object, Variant& value)
{
    value = Variant(&object);
    return readMembers(object);
}

int NotationReader::readNamedValue(LiveObject& owner, Variant& value)
{
    static const std::pair<const char16_t*, Variant> kWords[] = {
        { u"true", true },
        { u"false", false },
        { u"null", nullptr },
        { u"undefined", {} },
        { u"NaN", std::numeric_limits<double>::quiet_NaN() },
        { u"Infinity", std::numeric_limits<double>::infinity() },
    };

    std::size_t start = m_next;
    String name;
    if (int code = readName(name))
        return code;
    for (const auto& [word, meaning] : kWords) {
        if (name != word)
            continue;
        value = meaning;
        return kDone;
    }

    skipBlanks();
    if (!skip(u'{')) {
        m_next = start;
        return fail("value expected");
    }
    LiveObject* created = nullptr;
    int code = owner.createLocal(name, created);
    Ref<LiveObject> object = Ref<LiveObject>::adopt(created);
    if (code == kDone && !object)
        code = kUnknownMember;
    if (code) {
        m_error.pushWithArgument(code, name);
        return failAt(code, start);
    }
    return readNested(*object, value);
}

int NotationReader::readName(String& name)
{
    if (peek() == u'"' || peek() == u'\'')
        return readQuoted(name);
    std::size_t start = m_next;
    while (isNameStart(peek()) || isDigit(peek()))
        ++m_next;
    if (m_next == start)
        return fail("name expected");
    name = m_text.substr(start, m_next - start);
    return kDone;
}

int NotationReader::readQuoted(String& text)
{
    char16_t quote = m_text[m_next++];
    while (m_next < m_text.size()) {
        char16_t unit = m_text[m_next++];
        if (unit == quote)
            return kDone;
        if (unit != u'\\')
            text += unit;
        else if (int code = readEscape(text))
            return code;
    }
    return fail("closing quote expected");
}

int NotationReader::readEscape(String& text)
{
    static constexpr std::u16string_view kLetters = u"bfnrtv0";
    static constexpr std::u16string_view kMeanings(u"\b\f\n\r\t\v\0", 7);

    char16_t letter = peek();
    if (m_next < m_text.size())
        ++m_next;
    if (letter == u'u' || letter == u'x') {
        std::size_t length = letter == u'u' ? 4 : 2;
        String digits = u"0x" + String(m_text.substr(m_next, length));
        double unit = NumberText::read(digits);
        if (digits.length() != length + 2 || std::isnan(unit))
            return fail("hexadecimal digits expected");
        text += static_cast<char16_t>(unit);
        m_next += length;
        return kDone;
    }
    // A line that ends with a backslash goes on in the next one.
    if (letter == u'\n')
        return kDone;
    std::size_t index = kLetters.find(letter);
    text += index == kLetters.npos ? letter : kMeanings[index];
    return kDone;
}

int NotationReader::readNumber(Variant& value)
{
    std::size_t end = m_next;
    while (end < m_text.size()
        && (isNameStart(m_text[end]) || isDigit(m_text[end]) || m_text[end] == u'.' || m_text[end] == u'+'
            || m_text[end] == u'-'))
        ++end;
    double number = NumberText::read(m_text.substr(m_next, end - m_next));
    if (end == m_next || std::isnan(number))
        return fail("value expected");
    value = number;
    m_next = end;
    return kDone;
}

void NotationReader::skipBlanks()
{
    while (m_next < m_text.size()) {
        std::u16string_view rest = m_text.substr(m_next);
        if (rest.starts_with(u"//")) {
            m_next = std::min(m_text.find_first_of(u"\r\n", m_next), m_text.size());
        } else if (rest.starts_with(u"/*")) {
            std::size_t end = m_text.find(u"*/", m_next + 2);
            m_next = end == m_text.npos ? m_text.size() : end + 2;
        } else if (String::isBlank(rest[0])) {
            ++m_next;
        } else {
            return;
        }
    }
}

bool NotationReader::skip(char16_t unit)
{
    if (m_next >= m_text.size() || m_text[m_next] != unit)
        return false;
    ++m_next;
    return true;
}

int NotationReader::fail(const char* message)
{
    m_error.pushWithArgument(kSyntaxError, message);
    return failAt(kSyntaxError, m_next);
}

int NotationReader::failAt(int code, std::size_t offset)
{
    if (m_error.getCode() != code)
        m_error.push(code);
    auto lineFeeds = std::count(m_text.begin(), m_text.begin() + static_cast<std::ptrdiff_t>(offset), u'\n');
    m_error.locate(m_source, static_cast<int>(lineFeeds), static_cast<int>(offset));
    return code;
}

}
