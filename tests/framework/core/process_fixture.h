#pragma once

#include "framework/core/process/process.h"
#include "standins/windows/windows_driver.h"
#include <functional>
#include <gmock/gmock.h>

namespace Zalmo {

inline HWND openTestWindow(decltype(WindowsDriver::WindowDescription::procedure) procedure = nullptr)
{
    WindowsDriver::WindowDescription window;
    window.className = u"Test";
    window.procedure = procedure;
    return WindowsDriver::openWindow(window);
}

using Hook = std::function<void()>;

// The hook is copied, for it may delete the object that holds it.
inline void run(Hook hook)
{
    if (hook)
        hook();
}

// A process on a system whose clock the test moves.
class ProcessFixture : public testing::Test
{
protected:
    ~ProcessFixture() override { WindowsDriver::reset(); }

    // Until no event and no message is left.
    void pump()
    {
        do
            process.processOneEvent(CProcess::kNeverWait);
        while (process.hasPendingWork());
    }

    WindowsDriver::FrozenClock clock;
    CProcess process;
};

}
