/*
 * Carries out the drag of a tab: shows an outline of its dock and tab, and on a drop outside posts
 * an event with the new position, if the model allows floating.
 */
#include "framework/panes/docks/tab_drag.h"

#include "framework/core/process/process.h"
#include "framework/panes/docks/tab_dock.h"
#include "framework/panes/docks/tab_event.h"
#include "framework/panes/docks/tab_stack.h"

namespace Zalmo {

namespace {

// The dock without its grip, and in it the tab.
CRegion outlineOf(const CTabPane& tab)
{
    const CTabDock& dock = *tab.getDock();
    CRect area = dock.getBounds();
    area.bottom -= CTabDock::kGripHeight;
    CRegion outline(area);
    outline.makeFrame(CRegion::Frame::Outside);
    CRegion shape = tab.getHitRegion();
    shape.makeFrame(CRegion::Frame::Inside);
    // Keeps only the part of the tab's shape within the height of the bar.
    CRegion::intersect(
        shape, CRegion(area.left, area.top, area.right, area.top + CTabDock::kBarHeight), shape);
    CRegion::unite(outline, shape, outline);
    return dock.localToWindow(outline);
}

}

CTabDrag::CTabDrag(CTabPane& tab, CPoint grabOffset)
    : CDrag(*tab.getDock(), kAllowsMove)
    , m_tab(tab)
    , m_grabOffset(grabOffset)
{
    updateFeedback(outlineOf(tab));
}

void CTabDrag::droppedOutside()
{
    // The tab may have gone or lost its dock during the drag.
    if (!m_tab || !m_tab->getDock()
        || !m_tab->getDock()->getStack().getEnclosure().getTabModel().allowsFloating())
        return;
    // Taking off the grab offset keeps the grabbed spot under the mouse: grabbed at (30, 10) and
    // dropped at (500, 400) gives (470, 390).
    const CPoint point = getLatestEvent().position.floorToPoint();
    CProcess::getCurrent()->postEvent(std::make_unique<CTabEvent>(
        *m_tab.get(), CPoint(point.x - m_grabOffset.x, point.y - m_grabOffset.y)));
}

}
