/*
 * Reads XML text into a tree of elements, looks things up in it by path and writes it out again.
 * Reader moves a view forward over the text by recursive descent; a failure at any depth throws an
 * Error, which parse catches, so callers get a whole tree or none. An element keeps its text as
 * one string apart from its children, so where the text stood between them is lost. Writing puts
 * the text before the children, in CDATA sections, and escapes attribute values.
 */
#include "standins/engine/xml.h"

#include <algorithm>

namespace VxCore {

namespace {

constexpr std::u16string_view kSectionStart = u"<![CDATA[";
constexpr std::u16string_view kSectionEnd = u"]]>";

// Documents come from other processes, and elements are read one inside the other.
constexpr int kDeepest = 200;

struct Entity
{
    std::u16string_view name;
    char16_t unit;
};
constexpr Entity kEntities[] = { { u"lt", u'<' }, { u"gt", u'>' }, { u"amp", u'&' }, { u"quot", u'"' },
    { u"apos", u'\'' } };

// Points from 0x10000 on need a surrogate pair: 0x1F600 leaves 0xF600, whose upper bits 0x3D give
// 0xD83D and whose lower ten bits 0x200 give 0xDE00.
void appendCodePoint(String& text, uint32_t point)
{
    if (point < 0x10000) {
        text += static_cast<char16_t>(point);
        return;
    }
    text += static_cast<char16_t>(0xD800 + ((point - 0x10000) >> 10));
    text += static_cast<char16_t>(0xDC00 + ((point - 0x10000) & 0x3FF));
}

// Reads one document. Each function throws an Error where the text is not well-formed.
class Reader
{
public:
    explicit Reader(std::u16string_view text)
        : m_text(text)
        , m_rest(text)
    {
    }

    XML readDocument()
    {
        if (m_rest.starts_with(u'\uFEFF'))
            m_rest.remove_prefix(1);
        skipMisc();
        XML root = readElement(0);
        skipMisc();
        // A document has one root; after it only blanks, comments and processing instructions may
        // follow.
        if (!m_rest.empty())
            fail();
        return root;
    }

private:
    [[noreturn]] void fail() const
    {
        Error error;
        Error::Entry entry { kSyntaxError, "The text is no well-formed XML" };
        // The rest is the tail of the text, so the difference of the lengths is the place of the
        // failure in UTF-16 units. The line is the number of line ends before it and so counts
        // from 0.
        entry.offset = static_cast<int>(m_text.size() - m_rest.size());
        entry.line = static_cast<int>(std::count(m_text.begin(), m_text.end() - m_rest.size(), u'\n'));
        error.push(entry);
        throw error;
    }

    bool take(std::u16string_view start)
    {
        bool isThere = m_rest.starts_with(start);
        if (isThere)
            m_rest.remove_prefix(start.size());
        return isThere;
    }
    void expect(std::u16string_view start)
    {
        if (!take(start))
            fail();
    }
    // Returns what stands before the end mark and skips the mark as well.
    std::u16string_view takeUntil(std::u16string_view end)
    {
        std::size_t length = m_rest.find(end);
        if (length == m_rest.npos)
            fail();
        std::u16string_view taken = m_rest.substr(0, length);
        m_rest.remove_prefix(length + end.size());
        return taken;
    }
    void skipBlanks() { m_rest.remove_prefix(std::min(m_rest.find_first_not_of(u" \t\r\n"), m_rest.size())); }
    // Also skips processing instructions, and with them the XML declaration at the start.
    bool skipComment()
    {
        if (take(u"<!--"))
            takeUntil(u"-->");
        else if (take(u"<?"))
            takeUntil(u"?>");
        else
            return false;
        return true;
    }
    void skipMisc()
    {
        do
            skipBlanks();
        while (skipComment());
    }

    String readName()
    {
        std::size_t length = std::min(m_rest.find_first_of(u" \t\r\n/>=<&'\""), m_rest.size());
        if (length == 0)
            fail();
        String name(m_rest.substr(0, length));
        m_rest.remove_prefix(length);
        return name;
    }

    void readReference(String& text)
    {
        std::u16string_view name = takeUntil(u";");
        for (const Entity& entity : kEntities) {
            if (name != entity.name)
                continue;
            text += entity.unit;
            return;
        }
        // After the "#" at most eight characters are left, and even 99999999 fits into 32 bits.
        // Example: "#x20AC" has base 16 and the digits "20AC", which is the point 8364.
        if (!name.starts_with(u'#') || name.size() > 9)
            fail();
        name.remove_prefix(1);
        int base = name.starts_with(u'x') ? 16 : 10;
        std::string digits = String(name.substr(base == 16 ? 1 : 0)).toUtf8();
        std::size_t used = 0;
        uint32_t point = 0;
        try {
            point = static_cast<uint32_t>(std::stoul(digits, &used, base));
        } catch (const std::exception&) {
            fail();
        }
        // stoul stops quietly at the first character that is no digit, so a number followed by
        // something else shows only in the count used.
        if (used != digits.size() || point == 0 || point > 0x10FFFF)
            fail();
        appendCodePoint(text, point);
    }

    // Up to one of the units, which stays.
    void readText(String& text, std::u16string_view ends)
    {
        // References are resolved unit by unit on the way, so a "<" or a quote written as a
        // reference does not end the text.
        while (!m_rest.empty() && ends.find(m_rest[0]) == ends.npos) {
            if (take(u"&")) {
                readReference(text);
                continue;
            }
            text += m_rest[0];
            m_rest.remove_prefix(1);
        }
    }

    void readAttribute(XML& element)
    {
        String name = readName();
        skipBlanks();
        expect(u"=");
        skipBlanks();
        // A view of the quote found, used again as the end of the value; the other kind of quote
        // may therefore stand inside.
        std::u16string_view quote = m_rest.substr(0, 1);
        if (quote != u"\"" && quote != u"'")
            fail();
        expect(quote);
        String value;
        readText(value, quote);
        expect(quote);
        element.setAttribute(name, value);
    }

    XML readElement(int depth)
    {
        expect(u"<");
        // The root has depth 0. The limit bounds the recursion between readElement and
        // readContent, which would otherwise use up the stack on deep nesting.
        if (depth > kDeepest)
            fail();
        XML element(readName());
        // At the end of the text this loop goes on into readAttribute, where the empty name fails,
        // so a tag cut short can't loop forever.
        for (skipBlanks(); !m_rest.starts_with(u'/') && !m_rest.starts_with(u'>'); skipBlanks())
            readAttribute(element);
        if (take(u"/>"))
            return element;
        expect(u">");
        readContent(element, depth);
        // A longer name in the end tag passes here but fails at the ">": for "a", the tag "</ab>"
        // leaves "b".
        expect(element.getName());
        skipBlanks();
        expect(u">");
        return element;
    }

    void readContent(XML& element, int depth)
    {
        String text;
        // The order of the tests matters: end tags, sections and comments also start with "<" and
        // must be taken before a child is tried. Text, sections and references all join into one
        // string.
        while (!take(u"</")) {
            if (m_rest.empty())
                fail();
            if (take(kSectionStart))
                text += takeUntil(kSectionEnd);
            else if (skipComment())
                continue;
            else if (m_rest[0] == u'<')
                element.append(readElement(depth + 1));
            else
                readText(text, u"<");
        }
        // The line ends and blanks around children say nothing.
        element.setText(element.getChildren().empty() ? text : text.trimmed());
    }

    std::u16string_view m_text;
    std::u16string_view m_rest;
};

}

XML::XML(const String& name)
    : m_name(name)
{
}

// Gives no value on malformed text and adds the failure to the error, if there is one.
std::optional<XML> XML::parse(const String& text, Error* error)
{
    try {
        return Reader(text).readDocument();
    } catch (const Error& failure) {
        if (error)
            error->push(failure);
        return {};
    }
}

// Goes down one step per call; an empty path is the element itself. Each step follows the first
// child of that name only: "a/b" gives null if the first "a" has no "b", even if a second "a" has
// one.
const XML* XML::find(const String& whole) const
{
    const std::u16string_view path = whole;
    if (path.empty())
        return this;
    std::size_t end = std::min(path.find(u'/'), path.size());
    auto child = std::find_if(m_children.begin(), m_children.end(),
        [&](const XML& each) { return each.m_name == path.substr(0, end); });
    return child == m_children.end() ? nullptr : child->find(path.substr(std::min(end + 1, path.size())));
}

// Returns an element's text, or with "@" an attribute: "a/b/@c" is the attribute c of a/b, and
// "@c" one of this element. What is missing gives an empty string, just like an empty text.
String XML::get(const String& whole) const
{
    const std::u16string_view path = whole;
    std::size_t sign = path.find(u'@');
    if (sign == path.npos) {
        const XML* element = find(whole);
        return element ? element->m_text : String();
    }
    // Leaves out the slash before the "@" too; with the sign at the start there is none, and the
    // path is empty.
    const XML* element = find(path.substr(0, sign ? sign - 1 : 0));
    if (element)
        for (const Attribute& attribute : element->m_attributes)
            if (attribute.name == path.substr(sign + 1))
                return attribute.value;
    return {};
}

// A name that is known keeps its place and gets the new value, so names stay unique.
XML& XML::setAttribute(const String& name, const String& value)
{
    auto known = std::find_if(m_attributes.begin(), m_attributes.end(),
        [&](const Attribute& attribute) { return attribute.name == name; });
    if (known == m_attributes.end())
        m_attributes.push_back({ name, value });
    else
        known->value = value;
    return *this;
}

XML& XML::setText(const String& text)
{
    m_text = text;
    return *this;
}

// Returns the child as stored, not this element, so calls chained to it go on building the child.
XML& XML::append(XML child)
{
    return m_children.emplace_back(std::move(child));
}

namespace {

// Most control characters have no place in XML, not even by their number.
String readable(const String& text)
{
    constexpr std::u16string_view kSpaces = u"\t\n\r";
    std::u16string units(text.view());
    std::ranges::replace_if(
        units,
        [=](char16_t unit) {
            return (unit < u' ' && kSpaces.find(unit) == kSpaces.npos) || unit == 0xFFFE || unit == 0xFFFF;
        },
        u'\uFFFD');
    return units;
}

// After readable, the only units below the blank are tab, line feed and carriage return. They are
// written by number, such as "&#10;", because XML parsers turn bare ones in attributes into
// blanks.
void writeValue(String& text, const String& value)
{
    const String shown = readable(value);
    for (char16_t unit : shown.view()) {
        auto entity = std::find_if(std::begin(kEntities), std::end(kEntities),
            [unit](const Entity& each) { return each.unit == unit; });
        if (entity != std::end(kEntities))
            text += u"&" + String(entity->name) + u";";
        else if (unit < u' ')
            text += u"&#" + String::fromNumber(unit) + u";";
        else
            text += unit;
    }
}

// A section ends at the first "]]>", so a text that holds one is cut inside of it.
void writeSections(String& text, std::u16string_view content)
{
    while (!content.empty()) {
        std::size_t cut = content.find(kSectionEnd);
        // Cuts after the two brackets: "a]]>b" becomes a section with "a]]" and one with ">b",
        // which a reader joins again. Empty content writes no section.
        std::u16string_view part = content.substr(0, cut == content.npos ? cut : cut + 2);
        text += kSectionStart;
        text += part;
        text += kSectionEnd;
        content.remove_prefix(part.size());
    }
}

}

String XML::toXMLString(int indent) const
{
    String text;
    write(text, indent, 0);
    return text;
}

// A negative indent writes everything on one line; 0 breaks lines without blanks. Line breaks are
// added only around children, where reading trims them, so the text of an element without children
// comes back unchanged by the layout.
void XML::write(String& text, int indent, int margin) const
{
    text += u"<" + m_name;
    for (const Attribute& attribute : m_attributes) {
        text += u" " + attribute.name + u"=\"";
        writeValue(text, attribute.value);
        text += u"\"";
    }
    if (m_text.isEmpty() && m_children.empty()) {
        text += u"/>";
        return;
    }
    text += u">";
    writeSections(text, readable(m_text));
    auto startLine = [&](int blanks) {
        if (indent >= 0)
            text += u"\n" + String(std::u16string(static_cast<std::size_t>(blanks), u' '));
    };
    for (const XML& child : m_children) {
        startLine(margin + indent);
        child.write(text, indent, margin + indent);
    }
    if (!m_children.empty())
        startLine(margin);
    text += u"</" + m_name + u">";
}

}
