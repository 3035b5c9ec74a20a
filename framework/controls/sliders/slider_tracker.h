#pragma once

#include "framework/controls/sliders/custom_slider.h"
#include "framework/controls/sliders/value_tracker.h"

namespace Zalmo {

// The thumb follows the mouse, as long as that is near enough; farther away it goes back to where it was.
class CSliderTracker : public CValueTracker
{
public:
    explicit CSliderTracker(CCustomSlider& slider);

    bool begin() override;
    bool move(bool hasMoved, bool haveModifiersChanged) override;
    bool tick(CTime now) override;
    void end(bool isCancelled) override;

private:
    bool follow(uint32_t drawBits, bool haveModifiersChanged);

    CCustomSlider& m_slider;
    CCustomSlider::DrawState m_start;
    // From the mouse to the middle of the thumb.
    int32_t m_grabOffset = 0;
    // The mouse has been on the track: only then anything is reported.
    bool m_isTracking = false;
};

}
