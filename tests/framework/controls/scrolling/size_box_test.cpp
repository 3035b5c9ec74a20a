/*
 * Drags a size box with a simulated mouse and checks the new inner size of the window and the
 * commands that reach the pane around the box. The fixture puts a 16 x 16 box into a listener;
 * dragTo presses at 90, 70, lets the events run and hands back the ids heard since the last call.
 * Further tests close the window, turn the box off, or delete box and window from inside a
 * command.
 */
#include "framework/controls/scrolling/size_box.h"

#include "framework/core/values/framework_ids.h"
#include "tests/framework/views/window_fixture.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace Zalmo {
namespace {

class SizeBoxes : public WindowFixture
{
protected:
    struct Listener : CPane
    {
        using CPane::CPane;
        bool handleCommand(const CCommandMessage& message) override
        {
            // The id is kept before the hook runs, as the hook may destroy the window; no member
            // is used after it.
            heard.push_back(message.id());
            run(onMessage);
            return true;
        }
        std::vector<CObjID> heard;
        Hook onMessage;
    };

    // From the box. The answer is what those above have heard.
    std::vector<CObjID> dragTo(CPoint place, const std::vector<INT>& keys = {})
    {
        for (const INT key : keys)
            WindowsDriver::pressKey(key);
        WindowsDriver::drag({ onScreen(90, 70), onScreen(place.x, place.y) });
        pump();
        // The keys go up only after pump has handled the drag, or the box could find them
        // released.
        for (const INT key : keys)
            WindowsDriver::releaseKey(key);
        pump();
        return std::exchange(listener.heard, {});
    }

    Listener& listener = *new Listener(*window, ViewParameters { .frame = { 0, 0, 400, 300 } });
    CSizeBox& box = *new CSizeBox(listener, { .frame = { 84, 64, 100, 80 } });
};

TEST_F(SizeBoxes, ResizeTheWindow)
{
    struct Case
    {
        CPoint place;
        std::vector<INT> keys;
        CPoint size;
    };
    // Without keys the window follows the mouse: from 90, 70 to 120, 80 makes 100 x 80 into 130 x
    // 90. Shift keeps only the longer way, here 30 across; with Control it is the other one, 10
    // down. Neither side falls below 16.
    for (const Case& each : std::initializer_list<Case> {
             { { 120, 80 }, {}, { 130, 90 } },
             { { 0, 0 }, {}, { 16, 16 } },
             { { 120, 80 }, { VK_SHIFT }, { 130, 80 } },
             { { 92, 110 }, { VK_SHIFT }, { 100, 120 } },
             { { 120, 80 }, { VK_SHIFT, VK_CONTROL }, { 100, 90 } },
             // The task bar begins at 1040, and the window at 100.
             { { 90, 970 }, {}, { 100, 949 } },
         }) {
        window->setInnerSize(100, 80);
        EXPECT_THAT(dragTo(each.place, each.keys),
            ElementsAre(frameworkIDs().sizeBoxBegin, frameworkIDs().sizeBoxEnd));
        EXPECT_EQ(window->getInnerSize(), each.size) << each.place.x << ", " << each.place.y;
    }
}

TEST_F(SizeBoxes, GoWhenTheirWindowCloses)
{
    CWindow sized(&process, WindowParameters { .features = kWin_CanSize | kWin_HasSizeBox });
    sized.start();
    const AliveGuard own(sized.findChildById(frameworkIDs().windowSizeBox, Search::OneLevel));
    EXPECT_TRUE(own);
    sized.stop();
    EXPECT_FALSE(own);
}

TEST_F(SizeBoxes, LeaveTheWindowAloneWhenTheyCannotResize)
{
    box.setFiller(true);
    EXPECT_THAT(dragTo({ 120, 80 }), IsEmpty());
    box.setFiller(false);
    box.disable();
    EXPECT_THAT(dragTo({ 120, 80 }), IsEmpty());
}

TEST_F(SizeBoxes, MayBeRemovedWhenTheyBegin)
{
    listener.onMessage = [&] { delete &box; };
    dragTo({ 95, 75 });
    EXPECT_EQ(listener.getChildCount(), 0u);
    listener.onMessage = [&] { window.reset(); };
    new CSizeBox(listener, { .frame = { 84, 64, 100, 80 } });
    // Not by dragTo, which would read the listener's list after the hook has destroyed the window.
    WindowsDriver::drag({ onScreen(90, 70), onScreen(95, 75) });
    pump();
    EXPECT_FALSE(window);
}

}
}
