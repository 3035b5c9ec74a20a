/*
 * Passes each step of a mouse tracking on to the view, with the tracker itself as argument, so
 * that a view can follow the mouse by overriding its own operations. The view's answers go back
 * unchanged.
 */
#include "framework/views/tracking/view_tracker.h"

#include "framework/views/context.h"

namespace Zalmo {

void CViewTracker::trackWith(const CMouseEvent& down, uint64_t context)
{
    // Set before the tracking starts, so that the view's operations find the new value from the
    // first one on.
    m_contextValue = context;
    track(down);
}

void CViewTracker::prepare()
{
    getView()->trackPrepare(*this);
}

bool CViewTracker::begin()
{
    return getView()->trackBegin(*this);
}

bool CViewTracker::move(bool hasMoved, bool haveModifiersChanged)
{
    return getView()->trackMove(*this, hasMoved, haveModifiersChanged);
}

bool CViewTracker::key(const CKeyboardMessage& message)
{
    return getView()->trackKey(*this, message);
}

bool CViewTracker::mouseDown(const CMouseEvent& event)
{
    return getView()->trackMouseDown(*this, event);
}

bool CViewTracker::tick(CTime now)
{
    return getView()->trackTick(*this, now);
}

void CViewTracker::end(bool isCancelled)
{
    getView()->trackEnd(*this, isCancelled);
}

void CViewTracker::finish()
{
    getView()->trackFinish(*this);
}

}
