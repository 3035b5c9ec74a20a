/*
 * Checks where the keyboard is while a user works in dialogs and palettes, and what scripts hear
 * of it. Most tests hand `show` the elements of a dialog "Ask", a script, the user's steps and an
 * expression to evaluate at the end. The steps run while the dialog is open, and then OK is
 * clicked. Handlers write to the script variable `log` through `say`, which puts a blank after
 * each entry, so the order of events can be compared as one text. Tests with palettes alone call
 * `letUserWork` to have their steps carried out.
 */
#include "standins/windows/window.h"
#include "tests/toolkit_backend/controls_fixture.h"

using namespace WindowsDriver;

namespace {

class Keyboard : public Controls
{
protected:
    Keyboard()
    {
        // `note` writes "name+" when the element gets the keyboard and "name-" when it loses it.
        // It sets the handlers themselves, so a script that sets `onActivate` afterwards replaces
        // the entry and has to write its own.
        run("function note(element, name) {"
            "  element.onActivate = function () { say(name + '+') };"
            "  element.onDeactivate = function () { say(name + '-') } }");
    }
};

struct Case
{
    const char* elements;
    // Runs after the dialog is built and before it is shown, so it can use `d` and its elements.
    const char* script;
    // Before OK is clicked.
    std::function<void()> user;
    // A script expression, evaluated when the dialog is closed. It may read both the elements and
    // `log`.
    const char* result;
    const char* expected;
};

// Each inner list is pressed together, so { VK_CONTROL, VK_END } is one stroke. The strokes are
// copied into the function, since it is called long after the list given here is gone.
std::function<void()> pressing(std::vector<std::vector<INT>> strokes)
{
    return [strokes] {
        for (const std::vector<INT>& keys : strokes)
            pressKeys(keys);
    };
}

}

TEST_F(Keyboard, EditsTheTextOfAField)
{
    // A field of one line and one of three. The tests read the text through `escape` where line
    // breaks matter, and a break then appears as "%0A".
    constexpr const char* kField = "e: EditText { text: 'one two', characters: 10 }";
    constexpr const char* kLines =
        "e: EditText { text: 'one\\ntwo\\nthree', properties: { multiline: true }, preferredSize: [90, 90] }";
    // In the first case, Control+End and Shift+Home select "three", which the script reads when OK
    // is clicked. It puts "a\r\nb" in its place and then "!" behind that, so a second assignment
    // adds at the caret instead of replacing the first. The pair "\r\n" comes back as one "%0A".
    // The cases with Return show that it presses the default button if there is one, makes a new
    // line if there is none, and that Control+Return makes a line in either case, unless the field
    // is read-only.
    const Case kCases[] = {
        // What is selected by hand belongs to the script, also in the third line.
        { kLines,
            "d.ok.onClick = function () { say(d.e.textselection); d.e.textselection = 'a\\r\\nb';"
            " d.e.textselection = '!'; d.close() }",
            pressing({ { VK_CONTROL, VK_END }, { VK_SHIFT, VK_HOME } }), "log + escape(d.e.text)",
            "three one%0Atwo%0Aa%0Ab%21" },
        // Return alone presses OK, where that is the default button.
        { kLines, "", pressing({ { VK_CONTROL, VK_END }, { VK_CONTROL, VK_RETURN }, { 'A' } }),
            "escape(d.e.text)", "one%0Atwo%0Athree%0Aa" },
        { kLines,
            "d.defaultElement = null; d.ok.onClick = function () { d.close() };"
            " d.e.onChange = function () { say('done') }",
            pressing({ { VK_CONTROL, VK_END }, { VK_RETURN }, { 'A' }, { VK_RETURN } }),
            "log + escape(d.e.text)", "done one%0Atwo%0Athree%0Aa%0A" },
        { "e: EditText { text: 'one\\ntwo', properties: { multiline: true, readonly: true },"
          " preferredSize: [90, 90] }",
            "d.defaultElement = null; d.ok.onClick = function () { d.close() }",
            pressing({ { VK_CONTROL, VK_END }, { 'A' }, { VK_CONTROL, VK_RETURN } }), "escape(d.e.text)",
            "one%0Atwo" },
        { "e: EditText { characters: 10, properties: { enterKeySignalsOnChange: true } }",
            "d.e.onChange = function () { say(this.text) }",
            pressing({ { 'A' }, { VK_RETURN }, { 'B' }, { VK_TAB } }), "log", "a " },
        // A chat sends what was written.
        { "e: EditText { properties: { multiline: true, wantReturn: true, enterKeySignalsOnChange: true },"
          " preferredSize: [90, 90] }",
            "d.defaultElement = null; d.ok.onClick = function () { d.close() };"
            " d.e.onChange = function () { say(escape(this.text)); this.text = '' }",
            pressing({ { 'A' }, { VK_CONTROL, VK_RETURN }, { 'B' }, { VK_RETURN }, { VK_RETURN }, { 'C' } }),
            "log + d.e.text", "a%0Ab c" },
        // A script corrects what is typed.
        { kField, "d.e.onChanging = function () { this.text = this.text.toUpperCase() }",
            [] { type(u"abc"); }, "d.e.text", "ABC" },
        { kLines, "d.e.onChanging = function () { this.text = this.text.toUpperCase() }",
            [] {
                // The whole text is selected at first. Down gives up the selection, so that typing
                // adds to the third line and does not replace everything.
                pressKeys({ VK_DOWN });
                type(u"abc");
            },
            "escape(d.e.text)", "ONE%0ATWO%0ATHREEABC" },
        { kField, "d.e.onChanging = function () { this.text = this.text.substr(0, 2) }", [] { type(u"abc"); },
            "d.e.text", "ab" },
        // A character of two halves is one.
        { kField, "d.e.onChanging = function () { say(escape(this.text)) }", [] { type(u"\U0001F58C"); },
            "log", "%uD83D%uDD8C " },
        // The whole text is selected when the field gets the keyboard.
        { kField, "", pressing({ { 'A' }, { VK_CONTROL, 'Z' } }), "d.e.text", "one two" },
        { kField, "", pressing({ { VK_CONTROL, VK_HOME }, { 'A' } }), "d.e.text", "aone two" },
        { kField, "", pressing({ { VK_CONTROL, VK_END }, { 'A' } }), "d.e.text", "one twoa" },
        { kField, "", pressing({ { VK_END }, { VK_CONTROL, VK_BACK } }), "d.e.text", "one " },
        { kField, "", pressing({ { VK_HOME }, { VK_CONTROL, VK_DELETE } }), "d.e.text", "two" },
        { kField, "", pressing({ { VK_CONTROL, 'X' }, { VK_CONTROL, 'V' }, { VK_CONTROL, 'V' } }), "d.e.text",
            "one twoone two" },
        // By then its menu can cut it out.
        { "a: EditText { characters: 10 }, e: EditText { text: 'one two', characters: 10 }", "",
            [] {
                // The right click gives the field the keyboard and so selects its text. Cutting
                // then leaves nothing between the parentheses.
                clickText(u"one two", VK_RBUTTON);
                clickText(u"Cut");
            },
            "'(' + d.e.text + ')'", "()" },
    };
    for (const Case& each : kCases)
        EXPECT_EQ(show(each.elements, each.script, each.user, each.result), each.expected)
            << each.elements << each.script;
}

TEST_F(Keyboard, PressesTheButtonThatHasIt)
{
    // Without Tab the keyboard is in the field and Return goes to the default button, OK. One Tab
    // reaches OK itself and a second one Cancel, which then takes Return although it is not the
    // default.
    for (const auto& [tabs, result] : { std::pair { 0, "1" }, { 1, "1" }, { 2, "2" } }) {
        run("d = new Window(\"dialog { text: 'Ask', e: EditText { characters: 10 }, ok: Button { text: 'OK' "
            "}, cancel: Button { text: 'Cancel' } }\")");
        waitForWindow(u"Ask");
        for (int i = 0; i < tabs; ++i)
            pressKeys({ VK_TAB });
        pressKeys({ VK_RETURN });
        EXPECT_EQ(run("d.show()"), result) << tabs;
    }
}

TEST_F(Keyboard, StaysWhereItIsWhenAnElementCannotHaveIt)
{
    // The button "Go" comes first and has the keyboard when its handler runs, so it is the one to
    // keep it when the script's wish cannot be met.
    constexpr const char* kElements =
        "go: Button { text: 'Go' }, e: EditText { characters: 10 }, s: StaticText { text: 'S' },"
        " g: Group { x: EditText { characters: 10 } }";
    // The expected text tells whether "go", "e" and "x" are active, in this order. In the last row
    // "x" itself is enabled, but the group around it is not.
    for (const auto& [script, expected] : {
             std::pair { "d.e.active = true", "false,true,false" },
             { "d.e.enabled = false; d.e.active = true", "true,false,false" },
             { "d.e.visible = false; d.e.active = true", "true,false,false" },
             { "d.s.active = true", "true,false,false" },
             { "d.g.enabled = false; d.g.x.active = true", "true,false,false" },
         }) {
        const std::string handler = std::string("d.go.onClick = function () { ") + script
            + "; say([d.go, d.e, d.g.x].map(function (each) { return each.active })) }";
        EXPECT_EQ(show(
                      kElements, handler, [] { clickText(u"Go"); }, "log"),
            std::string(expected) + ' ')
            << script;
    }
    // Nor does a dialog open without it.
    EXPECT_EQ(show(
                  "a: EditText { characters: 10 }, e: EditText { characters: 10 }",
                  "d.e.active = true; d.e.enabled = false", [] { type(u"x"); }, "d.a.text"),
        "x");
}

// The user types "ab" in the first field, presses the button, and goes on with Tab and "xy".
TEST_F(Keyboard, ComesBackToWhatWasDisabledForAWhile)
{
    // If disabling lost the keyboard, the rest of the typing would go nowhere. If the field got it
    // back with its text selected, "b" would replace "a", and the result would begin with "b".
    const auto typeInBothFields = [] {
        type(u"ab");
        clickText(u"Go");
        pressKeys({ VK_TAB });
        type(u"xy");
    };
    // A palette that opens and closes while the element is disabled, so that windows change at the
    // worst moment.
    run("function showProgress() { var p = new Window('palette', 'Busy'); p.show(); p.close() }");
    for (const char* what : { "d", "d.g", "this" })
        for (const char* handler : { "d.g.go.onClick", "d.g.e.onChanging" })
            for (const char* meanwhile : { "", "showProgress();" }) {
                // For example: d.g.go.onClick = function () { d.g.enabled = false;
                // showProgress();d.g.enabled = true }. All combinations of the three lists are
                // run, twelve in all, and each must give the same texts.
                const std::string work = std::string(handler) + " = function () { " + what
                    + ".enabled = false; " + meanwhile + what + ".enabled = true }";
                EXPECT_EQ(show("g: Group { e: EditText { characters: 9 }, go: Button { text: 'Go' } },"
                               " f: EditText { characters: 9 }",
                              work, typeInBothFields, "d.g.e.text + ' ' + d.f.text"),
                    "ab xy")
                    << work;
            }
    // Also while the user goes on to the next field, or presses a button.
    for (const char* what : { "d", "this" })
        for (const char* button : { "Button", "Checkbox" }) {
            // Here the element is disabled just as the keyboard is on its way to another. The
            // change of "e" comes with Tab and that of "f" with the click on "Go". "Go" has to
            // appear once in the log: the click must not get lost while the dialog is disabled.
            const std::string work = std::string("d.go.onClick = function () { say('Go') };"
                                                 "d.e.onChange = d.f.onChange = function () { ")
                + what + ".enabled = false; " + what + ".enabled = true }";
            EXPECT_EQ(show(
                          std::string("e: EditText { characters: 9 }, f: EditText { characters: 9 }, go: ")
                              + button + " { text: 'Go' }",
                          work,
                          [] {
                              type(u"ab");
                              pressKeys({ VK_TAB });
                              type(u"xy");
                              // The button is pressed with the mouse while the handler of "f" is
                              // still to run, so the press has to outlast it.
                              clickText(u"Go");
                          },
                          "d.e.text + ' ' + d.f.text + ' ' + log"),
                "ab xy Go ")
                << button << ": " << work;
        }
    // Unless the script or the user has gone on elsewhere.
    EXPECT_EQ(
        show(
            "e: EditText { characters: 9 }, f: EditText { characters: 9 }",
            "d.e.onChanging = function () { this.enabled = false; d.f.active = true; this.enabled = true }",
            [] { type(u"abc"); }, "d.e.text + ' ' + d.f.text"),
        "a bc");
}

// A form enables its button as soon as it knows enough, and the user is on his way to the next field.
TEST_F(Keyboard, StaysWithTheUserWhenWhatHadItBeforeIsEnabledAgain)
{
    EXPECT_EQ(
        show(
            "apply: Button { text: 'Apply' }, e: EditText { characters: 9 }, f: EditText { characters: 9 }",
            "d.apply.onClick = function () { say('Apply'); this.enabled = false };"
            "d.e.onChange = function () { d.apply.enabled = true }",
            [] {
                // Disables the button that has the keyboard. Tab must still lead on from there to
                // the first field.
                clickText(u"Apply");
                pressKeys({ VK_TAB });
                type(u"a");
                pressKeys({ VK_TAB });
                // The button has just been enabled again by the change of the first field. If it
                // took the keyboard back, these letters would be missing in the second field, and
                // the blank would press it a second time.
                type(u"my note");
            },
            "d.e.text + ', ' + d.f.text + ', ' + log"),
        "a, my note, Apply ");
}

// What a field has to say when the user leaves it comes first, and then he is where he wanted to go.
TEST_F(Keyboard, GoesOnAfterTheQuestionOfAField)
{
    // Lets message boxes appear as windows, which the steps can wait for and answer.
    setMessageBoxHandler(showMessageBox);
    // Serves both kinds of questions below, as both have the title "Help" and a button "OK".
    const auto answer = [] {
        waitForWindow(u"Help");
        clickText(u"OK");
    };
    const auto clickControl = [] { clickText(u"Do"); };
    const auto pressTab = [] { pressKeys({ VK_TAB }); };
    // The list needs a selection, or it would show no "Do" to click. Click and change write the
    // same word, so the log counts how often the control was used.
    constexpr const char* kEvents = "if (d.c.type == 'dropdownlist') d.c.selection = 0; d.c.onClick = "
                                    "d.c.onChange = function () { say('used') };";
    // The user changes the field and leaves it for the control, the question comes up, and after
    // the answer the control must have been used as if nothing had come between. The expected text
    // is that of the field, that of the control and the log. A list box has no text, hence
    // "undefined", and it hears both a click and a change.
    const struct
    {
        const char* control;
        // The step that takes the user out of the field and so brings up the question.
        std::function<void()> leave;
        // What the user does after the answer, without clicking the control again. Down and Return
        // work on the list that the first click was meant to open.
        std::function<void()> goOn;
        const char* expected;
    } kCases[] = {
        { "EditText { text: 'old', characters: 9 }", pressTab, [] { type(u"xy"); }, "a xy used " },
        { "Button { text: 'Do' }", clickControl, [] {}, "a Do used " },
        { "Checkbox { text: 'Do' }", clickControl, [] {}, "a Do used " },
        { "RadioButton { text: 'Do' }", clickControl, [] {}, "a Do used " },
        { "ListBox { properties: { items: ['Do', 'Not'] } }", clickControl, [] {}, "a undefined used used " },
        { "DropDownList { properties: { items: ['Do', 'Not'] } }", clickControl,
            pressing({ { VK_DOWN }, { VK_RETURN } }), "a  used " },
    };
    for (const char* question : { "Window.alert('Hint', 'Help')",
             "new Window(\"dialog { text: 'Help', ok: Button { text: 'OK' } }\").show()" })
        for (const auto& each : kCases)
            EXPECT_EQ(show(
                          std::string("e: EditText { characters: 9 }, c: ") + each.control,
                          std::string(kEvents) + "d.e.onChange = function () { " + question + " }",
                          [&] {
                              // The field has to be changed, or leaving it would raise no
                              // question.
                              type(u"a");
                              each.leave();
                              answer();
                              each.goOn();
                              // The question has a button "OK" as well. Waiting for the dialog
                              // makes sure that the click which follows these steps meets the
                              // right one.
                              waitForWindow(u"Ask");
                          },
                          "d.e.text + ' ' + d.c.text + ' ' + log"),
                each.expected)
                << each.control << question;
}

// Also when it only flashes up, and had the keyboard itself.
TEST_F(Keyboard, GoesOnAfterAPaletteThatTookIt)
{
    EXPECT_EQ(show(
                  "e: EditText { characters: 9 }, f: EditText { characters: 9 }",
                  "d.e.onChange = function () { p = new Window(\"palette { e: EditText { } }\");"
                  " p.e.active = true; p.show(); p.close() }",
                  [] {
                      // The change is told when Tab leaves the first field, so the palette comes
                      // and goes on the way to the second. "b" must arrive there.
                      type(u"a");
                      pressKeys({ VK_TAB });
                      type(u"b");
                  },
                  "d.e.text + ' ' + d.f.text"),
        "a b");
}

// A script complains about what was entered, and sends the user where it can be put right.
TEST_F(Keyboard, GoesWhereAScriptSendsItAfterTheQuestionOfAField)
{
    setMessageBoxHandler(showMessageBox);
    constexpr const char* kElements =
        "e: EditText { characters: 9 }, f: EditText { characters: 9 },"
        " b: Button { text: 'Do' }, l: DropDownList { properties: { items: ['Two'] } }";
    // Two braces stay open. Each `send` below closes them after it has named the element that gets
    // the keyboard.
    const std::string handlers =
        "d.l.selection = 0; d.b.onClick = function () { say('done') }; d.e.onChange = function () {"
        " if (isNaN(this.text)) { Window.alert('Hint', 'Help'); ";
    // Sent back to the first field, the user finds "a" selected, and "12" replaces it. Sent to the
    // second, he leaves "a" as it is. The log must stay empty: the click on the button that led to
    // the question is dropped, since the script has decided otherwise.
    for (const auto& [send, expected] :
        { std::pair { "this.active = true } }", "12,," }, { "d.f.active = true } }", "a,12," } })
        for (const char16_t* next : { u"", u"Do", u"Two" })
            EXPECT_EQ(show(
                          kElements, handlers + send,
                          [next] {
                              // Not a number, so the handler asks. With "12" in the field it would
                              // keep quiet, and the dialog can be closed afterwards.
                              type(u"a");
                              *next ? clickText(next) : pressKeys({ VK_TAB });
                              waitForWindow(u"Help");
                              clickText(u"OK");
                              type(u"12");
                          },
                          "d.e.text + ',' + d.f.text + ',' + log"),
                expected);
}

// Going to another program leaves the field, too, and its question comes while the dialog is told.
TEST_F(Keyboard, ComesBackAfterAQuestionThatCameWhileTheUserLeft)
{
    // The question closes itself as soon as it is activated, so no step has to answer it.
    EXPECT_EQ(show(
                  "e: EditText { characters: 9 }",
                  "d.e.onChange = function () { var q = new Window('dialog', 'Q');"
                  " q.onActivate = function () { q.close() }; q.show() }",
                  [] {
                      type(u"a");
                      // Both switches are lined up with the typing, as calling them right away
                      // would come before the dialog is open. The "b" must follow the "a" in the
                      // same field, without replacing it.
                      afterThat([] { switchApplication(false); });
                      afterThat([] { switchApplication(true); });
                      type(u"b");
                  },
                  "d.e.text"),
        "ab");
}

// A preview comes up beside the dialog. It takes over only where the script has made an element of it active.
TEST_F(Keyboard, StaysWithWhatTheUserWorksIn)
{
    // The palette is shown at the first letter. Either all three letters stay in the dialog, or
    // "a" stays and "bc" goes to the element that was made active. In the last row an earlier
    // choice, already used by one showing, must give way to the new one.
    for (const auto& [script, expected] : {
             std::pair { "", "abc " },
             { "p.e.active = true", "a bc" },
             { "p.f.active = true; p.show(); p.hide(); p.e.active = true", "a bc" },
         }) {
        run("p = new Window(\"palette { text: 'Preview', e: EditText { characters: 9 }, f: EditText { } }\");"
            "p.frameLocation = [10, 10]");
        run(script);
        EXPECT_EQ(show(
                      "e: EditText { characters: 9 }", "d.e.onChanging = function () { p.show() }",
                      [] {
                          type(u"abc");
                          // Brings the dialog back to the front in the cases where the palette has
                          // taken over, so that OK can be clicked there.
                          afterThat([] { SetActiveWindow(findWindow(u"Ask")); });
                      },
                      "d.e.text + ' ' + p.e.text"),
            expected);
        run("p.hide()");
    }
}

// A palette that belongs to a dialog comes up with it.
TEST_F(Keyboard, GoesToTheDialogThatShowsAPaletteWhenItComesUp)
{
    run("p = new Window(\"palette { text: 'Helper', s: StaticText { text: 'Hint' } }\")");
    // A single "+" also proves that the palette did not take the activation. If it had, the dialog
    // would be activated a second time on coming back.
    EXPECT_EQ(show(
                  "e: EditText { characters: 9 }", "d.onActivate = function () { say('+'); p.show() }",
                  [] { type(u"ab"); }, "d.e.text + ' ' + log"),
        "ab + ");
    run("p.hide()");
}

// Also when the palette was open behind the dialog.
TEST_F(Keyboard, IsNotCoveredByAPaletteThatWasGivenNoPlace)
{
    for (const char* before : { "", "p.show()" }) {
        run("p = new Window(\"palette { text: 'Preview', s: StaticText { text: 'Large' } }\")");
        run(before);
        // The log holds the distance from the right edge of the dialog to the left edge of the
        // palette, once for each letter. 0 means that they touch without overlapping, and the
        // second 0 that showing it again does not move it.
        EXPECT_EQ(
            show(
                "e: EditText { characters: 9 }",
                "d.e.onChanging = function () { p.show(); say(p.frameLocation.x - d.frameBounds.right) }",
                [] { type(u"ab"); }, "d.e.text + log"),
            "ab0 0 ")
            << before;
        run("p.hide()");
    }
    // Where no place beside the dialog is free, it leaves the field in sight.
    for (const auto& [align, place] : { std::pair { "left", "right" }, { "right", "left" } }) {
        run("p = new Window(\"palette { text: 'Preview', preferredSize: [900, 600] }\")");
        // The dialog is too wide to leave room for 900 pixels beside it. The palette then goes to
        // the side where the field is not: a place of 0 is the left edge, and anything else counts
        // as right.
        EXPECT_EQ(show(
                      "e: EditText { characters: 9 }",
                      std::string("d.preferredSize = [1800, 900]; d.alignChildren = '") + align
                          + "'; d.e.onChanging = function () { p.show();"
                            " say(p.frameLocation.x ? 'right' : 'left') }",
                      [] { type(u"a"); }, "log"),
            std::string(place) + ' ');
        run("p.hide()");
    }
    // The user may want it there.
    run("p = new Window(\"palette { text: 'Preview', s: StaticText { text: 'Large' } }\")");
    // The first letter shows the palette next to the dialog, at 0. After the user has moved it by
    // 50 to the left, showing it again must leave it at -50, although it now covers part of the
    // dialog.
    EXPECT_EQ(show(
                  "e: EditText { characters: 9 }",
                  "d.e.onChanging = function () { p.show(); say(p.frameLocation.x - d.frameBounds.right) }",
                  [] {
                      type(u"a");
                      // The place is asked for in a step of its own, because the palette does not
                      // exist on the screen until "a" is typed.
                      afterThat([] {
                          const RECT palette = stateOf(findWindow(u"Preview")).place;
                          // A point in the title bar, where a window can be taken hold of.
                          const POINT caption { palette.left + 30, palette.top + 10 };
                          drag({ caption, { caption.x - 50, caption.y } });
                      });
                      // Dragging has activated the palette, and "b" is meant for the dialog.
                      afterThat([] { SetActiveWindow(findWindow(u"Ask")); });
                      type(u"b");
                  },
                  "d.e.text + log"),
        "ab0 -50 ");
    // Nothing is beside itself.
    run("p = new Window(\"palette { text: 'Preview', e: EditText { characters: 9 } }\"); p.show();"
        "var place = p.location.x; p.e.active = true; log = '';"
        "p.e.onChanging = function () { p.show(); say(p.location.x - place) }");
    type(u"ab");
    // No dialog is open whose `show` would carry out the typing, so it is done here.
    letUserWork();
    EXPECT_EQ(run("log"), "0 0 ");
}

// A window hears of each time it comes back, its elements of where the keyboard goes in it.
TEST_F(Keyboard, IsToldToWhoeverGetsIt)
{
    setMessageBoxHandler(showMessageBox);
    constexpr const char* kElements =
        "e: EditText { characters: 10 }, f: EditText { characters: 10 }, more: Button { text: 'More' }";
    // Runs before the script of each case, which can therefore put its own handler in place of one
    // of these.
    constexpr const char* kNotes = "note(d, 'd'); note(d.e, 'e'); note(d.f, 'f'); note(d.more, 'more');";
    // The first row is the plain course: the dialog hears first when it comes and last when it
    // goes, the field in between. A message box or an inner dialog takes the activation from the
    // window, which gives "d-" and later "d+". The element that had the keyboard hears nothing of
    // it, so "f-" and "more-" come after "d+", when OK is clicked. In the row with "busy", the
    // handler runs to its end before the field is told that it lost the keyboard.
    const Case kCases[] = {
        { kElements, "", [] {}, "log", "d+ e+ e- d- " },
        { kElements, "", pressing({ { VK_TAB } }), "log", "d+ e+ e- f+ f- d- " },
        // Also when the handler disables the field while it is busy. One that stays disabled is left.
        { kElements, "d.f.onActivate = function () { say('f+'); this.enabled = false; this.enabled = true };",
            pressing({ { VK_TAB } }), "log", "d+ e+ e- f+ f- d- " },
        { kElements, "d.f.onActivate = function () { say('f+'); this.enabled = false; say('busy') };",
            pressing({ { VK_TAB } }), "log", "d+ e+ e- f+ busy f- d- " },
        { kElements, "d.f.onActivate = function () { say('f+'); Window.alert('Hint', 'Help') };",
            [] {
                pressKeys({ VK_TAB });
                waitForWindow(u"Help");
                clickText(u"OK");
                // The click on OK that follows must meet the dialog, not the message box.
                waitForWindow(u"Ask");
            },
            "log", "d+ e+ e- f+ d- d+ f- d- " },
        { kElements,
            "d.more.onClick = function () {"
            " var i = new Window(\"dialog { text: 'Inner', x: EditText { characters: 5 } }\");"
            " note(i, 'i'); note(i.x, 'x'); i.show() };",
            [] {
                clickText(u"More");
                waitForWindow(u"Inner");
                // Closes the inner dialog, so "x-" and "i-" are written before the outer one is
                // told that it is back.
                pressKeys({ VK_ESCAPE });
                waitForWindow(u"Ask");
            },
            "log", "d+ e+ e- more+ d- i+ x+ x- i- d+ more- d- " },
    };
    for (const Case& each : kCases)
        EXPECT_EQ(
            show(each.elements, std::string(kNotes) + each.script, each.user, each.result), each.expected)
            << each.script;
}

TEST_F(Keyboard, IsTheWindowsWhereNothingElseCanHaveIt)
{
    // Built here and not by `show`, since a button would take the keyboard and the window itself
    // would get no keys.
    run("log = ''; d = new Window(\"dialog { text: 'Ask', s: StaticText { text: 'Press a key' } }\");"
        "d.addEventListener('keydown', function (event) { say(event.keyName) })");
    waitForWindow(u"Ask");
    pressKeys({ 'A' });
    pressKeys({ VK_ESCAPE });
    // The sum is worked out from left to right, so `log` is read after the dialog is closed. "2"
    // is the result of Escape, and the rest are the two keys.
    EXPECT_EQ(run("d.show() + log"), "2A Escape ");

    // Not what the user has left for it.
    run("a = new Window(\"palette { l: DropDownList { properties: { items: ['Red', 'Sky'] } } }\");"
        "b = new Window(\"palette { s: StaticText { text: 'Press a key' }, e: EditText { characters: 9 } "
        "}\");"
        "a.l.selection = 0; a.show(); b.show(); a.l.active = true; b.active = true; log = '';"
        "a.l.addEventListener('keydown', function (event) { say(event.keyName) })");
    // The list in the other palette was made active before, but its window is not in front. Down
    // there would change "Red" to "Sky".
    pressKeys({ VK_DOWN });
    // Leads from the window itself to its first field. The "s" then belongs there, while in the
    // list it would have chosen "Sky".
    pressKeys({ VK_TAB });
    type(u"s");
    letUserWork();
    EXPECT_EQ(run("[a.l.selection, b.e.text, log].join()"), "Red,s,");
}

TEST_F(Keyboard, IsKeptByPalettesThatAreLeft)
{
    // The palettes are placed 400 apart, so that neither covers the fields of the other. `note` is
    // set before they are shown, and `clickIn` empties the log before each click.
    run("function open(name, place) {"
        "  var p = new Window(\"palette { e: EditText { characters: 5 }, f: EditText { characters: 5 } }\");"
        "  p.text = name; note(p.e, name + '.e'); note(p.f, name + '.f'); p.show(); p.location = place; "
        "return p }"
        "a = open('A', [100, 100]); b = open('B', [500, 100])");
    // Works out where the field is on the screen from the place of its window and its bounds in
    // it, and clicks 9 pixels inside. The script gives both numbers as "x,y": `std::stoi` stops at
    // the comma, and the second call starts behind it.
    const auto clickIn = [this](const char* field) {
        const std::string place = run((std::string("log = ''; var r = ") + field
            + ".windowBounds, w = " + field + ".window.location; [w.x + r.left + 9, w.y + r.top + 9].join()")
                                          .c_str());
        click({ std::stoi(place), std::stoi(place.substr(place.find(',') + 1)) });
        letUserWork();
        return run("log");
    };
    EXPECT_EQ(clickIn("a.e"), "A.e+ ");
    EXPECT_EQ(clickIn("a.f"), "A.e- A.f+ ");
    // "A.f" is not told that it lost the keyboard, because it stays the active element of its
    // palette. It hears of it with the next line, when another field of the same palette is
    // clicked.
    EXPECT_EQ(clickIn("b.e"), "B.e+ ");
    EXPECT_EQ(clickIn("a.e"), "A.f- A.e+ ");
    run("log = ''; b.hide(); a.hide()");
    // Hiding "B" writes nothing, as the keyboard is in "A". Hiding "A" takes it from the field
    // that has it.
    EXPECT_EQ(run("log"), "A.e- ");
}
