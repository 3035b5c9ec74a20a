/*
 * Drags, double-clicks and toggles a size bar between two panes and checks the widths that result.
 * The fixture lays out a window of 407 pixels, 200 for each pane and 7 for the bar, so the widths
 * of the panes add up to 400. A test calls makeBar first, acts on the bar by mouse or by
 * toggleSnap, and reads the outcome from widths, which also checks that bar and panes still fit
 * together.
 */
#include "framework/panes/docks/size_bar.h"

#include "framework/core/process/environment.h"
#include "framework/views/builders/view_builder.h"
#include "tests/framework/views/window_fixture.h"

namespace Zalmo {
namespace {

using testing::ElementsAre;

// Two panes of 200 x 100 with a bar between them, from left to right.
class SizeBars : public WindowFixture
{
protected:
    SizeBars() { window->setInnerSize(407, 100); }

    // Can be called repeatedly in a test: the old children go first, so that the IDs "left" and
    // "right" stay unique. The settings are copied to add these IDs, by which the bar knows its
    // panes.
    CSizeBar& makeBar(const CSizeBar::Settings& settings)
    {
        window->destroyChildren();
        left = new CPane(*window, { .frame = { 0, 0, 200, 100 }, .id = "left" });
        right = new CPane(*window, { .frame = { 207, 0, 407, 100 }, .id = "right" });
        CSizeBar::Settings all = settings;
        all.left.id = "left";
        all.right.id = "right";
        bar = new CSizeBar(*window, { .frame = { 200, 0, 207, 100 } }, all);
        return *bar;
    }
    // The widths of the panes.
    std::vector<int32_t> widths() const
    {
        // The bar must touch the left pane wherever it went, and a pane must be hidden exactly
        // when it has no width.
        EXPECT_EQ(bar->getFrame(), CRect(left->getWidth(), 0, left->getWidth() + 7, 100));
        for (const CPane* pane : { left, right })
            EXPECT_EQ(pane->isVisible(), pane->getWidth() > 0);
        return { left->getWidth(), right->getWidth() };
    }
    void dragBy(int32_t dx)
    {
        // Grabs the bar at the middle one of its 7 pixels, wherever an earlier drag has left it.
        const int32_t x = bar->getFrame().left + 3;
        WindowsDriver::drag({ onScreen(x, 50), onScreen(x + dx, 50) });
        pump();
    }

    CPane* left = nullptr;
    CPane* right = nullptr;
    CSizeBar* bar = nullptr;
};

TEST_F(SizeBars, KeepTheMinimumsOfTheirPanes)
{
    struct Case
    {
        int32_t limit;
        int32_t leftMinimum;
        int32_t rightMinimum;
        int32_t dx;
        int32_t left;
    };
    // A hard limit stops at the minimum: 200 - 140 would be 60, but 100 remains. A soft one does
    // so at 60, yet closes the pane at 40, which is less than half of its minimum. The same holds
    // for the right pane, whose width is 400 less the left one.
    for (const Case& each : std::initializer_list<Case> {
             { kSizeBar_LimitNone, 0, 0, 30, 230 },
             { kSizeBar_LimitNone, 0, 0, 1000, 400 },
             { kSizeBar_LimitNone, 0, 0, -1000, 0 },
             { kSizeBar_LimitHard, 100, 0, -140, 100 },
             { kSizeBar_LimitHard, 0, 150, 140, 250 },
             { kSizeBar_LimitSoft, 100, 0, -105, 100 },
             { kSizeBar_LimitSoft, 100, 0, -140, 100 },
             { kSizeBar_LimitSoft, 100, 0, -160, 0 },
             { kSizeBar_LimitSoft, 100, 0, -192, 0 },
             { kSizeBar_LimitSoft, 0, 100, 140, 300 },
             { kSizeBar_LimitSoft, 0, 100, 160, 400 },
             { kSizeBar_LimitNone, 50, 0, -180, 0 },
             // More than there is.
             { kSizeBar_LimitHard, 900, 0, 1, 400 },
         }) {
        makeBar(
            { .left = { {}, each.leftMinimum }, .right = { {}, each.rightMinimum }, .limit = each.limit });
        dragBy(each.dx);
        EXPECT_THAT(widths(), ElementsAre(each.left, 400 - each.left)) << each.dx << ' ' << each.leftMinimum;
    }
}

TEST_F(SizeBars, CloseAndOpenAPaneByADoubleClick)
{
    for (const bool isAnimated : { false, true }) {
        makeBar({ .snap = kSizeBar_SnapRight });
        bar->setAnimated(isAnimated);
        click(203, 50, 2);
        EXPECT_THAT(widths(), ElementsAre(400, 0));
        EXPECT_TRUE(bar->isSnapped());
        // Enough time has to pass, or the next click could count as a continuation of the double
        // click.
        clock.advance(2000);
        click(403, 50, 2);
        EXPECT_THAT(widths(), ElementsAre(200, 200));
        EXPECT_FALSE(bar->isSnapped());
        // Dragging closes it, too.
        clock.advance(2000);
        // The right pane has only 200 to give, so a drag by 300 leaves it with nothing, and that
        // counts as snapped.
        dragBy(300);
        EXPECT_TRUE(bar->isSnapped());
        const DWORD start = GetTickCount();
        bar->toggleSnap();
        // The call returns when the animation is over, hence about 100 ms with it and none
        // without. The width from before the drag comes back.
        EXPECT_NEAR(GetTickCount() - start, isAnimated ? 100 : 0, 10);
        EXPECT_THAT(widths(), ElementsAre(200, 200));
    }
    // Without a snap direction there is no side to close, so the toggle changes nothing.
    makeBar({});
    bar->toggleSnap();
    EXPECT_THAT(widths(), ElementsAre(200, 200));

    // In a window that has become narrower meanwhile.
    makeBar({ .snap = kSizeBar_SnapLeft });
    bar->toggleSnap();
    // The left pane is closed now and had 200 before. Only 100 are there to be shared, so on
    // opening it gets these and the right pane gets none.
    right->setFrame({ 7, 0, 107, 100 });
    bar->toggleSnap();
    EXPECT_THAT(widths(), ElementsAre(100, 0));
}

TEST_F(SizeBars, AreBuiltFromDescriptions)
{
    makeBar({});
    left->setFrame({ 0, 0, 100, 40 });
    right->setFrame({ 0, 47, 100, 100 });
    CBuildContext context;
    context.define("top_id", "left").define("bottom_id", "right").define("snap_direction", kSizeBar_SnapLeft);
    const auto* builder = dynamic_cast<const CPaneBuilderBase*>(findBuilder("CHorizontalSizeBar"));
    // Fills in the size that the description lacks, 11 by 7, and has to run before create.
    builder->preLayout(window.get(), context);
    EXPECT_EQ(context.attributes.width, 11);
    EXPECT_EQ(context.attributes.height, 7);
    auto* horizontal = dynamic_cast<CSizeBar*>(builder->create(*window, context));
    horizontal->setFrame({ 0, 40, 100, 47 });
    // For a lying bar, left means the top: the upper pane closes, the bar moves to 0 and the lower
    // pane begins at 7.
    horizontal->toggleSnap();
    EXPECT_EQ(horizontal->getPosition(), CPoint(0, 0));
    EXPECT_FALSE(left->isVisible());
    EXPECT_EQ(right->getFrame(), CRect(0, 7, 100, 100));
}

}
}
