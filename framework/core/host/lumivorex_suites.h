#pragma once

#include "standins/host/suites.h"
#include <array>

namespace Zalmo {

// The host's suites that the framework itself uses. Each is acquired when it is first asked for; one that the
// host refuses is asked for again the next time.
class LumivorexSuites
{
public:
    enum Name {
        kActionControl,
        kChannelPorts,
        kGlanceview,
        kUtilities,
        kPalette,
        kGlossa,
        kGlossaDictionary,
        kUIHooks,
        kFeature,
        kHelp,
        kProperty,
        kHandle,
        kList,
        kDescriptor,
        kReference,
        kCount,
    };

    LumivorexSuites() = default;
    LumivorexSuites(const LumivorexSuites&) = delete;
    LumivorexSuites& operator=(const LumivorexSuites&) = delete;
    ~LumivorexSuites();

    // The newest basic suite; all are released through the one that gave the first.
    void setBasicSuite(const HostBasicSuite* basicSuite);
    template <class Suite> const Suite* get(Name name) { return static_cast<const Suite*>(acquire(name)); }

private:
    const void* acquire(Name name);

    const HostBasicSuite* m_basicSuite = nullptr;
    std::array<const void*, kCount> m_suites {};
};

}
