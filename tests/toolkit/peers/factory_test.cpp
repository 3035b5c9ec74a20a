/*
 * Asks the factory of the test back end for its services: looking up resources by name, default
 * measures, theme brushes and pens, and the prompt dialog. The lookups go through dictionaries
 * built on the spot, and the prompt through a handler that stands in for the user.
 */
#include "standins/engine/dialogs.h"
#include "tests/toolkit/toolkit_test.h"

using namespace Vantix;

namespace {

class Factories : public ToolkitTest
{
};

TEST_F(Factories, FindTheFirstResourceOfAName)
{
    // An empty row ends each table, as a null pointer ends the list of named entries.
    constexpr ResourceDictionary::Row kImages[] = { { "open", 1, 10 }, { "close", 2, 10 }, {} };
    constexpr ResourceDictionary::Row kMore[] = { { "open", 3, 20 }, { "Save", 4, 20 }, {} };
    // Static, since the constexpr array below holds its address, and the address of an automatic
    // variable is no constant expression.
    static constexpr ResourceDictionary::NamedEntry kEntry { "dialog" };
    constexpr const ResourceDictionary::NamedEntry* kEntries[] = { &kEntry, nullptr };
    const ResourceDictionary first { .tag = &kImages, .namedEntries = kEntries, .resourceIds = kImages };
    const ResourceDictionary second { .tag = &first, .resourceIds = kMore };
    ResourceNameService& names = backEnd.getResourceNameService();
    // Tables are searched in the order they were added: open is in both and gives id 1, not 3.
    // Case counts, so Save is found and save is not.
    names.addNameTable(first);
    names.addNameTable(second);

    ResourceReference found;
    EXPECT_TRUE(names.findResourceByName("open", found));
    EXPECT_EQ(found.id, 1);
    EXPECT_TRUE(names.findResourceByName("Save", found));
    EXPECT_EQ(found.tag, &first);
    EXPECT_FALSE(names.findResourceByName("save", found));
    EXPECT_STREQ(ResourceNameService::findNameForId(kImages, 2), "close");
    const void* tag = nullptr;
    EXPECT_EQ(names.findNamedEntry("dialog", tag), &kEntry);
    EXPECT_EQ(tag, &kImages);
    EXPECT_FALSE(names.findNamedEntry("open", tag));
}

TEST_F(Factories, KnowTheUsualMeasures)
{
    EXPECT_EQ(run("[root.orientation, root.alignChildren, root.spacing, root.margins, "
                  "root.preferredSize].join(';')"),
        "row;center;10;0,0,0,0;1,1");
    EXPECT_EQ(frameworkInfo().getWindowTypeInset(*root), (Size { 10, 10 }));
    EXPECT_FALSE(backEnd.newThemeBrush(1) || backEnd.newThemePen(1, 2));
}

TEST_F(Factories, AskTheUser)
{
    // The handler gets the default text in answer and extends it, which shows that Red went in and
    // the result came back.
    VxCore::Dialogs::setPromptHandler([](const String& title, const String& question, String& answer) {
        answer = title + ": " + question + " " + answer + "!";
        return question != "cancel";
    });
    String text = "Red";
    EXPECT_TRUE(backEnd.prompt("Color?", text, {}));
    EXPECT_EQ(text, "Script Prompt: Color? Red!");
    // The handler has changed its answer here too, but a cancelled prompt must leave the caller's
    // text alone.
    EXPECT_FALSE(backEnd.prompt("cancel", text, "Mine"));
    EXPECT_EQ(text, "Script Prompt: Color? Red!");
    // The handler is not tied to this fixture, so it would otherwise stay in place for later
    // tests.
    VxCore::Dialogs::setPromptHandler(nullptr);
}

}
