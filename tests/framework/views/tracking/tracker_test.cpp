/*
 * Runs trackers against a simulated mouse and checks which hooks they call, in which order, and
 * what stays behind afterwards. A test takes a press out of the message queue as an event and
 * hands it to `track`, which then consumes the planned moves and the release. `Recorder` logs each
 * hook and lets a test run its own code inside it, so that aborting, throwing, deleting or nesting
 * happens in the middle of tracking. The last tests do the same with a view tracker and with the
 * waits that tell a drag from a click.
 */
#include "framework/views/tracking/tracker.h"

#include "framework/core/process/process_event.h"
#include "framework/core/values/framework_ids.h"
#include "framework/core/values/rect_math.h"
#include "framework/views/tracking/mouse_wait.h"
#include "framework/views/tracking/view_tracker.h"
#include "tests/framework/views/window_fixture.h"
#include <stdexcept>

using testing::ElementsAre;

namespace Zalmo {
namespace {

// Fills the window and shows a part of contents that are 300 wide.
class View : public CPane
{
public:
    explicit View(CView& parent)
        : CPane(parent,
            { .frame = { 0, 0, 100, 80 },
                .binding = kBind_XScrollable | kBind_LimitTopLeft,
                .contentSize = CPoint(300, 80) })
    {
    }
    // Counts presses that reach the view in the ordinary way; one taken out by `takePress` is not
    // among them.
    void primaryMouseDown(const CMouseEvent&) override { ++presses; }

    int presses = 0;
};

// Writes down which hooks are called. "m" stands for a move, with the place in the view.
class Recorder : public CTracker
{
public:
    using CTracker::CTracker;

    void prepare() override { log("prepare"); }
    bool begin() override
    {
        log("begin");
        run(onBegin);
        return accepts;
    }
    bool move(bool, bool) override
    {
        log("m" + std::to_string(static_cast<int>(m_latest.position.x)));
        run(onMove);
        // False stops the tracking at `lastPlace`. The default of -1 is a place to which no test
        // here moves, so such trackers run until the release.
        return static_cast<int>(m_latest.position.x) != lastPlace;
    }
    bool mouseDown(const CMouseEvent&) override { return false; }
    bool tick(CTime) override
    {
        log("tick");
        run(onTick);
        return true;
    }
    void end(bool isCancelled) override
    {
        // Told apart in the log, because finishing and cancelling come through the same hook.
        log(isCancelled ? "cancelled" : "end");
        run(onEnd);
    }
    void finish() override { log("finish"); }
    void willAutoScroll(int32_t dx, int32_t dy) override { log("scroll" + std::to_string(dx)); }
    void didAutoScroll(int32_t, int32_t) override { log("origin" + std::to_string(m_place.origin.x)); }

    std::vector<std::string> calls;
    bool accepts = true;
    int lastPlace = -1;
    Hook onBegin;
    Hook onMove;
    Hook onTick;
    Hook onEnd;

private:
    void log(const std::string& call) { calls.push_back(call); }
};

class Trackers : public WindowFixture
{
protected:
    // Presses the button in the window at the first place, and lets the user do the rest while `track` runs.
    CMouseEvent press(const std::vector<int>& way)
    {
        std::vector<POINT> places;
        // Places are x in the view. The view's left edge is at 200 on the screen, so 20 becomes
        // 220, and 110 on the screen is y 10 in the view.
        for (const int x : way)
            places.push_back({ 200 + x, 110 });
        WindowsDriver::drag(places);
        // The first place belongs to the press itself, which is why the logs begin with the second
        // one.
        return takePress(way.front());
    }

    // The same without a plan.
    CMouseEvent hold()
    {
        WindowsDriver::moveCursor({ 210, 110 });
        WindowsDriver::putMouseMessage(window->getHandle(), WM_LBUTTONDOWN, 0, { 210, 110 });
        return takePress(10);
    }
    void release() { WindowsDriver::putMouseMessage(window->getHandle(), WM_LBUTTONUP, 0, { 210, 110 }); }

    // Made while the fixture is constructed, so the window has to exist by then; one made in
    // `SetUp` would come too late. Nothing here deletes the view at the end, that is left to its
    // parent.
    View* view = new View(*window);

private:
    static CMouseEvent takePress(int x)
    {
        MSG message {};
        // The condition looks at the message and not at the result of the call, so a press must be
        // on its way. Other messages are dispatched, but the press is kept from the window and
        // becomes the event for the tracker.
        while (PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE), message.message != WM_LBUTTONDOWN)
            DispatchMessageW(&message);
        const FrameworkIDs& ids = frameworkIDs();
        return { CPoint(x, 10), {}, CTime::now(), ids.primaryButton, ids.mouseDown };
    }
};

TEST_F(Trackers, CallTheirHooksInOrder)
{
    Recorder tracker(*view, 0);
    tracker.track(press({ 10, 20, 30 }));
    EXPECT_THAT(tracker.calls, ElementsAre("prepare", "begin", "m20", "m30", "end", "finish"));
    EXPECT_EQ(CTracker::getCurrent(), nullptr);
    EXPECT_EQ(GetCapture(), nullptr);
}

TEST_F(Trackers, EndWhenAHookSaysSo)
{
    Recorder refusing(*view, 0);
    refusing.accepts = false;
    refusing.track(press({ 10, 20 }));
    // A refused beginning gets no `end`, but `finish` still follows `prepare`.
    EXPECT_THAT(refusing.calls, ElementsAre("prepare", "begin", "finish"));

    Recorder stopping(*view, 0);
    stopping.lastPlace = 20;
    stopping.track(press({ 10, 20, 30 }));
    // A move that returns false counts as a normal end, and the place 30 is not visited.
    EXPECT_THAT(stopping.calls, ElementsAre("prepare", "begin", "m20", "end", "finish"));
}

TEST_F(Trackers, NeedAWindow)
{
    Recorder tracker(0, nullptr);
    tracker.track(press({ 10 }));
    // Not even `prepare` runs, so `finish` has nothing to follow.
    EXPECT_THAT(tracker.calls, ElementsAre());
    EXPECT_EQ(CTracker::getCurrent(), nullptr);
}

TEST_F(Trackers, AreCancelledOnce)
{
    Recorder tracker(*view, 0);
    // Going through `getCurrent` also shows that the tracker is registered while its hooks run.
    tracker.onMove = [&] { CTracker::getCurrent()->abort(); };
    tracker.track(press({ 10, 20, 30 }));
    EXPECT_THAT(tracker.calls, ElementsAre("prepare", "begin", "m20", "cancelled", "finish"));
    EXPECT_EQ(GetCapture(), nullptr);
}

TEST_F(Trackers, PassOnWhatIsThrown)
{
    Recorder tracker(*view, 0);
    tracker.onMove = [] { throw std::runtime_error("test"); };
    EXPECT_THROW(tracker.track(press({ 10, 20, 30 })), std::runtime_error);
    EXPECT_THAT(tracker.calls, ElementsAre("prepare", "begin", "m20", "cancelled", "finish"));
    EXPECT_EQ(CTracker::getCurrent(), nullptr);

    // The message of the end fails like the one of the beginning.
    Recorder early(*view, 0);
    // A beginning that throws is cancelled, unlike one that returns false. The second exception,
    // thrown from `end`, must not keep `finish` from running or leave the tracker registered.
    early.onBegin = early.onEnd = tracker.onMove;
    EXPECT_THROW(early.track(press({ 10, 20, 30 })), std::runtime_error);
    EXPECT_THAT(early.calls, ElementsAre("prepare", "begin", "cancelled", "finish"));
    EXPECT_EQ(CTracker::getCurrent(), nullptr);
}

TEST_F(Trackers, EndBeforeTheirViewCloses)
{
    Recorder tracker(*view, 0);
    // The tracker outlives its view here, and its remaining hooks run without one.
    tracker.onMove = [&] { delete view; };
    tracker.track(press({ 10, 20, 30 }));
    EXPECT_THAT(tracker.calls, ElementsAre("prepare", "begin", "m20", "cancelled", "finish"));
}

TEST_F(Trackers, EndWithTheirWindow)
{
    // Scrolling is switched on, yet no scroll hook may follow once the window is gone.
    Recorder tracker(*view, CTracker::kScrollX);
    tracker.onMove = [&] { window.reset(); };
    tracker.track(press({ 10, 20, 30 }));
    EXPECT_THAT(tracker.calls, ElementsAre("prepare", "begin", "m20", "cancelled", "finish"));
    EXPECT_EQ(GetCapture(), nullptr);
}

TEST_F(Trackers, MayStartOthers)
{
    Recorder inner(*view, 0);
    Recorder outer(*view, 0);
    outer.onMove = [&] {
        // The inner tracker uses up the move to 30 and the release. The outer one therefore ends
        // after 20, without being cancelled, and is the current one again as soon as the inner one
        // returns.
        inner.track(outer.getDownEvent());
        EXPECT_EQ(CTracker::getCurrent(), &outer);
    };
    outer.track(press({ 10, 20, 30 }));
    EXPECT_THAT(inner.calls, ElementsAre("prepare", "begin", "m30", "end", "finish"));
    EXPECT_THAT(outer.calls, ElementsAre("prepare", "begin", "m20", "end", "finish"));
}

// A click may begin long work that can be stopped with another one.
TEST_F(Trackers, LeaveTheMouseToOthersAtTheirEnd)
{
    Recorder tracker(*view, 0);
    tracker.onEnd = [&] {
        WindowsDriver::click({ 220, 110 });
        pump();
    };
    tracker.track(press({ 10, 20 }));
    // The tracked press was taken from the queue, so the one counted is the click made inside
    // `end`. It arrives because the mouse is already free when that hook runs.
    EXPECT_EQ(view->presses, 1);
}

TEST_F(Trackers, ScrollTheirView)
{
    Recorder tracker(*view, CTracker::kScrollX | CTracker::kScrollY);
    tracker.setMinScrollSteps({ 10, 10 });
    tracker.track(press({ 90, 99, 102 }));
    // The view shows 100 of 300, so 99 is inside and 102 is past the edge. The scroll of 10 and
    // the new origin are logged before that move.
    EXPECT_THAT(tracker.calls,
        ElementsAre("prepare", "begin", "m99", "scroll10", "origin10", "m102", "end", "finish"));
    EXPECT_EQ(view->getScrollPosition(), CPoint(10, 0));

    EXPECT_TRUE(tracker.canAutoScroll({ 330, 110 }));
    EXPECT_FALSE(tracker.canAutoScroll({ 250, 110 }));
    EXPECT_FALSE(tracker.canAutoScroll({ 250, 500 }));
    // 200 is the furthest position, 300 less the 100 shown, so a pointer beyond the right edge has
    // nothing left to scroll to. Downwards there was no room from the start, as the contents are
    // just as high as the view.
    view->setScrollPosition({ 200, 0 });
    EXPECT_FALSE(tracker.canAutoScroll({ 630, 110 }));
}

// However often the process looks at the mouse meanwhile.
TEST_F(Trackers, ScrollByTheClock)
{
    constexpr int kMilliseconds = 200;
    Recorder tracker(*view, CTracker::kScrollX | CTracker::kWantsTicks);
    tracker.setMinScrollSteps({ 10, 10 });
    const CMouseEvent down = hold();
    // This is 3 past the right edge, and the pointer rests there while the ticks go by.
    WindowsDriver::moveCursor({ 303, 110 });
    int elapsed = 0;
    tracker.onTick = [&] {
        clock.advance(1);
        if (++elapsed == kMilliseconds)
            release();
    };
    tracker.track(down);
    // In 200 ms the view moves by 40, as four steps of 10 would do. A step for each of the 200
    // ticks would have run into the limit of 200.
    EXPECT_EQ(view->getScrollPosition(), CPoint(40, 0));
}

TEST_F(Trackers, KeepPointsInTheView)
{
    Recorder tracker(*view, CTracker::kPinToView);
    tracker.track(press({ 10, -20, 350 }));
    // Points are held within the contents, which are 300 wide, and not within the 100 shown. The
    // right edge is exclusive, hence 299.
    EXPECT_THAT(tracker.calls, ElementsAre("prepare", "begin", "m0", "m299", "end", "finish"));
}

TEST_F(Trackers, TickWhileTheMouseRests)
{
    Recorder tracker(*view, CTracker::kWantsTicks);
    tracker.onTick = [this] { release(); };
    tracker.track(hold());
    EXPECT_THAT(tracker.calls, ElementsAre("prepare", "begin", "tick", "end", "finish"));
}

TEST_F(Trackers, LetViewsFollowTheMouse)
{
    struct TrackingView : View
    {
        using View::View;
        bool trackMove(CTracker& tracker, bool hasMoved, bool) override
        {
            // The cast holds because a `CViewTracker` is what tracks this view below.
            value = static_cast<CViewTracker&>(tracker).getContextValue();
            return false;
        }
        uint64_t value = 0;
    }& tracking = *new TrackingView(*window);
    CViewTracker(tracking, 0).trackWith(press({ 10, 20, 30 }), 42);
    EXPECT_EQ(tracking.value, 42u);
}

TEST_F(Trackers, TellDragsFromClicks)
{
    CMouseWait wait(*view);
    // Two pixels stay below the limit of 3, while 13 reaches it. With a limit of 0 the press alone
    // counts as a drag.
    EXPECT_FALSE(wait.waitForDrag(press({ 10, 11, 12 }), { 3, 3 }));
    EXPECT_TRUE(wait.waitForDrag(press({ 10, 11, 13 }), { 3, 3 }));
    EXPECT_TRUE(wait.waitForDrag(press({ 10 }), { 0, 3 }));
    EXPECT_FALSE(wait.waitForRelease(press({ 10, 50 })));
    EXPECT_FALSE(wait.waitForHold(press({ 10, 50 }), 0.5));

    struct Later : CProcessEvent
    {
        explicit Later(WindowsDriver::FrozenClock& clock)
            : clock(clock)
        {
        }
        void execute() override { clock.advance(500); }
        WindowsDriver::FrozenClock& clock;
    };
    // Advances the clock by 500 ms, exactly the 0.5 seconds asked for. The pointer rests, so the
    // wait succeeds only if it lets the process run posted events meanwhile.
    process.postEvent(std::make_unique<Later>(clock));
    EXPECT_TRUE(wait.waitForDragOrHold(hold(), { 3, 3 }, 0.5));
}

}
}
