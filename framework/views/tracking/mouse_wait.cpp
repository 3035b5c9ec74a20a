/*
 * Decides what a press turns into by running a tracker without a view until a limit is reached or
 * the tracking ends. The four public calls differ only in the limits that they hand to `wait`,
 * which resets the state before it tracks. The hooks answer false once the decision has fallen,
 * and that ends the loop.
 */
#include "framework/views/tracking/mouse_wait.h"

#include "framework/views/context.h"
#include <cmath>

namespace Zalmo {

CMouseWait::CMouseWait(CView& view)
    : CTracker(0, view.getContext())
    , m_originOnScreen(view.getOriginOnScreen())
{
}

bool CMouseWait::waitForDragOrHold(const CMouseEvent& down, CPoint thresholds, double holdTime)
{
    return wait(down, thresholds, holdTime);
}

bool CMouseWait::waitForHold(const CMouseEvent& down, double holdTime)
{
    return wait(down, {}, holdTime);
}

bool CMouseWait::waitForDrag(const CMouseEvent& down, CPoint thresholds)
{
    return wait(down, thresholds, {});
}

bool CMouseWait::waitForRelease(const CMouseEvent& down)
{
    return wait(down, {}, {});
}

bool CMouseWait::wait(CMouseEvent down, std::optional<CPoint> thresholds, std::optional<double> holdTime)
{
    // Without a view, samples are places on the screen. A press at 30 in a view that starts at 200
    // must become 230, or `move` would measure a drag of 200.
    down.position = { down.position.x + m_originOnScreen.x, down.position.y + m_originOnScreen.y };
    m_thresholds = thresholds;
    m_holdTime = holdTime;
    m_isDecided = false;
    setTimerTicks(holdTime.has_value());
    track(down);
    return m_isDecided;
}

bool CMouseWait::begin()
{
    // Answering false skips `end`, so the decision stands.
    m_isDecided = m_thresholds && (m_thresholds->x < 1 || m_thresholds->y < 1);
    return !m_isDecided;
}

bool CMouseWait::move(bool, bool)
{
    if (m_thresholds
        && (std::abs(m_latest.position.x - m_down.position.x) >= m_thresholds->x
            || std::abs(m_latest.position.y - m_down.position.y) >= m_thresholds->y))
        m_isDecided = true;
    return !m_isDecided;
}

bool CMouseWait::tick(CTime now)
{
    // Counts from the press, not from the start of the wait.
    if (m_holdTime && now.since(m_down.time) >= *m_holdTime)
        m_isDecided = true;
    return !m_isDecided;
}

void CMouseWait::end(bool isCancelled)
{
    if (isCancelled)
        m_isDecided = false;
}

}
