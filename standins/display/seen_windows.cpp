/*
 * Numbers the updates and keeps for each visible top-level window the one that first found it, so
 * that input can be compared with it.
 */
#include "standins/display/seen_windows.h"

#include "standins/windows/window.h"
#include "standins/windows/windows_driver.h"

void SeenWindows::update()
{
    std::map<HWND, Moment> since;
    for (const HWND window : WindowsDriver::topLevelWindows()) {
        if (!IsWindowVisible(window))
            continue;
        const auto known = m_since.find(window);
        // At m_now 4 a new window gets 5, so a key of moment 4 does not count for it.
        since.emplace(window, known == m_since.end() ? m_now + 1 : known->second);
    }
    m_since = std::move(since);
    ++m_now;
}

bool SeenWindows::wasInSight(HWND topLevelWindow, Moment moment) const
{
    const auto found = m_since.find(topLevelWindow);
    return !topLevelWindow || (found != m_since.end() && found->second <= moment);
}
