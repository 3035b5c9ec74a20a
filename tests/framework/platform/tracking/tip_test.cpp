/*
 * Checks when tool tips come and go, what text they show, and how help text reaches the windows.
 * The tests set a current tip, move the pointer and advance a clock by hand; pumping messages
 * after each step lets the tip react. View supplies the tip's place and text, and the fixture
 * supplies the window through ViewHooks and passes the control's requests for text on to CTip. The
 * current tip, the help tip and the on-off switch are shared by the whole process, so the fixture
 * puts things back after each test.
 */
#include "framework/platform/tracking/tip.h"

#include "framework/core/process/service.h"
#include "framework/core/process/tip_hooks.h"
#include "framework/core/process/view_hooks.h"
#include "framework/core/values/rect_math.h"
#include "framework/platform/tracking/tipped_view.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "standins/windows/controls.h"
#include "standins/windows/window.h"
#include "tests/framework/core/process_fixture.h"

using testing::ElementsAre;

namespace Zalmo {
namespace {

// 50 x 20, at (10, 10) in its window.
class View : public TippedView
{
public:
    explicit View(HWND focusWindow)
        : focusWindow(focusWindow)
    {
    }

    CView& getView() override { return reinterpret_cast<CView&>(*this); }
    void getTipRect(const CTip&, CRect& rect) const override { rect = bounds; }
    void localToWindowRect(CRect& rect) const override { rect = movedRect(rect, 10, 10); }
    void getTipText(const CTip&, CStr& result) override
    {
        // The text is written before the hook runs, since the hook may destroy the tip that is
        // asking.
        result = text;
        run(onQuestion);
    }
    void getHelpText(const CTip& tip, CStr& result) override { result = CStr::fromUInt32(tip.getKind()); }
    HWND getFocusWindowHandle() override { return focusWindow; }

    CRect bounds { 0, 0, 50, 20 };
    CStr text;
    Hook onQuestion;
    HWND focusWindow;
};

// Opens the two times to the tests, in seconds, while the clock counts milliseconds. The setters
// return the tip, so that they fit into the call of setCurrent.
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

class ToolTips : public ProcessFixture, protected ViewHooks
{
protected:
    ToolTips()
    {
        install(this);
        // A tip of the test before would make the next one come at once.
        clock.advance(1001);
    }
    ~ToolTips() override
    {
        // The hooks point to this fixture, so they must be taken out before it is gone.
        install(nullptr);
        CTip::setTipsEnabled(true);
        CService::destroyAll();
    }
    HWND getWindowHandle(const CView&) override { return window; }

    static LRESULT handleMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
    {
        auto* header = reinterpret_cast<NMHDR*>(lParam);
        // The message is checked first, because lParam points to an NMHDR only for WM_NOTIFY.
        if (message != WM_NOTIFY || header->code != TTN_GETDISPINFOW)
            return DefWindowProcW(window, message, wParam, lParam);
        CTip::onGetDisplayInfo(*reinterpret_cast<NMTTDISPINFOW*>(header));
        return 0;
    }

    void pointAt(INT x, INT y = 15)
    {
        // The cursor and the message are set to the same place, so a tip finds the pointer there
        // whichever of them it goes by.
        WindowsDriver::moveCursor({ x, y });
        WindowsDriver::putMouseMessage(window, WM_MOUSEMOVE, 0, { x, y });
        pump();
    }
    void press(UINT message)
    {
        WindowsDriver::putMouseMessage(window, message, 0, { 15, 15 });
        pump();
    }
    void pass(DWORD milliseconds)
    {
        clock.advance(milliseconds);
        pump();
    }
    static std::size_t countTipWindows()
    {
        return std::ranges::count(WindowsDriver::topLevelWindows(), u"tooltips_class32",
            [](HWND window) { return WindowsDriver::stateOf(window).className; });
    }

    // Must stay above `view`, which is initialized with this handle.
    HWND window = openTestWindow(&handleMessage);
    View view { window };
};

TEST_F(ToolTips, ComeWhereThePointerRests)
{
    Tip tip(&view, "$$$/Test/Tip=Text", 1);
    CTip::setCurrent(&tip.after(0.4));
    // The view spans 10 to 60 across, so 9 is just outside and no time counts there. From 10 on,
    // the tip needs its full 400 milliseconds.
    pointAt(9);
    pass(400);
    EXPECT_FALSE(tip.isVisible());
    pointAt(10);
    pass(399);
    EXPECT_FALSE(tip.isVisible());
    pass(1);
    EXPECT_TRUE(tip.isVisible());
    // What is shown is the part of the text after the equals sign.
    EXPECT_TRUE(WindowsDriver::findText(WindowsDriver::topLevelWindows().front(), u"Text"));

    CTip::hideCurrent();
    EXPECT_EQ(countTipWindows(), 0u);
}

TEST_F(ToolTips, ComeAtOnceSoonAfterAnotherOne)
{
    // Up to 1000 milliseconds after a tip has gone, the next one skips its delay of 0.4 seconds;
    // after 1500 it has to wait again.
    for (const auto& [pause, comesAtOnce] : { std::pair { 500, true }, { 1000, true }, { 1500, false } }) {
        Tip first(&view, "first", 1);
        // This tip has a rectangle of its own, 30 to 40 across in the window, so the pointer at 35
        // hits it.
        Tip second(&view, "second", { 20, 0, 30, 10 }, 1);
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
    // Two seconds are taken as asked, but 0.5 and -1 both fall back to five seconds.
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
        // The first key or click hides the tip but leaves it current; the second one, with nothing
        // left to hide, drops it.
        press(message);
        EXPECT_FALSE(tip.isVisible()) << message;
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
    // The pointer has to leave and come back before the owner is asked again, as the first
    // question found no text.
    pointAt(5);
    pointAt(15);
    EXPECT_TRUE(tip->isVisible());
    EXPECT_TRUE(WindowsDriver::findText(WindowsDriver::topLevelWindows().front(), u"answer"));

    CTip::hideCurrent();
    CTip::setCurrent(tip.get());
    // The owner destroys the tip while it is being asked. Showing must then stop without touching
    // the tip, and no window may stay behind.
    view.onQuestion = [&] { tip.reset(); };
    pointAt(15);
    EXPECT_FALSE(tip);
    EXPECT_EQ(countTipWindows(), 0u);
}

TEST_F(ToolTips, NeedAPlace)
{
    // Three things can be missing: a view, a width above zero, and a window. As soon as all are
    // there, the same tip can be shown.
    CTip homeless;
    CTip::setCurrent(&homeless);
    EXPECT_EQ(countTipWindows(), 0u);

    CTip tip(&view, "text", 1);
    view.bounds.right = 0;
    CTip::setCurrent(&tip);
    EXPECT_EQ(countTipWindows(), 0u);

    view.bounds.right = 50;
    // getWindowHandle returns this member, so clearing it leaves the view without a window.
    const HWND place = std::exchange(window, nullptr);
    tip.show(true);
    EXPECT_EQ(countTipWindows(), 0u);
    window = place;
    tip.show(true);
    EXPECT_EQ(countTipWindows(), 1u);
}

TEST_F(ToolTips, BelongToANativeControl)
{
    // The view now names a child window as its focus window, so the tip listens there, and the
    // pointer over the view's own rectangle in the parent does nothing.
    view.focusWindow = WindowsDriver::openWindow({ .parent = window, .place = { 100, 100, 120, 120 } });
    CTip tip(&view, "text", 1);
    CTip::setCurrent(&tip);
    pointAt(15);
    EXPECT_FALSE(tip.isVisible());
    WindowsDriver::putMouseMessage(view.focusWindow, WM_MOUSEMOVE, 0, { 105, 105 });
    pump();
    EXPECT_TRUE(tip.isVisible());
}

TEST_F(ToolTips, CountInTheUnitsOfTheInterface)
{
    ZalmoSDKWrapper& wrapper = ZalmoSDKWrapper::instance();
    const ZalmoSDKWrapper::Scales before = wrapper.overrideScales(2);
    CTip tip(&view, "text", 1);
    CTip::setCurrent(&tip);
    // At a scale of 2 the view spans 20 to 120 pixels across: 19 is just outside, and 119, far
    // outside when unscaled, is inside.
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
    // Switching off drops the current tip, and a tip set meanwhile is ignored, not remembered; it
    // has to be set again later.
    tipHooks.setEnabled(false);
    EXPECT_EQ(CTip::getCurrent(), nullptr);
    CTip::setCurrent(&tip);
    EXPECT_EQ(CTip::getCurrent(), nullptr);
    EXPECT_EQ(countTipWindows(), 0u);
    tipHooks.setEnabled(true);
    CTip::setCurrent(&tip);
    EXPECT_EQ(CTip::getCurrent(), &tip);
}

// Writes down what the windows would show as help; a text of no view ends with a full stop.
class HelpText : public testing::Test, protected CProcess
{
protected:
    void forwardToWindow(const CStr& text, CView* of) override
    {
        shown.push_back(text.toStdString() + (of ? "" : "."));
    }

    View view { nullptr };
    std::vector<std::string> shown;
};

TEST_F(HelpText, IsThatOfTheHelpTip)
{
    auto tip = std::make_unique<CTip>(&view, "$$$/Test/Help=Help", 10);
    CTip::setHelpTip(tip.get());
    // Setting the same help tip again writes nothing, so "Help" appears once.
    CTip::setHelpTip(tip.get());
    // With an empty text the view is asked, and it answers with the tip's kind, 11.
    CTip asking(&view, "", 11);
    CTip::setHelpTip(&asking);
    // `tip` is no longer the help tip, so releasing it must not clear the text of `asking`.
    CTip::releaseHelpTip(*tip);
    EXPECT_THAT(shown, ElementsAre("Help", "11"));

    CTip::setHelpTip(tip.get());
    // Destroying the current help tip and then clearing the text write one full stop between them,
    // and no pointer to the dead tip remains.
    tip.reset();
    CTip::clearHelpText();
    EXPECT_THAT(shown, ElementsAre("Help", "11", "Help", "."));
    EXPECT_EQ(CTip::getHelpTip(), nullptr);
}

}
}
