/*
 * Compares the fonts that scripts find in app.fonts with those the editor has installed, in the
 * same order and by the same four names. It then checks that lookup by name and by position give
 * one object, and which requests are refused.
 */
#include "standins/host/model/fonts.h"
#include "tests/objectmodel/script_fixture.h"

using TextFonts = ScriptTest;
using testing::StartsWith;

TEST_F(TextFonts, AreThoseOfTheEditor)
{
    const std::vector<host::Font>& fonts = host::installedFonts();
    // With no fonts both texts would be empty and the comparison would prove nothing.
    ASSERT_FALSE(fonts.empty());
    std::u16string expected;
    for (const host::Font& font : fonts)
        expected += font.name() + u'|' + font.postScriptName + u'|' + font.family + u'|' + font.style + u'\n';
    EXPECT_EQ(
        run("app.refreshFonts(); var lines = '';"
            "for (var i = 0; i < app.fonts.length; i++) { var font = app.fonts[i];"
            "lines += [font.name, font.postScriptName, font.family, font.style].join('|') + '\\n' } lines"),
        host::toUtf8(expected));

    EXPECT_EQ(run("var font = app.fonts[1]; var found = app.fonts.getByName(font.postScriptName);"
                  "[found === font, font.parent === app, app.fonts.parent === app, font.typename].join()"),
        "true,true,true,TextFont");
    // Only PostScript names are looked up: the name that a font shows is not found, not even that
    // of the first font in the list.
    const std::pair<const char*, const char*> errors[] = {
        { "app.fonts.getByName('DejaVu Sans Book')", "1302" },
        { "app.fonts.getByName(app.fonts[0].name)", "1302" },
        { "app.fonts[0].name = 'New'", "1282" },
    };
    for (const auto& [script, code] : errors)
        EXPECT_THAT(errorOf(script), StartsWith(std::string(code) + ": ")) << script;
}
