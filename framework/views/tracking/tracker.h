#pragma once

#include "framework/core/alive_guard.h"
#include "framework/core/process/pointer_follower.h"
#include "framework/drawing/region.h"
#include "framework/platform/mouse_event.h"
#include <optional>

namespace Zalmo {

class CContext;
class CKeyboardMessage;
class CPane;
class CSystemPort;
class CView;
class CWindow;
struct CPaintRecord;

// The coordinates that a port draws in, by what its top left corner has in them, and the part of the window
// that it draws on, counted from that corner: so a place stays right when the view is scrolled.
struct DrawingPlace
{
    static DrawingPlace of(CSystemPort& port);
    void applyTo(CSystemPort& port) const;

    CPoint origin;
    CRegion clip;
};

// Follows the mouse from a press to the release, in a loop of its own: `track` returns when all is over. The
// subclasses say what happens meanwhile. The hooks come in this order: prepare, begin, then any of move, key,
// mouseDown and tick, then end, then finish. One that answers false ends the tracking; after a `begin` that
// does, there is no `end`.
//
// A tracker lives on the stack of the function that handles the press. With a view, points are in the
// coordinates that the view draws in, and the port is ready for drawing in each hook but `move`; without one
// they are places on the screen.
class CTracker : public PointerFollower
{
public:
    enum Option : uint32_t {
        // The view scrolls when the mouse leaves it, if it can at all.
        kScrollX = 0x01,
        kScrollY = 0x02,
        kWantsKeys = 0x04,
        kWantsMouseDowns = 0x08,
        kWantsTicks = 0x10,
        // Points never leave the view's content.
        kPinToView = 0x20,
    };

    // The view scrolls at least so far at a time.
    CTracker(CView& view, uint32_t options, CPoint minScrollSteps = {});
    // In the window of a context, without a view.
    CTracker(uint32_t options, CContext* context);
    virtual ~CTracker() = default;
    CTracker(const CTracker&) = delete;
    CTracker& operator=(const CTracker&) = delete;

    // Null while no tracker follows the mouse.
    static CTracker* getCurrent();
    // A handler that is busy disables its window for a while, and the user still drags. The mouse is free for
    // other windows until the tracker goes on; it is over when its window is still disabled after the
    // handler.
    static void pauseIn(const CContext& window);
    static void goOnIn(const CContext& window);
    // The same if it follows the mouse in the view.
    static CTracker* getCurrentOf(const CView& view);
    // The same if it follows the mouse in the window or a popup of it. Its handlers may have shown other
    // windows.
    static CTracker* getCurrentIn(const CWindow& window);
    // Ends what goes on in a view, or in all of the window when it is the context, while the hooks can still
    // use it. Every view calls this when it goes.
    static void viewIsClosing(const CView& view);

    void setOptions(uint32_t options);
    void setAutoScroll(bool horizontal, bool vertical);
    void setWantsKeys(bool isOn) { setOption(kWantsKeys, isOn); }
    void setWantsMouseDowns(bool isOn) { setOption(kWantsMouseDowns, isOn); }
    void setTimerTicks(bool isOn) { setOption(kWantsTicks, isOn); }
    void setPinToView(bool isOn) { setOption(kPinToView, isOn); }
    void setMinScrollSteps(CPoint steps) { m_minScrollSteps = steps; }

    // Null without a view, and when it is gone.
    CView* getView() const { return m_view.get(); }
    CContext* getContext() const { return m_context.get(); }
    bool isRunning() const { return m_isRunning; }
    // Whether the window hands keys and further presses on to the tracker.
    bool wantsKeys() const;
    bool wantsMouseDowns() const { return m_isRunning && hasOption(kWantsMouseDowns); }

    const CMouseEvent& getDownEvent() const { return m_down; }
    // The last sample, and the one that the hooks heard of before.
    const CPointerEvent& getLatestEvent() const { return m_latest; }
    const CPointerEvent& getCurrentEvent() const { return m_current; }

    // The point is the view's, a whole number.
    virtual bool wantsAutoScroll(CDoublePoint point);
    // Whether the view would scroll for a place on the screen.
    virtual bool canAutoScroll(CDoublePoint screenPoint);
    virtual void willAutoScroll(int32_t dx, int32_t dy) { }
    virtual void didAutoScroll(int32_t dx, int32_t dy) { }
    // In a view with big coordinates, scrolling moves the points that the tracker keeps.
    virtual void pointsShifted(double dx, double dy) { }
    virtual void releaseMouse();

    // The sample's place is on the screen.
    bool handleEvent(const CPointerEvent& sample) override;
    virtual void dispatchKey(const CKeyboardMessage& message);
    virtual void dispatchMouseDown(const CMouseEvent& event);
    void dispatchTick(CTime now) override;
    // After the step that is going on.
    void stop() override { m_isRunning = false; }
    // At once, as cancelled.
    virtual void abort();

    // In place of the view's own drawing; the first two are for panes.
    virtual void drawPane(const CPaintRecord& record);
    virtual void drawPaneBorder(const CPaintRecord& record);
    virtual void drawTree(const CPaintRecord& record);
    virtual void drawBody(const CPaintRecord& record);
    virtual void draw(const CPaintRecord& record);
    virtual void drawBackdrop(const CPaintRecord& record);
    virtual void drawBorder(const CPaintRecord& record);

    virtual void prepare() { }
    virtual bool begin() { return true; }
    virtual bool move(bool hasMoved, bool haveModifiersChanged) { return true; }
    virtual bool key(const CKeyboardMessage&) { return true; }
    virtual bool mouseDown(const CMouseEvent&) { return true; }
    virtual bool tick(CTime now) { return true; }
    virtual void end(bool isCancelled) { }
    virtual void finish() { }

    virtual void track(const CMouseEvent& down);

    CObjID getButton() const override { return m_down.button; }
    bool wantsTicks() const override { return m_isRunning && hasOption(kWantsTicks); }

protected:
    // Gives the port the place that the hooks draw in.
    void preparePort() const;

    DrawingPlace m_place;
    // What an auto-scroll may move.
    CRegion m_scrollClip;
    CMouseEvent m_down;
    CPointerEvent m_latest;
    CPointerEvent m_current;

private:
    class Turn;
    class SavedPort;

    bool hasOption(uint32_t option) const { return m_options & option; }
    void setOption(Option option, bool isOn);
    void leaveCurrent();
    static void setPausedIn(const CContext& window, bool isPaused);
    void start(const CMouseEvent& down);
    void follow();
    void windUp(bool isCancelled);
    // The view or the window is gone.
    bool isAbandoned() const { return !m_context || (m_hasView && !m_view); }
    bool isOver() const { return m_isCancelled || isAbandoned(); }

    bool takeSampleInView();
    CDoublePoint screenToDrawing(CDoublePoint point) const;
    bool autoScroll();
    // How far the view would scroll for a point outside.
    CDoublePoint scrollDelta(CPoint point) const;
    CDoublePoint pinned(CDoublePoint point) const;

    const bool m_hasView;
    AliveGuard<CView> m_view;
    AliveGuard<CContext> m_context;
    uint32_t m_options = 0;
    CPoint m_minScrollSteps;
    std::optional<CTime> m_lastScroll;
    // The tracker that was current before: a hook may start another one.
    CTracker* m_previous = nullptr;
    bool m_isRunning = false;
    bool m_isCancelled = false;
    bool m_isPrepared = false;
    bool m_hasBegun = false;
    bool m_hasCapture = false;
    bool m_isPaused = false;
};

}
