/*
 * Turns dials and drags sliders with the mouse and compares the values and messages that follow. A
 * CAngleSlider makes a value of the direction in which the mouse lies from its middle. A
 * CEditSlider joins a number field and a slider, and a change to one has to reach the other. In
 * the messages 6 opens a drag, 7 tells a change on the way, 2 a changed result and 8 the end.
 */
#include "framework/controls/text/static_text.h"
#include "framework/drawing/draw_tools.h"
#include "framework/panes/values/angle_slider.h"
#include "framework/panes/values/edit_slider.h"
#include "framework/views/builders/build_context.h"
#include "standins/windows/input.h"
#include "tests/framework/controls/value_fixture.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace Zalmo {
namespace {

using AngleSliders = ValueControls;

TEST_F(AngleSliders, FollowTheMouseAroundTheMiddle)
{
    // Angles start at the right and grow against the clock unless kAngleSlider_CW turns them
    // round. The offset moves the start: with 90 the top reads 0.
    struct Case
    {
        CAngleSlider::Dial dial;
        CPoint place;
        double value;
    };
    // The middle is at 28, 28.
    for (const Case& each : std::initializer_list<Case> {
             { {}, { 40, 28 }, 0 },
             { {}, { 28, 16 }, 90 },
             { {}, { 16, 28 }, 180 },
             { { .options = kAngleSlider_CW }, { 28, 16 }, 270 },
             { { .offset = 90 }, { 28, 16 }, 0 },
             { { .offset = 90 }, { 16, 28 }, 90 },
             // In the gap the nearer end counts: 270 and 0 are the ends.
             { { .range = 270 }, { 30, 40 }, 270 },
             { { .range = 270 }, { 40, 30 }, 0 },
         }) {
        CAngleSlider slider(
            listener, { .frame = { 10, 10, 46, 46 }, .id = "angle" }, each.dial, { 45, 0, 360 });
        clickAt(each.place);
        const double range = each.dial.range;
        // The table holds angles. A dial of 270 degrees spreads the values 0 to 360 over its
        // range, so its end stands for 270 * 360 / 270 = 360.
        EXPECT_NEAR(slider.getValue(), range < 360 ? each.value * 360 / range : each.value, 0.001);
    }
}

TEST_F(AngleSliders, TellWhatHappens)
{
    auto& slider =
        *new CAngleSlider(listener, { .frame = { 10, 10, 46, 46 }, .id = "angle" }, {}, { 0, 0, 360 });
    // This place means 0, which the slider has already, so no 2 is heard.
    EXPECT_THAT(clickAt({ 40, 28 }), ElementsAre("6: 0 0 0", "8: 0 0 0"));
    EXPECT_THAT(
        drag({ { 40, 28 }, { 28, 16 } }), ElementsAre("6: 0 0 0", "7: 90 0 0", "2: 90 0 0", "8: 90 0 0"));
    // Values outside are moved by whole laps, 400 to 40 and -10 to 350, but 360 itself does not
    // become 0.
    for (const auto& [value, turned] : { std::pair { 400, 40 }, { -10, 350 }, { 360, 360 } }) {
        slider.setValue(value);
        EXPECT_EQ(slider.getValue(), turned);
    }
    // The limits may run the other way.
    slider.setValues({ 400, 360, 0 });
    EXPECT_EQ(slider.getValue(), 40);
    // With the limits reversed the bottom reads 90 and the top 270. In the second 7 the middle
    // number is the step before, while the last one keeps the 40 from before the drag.
    EXPECT_THAT(drag({ { 28, 40 }, { 28, 16 } }),
        ElementsAre("6: 40 40 40", "7: 90 40 40", "7: 270 90 40", "2: 270 40 40", "8: 270 40 40"));
    // A listener may take the slider away.
    listener.onMessage = [&] {
        listener.onMessage = {};
        delete &slider;
    };
    // The first message already deletes the slider, so the rest of the drag goes on without it.
    drag({ { 40, 28 }, { 28, 16 }, { 16, 28 } });
}

TEST_F(AngleSliders, LetGoWhereTheMouseIsTooFar)
{
    struct Dial : CAngleSlider
    {
        using CAngleSlider::CAngleSlider;
        bool isNearDial(CDoublePoint point) const override { return point.x < 50; }
    };
    Dial slider(listener, { .frame = { 10, 10, 46, 46 }, .id = "angle" }, {}, { 10, 0, 360 });
    // The first place turns the dial to 90. The second is too far off, so the value returns to 10,
    // and as nothing has changed in the end, 8 comes without a 2.
    EXPECT_THAT(drag({ { 28, 16 }, { 90, 16 } }),
        ElementsAre("6: 10 10 10", "7: 90 10 10", "7: 10 90 10", "8: 10 10 10"));
    EXPECT_EQ(slider.currentAngle(), 10);
}

TEST_F(AngleSliders, ArePaleWhileNobodyCanTurnThem)
{
    CAngleSlider slider(listener, { .frame = { 10, 10, 46, 46 } }, {}, { 45, 0, 360 });
    // Handles waiting messages and paints before taking the picture, so that it shows the state
    // just set.
    const auto look = [&] {
        pump();
        window->update();
        return WindowsDriver::pictureOf(window->getHandle()).pixels;
    };
    const auto enabled = look();
    slider.disable();
    EXPECT_TRUE(look() != enabled);
    slider.enable();
    EXPECT_TRUE(look() == enabled);
}

class EditSliders : public ValueControls
{
protected:
    EditSliders()
    {
        context.define("view_id", "compound").define("slider_maximum", 80).define("slider_value", 20);
        context.define("number_format", kNumber_Integer).define("text_digits", 2);
        context.attributes.left = context.attributes.top = 0;
        context.attributes.width = 93;
        context.attributes.height = 40;
    }
    CBuildContext context;
};

TEST_F(EditSliders, KeepFieldAndSliderTogether)
{
    auto& slider = *new CEditSlider(listener, context);
    EXPECT_STREQ(slider.getField()->getEditText().utf8(), "20");
    // The thumb's middle is at 26 and a pixel is one.
    EXPECT_THAT(drag({ { 26, 35 }, { 36, 35 } }),
        ElementsAre("1", "6: 20 20 20", "7: 30 20 20", "2: 30 20 20", "8: 30 20 20"));
    EXPECT_STREQ(slider.getField()->getEditText().utf8(), "30");
    EXPECT_TRUE(slider.getField()->isTarget());

    EXPECT_THAT(press(VK_UP), ElementsAre("3: 31 30 30"));
    WindowsDriver::type(u"55\r");
    pump();
    EXPECT_THAT(takeHeard(), ElementsAre("4: 5 31 31", "4: 55 5 5", "5: 55 55 55"));
    EXPECT_EQ(slider.getSlider()->getValue(), 55);
    slider.setValue(3);
    EXPECT_EQ(slider.getSlider()->getValue(), 3);
    // A value set by the program moves both parts without a message.
    EXPECT_THAT(takeHeard(), IsEmpty());

    // What is set on the slider counts for the field, too.
    slider.getSlider()->setDefaultValue(70);
    // At the value 3 the thumb's middle is at 6 + 3 = 9, so this double click lands on the thumb
    // and restores the default.
    WindowsDriver::click(onScreen(9, 35), VK_LBUTTON, 2);
    pump();
    EXPECT_EQ(slider.getValue(), 70);
    EXPECT_STREQ(slider.getField()->getEditText().utf8(), "70");
}

TEST_F(EditSliders, AreChangedByDraggingTheirLabel)
{
    auto& slider = *new CEditSlider(listener, context);
    auto& label = *new CStaticText(slider, { .frame = slider.getInteriorRect(CEditSlider::kLeft) },
        { .text = "Size", .font = CDrawTools::instance(true)->getUIFont() });
    slider.initializeTree();
    EXPECT_EQ(label.findScrubTarget(), &slider);
    static_cast<CView&>(slider).setTrackingFlag();
    // The flag set on the whole reaches its parts, the label added from outside included.
    for (const CView* part :
        std::initializer_list<const CView*> { slider.getField(), slider.getSlider(), &label })
        EXPECT_TRUE(part->hasTrackingFlag());
    // Five pixels along the label add five to the 20 from the context.
    drag({ { 15, 8 }, { 20, 8 } });
    EXPECT_EQ(slider.getValue(), 25);
}

}
}
