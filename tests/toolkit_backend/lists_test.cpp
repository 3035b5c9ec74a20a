/*
 * Drives drop-down lists, list boxes and a multi-select list in a real dialog and checks what is
 * selected and which change events fired. Input is prepared first: the steps that wait, click and
 * press are called before the script's `d.show()`, and take effect while that call keeps the
 * dialog open. A click on OK, or a script that closes the dialog, lets `show` return, after which
 * the script reports its state as one string. The script globals `d`, `format`, `layer`, `colors`
 * and `log` carry that state from one `run` to the next, so `makeDialog` has to come first.
 */
#include "tests/framework/drawing/picture_fixture.h"
#include "tests/toolkit_backend/dialog_fixture.h"

using namespace WindowsDriver;

namespace {

// A dialog "Ask" with the drop-down list `format`, the list box `layer`, and `colors`, where several items
// can be selected. Each logs its selection whenever that changes.
class Lists : public DialogTest
{
protected:
    // The selections at the end come after `fill` has set `onChange`, so making the dialog already
    // writes to `log`; tests that compare the log clear it in `onShow`. Item 3 of `format` is the
    // separator and item 4, "Bits", is disabled, which the cases on typing and separators depend
    // on. `show` gives 'none' for no selection and joins several with commas, as in "Red,Blue".
    void makeDialog()
    {
        run("log = '';"
            "d = new Window(\"dialog { text: 'Ask', format: DropDownList { title: 'Format' },"
            " layer: ListBox { }, colors: ListBox { properties: { multiselect: true } },"
            " ok: Button { text: 'OK' } }\");"
            "format = d.format; layer = d.layer; colors = d.colors;"
            "function fill(list, texts) {"
            "  for (var i = 0; i < texts.length; i++)"
            "    list.add(texts[i] == '-' ? 'separator' : 'item', texts[i]);"
            "  list.onChange = function () { log += '[' + show(this) + '] '; }; }"
            "function show(list) { var s = list.selection;"
            "  return s ? s instanceof Array ? s.map(String).join() : s.toString() : 'none'; }"
            "fill(format, ['BMP', 'PNG', 'Photo', '-', 'Bits', 'Raw']);"
            "fill(layer, ['Sky', 'Sea', 'Sand', 'Sun']);"
            "fill(colors, ['Red', 'Green', 'Blue']);"
            "format.items[4].enabled = false; format.selection = 1; layer.selection = 0; colors.selection = "
            "[1];");
    }
};

struct Case
{
    const char* name;
    // Evaluated in `onShow`, just after the log is cleared, so changes it makes are logged ahead
    // of those by the user.
    const char* script;
    // Before the user presses OK.
    void (*user)();
    // What the lists show then, and the log.
    const char* result;
};

// Each key goes down in a call of its own, one after the other. Keys that must be held together,
// such as Shift and Down, go to a single `pressKeys` instead.
void press(std::initializer_list<INT> keys)
{
    for (const INT key : keys)
        pressKeys({ key });
}

// A result is the three selections and the log, joined by spaces, so it ends in a space even when
// nothing was logged. An entry appears only for a real change: setting `colors` to [2] twice logs
// "[Blue]" once.
const Case kCases[] = {
    { "As they were made", "", [] {}, "PNG Sky Green " },

    { "Choosing from the list", "",
        [] {
            clickText(u"PNG");
            clickText(u"Raw");
        },
        "Raw Sky Green [Raw] " },
    { "Choosing nothing", "",
        [] {
            clickText(u"PNG");
            // Moving in the open list is not yet a choice: Escape drops it, so PNG stays and
            // nothing is logged.
            press({ VK_DOWN, VK_ESCAPE });
        },
        "PNG Sky Green " },
    { "A click beside the dialog", "",
        [] {
            clickText(u"PNG");
            press({ VK_DOWN });
            click({ 5, 5 });
            // Runs while the dialog is still up, to check that the click outside closed just the
            // open list and left "Ask" active.
            afterThat([] { EXPECT_EQ(stateOf(GetActiveWindow()).title, u"Ask"); });
        },
        "PNG Sky Green " },
    { "A separator is no choice",
        "format.items[3].enabled = true; format.selection = 3; format.selection = format.items[3];"
        "log += format.items[3].enabled + ' '",
        [] {}, "PNG Sky Green false " },
    { "Typing the first letter", "format.active = true",
        [] {
            // From PNG, P goes to Photo, wraps to PNG, and goes to Photo again. B wraps to BMP;
            // the second B finds only the disabled "Bits" besides, and X matches nothing, so
            // neither is logged.
            press({ 'P', 'P', 'P', 'B', 'B', 'X' });
        },
        "BMP Sky Green [Photo] [PNG] [Photo] [BMP] " },
    { "Typing in the open list", "",
        [] {
            clickText(u"PNG");
            press({ 'R', VK_RETURN });
        },
        "Raw Sky Green [Raw] " },
    { "The letter of the title", "format.title = '&Format && more'",
        [] {
            // In a title a single & marks the access key and && stands for one visible &, so the
            // text to find is "Format & more". Alt+F then puts the focus on the list, and Down
            // moves from PNG to Photo.
            afterThat([] { EXPECT_TRUE(findText(GetActiveWindow(), u"Format & more")); });
            pressKeys({ VK_MENU, 'F' });
            press({ VK_DOWN });
        },
        "Photo Sky Green [Photo] " },
    { "Letters with Control", "format.active = true",
        [] {
            pressKeys({ VK_CONTROL, 'R' });
        },
        "PNG Sky Green " },
    { "Another title and another text", "format.title = 'Type'; format.items[0].text = 'Bitmap'",
        [] {
            clickText(u"PNG");
            clickText(u"Bitmap");
        },
        "Bitmap Sky Green [Bitmap] " },
    { "Removing what was chosen",
        "format.onChange = function () { log += show(this) + ' '; this.remove(this.selection);"
        " this.add('item', 'Web', 0) }",
        [] {
            // The handler removes the chosen item while the change is still being reported.
            // "Photo" is logged once, so that removal does not call the handler again, and the new
            // item "Web" is not selected in its place.
            clickText(u"PNG");
            clickText(u"Photo");
            clickText(u"Format");
            afterThat([] {});
        },
        "none Sky Green Photo " },
    { "Removing the list that tells of it",
        "format.onChange = function () { d.remove(this); format = layer }",
        [] {
            // The handler removes its own list, and points `format` at `layer` so that the final
            // `show(format)` has a list to read; hence "Sky" twice.
            clickText(u"PNG");
            clickText(u"Photo");
        },
        "Sky Sky Green " },

    { "Clicks and arrows", "",
        [] {
            clickText(u"Sand");
            // Sand is item 2, so two steps reach Sky; the third has nowhere to go and logs
            // nothing.
            press({ VK_UP, VK_UP, VK_UP });
        },
        "PNG Sky Green [Sand] [Sea] [Sky] " },
    { "A double click", "layer.onDoubleClick = function () { log += 'double ' + show(this) }",
        [] { clickText(u"Sea", VK_LBUTTON, 3); }, "PNG Sea Green [Sea] double Sea" },
    { "Arrows from where the script has selected", "layer.selection = 2; layer.active = true",
        [] { press({ VK_DOWN }); }, "PNG Sun Green [Sand] [Sun] " },
    { "What is disabled", "layer.items[1].enabled = layer.items[3].enabled = false",
        [] {
            // Sea is disabled, so the click does nothing, and Sky is selected already. Down then
            // skips Sea to reach Sand, and the next Down stays there because Sun is disabled.
            clickText(u"Sea");
            clickText(u"Sky");
            press({ VK_DOWN, VK_DOWN });
        },
        "PNG Sand Green [Sand] " },
    { "The ends of a list, where they are disabled",
        "layer.items[0].enabled = layer.items[3].enabled = colors.items[1].enabled = false;"
        "layer.active = true",
        [] {
            // End and Home stop at the outermost enabled items, Sand and Sea. Shift+Down from Red
            // passes over the disabled Green and adds Blue.
            press({ VK_END, VK_HOME });
            clickText(u"Red");
            pressKeys({ VK_SHIFT, VK_DOWN });
        },
        "PNG Sea Red,Blue [Sand] [Sea] [Red] [Red,Blue] " },
    { "An item comes into sight",
        "for (var i = 4; i < 50; i++) layer.add('item', 'Layer ' + i); layer.revealItem(layer.items[30])",
        [] { afterThat([] { EXPECT_TRUE(findText(GetActiveWindow(), u"Layer 30")); }); }, "PNG Sky Green " },
    { "What a script selects comes into sight",
        "for (var i = 4; i < 50; i++) layer.add('item', 'Layer ' + i); layer.selection = 30",
        [] { afterThat([] { EXPECT_TRUE(findText(GetActiveWindow(), u"Layer 30")); }); },
        "PNG Layer 30 Green [Layer 30] " },
    { "Filling a list anew",
        "layer.onChange = function () { log += show(this) + ' '; this.onChange = null; this.removeAll();"
        " fill(this, ['One', 'Two']) }",
        [] {
            // The handler empties and refills its own list during the click on Sun. `fill` sets a
            // new `onChange`, which is why the second click is logged in brackets.
            clickText(u"Sun");
            clickText(u"Two");
        },
        "PNG Two Green Sun [Two] " },

    { "Several at once", "",
        [] {
            clickText(u"Red");
            pressKeys({ VK_SHIFT, VK_DOWN });
        },
        "PNG Sky Red,Green [Red] [Red,Green] " },
    { "Exactly what the script says",
        "colors.selection = [0, 2]; colors.selection = [2]; colors.selection = [2]", [] {},
        "PNG Sky Blue [Red,Blue] [Blue] " },
    { "Removing one of them", "colors.selection = [0, 1, 2]; colors.remove(1); colors.remove(0)", [] {},
        "PNG Sky Blue [Red,Green,Blue] [Red,Blue] [Blue] " },
    { "One item alone", "colors.selection = [0, 1]; colors.items[0].selected = true", [] {},
        "PNG Sky Red [Red,Green] [Red] " },
};

}

TEST_F(Lists, SelectWhatIsChosen)
{
    for (const Case& each : kCases) {
        SCOPED_TRACE(each.name);
        makeDialog();
        // Passing the script as a variable for `eval` spares quoting it inside another script.
        define("script", each.script);
        run("d.onShow = function () { log = ''; eval(script) }");
        waitForWindow(u"Ask");
        each.user();
        // Without this last click the modal `d.show()` below would not return.
        clickText(u"OK");
        EXPECT_EQ(run("d.show(); [show(format), show(layer), show(colors), log].join(' ')"), each.result);
    }
}

TEST_F(Lists, MayCloseTheirDialog)
{
    makeDialog();
    run("layer.onDoubleClick = function () { d.close(this.selection.index) }");
    // The second round shows the same dialog again, with Sand still selected, to check that
    // closing it from within a list's handler leaves it usable. The result "2" is the index of
    // Sand.
    for (int time = 0; time < 2; ++time) {
        waitForWindow(u"Ask");
        clickText(u"Sand", VK_LBUTTON, 2);
        EXPECT_EQ(run("d.show()"), "2");
    }
}

TEST_F(Lists, KeepTheirPlace)
{
    makeDialog();
    waitForWindow(u"Ask");
    clickText(u"OK");
    // Reading `preferredSize` and setting a title after the bounds must not move or resize the
    // list: [5, 5, 205, 105] is read back unchanged, with 5,5 as its location.
    run("d.onShow = function () { log = '';"
        "  for (var i = 0; i < 2; i++) {"
        "    var list = [format, layer][i];"
        "    list.bounds = [5, 5, 205, 105]; list.preferredSize; list.title = 'Name';"
        "    log += list.bounds + ' ' + list.location + ' '; } }");
    EXPECT_EQ(run("d.show(); log"), "5,5,205,105 5,5 5,5,205,105 5,5 ");
}

TEST_F(Lists, MakeRoomForPictures)
{
    makeDialog();
    define("png", VxCore::Encoder::fromBinary(Zalmo::makePng(50)));
    waitForWindow(u"Ask");
    clickText(u"OK");
    // The size is read before and after the pictures are set, and grows from 34 to 35 in width
    // while the height stays 15. In `format`, index 3 is the separator, so a picture is set on
    // that too.
    run("d.onShow = function () { log = layer.itemSize + ' ';"
        " for (var i = 0; i < 4; i++) layer.items[i].image = format.items[i].image = png;"
        " log += layer.itemSize }");
    EXPECT_EQ(run("d.show(); log"), "34,15 35,15");
}

// There is no control for them, but scripts go on.
TEST_F(Lists, OfTreesSayThatTheyAreNone)
{
    run("d = new Window(\"dialog { text: 'Ask', tree: TreeView { }, ok: Button { text: 'OK' } }\");"
        "node = d.tree.add('node', 'Layers'); leaf = node.add('item', 'Sky');"
        "d.onShow = function () { leaf.checked = true; leaf.text = 'Sea'; d.tree.selection = node;"
        " node.add('item', 'Sun'); node.remove(leaf) }");
    // The click finds the text displayed in the tree's place. The nodes still work as script
    // objects: "Sky" and "Sun" are added and "Sky" is removed, which leaves one item.
    waitForWindow(u"Ask");
    clickText(u"TreeView is not supported");
    clickText(u"OK");
    EXPECT_EQ(run("d.show() + ' ' + node.items.length + ' ' + node.text"), "1 1 Layers");
}
