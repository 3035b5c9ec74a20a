#pragma once

#include "framework/panes/docks/dock_heights.h"
#include "framework/views/tracking/tracker.h"
#include <vector>

namespace Zalmo {

class CTabDock;
class CTabStack;

// Whether the docks below the grip give all that those above take, so that together they stay as high.
enum class TakeFromBelow : bool { No, Yes };

// Moves the grip of a dock with the mouse, and the docks with it.
class CTabBarTracker : public CTracker
{
public:
    CTabBarTracker(CTabDock& dock, TakeFromBelow takesFromBelow);

    bool begin() override;
    bool move(bool hasMoved, bool haveModifiersChanged) override;
    void end(bool isCancelled) override;

private:
    AliveGuard<CTabStack> m_stack;
    const uint32_t m_dockIndex;
    const TakeFromBelow m_takesFromBelow;
    Others m_below = Others::GiveWay;
    std::vector<DockHeight> m_atPress;
    std::vector<int32_t> m_heights;
};

}
