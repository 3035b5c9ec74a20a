/*
 * Drives a scroll bar built on the native Windows control with simulated mouse input, its menu,
 * and handlers that interfere. The native control counts in whole positions from 0 while the bar
 * keeps its own, possibly fractional, value, so some tests read the control's numbers and others
 * the value or the messages. A message is a code followed by the current value, the previous one
 * and the one at the start.
 */
#include "framework/controls/scrolling/scroll_bar.h"

#include "tests/framework/controls/value_fixture.h"
#include "tests/framework/drawing/window_port_fixture.h"

namespace Zalmo {
namespace {

using Messages = std::vector<std::string>;

class ScrollBars : public ValueControls
{
protected:
    // 100 x 16 along the top of the window: 68 pixels lie between the arrows.
    CScrollBar& makeBar(const SliderValues& values, CNumber pageSize = 0)
    {
        return *new CScrollBar(
            listener, { .frame = { 0, 0, 100, 16 }, .id = "test/bar" }, kSlider_Horizontal, values, pageSize);
    }
    static CScrollBar& makeVerticalBar(
        CView& parent, const SliderValues& values, CNumber pageSize, int32_t length)
    {
        return *new CScrollBar(parent, { .frame = { 0, 0, 16, length } }, kSlider_Vertical, values, pageSize);
    }
    // Asks the native control itself, not the wrapper, for its range, page and position. Windows
    // needs cbSize to be set before the call.
    static SCROLLINFO numbersOf(const CScrollBar& bar)
    {
        SCROLLINFO info { .cbSize = sizeof(SCROLLINFO), .fMask = SIF_ALL };
        GetScrollInfo(bar.getNativeWindow(), SB_CTL, &info);
        return info;
    }
};

TEST_F(ScrollBars, CountInWholeSteps)
{
    struct Case
    {
        SliderValues values;
        CNumber pageSize;
        INT last;
        UINT page;
        INT position;
    };
    // Windows lets the thumb reach only nMax - nPage + 1, so a maximum of 100 with a page of 10
    // needs 109. Other ranges are scaled to whole steps, 32767 for the largest here: 0.25 of 0.5
    // becomes 1 of 1, and 50000 of 100000 becomes 16384. An empty range drops the page too.
    for (const Case& each : std::initializer_list<Case> {
             { { 20, 0, 100 }, 10, 109, 10, 20 },
             { { 0.25, 0, 0.5 }, 0, 1, 0, 1 },
             { { 50000, 0, 100000 }, 0, 32767, 0, 16384 },
             { { 5, 5, 5 }, 10, 0, 0, 0 },
         }) {
        CScrollBar& bar = makeBar(each.values);
        bar.setPageSize(each.pageSize);
        const SCROLLINFO info = numbersOf(bar);
        EXPECT_EQ(info.nMin, 0);
        EXPECT_EQ(info.nMax, each.last) << each.values.maximum;
        EXPECT_EQ(info.nPage, each.page) << each.values.maximum;
        EXPECT_EQ(info.nPos, each.position) << each.values.maximum;
    }
}

TEST_F(ScrollBars, ScrollWhereTheyArePressed)
{
    struct Case
    {
        const char* what;
        SliderValues values;
        CNumber pageSize;
        std::vector<CPoint> way;
        Messages heard;
    };
    // A press that changes nothing still opens with 6 and closes with 8.
    const Messages nothing { "6: 0 0 0", "8: 0 0 0" };
    // With 0.1 of 0.5 the thumb stands at position 0, and a mere press must not write that rounded
    // position back as the value.
    for (const Case& each : std::initializer_list<Case> {
             { "right arrow", { 0, 0, 100 }, 0, { { 95, 5 } },
                 { "6: 0 0 0", "7: 1 0 0", "2: 1 0 0", "8: 1 0 0" } },
             { "left arrow at the start", { 0, 0, 100 }, 0, { { 5, 5 } }, nothing },
             { "track", { 0, 0, 100 }, 0, { { 80, 5 } },
                 { "6: 0 0 0", "7: 10 0 0", "2: 10 0 0", "8: 10 0 0" } },
             { "thumb at the start", { 0, 0, 100 }, 0, { { 20, 5 } }, nothing },
             { "thumb between two steps", { 0.1, 0, 0.5 }, 0, { { 20, 5 } },
                 { "6: 0.1 0.1 0.1", "8: 0.1 0.1 0.1" } },
             // Beyond the arrow it is at the end, and the end is the maximum.
             { "thumb to the end", { 0, 0, 1000 }, 100, { { 20, 5 }, { 99, 5 } },
                 { "6: 0 0 0", "7: 1000 0 0", "2: 1000 0 0", "8: 1000 0 0", "6: 1000 1000 1000",
                     "8: 1000 1000 1000" } },
             { "thumb before the start", { 0, 0, 100 }, 0, { { 20, 5 }, { 10, 5 } }, nothing },
         }) {
        CScrollBar& bar = makeBar(each.values, each.pageSize);
        EXPECT_EQ(drag(each.way), each.heard) << each.what;
        delete &bar;
        listener.heard.clear();
    }
}

TEST_F(ScrollBars, StayWhereTheyAreWhenTheyAreTooShort)
{
    for (const int32_t length : { 44, 40 }) {
        CScrollBar& bar = makeVerticalBar(listener, { 50, 0, 100 }, 0, length);
        drag({ { 5, 18 }, { 5, 25 } });
        EXPECT_EQ(bar.getValue(), 50) << length;
        delete &bar;
    }
}

TEST_F(ScrollBars, GoOnWhileAnArrowIsHeld)
{
    CScrollBar& bar = makeBar({ 0, 0, 100 });
    // Here each repeat is a gesture of its own: the last 8 gives 2, not 0, as the value it started
    // from.
    EXPECT_EQ(hold({ 95, 5 }, 250).back(), "8: 3 2 2");
    // A page ends where the thumb is under the mouse.
    hold({ 45, 5 }, 2000);
    // Four pages of 10 lead from 3 to 43, and there it stays although the button is held on.
    EXPECT_EQ(bar.getValue(), 43);
}

TEST_F(ScrollBars, StopWhenSomebodyElseTakesTheMouse)
{
    CScrollBar& bar = makeBar({ 0, 0, 100 });
    struct Case
    {
        const char* what;
        Hook take;
    };
    // Both hooks act from the first message on. The step under way still counts, but no repeat
    // follows in the 1000 milliseconds.
    for (const Case& each : std::initializer_list<Case> {
             { "capture", [&] { SetCapture(window->getHandle()); } },
             { "cancelled", [&] { SendMessageW(bar.getNativeWindow(), WM_CANCELMODE, 0, 0); } },
         }) {
        bar.setValue(0);
        listener.onMessage = each.take;
        hold({ 95, 5 }, 1000);
        // Otherwise the window would still hold the capture from the first case when the next one
        // presses the bar.
        ReleaseCapture();
        EXPECT_EQ(bar.getValue(), 1) << each.what;
    }
}

TEST_F(ScrollBars, OfferAMenu)
{
    struct Case
    {
        std::u16string item;
        CNumber value;
    };
    CScrollBar& bar = makeBar({ 50, 0, 100 });
    // The menu opens at x = 23, 7 pixels past the left arrow; 7 of the 68 pixels between the
    // arrows are about 10 of 100.
    for (const Case& each : std::initializer_list<Case> {
             { u"Top", 0 },
             { u"Bottom", 100 },
             { u"Page Up", 40 },
             { u"Page Down", 60 },
             { u"Scroll Up", 49 },
             { u"Scroll Down", 51 },
             { u"Scroll Here", 10 },
             { u"", 50 },
         }) {
        bar.setValue(50);
        WindowsDriver::chooseFromNextMenu(each.item);
        WindowsDriver::click(onScreen(23, 5), VK_RBUTTON);
        pump();
        EXPECT_EQ(bar.getValue(), each.value) << testing::PrintToString(each.item);
    }
    // Forgets the menus shown so far, so that the last check sees only the right click on the
    // arrow, which must not open one.
    WindowsDriver::takeShownMenus();
    WindowsDriver::click(onScreen(5, 5), VK_RBUTTON);
    pump();
    EXPECT_TRUE(WindowsDriver::takeShownMenus().empty());
}

// The scale is the first base class because bases are built in that order: it is in force before
// the window is made and ends after the window is gone.
class ScrollBarsOnFineDisplays : private ScopedScale, public ScrollBars
{
protected:
    ScrollBarsOnFineDisplays()
        : ScopedScale(2)
    {
    }
    // Turns a place in the window into device pixels: (20, 5) becomes (440, 210).
    static POINT inPixels(INT x, INT y) { return { 2 * (200 + x), 2 * (100 + y) }; }
};

TEST_F(ScrollBarsOnFineDisplays, ReachEachPosition)
{
    CScrollBar& bar = makeBar({ 0, 0, 57 });
    for (const INT position : { 1, 2, 33 }) {
        bar.setValue(0);
        WindowsDriver::drag({ inPixels(20, 5), inPixels(21 + position, 5) });
        pump();
        EXPECT_EQ(bar.getValue(), position);
    }
}

TEST_F(ScrollBars, WorkWhileTheHandlerOfAnotherOneIsBusy)
{
    CScrollBar& bar = makeBar({ 0, 0, 100 });
    CScrollBar& other = makeVerticalBar(listener, { 0, 0, 100 }, 0, 80);
    other.changeFrameBy({ 0, 20, 0, 0 });
    listener.onMessage = [&] {
        // The hook removes itself first, so the messages of the other bar do not run it again.
        listener.onMessage = {};
        click(8, 75);
        EXPECT_EQ(other.getValue(), 1);
        // Its own numbers do not change meanwhile.
        bar.handleScrollCode(SB_BOTTOM, 0);
    };
    clickAt({ 95, 5 });
    // SB_BOTTOM would have led to 100, but it is ignored while the bar is still reporting its own
    // step.
    EXPECT_EQ(bar.getValue(), 1);
}

TEST_F(ScrollBars, SurviveHandlersThatFail)
{
    CScrollBar& bar = makeBar({ 0, 0, 100 });
    listener.onMessage = [] { throw std::runtime_error("handler"); };
    clickAt({ 95, 5 });
    WindowsDriver::takeShownMessageBoxes();
    listener.onMessage = {};
    clickAt({ 95, 5 });
    // The step of the first click counts although its handler threw.
    EXPECT_EQ(bar.getValue(), 2);
}

TEST_F(ScrollBars, MayBeRemovedByEachOfTheirMessages)
{
    for (std::size_t count = 1; count <= 4; ++count) {
        CScrollBar& bar = makeBar({ 0, 0, 100 });
        listener.onMessage = [&, count] {
            if (listener.heard.size() == count)
                delete &bar;
        };
        clickAt({ 95, 5 });
        EXPECT_EQ(listener.getChildCount(), 0u) << count;
    }
}

}
}
