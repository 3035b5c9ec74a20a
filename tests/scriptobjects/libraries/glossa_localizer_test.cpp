/*
 * Checks how a localizer replaces a text of the form "$$$/key=default" with the one from a string
 * file for the locale. The file is found either beside the running script, by its name, or through
 * a template. Because the script's path matters, textIn() calls the localizer from within a
 * running script, by way of an object whose toString() does the work.
 */
#include "scriptobjects/libraries/glossa_localizer.h"
#include "standins/engine/file.h"
#include "standins/engine/file_disp.h"
#include "tests/standins/engine/script_fixture.h"

namespace {

using VxCore::FileSpec;
using VxCore::String;

class GlossaTest : public ScriptTest
{
protected:
    GlossaTest()
    {
        engine->addDispatcher(&m_files);
        run("new Folder('/c/strings/tool').create()");
    }

    static void write(const char* path, const char* text)
    {
        VxCore::File file { FileSpec(path) };
        ASSERT_EQ(file.open("w"), VxCore::kDone);
        file.write(text);
    }
    // As the engine's scripts see a text while the file runs.
    String textIn(const char* script, const char* key, const char* locale)
    {
        String text = key;
        // Cleared first, so a script that never reaches the object counts as not found.
        m_found = false;
        define("look",
            VxCore::Ref<Look>::adopt(new Look([&] { m_found = m_localizer.getGlossa(text, locale); })));
        VxCore::Variant result;
        // Converting look to a string calls Look::toString(), so the lookup happens while the
        // engine runs a script under the given path.
        engine->evaluate("String(look)", result, -1, 1, nullptr, script);
        return text;
    }

    struct Look : VxCore::LiveObject
    {
        explicit Look(std::function<void()> work)
            : work(std::move(work))
        {
        }
        void toString(String&) override { work(); }
        std::function<void()> work;
    };

    VxScript::FileDisp m_files;
    VxObjects::GlossaLocalizer m_localizer;
    bool m_found = false;
};

TEST_F(GlossaTest, ReadsTheTextsBesideTheScript)
{
    // The first entry yields "Hallo = du": outer blanks and quotes go, and only the first equals
    // sign separates key and text. The key $$$/x stays empty because the next line is not joined
    // to it.
    write("/c/strings/tool/tool_de_DE.dat",
        "\n  \"$$$/a/b=Hallo = du\"  \n$$$/x=\nab\nno pair\n$$$/umlaut=Größe\n");
    write("/c/strings/tool/tool_fr_FR.dat", "$$$/a/b=Salut\n");

    const struct
    {
        const char *script, *text, *locale, *result;
        bool found = true;
    } kCases[] = {
        { "/c/strings/tool.jsx", "$$$/a/b=Hello", "de_DE", "Hallo = du" },
        { "/c/strings/tool.jsx", "$$$/umlaut=Size", "de_DE", "Größe" },
        { "/c/strings/tool.jsx", "$$$/x=X", "de_DE", "" },
        { "/c/strings/tool.jsx", "$$$/y=Y", "de_DE", "$$$/y=Y", false },
        { "/c/strings/tool.jsx", "plain=text", "de_DE", "plain=text" },
        { "/c/strings/tool.jsx", "$$$/a/b=Hello", "fr_FR", "Salut" },
        // A locale without a file, and back again.
        { "/c/strings/tool.jsx", "$$$/a/b=Hello", "it_IT", "$$$/a/b=Hello", false },
        { "/c/strings/tool.jsx", "$$$/a/b=Hello", "fr_FR", "Salut" },
        { "/c/strings/other.jsx", "$$$/a/b=Hello", "fr_FR", "$$$/a/b=Hello", false },
    };
    for (const auto& each : kCases) {
        EXPECT_EQ(textIn(each.script, each.text, each.locale), each.result) << each.text << each.locale;
        EXPECT_EQ(m_found, each.found) << each.text;
    }

    // No script runs here, so the template leads to the file: tool, de and DE give
    // /c/strings/tool/tool_de_DE.dat.
    m_localizer.setTemplate("/c/strings/tool/{GLOSSAINFO}_{LANGUAGE}_{REGION}.dat");
    String text = "$$$/a/b";
    EXPECT_TRUE(m_localizer.getGlossa(text, "de_DE", "tool"));
    EXPECT_EQ(text, "Hallo = du");
}

}
