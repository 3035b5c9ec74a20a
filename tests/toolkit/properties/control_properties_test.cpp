/*
 * Checks the values of controls as scripts and widgets see them: ranges, radio buttons, shortcut
 * keys, selected text and pictures. Scripts change the elements, first without widgets in some
 * tests, and the log then shows what a widget is told and in which order. Other steps change the
 * widget directly and read the result through the script, so both directions are covered.
 */
#include "tests/toolkit/control_test.h"
#include "toolkit/elements/vantix_base.h"
#include "toolkit/events/key_state.h"

using namespace Vantix;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class ControlValues : public ControlTest
{
};

TEST_F(ControlValues, StayBetweenTheirLimits)
{
    // A new limit drags the others along: minimum 70 lifts the value 50 to 70, and maximum 20 then
    // pulls value and minimum down to 20. Refused values such as 1 / 0 leave all three as they
    // were. The progress bar keeps 0 as its minimum, even after 5 is assigned. The function all
    // reads s when called, so it also serves the progress bar.
    expectAnswers({
        { "var s = root.add('slider', undefined, 50); function all() { return [s.value, s.minvalue, "
          "s.maxvalue]; }"
          "s.minvalue = 70; all()",
            "70,70,100" },
        { "s.maxvalue = 20; all()", "20,20,20" },
        { "s.minvalue = 0; s.maxvalue = 5; s.value = 7; all()", "5,0,5" },
        { "s.value = -3; all()", "0,0,5" },
        { "s.value = 'far'", "19" },
        { "s.minvalue = 1 / 0", "19" },
        { "all()", "0,0,5" },
        { "s = root.add('progressbar'); s.minvalue = 5; s.value = -5; all()", "0,0,100" },
        { "s.maxvalue = -1; all()", "0,0,0" },
        { "root.add('scrollbar').stepdelta = 'far'", "47" },
    });
}

TEST_F(ControlValues, ReachTheWidgetTogether)
{
    run("var s = root.add('scrollbar', undefined, 50, 0, 100, { name: 's' })");
    makeWidgets();
    // The widget gets value, minimum and maximum in one call. Raising the minimum to 70 therefore
    // takes two: first the value moves from 60 to 70 under the old minimum, then the minimum
    // follows, so the value is never below it.
    EXPECT_THAT(logOf("s.value = 60; s.minvalue = 70; s.stepdelta = 3"),
        ElementsAre("s: value 60,0,100", "s: value 70,0,100", "s: value 70,70,100", "s: deltas 3,20"));
    widgetOf(childAt(0)).value = { 99, 0, 100 };
    // Without this call the element would not learn of the 99 the widget now holds.
    widgetOf(childAt(0)).uiElementUpdatePropertyFromWidget(kVnProperty_Value);
    EXPECT_EQ(run("s.value"), "99");
}

// A group of radio buttons ends where another element stands between them.
TEST_F(ControlValues, AreTrueForOneRadioButtonOfAGroup)
{
    // The static text at index 3 splits the buttons into 0 to 2 and 4 to 5.
    run("for (var i = 0; i < 6; i++) root.add(i == 3 ? 'statictext' : 'radiobutton', undefined, '' + i);"
        "function on() { var all = ''; for (var i = 0; i < 6; i++) if (root.children[i].value) all += i; "
        "return all; }");
    // The right assignment runs first. Both buttons stay on, since 1 and 4 are in different
    // groups; switching on 0 then clears just 1.
    EXPECT_EQ(run("root.children[4].value = root.children[1].value = true; on()"), "14");
    EXPECT_EQ(run("root.children[0].value = true; on()"), "04");
    EXPECT_EQ(run("root.children[5].value = 1; on()"), "05");
    makeWidgets();
    // Button 0 is told to go off before button 2 goes on, so the widgets never show two marked
    // buttons in the group.
    EXPECT_THAT(logOf("root.children[2].value = true"),
        ElementsAre("radiobutton: state false", "radiobutton: state true"));
}

TEST_F(ControlValues, TakeKeysByNameAndByCharacter)
{
    // A doubled ampersand is a plain character, so the key comes from the C of &Chips. A text
    // without a mark keeps the earlier key. Characters was never validly set and is undefined,
    // which join turns into nothing between the commas.
    expectAnswers({
        { "var b = root.add('button', undefined, 'Fish && &Chips'); b.shortcutKey", "C" },
        { "b.text = 'Fish && Chips'; b.shortcutKey", "C" },
        { "b.shortcutKey = 'o'; b.shortcutKey", "O" },
        { "b.shortcutKey = 'escape'; b.shortcutKey", "escape" },
        { "b.shortcutKey = ''", "19" },
        { "b.shortcutKey = 'Any'", "19: Bad argument: Any" },
        { "b.characters = 2.5", "41" },
        { "[b.shortcutKey, b.characters, b.justify].join()", "escape,,left" },
    });
}

TEST_F(ControlValues, FindKeysInAnyCaseOfLetters)
{
    // Each button logs its own text when its key arrives, so the log gives the order of the keys
    // handled.
    run("var log = []; function listen() { log.push(this.text); }"
        "for (var key of ['escape', 'f12', '+', 'PAGEUP', '(']) {"
        "  var b = root.add('group').add('button', undefined, key); b.shortcutKey = key; b.onClick = listen; "
        "}");
    makeWidgets();
    // Characters that share a key with another match by that key: 187 is named Equal and fires +,
    // 57 is named 9 and fires the parenthesis. Enter has a name but no button, so it adds nothing
    // to the log.
    for (auto [code, name] : { std::pair { 27, "Escape" }, { 123, "F12" }, { 187, "Equal" }, { 33, "PageUp" },
             { 57, "9" }, { 13, "Enter" } }) {
        EXPECT_EQ(KeyState::getKeyName(code), name);
        root->handleShortcutKey(KeyState(code));
    }
    EXPECT_EQ(run("log.join(' ')"), "escape f12 + PAGEUP (");
    EXPECT_EQ(KeyState::mapKeyNameToCode("minus"), 109);
    EXPECT_EQ(KeyState::mapKeyNameToCode("7"), '7');
}

TEST_F(ControlValues, ReplaceTheSelectedText)
{
    run("var e = root.add('edittext', undefined, 'world', { name: 'e' })");
    // With no widget there is no selection to ask for; the new text goes in front of the old one.
    EXPECT_EQ(run("e.textselection = 'hello '; e.text + ';' + e.textselection"), "hello world;");
    makeWidgets();
    widgetOf(childAt(0)).text = "abcdef";
    const auto select = [this](unsigned start, unsigned end) {
        widgetOf(childAt(0)).selection = { start, end };
        return run("e.textselection");
    };
    // A selection reaching past the end is cut to the text: 4 to 9 of six letters gives ef, and 6
    // to 9 is empty.
    EXPECT_EQ(select(4, 9), "ef");
    EXPECT_EQ(select(6, 9), "");
    EXPECT_EQ(select(2, 4), "cd");
    // XY replaces cd, and the caret lands behind it, at 2 + 2 = 4.
    EXPECT_THAT(logOf("e.textselection = 'XY'; e.text + e.textselection"),
        ElementsAre("e: text abXYef", "e: selection 4,4"));
    EXPECT_EQ(result, "abXYef");
    // A start past the end, 7 of 6, makes the replacement do nothing, where 6 would still be a
    // valid place.
    select(7, 8);
    EXPECT_THAT(logOf("e.textselection = 'Z'"), IsEmpty());
}

TEST_F(ControlValues, HoldPictures)
{
    const auto toolkit = newObject<VantixBase>();
    toolkit->init(nullptr, nullptr, nullptr);
    define("toolkit", toolkit);
    run("var png = '\\x89PNG\\r\\n\\x1a\\n'; var picture = toolkit.newImage(png);"
        "var b = root.add('iconbutton', undefined, picture, { name: 'b' })");
    makeWidgets();
    EXPECT_THAT(logOf("b.icon === picture"), IsEmpty());
    EXPECT_EQ(result, "true");
    // Image and icon are two names of one property. A string makes a new picture, and the widget
    // hears of it once.
    EXPECT_THAT(logOf("b.icon = png; b.image !== picture && b.image === b.icon"), ElementsAre("b: image"));
    EXPECT_EQ(result, "true");
    expectAnswers({ { "b.icon = 5", "19" }, { "b.image = b", "19" },
        { "root.add('image', undefined, 'C:\\\\none.png')", "48" } });
    // The refused values left the old picture in place, and the failed image was not added to the
    // children.
    EXPECT_EQ(run("(b.icon === b.image) + ',' + root.children.length"), "true,1");
    toolkit->exit(nullptr);
}

}
