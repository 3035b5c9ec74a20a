/*
 * Moves the thumb with the mouse and reports the steps. begin() keeps the slider's state in
 * m_start, and follow() builds each new state from that, so a mouse too far away brings back the
 * old place and value. Once the mouse has been in the press area m_isTracking stays set, and only
 * then does end() report.
 */
#include "framework/controls/sliders/slider_tracker.h"

#include "framework/core/process/input_turn.h"

namespace Zalmo {

CSliderTracker::CSliderTracker(CCustomSlider& slider)
    : CValueTracker(slider, slider.hasTrackingFlag() * kWantsTicks)
    , m_slider(slider)
{
}

bool CSliderTracker::begin()
{
    m_start = m_slider.getDrawState();
    // A thumb taken beside its middle does not jump: at 50 and pressed at 53, the offset is -3,
    // and the mouse at 60 puts it at 57. For a press elsewhere the offset stays 0, and the middle
    // goes to the mouse.
    if (m_slider.thumbContains(m_down))
        m_grabOffset = m_start.position - m_slider.getAxis().of(CPoint(m_down.position));
    // The press may move the thumb already, while its release waits.
    const InputTurn turn(m_slider.getWindowHandle());
    return follow(m_start.bits | CCustomSlider::kHeld, false);
}

bool CSliderTracker::move(bool, bool haveModifiersChanged)
{
    return follow(m_slider.getDrawState().bits, haveModifiersChanged);
}

bool CSliderTracker::follow(uint32_t drawBits, bool haveModifiersChanged)
{
    const bool hasBegun = !m_isTracking && m_slider.pressAreaContains(m_latest);
    m_isTracking |= hasBegun;
    const bool isInside = m_isTracking && m_slider.isNear(m_latest);

    const CNumber before = m_slider.getValue();
    CCustomSlider::DrawState state = m_start;
    state.bits = drawBits & ~(CCustomSlider::kTracking | CCustomSlider::kPressed);
    if (m_isTracking)
        state.bits |= CCustomSlider::kTracking;
    if (isInside) {
        state.bits |= CCustomSlider::kPressed;
        state.position = m_slider.clampPosition(
            saturateToInt32(int64_t { m_slider.getAxis().of(CPoint(m_latest.position)) } + m_grabOffset));
        // Pixels are coarser than values: where the thumb was, the value is what it was.
        if (state.position != m_start.position)
            state.value = m_slider.positionToValue(state.position);
    }
    m_slider.setDrawState(state, Paint::Now);

    if (!m_isTracking)
        return true;
    // Reports come after setDrawState(), so that their receiver finds the new state. After a false
    // the slider is not touched again here.
    if (hasBegun && !reportBeginning())
        return false;
    return (m_slider.getValue() == before && !haveModifiersChanged) || reportStep(before);
}

bool CSliderTracker::tick(CTime)
{
    m_slider.passValue(CValueMessage(&m_slider, m_slider.getID(), CValueMessage::kTrackingTick));
    return true;
}

void CSliderTracker::end(bool isCancelled)
{
    const CNumber before = m_slider.getValue();
    CCustomSlider::DrawState state = m_slider.getDrawState();
    if (isCancelled || !m_isTracking)
        state = m_start;
    // Drops what begin() and follow() added to the bits, since m_start was kept before that.
    state.bits = m_start.bits;
    m_slider.setDrawState(state, m_isTracking ? Paint::Now : Paint::Later);
    if (m_isTracking)
        reportEnd(before);
}

}
