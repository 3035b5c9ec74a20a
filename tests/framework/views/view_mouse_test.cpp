/*
 * Sends simulated mouse input through a window and checks which pane hears of it, and as what.
 * Each pane writes its name and the event into a shared list, and `heardWhen` returns what one
 * action added to it. Input arrives through the message queue, so the helpers pump after each
 * step; without that, nothing would have been heard yet. The tests cover counting clicks, finding
 * the view under the pointer, the keyboard target, capture and views that vanish under the mouse.
 */
#include "framework/core/values/framework_ids.h"
#include "standins/windows/input.h"
#include "tests/framework/views/window_fixture.h"

using testing::ElementsAre;

namespace Zalmo {
namespace {

class Clicked : public CPane
{
public:
    Clicked(CView& parent, std::string name, const CRect& frame, std::vector<std::string>& heard,
        uint32_t options = 0)
        : CPane(parent, { .frame = frame, .options = options })
        , m_name(std::move(name))
        , m_heard(heard)
    {
    }
    void primaryMouseDown(const CMouseEvent&) override { say("down"); }
    void primaryMouseUp(const CMouseEvent&) override { say("up"); }
    void contextMouseDown(const CMouseEvent&) override { say("context"); }
    bool primaryMultiClick(const CMouseEvent&, uint32_t count) override
    {
        say("click " + std::to_string(count));
        // False turns the click down, and the view then gets it as a plain press too.
        return takesMultiClicks;
    }
    void mouseEnter(const CPointerEvent&) override { say("enter"); }
    void mouseLeave() override { say("leave"); }

    bool takesMultiClicks = true;

private:
    // Names bring their own trailing space, so a view without a name logs the bare event.
    void say(const std::string& what) { m_heard.push_back(m_name + what); }

    std::string m_name;
    std::vector<std::string>& m_heard;
};

class ViewMouse : public WindowFixture
{
protected:
    std::vector<std::string> heardWhen(const Hook& action)
    {
        heard.clear();
        action();
        // Also delivers what the action has only set off, such as the new look for the pointer
        // after a view is hidden.
        pump();
        return std::exchange(heard, {});
    }
    void moveTo(INT x, INT y)
    {
        WindowsDriver::moveMouse(onScreen(x, y));
        pump();
    }
    // Presses one after the other.
    void press(INT x, DWORD millisecondsLater, INT button = VK_LBUTTON)
    {
        // The time passes before the press, so the argument is the distance to the press before
        // it.
        clock.advance(millisecondsLater);
        moveTo(x, 20);
        WindowsDriver::pressButton(button);
        // Handles the press before the button comes up again.
        pump();
        WindowsDriver::releaseButton(button);
        pump();
    }

    std::vector<std::string> heard;
};

TEST_F(ViewMouse, CountsClicksThatBelongTogether)
{
    Clicked view(*window, "", { 0, 0, 100, 80 }, heard);
    // Moves in beforehand, so that "enter" is not part of the first list.
    moveTo(20, 20);
    EXPECT_THAT(heardWhen([&] {
        // A second's pause separates each row of clicks from the one before.
        press(20, 1000);
        press(22, 200);
        press(22, 200);
    }),
        ElementsAre("down", "up", "click 2", "up", "click 3", "up"));
    EXPECT_THAT(heardWhen([&] {
        press(20, 1000);
        // 3 pixels from the last press is too far, where 2 still counted. The next one is at the
        // same place, but 600 ms later.
        press(23, 200);
        press(23, 600);
    }),
        ElementsAre("down", "up", "down", "up", "down", "up"))
        << "too far, too late";
    EXPECT_THAT(heardWhen([&] {
        press(20, 1000);
        // A press of the other button in between breaks the row, even at the same place and in
        // time.
        press(20, 100, VK_RBUTTON);
        press(20, 100);
    }),
        ElementsAre("down", "up", "context", "down", "up"));
    view.takesMultiClicks = false;
    EXPECT_THAT(heardWhen([&] {
        press(20, 1000);
        press(20, 100);
    }),
        ElementsAre("down", "up", "click 2", "down", "up"));
}

TEST_F(ViewMouse, MayCountReleases)
{
    Clicked view(*window, "", { 0, 0, 100, 80 }, heard, kView_MultiOnMouseUp);
    moveTo(20, 20);
    EXPECT_THAT(heardWhen([&] {
        press(20, 1000);
        press(20, 200);
    }),
        ElementsAre("down", "up", "down", "click 2"));
}

TEST_F(ViewMouse, GoesToTheViewInFront)
{
    // Children made first lie in front, so "blind" and "disabled" both cover parts of "covered".
    Clicked back(*window, "back ", { 0, 0, 100, 80 }, heard);
    auto& blind = *new Clicked(back, "blind ", { 0, 0, 30, 30 }, heard, kView_IgnoreMouseEvents);
    auto& disabled = *new Clicked(back, "disabled ", { 30, 0, 60, 30 }, heard, kView_Disabled);
    new Clicked(back, "covered ", { 10, 0, 60, 30 }, heard);
    moveTo(90, 70);
    EXPECT_THAT(heardWhen([&] { press(70, 1000); }), ElementsAre("back down", "back up"));
    // Pointer and press part ways at 40: the disabled pane gets the press, but "enter" goes to the
    // one behind it.
    EXPECT_THAT(heardWhen([&] { press(40, 1000); }),
        ElementsAre("back leave", "covered enter", "disabled down", "disabled up"))
        << "a disabled view decides itself what to do with a press";
    disabled.hide();
    EXPECT_THAT(heardWhen([&] { press(40, 1000); }), ElementsAre("covered down", "covered up"));
    blind.hide();
    // "covered" begins at 10, so with the blind pane hidden the point 5 belongs to the back.
    EXPECT_THAT(heardWhen([&] { press(5, 1000); }),
        ElementsAre("covered leave", "back enter", "back down", "back up"));
}

TEST_F(ViewMouse, TakesTheKeyboardAlongUnlessItMayNot)
{
    struct Field : CPane
    {
        using CPane::CPane;
        // Keeps the keyboard whenever it is merely asked, which makes the first click below fail
        // to move the target.
        bool allowResignTarget(Resign resign) override { return resign == Resign::Force; }
    } field(*window, { .frame = { 0, 40, 50, 60 }, .options = kView_TabStop });
    Clicked other(*window, "other ", { 0, 0, 50, 30 }, heard, kView_Bullseye);
    field.takeTarget(Resign::Ask);
    // No "down" is heard: the press is dropped because the field won't give up the keyboard,
    // though the release still arrives.
    EXPECT_THAT(heardWhen([&] { click(10, 20); }), ElementsAre("other enter", "other up"));
    EXPECT_TRUE(field.isTarget());
    // With this set the press goes through and the view becomes the target, although the field's
    // answer is unchanged.
    other.setSupressSurrenders(true);
    EXPECT_THAT(heardWhen([&] { click(10, 20); }), ElementsAre("other down", "other up"));
    EXPECT_TRUE(other.isTarget());
}

TEST_F(ViewMouse, CanBeHeldByAWindow)
{
    window->setCapture();
    EXPECT_EQ(GetCapture(), window->getHandle());
    window->releaseCapture();
    EXPECT_EQ(GetCapture(), nullptr);
}

TEST_F(ViewMouse, LeavesWhatGoesAway)
{
    Clicked back(*window, "back ", { 0, 0, 100, 80 }, heard);
    auto& front = *new Clicked(back, "front ", { 0, 0, 30, 30 }, heard);
    moveTo(5, 5);
    // The pointer is over the next one as soon as the window looks again.
    EXPECT_THAT(heardWhen([&] { front.hide(); }), ElementsAre("front leave", "back enter"));
    front.show();
    // Puts the pointer over the front pane again, so that the deletion hits the view it is over.
    EXPECT_THAT(heardWhen([&] { moveTo(6, 6); }), ElementsAre("back leave", "front enter"));
    delete &front;
    // What is remembered as the view under the mouse must not outlive the view itself.
    EXPECT_FALSE(CView::getMouseOverView());
}

}
}
