/*
 * Turns a value, its range and a page size into rectangles for the track, thumb and arrows, and
 * uses these same rectangles for painting, hit tests and dragging. computeParts() is the one place
 * where the geometry is made. Pointer events end in setState(), which stores value and highlight
 * together and invalidates what they touch. Pressing a button hands the event to a
 * CScrollbarTracker.
 */
#include "framework/controls/scrolling/custom_scrollbar.h"

#include "framework/controls/axis.h"
#include "framework/controls/scrolling/scrollbar_tracker.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/system_port.h"
#include "framework/drawing/widget_skin.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include <cmath>

namespace Zalmo {

namespace {

const CPaneBuilder<CCustomScrollbar> builder("CCustomScrollbar");

// In pixels: thickness goes across the bar, the other two along it.
struct StyleSizes
{
    int32_t thickness;
    int32_t arrow;
    int32_t minimumThumb;
};

constexpr StyleSizes sizesOf(int32_t style)
{
    switch (style) {
    case kScrollbarStyle_Ferrymark:
        return { 15, 14, 15 };
    case kScrollbarStyle_FerrymarkMini:
        return { 11, 10, 8 };
    default:
        return { CScrollbarControl::kDefaultThickness, 18, 18 };
    }
}

int32_t rounded(double length)
{
    return truncateToInt32(roundToNearest(length));
}

}

CCustomScrollbar::CCustomScrollbar(
    CView& parent, const ViewParameters& parameters, Look look, const SliderValues& values, CNumber pageSize)
    : CPane(parent, parameters.with(kView_InvalidOnActivate | kView_DrawBuffer))
    , CScrollbarControl(values, pageSize)
    , m_style(look.style)
    , m_isIntegral(look.isIntegral)
    , m_isVertical(isVerticalBar(look.orientation, parameters.frame))
{
}

CCustomScrollbar::CCustomScrollbar(CView& parent, const CBuildContext& context)
    : CPane(parent, context)
    , CScrollbarControl(context)
    , m_style(readScrollbarStyle(context, kScrollbarStyle_Default))
    , m_isIntegral(true)
    , m_isVertical(isVerticalBar(readSliderOrientation(context, kSlider_AutoOrient), getFrame()))
{
    // The other constructor passes these two as view flags; a build context does not go through
    // that path.
    setInvalidOnActivate(true);
    setDrawBuffer(true);
}

void CCustomScrollbar::fillDefaults(CBuildContext& context)
{
    const int32_t thickness = widthForStyle(readScrollbarStyle(context, kScrollbarStyle_Default));
    const int32_t orientation = readSliderOrientation(context, kSlider_AutoOrient);
    // Without a fixed orientation both sides default to the thickness, as neither is known to be
    // the long one.
    context.attributes.setDefaultSize(orientation == kSlider_Horizontal ? kDefaultLength : thickness,
        orientation == kSlider_Vertical ? kDefaultLength : thickness);
}

int32_t CCustomScrollbar::widthForStyle(int32_t style)
{
    return sizesOf(style).thickness;
}

void CCustomScrollbar::setOrientation(const CRect& bounds, int32_t orientation)
{
    const bool isVertical = isVerticalBar(orientation, bounds);
    // The new orientation is stored even while the bar is hidden; visibility matters just for the
    // repaint.
    if (std::exchange(m_isVertical, isVertical) != isVertical && isVisible())
        invalidateAllClipped();
}

CPoint CCustomScrollbar::getMinimumSize() const
{
    return Axis { m_isVertical }.size(kDefaultLength, widthForStyle(m_style));
}

void CCustomScrollbar::setAll(const SliderValues& values, CNumber pageSize)
{
    if (storeAll(values, pageSize) && isVisible())
        invalidateAllClipped();
}

CCustomScrollbar::Parts CCustomScrollbar::computeParts(const SliderValues& values, CNumber pageSize) const
{
    const CRect content = getContentRect();
    // A range may run downwards. From 100 to 0 with a value of 75 the sign is -1, the range
    // becomes 100 and the position -(75 - 100) / 100 = 0.25.
    const double sign = values.range() < 0 ? -1 : 1;
    const double range = sign * values.range();
    // Written as a negation so that a range that is not a number ends here too, before it gets
    // into the divisions.
    if (!(range > 0))
        return { .track = content };

    const Axis axis { m_isVertical };
    const auto [thickness, arrow, minimumThumb] = sizesOf(m_style);
    const int32_t start = axis.start(content) + arrow;
    const int32_t end = axis.end(content) - arrow;
    const int32_t length = end - start;

    const double page = std::abs(pageSize);
    // On a track from 18 to 218, a page of 50 and a range of 150 give a thumb of 200 * 50 / 200 =
    // 50 pixels. At position 0.5 it begins at 18 + 75 = 93.
    const int32_t wanted = rounded(length * (page / (page + range)));
    // The minimum wins over the length, so in a short bar the thumb can be longer than the track.
    // std::clamp would not do here, because it requires that its lower limit is not above the
    // upper one.
    const int32_t thumb = wanted < minimumThumb ? minimumThumb : std::min(wanted, length);
    const double position = clampDouble(sign * (values.value - values.minimum) / range, 0, 1);
    const int32_t thumbStart = start + rounded((length - thumb) * position);
    return { .track = axis.cut(content, start, end),
        .thumb = axis.cut(content, thumbStart, thumbStart + thumb),
        .lessArrow = axis.cut(content, axis.start(content), start),
        .moreArrow = axis.cut(content, end, axis.end(content)) };
}

CRect CCustomScrollbar::getPartRect(Part part, Areas areas) const
{
    const Parts parts = getParts();
    const Axis axis { m_isVertical };
    // For a thumb from 60 to 100 the areas end at 60 and begin at 100 beside it, or both stop at
    // 80 when they meet below it.
    const auto areaEnd = [&](int32_t beside) {
        const int32_t middle = axis.start(parts.thumb) + axis.length(parts.thumb) / 2;
        return areas == Areas::MeetBelowThumb ? middle : beside;
    };
    switch (part) {
    case Part::None:
        return {};
    case Part::Track:
        return parts.track;
    case Part::Thumb:
        return parts.thumb;
    case Part::LessArrow:
        return parts.lessArrow;
    case Part::MoreArrow:
        return parts.moreArrow;
    case Part::LessArea:
    case Part::MoreArea:
        break;
    }
    // Without a thumb there is nothing to divide the track, so both areas are empty.
    if (isEmptyRect(parts.thumb))
        return {};
    if (part == Part::LessArea)
        return axis.cut(parts.track, axis.start(parts.track), areaEnd(axis.start(parts.thumb)));
    return axis.cut(parts.track, areaEnd(axis.end(parts.thumb)), axis.end(parts.track));
}

// The track has to come last because it contains the areas. While there is a thumb, it and the
// areas cover the whole track, so Part::Track is the answer just for a bar without a range.
CCustomScrollbar::Part CCustomScrollbar::hitTest(CPoint point) const
{
    // Of parts that overlap in a short bar the first one counts.
    for (const Part part :
        { Part::Thumb, Part::LessArrow, Part::MoreArrow, Part::LessArea, Part::MoreArea, Part::Track })
        if (containsPoint(getPartRect(part), point))
            return part;
    return Part::None;
}

int32_t CCustomScrollbar::thumbOffsetForValue(CNumber value) const
{
    // Asks for the geometry of a value that need not be the current one, and stores nothing.
    // Dragging so gets the same rounding as painting.
    const Parts parts = computeParts({ value, getMinimum(), getMaximum() }, getPageSize());
    const Axis axis { m_isVertical };
    return isEmptyRect(parts.thumb) ? 0 : axis.start(parts.thumb) - axis.start(parts.track);
}

CNumber CCustomScrollbar::valueForThumbOffset(int64_t offset) const
{
    // The thumb's offset at the maximum is the whole way it can go: the track's length less the
    // thumb's.
    const int32_t travel = thumbOffsetForValue(getMaximum());
    if (travel < 1)
        return getMinimum();
    // The offset may lie far outside when the mouse has left the bar. With a travel of 150 and
    // values from 0 to 10, offset 20 gives 1.33, which an integral bar rounds to 1.
    const double part = static_cast<double>(std::clamp<int64_t>(offset, 0, travel)) / travel;
    const CNumber value = getMinimum() + getValues().range() * part;
    return m_isIntegral ? roundToNearest(value) : value;
}

void CCustomScrollbar::setState(CNumber value, const Highlight& highlight)
{
    // The old highlight is kept, since a part that loses its highlight needs painting as much as
    // one that gains it.
    const Highlight before = std::exchange(m_highlight, highlight);
    const bool isNewValue = storeValues({ value, getMinimum(), getMaximum() });
    if (!isNewValue && before == highlight)
        return;
    for (const Part part : { before.hovered, before.pressed, highlight.hovered, highlight.pressed })
        invalidatePart(part);
    // The new value is already stored, so the thumb's former place can no longer be computed. The
    // track covers the old place and the new one.
    if (isNewValue)
        invalidatePart(Part::Track);
    if (isVisible())
        updateClipped();
}

void CCustomScrollbar::invalidatePart(Part part)
{
    // Has to use the same areas as drawPlain(), or a part of a highlighted area would keep its old
    // colour.
    const CRect rect = getPartRect(part, Areas::MeetBelowThumb);
    if (!isEmptyRect(rect))
        redrawRegion(CRegion(rect), Paint::Later);
}

void CCustomScrollbar::hover(const CPointerEvent& event)
{
    const Part part = hasRange() ? hitTest(event.position.floorToPoint()) : Part::None;
    // Moving the mouse changes what is hovered and leaves the pressed part to others.
    setHighlight({ part, m_highlight.pressed });
}

void CCustomScrollbar::primaryMouseDown(const CMouseEvent& event)
{
    if (hasRange() && isActive() && isEnabled())
        CScrollbarTracker(*this).track(event);
}

void CCustomScrollbar::draw(const CPaintRecord& record)
{
    if (m_style != kScrollbarStyle_Ferrymark && m_style != kScrollbarStyle_FerrymarkMini)
        return drawPlain(record.port);
    // drawThemed() paints arrows and thumb alone, so the ground must be filled first. drawPlain()
    // brings its own track.
    record.port.fillRegion(record.region, CBrush(CDrawTools::instance(true)->getColor(kColor_ScrollTrack)));
    drawThemed(record.port);
}

void CCustomScrollbar::drawThemed(CSystemPort& port) const
{
    constexpr int32_t kArm = 3;
    const CDrawTools& tools = *CDrawTools::instance(true);
    const bool canBeUsed = isEnabled() && isReachable();
    const CPen pen(tools.getColor(CWidgetSkin::scrollArrowColor(canBeUsed)));
    // Draws two lines from the apex to arms 3 pixels to either side. The sign of toArms says which
    // way the arrow points: with a positive one the arms lie further along the bar than the apex.
    const auto drawChevron = [&](const CRect& box, CPoint apex, int32_t toArms) {
        if (isEmptyRect(box))
            return;
        for (const int32_t across : { -kArm, kArm })
            port.drawLine(apex,
                m_isVertical ? CPoint(apex.x + across, apex.y + toArms)
                             : CPoint(apex.x + toArms, apex.y + across),
                pen);
    };
    const Parts parts = getParts();
    const CRect& less = parts.lessArrow;
    const CRect& more = parts.moreArrow;
    const int32_t half = widthOf(less) / 2;
    if (m_isVertical) {
        // In an arrow box 15 wide that begins at 0, half is 7: the apex is at (7, 4) and the arms
        // end at (4, 7) and (10, 7).
        drawChevron(less, { less.left + half, less.top + half - kArm }, kArm);
        drawChevron(more, { more.left + half, more.bottom - half }, -kArm);
    } else {
        drawChevron(less, { less.left + half - kArm, less.top + half }, kArm);
        drawChevron(more, { more.right - half, more.top + half }, -kArm);
    }
    // A bar that cannot be used keeps its arrows, in another colour, but has no thumb.
    if (canBeUsed && !isEmptyRect(parts.thumb))
        port.fillRect(parts.thumb, CBrush(tools.getColor(kColor_ScrollThumb)));
}

void CCustomScrollbar::drawPlain(CSystemPort& port) const
{
    struct Row
    {
        Part part;
        // Transparent areas show the track.
        std::optional<ColorKind> color;
    };
    const bool canBeUsed = isEnabled() && isReachable();
    const ColorKind arrowColor = CWidgetSkin::scrollArrowColor(canBeUsed);
    // The order is that of painting. The thumb comes last and hides the seam where the two areas
    // meet.
    const Row rows[] = {
        { Part::Track, kColor_ScrollTrack },
        { Part::LessArea, {} },
        { Part::MoreArea, {} },
        { Part::LessArrow, arrowColor },
        { Part::MoreArrow, arrowColor },
        { Part::Thumb, canBeUsed ? std::optional(kColor_ScrollThumb) : std::nullopt },
    };
    for (const Row& row : rows) {
        const CRect rect = getPartRect(row.part, Areas::MeetBelowThumb);
        // Pressed goes before hovered, and both before the row's own colour. No row is Part::None,
        // so an empty highlight matches nothing. A part left without a colour is not filled.
        const std::optional<ColorKind> color = row.part == m_highlight.pressed ? kColor_Selection
            : row.part == m_highlight.hovered                                  ? kColor_ScrollThumbPressed
                                                                               : row.color;
        if (color && !isEmptyRect(rect))
            port.fillRect(rect, CBrush(CDrawTools::instance(true)->getColor(*color)));
    }
}

}
