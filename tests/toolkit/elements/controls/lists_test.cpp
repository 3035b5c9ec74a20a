/*
 * Scripts build list boxes, drop-down lists and trees under a common root, and the tests compare
 * what scripts read back with what a recording widget was told. Much of the work is done twice,
 * before makeWidgets and after it, since a list must give the same answers with and without a
 * widget. Selections made through the widget stand for a user's choice, and assignments in scripts
 * for a program's. Script variables such as l live on from one run to the next within a test, so
 * the order of the calls matters.
 */
#include "tests/toolkit/control_test.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

using namespace Vantix;

namespace {

class Lists : public ControlTest
{
protected:
    // Looks the widget up anew at each call, so it follows the list over closeAndShowAgain. The
    // list must be the first child of root and have its widget by then, because the cast checks
    // nothing.
    RecordingList& listWidget() { return static_cast<RecordingList&>(widgetOf(childAt(0))); }
    // The elements live on while their widgets are released and made anew. What the new widgets
    // show can therefore come from nothing but the state that the elements kept.
    void closeAndShowAgain()
    {
        childAt(0).releaseWidget();
        root->releaseWidget();
        makeWidgets();
    }
};

// No widgets are made here, so the items and their places are kept by the elements alone.
TEST_F(Lists, HoldItems)
{
    run("var l = root.add('listbox', undefined, ['a', 'b', 'c'], { name: 'l', multiselect: true });"
        "function texts(list) { var all = ''; for (var i = 0; i < list.items.length; i++)"
        "  all += list.items[i].text; return all; }");
    // The rows share their state and build on each other. Place 10 is past the end of the four
    // items "adbc", so e is appended at 4, while -1 is refused. Later an unknown name removes
    // nothing, then d goes, then a at place 0, which leaves "bce". Place 3 is then one past the
    // end and an error. An item that was removed, as d, answers with error 45.
    expectAnswers({
        { "var d = l.add('item', 'd', 1); [texts(l), d.index, l.items[3].index, d.parent === l].join()",
            "adbc,1,3,true" },
        { "l.add('item', 'e', 10).index", "4" },
        { "l.add('item', 'f', -1)", "41: -1 is out of range" },
        { "l.add('node', 'g')", "502: UI element type 'node' is unknown" },
        { "l.add('separator')", "502" },
        { "l.add()", "504: List item type is required" },
        { "root.add('dropdownlist').add('separator').type", "separator" },
        { "[l.find('d') === d, l.find('D')].join()", "true," },
        { "l.find()", "20" },
        { "[String(d), d.valueOf(), 'helpTip' in d, 'characters' in d, 'enabled' in d].join()",
            "d,1,false,false,true" },
        { "l.remove('nobody'); l.remove('d'); l.remove(0); texts(l)", "bce" },
        { "l.remove(3)", "41: 3 is out of range" },
        { "l.remove(root)", "19" },
        { "d.text", "45" },
        { "l.removeAll(); l.items.length", "0" },
        { "var r = root.add(\"listbox { x: ListItem { text: 'x' }, y: ListItem { text: 'y', selected: true },"
          "  properties: { items: ['z'] } }\"); texts(r) + r.selection.index",
            "xyz1" },
        { "l.add(\"item { text: 'x', selected: true }\"); l.selection[0] || l.selection.text", "x" },
    });
}

// A native list reports places, so its lines must stand as the items do, however the items came.
TEST_F(Lists, KeepTheirLinesInOrder)
{
    // Each insertion at 0 pushes the others down: a, then ba, then cba.
    run("var l = root.add('listbox'); l.add('item', 'a'); l.add('item', 'b', 0); l.add('item', 'c', 0);");
    makeWidgets();
    EXPECT_EQ(listWidget().texts(), "cba");
    // From cba, d at 1 gives cdba, e at 0 gives ecdba, f goes to the end, and without b there
    // remains ecdaf. The lines of a widget that already exists have to follow each step.
    run("l.add('item', 'd', 1); l.add('item', 'e', 0); l.add('item', 'f'); l.remove('b');");
    EXPECT_EQ(listWidget().texts(), "ecdaf");
    // The first that came is "c", the first of those that there were then.
    EXPECT_EQ(listWidget().getChild(0)->getText(), "c");
    closeAndShowAgain();
    EXPECT_EQ(listWidget().texts(), "ecdaf");
    // The choice is made in the widget, and the script has to see it. Place 2 of "ecdaf" is d.
    listWidget().select({ 2 });
    EXPECT_EQ(run("[l.selection, l.selection.index, l.items[2].selected, l.items[0].selected].join()"),
        "d,2,true,false");
    run("l.items[0].text = 'E'; l.removeAll()");
    EXPECT_EQ(listWidget().texts(), "");
    // Lines without text would give an empty string too, so the number of lines is checked as
    // well.
    EXPECT_EQ(listWidget().length(), 0);
}

// Needs a list named l in the script. The function selected() asks each item for its own flag and
// not the list for its selection, so the two views can be checked against each other.
constexpr const char* kCounted =
    "var changes = 0; l.onChange = function () { changes++; };"
    "function selected() { var all = ''; for (var i = 0; i < l.items.length; i++)"
    "  if (l.items[i].selected) all += l.items[i].text; return all; }";

// The same before the list is on the screen and on it.
TEST_F(Lists, SelectWhatScriptsName)
{
    // The second list lends an item that is foreign to l, and the disabled d is one that cannot be
    // selected.
    run("var l = root.add('listbox', undefined, ['a', 'b', 'c', 'd'], { multiselect: true });"
        "var other = root.add('listbox', undefined, ['x']); l.items[3].enabled = false;");
    run(kCounted);
    // Each row starts from the selection that the last one left. Place 7, the disabled d (by place
    // and as an item) and the text 'b' leave "ac" as it was. Selecting b through its own flag
    // replaces a, even with multiselect. The last row clears the selection, so the whole can run a
    // second time.
    const auto test = [this] {
        expectAnswers({
            { "l.selection = [0, 2]; selected()", "ac" },
            { "l.selection = 7; l.selection = 3; l.selection = 'b'; l.selection = l.items[3]; selected()",
                "ac" },
            { "l.items[2].selected = false; selected()", "a" },
            { "l.items[1].selected = true; selected()", "b" },
            { "l.selection = other.items[0]", "505: selection target 'x' is not a list index or ListItem" },
            { "l.selection = null; '' + l.selection + selected()", "null" },
        });
    };
    test();
    // Without a widget the selection changed several times, yet onChange was not called.
    EXPECT_EQ(run("changes"), "0");
    makeWidgets();
    test();
    // Naming b again, by place or as an array of one, is no change, so three assignments count
    // once.
    EXPECT_EQ(run("changes = 0; l.selection = 1; l.selection = 1; l.selection = [1]; changes"), "1");
    EXPECT_EQ(run("l.selection.length"), "1");
    EXPECT_EQ(listWidget().texts(), "ab*cd");
}

TEST_F(Lists, KeepTheSelectionWhenTheyAreShownAgain)
{
    // Item a is selected before there is a widget, then the widget adds c. Both have to outlast
    // the new widgets.
    run("var l = root.add('listbox', undefined, ['a', 'b', 'c'], { multiselect: true }); l.selection = 0");
    makeWidgets();
    listWidget().select({ 0, 2 });
    // That is no change, and the one of a script is.
    run(kCounted);
    closeAndShowAgain();
    EXPECT_EQ(listWidget().texts(), "a*bc*");
    EXPECT_EQ(run("l.selection.join() + changes"), "a,c0");
    EXPECT_EQ(run("l.selection = 1; changes"), "1");
}

TEST_F(Lists, ForgetSelectedItemsThatGo)
{
    // Removing the selected item must clear the selection, first without a widget and then, below,
    // with one.
    run("var l = root.add('listbox', undefined, ['a', 'b', 'c']); l.selection = 1; l.remove(1)");
    EXPECT_EQ(run("l.selection"), "null");
    makeWidgets();
    run("l.selection = 1; l.remove(1)");
    EXPECT_EQ(run("l.selection"), "null");
    EXPECT_EQ(listWidget().texts(), "a");
    // One at most, also when a script wants two.
    run("l.add('item', 'b'); l.selection = [0, 1]");
    EXPECT_EQ(run("l.selection"), "a");
    // A handler may take away what is just being removed.
    run("l = root.add('listbox', undefined, ['a', 'b', 'c'], { multiselect: true }); l.selection = [0, 1];"
        "l.onChange = function () { l.onChange = null; l.removeAll(); }; l.remove(0)");
    // Two items would be left if the handler had not run. It clears onChange first, so its own
    // removeAll does not call it again, and remove has to cope with a list that is empty when the
    // handler returns.
    EXPECT_EQ(run("l.items.length"), "0");
}

// Long lists lose many items one by one.
TEST_F(Lists, LoseSelectedItemsWithoutALookAtTheOthers)
{
    // Makes a list of the given length with everything selected, and tells how often the widget
    // was looked at during two removals. The counter is set to 0 after the selection is made, so
    // that building the list does not count.
    const auto looksFor = [this](const char* count) {
        define("count", VxCore::String(count));
        // The old lists go first, because listWidget() takes the first child.
        run("while (root.children.length) root.remove(0);"
            "var l = root.add('listbox', undefined, undefined, { multiselect: true }), all = [];"
            "for (var i = 0; i < Number(count); i++) all.push(l.add('item', 'x'))");
        makeWidgets();
        run("l.selection = all");
        listWidget().looks = 0;
        EXPECT_EQ(run("l.remove(2); l.remove(0); l.selection.length == Number(count) - 2"), "true");
        return listWidget().looks;
    };
    // Equal counts for 50 and 5 items show that the work of a removal does not grow with the
    // selection.
    EXPECT_EQ(looksFor("50"), looksFor("5"));
}

TEST_F(Lists, HaveColumns)
{
    // One column, none, a negative number and a number given as text all leave an item without
    // further cells.
    for (const char* count : { "1", "0", "-3", "'3'" })
        EXPECT_EQ(run((std::string("root.add('listbox', undefined, ['a'], { numberOfColumns: ") + count
                      + " }).items[0].subItems.length")
                          .c_str()),
            "0")
            << count;
    root->removeChild(childAt(0));

    // Four titles for three columns: the fourth is dropped. The single width goes to the first
    // column.
    run("while (root.children.length) root.remove(0);"
        "var l = root.add('listbox', undefined, ['a'], { numberOfColumns: 3, showHeaders: true, name: 'l',"
        "  columnTitles: ['A', 'B', 'C', 'D'], columnWidths: [50] }), c = l.columns, cells = "
        "l.items[0].subItems;");
    EXPECT_EQ(childAt(0).getStyle() & ~0xFU, 0x3C0U);
    // The item itself fills the first column, so three columns give two cells, and cells[1]
    // belongs to the third. Setting the length of the titles has no effect.
    EXPECT_EQ(run("c.titles.length = 9; cells[1].text = 'z';"
                  "[c.titles.join(''), c.preferredWidths[0], c.visible[0], cells.length, cells[1], cells[0],"
                  " cells[0].parent === l.items[0]].join()"),
        "ABC,50,,2,z,,true");
    makeWidgets();
    // The width 'wide' sends nothing to the widget, and the two changes to the cell together bring
    // one drawing.
    EXPECT_THAT(logOf("c.titles[1] = 'b'; c.preferredWidths[2] = 7; c.preferredWidths[2] = 'wide';"
                      "cells[0].text = 'y'; cells[0].justify = 'right'; l.revealItem(0)"),
        ElementsAre("l: title 1 b", "l: width 2 7", "l: drawn", "l: reveals 0"));
    // A title without numberOfColumns reads as empty. Huge numbers of columns or items are refused
    // with an error, and a cell whose item is gone answers 45, as a removed item does.
    expectAnswers({
        { "c.titles[5] = 'F'", "2" },
        { "l.revealItem(1)", "41" },
        { "l.revealItem('b')", "19: Bad argument: b" },
        { "root.add('listbox', undefined, undefined, { columnTitles: ['A'] }).columns.titles[0]", "" },
        { "var cell = cells[0]; l.removeAll(); cell.text = 'late'", "45" },
        { "root.add('listbox', undefined, undefined, { numberOfColumns: 2000000000 })",
            "41: 2000000000 is out of range" },
        { "root.add('listbox', undefined, new Array(4294967295))", "41: 4294967295 is out of range" },
    });
}

TEST_F(Lists, MeasureThemselvesByTheirItems)
{
    run("var l = root.add('listbox', undefined, ['a', 'bcd'])");
    const std::string usual = run("l.itemSize");
    makeWidgets();
    EXPECT_NE(run("l.itemSize"), usual);
    // Two lines of 15 make 30, and the preferred size is 4 more than the items each way: 34,34.
    EXPECT_EQ(run("l.itemSize + ' ' + l.preferredSize"), "30,15 34,34");
    // The width set on the size that was read must still be there at the next read, so that 30,15
    // becomes 50,15 and reaches the widget.
    EXPECT_EQ(run("l.itemSize.width = 50; l.itemSize = l.itemSize; l.itemSize"), "50,15");
    EXPECT_EQ(listWidget().itemSize, Size(50, 15));
}

TEST_F(Lists, GrowToTrees)
{
    // Makes a with the children c and d, e below d, and b beside a. The selection holds items from
    // two levels.
    run("var l = root.add('treeview', undefined, ['a', 'b']), n = l.items[0];"
        "n.add('item', 'c'); n.add('node', 'd').add('item', 'e'); var e = n.items[1].items[0];"
        "l.selection = [n, e];");
    run(kCounted);
    // find() looks at direct children, so the list does not find c but n does. An entry from the
    // creation array can take children, while one added as 'item' has no add at all.
    EXPECT_EQ(run("[l.selection.join(''), l.find('c'), n.find('c'), e.selected, l.items[1].add('item').index,"
                  " l.add('item', 'f').add].join()"),
        "ae,,c,true,0,");
    makeWidgets();
    EXPECT_EQ(run("[l.selection.join(''), l.items[1].selected].join()"), "ae,false");
    // With n its whole branch goes, e included. Nothing is selected afterwards, while b and f keep
    // their lines.
    EXPECT_EQ(run("l.selection = 1; l.remove(n); l.selection"), "null");
    EXPECT_EQ(listWidget().texts(), "bf");
    closeAndShowAgain();
    EXPECT_EQ(run("l.selection = l.items[0]; l.selection"), "b");
}

// Its answers are easy to tell apart, so a test can see that a question came through to this
// state.
class LargeState : public DummyWidgetGState
{
public:
    String getFontName() const override { return "Large"; }
    VxCore::Point measureString(const String&, bool) const override { return { 99, 20 }; }
    // Puts the ID into red to show the caller which one arrived.
    void getThemeTextColor(int themeID, Color& color) const override { color.red = themeID; }
};

TEST_F(Lists, LendTheirLooksToItems)
{
    run("var l = root.add('listbox', undefined, ['a'])");
    makeWidgets();
    LargeState state;
    listWidget().state = &state;
    // Built on the widget of the item, yet its answers must come from the state of the list.
    const UIWidgetListItemGState item(widgetOf(*childAt(0).getChildren()[0]));
    Color color;
    item.getThemeTextColor(7, color);
    EXPECT_EQ(item.getFontName(), "Large");
    EXPECT_EQ(item.measureString("a", false).x, 99);
    EXPECT_EQ(color.red, 7);
    // The state is a local object and ends with this test, before the widget does, so the widget
    // must not keep its address.
    listWidget().state = nullptr;
}

}
