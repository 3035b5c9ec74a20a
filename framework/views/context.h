#pragma once

#include "framework/drawing/screen_port.h"
#include "framework/views/view.h"

namespace Zalmo {

// The root view of a window. Whatever a view of the window wants to have painted ends here: it is collected
// until the system asks for it, or painted at once. Regions are in the window's coordinates here.
class CContext : public CView
{
public:
    // The contents of a window keep their distance from its top left corner.
    static constexpr uint32_t kRootBinding = kBind_Sizeable | kBind_PinTopLeft;

    CContext(CMessenger* supervisor, const ViewParameters& parameters);
    ~CContext() override;

    // What the window port stands on: the window of the system and the context that it keeps for drawing.
    virtual HWND getHandle() const = 0;
    virtual HDC getDeviceContext() const = 0;
    CWindowPort& port() const { return m_windowPort; }

    CPoint getOriginInWindow() const override { return getOriginInParent(); }
    CRegion getDrawRegion() const override;
    CRect getContainerRect() const override;
    void refresh(Paint paint = Paint::Now) override;
    void update() override;
    void detachFromSupervisor() override;
    // Where the user has put the keyboard, or is putting it while handlers run on the way there. It comes
    // back to that view: after another window, and when the view, or one around it, is enabled or shown
    // again.
    virtual CView* getChosenTarget() const { return nullptr; }
    virtual void chooseTarget(CView* view) { }
    virtual void returnTargetIn(const CView& around) { }

    // What waits for its painting. While the window is hidden nothing waits.
    virtual CRegion getUpdateRegion() const;
    virtual void addToUpdateRegion(const CRegion& region);
    virtual void removeFromUpdateRegion(const CRegion& region);
    void clearUpdateRegion() { m_updateRegion.setEmpty(); }
    // Only what waits, and lies in the region.
    void paintRegionNow(const CRegion& region);

    // All mouse messages go to the window.
    void setCapture();
    void releaseCapture();

private:
    class Port : public CWindowPort
    {
    public:
        explicit Port(const CContext& context)
            : m_context(context)
        {
        }
        HWND getHWND() override { return m_context.getHandle(); }
        HDC getDC() override { return m_context.getDeviceContext(); }

    private:
        const CContext& m_context;
    };

    mutable Port m_windowPort { *this };
    CRegion m_updateRegion;
};

}
