/*
 * Presses custom buttons with a simulated mouse and checks what their parent group hears, along
 * with their value and pressed state. The fixture puts each button at the same place in the group,
 * so a test that makes several has to be rid of the earlier one first. Besides the plain click,
 * the tests cover a release elsewhere, a cancelled press, and a button or window that is deleted
 * while its message is being handled.
 */
#include "framework/controls/buttons/custom_button.h"

#include "framework/views/tracking/tracker.h"
#include "tests/framework/controls/buttons/button_group.h"

using testing::ElementsAre;

namespace Zalmo {
namespace {

class CustomButtons : public WindowFixture
{
protected:
    CCustomButton& makeButton(uint32_t kind, EButtonValue value = kOff)
    {
        return *new CCustomButton(
            group, { .frame = { 10, 10, 60, 30 }, .options = kView_TabStop }, kind, value);
    }
    // From a place on the button, 50 x 20 at (10, 10).
    void drag(const std::vector<int>& way)
    {
        // The height stays at 20, the middle of the button, so only x decides: 20 to 40 are on it,
        // 80 is beyond its right edge at 60.
        std::vector<POINT> places;
        for (const int x : way)
            places.push_back(onScreen(x, 20));
        WindowsDriver::drag(places);
        pump();
    }

    // Belongs to the window, so this reference must not be used after window.reset().
    ButtonGroup& group = *new ButtonGroup(*window);
};

TEST_F(CustomButtons, SayWhatTheirKindSays)
{
    struct Case
    {
        uint32_t kind;
        EButtonValue before;
        EButtonValue after;
        std::vector<std::string> heard;
    };
    // Push and radio buttons report a command and keep their value. A check button goes to on,
    // from off as well as from neutral, and a button of the CTA group kind says nothing.
    for (const Case& each : std::initializer_list<Case> {
             { kPushButton, kOff, kOff, { "command" } },
             { kRadioButton, kOff, kOff, { "command" } },
             { kCheckButton, kOff, kOn, { "value 1 0 0" } },
             { kCheckButton, kNeutral, kOn, { "value 1 2 2" } },
             { kCTAGroupButton, kOff, kOff, {} },
         }) {
        CCustomButton& button = makeButton(each.kind, each.before);
        click(20, 20);
        EXPECT_EQ(button.getValue(), each.after) << each.kind;
        // Taking the list empties it for the next kind.
        EXPECT_EQ(std::exchange(group.heard, {}), each.heard) << each.kind;
        EXPECT_FALSE(button.getDrawState() & CCustomButton::kPressed);
        delete &button;
    }
}

TEST_F(CustomButtons, AreClickedWhereTheMouseIsReleased)
{
    makeButton(kPushButton);
    drag({ 20, 80 });
    EXPECT_THAT(group.heard, ElementsAre());
    // Leaving the button doesn't end the press: coming back before the release still gives one
    // command.
    drag({ 20, 80, 30 });
    EXPECT_THAT(group.heard, ElementsAre("command"));
}

TEST_F(CustomButtons, AreNotClickedByACancelledPress)
{
    struct Cancelling : CCustomButton
    {
        using CCustomButton::CCustomButton;
        bool hitTest(const CPointerEvent&) const override
        {
            // Needs a running tracker, which the drag provides. Answering true keeps the pointer
            // on the button, so the missing command comes from the abort and not from a miss.
            CTracker::getCurrent()->abort();
            return true;
        }
    };
    auto& button = *new Cancelling(
        group, ViewParameters { .frame = { 10, 10, 60, 30 }, .options = kView_TabStop }, kPushButton);
    drag({ 20, 30, 40 });
    EXPECT_THAT(group.heard, ElementsAre());
    EXPECT_FALSE(button.getDrawState() & CCustomButton::kPressed);
}

TEST_F(CustomButtons, MayBeRemovedByTheirOwnMessage)
{
    for (const uint32_t kind : { kPushButton, kCheckButton }) {
        CCustomButton& button = makeButton(kind);
        // The button is deleted while it is still sending its message, once through the mouse and
        // below through press(), which must still return true.
        group.onMessage = [&] { delete &button; };
        click(20, 20);
        EXPECT_EQ(group.getChildCount(), 0u);
        CCustomButton& pressed = makeButton(kind);
        group.onMessage = [&] { delete &pressed; };
        EXPECT_TRUE(pressed.press());
        EXPECT_EQ(group.getChildCount(), 0u);
    }
    makeButton(kPushButton);
    // Here the group goes with the window, so only the window pointer is checked afterwards.
    group.onMessage = [&] { window.reset(); };
    click(20, 20);
    EXPECT_FALSE(window);
}

}
}
