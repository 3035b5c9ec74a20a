#pragma once

#include "plugin/suites/scripting_suite.h"
#include <cstdint>

namespace Plexa {

// How other plug-ins run scripts: they make an engine and get a handle for it. The order of the functions and
// their types are known to plug-ins that were built long ago. Texts are UTF-16 and end with a NUL.
struct JavaScriptSuite
{
    static constexpr const char* kName = "JavaScript Scripting Suite";

    enum DebugMode : int32_t { kNoDebugging = 1, kBreakAtErrors = 2, kBreakAtStart = 3 };

    // Version 1.
    bool (*isBusy)();
    int32_t (*createEngine)(uint64_t* handle);
    int32_t (*deleteEngine)(uint64_t handle);
    int32_t (*setIncludePath)(uint64_t handle, const char16_t* path);
    // The capacity counts units; one that is too small becomes one that is enough.
    int32_t (*getIncludePath)(uint64_t handle, char16_t* path, uint32_t* capacity);
    // The caller frees the result, the script's value or the text of its error.
    int32_t (*evaluate)(uint64_t handle, const char16_t* text, int32_t debugMode, char16_t** result);
};

struct JavaScriptSuite2 : JavaScriptSuite
{
    int32_t (*createEngineForPlayer)(uint64_t* handle, uint64_t player);
};

struct JavaScriptSuite3 : JavaScriptSuite
{
    int32_t (*reserved[2])();
};

void publishJavaScriptSuite(const HostBasicSuite* basicSuite);
// Ends the engines that other plug-ins have not released; the suite makes no more until the plug-in starts
// again.
void closeJavaScriptSuite();

}
