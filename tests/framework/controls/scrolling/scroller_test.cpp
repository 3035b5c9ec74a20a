/*
 * Lays out scrollers with different bars, gaps and styles, and follows the link between bars and
 * content in both directions: clicks, wheel and keys move the content, and a new content size
 * changes the bars. The content pane is built into the interior rectangle and sized with it, so
 * bars that appear or vanish change its frame as well. That makes auto-hiding circular, since a
 * bar takes away space on which the need for it depends, and the tests pin down how this ends.
 */
#include "framework/controls/scrolling/scroller.h"

#include "framework/controls/scrolling/size_box.h"
#include "framework/controls/sliders/slider_control.h"
#include "framework/platform/keyboard_message.h"
#include "framework/views/builders/build_context.h"
#include "tests/framework/views/window_fixture.h"

namespace Zalmo {
namespace {

class Scrollers : public WindowFixture
{
protected:
    CScroller& makeScroller(
        uint32_t attributes, CRect gaps = {}, int32_t barStyle = kScrollbarStyle_Ferrymark)
    {
        return *new CScroller(*window, { .frame = { 0, 0, 100, 80 } },
            { .attributes = attributes, .barStyle = barStyle, .gaps = gaps });
    }
    // The pane starts in the rectangle that the bars leave free, and its sizeable binding lets it
    // follow when that rectangle changes.
    static CScrollPane& fill(CScroller& scroller, CPoint contentSize)
    {
        return *new CScrollPane(scroller,
            { .frame = scroller.getInteriorRect(kInterior_ScrollerPane),
                .binding = kBind_Scrollable | kBind_Sizeable | kBind_LimitTopLeft,
                .id = "test/content",
                .contentSize = contentSize });
    }
    // A missing bar gives an empty rectangle, which the cases write as {}.
    static CRect frameOf(CScrollbarControl* bar) { return bar ? bar->getPane().getFrame() : CRect(); }
};

TEST_F(Scrollers, ShareTheirPlaceWithTheBars)
{
    struct Case
    {
        uint32_t attributes;
        CRect gaps;
        CRect horizontal;
        CRect vertical;
        CRect content;
        bool hasBox;
    };
    // In the attributes 1 is the horizontal bar, 2 the vertical one, 4 the size box and 8 a frame
    // one pixel wide. Bars are 15 thick, so both together leave 85 x 65, and the frame in 11 moves
    // the outer edges in by one. Gaps shorten only the bar: 40 and 5 leave it 40 to 95, while the
    // content keeps the full width.
    for (const Case& each : std::initializer_list<Case> {
             { 7, {}, { 0, 65, 85, 80 }, { 85, 0, 100, 65 }, { 0, 0, 85, 65 }, true },
             { 3, {}, { 0, 65, 85, 80 }, { 85, 0, 100, 65 }, { 0, 0, 85, 65 }, true },
             { 1, {}, { 0, 65, 100, 80 }, {}, { 0, 0, 100, 65 }, false },
             { 2, { 0, 9, 0, 0 }, {}, { 85, 9, 100, 80 }, { 0, 0, 85, 80 }, false },
             { 1, { 40, 0, 5, 0 }, { 40, 65, 95, 80 }, {}, { 0, 0, 100, 65 }, false },
             { 11, {}, { 1, 64, 84, 79 }, { 84, 1, 99, 64 }, { 1, 1, 84, 64 }, true },
         }) {
        CScroller& scroller = makeScroller(each.attributes, each.gaps);
        EXPECT_EQ(frameOf(scroller.getHorizontalBar()), each.horizontal) << each.attributes;
        EXPECT_EQ(frameOf(scroller.getVerticalBar()), each.vertical) << each.attributes;
        EXPECT_EQ(scroller.getInteriorRect(kInterior_ScrollerPane), each.content) << each.attributes;
        EXPECT_EQ(scroller.getSizeBox() != nullptr, each.hasBox) << each.attributes;
        // Two bars without a size box still leave a corner, which a filler box covers.
        EXPECT_EQ(scroller.getSizeBox() && !scroller.getSizeBox()->isFiller(),
            (each.attributes & kScroller_SizeBox) != 0);
        delete &scroller;
    }
    EXPECT_EQ(
        makeScroller(1, { 40, 0, 5, 0 }).getInteriorRect(kInterior_ScrollerGapLeft), CRect(0, 65, 40, 80));
}

class ScrollersOfAStyle : public Scrollers, public testing::WithParamInterface<int32_t>
{
};
INSTANTIATE_TEST_SUITE_P(
    Styles, ScrollersOfAStyle, testing::Values(kScrollbarStyle_Default, kScrollbarStyle_Ferrymark));

TEST_P(ScrollersOfAStyle, MoveTheContentAndFollowIt)
{
    CScroller& scroller = makeScroller(kScroller_AllControls, {}, GetParam());
    const CRect room = scroller.getInteriorRect(kInterior_ScrollerPane);
    // Sized from the room, not in fixed numbers, so that the ranges are 200 and 400 however thick
    // the bars of a style are.
    CScrollPane& content = fill(scroller, { room.right + 200, room.bottom + 400 });
    const CScrollbarControl& horizontal = *scroller.getHorizontalBar();
    const CScrollbarControl& vertical = *scroller.getVerticalBar();
    EXPECT_EQ(horizontal.getValues(), (SliderValues { 0, 0, 200 }));
    EXPECT_EQ(vertical.getValues(), (SliderValues { 0, 0, 400 }));
    EXPECT_EQ(vertical.getPageSize(), room.bottom);
    // A page keeps one line of 16 pixels in view.
    EXPECT_EQ(vertical.getPageStep(), room.bottom - 16);

    const auto press = [&](WPARAM key) { scroller.handleKey(CKeyboardMessage(WM_KEYDOWN, key, 0)); };
    struct Case
    {
        const char* what;
        std::function<void()> act;
        CPoint position;
    };
    // Each case goes on from where the last one ended. A wheel notch of 120 is three lines, so 16
    // becomes 64. Page down starts from 16 again and adds room.bottom - 16, which makes exactly
    // room.bottom.
    for (const Case& each : std::initializer_list<Case> {
             { "lower arrow", [&] { click(92, 60); }, { 0, 16 } },
             { "right arrow", [&] { click(80, 72); }, { 16, 16 } },
             { "line down", [&] { scroller.lineDown(); }, { 16, 32 } },
             { "line up", [&] { scroller.lineUp(); }, { 16, 16 } },
             { "wheel", [&] { WindowsDriver::turnWheel(onScreen(20, 20), -120); }, { 16, 64 } },
             { "wheel over a bar", [&] { WindowsDriver::turnWheel(onScreen(92, 20), 120); }, { 16, 16 } },
             { "page down", [&] { press(VK_NEXT); }, { 16, room.bottom } },
             { "end", [&] { press(VK_END); }, { 200, 400 } },
             { "home", [&] { press(VK_HOME); }, { 0, 0 } },
             { "smaller content",
                 [&] {
                     content.setContentRect({ 0, 0, room.right, room.bottom + 100 }, true);
                 },
                 { 0, 0 } },
         }) {
        each.act();
        pump();
        EXPECT_EQ(content.getScrollPosition(), each.position) << each.what;
        EXPECT_EQ(horizontal.getValue(), each.position.x) << each.what;
        EXPECT_EQ(vertical.getValue(), each.position.y) << each.what;
    }
    EXPECT_EQ(horizontal.getMaximum(), 0);
    EXPECT_EQ(vertical.getMaximum(), 100);
}

TEST_F(Scrollers, HideTheBarsThatHaveNothingToScroll)
{
    CScroller& scroller = makeScroller(kScroller_AllControls | kScroller_AutoHideScrollBars);
    CScrollPane& content = fill(scroller, { 50, 50 });
    struct Case
    {
        CPoint size;
        CRect content;
        bool hasHorizontal;
        bool hasVertical;
    };
    // The order matters, since each case starts with the bars of the one before. In the third, the
    // vertical bar leaves 85 of 100, too little for 90, so the horizontal bar comes too. The last
    // follows a case with both bars: 90 x 70 fits 100 x 80, so both must go, though it would not
    // fit the 85 x 65 beside them.
    for (const Case& each : std::initializer_list<Case> {
             { { 50, 50 }, { 0, 0, 100, 80 }, false, false },
             { { 50, 300 }, { 0, 0, 85, 80 }, false, true },
             // Too wide only beside the vertical bar.
             { { 90, 300 }, { 0, 0, 85, 65 }, true, true },
             { { 50, 50 }, { 0, 0, 100, 80 }, false, false },
             { { 300, 50 }, { 0, 0, 100, 65 }, true, false },
             { { 300, 300 }, { 0, 0, 85, 65 }, true, true },
             // Too large only beside both bars.
             { { 90, 70 }, { 0, 0, 100, 80 }, false, false },
         }) {
        content.setContentRect({ 0, 0, each.size.x, each.size.y }, true);
        EXPECT_EQ(content.getFrame(), each.content) << each.size.x << " x " << each.size.y;
        EXPECT_EQ(scroller.getHorizontalBar()->getPane().isVisible(), each.hasHorizontal) << each.size.x;
        EXPECT_EQ(scroller.getVerticalBar()->getPane().isVisible(), each.hasVertical) << each.size.y;
        EXPECT_EQ(scroller.getSizeBox()->isVisible(), each.hasHorizontal || each.hasVertical);
    }
    // A bar beside a hidden one reaches into the corner.
    content.setContentRect({ 0, 0, 50, 300 }, true);
    EXPECT_EQ(frameOf(scroller.getVerticalBar()), CRect(85, 0, 100, 80));
}

TEST_F(Scrollers, KeepABarThatOnlyItsOwnPlaceCallsFor)
{
    // As a picture that is as wide as its place.
    struct Picture : CScrollPane
    {
        using CScrollPane::CScrollPane;
        // Changes the content from within the resize, so a bar that comes or goes changes in turn
        // what has to be scrolled.
        void frameChanged(const CRect& delta) override
        {
            CScrollPane::frameChanged(delta);
            setContentRect({ 0, 0, getSize().x, getSize().x * 9 / 10 }, true);
        }
    };
    CScroller& scroller = makeScroller(kScroller_YBar | kScroller_AutoHideScrollBars);
    auto& picture = *new Picture(scroller,
        { .frame = scroller.getInteriorRect(kInterior_ScrollerPane),
            .binding = kBind_Scrollable | kBind_Sizeable,
            .id = "test/content" });
    // At the full width of 100 the picture is 90 high, more than 85, so it needs the bar; beside
    // the bar it is 85 wide and 76 high and would fit. The bar must stay, or it would come and go
    // without end.
    scroller.setSize(100, 85);
    EXPECT_TRUE(scroller.getVerticalBar()->getPane().isVisible());
    EXPECT_EQ(picture.getSize(), CPoint(85, 85));
    // Now 90 fits into 95 even without the bar.
    scroller.setSize(100, 95);
    EXPECT_FALSE(scroller.getVerticalBar()->getPane().isVisible());
    EXPECT_EQ(picture.getSize(), CPoint(100, 95));
    scroller.setSize(100, 70);
    // 85 wide makes 76 high, 6 more than the 70 there are.
    EXPECT_EQ(scroller.getVerticalBar()->getMaximum(), 6);
}

TEST_F(Scrollers, HaveRoomForTheirBarsWhenTheyAreBuilt)
{
    struct Case
    {
        int32_t attributes;
        CPoint size;
        // Where what is laid out inside ends.
        int32_t marginRight;
    };
    // A bar is 16 thick and at least 64 long here. The gap of 30 widens only the scrollers with a
    // horizontal bar, and the frame adds 1 on each side, so the right margin of the third case is
    // 16 + 1 = 17.
    for (const Case& each : std::initializer_list<Case> {
             { kScroller_AllControls, { 64 + 30, 64 }, 16 },
             { kScroller_XBar, { 64 + 30, 16 }, 0 },
             { kScroller_YBar | kScroller_WellFrame, { 16 + 2, 64 + 2 }, 17 },
             { kScroller_SizeBox, { 16, 16 }, 0 },
         }) {
        CBuildContext context;
        context.define("scroller_attributes", each.attributes).define("scroller_gap_left", 30);
        CScroller::fillDefaults(context);
        EXPECT_EQ(CPoint(context.attributes.width, context.attributes.height), each.size) << each.attributes;
        // A negative margin counts as 0.
        EXPECT_EQ(std::max(context.attributes.marginRight, 0), each.marginRight) << each.attributes;
        context.attributes.left = context.attributes.top = 0;
        const CScroller scroller(*window, context);
        EXPECT_EQ(scroller.getHorizontalBar() != nullptr, (each.attributes & kScroller_XBar) != 0);
    }
}

TEST_F(Scrollers, KeepTheirOwnContent)
{
    CScroller& scroller = makeScroller(kScroller_AllControls);
    CScrollPane& content = fill(scroller, { 285, 465 });
    // A scroll pane deeper inside must not take over the bars: its range would be 20, while that
    // of the content is 465 - 65 = 400.
    new CScrollPane(
        content, { .frame = { 0, 0, 20, 20 }, .id = "test/nested", .contentSize = CPoint(40, 40) });
    EXPECT_EQ(scroller.getContentPane(), &content);
    EXPECT_EQ(scroller.getVerticalBar()->getMaximum(), 400);
}

}
}
