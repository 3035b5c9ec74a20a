/*
 * Checks fonts from their making to their use in a device context, and the choice of fonts for the
 * user interface. Most checks read the GDI font back with GetObjectW or compare the short text of
 * getDescription. Fonts behave as values: a copy may share the GDI font, but a change to one never
 * shows in the other. The interface fonts come from texts with a fallback and may then be changed
 * by the process.
 */
#include "framework/core/errors/exception.h"
#include "framework/core/text/string.h"
#include "framework/platform/ui_fonts.h"
#include "standins/windows/device_context.h"
#include "standins/windows/windows_driver.h"
#include "tests/framework/core/process_fixture.h"

namespace Zalmo {
namespace {

LOGFONTW descriptionOf(HFONT font)
{
    // Stays all zero when GetObjectW fails, for example because the handle is no font.
    LOGFONTW description {};
    GetObjectW(font, sizeof(description), &description);
    return description;
}

TEST(Font, BeginsWithTheSystemsOwn)
{
    const CFont font;
    EXPECT_EQ(font.getGdiFont(), GetStockObject(SYSTEM_FONT));
    // A negative lfHeight gives the height of the characters themselves, which is what getSize
    // tells as a positive number.
    EXPECT_EQ(font.getSize(), -descriptionOf(font.getGdiFont()).lfHeight);
    EXPECT_EQ(font, CFont());
    EXPECT_NE(font, CFont(BackMode::Opaque));
}

TEST(Font, IsMadeFromItsFaceSizeAndStyle)
{
    const CFont font("Tahoma", 12, CFont::kBold | CFont::kItalic);
    const LOGFONTW description = descriptionOf(font.getGdiFont());
    EXPECT_EQ(description.lfHeight, -12);
    EXPECT_EQ(description.lfWeight, 700);
    EXPECT_TRUE(description.lfItalic);
    EXPECT_FALSE(description.lfUnderline);
    EXPECT_EQ(font.getFaceName(), "Tahoma");
    EXPECT_EQ(font.getSize(), 12);
    EXPECT_EQ(font.getStyle(), CFont::kBold | CFont::kItalic);
    EXPECT_EQ(font.getDescription(), "Tahoma (12, BI......)");

    // lfFaceName has room for 32 characters with the closing null, so 31 of the 40 remain.
    const CFont longName(CStr(U'x', 40), 9);
    EXPECT_EQ(longName.getFaceName().length(), 31u);
}

TEST(Font, ChangesOneThingAtATime)
{
    const CFont before("Arial", 10, CFont::kUnderline);
    CFont font = before;
    // Colors are no part of the GDI font, so the changed copy can go on with the same one.
    font.setTextColor(CColor(0xFF0000));
    EXPECT_EQ(before.textColor(), kBlack);
    EXPECT_EQ(font.getGdiFont(), before.getGdiFont());

    font.setColors(CColor(1), CColor(2));
    font.setBackColor(CColor(3));
    EXPECT_EQ(font.textColor(), CColor(1));
    EXPECT_EQ(font.backColor(), CColor(3));

    font.setSize(20);
    font.setFaceName("Tahoma");
    font.setStyle(CFont::kStrikeout);
    EXPECT_EQ(font.getDescription(), "Tahoma (20, ...K....)");
    EXPECT_EQ(before.getDescription(), "Arial (10, ..U.....)");
    // Only the face is taken over from the other font; size and style are the given ones.
    EXPECT_EQ(CFont(before, 7, CFont::kPlain).getDescription(), "Arial (7, ........)");
}

TEST(Font, HasATwinOfDoubleSize)
{
    CFont font("Arial", 10, CFont::kBold);
    EXPECT_EQ(font.getDoubleSizeGdiFont(), nullptr);
    // The twin must follow the size at the time it is prepared: 11 gives a height of -22.
    font.setSize(11);
    font.prepareDoubleSize();
    const LOGFONTW description = descriptionOf(font.getDoubleSizeGdiFont());
    EXPECT_EQ(description.lfHeight, -22);
    EXPECT_EQ(description.lfWeight, 700);
    EXPECT_EQ(CStr(description.lfFaceName), "Arial");
}

TEST(Font, IsSelectedWithItsColors)
{
    const HDC context = CreateCompatibleDC(nullptr);
    SetBkColor(context, 0x112233);
    CFont font("Arial", 10, CFont::kPlain, BackMode::Transparent, CColor(0x336699), CColor(0xFF0000));
    font.selectInto(context);
    EXPECT_EQ(GetCurrentObject(context, OBJ_FONT), font.getGdiFont());
    // GDI keeps blue in the high and red in the low place, so 0x336699 turns into 0x996633. The
    // 0x02 on top is that of PALETTERGB.
    EXPECT_EQ(GetTextColor(context), 0x02996633u);
    // A transparent font leaves the background color of the context alone; an opaque one sets it,
    // as seen below.
    EXPECT_EQ(GetBkColor(context), 0x112233u);
    EXPECT_EQ(GetBkMode(context), TRANSPARENT);
    font.setBackMode(BackMode::Opaque);
    font.selectInto(context);
    EXPECT_EQ(GetBkColor(context), 0x020000FFu);
    DeleteDC(context);
}

TEST(Font, CopiesThoseOfTheSystem)
{
    const std::size_t objectsBefore = WindowsDriver::liveObjects().drawingObjects;
    {
        const CFont original("Arial", 10);
        const CFont copy(original.getGdiFont());
        // The copy has a GDI font of its own, so the two differ although their descriptions are
        // the same.
        EXPECT_NE(copy, original);
        EXPECT_EQ(copy.getDescription(), original.getDescription());
        // A null handle gives the default font, while a handle of another kind of object throws.
        EXPECT_EQ(CFont(HFONT()), CFont());
        EXPECT_THROW(CFont(HFONT(CreateSolidBrush(0))), CSystemError);
        // The caller owns the handle that copyFont returns and has to delete it.
        const HFONT plain = copyFont(original.getGdiFont());
        EXPECT_EQ(descriptionOf(plain).lfHeight, -10);
        DeleteObject(plain);
    }
    // The brush.
    EXPECT_EQ(WindowsDriver::liveObjects().drawingObjects, objectsBefore + 1);
}

TEST(UIFonts, FollowTheirTexts)
{
    const CFont fallback("Verdana", 9, CFont::kItalic);
    struct Case
    {
        const char* face;
        const char* size;
        const char* result;
    };
    // A default face brings the fallback's style with it, so bold is ignored there; a named face
    // takes the given style. A default size is that of the fallback, 9. Sizes below 1 become 1. Of
    // a text with a $$$ key, the part after the equals sign counts.
    for (const auto& [face, size, result] : {
             Case { "<default>", "0", "Verdana (1, .I......)" },
             Case { "$$$/private/Test=<default>", "14", "Verdana (14, .I......)" },
             Case { "Arial", "<default>", "Arial (9, B.......)" },
             Case { "Arial", "-5", "Arial (1, B.......)" },
         })
        EXPECT_EQ(fontFromDescription(face, size, CFont::kBold, fallback).getDescription(), result);
    EXPECT_EQ(fontFromDescription("<default>", "<default>", CFont::kBold, fallback), fallback);
}

TEST(UIFonts, AskTheProcess)
{
    class Process : public CProcess
    {
        bool processFlag() override { return true; }
        // Makes the kind visible as the size, so that the test can tell which kind reached the
        // hook.
        void onProcessHook(uint32_t kind, CFont& font) override { font.setSize(static_cast<int32_t>(kind)); }
    };
    CFont font("Arial", 10);
    adjustUIFont(kFont_UISmall, font);
    EXPECT_EQ(font.getSize(), 10);
    EXPECT_FALSE(getUIFontSource());
    // Constructing the process is enough for it to be asked; before that the font was left as it
    // was.
    Process process;
    adjustUIFont(kFont_UISmall, font);
    EXPECT_EQ(font.getSize(), 14);
    EXPECT_TRUE(getUIFontSource());
}

}
}
