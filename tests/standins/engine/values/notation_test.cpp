/*
 * Checks how notation text becomes members of a live object or elements of an array. The object
 * test reads members back by name through read(), while Group counts children it makes itself. The
 * error test compares the code, line and offset of a failure, and the array test also looks at
 * what a failed parse leaves behind.
 */
#include "standins/engine/live_object.h"
#include <gmock/gmock.h>

using namespace VxCore;

namespace {

// Makes its children itself, as a dialog does, and counts them.
struct Group : LiveObject
{
    Group()
        : LiveObject("Group")
    {
    }
    // Two objects are nested in the first test but the count ends at 1, so the one written without
    // a class name does not come through this branch.
    int createLocal(const String& className, LiveObject*& object) override
    {
        if (className != "Group")
            return LiveObject::createLocal(className, object);
        object = new Group;
        ++children;
        return kDone;
    }
    int children = 0;
};

Variant read(LiveObject& object, const char* name)
{
    Variant value;
    EXPECT_EQ(object.get(name, value), kDone) << name;
    return value;
}

}

TEST(Notation, WritesMembersIntoAnObject)
{
    Group group;
    Error error;
    ASSERT_EQ(group.parse(
                  u"  { text: 'a\\tb\\u00fc\\'', \"two words\": -1.5e1, /* why */ list: [1, [true], null,],\n"
                  u"properties: { name: \"ok\" }, // a child\n inner: Group { depth: 0x10 }, }\n",
                  &error),
        kDone)
        << error.getFullText().toUtf8();

    EXPECT_EQ(read(group, "text"), Variant(u"a\tb\xFC'"));
    EXPECT_EQ(read(group, "two words"), Variant(-15));
    EXPECT_EQ(read(group, "list"), Variant(Array { 1, Array { true }, nullptr }));
    EXPECT_EQ(read(*read(group, "properties").getLiveObject(), "name"), Variant("ok"));
    EXPECT_EQ(read(*read(group, "inner").getLiveObject(), "depth"), Variant(16));
    EXPECT_EQ(group.children, 1);
}

TEST(Notation, SaysWhereItIsWrong)
{
    // Lines and offsets count from 0, and offsets run through the whole text: in the second row
    // the 2 stands at 11. Text that ends too early is reported at its end. Five characters precede
    // the brackets, so 105 is the 101st bracket, where nesting is refused.
    const struct
    {
        std::string text;
        int code;
        int line;
        int offset;
    } cases[] = {
        { "text", kSyntaxError, 0, 0 },
        { "{ a: 1,\n b 2 }", kSyntaxError, 1, 11 },
        { "{ a: 'open }", kSyntaxError, 0, 12 },
        { "{ a: alert() }", kSyntaxError, 0, 5 },
        { "{ a: 1 } b", kSyntaxError, 0, 9 },
        { "{ a: '\\u12' }", kSyntaxError, 0, 8 },
        { "{ a:\n Nobody { } }", kUnknownMember, 1, 6 },
        { "{ a: " + std::string(100000, '['), kSyntaxError, 0, 105 },
        { "{", kSyntaxError, 0, 1 },
        { "{ a:", kSyntaxError, 0, 4 },
    };
    for (const auto& [text, code, line, offset] : cases) {
        std::string start = text.substr(0, 30);
        LiveObject object;
        Error error;
        EXPECT_EQ(object.parse(text, &error), code) << start;
        ASSERT_EQ(error.getCode(), code) << start;
        EXPECT_EQ(error.getTop().line, line) << start;
        EXPECT_EQ(error.getTop().offset, offset) << start;
        EXPECT_EQ(error.getTop().source, String(text)) << start;
        EXPECT_EQ(object.parse(text), code);
    }
}

TEST(Notation, ReadsArrays)
{
    const Array expected { 10, 20.5, "x" };
    for (const char* text : { "[10, 20.5, 'x']", " 10,20.5 , \"x\" " }) {
        // The 1 must be gone afterwards, since parsing replaces elements and does not append.
        Array array { 1 };
        EXPECT_EQ(array.parse(text), kDone) << text;
        EXPECT_EQ(array, expected) << text;
    }
    // "[1, 2" fails after two good elements, and even those must not get in.
    Array untouched { 1 };
    for (const char* text : { "[1, 2", "[1] 2", "1 2", "word", "{ a: 1 ]" })
        EXPECT_EQ(untouched.parse(text), kSyntaxError) << text;
    EXPECT_EQ(untouched, Array { 1 });
}
