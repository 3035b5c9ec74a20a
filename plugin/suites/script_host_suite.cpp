#include "plugin/suites/script_host_suite.h"

#include "hostactions/error_codes.h"
#include "plugin/suites/active_script_runner.h"
#include <map>
#include <memory>

namespace Plexa {

namespace {

std::map<uint64_t, std::shared_ptr<ActiveScriptRunner>> runners;
uint64_t nextHandle = 1;

int32_t createRunner(uint64_t* handle)
{
    if (!handle)
        return kMissingArgument;
    *handle = 0;
    try {
        runners.emplace(nextHandle, std::make_shared<ActiveScriptRunner>());
    } catch (...) {
        return kNotMade;
    }
    *handle = nextHandle++;
    return 0;
}

int32_t deleteRunner(uint64_t handle)
{
    runners.erase(handle);
    return 1;
}

int32_t run(uint64_t handle, const VxCore::String& path, const char16_t** errorText)
{
    const auto found = runners.find(handle);
    const VxCore::FileSpec file(path);
    if (found == runners.end() || !errorText || !file.isFile())
        return kMissingArgument;
    try {
        // The script may delete the runner.
        const std::shared_ptr<ActiveScriptRunner> runner = found->second;
        const RunningScript running;
        const int code = runner->runWindowsScriptFile(file);
        const bool isDeleted = runner.use_count() == 1;
        *errorText = isDeleted ? u"" : runner->getErrorText().data();
        return code == Fault::ScriptExecutionFailed ? kScriptFailed : code == 0 ? 0 : kRunFailed;
    } catch (...) {
        return kFailedOtherwise;
    }
}

int32_t runFile(uint64_t handle, const char* path, const char16_t** errorText)
{
    return path ? run(handle, path, errorText) : kMissingArgument;
}

int32_t runFileW(uint64_t handle, const char16_t* path, const char16_t** errorText)
{
    return path ? run(handle, path, errorText) : kMissingArgument;
}

constexpr ScriptHostSuite kFunctions { RunningScript::isAny, createRunner, deleteRunner, runFile, runFileW };

}

void publishScriptHostSuite(const HostBasicSuite* basicSuite)
{
    constexpr PublishedVersion kVersions[] = { { 1, 1, &kFunctions } };
    publishSuite(basicSuite, ScriptHostSuite::kName, kVersions);
}

void closeScriptHostSuite()
{
    runners.clear();
}

}
