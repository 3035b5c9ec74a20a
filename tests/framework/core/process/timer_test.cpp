/*
 * Checks when timers fire, both those polled by the process's loop and those with an owner view,
 * which are called through WM_TIMER messages of that view's window. The callback note writes the
 * elapsed seconds into a list, and pass moves the clock and then runs the loop until nothing is
 * left. WindowTimer installs itself as ViewHooks to tell the timers which window a view is in.
 */
#include "framework/core/process/timer.h"

#include "framework/core/process/view_hooks.h"
#include "tests/framework/core/process_fixture.h"
#include <memory>

using testing::DoubleEq;
using testing::DoubleNear;
using testing::ElementsAre;
using testing::IsEmpty;

namespace Zalmo {
namespace {

using Fires = std::vector<double>;

void note(CTimer&, CTime, double elapsed, void* argument)
{
    static_cast<Fires*>(argument)->push_back(elapsed);
}

class Timer : public ProcessFixture
{
protected:
    void pass(DWORD milliseconds)
    {
        clock.advance(milliseconds);
        pump();
    }
    Fires taken() { return std::exchange(fires, {}); }

    Fires fires;
};

TEST_F(Timer, FiresWhenItsIntervalHasPassed)
{
    CTimer timer(0.25, &note, &fires);
    timer.start();
    pass(249);
    EXPECT_THAT(taken(), IsEmpty());
    // Fires 60 ms late: the callback gets the real 310 ms, not the interval.
    pass(61);
    EXPECT_THAT(taken(), ElementsAre(DoubleNear(0.31, 1e-9)));

    pass(200);
    // The same interval again does not restart the count: 200 + 50 ms are enough. A different one
    // does, so the 299 ms after 0.3 is set leave 1 ms to go.
    timer.setInterval(0.25);
    pass(50);
    EXPECT_EQ(taken().size(), 1u);
    pass(200);
    timer.setInterval(0.3);
    pass(299);
    EXPECT_THAT(taken(), IsEmpty());

    double remaining = -1;
    CTimer::getTimeToNextDue(CTime::now(), remaining);
    EXPECT_NEAR(remaining, 0.001, 1e-9);
    timer.fireNow();
    EXPECT_THAT(taken(), ElementsAre(DoubleNear(0.299, 1e-9)));
    timer.clearCallback();
    pass(1000);
    timer.setCallback(&note, &fires);
    timer.stop();
    pass(1000);
    EXPECT_THAT(taken(), IsEmpty());
}

TEST(TimerClock, StartsAgainWithoutATimerStandingStill)
{
    // Starts 100 ms before the 32-bit millisecond count goes back to 0; the 250 ms reach across
    // that point to 150.
    WindowsDriver::FrozenClock clock(0xFFFFFFFF - 99);
    CProcess process;
    Fires fires;
    CTimer timer(0.25, &note, &fires);
    timer.start();
    clock.advance(250);
    process.processOneEvent(CProcess::kNeverWait);
    EXPECT_THAT(fires, ElementsAre(DoubleNear(0.25, 1e-6)));
    WindowsDriver::reset();
}

struct Suicidal
{
    std::unique_ptr<CTimer> first = std::make_unique<CTimer>(0.1, &end, this);
    std::unique_ptr<CTimer> second = std::make_unique<CTimer>(0.1, &end, this);
    int fires = 0;

    static void end(CTimer&, CTime, double, void* argument)
    {
        auto& timers = *static_cast<Suicidal*>(argument);
        // The first callback deletes both timers, its own included, so the other one never fires;
        // the loop must still get to the timer named last.
        ++timers.fires;
        timers.first.reset();
        timers.second.reset();
    }
};

TEST_F(Timer, CallbackMayDeleteAnyTimer)
{
    Suicidal timers;
    CTimer last(0.1, &note, &fires);
    timers.first->start();
    timers.second->start();
    last.start();
    pass(100);
    EXPECT_EQ(timers.fires, 1);
    EXPECT_EQ(taken().size(), 1u);
}

// Timers whose view lives in a window.
class WindowTimer : public Timer, private ViewHooks
{
protected:
    WindowTimer() { ViewHooks::install(this); }
    ~WindowTimer() override { ViewHooks::install(nullptr); }
    HWND getWindowHandle(const CView&) override { return window; }

    HWND window = openTestWindow();
    // Never looked at by a timer.
    CView* const view = reinterpret_cast<CView*>(this);
};

TEST_F(WindowTimer, IsCalledByItsWindow)
{
    CTimer timer(0.25, &note, &fires);
    timer.setOwnerView(view);
    timer.start();
    clock.advance(250);
    CTimer::pollAll(CTime::now());
    EXPECT_THAT(taken(), IsEmpty());
    pump();
    EXPECT_THAT(taken(), ElementsAre(DoubleEq(0.25)));
}

TEST_F(WindowTimer, MessageThatComesTooLateFindsNobody)
{
    auto timer = std::make_unique<CTimer>(0.25, &note, &fires, view);
    timer->start();
    clock.advance(250);
    MSG message;
    // PM_NOREMOVE leaves the timer message in the queue, so that it is already on its way when the
    // timer is restarted or deleted.
    ASSERT_TRUE(PeekMessageW(&message, window, WM_TIMER, WM_TIMER, PM_NOREMOVE));
    timer->restart();
    pump();
    EXPECT_THAT(taken(), IsEmpty());

    clock.advance(250);
    ASSERT_TRUE(PeekMessageW(&message, window, WM_TIMER, WM_TIMER, PM_NOREMOVE));
    timer.reset();
    pump();
    EXPECT_THAT(taken(), IsEmpty());
}

TEST_F(WindowTimer, GoesOnWhenItsWindowIsClosedAndOpenedAgain)
{
    CTimer timer(0.25, &note, &fires, view);
    timer.start();
    WindowsDriver::closeWindow(window);
    // The window is gone and can pass on no message, yet the timer still fires.
    pass(250);
    EXPECT_EQ(taken().size(), 1u);
    window = openTestWindow();
    pass(250);
    EXPECT_EQ(taken().size(), 1u);
}

TEST_F(WindowTimer, FailureIsReportedBeforeItsNextTurn)
{
    WindowsDriver::setMessageBoxHandler([this](const WindowsDriver::ShownMessageBox&) {
        // While the box is open, 30 more intervals pass in a nested loop. The timer may not fire
        // meanwhile, or each failure would open a further box and the count would exceed 1.
        for (int i = 0; i < 30; ++i)
            pass(250);
        return 0;
    });
    for (CView* const owner : { view, static_cast<CView*>(nullptr) }) {
        CTimer timer(
            0.25, [](CTimer&, CTime, double, void*) { throw 1; }, nullptr, owner);
        timer.start();
        for (int turn = 0; turn < 2; ++turn) {
            pass(250);
            EXPECT_EQ(WindowsDriver::takeShownMessageBoxes().size(), 1u);
        }
    }
    WindowsDriver::setMessageBoxHandler({});
}

}
}
