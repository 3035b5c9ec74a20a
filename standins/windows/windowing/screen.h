#pragma once

#include "standins/windows/drawing/surface.h"
#include "standins/windows/windows_driver.h"

// The monitors, and one picture of all of them, put together from the windows where something has changed.
class Screen
{
public:
    static Screen& instance();

    void setMonitors(std::vector<WindowsDriver::Monitor> monitors);
    const std::vector<WindowsDriver::Monitor>& monitors() const { return m_monitors; }
    RECT bounds() const;
    // What the system's own parts measure on the primary monitor, by their size at 96 dots an inch.
    INT scaled(INT size) const;
    WindowsDriver::MouseSettings mouse;

    // Something there is covered differently, or has gone.
    void noteChange(const RECT& area) { m_changes |= Region(area); }
    Surface& refreshed();
    DrawingTarget target();

private:
    Screen();

    std::vector<WindowsDriver::Monitor> m_monitors;
    std::shared_ptr<Surface> m_surface;
    Region m_changes;
};
