#include "framework/panes/zoom/panner.h"

#include "framework/views/view.h"
#include <cmath>

namespace Zalmo {

bool CPanner::begin()
{
    m_start = getView()->getScrollPosition();
    return true;
}

// Places count from where the content was at the press, however far it has scrolled since.
bool CPanner::move(bool, bool)
{
    const CDoublePoint distance =
        constrained({ m_down.position.x - m_latest.position.x, m_down.position.y - m_latest.position.y });
    CPoint target(CDoublePoint(m_start.x + distance.x, m_start.y + distance.y));
    getView()->clampScrollPosition(target);
    if (target != getView()->getScrollPosition())
        getView()->scrollTo(target);
    return getView();
}

CDoublePoint CPanner::constrained(CDoublePoint distance) const
{
    const CKeyModifiers keys = m_latest.modifiers;
    uint32_t axes = m_axes;
    if (axes == (kHorizontal | kVertical) && keys.has(CKeyModifiers::kShift)) {
        const bool isSteep = std::abs(distance.y) >= std::abs(distance.x);
        axes = keys.has(CKeyModifiers::kAlt)               ? kHorizontal
            : keys.has(CKeyModifiers::kCommand) || isSteep ? kVertical
                                                           : kHorizontal;
    }
    return { axes == kVertical ? 0 : distance.x, axes == kHorizontal ? 0 : distance.y };
}

}
