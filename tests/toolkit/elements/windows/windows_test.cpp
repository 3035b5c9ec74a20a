/*
 * Runs scripts that make, show, search and close windows, and compares both what the scripts
 * answer and what the recording back end logged. A dialog's show returns only when its loop ends,
 * so those tests act from onLoop or onShow, while a palette's show returns at once. Variables of
 * one run are still there in the next run of the same test, so the order of the runs matters.
 */
#include "standins/engine/dialogs.h"
#include "tests/toolkit/window_test.h"
#include "toolkit/elements/windows/modal_windows.h"
#include <stdexcept>

using namespace Vantix;
using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::StartsWith;

namespace {

class Windows : public WindowTest
{
};

TEST_F(Windows, AreMadeFromTheirArguments)
{
    EXPECT_EQ(
        run("var w = new Window('palette', 'Tools', [100, 50, 300, 250], { resizeable: true, name: 'tools' "
            "});"
            "[w.type, w.text, w.bounds, w.visible, w.parent, w.window === w, w.children.length].join()"),
        "palette,Tools,100,50,300,250,false,,true,0");
    // The comparison is exact: giving a name sets a bit of its own beside the one for resizing.
    EXPECT_EQ(window("w").getStyle(), uint32_t { kIsResizeable } | kHasCreationName);
    EXPECT_EQ(
        run("var d = new Window('dialog{ text: \"Size\", all: Group { ok: Button { text: \"OK\" } } }');"
            "[d.text, d.all.ok.text, d.all.ok.window === d].join()"),
        "Size,OK,true");
}

TEST_F(Windows, SayWhatIsWrong)
{
    // The rows build on each other. The sixth makes w, and although its assignment fails, w stays
    // for the rows after it. The last row shows what is accepted: null as the default element, 0
    // as the lower end of the opacity, and 1 for a flag that reads back as true.
    expectAnswers({
        { "new Window()", "20: Missing argument" },
        { "new Window('drawer', 'x')", "19: Bad argument: Invalid Window type specification (drawer)" },
        { "new Window('group')", "19: Bad argument: Invalid Window type specification (group)" },
        { "new Window('dialog preferences')", "19: Bad argument: Invalid resource format. Error: " },
        { "new Window('dialog', 'x', 7)", "47: 7 has the wrong type" },
        { "var w = new Window('dialog'); w.defaultElement = w.add('group')", "19: " },
        { "w.cancelElement = 'ok'", "47: " },
        { "w.opacity = 1.5", "41: 1.5 is out of range" },
        { "w.opacity = 'half'", "47: " },
        { "w.findElement()", "20: " },
        { "w.defaultElement = null; w.opacity = 0; w.maximized = 1; [w.opacity, w.maximized].join()",
            "0,true" },
    });
    EXPECT_EQ(run("Window.find('dialog', 'x')"), "null");
}

// The value that "show" of a dialog gives.
TEST_F(Windows, WaitForTheUser)
{
    // Each row is a handler and the beginning of the answer. A dialog that nobody closes, or that
    // is only hidden, answers 2; close() without a value answers 0, and close(7) answers 7. Errors
    // thrown in the loop come out of show, here with their number 1 in front.
    for (auto [handlers, answer] :
        std::initializer_list<std::pair<const char*, const char*>> {
            { "", "2" },
            { "d.onLoop = function () { this.close(); }", "0" },
            { "d.onLoop = function () { this.close(7); }", "7" },
            { "d.onLoop = function () { seen = this.visible; this.hide(); }", "2" },
            { "d.onShow = function () { this.close(5); }; d.onLoop = function () { seen = 'looped'; }", "5" },
            { "d.onLoop = function () { this.hide(); this.show(); }",
                "1: Failed: It is illegal to hide a dialog window then show it again" },
            { "d.onLoop = function () { throw new Error('lost'); }", "1: lost" },
        }) {
        run("var seen, d = new Window('dialog'); d.add('button', undefined, 'OK');");
        run(handlers);
        EXPECT_THAT(run("d.show()"), StartsWith(answer)) << handlers;
        // Matters for the row that closes in onShow: its onLoop must not run any more. In the
        // other rows seen never becomes 'looped'.
        EXPECT_THAT(run("String(seen)"), Not("looped"));
        // The widget has to be gone after every way out of show, the two that end in an error
        // included.
        EXPECT_FALSE(window("d").hasValidWidget()) << handlers;
        EXPECT_EQ(run("d.visible"), "false");
    }
}

TEST_F(Windows, GoWhateverFailsWhileTheyClose)
{
    struct Stuck : RecordingWindow
    {
        using RecordingWindow::RecordingWindow;
        // The base class does its part before the throw, so the widget is already invalid when the
        // exception leaves.
        void invalidate() override
        {
            RecordingWindow::invalidate();
            if (failures-- > 0)
                throw std::length_error("stuck");
        }
        // The first two calls throw (2, then 1 is above 0) and the third goes through. A clean-up
        // that runs into the same failure again is therefore tested too.
        int failures = 2;
    };
    run("var d = new Window('dialog')");
    WindowElement& dialog = window("d");
    // Put in by hand before show, so that the dialog closes with this widget and not with one from
    // the back end.
    dialog.setWidget(std::make_unique<Stuck>(dialog, backEnd.log()));
    EXPECT_THROW(dialog.show(), std::length_error);
    EXPECT_EQ(run("d.visible"), "false");
    // A dialog left behind here would still count as the one being waited for, although its show
    // has ended.
    EXPECT_EQ(ModalWindows::get().getCurrent(), nullptr);
}

// A second time the controls are new, and have what the script and the user gave to the first ones.
TEST_F(Windows, AreShownAgain)
{
    // The first showing turns 'first' into 'first!', which the element keeps when its widget goes.
    // The second showing starts with that text and makes it 'first!!'.
    run("var d = new Window('dialog'); var e = d.add('edittext', undefined, 'first');"
        "var ok = d.add('button', undefined, 'OK');"
        "d.onLoop = function () { e.text += '!'; this.close(1); }; d.show();");
    // Contains asks for no order; it only needs each entry to be somewhere in the log.
    EXPECT_THAT(logOf("d.show()"),
        AllOf(Contains("edittext: made"), Contains("edittext: text first!"), Contains("dialog: default OK"),
            Contains("edittext: text first!!")));
    EXPECT_EQ(run("e.text"), "first!!");

    EXPECT_THAT(logOf("var p = new Window('palette'); p.add('button', undefined, 'a'); p.show()"),
        AllOf(Contains("palette: visible true"), Contains(StartsWith("button: bounds"))));
    // A palette does not wait, so its show answers 0 at once.
    EXPECT_EQ(result, "0");
    // The exact list shows that hiding a palette and showing it again makes no new controls,
    // unlike the second showing of a dialog.
    EXPECT_THAT(logOf("p.visible = false; p.visible = true; p.visible"),
        ElementsAre("palette: visible false", "palette: visible true"));
    EXPECT_EQ(result, "true");
    EXPECT_THAT(logOf("p.close(); p.visible"), ElementsAre("palette: close", "palette: visible false"));
    EXPECT_EQ(result, "false");
}

TEST_F(Windows, StandInTheMiddleAsLargeAsTheirContents)
{
    // Answers with the outer frame and the inner size after showing, so that one string covers
    // both the layout and the place on the screen.
    run("function place(make) { var w = new Window('palette'); make(w); w.show();"
        "  return w.frameBounds + ' ' + w.size; }");
    // The first row: 80 + 2 * 15 = 110 by 20 + 2 * 15 = 50 inside, 126 by 88 with the frame. On a
    // screen of 1920 by 1080 that leaves (1920 - 126) / 2 = 897 and (1080 - 88) / 2 = 496. In the
    // second row the contents are cut to 1920, and the frame, now wider than the screen, starts at
    // 0 and not at a negative place. The third keeps the location it was given.
    for (auto [script, answer] : std::initializer_list<std::pair<const char*, const char*>> {
             // 80 by 20 is the size of the control, 15 the margin, 16 and 38 what the frame takes.
             { "place(function (w) { w.add('button') })", "897,496,1023,584 110,50" },
             { "place(function (w) { w.add('button').preferredSize = [3000, 20] })",
                 "0,496,1936,584 1920,50" },
             { "place(function (w) { w.add('button'); w.frameLocation = [5, 6] })", "5,6,131,94 110,50" },
             { "place(function (w) { w.bounds = [10, 40, 60, 90]; w.center() })", "927,496,993,584 50,50" },
         })
        EXPECT_EQ(run(script), answer) << script;
    // Over another window, and on the screen.
    EXPECT_EQ(run("var a = new Window('palette', '', [1850, 100, 1900, 150]); a.show();"
                  "var b = new Window('palette'); b.add('button'); b.center(a); b.show(); b.frameLocation"),
        "1794,70");
    // The frame reaches 8 to the left of the contents and 30 above them, so a frame at 10,70 puts
    // the contents at 18,100 with their size of 110 by 50. Before that, the middle of a would have
    // put b at 1875 - 63 = 1812, but 1920 - 126 = 1794 is the last place where all of it is on the
    // screen.
    EXPECT_THAT(logOf("b.frameLocation.x = 10"), ElementsAre("palette: bounds 18,100,128,150"));
}

TEST_F(Windows, FindTheirDefaultButtons)
{
    // Makes a new dialog, adds the controls and reads both buttons while the dialog is up. join
    // writes null as nothing, so "Go+" means a default button and no cancel button.
    const auto test = [this](const char* controls, const char* answer) {
        run("var found; function textOf(e) { return e ? e.text : e; }");
        run((std::string("var d = new Window('dialog'); ") + controls).c_str());
        run("d.onLoop = function () { found = [textOf(d.defaultElement), textOf(d.cancelElement)].join('+'); "
            "}; d.show()");
        EXPECT_EQ(run("found"), answer) << controls;
        // The string_view makes this compare characters; two plain pointers would be compared as
        // addresses. "ok+Cancel" is the one answer with both buttons.
        EXPECT_EQ(window("d").hasDefaultAndCancel(), answer == std::string_view("ok+Cancel")) << controls;
    };
    // The search goes down into groups and does not mind the case of 'ok'.
    test("d.add('group').add('button', undefined, 'ok'); d.add('button', undefined, 'Cancel')", "ok+Cancel");
    // A button named OK wins over an earlier one that only has OK as its text.
    test("d.add('button', undefined, 'OK'); d.add('button', undefined, 'Go', { name: 'OK' })", "Go+");
    // What the script chose stays, even with an 'ok' button beside it.
    test("var b = d.add('button', undefined, 'b'); d.add('button', undefined, 'ok'); d.defaultElement = b",
        "b+");
    // Null is a choice as well: no search replaces it when the dialog is shown.
    test("d.add('button', undefined, 'ok'); d.defaultElement = null", "+");
    // Buttons may change between two showings.
    test("d.show(); d.add('button', undefined, 'ok')", "ok+");
    // The two texts differ in case only to tell the buttons apart: the answer must be the new one,
    // not the removed one found at the first showing.
    test("var old = d.add('button', undefined, 'Ok'); d.show(); d.remove(old); d.add('button', undefined, "
         "'OK')",
        "OK+");

    // The button goes, and whatever held it lets go.
    run("var g, ok; d = new Window('dialog'); g = d.add('group'); ok = g.add('button', undefined, 'OK');"
        "d.onLoop = function () { d.remove(g); found = d.defaultElement; }");
    // The button is not removed itself but goes with its group, and the widget has to be told as
    // well as the element.
    EXPECT_THAT(logOf("d.show(); found"), Contains("dialog: default none"));
    EXPECT_EQ(result, "null");
}

// While a dialog waits, all other windows are disabled, and each one comes back as it was.
TEST_F(Windows, WaitForADialog)
{
    // Each entry lists a, b, c and the dialog that is passed in. c is made while d waits and is
    // disabled from the start. inner leaves its loop by an exception, after which d is enabled
    // again and the others still wait for it. At the end a and c are enabled, while b is back to
    // the false it had before.
    EXPECT_EQ(run("var log = [], a = new Window('palette'), b = new Window('palette'), c;"
                  "b.enabled = false;"
                  "function note(d) { log.push([a.enabled, b.enabled, c.enabled, d.enabled]); }"
                  "var d = new Window('dialog'), inner;"
                  "d.onLoop = function () {"
                  "  c = new Window('palette'); note(d);"
                  "  inner = new Window('dialog'); inner.onLoop = function () { note(inner); throw 1; };"
                  "  try { inner.show(); } catch (e) { } note(d); };"
                  "d.show(); note(d); log.join(' ')"),
        "false,false,false,true false,false,false,true false,false,false,true true,false,true,true");
}

// A handler of the dialog may have changed them.
TEST_F(Windows, KeepWhatWasWrittenWhileTheyWaited)
{
    // When the wait ends, a must not get back the true it had before, because the handler has
    // written false since. b was left alone and does get it back. The button inside b keeps its
    // own value.
    EXPECT_EQ(
        run("var a = new Window('palette'), b = new Window('palette'), undo = b.add('button');"
            "var d = new Window('dialog'); d.onLoop = function () { a.enabled = undo.enabled = false; };"
            "d.show(); [a.enabled, b.enabled, undo.enabled].join()"),
        "false,true,false");
}

TEST_F(Windows, GiveTheFocusBack)
{
    run("var log = [], w = new Window('palette'), e = w.add('edittext'), f = w.add('edittext');"
        "w.onActivate = function () { log.push('on'); }; w.onDeactivate = function () { log.push('off'); };"
        "w.show(); f.active = true;");
    backEnd.takeLog();
    EXPECT_EQ(window("w").notifyWindowActivation(false), 0);
    EXPECT_EQ(window("w").notifyWindowActivation(true), 0);
    // Both fields would log the same words, so this entry alone does not say which of them got the
    // focus. The check after the removal of f does: e gets nothing then.
    EXPECT_THAT(backEnd.takeLog(), ElementsAre("edittext: active true"));
    EXPECT_EQ(run("log.join()"), "off,on");
    // One that is gone gets nothing.
    run("w.remove(f)");
    backEnd.takeLog();
    window("w").notifyWindowActivation(true);
    EXPECT_THAT(backEnd.takeLog(), IsEmpty());
}

TEST_F(Windows, AreFoundByTheirClass)
{
    run("var a = new Window('palette', 'Layers', undefined, { name: 'first' }), b = new Window('dialog', "
        "'Layers');"
        "b.add('button', undefined, 'x', { name: 'inside' });");
    // With one argument, find looks for a name, so the title 'Layers' finds nothing. With two it
    // looks for a type and a title, and an empty or null type fits any window: a and b share the
    // title, and a, made first, is the answer. Neither names nor titles mind the case. findElement
    // also finds the window it is called on.
    expectAnswers({
        { "Window.find('FIRST') === a", "true" },
        { "Window.find('Layers')", "null" },
        { "Window.find('', 'layers') === a && Window.find(null, 'layers') === a", "true" },
        { "Window.find('dialog', 'Layers') === b", "true" },
        { "Window.find()", "20: " },
        { "a.findElement('first') === a && b.findElement('inside').text", "x" },
        { "b.findElement('nobody')", "null" },
        { "[Window.version, Window.coreVersion, Window.frameworkName].join()", "3.2.9,1.0.0,Recording" },
        { "Window.compatibility === toolkit.compatibility", "true" },
        { "Window.getResourceText()", "20: " },
    });
}

TEST_F(Windows, AskTheUserByTheirClass)
{
    // The third argument of alert makes it an error. The second of confirm turns the answer round:
    // true gives false here, while false or nothing gives true.
    EXPECT_THAT(
        logOf(
            "Window.alert('Done'); Window.alert('Full', 'Disk', true);"
            "[Window.confirm('Sure?'), Window.confirm('Sure?', true, 'Delete'), Window.confirm('?', false)]"),
        ElementsAre(
            "alert : Done", "error Disk: Full", "confirm : Sure?", "confirm Delete: Sure?", "confirm : ?"));
    EXPECT_EQ(result, "true,false,true");

    // Stands for the user: adds "!" to the offered text, empties it for one question and cancels
    // another by returning false.
    VxCore::Dialogs::setPromptHandler([](const String&, const String& question, String& answer) {
        answer = question == "empty" ? "" : answer + "!";
        return question != "cancel";
    });
    // A cancelled prompt joins to nothing, just as an empty text would, so the empty answer is
    // compared inside the script.
    EXPECT_EQ(run("[Window.prompt('Name?', 'Ann'), Window.prompt('cancel', 'Ann'), Window.prompt('empty') "
                  "=== ''].join()"),
        "Ann!,,true");
    // The handler is not part of the fixture and would otherwise answer the prompts of later
    // tests.
    VxCore::Dialogs::setPromptHandler(nullptr);
}

TEST_F(Windows, KnowTheKeys)
{
    constexpr const char* kRead = "var k = toolkit.environment.keyboardState;"
                                  "[k.keyName, k.ctrlKey, k.shiftKey, k.altKey, k.metaKey].join()";
    EXPECT_EQ(run(kRead), ",false,false,false,false");
    // 2 is Ctrl and 4 is Alt, which are the first and third of the four flags that kRead lists.
    backEnd.press(KeyState('A', u'a', 2 | 4));
    // It stays as it was when it was read.
    EXPECT_EQ(run("k.ctrlKey"), "false");
    EXPECT_EQ(run(kRead), "A,true,false,true,false");
    // Each read of environment gives a new object, hence the false.
    EXPECT_EQ(run("[toolkit.environment === toolkit.environment, toolkit.environment.textDirection].join()"),
        "false,0");
}

// A label hands its key on to what follows it; a hidden one has none, nor has what is in a disabled group.
TEST_F(Windows, AnswerShortcutKeys)
{
    run("var log = [], w = new Window('palette'), hidden = w.add('button', undefined, '&Name');"
        "w.add('statictext', undefined, '&Name'); w.add('edittext', undefined, 'e');"
        "w.add('button', undefined, '&Go').onClick = function () { log.push('go'); };"
        "hidden.onClick = function () { log.push('hidden'); }; hidden.visible = false;"
        "var group = w.add('group'); group.add('button', undefined, '&Later'); group.enabled = false;"
        "group.children[0].enabled = true; w.show()");
    backEnd.takeLog();
    // The hidden button comes first and has the same letter, but is passed over. The label cannot
    // take the focus, so the field after it does.
    EXPECT_TRUE(window("w").handleShortcutKey(KeyState('N', u'n', 0)));
    EXPECT_THAT(backEnd.takeLog(), ElementsAre("edittext: active true"));
    EXPECT_TRUE(window("w").handleShortcutKey(KeyState('G', u'g', 0)));
    // Nothing has an X. The L belongs to a button that is enabled itself, but its group is not.
    for (const char16_t letter : { u'X', u'L' })
        EXPECT_FALSE(window("w").handleShortcutKey(KeyState(letter, letter, 0)));
    EXPECT_EQ(run("log.join()"), "go");
}

// "ok: Button { ... }" is a member of its container as long as it is a child.
TEST_F(Windows, ForgetWhatTheirTextNamed)
{
    // The key in the text and the name in the properties lead to the same button, and its removal
    // has to clear both.
    EXPECT_EQ(
        run("var d = new Window('dialog { ok: Button { text: \"OK\", properties: { name: \"fine\" } } }');"
            "var before = d.ok === d.fine && d.ok.text; d.remove(d.ok); [before, d.ok, d.fine, 'ok' in "
            "d].join()"),
        "OK,,,false");
}

// A window of the host: scripts look at it and add to it.
TEST_F(Windows, StandForThoseOfTheHost)
{
    int control = 0;
    // Called to make the widget for a host's control. It captures nothing, so whatever it needs
    // comes through its parameters or is static.
    const auto attach = [](ProxyWindowElement& window, void* control) -> std::unique_ptr<UIWidget> {
        struct HostWindow : RecordingWindow
        {
            using RecordingWindow::RecordingWindow;
            void* getFrameworkControl() const override { return control; }
            void* control = nullptr;
        };
        // Static, so that it is still there for the widget after the lambda has returned.
        static RecordingWidget::Log log;
        auto widget = std::make_unique<HostWindow>(window, log);
        widget->control = control;
        widget->text = "Editor";
        widget->bounds = { 100, 100, 500, 400 };
        return widget;
    };
    Error error;
    // Without a control there is nothing to stand for: the answer is empty and the error says why.
    EXPECT_FALSE(ProxyWindowElement::findOrMakeProxyWindow(nullptr, nullptr, attach, &error));
    EXPECT_EQ(error.getCode(), VxCore::kInternalError);
    const auto host = ProxyWindowElement::findOrMakeProxyWindow(nullptr, &control, attach, nullptr);
    // The control decides which element is meant, so asking again gives the one that exists, not a
    // second one.
    EXPECT_EQ(ProxyWindowElement::findOrMakeProxyWindow(nullptr, &control, attach, nullptr), host);
    define("host", host);
    // Scripts can read what the widget reports: 500 - 100 by 400 - 100 is the size, and the frame
    // starts 8 further left and 30 higher than the contents. Resizing, hiding and centering are
    // refused.
    expectAnswers({
        { "[host.text, host.size, host.frameLocation, host.type].join()",
            "Editor,400,300,92,70,application" },
        { "host.size = [1, 1]", "46: " },
        { "host.hide()", "2: " },
        { "host.center()", "2: " },
    });
}

}
