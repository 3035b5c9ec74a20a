/*
 * Draws a view and its children through the port of their window, and finds the brushes, pens and
 * fonts for that. drawNow sets up the port and runs one drawing method; drawTreeDirect shares a
 * region out between the children and the view itself; drawSelf chooses between the given port and
 * the shared buffer, then goes on to draw, or to the border and the backdrop. Where the view has a
 * current tracker, these steps go to the tracker instead. Brushes and pens come from the view's
 * style or else from its parents.
 */
#include "framework/core/values/rect_math.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/image.h"
#include "framework/platform/temporary_gdi_matrix.h"
#include "framework/views/context.h"
#include "framework/views/pane.h"
#include "framework/views/tracking/tracker.h"
#include "framework/views/view_style.h"

namespace Zalmo {

namespace {

std::size_t indexOf(ForState state)
{
    return state == ForState::Enabled;
}

}

// The port's origin is the point of this view that lies in the corner of the window: for a view
// whose zero point is 30 to the right of that corner it is -30.
void CView::focusPort()
{
    const CPoint origin = getOriginInWindow();
    if (CWindowPort* port = getWindowPort())
        port->setOrigin({ -origin.x, -origin.y });
}

void CView::clipPortToDrawRegion()
{
    if (CWindowPort* port = getWindowPort())
        port->setClip(getDrawRegion());
}

void CView::clipPortToUncoveredDrawRegion()
{
    if (CWindowPort* port = getWindowPort())
        port->setClip(getUncoveredDrawRegion());
}

void CView::clipPortToVisibleContent()
{
    CRegion region = getUncoveredDrawRegion();
    CRegion::intersect(region, getVisibleContentRegion(), region);
    if (CWindowPort* port = getWindowPort())
        port->setClip(region);
}

// The region is in the view's own coordinates and becomes the clip as it stands, so the caller has
// to cut it to what may be drawn. Without a port, or with an empty region, the drawing method is
// not called.
void CView::drawNow(const CRegion& region, void (CView::*drawing)(const CPaintRecord&))
{
    CWindowPort* port = getWindowPort();
    if (!port || region.isEmpty())
        return;
    // Declared before the saver and so destroyed after it: a view deleted while drawing keeps its
    // memory until the port has its old state back.
    const CViewKeeper keeper;
    const CPortStateSaver saver(*port);
    focusPort();
    port->setClip(region);
    (this->*drawing)({ *port, region });
    port->finishDrawing();
}

// drawTreeDirect does not ask the tracker for the tree again, so a tracker can call it without
// ending up here.
void CView::drawTree(const CPaintRecord& record)
{
    if (CTracker* tracker = CTracker::getCurrentOf(*this))
        tracker->drawTree(record);
    else
        drawTreeDirect(record);
}

// From the front to the back, so that each pixel is drawn once: a child draws what those before it have left,
// and the view the rest. A view that draws itself first draws all of it, and they come over it from the back.
void CView::drawTreeDirect(const CPaintRecord& record)
{
    CWindowPort* port = getWindowPort();
    if (!port)
        return;
    const CPortStateSaver saver(*port);
    // The origins of the children are worked out from this one, since the port's own changes with
    // each child drawn.
    const CPoint origin = port->getOrigin();
    const bool isFirst = drawsSelfFirst();
    CRegion remaining = record.region;
    const auto drawChild = [&](CPane& child) {
        if (remaining.isEmpty() || !child.isVisible())
            return;
        const CPoint offset = child.getOriginInParent();
        CRegion region = child.localToParent(child.getOuterRegion());
        if (!CRegion::intersect(region, remaining, region))
            return;
        // This must come before the offset below: here the region is still in this view's
        // coordinates, as the remaining one is.
        if (!isFirst)
            CRegion::subtract(remaining, region, remaining);
        region.offset(-offset.x, -offset.y);
        // With an origin of -10 and a child 30 further on, the child gets -40, so its zero point
        // lands at 40 in the window.
        port->setOrigin({ origin.x - offset.x, origin.y - offset.y });
        child.drawWithBorder({ *port, region });
    };
    const auto drawRest = [&] {
        // After the loop over the children the port still has the origin of the last one drawn.
        port->setOrigin(origin);
        if (remaining.isEmpty())
            return;
        port->setClip(remaining);
        drawSelf({ *port, remaining });
    };
    if (isFirst) {
        drawRest();
        return forEachChildFromBack(drawChild);
    }
    forEachChild(drawChild);
    drawRest();
}

void CView::drawSelf(const CPaintRecord& record)
{
    CWindowPort* port = getWindowPort();
    if (!port)
        return;
    CTracker* tracker = CTracker::getCurrentOf(*this);
    const auto drawInto = [&](CSystemPort& target) {
        const CPaintRecord own { target, record.region };
        tracker ? tracker->drawBody(own) : drawBody(own);
    };
    const double scale = getWindowScale();
    // Puts m_port back on each way out, also after an exception. While the body is drawn, m_port
    // is the actual target, which is where applyBackground makes its settings.
    const struct PortChange
    {
        CSystemPort*& port;
        CSystemPort* previous;
        ~PortChange() { port = previous; }
    } change { m_port, m_port };
    // What lies behind a pane with a buffer is drawn into that buffer, also when it has one of its own: there
    // is one for all.
    if (!usesDrawBuffer() || &record.port != port) {
        m_port = &record.port;
        const stSetTemporaryGDIMatrix matrix(record.port.getDC(), scale);
        drawInto(record.port);
        return;
    }

    // The buffer is measured in device pixels, the bounds in the view's units: at a scale of 1.5
    // an edge at 200 becomes 300. The matrix below makes the same change for the drawing itself.
    const auto scaled = [&](int32_t length) { return truncateToInt32(length * scale); };
    const CRect size { scaled(m_bounds.left), scaled(m_bounds.top), scaled(m_bounds.right),
        scaled(m_bounds.bottom) };
    CImage& image = CDrawTools::instance(true)->getOffscreenImage(CDrawTools::Offscreen::Buffered, size);
    m_port = &image;
    const stSetTemporaryGDIMatrix matrix(image.getDC(), scale);
    image.setOriginAndClip(originOf(m_bounds), CRegion(m_bounds));
    drawInto(image);
    // The whole rectangle around the region is copied, though only the region was asked for. When
    // drawTreeDirect has led here, its clip on the port holds back the rest.
    port->copyBits(image, record.getBounds(), record.getBounds());
}

void CView::drawBody(const CPaintRecord& record)
{
    has(kDrawParts) ? drawByParts(record) : callDraw(record);
}

void CView::drawByParts(const CPaintRecord& record)
{
    CRegion content = getVisibleContentRegion();
    // No content is touched, so all of the region is border and the record can go on unchanged.
    if (!CRegion::intersect(content, record.region, content))
        return callDrawBorder(record);
    const auto drawPart = [&](const CRegion& part, void (CView::*drawing)(const CPaintRecord&)) {
        if (part.isEmpty())
            return;
        const CPortStateSaver saver(record.port);
        record.port.setClip(part);
        (this->*drawing)({ record.port, part });
    };
    CRegion border;
    // A region from 0 to 100 with content from 5 to 95 leaves 0 to 5 and 95 to 100 for the border.
    // The parts do not overlap, so their order does not matter.
    CRegion::subtract(record.region, content, border);
    drawPart(border, &CView::callDrawBorder);
    drawPart(content, &CView::callDrawBackdrop);
}

void CView::callDraw(const CPaintRecord& record)
{
    CTracker* tracker = CTracker::getCurrentOf(*this);
    tracker ? tracker->draw(record) : draw(record);
}

void CView::callDrawBackdrop(const CPaintRecord& record)
{
    CTracker* tracker = CTracker::getCurrentOf(*this);
    tracker ? tracker->drawBackdrop(record) : drawBackdrop(record);
}

void CView::callDrawBorder(const CPaintRecord& record)
{
    CTracker* tracker = CTracker::getCurrentOf(*this);
    tracker ? tracker->drawBorder(record) : drawBorder(record);
}

void CView::eraseBackground(const CPaintRecord& record)
{
    record.port.eraseRegion(record.region, getBackgroundBrush().brush);
}

// A view without a brush for its state takes what its parent uses in the parent's own state: a
// disabled view can get the enabled brush of an enabled parent. At the top the standard face brush
// ends the search.
Background CView::getBackgroundBrush() const
{
    // The view's own state counts, not that of its parent.
    if (m_style && m_style->brushes[isEnabledSelf()])
        return { *m_style->brushes[isEnabledSelf()], {} };
    if (const CView* parent = getParent())
        return parent->getBackgroundBrush();
    return { CDrawTools::instance(true)->getBrush(kBrush_Face), {} };
}

CPen CView::getFramePen() const
{
    if (m_style && m_style->pens[isEnabledSelf()])
        return *m_style->pens[isEnabledSelf()];
    const CView* parent = getParent();
    // Without a parent to ask, the result is a default pen.
    return parent ? parent->getFramePen() : CPen();
}

void CView::applyBackground()
{
    if (!m_port)
        return;
    const Background background = getBackgroundBrush();
    m_port->setPatternOrigin(background.patternOrigin.x, background.patternOrigin.y);
    m_port->setBackground(background.brush);
}

// An empty brush takes the view's own setting away again, so that the search goes on to the
// parent. The other state keeps its brush.
void CView::setBackgroundBrush(const std::optional<CBrush>& brush, ForState state)
{
    if (!m_style)
        m_style = std::make_unique<Style>();
    m_style->brushes[indexOf(state)] = brush;
    redraw(Paint::Now);
}

void CView::setFramePen(const std::optional<CPen>& pen, ForState state)
{
    if (!m_style)
        m_style = std::make_unique<Style>();
    m_style->pens[indexOf(state)] = pen;
    redraw(Paint::Now);
}

// Asks for the same state at each level up, unlike getBackgroundBrush, which goes by the state
// each view is in.
bool CView::hasBackgroundBrush(ForState state) const
{
    const CView* parent = getParent();
    return (m_style && m_style->brushes[indexOf(state)]) || (parent && parent->hasBackgroundBrush(state));
}

bool CView::hasFramePen(ForState state) const
{
    const CView* parent = getParent();
    return (m_style && m_style->pens[indexOf(state)]) || (parent && parent->hasFramePen(state));
}

CFont CView::getTextFont() const
{
    return CDrawTools::instance(true)->getUIFont();
}

CFont CView::getBoldFont() const
{
    return CDrawTools::instance(true)->getFont(kFont_UIBold);
}

CFont CView::getLabelFont() const
{
    return CDrawTools::instance(true)->getUIFont();
}

CFont CView::getTitleFont() const
{
    return CDrawTools::instance(true)->getUIFont();
}

}
