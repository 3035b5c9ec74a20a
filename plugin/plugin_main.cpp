#include "framework/core/host/plugin_entry.h"
#include "hostactions/host_suites.h"
#include "plugin/script_lx.h"
#include "standins/export.h"

namespace {

Zalmo::CLumivorexAutomate* createPluginProcess()
{
    return new (std::nothrow) CScriptLx;
}

}

// The editor's one way in. The basic suite and the plug-in reference of the newest call count, since an inner
// call brings the same ones.
extern "C" STANDIN_API int32_t PluginMain(const char* caller, const char* selector, HostMessage* message)
{
    setHostCall(message->basicSuite, message->pluginRef);
    return Zalmo::pluginEntry(caller, selector, message, createPluginProcess);
}
