#pragma once

#include "framework/platform/monitor.h"
#include <cstddef>
#include <vector>

namespace Zalmo {

class CWindow;

// The monitors, and how the interface as a whole stands: whether something is modal, whether popups are open,
// whether the application is the active one. There is one desktop; it is a service.
class CDesktop
{
public:
    CDesktop();
    virtual ~CDesktop() = default;
    CDesktop(const CDesktop&) = delete;
    CDesktop& operator=(const CDesktop&) = delete;

    // Null while there is none and none is to be made.
    static CDesktop* get(bool create);

    // Descriptions of monitors that were handed out before are gone afterwards. A popup that opens or closes
    // does this too.
    void refresh();
    std::size_t getMonitorCount() const { return m_monitors.size(); }
    const CMonitor& getMonitor(std::size_t index) const { return m_monitors[index]; }
    const CMonitor& getPrimaryMonitor() const;
    const CMonitor& getMainMonitor() const { return getPrimaryMonitor(); }
    std::size_t countMonitorsIn(const CRect& rect) const;
    // Of the monitors that a rectangle touches: that with most of it, the largest one, and the one with the
    // most colours. Of equals the primary one, which is also the answer when it touches none.
    const CMonitor& getMonitorForRect(const CRect& rect) const;
    const CMonitor& getLargestMonitorFor(const CRect& rect) const;
    const CMonitor& getDeepestMonitorFor(const CRect& rect) const;

    // All monitors together, as a rectangle around them or as a region with the gaps between them. (Regions
    // are built on this class, so it only passes them on.)
    CRect getDesktopBounds() const { return uniteBounds(&CMonitor::getBounds); }
    CRect getWorkBounds() const { return uniteBounds(&CMonitor::getWorkBounds); }
    CRect getUsableBounds() const { return uniteBounds(&CMonitor::getUsableBounds); }
    template <class Region> void getDesktopRegion(Region& region) const
    {
        uniteRegions(&CMonitor::getBounds, region);
    }
    template <class Region> void getWorkRegion(Region& region) const
    {
        uniteRegions(&CMonitor::getWorkBounds, region);
    }
    template <class Region> void getUsableRegion(Region& region) const
    {
        uniteRegions(&CMonitor::getUsableBounds, region);
    }

    // Modal states and popups are counted; one too many at the end does nothing.
    void beginModal();
    void endModal();
    bool isModal() const { return m_modalCount > 0; }
    virtual void enterModal() { beginModal(); }
    virtual void leaveModal() { endModal(); }
    // The first modal state has begun, or the last one is over. The process hears of it afterwards.
    virtual void onBeginModal() { }
    virtual void onEndModal() { }
    // A count of its own for runs within a modal one: all of them together are one modal state.
    void beginNestedModal();
    void endNestedModal();
    bool isNestedModal() const { return m_nestedModalCount > 0; }
    void beginPopup();
    void endPopup();
    bool isPopupOpen() const { return m_popupCount > 0; }
    void setAppActive(bool isActive);

    // The window that something is dragged over.
    CWindow* getDragWindow() const { return m_dragWindow; }
    void setDragWindow(CWindow* window) { m_dragWindow = window; }

private:
    using Bounds = const CRect& (CMonitor::*)() const;

    template <class Measure> const CMonitor& findMonitor(const CRect& rect, Measure measure) const;
    CRect uniteBounds(Bounds bounds) const;
    template <class Region> void uniteRegions(Bounds bounds, Region& region) const
    {
        region = Region();
        for (const CMonitor& monitor : m_monitors)
            Region::unite(region, Region((monitor.*bounds)()), region);
    }
    void setPopupActivation(bool isOn);

    // The primary monitor is the first.
    std::vector<CMonitor> m_monitors;
    uint32_t m_modalCount = 0;
    uint32_t m_nestedModalCount = 0;
    uint32_t m_popupCount = 0;
    bool m_isAppActive;
    bool m_hasPopupActivation = false;
    CWindow* m_dragWindow = nullptr;
};

}
