/*
 * Checks what menus list, what they ask and send, and what they survive. Each test fills a menu
 * with items, and entriesOf reads the native menu back as one line of text. A Target pane is asked
 * about items before a menu opens, receives the command that is chosen, and logs both. popUp
 * returns only when the menu has closed, so a choice or mouse input has to be prepared before the
 * call.
 */
#include "framework/views/menus/menu.h"

#include "framework/core/values/framework_ids.h"
#include "framework/platform/gdi_handle.h"
#include "framework/platform/key_codes.h"
#include "framework/platform/keyboard_message.h"
#include "framework/views/menus/command_item.h"
#include "standins/windows/bitmap.h"
#include "standins/windows/cursor.h"
#include "standins/windows/input.h"
#include "standins/windows/menu.h"
#include "standins/windows/monitor.h"
#include "standins/windows/window_messages.h"
#include "tests/framework/drawing/window_port_fixture.h"
#include "tests/framework/views/window_fixture.h"

using testing::Contains;
using testing::ElementsAre;

namespace Zalmo {
namespace {

const CObjID kMenu = CObjID::menuID("test/menu");
const CObjID kOpen = CObjID::commandID("test/open");
const CObjID kSave = CObjID::commandID("test/save");
const CObjID kPrint = CObjID::commandID("test/print");

// As the user sees them: "-Save" is disabled, "+Save" is checked.
std::string entriesOf(const CMenu& menu)
{
    std::string all;
    for (const auto& item : WindowsDriver::itemsOf(menu.getMenuHandle())) {
        all += all.empty() ? "" : "|";
        // A separator gets no mark for being disabled, otherwise its "--" could turn into "---".
        all += item.isEnabled || item.isSeparator ? "" : "-";
        all += item.isChecked ? "+" : "";
        all += item.isSeparator ? "--" : CStr(item.text).toStdString();
    }
    return all;
}

// What opens the menus of the tests and carries out their commands.
class Target : public CPane
{
public:
    explicit Target(CView& parent)
        : CPane(parent, { .frame = { 0, 0, 100, 80 }, .options = kView_Bullseye })
    {
    }

    bool handleMenu(const CMenuMessage& message) override
    {
        // The question about the menu itself has no item text but still leaves a semicolon, so a
        // log starts with ";" before the first item.
        asked += message.getItemText().toStdString() + ";";
        return onMenu && onMenu(message);
    }
    bool handleCommand(const CCommandMessage& message) override
    {
        const auto* command = dynamic_cast<const CMenuCommand*>(&message);
        if (!command)
            return false;
        chosen += command->item()->getTitle().toStdString() + ";";
        // The hook may delete the menu and even this target. So the title is read before it runs,
        // and no member is used after it.
        run(onCommand);
        return true;
    }

    std::string asked;
    std::string chosen;
    std::function<bool(const CMenuMessage&)> onMenu;
    Hook onCommand;
};

class Menus : public WindowFixture
{
protected:
    void popUp(double fx = 0, double fy = 0)
    {
        menu->popUp(target,
            { { 300.7, 200.2 }, {}, CTime::now(), frameworkIDs().primaryButton, frameworkIDs().mouseDown },
            fx, fy);
    }

    Target* target = new Target(*window);
    std::unique_ptr<CMenu> menu = std::make_unique<CMenu>(CMenu::Parameters { .id = kMenu });
};

TEST_F(Menus, ListTheirItemsInTheOrderOfTheTree)
{
    auto* group = new CGroupItem("test/group");
    new CTextItem(*group, { .title = "B" });
    auto* c = new CTextItem(*group, { .id = kSave, .title = "C" });
    menu->appendItem(new CTextItem({ .title = "D" }));
    // An index beyond the end appends, and a null item is ignored.
    menu->insertItem(99, new CSeparatorItem);
    menu->insertItem(7, nullptr);
    menu->prependItem(new CTextItem({ .title = "A" }));
    menu->insertItem(1, group);
    EXPECT_EQ(entriesOf(*menu), "A|B|C|D|--");
    // Positions count through groups, which have no entry of their own: A is 0, B is 1 and C is 2.
    EXPECT_EQ(menu->findItemAtPosition(2), c);
    EXPECT_EQ(menu->findItem(kSave), c);
    EXPECT_EQ(menu->findItem(CObjID()), nullptr);

    // C belongs to the group and not directly to the menu, so the menu does not remove it. The
    // item count stands for an index that is not found.
    EXPECT_EQ(menu->removeItem(c), nullptr);
    EXPECT_EQ(menu->indexOfItem(c), menu->getItemCount());
    new CTextItem(*group, { .title = "$$$/test/Quit=&Quit", .keyCommand = CKeyCommand::fromText("Ctrl+Q") });
    new CTextItem(*group, { .title = "R&D", .options = kItem_Checked | kItem_ShowsAmpersands });
    EXPECT_EQ(entriesOf(*menu), "A|B|C|Quit\tCtrl+Q|-+R&D|D|--");

    // An item stands in one place only, and no group in itself.
    menu->prependItem(c);
    group->appendItem(group);
    // The group now holds B, Quit and R&D, since C has moved to the menu and the group was not
    // added to itself. Index 2 is therefore R&D.
    group->deleteItemAt(2);
    EXPECT_EQ(entriesOf(*menu), "C|A|B|Quit\tCtrl+Q|D|--");
    // The caller owns what removeItem returns. B and Quit leave the menu together with their
    // group.
    const std::unique_ptr<CMenuItem> removed(menu->removeItem(group));
    EXPECT_EQ(entriesOf(*menu), "C|A|D|--");
    delete c;
    EXPECT_EQ(entriesOf(*menu), "A|D|--");
}

TEST_F(Menus, AskTheirTargetBeforeTheyAreShown)
{
    constexpr uint32_t kUsual = kItem_Enabled | kItem_EnabledByDefault;
    new CTextItem(*menu, { .id = kOpen, .title = "Open", .keyCommand = CKeyCommand::fromText("Ctrl+O") });
    new CTextItem(*menu, { .id = kSave, .title = "Save" });
    new CSeparatorItem(*menu);
    auto* group = new CGroupItem(*menu, "test/group");
    new CTextItem(*group, { .id = kPrint, .title = "Print", .options = kUsual | kItem_CheckedByDefault });
    new CTextItem(*group, { .title = "Kept", .options = kItem_Enabled | kItem_KeepsState });
    new CTextItem(*group, { .title = "Silent", .options = kItem_SendsNoMessages });
    target->onMenu = [](const CMenuMessage& message) {
        if (message.id() == kSave) {
            message.enableItem(false);
            message.setItemText("Save All");
            message.setShortcut({ keyCodeFromName(u"S"), CKeyModifiers(CKeyModifiers::kCommand) });
        }
        if (message.id() == kPrint)
            message.checkItem(false);
        return true;
    };
    popUp();
    // The menu comes first. Separators, groups and Silent are not asked. The texts are those from
    // before the answers, hence Save and not Save All.
    EXPECT_EQ(target->asked, ";Open;Save;Print;Kept;");
    EXPECT_EQ(entriesOf(*menu), "Open\tCtrl+O|-Save All\tCtrl+S|--|Print|Kept|-Silent");

    // What is not set any more has its defaults.
    target->onMenu = nullptr;
    target->asked.clear();
    menu->setTarget(target);
    menu->update(true, false);
    // With true as the first argument, only the items that have a key are asked. Save has one by
    // now because the earlier answer gave it Ctrl+S, while Print and Kept have none.
    EXPECT_EQ(target->asked, ";Open;Save All;");
    menu->update(false, false);
    // Save is enabled again under its old text, but the key it was given stays. Print is checked
    // again, as that is its default.
    EXPECT_EQ(entriesOf(*menu), "Open\tCtrl+O|Save\tCtrl+S|--|+Print|Kept|-Silent");
}

TEST_F(Menus, SendTheCommandThatIsChosen)
{
    new CCommandItem(*menu, { .id = kOpen, .title = "Open" });
    new CCommandItem(*menu, { .id = kSave, .title = "&Save" });
    struct Case
    {
        double fx;
        double fy;
        const char16_t* choice;
        const char* chosen;
    };
    for (const auto& [fx, fy, choice, chosen] : { Case { 0, 0, u"Save", "&Save;" },
             Case { 0.5, 2 / 3.0, u"Open", "Open;" }, Case { 1, 1, u"", "" } }) {
        target->chosen.clear();
        // Each round needs a time of its own. Otherwise the closing of the round before would fall
        // on opened, and the menu would already count as closed since then.
        clock.advance(1000);
        const CTime opened = CTime::now();
        EXPECT_FALSE(menu->closedSince(opened));
        WindowsDriver::chooseFromNextMenu(choice);
        popUp(fx, fy);
        EXPECT_EQ(target->chosen, chosen);
        // The clock stands still while the menu is open, so it closes exactly at opened. That
        // moment counts, but a millisecond later does not.
        EXPECT_TRUE(menu->closedSince(opened));
        EXPECT_FALSE(menu->closedSince({ opened.seconds + 0.001 }));
        EXPECT_EQ(menu->setTarget(nullptr), nullptr);
        const auto shown = WindowsDriver::takeShownMenus();
        ASSERT_EQ(shown.size(), 1u);
        // The press was at 300.7 and 200.2. The menu is expected at 300 and 199 in each round,
        // whatever fx and fy are.
        EXPECT_EQ(shown[0].place.x, 300);
        EXPECT_EQ(shown[0].place.y, 199);
        EXPECT_EQ(shown[0].owner, window->getHandle());
    }
}

TEST_F(Menus, GoBackToTheDefaultsOfTheirItems)
{
    auto* open = new CCommandItem(*menu, { .id = kOpen, .title = "Open" });
    open->setDefaultTitle("Open As");
    open->setCheckedByDefault(true);
    open->setEnabledByDefault(false);
    EXPECT_EQ(entriesOf(*menu), "Open");
    menu->resetToDefaults();
    EXPECT_EQ(entriesOf(*menu), "-+Open As");

    // The target is not asked, and what is set stays.
    open->setSendsMenuMessages(false);
    open->setAppliesDefaults(false);
    // Differs from the default title, so that "Open As" would show up below if the defaults were
    // applied after all.
    open->setTitle("Open");
    menu->setTarget(target);
    menu->update(false, false);
    EXPECT_EQ(target->asked, ";") << "only for the menu";
    EXPECT_EQ(entriesOf(*menu), "-+Open");

    // The menu gives its items up without deleting them, so the test has to delete the item
    // itself.
    menu->releaseAllItems();
    EXPECT_EQ(entriesOf(*menu), "");
    delete open;
}

TEST_F(Menus, ObeyTheKeysOfTheirItems)
{
    new CCommandItem(*menu, { .id = kOpen, .title = "Open" });
    auto* group = new CGroupItem(*menu, "test/group");
    // Stands in a group, so the search for the key has to go deeper than the direct items of the
    // menu.
    auto* save =
        new CCommandItem(*group, { .id = kSave, .title = "Save", .keyCommand = CKeyCommand::fromText("F4") });
    menu->setTarget(target);
    const CKeyboardMessage f4(WM_KEYDOWN, VK_F4, 0);
    EXPECT_TRUE(menu->handleKeyCommand(f4));
    EXPECT_FALSE(menu->handleKeyCommand(CKeyboardMessage(WM_KEYDOWN, VK_F4, 0, true)));
    EXPECT_FALSE(menu->handleKeyCommand(CKeyboardMessage(WM_KEYDOWN, VK_RETURN, 0)));
    save->setEnabled(false);
    EXPECT_FALSE(menu->handleKeyCommand(f4));
    EXPECT_EQ(target->chosen, "Save;");
}

CIconCommandItem::Icon makeRedIcon()
{
    const std::vector<uint32_t> red(16 * 16, 0xFFFF0000);
    const GdiHandle colors(CreateBitmap(16, 16, 1, 32, red.data()));
    const GdiHandle mask(CreateBitmap(16, 16, 1, 1, nullptr));
    ICONINFO info { .fIcon = TRUE, .hbmMask = mask.get(), .hbmColor = colors.get() };
    // CreateIconIndirect copies both bitmaps, so their handles can be released when this function
    // returns.
    return std::make_shared<CIconHandle>(CreateIconIndirect(&info));
}

TEST_F(Menus, HaveEntriesThatDrawTheirIcon)
{
    auto* item = new CIconCommandItem(*menu, makeRedIcon(), { .id = kOpen, .title = "Open" });
    item->setTitle("Open it");
    MENUITEMINFOW info { .cbSize = sizeof(MENUITEMINFOW), .fMask = MIIM_FTYPE | MIIM_DATA };
    ASSERT_TRUE(GetMenuItemInfoW(menu->getMenuHandle(), 0, TRUE, &info));
    EXPECT_EQ(info.fType, MFT_OWNERDRAW);
    auto& entry = *reinterpret_cast<DrawnMenuEntry*>(info.dwItemData);

    MEASUREITEMSTRUCT size {};
    CDesktopPort desktop;
    entry.measureItem(desktop, size);
    // "Open it" has 7 characters at 7 pixels each, which gives 18 + 16 + 49 = 83. The rectangle
    // for drawing below has the same size, 83 by 22.
    EXPECT_EQ(size.itemWidth, 18 + 16 + 7 * 7u);
    EXPECT_EQ(size.itemHeight, 22u);

    const auto systemColor = [](INT which) { return colorFromCOLORREF(GetSysColor(which)).value; };
    constexpr uint32_t kRed = 0xFFFF0000;
    PaintedWindow port({ 0, 0, 100, 40 });
    for (const auto& [state, background, text] : { std::tuple { 0u, COLOR_MENU, COLOR_MENUTEXT },
             { ODS_SELECTED, COLOR_HIGHLIGHT, COLOR_HIGHLIGHTTEXT },
             { ODS_DISABLED, COLOR_MENU, COLOR_GRAYTEXT } }) {
        entry.drawItem(port, { 0, 10, 83, 32 }, { .itemState = state });
        const auto [width, height, pixels] = port.picture();
        // The entry covers rows 10 to 31. An icon of 16 rows in the middle of these 22 starts at
        // 10 + 3 = 13, so row 28 is its last one. Across, it fills columns 6 to 21.
        const uint32_t* row = &pixels[static_cast<size_t>(28 * width)];
        EXPECT_THAT((std::vector { row[0], row[6], row[21], row[22] }),
            ElementsAre(systemColor(background), kRed, kRed, systemColor(background)));
        EXPECT_THAT(pixels, Contains(systemColor(text)));
    }
}

// Scripts do all this.
TEST_F(Menus, BearHandlersThatDeleteThem)
{
    const auto fill = [this] {
        menu = std::make_unique<CMenu>(CMenu::Parameters { .id = kMenu });
        new CCommandItem(*menu, { .id = kOpen, .title = "Open a document" });
        new CCommandItem(*menu, { .id = kSave, .title = "Save a document" });
    };
    fill();
    target->onMenu = [this](const CMenuMessage& message) {
        if (message.id() == kOpen) {
            // Save has not been asked yet, and Open is being asked at this moment. The message
            // must bear enableItem below although its item is gone.
            menu->deleteItem(menu->findItem(kSave));
            menu->deleteItem(menu->findItem(kOpen));
            new CCommandItem(*menu, { .id = kPrint, .title = "Print" });
        }
        message.enableItem(false);
        return true;
    };
    popUp();
    // Print was added during the questions and is not asked in the same round, or it would be
    // disabled.
    EXPECT_EQ(entriesOf(*menu), "Print");

    fill();
    target->onMenu = [this](const CMenuMessage& message) {
        if (message.id() == kOpen)
            menu.reset();
        return true;
    };
    popUp();
    EXPECT_FALSE(menu);
    // Two menus have been opened so far, but only the first was shown. The second was deleted
    // before it came to that.
    EXPECT_EQ(WindowsDriver::takeShownMenus().size(), 1u);

    fill();
    target->onMenu = nullptr;
    WindowsDriver::moveMouse({ 330, 210 });
    // Runs inside popUp, while the menu is open. The click that follows must then choose nothing.
    WindowsDriver::afterThat([this] { menu.reset(); });
    WindowsDriver::click({ 330, 230 });
    popUp();
    EXPECT_FALSE(menu);
    EXPECT_EQ(WindowsDriver::takeShownMenus().back().chosen, 0u);

    fill();
    target->onCommand = [this] {
        menu.reset();
        // Deleting comes last because this hook is a member of the target. The exchange clears the
        // pointer first, so the fixture keeps no dangling one.
        delete std::exchange(target, nullptr);
    };
    WindowsDriver::chooseFromNextMenu(u"Open a document");
    popUp();
    EXPECT_FALSE(menu);
}

}
}
