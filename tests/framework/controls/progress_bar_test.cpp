/*
 * Checks a progress bar by what it paints: the tests set values, let the window draw, and count
 * the pixels in one row that have the colour of finished work. Counting also paints what is
 * pending, so it empties the update region before a test asks whether the next change has
 * invalidated the bar again.
 */
#include "framework/controls/progress_bar.h"

#include "framework/drawing/draw_tools.h"
#include "standins/windows/drawing_driver.h"
#include "tests/framework/views/window_fixture.h"
#include <cmath>

namespace Zalmo {
namespace {

class ProgressBars : public WindowFixture
{
protected:
    // The bar's pixels in the colour of what is done, in its row 5.
    int countDone()
    {
        window->update();
        const auto picture = WindowsDriver::pictureOf(window->getHandle());
        // The bar starts at y = 10, so its row 5 is row 15 of the window's picture.
        const auto row = picture.pixels.begin() + 15 * picture.width;
        const CColor done = CDrawTools::instance(true)->getColor(kColor_Selection);
        const uint32_t wanted = static_cast<uint32_t>(done.red() << 16 | done.green() << 8 | done.blue());
        return static_cast<int>(std::count_if(
            row, row + picture.width, [wanted](uint32_t pixel) { return (pixel & 0xFFFFFF) == wanted; }));
    }
    bool isWaitingForPaint() const { return !window->getUpdateRegion().isEmpty(); }

    // The bar is 81 pixels wide; half of that is 40.5, which is painted as 41.
    ViewParameters place { .frame = { 10, 10, 91, 24 } };
};

TEST_F(ProgressBars, FillWhatIsDone)
{
    CProgressBar& bar = *new CProgressBar(*window, place);
    struct Case
    {
        double value;
        double stored;
        int pixels;
    };
    for (const Case& each : std::initializer_list<Case> {
             { 0.5, 0.5, 41 }, { 1.5, 1, 81 }, { std::nan(""), 0, 0 }, { 1e-9, 1e-9, 0 } }) {
        bar.setValue(each.value, Paint::Later);
        EXPECT_EQ(bar.getValue(), each.stored);
        EXPECT_EQ(countDone(), each.pixels) << each.value;
    }
    // Both 2 and 3 are cut to 1, so once the first is painted the second changes nothing and must
    // not ask for a repaint.
    bar.setValue(2, Paint::Later);
    countDone();
    bar.setValue(3, Paint::Later);
    EXPECT_FALSE(isWaitingForPaint());
}

TEST_F(ProgressBars, MoveTheirStripesTwentyTimesASecond)
{
    CProgressBar& bar = *new CProgressBar(*window, place);
    bar.setValue(-1, Paint::Later);
    EXPECT_GT(countDone(), 30);
    const auto stepsAfter = [&](int milliseconds) {
        clock.advance(milliseconds);
        bar.setValue(-1, Paint::Later);
        const bool hasStepped = isWaitingForPaint();
        countDone();
        return hasStepped;
    };
    // A step needs 50 milliseconds since the last one: 60 are enough, 20 and 40 are not, and the
    // third 20 makes 60.
    EXPECT_TRUE(stepsAfter(60));
    EXPECT_FALSE(stepsAfter(20));
    EXPECT_FALSE(stepsAfter(20));
    EXPECT_TRUE(stepsAfter(20));
}

TEST_F(ProgressBars, HideThemselvesAtTheEnd)
{
    CProgressBar& bar = *new CProgressBar(*window, place, CProgressBar::AutoHide::Yes);
    // The full bar hides, and a lower value must bring it back.
    for (const auto& [value, pixels] : { std::pair(1.0, 0), { 0.5, 41 } }) {
        bar.setValue(value, Paint::Now);
        EXPECT_EQ(countDone(), pixels);
    }
}

}
}
