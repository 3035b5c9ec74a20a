#include "framework/core/host/lumivorex_automate.h"

#include "framework/core/errors/exception.h"
#include "framework/core/errors/reporter.h"
#include "framework/core/process/view_hooks.h"
#include "framework/core/process/window_kinds.h"
#include "framework/core/work_mark.h"
#include "standins/windows/threads.h"
#include <cstring>
#include <optional>

namespace Zalmo {

namespace {

constexpr const char* kWindowClassNames[] = {
    "LXAutomate_WindowClass",
    "LXAutomate_WindowClass",
    "LXAutomate_ModalClass",
    "LXAutomate_FloatingClass",
    "LXAutomate_PopupClass",
    "LXAutomate_LayeredClass",
    "LXAutomate_MDIFrameClass",
    "LXAutomate_MDIChildClass",
};
constexpr uint32_t kWindowKindTags[] = { 'AuWi', 'AuVw', 'AuCo', 'AuRp', 'AuCb' };

CLumivorexAutomate* thePluginProcess = nullptr;

// A host call inside another one brings a message of its own; the outer one goes on with its own afterwards.
class CurrentMessage
{
public:
    CurrentMessage(HostMessage*& place, HostMessage* message)
        : m_place(place)
        , m_former(std::exchange(place, message))
    {
    }
    CurrentMessage(const CurrentMessage&) = delete;
    CurrentMessage& operator=(const CurrentMessage&) = delete;
    ~CurrentMessage() { m_place = m_former; }

private:
    HostMessage*& m_place;
    HostMessage* m_former;
};

}

CLumivorexAutomate* getPluginProcess()
{
    return thePluginProcess;
}

CLumivorexAutomate::CLumivorexAutomate()
{
    thePluginProcess = this;
}

CLumivorexAutomate::~CLumivorexAutomate()
{
    thePluginProcess = nullptr;
}

const HostBasicSuite* CLumivorexAutomate::getBasicSuite()
{
    return m_message ? m_message->basicSuite : nullptr;
}

HostPluginRef CLumivorexAutomate::getPluginRef()
{
    return m_message ? m_message->pluginRef : nullptr;
}

const char* CLumivorexAutomate::getWindowClassName(int32_t kind) const
{
    return rowOfKind(kWindowClassNames, kind);
}

uint32_t CLumivorexAutomate::getWindowKindTag(int32_t kind) const
{
    return rowOfKind(kWindowKindTags, kind);
}

int32_t CLumivorexAutomate::aboutWithoutSideEffects()
{
    struct Showing
    {
        CLumivorexAutomate& process;
        ~Showing() { process.setState(kShowsAbout, false); }
    } showing { *this };
    setState(kShowsAbout, true);
    about();
    return 0;
}

int32_t CLumivorexAutomate::dispatchSelector(const char* caller, const char* selector)
{
    constexpr struct
    {
        const char* caller;
        const char* selector;
        int32_t (CLumivorexAutomate::*operation)();
    } kOperations[] = {
        { "HY Access", "Reload", &CLumivorexAutomate::reload },
        { "HY Access", "Unload", &CLumivorexAutomate::unload },
        { "HY Interface", "Startup", &CLumivorexAutomate::startup },
        { "HY Interface", "Shutdown", &CLumivorexAutomate::shutdown },
        { "HY Interface", "About", &CLumivorexAutomate::aboutWithoutSideEffects },
        { "LX Lumivorex", "Do It", &CLumivorexAutomate::doIt },
    };
    for (const auto& row : kOperations) {
        if (std::strcmp(caller, row.caller) == 0 && std::strcmp(selector, row.selector) == 0)
            return (this->*row.operation)();
    }
    return '!IMP';
}

namespace {

bool hasFrameworkWindow()
{
    bool isFound = false;
    const auto look = [](HWND window, LPARAM argument) -> BOOL {
        return !(*reinterpret_cast<bool*>(argument) = ViewHooks::current().isFrameworkWindow(window));
    };
    EnumThreadWindows(GetCurrentThreadId(), look, reinterpret_cast<LPARAM>(&isFound));
    return isFound;
}

}

void CLumivorexAutomate::pumpWhileHostWaits()
{
    // Code that waits within a call of the host, or within this function, runs a loop already.
    if (m_message || m_isPumping || !hasFrameworkWindow())
        return;
    const WorkMark pumping(*this, &CLumivorexAutomate::m_isPumping);
    processWaiting();
}

void CLumivorexAutomate::pumpForHost(HostLoop loop)
{
    // A handler may have the host look again.
    std::optional<WorkMark<CLumivorexAutomate>> pumping;
    if (!m_isPumping)
        pumping.emplace(*this, &CLumivorexAutomate::m_isPumping);
    loop == HostLoop::Waits ? void(processOneEvent()) : processWaiting();
}

int32_t CLumivorexAutomate::dispatchHostCall(const char* caller, const char* selector, HostMessage* message)
{
    CurrentMessage current(m_message, message);
    try {
        return dispatchSelector(caller, selector);
    } catch (const CPollenetError& error) {
        return error.code();
    } catch (...) {
        reportCurrentException();
        return 'stop';
    }
}

}
