/*
 * Checks how frames, scroll ranges and coordinates are worked out when panes are nested, resized
 * or scrolled. Two tests run tables of bindings or limits, making fresh panes for each row so that
 * no row depends on another. The others follow a change of frame down the tree, delete a pane from
 * inside its own notification, and convert points step by step from a view to the screen.
 */
#include "tests/framework/views/window_fixture.h"

using testing::ElementsAre;

namespace Zalmo {
namespace {

class ViewGeometry : public WindowFixture
{
protected:
    CPane& makePane(CView& parent, const CRect& frame, uint32_t binding, uint32_t options = 0)
    {
        return *new CPane(parent, { .frame = frame, .options = options, .binding = binding });
    }
};

TEST_F(ViewGeometry, FollowsTheParentAsItIsBound)
{
    struct Case
    {
        // The child is 11 wide and the parent grows by 31, an odd amount that makes the rounding
        // visible. Centred in 131, the child begins at (131 - 11) / 2 = 60. `kBind_SizeMidX` adds
        // the 31 to its width, and (131 - 42) / 2 is rounded down to 44. `kBind_SizeCenterLeft`
        // adds half, 15, and ends at the middle, 65.
        uint32_t binding;
        CRect frame;
    };
    // The parent, 100 x 60 at first, becomes 131 x 60.
    for (const Case& each : std::initializer_list<Case> {
             { kBind_Fixed, { 20, 10, 31, 20 } },
             { kBind_Right, { 51, 10, 62, 20 } },
             { kBind_XSizeable, { 20, 10, 62, 20 } },
             { kBind_SizeLeft, { 20, 10, 31, 20 } },
             { kBind_SizeRight, { 20, 10, 62, 20 } },
             { kBind_XSizeable | kBind_Left | kBind_Right, { 20, 10, 31, 20 } },
             { kBind_FixedMiddle, { 60, 25, 71, 35 } },
             { kBind_FixedCenterLeft, { 54, 10, 65, 20 } },
             { kBind_FixedCenterRight, { 65, 10, 76, 20 } },
             { kBind_SizeMidX, { 44, 10, 86, 20 } },
             { kBind_SizeCenterLeft, { 39, 10, 65, 20 } },
         }) {
        CPane& parent = makePane(*window, { 0, 0, 100, 60 }, kBind_Fixed);
        const CPane& child = makePane(parent, { 20, 10, 31, 20 }, each.binding);
        // The child has to exist by now, as its binding answers to the change of the parent's
        // size.
        parent.setSize(131, 60);
        EXPECT_EQ(child.getFrame(), each.frame) << each.binding;
        delete &parent;
    }
}

// Windows of the system inside the views move by this.
TEST_F(ViewGeometry, TellsTheTreeAlsoWhenNothingHasChanged)
{
    struct Follower : CPane
    {
        using CPane::CPane;
        void frameChanged(const CRect& delta) override
        {
            // The base comes first and does its own share; the override merely adds the record.
            CPane::frameChanged(delta);
            deltas.push_back(delta);
        }
        std::vector<CRect> deltas;
    };
    CPane& parent = makePane(*window, { 0, 0, 100, 60 }, kBind_Fixed);
    CPane& child = makePane(parent, { 0, 0, 50, 50 }, kBind_Fixed);
    const auto& follower = *new Follower(child, ViewParameters { .frame = { 0, 0, 10, 10 } });
    // Moves both sides by 5, so the size stays and no frame below changes. The grandchild is told
    // once all the same, with an empty delta.
    parent.changeFrameBy({ 5, 0, 5, 0 });
    EXPECT_THAT(follower.deltas, ElementsAre(CRect()));
}

TEST_F(ViewGeometry, BearsViewsThatGoWhenTheyAreResized)
{
    struct Shy : CPane
    {
        using CPane::CPane;
        // The pane is gone when this returns, so `setSize` must not touch it afterwards.
        void frameChanged(const CRect&) override { delete this; }
    };
    (new Shy(*window, ViewParameters { .frame = { 0, 0, 10, 10 } }))->setSize(20, 20);
    EXPECT_EQ(window->getChildCount(), 0u);
}

TEST_F(ViewGeometry, LimitsHowFarOneCanScroll)
{
    struct Case
    {
        uint32_t limits;
        CRect content;
        CRect range;
        // Left edge of the bounds after the contents are set. A position of 0 stays if the range
        // allows it; contents that begin at 30 move it to 30.
        int32_t left;
    };
    for (const Case& each : std::initializer_list<Case> {
             { 0, { 0, 0, 40, 10 }, { -30, 0, 70, 10 }, -30 },
             { kBind_LimitLeft, { 0, 0, 40, 10 }, { 0, 0, 100, 10 }, 0 },
             { kBind_LimitRight, { 0, 0, 40, 10 }, { -60, 0, 40, 10 }, -60 },
             { 0, { -20, 0, 300, 10 }, { -20, 0, 300, 10 }, 0 },
             { 0, { 30, 0, 300, 10 }, { 30, 0, 300, 10 }, 30 },
         }) {
        CPane& pane = makePane(*window, { 5, 5, 105, 15 }, kBind_XScrollable | each.limits);
        pane.setContentRect(each.content, false);
        // Contents of 40 in a pane of 100 leave 60 free. Without a limit half goes to each side,
        // giving -30 to 70; a limit on one side puts all of it on the other. Contents wider than
        // the pane are the range themselves.
        EXPECT_EQ(pane.getScrollRect(), each.range) << each.limits;
        EXPECT_EQ(pane.getBounds().left, each.left) << each.limits;
        EXPECT_EQ(pane.getFrame(), CRect(5, 5, 105, 15));

        CPane& big =
            makePane(*window, { 5, 5, 105, 15 }, kBind_XScrollable | each.limits, kView_BigCoordinates);
        big.setContentRect(each.content, false);
        // With big coordinates the bounds stay at 0 whatever the contents are, while the range is
        // the same as for the ordinary pane.
        EXPECT_EQ(big.getBounds(), CRect(0, 0, 100, 10));
        EXPECT_EQ(big.getScrollRange(), pane.getScrollRange()) << each.limits;
    }
}

TEST_F(ViewGeometry, ConvertsBetweenAViewAndItsSurroundings)
{
    CPane& outer = makePane(*window, { 10, 20, 60, 70 }, kBind_Scrollable);
    outer.setContentRect({ 0, 0, 200, 200 }, false);
    outer.setScrollPosition({ 30, 40 });
    CPane& inner = makePane(outer, { 35, 45, 55, 65 }, kBind_Fixed);
    EXPECT_EQ(inner.localToParent(CPoint(1, 2)), CPoint(36, 47));
    // 35 + 1 is 36 in the outer pane; less its scroll of 30 and plus its place at 10 this makes
    // 16. The screen adds 200 across and 100 down.
    EXPECT_EQ(inner.localToWindow(CPoint(1, 2)), CPoint(16, 27));
    EXPECT_EQ(inner.localToScreen(CRect(1, 2, 3, 4)), CRect(216, 127, 218, 129));
    EXPECT_EQ(inner.screenToLocal(CDoublePoint(216.5, 127)), CDoublePoint(1.5, 2));
    const CPane& hosted = makePane(outer, { 35, 45, 55, 65 }, kBind_PortCoordinates);
    // The frame at 35 becomes 15 by the same sum, and the bounds keep the size of 20.
    EXPECT_EQ(hosted.getBounds(), CRect(15, 25, 35, 45)) << "counts as its window does";
}

}
}
