#pragma once

#include "framework/controls/axis.h"
#include "framework/views/tracking/tracker.h"

namespace Zalmo {

class CSizeBar;

// Moves a size bar with the mouse, and the edges of its panes with it.
class CSizeBarTracker : public CTracker
{
public:
    // Either pane may be missing.
    CSizeBarTracker(CSizeBar& bar, CPane* left, CPane* right);

    bool begin() override;
    bool move(bool hasMoved, bool haveModifiersChanged) override;
    void end(bool isCancelled) override;

    // Where the bar goes instead, counted from the press, for the panes to keep their minimums.
    virtual int32_t constrainOffset(int32_t offset) const;
    virtual void setLeftFrame(const CRect& frame);
    virtual void setRightFrame(const CRect& frame);

private:
    struct Side
    {
        AliveGuard<CPane> pane;
        int32_t minimum;
        // What a move of the bar by 1 adds to the pane.
        int32_t direction;
        CRect frame;
        int32_t extent = 0;

        int32_t extentAt(int32_t offset) const { return extent + direction * offset; }
    };

    int32_t limitToRoom(int32_t offset) const;
    // A pane that was left below its minimum grows to it or closes.
    int32_t settleOffset(int32_t offset) const;
    void apply(int32_t offset);

    const Axis m_axis;
    AliveGuard<CSizeBar> m_bar;
    const bool m_isHard;
    Side m_left;
    Side m_right;
    CRect m_barFrame;
    int32_t m_offset = 0;
};

}
