#include "standins/host/editor.h"
#include "standins/host/folders.h"
#include "standins/host/model/type_ids.h"
#include "standins/windows/files.h"
#include "tests/standins/host/suites.h"
#include <filesystem>
#include <fstream>

using namespace host;

namespace {

class SupportSuites : public SuiteTest
{
protected:
    Editor editor;
};

}

TEST_F(SupportSuites, AreFoundByNameAndVersion)
{
    const HostBasicSuite& basic = basicSuite();
    const void* suite = this;
    EXPECT_NE(basic.acquire(HostDescriptorSuite::kName, 4, &suite), 0);
    EXPECT_EQ(suite, nullptr);
    EXPECT_NE(basic.acquire("No Such Suite", 1, &suite), 0);

    editor.settings.withheldSuites.insert(HostPatternsSuite::kName);
    EXPECT_NE(basic.acquire(HostPatternsSuite::kName, 1, &suite), 0);

    const int functions = 0;
    EXPECT_EQ(acquire<HostSuitesSuite>(2).add(nullptr, 0, "Added Suite", 3, 1, &functions, nullptr), 0);
    EXPECT_EQ(basic.acquire("Added Suite", 3, &suite), 0);
    EXPECT_EQ(suite, &functions);
}

TEST_F(SupportSuites, TurnNamesIntoIdsAndBack)
{
    const auto& actions = acquire<HostActionControlSuite>(6);
    HostID code = 0, id = 0, again = 0;
    EXPECT_EQ(actions.stringIDToTypeID("Lyr ", &code), 0);
    EXPECT_EQ(code, 'Lyr ');
    EXPECT_EQ(actions.stringIDToTypeID("layerSection", &id), 0);
    EXPECT_EQ(actions.stringIDToTypeID("layerSection", &again), 0);
    EXPECT_EQ(id, again);
    EXPECT_LT(id, 0x01000000u);
    EXPECT_NE(actions.stringIDToTypeID("", &id), 0);

    char name[500];
    EXPECT_EQ(actions.typeIDToStringID(again, name, sizeof name), 0);
    EXPECT_STREQ(name, "layerSection");
    EXPECT_EQ(actions.typeIDToStringID(again, name, 6), 0);
    EXPECT_STREQ(name, "layer");
    EXPECT_NE(actions.typeIDToStringID(3, name, sizeof name), 0);
}

TEST_F(SupportSuites, MakeAnAliasOfAFileThatMayBeMissing)
{
    const auto& utilities = acquire<HostUtilitiesSuite>(2);
    std::ofstream(toHostPath(u"C:\\there.txt")) << "text";
    for (auto [path, result] : { std::pair { u"C:\\there.txt", 0 }, { u"C:\\missing.txt", -43 } }) {
        HostAliasHandle alias = nullptr;
        EXPECT_EQ(utilities.pathToAlias(path, &alias), result);
        char16_t read[600];
        EXPECT_EQ(utilities.aliasToPath(alias, read, 600), 0);
        EXPECT_EQ(std::u16string(read), path);
        EXPECT_NE(utilities.aliasToPath(alias, read, 12), 0);
        acquire<HostHandleSuite>(2).disposeAlias(alias);
    }
}

TEST_F(SupportSuites, TranslateTexts)
{
    editor.settings.translations["$$$/Menu/Open"] = u"\u00d6ffnen";
    const auto& utilities = acquire<HostUtilitiesSuite>(2);
    const struct
    {
        const char* key;
        bool isKnown;
        std::u16string text;
    } cases[] = {
        { "$$$/Menu/Open=Open", true, u"\u00d6ffnen" },
        { "$$$/Menu/Close=Close", true, u"Close" },
        { "$$$/Menu/Close", false, u"" },
    };
    for (const auto& [key, isKnown, text] : cases) {
        uint32_t length = 0;
        EXPECT_EQ(utilities.getTranslationLength(key, &length) == 0, isKnown) << key;
        EXPECT_EQ(length, text.size()) << key;
        char16_t buffer[20] = u"";
        EXPECT_EQ(utilities.getTranslation(key, buffer, length + 1, true), isKnown) << key;
        EXPECT_EQ(std::u16string(buffer), text) << key;
    }

    const std::string counted = std::string(1, 18) + "$$$/Menu/Open=Open";
    char16_t buffer[20];
    EXPECT_EQ(utilities.localize(reinterpret_cast<const uint8_t*>(counted.data()), 20, buffer), 7u);
    EXPECT_EQ(std::u16string(buffer), u"\u00d6ffnen");

    HostGlossaHandle text = nullptr;
    const auto& dictionary = acquire<HostGlossaDictionarySuite>(1);
    EXPECT_NE(dictionary.make(nullptr, "$$$/Menu/Close=Close", &text), 0);
    EXPECT_EQ(dictionary.make(nullptr, "$$$/Menu/Open=Open", &text), 0);
    acquire<HostGlossaSuite>(1).release(text);
}

TEST_F(SupportSuites, CompareNumbersInTexts)
{
    const auto sign = [](const char16_t* first, const char16_t* second) {
        const int order = acquire<HostUtilitiesSuite>(2).compareWithNumbers(first, second);
        return (order > 0) - (order < 0);
    };
    for (auto [smaller, larger] : { std::pair { u"Layer 9", u"Layer 10" }, { u"a02b", u"a2c" },
             { u"a", u"a1" }, { u"", u"0" }, { u"1a", u"1b" } }) {
        EXPECT_EQ(sign(smaller, larger), -1);
        EXPECT_EQ(sign(larger, smaller), 1);
        EXPECT_EQ(sign(smaller, smaller), 0);
    }
}

TEST_F(SupportSuites, KeepDescriptorsBeyondTheSession)
{
    const Descriptor kept { { typeID("someName"), 1 } };
    editor.registry.put("for this session", kept, DescriptorRegistry::Lifetime::Session);
    editor.registry.put("for good", kept, DescriptorRegistry::Lifetime::Persistent);
    editor.registry.put("erased", kept, DescriptorRegistry::Lifetime::Persistent);
    editor.registry.save();

    DescriptorRegistry next;
    EXPECT_EQ(next.find("for this session"), nullptr);
    ASSERT_NE(next.find("for good"), nullptr);
    EXPECT_EQ(*next.find("for good"), kept);
    next.erase("erased");
    EXPECT_EQ(next.find("erased"), nullptr);

    // Two editors: neither loses what the other one has written meanwhile.
    editor.registry.put("of another editor", kept, DescriptorRegistry::Lifetime::Persistent);
    editor.registry.save();
    next.save();
    DescriptorRegistry last;
    EXPECT_NE(last.find("of another editor"), nullptr);
    EXPECT_EQ(last.find("erased"), nullptr);

    // A folder in place of the file.
    const std::string file = toHostPath(preferencesFolder() + u"\\Descriptors.dat");
    std::filesystem::remove(file);
    std::filesystem::create_directory(file);
    last.put("for good", kept, DescriptorRegistry::Lifetime::Persistent);
    last.save();
    EXPECT_NE(DescriptorRegistry().find("for good"), nullptr);

    // One that cannot be put aside, until there is room again: the user hears of it once.
    std::filesystem::remove(file);
    std::filesystem::create_directory(file);
    std::filesystem::create_directory(file + ".damaged/in use");
    last.put("later", kept, DescriptorRegistry::Lifetime::Persistent);
    testing::internal::CaptureStderr();
    last.save();
    EXPECT_NE(testing::internal::GetCapturedStderr(), "");
    testing::internal::CaptureStderr();
    last.save();
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "");
    std::filesystem::remove(file);
    last.save();
    EXPECT_NE(DescriptorRegistry().find("later"), nullptr);

    CLxHostDescriptorHandle found = nullptr;
    const auto& suite = acquire<HostDescriptorRegistrySuite>(1);
    EXPECT_EQ(suite.get("never registered", &found), 0);
    EXPECT_EQ(found, nullptr);
}

TEST_F(SupportSuites, ConvertColors)
{
    enum : int32_t { RGB, HSB, CMYK, Lab, Gray };
    const struct
    {
        int32_t source, target;
        std::vector<uint16_t> from, to;
    } cases[] = {
        { RGB, HSB, { 0, 32768, 0, 0 }, { 0, 0, 32768, 32768 } },
        { RGB, HSB, { 0, 0, 32768, 0 }, { 0, 10923, 32768, 32768 } },
        { HSB, RGB, { 0, 10923, 32768, 32768 }, { 0, 0, 32768, 0 } },
        { RGB, CMYK, { 0, 32768, 0, 0 }, { 32768, 0, 0, 32768 } },
        { CMYK, RGB, { 32768, 32768, 32768, 0 }, { 0, 0, 0, 0 } },
        { RGB, Gray, { 0, 32768, 32768, 32768 }, { 0, 0, 0, 32768 } },
        { Gray, RGB, { 0, 0, 0, 16384 }, { 0, 16384, 16384, 16384 } },
        { RGB, Lab, { 0, 0, 0, 0 }, { 0, 0, 16448, 16448 } },
    };
    const auto expectNear = [](const auto& color, const auto& expected, int distance) {
        for (std::size_t component = 0; component < color.size(); ++component)
            EXPECT_NEAR(color[component], expected[component], distance) << component;
    };
    const auto& colors = acquire<HostColorSpaceSuite>(1);
    for (const auto& [source, target, from, to] : cases) {
        std::vector<uint16_t> color = from;
        EXPECT_EQ(colors.convert(source, target, color.data(), 1), 0);
        expectNear(color, to, 2);
    }

    const std::vector<uint16_t> before = { 0, 20000, 10000, 5000 };
    std::vector<uint16_t> color = before;
    colors.convert(RGB, Lab, color.data(), 1);
    colors.convert(Lab, RGB, color.data(), 1);
    expectNear(color, before, 20);
}
