#pragma once

#include "framework/views/tracking/tracker.h"

namespace Zalmo {

// Lets the view itself follow the mouse: each hook calls the view's operation for it.
class CViewTracker : public CTracker
{
public:
    CViewTracker(CView& view, uint32_t options, uint64_t context = 0)
        : CViewTracker(view, options, CPoint(), context)
    {
    }
    CViewTracker(CView& view, uint32_t options, CPoint minScrollSteps, uint64_t context = 0)
        : CTracker(view, options, minScrollSteps)
        , m_contextValue(context)
    {
    }

    void trackWith(const CMouseEvent& down, uint64_t context);
    // Whatever the view has put there for its operations.
    uint64_t getContextValue() const { return m_contextValue; }

    void prepare() override;
    bool begin() override;
    bool move(bool hasMoved, bool haveModifiersChanged) override;
    bool key(const CKeyboardMessage& message) override;
    bool mouseDown(const CMouseEvent& event) override;
    bool tick(CTime now) override;
    void end(bool isCancelled) override;
    void finish() override;

private:
    uint64_t m_contextValue;
};

}
