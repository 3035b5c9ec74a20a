/*
 * Keeps the frame, bounds, content and scroll range of a view in step when one of them changes. A
 * change travels as a rectangle of edge differences: setFrame and setSize hand it to
 * changeFrameBy, frameChanged applies it to the bounds, and parentResized passes the resulting
 * change of the content to the children, which do the same in turn. A view's own rectangles must
 * be stored before its children are told. Each direction is worked out alone, as a 64-bit span,
 * and makeRect brings the results back to 32 bits.
 */
#include "framework/core/values/rect_math.h"
#include "framework/views/pane.h"
#include "framework/views/window.h"

namespace Zalmo {

namespace {

// One direction of a rectangle. Scripts give sizes up to the greatest numbers: there is room for their sums.
struct Span
{
    int64_t low;
    int64_t high;

    int64_t length() const { return high - low; }
    int64_t middle() const { return (low + high) / 2; }
    Span moved(int64_t by) const { return { low + by, high + by }; }
    static Span from(int64_t low, int64_t length) { return { low, low + length }; }
};

// The bits of the binding for one direction.
struct Axis
{
    uint32_t sizeable;
    uint32_t center;
    uint32_t near;
    uint32_t far;
    uint32_t scrollable;
    uint32_t pinNear;
    uint32_t pinFar;
    uint32_t limitNear;
    uint32_t limitFar;
};
// The values are matched to the fields of Axis by position, so both constants must keep that
// order.
constexpr Axis kHorizontal { kBind_XSizeable, kBind_XCenter, kBind_Left, kBind_Right, kBind_XScrollable,
    kBind_PinLeft, kBind_PinRight, kBind_LimitLeft, kBind_LimitRight };
constexpr Axis kVertical { kBind_YSizeable, kBind_YCenter, kBind_Top, kBind_Bottom, kBind_YScrollable,
    kBind_PinTop, kBind_PinBottom, kBind_LimitTop, kBind_LimitBottom };

Span horizontalOf(const CRect& rect)
{
    return { rect.left, rect.right };
}

Span verticalOf(const CRect& rect)
{
    return { rect.top, rect.bottom };
}

CRect makeRect(Span horizontal, Span vertical)
{
    // A sum beyond the 32-bit range stops at its end instead of wrapping: 3000000000 becomes
    // 2147483647.
    const auto limited = [](int64_t value) {
        return static_cast<int32_t>(std::clamp<int64_t>(value, INT32_MIN, INT32_MAX));
    };
    return { limited(horizontal.low), limited(vertical.low), limited(horizontal.high),
        limited(vertical.high) };
}

// The result holds four changes, not a place: a move by 10 to the right gives 10 for left and
// right, a growth by 10 at the right edge gives 0 and 10.
CRect difference(const CRect& now, const CRect& before)
{
    const auto edges = [](Span a, Span b) { return Span { a.low - b.low, a.high - b.high }; };
    return makeRect(
        edges(horizontalOf(now), horizontalOf(before)), edges(verticalOf(now), verticalOf(before)));
}

// The frame after the container has changed by the delta.
Span followContainer(Span frame, Span delta, Span container, uint32_t binding, const Axis& axis)
{
    const bool isNear = binding & axis.near;
    const bool isFar = binding & axis.far;
    if (!(binding & axis.center)) {
        if (binding & axis.sizeable)
            return { frame.low + (isNear || !isFar ? delta.low : 0),
                frame.high + (!isNear ? delta.high : 0) };
        // A frame of fixed size moves with the edge it is bound to: if the container's far edge
        // moves by 30, a frame from 60 to 90 bound to it goes to 90 to 120.
        return isNear ? frame.moved(delta.low) : isFar ? frame.moved(delta.high) : frame;
    }

    const int64_t middle = container.middle();
    int64_t growNear = 0;
    int64_t growFar = 0;
    if (binding & axis.sizeable) {
        // The container is given as it is now, so its old span comes from taking the delta off.
        // Each half is compared by itself, which keeps the sum exact despite rounding: from 0 to
        // 100 to 0 to 101 the near half grows by 0 and the far one by 1.
        const Span before { container.low - delta.low, container.high - delta.high };
        growNear = (middle - container.low) - (before.middle() - before.low);
        growFar = (container.high - middle) - (before.high - before.middle());
    }
    // Bound to the near side, the frame ends at the middle; bound to the far side, it begins
    // there.
    if (isNear)
        return { middle - growNear - frame.length(), middle };
    if (isFar)
        return { middle, middle + growFar + frame.length() };
    // When the container grows from 100 to 130, a frame of 40 grows by 15 on each side to 70 and
    // lies from 30 to 100 around the middle at 65.
    const int64_t length = frame.length() + growNear + growFar;
    return Span::from(middle - length / 2, length);
}

// The bounds after the frame has changed by the delta: what the view shows stays where it is pinned.
Span followFrame(Span bounds, Span delta, uint32_t binding, const Axis& axis)
{
    const bool isNear = binding & axis.pinNear;
    const bool isFar = binding & axis.pinFar;
    if (isNear && isFar)
        return { bounds.low + delta.low, bounds.high + delta.high };
    if (isFar)
        return { bounds.low + delta.low - delta.high, bounds.high };
    return { bounds.low, bounds.high + delta.high - delta.low };
}

// How far the bounds can go over the content.
Span scrollRange(Span bounds, Span content, uint32_t binding, const Axis& axis)
{
    if (content.length() >= bounds.length())
        return content;
    if (binding & axis.limitNear)
        return Span::from(content.low, bounds.length());
    if (binding & axis.limitFar)
        return { content.high - bounds.length(), content.high };
    return Span::from(content.low - (bounds.length() - content.length()) / 2, bounds.length());
}

}

CRect CView::getFrame() const
{
    return rectAt(m_origin, getSize());
}

void CView::setFrame(const CRect& frame)
{
    changeFrameBy(difference(frame, getFrame()));
}

void CView::setSize(int32_t width, int32_t height)
{
    // Both rectangles start at zero, so only the right and bottom edges differ and the view stays
    // in its place.
    changeFrameBy(difference(rectAt({}, { width, height }), rectAt({}, getSize())));
}

void CView::changeFrameBy(const CRect& delta)
{
    if (delta == CRect())
        return;
    const CViewKeeper keeper;
    const bool wasVisible = isVisible();
    // Marks the old place while the frame still has it; the second call, after the change, marks
    // the new one.
    if (wasVisible)
        invalidate();
    // Must be stored before frameChanged, which reads it for views in port coordinates.
    m_origin =
        originOf(makeRect(Span { m_origin.x, 0 }.moved(delta.left), Span { m_origin.y, 0 }.moved(delta.top)));
    frameChanged(delta);
    if (wasVisible)
        invalidate();
}

void CView::parentResized(const CRect& delta)
{
    forEachChild([&](CPane& child) { child.adjustToParent(delta); });
}

// Nothing is invalidated here: that is left to whoever changed the parent, as changeFrameBy does.
void CView::adjustToParent(const CRect& delta)
{
    const CViewKeeper keeper;
    // Only the centered cases of followContainer look at the container; the others work from the
    // delta alone.
    const CRect container = m_binding & (kBind_XCenter | kBind_YCenter) ? getContainerRect() : CRect();
    const CRect before = rectAt(m_origin, getSize());
    const CRect now = makeRect(followContainer(horizontalOf(before), horizontalOf(delta),
                                   horizontalOf(container), m_binding, kHorizontal),
        followContainer(verticalOf(before), verticalOf(delta), verticalOf(container), m_binding, kVertical));
    m_origin = originOf(now);
    // Called even if the frame has not changed within the parent: bounds in port coordinates
    // depend on where the parent lies in the window, and so do those of views further down.
    frameChanged(difference(now, before));
}

void CView::frameChanged(const CRect& delta)
{
    const CRect oldContent = m_contentRect;
    if (m_binding & kBind_PortCoordinates) {
        const CView* parent = getParent();
        const CPoint corner = parent ? parent->getOriginInWindow() : CPoint();
        // The bounds start at the view's place in the window, so its coordinates are those of the
        // window. The new length is the old one plus the growth: edge changes of 10 and 30 add 20.
        m_bounds = makeRect(Span::from(static_cast<int64_t>(m_origin.x) + corner.x,
                                horizontalOf(m_bounds).length() + horizontalOf(delta).length()),
            Span::from(static_cast<int64_t>(m_origin.y) + corner.y,
                verticalOf(m_bounds).length() + verticalOf(delta).length()));
    } else {
        m_bounds = makeRect(followFrame(horizontalOf(m_bounds), horizontalOf(delta), m_binding, kHorizontal),
            followFrame(verticalOf(m_bounds), verticalOf(delta), m_binding, kVertical));
    }
    updateScrollRect();
    setContentRectDelta(oldContent);
}

void CView::setContentRectDelta(const CRect& oldContentRect)
{
    parentResized(difference(m_contentRect, oldContentRect));
}

void CView::updateScrollRect()
{
    const auto update = [&](Span& bounds, Span& content, Span& scroll, const Axis& axis) {
        if (!(m_binding & axis.scrollable)) {
            // In a direction that does not scroll, the content is just what the bounds show.
            content = scroll = bounds;
            return;
        }
        scroll = scrollRange(bounds, content, m_binding, axis);
        // The range is at least as long as the bounds, so they can stick out at one end only.
        // Bounds from 80 to 180 over a range from 0 to 150 are outside by 30.
        const int64_t outside = bounds.low < scroll.low ? bounds.low - scroll.low
            : scroll.high < bounds.high                 ? bounds.high - scroll.high
                                                        : 0;
        // The same shift can be made from either side: with small coordinates the bounds go back
        // to 50 to 150, otherwise they stay and the content and its range move up by 30.
        if (hasSmallCoordinates()) {
            bounds = bounds.moved(-outside);
        } else {
            content = content.moved(outside);
            scroll = scroll.moved(outside);
        }
    };
    Span bounds[] { horizontalOf(m_bounds), verticalOf(m_bounds) };
    Span content[] { horizontalOf(m_contentRect), verticalOf(m_contentRect) };
    Span scroll[] { horizontalOf(m_scrollRect), verticalOf(m_scrollRect) };
    update(bounds[0], content[0], scroll[0], kHorizontal);
    update(bounds[1], content[1], scroll[1], kVertical);
    m_bounds = makeRect(bounds[0], bounds[1]);
    m_contentRect = makeRect(content[0], content[1]);
    m_scrollRect = makeRect(scroll[0], scroll[1]);
}

// Puts a rectangle of the given size so that the point lies at the given part of it: for a point
// at 100, a width of 80 and a part of 0.5 it goes from 60 to 140.
CRect CView::Anchor::place(int32_t width, int32_t height) const
{
    const auto along = [this](int32_t place, int32_t length, double part) {
        return Span::from(static_cast<int64_t>(place) - truncateToInt32(round(length * part)), length);
    };
    return makeRect(along(point.x, width, fx), along(point.y, height, fy));
}

void CView::setContentRect(const CRect& rect, bool invalidates)
{
    CPoint corner = originOf(m_bounds);
    if (hasBigCoordinates())
        corner = originOf(difference(movedRect(rect, corner.x, corner.y), m_contentRect));
    setContentRectEx(rect, { corner }, invalidates);
}

// The anchor's point is in the coordinates of the new rectangle. A direction that does not scroll
// ignores both, and its content stays equal to the bounds.
void CView::setContentRectEx(const CRect& rect, const Anchor& anchor, bool invalidates)
{
    const CViewKeeper keeper;
    const CRect corner = anchor.place(getWidth(), getHeight());
    const CRect oldContent = m_contentRect;
    if (invalidates && isVisible())
        invalidateAll();

    const auto place = [&](Span& bounds, Span& content, Span wanted, Span newBounds, bool isScrollable) {
        if (!isScrollable)
            return;
        if (hasSmallCoordinates()) {
            content = wanted;
            bounds = newBounds;
        } else {
            // The bounds cannot move here, so the content goes the other way: to show 120 to 220
            // of a content from 0 to 500 in bounds from 0 to 100, it is put at -120 to 380.
            content = wanted.moved(bounds.low - newBounds.low);
        }
    };
    Span bounds[] { horizontalOf(m_bounds), verticalOf(m_bounds) };
    Span content[] { horizontalOf(m_contentRect), verticalOf(m_contentRect) };
    place(bounds[0], content[0], horizontalOf(rect), horizontalOf(corner), isXScrollable());
    place(bounds[1], content[1], verticalOf(rect), verticalOf(corner), isYScrollable());
    m_bounds = makeRect(bounds[0], bounds[1]);
    m_contentRect = makeRect(content[0], content[1]);
    // Brings an anchor beyond the end back into the range before the children are told of the
    // change.
    updateScrollRect();
    setContentRectDelta(oldContent);
}

// Where the view's zero point lies in the parent, not its corner: with the corner at 20 and bounds
// that begin at 50 it is -30.
CPoint CView::getOriginInParent() const
{
    return { m_origin.x - m_bounds.left, m_origin.y - m_bounds.top };
}

CPoint CView::getOriginOnScreen() const
{
    const CPoint origin = getOriginInWindow();
    const CPoint window = m_context ? m_context->port().getScreenOrigin() : CPoint();
    return { origin.x + window.x, origin.y + window.y };
}

double CView::getWindowScale() const
{
    const CWindow* window = getWindow();
    return window ? window->getUIScale() : 1;
}

}
