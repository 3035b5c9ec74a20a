/*
 * Moves tabs between docks, enclosures and windows, first by posting events and then with the
 * mouse. The fixture's move posts a CTabEvent and pumps the messages, so the event has been
 * handled when it returns, while drag goes through the mouse handling of the docks. The tests
 * compare the arrangement on the screen, in places also the one the panels report, and check that
 * a panel keeps its pane. Others destroy docks and panes before or during a move.
 */
#include "framework/panes/docks/tab_event.h"

#include "framework/controls/buttons/push_button.h"
#include "framework/controls/text/edit_string.h"
#include "tests/framework/panes/docks/dock_fixture.h"

namespace Zalmo {
namespace {

class TabMoves : public DockFixture
{
protected:
    void move(char name, CTabDock& target, TabDrop place)
    {
        process.postEvent(std::make_unique<CTabEvent>(*panels[name].getPane(), target, place));
        pump();
    }
    void drag(CPoint from, CPoint to)
    {
        // The step of 5 pixels starts the drag, since a movement of 3 is still a click.
        WindowsDriver::drag({ onScreen(from.x, from.y), onScreen(from.x + 5, from.y), onScreen(to.x, to.y) });
        pump();
    }
};

TEST_F(TabMoves, GiveEachTabItsNewPlace)
{
    struct Case
    {
        char tab;
        uint32_t dock;
        TabDrop place;
        const char* arrangement;
    };
    // A dock whose last tab leaves disappears, and the number of the target counts the docks
    // before that. So C, moved below dock 2, ends up as the last of three. A tab that goes into a
    // dock is added behind the others and comes to the front.
    for (const Case& each : std::initializer_list<Case> {
             // Out of a dock with further panels.
             { 'B', 0, TabDrop::Into, "AB*|C*|D*" },
             { 'A', 1, TabDrop::Into, "B*|CA*|D*" },
             { 'B', 0, TabDrop::Above, "B*|A*|C*|D*" },
             { 'A', 0, TabDrop::Below, "B*|A*|C*|D*" },
             { 'B', 2, TabDrop::Below, "A*|C*|D*|B*" },
             // With its dock.
             { 'C', 0, TabDrop::Into, "ABC*|D*" },
             { 'C', 2, TabDrop::Into, "A*B|DC*" },
             { 'C', 0, TabDrop::Above, "C*|A*B|D*" },
             { 'C', 2, TabDrop::Below, "A*B|D*|C*" },
             // Where it is.
             { 'C', 1, TabDrop::Into, "A*B|C*|D*" },
             { 'C', 0, TabDrop::Below, "A*B|C*|D*" },
             { 'C', 1, TabDrop::Below, "A*B|C*|D*" },
             { 'C', 2, TabDrop::Above, "A*B|C*|D*" },
         }) {
        panels.all.clear();
        panels.add(0, "AB|C|D");
        DockArea& area = makeArea();
        const CTabPane* pane = panels[each.tab].getPane();
        move(each.tab, area.dock(each.dock), each.place);
        EXPECT_EQ(area.arrangement(), each.arrangement) << each.tab << each.dock;
        // The same pane must have moved, as a new one would lose the state of its controls.
        EXPECT_EQ(panels[each.tab].getPane(), pane);
        // The program knows it, too.
        EXPECT_EQ(panels.arrangement(0), each.arrangement);
        int32_t sum = 0;
        for (const int32_t height : area.heights())
            sum += height;
        // No height may get lost or be counted twice when docks come and go.
        EXPECT_EQ(sum, 307);
        window->destroyChildren();
    }
}

TEST_F(TabMoves, GoFromOneEnclosureToAnother)
{
    CWindow other(&process,
        WindowParameters { .kind = kWin_PlainPopup,
            .placement = CWindowPlacement::in(kWinState_Normal, { 600, 100, 800, 400 }) });
    other.start();
    // The first round moves the tabs within one window, the second from one window to the other.
    for (CWindow* in : { window.get(), &other }) {
        panels.all.clear();
        panels.add(0, "AB|C");
        panels.add(1, "D");
        DockArea& from = makeArea();
        DockArea& to = makeArea(1, DockArea::Heights::Shared, in);
        move('A', to.dock(0), TabDrop::Into);
        move('C', to.dock(0), TabDrop::Below);
        EXPECT_EQ(from.arrangement(), "B*");
        EXPECT_EQ(to.arrangement(), "DA*|C*");
        // What is left has all the room.
        EXPECT_THAT(from.heights(), testing::ElementsAre(307));
        EXPECT_FALSE(from.isEmptied);
        // Starts the count again, so that only the move that empties the enclosure is seen.
        from.changeCount = 0;
        move('B', to.dock(0), TabDrop::Above);
        EXPECT_EQ(from.arrangement(), "");
        EXPECT_EQ(to.arrangement(), "B*|DA*|C*");
        EXPECT_TRUE(from.isEmptied);
        EXPECT_EQ(from.changeCount, 1);
        // Panes do not go from window to window.
        EXPECT_EQ(panels['B'].paneCount, in == window.get() ? 1 : 2);
        // The emptied enclosure still has a dock that can take a tab.
        move('C', from.dock(0), TabDrop::Into);
        EXPECT_EQ(from.arrangement(), "C*");
        window->destroyChildren();
        other.destroyChildren();
    }
}

// The window finds the controls of a panel again.
TEST_F(TabMoves, TakeControlsAlong)
{
    panels.add(0, "A|B");
    DockArea& area = makeArea();
    CTabPane& pane = *panels['A'].getPane();
    new CPushButton(pane, { .frame = { 10, 5, 90, 30 } }, area.getTextFont(), "Go", { .isDefault = true });
    auto* field = new CEditString(pane, { .frame = { 10, 40, 90, 60 }, .options = kView_TabStop },
        area.getTextFont(), CEditString::Look {});
    // The field reaches from 40 to 60 in the pane, and the pane begins below the 18 pixels of
    // tabs.
    click(30, 18 + 50);
    WindowsDriver::type(u"x");
    pump();
    EXPECT_TRUE(field->getEditText() == "x");
    move('A', area.dock(1), TabDrop::Below);
    EXPECT_EQ(area.arrangement(), "B*|A*");
    // The pane leaves its dock for a new one, so the window has to learn about its default button
    // again.
    EXPECT_NE(window->getDefaultButton(), nullptr);
    // The first dock has gone with its only tab, so the new dock of A is the second one. Typing
    // adds to the "x" from before, which shows that the field kept its text.
    click(30, area.dock(1).getFrame().top + 18 + 50);
    WindowsDriver::type(u"y");
    pump();
    EXPECT_TRUE(field->getEditText() == "xy");
}

TEST_F(TabMoves, BearDocksThatGoMeanwhile)
{
    for (const TabDrop place : { TabDrop::Into, TabDrop::Below }) {
        panels.all.clear();
        panels.add(0, "AB|C");
        DockArea& area = makeArea();
        const CTabPane* pane = panels['A'].getPane();
        CTabDock& target = area.dock(1);
        // Before it begins.
        process.postEvent(std::make_unique<CTabEvent>(*panels['C'].getPane(), area.dock(0), place));
        // C is the last panel. It goes while its event still waits in the queue, so the event has
        // to notice that its pane is gone.
        panels.all.pop_back();
        pump();
        EXPECT_EQ(area.arrangement(), "A*B|");
        // In the midst of it.
        panels['A'].onMoved = [&] { delete &target; };
        // The handler destroys the target while the move is under way. The tab must still end up
        // in a dock, behind B's, whichever place was asked for.
        move('A', target, place);
        EXPECT_EQ(area.arrangement(), "B*|A*");
        EXPECT_EQ(panels['A'].getPane(), pane);
        // With all docks.
        panels['A'].onMoved = [&] { delete &area; };
        // The handler has been replaced, because the dock that the first one deleted no longer
        // exists. This time the whole enclosure goes, and the panel still has its pane afterwards.
        move('A', area.dock(0), TabDrop::Into);
        EXPECT_EQ(window->getChildCount(), 0U);
        EXPECT_EQ(panels['A'].getPane(), pane);
    }
}

TEST_F(TabMoves, FollowTheMouse)
{
    panels.add(0, "AB|C");
    DockArea& area = makeArea();
    // 3 pixels are a click.
    WindowsDriver::drag({ onScreen(45, 5), onScreen(48, 8) });
    pump();
    EXPECT_EQ(area.arrangement(), "AB*|C*");
    // The middle of a dock means into it. Close to the lower edge of the window, as at 298 of 300,
    // or to the upper one, as at 2, the tab gets a dock of its own.
    drag({ 10, 5 }, { 100, 200 });
    EXPECT_EQ(area.arrangement(), "B*|CA*");
    drag({ 10, 5 }, { 100, 298 });
    EXPECT_EQ(area.arrangement(), "CA*|B*");
    drag({ 50, 5 }, { 100, 2 });
    EXPECT_EQ(area.arrangement(), "A*|C*|B*");

    // Outside.
    drag({ 10, 5 }, { 500, 100 });
    EXPECT_EQ(area.arrangement(), "A*|C*|B*");
    panels.canFloat = true;
    drag({ 10, 5 }, { 500, 100 });
    EXPECT_EQ(area.arrangement(), "C*|B*");
    // The place keeps the point that was grabbed under the mouse: 200 + 500 - 10 = 690 and 100 +
    // 100 - 5 = 195.
    EXPECT_EQ(panels.floated, "7 at 690 195");
    EXPECT_EQ(panels['A'].getAddress(), (TabAddress { 7, 0, 0 }));
    EXPECT_EQ(panels['A'].getPane(), nullptr);
    // Leaves C as the only tab. Dragging it out then moves the enclosure as a whole instead of
    // making a new one.
    area.stack().removeDock(1);
    drag({ 10, 5 }, { 500, 100 });
    EXPECT_EQ(area.arrangement(), "C*");
    EXPECT_EQ(area.movedTo, CPoint(690, 195));
}

}
}
