/*
 * Runs a loop from a press to its end: `track` calls `start`, `follow` and `windUp`, and between
 * them the process gives the tracker its samples and ticks step by step. Trackers that run inside
 * each other form a list from `currentTracker` through `m_previous`. Hooks may close the view or
 * the window or abort the tracking, so `isOver` is asked again after they have run. The port is
 * shared with other drawing: its place is set before hooks that draw, and given back afterwards.
 */
#include "framework/views/tracking/tracker.h"

#include "framework/core/errors/all_steps.h"
#include "framework/core/process/input_turn.h"
#include "framework/core/process/process.h"
#include "framework/core/values/rect.h"
#include "framework/core/view_keeper.h"
#include "framework/views/context.h"
#include "framework/views/pane.h"
#include "framework/views/window.h"
#include "standins/windows/input.h"
#include <algorithm>

namespace Zalmo {

namespace {

CTracker* currentTracker = nullptr;

// Right and bottom lie outside.
double intoRange(double value, int32_t low, int32_t high)
{
    // In a range from 0 to 100, -5 becomes 0 and 100 becomes 99, while 99.5 stays.
    return value < low ? low : value >= high ? high - 1 : value;
}

// The farther outside, the faster.
double scrollStep(int32_t value, int32_t low, int32_t high, int32_t minimum)
{
    // With edges at 0 and 100 and a minimum of 4, -2 gives -4, -10 gives -10, 100 gives 4 and 109
    // gives 10. The sums are done in double, so places far outside cannot overflow.
    if (value < low)
        return -std::max(static_cast<double>(low) - value, static_cast<double>(minimum));
    if (value >= high)
        return std::max(static_cast<double>(value) - high + 1, static_cast<double>(minimum));
    return 0;
}

}

DrawingPlace DrawingPlace::of(CSystemPort& port)
{
    const CPoint origin = port.getOrigin();
    CRegion clip = port.getClip();
    // With an origin of 10, a clip from 10 to 60 is kept as 0 to 50. If the origin has become 30
    // when it is applied, the clip is 30 to 80, which is the same part of the window.
    clip.offset(-origin.x, -origin.y);
    return { origin, clip };
}

void DrawingPlace::applyTo(CSystemPort& port) const
{
    CRegion local = clip;
    local.offset(origin.x, origin.y);
    port.setOriginAndClip(origin, local);
}

// The tracker is the current one, until it is over or aborted.
class CTracker::Turn
{
public:
    explicit Turn(CTracker& tracker)
        : m_tracker(tracker)
    {
        tracker.m_previous = std::exchange(currentTracker, &tracker);
    }
    // Finds nothing to do when `abort` has taken the tracker out already.
    ~Turn() { m_tracker.leaveCurrent(); }
    Turn(const Turn&) = delete;
    Turn& operator=(const Turn&) = delete;

private:
    CTracker& m_tracker;
};

// Gives the port back the place that it had, unless its window is gone.
class CTracker::SavedPort
{
public:
    explicit SavedPort(CContext& context)
        : m_context(context)
        , m_place(DrawingPlace::of(context.port()))
    {
    }
    ~SavedPort()
    {
        // No exception may leave a destructor, least of all while another one is on its way.
        try {
            if (m_context)
                m_place.applyTo(m_context->port());
        } catch (const std::bad_alloc&) {
            // The next painting sets the clip anyway.
        }
    }
    SavedPort(const SavedPort&) = delete;
    SavedPort& operator=(const SavedPort&) = delete;

private:
    AliveGuard<CContext> m_context;
    DrawingPlace m_place;
};

CTracker::CTracker(CView& view, uint32_t options, CPoint minScrollSteps)
    : m_hasView(true)
    , m_view(view)
    , m_context(view.getContext())
    , m_minScrollSteps(minScrollSteps)
{
    // Needs the view to be set, because scrolling is only turned on for a view that can scroll.
    setOptions(options);
}

CTracker::CTracker(uint32_t options, CContext* context)
    : m_hasView(false)
    , m_context(context)
{
    // Without a view the scroll options are dropped.
    setOptions(options);
}

CTracker* CTracker::getCurrent()
{
    // A paused tracker also hides those that it interrupted.
    return currentTracker && currentTracker->m_isPaused ? nullptr : currentTracker;
}

void CTracker::pauseIn(const CContext& window)
{
    setPausedIn(window, true);
}

void CTracker::goOnIn(const CContext& window)
{
    setPausedIn(window, false);
}

void CTracker::setPausedIn(const CContext& window, bool isPaused)
{
    for (CTracker* tracker = currentTracker; tracker; tracker = tracker->m_previous) {
        // The exchange sets the flag and tells whether it was different, so a second pause in a
        // row does not touch the capture.
        if (tracker->getContext() != &window || std::exchange(tracker->m_isPaused, isPaused) == isPaused)
            continue;
        // `m_hasCapture` stays set during the pause: it remembers that the mouse is to be captured
        // again.
        if (tracker->m_hasCapture)
            isPaused ? void(ReleaseCapture()) : void(SetCapture(window.getHandle()));
    }
}

CTracker* CTracker::getCurrentOf(const CView& view)
{
    return currentTracker && currentTracker->getView() == &view ? currentTracker : nullptr;
}

CTracker* CTracker::getCurrentIn(const CWindow& window)
{
    const CWindow* used = CWindow::findWindowOfUser(window.getHandle());
    const auto isIn = [&](const CTracker& tracker) {
        const CContext* context = tracker.getContext();
        // A tracker whose context is null counts for every window.
        return !tracker.m_isPaused && (!context || CWindow::findWindowOfUser(context->getHandle()) == used);
    };
    CTracker* tracker = currentTracker;
    while (tracker && !isIn(*tracker))
        tracker = tracker->m_previous;
    return tracker;
}

void CTracker::viewIsClosing(const CView& view)
{
    AllSteps steps;
    for (CTracker* tracker = currentTracker; tracker;) {
        // The next tracker is taken before `abort` removes this one from the list.
        CTracker& inQuestion = *std::exchange(tracker, tracker->m_previous);
        if (inQuestion.getView() == &view || inQuestion.getContext() == &view)
            steps.take([&] { inQuestion.abort(); });
    }
    steps.end();
}

void CTracker::setOptions(uint32_t options)
{
    setAutoScroll(options & kScrollX, options & kScrollY);
    setWantsKeys(options & kWantsKeys);
    setWantsMouseDowns(options & kWantsMouseDowns);
    setTimerTicks(options & kWantsTicks);
    setPinToView(options & kPinToView);
}

void CTracker::setAutoScroll(bool horizontal, bool vertical)
{
    // The view is asked now; if it becomes scrollable later, the option has to be set again.
    setOption(kScrollX, horizontal && m_view && m_view->isXScrollable());
    setOption(kScrollY, vertical && m_view && m_view->isYScrollable());
}

void CTracker::setOption(Option option, bool isOn)
{
    m_options = isOn ? m_options | option : m_options & ~option;
}

bool CTracker::wantsKeys() const
{
    // A tracker made with a view gets no more keys once that view is gone or is not the target.
    return hasOption(kWantsKeys) && (!m_hasView || (m_view && m_view->isTarget()));
}

void CTracker::leaveCurrent()
{
    // Going by links removes the first tracker and one further down in the same way. An outer
    // tracker can be aborted while an inner one still runs, so it need not be the first.
    for (CTracker** link = &currentTracker; *link; link = &(*link)->m_previous)
        if (*link == this) {
            *link = m_previous;
            return;
        }
}

void CTracker::preparePort() const
{
    // Without a view `m_place` was never filled in, and the port is left alone.
    if (m_view && m_context)
        m_place.applyTo(m_context->port());
}

void CTracker::track(const CMouseEvent& down)
{
    if (!m_context || !m_context->getHandle())
        return;
    const CViewKeeper keeper;
    // The port is given back first and the turn ends after it, as destructors run in reverse
    // order.
    const Turn turn(*this);
    const SavedPort savedPort(*m_context.get());
    try {
        start(down);
        follow();
        windUp(false);
    } catch (...) {
        // Hooks that `windUp` has called already are not called twice, since it clears their flags
        // beforehand.
        abort();
        throw;
    }
}

void CTracker::start(const CMouseEvent& down)
{
    m_isRunning = true;
    // Lets the same tracker be used for another press.
    m_isCancelled = false;
    m_down = down;
    if (m_view) {
        m_place = DrawingPlace::of(m_context->port());
        m_scrollClip = m_place.clip;
        if (m_view->hasChildren()) {
            // This region comes in the view's coordinates; without the origin it counts from the
            // corner, as the clip in `m_place` does.
            m_scrollClip = m_view->getDrawRegion();
            m_scrollClip.offset(-m_place.origin.x, -m_place.origin.y);
        }
        m_down.position = pinned(m_down.position);
    }
    // All start equal, so a first sample at the same place with the same modifiers is not reported
    // as a move.
    m_current = m_latest = m_down;

    preparePort();
    prepare();
    // `finish` is owed only when `prepare` came through: an exception skips this line, and an
    // abort leaves the flag false.
    m_isPrepared = !m_isCancelled;
}

void CTracker::follow()
{
    if (isOver())
        return;
    preparePort();
    // A handler may fail at the first message, when the control looks pressed already.
    m_hasBegun = true;
    if (!begin())
        m_hasBegun = false;
    if (!m_hasBegun || isOver())
        return;
    // If `begin` left the tracker paused, it takes no capture, and the loop aborts it at its first
    // turn.
    m_hasCapture = !m_isPaused;
    if (m_hasCapture)
        SetCapture(m_context->getHandle());
    CProcess* process = CProcess::getCurrent();
    while (process && m_isRunning && !isOver()) {
        if (m_isPaused)
            return abort();
        m_context->port().beginDrawing();
        process->trackerStep(*this);
    }
    // The last sample may be old when the mouse has rested, so `end` gets the present time in it.
    m_latest.time = CTime::now();
}

// What was begun is ended. A view or a window that went without a word cannot be told any more.
void CTracker::windUp(bool isCancelled)
{
    // Comes before the hooks, so that no ticks or presses are wanted while they run.
    m_isRunning = false;
    releaseMouse();
    InputTurn::endDrag();
    AllSteps steps;
    // The hooks come also when the port has no memory for its place, or the control would stay pressed.
    const auto prepared = [&] { preparePort(); };
    // The flag is cleared before the call, so an abort from within `end` does not call it again.
    if (std::exchange(m_hasBegun, false) && !isAbandoned()) {
        steps.take(prepared);
        steps.take([&] { end(isCancelled); });
    }
    // Asked once more, because `end` may have closed the view.
    if (std::exchange(m_isPrepared, false) && !isAbandoned()) {
        steps.take(prepared);
        steps.take([&] { finish(); });
    }
    steps.end();
}

void CTracker::abort()
{
    // While the last hooks run, the tracker is no longer the current one.
    leaveCurrent();
    m_isCancelled = true;
    windUp(true);
}

void CTracker::releaseMouse()
{
    // During a pause the capture was given up already, and another window may have it.
    if (std::exchange(m_hasCapture, false) && !m_isPaused)
        ReleaseCapture();
}

bool CTracker::handleEvent(const CPointerEvent& sample)
{
    m_latest = sample;
    // Content that scrolled under a resting mouse counts as a move too, though the mouse has the
    // same place on the screen.
    const bool hasScrolled = m_view && m_context && takeSampleInView();
    const bool hasMoved = hasScrolled || m_latest.position != m_current.position;
    const bool haveModifiersChanged = m_latest.modifiers != m_current.modifiers;
    if (isOver() || (!hasMoved && !haveModifiersChanged))
        return false;
    if (!move(hasMoved, haveModifiersChanged))
        stop();
    // Comes after `move`, which can still compare the new sample with the one before.
    m_current = m_latest;
    return true;
}

bool CTracker::takeSampleInView()
{
    // The port gets its place back before `move` is called.
    const SavedPort savedPort(*m_context.get());
    preparePort();
    m_latest.position = screenToDrawing(m_latest.position);
    const bool hasScrolled = autoScroll();
    // Pinning comes after scrolling, for a pinned point might no longer lie outside the view, and
    // then nothing would scroll.
    m_latest.position = pinned(m_latest.position);
    return hasScrolled;
}

CDoublePoint CTracker::screenToDrawing(CDoublePoint point) const
{
    // With the port's corner at 200 on the screen and an origin of 30, a mouse at 250 is at 80.
    const CPoint corner = m_context->port().getScreenOrigin();
    return { point.x - corner.x + m_place.origin.x, point.y - corner.y + m_place.origin.y };
}

bool CTracker::autoScroll()
{
    const CPoint point = m_latest.position.floorToPoint();
    if (!hasOption(kScrollX | kScrollY) || !wantsAutoScroll(point))
        return false;
    const CDoublePoint delta = scrollDelta(point);
    if (delta == CDoublePoint())
        return false;

    // However often the process looks at the mouse.
    constexpr double kInterval = 0.05;
    const CTime now = CTime::now();
    // At most about 20 steps a second; the first one comes without waiting.
    if (m_lastScroll && now.since(*m_lastScroll) < kInterval)
        return false;
    m_lastScroll = now;
    const CPoint step(delta);
    willAutoScroll(step.x, step.y);
    if (isOver())
        return false;
    const SavedPort savedPort(*m_context.get());
    // Scrolling may move more than the hooks draw on, so the clip has to be the wider one before
    // the port is prepared.
    m_place.clip = m_scrollClip;
    preparePort();
    m_view->scrollContents(delta.x, delta.y, Notify::Yes, PortState::OfPort);
    if (isOver())
        return false;
    // With small coordinates the origin goes along, and kept points still name the same content.
    // With big ones the points move instead: after scrolling down by 10, a press at 50 is at 40.
    if (m_view->hasSmallCoordinates()) {
        m_place.origin = { m_place.origin.x + step.x, m_place.origin.y + step.y };
    } else {
        for (CPointerEvent* event : { static_cast<CPointerEvent*>(&m_down), &m_current })
            event->position = { event->position.x - delta.x, event->position.y - delta.y };
        pointsShifted(-delta.x, -delta.y);
    }
    // The origin may just have changed, and `didAutoScroll` may draw.
    preparePort();
    didAutoScroll(step.x, step.y);
    return true;
}

CDoublePoint CTracker::scrollDelta(CPoint point) const
{
    const CRect bounds = m_view->getBounds();
    const CPoint position = m_view->getScrollPosition();
    CDoublePoint target = position;
    if (hasOption(kScrollX))
        target.x += scrollStep(point.x, bounds.left, bounds.right, m_minScrollSteps.x);
    if (hasOption(kScrollY))
        target.y += scrollStep(point.y, bounds.top, bounds.bottom, m_minScrollSteps.y);
    // Clamping first leaves only what can still be scrolled: 6 from the end, a step of 20 gives 6,
    // and at the end it gives 0.
    m_view->clampScrollPositionF(target);
    return { target.x - position.x, target.y - position.y };
}

bool CTracker::wantsAutoScroll(CDoublePoint point)
{
    return m_view && m_view->isOutside(point);
}

bool CTracker::canAutoScroll(CDoublePoint screenPoint)
{
    if (!m_view || !hasOption(kScrollX | kScrollY))
        return false;
    // Uses the view but not the port, so it can be asked when no tracking is going on.
    const CPoint place(screenPoint);
    const CPoint origin = m_view->getOriginOnScreen();
    const CPoint point(place.x - origin.x, place.y - origin.y);
    return wantsAutoScroll(point) && scrollDelta(point) != CDoublePoint();
}

CDoublePoint CTracker::pinned(CDoublePoint point) const
{
    if (!m_view || !hasOption(kPinToView))
        return point;
    // The limit is the content, not the visible part, so a point outside the view is kept where
    // there is content.
    const CRect content = m_view->getContentRect();
    return { intoRange(point.x, content.left, content.right),
        intoRange(point.y, content.top, content.bottom) };
}

void CTracker::dispatchKey(const CKeyboardMessage& message)
{
    if (isOver())
        return;
    preparePort();
    // `stop` lets the loop finish as usual, so `end` does not hear of a cancellation, unlike after
    // `abort`.
    if (!key(message))
        stop();
}

void CTracker::dispatchMouseDown(const CMouseEvent& event)
{
    if (isOver())
        return;
    preparePort();
    if (!mouseDown(event))
        stop();
}

void CTracker::dispatchTick(CTime now)
{
    if (isOver())
        return;
    preparePort();
    if (!tick(now))
        stop();
}

void CTracker::drawPane(const CPaintRecord& record)
{
    // The cast gives null for a view that is no pane and for one that is gone; either way nothing
    // is drawn.
    if (auto* pane = dynamic_cast<CPane*>(getView()))
        pane->drawPaneAndBorder(record);
}

void CTracker::drawPaneBorder(const CPaintRecord& record)
{
    if (auto* pane = dynamic_cast<CPane*>(getView()))
        pane->drawBorderPart(record);
}

void CTracker::drawTree(const CPaintRecord& record)
{
    // A subclass that draws something of its own can call this version to have the view's drawing
    // as well.
    if (m_view)
        m_view->drawTreeDirect(record);
}

void CTracker::drawBody(const CPaintRecord& record)
{
    if (m_view)
        m_view->drawBody(record);
}

void CTracker::draw(const CPaintRecord& record)
{
    if (m_view)
        m_view->draw(record);
}

void CTracker::drawBackdrop(const CPaintRecord& record)
{
    if (m_view)
        m_view->drawBackdrop(record);
}

void CTracker::drawBorder(const CPaintRecord& record)
{
    if (m_view)
        m_view->drawBorder(record);
}

}
