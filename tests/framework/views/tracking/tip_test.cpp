/*
 * Checks when tool tips and help texts appear, what they say and when they go. Most tests make a
 * tip current by hand, move the pointer and the clock in small steps, and look for the native tip
 * window. The current tip, the switch for all tips and the help tip belong to the class and not to
 * an object, so they can carry over from one test to the next. Help texts have a fixture of their
 * own, which records what is forwarded to the windows.
 */
#include "framework/views/tracking/tip.h"

#include "framework/core/process/service.h"
#include "framework/core/process/tip_hooks.h"
#include "framework/core/process/view_hooks.h"
#include "framework/core/values/rect_math.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "standins/windows/controls.h"
#include "standins/windows/window.h"
#include "tests/framework/views/window_fixture.h"

using testing::ElementsAre;

namespace Zalmo {
namespace {

// 50 x 20, at (10, 10) in its window.
class View : public CPane
{
public:
    explicit View(CView& parent)
        : CPane(parent, { .frame = { 10, 10, 60, 30 } })
    {
    }

    CRect getTipRect(const CTip&) const override { return bounds; }
    CStr getTipText(const CTip&) override
    {
        // The answer is taken before the hook runs, so what the hook does to the text counts only
        // for the next question.
        const CStr answer = text;
        run(onQuestion);
        return answer;
    }
    // The kind serves as the text, so the tests can tell which tip has asked.
    CStr getHelpText(const CTip& tip) override { return CStr::fromUInt32(tip.getKind()); }
    HWND getFocusWindowHandle() override { return focusWindow ? focusWindow : CPane::getFocusWindowHandle(); }

    CRect bounds { 0, 0, 50, 20 };
    CStr text;
    Hook onQuestion;
    HWND focusWindow = nullptr;
};

class Tip : public CTip
{
public:
    using CTip::CTip;

    Tip& after(double seconds)
    {
        m_initialDelay = seconds;
        return *this;
    }
    Tip& lasting(double seconds)
    {
        m_autoPopTime = seconds;
        return *this;
    }
};

class ToolTips : public WindowFixture
{
protected:
    ToolTips()
    {
        // A tip of the test before would make the next one come at once.
        clock.advance(1001);
        // The tests say which tip is current, not the view under the pointer.
        window->setIgnoreMouseEvents(true);
    }
    // The switch is shared by all tests, so it is turned on again even if a test fails while it is
    // off.
    ~ToolTips() override { CTip::setTipsEnabled(true); }

    void pointAt(INT x, INT y = 15)
    {
        WindowsDriver::moveCursor(onScreen(x, y));
        WindowsDriver::putMouseMessage(window->getHandle(), WM_MOUSEMOVE, 0, onScreen(x, y));
        pump();
    }
    void press(UINT message)
    {
        WindowsDriver::putMouseMessage(window->getHandle(), message, 0, onScreen(15, 15));
        pump();
    }
    void pass(DWORD milliseconds)
    {
        // Advancing the clock alone does nothing visible; pump lets the timers that are due by
        // then take effect.
        clock.advance(milliseconds);
        pump();
    }
    static std::size_t countTipWindows()
    {
        return std::ranges::count(WindowsDriver::topLevelWindows(), u"tooltips_class32",
            [](HWND window) { return WindowsDriver::stateOf(window).className; });
    }

    View& view = *new View(*window);
};

TEST_F(ToolTips, ComeWhereThePointerRests)
{
    Tip tip(&view, "$$$/Test/Tip=Text", 1);
    CTip::setCurrent(&tip.after(0.4));
    pointAt(9);
    pass(400);
    EXPECT_FALSE(tip.isVisible());
    // The view starts at x 10, so the time spent at 9 does not count. The 0.4 seconds start here:
    // nothing after 399 milliseconds, the tip after 400.
    pointAt(10);
    pass(399);
    EXPECT_FALSE(tip.isVisible());
    pass(1);
    EXPECT_TRUE(tip.isVisible());
    EXPECT_TRUE(WindowsDriver::findText(WindowsDriver::topLevelWindows().front(), u"Text"));

    CTip::hideCurrent();
    EXPECT_EQ(countTipWindows(), 0u);
}

TEST_F(ToolTips, ComeAtOnceSoonAfterAnotherOne)
{
    // A pause of exactly 1000 milliseconds still counts as soon. The second tip has a delay of its
    // own, so it can only come at once because of the first.
    for (const auto& [pause, comesAtOnce] : { std::pair { 500, true }, { 1000, true }, { 1500, false } }) {
        Tip first(&view, "first", 1);
        Tip second(&view, "second", { 20, 0, 30, 10 }, 1);
        // The second tip covers x 30 to 40 in the window, as its part of the view starts at 20 and
        // the view at 10. That is why the pointer goes to 35 below.
        CTip::setCurrent(&first);
        pointAt(15);
        EXPECT_TRUE(first.isVisible());
        CTip::hideCurrent();
        pass(static_cast<DWORD>(pause));
        CTip::setCurrent(&second.after(0.4));
        pointAt(35);
        EXPECT_EQ(second.isVisible(), comesAtOnce) << pause;
    }
}

TEST_F(ToolTips, StayAsLongAsTheySay)
{
    // Half a second and a negative time are not taken as they are: both give 5 seconds.
    for (const auto& [asked, given] : { std::pair { 2.0, 2000 }, { 0.5, 5000 }, { -1.0, 5000 } }) {
        Tip tip(&view, "text", 1);
        CTip::setCurrent(&tip.lasting(asked));
        pointAt(15);
        pass(static_cast<DWORD>(given - 1));
        EXPECT_TRUE(tip.isVisible()) << asked;
        pass(1);
        EXPECT_FALSE(tip.isVisible()) << asked;
    }
}

TEST_F(ToolTips, GoWithAKeyOrAClick)
{
    for (const UINT message : { WM_LBUTTONDOWN, WM_MOUSEWHEEL, WM_KEYDOWN, WM_CHAR }) {
        Tip tip(&view, "text", 1);
        CTip::setCurrent(&tip);
        pointAt(15);
        EXPECT_TRUE(tip.isVisible());
        press(message);
        EXPECT_FALSE(tip.isVisible()) << message;
        // The first press only hides the tip. The second one finds it hidden and makes it give up
        // being the current one.
        EXPECT_EQ(CTip::getCurrent(), &tip);
        press(message);
        EXPECT_EQ(CTip::getCurrent(), nullptr);
    }
}

TEST_F(ToolTips, AskTheirOwnerForTheText)
{
    auto tip = std::make_unique<CTip>(&view, "", 1);
    CTip::setCurrent(tip.get());
    pointAt(15);
    EXPECT_FALSE(tip->isVisible()) << "nothing to say";

    view.text = "answer";
    // The pointer has to leave the view and come back, so that the owner is asked again.
    pointAt(5);
    pointAt(15);
    EXPECT_TRUE(tip->isVisible());
    EXPECT_TRUE(WindowsDriver::findText(WindowsDriver::topLevelWindows().front(), u"answer"));

    CTip::hideCurrent();
    CTip::setCurrent(tip.get());
    // Deletes the tip in the middle of its own question. The answer still arrives, but no window
    // may appear for it.
    view.onQuestion = [&] { tip.reset(); };
    pointAt(15);
    EXPECT_FALSE(tip);
    EXPECT_EQ(countTipWindows(), 0u);
}

TEST_F(ToolTips, NeedAPlace)
{
    CTip homeless;
    CTip::setCurrent(&homeless);
    EXPECT_EQ(countTipWindows(), 0u);

    CTip tip(&view, "text", 1);
    // Leaves the rectangle without any width, so there is no place to point at.
    view.bounds.right = 0;
    CTip::setCurrent(&tip);
    EXPECT_EQ(countTipWindows(), 0u);

    view.bounds.right = 50;
    // The view keeps its rectangle but is in no window now, so even a direct call to show has no
    // effect.
    window->removeChild(&view);
    tip.show(true);
    EXPECT_EQ(countTipWindows(), 0u);
    window->appendChild(&view);
    tip.show(true);
    EXPECT_EQ(countTipWindows(), 1u);
}

TEST_F(ToolTips, BelongToANativeControl)
{
    view.focusWindow =
        WindowsDriver::openWindow({ .parent = window->getHandle(), .place = { 100, 100, 120, 120 } });
    CTip tip(&view, "text", 1);
    CTip::setCurrent(&tip);
    pointAt(15);
    EXPECT_FALSE(tip.isVisible());
    // The tip follows the mouse in the native window, not in the view: (105, 105) lies outside the
    // view, and the move over the view above did nothing.
    WindowsDriver::putMouseMessage(view.focusWindow, WM_MOUSEMOVE, 0, onScreen(105, 105));
    pump();
    EXPECT_TRUE(tip.isVisible());
}

TEST_F(ToolTips, CountInTheUnitsOfTheInterface)
{
    ZalmoSDKWrapper& wrapper = ZalmoSDKWrapper::instance();
    const ZalmoSDKWrapper::Scales before = wrapper.overrideScales(2);
    CTip tip(&view, "text", 1);
    CTip::setCurrent(&tip);
    // At scale 2 the pixel 19 is at 9.5, just before the view, and 119 is at 59.5, just inside it.
    // Counted in pixels, both results would be the other way round.
    pointAt(19, 30);
    EXPECT_FALSE(tip.isVisible());
    pointAt(119, 30);
    EXPECT_TRUE(tip.isVisible());
    wrapper.restoreScales(before);
}

TEST_F(ToolTips, CanBeSwitchedOff)
{
    CTip tip(&view, "text", 1);
    CTip::setCurrent(&tip);
    tipHooks.setEnabled(false);
    // Switching off drops the current tip, and switching on does not bring it back. It has to be
    // set again.
    EXPECT_EQ(CTip::getCurrent(), nullptr);
    CTip::setCurrent(&tip);
    EXPECT_EQ(CTip::getCurrent(), nullptr);
    EXPECT_EQ(countTipWindows(), 0u);
    tipHooks.setEnabled(true);
    CTip::setCurrent(&tip);
    EXPECT_EQ(CTip::getCurrent(), &tip);
}

TEST_F(ToolTips, ComeFromTheViewUnderThePointer)
{
    window->setIgnoreMouseEvents(false);
    CPane shown(*window, { .frame = { 60, 10, 100, 30 } });
    shown.addTip("plain", CView::kTip_Plain);
    shown.addTip("disabled", CView::kTip_Disabled);
    const auto textShown = [&](const char16_t* text) {
        pointAt(70);
        pointAt(71);
        const HWND front = WindowsDriver::topLevelWindows().front();
        return WindowsDriver::findText(front, text).has_value();
    };
    EXPECT_TRUE(textShown(u"plain"));
    pointAt(5);
    EXPECT_EQ(countTipWindows(), 0u);
    shown.disable();
    EXPECT_TRUE(textShown(u"disabled"));
    pointAt(5);
    // Covers x 60 to 80 in the window, so the pointer at 70 is in it. There it comes before the
    // tip for the whole disabled view.
    shown.addTipForRect("a part", { 0, 0, 20, 20 }, CView::kTip_Disabled);
    EXPECT_TRUE(textShown(u"a part"));
}

// Writes down what the windows would show as help; a text of no view ends with a full stop.
class HelpText : public testing::Test, protected CProcess
{
protected:
    void forwardToWindow(const CStr& text, CView* of) override
    {
        shown.push_back(text.toStdString() + (of ? "" : "."));
    }

    // Runs before the members are destroyed, so the services go while the window still exists.
    ~HelpText() override { CService::destroyAll(); }

    CWindow window { this, WindowParameters() };
    View& view = *new View(window);
    std::vector<std::string> shown;
};

TEST_F(HelpText, IsThatOfTheHelpTip)
{
    auto tip = std::make_unique<CTip>(&view, "$$$/Test/Help=Help", 10);
    CTip::setHelpTip(tip.get());
    // Setting the same tip again forwards nothing.
    CTip::setHelpTip(tip.get());
    CTip asking(&view, "", 11);
    CTip::setHelpTip(&asking);
    // The tip is no longer the help tip, so releasing it must leave the text of the other one
    // alone.
    CTip::releaseHelpTip(*tip);
    EXPECT_THAT(shown, ElementsAre("Help", "11"));

    CTip::setHelpTip(tip.get());
    tip.reset();
    CTip::clearHelpText();
    // Deleting the help tip and clearing the text give one empty text together, not two.
    EXPECT_THAT(shown, ElementsAre("Help", "11", "Help", "."));
    EXPECT_EQ(CTip::getHelpTip(), nullptr);
}

}
}
