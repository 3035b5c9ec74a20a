/*
 * Checks that menu commands and menu updates from the host reach the script's menu entry with the
 * matching ID, and that the plain toolkit refuses menu access. The test installs a `MenuElement`
 * with a recording widget, enables access under the prefix "Lx.", and creates an entry with the ID
 * 'c', which the dispatcher then finds as "Lx.c".
 */
#include "framework/core/messages/menu_message.h"
#include "tests/toolkit/recording_menu.h"
#include "tests/toolkit_backend/dialog_fixture.h"
#include "toolkit_backend/event_dispatcher.h"

using namespace Vantix;

namespace {

// The defaults are the opposite of what the script sets on its entry, so the test fails if either
// setter is not called.
struct MenuItem : Zalmo::MenuMessageItem
{
    void setEnabled(bool value) override { isEnabled = value; }
    void setChecked(bool value) override { isChecked = value; }
    bool isEnabled = true;
    bool isChecked = false;
};

std::unique_ptr<UIWidget> makeMenu(ElementBase& element, int)
{
    static RecordingMenu::Log log;
    return std::make_unique<RecordingMenu>(element, log);
}

}

// Where the framework's host has menus.
TEST_F(DialogTest, BringsMenuCommandsToTheirEntries)
{
    Error error;
    EXPECT_EQ(toolkit->allowMenuAccess("Lx.", &error), VxCore::kNotAvailable);
    EXPECT_EQ(error.getCode(), VxCore::kNotAvailable);
    newObject<MenuElement>(makeMenu);
    MenuElement::enableMenuAccess("Lx.");
    run("log = ''; c = new MenuElement('command', 'C', 'after copy', 'c'); c.checked = true; c.enabled = "
        "false;"
        "c.onSelect = function () { log += 'select '; }; c.onDisplay = function () { log += 'display '; }");

    ZalmoEventDispatcher& dispatcher = *toolkit->getEventDispatcher();
    const auto command = Zalmo::CObjID::commandID("Lx.c");
    // The handler runs although the entry is disabled; `enabled` only shows in the menu update
    // below.
    EXPECT_TRUE(dispatcher.handleCommand(Zalmo::CCommandMessage(command)));
    MenuItem item;
    EXPECT_TRUE(dispatcher.handleMenu(Zalmo::CMenuMessage(command, &item, false)));
    EXPECT_TRUE(item.isChecked);
    EXPECT_FALSE(item.isEnabled);
    EXPECT_EQ(run("log"), "select display ");
    // No entry has the ID 'd', so the dispatcher must report the command as not handled.
    EXPECT_FALSE(dispatcher.handleCommand(Zalmo::CCommandMessage(Zalmo::CObjID::commandID("Lx.d"))));
}
