#include "framework/core/host/lumivorex_plugin.h"

#include "framework/core/process/tip_hooks.h"
#include <gmock/gmock.h>

using testing::ElementsAre;

namespace Zalmo {
namespace {

// What the host says about tool tips; nothing when it does not know the property.
std::optional<int64_t> preference;
std::vector<bool> switches;

constexpr HostPropertySuite kProperties = {
    .get = [](HostID signature, HostID key, int32_t index, int64_t* simple, HostMemoryHandle*) -> HostResult {
        if (signature != 'K7VQ' || key != 'tltp' || index != 0 || !preference)
            return -1;
        *simple = *preference;
        return 0;
    },
};

class Plugin : public CLumivorexPlugin
{
public:
    Plugin(uint32_t state, const HostBasicSuite* basicSuite)
        : CLumivorexPlugin(state)
        , m_basicSuite(basicSuite)
    {
    }
    ~Plugin() override { stop(); }

    const HostBasicSuite* getBasicSuite() override { return m_basicSuite; }

private:
    const HostBasicSuite* m_basicSuite;
};

TEST(LumivorexPlugin, ShowsToolTipsUnlessTheHostDoesNot)
{
    const HostBasicSuite basic {
        .acquire = [](const char* name, int32_t, const void** suite) -> int32_t {
            *suite = &kProperties;
            return std::string_view(name) == HostPropertySuite::kName ? 0 : -1;
        },
        .release = [](const char*, int32_t) -> int32_t { return 0; },
    };
    const TipHooks before =
        std::exchange(tipHooks, { .setEnabled = [](bool areEnabled) { switches.push_back(areEnabled); } });
    for (const std::optional<int64_t> value : { std::optional<int64_t>(0), { 1 }, { 2 }, {} }) {
        preference = value;
        Plugin(0, &basic).start();
    }
    preference = 0;
    Plugin(0, nullptr).start();
    Plugin(CLumivorexPlugin::kShowsAbout, &basic).start();
    tipHooks = before;
    EXPECT_THAT(switches, ElementsAre(false, true, true, true, true));
}

}
}
