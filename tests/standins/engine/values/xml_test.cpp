/*
 * Checks the XML reader against the writer's own output, against foreign text with comments and
 * entities, and against malformed documents, which must give no tree and a syntax error.
 */
#include "standins/engine/xml.h"

#include <gtest/gtest.h>

using VxCore::Error;
using VxCore::String;
using VxCore::XML;

TEST(Xml, ReadsWhatItWrites)
{
    XML root(u"break");
    // append() hands back the new child, so setText() fills source and not root. The text contains
    // "]]>", which would end a CDATA section early if written as it is.
    root.setAttribute(u"engine", u"a \"<&>\n'")
        .append(XML(u"source"))
        .setText(u"if (a[b[0]]>1 && x) // ä]]>");
    root.append(XML(u"empty"));
    for (int indent : { -1, 2 }) {
        auto read = XML::parse(root.toXMLString(indent));
        ASSERT_TRUE(read);
        EXPECT_EQ(read->get(u"@engine"), u"a \"<&>\n'");
        EXPECT_EQ(read->get(u"source"), u"if (a[b[0]]>1 && x) // ä]]>");
        EXPECT_EQ(read->toXMLString(), root.toXMLString());
    }
}

TEST(Xml, ReadsDocumentsOfOthers)
{
    auto read =
        XML::parse("<?xml version='1.0'?><!-- a --><a x = '1&#x41;'>\n <b><c y=\"&lt;\">t&amp;<!-- - -->u"
                   "</c></b>\n</a >\n");
    ASSERT_TRUE(read);
    // The path b/d does not exist and adds nothing to the joined text. The comment inside c does
    // not break its text, which reads "t&u".
    EXPECT_EQ(read->get(u"@x") + read->get(u"b/c/@y") + read->get(u"b/c") + read->get(u"b/d/@y"), u"1A<t&u");

    const std::string deep(100000, '<');
    for (const std::string& text : { std::string(), std::string("<a>"), std::string("<a></b>"),
             std::string("<a/><b/>"), std::string("<a x=1/>"), std::string("<a>&nosuch;</a>"),
             std::string("<!DOCTYPE a><a/>"), std::string("<a>&#x110000;</a>"), deep }) {
        Error error;
        EXPECT_FALSE(XML::parse(text, &error)) << text.substr(0, 50);
        EXPECT_EQ(error.getCode(), VxCore::kSyntaxError);
    }
}
