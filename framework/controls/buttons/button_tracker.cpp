/*
 * Follows one mouse press on a button. The armed bit stays set from begin to end, while the
 * pressed bit follows whether the mouse is over the button; end clears both and sends the click.
 */
#include "framework/controls/buttons/button_tracker.h"

#include "framework/controls/buttons/custom_button.h"

namespace Zalmo {

CButtonTracker::CButtonTracker(CCustomButton& button)
    : CTracker(button, 0)
    , m_button(button)
{
}

bool CButtonTracker::begin()
{
    m_isInside = true;
    m_button.setDrawState(m_button.getValue(),
        m_button.getDrawState() | CCustomButton::kArmed | CCustomButton::kPressed, Paint::Now);
    return true;
}

bool CButtonTracker::move(bool, bool)
{
    const bool isInside = m_button.hitTest(m_latest);
    // Repaints only when the mouse crosses the edge of the button.
    if (isInside == m_isInside)
        return true;
    m_isInside = isInside;
    const uint32_t state = m_button.getDrawState();
    m_button.setDrawState(m_button.getValue(),
        isInside ? state | CCustomButton::kPressed : state & ~CCustomButton::kPressed, Paint::Now);
    return true;
}

void CButtonTracker::end(bool isCancelled)
{
    // The last call of begin or move decides what counts as inside; the position is not tested
    // again.
    const bool isClicked = m_isInside && !isCancelled;
    const uint32_t state = m_button.getDrawState() & ~(CCustomButton::kArmed | CCustomButton::kPressed);
    // The click draws the button.
    m_button.setDrawState(m_button.getValue(), state, isClicked ? Paint::Later : Paint::Now);
    // Both bits are cleared by now, so whatever the click sets off finds the button released.
    if (isClicked)
        m_button.sendClick(m_down.modifiers, m_down.time);
}

}
