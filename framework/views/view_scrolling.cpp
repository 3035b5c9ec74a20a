/*
 * Scrolls a view over its content and repaints what comes into sight. The functions that reveal or
 * center a rectangle work out a distance and call scrollTo, which clamps the position and passes
 * the difference to scrollContents. That moves pixels through scrollVisible if the view can be
 * seen, and otherwise changes only the rectangles. The position is not stored: it is the
 * difference between m_bounds and m_scrollRect, which moveContents changes. The scrolledBy hooks
 * run before the move; scrollPositionChanged, the question about redrawing and afterScroll come
 * after it.
 */
#include "framework/core/values/rect_math.h"
#include "framework/views/context.h"
#include "framework/views/pane.h"
#include <utility>

namespace Zalmo {

namespace {

// How far to go for one direction of a rectangle.
int32_t distanceIntoView(int32_t low, int32_t high, int32_t viewLow, int32_t viewHigh, Reveal reveal)
{
    // With a view from 0 to 100, a rectangle from 120 to 150 fits and gives 50, which brings its
    // end to the view's end. One from 120 to 300 does not fit and gives 120, just enough to fill
    // the view.
    const bool isSmaller = high - low < viewHigh - viewLow;
    // With WhenHidden a rectangle partly in sight gives 0. One that only touches the edge counts
    // as hidden.
    if (low < viewLow && (reveal == Reveal::Wholly || high <= viewLow))
        return isSmaller ? low - viewLow : high - viewHigh;
    if (viewHigh < high && (reveal == Reveal::Wholly || viewHigh <= low))
        return isSmaller ? high - viewHigh : low - viewLow;
    return 0;
}

// A rectangle that fits and is already inside stays put; otherwise the centers are lined up, so
// 200 to 240 in a view from 0 to 100 gives 220 - 50 = 170. A larger one moves only until it fills
// the view.
int32_t distanceToCenter(int32_t low, int32_t high, int32_t viewLow, int32_t viewHigh)
{
    if (high - low < viewHigh - viewLow) {
        const bool isInside = low >= viewLow && high <= viewHigh;
        return isInside ? 0 : (low + high) / 2 - (viewLow + viewHigh) / 2;
    }
    if (low >= viewLow)
        return high > viewHigh ? low - viewLow : 0;
    return high < viewHigh ? high - viewHigh : 0;
}

// Steps in which what a scroll has uncovered is painted.
struct Exposed
{
    CRegion before;
    CRegion side;
    // Has to be set before divide is called, which takes the strips out of it.
    CRegion rest;
    CRegion after;

    // In strips along the edges, so that each is one piece.
    void divide(const CRegion& scrolled, int32_t dx, int32_t dy)
    {
        // For a box of 100 by 100 with dx 10 and dy 20, after is the strip from 80 to 100 at the
        // bottom. The column then ends at 80, so side runs from 90 to 100 across but only from 0
        // to 80 down, and the corner is not painted twice.
        const CRect box = scrolled.getBounds();
        CRect column = box;
        const auto takeStrip = [&](CRegion& strip, const CRect& rect) {
            CRegion::intersect(CRegion(rect), scrolled, strip);
            CRegion::subtract(rest, strip, rest);
        };
        if (dy > 0) {
            column.bottom = box.bottom - dy;
            takeStrip(after, { box.left, column.bottom, box.right, box.bottom });
        } else if (dy < 0) {
            column.top = box.top - dy;
            takeStrip(before, { box.left, box.top, box.right, column.top });
        }
        if (dx > 0)
            takeStrip(side, { box.right - dx, column.top, box.right, column.bottom });
        else if (dx < 0)
            takeStrip(side, { box.left, column.top, box.left - dx, column.bottom });
    }
};

}

// Moving m_bounds by dx or m_scrollRect by -dx raises this by the same dx, so it holds for both
// kinds of coordinates.
CPoint CView::getScrollPosition() const
{
    return { m_bounds.left - m_scrollRect.left, m_bounds.top - m_scrollRect.top };
}

// Negative where the scroll rectangle is smaller than the view.
CPoint CView::getScrollRange() const
{
    return { widthOf(m_scrollRect) - getWidth(), heightOf(m_scrollRect) - getHeight() };
}

CView::ScrollMode CView::getScrollMode() const
{
    return has(kEntireScroll) ? ScrollMode::Entire
        : has(kChunkyScroll)  ? ScrollMode::Chunky
                              : ScrollMode::Pixel;
}

void CView::setScrollMode(ScrollMode mode)
{
    set(kEntireScroll, mode == ScrollMode::Entire);
    set(kChunkyScroll, mode == ScrollMode::Chunky);
}

void CView::clampScrollPosition(CPoint& position) const
{
    const CPoint range = getScrollRange();
    // The limit of 0 comes last, so a negative range ends there: 5 with a range of -30 gives
    // max(-30, 0) = 0.
    position = { std::max(std::min(position.x, range.x), 0), std::max(std::min(position.y, range.y), 0) };
}

void CView::clampScrollPositionF(CDoublePoint& position) const
{
    const CPoint range = getScrollRange();
    position = { clampDouble(position.x, 0, range.x), clampDouble(position.y, 0, range.y) };
}

// Small coordinates move the view over its content, big ones the content behind the view.
void CView::moveContents(int32_t dx, int32_t dy)
{
    if (hasSmallCoordinates()) {
        m_bounds = movedRect(m_bounds, dx, dy);
    } else {
        m_scrollRect = movedRect(m_scrollRect, -dx, -dy);
        m_contentRect = movedRect(m_contentRect, -dx, -dy);
    }
}

// Jumps without moving pixels and without the scroll hooks that scrollContents calls; a visible
// view is invalidated as a whole.
void CView::setScrollPosition(CPoint position)
{
    clampScrollPosition(position);
    const CPoint current = getScrollPosition();
    if (position == current)
        return;
    const CViewKeeper keeper;
    // Has to be taken before moveContents, which may change m_contentRect.
    const CRect oldContent = m_contentRect;
    moveContents(position.x - current.x, position.y - current.y);
    setContentRectDelta(oldContent);
    if (isVisible())
        invalidateAll();
}

void CView::scrollTo(CPoint position, Notify notify, PortState state)
{
    clampScrollPosition(position);
    const CPoint current = getScrollPosition();
    scrollContents(position.x - current.x, position.y - current.y, notify, state);
}

// Does not clamp; scrollTo does that before it calls this. Distances are cut to whole numbers, so
// 0.8 scrolls nothing and calls no hook.
void CView::scrollContents(double exactDx, double exactDy, Notify notify, PortState state)
{
    const int32_t dx = truncateToInt32(exactDx);
    const int32_t dy = truncateToInt32(exactDy);
    if (dx == 0 && dy == 0)
        return;
    const CViewKeeper keeper;
    const AliveGuard self(*this);
    const bool wasVisible = isVisible() && m_context;
    if (wasVisible) {
        scrollVisible(dx, dy, state);
    } else {
        const CRect oldContent = m_contentRect;
        notifyScrolled(dx, dy);
        moveContents(dx, dy);
        setContentRectDelta(oldContent);
    }
    if (self && notify == Notify::Yes)
        scrollPositionChanged({ { dx, dy }, getScrollPosition(), getScrollRange(), getSize() });
    // Visibility is tested last, so that needsRedrawAfterScroll is called for a hidden view, too.
    if (self && collectRedrawAfterScroll(dx, dy) && wasVisible)
        update();
    if (self)
        afterScroll(dx, dy);
}

// Moves the pixels that are on the screen already, and paints only what comes into view.
void CView::scrollVisible(int32_t dx, int32_t dy, PortState state)
{
    CContext& context = *m_context;
    CWindowPort& port = context.port();
    const CRect oldContent = m_contentRect;
    const CPortStateSaver entryState(port);
    if (state == PortState::OfView) {
        focusPort();
        clipPortToDrawRegion();
    }
    CPoint origin = port.getOrigin();
    CRegion clip = port.getClip();

    // Runs while the rectangles still have their old values.
    notifyScrolled(dx, dy);
    CRegion scrolled = clip;
    adjustScrollRegion(scrolled, dx, dy);
    const CRect box = scrolled.getBounds();
    CRegion inWindow = scrolled;
    inWindow.offset(-origin.x, -origin.y);

    const ScrollMode mode = getScrollMode();
    Exposed exposed { .rest = scrolled };
    if (mode == ScrollMode::Entire || std::abs(dx) >= widthOf(box) || std::abs(dy) >= heightOf(box)) {
        // No pixels are kept in this case. The whole region stays in exposed.rest and is painted
        // below, so updates waiting there are no longer needed.
        context.removeFromUpdateRegion(inWindow);
    } else {
        const CPortStateSaver copyState(port);
        // What waits would be moved as it is.
        context.paintRegionNow(inWindow);
        port.setOriginAndClip(origin, scrolled);
        // The pixels go against the scroll, hence the minus signs: 20 down moves them 20 up.
        exposed.rest = port.scroll(box, -dx, -dy);
        if (mode == ScrollMode::Chunky)
            exposed.divide(scrolled, dx, dy);
    }

    moveContents(dx, dy);
    // With small coordinates m_bounds has moved, so the origin and the regions worked out before
    // must follow. With big ones they still fit.
    const CPoint shift = hasSmallCoordinates() ? CPoint(dx, dy) : CPoint();
    origin = { origin.x + shift.x, origin.y + shift.y };
    setContentRectDelta(oldContent);
    // Each part is drawn with a clip of its own, in this order. Without Chunky only rest can hold
    // anything.
    for (CRegion* part : { &exposed.before, &exposed.side, &exposed.rest, &exposed.after }) {
        if (part->isEmpty())
            continue;
        part->offset(shift.x, shift.y);
        const CPortStateSaver partState(port);
        port.setOriginAndClip(origin, *part);
        drawTree({ port, *part });
    }
    if (state == PortState::OfView) {
        port.beginDrawing();
        return;
    }
    clip.offset(shift.x, shift.y);
    port.setOriginAndClip(origin, clip);
    port.resetDC();
}

void CView::notifyScrolled(int32_t dx, int32_t dy)
{
    scrolledBy(dx, dy);
    forEachChildFromBack([&](CPane& child) { child.notifyScrolled(dx, dy); });
}

bool CView::collectRedrawAfterScroll(int32_t dx, int32_t dy)
{
    bool isNeeded = needsRedrawAfterScroll(dx, dy);
    // The |= does not stop at the first true, so every child is asked.
    forEachChildFromBack([&](CPane& child) { isNeeded |= child.collectRedrawAfterScroll(dx, dy); });
    return isNeeded;
}

// The rectangle is in the view's own coordinates, like m_bounds.
void CView::scrollRectIntoView(const CRect& rect, Reveal reveal, Notify notify, PortState state)
{
    const int32_t dx = distanceIntoView(rect.left, rect.right, m_bounds.left, m_bounds.right, reveal);
    const int32_t dy = distanceIntoView(rect.top, rect.bottom, m_bounds.top, m_bounds.bottom, reveal);
    const CPoint position = getScrollPosition();
    if (dx != 0 || dy != 0)
        scrollTo({ position.x + dx, position.y + dy }, notify, state);
}

void CView::scrollRectToCenter(const CRect& rect, Notify notify, PortState state)
{
    const int32_t dx = distanceToCenter(rect.left, rect.right, m_bounds.left, m_bounds.right);
    const int32_t dy = distanceToCenter(rect.top, rect.bottom, m_bounds.top, m_bounds.bottom);
    const CPoint position = getScrollPosition();
    if (dx != 0 || dy != 0)
        scrollTo({ position.x + dx, position.y + dy }, notify, state);
}

// Looks only at the bottom and right edges, and the bottom goes first. The nearest ancestor that
// scrolls in that direction is asked to show the view's bounds, and the search ends there.
void CView::revealInAncestors()
{
    const CRect visible = getDrawRegion().getBounds();
    const bool isCutBelow = visible.bottom < m_contentRect.bottom;
    if (!isCutBelow && visible.right >= m_contentRect.right)
        return;
    for (CView* ancestor = getParent(); ancestor; ancestor = ancestor->getParent())
        if (isCutBelow ? ancestor->isYScrollable() : ancestor->isXScrollable())
            return ancestor->scrollRectIntoView(
                ancestor->windowToLocal(localToWindow(m_bounds)), Reveal::Wholly);
}

}
