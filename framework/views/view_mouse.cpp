/*
 * Sends mouse moves, presses and releases down to the child under the pointer and keeps three
 * things shared by all views: the running click series, the view the pointer is over and the drop
 * target. An event goes down one level at a time, its position converted to the child's
 * coordinates at each step, until no child takes it and the view handles it itself. A press is
 * recorded in clicks, which the next press and the release are compared with. These variables hold
 * plain pointers, so forgetMouse has to run before a view in them is gone.
 */
#include "framework/core/values/framework_ids.h"
#include "framework/drawing/cursor.h"
#include "framework/views/pane.h"
#include "framework/views/tracking/mouse_wait.h"
#include "framework/views/tracking/tip.h"
#include "framework/views/window.h"
#include <cmath>

namespace Zalmo {

namespace {

// What is pressed, and its hooks.
struct ButtonRow
{
    // A pointer to member, because the id is read from frameworkIDs() when an event comes, not
    // when this constexpr table is built.
    CObjID FrameworkIDs::*button;
    void (CView::*down)(const CMouseEvent&);
    void (CView::*up)(const CMouseEvent&);
    // Returns true when it has dealt with the click; on false the plain down or up hook is called
    // as well.
    bool (CView::*multiClick)(const CMouseEvent&, uint32_t);
};
// Searched by the button id of the event. A button that is not listed reaches no hook, though its
// press has been counted by then.
constexpr ButtonRow kButtons[] = {
    { &FrameworkIDs::primaryButton, &CView::primaryMouseDown, &CView::primaryMouseUp,
        &CView::primaryMultiClick },
    { &FrameworkIDs::contextButton, &CView::contextMouseDown, &CView::contextMouseUp,
        &CView::contextMultiClick },
    { &FrameworkIDs::tertiaryButton, &CView::tertiaryMouseDown, &CView::tertiaryMouseUp,
        &CView::tertiaryMultiClick },
    { &FrameworkIDs::backwardButton, &CView::backwardMouseDown, &CView::backwardMouseUp,
        &CView::backwardMultiClick },
    { &FrameworkIDs::forwardButton, &CView::forwardMouseDown, &CView::forwardMouseUp,
        &CView::forwardMultiClick },
};

// The clicks that belong together.
constinit struct
{
    // Only compared, never followed. Null matches no view, so the next press starts a new series.
    CView* view = nullptr;
    CObjID button;
    CTime time;
    CDoublePoint position;
    // Raised by presses, or by releases for a view with kMultiOnMouseUp. In that case it is 1
    // after the first press and 2 after the first release.
    uint32_t count = 0;

    void clear()
    {
        // The assignment below resets every member, so the time has to be saved to outlast it.
        const CTime lastTime = time;
        *this = {};
        time = lastTime;
    }
} clicks;

constinit CView* mouseOverView = nullptr;
constinit CView* dropTargetView = nullptr;

// Changes a copy, so the caller's event keeps its position in the parent's coordinates.
template <class Event> Event movedIntoChild(const Event& event, const CPane& child)
{
    Event moved = event;
    moved.position = child.parentToLocal(event.position);
    return moved;
}

void hideTexts()
{
    CTip::hideCurrent();
    CTip::clearHelpText();
}

}

// Takes the addresses of the three pointers so that those holding this view can be set to null. No
// mouseLeave is sent.
void CView::forgetMouse()
{
    for (CView** view : { &mouseOverView, &dropTargetView, &clicks.view })
        if (*view == this)
            *view = nullptr;
}

// Goes down through the first visible child whose outer region holds the point and ends at the
// view where no child does. Neither acceptsMouseEvents nor isEnabled is asked, so the result may
// be a view that would not be given the mouse.
CView* CView::findViewAt(CDoublePoint point)
{
    for (CPane* child : m_children) {
        const CDoublePoint inside = child->parentToLocal(point);
        if (child->isVisible() && child->getOuterRegion().containsPoint(inside.floorToPoint()))
            return child->findViewAt(inside);
    }
    return this;
}

// Null when no window is found, or when the point lies outside the screen bounds of that window's
// port.
CView* CView::findViewAtScreenPoint(CDoublePoint point)
{
    CWindow* window = CWindow::findAtScreenPoint(point);
    if (!window || !CRegion(window->port().getScreenBounds()).containsPoint(point.floorToPoint()))
        return nullptr;
    return window->findViewAt(window->screenToLocal(point));
}

bool CView::isOutside(CDoublePoint point) const
{
    return !CRegion(m_bounds).containsPoint(point.floorToPoint());
}

// The first visible child that accepts the mouse, is enabled and holds the point gets the move,
// and this view then does nothing more. Unlike in routeMouse, a child that does not accept the
// mouse hides nothing behind it.
void CView::handleMouseMoved(const CPointerEvent& event)
{
    const CViewKeeper keeper;
    // Disabled children leave the move to their parent, but still say what they are.
    CView* disabled = nullptr;
    for (CPane* child : m_children) {
        if (!child->acceptsMouseEvents() || !child->isVisible())
            continue;
        const CPointerEvent inside = movedIntoChild(event, *child);
        if (!child->getOuterRegion().containsPoint(inside.position.floorToPoint()))
            continue;
        if (child->isEnabled())
            return child->mouseMovedInWindow(inside);
        if (!disabled)
            disabled = child->findViewAt(inside.position);
    }
    setMouseOverView(this, event);
    const AliveGuard self(*this);
    // The disabled child's view supplies the help text and tip; the cursor and mouseMoved remain
    // with this view.
    const AliveGuard<CView> described(disabled ? disabled : this);
    if (self)
        adjustCursor(event);
    // Each hook may end either view, so both guards are asked again before the next one.
    for (const auto tell : { &CView::updateHelpText, &CView::showTip }) {
        if (!self || !described)
            continue;
        CPointerEvent inside = event;
        // Converted by way of the window, since the described view may lie several levels down.
        inside.position = described->windowToLocal(localToWindow(event.position));
        (described.get()->*tell)(inside);
    }
    if (self)
        mouseMoved(event);
}

void CView::handleMouseDown(const CMouseEvent& event)
{
    routeMouse(event, &CPane::mouseDownInWindow, &CView::mouseDownCounted);
}

void CView::handleMouseUp(const CMouseEvent& event)
{
    routeMouse(event, &CPane::mouseUpInWindow, &CView::mouseUpByButton);
}

// To the child in front at that place. The port is ready to draw what can be seen of it; a child that does
// not take the mouse still covers what is behind it.
void CView::routeMouse(const CMouseEvent& event, void (CPane::*toChild)(const CMouseEvent&),
    void (CView::*toSelf)(const CMouseEvent&))
{
    const CViewKeeper keeper;
    CWindowPort* port = getWindowPort();
    // With no port or no children there is no clip to prepare.
    if (!port || !hasChildren())
        return (this->*toSelf)(event);
    const CPortStateSaver saver(*port);
    const CPoint origin = port->getOrigin();
    CRegion clip = port->getClip();
    for (CPane* child : m_children) {
        if (!child->isVisible())
            continue;
        CRegion region = child->localToParent(child->getOuterRegion());
        // Each visible child that is passed over is cut out of the clip, so that whoever handles
        // the event cannot draw over it.
        if (!child->acceptsMouseEvents() || !region.containsPoint(event.position.floorToPoint())) {
            CRegion::subtract(clip, region, clip);
            continue;
        }
        CRegion::intersect(region, clip, region);
        const CPoint offset = child->getOriginInParent();
        // For a child at 10, 20 in its parent and a port origin of 0, 0 the new origin is -10,
        // -20.
        port->setOriginAndClip({ origin.x - offset.x, origin.y - offset.y }, child->parentToLocal(region));
        return (child->*toChild)(movedIntoChild(event, *child));
    }
    // By now every visible child has been cut out, so the view can draw only where none of them
    // covers it.
    port->setClip(clip);
    (this->*toSelf)(event);
}

// False when another view has the keyboard and does not give it up: then the click is ignored.
bool CView::askForTarget()
{
    const Resign resign { isSupressSurrenders() };
    if (!isNoFocusOnClick() && isActiveAndVisible())
        return isTarget() || becomeTarget(resign);
    // A view that takes no focus leaves the target where it is, but still asks whether it would
    // resign, unless surrenders are suppressed.
    return isSupressSurrenders() || currentTargetAllowsResign(Resign::Ask);
}

// The keyboard is asked for first. If that is refused, or the view ends meanwhile, the press is
// neither counted nor passed to a hook.
void CView::mouseDownCounted(const CMouseEvent& event)
{
    const AliveGuard self(*this);
    if (!askForTarget() || !self)
        return;
    const bool countsPresses = !has(kMultiOnMouseUp);
    // After a press at 10, 10 one at 12, 10 continues the series, while one at 13, 10 starts a new
    // one, as the distance must be below 3.
    const bool continues = std::abs(clicks.position.x - event.position.x) < 3
        && std::abs(clicks.position.y - event.position.y) < 3 && clicks.view == this
        && clicks.button == event.button && event.time.since(clicks.time) <= CTime::doubleClickTime().seconds;
    if (!continues)
        clicks = { this, event.button, event.time, event.position, 1 };
    else if (countsPresses)
        clicks = { this, event.button, event.time, event.position, clicks.count + 1 };

    // Copied, since a hook may change clicks. With kMultiOnMouseUp it is 1, so that presses do not
    // call multiClick.
    const uint32_t count = countsPresses ? clicks.count : 1;
    for (const ButtonRow& row : kButtons)
        if (frameworkIDs().*row.button == event.button) {
            if ((count < 2 || !(this->*row.multiClick)(event, count)) && self)
                (this->*row.down)(event);
            return;
        }
}

// With kMultiOnMouseUp the first press sets the count to 1 and its release makes it 2, which calls
// up. The second release makes it 3, and multiClick is called with 2.
void CView::mouseUpByButton(const CMouseEvent& event)
{
    const bool countsReleases = has(kMultiOnMouseUp);
    // When releases count, the second one is still measured from the first press, so it gets 0.2
    // seconds more.
    const double limit = CTime::doubleClickTime().seconds + (countsReleases ? 0.2 : 0);
    // A late release, or one of another button or view, ends the series but still reaches its up
    // hook.
    if (clicks.view != this || clicks.button != event.button || event.time.since(clicks.time) > limit)
        clicks.clear();
    else if (countsReleases && ++clicks.count > 2)
        clicks.time = event.time;

    const uint32_t count = countsReleases && clicks.count > 2 ? clicks.count - 1 : 0;
    const AliveGuard self(*this);
    for (const ButtonRow& row : kButtons)
        if (frameworkIDs().*row.button == event.button) {
            if ((count < 2 || !(this->*row.multiClick)(event, count)) && self)
                (this->*row.up)(event);
            return;
        }
}

// When presses count, the next one in time and place is the second again. With kMultiOnMouseUp the
// view is cleared too, so the next press starts a new series.
void CView::resetClickCount()
{
    if (has(kMultiOnMouseUp))
        clicks.clear();
    else
        clicks.count = 1;
}

void CView::setLastClick(const CMouseEvent& event)
{
    clicks = { this, event.button, event.time, event.position, 1 };
}

void CView::clearClickRecord()
{
    clicks.clear();
}

CView* CView::getMouseOverView()
{
    return mouseOverView;
}

// The new view is stored before the old one hears mouseLeave. That hook may change it again, so
// mouseEnter is sent only if the view is still the current one. Passing the current view does
// nothing.
void CView::setMouseOverView(CView* view, const CPointerEvent& event)
{
    if (view == mouseOverView)
        return;
    const CViewKeeper keeper;
    hideTexts();
    if (CView* previous = std::exchange(mouseOverView, view))
        previous->mouseLeave();
    if (view && mouseOverView == view)
        view->mouseEnter(event);
}

void CView::clearMouseOverView()
{
    // The empty event is never read, since a null view gets no mouseEnter.
    if (mouseOverView)
        setMouseOverView(nullptr, {});
}

void CView::clearMouseOverViewIf(const CView& view)
{
    if (mouseOverView == &view)
        clearMouseOverView();
}

CView* CView::getDropTargetView()
{
    return dropTargetView;
}

void CView::setDropTargetView(CView* view)
{
    dropTargetView = view;
}

void CView::adjustCursor(const CPointerEvent&)
{
    CIconCursor::defaultCursor().set();
}

void CView::adjustTrackingCursor(const CPointerEvent&)
{
    CIconCursor::trackingCursor().set();
}

bool CView::dispatchWheel(const CPointerEvent& event, uint32_t axes, int32_t count)
{
    const CViewKeeper keeper;
    return acceptsMouseEvents() && mouseWheel(event, axes, count);
}

bool CView::dispatchScrollDelta(const CPointerEvent& event, CDoublePoint delta)
{
    const CViewKeeper keeper;
    return acceptsMouseEvents() && scrollByDelta(event, delta);
}

bool CView::waitForDrag(const CMouseEvent& event, CPoint threshold)
{
    return CMouseWait(*this).waitForDrag(event, threshold);
}

}
