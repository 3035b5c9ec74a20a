#pragma once

#include "standins/windows/types.h"

// Where the wrapper's scales come from.
class WinSDKWrapperImpl
{
public:
    virtual ~WinSDKWrapperImpl() = default;

    virtual double getWindowScale(HWND window) const = 0;
    virtual double getMonitorScale(HMONITOR monitor) const = 0;
    // Never 0.
    virtual double getDCScale(HDC context) const = 0;
    virtual double getUIScale() const = 0;
    // These answer the scale before.
    virtual double setUIScale(double scale) = 0;
    virtual double setScreenScale(double scale) = 0;
    virtual double getCursorScale() const = 0;
};
