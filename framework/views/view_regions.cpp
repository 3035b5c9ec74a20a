/*
 * Works out which part of a view is its own to draw, and has such parts painted now or later.
 * Regions are in the view's coordinates and are converted to the window's just before they go to
 * m_context; without a context, those calls do nothing. The redraw functions skip a view that is
 * not visible, and otherwise either draw at once or add to the update region.
 */
#include "framework/core/values/rect_math.h"
#include "framework/views/context.h"
#include "framework/views/pane.h"

namespace Zalmo {

CRegion CView::getUncoveredBoundsRegion() const
{
    CRegion region = getBoundsRegion();
    excludeChildren(region);
    return region;
}

CRegion CView::getUncoveredDrawRegion() const
{
    CRegion region = getDrawRegion();
    excludeChildren(region);
    return region;
}

// Cuts out the visible children in front of stopChild, and stops there. With null all visible
// children are cut out.
void CView::excludeChildren(CRegion& region, const CView* stopChild) const
{
    // Taken once, before the loop. The region only shrinks, so these bounds may be too large but
    // never too small, and no overlapping child is missed.
    const CRect bounds = region.getBounds();
    if (isEmptyRect(bounds))
        return;
    for (const CPane* child : m_children) {
        if (child == stopChild)
            return;
        if (!child->isVisible())
            continue;
        const CRegion covered = child->localToParent(child->getOuterRegion());
        if (!isEmptyRect(intersectRects(covered.getBounds(), bounds))
            && !CRegion::subtract(region, covered, region))
            return;
    }
}

CRegion CView::getVisibleContentRegion() const
{
    return CRegion(intersectRects(m_bounds, m_contentRect));
}

// Does not cut the region to what can be drawn; the callers here do that first.
void CView::invalidateRegionUnclipped(const CRegion& region)
{
    if (m_context && !region.isEmpty())
        m_context->addToUpdateRegion(localToWindow(region));
}

void CView::invalidateAll()
{
    invalidateRegionUnclipped(getDrawRegion());
}

void CView::invalidateRegion(const CRegion& region)
{
    invalidateRegionUnclipped(intersection(getDrawRegion(), region));
}

// Leaves out what visible children cover, whereas invalidateAll includes it.
void CView::invalidateAllClipped()
{
    invalidateRegionUnclipped(getUncoveredDrawRegion());
}

void CView::invalidateRegionClipped(const CRegion& region)
{
    invalidateRegionUnclipped(intersection(getUncoveredDrawRegion(), region));
}

void CView::validateRegion(const CRegion& region)
{
    if (m_context)
        m_context->removeFromUpdateRegion(localToWindow(region));
}

void CView::paintRegion(const CRegion& region)
{
    if (m_context)
        m_context->paintRegionNow(localToWindow(region));
}

void CView::update()
{
    paintRegion(getDrawRegion());
}

void CView::updateClipped()
{
    paintRegion(getUncoveredDrawRegion());
}

void CView::redrawAll(Paint paint)
{
    if (isVisible())
        paint == Paint::Now ? drawNow(getDrawRegion(), &CView::drawTree) : invalidateAll();
}

void CView::redrawRegion(const CRegion& region, Paint paint)
{
    if (isVisible())
        paint == Paint::Now ? drawNow(intersection(getDrawRegion(), region), &CView::drawTree)
                            : invalidateRegion(region);
}

void CView::redrawSelf(Paint paint)
{
    if (isVisible())
        paint == Paint::Now ? drawNow(getUncoveredDrawRegion(), &CView::drawSelf) : invalidateAllClipped();
}

void CView::redrawSelfRegion(const CRegion& region, Paint paint)
{
    if (isVisible())
        paint == Paint::Now ? drawNow(intersection(getUncoveredDrawRegion(), region), &CView::drawSelf)
                            : invalidateRegionClipped(region);
}

void CView::redrawContent(Paint paint)
{
    redrawSelfRegion(getVisibleContentRegion(), paint);
}

void CView::redrawContentRegion(const CRegion& region, Paint paint)
{
    // With bounds from 0 to 100 and content from 0 to 60, a region from 50 to 80 shrinks to 50 to
    // 60.
    const CRegion wanted = intersection(region, getVisibleContentRegion());
    if (!wanted.isEmpty())
        redrawSelfRegion(wanted, paint);
}

}
