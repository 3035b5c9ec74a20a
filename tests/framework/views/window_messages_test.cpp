/*
 * Feeds native Windows messages to a fixture window and checks what comes out at a logging pane, a
 * tracker and a native control. Some messages go straight in through SendMessageW; others are put
 * in by WindowsDriver and handled when pump or a tracking loop runs. The pane's hooks run in the
 * middle of a message, so a test can close the window there or begin a nested tracking loop.
 * Driver places are on the screen, while the panes count from the window's inner origin.
 */
#include "framework/core/values/framework_ids.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "framework/views/native_control.h"
#include "framework/views/tracking/tracker.h"
#include "standins/windows/controls.h"
#include "standins/windows/painting.h"
#include "standins/windows/window.h"
#include "tests/framework/views/window_fixture.h"

using testing::ElementsAre;

namespace Zalmo {
namespace {

// Fills the window and writes down what the mouse does.
class View : public CPane
{
public:
    explicit View(CView& parent)
        : CPane(parent, { .frame = { 0, 0, 100, 80 } })
    {
    }

    // Logs the axis, the signed count and the unit, as in "y-3 lines". A value of axes that isn't
    // exactly kWheel_Horizontal is logged as y.
    bool mouseWheel(const CPointerEvent& event, uint32_t axes, int32_t count) override
    {
        const char* axis = axes == kWheel_Horizontal ? "x" : "y";
        const char* unit = event.modifiers.has(CKeyModifiers::kPageScroll) ? " pages" : " lines";
        log.push_back(axis + std::to_string(count) + unit);
        return true;
    }
    // The event is stored first, so that the hook can read presses.back(). Nothing follows the
    // hook, because it may destroy the window.
    void primaryMouseDown(const CMouseEvent& event) override
    {
        presses.push_back(event);
        run(onPress);
    }
    void draw(const CPaintRecord& record) override
    {
        if (onDraw)
            onDraw(record.region);
    }
    void backwardMouseDown(const CMouseEvent&) override { log.push_back("backward"); }
    void forwardMouseUp(const CMouseEvent&) override { log.push_back("forward"); }

    std::vector<std::string> log;
    std::vector<CMouseEvent> presses;
    Hook onPress;
    std::function<void(const CRegion&)> onDraw;
};

class WindowMessages : public WindowFixture
{
protected:
    LRESULT send(UINT message, WPARAM wParam = 0, LPARAM lParam = 0)
    {
        return SendMessageW(window->getHandle(), message, wParam, lParam);
    }

    // Made after the base class, so the fixture's window exists already. A test that deletes it
    // may not use it again.
    View& view = *new View(*window);
};

TEST_F(WindowMessages, TurnTheWheel)
{
    // One notch is a delta of 120, and the sign turns round: 120 with 3 lines gives -3, and -240
    // gives 6. Half a notch would be 1.5 lines and counts as 1. Shift changes the axis, Control
    // changes lines to pages, and a line setting of UINT32_MAX also means one page for each notch.
    struct Case
    {
        INT delta;
        WORD held;
        UINT lines;
        const char* result;
    };
    for (const Case& given : {
             Case { 120, 0, 3, "y-3 lines" },
             Case { -240, 0, 3, "y6 lines" },
             Case { 60, 0, 3, "y-1 lines" },
             Case { 120, MK_SHIFT, 3, "x-3 lines" },
             Case { 120, MK_CONTROL, 3, "y-1 pages" },
             Case { -120, 0, UINT32_MAX, "y1 pages" },
         }) {
        WindowsDriver::setMouseSettings({ .wheelLines = given.lines });
        const POINT place = onScreen(50, 40);
        // The delta is made unsigned before the shift, so -240 lands in the high word as 0xFF10.
        // The place is in screen coordinates, as this message demands.
        send(WM_MOUSEWHEEL, static_cast<WPARAM>(static_cast<uint32_t>(given.delta) << 16 | given.held),
            MAKELPARAM(place.x, place.y));
        // The exchange empties the log, so each case is compared with its own entry only.
        EXPECT_THAT(std::exchange(view.log, {}), ElementsAre(given.result));
    }
}

TEST_F(WindowMessages, TellTheButtonsApart)
{
    send(WM_XBUTTONDOWN, XBUTTON1 << 16, MAKELPARAM(10, 10));
    send(WM_XBUTTONUP, XBUTTON2 << 16, MAKELPARAM(10, 10));
    // The high word names the button; 3 is neither XBUTTON1 nor XBUTTON2, so it must leave no
    // entry.
    send(WM_XBUTTONDOWN, 3 << 16, MAKELPARAM(10, 10));
    EXPECT_THAT(view.log, ElementsAre("backward", "forward"));
}

TEST_F(WindowMessages, MayCloseOrDeleteTheWindow)
{
    view.onPress = [&] { window->stop(); };
    click(10, 10);
    EXPECT_FALSE(window->isOpen());
    delete &view;

    window->start();
    auto& next = *new View(*window);
    // Here the window is destroyed while its own mouse message is still being handled, and the
    // click must nevertheless return.
    next.onPress = [&] { window.reset(); };
    click(10, 10);
    EXPECT_FALSE(window);
}

TEST_F(WindowMessages, CountInTheUnitsOfTheInterface)
{
    ZalmoSDKWrapper& wrapper = ZalmoSDKWrapper::instance();
    // The wrapper is shared by the whole program, so the old scales are kept and put back at the
    // end.
    const ZalmoSDKWrapper::Scales before = wrapper.overrideScales(2);
    window->setInnerFrame({ 200, 100, 300, 180 });
    WindowsDriver::click({ 430, 250 });
    pump();
    // At scale 2 the inner origin lies at pixel (400, 200), so the click gives (430 - 400) / 2 =
    // 15 and (250 - 200) / 2 = 25.
    EXPECT_EQ(view.presses.at(0).position, CDoublePoint(15, 25));

    // The whole of what was asked for, and nothing else.
    CRegion drawn;
    // Painting may come in several calls, so the regions are united before the bounds are
    // compared. The invalid part is in pixels and comes back halved: 20, 40, 60, 80 becomes 10,
    // 20, 30, 40.
    view.onDraw = [&](const CRegion& region) { CRegion::unite(drawn, region, drawn); };
    const RECT part { 20, 40, 60, 80 };
    InvalidateRect(window->getHandle(), &part, FALSE);
    pump();
    EXPECT_EQ(drawn.getBounds(), CRect(10, 20, 30, 40));
    wrapper.restoreScales(before);
}

TEST_F(WindowMessages, CancelWhatGoesOn)
{
    struct Cancelled : CTracker
    {
        using CTracker::CTracker;
        bool begin() override
        {
            // Sent and not posted, so the cancelling arrives before begin has returned. The
            // tracker must still finish exactly once and no longer be the current one.
            SendMessageW(getContext()->getHandle(), WM_CANCELMODE, 0, 0);
            return true;
        }
        void finish() override { ++finishes; }
        int finishes = 0;
    } tracker(view, 0);
    view.onPress = [&] { tracker.track(view.presses.back()); };
    click(10, 10);
    EXPECT_EQ(tracker.finishes, 1);
    EXPECT_EQ(CTracker::getCurrent(), nullptr);
}

// Follows a pen, which gives two samples with one message and is lifted. The log has places and pressures.
class Stroke : public CTracker
{
public:
    using CTracker::CTracker;

    bool begin() override
    {
        // Queued from within begin, so that the samples are waiting when the tracking loop starts
        // to read.
        WindowsDriver::putPenMessage(
            window(), WM_POINTERUPDATE, { { { 211, 110 }, 1010, 512 }, { { 212, 110 }, 1020, 768 } });
        return true;
    }
    bool move(bool, bool) override
    {
        log.emplace_back(m_latest.position.x, m_latest.pressure);
        // The lifting is queued by the first move, as a pen message and the mouse message that
        // goes with it; this ends the loop.
        WindowsDriver::putPenMessage(window(), WM_POINTERUP, { { { 212, 110 }, 1030, 0 } });
        WindowsDriver::putMouseMessage(window(), WM_LBUTTONUP, 0, { 212, 110 });
        return true;
    }

    std::vector<std::pair<double, double>> log;

private:
    HWND window() const { return getContext()->getHandle(); }
};

TEST_F(WindowMessages, BringAPen)
{
    Stroke stroke(view, 0);
    view.onPress = [&] { stroke.track(view.presses.back()); };
    WindowsDriver::putPenMessage(window->getHandle(), WM_POINTERDOWN, { { onScreen(10, 10), 1000, 256 } });
    // A pen press comes with a mouse press at the same place. The two together must give one
    // press, which carries the pen's pressure of 256 / 1024 = 0.25.
    WindowsDriver::putMouseMessage(window->getHandle(), WM_LBUTTONDOWN, MK_LBUTTON, onScreen(10, 10));
    pump();
    ASSERT_EQ(view.presses.size(), 1u);
    EXPECT_EQ(view.presses[0].position, CDoublePoint(10, 10));
    EXPECT_EQ(view.presses[0].pressure, 0.25f);
    EXPECT_EQ(view.presses[0].time, CTime { 1 });
    // Only the first sample is logged: x is 211 - 200 = 11 and the pressure 512 / 1024 = 0.5.
    EXPECT_THAT(stroke.log, ElementsAre(std::pair(11, 0.5)));

    // The mouse afterwards is no pen.
    view.onPress = {};
    click(20, 20);
    EXPECT_EQ(view.presses[1].pressure, 1);

    // The end of the program waits for the loop outside.
    PostQuitMessage(3);
    CWindow::dispatchPenMessages();
    MSG message {};
    // PM_REMOVE also takes the quit message out of the queue, so it can't end a later loop.
    PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE);
    EXPECT_EQ(message.message, WM_QUIT);
}

// A window of the system inside the framework's, as controls have them.
class Control : public NativeControl
{
public:
    explicit Control(HWND parent)
        : handle(WindowsDriver::openWindow({ .parent = parent, .place = { 10, 10, 60, 50 } }))
    {
        SetWindowLongPtrW(handle, GWLP_ID, CWindow::handleKindTag(CWindow::TagKind::Control));
        // The cast to NativeControl* comes first, so that the number stored is the address of that
        // base, whatever the layout of Control.
        SetWindowLongPtrW(
            handle, GWLP_USERDATA, reinterpret_cast<LONG_PTR>(static_cast<NativeControl*>(this)));
    }

    bool handleCommand(WORD notification) override
    {
        log.push_back("command " + std::to_string(notification));
        return true;
    }
    bool handleScrollCode(WORD code, WORD position) override
    {
        log.push_back("scroll " + std::to_string(code) + " " + std::to_string(position));
        return true;
    }
    LRESULT handleCtlColor(const CNativeMessage&) override { return 42; }

    const HWND handle;
    std::vector<std::string> log;
};

TEST_F(WindowMessages, ReachTheControls)
{
    Control control(window->getHandle());
    const auto lParam = reinterpret_cast<LPARAM>(control.handle);
    send(WM_COMMAND, 7 << 16, lParam);
    // The shift binds before the "or": code 5 is in the low word and position 33 in the high one.
    send(WM_VSCROLL, 5 | 33 << 16, lParam);
    EXPECT_EQ(send(WM_CTLCOLORBTN, 0, lParam), 42);
    EXPECT_THAT(control.log, ElementsAre("command 7", "scroll 5 33"));
    EXPECT_EQ(send(WM_NOTIFYFORMAT, 0, NF_REQUERY), static_cast<LRESULT>(NFR_UNICODE));
}

TEST_F(WindowMessages, AskForThePaintingOfWindowsInside)
{
    const Control control(window->getHandle());
    const HWND inner = WindowsDriver::openWindow({ .parent = control.handle, .place = { 5, 5, 30, 30 } });
    pump();
    // Opening leaves areas to paint. They are cleared everywhere, so that only the invalidation
    // below is measured.
    for (const HWND each : { window->getHandle(), control.handle, inner })
        ValidateRect(each, nullptr);
    window->clearUpdateRegion();

    const RECT part { 1, 1, 6, 6 };
    InvalidateRect(inner, &part, FALSE);
    // The inner window lies at 10 + 5 = 15 in both directions, so 1 to 6 becomes 16 to 21.
    EXPECT_EQ(window->getUpdateRegion().getBounds(), CRect(16, 16, 21, 21));
    ValidateRect(inner, nullptr);

    window->addToUpdateRegion(CRegion(CRect(17, 17, 20, 20)));
    // The way back takes 15 off again: 17 to 20 in the window is 2 to 5 in the inner one.
    EXPECT_EQ(WindowsDriver::stateOf(inner).update, (std::vector<RECT> { { 2, 2, 5, 5 } }));
}

}
}
