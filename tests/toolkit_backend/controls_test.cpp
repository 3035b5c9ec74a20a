/*
 * Puts script dialogs on the screen, works their controls with simulated mouse and keyboard input,
 * and compares what the handlers logged, what the controls hold or how they look with what is
 * expected. Each test hands show the elements, a script that attaches handlers, a function for the
 * user's input and an expression whose text comes back. The input is given before the dialog is
 * up, so whatever needs the live window, such as its client area, sits in an afterThat step and is
 * worked out at its turn. Handlers append to one script variable, log, so a single string proves
 * both which events came and in what order.
 */
#include "tests/framework/drawing/picture_fixture.h"
#include "tests/toolkit_backend/controls_fixture.h"

using namespace WindowsDriver;

namespace {

// Copies the texts into the function it returns, because the parameter is gone when that function
// runs. An empty list makes a user who does nothing, as in the row where only the script acts.
std::function<void()> clicking(std::vector<std::u16string> texts)
{
    return [texts] {
        for (const std::u16string& text : texts)
            clickText(text);
    };
}

}

TEST_F(Controls, TellOfClicks)
{
    // The static text between them parts the radio buttons into two groups, a with b and c with e.
    // They start as 1001. A click on B gives 0101 and leaves the second group alone. Clicks on C,
    // B and A go through 1010 and 0110 and end at 1010.
    constexpr const char* kRadios =
        "a: RadioButton { text: 'A', value: true }, b: RadioButton { text: 'B' }, t: StaticText { text: '-' "
        "},"
        " c: RadioButton { text: 'C' }, e: RadioButton { text: 'E', value: true }";
    // Puts one digit for each of a, b, c and e behind the log, so that a change in the wrong group
    // shows as well.
    constexpr const char* kRadioValues =
        "log + [d.a, d.b, d.c, d.e].map(function (each) { return each.value ? 1 : 0 }).join('')";
    // An event written as onClick:true carries the value the control had when the handler ran, and
    // undefined stands for a control without one. So two clicks on a checkbox log true, then
    // false, and the value behind the log is false again. In the row with notify, the plain call
    // switches the box and tells onClick, while the one for onDraw does neither. In the two rows
    // that remove controls every listed one is gone at the end, and the 1 is a further child of
    // the dialog.
    const struct
    {
        const char* elements;
        const char* script;
        // The texts to click, in this order. The drop-down list needs two, one to open it and one
        // to choose.
        std::vector<std::u16string> clicks;
        const char* result;
        const char* expected;
    } kCases[] = {
        { "c: Checkbox { text: 'Box' }", "hear(d.c, 'mousedown mouseup click onClick')", { u"Box", u"Box" },
            "log + d.c.value",
            "mousedown mouseup click onClick:true mousedown mouseup click onClick:false false" },
        { "c: Checkbox { text: 'Box' }",
            "hear(d.c, 'onClick'); d.onShow = function () { d.c.notify(); d.c.notify('onDraw') }", {},
            "log + d.c.value", "onClick:true true" },
        { "c: Checkbox { text: 'Box', enabled: false }", "hear(d.c, 'onClick')", { u"Box" },
            "log + d.c.value", "false" },
        { "b: Button { text: 'Go' }", "hear(d.b, 'mousedown mouseup click onClick')", { u"Go" }, "log",
            "mousedown mouseup click onClick:undefined " },
        { kRadios, "hear(d.b, 'click onClick'); hear(d.a, 'onClick')", { u"B" }, kRadioValues,
            "click onClick:true 0101" },
        { kRadios, "", { u"C", u"B", u"A" }, kRadioValues, "1010" },
        { "s: StaticText { text: 'Label' }", "hear(d.s, 'mousedown mouseup click onClick')", { u"Label" },
            "log", "mousedown mouseup click onClick:undefined " },
        { "s: StaticText { text: 'Label', enabled: false }, b: Button { text: 'Go', enabled: false }",
            "hear(d.s, 'click onClick'); hear(d.b, 'click onClick')", { u"Label", u"Go" }, "log", "" },
        { "l: DropDownList { }",
            "d.l.add('item', 'One'); d.l.add('item', 'Two'); d.l.selection = 0;"
            "hear(d.l, 'mouseover mousedown mouseup click onClick')",
            { u"One", u"Two" }, "log + d.l.selection", "mouseover mousedown mouseup 1" },
        // The clicked control may be gone afterwards.
        { "c: Checkbox { text: 'Box' }, r: RadioButton { text: 'Radio' }, b: Button { text: 'Go' }",
            "[d.c, d.r, d.b].forEach(function (each) {"
            " each.addEventListener('click', function () { d.remove(each) }) })",
            { u"Box", u"Radio", u"Go" }, "d.children.length", "1" },
        { "b: Button { text: 'Go' }, c: Checkbox { text: 'Box' }",
            "d.b.addEventListener('mousedown', function () { d.remove(d.b) });"
            "d.c.addEventListener('mouseup', function () { d.remove(d.c) })",
            { u"Go", u"Box" }, "d.children.length", "1" },
    };
    // The elements and the script are printed on failure, since the rows have no names.
    for (const auto& each : kCases)
        EXPECT_EQ(show(each.elements, each.script, clicking(each.clicks), each.result), each.expected)
            << each.elements << each.script;
}

TEST_F(Controls, KnowWhichModifiersAreHeld)
{
    // Logs four digits in the order shift, ctrl, alt, meta. They are read inside onClick, while
    // the key is still down.
    constexpr const char* kHandler =
        "d.b.onClick = function () { var k = Vantix.environment.keyboardState;"
        " say([k.shiftKey, k.ctrlKey, k.altKey, k.metaKey].map(Number).join('')) }";
    // The right Windows key counts as meta. F1 is no modifier and has to leave all four digits at
    // 0, which shows that not just any held key is reported.
    for (const auto& [key, expected] : { std::pair { VK_SHIFT, "1000 " }, { VK_CONTROL, "0100 " },
             { VK_MENU, "0010 " }, { VK_RWIN, "0001 " }, { VK_F1, "0000 " } }) {
        // The key gets a variable of its own here, which the steps inside copy. They run later,
        // while show is at work.
        const auto clickWithKey = [key = key] {
            afterThat([key] { pressKey(key); });
            clickText(u"Go");
            // Without the release the key would still be down in the next round and add a second 1
            // to its digits.
            afterThat([key] { releaseKey(key); });
        };
        EXPECT_EQ(show("b: Button { text: 'Go' }", kHandler, clickWithKey, "log"), expected) << key;
    }
}

// The first drag presses on the label and lets go beside it, the second presses beside it and lets
// go on it. The label hears one mousedown and one mouseup in all, but they belong to different
// presses, so neither click nor onClick may follow.
TEST_F(Controls, AreNotClickedWhenTheMouseOnlyComesBy)
{
    const auto dragOutAndIn = [] {
        afterThat([] {
            // Can only be asked once the dialog is the active window, hence inside the step. The
            // points are offsets from its corner.
            const RECT window = stateOf(GetActiveWindow()).clientArea;
            const POINT label { window.left + 15, window.top + 15 };
            // At the height of the label but close to the right edge. The button of 200 makes the
            // dialog so wide that this point is off the label.
            const POINT beside { window.right - 3, window.top + 15 };
            drag({ label, beside });
            drag({ beside, label });
        });
    };
    EXPECT_EQ(show("s: StaticText { text: 'Label' }, b: Button { text: 'Wide', preferredSize: [200, 25] }",
                  "hear(d.s, 'mousedown mouseup click onClick')", dragOutAndIn, "log"),
        "mousedown mouseup ");
}

TEST_F(Controls, IconButtonsStayPressedWhenTheyToggle)
{
    // Gives the scripts a variable png with the bytes of a picture, which both kinds of button
    // take as their image.
    define("png", VxCore::Encoder::fromBinary(Zalmo::makePng(50)));
    const auto clickTwice = [] {
        for (int i = 0; i < 2; ++i)
            afterThat([] {
                const RECT window = stateOf(GetActiveWindow()).clientArea;
                // The middle of the button, whose bounds go from 10 to 50 both ways.
                click({ window.left + 30, window.top + 30 });
            });
    };
    // The percent sign is the place for true or false and has to stay the only one in the text.
    const char* kElements =
        "i: IconButton { properties: { toggle: %, style: 'button' }, bounds: [10, 10, 50, 50] }";
    // The toggle starts switched on, so two clicks log false and then true. Without toggling there
    // is no value and each click logs undefined. The start script runs after hear, and the log
    // shows that setting the value from a script is not told as a click.
    for (const auto& [toggle, start, expected] :
        { std::tuple { "true", "d.i.value = true", "onClick:false onClick:true " },
            std::tuple { "false", "", "onClick:undefined onClick:undefined " } }) {
        // A fresh copy for each round, since the replacement uses up the percent sign.
        std::string elements = kElements;
        elements.replace(elements.find('%'), 1, toggle);
        EXPECT_EQ(
            show(elements, std::string("d.i.image = png; hear(d.i, 'onClick');") + start, clickTwice, "log"),
            expected);
    }
}

TEST_F(Controls, SlidersAndScrollBarsMoveTheirValue)
{
    // With a maximum of 187 the slider moves one unit for each pixel: from 17 to 110 is 93, and
    // from 17 to 205 would be 188, which ends at 187. The click is told at the press and onChange
    // before the mouseup, also when the button is released outside the window. The scroll bars are
    // clicked at one end and go one stepdelta: 0 + 0.25 is 0.25, and 5 - 2 is 3. They tell of the
    // change alone, though the mouse events are listened for too.
    const struct
    {
        const char* element;
        // In the dialog.
        std::vector<POINT> way;
        const char* expected;
    } kCases[] = {
        { "Slider { value: 0, maxvalue: 187, bounds: [10, 10, 210, 30] }",
            { { 17, 20 }, { 110, 20 }, { 205, 20 } },
            "mousedown click onClick:0 onChanging:93 onChanging:187 onChange:187 mouseup 187" },
        { "Slider { value: 0, maxvalue: 187, bounds: [10, 10, 30, 210] }",
            { { 20, 17 }, { 20, 110 }, { 20, 205 } },
            "mousedown click onClick:0 onChanging:93 onChanging:187 onChange:187 mouseup 187" },
        // Released outside the window.
        { "Slider { value: 0, maxvalue: 187, bounds: [10, 10, 210, 30] }",
            { { 17, 20 }, { 110, 20 }, { 110, -40 } },
            "mousedown click onClick:0 onChanging:93 onChange:93 mouseup 93" },
        { "Scrollbar { value: 0, maxvalue: 1, stepdelta: 0.25, bounds: [10, 10, 210, 26] }", { { 200, 18 } },
            "onChanging:0.25 onChange:0.25 0.25" },
        { "Scrollbar { value: 5, maxvalue: 10, stepdelta: 2, bounds: [10, 10, 26, 210] }", { { 18, 15 } },
            "onChanging:3 onChange:3 3" },
    };
    for (const auto& each : kCases) {
        const auto drag = [&each] {
            afterThat([&each] {
                // The ways in the table count from the corner of the client area, while the driver
                // wants them with the window's position added.
                const RECT window = stateOf(GetActiveWindow()).clientArea;
                std::vector<POINT> way;
                for (const POINT& point : each.way)
                    way.push_back({ window.left + point.x, window.top + point.y });
                // The namespace is needed because the surrounding lambda is called drag as well. A
                // way with a single point is a plain click.
                way.size() > 1 ? WindowsDriver::drag(way) : click(way[0]);
            });
        };
        EXPECT_EQ(
            show(std::string("s: ") + each.element,
                "hear(d.s, 'mousedown mouseup click onClick onChanging onChange')", drag, "log + d.s.value"),
            each.expected)
            << each.element;
    }
}

// The mouse and the keyboard leave what is disabled or hidden, and so the handler runs inside itself.
TEST_F(Controls, WorkAgainAfterAHandlerThatStopsThemForAWhile)
{
    constexpr const char* kElements = "s: Slider { preferredSize: [200, 20] },"
                                      " p: Panel { g: Group { e: EditText { characters: 9 },"
                                      " c: Checkbox { text: 'Last' } } }";
    // Touches every control that has a handler: the slider by mouse, the field by Tab and typing,
    // and the checkbox by a click at the end. Leaving the field by the second Tab sets off its
    // onChange.
    const auto useAll = [] {
        afterThat([] {
            const RECT window = stateOf(GetActiveWindow()).clientArea;
            click({ window.left + 110, window.top + 20 });
        });
        pressKeys({ VK_TAB });
        type(u"ab");
        pressKeys({ VK_TAB });
        clickText(u"Last");
    };
    // From the whole dialog down to the field itself, so that the keyboard is lost at each level
    // that holds it.
    for (const char* what :
        { "d.enabled", "d.p.enabled", "d.p.g.enabled", "d.p.g.e.enabled", "d.p.visible", "d.p.g.visible" }) {
        // Off and on again within one handler, so that when it returns everything is in the state
        // it had before.
        const std::string stop = std::string(what) + " = false; " + what + " = true";
        // Only the checkbox writes to the log. A single "true " therefore means that the last
        // click arrived exactly once and that the dialog, the panel, the group, the field and the
        // checkbox were all enabled and visible by then.
        EXPECT_EQ(show(kElements,
                      "d.s.onChanging = d.p.g.e.onChanging = d.p.g.e.onChange = function () { " + stop
                          + " };"
                            "d.p.g.c.onClick = function () { say([d, d.p, d.p.g, d.p.g.e, this].every("
                            "function (each) { return each.enabled && each.visible })) }",
                      useAll, "log"),
            "true ")
            << stop;
    }
}

// A drag goes on as if the handler had left them alone.
TEST_F(Controls, FollowTheMouseThroughAHandlerThatStopsThemForAWhile)
{
    // Goes from start over 80 and 110 to 205 at a fixed height y. The arguments are copied into
    // the step, which runs after this call has returned.
    const auto dragFrom = [](INT start, INT y) {
        afterThat([start, y] {
            const RECT window = stateOf(GetActiveWindow()).clientArea;
            std::vector<POINT> way;
            for (const INT x : { start, 80, 110, 205 })
                way.push_back({ window.left + x, window.top + y });
            drag(way);
        });
    };
    const auto dragToTheEnd = [&] { dragFrom(33, 20); };
    // The braces stay open, because the preferred size is added to the text further down.
    for (const char* element :
        { "Slider { value: 10, maxvalue: 100", "Scrollbar { value: 0, maxvalue: 100" }) {
        // The log of the first round, which the later ones have to repeat.
        std::string undisturbed;
        // Setting this.note changes no state of the control, so it has to stay first: its log is
        // the measure for the others.
        for (const char* what :
            { "this.note", "d.enabled", "d.g.enabled", "this.enabled", "d.g.visible", "this.visible" }) {
            const std::string stop = std::string(what) + " = false; " + what + " = true";
            const std::string log =
                show(std::string("g: Group { s: ") + element + ", preferredSize: [200, 20] } }",
                    "d.g.s.onChange = function () { say('=' + Math.round(this.value)) };"
                    "d.g.s.onChanging = function () { say(Math.round(this.value)); "
                        + stop + " }",
                    dragToTheEnd, "log");
            if (undisturbed.empty())
                undisturbed = log;
            EXPECT_EQ(log, undisturbed) << element << ": " << stop;
        }
        // Equal logs could all be equally wrong. This makes sure that the drag really arrived at
        // the maximum and told onChange of it.
        EXPECT_THAT(undisturbed, testing::EndsWith("=100 "));
    }

    // One that stays disabled has nothing to do with the next drag, though that enables it.
    const std::string kBar = ": Scrollbar { value: 0, maxvalue: 100, preferredSize: [200, 20] }";
    // The heights 20 and 50 meet the first and the next bar. The first switches itself off in the
    // middle of its drag and is switched on again from within the drag of the other. That the next
    // one reaches 100 shows that its drag was not handed back to the first.
    const auto useBoth = [&] {
        dragFrom(150, 20);
        dragFrom(33, 50);
    };
    EXPECT_EQ(show("first" + kBar + ", next" + kBar,
                  "d.first.onChanging = function () { this.enabled = false };"
                  "d.next.onChanging = function () { d.first.enabled = true }",
                  useBoth, "d.next.value"),
        "100");
}

TEST_F(Controls, KeepTheirValuesWhenTheyTurn)
{
    // The sizes go from upright to flat and back to upright, and the same eight properties are
    // logged after each. The fractions are sums of powers of two, so they come back without
    // rounding and can be compared as text.
    EXPECT_EQ(show(
                  "s: Slider { value: 3, maxvalue: 10, enabled: false, helpTip: 'Tip' },"
                  " b: Scrollbar { value: 0.5, maxvalue: 1, stepdelta: 0.125, jumpdelta: 0.25 }",
                  "d.onShow = function () {"
                  " [[20, 90], [90, 20], [20, 90]].forEach(function (size) {"
                  "  d.s.size = d.b.size = size;"
                  "  say([d.s.value, d.s.maxvalue, d.s.enabled, d.s.helpTip, d.b.value, d.b.maxvalue,"
                  "   d.b.stepdelta, d.b.jumpdelta]) }) }",
                  [] {}, "log"),
        "3,10,false,Tip,0.5,1,0.125,0.25 3,10,false,Tip,0.5,1,0.125,0.25 3,10,false,Tip,0.5,1,0.125,0.25 ");
    // The arrow keys go on with them.
    EXPECT_EQ(show(
                  "s: Slider { value: 3, maxvalue: 10 }", "d.onShow = function () { d.s.size = [20, 90] }",
                  [] { pressKeys({ VK_UP }); }, "d.s.value"),
        "4");
}

// Two controls in the same place.
TEST_F(Controls, LookLikeTheirState)
{
    // One of the two controls whose pictures are compared. The element lacks its closing brace,
    // for lookOf adds the bounds and closes it.
    struct Control
    {
        const char* element;
        const char* script;
    };
    constexpr const char* kSlider = "Slider { maxvalue: 10";
    constexpr const char* kToggle = "IconButton { properties: { toggle: true }";
    constexpr const char* kRaisedToggle = "IconButton { properties: { toggle: true, style: 'button' }";
    constexpr const char* kLabel = "StaticText { text: 'One two three'";
    constexpr const char* kTrimmedLabel =
        "StaticText { text: 'One two three', properties: { truncate: 'middle' }";
    constexpr const char* kSecret = "EditText { properties: { noecho: true }";
    const struct
    {
        const char* name;
        Control one;
        Control other;
        bool isSame;
    } kCases[] = {
        { "A slider shows its value", { kSlider, "d.c.value = 2" }, { kSlider, "d.c.value = 8" }, false },
        { "also when it was turned before", { kSlider, "d.c.value = 2" },
            { kSlider, "d.c.value = 2; turn()" }, true },
        { "A hidden one stays hidden when it turns", { kSlider, "d.c.visible = false; turn()" },
            { "StaticText { text: ''", "" }, true },
        { "A toggle that is on looks pressed", { kToggle, "" }, { kToggle, "d.c.value = true" }, false },
        { "also with the style of a button", { kRaisedToggle, "" }, { kRaisedToggle, "d.c.value = true" },
            false },
        { "which has a look of its own", { kToggle, "" }, { kRaisedToggle, "" }, false },
        { "A long text loses its middle", { kLabel, "" }, { kTrimmedLabel, "" }, false },
        { "A password cannot be read", { kSecret, "d.c.text = 'abc'" }, { kSecret, "d.c.text = 'xyz'" },
            true },
    };
    define("png", VxCore::Encoder::fromBinary(Zalmo::makePng(50)));
    // Works in onShow, when the control is on the screen. It makes it flat and then 40 by 90
    // again, the size it has from its bounds of 10, 10, 50, 100, so that a turned control can be
    // compared with one that never turned.
    run("function turn() { d.onShow = function () { d.c.size = [90, 20]; d.c.size = [40, 90] } }");
    const auto lookOf = [this](const Control& control) {
        std::vector<uint32_t> pixels;
        const auto takePicture = [&] {
            afterThat([&] {
                const auto [left, top, right, bottom] = stateOf(GetActiveWindow()).clientArea;
                // The control's bounds with 5 pixels more on each side, so that something drawn
                // just outside them counts too.
                pixels = pictureOf(nullptr, RECT { left + 5, top + 5, left + 55, top + 105 }).pixels;
            });
        };
        show(std::string("c: ") + control.element + ", bounds: [10, 10, 50, 100] }",
            std::string("if (d.c.type == 'iconbutton') d.c.image = png;") + control.script, takePicture, "");
        // Filled by the step while show was running. The reference it holds to this variable is
        // good until then, as show comes back only after the dialog.
        return pixels;
    };
    for (const auto& [name, one, other, isSame] : kCases)
        EXPECT_EQ(lookOf(one) == lookOf(other), isSame) << name;
}

// Each custom type has the properties of its kind: the bounded one a value and a maximum, the
// button a text and a value. Setting 8 stays below the maximum of 9.
TEST_F(Controls, OfScriptsKeepWhatTheirKindHas)
{
    EXPECT_EQ(show(
                  "v: Custom { type: 'customBoundedValue', preferredSize: [40, 20], value: 7, maxvalue: 9 },"
                  " b: Custom { type: 'customButton', preferredSize: [40, 20], text: 'Mine', value: true }",
                  "hear(d.b, 'mousedown mouseup');"
                  "d.onShow = function () { d.v.value = 8; d.b.text += '!'; say(d.v.value + d.b.text + "
                  "d.b.value) }",
                  [] {
                      afterThat([] {
                          const RECT window = stateOf(GetActiveWindow()).clientArea;
                          // Below the first element, which is 20 high, and so on the custom button
                          // that listens.
                          click({ window.left + 20, window.top + 50 });
                      });
                  },
                  "log"),
        "8Mine!true mousedown mouseup ");
}

TEST_F(Controls, LetListenersHaveTheKeys)
{
    // The listener comes before the character is put in. For B it prevents that, so all three keys
    // are logged but the field holds only "ac". Key names are capitals though small letters are
    // typed.
    const char* kScript = "d.e.active = true; d.e.addEventListener('keydown', function (event) {"
                          " say(event.keyName); if (event.keyName == 'B') event.preventDefault() })";
    EXPECT_EQ(show(
                  "e: EditText { characters: 10 }", kScript, [] { type(u"abc"); }, "log + d.e.text"),
        "A B C ac");
}
