/*
 * Follows a held mouse over a custom button: begin reads its draw state and shows it pressed, move
 * redraws only when the pointer crosses its edge, and end clears the look and sends the click.
 */
#include "framework/platform/tracking/button_tracker.h"

namespace Zalmo {

CButtonTracker::CButtonTracker(TrackedButton& button)
    : CTracker(button.getView(), 0)
    , m_button(button)
{
}

bool CButtonTracker::begin()
{
    m_button.getDrawState(m_value, m_bits);
    m_bits |= TrackedButton::kArmed | TrackedButton::kPressed;
    m_isInside = true;
    m_button.setDrawState(m_value, m_bits, true);
    return true;
}

bool CButtonTracker::move(bool, bool)
{
    const bool isInside = m_button.hitTest(m_latest);
    if (isInside == m_isInside)
        return true;
    m_isInside = isInside;
    // Armed stays set outside: bits 7 become 5 on leaving and 7 again on return.
    m_bits = isInside ? m_bits | TrackedButton::kPressed : m_bits & ~TrackedButton::kPressed;
    m_button.setDrawState(m_value, m_bits, true);
    return true;
}

void CButtonTracker::end(bool isCancelled)
{
    const bool isClicked = m_isInside && !isCancelled;
    m_bits &= ~(TrackedButton::kArmed | TrackedButton::kPressed);
    // The click draws the button.
    m_button.setDrawState(m_value, m_bits, !isClicked);
    if (isClicked)
        m_button.sendClick(m_down.modifiers, m_down.time);
}

}
