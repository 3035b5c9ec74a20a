/*
 * Checks when CDrawTools makes, keeps and drops its brushes and fonts, and which face, size and
 * style each kind of font gets. The tools ask the current process about brightness, language and
 * dialog face, so the tests steer them by changing fields of LookingProcess. Fonts are kept once
 * made: such a change reaches them only after recreate(), which drops the tools until the next
 * call asks for them. Brushes are judged by the number of live drawing objects.
 */
#include "framework/drawing/draw_tools.h"

#include "framework/core/process/process.h"
#include "framework/core/process/service.h"
#include "framework/core/text/string_table.h"
#include "standins/windows/windows_driver.h"
#include <gmock/gmock.h>

namespace Zalmo {
namespace {

// Answers from plain fields that a test may change at any moment. freshFonts counts the hook
// calls, which tells a newly made font from one that was kept.
class LookingProcess : public CProcess
{
public:
    int32_t getUIBrightness() override { return theme; }
    CStr getUILanguage() override { return language; }
    bool processFlag() override { return usesDialogFace; }
    void onProcessHook(uint32_t, CFont&) override { ++freshFonts; }

    int32_t theme = 0;
    CStr language = "en_US";
    bool usesDialogFace = true;
    int freshFonts = 0;
};

class DrawTools : public testing::Test
{
protected:
    // Runs while the process member is still alive, so services can go before the process they
    // ask.
    ~DrawTools() override { CService::destroyAll(); }

    // Makes the tools if there are none, so after recreate() this may be another object; call it
    // again rather than keep the reference.
    static CDrawTools& tools() { return *CDrawTools::instance(true); }
    static std::size_t drawingObjects() { return WindowsDriver::liveObjects().drawingObjects; }

    LookingProcess process;
};

TEST_F(DrawTools, AreMadeWhenTheyAreAskedFor)
{
    CDrawTools::recreate();
    // Passing false only looks, and nothing is made in place of the dropped tools.
    EXPECT_FALSE(CDrawTools::instance(false));

    const std::size_t before = drawingObjects();
    tools();
    // The tools alone hold no drawing objects; a brush is made on first request.
    EXPECT_EQ(drawingObjects(), before);
    tools().getBrush(kBrush_Window);
    const std::size_t withBrush = drawingObjects();
    EXPECT_GT(withBrush, before);
    // One brush is the other's copy, and nothing is made twice.
    tools().getBrush(kBrush_Face);
    tools().getBrush(kBrush_Window);
    EXPECT_EQ(drawingObjects(), withBrush);
    // The classic look and its like replace what there was.
    for (process.theme = 3; process.theme < 6; ++process.theme)
        tools().getBrush(kBrush_Window);
    // Themes 3, 4 and 5 have passed without raising the count, so whatever was made for one must
    // free what it replaced.
    EXPECT_EQ(drawingObjects(), withBrush);

    CService::destroyAll();
    EXPECT_EQ(drawingObjects(), before);
}

TEST_F(DrawTools, KeepFontsUntilTheyAreRecreated)
{
    const CFont font = tools().getUIFont();
    process.theme = 2;
    // The font made under the old theme is given out again, and the hook isn't called a second
    // time.
    EXPECT_EQ(tools().getUIFont(), font);
    EXPECT_EQ(process.freshFonts, 1);
    CDrawTools::recreate();
    EXPECT_NE(tools().getUIFont(), font);
    EXPECT_EQ(process.freshFonts, 2);
}

TEST_F(DrawTools, ChooseFontsForFaceAndLanguage)
{
    const struct
    {
        FontKind kind;
        bool usesDialogFace;
        const char* language;
        const char* description;
    } cases[] = {
        { kFont_UI, true, "en_US", "Tahoma (11, ........)" },
        { kFont_UILargeItalic, true, "en_US", "Tahoma (12, .I......)" },
        { kFont_UISmallBoldItalic, true, "en_US", "Tahoma (10, BI......)" },
        { kFont_UIMicroBold, true, "en_US", "Tahoma (9, B.......)" },
        { kFont_UILarge, false, "en_US", "MS Shell Dlg (11, ........)" },
        { kFont_UIMediumBold, false, "en_US", "MS Shell Dlg (11, B.......)" },
        { kFont_UIMicro, false, "en_US", "Tahoma (9, ........)" },
        { kFont_UISmall, true, "ja_JP", "Tahoma (11, ........)" },
        { kFont_UISmall, true, "zh_CN", "NSimSun-18030 (12, ........)" },
    };
    for (const auto& [kind, usesDialogFace, language, description] : cases) {
        process.usesDialogFace = usesDialogFace;
        process.language = language;
        // Without this the fonts kept from the case before could be given out again for the new
        // language.
        CDrawTools::recreate();
        EXPECT_EQ(tools().getFont(kind).getDescription(), description);
    }
}

TEST_F(DrawTools, TakeFontsFromTranslations)
{
    const auto translate = [](std::string_view key, const char* text) {
        // The length goes along because a string_view needn't end in a null. Replace lets the
        // test's text win over one already there.
        CStringTable::instance(true)->insert(
            key.data(), static_cast<uint32_t>(key.size()), text, Existing::Replace);
    };
    translate("/private/Zalmo/Font/Win/UI/Size", "14");
    translate("/private/Zalmo/Font/Win/UISmall/Name", "Arial");
    // Size and name are looked up separately: a size for UI leaves its face as Tahoma, and a name
    // for UISmall leaves its size at 10. Bold and italic kinds share the entry of their plain one.
    EXPECT_EQ(tools().getFont(kFont_UIBold).getDescription(), "Tahoma (14, B.......)");
    EXPECT_EQ(tools().getFont(kFont_UISmallItalic).getDescription(), "Arial (10, .I......)");
}

}
}
