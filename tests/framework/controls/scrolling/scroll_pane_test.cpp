/*
 * Scrolls panes by wheel, by delta and by position, and checks where they end up, whether they
 * claim the event, and what they tell their parent. A line is 16 pixels and a page is the pane's
 * size less one line, so a strip of the old content stays in view.
 */
#include "framework/controls/scrolling/scroll_pane.h"

#include "framework/core/messages/scroll_message.h"
#include "tests/framework/views/window_fixture.h"

namespace Zalmo {
namespace {

class ScrollPanes : public WindowFixture
{
protected:
    static CPointerEvent at(CPoint point, uint32_t modifiers)
    {
        return { CDoublePoint(point), CKeyModifiers(modifiers), CTime::now() };
    }
};

TEST_F(ScrollPanes, ScrollByTheWheelAndThePen)
{
    constexpr uint32_t kPage = CKeyModifiers::kPageScroll;
    constexpr uint32_t kBoth = kWheel_Horizontal | kWheel_Vertical;
    CScrollPane& pane = *new CScrollPane(*window,
        { .frame = { 0, 0, 100, 80 }, .binding = kBind_Scrollable, .contentSize = CPoint(1000, 1000) });
    struct Case
    {
        std::function<bool()> scroll;
        CPoint moved;
    };
    // The pane is 100 x 80, so a page is 64 down and 84 across. The wheel's distance is added to
    // the position, but a delta is taken from it: 3 down gives -48. A delta of zero is still
    // accepted.
    const Case cases[] = {
        { [&] {
             return pane.mouseWheel(at({ 5, 5 }, 0), kWheel_Vertical, 2);
         },
            { 0, 32 } },
        { [&] {
             return pane.mouseWheel(at({ 5, 5 }, kPage), kWheel_Vertical, -1);
         },
            { 0, -64 } },
        { [&] {
             return pane.mouseWheel(at({ 5, 5 }, kPage), kWheel_Horizontal, 1);
         },
            { 84, 0 } },
        { [&] {
             return pane.mouseWheel(at({ 5, 5 }, 0), kBoth, 1);
         },
            { 16, 16 } },
        { [&] {
             return pane.scrollByDelta(at({ 5, 5 }, 0), { 0, 3 });
         },
            { 0, -48 } },
        { [&] {
             return pane.scrollByDelta(at({ 5, 5 }, 0), { 2, 0 });
         },
            { -32, 0 } },
        { [&] {
             return pane.scrollByDelta(at({ 5, 5 }, 0), { 1, 1 });
         },
            { -16, -16 } },
        { [&] {
             return pane.scrollByDelta(at({ 5, 5 }, 0), { 0, 0 });
         },
            { 0, 0 } },
    };
    for (const Case& each : cases) {
        // Starts each case in the middle, so that moves both ways have room and do not add up.
        pane.scrollTo({ 500, 500 });
        EXPECT_TRUE(each.scroll());
        EXPECT_EQ(pane.getScrollPosition(), CPoint(500 + each.moved.x, 500 + each.moved.y)) << &each - cases;
    }
}

TEST_F(ScrollPanes, LeaveTheWheelToOthersWhenTheyCannotScroll)
{
    // Content of 90 x 70 fits the pane, so there is nothing to scroll, and the false result leaves
    // the event to others.
    CScrollPane& pane = *new CScrollPane(
        *window, { .frame = { 0, 0, 100, 80 }, .binding = kBind_Scrollable, .contentSize = CPoint(90, 70) });
    EXPECT_FALSE(pane.mouseWheel(at({ 5, 5 }, 0), kWheel_Vertical, 1));
    pane.setContentRect({ 0, 0, 90, 700 }, true);
    EXPECT_TRUE(pane.mouseWheel(at({ 5, 5 }, 0), kWheel_Vertical, 1));
    pane.disable();
    EXPECT_FALSE(pane.mouseWheel(at({ 5, 5 }, 0), kWheel_Vertical, 1));
}

TEST_F(ScrollPanes, TellHowFarTheyAre)
{
    struct Listener : CPane
    {
        using CPane::CPane;
        bool handleMessage(const CMessage& message) override
        {
            // A cast to a reference throws for any other kind of message, so an unexpected one
            // cannot pass unnoticed.
            heard = dynamic_cast<const CScrollMessage&>(message).state();
            return true;
        }
        ScrollState heard;
    };
    auto& listener = *new Listener(*window, ViewParameters { .frame = { 0, 0, 100, 80 } });
    CScrollPane& pane = *new CScrollPane(listener,
        { .frame = { 0, 0, 100, 50 }, .binding = kBind_Scrollable, .contentSize = CPoint(100, 200) });
    pane.scrollTo({ 0, 5 });
    // The range is the content less the pane: 100 - 100 = 0 across and 200 - 50 = 150 down.
    EXPECT_EQ(listener.heard, (ScrollState { { 0, 5 }, { 0, 5 }, { 0, 150 }, { 100, 50 } }));
}

}
}
