#pragma once

#include "framework/views/dragdrop/drag.h"

namespace Zalmo {

class CTabPane;

// Drags the tab of a panel. The dock under the mouse shows where it would go.
class CTabDrag : public CDrag
{
public:
    // The press, from the corner of the dock.
    CTabDrag(CTabPane& tab, CPoint grabOffset);

    // Null when it is gone.
    CTabPane* getTab() const { return m_tab.get(); }

    void droppedOutside() override;

private:
    AliveGuard<CTabPane> m_tab;
    CPoint m_grabOffset;
};

}
