#include "framework/views/pane.h"

#include "framework/core/errors/all_steps.h"
#include "framework/core/messages/message.h"
#include "framework/core/values/framework_ids.h"
#include "framework/drawing/cursor.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include "framework/views/tracking/tracker.h"
#include "framework/views/window.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CPane> builder("CPane");

}

CPane::CPane(CView& parent, const ViewParameters& parameters)
    : CPane(parent, parent.getChildCount(), parameters)
{
}

CPane::CPane(CView& parent, uint32_t index, const ViewParameters& parameters)
    : CView(&parent, parent.getContext(), parameters)
{
    parent.insertChild(index, this);
}

CPane::CPane(CView& parent, const CBuildContext& context)
    : CPane(parent, context, readViewParameters(context, &parent))
{
}

CPane::CPane(CView& parent, const CBuildContext& context, const ViewParameters& parameters)
    : CPane(parent, parameters)
{
    readViewTips(context, *this);
}

CPane::~CPane()
{
    CPane::dispose();
}

void CPane::dispose()
{
    const CViewKeeper keeper;
    AllSteps steps;
    steps.take([&] { CTracker::viewIsClosing(*this); });
    steps.take([&] {
        if (getSupervisor())
            passCommand(CCommandMessage(this, frameworkIDs().disposePane));
    });
    steps.take([&] { CView::dispose(); });
    m_border.reset();
    setMnemonic(0);
    steps.take([&] {
        if (m_parent)
            m_parent->removeChild(this);
    });
    // The destructor gets here, too, and may not throw.
    steps.report();
}

void CPane::setParent(CView* parent)
{
    CWindow* oldWindow = getWindow();
    if (oldWindow)
        oldWindow->forgetPane(*this);
    m_parent = parent;
    setSupervisor(parent);
    setContext(parent ? parent->getContext() : nullptr);
    set(kInherited, false);
    if (parent) {
        set(kParentShown, parent->isVisible());
        set(kParentEnabled, parent->isEnabled());
        set(kActive, parent->isActive());
        set(kCollapsed, parent->isCollapsed());
        set(kZoomed, parent->isZoomed());
    }
    CWindow* window = getWindow();
    // The children come along into the window, or out of it: all of them, for the old one may be gone soon.
    AllSteps steps;
    if (window != oldWindow)
        forEachChild([&](CPane& child) { steps.take([&] { child.setParent(this); }); });
    steps.end();
    // A hook may have taken the pane out again.
    if (!parent || m_parent != parent)
        return;
    if (window && hasMnemonic())
        window->addMnemonicPane(this);
    if (window && window != oldWindow)
        onEnterWindow(*window);
    adjustToParent({});
    if (isVisible())
        invalidate();
    checkTarget();
}

uint32_t CPane::getIndexInParent() const
{
    return m_parent ? m_parent->indexOfChild(this) : 0;
}

void CPane::setMnemonic(char32_t mnemonic)
{
    const bool hadMnemonic = hasMnemonic();
    m_mnemonic = mnemonic;
    CWindow* window = getWindow();
    if (!window || hasMnemonic() == hadMnemonic)
        return;
    hadMnemonic ? window->removeMnemonicPane(this) : window->addMnemonicPane(this);
}

bool CPane::canTakeFocus(const CKeyboardMessage&)
{
    if (!isVisible() || !isActive() || !isEnabled())
        return false;
    return !isActiveAndVisible() || isTarget() || takeTarget(Resign { isSupressSurrenders() });
}

void CPane::setBorder(std::unique_ptr<CBorder> border, Paint paint)
{
    if (border == m_border)
        return;
    if (border)
        border->setOwner(this);
    if (!isVisible()) {
        m_border = std::move(border);
        return;
    }
    const CRegion oldBorder = getBorderRegion();
    const CRegion oldBounds = getBoundsRegion();
    m_border = std::move(border);
    CRegion changed;
    CRegion changedBounds;
    CRegion::unite(oldBorder, getBorderRegion(), changed);
    CRegion::exclusiveOr(oldBounds, getBoundsRegion(), changedBounds);
    CRegion::unite(changed, changedBounds, changed);
    invalidateRegionUnclipped(clippedToParent(changed));
    if (paint == Paint::Now)
        paintNowInWindow();
}

void CPane::showTargetRing()
{
    if (hasTargetRing() && isActive() && isInTargetChain())
        setBorder(std::make_unique<CFrameBorder>(kFrameTargetRing), Paint::Later);
}

void CPane::onActivate()
{
    CView::onActivate();
    showTargetRing();
}

void CPane::onDeactivate()
{
    if (hasTargetRing())
        setBorder(nullptr, Paint::Later);
    CView::onDeactivate();
}

void CPane::onEnterTargetChain()
{
    CView::onEnterTargetChain();
    showTargetRing();
}

void CPane::onLeaveTargetChain()
{
    if (hasTargetRing())
        setBorder(nullptr, Paint::Later);
    CView::onLeaveTargetChain();
}

CPoint CPane::getOriginInWindow() const
{
    if (!m_parent)
        return {};
    const CPoint parent = m_parent->getOriginInWindow();
    const CPoint own = getOriginInParent();
    return { parent.x + own.x, parent.y + own.y };
}

CRect CPane::getContainerRect() const
{
    return m_parent ? m_parent->getContentRect() : CRect();
}

CRegion CPane::getBoundsRegion() const
{
    return m_border ? m_border->getInnerRegion(getBounds()) : defaultBoundsRegion();
}

CRegion CPane::getOuterRegion() const
{
    return m_border ? m_border->getOuterRegion(getBounds()) : defaultOuterRegion();
}

CRegion CPane::getBorderRegion() const
{
    return m_border ? m_border->getBorderRegion(getBounds()) : CRegion();
}

CRegion CPane::getParentClipRegion() const
{
    if (!m_parent)
        return {};
    CRegion region = m_parent->getDrawRegion();
    m_parent->excludeChildren(region, this);
    return parentToLocal(region);
}

// Few siblings cut anything off one pane, and all of them together cut much off its parent.
CRegion CPane::clippedToParent(CRegion region) const
{
    if (!m_parent)
        return {};
    CRegion visible = intersection(localToParent(region), m_parent->getDrawRegion());
    m_parent->excludeChildren(visible, this);
    return parentToLocal(visible);
}

void CPane::clipRegionToAncestors(CRegion& region) const
{
    region = clippedToParent(region);
}

CRegion CPane::getDrawRegion() const
{
    return clippedToParent(getBoundsRegion());
}

void CPane::invalidateVisible(const CRegion& region)
{
    if (isVisible())
        invalidateRegionUnclipped(region);
}

void CPane::paintVisible(const CRegion& region)
{
    if (isVisible())
        paintRegion(region);
}

void CPane::invalidateInWindow()
{
    invalidateVisible(getParentClipRegion());
}

void CPane::invalidateRegionInWindow(const CRegion& region)
{
    invalidateVisible(clippedToParent(region));
}

void CPane::invalidateOuterInWindow()
{
    invalidateVisible(getVisibleOuterRegion());
}

void CPane::invalidateOuterRegionInWindow(const CRegion& region)
{
    invalidateVisible(intersection(getVisibleOuterRegion(), region));
}

void CPane::invalidateBorderInWindow()
{
    invalidateVisible(getVisibleBorderRegion());
}

void CPane::invalidateBorderRegionInWindow(const CRegion& region)
{
    invalidateVisible(intersection(getVisibleBorderRegion(), region));
}

void CPane::paintNowInWindow()
{
    paintVisible(getParentClipRegion());
}

void CPane::paintOuterNowInWindow()
{
    paintVisible(getVisibleOuterRegion());
}

void CPane::paintBorderNowInWindow()
{
    paintVisible(getVisibleBorderRegion());
}

void CPane::drawVisible(const CRegion& region, void (CPane::*drawing)(const CPaintRecord&))
{
    CWindowPort* port = getWindowPort();
    if (!port || !isVisible() || region.isEmpty())
        return;
    const CViewKeeper keeper;
    const CPortStateSaver saver(*port);
    focusPort();
    port->setClip(region);
    (this->*drawing)({ *port, region });
}

void CPane::drawOuterNow(Paint paint)
{
    paint == Paint::Now ? drawVisible(getVisibleOuterRegion(), &CPane::drawWithBorder)
                        : invalidateOuterInWindow();
}

void CPane::drawOuterRegionNow(const CRegion& region, Paint paint)
{
    paint == Paint::Now ? drawVisible(intersection(getVisibleOuterRegion(), region), &CPane::drawWithBorder)
                        : invalidateOuterRegionInWindow(region);
}

void CPane::drawBorderNow(Paint paint)
{
    paint == Paint::Now ? drawVisible(getVisibleBorderRegion(), &CPane::drawBorderRing)
                        : invalidateBorderInWindow();
}

void CPane::drawBorderRegionNow(const CRegion& region, Paint paint)
{
    paint == Paint::Now ? drawVisible(intersection(getVisibleBorderRegion(), region), &CPane::drawBorderRing)
                        : invalidateBorderRegionInWindow(region);
}

void CPane::drawWithBorder(const CPaintRecord& record)
{
    CTracker* tracker = CTracker::getCurrentOf(*this);
    tracker ? tracker->drawPane(record) : drawPaneAndBorder(record);
}

void CPane::drawBorderRing(const CPaintRecord& record)
{
    CTracker* tracker = CTracker::getCurrentOf(*this);
    tracker ? tracker->drawPaneBorder(record) : drawBorderPart(record);
}

void CPane::drawPaneAndBorder(const CPaintRecord& record)
{
    const auto drawPart = [&](const CRegion& part, auto drawing) {
        if (part.isEmpty())
            return;
        const CPortStateSaver saver(record.port);
        record.port.setClip(part);
        (this->*drawing)({ record.port, part });
    };
    const CRegion inside = intersection(record.region, getBoundsRegion());
    CRegion outside;
    CRegion::subtract(record.region, inside, outside);
    drawPart(inside, &CPane::drawTree);
    drawPart(outside, &CPane::drawBorderRing);
}

void CPane::drawBorderPart(const CPaintRecord& record)
{
    m_border ? m_border->draw(record, getBounds()) : paintUnlessParentDrawsFirst(record);
}

void CPane::paint(const CPaintRecord& record)
{
    if (m_parent)
        paintBehind(record, *m_parent, getOriginInParent());
}

void CPane::paintUnlessParentDrawsFirst(const CPaintRecord& record)
{
    // The pane's own buffer holds nothing of the parent.
    if (m_parent && (!m_parent->drawsSelfFirst() || usesDrawBuffer()))
        paint(record);
}

void CPane::paintThroughRoot(const CPaintRecord& record)
{
    CContext* root = getContext();
    if (!root)
        return;
    const CPoint own = getOriginInWindow();
    const CPoint rootOrigin = root->getOriginInWindow();
    paintBehind(record, *root, { own.x - rootOrigin.x, own.y - rootOrigin.y });
}

void CPane::paintBehind(const CPaintRecord& record, CView& view, CPoint offset)
{
    CRegion region = record.region;
    region.offset(offset.x, offset.y);
    const CPortStateSaver saver(record.port);
    record.port.moveOrigin(offset);
    record.port.setClip(region);
    view.drawSelf({ record.port, region });
}

Background CPane::getBackgroundBrush() const
{
    Background background = CView::getBackgroundBrush();
    const CPoint origin = getOriginInParent();
    background.patternOrigin = { background.patternOrigin.x - origin.x,
        background.patternOrigin.y - origin.y };
    return background;
}

CFont CPane::getTextFont() const
{
    return m_parent ? m_parent->getTextFont() : CView::getTextFont();
}

CFont CPane::getBoldFont() const
{
    return m_parent ? m_parent->getBoldFont() : CView::getBoldFont();
}

CFont CPane::getLabelFont() const
{
    return m_parent ? m_parent->getLabelFont() : CView::getLabelFont();
}

CFont CPane::getTitleFont() const
{
    return m_parent ? m_parent->getTitleFont() : CView::getTitleFont();
}

CView* CPane::findViewAt(CDoublePoint point)
{
    return isOnBorder(point) ? this : CView::findViewAt(point);
}

bool CPane::isOnBorder(CDoublePoint point) const
{
    return !getBoundsRegion().containsPoint(point.floorToPoint());
}

void CPane::mouseMovedInWindow(const CPointerEvent& event)
{
    if (!isOnBorder(event.position))
        return handleMouseMoved(event);
    const CViewKeeper keeper;
    setMouseOverView(this, event);
    setBorderCursor(event);
}

void CPane::setBorderCursor(const CPointerEvent&)
{
    CIconCursor::defaultCursor().set();
}

void CPane::mouseDownInWindow(const CMouseEvent& event)
{
    routeToPart(event, &CPane::handleMouseDown, &CPane::borderMouseDown);
}

void CPane::mouseUpInWindow(const CMouseEvent& event)
{
    routeToPart(event, &CPane::handleMouseUp, &CPane::borderMouseUp);
}

void CPane::routeToPart(const CMouseEvent& event, void (CPane::*toBounds)(const CMouseEvent&),
    void (CPane::*toBorder)(const CMouseEvent&))
{
    CWindowPort* port = getWindowPort();
    if (!port)
        return;
    const CViewKeeper keeper;
    const AliveGuard self(*this);
    const CPortStateSaver saver(*port);
    const CRegion clip = port->getClip();
    const CRegion bounds = getBoundsRegion();
    if (!isOnBorder(event.position)) {
        port->setClip(intersection(bounds, clip));
        return (this->*toBounds)(event);
    }
    CRegion border;
    CRegion::subtract(clip, bounds, border);
    port->setClip(border);
    if (isActiveAndVisible() && !isTarget() && !becomeTarget(Resign::Ask))
        return;
    clearClickRecord();
    if (self)
        (this->*toBorder)(event);
}

CView* CPane::findAdjacentTabStop(const CView* fromChild, TabDirection direction)
{
    const bool isForward = direction == TabDirection::Forward;
    if (isForward || fromChild)
        if (CView* found = findTabStopBeside(fromChild, direction))
            return found;
    if (!isForward && fromChild && acceptsTabFocus())
        return this;
    return m_parent ? m_parent->findAdjacentTabStop(this, direction) : nullptr;
}

CView* CPane::acceptsDrop(const CDrop& drop)
{
    return m_parent ? m_parent->acceptsDrop(drop) : nullptr;
}

bool CPane::dispatchWheel(const CPointerEvent& event, uint32_t axes, int32_t count)
{
    const CViewKeeper keeper;
    if (CView::dispatchWheel(event, axes, count))
        return true;
    if (!m_parent)
        return false;
    CPointerEvent inParent = event;
    inParent.position = localToParent(event.position);
    return m_parent->dispatchWheel(inParent, axes, count);
}

bool CPane::dispatchScrollDelta(const CPointerEvent& event, CDoublePoint delta)
{
    const CViewKeeper keeper;
    if (CView::dispatchScrollDelta(event, delta))
        return true;
    if (!m_parent)
        return false;
    CPointerEvent inParent = event;
    inParent.position = localToParent(event.position);
    return m_parent->dispatchScrollDelta(inParent, delta);
}

}
