#pragma once

#include "framework/platform/library_loader.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "framework/platform/win_sdk_wrapper_impl.h"

// The library that knows the resolution of each monitor; older systems have none.
class SHCoreLibrary : private LibraryLoader
{
public:
    SHCoreLibrary();

    // 0 when it cannot be told.
    UINT getDpi(HMONITOR monitor) const;

private:
    using GetDpiForMonitorFunction = HRESULT (*)(HMONITOR monitor, INT kind, UINT* x, UINT* y);
    GetDpiForMonitorFunction m_getDpiForMonitor;
};

// One scale for all windows and monitors, as on systems without a scale for each monitor.
class Pre81Impl : public WinSDKWrapperImpl
{
public:
    explicit Pre81Impl(ScaleMode mode);

    double getWindowScale(HWND) const override { return m_uiScale; }
    double getMonitorScale(HMONITOR) const override { return m_uiScale; }
    double getDCScale(HDC context) const override;
    double getUIScale() const override { return m_uiScale; }
    double setUIScale(double scale) override;
    double setScreenScale(double scale) override;
    double getCursorScale() const override;

private:
    void readSystemScale();

    double m_uiScale = 1;
    // That of the display, as fine as it is; nothing is converted with it.
    double m_screenScale = 1;
    SHCoreLibrary m_shcore;
};
