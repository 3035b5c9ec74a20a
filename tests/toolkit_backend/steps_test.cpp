/*
 * Lets a written list of user steps operate dialogs, then checks what the scripts heard and what
 * the controls hold at the end. follow() builds the dialog from a script, hands the steps to a
 * runner and shows the dialog; while it is shown, goOn() takes one step after another until "OK"
 * is clicked. When a step fails, goOn() keeps the message of the exception and has the dialog
 * closed, so that the test gets this message instead of its result.
 */
#include "standins/host/ui_runner.h"
#include "standins/windows/messages.h"
#include "standins/windows/window_messages.h"
#include "tests/framework/drawing/picture_fixture.h"
#include "tests/toolkit_backend/dialog_fixture.h"

namespace {

// A dialog "Ask" and a user who follows the steps of a file, as with --ui.
class Steps : public DialogTest
{
protected:
    Steps()
    {
        define("png", VxCore::Encoder::fromBinary(Zalmo::makePng(16)));
        run("log = []; function hear(element, event) {"
            "  element[event] = function () { log.push(this.type + ' ' + this.value) } }");
    }

    // Answers the script's last value when the dialog is closed.
    std::string follow(
        const std::string& elements, const std::string& script, const std::string& steps, const char* result)
    {
        // The elements stand between two commas, so a row must give at least one and end without a
        // comma. The script runs before the dialog is shown and finds it as d.
        run(("log = []; d = new Window(\"dialog { text: 'Ask', alignChildren: 'left', " + elements
            + ", ok: Button { text: 'OK' } }\");" + script)
                .c_str());
        // The first and the last step are added here: waiting for the dialog, and the click that
        // ends d.show().
        host::UiRunner runner(
            "steps", host::readUiSteps("steps", "wait \"Ask\"\n" + steps + "\nclick \"OK\""));
        complaint.clear();
        WindowsDriver::setUserGuide([&] { return goOn(runner); });
        run("d.show()");
        // The guide refers to the local runner, so it has to go before that does.
        WindowsDriver::setUserGuide({});
        return complaint.empty() ? run(result) : complaint;
    }

private:
    // A step that is not possible ends the dialog.
    bool goOn(host::UiRunner& runner)
    {
        try {
            return complaint.empty() && runner.goOn();
        } catch (const std::exception& error) {
            complaint = error.what();
            // Posted and not sent, so that this call can return before the dialog handles the
            // message.
            PostMessageW(GetActiveWindow(), WM_CLOSE, 0, 0);
            return true;
        }
    }

    // Empty as long as the steps work out. Once it is set, goOn() does not ask the runner again.
    std::string complaint;
};

}

TEST_F(Steps, ReachEveryKindOfControlWithMouseAndKeys)
{
    // The scroll bar shows how the steps add up: from 50, Right adds stepdelta 5 for 55, PageUp
    // takes off jumpdelta 20 for 35, End and Home go to 100 and 0, and the click at 200,25 adds 5
    // again.
    const struct
    {
        const char* elements;
        const char* script;
        const char* steps;
        // An expression that is evaluated after the dialog has closed.
        const char* result;
        const char* expected;
    } kCases[] = {
        { "width: Group { e: EditText { characters: 6 } }, height: Group { e: EditText { characters: 6 } }",
            "", "click \"height.e\"\ntype \"12\"\nkey Shift+Tab\ntype \"7\"",
            "d.width.e.text + ' ' + d.height.e.text", "7 12" },
        { "e: EditText { properties: { multiline: true, wantReturn: true }, preferredSize: [80, 60] }", "",
            "click \"e\"\ntype \"a\"\nkey Enter\ntype \"b\"", "d.e.text.split('\\n').join('/')", "a/b" },
        { "c: Checkbox { text: 'Lock' }, b: Button { text: 'Go' }",
            "hear(d.c, 'onClick'); hear(d.b, 'onClick')",
            "click \"Lock\"\nkey Space\nkey Tab\nkey Space\nclick \"b\"", "log",
            "checkbox true,checkbox false,button undefined,button undefined" },
        // Nothing is on, and the window itself has the buttons.
        { "o: RadioButton { text: 'O', enabled: false }, a: RadioButton { text: 'A' }, b: RadioButton { "
          "text: 'B', enabled: false }, c: RadioButton { "
          "text: 'C' }",
            "hear(d.a, 'onClick'); hear(d.c, 'onClick')",
            "key Space\nkey Down\nkey Space\nkey Down\nkey Space\nclick \"C\"",
            "log.length + ' ' + d.c.value", "4 true" },
        { "l: DropDownList { title: 'Mode', properties: { items: ['Normal', 'Screen', 'Color'] } }", "",
            "click \"l\"\nclick \"Screen\"\nkey Down", "d.l.selection", "Color" },
        { "l: ListBox { properties: { multiselect: true, items: ['Sea', 'Sky', 'Sun'] } }", "",
            "click \"Sea\"\nkey Shift+Down", "d.l.selection", "Sea,Sky" },
        { "s: Slider { value: 0, maxvalue: 5, preferredSize: [200, 20] }", "hear(d.s, 'onChange')",
            "click \"s\"\nkey Left", "log.length + ' ' + (d.s.value > 2 && d.s.value < 3)", "2 true" },
        { "s: Scrollbar { value: 50, stepdelta: 5, jumpdelta: 20, preferredSize: [200, 16] }",
            "hear(d.s, 'onChange')", "key Right\nkey PageUp\nkey End\nkey Home\nclick 200,25", "log",
            "scrollbar 55,scrollbar 35,scrollbar 100,scrollbar 0,scrollbar 5" },
        { "i: IconButton { properties: { toggle: true } }, p: Image { }",
            "d.i.image = d.p.image = png; hear(d.i, 'onClick'); hear(d.p, 'onClick')",
            "click \"i\"\nkey Space\nclick \"p\"", "log",
            "iconbutton true,iconbutton false,image undefined" },
        { "t: Panel { type: 'tabbedpanel', a: Panel { type: 'tab', text: 'First', e: Checkbox { } },"
          " b: Panel { type: 'tab', text: 'Second', e: Checkbox { } } }",
            "", "click \"Second\"\nclick \"e\"", "d.t.a.e.value + ' ' + d.t.b.e.value", "false true" },
    };
    for (const auto& each : kCases)
        EXPECT_EQ(follow(each.elements, each.script, each.steps, each.result), each.expected)
            << each.elements << '\n'
            << each.steps;
}

TEST_F(Steps, SayWhatThereIsWhenTheyAreNotPossible)
{
    const WindowsDriver::FrozenClock clock;
    // The result can be empty because the complaint comes back in its place. The hidden slider g.s
    // is not in the list. The slider that the script adds has no name, so it appears with its type
    // and its place, where the compared part stops.
    EXPECT_THAT(
        follow("e: EditText { text: 'a' }, g: Group { s: Slider { visible: false }, t: EditText { } }",
            "d.add('slider')", "wait \"Nothing\"", ""),
        testing::HasSubstr(
            "the active window is \"Ask\" with \"a\", \"OK\"; its elements are e (edittext), g "
            "(group), g.t (edittext), ok (button), slider at "));
}
