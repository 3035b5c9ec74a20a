#pragma once

#include "framework/views/tracking/tracker.h"

namespace Zalmo {

class CCustomButton;

// Shows a button pressed while the mouse is held over it. It is clicked when the mouse is released there.
class CButtonTracker : public CTracker
{
public:
    explicit CButtonTracker(CCustomButton& button);

    bool begin() override;
    bool move(bool hasMoved, bool haveModifiersChanged) override;
    void end(bool isCancelled) override;

private:
    CCustomButton& m_button;
    bool m_isInside = false;
};

}
