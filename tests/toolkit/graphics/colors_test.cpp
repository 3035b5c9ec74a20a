/*
 * Checks how brushes and pens are made from script arguments, how they compare, and where an
 * element without a color of its own finds one. The constructor registers themes by name; scripts
 * reach them through newBrush and newPen, and the C++ part reads them back with getThemeID. The
 * rows of a table share one script engine and run in order, so a row may rest on the variables and
 * colors left by earlier ones.
 */
#include "tests/toolkit/graphics/graphics_fixture.h"

using namespace Vantix;

namespace {

class GraphicsColors : public GraphicsTest
{
protected:
    GraphicsColors()
    {
        // A theme is either a color or a number. Three components read back as opaque, so paper
        // gives 1,1,0.5,1; desk has no color, and its 7 comes out of getThemeID.
        toolkit->registerTheme("brush", "paper", Array { 1, 1, 0.5 });
        toolkit->registerTheme("brush", "desk", 7);
        toolkit->registerTheme("pen", "ink", Array { 0, 0, 1, 0.5 });
    }
};

TEST_F(GraphicsColors, AreReadFromArguments)
{
    // join writes undefined as empty text, so a brush, which has no lineWidth, ends in a bare
    // semicolon.
    run("function show(c) { return [c.type, c.color, c.theme, c.lineWidth].join(';'); }");
    expectAnswers({
        { "show(g.newBrush(g.BrushType.SOLID_COLOR, [1, 0, 0]))", "0;1,0,0,1;;" },
        { "show(g.newBrush(0, [1, 0, 0, 0.5, 'ignored']))", "0;1,0,0,0.5;;" },
        { "show(g.newBrush(g.BrushType.THEME_COLOR, 'paper'))", "1;1,1,0.5,1;paper;" },
        { "show(g.newBrush(1, 'desk'))", "1;;desk;" },
        { "show(g.newPen(g.PenType.THEME_COLOR, 'ink', 0))", "1;0,0,1,0.5;ink;0" },
        { "g.newBrush()", "20" },
        { "g.newBrush(0)", "20" },
        { "g.newPen(0, [0, 0, 0])", "20" },
        { "g.newBrush(0, [1, 0])", "20" },
        { "g.newBrush(2, [1, 0, 0])", "41" },
        { "g.newBrush(-1, [1, 0, 0])", "41" },
        { "g.newBrush(0, [1.5, 0, 0])", "41" },
        { "g.newBrush(0, [1, 0, 'red'])", "47" },
        { "g.newBrush(0, 'red')", "47" },
        { "g.newBrush(1, 'ink')", "19: Bad argument: ink" },
        { "g.newPen(0, [0, 0, 0], -1)", "41" },
        { "var p = g.newPen(0, [0, 0, 0], 2); p.lineWidth = -1", "41" },
        { "p.lineWidth", "2" },
        { "p.lineWidth = 3.5; p.lineWidth", "3.5" },
    });
}

TEST_F(GraphicsColors, AreEqualWhenTheyLookTheSame)
{
    const Color red { 1, 0, 0, 1 };
    const auto brush = newObject<UIBrush>(red);
    // Takes both sides as LiveObject, so that a brush can be compared with a pen, and compares the
    // objects, not the references.
    const auto areEqual = [](const Ref<LiveObject>& left, const Ref<LiveObject>& right) {
        return *left == *right;
    };
    EXPECT_TRUE(areEqual(brush, newObject<UIBrush>(*brush)));
    EXPECT_FALSE(areEqual(brush, newObject<UIBrush>(Color { 1, 0, 0, .5F })));
    EXPECT_FALSE(areEqual(brush, newObject<UIPen>(red)));
    EXPECT_FALSE(areEqual(newObject<UIPen>(red, 1), newObject<UIPen>(red, 2)));
    EXPECT_FALSE(areEqual(newObject<UIBrush>(5), newObject<UIBrush>(6)));

    int themeID = 0;
    EXPECT_FALSE(brush->getThemeID(themeID));
    EXPECT_TRUE(newObject<UIBrush>(BasicArray { 1, "desk" })->getThemeID(themeID));
    EXPECT_EQ(themeID, 7);
    // A theme registered as a color is found as well, but has no number: the call succeeds and
    // gives -1.
    EXPECT_TRUE(newObject<UIBrush>(BasicArray { 1, "paper" })->getThemeID(themeID));
    EXPECT_EQ(themeID, -1);
}

// An element without a color shows that of its container; null asks for the theme's.
TEST_F(GraphicsColors, OfElementsComeFromTheThemeOrTheContainer)
{
    run("var inner = root.add('group'); var button = inner.add('button')");
    giveDrawingWidget(childAt(0));
    giveDrawingWidget(*childAt(0).getChildren()[0]);
    // The button gets red through inner, which has no color either, from the root. Setting inner
    // to null while no theme fits brings the root's red back instead of an error; the button's
    // null fails with 515.
    expectAnswers({
        { "inner.graphics.backgroundColor", "undefined" },
        { "g.backgroundColor = g.newBrush(0, [1, 0, 0]); button.graphics.backgroundColor.color", "1,0,0,1" },
        { "button.graphics.disabledBackgroundColor", "undefined" },
        { "g.foregroundColor = g.newBrush(0, [1, 0, 0])", "47" },
        { "button.graphics.backgroundColor = null", "515: Cannot set backgroundColor property" },
        { "inner.graphics.backgroundColor = g.newBrush(0, [0, 1, 0]); inner.graphics.backgroundColor.color",
            "0,1,0,1" },
        { "inner.graphics.backgroundColor = null; inner.graphics.backgroundColor.color", "1,0,0,1" },
    });
    // Registered only now, because the rows above need null to find no theme. The same assignment
    // to inner then gives blue.
    toolkit->registerTheme("brush", "Group.background", Array { 0, 0, 1 });
    toolkit->registerTheme("pen", "Button.foreground", 3);
    // Both pen names fit the button; the longer one, with the type in it, has to win.
    toolkit->registerTheme("pen", "Button.button.foreground", 4);
    expectAnswers({
        { "inner.graphics.backgroundColor = null; inner.graphics.backgroundColor.color", "0,0,1,1" },
        { "button.graphics.disabledForegroundColor = null; button.graphics.disabledForegroundColor.theme",
            "Button.button.foreground" },
        { "button.graphics.foregroundColor", "undefined" },
    });
}

}
