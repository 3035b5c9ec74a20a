#pragma once

#include "standins/windows/types.h"
#include <cstdint>
#include <map>

// Since when the person has each window in sight. Keys and clicks from before are meant for another one.
class SeenWindows
{
public:
    using Moment = uint64_t;

    void update();
    Moment now() const { return m_now; }
    bool wasInSight(HWND topLevelWindow, Moment moment) const;

private:
    std::map<HWND, Moment> m_since;
    Moment m_now = 0;
};
