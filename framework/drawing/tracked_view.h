#pragma once

#include "framework/core/messenger.h"
#include "framework/core/point.h"
#include "framework/core/time.h"

namespace Zalmo {

class CMouseEvent;
class CPointerEvent;
class CRegion;
class CTracker;
class CWindowPort;
struct CPaintRecord;
struct CRect;

// What a tracker needs of a view; the view's own operations have these names. A view that closes, and a
// window before it closes, tells the trackers: see CTracker::viewIsClosing.
class TrackedView : public virtual CMessenger
{
public:
    // The root view of the window that the view lives in, and the port of that window; null outside of one.
    virtual TrackedView* getContext() = 0;
    virtual CWindowPort* getPort() = 0;

    virtual uint32_t getChildCount() const = 0;
    virtual void getBounds(CRect& rect) const = 0;
    virtual void getContentRect(CRect& rect) const = 0;
    virtual CPoint getOriginOnScreen() const = 0;
    virtual bool isOutside(CDoublePoint point) const = 0;
    // Where the view draws, and what the views around it leave of a region.
    virtual void getDrawRegion(CRegion& region) const = 0;
    virtual void clipRegionToAncestors(CRegion& region) const = 0;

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
