/*
 * Tests docks with tabs as a user and a program see them: how they share a height, react to clicks
 * and drags, open menus and cope with panels or panes that go. Tests add panels by a short
 * notation, build a DockArea from them and compare its arrangement and heights after each step. In
 * the notation a bar separates two docks and a star follows the tab in front. Heights include 18
 * pixels for the tabs and 7 for the grip, so a dock is 25 higher than its pane.
 */
#include "framework/core/messages/message.h"
#include "framework/core/values/framework_ids.h"
#include "framework/views/menus/command_item.h"
#include "framework/views/menus/menu.h"
#include "tests/framework/panes/docks/dock_fixture.h"

namespace Zalmo {
namespace {

using testing::ElementsAre;

class TabDocks : public DockFixture
{
};

// The lowest grip lies below the window, so that the heights are 307 together.
TEST_F(TabDocks, ShareTheHeightOfTheirEnclosure)
{
    panels.add(0, "AB|C|D");
    // The minimum and maximum height are both 30, so this dock is fixed at 30 + 25 = 55. The other
    // two share 307 - 55 = 252, which is 126 for each.
    panels['D'].setGeometry({ { 200, 30 }, { 50, 30 }, { 400, 30 } });
    DockArea& area = makeArea();
    EXPECT_EQ(area.arrangement(), "A*B|C*|D*");
    EXPECT_THAT(area.heights(), ElementsAre(126, 126, 55));
    EXPECT_EQ(panels['A'].getPane()->getFrame(), CRect(0, 18, 200, 119));
    EXPECT_TRUE(panels['A'].getPane()->isVisible());
    EXPECT_FALSE(panels['B'].getPane()->isVisible());
    EXPECT_EQ(panels['A'].getLimits().size, CPoint(200, 101));

    // The total is 200 + 7 now. Less the fixed 55, 152 are left, or 76 for each of the others.
    area.setSize(180, 200);
    EXPECT_THAT(area.heights(), ElementsAre(76, 76, 55));
    EXPECT_EQ(panels['C'].getPane()->getFrame(), CRect(0, 18, 180, 69));

    panels.all.push_back(std::make_unique<Panel>("E", TabAddress(), SizeLimits()));
    // The new tab goes before C but does not take the front from it.
    area.dock(1).insertFirstTab(*panels.all.back());
    EXPECT_EQ(area.arrangement(), "A*B|EC*|D*");

    // Panels that are destroyed take their tabs along, but the three docks stay, empty.
    panels.all.clear();
    EXPECT_EQ(area.arrangement(), "||");
    CBuildContext context;
    context.attributes.width = context.attributes.height = 50;
    // An enclosure without panels still has one dock, so that there is a place to drop a tab.
    DockArea empty(*window, context, panels);
    EXPECT_EQ(empty.stack().countDocks(), 1u);
    EXPECT_EQ(empty.dock(0).getBinding(), uint32_t { kBind_Sizeable });
    const CTabDock* first = empty.stack().insertFirstDock();
    EXPECT_EQ(first, &empty.dock(0));
    EXPECT_EQ(empty.stack().countDocks(), 2u);
}

TEST_F(TabDocks, BringAClickedTabToTheFront)
{
    panels.add(0, "AB|C");
    DockArea& area = makeArea();
    // 7 for the letter and 34 around it.
    click(45, 5);
    EXPECT_EQ(panels['B'].getPane()->getTabRect(), CRect(41, 0, 82, 18));
    EXPECT_EQ(area.arrangement(), "AB*|C*");
    EXPECT_TRUE(panels['B'].isSelected());
    EXPECT_FALSE(panels['A'].isSelected());
    EXPECT_EQ(area.changeCount, 1);
    // Neither a click beside the tabs nor one on the tab in front is a change, so the count stays
    // at 1.
    click(150, 5);
    click(45, 5);
    EXPECT_EQ(area.changeCount, 1);
    window->disable();
    click(10, 5);
    EXPECT_EQ(area.arrangement(), "AB*|C*");
}

TEST_F(TabDocks, CloseAndOpenByADoubleClick)
{
    panels.add(0, "AB|C");
    DockArea& area = makeArea();
    // The clock is moved on first, so that two double clicks in a row are not taken for one series
    // of clicks.
    const auto doubleClick = [&](int32_t x, int32_t y) {
        clock.advance(2000);
        click(x, y, 2);
    };
    doubleClick(10, 5);
    // A closed dock keeps its tabs and its grip, 25 in all, and the other one gets the rest: 307 -
    // 25 = 282.
    EXPECT_THAT(area.heights(), ElementsAre(25, 282));
    EXPECT_FALSE(panels['A'].getPane()->isVisible());
    // The last one that is open stays so.
    doubleClick(10, 30);
    EXPECT_THAT(area.heights(), ElementsAre(25, 282));
    doubleClick(10, 5);
    EXPECT_THAT(area.heights(), ElementsAre(153, 154));
    EXPECT_TRUE(panels['A'].getPane()->isVisible());

    // A tab that comes to the front opens the dock.
    doubleClick(10, 5);
    clock.advance(2000);
    click(45, 5);
    EXPECT_FALSE(area.dock(0).isCollapsed());
    EXPECT_TRUE(panels['B'].getPane()->isVisible());
}

TEST_F(TabDocks, FollowTheirGrips)
{
    panels.add(0, "A|B|C");
    DockArea& area = makeArea();
    EXPECT_THAT(area.heights(), ElementsAre(103, 102, 102));
    const auto drag = [&](CPoint from, int32_t dy) {
        WindowsDriver::drag({ onScreen(from.x, from.y), onScreen(from.x, from.y + dy) });
        pump();
    };
    // The first grip reaches from 96 to 103. Moving it takes the 30 pixels from the next dock
    // alone, as that one has enough to give.
    drag({ 100, 99 }, 30);
    EXPECT_THAT(area.heights(), ElementsAre(133, 72, 102));
    EXPECT_EQ(panels['B'].getLimits().size.y, 72 - 25);
    drag({ 100, 129 }, 1000);
    // Both lower docks stop at 45, a pane of 20 and the 25 around it, which leaves 307 - 90 = 217.
    EXPECT_THAT(area.heights(), ElementsAre(217, 45, 45));
    // As they were left they share another height.
    area.setSize(200, 200);
    EXPECT_THAT(area.heights(), ElementsAre(117, 45, 45));
    // Nothing is below the last one.
    EXPECT_FALSE(area.dock(2).canResize());
}

TEST_F(TabDocks, CanHaveTheHeightsOfTheirPanels)
{
    panels.add(0, "AB|C");
    panels['B'].setGeometry({ { 200, 100 }, { 50, 20 }, { 400, 300 } });
    DockArea& area = makeArea(0, DockArea::Heights::OfPanels);
    EXPECT_THAT(area.heights(), ElementsAre(85, 85));
    // Each pane wants 60, so each dock takes 85. The lowest grip lies outside the stack, hence 85
    // + 85 - 7 = 163.
    EXPECT_EQ(area.stack().getHeight(), 163);
    click(45, 5);
    // The dock follows the tab in front: B wants 100, which makes 125.
    EXPECT_THAT(area.heights(), ElementsAre(125, 85));
    WindowsDriver::drag({ onScreen(100, 121), onScreen(100, 221) });
    pump();
    // What C cannot give is new.
    EXPECT_THAT(area.heights(), ElementsAre(225, 45));
    // Of the 100 pixels dragged, C gives 40, from 85 down to 45. The enclosure has to grow by the
    // other 60.
    EXPECT_EQ(area.grown, 60);
    EXPECT_EQ(panels['B'].getLimits().size.y, 200);
}

TEST_F(TabDocks, OpenTheMenuOfTheTabInFront)
{
    CMenu menu({ .id = CObjID::menuID("test/menu") });
    new CCommandItem(menu, { .id = CObjID::commandID("test/close"), .title = "Close" });
    panels.add(0, "AB");
    panels['B'].menu = &menu;
    makeArea();
    // A is in front and has no menu, so nothing may open although B has one.
    click(195, 5);
    EXPECT_TRUE(WindowsDriver::takeShownMenus().empty());
    click(45, 5);
    click(195, 5);
    const auto menus = WindowsDriver::takeShownMenus();
    ASSERT_EQ(menus.size(), 1u);
    // The window's inner area begins at 200, 100 on the screen. The menu is placed at 183, 17
    // within it, below the button.
    EXPECT_EQ(menus[0].place.x, 200 + 183);
    EXPECT_EQ(menus[0].place.y, 100 + 17);
}

TEST_F(TabDocks, ReplaceATabThatGoes)
{
    panels.add(0, "ABC");
    DockArea& area = makeArea();
    CTabDock& dock = area.dock(0);
    delete panels['A'].getPane();
    EXPECT_EQ(area.arrangement(), "B*C");
    // The IDs of the panes follow the places of their tabs, so B gets the first one when A has
    // gone.
    EXPECT_EQ(panels['B'].getPane()->getID(), frameworkIDs().tabPanes);
    EXPECT_TRUE(dock.removeTab(0, KeepPane::Yes));
    EXPECT_EQ(area.arrangement(), "C*");
    EXPECT_TRUE(dock.removeTab(0, KeepPane::No));
    EXPECT_EQ(dock.getCurrentTab(), nullptr);
    EXPECT_EQ(dock.getContentSize(), CPoint(206, 0));
    // The pane that was kept is used again.
    dock.selectTab(dock.appendTab(panels['B']));
    EXPECT_EQ(area.arrangement(), "B*");
    // A count of 1 shows that removing the tab with KeepPane::Yes did not lead to a second pane.
    EXPECT_EQ(panels['B'].paneCount, 1);
}

// The handler for a pane that goes may show its panel somewhere else.
TEST_F(TabDocks, ShowAPanelAgainWhosePaneGoes)
{
    panels.add(0, "AB|C");
    DockArea& area = makeArea();
    panels['B'].onSelected = [&] { area.dock(1).insertTab(0, panels['A']); };
    // The destructor removes the tab, B comes to the front, and its handler inserts A into the
    // other dock. That must give A a new pane instead of the one that is just being destroyed.
    delete panels['A'].getPane();
    EXPECT_EQ(area.arrangement(), "B*|AC*");
    ASSERT_TRUE(panels['A'].getPane());
    EXPECT_EQ(panels['A'].getPane()->getDock(), &area.dock(1));
    // Painting would stumble over a child that is no longer there.
    window->update();
}

TEST_F(TabDocks, HavePanesFromDescriptions)
{
    // Goes the way of a layout: preLayout completes the context, then create makes the pane from
    // it.
    const auto build = [](const char* name, CView& parent, CBuildContext& context) {
        const auto* builder = dynamic_cast<const CPaneBuilderBase*>(findBuilder(name));
        builder->preLayout(&parent, context);
        return builder->create(parent, context);
    };
    // Without panels there are no docks.
    CBuildContext empty;
    CPane* area = build("CTabEnclosurePane", *window, empty);
    area->setSize(100, 100);
    EXPECT_EQ(area->getChildCount(), 0U);
    window->update();

    panels.add(0, "A");
    CTabDock& dock = makeArea().dock(0);
    Panel panel("B", { 0, 0, 1 }, {});
    CBuildContext context;
    // The pane finds its panel by this pointer.
    context.clientPointer = static_cast<CTabRecord*>(&panel);
    context.define("panel_max_y", 90);
    context.attributes.width = 120;
    context.attributes.height = 40;
    const auto* pane = dynamic_cast<CTabPane*>(build("CTabPane", dock, context));
    EXPECT_EQ(panel.getPane(), pane);
    EXPECT_EQ(pane->getFrame(), CRect(0, 18, 120, 58));
    EXPECT_EQ(pane->getID() - frameworkIDs().tabPanes, 1U);
    // The size of the description serves as the minimum, and also as the maximum width, since only
    // a maximum height was defined.
    EXPECT_EQ(panel.getLimits().minimum, CPoint(120, 40));
    EXPECT_EQ(panel.getLimits().maximum, CPoint(120, 90));
}

TEST_F(TabDocks, LetTheDockWithTheSizeBoxGrow)
{
    panels.add(0, "A|B|C");
    DockArea& area = makeArea();
    // Reads the bindings anew at each call, since they change while a size box is in use.
    const auto bindings = [&] {
        std::vector<uint32_t> all;
        for (const CTabDock* dock : area.stack().getDocks())
            all.push_back(dock->getBinding());
        return all;
    };
    constexpr uint32_t kAbove = kBind_XSizeable | kBind_Top;
    EXPECT_THAT(bindings(), ElementsAre(kAbove, kAbove, kBind_Sizeable));
    CPane& box = *panels['B'].getPane();
    box.passCommand(CCommandMessage(&box, frameworkIDs().sizeBoxBegin));
    // The dock with the size box takes over the growing. Those above it stay at the top and those
    // below must move along with the bottom edge.
    EXPECT_THAT(bindings(), ElementsAre(kAbove, kBind_Sizeable, kBind_XSizeable | kBind_Bottom));
    box.passCommand(CCommandMessage(&box, frameworkIDs().sizeBoxEnd));
    EXPECT_THAT(bindings(), ElementsAre(kAbove, kAbove, kBind_Sizeable));
}

}
}
