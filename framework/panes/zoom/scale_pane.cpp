#include "framework/panes/zoom/scale_pane.h"

#include "framework/core/values/numbers.h"
#include "framework/core/values/rect_math.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CScalePane> builder("CScalePane");

int32_t nearest(double value)
{
    return truncateToInt32(roundToNearest(value));
}

DocumentScaling readScaling(const CBuildContext& context)
{
    const DocumentScaling defaults;
    return { .size = { readViewBoundsWidth(context, 0), readViewBoundsHeight(context, 0) },
        .scale = { readScaleX(context, 1), readScaleY(context, 1) },
        .baseResolution = { readBaseResolutionX(context, defaults.baseResolution.x),
            readBaseResolutionY(context, defaults.baseResolution.y) },
        .localResolution = { readLocalResolutionX(context, defaults.localResolution.x),
            readLocalResolutionY(context, defaults.localResolution.y) } };
}

ViewParameters withContent(ViewParameters parameters, const DocumentScaling& scaling)
{
    parameters.contentSize = scaling.getContentSize();
    return parameters;
}

// A point in one rectangle, at the same place in another one. Without any extent all of it is at the corner.
CDoublePoint mapPoint(CDoublePoint point, const CRect& from, const CRect& to)
{
    const auto map = [](double value, int32_t start, int32_t length, int32_t newStart, int32_t newLength) {
        return length == 0 ? newStart : (value - start) * newLength / length + newStart;
    };
    return { map(point.x, from.left, widthOf(from), to.left, widthOf(to)),
        map(point.y, from.top, heightOf(from), to.top, heightOf(to)) };
}

void takePositive(double& value, double wanted)
{
    if (wanted > 0)
        value = wanted;
}

}

CDoublePoint DocumentScaling::getFactor() const
{
    return { localResolution.x / baseResolution.x * scale.x, localResolution.y / baseResolution.y * scale.y };
}

CPoint DocumentScaling::getContentSize() const
{
    const CDoublePoint factor = getFactor();
    return { nearest(size.x * factor.x), nearest(size.y * factor.y) };
}

CScalePane::CScalePane(CView& parent, const ViewParameters& parameters, const DocumentScaling& scaling)
    : CScrollPane(parent, withContent(parameters, scaling))
    , m_scaling(scaling)
{
    CScalePane::updateScrollRect();
}

CScalePane::CScalePane(CView& parent, const CBuildContext& context)
    : CScalePane(parent, context, readViewParameters(context, &parent), readScaling(context))
{
    m_fitCushion = readFitInViewCushion(context, 0);
    if (readFitInView(context, false))
        fitInView();
}

CScalePane::CScalePane(
    CView& parent, const CBuildContext& context, ViewParameters parameters, const DocumentScaling& scaling)
    : CScrollPane(parent, context, withContent(std::move(parameters), scaling))
    , m_scaling(scaling)
{
    CScalePane::updateScrollRect();
}

// Scaling.

void CScalePane::setScaling(const DocumentScaling& scaling, const std::optional<Focus>& focus)
{
    DocumentScaling next = m_scaling;
    const auto take = [&](int32_t CPoint::*extent, double CDoublePoint::*axis) {
        next.size.*extent = scaling.size.*extent;
        takePositive(next.scale.*axis, scaling.scale.*axis);
        takePositive(next.baseResolution.*axis, scaling.baseResolution.*axis);
        takePositive(next.localResolution.*axis, scaling.localResolution.*axis);
    };
    if (isXScrollable())
        take(&CPoint::x, &CDoublePoint::x);
    if (isYScrollable())
        take(&CPoint::y, &CDoublePoint::y);
    if (isFittingInView())
        if (const std::optional<double> fitting = computeFitScale(next))
            next.scale = { *fitting, *fitting };
    if (next == m_scaling)
        return scalingChanged();

    const CRect bounds = getBounds();
    const CPoint middle { bounds.left + widthOf(bounds) / 2, bounds.top + heightOf(bounds) / 2 };
    const Focus kept = focus.value_or(Focus { contentToDocument(middle).floorToPoint() });
    m_scaling = next;

    const CRect document = rectAt({}, next.size), content = rectAt({}, next.getContentSize());
    const CPoint inside { std::clamp(kept.point.x, 0, std::max(next.size.x - 1, 0)),
        std::clamp(kept.point.y, 0, std::max(next.size.y - 1, 0)) };
    const CViewKeeper keeper;
    setContentRectEx(content, { mapPoint(inside, document, content).floorToPoint(), kept.fx, kept.fy }, true);
    scalingChanged();
}

void CScalePane::setScale(CDoublePoint scale)
{
    m_isFitting = false;
    DocumentScaling scaling = m_scaling;
    scaling.scale = scale;
    setScaling(scaling);
}

// Nothing while there is no room, or no document.
std::optional<double> CScalePane::computeFitScale(const DocumentScaling& scaling) const
{
    const double width = getWidth() - 2.0 * m_fitCushion, height = getHeight() - 2.0 * m_fitCushion;
    if (width <= 0 || height <= 0 || scaling.size.x <= 0 || scaling.size.y <= 0)
        return {};
    const double unitWidth = scaling.localResolution.x / scaling.baseResolution.x * scaling.size.x;
    const double unitHeight = scaling.localResolution.y / scaling.baseResolution.y * scaling.size.y;
    const double byHeight = height / unitHeight;
    return roundToNearest(byHeight * unitWidth) > width ? width / unitWidth : byHeight;
}

void CScalePane::fitInView()
{
    if (m_isFitting || !isXScrollable() || !isYScrollable())
        return;
    m_isFitting = true;
    setScaling(m_scaling);
}

void CScalePane::zoomToFit(Enlarge enlarge)
{
    std::optional<double> scale = computeFitScale(m_scaling);
    if (!scale)
        return;
    if (enlarge == Enlarge::No && *scale > 1) {
        if (containsRect(getBounds(), getContentRect()) && (m_scaling.scale.x >= 1 || m_scaling.scale.y >= 1))
            return;
        scale = 1;
    }
    DocumentScaling scaling = m_scaling;
    scaling.scale = { *scale, *scale };
    setScaling(scaling);
}

double CScalePane::scaleForWidth(double pixels) const
{
    const double width = m_scaling.localResolution.x / m_scaling.baseResolution.x * m_scaling.size.x;
    return pixels >= 1 && width > 0 ? pixels / width : 1;
}

double CScalePane::scaleForHeight(double pixels) const
{
    const double height = m_scaling.localResolution.y / m_scaling.baseResolution.y * m_scaling.size.y;
    return pixels >= 1 && height > 0 ? pixels / height : 1;
}

// The pane changes.

void CScalePane::frameChanged(const CRect& delta)
{
    CScrollPane::frameChanged(delta);
    if (isFittingInView())
        setScaling(m_scaling);
}

void CScalePane::updateScrollRect()
{
    CScrollPane::updateScrollRect();
    const CRect content = getContentRect();
    if (!isXScrollable())
        m_scaling.size.x = widthOf(content);
    if (!isYScrollable())
        m_scaling.size.y = heightOf(content);
}

// Places.

CDoublePoint CScalePane::documentToContent(CDoublePoint point) const
{
    return mapPoint(point, rectAt({}, m_scaling.size), getContentRect());
}

CDoublePoint CScalePane::contentToDocument(CDoublePoint point) const
{
    return mapPoint(point, getContentRect(), rectAt({}, m_scaling.size));
}

// With a unit around it, as pixels mix with their neighbours.
CRect CScalePane::getDocumentArea(const CRect& contentRect) const
{
    const CPoint corner = contentToDocument(originOf(contentRect)).floorToPoint();
    const CPoint end = contentToDocument(CPoint(contentRect.right, contentRect.bottom)).floorToPoint();
    return { std::clamp(corner.x - 1, 0, m_scaling.size.x), std::clamp(corner.y - 1, 0, m_scaling.size.y),
        std::clamp(end.x + 1, 0, m_scaling.size.x), std::clamp(end.y + 1, 0, m_scaling.size.y) };
}

void CScalePane::redrawDocumentArea(const CRect& area, Paint paint)
{
    const CPoint corner = documentToContent(originOf(area)).floorToPoint();
    const CPoint end = documentToContent(CPoint(area.right, area.bottom)).floorToPoint();
    redrawContentRegion(CRegion(CRect(corner.x - 1, corner.y - 1, end.x + 1, end.y + 1)), paint);
}

}
