/*
 * Opens dialogs, palettes and windows from scripts and checks their answers, layout, pictures and
 * keys, and how the toolkit starts and ends. The input is queued first, mostly from waitForWindow
 * on, and then run calls show, which works the queue off and returns the answer when the dialog
 * closes. Script variables such as d and log live on from one run to the next within a test, so
 * tests and rounds that build on them set them anew. The last two tests need no dialog and check
 * the reading of shortcut texts and the steps of scroll bars.
 */
#include "framework/views/pane.h"
#include "framework/views/window.h"
#include "standins/windows/painting.h"
#include "standins/windows/window.h"
#include "tests/toolkit_backend/dialog_fixture.h"
#include "toolkit/elements/vantix_base.h"
#include "toolkit_backend/keys.h"
#include "toolkit_backend/widgets/sliding_value_widget.h"

using namespace WindowsDriver;

namespace {

// One way to end the same dialog. Answer 1 is that of the OK button and of Return, 2 that of
// Cancel, Escape and the close box, and other numbers come from a call of close.
struct Case
{
    const char* name;
    // On a dialog "Ask" with the field "e", whose text is "800", and the buttons "OK" and "Cancel".
    // Null when he does not get to see it.
    void (*user)();
    // Run after the dialog is made and before it is shown, so it can add to the dialog as well as
    // attach handlers.
    const char* handlers;
    // The answer, the text and the log with spaces between them. "1 64 6 64 changed " is answer 1,
    // the text 64, onChanging for "6" and for "64", then onChange.
    const char* result;
};

// What "show" gives, the field's text, and what the handlers have logged.
constexpr Case kCases[] = {
    { "Default button", [] { clickText(u"OK"); }, "", "1 800 " },
    { "Cancel button", [] { clickText(u"Cancel"); }, "", "2 800 " },
    { "Return", [] { pressKeys({ VK_RETURN }); }, "", "1 800 " },
    { "Return in a text that can only be scrolled",
        [] {
            // From the field the Tabs go past both buttons to the added text. Return there still
            // answers like the default button, neither Cancel nor the text takes it.
            for (INT key : { VK_TAB, VK_TAB, VK_TAB, VK_RETURN })
                pressKeys({ key });
        },
        "d.add('statictext', undefined, 'Terms', { scrolling: true })", "1 800 " },
    { "Escape", [] { pressKeys({ VK_ESCAPE }); }, "", "2 800 " },
    { "Close box", [] { clickCloseBox(); }, "d.onClose = function () { log += 'close '; }", "2 800 close " },
    { "Typing",
        [] {
            // Selects the old 800, so that the first digit replaces it. The click on OK takes the
            // keyboard from the field, and onChange is logged before the dialog is gone.
            pressKeys({ VK_CONTROL, 'A' });
            type(u"64");
            clickText(u"OK");
        },
        "d.e.onChanging = function () { log += this.text + ' '; };"
        "d.e.onChange = function () { log += 'changed '; }",
        "1 64 6 64 changed " },
    { "A handler closes", [] { clickText(u"OK"); }, "d.ok.onClick = function () { d.close(7); }", "7 800 " },
    { "A handler keeps it open",
        [] {
            // With a handler of its own the button no longer closes by itself, so it takes Cancel
            // to get out.
            clickText(u"OK");
            clickText(u"Cancel");
        },
        "d.ok.onClick = function () { log += 'click '; }", "2 800 click " },
    { "A handler that fails keeps it open",
        [] {
            // The failing handler counts as a handler: OK does not close. On the cancel button the
            // same failure does not keep the dialog open, as the next row shows.
            clickText(u"OK");
            clickText(u"Cancel");
        },
        "d.ok.onClick = function () { log += 'click '; nothing(); }", "2 800 click " },
    { "A handler that fails keeps nobody in", [] { clickText(u"Cancel"); },
        "d.cancel.onClick = function () { log += 'click '; nothing(); }", "2 800 click " },
    { "Refusing once",
        [] {
            // At the first question the log is exactly "asked ", so the comparison gives false and
            // the dialog stays. At the second it is "asked asked " and closing is allowed.
            clickText(u"OK");
            clickText(u"Cancel");
        },
        "d.onClose = function () { log += 'asked '; return log != 'asked '; }", "2 800 asked asked " },
    { "Refusing once, then the close box",
        [] {
            clickText(u"OK");
            clickCloseBox();
        },
        "d.onClose = function () { log += 'asked '; return log != 'asked ' }", "2 800 asked asked " },
    { "Closing before it is seen", nullptr, "d.onShow = function () { d.close(5); }", "5 800 " },
    { "Closing while it gets its place", nullptr,
        "d.onMove = function () { d.close(5) }; d.onShow = function () { log += 'shown ' }", "5 800 " },
    { "Closing while it gets its size", nullptr,
        "d.onResize = function () { d.close(5) }; d.onShow = function () { log += 'shown ' }", "5 800 " },
    { "Refusing to close before it is seen", [] { clickText(u"OK"); },
        "var isSeen = false; d.onShow = function () { d.close(5); isSeen = true };"
        "d.onClose = function () { log += 'asked '; return isSeen }",
        "1 800 asked asked " },
    { "Exchanging the clicked button, then a click",
        [] {
            // The first click puts a new OK button without a handler in place of the old one, and
            // the second closes with it. The handler lays the dialog out, because a click needs
            // the new button to have its place.
            clickText(u"OK");
            clickText(u"OK");
        },
        "d.ok.onClick = function () { d.remove(d.ok); d.add('button', undefined, 'OK'); "
        "d.layout.layout(true) }",
        "1 800 " },
    { "Exchanging the clicked button, then Return",
        [] {
            // Return needs no place on the screen, so here the handler does without a new layout.
            // The new button has to answer as the default one all the same.
            clickText(u"OK");
            pressKeys({ VK_RETURN });
        },
        "d.ok.onClick = function () { d.remove(d.ok); d.add('button', undefined, 'OK') }", "1 800 " },
    { "Removing the clicked button",
        [] {
            // The field and Cancel are left, hence the 2 in the log. The dialog has to survive the
            // loss of the button whose click it is handling, and Escape still works.
            clickText(u"OK");
            pressKeys({ VK_ESCAPE });
        },
        "d.ok.onClick = function () { d.remove(d.ok); log += d.children.length; }", "2 800 2" },
    { "Removing the button in the name of its event", [] { pressKeys({ VK_ESCAPE }); },
        "d.ok.notify({ toString: function () { d.remove(d.ok); return 'onClick' } })", "2 800 " },
};

}

TEST_F(DialogTest, AnswersAsTheUserDoes)
{
    for (const Case& each : kCases) {
        SCOPED_TRACE(each.name);
        run("log = '';"
            "d = new Window(\"dialog { text: 'Ask', e: EditText { text: '800', characters: 6 },"
            " ok: Button { text: 'OK' }, cancel: Button { text: 'Cancel' } }\")");
        run(each.handlers);
        // Counted when the dialog exists but has not been shown. Afterwards there must be fewer
        // windows, so closing has to destroy some that were there before show and not only those
        // that came with it.
        const LiveObjects before = liveObjects();
        // Without a user the dialog closes before it can be seen, so nothing is queued that would
        // wait for its window.
        if (each.user) {
            waitForWindow(u"Ask");
            each.user();
        }
        EXPECT_EQ(run("var result = d.show(); result + ' ' + d.e.text + ' ' + log"), each.result);
        EXPECT_LT(liveObjects().windows, before.windows);
    }
}

TEST_F(DialogTest, GoesOnWithPromises)
{
    // What follows the await runs as a promise job while show is still on the stack. If such jobs
    // had to wait for show to return, nobody would ever close the dialog.
    run("log = ''; d = new Window(\"dialog { text: 'Ask', ok: Button { text: 'OK' } }\");"
        "d.ok.onClick = async function () { await 0; log += 'handler '; d.close(5); }");
    waitForWindow(u"Ask");
    clickText(u"OK");
    // Here show is itself called from a promise job, and the handler's job has to run inside it.
    run("(async function () { await 0; const answer = d.show(); log += answer; })()");
    EXPECT_EQ(run("log"), "handler 5");
    // The job is waiting before show begins and no user is there, so only show can get it to run.
    EXPECT_EQ(run("Promise.resolve().then(() => d.close(7)); d.show()"), "7");
}

TEST_F(DialogTest, ShowsAgainWhatItHolds)
{
    run("d = new Window(\"dialog { text: 'Ask', e: EditText { text: 'a', characters: 6 },"
        " ok: Button { text: 'OK' } }\")");
    // The text typed in the first round is still there in the second, where one more x joins it.
    for (const char* expected : { "1 ax", "1 axx" }) {
        waitForWindow(u"Ask");
        // Puts the caret behind the text, so that x is added and does not replace a selection.
        pressKeys({ VK_END });
        type(u"x");
        clickText(u"OK");
        EXPECT_EQ(run("d.e.active = true; var r = d.show(); r + ' ' + d.e.text"), expected);
    }
}

// The widgets of the next time would refuse it as well.
TEST_F(DialogTest, ForgetsWhatAWidgetHasRefused)
{
    // Starts like a PNG and then breaks off, so it is only found to be damaged when it is read as
    // a picture. For elements with items, make also adds one and keeps it in i.
    run("damaged = '\\x89PNG\\r\\n\\x1a\\n...'; function make(element) {"
        "  d = new Window(\"dialog { text: 'Ask', x: \" + element + \", ok: Button { text: 'OK' } }\");"
        "  if (d.x.items) i = d.x.add('item', 'A') }");
    // Shows d and leaves it by OK. The 1 proves that the widgets could be made.
    const auto open = [this] {
        waitForWindow(u"Ask");
        clickText(u"OK");
        EXPECT_EQ(run("d.show()"), "1");
    };
    // The element, the member to set, and the value as script text.
    for (const auto& [element, member, value] :
        std::initializer_list<std::tuple<std::string, std::string, std::string>> {
            { "IconButton { }", "d.x.image", "damaged" },
            { "ListBox { }", "i.image", "damaged" },
            { "DropDownList { }", "i.image", "damaged" },
            { "DropDownList { }", "i.expanded", "true" },
        }) {
        SCOPED_TRACE(element + " " + member);
        run(("make('" + element + "')").c_str());
        const std::string before = run(member.c_str());
        // While there is a widget it refuses the value at once with one of two errors, and the
        // member reads as it did before.
        EXPECT_THAT(run((member + " = " + value).c_str()), testing::MatchesRegex("(509|-33): .*"));
        EXPECT_EQ(run(member.c_str()), before);
        // Twice, because the first time ends with the widgets being destroyed. The second makes
        // new ones from what the elements hold, and the refused value must not be among that.
        open();
        open();
        // Without a widget it is taken, and refused by the next one.
        run((member + " = " + value).c_str());
        // The dialog cannot open with the bad value. After this one failure it is forgotten, so
        // the same dialog opens again below.
        EXPECT_THAT(run("d.show()"), testing::HasSubstr("Unable to create Window"));
        open();
    }

    // An empty object is no layout, so showing the dialog fails. It must then count as not
    // visible, and with the old layout put back it opens as usual.
    run("make('Group { }'); layout = d.layout; d.layout = {}");
    EXPECT_THAT(run("d.visible = true"), testing::StartsWith("24: "));
    EXPECT_EQ(run("d.layout = layout; d.visible"), "false");
    open();
    open();
}

TEST_F(DialogTest, LogsWhatTheFrameworkTells)
{
    std::string log;
    toolkit->registerMakeLogEntryCallback({ [](const VxCore::String& line, void* context) {
                                               // Keeps only what follows the first closing bracket
                                               // of a line. Where there is none, find gives npos,
                                               // adding 1 makes that 0, and the whole line stays.
                                               const std::string text = line.toUtf8();
                                               static_cast<std::string*>(context)->append(
                                                   text.substr(text.find(']') + 1));
                                           },
        &log });
    toolkit->enableLogging(Vantix::kLogFrameworkEvents);
    run("d = new Window(\"dialog { text: 'Ask', ok: Button { text: 'OK' } }\")");
    waitForWindow(u"Ask");
    clickText(u"OK");
    run("d.show()");
    EXPECT_THAT(log, testing::ContainsRegex("Window:.*framework event Vantix/Cmnds/Activate\n"));
    EXPECT_THAT(log, testing::ContainsRegex("Button:.*framework event Vantix/ObjIDs/Button\n"));
}

// What has changed since the last time has its place, as if it had been so from the beginning.
TEST_F(DialogTest, IsLaidOutAnewWhenItIsShownAgain)
{
    // Writes the size of an element and, in brackets, the location and the same again for each
    // child, so two equal texts mean equal layouts all the way down. The function make builds a
    // new dialog or palette that logs this whenever it is shown.
    run("function places(e) { var all = e.size + '';"
        "  for (var i = 0; i < e.children.length; i++)"
        "    all += ' (' + e.children[i].location + ' ' + places(e.children[i]) + ')'; return all }"
        "function make(type) {"
        "  d = new Window(type + \" { text: 'Ask', alignChildren: 'fill',"
        "    g: Group { a: StaticText { text: 'A' }, b: Button { text: 'B', size: [90, 30] } },"
        "    p: Panel { text: 'P', alignChildren: 'fill', c: StaticText { text: 'C' } },"
        "    ok: Button { text: 'OK' } }\");"
        "  d.onShow = function () { log += places(d) + '; ' } }");
    // The empty change compares two showings of the same content. The others add, remove or limit
    // elements at different depths, one of them after giving the dialog a fixed size.
    for (const char* change : {
             "",
             "d.add('button', undefined, 'Late')",
             "d.g.add('button', undefined, 'Late')",
             "d.p.add('group').add('button', undefined, 'A long text')",
             "d.g.maximumSize = [60, 60]; d.p.minimumSize = [200, 10]; d.p.add('checkbox', undefined, 'D')",
             "d.size = [300, 300]; d.add('button', undefined, 'Late')",
             "d.remove(d.p); d.add('button', undefined, 'Late')",
             "d.p.remove(d.p.c); d.p.add('button')",
         })
        for (const char* type : { "dialog", "palette" }) {
            SCOPED_TRACE(std::string(type) + " " + change);
            const auto show = [&] {
                // Only the dialog waits for an answer. Showing a palette returns at once, and it
                // is the hide that ends it.
                if (*type == 'd') {
                    waitForWindow(u"Ask");
                    clickText(u"OK");
                }
                run("d.show(); d.hide()");
            };
            // Empties the log and replaces d, so nothing of the earlier window is carried over.
            const auto make = [&] { run((std::string("log = ''; make('") + type + "')").c_str()); };
            make();
            run(change);
            show();
            // The layout when the change is made before the first showing, which is the measure.
            const std::string expected = run("log");
            make();
            show();
            // This time the window has been shown once before the change. Its log is emptied, so
            // that only the second showing is compared.
            run(change);
            run("log = ''");
            show();
            EXPECT_EQ(run("log"), expected);
        }
}

TEST_F(DialogTest, KeepsTheSizeThatTheUserHasGivenIt)
{
    run("log = ''; d = new Window(\"dialog { text: 'Ask', alignChildren: 'fill',"
        " properties: { resizeable: true }, ok: Button { text: 'OK' } }\");"
        "d.onShow = function () { log += this.size.width + ' ' }");
    // The width at each showing so far. It is 85 at first, then the user makes it 300, and the
    // second showing starts with 300 although a button was added in between.
    for (const char* expected : { "85 ", "85 300 " }) {
        waitForWindow(u"Ask");
        afterThat([] {
            const HWND window = findWindow(u"Ask");
            const auto [left, top, right, bottom] = stateOf(window).place;
            const RECT inside = stateOf(window).clientArea;
            // What the frame adds to the width. SetWindowPos wants the outer size, while the
            // script's size is that of the inside, which becomes 300.
            const INT around = right - left - (inside.right - inside.left);
            SetWindowPos(window, nullptr, left, top, 300 + around, bottom - top, 0);
        });
        clickText(u"OK");
        run("d.show(); d.add('button', undefined, 'Late')");
        EXPECT_EQ(run("log"), expected);
    }
    // 300 less a margin of 15 on either side.
    EXPECT_EQ(run("d.ok.size.width"), "270") << "what fills the dialog has grown with it";
}

// Below its smallest size, above its largest one, and back. What fills it takes all the change.
TEST_F(DialogTest, IsSizedByTheUserWithinItsLimits)
{
    // The onResize handler logs a layout only if it differs from the last one, so repeated events
    // for the same size do not count. The flag shows that onResizing came during the drag as well.
    run("log = []; d = new Window(\"dialog { text: 'Ask', properties: { resizeable: true },"
        " preferredSize: [200, 150], minimumSize: [150, 100], maximumSize: [300, 250],"
        " list: ListBox { alignment: ['fill', 'fill'] },"
        " ok: Button { text: 'OK', size: [60, 20], alignment: ['right', 'bottom'] } }\");"
        "tracked = false; d.onResizing = function () { tracked = true; this.layout.resize() };"
        "d.onResize = function () { this.layout.resize();"
        " var now = [d.size, d.list.size, d.ok.location].join(' '); if (log[log.length - 1] != now) "
        "log.push(now) }");
    waitForWindow(u"Ask");
    afterThat([] {
        const RECT start = stateOf(findWindow(u"Ask")).place;
        // The last pixel inside the lower right corner as it was at the start, moved by x and y.
        // All three drags count from that first corner, not from where the last one ended.
        const auto corner = [&](INT x, INT y) { return POINT { start.right - 1 + x, start.bottom - 1 + y }; };
        // Would leave 50 by 20, but stops at the minimum of 150 by 100.
        drag({ corner(0, 0), corner(-20, -10), corner(-150, -130) });
        // Starts at -50, -50, where the corner now is, since 200 - 50 is 150 and 150 - 50 is 100.
        // It would go on to 400 by 300 and stops at the maximum of 300 by 250.
        drag({ corner(-50, -50), corner(20, 10), corner(200, 150) });
        // Takes the corner from 100 beyond its first place back to it, so the last entry of the
        // log equals the first.
        drag({ corner(100, 100), corner(0, 0) });
        clickText(u"OK");
    });
    // Each entry has the sizes of dialog and list and the place of the button. At a width of 200
    // the list has 200 - 30 = 170 and the button starts at 200 - 15 - 60 = 125. In height the list
    // is always 70 less than the dialog: 80, 30 and 180.
    EXPECT_EQ(run("d.show(); tracked + ' ' + log.join('; ')"),
        "true 200,150 170,80 125,110; 150,100 120,30 75,60; 300,250 270,180 225,210; 200,150 170,80 125,110");
}

// Also what could not become as small as its dialog for a time, or as large.
TEST_F(DialogTest, PutsAllBackWhenItHasItsOldSize)
{
    // The handler notes all bounds at the first showing and then sets sizes that differ from it by
    // -90, 0, 40, 300 and 0. On the way some elements meet a limit, such as the list with its
    // maximum of 150 by 200, and must not keep what that made of them.
    run("d = new Window(\"dialog { text: 'Ask', alignChildren: 'fill',"
        " row: Group { name: StaticText { text: 'Folder:' },"
        "  field: EditText { characters: 20, alignment: ['fill', 'center'] }, browse: Button { text: '...' } "
        "},"
        " sides: Group { alignment: ['fill', 'fill'], alignChildren: ['fill', 'fill'],"
        "  one: Panel { text: 'One', box: Checkbox { text: 'A long text' } },"
        "  two: Panel { text: 'Two', alignChildren: 'fill', list: ListBox { maximumSize: [150, 200] } } },"
        " ok: Button { text: 'OK', alignment: ['right', 'bottom'] } }\");"
        "function places(e) { var all = e.bounds + ' ';"
        "  for (var i = 0; i < e.children.length; i++) all += places(e.children[i]); return all }"
        "d.onShow = function () { var size = [d.size.width, d.size.height], old = places(d); log = '';"
        "  [-90, 0, 40, 300, 0].forEach(function (by) {"
        "    d.size = [size[0] + by, size[1] + by]; d.layout.resize(); log += (places(d) == old) + ' ' }) }");
    waitForWindow(u"Ask");
    clickText(u"OK");
    // Only the two steps with a difference of 0 may equal the old places. The others have to be
    // false, or the comparison would prove nothing.
    EXPECT_EQ(run("d.show(); log"), "false true false false true ");
}

TEST_F(DialogTest, KnowsItsButtonsByTheNamesInItsText)
{
    // The names ok and cancel decide the answer, not the texts on the buttons, and they do so
    // inside a group too.
    for (auto [button, result] : { std::pair { u"Rename", "1" }, { u"Leave", "2" } }) {
        run("d = new Window(\"dialog { text: 'Ask', buttons: Group {"
            " ok: Button { text: 'Rename' }, cancel: Button { text: 'Leave' } } }\")");
        waitForWindow(u"Ask");
        clickText(button);
        EXPECT_EQ(run("d.show()"), result);
    }
}

TEST_F(DialogTest, ShowsWhichButtonAnswersReturn)
{
    // The first click on Go makes it the default element and takes its handler away. Without a
    // handler the second click closes the dialog with 1.
    run("d = new Window(\"dialog { text: 'Ask', go: Button { text: 'Go' }, ok: Button { text: 'OK' } }\");"
        "d.go.onClick = function () { d.defaultElement = d.go; d.go.onClick = null }");
    waitForWindow(u"Ask");
    clickText(u"Go");
    afterThat([] {
        const HWND dialog = findWindow(u"Ask");
        // Taken before anything is forced to repaint. If a button had kept its old look after the
        // change, the full redraw that follows would make a different picture.
        const Picture shown = pictureOf(dialog);
        RedrawWindow(dialog, nullptr, nullptr, RDW_INVALIDATE | RDW_UPDATENOW);
        EXPECT_TRUE(shown.pixels == pictureOf(dialog).pixels);
    });
    clickText(u"Go");
    EXPECT_EQ(run("d.show()"), "1");
}

// Exchanged buttons look like those before them.
TEST_F(DialogTest, ShowsWhichNewButtonAnswersReturn)
{
    std::vector<uint32_t> expected;
    // The empty handler gives the picture to compare with, so it has to be first. The other one
    // puts a new OK button in place of the old one.
    for (const char* handler :
        { "", "d.remove(d.ok); d.add('button', undefined, 'OK'); d.layout.layout(true)" }) {
        run("d = new Window(\"dialog { text: 'Ask', more: Checkbox { text: 'More' },"
            " ok: Button { text: 'OK' } }\")");
        run((std::string("d.more.onClick = function () { ") + handler + " }").c_str());
        waitForWindow(u"Ask");
        clickText(u"More");
        afterThat([&] {
            const HWND dialog = findWindow(u"Ask");
            // Everything is drawn anew first, so the pictures differ only if the buttons
            // themselves would look different.
            RedrawWindow(dialog, nullptr, nullptr, RDW_INVALIDATE | RDW_UPDATENOW);
            const Picture shown = pictureOf(dialog);
            if (expected.empty())
                expected = shown.pixels;
            EXPECT_TRUE(shown.pixels == expected) << handler;
        });
        // The look is not enough: the new button has to answer Return as well.
        pressKeys({ VK_RETURN });
        EXPECT_EQ(run("d.show()"), "1");
    }
}

// What gives a character is the field's as long as it has the keyboard, unless Alt is held.
TEST_F(DialogTest, HasShortcutKeys)
{
    // The result is the log followed by the field's text. G alone is typed into the field and
    // gives "g", but with the checkbox active it clicks Go. A list keeps letters for itself, and
    // Ctrl does not make a shortcut of them. Alt with H finds nothing, as that button is on the
    // tab that is not shown, and a disabled button does not answer either. An onShortcutKey
    // handler takes the place of the click. With Escape as the shortcut of Go, the key no longer
    // closes the dialog.
    const struct
    {
        std::vector<INT> keys;
        const char* script;
        const char* result;
    } kRows[] = {
        { { VK_MENU, 'G' }, "", "go " },
        { { 'G' }, "", "g" },
        { { 'G' }, "d.box.active = true", "go " },
        { { VK_CONTROL, 'G' }, "d.box.active = true", "" },
        { { 'G' }, "d.list.active = true", "" },
        { { VK_MENU, 'G' }, "d.list.active = true", "go " },
        { { VK_MENU, 'R' }, "", "round:true " },
        { { VK_MENU, 'N' }, "d.box.active = true", "name " },
        { { VK_MENU, 'H' }, "", "" },
        { { VK_MENU, 'G' }, "d.go.enabled = false", "" },
        { { VK_MENU, 'G' }, "d.go.onShortcutKey = function () { log += 'own ' }", "own " },
        { { VK_F4 }, "d.go.shortcutKey = 'F4'", "go " },
        { { VK_ESCAPE }, "d.go.shortcutKey = 'escape'", "go " },
    };
    for (const auto& row : kRows) {
        SCOPED_TRACE(row.keys.back());
        // The label's own text has the N, but the keyboard goes to the field after it. The field e
        // is made active last, so that the row's script can still choose another element.
        run("log = ''; d = new Window(\"dialog { text: 'Ask', e: EditText { characters: 6 },"
            " go: Button { text: '&Go' }, box: Checkbox { text: '&Round' },"
            " t: Panel { type: 'tabbedpanel', a: Panel { type: 'tab', text: 'A' },"
            "  b: Panel { type: 'tab', text: 'B', hidden: Button { text: '&Hidden' } } },"
            " list: ListBox { properties: { items: ['a', 'b'] } },"
            " label: StaticText { text: '&Name' }, name: EditText { characters: 6 },"
            " ok: Button { text: 'OK' } }\");"
            "d.go.onClick = function () { log += 'go ' };"
            "d.t.b.hidden.onClick = function () { log += 'hidden ' };"
            "d.box.onClick = function () { log += 'round:' + this.value + ' ' };"
            "d.e.active = true");
        run(row.script);
        waitForWindow(u"Ask");
        // Attached when the dialog is already open, so that only what the keys do can be logged.
        afterThat([&] { run("d.name.onActivate = function () { log += 'name ' }"); });
        pressKeys(row.keys);
        clickText(u"OK");
        EXPECT_EQ(run("d.show(); log + d.e.text"), row.result);
    }
}

// Its elements are told while it closes, and color, measure and repaint as always.
TEST_F(DialogTest, LetsItsHandlersPaintToTheEnd)
{
    // Escape closes the dialog, and the field is told that it loses the keyboard while that is
    // going on. The foreground color has no value and becomes empty text in the joined array, so
    // ",true" follows the answer 2. An error in any of the calls would leave the log empty.
    run("log = ''; d = new Window(\"dialog { text: 'Ask', e: EditText { characters: 9 } }\");"
        "d.e.onDeactivate = function () { d.update();"
        " d.graphics.backgroundColor = d.graphics.newBrush(d.graphics.BrushType.SOLID_COLOR, [1, 0, 0]);"
        " log += [this.graphics.foregroundColor, d.graphics.measureString('a').width > 0] }");
    WindowsDriver::waitForWindow(u"Ask");
    WindowsDriver::pressKeys({ VK_ESCAPE });
    EXPECT_EQ(run("d.show() + log"), "2,true");
}

TEST_F(DialogTest, GivesTheKeyboardBackToAField)
{
    // The click takes the keyboard to the button, so the handler finds the field inactive and
    // makes it active again. That "again" ends up in the field shows that the keys really go there
    // and not only the property has changed.
    run("d = new Window(\"dialog { text: 'Ask', e: EditText { characters: 6 }, ok: Button { text: 'OK' } "
        "}\");"
        "log = ''; d.e.active = true;"
        "d.ok.onClick = function () { log += d.e.active + ' '; d.e.active = true; log += d.e.active + ' ' }");
    waitForWindow(u"Ask");
    clickText(u"OK");
    type(u"again");
    pressKeys({ VK_ESCAPE });
    EXPECT_EQ(run("d.show(); log + d.e.text"), "false true again");
}

TEST_F(DialogTest, LeavesRoomForTextsToCome)
{
    run("d = new Window(\"dialog { text: 'Ask', short: StaticText { text: 'ab', characters: 10 },"
        " long: StaticText { text: 'abcdef', characters: 2 }, ok: Button { text: 'OK' } }\")");
    waitForWindow(u"Ask");
    clickText(u"OK");
    // The wider of the two counts. Ten characters make room for 70 although "ab" needs less, and
    // "abcdef" gets its 44 although only 2 characters were asked for.
    EXPECT_EQ(
        run("d.onShow = function () { log = d.short.size.width + ' ' + d.long.size.width }; d.show(); log"),
        "70 44");
}

TEST_F(DialogTest, LeavesRoomForLargeLetters)
{
    // The dialog is never shown here. A forced layout is enough to give each element its size,
    // which must not be lower than its text in the large font.
    for (const char* type :
        { "statictext", "button", "checkbox", "radiobutton", "edittext", "dropdownlist" }) {
        define("type", VxCore::String(type));
        EXPECT_EQ(run("d = new Window('dialog'); var e = d.add(type, undefined, 'Large');"
                      "e.graphics.font = 'Arial:40'; d.layout.layout(true);"
                      "e.size.height >= e.graphics.measureString('Large').height"),
            "true")
            << type;
    }
}

TEST_F(DialogTest, ComesUpInTheMiddle)
{
    run("d = new Window(\"dialog { text: 'Ask', preferredSize: [200, 100] }\")");
    waitForWindow(u"Ask");
    pressKeys({ VK_ESCAPE });
    // The sums are twice the middle of the frame, so nothing is halved or rounded. 1920 and 1080
    // mean a middle at 960, 540.
    EXPECT_EQ(
        run("d.show(); var b = d.frameBounds; [b.left + b.right, b.top + b.bottom].join()"), "1920,1080");
}

TEST_F(DialogTest, WindowsHaveAKeyThatClosesThem)
{
    // A plain window does not wait for an answer: show returns and the script goes on.
    run("log = ''; w = new Window('window', 'Ask', undefined, { closeOnKey: 'ctrl+w' });"
        "w.onClose = function () { log += 'closed ' }; w.show()");
    // No show is running that would work off the keys, so the events are processed here before the
    // window is asked.
    const auto press = [this](const std::vector<INT>& keys) {
        pressKeys(keys);
        letUserWork();
        return run("log + w.visible");
    };
    // The letter without Ctrl must not close it.
    EXPECT_EQ(press({ 'W' }), "true");
    EXPECT_EQ(press({ VK_CONTROL, 'W' }), "closed false");
}

TEST_F(DialogTest, TakesAnyNumbers)
{
    // The largest 32-bit number and a huge count of characters are taken without an error or an
    // overflow. The field's width ends at 15360 and the location at 1000000.
    EXPECT_EQ(run("d = new Window('palette'); var far = 2147483647;"
                  "p = d.add('panel', [0, 0, far, far]); p.add('slider', [0, 0, far, 10]);"
                  "e = d.add('edittext'); e.characters = 2000000000;"
                  "d.show(); d.location = [far, far]; d.size = [far, 10];"
                  "[e.minimumSize.width, d.location.x].join()"),
        "15360,1000000");
}

TEST_F(DialogTest, TakesAWindowOfTheHost)
{
    // It belongs to the element from then on.
    auto* window = new Zalmo::CWindow(&process, Zalmo::WindowParameters { .kind = Zalmo::kWin_Document });
    window->start();
    const auto element = toolkit->createWindowForHost("palette", *window);
    ASSERT_TRUE(element);
    define("w", element);
    EXPECT_EQ(run("w.size = [200, 100]; w.type + ' ' + w.size"), "palette 200,100");
    // A size set by the script reaches the window that the host has made.
    EXPECT_EQ(window->getInnerSize(), Zalmo::CPoint(200, 100));
    EXPECT_FALSE(toolkit->createGroupInHostPane(
        *element, *new Zalmo::CPane(*window, Zalmo::ViewParameters()), "tools"));
}

TEST_F(DialogTest, ServesAHostThatWantsNoElements)
{
    EXPECT_EQ(toolkit->getInvokeRecord(), noMethods);
    // The small start is refused while the full one is in force, and the other way round further
    // down. An exit has to come between them.
    EXPECT_EQ(toolkit->initDispatcherOnly(process), VxCore::kInternalError) << "it is all there";
    EXPECT_EQ(toolkit->exit(nullptr), 0);
    EXPECT_EQ(toolkit->initDispatcherOnly(process), 0);
    // In this mode there are events but no resource names and no elements.
    EXPECT_TRUE(toolkit->isInitialized() && toolkit->getEventDispatcher());
    EXPECT_FALSE(toolkit->getResourceNameService());
    EXPECT_EQ(toolkit->init(process), VxCore::kInternalError);
    auto* window = new Zalmo::CWindow(&process, Zalmo::WindowParameters { .kind = Zalmo::kWin_Document });
    window->start();
    // No element is made, so the window still belongs to the caller, who has to delete it. Where
    // an element is made, it takes the window over.
    EXPECT_FALSE(toolkit->createWindowForHost("palette", *window));
    delete window;
    EXPECT_EQ(toolkit->exit(nullptr), 0);
    // Leaves the toolkit fully started, as the fixture had it.
    EXPECT_EQ(toolkit->init(process), 0);
}

TEST_F(DialogTest, DialogsLieOverOneAnother)
{
    // The inner dialog is opened by a handler of the outer one, so its show runs inside the other
    // show and has to return first.
    run("a = new Window(\"dialog { text: 'Outer', more: Button { text: 'More' }, ok: Button { text: 'OK' } "
        "}\");"
        "log = '';"
        "a.more.onClick = function () {"
        "  var b = new Window(\"dialog { text: 'Inner', ok: Button { text: 'Done' } }\");"
        "  b.ok.onClick = function () { b.close(3); };"
        "  log += b.show(); }");
    // The queue follows the user through both windows. The last wait is for the outer dialog to be
    // there again.
    waitForWindow(u"Outer");
    clickText(u"More");
    waitForWindow(u"Inner");
    clickText(u"Done");
    waitForWindow(u"Outer");
    clickText(u"OK");
    // The outer answer 1 and then the log with the inner answer 3. The log is read after show has
    // returned, so it already holds the 3.
    EXPECT_EQ(run("a.show() + log"), "13");
}

TEST_F(DialogTest, PalettesShowHowFarTheScriptIs)
{
    run("p = new Window(\"palette { text: 'Export', file: StaticText { text: 'First' } }\"); p.show()");
    // The text is looked for without letting any events be processed here, as a busy script would
    // not do so either. Both the first text and the new one must already be on the window.
    const HWND palette = findWindow(u"Export");
    EXPECT_TRUE(findText(palette, u"First"));
    run("p.file.text = 'Second'");
    EXPECT_TRUE(findText(palette, u"Second"));
    run("p.hide(); p = null");
}

TEST_F(DialogTest, StartsAndEndsOnce)
{
    // The second start is refused and leaves the first in force, for the exit after it succeeds.
    EXPECT_EQ(toolkit->init(process), -33);
    EXPECT_EQ(toolkit->exit(nullptr), 0);
    VxCore::Error error;
    // The code is both returned and put into the error object. The call before passes null, for
    // who does not want the object.
    EXPECT_EQ(toolkit->exit(&error), 501);
    EXPECT_EQ(error.getCode(), 501);
}

// Case does not matter in the texts. Letters count from 10 for A, so w is 10 + 22 = 32 and x is
// 33. Ctrl stands for kCommand, and cmd for kControl and kCommand together.
TEST(ShortcutKeys, AreReadFromTexts)
{
    using enum Zalmo::CKeyModifiers::Bit;
    struct Row
    {
        const char* text;
        int32_t keyCode;
        uint32_t modifiers;
    };
    // What cannot be read gives key code 0: an empty text, a plus sign without a modifier before
    // it, or F16. Modifiers read up to then are kept, as with "ctrl+".
    constexpr Row kRows[] = { { "Ctrl+Shift+F5", 104, kCommand | kShift }, { "shift+A", 10, kShift },
        { "x", 33, 0 }, { "+x", 0, 0 }, { "F16", 0, 0 }, { "ctrl+", 0, kCommand },
        { "cmd+w", 32, kControl | kCommand }, { "0", 49, 0 }, { "", 0, 0 } };
    for (const Row& row : kRows) {
        const Vantix::ShortcutKey key = Vantix::parseShortcutKey(row.text);
        EXPECT_EQ(std::pair(key.keyCode, key.modifiers.bits()), std::pair(row.keyCode, row.modifiers))
            << row.text;
    }
}

TEST(ScrollBars, GoInWholeSteps)
{
    using Widget = Vantix::ZalmoSlidingValueWidget;
    // Scroll bars count in whole numbers, so small ranges are scaled up until there are at least
    // 100 steps: 0.5 times 100 would be 50, so it takes 1000, and 0.01 takes 10000. A range of 0
    // or one as tiny as 1e-310 falls back to 100 and does not search for ever larger factors.
    for (auto [range, scale] : { std::pair { 1000.0, 100.0 }, { 1.0, 100.0 }, { 0.5, 1000.0 },
             { 0.01, 10000.0 }, { 0.0, 100.0 }, { 1e-310, 100.0 } })
        EXPECT_EQ(Widget::scaleFor(range), scale) << range;
    // With all three numbers equal there is no range to divide by, and the fraction has to be 0.
    EXPECT_EQ(Widget::fractionOf({ 5, 5, 5 }), 0);
}
