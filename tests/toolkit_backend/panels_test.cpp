/*
 * Checks tabbed panels and framed panels in dialogs: which page is in front, when `onChange`
 * fires, and how much room tabs, frames and titles take from the children. As input is prepared
 * before the script calls `d.show()`, a test names its clicks first, and the dialog carries them
 * out once it is open. The script globals `d`, `t` and `log` hold the dialog, its tabs and the
 * record of changes between calls of `run`.
 */
#include "tests/toolkit_backend/dialog_fixture.h"

using namespace WindowsDriver;

namespace {

// A dialog "Ask" with the tabs "One", "Two" and "Three" in `t`, which logs its selection whenever it changes.
class TabbedPanels : public DialogTest
{
protected:
    // The first page is in front from the start without a log entry. The third child is a plain
    // 'panel', not a 'tab', yet it becomes a page as well.
    void makeDialog()
    {
        run("log = '';"
            "d = new Window(\"dialog { text: 'Ask', t: Panel { type: 'tabbedpanel',"
            " a: Panel { type: 'tab', text: 'One', e: EditText { text: 'x', characters: 6 } },"
            " b: Panel { type: 'tab', text: 'Two', more: Button { text: 'More' } },"
            " c: Panel { type: 'panel', text: 'Three' } }, ok: Button { text: 'OK' } }\");"
            "t = d.t; t.onChange = function () { log += this.selection.text + ' '; }");
    }
};

struct Case
{
    const char* name;
    // What the user clicks, before OK.
    std::vector<std::u16string> clicks;
    // Runs before the dialog is shown, so what it logs comes ahead of what the clicks log, even
    // though the clicks are prepared earlier.
    const char* script;
    // What "show" gives, the tab in front, and the log.
    const char* result;
};
// Choosing the page already in front logs nothing, and neither does selecting null, which keeps
// the page. When the page in front is disabled or removed, another takes over and this is logged:
// with "Three" selected and then disabled, the log reads "Three One". This also holds inside the
// handler, where removing "Two" logs "One" before the click on "Three". Disabling the whole
// control keeps its selection.
const Case kCases[] = {
    { "As they were made", {}, "", "1 One " },
    { "Clicks", { u"Two", u"Two", u"Three" }, "", "1 Three Two Three " },
    { "A script's choice", {}, "t.selection = 1; t.selection = t.b; t.selection = null", "1 Two Two " },
    { "What cannot be chosen", {},
        "t.b.enabled = false; try { t.selection = 1 } catch (e) { log += e.number + ' ' }", "1 One 19 " },
    { "Clicking a disabled tab", { u"Two" }, "t.b.enabled = false", "1 One " },
    { "Disabling the one in front", {}, "t.selection = 2; t.c.enabled = false", "1 One Three One " },
    { "Disabling them all for a time", {}, "t.selection = 2; t.enabled = false; t.enabled = true",
        "1 Three Three " },
    { "Hiding them for a time", { u"Two", u"More" },
        "t.hide(); t.show(); t.b.more.onClick = function () { log += 'click ' }", "1 Two Two click " },
    { "Another one later", {}, "t.add('tab', undefined, 'Four')", "1 One " },
    { "Removing one behind", { u"Three" }, "t.remove(1)", "1 Three Three " },
    { "Removing the one that was clicked", { u"Two", u"Three" },
        "t.onChange = function () { log += this.selection.text + ' ';"
        " if (this.selection == this.b) this.remove(this.b) }",
        "1 Three Two One Three " },
    { "Another name", { u"Second" }, "t.b.text = 'Second'", "1 Second Second " },
    { "A layout without its method", {},
        "var layout = t.b.layout; t.b.layout = {};"
        "try { t.b.show() } catch (e) { log += e.number + ' ' } t.b.layout = layout",
        "1 One 24 " },
};

}

TEST_F(TabbedPanels, ShowThePageThatIsChosen)
{
    for (const Case& each : kCases) {
        SCOPED_TRACE(each.name);
        makeDialog();
        waitForWindow(u"Ask");
        for (const std::u16string& text : each.clicks)
            clickText(text);
        clickText(u"OK");
        run(each.script);
        EXPECT_EQ(run("var r = d.show(); r + ' ' + t.selection.text + ' ' + log"), each.result);
    }
}

TEST_F(TabbedPanels, ChooseNoPageThatIsDisabled)
{
    // With "One" disabled there is no selection, so the first `say` logs "null". "Two" is the
    // first page that can be chosen and is selected when it is added. It stays in front for the
    // remaining four entries, despite the click on "One".
    run("log = ''; d = new Window(\"dialog { text: 'Ask', ok: Button { text: 'OK' } }\");"
        "t = d.add('tabbedpanel'); function say() { log += (t.selection && t.selection.text) + ' ' }"
        "t.add(\"tab { text: 'One', enabled: false }\"); say();"
        "t.add(\"tab { text: 'Two' }\"); say();"
        "t.add(\"tab { text: 'Three', enabled: false }\"); say(); d.onShow = say");
    waitForWindow(u"Ask");
    clickText(u"One");
    clickText(u"OK");
    EXPECT_EQ(run("d.show(); say(); log"), "null Two Two Two Two ");
}

TEST_F(TabbedPanels, ComeBackAsTheyWere)
{
    makeDialog();
    // Both rounds expect the same log because it is not cleared between them: the first click on
    // "Two" logs it, and in the second round that page is still in front. "More" lies on that
    // page, so clicking it needs the page's contents to be there again.
    for (const char* expected : { "1 Two Two ", "1 Two Two " }) {
        waitForWindow(u"Ask");
        clickText(u"Two");
        clickText(u"More");
        clickText(u"OK");
        EXPECT_EQ(run("var r = d.show(); r + ' ' + t.selection.text + ' ' + log"), expected);
    }
}

TEST_F(TabbedPanels, MayGoWhileTheyTellOfAClick)
{
    for (const char* deed :
        { "d.close(7)", "d.remove(t); d.close(7)", "while (t.children.length) t.remove(0); d.close(7)" }) {
        SCOPED_TRACE(deed);
        makeDialog();
        // The handler is taken off first, since removing pages changes the selection and would
        // call it again. No click on OK is needed, as each deed ends with `d.close(7)`.
        run(("t.onChange = function () { t.onChange = null; " + std::string(deed) + " }").c_str());
        waitForWindow(u"Ask");
        clickText(u"Two");
        EXPECT_EQ(run("d.show()"), "7");
    }
}

TEST_F(TabbedPanels, LeaveRoomForTheirTabs)
{
    makeDialog();
    // The sizes are read in `onShow`, when the layout has been done, and kept in globals for the
    // checks after the dialog has closed.
    run("d.onShow = function () { size = t.size; page = t.a.size }");
    waitForWindow(u"Ask");
    clickText(u"OK");
    run("d.show()");
    // Each tab is 18 wider than its text, and the frame takes 2 on each side and the row of 18.
    EXPECT_EQ(run("page.width"), std::to_string((3 + 3 + 5) * 7 + 3 * 18 - 2));
    // The texts have 11 letters of 7 each, so the page is 77 + 54 - 2 = 129 wide and the whole
    // control 133. In height, the row of 18 and two edges of 2 make 22.
    EXPECT_EQ(run("size.width - page.width + ' ' + (size.height - page.height)"), "4 22");
}

namespace {

// The child is placed at 0,0 within the panel, so its place in the window shows the inset: a black
// frame of 1 moves it from 10,10 to 11,11. An etched frame takes 2 on the left. Style names are
// case-sensitive: 'Etched' gives no frame, so the left stays 10 and only the title pushes the
// child down.
struct PanelCase
{
    const char* panel;
    // Where the panel lies, and where a child at its corner does, in the window.
    const char* places;
};
// The title is 14 high, and begins with the edge.
constexpr PanelCase kPanels[] = {
    { "'', { borderStyle: 'black' }", "10,10,110,60 11,11" },
    { "'Title', { borderStyle: 'black' }", "10,10,110,60 11,18" },
    { "'Title', { borderStyle: 'etched' }", "10,10,110,60 12,18" },
    { "'Title', { borderStyle: 'Etched' }", "10,10,110,60 10,17" },
};

}

TEST_F(DialogTest, PanelsKeepTheirChildrenWithinTheFrame)
{
    for (const PanelCase& each : kPanels) {
        SCOPED_TRACE(each.panel);
        // The case's text supplies the last two arguments of `add`, the title and the creation
        // properties.
        run(("d = new Window('dialog', 'Ask', [0, 0, 200, 100]);"
             "p = d.add('panel', [10, 10, 110, 60], "
            + std::string(each.panel)
            + ");"
              "s = p.add('statictext', [0, 0, 20, 10], 'a')")
                .c_str());
        EXPECT_EQ(run("p.windowBounds + ' ' + [s.windowBounds.left, s.windowBounds.top]"), each.places);
        run("d = null");
    }
}

// Whenever the title comes, and each time the dialog is shown.
TEST_F(DialogTest, PanelsKeepTheirChildrenBelowTheirTitle)
{
    run("d = new Window(\"dialog { text: 'Ask', bounds: [0, 0, 200, 100],"
        " p: Panel { text: 'Title', bounds: [10, 10, 110, 60], properties: { borderStyle: 'black' },"
        "  s: StaticText { text: 'a', bounds: [0, 0, 20, 10] } },"
        " ok: Button { text: 'OK', bounds: [10, 70, 80, 90] } }\");"
        "log = ''; function look() { log += d.p.s.windowBounds.top + ' ' } look();"
        "d.onShow = function () { look(); d.p.text = ''; look(); d.p.text = 'New'; look() }");
    // The first 18 is logged before any showing. Each showing then adds three: 18 with a title, 11
    // without one (10 plus the frame of 1), and 18 with the new one. The title 'New' remains for
    // the second round.
    for (int i = 0; i < 2; ++i) {
        waitForWindow(u"Ask");
        clickText(u"OK");
        run("d.show()");
    }
    EXPECT_EQ(run("log"), "18 18 11 18 18 11 18 ");
}

TEST_F(DialogTest, PanelsAreWideEnoughForTheirTitle)
{
    // The title, not the short text 'ab', decides the width of 124. Inside the frame 120 remain,
    // so the middle of the child is at 60. Laying out again with `layout(true)` must give the same
    // numbers.
    run("d = new Window('dialog', 'Ask'); p = d.add('panel', undefined, 'A long title');"
        "s = p.add('statictext', undefined, 'ab'); d.add('button', undefined, 'OK');"
        "places = function () { var b = s.bounds; return p.size.width + ' ' + (b.left + b.right) / 2 };"
        "d.onShow = function () { log = places(); d.layout.layout(true); log += ', ' + places() }");
    waitForWindow(u"Ask");
    clickText(u"OK");
    // What is in it stays in the middle; the frame takes 2 on each side.
    EXPECT_EQ(run("d.show(); log"), "124 60, 124 60");
}
