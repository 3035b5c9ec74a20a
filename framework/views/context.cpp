/*
 * Collects the parts of a window that wait for painting and draws them through the window's port.
 * Views add to the update region, and paintRegionNow takes the wanted part out of it and draws the
 * view tree clipped to that part. The update region is in window coordinates, drawing in local
 * ones, so regions are converted on the way.
 */
#include "framework/views/context.h"

#include "framework/core/critical_section.h"
#include "framework/views/unpainted_windows.h"
#include "standins/windows/input.h"

namespace Zalmo {

namespace {

// Painting is done by one thread at a time; one that paints may be asked to paint again meanwhile.
CCriticalSection& drawLock()
{
    static CCriticalSection lock;
    return lock;
}

}

CContext::CContext(CMessenger* supervisor, const ViewParameters& parameters)
    : CView(supervisor, nullptr, parameters)
{
    // The port asks getHandle and getDeviceContext, which are pure virtual here, so it cannot be
    // used before the derived class is constructed.
    setContext(this);
}

CContext::~CContext()
{
    CContext::dispose();
}

CRegion CContext::getDrawRegion() const
{
    CRegion region = windowToLocal(m_windowPort.getWindowRegion());
    CRegion::intersect(region, getBoundsRegion(), region);
    return region;
}

CRect CContext::getContainerRect() const
{
    return m_windowPort.getBounds();
}

void CContext::refresh(Paint paint)
{
    paint == Paint::Now ? update() : invalidateAll();
}

void CContext::update()
{
    const CViewKeeper keeper;
    paintRegionNow(localToWindow(getDrawRegion()));
    // Drops what still waits outside the draw region.
    clearUpdateRegion();
}

void CContext::detachFromSupervisor()
{
    clearUpdateRegion();
    CView::detachFromSupervisor();
}

CRegion CContext::getUpdateRegion() const
{
    return isVisible() ? m_updateRegion : CRegion();
}

void CContext::addToUpdateRegion(const CRegion& region)
{
    if (isVisible())
        CRegion::unite(m_updateRegion, region, m_updateRegion);
    else
        clearUpdateRegion();
}

void CContext::removeFromUpdateRegion(const CRegion& region)
{
    if (isVisible())
        CRegion::subtract(m_updateRegion, region, m_updateRegion);
    else
        clearUpdateRegion();
}

void CContext::paintRegionNow(const CRegion& region)
{
    const CCriticalSection::Lock lock(drawLock());
    if (!isVisible())
        return clearUpdateRegion();
    const CViewKeeper keeper;
    const HWND window = getHandle();
    CRegion waiting;
    try {
        if (!CRegion::intersect(getUpdateRegion(), region, waiting))
            return;
        // Taken out before the drawing, so that whatever is invalidated meanwhile stays waiting
        // for the next painting.
        removeFromUpdateRegion(waiting);
        const CPortStateSaver saver(m_windowPort);
        const CRegion local = windowToLocal(waiting);
        focusPort();
        m_windowPort.setClip(local);
        drawTree({ m_windowPort, local });
        forgetUnpainted(window, waiting.getBounds());
    } catch (...) {
        // The region no longer waits by now. When paintOnceMore answers false, the exception goes
        // on to the caller.
        if (!paintOnceMore(window, waiting.getBounds()))
            throw;
    }
}

void CContext::setCapture()
{
    SetCapture(getHandle());
}

void CContext::releaseCapture()
{
    // Windows ends the capture of whichever window of this thread has it, not just this one's.
    ReleaseCapture();
}

}
