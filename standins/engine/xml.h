#pragma once

#include "standins/engine/error.h"
#include "standins/engine/string.h"
#include <optional>
#include <vector>

namespace VxCore {

// An XML element with its attributes, its text and its children. Text and children are kept apart: what
// stands between two children is joined to one text.
class STANDIN_API XML
{
public:
    explicit XML(const String& name = {});

    // The root element of a document; nothing, and an entry in the error, when it is not well-formed.
    static std::optional<XML> parse(const String& text, Error* error = nullptr);

    const String& getName() const { return m_name; }
    void setName(const String& name) { m_name = name; }

    // "@name" stands for an attribute, "child/grandchild" for the first element there, "" for this one. What
    // is missing reads as an empty text.
    String get(const String& path) const;
    bool isTrue(const String& path) const { return get(path) == u"true"; }
    const XML* find(const String& path) const;

    XML& setAttribute(const String& name, const String& value);
    XML& setText(const String& text);
    // Gives the child back, for more.
    XML& append(XML child);

    struct Attribute
    {
        String name;
        String value;
    };
    const std::vector<Attribute>& getAttributes() const { return m_attributes; }
    const std::vector<XML>& getChildren() const { return m_children; }

    // On one line with -1, otherwise each element on a line of its own and its children that much further in.
    String toXMLString(int indent = -1) const;

private:
    void write(String& text, int indent, int margin) const;

    String m_name;
    String m_text;
    std::vector<Attribute> m_attributes;
    std::vector<XML> m_children;
};

}
