#include "plugin/suites/scripting_suite.h"

#include "hostactions/errors.h"

namespace Plexa {

void publishSuite(
    const HostBasicSuite* basicSuite, const char* name, std::span<const PublishedVersion> versions)
{
    constexpr int32_t kVersion = 2;
    const void* found = nullptr;
    if (basicSuite->acquire(HostSuitesSuite::kName, kVersion, &found) != 0 || !found)
        throwError(Fault::SuiteNotFound);
    const auto* const suites = static_cast<const HostSuitesSuite*>(found);
    bool isPublished = true;
    void* reference = nullptr;
    for (const PublishedVersion& version : versions)
        isPublished = suites->add(0, 0, name, version.apiVersion, version.internalVersion, version.functions,
                          &reference)
                == 0
            && isPublished;
    basicSuite->release(HostSuitesSuite::kName, kVersion);
    if (!isPublished)
        throwError(Fault::SuiteNotRegistered);
}

}
