#pragma once

#include "framework/core/host/lumivorex_plugin.h"

namespace Zalmo {

// The process of an automation plug-in, and the place where the host's calls arrive: each pair of caller and
// selector is one operation. What an operation throws is reported and becomes a result.
class CLumivorexAutomate : public CLumivorexPlugin
{
public:
    CLumivorexAutomate();
    ~CLumivorexAutomate() override;

    const HostBasicSuite* getBasicSuite() override;
    HostPluginRef getPluginRef() override;
    const char* getWindowClassName(int32_t kind) const override;
    uint32_t getWindowKindTag(int32_t kind) const override;

    virtual const HostActionControlSuite* getActionControlSuite()
    {
        return suite<HostActionControlSuite>(LumivorexSuites::kActionControl);
    }
    virtual int32_t reload() { return 0; }
    virtual int32_t unload() { return 0; }
    virtual int32_t startup() { return 0; }
    virtual int32_t shutdown() { return 0; }
    virtual int32_t doIt() { return 0; }
    virtual int32_t dispatchSelector(const char* caller, const char* selector);
    virtual int32_t dispatchHostCall(const char* caller, const char* selector, HostMessage* message);
    // The host waits. Between two of its calls this is the only thing that runs what the framework's open
    // windows live on: posted events, timers without a window, idle work.
    void pumpWhileHostWaits();
    // The host waits for its user, or looks in between at what he has done. It may be within a call.
    enum class HostLoop : uint8_t { Waits, Looks };
    void pumpForHost(HostLoop loop);

protected:
    // The call that is being handled; null between calls.
    HostMessage* getMessage() const { return m_message; }

private:
    int32_t aboutWithoutSideEffects();

    HostMessage* m_message = nullptr;
    bool m_isPumping = false;
};

// Null before the host's first call and after "Unload".
CLumivorexAutomate* getPluginProcess();

}
