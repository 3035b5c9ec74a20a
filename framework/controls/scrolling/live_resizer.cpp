/*
 * Follows the mouse and sets the window's inner size at each step. begin() records the size and
 * the monitor's bounds, and move() computes each new size from that first size and the whole
 * distance since the press, so errors do not add up. begin() and end() switch the window's sizing
 * state on and off.
 */
#include "framework/controls/scrolling/live_resizer.h"

#include "framework/controls/axis.h"
#include "framework/platform/desktop.h"
#include "framework/views/window.h"
#include <cstdlib>

namespace Zalmo {

namespace {

int32_t limited(int64_t length, int32_t minimum, int32_t maximum)
{
    // The minimum wins if it is above the maximum: limits of 200 and 100 give 200. The sum arrives
    // in 64 bits so that it cannot overflow.
    return static_cast<int32_t>(std::max<int64_t>(std::min<int64_t>(length, maximum), minimum));
}

}

CLiveResizer::CLiveResizer(CWindow& window)
    : CTracker(0, &window)
    , m_window(window)
{
}

bool CLiveResizer::begin()
{
    CDesktop* desktop = CDesktop::get(true);
    desktop->refresh();
    m_monitor = desktop->getPrimaryMonitor().getBounds();
    m_workArea = desktop->getPrimaryMonitor().getWorkBounds();
    m_startSize = m_window.getInnerSize();
    m_window.setSizing(true);
    return true;
}

// On the primary monitor the edge stops at the task bar.
CPoint CLiveResizer::getDistance() const
{
    CPoint point(m_latest.position);
    // A point on another monitor is left as it is.
    if (containsPoint(m_monitor, point))
        point = { std::clamp(point.x, m_workArea.left, m_workArea.right - 1),
            std::clamp(point.y, m_workArea.top, m_workArea.bottom - 1) };
    const CPoint start(m_down.position);
    CPoint distance { point.x - start.x, point.y - start.y };

    // Shift keeps one of the sides: that which is dragged less, unless a further key says which.
    const CKeyModifiers keys = m_latest.modifiers;
    if (!keys.has(CKeyModifiers::kShift))
        return distance;
    // A drag of (30, 10) with Shift keeps the height and becomes (30, 0). Command keeps the width
    // and Alt the height; Alt wins over Command, and equal distances keep the width.
    const bool isHigher = std::abs(distance.y) >= std::abs(distance.x);
    const bool keepsWidth = !keys.has(CKeyModifiers::kAlt) && (keys.has(CKeyModifiers::kCommand) || isHigher);
    (keepsWidth ? distance.x : distance.y) = 0;
    return distance;
}

bool CLiveResizer::move(bool, bool)
{
    const CPoint distance = getDistance();
    const CPoint minimum = m_window.getMinimumSize();
    const CPoint maximum = m_window.getMaximumSize();
    const CPoint size { limited(int64_t { m_startSize.x } + distance.x, minimum.x, maximum.x),
        limited(int64_t { m_startSize.y } + distance.y, minimum.y, maximum.y) };
    if (size == m_window.getInnerSize())
        return true;
    // Setting the size can run handlers that destroy the window, so it is looked at again before
    // the refresh.
    const AliveGuard window(m_window);
    m_window.setInnerSize(size.x, size.y);
    if (window)
        m_window.refresh(Paint::Now);
    CWindow::updateAllWindows();
    return true;
}

void CLiveResizer::end(bool)
{
    // Runs for a cancelled drag as well, and the size reached stays.
    m_window.setSizing(false);
}

}
