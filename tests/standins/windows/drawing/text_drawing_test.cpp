/*
 * Checks how text is measured and written on a device context, largely by reading the pixels back.
 * The exact numbers rest on the built-in face, whose letters at size 11 fill cells 7 wide and 13
 * high. The last two tests turn on real fonts, where only relations between widths and between
 * pictures are compared, and turn them off again at their end. Colors and alignment set on the
 * context stay in force for the later calls of a test.
 */
#include "standins/windows/text_drawing.h"

#include "tests/standins/windows/drawing/drawing_fixture.h"

#include "standins/windows/errors.h"
#include <algorithm>

using testing::Each;
using testing::ElementsAre;

namespace {

HFONT makeFont(std::u16string_view face, INT size, INT weight = FW_NORMAL)
{
    LOGFONTW font = {};
    // A negative height asks for the size of the letters themselves, a positive one for that of
    // the whole cell.
    font.lfHeight = -size;
    font.lfWeight = weight;
    // One unit less than the field holds, so that a long name still ends in a zero from the
    // cleared structure.
    face.copy(font.lfFaceName, LF_FACESIZE - 1);
    return CreateFontIndirectW(&font);
}

}

TEST_F(Drawing, TheBuiltInFaceHasTheSameWidthForEveryLetter)
{
    for (const INT size : { 9, 11, 12 }) {
        const Tool font(context, makeFont(u"Tahoma", size));
        TEXTMETRICW metrics;
        EXPECT_TRUE(GetTextMetricsW(context, &metrics));
        EXPECT_EQ(metrics.tmAscent, 10);
        EXPECT_EQ(metrics.tmDescent, 3);
        EXPECT_EQ(metrics.tmExternalLeading, 0);
        EXPECT_EQ(metrics.tmMaxCharWidth, 7);
        SIZE measured;
        // Five UTF-16 units but four letters, as the last two are one surrogate pair: 4 * 7 = 28.
        EXPECT_TRUE(GetTextExtentPoint32W(context, u"OK \U0001F600", 5, &measured));
        EXPECT_EQ(measured, (SIZE { 28, 13 }));
    }
    const Tool font(context, makeFont(u"Tahoma", 22));
    SIZE measured;
    EXPECT_TRUE(GetTextExtentPoint32W(context, u"OK", 2, &measured));
    // Size 22 doubles the cell to 14 by 26, so two letters take 28.
    EXPECT_EQ(measured, (SIZE { 28, 26 }));
    EXPECT_FALSE(GetTextExtentPoint32W(context, nullptr, 2, &measured));
    EXPECT_EQ(GetLastError(), ERROR_INVALID_PARAMETER);
}

TEST_F(Drawing, TextIsWrittenInItsColors)
{
    showWhite(8, 14);
    SetTextColor(context, kRedColor);
    SetBkColor(context, kBlueColor);
    SetBkMode(context, TRANSPARENT);
    const Tool font(context, makeFont(u"Tahoma", 11));
    TextOutW(context, 0, 0, u"L", 1);
    EXPECT_THAT(rows(),
        ElementsAre("........", "........", "........", ".r......", ".r......", ".r......", ".r......",
            ".r......", ".r......", ".rrrrr..", "........", "........", "........", "........"));
    SetBkMode(context, OPAQUE);
    TextOutW(context, 0, 0, u" ", 1);
    // A blank has no ink but fills its whole cell in opaque mode: columns 0 to 6 and rows 0 to 12.
    // Column 7 and row 13 stay as they were.
    EXPECT_EQ(rows()[12], "bbbbbbb.");
    EXPECT_EQ(rows()[13], "........");
}

TEST_F(Drawing, TextLiesWhereItsAlignmentSays)
{
    const Tool font(context, makeFont(u"Tahoma", 11));
    SetBkColor(context, kRedColor);
    SetTextColor(context, kRedColor);
    // "Ab" is 14 wide and 13 high, with its baseline 10 below the top. Centered on the baseline at
    // 20, 20 it begins at 20 - 7 = 13 and 20 - 10 = 10; from the right and bottom it begins at 20
    // - 14 = 6 and 20 - 13 = 7. Letters and background are both red, so the whole cell is found.
    for (auto [alignment, expected] : { std::pair { TA_LEFT | TA_TOP, RECT { 20, 20, 34, 33 } },
             { TA_CENTER | TA_BASELINE, RECT { 13, 10, 27, 23 } },
             { TA_RIGHT | TA_BOTTOM, RECT { 6, 7, 20, 20 } } }) {
        showWhite(40, 40);
        SetTextAlign(context, alignment);
        TextOutW(context, 20, 20, u"Ab", 2);
        // Starts inside out, so that the first red pixel sets all four sides.
        RECT found { 40, 40, 0, 0 };
        for (INT y = 0; y < 40; ++y)
            for (INT x = 0; x < 40; ++x)
                if (pixel(x, y) == kRed)
                    found = { std::min(found.left, x), std::min(found.top, y), std::max(found.right, x + 1),
                        std::max(found.bottom, y + 1) };
        EXPECT_EQ(found, expected) << alignment;
    }
    EXPECT_EQ(SetTextAlign(context, TA_LEFT), TA_RIGHT | TA_BOTTOM);
}

TEST_F(Drawing, DrawTextMeasuresLines)
{
    const Tool font(context, makeFont(u"Tahoma", 11));
    constexpr UINT kWrapped = DT_CALCRECT | DT_WORDBREAK;
    constexpr UINT kSingle = DT_CALCRECT | DT_SINGLELINE;
    // Widths are letters times 7. "&Open && close" shows 12 letters, or 14 with DT_NOPREFIX. In 60
    // pixels "one two" (49) fits and "three" goes to a second line; in 1 pixel words stay whole,
    // so the widest is 35. A final line break adds no line, and trailing blanks add no width.
    // DT_EDITCONTROL does break words: "a", "th", "re", "e" with the emoji, and "b" make 5 * 13 =
    // 65.
    struct
    {
        const WCHAR* text;
        UINT format;
        INT width;
        SIZE expected;
    } cases[] = {
        { u"Open", kSingle, 0, { 28, 13 } },
        { u"&Open && close", kSingle, 0, { 84, 13 } },
        { u"&Open && close", kSingle | DT_NOPREFIX, 0, { 98, 13 } },
        { u"", kSingle, 0, { 0, 13 } },
        { u"one two three", kWrapped, 60, { 49, 26 } },
        { u"one two three", kWrapped, 1, { 35, 39 } },
        { u"one\r\n\ntwo\n", kWrapped, 60, { 21, 39 } },
        { u"one   ", kWrapped, 25, { 21, 13 } },
        { u"a three\U0001F600 b", kWrapped | DT_EDITCONTROL, 15, { 14, 65 } },
        { u"a\tb", kSingle, 0, { 42, 13 } },
    };
    for (const auto& [text, format, width, expected] : cases) {
        // The right side goes in as the width to wrap at and comes out as the measured one; left
        // and top must stay.
        RECT area { 3, 5, 3 + width, 5 };
        EXPECT_EQ(DrawTextW(context, text, -1, &area, format), expected.cy);
        EXPECT_EQ(area, (RECT { 3, 5, 3 + expected.cx, 5 + expected.cy }));
    }
}

TEST_F(Drawing, DrawTextStaysInItsRectangleAndUnderlinesMnemonics)
{
    showWhite(40, 16);
    const Tool font(context, makeFont(u"Tahoma", 11));
    const auto underlined = [&](UINT format) {
        showWhite(40, 16);
        RECT area { 5, 0, 33, 16 };
        DrawTextW(context, u"a&bc", -1, &area, DT_SINGLELINE | format);
        // Row 11 lies below the baseline, where these letters have no ink, so only the underline
        // shows.
        return rows()[11];
    };
    // "abc" takes 21 of the 28 pixels. It begins at 5, at 33 - 21 = 12 or at 5 + 7 / 2 = 8, and
    // the line under its second letter 7 further on.
    EXPECT_EQ(underlined(DT_LEFT), "............#######.....................");
    EXPECT_EQ(underlined(DT_RIGHT), "...................#######..............");
    EXPECT_EQ(underlined(DT_CENTER), "...............#######..................");
    EXPECT_EQ(underlined(DT_HIDEPREFIX), std::string(40, '.'));

    showWhite(40, 16);
    SetBkColor(context, kRedColor);
    RECT area { 2, 2, 6, 6 };
    DrawTextW(context, u"abc", -1, &area, DT_SINGLELINE);
    // Row 5 and column 5 are the last inside the rectangle; the rest of the text is cut off.
    EXPECT_EQ(rows()[5], "..rrrr..................................");
    EXPECT_EQ(rows()[6], std::string(40, '.'));
}

TEST_F(Drawing, RealFontsHaveWidthsOfTheirOwn)
{
    WindowsDriver::useRealFonts();
    const auto widthOf = [&](std::u16string_view face, std::u16string_view text) {
        const Tool font(context, makeFont(face, 11));
        SIZE size;
        GetTextExtentPoint32W(context, text.data(), static_cast<INT>(text.size()), &size);
        return size.cx;
    };
    EXPECT_LT(widthOf(u"Tahoma", u"iiii"), widthOf(u"Tahoma", u"WWWW"));
    EXPECT_EQ(widthOf(u"Courier New", u"iiii"), widthOf(u"Courier New", u"WWWW"));
    EXPECT_LT(widthOf(u"Tahoma", u"\u05D5\u05D5"), widthOf(u"Tahoma", u"\u05E9\u05E9"))
        << "letters that only another font has";

    // Smooth letters, on the same places at twice the scale.
    showWhite(60, 30);
    useScale(2);
    const Tool font(context, makeFont(u"Tahoma", 11));
    TextOutW(context, 0, 0, u"We", 2);
    EXPECT_NE(rows()[12].find('?'), std::string::npos);
    EXPECT_GT(rows()[20].find_last_not_of('.'), static_cast<std::size_t>(widthOf(u"Tahoma", u"We")));
    // An ASSERT failing above would return before this line, so these tests use EXPECT.
    WindowsDriver::useRealFonts(false);
}

TEST_F(Drawing, LettersOfEveryScriptAreWritten)
{
    WindowsDriver::useRealFonts();
    const Tool font(context, makeFont(u"Tahoma", 11));
    const auto widthOf = [&](std::u16string_view text) {
        SIZE size;
        GetTextExtentPoint32W(context, text.data(), static_cast<INT>(text.size()), &size);
        return size.cx;
    };
    // So many columns of it.
    const auto drawn = [&](std::u16string_view text, INT width) {
        showWhite(width, 16);
        TextOutW(context, 0, 0, text.data(), static_cast<INT>(text.size()));
        return rows();
    };
    const std::vector<std::string> nothing(16, std::string(12, '.'));

    const INT second = widthOf(u"\u05E9");
    // The second letter lies to the left of the first, so the leftmost columns must look like that
    // letter alone.
    EXPECT_EQ(drawn(u"\u05D0\u05E9", second), drawn(u"\u05E9", second)) << "Hebrew begins at the right";
    EXPECT_LT(widthOf(u"\u0633\u0633\u0633"), 3 * widthOf(u"\u0633")) << "Arabic is joined";
    EXPECT_NE(drawn(u"\u65E5", 12), nothing);
    EXPECT_NE(drawn(u"\u65E5", 12), drawn(u"\u672C", 12)) << "no boxes";

    RECT lines { 0, 0, 5 * widthOf(u"\u65E5") / 2, 0 };
    const INT lineHeight = DrawTextW(context, u"a", -1, &lines, DT_CALCRECT);
    // The measuring above has overwritten the right side with the width of "a". Two and a half
    // characters of room put two on each line.
    lines.right = 5 * widthOf(u"\u65E5") / 2;
    EXPECT_EQ(DrawTextW(context, u"\u65E5\u672C\u8A9E\u3002", -1, &lines, DT_CALCRECT | DT_WORDBREAK),
        2 * lineHeight)
        << "lines without blanks";

    const INT first = widthOf(u"\u05D0");
    std::vector<std::string> alone = drawn(u"\u05D0", first);
    alone.resize(lineHeight);
    showWhite(first, 2 * lineHeight);
    RECT wrapped { 0, 0, widthOf(u"wwww"), 2 * lineHeight };
    // The second line holds a Hebrew letter and then "a". Taken by itself it would run from the
    // right; as part of a paragraph that begins with "wwww" it runs from the left, so its first
    // columns show the Hebrew letter.
    DrawTextW(context, u"wwww \u05D0 a", -1, &wrapped, DT_WORDBREAK);
    std::vector<std::string> both = rows();
    both.erase(both.begin(), both.begin() + lineHeight);
    EXPECT_EQ(both, alone) << "a line goes on in the way of the first";
    WindowsDriver::useRealFonts(false);
}
