#include "standins/host/plugin.h"

#include "standins/host/model/type_ids.h"
#include "standins/host/suites/handles.h"
#include "standins/host/suites/suite_table.h"
#include <dlfcn.h>
#include <limits>
#include <stdexcept>

namespace host {

namespace {

// Failures that do not fit into the 16 bits of a result have none of their own.
HostResult toHostResult(int32_t result)
{
    using Range = std::numeric_limits<HostResult>;
    const bool fits = result >= Range::min() && result <= Range::max();
    return static_cast<HostResult>(fits ? result : kFailed);
}

}

Plugin Plugin::load(const std::string& file)
{
    // It stays in memory until the process ends: its objects may live that long. Most functions that it uses
    // of other libraries are for dialogs and messages, and looked up at the first call.
    void* library = dlopen(file.c_str(), RTLD_LAZY | RTLD_LOCAL);
    if (!library)
        throw std::runtime_error(dlerror());
    void* entry = dlsym(library, "PluginMain");
    if (!entry)
        throw std::runtime_error(file + " is no plug-in");
    return Plugin(reinterpret_cast<HostPluginEntry>(entry));
}

int32_t Plugin::call(const char* caller, const char* selector, HostActionParameters* parameters)
{
    HostActionMessage message = {};
    message.header.pluginRef = reinterpret_cast<HostPluginRef>(this);
    message.header.basicSuite = &basicSuite();
    message.parameters = parameters;
    return m_entry(caller, selector, &message.header);
}

int32_t Plugin::startUp()
{
    return call("HY Interface", "Startup");
}

int32_t Plugin::unload()
{
    return call("HY Access", "Unload");
}

bool Plugin::carriesOut(HostID event) const
{
    static const HostID scripts = typeID("OxbelScriptAutomation Scripts");
    return event == scripts;
}

Outcome Plugin::play(const Event& event)
{
    auto& descriptors = handles().descriptors;
    const CLxHostDescriptorHandle job = descriptors.add(event.arguments);
    HostActionParameters parameters = { static_cast<uint32_t>(event.dialogMode), 1, job };

    Outcome outcome;
    outcome.pluginResult = call("LX Lumivorex", "Do It", &parameters);
    outcome.result = toHostResult(outcome.pluginResult);

    // The job, or what the plug-in has put in its place: it is the editor's now.
    if (!parameters.descriptor)
        return outcome;
    Descriptor left = descriptors.take(parameters.descriptor);
    if (parameters.descriptor != job)
        outcome.answer = std::move(left);
    return outcome;
}

}
