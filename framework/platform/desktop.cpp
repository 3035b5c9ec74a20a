/*
 * Keeps a list of the monitors and counts the modal states and popups of the interface. The list
 * is rebuilt as a whole and never left empty, so each search has an answer. Only the first begin
 * and the last end of a count have an effect: modal states call a hook and then tell the process,
 * while popups switch an activation state that also depends on whether the application is active.
 */
#include "framework/platform/desktop.h"

#include "framework/core/process/process.h"
#include "framework/core/process/service.h"
#include "framework/core/process/view_hooks.h"
#include "framework/core/values/rect_math.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "standins/windows/monitor.h"
#include "standins/windows/window.h"
#include <algorithm>

namespace Zalmo {

namespace {

double areaOf(const CRect& rect)
{
    // Multiplied as double, since 65536 x 65536 would already be too much for 32 bits.
    return static_cast<double>(widthOf(rect)) * heightOf(rect);
}

std::vector<HMONITOR> systemMonitors()
{
    std::vector<HMONITOR> monitors;
    // A lambda that captures nothing can serve as the system's callback, so the vector travels in
    // the argument. TRUE asks for the next monitor.
    auto collect = [](HMONITOR monitor, HDC, RECT*, LPARAM argument) -> BOOL {
        reinterpret_cast<std::vector<HMONITOR>*>(argument)->push_back(monitor);
        return TRUE;
    };
    EnumDisplayMonitors(nullptr, nullptr, collect, reinterpret_cast<LPARAM>(&monitors));
    return monitors;
}

bool isThere(HMONITOR monitor)
{
    // The system requires cbSize to be set before the call.
    MONITORINFO info { .cbSize = sizeof(MONITORINFO) };
    return ZalmoSDKWrapper::instance().GetMonitorInfoW(monitor, &info);
}

// The keyboard's other users are told that something has changed.
void notifyProcess()
{
    if (CProcess* process = CProcess::getCurrent())
        process->notifyKeyHandler(false, true);
}

}

CDesktop::CDesktop()
{
    const CProcess* process = CProcess::getCurrent();
    m_isAppActive = !process || process->isAppActive();
    refresh();
}

CDesktop* CDesktop::get(bool create)
{
    return CServiceT<CDesktop>::get(create);
}

void CDesktop::refresh()
{
    // There is always one, also after a failure.
    std::vector<CMonitor> monitors;
    for (const HMONITOR handle : systemMonitors()) {
        // A monitor can vanish between the listing and this query.
        if (!isThere(handle))
            continue;
        const CMonitor monitor(handle);
        monitors.insert(monitor.isPrimary() ? monitors.begin() : monitors.end(), monitor);
    }
    if (monitors.empty())
        monitors.emplace_back();
    // Replaced only when complete, so an exception on the way leaves the old list.
    m_monitors = std::move(monitors);
}

const CMonitor& CDesktop::getPrimaryMonitor() const
{
    const auto primary = std::ranges::find_if(m_monitors, &CMonitor::isPrimary);
    return primary == m_monitors.end() ? m_monitors.front() : *primary;
}

std::size_t CDesktop::countMonitorsIn(const CRect& rect) const
{
    return std::ranges::count_if(m_monitors,
        [&](const CMonitor& monitor) { return !isEmptyRect(intersectRects(monitor.getBounds(), rect)); });
}

template <class Measure> const CMonitor& CDesktop::findMonitor(const CRect& rect, Measure measure) const
{
    const CMonitor* best = nullptr;
    double most = 0;
    for (const CMonitor& monitor : m_monitors) {
        const CRect common = intersectRects(monitor.getBounds(), rect);
        const double value = isEmptyRect(common) ? 0 : measure(monitor, common);
        // The earlier of equals stays, unless a later one is primary. A monitor that the rectangle
        // misses has the value 0 and cannot become the first candidate.
        if (value > most || (best && value == most && monitor.isPrimary())) {
            best = &monitor;
            most = value;
        }
    }
    return best ? *best : getPrimaryMonitor();
}

const CMonitor& CDesktop::getMonitorForRect(const CRect& rect) const
{
    // If 300 of 1000 columns lie on one monitor and 700 on the next, at 600 rows, 420000 beats
    // 180000.
    return findMonitor(rect, [](const CMonitor&, const CRect& common) { return areaOf(common); });
}

const CMonitor& CDesktop::getLargestMonitorFor(const CRect& rect) const
{
    // The common part only decides whether a monitor counts at all: a sliver on the largest one is
    // enough.
    return findMonitor(
        rect, [](const CMonitor& monitor, const CRect&) { return areaOf(monitor.getBounds()); });
}

const CMonitor& CDesktop::getDeepestMonitorFor(const CRect& rect) const
{
    return findMonitor(
        rect, [](const CMonitor& monitor, const CRect&) -> double { return monitor.getBitsPerPixel(); });
}

CRect CDesktop::uniteBounds(Bounds bounds) const
{
    CRect all;
    for (const CMonitor& monitor : m_monitors)
        all = unionRects(all, (monitor.*bounds)());
    return all;
}

void CDesktop::beginModal()
{
    if (m_modalCount++ > 0)
        return;
    onBeginModal();
    notifyProcess();
}

void CDesktop::endModal()
{
    // The first test keeps the unsigned count from wrapping at 0, which would leave the interface
    // modal.
    if (!m_modalCount || --m_modalCount > 0)
        return;
    onEndModal();
    notifyProcess();
}

void CDesktop::beginNestedModal()
{
    if (m_nestedModalCount++ == 0)
        enterModal();
}

void CDesktop::endNestedModal()
{
    if (m_nestedModalCount && --m_nestedModalCount == 0)
        leaveModal();
}

void CDesktop::beginPopup()
{
    // A popup opened while the application is inactive is only counted; setAppActive catches up on
    // the activation later.
    if (m_popupCount++ == 0 && m_isAppActive)
        setPopupActivation(true);
}

void CDesktop::endPopup()
{
    if (m_popupCount && --m_popupCount == 0)
        setPopupActivation(false);
}

void CDesktop::setAppActive(bool isActive)
{
    if (isActive == m_isAppActive)
        return;
    m_isAppActive = isActive;
    // Going inactive switches the activation off although popups stay open, and the last endPopup
    // then finds nothing left to do.
    setPopupActivation(isActive && isPopupOpen());
}

// While popups are open, one of them may be the active window; afterwards it is the window below them.
void CDesktop::setPopupActivation(bool isOn)
{
    if (isOn == m_hasPopupActivation)
        return;
    // Set before the window is activated, so that a nested call for the same state returns at
    // once.
    m_hasPopupActivation = isOn;
    if (!isOn)
        ViewHooks::current().activateNextWindow();
    refresh();
}

}
