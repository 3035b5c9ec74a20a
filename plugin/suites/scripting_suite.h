#pragma once

#include "standins/host/suites.h"
#include <span>

namespace Plexa {

// What a suite answers in place of 0.
constexpr int32_t kMissingArgument = 'Parm';
constexpr int32_t kNotMade = 'VxCJ';
constexpr int32_t kEngineFailed = 'VxBR';
constexpr int32_t kBufferTooSmall = 'Sbts';
constexpr int32_t kScriptFailed = 'VxEr';
constexpr int32_t kRunFailed = 'VxIE';
constexpr int32_t kFailedOtherwise = 'VxGr';
constexpr int32_t kNotImplemented = '!IMP';

// Counts the scripts that other plug-ins run through the suites, while each runs.
class RunningScript
{
public:
    RunningScript() { ++s_count; }
    RunningScript(const RunningScript&) = delete;
    RunningScript& operator=(const RunningScript&) = delete;
    ~RunningScript() { --s_count; }

    static bool isAny() { return s_count != 0; }

private:
    static inline uint32_t s_count = 0;
};

// A suite's functions in one of its versions.
struct PublishedVersion
{
    int32_t apiVersion;
    int32_t internalVersion;
    const void* functions;
};

// Adds a suite to those that the editor offers to its plug-ins. Throws error 5050 or 5051.
void publishSuite(
    const HostBasicSuite* basicSuite, const char* name, std::span<const PublishedVersion> versions);

}
