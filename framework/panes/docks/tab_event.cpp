/*
 * Moves a panel from its dock into another dock, into a new dock beside one, or into an enclosure
 * of its own. A move takes the tab out first, then gives its record the new address, and then
 * creates or fills the dock that shows it, because a new dock finds its panels by address.
 * Handlers that run between these steps may remove the tab, its record, a dock or a stack, so the
 * guards are asked again before the next use.
 */
#include "framework/panes/docks/tab_event.h"

#include "framework/panes/docks/tab_dock.h"
#include "framework/panes/docks/tab_stack.h"

namespace Zalmo {

namespace {

constexpr int8_t kAtOnce = 50;

// Takes the tab out of its dock, and away with the dock when that was its only one. The last dock stays.
enum class Arrange : bool { No, Yes };
void takeOut(CTabPane& tab, KeepPane keep, Arrange arrange)
{
    const AliveGuard<CTabDock> dock(tab.getDock());
    const AliveGuard stack(dock->getStack());
    // These are read before removeTab, after which the tab may be gone or have no dock to ask.
    const bool wasOnlyTab = tab.isOnlyTab();
    const bool wasInOnlyDock = tab.isOnlyTabOfOnlyDock();
    const bool wasCurrent = dock->removeTab(tab.getTabIndex(), keep);
    if (wasOnlyTab && !wasInOnlyDock)
        delete dock.get();
    // If another tab was in front and the dock remains, nothing visible has changed, so the stack
    // keeps its layout.
    if (stack && arrange == Arrange::Yes && (wasOnlyTab || wasCurrent))
        stack->rearrange();
}

}

CTabEvent::CTabEvent(CTabPane& tab, CTabDock& target, TabDrop place)
    : CProcessEvent(kAtOnce)
    , m_tab(tab)
    , m_target(target)
    , m_place(place)
{
}

CTabEvent::CTabEvent(CTabPane& tab, CPoint screenPoint)
    : CProcessEvent(kAtOnce)
    , m_tab(tab)
    , m_point(screenPoint)
{
}

bool CTabEvent::isValid() const
{
    return m_tab && m_tab->getDock() && (m_target || m_place == TabDrop::Nowhere);
}

void CTabEvent::execute()
{
    const CViewKeeper keeper;
    if (isValid())
        m_place == TabDrop::Nowhere ? moveOutside() : moveToTarget();
}

bool CTabEvent::isThereAlready() const
{
    const CTabDock& dock = *m_tab->getDock();
    if (&dock.getStack() != &m_target->getStack())
        return false;
    // In the same stack, the sole tab of the sole dock has nowhere else to go.
    if (m_tab->isOnlyTabOfOnlyDock() || (m_place == TabDrop::Into && m_target.get() == &dock))
        return true;
    // A new dock above this one or below it is this one again.
    const uint32_t place = m_target->getDockIndex() + (m_place == TabDrop::Below);
    const uint32_t own = dock.getDockIndex();
    // For the only tab of dock 1, above dock 1 and below dock 0 both give place 1, and below dock
    // 1 and above dock 2 both give place 2; each would recreate dock 1 where it is.
    return m_place != TabDrop::Into && m_tab->isOnlyTab() && (place == own || place == own + 1);
}

void CTabEvent::moveToTarget()
{
    const AliveGuard source(m_tab->getDock()->getStack());
    const AliveGuard target(m_target->getStack());
    CTabEnclosure& from = source->getEnclosure();
    if (isThereAlready()) {
        m_tab->select();
        if (source)
            from.refreshEnclosure();
        return;
    }

    const AliveGuard record(*m_tab->getRecord());
    const bool staysInEnclosure = source.get() == target.get();
    const bool staysInWindow = from.getEnclosureWindow() == target->getEnclosure().getEnclosureWindow();
    const bool empties = m_tab->isOnlyTabOfOnlyDock();
    // Within one stack the rearranging is left to joinTarget or openDock, which do it once the
    // panel has arrived. The pane itself is kept only if the window stays the same.
    takeOut(*m_tab.get(), KeepPane { staysInWindow }, Arrange { !staysInEnclosure });
    if (empties && source)
        from.enclosureEmptied();
    if (!record || joinTarget(*record.get()))
        return;
    // When the target's stack has gone meanwhile, the panel returns to the stack that it came
    // from.
    CTabStack* stack = target ? target.get() : source.get();
    if (stack && record)
        openDock(*record.get(), *stack);
}

// False when the panel is to have a dock of its own.
bool CTabEvent::joinTarget(CTabRecord& record)
{
    if (m_place != TabDrop::Into || !m_target)
        return false;
    CTabStack& stack = m_target->getStack();
    const AliveGuard guardedRecord(record);
    record.moveTo(
        { stack.getEnclosure().getEnclosureIndex(), m_target->getDockIndex(), m_target->countTabs() });
    if (guardedRecord)
        record.setSelected(false);
    // If the target went during moveTo, the caller opens a dock instead, and openDock gives the
    // record another address.
    if (!m_target || !guardedRecord)
        return false;
    CTabPane* tab = m_target->appendTab(record);
    if (m_target && tab)
        m_target->selectTab(tab);
    // The stack is a plain reference, used only while the target dock, which lives in it, still
    // exists.
    if (m_target)
        stack.rearrange();
    if (m_target)
        m_target->expand();
    return true;
}

// Beside the target, or as the lowest one when a handler has removed that meanwhile.
void CTabEvent::openDock(CTabRecord& record, CTabStack& stack)
{
    const AliveGuard guardedRecord(record);
    const AliveGuard guardedStack(stack);
    const uint32_t index =
        m_target ? m_target->getDockIndex() + (m_place == TabDrop::Below) : stack.countDocks();
    record.moveTo({ stack.getEnclosure().getEnclosureIndex(), index });
    // insertDock reads this flag to choose the tab that it brings to the front.
    if (guardedRecord)
        record.setSelected(true);
    if (!guardedRecord || !guardedStack)
        return;
    // Handlers of moveTo may have removed docks: with index 3 and 2 docks left, the place becomes
    // 2, and the record must agree before insertDock looks for it there.
    const uint32_t place = std::min(record.getAddress().dock, stack.countDocks());
    if (place != record.getAddress().dock)
        record.setDockIndex(place);
    stack.insertDock(place);
    if (guardedStack)
        stack.rearrange();
}

void CTabEvent::moveOutside()
{
    CTabEnclosure& enclosure = m_tab->getDock()->getStack().getEnclosure();
    // A panel that is alone in its enclosure takes the whole enclosure along instead of leaving an
    // empty one behind.
    if (m_tab->isOnlyTabOfOnlyDock())
        return enclosure.moveEnclosureTo(m_point);
    CTabModel& model = enclosure.getTabModel();
    const AliveGuard record(*m_tab->getRecord());
    takeOut(*m_tab.get(), KeepPane::No, Arrange::Yes);
    if (!record)
        return;
    const uint32_t index = model.newEnclosureIndex();
    record->moveTo({ index });
    if (record)
        record->setSelected(true);
    model.openFloatingEnclosure(index, m_point);
}

}
