#include "framework/platform/tracking/tracker.h"

#include "framework/core/process/process_event.h"
#include "framework/core/values/framework_ids.h"
#include "framework/core/values/rect_math.h"
#include "framework/platform/tracking/button_tracker.h"
#include "framework/platform/tracking/mouse_wait.h"
#include "framework/platform/tracking/view_tracker.h"
#include "tests/framework/core/process_fixture.h"
#include <stdexcept>

using testing::ElementsAre;

namespace Zalmo {
namespace {

// Fills a window of 100 x 80 at 200, 100 and shows a part of contents that are 300 wide.
class View : public TrackedView
{
public:
    explicit View(HWND window)
        : m_window(window)
    {
    }

    HWND getWindowHandle() override { return m_window; }
    TrackedView* getContext() override { return this; }
    DrawingPlace getDrawingPlace() const override { return { { origin, 0 }, nullptr }; }
    void setDrawingPlace(const DrawingPlace& place) override { origin = place.origin.x; }
    void resetDrawingPlace() override { origin = 0; }
    std::shared_ptr<const CRegion> getDrawClip() const override { return nullptr; }
    uint32_t getChildCount() const override { return 0; }
    void getBounds(CRect& rect) const override { rect = rectAt(scrollPosition, { 100, 80 }); }
    void getContentRect(CRect& rect) const override { rect = { 0, 0, 90, 80 }; }
    CPoint getOriginOnScreen() const override { return { 200, 100 }; }
    bool isOutside(CDoublePoint point) const override
    {
        return !containsRect(rectAt(scrollPosition, { 100, 80 }), rectAt(CPoint(point), { 1, 1 }));
    }
    bool isXScrollable() const override { return true; }
    bool isYScrollable() const override { return false; }
    bool hasSmallCoordinates() const override { return true; }
    CPoint getScrollPosition() const override { return scrollPosition; }
    void clampScrollPositionF(CDoublePoint& position) const override
    {
        position.x = std::clamp(position.x, 0.0, 200.0);
    }
    void scrollContents(double dx, double, bool, bool) override { scrollPosition.x += static_cast<int>(dx); }
    void drawTreeDirect(const CPaintRecord&) override { }
    void drawBody(const CPaintRecord&) override { }
    void draw(const CPaintRecord&) override { }
    void drawBackdrop(const CPaintRecord&) override { }
    void drawBorder(const CPaintRecord&) override { }

    int origin = 0;
    CPoint scrollPosition;

private:
    HWND m_window;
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
        return accepts;
    }
    bool move(bool, bool) override
    {
        log("m" + std::to_string(static_cast<int>(m_latest.position.x)));
        run(onMove);
        return static_cast<int>(m_latest.position.x) != lastPlace;
    }
    bool mouseDown(const CMouseEvent&) override { return false; }
    bool tick(CTime) override
    {
        log("tick");
        run(onTick);
        return true;
    }
    void end(bool isCancelled) override { log(isCancelled ? "cancelled" : "end"); }
    void finish() override { log("finish"); }
    void willAutoScroll(int32_t dx, int32_t dy) override { log("scroll" + std::to_string(dx)); }
    void didAutoScroll(int32_t, int32_t) override { log("origin" + std::to_string(m_place.origin.x)); }

    std::vector<std::string> calls;
    bool accepts = true;
    int lastPlace = -1;
    Hook onMove;
    Hook onTick;

private:
    void log(const std::string& call) { calls.push_back(call); }
};

class Trackers : public ProcessFixture
{
protected:
    // Presses the button in the window at the first place, and lets the user do the rest while `track` runs.
    CMouseEvent press(const std::vector<int>& way)
    {
        std::vector<POINT> places;
        for (const int x : way)
            places.push_back({ 200 + x, 110 });
        WindowsDriver::drag(places);
        return takePress(way.front());
    }

    // The same without a plan.
    CMouseEvent hold()
    {
        WindowsDriver::moveCursor({ 210, 110 });
        WindowsDriver::putMouseMessage(window, WM_LBUTTONDOWN, 0, { 210, 110 });
        return takePress(10);
    }
    void release() { WindowsDriver::putMouseMessage(window, WM_LBUTTONUP, 0, { 210, 110 }); }

    const HWND window = WindowsDriver::openWindow({ .place = { 200, 100, 300, 180 } });
    std::unique_ptr<View> view = std::make_unique<View>(window);

private:
    static CMouseEvent takePress(int x)
    {
        MSG message {};
        while (message.message != WM_LBUTTONDOWN)
            PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE);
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
    EXPECT_THAT(refusing.calls, ElementsAre("prepare", "begin", "finish"));

    Recorder stopping(*view, 0);
    stopping.lastPlace = 20;
    stopping.track(press({ 10, 20, 30 }));
    EXPECT_THAT(stopping.calls, ElementsAre("prepare", "begin", "m20", "end", "finish"));
}

TEST_F(Trackers, NeedAWindow)
{
    Recorder tracker(0, nullptr);
    tracker.track(press({ 10 }));
    EXPECT_THAT(tracker.calls, ElementsAre());
    EXPECT_EQ(CTracker::getCurrent(), nullptr);
}

TEST_F(Trackers, AreCancelledOnce)
{
    Recorder tracker(*view, 0);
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
}

TEST_F(Trackers, EndBeforeTheirViewCloses)
{
    Recorder tracker(*view, 0);
    tracker.onMove = [&] {
        CTracker::viewIsClosing(*view);
        view.reset();
    };
    tracker.track(press({ 10, 20, 30 }));
    EXPECT_THAT(tracker.calls, ElementsAre("prepare", "begin", "m20", "cancelled", "finish"));
}

TEST_F(Trackers, SurviveAViewThatGoesWithoutAWord)
{
    Recorder tracker(*view, CTracker::kScrollX);
    tracker.onMove = [&] { view.reset(); };
    tracker.track(press({ 10, 20, 30 }));
    EXPECT_THAT(tracker.calls, ElementsAre("prepare", "begin", "m20"));
    EXPECT_EQ(GetCapture(), nullptr);
}

TEST_F(Trackers, MayStartOthers)
{
    Recorder inner(*view, 0);
    Recorder outer(*view, 0);
    outer.onMove = [&] {
        inner.track(outer.getDownEvent());
        EXPECT_EQ(CTracker::getCurrent(), &outer);
    };
    outer.track(press({ 10, 20, 30 }));
    EXPECT_THAT(inner.calls, ElementsAre("prepare", "begin", "m30", "end", "finish"));
    EXPECT_THAT(outer.calls, ElementsAre("prepare", "begin", "m20", "end", "finish"));
}

TEST_F(Trackers, ScrollTheirView)
{
    Recorder tracker(*view, CTracker::kScrollX | CTracker::kScrollY, { 10, 10 });
    tracker.track(press({ 90, 99, 102 }));
    EXPECT_THAT(tracker.calls,
        ElementsAre("prepare", "begin", "m99", "scroll10", "origin10", "m102", "end", "finish"));
    EXPECT_EQ(view->scrollPosition, CPoint(10, 0));
    EXPECT_EQ(view->origin, 0);

    EXPECT_TRUE(tracker.canAutoScroll({ 330, 110 }));
    EXPECT_FALSE(tracker.canAutoScroll({ 250, 110 }));
    EXPECT_FALSE(tracker.canAutoScroll({ 250, 500 }));
    view->scrollPosition.x = 200;
    EXPECT_FALSE(tracker.canAutoScroll({ 630, 110 }));
}

TEST_F(Trackers, KeepPointsInTheView)
{
    Recorder tracker(*view, CTracker::kPinToView);
    tracker.track(press({ 10, -20, 95 }));
    EXPECT_THAT(tracker.calls, ElementsAre("prepare", "begin", "m0", "m89", "end", "finish"));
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
            value = static_cast<CViewTracker&>(tracker).getContextValue();
            return false;
        }
        uint64_t value = 0;
    } tracking(window);
    CViewTracker(tracking, 0).trackWith(press({ 10, 20, 30 }), 42);
    EXPECT_EQ(tracking.value, 42u);
}

TEST_F(Trackers, TellDragsFromClicks)
{
    CMouseWait wait(*view);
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
    process.postEvent(std::make_unique<Later>(clock));
    EXPECT_TRUE(wait.waitForDragOrHold(hold(), { 3, 3 }, 0.5));
}

class Button : public TrackedButton
{
public:
    explicit Button(View& view)
        : m_view(view)
    {
    }
    TrackedView& getView() override { return m_view; }
    void getDrawState(uint32_t& value, uint32_t& bits) const override { value = bits = 0; }
    void setDrawState(uint32_t, uint32_t bits, bool redraw) override
    {
        calls.push_back(std::to_string(bits) + (redraw ? " drawn" : ""));
    }
    bool hitTest(const CPointerEvent& event) const override
    {
        run(onHit);
        return event.position.x < 50;
    }
    void sendClick(CKeyModifiers, CTime) override { calls.push_back("click"); }

    std::vector<std::string> calls;
    Hook onHit;

private:
    View& m_view;
};

TEST_F(Trackers, ClickButtonsWhenReleasedInside)
{
    Button button(*view);
    CButtonTracker(button).track(press({ 10, 60, 40 }));
    EXPECT_THAT(button.calls, ElementsAre("3 drawn", "1 drawn", "3 drawn", "0", "click"));
    button.calls.clear();
    CButtonTracker(button).track(press({ 10, 60 }));
    EXPECT_THAT(button.calls, ElementsAre("3 drawn", "1 drawn", "0 drawn"));
    button.calls.clear();
    button.onHit = [] { CTracker::getCurrent()->abort(); };
    CButtonTracker(button).track(press({ 10, 20 }));
    EXPECT_THAT(button.calls, ElementsAre("3 drawn", "0 drawn"));
}

}
}
