/*
 * Runs onDraw handlers written in script and compares what they draw with the log of the recording
 * back end. A handler is set on the root, invokeOnDraw opens the drawing, calls the handler and
 * closes the drawing again, and the widget notes each step as a line of text. Other tests look at
 * the path that scripts build up, at errors in the middle of a drawing, and at text sizes.
 */
#include "tests/toolkit/graphics/graphics_fixture.h"

using namespace Vantix;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Drawing : public GraphicsTest
{
protected:
    Drawing() { run("var red = g.newBrush(0, [1, 0, 0]), ink = g.newPen(0, [0, 0, 0], 2)"); }

    // Sets the handler and calls it once. The log is emptied after the script has run and before
    // the drawing starts, so the result holds this drawing alone; what invokeOnDraw returns is
    // kept in code.
    RecordingWidget::Log draw(const char* handler, const DrawState& state = {})
    {
        run(handler);
        backEnd.takeLog();
        code = graphicsOf(*root).invokeOnDraw(state);
        return backEnd.takeLog();
    }

    int code = 0;
};

TEST_F(Drawing, BuildsPaths)
{
    // The rows go on with one current path. lineTo fails until moveTo has set a point, closePath
    // goes back to the start at 0,0, and after rectPath there is no current point. Reading
    // currentPath twice gives two different objects.
    expectAnswers({
        { "g.lineTo(5, 5)", "32" },
        { "g.currentPoint", "undefined" },
        { "g.moveTo(0, 0); g.lineTo(5, 6) + ' ' + g.currentPoint", "5,6 5,6" },
        { "g.closePath(); g.currentPoint", "0,0" },
        { "g.rectPath(1, 2, 10, 20); g.currentPoint", "undefined" },
        { "g.currentPath === g.currentPath", "false" },
        { "g.newPath() === g.newPath()", "false" },
        { "g.moveTo(1)", "20" },
        { "g.moveTo(1, 'far')", "47" },
    });
}

TEST_F(Drawing, ReachesTheWidget)
{
    // The kept path still has the line and the rectangle after newPath, so the fill shows just the
    // ellipse. rectPath closes the open line first, hence the Z. Images and the focus ring are
    // logged by their corners: a picture of 16 by 12 at 1,2 ends at 17,14, and one drawn 3 by 4
    // ends at 4,6. A font passed to drawString replaces g.font for that call.
    EXPECT_THAT(draw("root.onDraw = function () {"
                     "  g.moveTo(0, 0); g.lineTo(5, 5); g.rectPath(1, 2, 10, 20);"
                     "  var kept = g.currentPath; g.newPath(); g.ellipsePath(0, 0, 4, 4);"
                     "  g.fillPath(red); g.strokePath(ink, kept);"
                     "  g.font = 'Sans-Bold:12'; g.drawString('Hi', ink, 3, 4);"
                     "  g.drawString(5, ink, 3, 4, toolkit.newFont('Serif'));"
                     "  var picture = toolkit.newImage('\\xff\\xd8\\xff\\xe0');"
                     "  g.drawImage(picture, 1, 2); g.drawImage(picture, 1, 2, 3, 4);"
                     "  g.drawFocusRing(1, 2, 10, 20); g.drawOSControl(); }"),
        ElementsAre("group: begin", "group: fill 1,0,0,1 E 0,0,4,4",
            "group: stroke 0,0,0,1 by 2 M 0,0 L 5,5 Z R 1,2,10,20", "group: string Hi 0,0,0,1 3,4 Sans-Bold",
            "group: string 5 0,0,0,1 3,4 Serif", "group: image JPEG 1,2,17,14", "group: image JPEG 1,2,4,6",
            "group: ring 1,2,11,22", "group: control", "group: end"));
    EXPECT_EQ(code, 0);
}

TEST_F(Drawing, TellsTheHandlerWhatIsPressed)
{
    // The loop collects every member that is true, so a flag set by mistake would show up too. The
    // two modifier bits give three names, since optKey and altKey are reported together.
    draw("var pressed; root.onDraw = function (state) {"
         "  pressed = ''; for (var name in state) if (state[name]) pressed += name + ' '; }",
        { .isMouseOver = true, .isRightButtonPressed = true, .modifierKeys = 1 | 4, .lockKeys = 2 });
    EXPECT_EQ(run("pressed"),
        "mouseOver rightButtonPressed shiftKeyPressed optKeyPressed altKeyPressed numLockKeyPressed ");
}

// Whatever happens in the handler: what has begun ends once, and drawing fails afterwards.
TEST_F(Drawing, IsPossibleInTheHandlerOnly)
{
    const std::string refused = "32";
    EXPECT_THAT(run("g.fillPath(red)"), testing::StartsWith(refused));

    auto& widget = static_cast<DrawingWidget&>(*root->getValidWidget());
    // When beginning fails the handler draws nothing, and no end is logged because nothing was
    // begun.
    widget.failsToBegin = true;
    EXPECT_THAT(draw("root.onDraw = function () { g.drawOSControl(); }"), IsEmpty());
    EXPECT_EQ(code, VxCore::kInternalError);
    EXPECT_THAT(run("g.drawOSControl()"), testing::StartsWith(refused));
    widget.failsToBegin = false;

    // A brush is no image, so the handler stops with error 47. The end is still logged, before the
    // error is reported, and the point set by moveTo is gone afterwards.
    EXPECT_THAT(draw("root.onDraw = function () { g.moveTo(1, 1); g.drawImage(red, 0, 0); }"),
        ElementsAre("group: begin", "group: end", testing::HasSubstr("Error 47")));
    EXPECT_NE(code, 0);
    EXPECT_EQ(run("g.currentPoint"), "undefined");
    EXPECT_THAT(run("g.drawOSControl()"), testing::StartsWith(refused));

    widget.canDraw = false;
    // A widget that cannot draw makes the call throw instead of returning a code, and leaves
    // drawing refused as before.
    EXPECT_THROW(graphicsOf(*root).invokeOnDraw({}), RuntimeError);
    widget.canDraw = true;
    EXPECT_THAT(run("g.drawOSControl()"), testing::StartsWith(refused));
}

TEST_F(Drawing, SurvivesTheElement)
{
    run("var child = root.add('group')");
    giveDrawingWidget(childAt(0));
    run("var old = child.graphics; child.onDraw = function () {"
        "  root.remove(child); child = null; old.drawOSControl(); }");
    // The handler removes the element while invokeOnDraw is still running, so the graphics is held
    // by a Ref of its own here.
    const Ref<UIGraphics> graphics = &graphicsOf(childAt(0));
    backEnd.takeLog();
    EXPECT_NE(graphics->invokeOnDraw({}), 0);
    EXPECT_THAT(backEnd.takeLog(),
        ElementsAre("group: begin", "group: gone", "group: end", testing::HasSubstr("Error -33")));
    // What needs the element fails with -33, while lineTo still gives the 32 of a path without a
    // current point.
    expectAnswers(
        { { "old.font", "-33" }, { "old.backgroundColor = red", "-33" }, { "old.lineTo(1, 1)", "32" } });
}

TEST_F(Drawing, MeasuresTexts)
{
    expectAnswers({
        { "g.font = 'Sans:20'; g.measureString('four')", "40,20" },
        { "g.measureString('four', undefined, 25)", "25,40" },
        { "g.measureString('four', toolkit.newFont('Sans', 10))", "20,10" },
        { "g.measureString('four', red)", "47" },
        { "g.measureString('four', undefined, -1)", "41" },
        { "g.font = 'Sans:none'", "19" },
        { "g.font", "Sans:20.0" },
    });
}

}
