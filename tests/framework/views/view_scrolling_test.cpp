/*
 * Checks how a scrollable 50 x 50 pane over content of 200 x 100 moves, through a subclass that
 * records its scroll callbacks. The window from the fixture holds the panes, and one position is
 * pinned to the range. The tests go from plain positions to rectangles and then to a view nested
 * deeper in the content.
 */
#include "tests/framework/views/window_fixture.h"

using testing::ElementsAre;

namespace Zalmo {
namespace {

class Scrolled : public CPane
{
public:
    Scrolled(CView& parent, uint32_t options)
        : CPane(parent,
            { .frame = { 0, 0, 50, 50 },
                .options = options,
                .binding = kBind_Scrollable | kBind_LimitTopLeft })
    {
        setContentRect({ 0, 0, 200, 100 }, false);
    }
    void scrolledBy(int32_t dx, int32_t dy) override { heard.push_back("scrolled"); }
    void scrollPositionChanged(const ScrollState& state) override
    {
        heard.push_back("position");
        last = state;
    }
    void afterScroll(int32_t, int32_t) override { heard.push_back("after"); }

    std::vector<std::string> heard;
    ScrollState last;
};

class ViewScrolling : public WindowFixture
{
};

TEST_F(ViewScrolling, GoesToPlacesWithinTheRange)
{
    for (const uint32_t options :
        { uint32_t { kView_NoOptions }, uint32_t { kView_BigCoordinates }, uint32_t { kView_Invisible } }) {
        Scrolled view(*window, options);
        // Steps smaller than one unit must neither move the view nor call a handler.
        view.scrollContents(0.6, -0.9);
        EXPECT_THAT(view.heard, ElementsAre());
        // The range is content less page, 200 - 50 = 150 by 100 - 50 = 50, so 500 is pinned to 150
        // while 20 stays.
        view.scrollTo({ 500, 20 });
        EXPECT_THAT(view.heard, ElementsAre("scrolled", "position", "after")) << options;
        EXPECT_EQ(view.getScrollPosition(), CPoint(150, 20));
        EXPECT_EQ(view.last.delta, CPoint(150, 20));
        EXPECT_EQ(view.last.range, CPoint(150, 50));
        EXPECT_EQ(view.last.page, CPoint(50, 50));
        // Scrolling normally moves the view's own coordinates along, but with big coordinates its
        // bounds keep starting at 0.
        EXPECT_EQ(view.getBounds().left, options == kView_BigCoordinates ? 0 : 150);
    }
}

TEST_F(ViewScrolling, BringsRectanglesIntoView)
{
    struct Case
    {
        CRect rect;
        CPoint whenHidden;
        CPoint wholly;
        CPoint centered;
    };
    // The view shows 50 x 50 from (50, 20).
    for (const Case& each : std::initializer_list<Case> {
             { { 60, 30, 70, 40 }, { 50, 20 }, { 50, 20 }, { 50, 20 } },
             { { 110, 30, 120, 40 }, { 70, 20 }, { 70, 20 }, { 90, 20 } },
             { { 95, 30, 115, 40 }, { 50, 20 }, { 65, 20 }, { 80, 20 } },
             { { 10, 0, 20, 10 }, { 10, 0 }, { 10, 0 }, { 0, 0 } },
             { { 120, 30, 190, 40 }, { 120, 20 }, { 120, 20 }, { 120, 20 } },
             { { 0, 30, 190, 40 }, { 50, 20 }, { 140, 20 }, { 50, 20 } },
         }) {
        Scrolled view(*window, kView_NoOptions);
        const auto after = [&](const Hook& scroll) {
            view.setScrollPosition({ 50, 20 });
            scroll();
            return view.getScrollPosition();
        };
        // A rectangle that is partly in sight counts as seen here: 95 to 115 leaves the view at
        // 50, whereas Wholly goes to 115 - 50 = 65.
        EXPECT_EQ(after([&] { view.scrollRectIntoView(each.rect); }), each.whenHidden) << each.rect.left;
        EXPECT_EQ(after([&] { view.scrollRectIntoView(each.rect, Reveal::Wholly); }), each.wholly)
            << each.rect.left;
        // An axis that already shows the rectangle wholly stays, so y remains 20 for 30 to 40.
        // Otherwise the middle counts: 105 - 25 = 80 for 95 to 115, and 15 - 25 = -10 is pinned to
        // 0.
        EXPECT_EQ(after([&] { view.scrollRectToCenter(each.rect); }), each.centered) << each.rect.left;
    }
}

TEST_F(ViewScrolling, RevealsAViewInWhatScrollsAroundIt)
{
    Scrolled outer(*window, kView_NoOptions);
    auto& group = *new CPane(outer, { .frame = { 0, 0, 200, 100 } });
    auto& field = *new CPane(group, { .frame = { 5, 70, 25, 80 } });
    // The field is a grandchild of the scrolling pane, and its bottom at 80 needs a scroll of 80 -
    // 50 = 30.
    field.revealInAncestors();
    EXPECT_EQ(outer.getScrollPosition(), CPoint(0, 30));
}

}
}
