#pragma once

#include "framework/core/messages/messenger.h"
#include "framework/core/values/point.h"
#include "framework/core/values/time.h"
#include <memory>

namespace Zalmo {

class CMouseEvent;
class CRegion;
class CTracker;
struct CPaintRecord;
struct CRect;

// The coordinates that a port draws in, by what its top left corner has in them, and the part of the window
// that it draws on, counted from that corner. (Regions are built on this layer, so they are only passed on.)
struct DrawingPlace
{
    CPoint origin;
    std::shared_ptr<const CRegion> clip;
};

// What a tracker needs of a view, which has operations of these names. A view that closes, and the context
// before its window does, tells the trackers: see CTracker::viewIsClosing.
class TrackedView : public virtual CMessenger
{
public:
    // The root view of the window, or null.
    virtual TrackedView* getContext() = 0;

    // Of the window's port. Reset, it draws on all of the window.
    virtual DrawingPlace getDrawingPlace() const = 0;
    virtual void setDrawingPlace(const DrawingPlace& place) = 0;
    virtual void resetDrawingPlace() = 0;
    // All of the view that can be seen, with its children.
    virtual std::shared_ptr<const CRegion> getDrawClip() const = 0;

    virtual uint32_t getChildCount() const = 0;
    virtual void getBounds(CRect& rect) const = 0;
    virtual void getContentRect(CRect& rect) const = 0;
    virtual CPoint getOriginOnScreen() const = 0;
    virtual bool isOutside(CDoublePoint point) const = 0;

    virtual bool isXScrollable() const = 0;
    virtual bool isYScrollable() const = 0;
    virtual bool hasSmallCoordinates() const = 0;
    virtual CPoint getScrollPosition() const = 0;
    virtual void clampScrollPositionF(CDoublePoint& position) const = 0;
    virtual void scrollContents(double dx, double dy, bool notify, bool usePortState) = 0;

    // While a tracker follows the mouse in the view, the view asks it to draw, and it calls these.
    virtual void drawTreeDirect(const CPaintRecord& record) = 0;
    virtual void drawBody(const CPaintRecord& record) = 0;
    virtual void draw(const CPaintRecord& record) = 0;
    virtual void drawBackdrop(const CPaintRecord& record) = 0;
    virtual void drawBorder(const CPaintRecord& record) = 0;
    // Only panes have these.
    virtual void drawPaneAndBorder(const CPaintRecord&) { }
    virtual void drawBorderPart(const CPaintRecord&) { }

    // For a view that follows the mouse itself (see CViewTracker). False ends it, or refuses to begin.
    virtual void trackPrepare(CTracker&) { }
    virtual bool trackBegin(CTracker&) { return true; }
    virtual bool trackMove(CTracker&, bool hasMoved, bool haveModifiersChanged) { return true; }
    virtual bool trackKey(CTracker&, const CKeyboardMessage&) { return true; }
    virtual bool trackMouseDown(CTracker&, const CMouseEvent&) { return true; }
    virtual bool trackTick(CTracker&, CTime now) { return true; }
    virtual void trackEnd(CTracker&, bool isCancelled) { }
    virtual void trackFinish(CTracker&) { }
};

}
