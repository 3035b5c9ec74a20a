#include "framework/core/host/lumivorex_automate.h"

#include "framework/core/host/lumivorex_error.h"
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

TEST(LumivorexPlugin, ReadsAndWritesPropertiesOfItsHost)
{
    static std::map<HostID, int64_t> values;
    static constexpr HostPropertySuite properties {
        .get = [](HostID, HostID key, int32_t, int64_t* simple, HostMemoryHandle*) -> HostResult {
            if (!values.contains(key))
                return -1;
            *simple = values[key];
            return 0;
        },
        .set = [](HostID, HostID key, int32_t, int64_t simple, HostMemoryHandle) -> HostResult {
            values[key] = simple;
            return key == 'wtch' ? 0 : -50;
        },
    };
    struct Editor : CLumivorexPlugin
    {
        ~Editor() override { stop(); }
        HostID getParamHostSignature() override { return 'K7VQ'; }
        const HostPropertySuite* getPropertyProcs() override { return &properties; }
    } plugin;
    EXPECT_EQ(plugin.getHostVersion(), 0x700u);
    EXPECT_EQ(plugin.getHostTileSize(), 16384);
    EXPECT_FALSE(plugin.isPluginPanelMode());
    values = { { 'vers', 0x120101 }, { 'TSiz', 1024 }, { 'plip', 1 } };
    EXPECT_EQ(plugin.getHostVersion(), 0x1211u);
    EXPECT_EQ(plugin.getHostTileSize(), 1024);
    EXPECT_TRUE(plugin.isPluginPanelMode());

    plugin.setBusy();
    EXPECT_EQ(values['wtch'], 1);
    plugin.clearBusy();
    EXPECT_EQ(values['wtch'], 0);
    EXPECT_THROW(plugin.setComplexProperty('svls', nullptr), CLumivorexError);

    Plugin withoutHost(0, nullptr);
    EXPECT_EQ(withoutHost.getHostVersion(), 0x100u);
    withoutHost.setBusy();
}

TEST(LumivorexPlugin, KnowsItsHost)
{
    static constexpr HostActionControlSuite kActions {};
    const HostBasicSuite basic {
        .acquire = [](const char* name, int32_t, const void** suite) -> int32_t {
            static constexpr HostHelpSuite help { .getHostSignature = []() -> HostID { return 'K7VQ'; } };
            const bool isHelp = std::string_view(name) == HostHelpSuite::kName;
            *suite = isHelp ? static_cast<const void*>(&help) : &kActions;
            return isHelp || std::string_view(name) == HostActionControlSuite::kName ? 0 : -1;
        },
        .release = [](const char*, int32_t) -> int32_t { return 0; },
    };
    struct Automation : CLumivorexAutomate
    {
        explicit Automation(const HostBasicSuite* basicSuite)
            : basicSuite(basicSuite)
        {
        }
        const HostBasicSuite* getBasicSuite() override { return basicSuite; }
        const HostBasicSuite* const basicSuite;
    } plugin(&basic);
    EXPECT_TRUE(plugin.isHostEditor());
    EXPECT_EQ(plugin.getActionControlSuite(), &kActions);
    EXPECT_FALSE(plugin.getStateBit1());
    plugin.setStateBit1(true);
    EXPECT_TRUE(plugin.getStateBit1());
    EXPECT_FALSE(Plugin(0, nullptr).isHostEditor());
}

// A host that gets its suites one after the other.
TEST(LumivorexPlugin, AsksForASuiteUntilItsHostHasIt)
{
    static std::string_view offered;
    const HostBasicSuite basic {
        .acquire = [](const char* name, int32_t, const void** suite) -> int32_t {
            static constexpr void* noRoutines[20] = {};
            *suite = noRoutines;
            return offered == name ? 0 : -1;
        },
        .release = [](const char*, int32_t) -> int32_t { return 0; },
    };
    struct Filter : Plugin
    {
        using Plugin::Plugin;
        const void* getPictureRecord() override { return this; }
    } plugin(0, &basic);
    const struct
    {
        const char* name;
        bool (*isThere)(CLumivorexPlugin& plugin);
    } cases[] = {
        { HostListSuite::kName, [](auto& plugin) { return plugin.getListSuite() != nullptr; } },
        { HostDescriptorSuite::kName, [](auto& plugin) { return plugin.getDescriptorSuite() != nullptr; } },
        { HostReferenceSuite::kName, [](auto& plugin) { return plugin.getReferenceSuite() != nullptr; } },
        { "Lumivorex ChannelPorts Suite for Plug-ins",
            [](auto& plugin) { return plugin.hasChannelPorts(); } },
    };
    for (const auto& [name, isThere] : cases) {
        EXPECT_FALSE(isThere(plugin)) << name;
        offered = name;
        EXPECT_TRUE(isThere(plugin)) << name;
    }
    EXPECT_FALSE(Plugin(0, &basic).hasChannelPorts()) << "without a picture";

    // Suites without their routines are like none.
    for (const char* name : { HostFeatureSuite::kName, HostPaletteSuite::kName, HostUIHooksSuite::kName }) {
        offered = name;
        EXPECT_FALSE(plugin.isFeatureEnabled("any")) << name;
        plugin.hideHostPalettes();
        EXPECT_EQ(plugin.getMainWindowHandle(), nullptr) << name;
    }
}

// The host translates one key; any other text becomes its default.
uint32_t localize(const uint8_t* key, uint32_t capacity, char16_t* out)
{
    const std::string text(reinterpret_cast<const char*>(key + 1), *key);
    const std::size_t end = text.find('=');
    const std::string answer = text.substr(0, end) == "$$$/known" ? "bekannt" : text.substr(end + 1);
    *std::ranges::copy(answer, out).out = 0;
    return static_cast<uint32_t>(answer.size() + 1);
}

TEST(LumivorexPlugin, AsksWhicheverSuiteTranslates)
{
    static std::string_view offered;
    const HostBasicSuite basic {
        .acquire = [](const char* name, int32_t, const void** suite) -> int32_t {
            static constexpr HostUtilitiesSuite utilities { .localize = localize };
            static constexpr HostGlanceviewSuite glanceview { .localize = localize };
            *suite =
                offered == HostUtilitiesSuite::kName ? static_cast<const void*>(&utilities) : &glanceview;
            return offered == name ? 0 : -1;
        },
        .release = [](const char*, int32_t) -> int32_t { return 0; },
    };
    const std::string rest(300, 'x');
    for (const char* suite : { HostUtilitiesSuite::kName, HostGlanceviewSuite::kName, "" }) {
        offered = suite;
        const bool isOffered = !offered.empty();
        const struct
        {
            std::string text, translation;
            bool isTranslated;
        } cases[] = {
            { "$$$/known=known", "bekannt", isOffered },
            { "$$$/other=other", "other", isOffered },
            { "$$$/known=" + rest, "bekannt", isOffered },
            { "$$$/other=" + rest, "", false },
            { "$$$/" + rest + "=other", "", false },
        };
        Plugin plugin(0, &basic);
        for (const auto& [text, translation, isTranslated] : cases) {
            CStr result = text.c_str();
            EXPECT_EQ(plugin.localizeThroughHost(result), isTranslated) << text;
            EXPECT_EQ(result.toStdString(), isTranslated ? translation : text);
        }
    }
}

}
}
