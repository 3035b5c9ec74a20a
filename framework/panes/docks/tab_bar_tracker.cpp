/*
 * Drags the lower border of a dock and passes the new heights to its stack. The heights and limits
 * at the press are kept, and each move starts again from a copy of them, so docks that were pushed
 * to a limit get their heights back when the mouse returns. Placing docks and telling the
 * enclosure can run other code, so the stack is checked again between these calls.
 */
#include "framework/panes/docks/tab_bar_tracker.h"

#include "framework/panes/docks/tab_dock.h"
#include "framework/panes/docks/tab_stack.h"
#include "framework/views/window.h"
#include <numeric>

namespace Zalmo {

CTabBarTracker::CTabBarTracker(CTabDock& dock, TakeFromBelow takesFromBelow)
    : CTracker(0, dock.getContext())
    , m_stack(dock.getStack())
    , m_dockIndex(dock.getDockIndex())
    , m_takesFromBelow(takesFromBelow)
{
}

bool CTabBarTracker::begin()
{
    for (const CTabDock* dock : m_stack->getDocks()) {
        const SizeLimits limits = dock->getSizeLimits();
        m_atPress.push_back({ dock->getHeight(), limits.minimum.y, limits.maximum.y });
        m_heights.push_back(dock->getHeight());
    }
    if (m_takesFromBelow == TakeFromBelow::Yes)
        m_below = m_stack->hasResizableBelow(m_dockIndex) ? Others::HoldBack : Others::Stay;
    m_stack->pinDocksToTop();
    if (CWindow* window = m_stack->getWindow())
        window->setSizing(true);
    return true;
}

bool CTabBarTracker::move(bool, bool)
{
    if (!m_stack)
        return false;
    std::vector<DockHeight> docks = m_atPress;
    // The dock whose grip is held lies above the border, hence the 1 added to its index.
    moveBorder(docks, m_dockIndex + 1, truncateToInt32(m_latest.position.y - m_down.position.y), m_below);
    std::vector<int32_t> heights;
    for (const DockHeight& dock : docks)
        heights.push_back(dock.height);
    if (heights == m_heights)
        return true;

    const auto total = [](const std::vector<int32_t>& all) {
        return std::accumulate(all.begin(), all.end(), int64_t { 0 });
    };
    // Counted from the heights placed last, not from those at the press, because the enclosure is
    // told of each change separately.
    const int32_t growth = saturateToInt32(total(heights) - total(m_heights));
    m_heights = heights;
    if (!m_stack->placeDocks(m_stack->getWidth(), heights))
        return false;
    CTabEnclosure& enclosure = m_stack->getEnclosure();
    if (growth != 0)
        enclosure.enclosureResized(0, growth);
    if (m_stack)
        enclosure.refreshEnclosure();
    if (growth != 0)
        CWindow::updateAllWindows();
    return m_stack.get();
}

void CTabBarTracker::end(bool)
{
    if (m_stack) {
        // The shares are worked out anew from the heights that the drag has left.
        m_stack->chooseFlexibleDock();
        m_stack->distributeShares();
    }
    if (auto* window = dynamic_cast<CWindow*>(getContext()))
        window->setSizing(false);
}

}
