#include "framework/core/host/lumivorex_suites.h"

namespace Zalmo {

namespace {

struct Row
{
    const char* name;
    int32_t version;
};

constexpr Row kRows[LumivorexSuites::kCount] = {
    { HostActionControlSuite::kName, 4 },
    { "Lumivorex ChannelPorts Suite for Plug-ins", 3 },
    { HostGlanceviewSuite::kName, 3 },
    { HostUtilitiesSuite::kName, 1 },
    { HostPaletteSuite::kName, 1 },
    { HostGlossaSuite::kName, 1 },
    { HostGlossaDictionarySuite::kName, 1 },
    { HostUIHooksSuite::kName, 4 },
    { HostFeatureSuite::kName, 1 },
    { HostHelpSuite::kName, 2 },
    { HostPropertySuite::kName, 1 },
    { HostHandleSuite::kName, 2 },
    { HostListSuite::kName, 3 },
    { HostDescriptorSuite::kName, 5 },
    { HostReferenceSuite::kName, 3 },
};

}

LumivorexSuites::~LumivorexSuites()
{
    for (int name = 0; name < kCount; name++) {
        if (m_suites[name])
            m_basicSuite->release(kRows[name].name, kRows[name].version);
    }
}

void LumivorexSuites::setBasicSuite(const HostBasicSuite* basicSuite)
{
    if (!m_basicSuite)
        m_basicSuite = basicSuite;
}

const void* LumivorexSuites::acquire(Name name)
{
    const void*& suite = m_suites[name];
    if (!suite && m_basicSuite && m_basicSuite->acquire(kRows[name].name, kRows[name].version, &suite) != 0)
        suite = nullptr;
    return suite;
}

}
