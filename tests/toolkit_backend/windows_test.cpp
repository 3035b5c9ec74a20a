#include "framework/views/window.h"
#include "standins/engine/dialogs.h"
#include "standins/windows/window.h"
#include "tests/toolkit_backend/dialog_fixture.h"

using namespace WindowsDriver;

// A dialog "D" and two palettes "A" and "B" before the editor's window. Each has a button "Go ..." with its
// name, which writes it down.
class WindowsTogether : public DialogTest
{
protected:
    WindowsTogether()
    {
        openWindow({ .className = u"Main", .title = u"Editor" });
        setMessageBoxHandler(showMessageBox);
        VxCore::Dialogs::setPromptHandler(
            [](const VxCore::String& title, const VxCore::String& text, VxCore::String& answer) {
                const auto typed = showPrompt(text.data(), title.data(), answer.data());
                answer = typed.value_or(u"");
                return typed.has_value();
            });
        run("log = []; function make(type, name, left) {"
            "  var w = new Window(type, name); w.frameLocation = [left, 400];"
            "  w.go = w.add('button', undefined, 'Go ' + name);"
            "  w.go.onClick = function () { log.push(name); if (w.then) w.then() }; return w }"
            "a = make('palette', 'A', 100); b = make('palette', 'B', 400); d = make('dialog', 'D', 700);");
    }
    ~WindowsTogether() override { VxCore::Dialogs::setPromptHandler({}); }

    static void press(const std::u16string& name)
    {
        waitForWindow(name);
        clickText(u"Go " + name);
        afterThat(expectToLookAsItIs);
    }
    static void expectToLookAsItIs()
    {
        for (const Zalmo::CWindow* each = Zalmo::CWindow::first(); each; each = each->next())
            EXPECT_EQ(each->isActive(), each->isOpen() && each->getHandle() == GetActiveWindow())
                << each->getTitle().utf8();
    }
    void letUserWork()
    {
        while (isUserBusy())
            process.processOneEvent(Zalmo::CProcess::kNeverWait);
        expectToLookAsItIs();
    }
};

TEST_F(WindowsTogether, GiveTheKeyboardToWhomeverTheUserGoesOnWith)
{
    const struct
    {
        const char* name;
        const char* script;
        std::vector<std::u16string> pressed;
        const char* active;
    } kRows[] = {
        { "The dialog closes from a palette made before it",
            "d.then = function () { b.show() }; b.then = function () { d.close() }", { u"A", u"D", u"B" },
            "B" },
        { "A palette stays when the dialog goes", "d.then = function () { b.show(); d.close() }",
            { u"A", u"D", u"B" }, "B" },
        { "A palette only flashes up",
            "d.then = function () { b.show(); b.hide(); if (log.length > 2) d.close() }",
            { u"A", u"D", u"D", u"A" }, "A" },
        { "The dialog is only hidden", "d.then = function () { d.hide() }", { u"A", u"D", u"A" }, "A" },
    };
    for (const auto& row : kRows) {
        SCOPED_TRACE(row.name);
        run("log = []; a.then = function () { if (log.length < 2) d.show() }; b.then = null; b.hide(); "
            "a.show()");
        run(row.script);
        std::string pressed;
        for (const std::u16string& name : row.pressed) {
            press(name);
            pressed += static_cast<char>(name[0]);
        }
        letUserWork();
        EXPECT_EQ(run("log.join('')"), pressed);
        EXPECT_EQ(run("(a.active ? 'A' : '') + (b.active ? 'B' : '') + (d.active ? 'D' : '')"), row.active);
    }
}

TEST_F(WindowsTogether, LeaveTheKeyboardToAQuestion)
{
    for (const char* meanwhile : { "b.show(); b.hide()", "b.show()", "make('window', 'C', 900).show()",
             "d.active = true", "b.show(); d.active = true" }) {
        SCOPED_TRACE(meanwhile);
        run("d.then = function () { log.push(Window.prompt('Name?', 'nobody')); d.close() }");
        run((std::string("log = []; d.onDeactivate = function () { ") + meanwhile + " }").c_str());
        press(u"D");
        waitForWindow(u"Script Prompt");
        type(u"Ann\r");
        run("d.show()");
        EXPECT_EQ(run("log.join()"), "D,Ann");
        run("d.onDeactivate = undefined; b.hide()");
    }
}

TEST_F(WindowsTogether, ComeUpInTheSameWayEachTime)
{
    run("d.onShow = function () { log.push('show') }; d.onActivate = function () { log.push('on') };"
        "d.onDeactivate = function () { log.push('off ' + d.active) }; d.then = function () { d.close() }");
    for (int time = 0; time < 2; ++time) {
        press(u"D");
        EXPECT_EQ(run("log = []; d.show(); log.join()"), "show,on,D,off false");
    }
}

TEST_F(WindowsTogether, AreCentredUnlessTheScriptGivesAPlace)
{
    for (const auto& [given, middle] : { std::pair { "", "960" }, { "w.size = [300, 200]", "960" },
             { "w.preferredSize = [300, 200]", "960" },
             { "w.location = [100, 100]; w.size = [300, 200]", "250" },
             { "w.bounds = [100, 100, 400, 300]", "250" } }) {
        const std::string script = std::string("w = new Window('palette', 'W'); w.add('button'); ") + given
            + "; w.show(); w.hide(); Math.round((w.bounds.left + w.bounds.width / 2) / 10) * 10";
        EXPECT_EQ(run(script.c_str()), middle) << given;
    }
}

TEST_F(WindowsTogether, OpenOnTheMonitorOfTheirOwner)
{
    setMonitors({ {}, { { -1920, -1080, 0, 0 }, { -1920, -1080, 0, -40 } } });
    run("a.frameLocation = [-1000, -900]; a.show()");
    run("e = new Window('dialog', 'E'); e.add('button')");
    RECT place {};
    waitForWindow(u"E");
    afterThat([&] { place = stateOf(findWindow(u"E")).place; });
    pressKeys({ VK_ESCAPE });
    run("e.show()");
    EXPECT_TRUE(place.right < 0 && place.bottom < 0) << place.left << ' ' << place.top;
}

// The event that is one too many is another one, which has no handler.
TEST_F(WindowsTogether, NameTheHandlerThatRunsForEver)
{
    setMessageBoxHandler({});
    run("d.onDeactivate = function () { b.show(); d.active = true }; d.then = function () { b.show(); "
        "d.close() }");
    press(u"D");
    run("d.show()");
    for (const ShownMessageBox& box : takeShownMessageBoxes())
        EXPECT_TRUE(box.text.starts_with(u"Error 1: onDeactivate: too much recursion"));
}
