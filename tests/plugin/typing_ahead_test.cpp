#include "standins/windows/input.h"
#include "tests/objectmodel/script_fixture.h"
#include <thread>

using namespace WindowsDriver;

namespace {

// What people do who do not wait: all at once, while the first of it is still being handled.
struct Hasty
{
    // A tab, a return and an escape are the keys.
    static void type(std::string_view text)
    {
        for (const char sign : text) {
            const INT key = sign >= 'a' ? sign - 'a' + 'A' : sign;
            pressKey(key);
            releaseKey(key);
        }
    }
    // In the dialog.
    static void click(INT x, INT y)
    {
        moveMouse({ 300 + x, 200 + y });
        pressButton(VK_LBUTTON);
        releaseButton(VK_LBUTTON);
    }
};

// "work" is what the handlers call. It computes, or looks at the screen meanwhile, a few or many times.
constexpr const char* kScript = R"(
    function ask(type, looks, prepare) {
        var said = [], answer = "open", start = Date.now();
        function say(text) { said.push(text) }
        function work() {
            for (var i = 0; i < looks; i++) app.refresh();
            return Date.now() - start < 5000;
        }
        var d = new Window(type + " { text: 'Ask', bounds: [300, 200, 600, 500],"
            + "a: EditText { bounds: [10, 10, 210, 30] }, b: EditText { bounds: [10, 40, 210, 60] },"
            + "note: EditText { bounds: [220, 10, 290, 130], properties: { multiline: true, wantReturn: true } },"
            + "list: ListBox { bounds: [10, 70, 210, 130], properties: { items: ['Sea', 'Sky'] } },"
            + "box: Checkbox { text: 'Box', bounds: [10, 140, 210, 160] },"
            + "slider: Slider { maxvalue: 100, bounds: [10, 170, 210, 190] },"
            + "go: Button { text: 'Go', bounds: [10, 200, 110, 220] },"
            + "drop: DropDownList { bounds: [120, 200, 220, 220] },"
            + "ok: Button { text: 'OK', bounds: [10, 240, 110, 260] },"
            + "cancel: Button { text: 'Cancel', bounds: [120, 240, 220, 260] } }");
        function palette(text, events) {
            var p = new Window("palette { text: '" + text + "', bounds: [1000, 200, 1200, 260],"
                + "stop: Button { text: 'Stop', bounds: [10, 10, 110, 30] } }");
            p.stop.onClick = function () { say("stop"); p.hide() };
            return p;
        }
        d.ok.onClick = function () { answer = "ok"; d.close() };
        d.cancel.onClick = function () { answer = "cancel"; d.close() };
        eval(prepare);
        d.a.active = true;
        d.show();
        while (d.visible && Date.now() - start < 5000) app.refresh();
        d.close();
        return [d.a.text, d.b.text, d.list.selection, d.box.value, Math.round(d.slider.value), said.join(" "), answer].join("|");
    }
)";

struct Case
{
    const char* handlers;
    std::function<void()> user;
    const char* answer;
};

// The same with and without a look at the screen.
const Case kWaits[] = {
    // The click that ends the typing, and what is typed behind it.
    { "d.a.onChange = d.b.onChange = work",
        [] {
            Hasty::type("x\thello\t");
            Hasty::click(20, 150);
            Hasty::click(200, 50);
            Hasty::type("more");
            Hasty::click(20, 250);
        },
        "x|hellomore||true|0||ok" },
    // A search at each letter.
    { "d.a.onChanging = function () { work(); say(this.text) }",
        [] {
            Hasty::type("abc");
            Hasty::click(20, 250);
        },
        "abc|||false|0|a ab abc|ok" },
    // A list is chosen from while the field before it is left.
    { "d.a.onChange = d.list.onChange = work",
        [] {
            Hasty::type("x");
            Hasty::click(30, 100);
            Hasty::click(200, 50);
            Hasty::type("y");
            Hasty::click(20, 250);
        },
        "x|y|Sky|false|0||ok" },
    // The choice is told after the list has closed.
    { "d.drop.add('item', 'One'); d.drop.onChange = function () { var text = d.a.text; work(); d.a.text = "
      "text + '!' }",
        [] {
            WindowsDriver::click({ 430, 410 });
            afterThat([] {
                Hasty::click(130, 232);
                Hasty::click(20, 20);
                Hasty::type("x");
                Hasty::click(20, 250);
            });
        },
        "!x|||false|0||ok" },
    // A hint leaves the keyboard, and the click, to the field that it is for.
    { "var hint = palette('Hint'); d.b.onActivate = d.box.onActivate = function () { hint.show(); work() }",
        [] {
            Hasty::type("x\ty");
            Hasty::click(20, 150);
            Hasty::click(200, 50);
            Hasty::type("z");
            Hasty::click(20, 250);
        },
        "x|yz||true|0||ok" },
    // The slider follows the mouse to where that was let go.
    { "d.slider.onChanging = function () { var p = palette('Value'); p.show(); work(); p.hide() }",
        [] {
            moveMouse({ 320, 380 });
            pressButton(VK_LBUTTON);
            moveMouse({ 447, 380 });
            releaseButton(VK_LBUTTON);
            Hasty::click(20, 150);
            Hasty::click(20, 250);
        },
        "|||true|68||ok" },
    // An Escape during a drag is not for the dialog.
    { "d.slider.onChanging = work",
        [] {
            moveMouse({ 320, 380 });
            pressButton(VK_LBUTTON);
            moveMouse({ 447, 380 });
            afterThat([] {
                Hasty::type("\x1B");
                std::this_thread::sleep_for(std::chrono::milliseconds(5));
                releaseButton(VK_LBUTTON);
                Hasty::click(20, 250);
            });
        },
        "|||false|68||ok" },
    // Letters come before a click in another window.
    { "var p = palette('Preview'); p.stop.onClick = function () { say(d.a.text) };"
      " d.a.onActivate = function () { p.show() }; d.a.onChanging = work; d.box.onClick = function () { "
      "p.hide() }",
        [] {
            Hasty::type("abc");
            Hasty::click(720, 20);
            Hasty::click(20, 150);
            Hasty::click(20, 250);
        },
        "abc|||true|0|abc|ok" },
    // However long the program was busy before.
    { "var p = palette('Preview'); p.stop.onClick = function () { say(d.a.text) };"
      " d.a.onActivate = function () { p.show() }; d.a.onChanging = function () { work(); say(this.text) }",
        [] {
            Hasty::type("abc");
            Hasty::click(720, 20);
            Hasty::click(20, 250);
            FrozenClock().advance(3000);
        },
        "abc|||false|0|a ab abc abc|ok" },
    // A click in another window comes after the drag, and does not take along what is typed behind the next.
    { "var p = palette('Preview'); p.stop.onClick = function () { say(Math.round(d.slider.value)) };"
      " d.a.onActivate = function () { p.show() }; d.slider.onChanging = work",
        [] {
            moveMouse({ 380, 380 });
            pressButton(VK_LBUTTON);
            afterThat([] {
                moveMouse({ 447, 380 });
                releaseButton(VK_LBUTTON);
                Hasty::click(720, 20);
                waitForWindow(u"Preview");
                afterThat([] {
                    Hasty::click(200, 50);
                    Hasty::type("hello");
                    Hasty::click(20, 250);
                });
            });
        },
        "|hello||false|70|70|ok" },
    // A click that is yet to reach its control is not lost to one in another window.
    { "var p = palette('Preview'); p.stop.onClick = function () { say(d.box.value) };"
      " d.a.onActivate = function () { p.show() }; d.a.onChange = work",
        [] {
            Hasty::type("x");
            Hasty::click(20, 150);
            Hasty::click(720, 20);
            waitForWindow(u"Preview");
            afterThat([] { Hasty::click(20, 250); });
        },
        "x|||true|0|true|ok" },
    // Also on its title, whatever a third one shows, and a click in the dialog is not lost to it.
    { "var p = palette('Preview'), q = palette('Progress'); q.location = [1000, 600];"
      " d.a.onActivate = function () { p.show() }; d.box.onClick = function () { say('box'); p.hide() };"
      " d.a.onChanging = function () { q.show(); work(); q.hide() }",
        [] {
            Hasty::type("abc");
            Hasty::click(720, -10);
            Hasty::click(20, 150);
            Hasty::click(20, 250);
        },
        "abc|||true|0|box|ok" },
    // Return tells the change. What is left of it does not press OK.
    { "var price = 0; d.a.onChange = function () { work(); price = this.text * 2 };"
      " d.ok.onClick = function () { say(price); answer = 'ok'; d.close() }",
        [] {
            Hasty::type("12\r");
            Hasty::click(20, 250);
        },
        "12|||false|0|24|ok" },
    // A new line is text, also while a palette shows how far the handler is.
    { "var p = palette('Progress'); d.note.onChanging = function () { p.show(); work(); p.hide() };"
      " d.ok.onClick = function () { say(escape(d.note.text)); answer = 'ok'; d.close() }",
        [] {
            Hasty::click(240, 50);
            Hasty::type("a\rb\r\rc");
            Hasty::click(20, 250);
        },
        "|||false|0|a%0Ab%0A%0Ac|ok" },
};

// What the user does elsewhere, and the ways out, arrive at the next look.
const Case kIsHeard[] = {
    { "d.list.onChange = function () { var p = palette('Progress'); p.show(); work(); say(p.visible); "
      "p.hide() }",
        [] {
            Hasty::click(30, 100);
            afterThat([] {
                Hasty::click(720, 20);
                Hasty::click(20, 250);
            });
        },
        "||Sky|false|0|stop false|ok" },
    { "d.slider.onChanging = function () {"
      "  var p = palette('Progress'); p.show(); work(); say(p.visible); p.hide() }",
        [] {
            Hasty::click(147, 180);
            afterThat([] {
                Hasty::click(720, 20);
                Hasty::click(20, 250);
            });
        },
        "|||false|70|stop false|ok" },
    // The click on the list ends the typing.
    { "d.a.onChange = function () { var p = palette('Progress'); p.show(); work(); say(p.visible); p.hide() "
      "}",
        [] {
            Hasty::type("x");
            Hasty::click(30, 100);
            afterThat([] {
                Hasty::click(720, 20);
                Hasty::click(20, 250);
            });
        },
        "x||Sky|false|0|stop false|ok" },
    { "var stop = false; d.onClose = function () { stop = true };"
      " d.list.onChange = function () { while (work() && !stop); say(stop) }",
        [] {
            Hasty::click(30, 100);
            Hasty::type("\x1B");
        },
        "||Sky|false|0|true|cancel" },
    // A click in the dialog before that on "Stop" is none of the button's.
    { "var p = palette('Progress'); d.list.onChange = function () { p.show(); while (work() && p.visible);"
      " say(p.visible); p.hide() }",
        [] {
            Hasty::click(30, 100);
            afterThat([] {
                Hasty::click(20, 150);
                Hasty::click(720, 20);
                afterThat([] { Hasty::click(20, 250); });
            });
        },
        "||Sky|true|0|stop false|ok" },
    // The keyboard is on its way from one field to the next.
    { "var stop = false; d.onClose = function () { stop = true };"
      " d.a.onChange = function () { while (work() && !stop); say(stop) }",
        [] {
            Hasty::type("x\t");
            afterThat([] { Hasty::type("\x1B"); });
        },
        "x|||false|0|true|cancel" },
    // "Stop" is heard after five seconds, behind the letters for the next field.
    { "var stop = false; d.go.onClick = function () { stop = true; say(d.b.text) };"
      " d.a.onChange = function () { while (work() && !stop); say(stop) }",
        [] {
            Hasty::type("x\ty");
            Hasty::click(20, 210);
            afterThat([] {
                FrozenClock().advance(5000);
                afterThat([] { Hasty::click(20, 250); });
            });
        },
        "x|y||false|0|y true|ok" },
    // Also behind letters, while the key is down.
    { "var stop = false; d.onClose = function () { stop = true };"
      " d.list.onChange = function () { while (work() && !stop); say(stop) }",
        [] {
            Hasty::click(30, 100);
            Hasty::type("ab");
            pressKey(VK_ESCAPE);
        },
        "||Sky|false|0|true|cancel" },
    { "var stop = false; d.onClose = function () { stop = true };"
      " d.list.onChange = function () { while (work() && !stop); say(stop) }",
        [] {
            Hasty::click(30, 100);
            const POINT box = findCloseBox(GetActiveWindow()).value();
            Hasty::click(box.x - 300, box.y - 200);
        },
        "||Sky|false|0|true|open" },
    { "var stop = false; d.onClose = function () { stop = true };"
      " d.list.onChange = function () { while (work() && !stop); say(stop) }",
        [] {
            Hasty::click(30, 100);
            pressKey(VK_MENU);
            pressKey(VK_F4);
        },
        "||Sky|false|0|true|open" },
    // The drag is over when its result is told.
    { "var stop = false; d.onClose = function () { stop = true };"
      " d.slider.onChange = function () { for (var i = 0; i < 5 && !stop; i++) work(); say(stop) }",
        [] {
            moveMouse({ 320, 380 });
            pressButton(VK_LBUTTON);
            moveMouse({ 447, 380 });
            releaseButton(VK_LBUTTON);
            Hasty::type("\x1B");
        },
        "|||false|68|true|cancel" },
    // Behind a click on the title as well, and when the user has been in another window meanwhile.
    { "var stop = false; d.onClose = function () { stop = true };"
      " d.list.onChange = function () { while (work() && !stop); say(stop) }",
        [] {
            Hasty::click(30, 100);
            const POINT box = findCloseBox(GetActiveWindow()).value();
            Hasty::click(100, box.y - 200);
            Hasty::click(box.x - 300, box.y - 200);
        },
        "||Sky|false|0|true|open" },
    { "var p = palette('Progress'), stop = false; d.go.onClick = function () { stop = true };"
      " d.list.onChange = function () { p.show(); while (work() && !stop); say(stop); p.hide() "
      "}",
        [] {
            Hasty::click(30, 100);
            afterThat([] {
                Hasty::click(850, 20);
                afterThat([] {
                    Hasty::click(20, 210);
                    afterThat([] { Hasty::click(20, 250); });
                });
            });
        },
        "||Sky|false|0|true|ok" },
    // The handler of a click listens to the user itself.
    { "d.go.onClick = function () { for (var i = 0; i < 5 && !d.b.text; i++) work(); say(d.b.text) }",
        [] {
            Hasty::click(20, 210);
            Hasty::click(200, 50);
            Hasty::type("x");
            Hasty::click(20, 250);
        },
        "|x||false|0|x|ok" },
    // "Cancel" ends also what a press on the slider has begun.
    { "var works = true; d.cancel.onClick = function () { if (works) works = false; else d.close() };"
      " d.slider.onChanging = function () { for (var i = 0; i < 5 && works; i++) work(); say(works) }",
        [] {
            Hasty::click(147, 180);
            Hasty::click(130, 250);
            afterThat([] { Hasty::click(20, 250); });
        },
        "|||false|70|false|ok" },
    // The character of Return, which has told the change, is no typing.
    { "var p = palette('Job'), stop = false; p.stop.onClick = function () { stop = true };"
      " d.a.onActivate = function () { p.show() };"
      " d.a.onChange = function () { for (var i = 0; i < 5 && !stop; i++) work(); say(stop) }",
        [] {
            Hasty::type("x\r");
            afterThat([] {
                Hasty::click(720, 20);
                waitForWindow(u"Job");
                afterThat([] { Hasty::click(20, 250); });
            });
        },
        "x|||false|0|true|ok" },
    // Keys are for the palette, which has no use for them; the dialog listens all the same.
    { "var stop = false; d.addEventListener('keydown', function (event) { stop = event.keyName == 'Escape' "
      "});"
      " d.go.onClick = function () {"
      "  var p = new Window(`palette { text: 'Working', s: StaticText { text: 'Escape stops it' } }`);"
      "  p.show(); for (var i = 0; i < 5 && !stop; i++) work(); say(stop); p.close() }",
        [] {
            Hasty::click(20, 210);
            afterThat([] {
                Hasty::type("\x1B");
                afterThat([] { Hasty::click(20, 250); });
            });
        },
        "|||false|0|true|ok" },
    // A click that comes from a shortcut is a click.
    { "d.go.shortcutKey = 'g'; d.go.onClick = function () { while (work() && !d.b.text); say(d.b.text) }",
        [] {
            pressKeys({ VK_MENU, 'G' });
            afterThat([] {
                Hasty::click(200, 50);
                Hasty::type("x");
                afterThat([] { Hasty::click(20, 250); });
            });
        },
        "|x||false|0|x|ok" },
    // A press on a disabled dialog is for nobody, and does not hold the next one up.
    { "d.a.onChange = function () { d.enabled = false; work(); d.enabled = true; d.text = 'Later' }",
        [] {
            Hasty::type("x\t");
            Hasty::click(20, 210);
            waitForWindow(u"Later");
            afterThat([] {
                Hasty::click(20, 150);
                afterThat([] { Hasty::click(20, 250); });
            });
        },
        "x|||true|0||ok" },
    // Nor is an Escape behind letters for the dialog, while a palette shows how far the handler is.
    { "d.a.onChange = function () { var p = palette('Progress'); p.show(); work(); p.hide() }",
        [] {
            Hasty::type("x\t");
            afterThat([] {
                Hasty::type("y");
                pressKey(VK_ESCAPE);
                Hasty::click(20, 250);
            });
        },
        "x|y||false|0||ok" },
    { "d.a.onChange = function () { var p = palette('Progress'); p.show(); work(); p.hide() }",
        [] {
            Hasty::type("x\t");
            afterThat([] {
                Hasty::type("y");
                pressKey(VK_MENU);
                pressKey(VK_F4);
                releaseKey(VK_MENU);
                Hasty::click(20, 250);
            });
        },
        "x|y||false|0||ok" },
    // "Cancel" ends the work, or else the dialog.
    { "var works = false; d.cancel.onClick = function () { if (works) works = false; else d.close() };"
      " d.list.onChange = function () { works = true; for (var i = 0; i < 5 && works; i++) work(); "
      "say(works) }",
        [] {
            Hasty::click(30, 100);
            Hasty::click(130, 250);
            afterThat([] { Hasty::click(20, 250); });
        },
        "||Sky|false|0|false|ok" },
};

}

TEST_F(ScriptTest, NothingIsLostWhileAHandlerLooksAtTheScreen)
{
    const auto expectAnswer = [&](const Case& each, const char* type, int looks) {
        waitForWindow(u"Ask");
        afterThat(each.user);
        EXPECT_EQ(run(std::string(kScript) + "ask('" + type + "', " + std::to_string(looks) + ", \""
                      + each.handlers + "\")"),
            each.answer)
            << each.handlers << ' ' << type << ' ' << looks;
        for (const INT key : { VK_ESCAPE, VK_MENU, VK_F4 })
            releaseKey(key);
    };
    for (const Case& each : kWaits)
        for (const char* type : { "dialog", "palette" })
            for (const int looks : { 0, 1, 8, 100 })
                expectAnswer(each, type, looks);
    for (const Case& each : kIsHeard)
        for (const int looks : { 3, 100 })
            expectAnswer(each, "dialog", looks);
}
