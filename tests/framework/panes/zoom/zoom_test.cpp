/*
 * Drives scrolling and zooming panes with simulated Windows input and checks scales, scroll
 * positions, sizes and redrawn areas. The first fixture gives panes a frame of 100 x 80, from
 * which the expected numbers are worked out; the second adds zoom panes and keys that are held
 * during an action. Drags and wheel turns are followed by a pump before their result is read. The
 * test with a plugin uses no fixture, so it has to clean up after itself.
 */
#include "framework/controls/buttons/icon_button.h"
#include "framework/controls/progress_bar.h"
#include "framework/core/host/lumivorex_plugin.h"
#include "framework/panes/zoom/panner.h"
#include "framework/panes/zoom/zoom_pane.h"
#include "framework/panes/zoom/zoom_panel.h"
#include "framework/views/builders/build_context.h"
#include "framework/views/menus/command_item.h"
#include "standins/windows/input.h"
#include "tests/framework/views/window_fixture.h"

namespace Zalmo {
namespace {

constexpr uint32_t kScrollable = kBind_Scrollable | kBind_LimitTopLeft;

class ScalePanes : public WindowFixture
{
protected:
    // 100 x 80, as the window.
    ViewParameters all(uint32_t binding = kScrollable) const
    {
        return { .frame = { 0, 0, 100, 80 }, .binding = binding };
    }
    static CPoint contentOf(const CView& pane)
    {
        return { widthOf(pane.getContentRect()), heightOf(pane.getContentRect()) };
    }
};

TEST_F(ScalePanes, AreAsLargeAsTheirDocumentAtItsScale)
{
    // A resolution of 144 is twice the usual 72 and doubles the size: 1000 x 0.5 x 2 is 1000. At a
    // scale of 1 the same document is 2000 wide.
    CScalePane pane(
        *window, all(), { .size = { 1000, 500 }, .scale = { 0.5, 0.5 }, .localResolution = { 144, 144 } });
    EXPECT_EQ(contentOf(pane), CPoint(1000, 500));
    pane.setScale({ 1, 1 });
    EXPECT_EQ(contentOf(pane), CPoint(2000, 1000));
    // The middle of what can be seen stays where it is.
    pane.scrollTo({ 950, 460 });
    // The middle is at 950 + 50 and 460 + 40, so 1000, 500. At half the scale it lies at 500, 250,
    // and taking off half the pane gives 450, 210.
    pane.setScale({ 0.5, 0.5 });
    EXPECT_EQ(pane.getScrollPosition(), CPoint(450, 210));
    // The scale of 0.5 and the doubling cancel out, which leaves just the margin of one pixel on
    // each side.
    EXPECT_EQ(pane.getDocumentArea({ 100, 50, 200, 100 }), CRect(99, 49, 201, 101));

    // Only the axis that scrolls is scaled.
    CScalePane narrow(*window, all(kBind_YScrollable), { .size = { 1000, 500 } });
    // The x scale of 3 has no effect here: the width stays at the pane's 100, while the height
    // becomes 500 x 2.
    narrow.setScale({ 3, 2 });
    EXPECT_EQ(contentOf(narrow), CPoint(100, 1000));
}

TEST_F(ScalePanes, FitTheirDocument)
{
    CBuildContext context;
    context.define("view_bounds_width", 2000).define("view_bounds_height", 1000);
    context.define("view_binding", static_cast<int32_t>(kScrollable));
    context.define("fit_in_view", 1).define("fit_in_view_cushion", 10);
    context.attributes.width = context.attributes.height = 500;
    CScalePane pane(*window, context);
    // The cushion is taken off both sides, so (500 - 2 x 10) / 2000 is 0.24. The height would
    // allow 0.48, but the smaller scale counts.
    EXPECT_DOUBLE_EQ(pane.getScaling().scale.x, 0.24);
    // A new size fits the document again: (100 - 20) / 2000 is 0.04.
    pane.setSize(100, 500);
    EXPECT_DOUBLE_EQ(pane.getScaling().scale.x, 0.04);
    // There is no room, and then there is.
    pane.setSize(15, 15);
    // 15 less two cushions is below zero, so the last scale is kept.
    EXPECT_DOUBLE_EQ(pane.getScaling().scale.x, 0.04);
    pane.setSize(500, 500);
    EXPECT_DOUBLE_EQ(pane.getScaling().scale.x, 0.24);

    // A document without a size has no scale that fits, so the 1 it started with stays.
    CScalePane empty(*window, all(), {});
    empty.fitInView();
    EXPECT_DOUBLE_EQ(empty.getScaling().scale.x, 1);

    CScalePane small(*window, all(), { .size = { 50, 20 }, .scale = { 0.5, 0.5 } });
    // There is room for the smaller of 100 / 50 and 80 / 20, which is 2. Without enlarging the
    // limit is 1, which still lifts the scale from 0.5.
    small.zoomToFit(CScalePane::Enlarge::No);
    EXPECT_DOUBLE_EQ(small.getScaling().scale.x, 1);
    small.zoomToFit(CScalePane::Enlarge::Yes);
    EXPECT_DOUBLE_EQ(small.getScaling().scale.x, 2);
}

TEST_F(ScalePanes, RedrawAPartOfTheirDocument)
{
    CScalePane pane(*window, all(), { .size = { 200, 160 }, .scale = { 0.5, 0.5 } });
    // Empties the update region first, so that only the area redrawn below is found in it.
    window->update();
    // At half scale 20 to 40 becomes 10 to 20, and one pixel is added all round.
    pane.redrawDocumentArea({ 20, 20, 40, 40 }, Paint::Later);
    EXPECT_EQ(window->getUpdateRegion().getBounds(), CRect(9, 9, 21, 21));
}

TEST_F(ScalePanes, ShowTheirZoomAsWideAsTheProgramWants)
{
    const auto widths = [] {
        return std::pair(CZoomPanel::getDefaultSize(InScrollGap::Yes).x,
            CZoomProgressCombo::getDefaultSize(InScrollGap::No).x);
    };
    // The combo holds the panel, a gap of 1 and the progress bar: 112 + 1 + 120, and later 90 + 1
    // + 50.
    EXPECT_EQ(widths(), std::pair(112, 233));
    CZoomPanel::setDefaultWidth(90);
    CZoomProgressCombo::setProgressWidth(50);
    EXPECT_EQ(widths(), std::pair(90, 141));
    // The widths are static settings that outlive this test, so the old values are put back for
    // the others.
    CZoomPanel::setDefaultWidth(112);
    CZoomProgressCombo::setProgressWidth(120);
}

class ZoomPanes : public ScalePanes
{
protected:
    CZoomPane& makePane(CPoint size, const CZoomPane::Limits& limits = {})
    {
        return *new CZoomPane(*window, all(), { .size = size }, 1, limits);
    }
    // The key is down just while the action runs, and the pump here comes after its release. An
    // action whose input must be handled with the key down has to pump by itself, as those with
    // drags and the wheel do.
    void withKey(INT key, const std::function<void()>& action)
    {
        WindowsDriver::pressKey(key);
        action();
        WindowsDriver::releaseKey(key);
        pump();
    }
};

TEST_F(ZoomPanes, GoStepByStep)
{
    CZoomPane& pane = makePane({ 400, 400 });
    std::vector<double> steps;
    // The zoom is noted before each step, so the list starts with 1 and the result of the ninth
    // call is not looked at.
    for (int step = 0; step < 9; ++step, pane.zoomIn())
        steps.push_back(pane.getZoom());
    EXPECT_EQ(steps, (std::vector<double> { 1, 2, 3, 4, 6, 8, 10, 12, 16 }));
    pane.setZoom(0.7);
    // 0.7 is not a step itself, so the nearest steps above and below it are taken.
    EXPECT_EQ(pane.nextZoomIn(0.7), 1);
    EXPECT_EQ(pane.nextZoomOut(0.7), 2.0 / 3);
    for (int step = 0; step < 9; ++step)
        pane.zoomOut();
    EXPECT_EQ(pane.getZoom(), 0.0625);

    // Never less than a pixel, nor back to the steps from beyond them.
    CZoomPane& small = makePane({ 100, 100 }, { 0.001, 40 });
    small.setZoom(0);
    // One pixel of 100 is 0.01, and this bound is reached before the lower limit of 0.001.
    EXPECT_EQ(small.getZoom(), 0.01);
    small.setZoom(20);
    // The upper limit of 40 would allow more, but no step is left above 20.
    small.zoomIn();
    EXPECT_EQ(small.getZoom(), 20);
}

TEST_F(ZoomPanes, FillThePaneOrStaySmall)
{
    CZoomPane& pane = makePane({ 50, 20 });
    // 100 / 50 is 2 and 80 / 20 is 4; the smaller one keeps the whole image in view. fitView stops
    // at 1, while fillView goes up to the 2.
    EXPECT_EQ(pane.getFitZoom(), 2);
    pane.fitView();
    EXPECT_EQ(pane.getZoom(), 1);
    pane.fillView();
    EXPECT_EQ(pane.getZoom(), 2);
    pane.actualSize();
    EXPECT_EQ(pane.getZoom(), 1);
}

TEST_F(ZoomPanes, FollowTheMouse)
{
    CZoomPane& pane = makePane({ 400, 400 });
    // At zoom 2 the clicked place lies at 60, 40. Less half the pane, 50 and 40, this scrolls to
    // 10, 0.
    withKey(VK_CONTROL, [&] { click(30, 20); });
    EXPECT_EQ(pane.getZoom(), 2);
    // The place that was clicked is in the middle.
    EXPECT_EQ(pane.getScrollPosition(), CPoint(10, 0));
    withKey(VK_MENU, [&] { click(50, 40); });
    EXPECT_EQ(pane.getZoom(), 1);

    withKey(VK_CONTROL, [&] {
        // The drag spans 24 x 19, which would fill the pane at about 4.17; the zoom becomes the
        // whole step 4.
        WindowsDriver::drag({ onScreen(10, 10), onScreen(30, 20), onScreen(34, 29) });
        pump();
    });
    EXPECT_EQ(pane.getZoom(), 4);

    pane.setZoom(1);
    pane.scrollTo({ 100, 100 });
    withKey(VK_SPACE, [&] {
        // The document moves with the mouse, so 20 to the left and 10 up are added to the scroll
        // position.
        WindowsDriver::drag({ onScreen(50, 50), onScreen(40, 45), onScreen(30, 40) });
        pump();
    });
    EXPECT_EQ(pane.getScrollPosition(), CPoint(120, 110));

    withKey(VK_MENU, [&] {
        // Ten notches together make one step, from 1 to 2 / 3.
        for (int notch = 0; notch < 10; ++notch)
            WindowsDriver::turnWheel(onScreen(50, 40), -120);
        pump();
    });
    EXPECT_DOUBLE_EQ(pane.getZoom(), 2.0 / 3);
}

TEST_F(ScalePanes, CanBeTakenAlongOneAxisOnly)
{
    struct Strip : CScalePane
    {
        using CScalePane::CScalePane;
        void primaryMouseDown(const CMouseEvent& event) override
        {
            CPanner panner(*this, CPanner::kHorizontal | CPanner::kVertical);
            // The panner is made for both directions and then held to the one that the field
            // selects.
            panner.setAxes(horizontal, !horizontal);
            panner.track(event);
        }
        bool horizontal = true;
    };
    Strip pane(*window, all(), { .size = { 400, 400 } });
    for (const CPoint& place : { CPoint(20, 0), CPoint(20, 10) }) {
        // The same drag scrolls by 20 across in the first round and by 10 down in the second,
        // which starts where the first ended.
        WindowsDriver::drag({ onScreen(50, 50), onScreen(30, 40) });
        pump();
        EXPECT_EQ(pane.getScrollPosition(), place);
        pane.horizontal = false;
    }
}

// In a host whose user zooms with the wheel.
class WheelPlugin : public CLumivorexPlugin
{
public:
    // Stops while the overrides of this class still work; in the base destructor virtual calls
    // would no longer reach them.
    ~WheelPlugin() override { stop(); }

    const HostPropertySuite* getPropertyProcs() override
    {
        // Static, so that the returned pointer stays valid after the call.
        static constexpr HostPropertySuite properties {
            .get = [](HostID, HostID key, int32_t, int64_t* value, HostMemoryHandle*) -> HostResult {
                *value = 1;
                // The value is set to 1 for any key, so it is the result code that tells the one
                // known property from the rest.
                return key == 'whlz' ? 0 : -1;
            },
        };
        return &properties;
    }
};

TEST(ZoomPanesOfAPlugin, FollowTheWheelWhereTheHostDoes)
{
    // The plugin outlives the inner block, at whose end the pane and then the window are
    // destroyed, before the services and the driver are reset.
    WheelPlugin plugin;
    {
        CWindow window(&plugin,
            { .kind = kWin_PlainPopup,
                .placement = CWindowPlacement::in(kWinState_Normal, { 0, 0, 100, 80 }) });
        window.start();
        CZoomPane pane(
            window, { .frame = { 0, 0, 100, 80 }, .binding = kScrollable }, { .size = { 400, 400 } }, 1, {});
        EXPECT_TRUE(pane.mouseWheel({ { 50, 40 }, {}, CTime::now() }, kWheel_Vertical, 1));
        // One notch, with no key pressed, goes a tenth of the way from 1 to 2 / 3: 1 - 1 / 30.
        EXPECT_NEAR(pane.getZoom(), 0.9667, 0.0001);
    }
    CService::destroyAll();
    WindowsDriver::reset();
}

TEST_F(ZoomPanes, PanelShowsTheZoomAndOpensItsMenu)
{
    // The parts are placed relative to the combo, which starts at y 30 and is 16 high. The y of 38
    // used below is thus halfway down.
    CZoomProgressCombo combo(*window, { .frame = { 0, 30, 232, 46 } }, InScrollGap::Yes);
    CZoomPanel& panel = *combo.getZoomPanel();
    EXPECT_EQ(panel.getFrame(), CRect(0, 0, 112, 16));
    EXPECT_EQ(panel.getButtonsRect(), CRect(0, 0, 38, 18));
    EXPECT_EQ(combo.getProgress()->getFrame(), CRect(113, 2, 231, 16));
    const auto shownText = [&](double zoom) {
        panel.setZoom(zoom);
        window->update();
        std::vector<std::u16string> texts;
        for (const auto& label : WindowsDriver::labelsOf(window->getHandle()))
            texts.push_back(label.text);
        return texts;
    };
    EXPECT_THAT(shownText(1), testing::Contains(u"100%"));
    EXPECT_THAT(shownText(2.0 / 3), testing::Contains(u"66.7%"));

    click(60, 38);
    EXPECT_TRUE(WindowsDriver::takeShownMenus().empty());
    CMenu menu { { .id = "test/zooms" } };
    new CCommandItem(menu, { .id = "test/half", .title = "50%" });
    panel.setMenu(&menu);
    // The choice is set up before the click, since the click is what opens the menu.
    WindowsDriver::chooseFromNextMenu(u"50%");
    click(60, 38);
    EXPECT_EQ(WindowsDriver::takeShownMenus().size(), 1u);

    EXPECT_EQ(panel.getIncButton()->getFrame(), CRect(19, 0, 38, 16));
    EXPECT_EQ(panel.getDecButton()->getFrame(), CRect(0, 0, 19, 16));
    // The arrow begins at 93, and 150 is already over the progress bar, which starts at 113.
    for (const auto& [x, isOverArrow] :
        { std::pair { 60, false }, { 92, false }, { 93, true }, { 150, false } }) {
        WindowsDriver::moveMouse(onScreen(x, 38));
        pump();
        EXPECT_EQ(panel.isRollover(), isOverArrow) << x;
    }
}

}
}
