#include "framework/core/host/plugin_entry.h"

#include "framework/core/host/lumivorex_automate.h"
#include "framework/core/process/environment.h"
#include "framework/core/process/service.h"
#include "standins/windows/controls.h"
#include "standins/windows/modules.h"
#include <cstring>

namespace Zalmo {

namespace {

void startUp()
{
    if (isWindowsVersionAtLeast(6, 0, 0)) {
        HMODULE user = LoadLibraryW(u"user32.dll");
        if (auto setAware = user ? GetProcAddress(user, "SetProcessDPIAware") : nullptr)
            setAware();
    }
    INITCOMMONCONTROLSEX controls { sizeof controls, 0x7FF };
    InitCommonControlsEx(&controls);
    becomeMainThread();
}

void shutDown()
{
    delete getPluginProcess();
    CService::destroyAll();
}

}

namespace {

// Calls can lie within one another, since a script may have the host call the plug-in. The process goes when
// the outermost call has returned.
struct CallCount
{
    static inline int count = 0;
    static inline bool isUnloadAsked = false;
    CallCount() { count++; }
    CallCount(const CallCount&) = delete;
    CallCount& operator=(const CallCount&) = delete;
    ~CallCount() { count--; }
    static bool isOutermost() { return count == 1; }
};

}

namespace {

bool isUnload(const char* caller, const char* selector)
{
    return std::strcmp(caller, "HY Access") == 0 && std::strcmp(selector, "Unload") == 0;
}

int32_t dispatch(
    const char* caller, const char* selector, HostMessage* message, PluginProcessFactory createProcess)
{
    CLumivorexAutomate* process = getPluginProcess();
    if (!process) {
        startUp();
        process = createProcess();
    }
    return process ? process->dispatchHostCall(caller, selector, message) : 0;
}

}

int32_t pluginEntry(
    const char* caller, const char* selector, HostMessage* message, PluginProcessFactory createProcess)
{
    CallCount call;
    if (!CallCount::isOutermost() && isUnload(caller, selector)) {
        CallCount::isUnloadAsked = true;
        return 0;
    }

    try {
        int32_t result = dispatch(caller, selector, message, createProcess);
        if (!CallCount::isOutermost())
            return result;
        if (std::exchange(CallCount::isUnloadAsked, false) && getPluginProcess())
            getPluginProcess()->dispatchHostCall("HY Access", "Unload", message);
        else if (!isUnload(caller, selector))
            return result;
        shutDown();
        return result;
    } catch (...) {
        // Nothing is shown: what failed is the showing, or the start.
        if (CallCount::isOutermost()) {
            CallCount::isUnloadAsked = false;
            shutDown();
        } else {
            CallCount::isUnloadAsked = true;
        }
        return '!Acq';
    }
}

}
