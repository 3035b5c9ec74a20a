/*
 * Turns the distance of the mouse from the press into frames for a bar and its panes. The frames
 * at the press are stored once and each offset is applied to them, so limits met on the way do not
 * add up. A pane's extent and direction let one formula serve both sides: moving the bar by 1 adds
 * 1 to the left pane and takes 1 from the right one. When the drag ends without being cancelled, a
 * pane left too small is settled.
 */
#include "framework/panes/docks/size_bar_tracker.h"

#include "framework/panes/docks/size_bar.h"
#include "framework/views/window.h"
#include <cstdlib>

namespace Zalmo {

CSizeBarTracker::CSizeBarTracker(CSizeBar& bar, CPane* left, CPane* right)
    : CTracker(0, bar.getContext())
    , m_axis(bar.getAxis())
    , m_bar(bar)
    , m_isHard(bar.getSettings().limit == kSizeBar_LimitHard)
    , m_left { AliveGuard<CPane>(left), bar.getSettings().left.minimum, 1 }
    , m_right { AliveGuard<CPane>(right), bar.getSettings().right.minimum, -1 }
{
}

bool CSizeBarTracker::begin()
{
    for (Side* side : { &m_left, &m_right }) {
        side->frame = side->pane ? side->pane->getFrame() : CRect();
        side->extent = std::max(m_axis.length(side->frame), 0);
    }
    m_barFrame = m_bar->getFrame();
    m_offset = 0;
    if (CWindow* window = m_bar->getWindow())
        window->setSizing(true);
    return true;
}

// The bar never leaves the place that both panes have together.
int32_t CSizeBarTracker::limitToRoom(int32_t offset) const
{
    if (m_left.pane)
        offset = std::max(offset, -m_left.extent);
    return m_right.pane ? std::min(offset, m_right.extent) : offset;
}

// With a hard limit a pane is brought back to its minimum; the right one comes second and starts
// from the corrected offset, so it wins if both cannot be met. Otherwise the bar only catches
// within 10 of a minimum or of closing: for a left pane of 200 with minimum 100, an offset of -95
// becomes -100 and one of -193 becomes -200.
int32_t CSizeBarTracker::constrainOffset(int32_t offset) const
{
    constexpr int32_t kNear = 10;
    for (const Side* side : { &m_left, &m_right }) {
        if (!side->pane || side->minimum < 1)
            continue;
        const int32_t extent = side->extentAt(offset);
        const int32_t missing = side->minimum - extent;
        const int32_t toMinimum = offset + side->direction * missing;
        if (m_isHard)
            offset = missing > 0 ? toMinimum : offset;
        else if (std::abs(missing) <= kNear)
            return toMinimum;
        else if (extent >= 1 && extent <= kNear)
            return offset - side->direction * extent;
    }
    return offset;
}

int32_t CSizeBarTracker::settleOffset(int32_t offset) const
{
    for (const Side* side : { &m_left, &m_right }) {
        const int32_t extent = side->extentAt(offset);
        if (!side->pane || extent <= 0 || extent >= side->minimum)
            continue;
        // With a minimum of 100, a pane left at 60 grows to 100 and one left at 40 closes, unless
        // the limit is hard.
        const bool opens = m_isHard || extent >= side->minimum / 2;
        return offset + side->direction * (opens ? side->minimum - extent : -extent);
    }
    return offset;
}

bool CSizeBarTracker::move(bool, bool)
{
    const CPoint distance(
        CDoublePoint(m_latest.position.x - m_down.position.x, m_latest.position.y - m_down.position.y));
    // Limited first so that no extent is negative, and again because going to a minimum can ask
    // for more than the other pane has.
    apply(limitToRoom(constrainOffset(limitToRoom(m_axis.of(distance)))));
    return m_bar.get();
}

void CSizeBarTracker::end(bool isCancelled)
{
    if (!isCancelled)
        apply(limitToRoom(settleOffset(m_offset)));
    // The window is reached through the context, as the bar may be gone by now.
    if (auto* window = dynamic_cast<CWindow*>(getContext()))
        window->setSizing(false);
}

void CSizeBarTracker::apply(int32_t offset)
{
    // Frames are set only when the offset has changed.
    if (!m_bar || std::exchange(m_offset, offset) == offset)
        return;
    const CPoint by = m_axis.size(offset, 0);
    m_bar->setFrame(movedRect(m_barFrame, by.x, by.y));
    const CRect& left = m_left.frame;
    setLeftFrame(m_axis.cut(left, m_axis.start(left), m_axis.end(left) + offset));
    const CRect& right = m_right.frame;
    setRightFrame(m_axis.cut(right, m_axis.start(right) + offset, m_axis.end(right)));
    if (CWindow* window = m_bar ? m_bar->getWindow() : nullptr)
        window->refresh();
}

void CSizeBarTracker::setLeftFrame(const CRect& frame)
{
    if (m_bar)
        m_bar->setPaneFrame(m_left.pane.get(), frame);
}

void CSizeBarTracker::setRightFrame(const CRect& frame)
{
    if (m_bar)
        m_bar->setPaneFrame(m_right.pane.get(), frame);
}

}
