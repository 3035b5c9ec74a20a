/*
 * Turns a held mouse button on a custom scroll bar into changes of its value. begin settles which
 * part was pressed, and that choice holds until the end: a thumb is moved in move, while an arrow
 * or a track area steps once at once and then repeats in tick. Changes are made on the bar first
 * and then reported with the value from before.
 */
#include "framework/controls/scrolling/scrollbar_tracker.h"

#include "framework/controls/axis.h"

namespace Zalmo {

CScrollbarTracker::CScrollbarTracker(CCustomScrollbar& bar)
    : CValueTracker(bar, kWantsTicks)
    , m_bar(bar)
{
}

CNumber CScrollbarTracker::getStep() const
{
    switch (m_part) {
    case Part::LessArrow:
        return -m_bar.getLineStep();
    case Part::MoreArrow:
        return m_bar.getLineStep();
    case Part::LessArea:
        return -m_bar.getPageStep();
    case Part::MoreArea:
        return m_bar.getPageStep();
    default:
        return 0;
    }
}

bool CScrollbarTracker::begin()
{
    m_part = m_bar.hitTest(m_down.position.floorToPoint());
    if (m_part == Part::None || m_part == Part::Track)
        return false;
    m_isActive = true;
    m_lastStep = m_down.time;
    if (m_part == Part::Thumb) {
        // Keeps where the thumb began, not where the mouse hit it. With 40 here and the mouse
        // moved by 15, move asks for the value at offset 55.
        m_grabOffset = m_bar.thumbOffsetForValue(getStartValue());
        m_bar.setHighlight({ .pressed = Part::Thumb });
    } else {
        step();
    }
    // The beginning is reported ahead of the first step, and a step that left the value alone, as
    // at the end of the range, is not reported.
    return reportBeginning() && (m_bar.getValue() == getStartValue() || reportStep(getStartValue()));
}

// A page ends where the thumb has come under the mouse.
void CScrollbarTracker::step()
{
    m_bar.setState(m_bar.getValue() + getStep(), { .pressed = m_part });
    followMouse();
}

void CScrollbarTracker::followMouse()
{
    m_isActive = m_bar.hitTest(m_latest.position.floorToPoint()) == m_part;
    m_bar.setHighlight({ .pressed = m_isActive ? m_part : Part::None });
}

bool CScrollbarTracker::move(bool, bool haveModifiersChanged)
{
    if (m_part != Part::Thumb) {
        followMouse();
        return true;
    }
    const Axis axis { m_bar.isVertical() };
    const int64_t distance =
        int64_t { axis.of(CPoint(m_latest.position)) } - axis.of(CPoint(m_down.position));
    const CNumber before = m_bar.getValue();
    // Back at the starting point the exact start value is taken, as a way through whole thumb
    // offsets could round it.
    m_bar.setState(distance == 0 ? getStartValue() : m_bar.valueForThumbOffset(m_grabOffset + distance),
        { .pressed = Part::Thumb });
    return (m_bar.getValue() == before && !haveModifiersChanged) || reportStep(before);
}

bool CScrollbarTracker::tick(CTime now)
{
    constexpr double kShortestDelay = 0.05;
    if (m_part == Part::Thumb || !m_isActive || now.since(m_lastStep) < m_delay)
        return true;
    m_lastStep = now;
    // Halves the wait down to the limit: 0.333, 0.1665, 0.08325, then 0.05 from there on.
    m_delay = std::max(m_delay / 2, kShortestDelay);
    const CNumber before = m_bar.getValue();
    step();
    return m_bar.getValue() == before || reportStep(before);
}

void CScrollbarTracker::end(bool isCancelled)
{
    const CNumber before = m_bar.getValue();
    // Cancelling puts the start value back; either way the empty highlight releases the pressed
    // part.
    m_bar.setState(isCancelled ? getStartValue() : before, {});
    reportEnd(before);
}

}
