/*
 * Checks how a text of the form $$$key=default turns into what the user sees, by the host's answer
 * or the default, with its escapes replaced. A resolved key keeps its first result, so the tests
 * use different keys. String tables are filled from UTF-16 blocks and module resources and then
 * asked through found. Number formats and languages follow the user's locale and are tried in
 * child processes.
 */
#include "framework/core/text/localize.h"

#include "framework/core/memory/block.h"
#include "framework/core/module_resources.h"
#include "framework/core/process/environment.h"
#include "framework/core/process/process.h"
#include "framework/core/text/string_table.h"
#include "standins/windows/module_registration.h"
#include "standins/windows/text.h"
#include "standins/windows/windows_driver.h"
#include <cstdlib>
#include <gmock/gmock.h>

namespace Zalmo {
namespace {

CStr localized(const char* text)
{
    return CStr(text).localize();
}

TEST(Localize, ResolvesAKeyOnce)
{
    EXPECT_EQ(localized("abc"), "abc");
    EXPECT_TRUE(localized("$$$").isEmpty());
    EXPECT_TRUE(localized("$$$=x").isEmpty());
    EXPECT_TRUE(localized("$$$/test/nothing").isEmpty());
    // The first = ends the key and later ones belong to the text; ^n is a line break. The next
    // call shows that the first result stays, whatever default comes later.
    EXPECT_EQ(localized("$$$/test/B=One^nTwo=3"), "One\nTwo=3");
    EXPECT_EQ(localized("$$$/test/B=Other"), "One\nTwo=3");
}

TEST(Localize, AsksTheHostOnce)
{
    struct HostedProcess : CProcess
    {
        bool localizeThroughHost(CStr& text) override
        {
            asked.emplace_back(text.view());
            text = "Hallo";
            return true;
        }
        std::vector<std::string> asked;
    } process;
    EXPECT_EQ(localized("$$$/test/greeting=Hello"), "Hallo");
    EXPECT_EQ(localized("$$$/test/greeting=Hi"), "Hallo");
    EXPECT_THAT(process.asked, testing::ElementsAre("$$$/test/greeting=Hello"));
}

TEST(Localize, ReplacesEscapes)
{
    for (auto [given, expected] : {
             std::pair { "^+0041^+20ac!", u"A\u20AC!" },
             { "^+41", u"\u0410" },
             { "^+4", u"@" },
             { "^+0000^+", u"" },
             { "^+00zz", u"" },
             { "^Z^", u"^Z^" },
             { "\\q\\\"\\n\\", u"\\q\"\n\\" },
             { "^N^C^[x^]", u"\r\n\u00A9\u201Cx\u201D" },
             { "Press ^O", u"Press Control" },
         })
        EXPECT_EQ(CStr(given).unescape(), CStr(expected)) << given;
}

// Units in the given byte order, after its mark.
CMemoryBlock resource(std::u16string text, bool bigEndian, bool withMark)
{
    if (withMark)
        text.insert(0, 1, 0xFEFF);
    CMemoryBlock block;
    // size / 2 is the number of units so far, so each one is appended. For big-endian output the
    // two bytes change places, 0x20AC becoming 0xAC20.
    for (char16_t unit : text)
        block.insertWord(block.size() / 2, bigEndian ? static_cast<uint16_t>(unit << 8 | unit >> 8) : unit);
    return block;
}

CStr found(const CStringTable& table, std::string_view key)
{
    // Stays in place when find has nothing, which tells a missing key from one with an empty text.
    CStr text("missing");
    table.find(key.data(), static_cast<uint32_t>(key.size()), text);
    return text;
}

TEST(StringTable, ReadsEitherByteOrder)
{
    // The last pair has no mark: such units are read as big-endian.
    for (auto [bigEndian, withMark] : { std::pair { false, true }, { true, true }, { true, false } }) {
        CStringTable table(7);
        CMemoryBlock block = resource(u"$$$/K=V\u20AC", bigEndian, withMark);
        table.addFromBlock(block, Existing::Replace);
        EXPECT_EQ(found(table, "/K"), CStr(u"V\u20AC"));
    }
}

TEST(StringTable, ReadsLines)
{
    // Quotes around a line go, \= is no separator, the later of two equal keys wins, and a key
    // without = has an empty text. In the last line two backslashes become one, which then forms a
    // tab with the t.
    CStringTable table(7);
    CMemoryBlock block = resource(u"\"$$$/quoted=Text\"\r\n"
                                  u"$$$/equals=a\\=b=c\n"
                                  u"$$$/twice=first\n"
                                  u"$$$/twice=second\n"
                                  u"$$$/none\n"
                                  u"=nobody\n"
                                  u"$$$/escape=a^nb\\\\t",
        false, true);
    table.addFromBlock(block, Existing::Replace);
    EXPECT_EQ(found(table, "/quoted"), "Text");
    EXPECT_EQ(found(table, "/equals"), "a=b=c");
    EXPECT_EQ(found(table, "/twice"), "second");
    EXPECT_EQ(found(table, "/none"), "");
    EXPECT_EQ(found(table, ""), "missing");
    EXPECT_EQ(found(table, "/escape"), "a\nb\t");

    CMemoryBlock value = resource(u"a^nb", false, false);
    table.addString(CMemoryBlock("/added\0", 0, 7, 1), value, Existing::Replace);
    EXPECT_EQ(found(table, "/added"), "a\nb");

    CMemoryBlock tooShort(3, 'x', 1);
    table.addFromBlock(tooShort, Existing::Replace);
    const CStringTable copy(table);
    EXPECT_EQ(found(copy, "/twice"), "second");
}

TEST(StringTable, ReadsEveryResourceOfItsType)
{
    const CMemoryBlock first = resource(u"$$$/K=first", false, true);
    const CMemoryBlock second = resource(u"$$$/K=second", false, true);
    const auto bytes = [](const CBlock& block) {
        return std::as_bytes(std::span(block.data(), block.size()));
    };
    const ModuleResource resources[] = { { "Glos", 1, bytes(first) }, { "Text", 2, bytes(first) },
        { "Glos", 3, bytes(second) } };
    static const char inside = 0;
    const ModuleRegistration registration(&inside, resources);

    const CModuleResources loader(registration.module());
    CMemoryBlock block(1);
    EXPECT_EQ(loader.countNames("Glos"), 2u);
    // Counts from 0 among the resources of this type only, so 1 is the one with the number 3.
    EXPECT_TRUE(loader.loadNth(block, "Glos", 1));
    EXPECT_TRUE(block == second);
    EXPECT_FALSE(loader.loadNth(block, "Glos", 2));
    EXPECT_TRUE(block.isEmpty());

    const HINSTANCE before = getInstanceHandle();
    // A table made without arguments reads from the current module, so the handles are switched
    // just for its construction.
    setModuleHandles(registration.module());
    const CStringTable table;
    setModuleHandles(before);
    EXPECT_EQ(found(table, "/K"), "second");
}

// What is worked out once per process is tried in a process of its own.
template <class Test> void expectInNewProcess(Test test)
{
    // This style starts the test program anew for the child, so nothing worked out earlier is
    // inherited. The result comes back as the exit code, because expectations that fail in the
    // child are not counted here.
    testing::FLAGS_gtest_death_test_style = "threadsafe";
    EXPECT_EXIT(std::_Exit(test() ? 0 : 1), testing::ExitedWithCode(0), "");
}

TEST(Localize, FollowsTheUsersNumbers)
{
    expectInNewProcess([] {
        WindowsDriver::setUserLocale({ 0x0407, u",", u".", u"", u"-" });
        return CStr::fromDoubleLocalized(1.5) == "1,5" && CStr("1,5").toDoubleLocalized() == 1.5
            && getThousandsSeparator() == '.' && getPositiveSign() == '+' && getNegativeSign() == '-'
            && getPercentSign() == '%' && getAnsiCodePage() == GetACP();
    });
}

void speak(LANGID language)
{
    WindowsDriver::UserLocale locale;
    locale.language = language;
    WindowsDriver::setUserLocale(locale);
}

TEST(Localize, FollowsTheUsersLanguage)
{
    expectInNewProcess([] {
        speak(0x0411);
        CStr font;
        defaultDialogFontName(font);
        // Sizes are only raised: 9 becomes 11, while 14 stays.
        return getUILanguage() == "ja_JP" && minimumFontSizeForLanguage(9) == 11
            && minimumFontSizeForLanguage(14) == 14 && font == "Tahoma";
    });
    expectInNewProcess([] {
        speak(0x7777);
        return getUILanguage() == "en_US" && minimumFontSizeForLanguage(9) == 9;
    });
}

}
}
