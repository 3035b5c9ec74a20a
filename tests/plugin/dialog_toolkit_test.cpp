/*
 * Starts the plug-in anew for each language and asks a script for the family and size of the
 * dialog font.
 */
#include "tests/objectmodel/script_fixture.h"

namespace {

struct Case
{
    const char* name;
    // What the editor translates.
    const char* key;
    const char16_t* text;
    const char* font;
};
constexpr Case kCases[] = {
    { "English", "$$$/Locale/ISO", u"en_US", "Tahoma 11" },
    { "Korean", "$$$/Locale/ISO", u"ko_KR", "Arial 12" },
    { "Simplified Chinese", "$$$/private/Zalmo/Font/Win/UI/Name", u"NSimSun-18030", "NSimSun 11" },
};

}

TEST_F(ScriptTest, DialogsHaveTheFontOfTheLanguage)
{
    for (const Case& each : kCases) {
        SCOPED_TRACE(each.name);
        // The plug-in is down while the translations change, so it meets them at its start. The
        // whole map is replaced, which keeps a key of one case out of the next.
        editor.stopPlugin();
        editor.settings.translations = { { each.key, each.text } };
        ASSERT_EQ(editor.start(host::Plugin(PluginMain)), 0);
        editor.idle();
        EXPECT_EQ(run("var font = Vantix.applicationFonts.dialog; font.family + ' ' + font.size"), each.font);
    }
}
