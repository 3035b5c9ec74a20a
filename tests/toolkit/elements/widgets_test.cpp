/*
 * Checks how elements made by scripts and their widgets keep in step, with a back end that writes
 * each call to a log. Until makeWidgets runs, an element holds its values itself; from then on
 * changes go to the widget, and what the user does comes back through script handlers.
 */
#include "tests/toolkit/toolkit_test.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Widgets : public ToolkitTest
{
};

TEST_F(Widgets, GetWhatWasWrittenBeforeThem)
{
    EXPECT_THAT(logOf("var s = root.add('sample', [1, 2, 11, 22], 'a'); s.text = 'b'; s.text"), IsEmpty());
    EXPECT_EQ(result, "b");
    makeWidgets();
    // Only the last text arrives: 'a' was overwritten before there was a widget to hear of it.
    EXPECT_THAT(backEnd.takeLog(),
        ElementsAre("group: made", "sample: made", "sample: layout ltr", "sample: text ltr",
            "sample: bounds 1,2,11,22", "sample: text b", "group: layout ltr", "group: text ltr"));
}

TEST_F(Widgets, AreToldOfChangesOnly)
{
    run("var s = root.add('sample', [1, 2, 11, 22], 'a')");
    makeWidgets();
    // Writing a value that is already there logs nothing, so location = [1, 2] is silent. x = 5
    // keeps the width of 10 (5 to 15), and width 30 then moves only the right edge, to 35.
    EXPECT_THAT(logOf("s.text = 'a'; s.text = 'b'; s.text = 'b'; s.location = [1, 2]; s.location.x = 5;"
                      "s.size.width = 30; s.enabled = true; s.visible = false; s.level = 9"),
        ElementsAre("sample: text b", "sample: bounds 5,2,15,22", "sample: bounds 5,2,35,22",
            "sample: enabled true", "sample: visible false"));
    EXPECT_EQ(run("s.bounds + ';' + s.visible"), "5,2,35,22;false");
}

TEST_F(Widgets, ReportWhatTheUserDoes)
{
    run("var s = root.add('sample', undefined, 'a'), log = [];"
        "s.onChanging = function () { log.push(this.text); }; s.onClick = function () { log.push('click'); "
        "}");
    makeWidgets();
    widgetOf(childAt(0)).type("typed");
    widgetOf(childAt(0)).click();
    EXPECT_EQ(run("log.join()"), "typed,click");
}

// A handler may take its own control away; the widget goes on a little.
TEST_F(Widgets, OutliveTheHandlerThatRemovesThem)
{
    run("root.add('sample').onClick = function () { root.remove(this); }");
    makeWidgets();
    RecordingWidget& widget = widgetOf(childAt(0));
    // The guard tells whether the widget outlived the click, and the reference keeps the removed
    // element for the last check.
    const Zalmo::AliveGuard<RecordingWidget> guard(widget);
    const Vantix::Ref<Vantix::ElementBase> element(&childAt(0));
    widget.click();
    ASSERT_TRUE(guard);
    EXPECT_FALSE(widget.isValid());
    EXPECT_FALSE(element->hasValidWidget());
}

// As for a dialog that is shown a second time.
TEST_F(Widgets, AreMadeAnewWithAllValues)
{
    run("var s = root.add('sample', [1, 2, 11, 22], 'a')");
    makeWidgets();
    childAt(0).releaseWidget();
    root->releaseWidget();
    // Drops the entries of the first making, so that a match below can only come from the second.
    backEnd.takeLog();
    makeWidgets();
    EXPECT_THAT(backEnd.takeLog(), testing::IsSupersetOf({ "sample: bounds 1,2,11,22", "sample: text a" }));
    EXPECT_EQ(widgetOf(childAt(0)).text, "a");
}

}
