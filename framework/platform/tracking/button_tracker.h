#pragma once

#include "framework/platform/tracking/tracker.h"

namespace Zalmo {

// What a button tracker needs of a custom button, which has operations of these names.
class TrackedButton
{
public:
    enum DrawState : uint32_t { kArmed = 1, kPressed = 2, kRollover = 4 };

    virtual TrackedView& getView() = 0;
    virtual void getDrawState(uint32_t& value, uint32_t& bits) const = 0;
    virtual void setDrawState(uint32_t value, uint32_t bits, bool redraw) = 0;
    virtual bool hitTest(const CPointerEvent& event) const = 0;
    virtual void sendClick(CKeyModifiers modifiers, CTime time) = 0;

protected:
    ~TrackedButton() = default;
};

// Shows a button pressed while the mouse is held over it. It is clicked when the mouse is released there.
class CButtonTracker : public CTracker
{
public:
    explicit CButtonTracker(TrackedButton& button);

    bool begin() override;
    bool move(bool hasMoved, bool haveModifiersChanged) override;
    void end(bool isCancelled) override;

private:
    TrackedButton& m_button;
    uint32_t m_value = 0;
    uint32_t m_bits = 0;
    bool m_isInside = false;
};

}
