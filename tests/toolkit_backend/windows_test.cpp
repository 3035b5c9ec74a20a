/*
 * Checks which window is active, visible or enabled while scripts show, hide and close dialogs,
 * palettes and plain windows, often from handlers that run in the middle of such a change. A test
 * first queues what the user will do and then runs the script, because show() of a dialog returns
 * only when the dialog is closed. Where no dialog keeps the script waiting, letUserWork() works
 * off the queue. Handlers write to the script's global log, which is compared as text. The last
 * tests make their own palettes and check when the garbage collector may take a window away.
 */
#include "framework/views/window.h"
#include "standins/engine/dialogs.h"
#include "standins/engine/memory.h"
#include "standins/windows/window.h"
#include "tests/toolkit_backend/dialog_fixture.h"
#include <sstream>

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
        // On cancel the answer becomes empty and the result is false, which tells it from an empty
        // text that was confirmed.
        VxCore::Dialogs::setPromptHandler(
            [](const VxCore::String& title, const VxCore::String& text, VxCore::String& answer) {
                const auto typed = showPrompt(text.data(), title.data(), answer.data());
                answer = typed.value_or(u"");
                return typed.has_value();
            });
        // The button looks up w.then at the time of the click, so a test can change what happens
        // next, even from within a handler. The name is logged before then is called, and log is a
        // global that a test may replace by an empty one.
        run("log = []; function make(type, name, left) {"
            "  var w = new Window(type, name); w.frameLocation = [left, 400];"
            "  w.go = w.add('button', undefined, 'Go ' + name);"
            "  w.go.onClick = function () { log.push(name); if (w.then) w.then() }; return w }"
            "a = make('palette', 'A', 100); b = make('palette', 'B', 400); d = make('dialog', 'D', 700);");
    }
    // The prompt handler is set for the whole program and would otherwise outlast the test.
    ~WindowsTogether() override { VxCore::Dialogs::setPromptHandler({}); }

    // Only queues the steps, so it comes before the script that shows the window. The looks are
    // checked on both sides of the click, since its handler may move the activation.
    static void press(const std::u16string& name)
    {
        waitForWindow(name);
        afterThat(expectToLookAsItIs);
        clickText(u"Go " + name);
        afterThat(expectToLookAsItIs);
    }
    // Compares the framework's own idea of the active window with that of Windows. A closed window
    // must not count as active, and a popup must be out of sight at these moments.
    static void expectToLookAsItIs()
    {
        for (const Zalmo::CWindow* each = Zalmo::CWindow::first(); each; each = each->next())
            if (each->isPopup())
                EXPECT_FALSE(IsWindowVisible(each->getHandle()));
            else
                EXPECT_EQ(each->isActive(), each->isOpen() && each->getHandle() == GetActiveWindow())
                    << each->getTitle().utf8();
    }
    void letUserWork()
    {
        DialogTest::letUserWork();
        expectToLookAsItIs();
    }
};

TEST_F(WindowsTogether, GiveTheKeyboardToWhomeverTheUserGoesOnWith)
{
    const struct
    {
        const char* name;
        const char* script;
        // Buttons in the order in which the user presses them. Each name is one plain letter, as
        // its first character is also put into the text that the log must equal.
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
        { "The dialog opens another one, with a palette beside it",
            "e = make('dialog', 'E', 1000); e.then = e.close;"
            "d.then = function () { if (b.visible) return d.close(); b.show(); d.active = true; e.show() }",
            { u"A", u"D", u"E", u"D" }, "A" },
        { "The dialog is only hidden", "d.then = function () { d.hide() }", { u"A", u"D", u"A" }, "A" },
    };
    for (const auto& row : kRows) {
        SCOPED_TRACE(row.name);
        // A's button opens the dialog only while the log has fewer than two entries. In the row
        // where a palette flashes up, A is entry 1 and opens D, D is entry 2 and stays open, D
        // again is entry 3 and closes, and A as entry 4 is only logged.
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

// Only the title bar tells which one is active. The other one is a palette of the editor, or a dialog that
// has opened a palette.
TEST_F(WindowsTogether, TakeTheFirstClickBehindTheActiveOne)
{
    // Works out the middle of the control c on the screen. The place comes as text such as
    // "800,450": the first stoi() stops at the comma, the second starts behind it.
    const auto clickControl = [this] {
        const std::string place = run("var r = c.windowBounds, o = c.window.location;"
                                      "[o.x + r.left + r.width / 2, o.y + r.top + r.height / 2].join()");
        click({ std::stoi(place), std::stoi(place.substr(place.find(',') + 1)) });
    };
    const auto typeLetter = [] { type(u"s"); };
    const struct
    {
        const char* control;
        const char* result;
        const char* expected;
        // What the user does after the click. The default does nothing but can be called, whereas
        // an empty function would throw.
        std::function<void()> goOn = [] {};
    } kRows[] = {
        { "'button', undefined, 'Use'", "log", "used" },
        { "'checkbox', undefined, 'Use'", "log + c.value", "usedtrue" },
        { "'radiobutton', undefined, 'Use'", "log + c.value", "usedtrue" },
        { "'listbox', undefined, ['Use', 'Use', 'Use', 'Use']", "log", "used" },
        { "'dropdownlist', undefined, ['Use', 'Not']", "c.selection", "Not", [] { clickText(u"Not"); } },
        { "'slider', undefined, 0, 0, 100", "c.value > 0", "true" },
        { "'scrollbar', undefined, 0, 0, 100", "c.value > 0", "true" },
        // The caret is where the click was, and nothing is selected.
        { "'edittext', undefined, 'Use'", "c.text", "Uses", typeLetter },
    };
    for (const auto& row : kRows) {
        SCOPED_TRACE(row.control);
        run("log = []; b = make('palette', 'B', 400); d = make('dialog', 'D', 700); b.show(); a.show()");
        // Both handlers set the log instead of adding to it, so a control that reports a click and
        // a change still gives one "used".
        const std::string control = std::string(" c.preferredSize = [200, 40]; ")
            + "c.onClick = c.onChange = function () { log = ['used'] };";
        run(("c = b.add(" + std::string(row.control) + ");" + control + "b.layout.layout(true)").c_str());
        clickControl();
        row.goOn();
        afterThat([] {});
        letUserWork();
        EXPECT_EQ(run(row.result), row.expected) << "palette";
        run("a.go.active = true; c.active = true");
        letUserWork();
        EXPECT_EQ(run("b.active"), "true") << "a script can bring it back, too";

        run(("c = d.add(" + std::string(row.control) + ");" + control).c_str());
        // The first press of D empties the log, its own entry included, and brings up A; the
        // second one closes the dialog. The control's result is read in between, while d.show() is
        // still running.
        run("b.hide(); a.hide(); d.then = function () { log = []; a.show(); d.then = d.close }");
        press(u"D");
        waitForWindow(u"A");
        // Put off until A is there, since the click needs the place of the dialog as it is shown.
        afterThat(clickControl);
        row.goOn();
        afterThat([&] { EXPECT_EQ(run(row.result), row.expected) << "dialog"; });
        press(u"D");
        run("d.show(); a.hide()");
    }

    // onActivate is set after both have been shown, so it waits for the click. The window is then
    // gone before its checkbox can react: the empty log and false join to "false".
    run("log = []; b = make('palette', 'B', 400); c = b.add('checkbox', undefined, 'Use');"
        "c.onClick = function () { log = ['used'] }; b.show(); a.show();"
        "b.onActivate = function () { b.close() }");
    clickControl();
    letUserWork();
    EXPECT_EQ(run("log + b.visible"), "false") << "closed by the click";
}

TEST_F(WindowsTogether, LookGreyOnlyWhileTheyWaitForADialog)
{
    run("a.show(); b.show(); b.add('checkbox', undefined, 'Use'); b.add('slider', undefined, 50);"
        "b.add('scrollbar'); b.add('listbox', undefined, ['Use']).selection = 0; b.add('edittext', "
        "undefined, 'Use');"
        "b.add('dropdownlist', undefined, ['Use']).selection = 0; b.add('statictext', undefined, 'Use');"
        "b.add('progressbar'); b.layout.layout(true)");
    // Gives the pixels of B's client area once the script and its effects are through. The title
    // bar is left out, as it may differ between an active and an inactive window.
    const auto lookOfB = [this](const char* script) {
        run(script);
        afterThat([] {});
        letUserWork();
        return pictureOf(nullptr, stateOf(findWindow(u"B")).clientArea).pixels;
    };
    const auto inFront = lookOfB("b.active = true");
    EXPECT_EQ(lookOfB("a.active = true"), inFront);
    std::vector<uint32_t> waiting;
    waitForWindow(u"D");
    // Taken from within the queue, for d.show() returns only after Escape has closed the dialog.
    afterThat([&] { waiting = pictureOf(nullptr, stateOf(findWindow(u"B")).clientArea).pixels; });
    pressKeys({ VK_ESCAPE });
    run("d.show()");
    EXPECT_NE(waiting, inFront);
    EXPECT_EQ(lookOfB(""), inFront);

    // Each of them, also in the dialog that has asked something.
    const std::vector<std::string> kKinds { "checkbox", "slider", "scrollbar", "listbox", "edittext",
        "dropdownlist", "statictext", "tabbedpanel" };
    // Takes one picture for each kind, in the order of kKinds, so that two results can be compared
    // by index. Bounds of 10, 20, 110, 40 in a window at 700, 400 come as "710 420 810 440", which
    // the stream reads into the four sides.
    const auto looksInD = [&] {
        std::vector<std::vector<uint32_t>> looks;
        for (const std::string& kind : kKinds) {
            const std::string place = run(("var r = d." + kind
                + ".windowBounds, o = d.location;"
                  "[r.left + o.x, r.top + o.y, r.right + o.x, r.bottom + o.y].join(' ')")
                                              .c_str());
            RECT rect;
            std::istringstream(place) >> rect.left >> rect.top >> rect.right >> rect.bottom;
            looks.push_back(pictureOf(nullptr, rect).pixels);
        }
        return looks;
    };
    // The kind is also the name of the property by which looksInD() finds the control. The two
    // kinds with "list" in their name get an array of items, the others a text.
    for (const std::string& kind : kKinds)
        run(("d." + kind + " = d.add('" + kind + "', undefined, /list/.test('" + kind
            + "') ? ['Use'] : 'Use')")
                .c_str());
    run("d.tabbedpanel.add('tab', undefined, 'Use'); d.then = function () { Window.alert('Wait') }");
    std::vector<std::vector<uint32_t>> before;
    waitForWindow(u"D");
    afterThat([&] { before = looksInD(); });
    press(u"D");
    waitForWindow(u"Script Alert");
    afterThat([&] {
        const auto whileItWaits = looksInD();
        for (std::size_t i = 0; i < kKinds.size(); ++i)
            EXPECT_NE(whileItWaits[i], before[i]) << kKinds[i];
    });
    pressKeys({ VK_RETURN });
    waitForWindow(u"D");
    pressKeys({ VK_ESCAPE });
    run("d.show()");
}

// The user could bring the dialog to the front, over a question that he then cannot see.
TEST_F(WindowsTogether, WaitForTheQuestionOfADialogThatIsClosing)
{
    // Escape takes the keyboard from D's button, whose handler opens "Help" while D is closing. D
    // must be disabled while Help is there. After Escape show() answers 2, for both dialogs, hence
    // "2,2".
    run("a.show(); d.go.onDeactivate = function () { log.push(make('dialog', 'Help', 100).show()) }");
    waitForWindow(u"D");
    pressKeys({ VK_ESCAPE });
    waitForWindow(u"Help");
    afterThat([] { EXPECT_FALSE(stateOf(findWindow(u"D")).isEnabled); });
    pressKeys({ VK_ESCAPE });
    EXPECT_EQ(run("log.push(d.show()); log.join()"), "2,2");
}

// And not with the one that had opened the palette long before.
TEST_F(WindowsTogether, GoOnWithTheOneThatWasUsedLast)
{
    // E is shown last and B is then activated only for a moment, so when B hides, E has to be
    // next, although C was active when B was first shown. The inner array becomes "E" in the
    // joined log.
    run("c = make('window', 'C', 100); e = make('window', 'E', 1000);"
        "d.then = function () { c.show(); b.show(); e.show(); b.active = true; b.hide();"
        " log.push([c, e].filter(function (each) { return each.active }).map(function (each) {"
        " return each.text })); c.hide(); e.hide(); d.close() }");
    press(u"D");
    EXPECT_EQ(run("d.show(); log.join()"), "D,E");
}

TEST_F(WindowsTogether, LeaveTheKeyboardToAQuestion)
{
    // Each script runs when the prompt takes the activation from D, and would draw it back or to
    // another window. The typed name must still arrive in the prompt.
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

// The fixture's windows, and a plain window "W" with a field.
TEST_F(WindowsTogether, LeaveTheUserAWayOn)
{
    const struct
    {
        const char* name;
        const char* script;
        // A name of one letter goes to press(), which also checks the looks; a longer one is the
        // text to click, such as "Yes" or an item of a list.
        std::vector<std::u16string> pressed;
        // In the row where the dialog closes before it is seen, d.show() takes the activation from
        // w, whose handler calls d.close(7), and so show() answers 7 with nobody pressing
        // anything.
        const char* log;
    } kRows[] = {
        { "A question brings the dialog up",
            "a.onDeactivate = function () { a.onDeactivate = undefined; d.show() };"
            "a.show(); log.push(Window.confirm('Delete it?'))",
            { u"D", u"Yes" }, "D,true" },
        { "The dialog was disabled before", "d.enabled = false; d.show()", { u"D" }, "D" },
        { "The dialog closes before it is seen",
            "w.onDeactivate = function () { d.close(7) }; w.show(); log.push(d.show())", {}, "7" },
        { "A window comes and goes at once",
            "w.onActivate = function () { w.hide() };"
            "d.then = function () { w.show(); log.push(d.active, w.active); d.close() }; d.show()",
            { u"D" }, "D,true,false" },
        { "A window is shown again while it hides",
            "d.then = function () { w.show(); d.onActivate = function () { d.onActivate = null; w.show() };"
            "  w.hide(); log.push(w.visible); d.close() }; d.show()",
            { u"D" }, "D,true" },
        { "The dialog or its owner shall be minimised",
            "w.show(); d = make('dialog', 'D', 700); d.then = function () { d.minimized = w.minimized = true;"
            "  log.push(d.minimized, w.minimized); d.then = d.close }; d.show()",
            { u"D", u"D" }, "D,false,false,D" },
        { "A minimised window shall be active, and is shown",
            "d.then = function () { w.show(); w.minimized = true; w.active = true; log.push(d.active);"
            "  w.show(); log.push(w.minimized, w.active); w.hide(); d.close() }; d.show()",
            { u"D" }, "D,true,false,true" },
        { "The dialog's owner comes up, and was minimised",
            "w.show(); d = make('dialog', 'D', 700); w.minimized = true; w.hide();"
            "d.then = function () { w.show(); log.push(w.minimized); d.then = d.close; d.active = true };"
            "d.show()",
            { u"D", u"D" }, "D,false,D" },
        { "The dialog is maximised before it is shown",
            "a.show(); d.maximized = true; log.push(a.active);"
            "d.then = function () { log.push(d.maximized); d.close() }; d.show()",
            { u"D" }, "true,D,true" },
        { "A window gets its old size back while it is hidden",
            "a.maximized = true; a.show(); log.push(a.bounds.width > 1900); a.hide(); a.maximized = false;"
            "a.show(); log.push(a.bounds.width > 1900)",
            {}, "true,false" },
        { "A window that waits shall be active",
            "a.show(); d.then = function () { a.active = true; log.push(a.active, d.active); d.close() };"
            "d.show()",
            { u"D" }, "D,false,true" },
        { "A palette was made after the dialog",
            "c = make('palette', 'C', 400); c.show(); d.show(); log.push(c.active); c.hide()", { u"D" },
            "D,true" },
        { "A list that closes brings the dialog up",
            "e = make('dialog', 'E', 400); l = e.add('dropdownlist', undefined, ['One', 'Two']);"
            "l.selection = 0; l.onActivate = function () { d.show(); e.close() }; e.show()",
            { u"One", u"Two", u"D" }, "D" },
    };
    for (const auto& row : kRows) {
        SCOPED_TRACE(row.name);
        run("log = []; a.hide(); w = make('window', 'W', 900);"
            "d = make('dialog', 'D', 700); d.then = function () { d.close() }");
        for (const std::u16string& name : row.pressed)
            name.size() == 1 ? press(name) : clickText(name);
        run(row.script);
        // The handlers go first, or hiding w could run them and change the log.
        EXPECT_EQ(run("w.onActivate = w.onDeactivate = undefined; w.hide(); log.join()"), row.log);
    }
}

// "C" is a plain window, "A" and "B" are palettes, and only "B" has nothing that takes the keyboard.
TEST_F(WindowsTogether, ComeUpWhenTheUserClicksThem)
{
    // B is made anew without a "Go" button and loses its list again at the end, so that only its
    // text is left. The handlers use this, because w is one variable that moves on to the next
    // window.
    run("c = make('window', 'C', 1000); b = new Window('palette', 'B'); b.frameLocation = [400, 400];"
        "b.add('statictext', undefined, 'Only a text');"
        "for (w of [a, b, c]) {"
        "  w.list = w.add('dropdownlist', undefined, ['List of ' + w.text, 'Two']); w.list.selection = 0;"
        "  w.onActivate = function () { log.push('+' + this.text); if (this.then) this.then() };"
        "  w.onDeactivate = function () { log.push('-' + this.text) };"
        "  w.show() }"
        "b.remove(b.list)");
    const auto clickCaption = [](const char16_t* title) {
        const RECT place = stateOf(findWindow(title)).place;
        click({ place.left + 30, place.top + 10 });
    };
    for (const auto& [left, next, log] : {
             std::tuple { u"A", u"B", "-A,+B" },
             { u"A", u"C", "-A,+C" },
             { u"C", u"A", "-C,+A" },
             { u"C", u"B", "-C,+B" },
         }) {
        SCOPED_TRACE(log);
        clickCaption(left);
        letUserWork();
        // Emptied only after the first window has come up, so that just the change to the next one
        // is logged. The click on its list comes in between, and yet each window may report only
        // once.
        run("log = []");
        clickText(std::u16string(u"List of ") + left);
        clickCaption(next);
        letUserWork();
        EXPECT_EQ(run("log.join()"), log);
    }

    // When B comes up, it now hides the list in C that was used last. C must not become active
    // again through this.
    run("b.then = function () { c.list.visible = false }");
    clickCaption(u"C");
    clickText(u"List of C");
    pressKeys({ VK_ESCAPE });
    letUserWork();
    run("log = []");
    clickCaption(u"B");
    letUserWork();
    EXPECT_EQ(run("log.join()"), "-C,+B");
}

// Each time, the dialog "D" comes up while "E" is still busy with losing the keyboard.
TEST_F(WindowsTogether, DoNotLookActiveBehindADialogFromTheirHandler)
{
    run("d.then = function () { log.push(e.active); d.close() };"
        "function note() { log.push(Window.confirm('Close it?')) }");
    // isClosed tells whether E is out of sight when D comes up. With onDeactivate E has already
    // gone. With onChange it is still there, and its onClose has yet to ask its question, whose
    // Yes adds "true" to the log.
    for (const auto& [handlers, isClosed] : {
             std::pair { "e.onDeactivate = function () { d.show() }", true },
             { "f.onChange = function () { d.show() }; e.onClose = note", false },
         }) {
        SCOPED_TRACE(handlers);
        run("log = []; e = make('dialog', 'E', 700); f = e.add('edittext', undefined, 'Name');"
            "f.active = true");
        run(handlers);
        waitForWindow(u"E");
        type(u"x");
        pressKeys({ VK_ESCAPE });
        waitForWindow(u"D");
        afterThat([isClosed] { EXPECT_EQ(IsWindowVisible(findWindow(u"E")), !isClosed); });
        clickText(u"Go D");
        if (!isClosed)
            clickText(u"Yes");
        EXPECT_EQ(run("e.show(); log.join()"), isClosed ? "D,false" : "D,false,true");
    }
}

// The field of "E" loses the keyboard because all have to wait for the dialog "D", and its handler is called.
TEST_F(WindowsTogether, WaitOnlyForADialogThatIsThere)
{
    for (const char* kind : { "palette", "dialog", "window" }) {
        SCOPED_TRACE(kind);
        // The x calls onChanging, which shows D. Before D is there, the field loses the keyboard
        // and onChange closes D with 5, so show() returns and the user goes on typing. "5", "E"
        // and the text "xy" make "5,Exy". Each handler of the field removes itself first, so that
        // it runs only once.
        run((std::string("log = []; d = make('dialog', 'D', 700); e = make('") + kind
            + "', 'E', 700); f = e.add('edittext', undefined, ''); f.characters = 9; f.active = true;"
              "f.onChanging = function () { f.onChanging = null; log.push(d.show()) };"
              "f.onChange = function () { f.onChange = null; d.close(5) };"
              "e.then = function () { e.close() }")
                .c_str());
        waitForWindow(u"E");
        type(u"xy");
        clickText(u"Go E");
        run("e.show()");
        letUserWork();
        EXPECT_EQ(run("log.join() + f.text"), "5,Exy");
    }

    // B is shown again by a handler that runs while the windows are made to wait. It can then be
    // used beside D, while A has to wait until Escape.
    run("d = make('dialog', 'D', 700); b.show();"
        "e = a.add('edittext', undefined, ''); e.characters = 9; e.active = true;"
        "e.onChanging = function () { d.show() }; e.onChange = function () { b.show() }; a.show()");
    type(u"x");
    waitForWindow(u"D");
    afterThat([this] { EXPECT_EQ(run("[a.enabled, b.enabled].join()"), "false,true"); });
    pressKeys({ VK_ESCAPE });
    letUserWork();
    EXPECT_EQ(run("[a.enabled, b.enabled].join()"), "true,true");
}

// An open list is a window in front of the dialog.
TEST_F(WindowsTogether, KeepAQuestionWhenTheListGoesThatWasOpen)
{
    for (const char* change : { "d.remove(d.list)", "d.close()" }) {
        SCOPED_TRACE(change);
        run("log = []; d = make('dialog', 'D', 700);"
            "e = d.add('edittext', undefined, ''); e.characters = 9; e.active = true;"
            "d.list = d.add('dropdownlist', undefined, ['One', 'Two']); d.list.selection = 0;"
            "e.onChange = function () { log.push(Window.confirm('Go on?')) }");
        // The click on the list makes the field report its change and ask. The question then takes
        // the activation from D, and this handler removes the list or closes D beneath the
        // question.
        run((std::string("d.onDeactivate = function () { d.onDeactivate = null; ") + change + " }").c_str());
        waitForWindow(u"D");
        type(u"x");
        clickText(u"One");
        clickText(u"No");
        // Compared as a string_view, since == on two pointers would compare addresses. After
        // d.close() there is no D left that needs Escape.
        if (std::string_view(change) != "d.close()") {
            waitForWindow(u"D");
            pressKeys({ VK_ESCAPE });
        }
        EXPECT_EQ(run("d.show(); log.join()"), "false");
    }
}

TEST_F(WindowsTogether, ComeUpInTheSameWayEachTime)
{
    run("d.onShow = function () { log.push('show') }; d.onActivate = function () { log.push('on') };"
        "d.onDeactivate = function () { log.push('off ' + d.active) }; d.then = function () { d.close() }");
    // The second round must give the same, so closing may leave nothing behind in d that changes
    // the order. "off false" shows that d no longer counts as active when onDeactivate runs.
    for (int time = 0; time < 2; ++time) {
        press(u"D");
        EXPECT_EQ(run("log = []; d.show(); log.join()"), "show,on,D,off false");
    }
}

// The loop ends after the handler that closes the dialog.
TEST_F(WindowsTogether, AreOutOfSightAsSoonAsTheyAreClosed)
{
    define("memory", VxCore::Ref<Collector>::adopt(new Collector));
    // The first entry is d.visible before the handler's own lines. "off false" comes from
    // onDeactivate within close(), so it stands before what the handler logs next. Closing twice
    // gives one "off", and when onClose returns false the window stays visible until the second
    // close().
    const std::pair<const char*, const char*> kRows[] = {
        { "d.close(); log.push(d.visible)", "true,off false,false" },
        { "d.close(3); d.close(4); log.push(d.visible)", "true,off false,false" },
        { "var e = d; d = null; e.close(); log.push(e.visible); e = this.then = null; memory.free",
            "true,off false,false" },
        { "d.close(); a.show(); log.push(d.visible, a.visible)", "true,off false,false,true" },
        { "d.onClose = function () { return false }; d.close(); log.push(d.visible); d.onClose = null; "
          "d.close()",
            "true,true,off false" },
    };
    for (const auto& [handler, answer] : kRows) {
        SCOPED_TRACE(handler);
        // Uses this and not d, which the third row sets to null before closing.
        run("a.hide(); d = make('dialog', 'D', 700); d.onDeactivate = function () { log.push('off ' + "
            "this.visible) }");
        run((std::string("d.then = function () { log = [d.visible]; ") + handler + " }").c_str());
        press(u"D");
        run("d.show()");
        EXPECT_EQ(run("log.join()"), answer);
    }
    // By the user.
    run("d = make('dialog', 'D', 700); d.onDeactivate = function () { log.push('off ' + this.visible) }");
    waitForWindow(u"D");
    pressKeys({ VK_ESCAPE });
    EXPECT_EQ(run("log = []; d.show(); log.join()"), "off false");
}

TEST_F(WindowsTogether, AreCentredUnlessTheScriptGivesAPlace)
{
    // On a screen 1920 wide the middle is 960. A left side of 100 with a width of 300 gives 100 +
    // 150 = 250. From 5000 the window is moved back until it ends at the right edge: 1920 - 150 =
    // 1770. The script rounds to tens, so a few pixels do not matter.
    for (const auto& [given, middle] : { std::pair { "", "960" }, { "w.size = [300, 200]", "960" },
             { "w.preferredSize = [300, 200]", "960" },
             { "w.location = [100, 100]; w.size = [300, 200]", "250" },
             { "w.bounds = [100, 100, 400, 300]", "250" },
             // It comes back onto the screen.
             { "w.location = [5000, 100]; w.size = [300, 200]", "1770" } }) {
        const std::string script = std::string("w = new Window('palette', 'W'); w.add('button'); ") + given
            + "; w.show(); w.hide(); Math.round((w.bounds.left + w.bounds.width / 2) / 10) * 10";
        EXPECT_EQ(run(script.c_str()), middle) << given;
    }
}

TEST_F(WindowsTogether, TellThatTheirUserHasMaximisedThem)
{
    run("w = new Window('window', 'W'); w.add('button'); w.show()");
    const RECT place = stateOf(findWindow(u"W")).place;
    // A double click on the title bar. The script must then find the new state and width, though
    // it has not asked for them itself.
    click({ place.left + 30, place.top + 15 }, VK_LBUTTON, 2);
    letUserWork();
    EXPECT_EQ(run("[w.maximized, w.size.width].join()"), "true,1920");
}

TEST_F(WindowsTogether, OpenOnTheMonitorOfTheirOwner)
{
    // The second monitor lies to the left of and above the first, so its coordinates are negative.
    // A is put there, and E gets no place from the script. With both right and bottom below 0, E
    // lies wholly on A's side.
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
    // Showing B deactivates D, whose handler shows B and activates D again, which leads back to
    // the same handler.
    run("d.onDeactivate = function () { b.show(); d.active = true }; d.then = function () { b.show(); "
        "d.close() }");
    press(u"D");
    run("d.show()");
    for (const ShownMessageBox& box : takeShownMessageBoxes())
        EXPECT_TRUE(box.text.starts_with(u"Error 1: onDeactivate: too much recursion"));
}

// Only the user can reach it, and each handler leaves garbage behind and has it collected.
TEST_F(DialogTest, KeepsAPaletteWhileTheUserSeesIt)
{
    define("memory", VxCore::Ref<Collector>::adopt(new Collector));
    // w and own are local to the function, so after it returns no global variable leads to the
    // window. The log is emptied at the end, because showing the window may already have written
    // to it.
    run("log = []; function note(what) { return function () { memory.free; log.push(what); memory.free } }"
        "(function () { var w = new Window('palette', 'Lone'), own = { text: 'own' };"
        "  w.frameLocation = [100, 100];"
        "  w.add('button', undefined, 'Go').onClick = note('click');"
        "  w.add('button', undefined, 'Hear').addEventListener('click', note('heard'));"
        "  w.add('checkbox', undefined, 'Fit').onClick = function () { memory.free; log.push(own.text) };"
        "  var e = w.add('edittext', undefined, ''); e.characters = 9; e.active = true;"
        "  e.onChanging = note('typed');"
        "  var g = w.add('group'); g.add('button', undefined, 'Up').onClick = function () {"
        "    memory.free; log.push(this.parent.parent.text); memory.free };"
        "  w.onMove = note('moved'); w.onClose = note('closed'); w.show() })(); log = []");
    const HWND palette = findWindow(u"Lone");
    collect();
    type(u"x");
    for (const char16_t* text : { u"Go", u"Hear", u"Fit", u"Up" })
        clickText(text);
    letUserWork();
    EXPECT_TRUE(IsWindowVisible(palette));
    SendMessageW(palette, WM_CLOSE, 0, 0);
    // Two entries need more than the handler itself: "own" a variable of the enclosing function,
    // and "Lone" the way from the button through its group to the window.
    EXPECT_EQ(run("log.join()"), "typed,click,heard,own,Lone,closed");
    collect();
    EXPECT_FALSE(IsWindow(palette));
}

// It is out of sight until the user comes back, unless a script has hidden it meanwhile.
TEST_F(DialogTest, KeepsAPaletteWhileTheUserIsInAnotherProgram)
{
    openWindow({ .className = u"Main" });
    // With w = null the palette must survive the collection, though it is out of sight and no
    // variable refers to it. A palette that was hidden or closed meanwhile must not reappear.
    for (const auto& [meanwhile, isThere] :
        { std::pair { "w = null", true }, { "w.hide()", false }, { "w.close()", false } }) {
        SCOPED_TRACE(meanwhile);
        run("w = new Window('palette', 'Tools'); w.add('button', undefined, 'Go'); w.show()");
        const HWND palette = findWindow(u"Tools");
        switchApplication(false);
        EXPECT_FALSE(IsWindowVisible(palette));
        run(meanwhile);
        collect();
        switchApplication(true);
        EXPECT_EQ(IsWindowVisible(palette), isThere);
        SendMessageW(palette, WM_CLOSE, 0, 0);
        run("w = null");
        collect();
        EXPECT_FALSE(IsWindow(palette));
    }
}

// What a script can still come by is there.
TEST_F(DialogTest, KeepsAWindowAsLongAsOneOfItsElements)
{
    // The window is never shown, and the script keeps only the button. The way up over parent and
    // the script's own note on the window must both survive the collection.
    run("function make() { var w = new Window('palette', 'Old'); w.note = { kind: 'kept' };"
        "  return w.add('group').add('button', undefined, 'Go') } button = make()");
    const HWND window = findWindow(u"Old");
    collect();
    EXPECT_EQ(run("button.parent.parent.text + button.window.note.kind"), "Oldkept");
    // Now the list of children alone has to keep the window, with its group and button.
    run("kids = button.window.children; button = null");
    collect();
    EXPECT_EQ(run("kids[0].children[0].text"), "Go");
    run("kids = null");
    collect();
    EXPECT_FALSE(IsWindow(window));
}

TEST_F(DialogTest, FreesClosedWindowsWithAllThatTheyHold)
{
    const LiveObjects before = liveObjects();
    // Each script makes a circle of references through the window, by a handler, a property or an
    // event that leads back to w. Counting references alone would never free such a circle.
    for (const char* script : {
             "w.add('button', undefined, 'Cancel').onClick = function () { w.close() }",
             "w.add('button').addEventListener('click', function () { w.close() })",
             "w.back = w; w.add('group').owner = w",
             "w.add('button', undefined, 'x', { name: 'x', owner: w })",
             "w.add('listbox', undefined, ['a', 'b']).items[0].note = function () { return w }",
             "w.kids = w.children; w.kids.length",
             "w.onMove = function (event) { w.last = event }; w.addEventListener('move', w.onMove)",
             "w.add('tabbedpanel').add('tab', undefined, 'T').onDraw = function () { w.hide() }",
         }) {
        // The window is local to a function that is called at once, so after close() no global
        // variable leads to it.
        run(("(function () { var w = new Window('palette', 'P');" + std::string(script)
            + "; w.show(); w.close() })()")
                .c_str());
        collect();
        EXPECT_EQ(liveObjects().windows, before.windows) << script;
    }
}
