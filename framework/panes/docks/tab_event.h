#pragma once

#include "framework/core/process/process_event.h"
#include "framework/panes/docks/tab_pane.h"

namespace Zalmo {

class CTabStack;

// Where a tab is dropped, seen from a dock.
enum class TabDrop : uint8_t { Nowhere, Into, Above, Below };

// Moves a panel to another place, after the drag that asked for it is over. The event is void when the panel
// or the target has gone before.
class CTabEvent : public CProcessEvent
{
public:
    // To a dock, or into a new one beside it.
    CTabEvent(CTabPane& tab, CTabDock& target, TabDrop place);
    // Into an enclosure of its own, there on the screen.
    CTabEvent(CTabPane& tab, CPoint screenPoint);

    bool isValid() const override;
    void execute() override;

private:
    bool isThereAlready() const;
    void moveToTarget();
    void moveOutside();
    bool joinTarget(CTabRecord& record);
    void openDock(CTabRecord& record, CTabStack& stack);

    AliveGuard<CTabPane> m_tab;
    AliveGuard<CTabDock> m_target;
    TabDrop m_place = TabDrop::Nowhere;
    CPoint m_point;
};

}
