#include "standins/windows/input.h"
#include "tests/objectmodel/script_fixture.h"

using namespace WindowsDriver;

namespace {

// In the content of the window that is active then.
POINT inWindow(INT x, INT y)
{
    const RECT content = stateOf(GetActiveWindow()).clientArea;
    return { content.left + x, content.top + y };
}

struct Use
{
    // From 10, 50 to 210, 80 in the window.
    const char* element;
    // Besides "onClick" and "onChange".
    const char* events;
    std::function<void()> user;
    const char* answer;
};

constexpr const char* kScript = R"(
        function say(text) { log.push(text); if (isBusy) app.refresh() }
        function valueOf(e) {
            return e.type == 'edittext' ? e.text : e.selection ? e.selection.text : isNaN(e.value) ? e.value : Math.round(e.value)
        }
        function hear(e, name) {
            if (name.indexOf('on') == 0) e[name] = function () { say(name + ' ' + valueOf(e)) };
            else e.addEventListener(name, function () { say(name) });
        }
        function use(type, element, events) {
            log = [];
            var answer = 'nothing', start = Date.now();
            var w = new Window(type + " { text: 'Ask', bounds: [300, 200, 600, 400],"
                + "f: EditText { bounds: [10, 10, 210, 30] }, e: " + element + ", bounds: [10, 50, 210, 80] },"
                + "done: Button { text: 'Done', bounds: [10, 160, 110, 190] } }");
            ['onClick', 'onChange'].concat(events ? events.split(' ') : []).forEach(function (name) { hear(w.e, name) });
            if (w.e.type == 'dropdownlist') w.e.selection = 0;
            w.f.active = true;
            w.f.onChange = function () { say('typed') };
            w.done.onClick = function () { answer = log.join(); w.close() };
            w.show();
            while (w.visible && Date.now() - start < 5000) app.refresh();
            w.close();
            return answer;
        }
)";

const Use kUses[] = {
    { "Checkbox { text: 'Box'", "", [] { clickText(u"Box"); }, "typed,onClick 1" },
    { "RadioButton { text: 'Radio'", "", [] { clickText(u"Radio"); }, "typed,onClick 1" },
    { "Button { text: 'Go'", "", [] { clickText(u"Go"); }, "typed,onClick undefined" },
    { "Slider { maxvalue: 100", "onChanging",
        [] { afterThat([] {
                 drag({ inWindow(20, 65), inWindow(147, 65) });
             }); },
        "typed,onClick 0,onChanging 68,onChange 68" },
    { "Scrollbar { maxvalue: 100", "onChanging",
        [] { afterThat([] {
                 drag({ inWindow(35, 65), inWindow(147, 65) });
             }); },
        "onChanging 71,onChange 71,typed" },
    { "ListBox { properties: { items: ['Sea', 'Sky'] }", "", [] { clickText(u"Sky"); },
        "typed,onClick undefined,onChange Sky" },
    { "EditText { text: 'a'", "onChanging",
        [] {
            clickText(u"a");
            pressKeys({ VK_END });
            type(u"b");
        },
        "typed,onChanging ab,onChange ab" },
    { "DropDownList { properties: { items: ['Sea', 'Sky'] }", "",
        [] {
            clickText(u"Sea");
            clickText(u"Sky");
        },
        "onChange Sea,typed,onChange Sky" },
    { "DropDownList { properties: { items: ['Sea', 'Sky'] }", "",
        [] {
            clickText(u"Sea");
            afterThat([] { click({ 550, 350 }); });
        },
        "onChange Sea,typed" },
    { "StaticText { text: 'Label'", "mouseover mouseout",
        [] {
            afterThat([] { moveMouse(inWindow(20, 65)); });
            afterThat([] { moveMouse({ 1900, 1000 }); });
            type(u"b");
        },
        "mouseover,mouseout,typed" },
};

}

// A palette hears of its user while the script calls app.refresh, a dialog in a loop of its own. Handlers
// that call it, too, take nothing away from the control that is clicked.
TEST_F(ScriptTest, ElementsWorkInPalettesAsInDialogs)
{
    for (const Use& use : kUses)
        for (const char* type : { "dialog", "palette" })
            for (const char* isBusy : { "false", "true" }) {
                waitForWindow(u"Ask");
                WindowsDriver::type(u"x");
                use.user();
                clickText(u"Done");
                EXPECT_EQ(run(std::string(kScript) + "isBusy = " + isBusy + "; use('" + type + "', \""
                              + use.element + "\", '" + use.events + "')"),
                    use.answer)
                    << type << ' ' << use.element << ' ' << isBusy;
            }
}

TEST_F(ScriptTest, WindowsStayInTheHandOfTheirUserWhileHandlersLookForMore)
{
    waitForWindow(u"Moved");
    afterThat([] {
        const POINT title = inWindow(100, -10);
        std::vector<POINT> way;
        for (INT step = 0; step <= 10; ++step)
            way.push_back({ title.x + 10 * step, title.y + step });
        drag(way);
    });
    clickText(u"Done");
    EXPECT_EQ(run(R"(
        var w = new Window("palette { text: 'Moved', bounds: [300, 200, 600, 400], done: Button { text: 'Done', bounds: [10, 160, 110, 190] } }");
        w.onMoving = function () { app.refresh() };
        w.done.onClick = function () { w.close() };
        w.show();
        for (var start = Date.now(); w.visible && Date.now() - start < 5000;) app.refresh();
        w.location.join())"),
        "400,210");
}

// Each sees what it was for.
TEST_F(ScriptTest, DoubleClicksAreHandledInTheirOrder)
{
    waitForWindow(u"Files");
    for (const char16_t* file : { u"Sea", u"Sky", u"Sun" })
        clickText(file, VK_LBUTTON, 2);
    EXPECT_EQ(run(R"(
        var seen = [];
        var w = new Window("dialog { text: 'Files', list: ListBox { properties: { items: ['Sea', 'Sky', 'Sun'] } } }");
        w.list.onDoubleClick = function () {
            for (var i = 0; i < 100; i++) app.refresh();
            if (seen.push(w.list.selection) == 3) w.close();
        };
        w.show();
        seen.join())"),
        "Sea,Sky,Sun");
}
