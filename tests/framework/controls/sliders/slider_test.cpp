/*
 * Builds sliders inside the fixture's listener, works them with mouse and keys, and compares the
 * messages they send, written as a code and three numbers. The first number is the value at that
 * moment, the last the one it had when the action began. Other tests look at geometry and pixels,
 * at custom mapping between values and positions, at sizes derived from the range, and at deletion
 * in the middle of a message. The last test needs no window and only mixes the colours of track
 * fills.
 */
#include "framework/controls/sliders/oxbel_slider.h"

#include "framework/views/builders/attribute_readers.h"
#include "framework/views/tracking/tracker.h"
#include "tests/framework/controls/value_fixture.h"

namespace Zalmo {
namespace {

using Messages = std::vector<std::string>;

class Sliders : public ValueControls
{
protected:
    // The thumb goes from 6 to 93.
    COxbelSlider& makeSlider(const SliderValues& values, const COxbelSlider::Look& look = {})
    {
        // That leaves 87 pixels of travel, so a range of 0 to 870 makes each pixel worth 10. A
        // test that makes several sliders must delete each before the next, as they would lie on
        // top of one another.
        return *new COxbelSlider(listener,
            { .frame = { 0, 0, 100, 20 }, .options = kView_TabStop, .id = "test/slider" }, look, values);
    }
};

TEST_F(Sliders, PutTrackAndThumbAtTheEdgeThatItPointsFrom)
{
    // The default orientation gives the same result as Up: the track lies along the bottom and the
    // least value is at the left. Down moves it to the top edge, Left to the right edge and Right
    // to the left edge. Vertical sliders have their least value at the top.
    struct Case
    {
        int32_t orientation;
        int32_t style;
        int32_t size;
        CRect thumb;
        CRect track;
    };
    // In 60 x 60, at the least value.
    for (const Case& each : std::initializer_list<Case> {
             { kControlOrient_Default, kSlider_Standard, 0, { 1, 50, 12, 60 }, { 4, 53, 56, 57 } },
             { kControlOrient_Up, kSlider_Standard, 0, { 1, 50, 12, 60 }, { 4, 53, 56, 57 } },
             { kControlOrient_Down, kSlider_Standard, 0, { 1, 0, 12, 10 }, { 4, 3, 56, 7 } },
             { kControlOrient_Left, kSlider_Standard, 0, { 50, 1, 60, 12 }, { 53, 4, 57, 56 } },
             { kControlOrient_Right, kSlider_Block, 0, { 0, 0, 16, 9 }, { 6, 3, 10, 57 } },
             { kControlOrient_Default, kSlider_Standard, kControlSize_Large, { 1, 46, 16, 61 },
                 { 6, 51, 54, 55 } },
             { kControlOrient_Vertical, kSlider_Brightvale, 0, { 48, 0, 60, 13 }, { 51, 4, 57, 56 } },
         }) {
        // A local slider is gone at the end of each pass, so the listener never holds two of them.
        const COxbelSlider slider(listener, { .frame = { 0, 0, 60, 60 } },
            { .style = each.style, .shape = { each.size, each.orientation } }, { 0, 0, 10 });
        EXPECT_EQ(slider.getThumbRegion(slider.getThumbPosition()).getBounds(), each.thumb)
            << each.orientation << ' ' << each.style;
        EXPECT_EQ(slider.getTrackRegion().getBounds(), each.track) << each.orientation << ' ' << each.style;
    }
}

TEST_F(Sliders, FollowTheMouse)
{
    // A press on the thumb keeps its distance from the middle: taken at 54 and moved to 64, the
    // middle goes from 56 to 66, and (66 - 6) * 10 is 600. A press on the track brings the middle
    // to the pointer, so 16 gives 100. Message 2 comes only if the value has changed in the end.
    struct Case
    {
        const char* what;
        std::vector<CPoint> way;
        Messages heard;
    };
    // From 0 to 870 each pixel is 10; the thumb's middle is at 56.
    for (const Case& each : std::initializer_list<Case> {
             { "a click on the thumb", { { 54, 15 } }, { "6: 503 503 503", "8: 503 503 503" } },
             { "a drag", { { 54, 15 }, { 64, 15 } },
                 { "6: 503 503 503", "7: 600 503 503", "2: 600 503 503", "8: 600 503 503" } },
             { "a drag and back", { { 54, 15 }, { 64, 15 }, { 54, 15 } },
                 { "6: 503 503 503", "7: 600 503 503", "7: 503 600 503", "8: 503 503 503" } },
             { "too far away", { { 54, 15 }, { 64, 15 }, { 64, 79 } },
                 { "6: 503 503 503", "7: 600 503 503", "7: 503 600 503", "8: 503 503 503" } },
             { "the track", { { 16, 15 } },
                 { "6: 503 503 503", "7: 100 503 503", "2: 100 503 503", "8: 100 503 503" } },
             { "beside the track", { { 16, 3 } }, {} },
             { "onto the track", { { 16, 3 }, { 16, 15 } },
                 { "6: 503 503 503", "7: 100 503 503", "2: 100 503 503", "8: 100 503 503" } },
         }) {
        // 503 lies between two pixels. A click without movement, or a way back to the start, must
        // give 503 again and not the 500 that position 56 stands for.
        COxbelSlider& slider = makeSlider({ 503, 0, 870 });
        EXPECT_EQ(drag(each.way), each.heard) << each.what;
        // The pointer may still be over the slider, so rollover is allowed; no other state may
        // outlast the drag.
        EXPECT_EQ(slider.getDrawState().bits & ~CCustomSlider::kRollover, 0u) << each.what;
        delete &slider;
    }
}

TEST_F(Sliders, GoBackWhenTheDragIsCancelled)
{
    COxbelSlider& slider = makeSlider({ 500, 0, 870 });
    listener.onMessage = [&] {
        // The second message is the 7 that reports 600. The abort then sends another 7 with the
        // old value and an 8, but no 2, since nothing has changed in the end.
        if (listener.heard.size() == 2)
            CTracker::getCurrent()->abort();
    };
    EXPECT_EQ(drag({ { 56, 15 }, { 66, 15 } }),
        (Messages { "6: 500 500 500", "7: 600 500 500", "7: 500 600 500", "8: 500 500 500" }));
    EXPECT_EQ(slider.getValue(), 500);
}

TEST_F(Sliders, StepWithTheArrowKeys)
{
    struct Case
    {
        SliderValues values;
        INT key;
        Messages heard;
    };
    // The step is a hundredth of the range for 0 to 4, which is 0.04, and for 0 to 1000, which is
    // 10; for 0 to 10 it is 1. Infinite limits count as finite ones, so the step stays a number. A
    // step that the maximum stops sends nothing, like a key that is no arrow.
    for (const Case& each : std::initializer_list<Case> {
             { { 5, 0, 10 }, VK_UP, { "3: 6 5 5" } },
             { { 5, 0, 10 }, VK_LEFT, { "3: 4 5 5" } },
             { { 5, 0, 1000 }, VK_RIGHT, { "3: 15 5 5" } },
             { { 2, 0, 4 }, VK_DOWN, { "3: 1.96 2 2" } },
             { { 0, -INFINITY, INFINITY }, VK_UP, { "3: 2e+298 0 0" } },
             { { 10, 0, 10 }, VK_UP, {} },
             { { 5, 0, 10 }, 'A', {} },
         }) {
        COxbelSlider& slider = makeSlider(each.values);
        // Keys go to the target, so the slider must have the keyboard before press is called.
        slider.takeTarget(Resign::Force);
        EXPECT_EQ(press(each.key), each.heard) << each.values.value << " of " << each.values.maximum;
        delete &slider;
    }
}

TEST_F(Sliders, ComeBackToTheirDefaultByADoubleClickOnTheThumb)
{
    COxbelSlider& slider = makeSlider({ 0, 0, 10 });
    // The default lies above the maximum of 10, so a double click gives 10 and not 50.
    slider.setDefaultValue(50);
    // Each press is a drag, too.
    const auto doubleClick = [&](CPoint place) {
        click(place.x, place.y, 2);
        // Only the last message matters: 5 means that the default was taken, 8 that the second
        // press ended as a plain drag.
        return takeHeard().back();
    };
    EXPECT_EQ(doubleClick({ 6, 15 }), "5: 10 0 0");
    EXPECT_EQ(slider.getValue(), 10);
    // The thumb is at its default already, so no 5 is sent.
    EXPECT_EQ(doubleClick({ 93, 15 }), "8: 10 10 10");
    // The thumb is still at 93, so the first press hits the track and moves the value to 0. Such a
    // double click does not count as one on the thumb.
    EXPECT_EQ(doubleClick({ 6, 15 }), "8: 0 0 0");

    slider.setAlternateDefault(5);
    WindowsDriver::pressKey(VK_SHIFT);
    // With Shift down the alternate default is taken, 5 here; once it is cleared, Shift leads to
    // the ordinary default again.
    EXPECT_EQ(doubleClick({ 6, 15 }), "5: 5 0 0");
    // Brings the thumb back under 6, where the next double click must find it.
    slider.setValue(0);
    slider.clearAlternateDefault();
    EXPECT_EQ(doubleClick({ 6, 15 }), "5: 10 0 0");
    WindowsDriver::releaseKey(VK_SHIFT);
    slider.setValue(0);
    slider.clearDefaultValue();
    EXPECT_EQ(doubleClick({ 6, 15 }), "8: 0 0 0");
    uint32_t clicks = 0;
    slider.setMultiClickHook([&](const CMouseEvent&, uint32_t count) { clicks = count; });
    doubleClick({ 6, 15 });
    EXPECT_EQ(clicks, 2u);
}

TEST_F(Sliders, StayWithinTheirRange)
{
    COxbelSlider& slider = makeSlider({ 5, 0, 10 });
    slider.setMaximum(4);
    EXPECT_EQ(slider.getValue(), 4);
    // A minimum above the maximum takes the maximum along, and the value follows: 4, 0, 4 becomes
    // 6, 6, 6.
    slider.setMinimum(6);
    EXPECT_EQ(slider.getValues(), (SliderValues { 6, 6, 6 }));
}

TEST_F(Sliders, ShowTheirFillAndTicks)
{
    COxbelSlider& slider = makeSlider({ 0, 0, 10 });
    // The setters below ask for painting later, so the window is updated before its pixels are
    // read.
    const auto look = [&] {
        window->update();
        return WindowsDriver::pictureOf(window->getHandle()).pixels;
    };
    const auto plain = look();
    slider.setFill({ .kind = kSliderFill_Custom }, Paint::Later);
    slider.setFillHook([](double) { return CColor(0xFF0000); }, Paint::Later);
    EXPECT_TRUE(look() != plain);
    slider.clearFill(Paint::Later);
    EXPECT_TRUE(look() == plain);
    slider.setTicks(kTicks_OneLoc, 5, Paint::Later);
    EXPECT_TRUE(look() != plain);
}

// The thumb of the block style is a picture with a notch, where the colour of its place shows.
TEST_F(Sliders, CanBeDrawnPartByPart)
{
    struct Parts : COxbelSlider
    {
        using COxbelSlider::COxbelSlider;
        // Goes past the drawing of COxbelSlider to that of its base, which must yield a complete
        // slider too.
        void draw(const CPaintRecord& record) override { CCustomSlider::draw(record); }
    };
    auto& slider =
        *new Parts(listener, { .frame = { 0, 0, 100, 20 } }, { .style = kSlider_Block }, { 5, 0, 10 });
    slider.setFill({ kSliderFill_SolidRGB, CColor(0xFF0000) }, Paint::Later);
    window->update();
    const auto picture = WindowsDriver::pictureOf(window->getHandle());
    // Places in the slider serve as places in the picture, which holds only while both have the
    // same origin and scale.
    const auto pixelAt = [&](CPoint place) { return picture.pixels[place.y * picture.width + place.x]; };
    const CRect notch = slider.getNotchRect(slider.getThumbPosition());
    const CRect thumb = slider.getThumbRegion(slider.getThumbPosition()).getBounds();
    EXPECT_EQ(pixelAt(originOf(notch)) & 0xFFFFFF, 0xFF0000u);
    // One pixel left of the notch is the body of the thumb. It must differ from the fill in the
    // notch and from what lies left of the thumb.
    EXPECT_NE(pixelAt({ notch.left - 1, notch.top }), pixelAt(originOf(notch)));
    EXPECT_NE(pixelAt({ notch.left - 1, notch.top }), pixelAt({ thumb.left - 1, notch.top }));
}

TEST_F(Sliders, MapValuesThatDoNotLieEvenly)
{
    COxbelSlider& slider = makeSlider({ 4, 0, 10 });
    slider.setPositionMapper({
        .toOffset = [](int32_t, CNumber value, int32_t) { return static_cast<int32_t>(value * value); },
        .toValue = [](CNumber, int32_t offset, int32_t) { return std::sqrt(offset); },
    });
    EXPECT_EQ(slider.getThumbPosition(), 6 + 16);
    // The mapper answers 100 for the value 10, but the offset is held to the 87 pixels of travel,
    // and 6 + 87 is 93.
    EXPECT_EQ(slider.valueToPosition(10), 93);
    EXPECT_EQ(slider.positionToValue(6 + 25), 5);
}

TEST_F(Sliders, MayBeRemovedByEachOfTheirMessages)
{
    // A click on the track sends four messages, 6, 7, 2 and 8; each pass deletes the slider in
    // another one of them.
    for (std::size_t count = 1; count <= 4; ++count) {
        COxbelSlider& slider = makeSlider({ 0, 0, 10 });
        listener.onMessage = [&, count] {
            // This holds only once per pass, as a deleted slider sends nothing more.
            if (listener.heard.size() == count)
                delete &slider;
        };
        clickAt({ 50, 15 });
        EXPECT_EQ(listener.getChildCount(), 0u) << count;
    }
}

TEST_F(Sliders, AreAsLongAsTheirRangeWants)
{
    struct Case
    {
        const char* maximum;
        CPoint built;
        CPoint preferred;
    };
    // A maximum of 100 gives 113 both ways. The preferred width keeps to narrower bounds than the
    // built one: still 63 for 10, and only 213 for the largest.
    for (const Case& each : std::initializer_list<Case> {
             { "10", { 45, 12 }, { 63, 12 } },
             { "100", { 113, 12 }, { 113, 12 } },
             { "1000000000000", { 315, 12 }, { 213, 12 } },
         }) {
        CBuildContext context;
        context.define("slider_maximum", each.maximum);
        COxbelSlider::fillDefaults(context);
        EXPECT_EQ(CPoint(context.attributes.width, context.attributes.height), each.built) << each.maximum;
        EXPECT_EQ(COxbelSlider(listener, context).getPreferredSize(), each.preferred) << each.maximum;
    }
}

TEST(TrackFills, MixTheirColors)
{
    constexpr CColor kRed(0xFF0000);
    constexpr CColor kBlue(0x0000FF);
    struct Case
    {
        TrackFill fill;
        double part;
        CColor color;
    };
    // The CMY kinds give the complement of the RGB mix: 128, 0, 128 becomes 127, 255, 127. The HSV
    // kinds read the three parts as hue, saturation and value, so halfway between hues 0 and 170
    // is 85, a green, and no saturation gives a grey of the value. A custom fill without a hook is
    // middle grey.
    for (const Case& each : std::initializer_list<Case> {
             { { kSliderFill_GradientRGB, kRed, kBlue }, 0.5, CColor(128, 0, 128) },
             { { kSliderFill_GradientCMY, kRed, kBlue }, 0.5, CColor(127, 255, 127) },
             { { kSliderFill_SolidRGB, kRed, kBlue }, 1, kRed },
             { { kSliderFill_SolidCMY, kRed, kBlue }, 1, CColor(0, 255, 255) },
             { { kSliderFill_SolidHSV, CColor(0, 255, 255), kBlue }, 1, CColor(255, 1, 0) },
             { { kSliderFill_GradientHSV, CColor(0, 255, 255), CColor(170, 255, 255) }, 0.5,
                 CColor(4, 255, 0) },
             { { kSliderFill_SolidHSV, CColor(90, 0, 77), kBlue }, 1, CColor(77, 77, 77) },
             { { kSliderFill_Custom }, 1, CColor(128, 128, 128) },
         })
        EXPECT_EQ(each.fill.colorAt(each.part), each.color) << each.fill.kind;
}

}
}
