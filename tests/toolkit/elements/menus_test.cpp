/*
 * Scripts create menu elements at places described in words, and the tests check the parsed place,
 * the ID and what the recording menu was told to do. Menu access must be allowed before a script
 * can use menus, and the host's own entries, such as copy and edit, serve as landmarks. Elements
 * are found by ID, so the tests also check when an ID is taken, given out and free again.
 */
#include "tests/toolkit/recording_menu.h"
#include "tests/toolkit/window_test.h"

using namespace Vantix;
using testing::ElementsAre;
using testing::StartsWith;

namespace {

class Menus : public WindowTest
{
protected:
    Menus()
    {
        backEnd.addClass<MenuElement, RecordingMenu>();
        // Drops what the setup logged, so that the tests see their own entries.
        backEnd.takeLog();
    }
};

TEST_F(Menus, StandWhereTheScriptSays)
{
    EXPECT_EQ(run("MenuElement.find('copy')"), "null");
    // The text given here is put before an ID to make its qualified form: "c" becomes "Lx.c", and
    // back.
    EXPECT_EQ(toolkit->allowMenuAccess("Lx.", nullptr), 0);
    // The type also serves as the text of the menu, which is why m.text below is "menu".
    run("function place(type, location, id) { var m = new MenuElement(type, type, location, id);"
        "  return [m.id, m.type, m.location, m.separatorBefore, m.separatorAfter].join(); }");
    struct Case
    {
        const char* script;
        const char* answer;
        MenuElement::MenuType type;
        int index;
    };
    using enum MenuElement::MenuType;
    // The order counts, since d goes into the menu c made before it. Case and extra spaces do not
    // matter, and a dash at either end asks for a separator on that side, except in the menubar,
    // where it has no effect. "Before copy" gives index 3 and "after copy" 4, while -1 stands for
    // the end and 0 for the beginning.
    constexpr Case kCases[] = {
        { "place('command', '-AFTER copy--', 'a')", "a,command,copy,true,true", Command, 4 },
        { "place('command', 'Before copy', 'b')", "b,command,copy,false,false", Command, 3 },
        { "place('menu', '-at the end of menubar', 'c')", "c,menu,menubar,false,false", TopMenu, -1 },
        { "place('menu', 'at the beginning of  c ', 'd')", "d,menu,c,false,false", Submenu, 0 },
        { "place('popupmenu', '', 'e')", "e,popupmenu,,false,false", PopupMenu, 0 },
    };
    for (const Case& each : kCases) {
        EXPECT_EQ(run(each.script), each.answer) << each.script;
        // Works because the IDs are single letters at the start of the answer. The temporary
        // String lives until the end of the statement, long enough for its view.
        const Ref<MenuElement> made = MenuElement::findMenuElement(String(each.answer).view().substr(0, 1));
        ASSERT_TRUE(made) << each.script;
        EXPECT_EQ(std::pair(made->getMenuType(), made->getMenuIndex()), std::pair(each.type, each.index))
            << each.script;
    }
    EXPECT_EQ(
        run("var m = MenuElement.find('c'); [m === MenuElement.find('c'), m.text].join()"), "true,menu");
    EXPECT_EQ(MenuElement::findMenuElement("c")->getQualifiedId(), "Lx.c");
    EXPECT_EQ(MenuElement::hostNameToMenuId("Lx.c"), "c");
}

TEST_F(Menus, GetIdsOfTheirOwn)
{
    toolkit->allowMenuAccess({}, nullptr);
    // The script takes __ID__1 itself, so the next automatic ID has to skip it and becomes
    // __ID__2.
    EXPECT_EQ(run("var ids = []; for (var id of [undefined, '__ID__1', undefined])"
                  "  ids.push(new MenuElement('command', 'x', 'after copy', id).id); ids.join()"),
        "__ID__0,__ID__1,__ID__2");
}

TEST_F(Menus, SayWhatIsWrong)
{
    toolkit->allowMenuAccess({}, nullptr);
    run("var kept = new MenuElement('command', 'x', 'after copy', 'kept')");
    // The rows with 'lost' fail in different ways, and the find afterwards shows that none of them
    // left an element under that ID. The attempt to use 'kept' twice must not replace the first
    // owner. "after edit" is refused for a command here, though the next test puts a menu there.
    expectAnswers({
        { "new MenuElement('command', 'x')", "20" },
        { "new MenuElement('command', 'x', 'after copy', 'kept')", "20: Missing argument: kept" },
        { "new MenuElement('command', 'x', 'near copy', 'lost')", "19: Bad argument: near copy" },
        { "new MenuElement('command', 'x', 'after nobody', 'lost')", "19: Bad argument: after nobody" },
        { "new MenuElement('command', 'x', 'at the end of copy', 'lost')", "19" },
        { "new MenuElement('command', 'x', 'after edit', 'lost')", "19" },
        { "new MenuElement('popupmenu', 'x', 'after copy', 'lost')", "19" },
        { "MenuElement.find('lost')", "null" },
        { "MenuElement.find('kept') === kept", "true" },
        { "kept.shortcutKey = 'ctrl+nothing'", "19" },
        { "kept.show(1, 2)", "1: Failed: Can only show a menu of type 'popupmenu'" },
        { "new Window('menu')", "19" },
        { "root.add('menu')", "502" },
    });
}

TEST_F(Menus, DoWhatScriptsAndTheHostTellThem)
{
    toolkit->allowMenuAccess({}, nullptr);
    // The second notify() meets a disabled command and does not call onSelect, so "c" stands once
    // in the result. The key 'ctrl+K' reaches the menu as Ctrl+K.
    EXPECT_THAT(logOf("var log = [], m = new MenuElement('menu', 'M', 'after edit', 'm'),"
                      "  c = new MenuElement('command', 'C', 'at the end of m', 'c'),"
                      "  p = new MenuElement('popupmenu', 'P', undefined, 'p');"
                      "c.shortcutKey = 'ctrl+K'; c.shortcutKey = ''; p.show(10, 20);"
                      "c.onSelect = function () { log.push(this.id); };"
                      "c.notify(); c.enabled = false; c.notify(); c.checked = true;"
                      "log.push(c.enabled, c.checked, m.text); log.join()"),
        ElementsAre("m: made", "c: made", "p: made", "c: key Ctrl+K", StartsWith("c: key"), "p: at 10,20"));
    EXPECT_EQ(result, "c,false,true,M");

    // Removing a menu takes its entries along, the inner ones first, and afterwards neither ID is
    // found.
    EXPECT_THAT(logOf("m.remove(); [MenuElement.find('m'), MenuElement.find('c')].join()"),
        ElementsAre("c: no key", "m: no key"));
    EXPECT_EQ(result, ",");
    // The old one does not take the new one's id along.
    run("var second = new MenuElement('menu', 'M', 'after edit', 'm'); m = null");
    EXPECT_EQ(run("MenuElement.find('m') === second"), "true");
    // The end of the toolkit also frees the IDs of menus that a script still holds.
    toolkit->exit(nullptr);
    EXPECT_FALSE(MenuElement::findMenuElement("m"));
}

}
