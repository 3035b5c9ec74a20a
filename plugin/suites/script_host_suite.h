#pragma once

#include "plugin/suites/scripting_suite.h"
#include <cstdint>

namespace Plexa {

// Runs scripts of the system's own languages, and programs, for other plug-ins. It is not published by
// default, only when the plug-in is started for such scripts.
struct ScriptHostSuite
{
    static constexpr const char* kName = "WSH Scripting Suite";

    bool (*isBusy)();
    int32_t (*createRunner)(uint64_t* handle);
    int32_t (*deleteRunner)(uint64_t handle);
    // The text of the last error belongs to the runner, until it runs something else.
    int32_t (*runFile)(uint64_t handle, const char* path, const char16_t** errorText);
    int32_t (*runFileW)(uint64_t handle, const char16_t* path, const char16_t** errorText);
};

void publishScriptHostSuite(const HostBasicSuite* basicSuite);
void closeScriptHostSuite();

}
