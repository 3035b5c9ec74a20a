/*
 * Checks how colors are lightened and how a widget's graphic state finds its colors. The fixture
 * gives a container and its child widgets whose theme colors can be recognized by their id. Colors
 * are then set on the container, looked up through the child, overridden in the child and finally
 * cut off from inheritance.
 */
#include "tests/toolkit/toolkit_test.h"
#include "toolkit/peers/ui_widget_gstate.h"

using namespace Vantix;

namespace {

constexpr Color kRed { 1, 0, 0, 1 };

TEST(Colors, BecomeLighter)
{
    // Where there is room, parts grow by the amount: .2 * 1.5 = .3, and .8 * 1.5 stops at 1.
    // Lightening can also make a color opaque, as .5 turning to 1 shows, but an amount of 0 keeps
    // the alpha, and so does the last row, whose color comes back unchanged.
    for (auto [color, amount, expected] : std::initializer_list<std::tuple<Color, float, Color>> {
             { { .2F, .2F, .2F, .5F }, 0, { .2F, .2F, .2F, .5F } },
             { { .2F, .2F, .2F, .5F }, .5F, { .3F, .3F, .3F, 1 } },
             { { .8F, .8F, .8F, 1 }, .5F, { 1, 1, 1, 1 } },
             { { 1, 1, .2F, 1 }, .5F, { 1, 1, .3F, 1 } },
             { { 0, 0, .4F, 1 }, .5F, { .5F, .5F, .4F, 1 } },
             { { .4F, .1F, .2F, .5F }, .5F, { .6F, .15F, .3F, 1 } },
             { { .9F, .1F, .5F, .7F }, .5F, { .9F, .1F, .5F, .7F } },
         }) {
        const Color result = color.lighten(amount);
        // The parts are products of floats, so they are compared with a tolerance and not bit by
        // bit.
        EXPECT_FLOAT_EQ(result.red, expected.red);
        EXPECT_FLOAT_EQ(result.green, expected.green);
        EXPECT_FLOAT_EQ(result.blue, expected.blue);
        EXPECT_FLOAT_EQ(result.alpha, expected.alpha);
    }
}

// The theme's colors have their id as their red part.
struct ThemedState : UIWidgetGState
{
    explicit ThemedState(UIWidget* widget)
        : UIWidgetGState(widget, Inherit::Colors)
    {
        // With -1 as the undefined id and as both background ids, a new state has no background of
        // its own and must look to its container.
        m_undefinedThemeID = -1;
        setDefaultThemeBGColor(-1, -1);
    }
    void getThemeBGColor(int themeID, Color& color) const override
    {
        color = { static_cast<float>(themeID), 0, 0, 1 };
    }
    void getThemeTextColor(int themeID, Color& color) const override { getThemeBGColor(themeID, color); }
};
struct PaintedWidget : RecordingWidget
{
    using RecordingWidget::RecordingWidget;
    UIWidgetGState& getGState() const override { return state; }
    // Mutable because getGState is const but hands out a state that callers change.
    mutable ThemedState state { this };
};

class GraphicStates : public ToolkitTest
{
protected:
    GraphicStates()
    {
        run("root.add('sample')");
        // Both elements need a painted widget: the child's state finds inherited colors through
        // the container's.
        for (ElementBase* element : { root.get(), &childAt(0) })
            element->setWidget(std::make_unique<PaintedWidget>(*element, backEnd.log()));
    }
    UIWidgetGState& container() { return root->getValidWidget()->getGState(); }
    UIWidgetGState& child() { return childAt(0).getValidWidget()->getGState(); }
};

TEST_F(GraphicStates, TakeColorsFromTheContainer)
{
    using enum UIWidgetGState::State;
    const auto red = newObject<UIBrush>(kRed);
    container().setBackgroundColor(red.get(), Enabled);
    container().setDefaultThemeBGColor(7, 8);

    Brush brush;
    // False means that the color is not the child's own, yet the brush is filled. Enabled finds
    // the container's red brush; Disabled has no brush there and falls back to the container's
    // theme id, 8.
    EXPECT_FALSE(child().getBGColor(Enabled, brush));
    EXPECT_EQ(brush.color, kRed);
    EXPECT_FALSE(child().getBGColor(Disabled, brush));
    EXPECT_EQ(brush.themeID, 8);
    EXPECT_TRUE(child().getParentBGColor(Enabled, brush));

    const auto theme = newObject<UIBrush>(3);
    child().setBackgroundColor(theme.get(), Enabled);
    EXPECT_TRUE(child().getBGColor(Enabled, brush));
    // A brush made from a theme id is resolved through getThemeBGColor, so id 3 arrives as a red
    // part of 3.
    EXPECT_EQ(brush.color.red, 3);

    Pen pen;
    child().getThemeBGColorForPen(5, pen);
    EXPECT_EQ(pen.color.red, 5);
    // Pairs of setter and getter, so that one loop can try the three kinds of theme ids.
    const struct
    {
        void (UIWidgetGState::*set)(int enabled, int disabled);
        int (UIWidgetGState::*get)(UIWidgetGState::State state) const;
    } kThemeIDs[] = {
        { &UIWidgetGState::setDefaultThemeTextColor, &UIWidgetGState::getDefaultThemeTextColor },
        { &UIWidgetGState::setSelectedThemeBGColor, &UIWidgetGState::getSelectedThemeBGColor },
        { &UIWidgetGState::setSelectedThemeTextColor, &UIWidgetGState::getSelectedThemeTextColor },
    };
    int id = 10;
    // The pairs get 10 and 11, 12 and 13, 14 and 15. Reading starts after the last one is set, so
    // kinds that shared their storage would show.
    for (const auto& [set, get] : kThemeIDs) {
        (child().*set)(id, id + 1);
        id += 2;
    }
    for (const auto& [set, get] : kThemeIDs)
        EXPECT_EQ((child().*get)(Enabled) + 1, (child().*get)(Disabled));
    EXPECT_EQ(child().getSelectedThemeTextColor(Enabled), 14);

    // Without inheritance the red brush and the ids 7 and 8 of the container are out of reach, and
    // the child has nothing set for Disabled.
    child().setColorInheritance(false, false);
    EXPECT_EQ(child().getBackgroundColor(Disabled), nullptr);
    EXPECT_EQ(child().getDefaultThemeBGColor(Disabled), -1);
}

}
