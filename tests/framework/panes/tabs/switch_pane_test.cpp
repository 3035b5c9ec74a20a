/*
 * Switches a CSwitchPane between its pages and checks which children can be seen afterwards. The
 * fixture names "two" as the first page to show, and initializeTree() puts that choice into effect
 * once pages have been added. From then on the choice lives in the pane, so a switch starts from
 * what the one before it left.
 */
#include "framework/panes/tabs/switch_pane.h"

#include "framework/views/builders/view_builder.h"
#include "tests/framework/views/window_fixture.h"

namespace Zalmo {
namespace {

class SwitchPanes : public WindowFixture
{
protected:
    CCasePane& addPage(const char* id) { return *new CCasePane(pane, { .id = id }, id); }
    // One sign for each child in order, page or not.
    std::string shown() const
    {
        std::string all;
        for (uint32_t index = 0; index < pane.getChildCount(); ++index)
            all += pane.getChildAt(index)->isVisible() ? '+' : '-';
        return all;
    }

    CSwitchPane& pane = *new CSwitchPane(*window, { .frame = { 0, 0, 100, 80 } }, "two");
};

TEST_F(SwitchPanes, ShowOneOfTheirPages)
{
    EXPECT_EQ(pane.caseAt(1), nullptr);
    addPage("one");
    // This is no page: it stays visible throughout and is not counted, so "two" has index 2 though
    // it is the third child.
    new CPane(pane, ViewParameters());
    CCasePane& two = addPage("two");
    addPage("three");
    pane.initializeTree();
    EXPECT_EQ(shown(), "-++-");
    EXPECT_EQ(pane.getCurrentCase(), &two);
    EXPECT_EQ(pane.getCaseIndex(), 2u);
    EXPECT_EQ(pane.getCaseIdAt(3), CObjID("three"));

    struct Case
    {
        Hook change;
        const char* shown;
        uint32_t index;
    };
    // The rows build on each other. An index past the last page, an unknown id or deleting the
    // page in front leaves no page visible and gives index 0.
    for (const Case& each : std::initializer_list<Case> {
             { [&] { pane.setCaseId("three"); }, "-+-+", 3 },
             { [&] { pane.setCaseIndex(1); }, "++--", 1 },
             { [&] { pane.setCaseIndex(4); }, "-+--", 0 },
             { [&] { pane.setCaseIndex(2); }, "-++-", 2 },
             { [&] { pane.setCaseId("four"); }, "-+--", 0 },
             { [&] { pane.setCaseId("one"); }, "++--", 1 },
             { [&] { delete pane.caseAt(1); }, "+--", 0 },
         }) {
        each.change();
        EXPECT_EQ(shown(), each.shown);
        EXPECT_EQ(pane.getCaseIndex(), each.index);
    }
}

// Hears when it is hidden.
class LeavingPage : public CCasePane
{
public:
    using CCasePane::CCasePane;
    // The hook is emptied before it runs, so being hidden again during its own switch does not
    // start it twice.
    void onHide() override { run(std::exchange(onLeave, {})); }
    Hook onLeave;
};

TEST_F(SwitchPanes, ObeyWhoeverSwitchesMeanwhile)
{
    addPage("one");
    auto& two = *new LeavingPage(pane, { .id = "two" }, "");
    addPage("three");
    pane.initializeTree();
    two.onLeave = [&] { pane.setCaseId("one"); };
    // Hiding "two" asks for "one" in the midst of the switch to "three", and the later request
    // wins.
    pane.setCaseId("three");
    EXPECT_EQ(shown(), "+--");
    EXPECT_EQ(pane.getCaseId(), CObjID("one"));
}

TEST_F(SwitchPanes, LocalizeTheFirstTextOfAPage)
{
    CCasePane& page = *new CCasePane(pane, {}, "$$$/Test/Page=Paper");
    EXPECT_EQ(page.getCaseText().toStdString(), "Paper");
    // The constructor and the builder look the text up, but the setter keeps its string as it is.
    page.setCaseText("$$$/Test/Page=Paper");
    EXPECT_EQ(page.getCaseText().toStdString(), "$$$/Test/Page=Paper");

    CBuildContext context;
    context.define("view_id", "two").define("title", "$$$/Test/Page=Paper");
    const auto* builder = dynamic_cast<const CPaneBuilderBase*>(findBuilder("CCasePane"));
    const auto* built = dynamic_cast<CCasePane*>(builder->create(pane, context));
    EXPECT_EQ(built->getCaseText().toStdString(), "Paper");
    EXPECT_EQ(pane.findCase("two"), built);
}

}
}
