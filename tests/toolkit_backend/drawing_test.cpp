/*
 * Runs scripts that draw on the elements of a dialog and compares what then stands on the screen,
 * pixel by pixel. A test builds the dialog with `make`, attaches handlers or colors by script, and
 * calls `show` or `showGroup`. Those line up the user's steps before they run `d.show()`, because
 * that call does not return until the dialog is closed. The script variable `d` carries the dialog
 * from one call to the next, so a test can show the same dialog several times.
 */
#include "standins/windows/drawing_driver.h"
#include "tests/framework/drawing/picture_fixture.h"
#include "tests/toolkit_backend/dialog_fixture.h"

using namespace WindowsDriver;

namespace {

class Drawing : public DialogTest
{
protected:
    // The dialog "D" as scripts see it is `d`: a group `g` of 12 x 7, or another element, and a button `b`.
    // Both are 5 from the left.
    void make(const std::string& element = "Group")
    {
        // The margin puts the element at (5, 5), which the rectangles in the tests rely on. Each
        // call assigns a new window to `d`, so handlers of the window before do not carry over.
        run(("d = new Window(\"dialog { text: 'D', margins: 5, alignChildren: 'left', g: " + element
            + " { preferredSize: [12, 7] }, b: Button { text: 'OK' } }\")")
                .c_str());
    }
    // Shows the dialog until Return is pressed, and gives what is seen of that part meanwhile.
    Picture show(const RECT& part)
    {
        // Filled by the step below while `d.show()` runs. The step holds it by reference, so the
        // dialog has to be closed before this function returns.
        Picture picture;
        // This and the next steps are lined up before the dialog exists, and take place while
        // `d.show()` runs.
        waitForWindow(u"D");
        afterThat([&] {
            RECT place = stateOf(findWindow(u"D")).clientArea;
            // From the client area of the dialog to the screen: `part` counts from the upper left
            // corner inside the frame.
            place = { place.left + part.left, place.top + part.top, place.left + part.right,
                place.top + part.bottom };
            picture = pictureOf(nullptr, place);
        });
        // Comes after the picture, for Return presses OK and closes the dialog.
        pressKeys({ VK_RETURN });
        EXPECT_EQ(run("d.show()"), "1");
        return picture;
    }
    // The group and a pixel around it. "." is the background, "R" red, "B" blue, and "+" something else.
    std::string showGroup()
    {
        // From 4 to 18 and from 4 to 13 makes 14 x 9 pixels: the 12 x 7 of the element at (5, 5)
        // and one more on each side.
        const Picture picture = show({ 4, 4, 18, 13 });
        std::string rows;
        for (std::size_t i = 0; i < picture.pixels.size(); ++i) {
            const uint32_t pixel = picture.pixels[i];
            const char letter = pixel == 0xFFFF0000 ? 'R' : pixel == 0xFF0000FF ? 'B' : '+';
            // The first pixel lies outside the element, so it gives the background whatever color
            // the dialog has. It is compared before the letter counts.
            rows += pixel == picture.pixels[0] ? '.' : letter;
            // Each row ends with a line break, the last one too, as the expected texts do.
            if ((i + 1) % static_cast<std::size_t>(picture.width) == 0)
                rows += '\n';
        }
        return rows;
    }
};

}

// A new dialog for each case keeps the drawings apart. Coordinates in the code count from the
// corner of the group, which is the second letter of the second row. So `rectPath(1, 1, 4, 3)`
// fills four letters from the third on, in three rows from the third on. What reaches beyond the
// group is cut off, and a line of one pixel around 8 x 4 covers 9 x 5.
TEST_F(Drawing, ShowsWhatHandlersDraw)
{
    const struct
    {
        // The body of the handler, which can use `g`, `red` and `blue`.
        const char* code;
        const char* rows;
    } kCases[] = {
        { "g.rectPath(1, 1, 4, 3); g.fillPath(red);"
          "g.newPath(); g.rectPath(7, 1, 3, 3); g.fillPath(g.newBrush(0, [1, 0, 0, 0.5]));",
            "..............\n"
            "..............\n"
            "..RRRR..+++...\n"
            "..RRRR..+++...\n"
            "..RRRR..+++...\n"
            "..............\n"
            "..............\n"
            "..............\n"
            "..............\n" },
        { "g.rectPath(-9, 3, 99, 99); g.fillPath(red);",
            "..............\n"
            "..............\n"
            "..............\n"
            "..............\n"
            ".RRRRRRRRRRRR.\n"
            ".RRRRRRRRRRRR.\n"
            ".RRRRRRRRRRRR.\n"
            ".RRRRRRRRRRRR.\n"
            "..............\n" },
        { "g.rectPath(1, 1, 8, 4); g.strokePath(blue);",
            "..............\n"
            "..............\n"
            "..BBBBBBBBB...\n"
            "..B.......B...\n"
            "..B.......B...\n"
            "..B.......B...\n"
            "..BBBBBBBBB...\n"
            "..............\n"
            "..............\n" },
        // The opacity of the pen is not for texts. The first line lies above the group.
        { "g.drawString('L\\nH', g.newPen(0, [0, 0, 1, 0.5], 1), 1, -15);",
            "..............\n"
            "..............\n"
            "..............\n"
            "...B...B......\n"
            "...B...B......\n"
            "...B...B......\n"
            "...BBBBB......\n"
            "...B...B......\n"
            "..............\n" },
        { "g.drawFocusRing(0, 0, 12, 7);",
            "..............\n"
            "..............\n"
            "..+++++++++++.\n"
            "..++.......++.\n"
            "..+.........+.\n"
            "..+.........+.\n"
            "..++.......++.\n"
            "..+++++++++++.\n"
            "..............\n" },
    };
    for (const auto& [code, rows] : kCases) {
        make();
        run((std::string("d.g.onDraw = function () { var g = this.graphics,"
                         " red = g.newBrush(0, [1, 0, 0]), blue = g.newPen(0, [0, 0, 1], 1);")
            + code + "}")
                .c_str());
        EXPECT_EQ(showGroup(), rows) << code;
    }
}

// The dialog is not shown here: measuring has to work without a drawing going on. Without a font
// the group's own is taken. The second text has two lines, so its height of 52 is twice 26.
TEST_F(Drawing, MeasuresInTheFontThatItIsGiven)
{
    make();
    run("function measure(text, font) { var s = d.g.graphics.measureString(text, font);"
        " return s.width + ' x ' + s.height }");
    EXPECT_EQ(run("measure('four')"), "28 x 13");
    EXPECT_EQ(run("measure('four\\nlines', Vantix.newFont('Arial', 22))"), "70 x 52");
}

TEST_F(Drawing, OfTheControlItself)
{
    // Starts below the group, which ends at 12, so that the pictures differ in nothing but the
    // button.
    constexpr RECT kButton { 0, 15, 100, 60 };
    make();
    const Picture usual = show(kButton);
    run("d.b.onDraw = function () { this.graphics.drawOSControl(); }");
    EXPECT_EQ(show(kButton).pixels, usual.pixels);
    // An empty handler must change the picture. Otherwise the comparison before would also hold if
    // handlers were not called at all.
    run("d.b.onDraw = function () { }");
    EXPECT_NE(show(kButton).pixels, usual.pixels);
}

TEST_F(Drawing, ShowsPictures)
{
    define("png", VxCore::Encoder::fromBinary(Zalmo::makePng(50)));
    make("Image");
    run("d.g.image = png");
    const std::string shown = showGroup();
    // One changed pixel means that the picture is drawn in its own size, not stretched over the 12
    // x 7 of the element.
    EXPECT_EQ(std::ranges::count(shown, '+'), 1) << shown;

    // An element that draws nothing must still take clicks. Return is not pressed here, so the
    // click is what ends the dialog, with 4.
    run("d.g.onClick = function () { d.close(4); }; d.g.onDraw = function () { }");
    waitForWindow(u"D");
    afterThat([] {
        const RECT place = stateOf(findWindow(u"D")).clientArea;
        // With the element at (5, 5) this is the point (5, 3) in it.
        click({ place.left + 10, place.top + 8 });
    });
    EXPECT_EQ(run("d.show()"), "4");
}

TEST_F(Drawing, GoesOnAfterAFailure)
{
    make();
    run("codes = []; d.g.onDraw = function () { var g = this.graphics; g.rectPath(0, 0, 12, 7);"
        "try { g.fillPath(g.newBrush(0, [1, 0, 0])); codes.push(0); } catch (e) { codes.push(e.number); } }");
    // Holds for one drawing: the first showing stays without red and the second fills all 84
    // pixels.
    failNextSmoothDrawing(GenericError);
    EXPECT_EQ(std::ranges::count(showGroup(), 'R'), 0);
    EXPECT_EQ(std::ranges::count(showGroup(), 'R'), 12 * 7);
    // One entry for each showing, so the handler was not called again after its error.
    EXPECT_EQ(run("codes.join()"), "-33,0");
}

TEST_F(Drawing, SurvivesItsHandlers)
{
    // The handler removes its own element, changes it, calls itself, or draws a line without a
    // starting point. The condition on the text lets the change happen once, since a new text
    // makes a new drawing necessary.
    for (const char* code : { "d.remove(this)", "if (this.text == 'Mine') this.text = 'Yours'",
             "this.notify('onDraw')", "this.graphics.lineTo(1, 1)" }) {
        make();
        run((std::string("d.c = d.add('button', undefined, 'Mine'); d.c.onDraw = function () {") + code + "}")
                .c_str());
        // Counted when the dialog is built but not yet shown, so that what the drawing leaves
        // behind shows up as growth.
        const std::size_t before = liveObjects().drawingObjects;
        show({ 0, 0, 1, 1 });
        EXPECT_LE(liveObjects().drawingObjects, before) << code;
    }
    make();
    run("d.g.onDraw = function () { d.close(3); }");
    // No key is pressed: closing from within the drawing has to end the dialog by itself.
    EXPECT_EQ(run("d.show()"), "3");
}

TEST_F(Drawing, HasColorsThatCanBeTakenAway)
{
    make();
    // The brush comes from the graphics of the dialog and is used for those of the group.
    run("d.g.graphics.backgroundColor = d.graphics.newBrush(0, [1, 0, 0])");
    const std::string red = showGroup();
    EXPECT_EQ(std::ranges::count(red, 'R'), 12 * 7);
    EXPECT_EQ(showGroup(), red) << "the next time";
    // The color goes while the dialog is coming up, and the group must follow.
    run("d.onShow = function () { d.g.graphics.backgroundColor = null; }");
    EXPECT_EQ(std::ranges::count(showGroup(), 'R'), 0);
}

// So that a script can mark what is wrong. They do not take over the colors of the dialog.
TEST_F(Drawing, GivesFieldsAndListsTheirOwnColors)
{
    // `element` comes without its closing brace, since the size is added to it. `colored` is the
    // script object that gets the colors, either the dialog or the element. The button is made
    // active so that the field does not show its text as selected.
    const auto countColors = [&](const char* element, const char* colored) {
        run((std::string("d = new Window(\"dialog { text: 'D', margins: 5, g: ") + element
            + ", preferredSize: [80, 40] }, b: Button { text: 'OK' } }\");"
              "if (d.g.items) d.g.selection = 0; var g = "
            + colored
            + ".graphics; g.backgroundColor = g.newBrush(0, [1, 0, 0]);"
              "g.foregroundColor = g.newPen(0, [0, 0, 1], 1); d.b.active = true")
                .c_str());
        // Exactly the 80 x 40 of the element, 3200 pixels.
        const std::vector<uint32_t> pixels = show({ 5, 5, 85, 45 }).pixels;
        return std::pair(std::ranges::count(pixels, 0xFFFF0000), std::ranges::count(pixels, 0xFF0000FF));
    };
    for (const char* element : { "EditText { text: 'HHH'", "ListBox { properties: { items: ['HHH', 'HHH'] }",
             "DropDownList { properties: { items: ['HHH'] }" }) {
        // First the dialog is colored, which must bring no blue into the element, then the element
        // itself. Pixels at smoothed edges of letters are mixed colors and do not count, so the
        // limits are low.
        const auto [usualRed, usualBlue] = countColors(element, "d");
        const auto [red, blue] = countColors(element, "d.g");
        EXPECT_GT(red, usualRed + 500) << element;
        EXPECT_EQ(usualBlue, 0) << element;
        EXPECT_GT(blue, 20) << element;
    }
}
