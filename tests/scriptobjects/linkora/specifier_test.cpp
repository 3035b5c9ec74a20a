/*
 * Checks the texts that name a program: how they split into parts, how they read after a part is
 * replaced, and how missing versions and locales are filled in. Completion draws on the current
 * target registry, so those tests first install a TargetTable, whose guard clears the registry
 * when the test ends.
 */
#include "scriptobjects/linkora/specifier.h"
#include "tests/scriptobjects/linkora/target_table.h"
#include <gtest/gtest.h>

using VxObjects::Linkora;
using Specifier = Linkora::Specifier;

TEST(Specifier, ReadsItsParts)
{
    struct Case
    {
        const char* text;
        const char* name;
        const char* instance;
        const char* version;
        const char* locale;
        const char* endpoint;
    };
    // Only the first # splits, so app-1.0#x#y has the endpoint x#y, and dashes behind it mean
    // nothing. A locale may follow the name without a version. Name and locale come out in lower
    // case.
    for (const auto& [text, name, instance, version, locale, endpoint] : {
             Case { "app_2-60.0-en_us#ping", "app", "2", "60.0", "en_us", "ping" },
             Case { "App-en_US", "app", "", "", "en_us", "" },
             Case { "app-1.0", "app", "", "1.0", "", "" },
             Case { "app#a-b_c", "app", "", "", "", "a-b_c" },
             Case { "app-1.0#x#y", "app", "", "1.0", "", "x#y" },
             Case { "", "", "", "", "", "" },
             Case { "-#_", "", "", "", "", "_" },
         }) {
        const Specifier specifier(text);
        EXPECT_EQ(specifier.getName(), name) << text;
        EXPECT_EQ(specifier.getInstance(), instance) << text;
        EXPECT_EQ(specifier.getVersion(), version) << text;
        EXPECT_EQ(specifier.getLocale(), locale) << text;
        EXPECT_EQ(specifier.getEndpoint(), endpoint) << text;
    }
    // The limit is 255 characters; a longer text yields an empty specifier, not a shortened one.
    EXPECT_TRUE(Specifier(std::string(256, 'a')).isEmpty());
    EXPECT_FALSE(Specifier(std::string(255, 'a')).isEmpty());
}

TEST(Specifier, ReplacesAPart)
{
    Specifier specifier("app-60.0");
    specifier.setEndpoint("ping");
    specifier.setInstance("3");
    EXPECT_EQ(specifier.getText(), "app_3-60.0#ping");
    // An empty part takes its separator along, so no # is left behind.
    specifier.setEndpoint("");
    specifier.setName("other");
    EXPECT_EQ(specifier.getText(), "other_3-60.0");
}

TEST(Specifier, IsCompletedFromTheInstalledPrograms)
{
    const TargetTable::Installed installed(
        { "app-9.0-en_us", "app-9.5-en_us", "app-10.0-de_de", "pad-2.0-fr_fr", "pad-2.0-de_de", "tool-3.1" });
    // Versions compare as numbers, so 10.0 beats 9.5. A bare 9 takes the highest 9.x, while 9.0 is
    // exact. Instance and endpoint survive, and without a match the text stays as given.
    for (const auto& [given, completed] : {
             std::pair { "App", "app-10.0-de_de" },
             { "app-9", "app-9.5-en_us" },
             { "app_2-9#x", "app_2-9.5-en_us#x" },
             { "app-9.0", "app-9.0-en_us" },
             { "pad-2.0", "pad-2.0-de_de" },
             { "tool-3.1", "tool-3.1" },
             { "app-8", "app-8" },
             { "nobody", "nobody" },
         })
        EXPECT_EQ(Specifier::completed(given).getText(), completed) << given;

    // The registry's preferred program goes before the highest version, unless the caller ignores
    // it.
    installed.table->preferred = "app-9.0-en_us";
    EXPECT_EQ(Specifier::completed("app#x").getText(), "app-9.0-en_us#x");
    EXPECT_EQ(Specifier::completed("app", Specifier::Preference::Ignore).getText(), "app-10.0-de_de");
}

TEST(Specifier, LooksForAVersionOrALocale)
{
    const TargetTable::Installed installed({ "app-9.0", "app-9.5", "app-10.0", "pad-2.0-fr_fr" });
    // A leading dash sets an upper bound: -9.99 finds 9.5, not 10.0. A failed search leaves the
    // specifier alone.
    for (const auto& [wanted, found] :
        { std::pair { "9.0", "app-9.0" }, { "-9.99", "app-9.5" }, { "-99", "app-10.0" }, { "7", "app" } }) {
        Specifier specifier("app");
        EXPECT_EQ(specifier.completeVersion(wanted), std::string_view(found) != "app") << wanted;
        EXPECT_EQ(specifier.getText(), found);
    }
    Specifier pad("pad-2.0");
    EXPECT_FALSE(pad.completeLocale("de_de"));
    EXPECT_TRUE(pad.completeLocale("fr_fr"));
    EXPECT_EQ(pad.getText(), "pad-2.0-fr_fr");
}
