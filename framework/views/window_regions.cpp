/*
 * Combines the framework's record of what needs painting with the update regions that the system
 * keeps for the window and for each visible window inside it. Regions are held in the outer
 * window's logical coordinates and shifted by a child's origin whenever they pass to or from it.
 * Changes can be bundled, so that the system is told once at the end instead of for every part.
 */
#include "framework/core/errors/all_steps.h"
#include "framework/core/work_mark.h"
#include "framework/platform/system_geometry.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "framework/views/pane.h"
#include "framework/views/window.h"
#include "standins/windows/gdi_objects.h"
#include "standins/windows/painting.h"
#include "standins/windows/region_handles.h"
#include "standins/windows/window.h"

// What of a window has to be painted, together with the windows of the system in it.

namespace Zalmo {

namespace {

// Windows of the system inside a window have update regions of their own.
template <class Visit> void forEachVisibleDescendant(HWND parent, Visit visit)
{
    // The callback can't capture, so the visitor's address travels as the argument. It stays valid
    // because the enumeration ends before this function returns. It reaches children of children
    // too, and TRUE keeps it going.
    const auto procedure = [](HWND window, LPARAM argument) -> BOOL {
        if (IsWindowVisible(window))
            (*reinterpret_cast<Visit*>(argument))(window);
        return TRUE;
    };
    EnumChildWindows(parent, procedure, reinterpret_cast<LPARAM>(&visit));
}

CPoint originIn(HWND ancestor, HWND window)
{
    POINT corner {};
    // The child's corner is mapped in pixels first and only then made logical for the ancestor.
    MapWindowPoints(window, ancestor, &corner, 1);
    ZalmoSDKWrapper::instance().windowPointToLogical(ancestor, corner, corner);
    return { corner.x, corner.y };
}

}

CRegion CWindow::getUpdateRegion() const
{
    CRegion region = CContext::getUpdateRegion();
    // An invisible window has only the framework's record to offer.
    if (!isVisible())
        return region;
    CRegion own;
    own.setFromUpdateRegion(m_handle, false);
    CRegion::unite(region, own, region);
    forEachVisibleDescendant(m_handle, [&](HWND window) {
        CRegion inside;
        inside.setFromUpdateRegion(window, false);
        const CPoint origin = originIn(m_handle, window);
        inside.offset(origin.x, origin.y);
        CRegion::unite(region, inside, region);
    });
    return region;
}

void CWindow::addToUpdateRegion(const CRegion& region)
{
    CContext::addToUpdateRegion(region);
    if (!isVisible())
        return;
    // The framework's record is already up to date here; only the system's part waits for the end
    // of the bundle.
    if (m_isInvalidatingTogether) {
        CRegion::unite(m_invalidTogether, region, m_invalidTogether);
        return;
    }
    const auto invalidate = [](HWND window, const CRegion& area) {
        const HRGN handle = area.toDeviceHRGN(window);
        InvalidateRgn(window, handle, FALSE);
        // InvalidateRgn does not take over the region, so it has to be deleted here.
        DeleteObject(handle);
    };
    invalidate(m_handle, region);
    forEachVisibleDescendant(m_handle, [&](HWND window) {
        const CPoint origin = originIn(m_handle, window);
        CRegion inside = region;
        // For a child at (30, 40), the point (35, 50) of the window becomes (5, 10) in the child.
        inside.offset(-origin.x, -origin.y);
        RECT client;
        // A child that the region doesn't touch is left alone.
        if (ZalmoSDKWrapper::instance().GetClientRect(window, &client)
            && CRegion::intersect(inside, CRegion(fromSystem(client)), inside))
            invalidate(window, inside);
    });
}

void CWindow::invalidateTogether(const std::function<void()>& change)
{
    const AliveGuard self(*this);
    // What has changed is painted also when a handler fails.
    AllSteps steps;
    steps.take([&] {
        // The mark ends with this step. If it still held below, addToUpdateRegion() would only
        // collect the region again.
        const WorkMark mark(*this, &CWindow::m_isInvalidatingTogether);
        change();
    });
    // Emptied before use, so the next bundle starts afresh. If the change destroyed the window,
    // its member must not be read.
    const CRegion region = self ? std::exchange(m_invalidTogether, {}) : CRegion();
    if (!region.isEmpty())
        steps.take([&] { addToUpdateRegion(region); });
    steps.end();
}

void CWindow::removeFromUpdateRegion(const CRegion& region)
{
    CContext::removeFromUpdateRegion(region);
    if (!isVisible())
        return;
    CRegion own = region;
    // What lies under visible native panes is taken out, so that the system's record stays as it
    // is there.
    for (const CPane* pane : m_nativePanes)
        if (pane->isVisible())
            CRegion::subtract(own, CRegion(pane->localToWindow(pane->getBounds())), own);
    const HRGN handle = own.toDeviceHRGN(m_handle);
    ValidateRgn(m_handle, handle);
    DeleteObject(handle);
}

}
