#pragma once

#include "standins/host/types.h"

namespace Zalmo {

class CLumivorexAutomate;

// Makes the plug-in's process; null when it cannot.
using PluginProcessFactory = CLumivorexAutomate* (*)();

// Every call of the host ends here. The first one starts the framework and makes the process; "Unload" ends
// both.
int32_t pluginEntry(
    const char* caller, const char* selector, HostMessage* message, PluginProcessFactory createProcess);

}
