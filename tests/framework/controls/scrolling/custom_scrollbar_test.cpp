/*
 * Presses, drags and holds a custom scrollbar and compares the messages its listener hears, each
 * written as a code and three numbers: the value now, the value before, and the value when the
 * press began. On a bar with a range a press opens with 6 and closes with 8. Each change in
 * between sends 7, and a 2 comes just before the 8 if the final value differs from the first.
 */
#include "framework/controls/scrolling/custom_scrollbar.h"

#include "framework/views/tracking/tracker.h"
#include "tests/framework/controls/value_fixture.h"

namespace Zalmo {
namespace {

using Part = CCustomScrollbar::Part;
using Messages = std::vector<std::string>;

class CustomScrollbars : public ValueControls
{
protected:
    // 100 x 15 along the top of the window: the track goes from 14 to 86.
    CCustomScrollbar& makeBar(const SliderValues& values = { 50, 0, 100 }, CNumber pageSize = 0)
    {
        return *new CCustomScrollbar(listener, { .frame = { 0, 0, 100, 15 }, .id = "test/bar" },
            { .style = kScrollbarStyle_Ferrymark }, values, pageSize);
    }
};

TEST_F(CustomScrollbars, PutTheThumbWhereTheValueIs)
{
    struct Case
    {
        CRect frame;
        int32_t style;
        SliderValues values;
        CNumber pageSize;
        CRect thumb;
    };
    // In the third case the page of 100 is half of range plus page, so the thumb takes 36 of the
    // 72 track pixels. The value 50 puts half of the other 36 before it: 14 + 18 = 32.
    for (const Case& each : std::initializer_list<Case> {
             // As long as the part that is seen, but never too short to take hold of.
             { { 0, 0, 100, 15 }, kScrollbarStyle_Ferrymark, { 0, 0, 100 }, 0, { 14, 0, 29, 15 } },
             { { 0, 0, 100, 15 }, kScrollbarStyle_Ferrymark, { 100, 0, 100 }, 0, { 71, 0, 86, 15 } },
             { { 0, 0, 100, 15 }, kScrollbarStyle_Ferrymark, { 50, 0, 100 }, 100, { 32, 0, 68, 15 } },
             { { 0, 0, 11, 80 }, kScrollbarStyle_FerrymarkMini, { 5, 0, 10 }, 10, { 0, 25, 11, 55 } },
             { { 0, 0, 40, 16 }, kScrollbarStyle_Outline, { 0, 0, 100 }, 0, { 18, 0, 36, 16 } },
             { { 0, 0, 100, 15 }, kScrollbarStyle_Ferrymark, { 7, 7, 7 }, 3, {} },
         }) {
        const CCustomScrollbar bar(
            listener, { .frame = each.frame }, { .style = each.style }, each.values, each.pageSize);
        EXPECT_EQ(bar.getPartRect(Part::Thumb), each.thumb) << each.values.value << " in " << each.style;
        // Without a range the track fills the whole frame.
        EXPECT_EQ(bar.hasRange(), bar.getPartRect(Part::Track) != each.frame);
    }

    CCustomScrollbar& turned = makeBar();
    // The rectangle only chooses the direction; the bar keeps its own 100 x 15 frame, so the arrow
    // at the top is 100 wide.
    turned.setOrientation({ 0, 0, 15, 100 }, kSlider_AutoOrient);
    EXPECT_EQ(turned.getPartRect(Part::LessArrow), CRect(0, 0, 100, 14));
    turned.setOrientation({ 0, 0, 15, 100 }, kSlider_Horizontal);
    EXPECT_EQ(turned.getPartRect(Part::LessArrow), CRect(0, 0, 14, 15));
}

TEST_F(CustomScrollbars, ScrollWhereTheyArePressed)
{
    struct Case
    {
        const char* what;
        std::vector<CPoint> way;
        CNumber value;
        // The thumb has 57 pixels to move in, so 10 pixels to the left are about 17.5 steps, and
        // 50 becomes 33.
        Messages heard;
    };
    // At 50 the thumb goes from 43 to 58.
    for (const Case& each : std::initializer_list<Case> {
             { "an arrow", { { 5, 5 } }, 49, { "6: 50 50 50", "7: 49 50 50", "2: 49 50 50", "8: 49 50 50" } },
             { "the track", { { 80, 5 } }, 60,
                 { "6: 50 50 50", "7: 60 50 50", "2: 60 50 50", "8: 60 50 50" } },
             { "the thumb", { { 50, 5 } }, 50, { "6: 50 50 50", "8: 50 50 50" } },
             { "the thumb to the end", { { 50, 5 }, { 99, 70 } }, 100,
                 { "6: 50 50 50", "7: 100 50 50", "2: 100 50 50", "8: 100 50 50" } },
             { "the thumb and back", { { 50, 5 }, { 40, 5 }, { 50, 5 } }, 50,
                 { "6: 50 50 50", "7: 33 50 50", "7: 50 33 50", "8: 50 50 50" } },
         }) {
        CCustomScrollbar& bar = makeBar();
        EXPECT_EQ(drag(each.way), each.heard) << each.what;
        EXPECT_EQ(bar.getValue(), each.value) << each.what;
        EXPECT_EQ(bar.getHighlight().pressed, Part::None) << each.what;
        delete &bar;
    }
}

TEST_F(CustomScrollbars, GoOnWhileAnArrowIsHeld)
{
    const CCustomScrollbar& bar = makeBar({ 0, 0, 100 });
    // The next step comes after a third of a second, and each later one after half the time of the one
    // before.
    EXPECT_EQ(hold({ 95, 5 }, 300), (Messages { "6: 0 0 0", "7: 1 0 0", "2: 1 0 0", "8: 1 0 0" }));
    // Steps come at 0, 333 and 500 milliseconds and the next is due at 583, so 560 bring three.
    EXPECT_EQ(hold({ 95, 5 }, 560),
        (Messages { "6: 1 1 1", "7: 2 1 1", "7: 3 2 1", "7: 4 3 1", "2: 4 1 1", "8: 4 1 1" }));
    // But never more than twenty in a second.
    hold({ 95, 5 }, 1600);
    // Four steps by 583 milliseconds and twenty more at 50 milliseconds each lead from 4 to about
    // 28.
    EXPECT_NEAR(bar.getValue(), 26, 3);
}

TEST_F(CustomScrollbars, PageUntilTheThumbIsUnderTheMouse)
{
    makeBar({ 0, 0, 100 });
    // At 10 the thumb ends at 35, just short of the mouse; at 20 it covers about 25 to 40, and
    // paging stops.
    EXPECT_EQ(hold({ 35, 5 }, 2000),
        (Messages { "6: 0 0 0", "7: 10 0 0", "7: 20 10 0", "2: 20 0 0", "8: 20 0 0" }));
}

TEST_F(CustomScrollbars, GoBackWhenTheyAreCancelled)
{
    CCustomScrollbar& bar = makeBar();
    // The second message is the first move, to 68. Aborting there sends the value back to 50 with
    // a 7, and no 2 follows.
    listener.onMessage = [&] {
        if (listener.heard.size() == 2)
            CTracker::getCurrent()->abort();
    };
    EXPECT_EQ(drag({ { 50, 5 }, { 60, 5 } }),
        (Messages { "6: 50 50 50", "7: 68 50 50", "7: 50 68 50", "8: 50 50 50" }));
    EXPECT_EQ(bar.getValue(), 50);
}

TEST_F(CustomScrollbars, DoNothingWithoutARange)
{
    for (const SliderValues& values : { SliderValues { 0, 0, 0 }, SliderValues { 0, 5, 1 } }) {
        makeBar(values);
        EXPECT_EQ(clickAt({ 5, 5 }), Messages());
    }
}

TEST_F(CustomScrollbars, MayBeRemovedByEachOfTheirMessages)
{
    // A click on an arrow sends four messages, 6, 7, 2 and 8, so each round deletes the bar from
    // within a different one, and the bar must not touch itself afterwards.
    for (std::size_t count = 1; count <= 4; ++count) {
        CCustomScrollbar& bar = makeBar();
        listener.onMessage = [&, count] {
            if (listener.heard.size() == count)
                delete &bar;
        };
        clickAt({ 5, 5 });
        EXPECT_EQ(listener.getChildCount(), 0u) << count;
    }
}

}
}
