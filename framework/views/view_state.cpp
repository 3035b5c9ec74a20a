/*
 * Keeps whether a view is shown, enabled, active, collapsed or zoomed, and passes changes on to
 * its children. Shown and enabled each have two flags, one for the view itself and one for its
 * parent, and the hooks run only when the combined state changes. The public calls set the first
 * flag, and the setParent methods carry the second down the tree.
 */
#include "framework/views/context.h"
#include "framework/views/pane.h"
#include "standins/windows/window.h"

namespace Zalmo {

// Under a hidden parent only the flag is set; onShow then waits for setParentShown.
void CView::show()
{
    if (isShownSelf())
        return;
    set(kShown, true);
    if (!isParentShown())
        return;
    const CViewKeeper keeper;
    checkTarget();
    onShow();
    invalidate();
    forEachChild([](CPane& child) { child.setParentShown(true); });
    if (m_context)
        m_context->returnTargetIn(*this);
}

void CView::hide()
{
    if (!isShownSelf())
        return;
    const CViewKeeper keeper;
    const bool wasVisible = isVisible();
    if (wasVisible) {
        // Passes a plain false, since isVisible() remains true here until kShown is cleared below.
        forEachChild([](CPane& child) { child.setParentShown(false); });
        clearMouseOverViewIf(*this);
        // While it still counts as visible, or there would be nothing to paint.
        invalidate();
        onHide();
    }
    set(kShown, false);
    if (wasVisible)
        checkTarget();
}

void CView::setParentShown(bool isShown)
{
    const CViewKeeper keeper;
    const bool wasVisible = isVisible();
    set(kParentShown, isShown);
    const bool isNowVisible = isVisible();
    if (isNowVisible && !wasVisible) {
        checkTarget();
        onShow();
    }
    // Passes on the combined state: a view that is itself hidden tells its children false even
    // when its parent is shown.
    forEachChild([&](CPane& child) { child.setParentShown(isNowVisible); });
    if (isNowVisible || !wasVisible)
        return;
    clearMouseOverViewIf(*this);
    onHide();
    checkTarget();
}

void CView::enable()
{
    if (isEnabledSelf())
        return;
    set(kEnabled, true);
    if (!isParentEnabled())
        return;
    const CViewKeeper keeper;
    checkTarget();
    onEnable();
    if (isVisible())
        invalidate();
    // Asks isEnabled() afresh for each child, as a hook may have disabled the view again.
    forEachChild([this](CPane& child) { child.setParentEnabled(this->isEnabled()); });
    if (m_context)
        m_context->returnTargetIn(*this);
}

void CView::disable()
{
    if (!isEnabledSelf())
        return;
    set(kEnabled, false);
    if (!isParentEnabled())
        return;
    const CViewKeeper keeper;
    // The child that loses the keyboard tells its handlers, which may enable the view again before the next
    // one.
    forEachChild([this](CPane& child) { child.setParentEnabled(this->isEnabled()); });
    if (isVisible())
        invalidate();
    onDisable();
    checkTarget();
}

// Hooks run only if the combined state changes, so a view that is itself disabled gets none, but
// its children are told in either case.
void CView::setParentEnabled(bool isEnabled)
{
    const CViewKeeper keeper;
    const bool wasEnabled = this->isEnabled();
    set(kParentEnabled, isEnabled);
    const bool isNowEnabled = this->isEnabled();
    if (isNowEnabled && !wasEnabled) {
        checkTarget();
        onEnable();
    }
    forEachChild([this](CPane& child) { child.setParentEnabled(this->isEnabled()); });
    if (isNowEnabled || !wasEnabled)
        return;
    onDisable();
    checkTarget();
}

// An inactive view still counts if its whole window is inactive but takes input. A window disabled
// by a modal dialog does not.
bool CView::isReachable() const
{
    return isActive() || (m_context && !m_context->isActive() && IsWindowEnabled(m_context->getHandle()));
}

// The view's own hook comes before its children here; deactivate tells the children first.
void CView::activate()
{
    if (isActive())
        return;
    const CViewKeeper keeper;
    set(kActive, true);
    if (has(kInvalidOnActivate) && isVisible())
        invalidate();
    onActivate();
    // A view that is already the target hears so again, after onActivate.
    if (isTarget())
        onBecameTarget();
    forEachChild([](CPane& child) { child.activate(); });
}

void CView::deactivate()
{
    if (!isActive())
        return;
    const CViewKeeper keeper;
    set(kActive, false);
    if (has(kInvalidOnActivate) && isVisible())
        invalidate();
    forEachChild([](CPane& child) { child.deactivate(); });
    clearMouseOverViewIf(*this);
    onDeactivate();
}

// Normal means neither collapsed nor zoomed, so both flags are cleared together.
void CView::setNormalState()
{
    if (isNormalState())
        return;
    const CViewKeeper keeper;
    set(kCollapsed | kZoomed, false);
    onNormalState();
    forEachChild([](CPane& child) { child.setNormalState(); });
}

// The children change before onCollapsed runs, while the other two states call the view's own hook
// first. If the view is already collapsed, its children are not told.
void CView::setCollapsedState()
{
    if (isCollapsed())
        return;
    const CViewKeeper keeper;
    set(kCollapsed, true);
    set(kZoomed, false);
    forEachChild([](CPane& child) { child.setCollapsedState(); });
    onCollapsed();
}

void CView::setZoomedState()
{
    if (isZoomed())
        return;
    const CViewKeeper keeper;
    set(kZoomed, true);
    set(kCollapsed, false);
    onZoomed();
    forEachChild([](CPane& child) { child.setZoomedState(); });
}

}
