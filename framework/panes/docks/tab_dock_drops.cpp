/*
 * Handles tabs that are dragged over a dock. The place under the mouse is kept in m_drop, which
 * also decides the mark that is drawn, and the drop posts a CTabEvent with the tab, this dock and
 * that place.
 */
#include "framework/core/process/process.h"
#include "framework/panes/docks/tab_dock.h"
#include "framework/panes/docks/tab_drag.h"
#include "framework/panes/docks/tab_event.h"
#include "framework/panes/docks/tab_stack.h"

namespace Zalmo {

// Null for whatever else is dragged.
CTabPane* CTabDock::getDraggedTab(const CDrop& drop) const
{
    const auto* drag = dynamic_cast<const CTabDrag*>(drop.getSource());
    CTabPane* tab = drag ? drag->getTab() : nullptr;
    if (!tab || !tab->getDock())
        return nullptr;
    // Models are compared by address, so a tab can move between enclosures that share one model
    // object.
    const auto modelOf = [](const CTabDock& dock) { return &dock.getStack().getEnclosure().getTabModel(); };
    return modelOf(*tab->getDock()) == modelOf(*this) ? tab : nullptr;
}

TabDrop CTabDock::getDropAt(CPoint point) const
{
    const CRect bounds = getBounds();
    const bool isLast = m_index + 1 == m_stack.countDocks();
    if (m_tabs.empty() && m_stack.countDocks() == 1)
        return TabDrop::Into;
    if (m_index == 0 && point.y < bounds.top + kGripHeight)
        return TabDrop::Above;
    // The grip of the last dock cannot be seen.
    return point.y >= bounds.bottom - kGripHeight * (isLast ? 2 : 1) ? TabDrop::Below : TabDrop::Into;
}

void CTabDock::showDrop(TabDrop place)
{
    // Redraws only when the place changes, as dragWithin may report the same one repeatedly.
    if (std::exchange(m_drop, place) != place)
        redraw(Paint::Now);
}

CRegion CTabDock::getDropMark() const
{
    // Expects a place other than Nowhere, which would get the ring too. For a first dock 200 high
    // with others below it, the ring lies between 7 and 193.
    constexpr int32_t kRing = 6;
    const bool isLast = m_index + 1 == m_stack.countDocks();
    CRect area = getBounds();
    if (isLast)
        area.bottom -= kGripHeight;
    const int32_t top = m_index == 0 ? area.top + kGripHeight : area.top;
    const int32_t bottom = area.bottom - kGripHeight;
    if (m_drop == TabDrop::Above)
        return CRegion(area.left, area.top, area.right, top);
    if (m_drop == TabDrop::Below)
        return CRegion(area.left, bottom, area.right, area.bottom);
    CRegion ring;
    ring.setRectMinusRect({ area.left, top, area.right, bottom },
        { area.left + kRing, top + kRing, area.right - kRing, bottom - kRing });
    return ring;
}

CView* CTabDock::acceptsDrop(const CDrop& drop)
{
    return getDraggedTab(drop) ? this : CPane::acceptsDrop(drop);
}

void CTabDock::dragEnter(const CDrop&)
{
    m_drop = TabDrop::Nowhere;
}

void CTabDock::dragWithin(const CDrop& drop)
{
    if (getDraggedTab(drop))
        showDrop(getDropAt(drop.getPointIn(*this).floorToPoint()));
}

void CTabDock::dragLeave(const CDrop&)
{
    showDrop(TabDrop::Nowhere);
}

void CTabDock::drop(const CDrop& drop)
{
    // Has to be read before showDrop clears it along with the mark.
    const TabDrop place = m_drop;
    showDrop(TabDrop::Nowhere);
    CTabPane* tab = getDraggedTab(drop);
    if (tab && place != TabDrop::Nowhere)
        CProcess::getCurrent()->postEvent(std::make_unique<CTabEvent>(*tab, *this, place));
}

}
