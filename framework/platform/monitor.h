#pragma once

#include "framework/core/values/rect.h"
#include "standins/windows/types.h"
#include <string>

namespace Zalmo {

// A monitor as it was when the list was last refreshed, in logical units.
class CMonitor
{
public:
    // Without a monitor of the system it is one as large as the screen.
    explicit CMonitor(HMONITOR monitor = nullptr);
    void refresh();

    const CRect& getBounds() const { return m_bounds; }
    // Without the task bar.
    const CRect& getWorkBounds() const { return m_workBounds; }
    const CRect& getUsableBounds() const { return m_workBounds; }
    bool isPrimary() const { return m_isPrimary; }

    int32_t getBitsPerPixel() const { return m_bitsPerPixel; }
    bool isColor() const { return m_bitsPerPixel >= 2; }
    // Dots an inch.
    double getHorizontalResolution() const { return m_horizontalResolution; }
    double getVerticalResolution() const { return m_verticalResolution; }
    // "DISPLAY" when it has none of its own.
    std::string getDeviceName() const;

private:
    bool readMonitor();
    void readScreen();
    void readDevice(HDC context);

    HMONITOR m_monitor;
    CRect m_bounds;
    CRect m_workBounds;
    int32_t m_bitsPerPixel = 1;
    double m_horizontalResolution = 72;
    double m_verticalResolution = 72;
    bool m_isPrimary = false;
};

}
