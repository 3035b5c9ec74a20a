/*
 * Checks colors, patterns, brushes, pens and bitmaps by what they leave in a device context or in
 * the pixels of a small picture. Brushes and pens are values with a common style: setting one
 * thing changes neither the rest nor earlier copies. Selecting a tool brings its colors, mode and
 * GDI brush into the context, and filling then shows the result. The fixture counts drawing
 * objects before and after, so a handle that is not released makes its test fail.
 */
#include "framework/core/errors/exception.h"
#include "framework/core/process/environment.h"
#include "framework/platform/brush.h"
#include "framework/platform/pen.h"
#include "standins/windows/bitmap.h"
#include "standins/windows/device_context.h"
#include "standins/windows/drawing.h"
#include "standins/windows/errors.h"
#include "standins/windows/module_registration.h"
#include "standins/windows/modules.h"
#include "standins/windows/windows_driver.h"
#include <gmock/gmock.h>

namespace Zalmo {
namespace {

using testing::ElementsAre;

// A picture of 8 x 8 pixels to draw on. In the end no drawing object is left.
class Painting : public testing::Test
{
protected:
    Painting()
        : m_objectsBefore(WindowsDriver::liveObjects().drawingObjects)
        , context(CreateCompatibleDC(nullptr))
    {
        const BITMAPINFO description { .bmiHeader = { .biSize = sizeof(BITMAPINFOHEADER),
                                           .biWidth = 8,
                                           .biHeight = -8,
                                           .biPlanes = 1,
                                           .biBitCount = 32 } };
        void* bits = nullptr;
        m_bitmap = CreateDIBSection(nullptr, &description, DIB_RGB_COLORS, &bits, nullptr, 0);
        m_pixels = static_cast<uint32_t*>(bits);
        SelectObject(context, m_bitmap);
    }
    ~Painting() override
    {
        // A bitmap cannot be deleted while it is selected, so the context goes first.
        DeleteDC(context);
        DeleteObject(m_bitmap);
        // By now the brushes and pens of the test body are gone, and what is still counted was
        // left behind.
        EXPECT_EQ(WindowsDriver::liveObjects().drawingObjects, m_objectsBefore);
    }

    void fill(const CBrush& brush)
    {
        // Also sets the text and background colors, which FillRect needs for a pattern of one bit
        // per pixel.
        brush.selectInto(context);
        const RECT all { 0, 0, 8, 8 };
        FillRect(context, &all, GetCurrentObject(context, OBJ_BRUSH));
    }
    // Rows of 8 pixels with 4 bytes each need no padding, so y * 8 + x is the place. The top byte
    // is no part of the color and is masked out.
    uint32_t pixel(int x, int y) const { return m_pixels[y * 8 + x] & 0xFFFFFF; }
    bool hasBrush() const { return GetCurrentObject(context, OBJ_BRUSH) != GetStockObject(NULL_BRUSH); }

private:
    // Members are set in the order of their declaration, so this must stay above context for the
    // count to be taken first.
    std::size_t m_objectsBefore;
    HBITMAP m_bitmap;
    uint32_t* m_pixels;

protected:
    HDC context;
};

TEST(Color, GoesToGdiAndBack)
{
    const CColor color(0x336699);
    // Red and blue change places and PALETTERGB's 0x02 goes on top. The top byte of the color
    // itself is dropped, so both colors give the same value.
    EXPECT_EQ(colorToCOLORREF(color), 0x02996633u);
    EXPECT_EQ(colorToCOLORREF(CColor(0xFF336699)), 0x02996633u);
    EXPECT_EQ(colorFromCOLORREF(0x02996633), CColor(0xFF336699));
    // The top byte is turned over for argb: a color with 0 there gives 0xFF, which is opaque, and
    // one with 0xFF gives 0.
    EXPECT_EQ(color.argb(), 0xFF336699u);
    EXPECT_EQ(CColor(0xFF336699).argb(), 0x00336699u);
    EXPECT_NE(color, CColor(0xFF336699));
}

TEST(Pattern, BecomesRowsAndBack)
{
    EXPECT_THAT(patternToBitmapRows(kCheckerboard),
        ElementsAre(0xFF55, 0xFFAA, 0xFF55, 0xFFAA, 0xFF55, 0xFFAA, 0xFF55, 0xFFAA));
    // Each row has its one bit in another place, so rows in the wrong order would not compare
    // equal.
    const Pattern pattern { 0x01020408, 0x10204081 };
    EXPECT_EQ(bitmapRowsToPattern(patternToBitmapRows(pattern)), pattern);
    EXPECT_TRUE(Pattern().isSolid());
    // One cleared bit is enough for a pattern not to be solid.
    EXPECT_FALSE((Pattern { 0xFFFFFFFF, 0xFFFFFFFE }.isSolid()));
}

TEST(TransferMode, IsAMixOfGdi)
{
    // The index is the number of the mode. Modes 1 and 7 share a mix, as do 3 and 5, so the mode
    // cannot be told from the mix.
    const INT mixes[] = { R2_COPYPEN, R2_MERGEPEN, R2_NOTXORPEN, R2_MERGENOTPEN, R2_NOTCOPYPEN,
        R2_MERGENOTPEN, R2_XORPEN, R2_MERGEPEN };
    for (int mode = 0; mode < 8; ++mode)
        EXPECT_EQ(transferModeToGdi(TransferMode(mode)), mixes[mode]) << mode;
    // Numbers outside 0 to 7 fall back to plain copying.
    for (const int mode : { 8, 100, -1 })
        EXPECT_EQ(transferModeToGdi(TransferMode(mode)), R2_COPYPEN) << mode;
}

TEST_F(Painting, BrushesBringTheirColorsAndMode)
{
    const CBrush brush(CColor(0x336699), TransferMode::Xor);
    brush.selectInto(context);
    EXPECT_EQ(GetTextColor(context), 0x02996633u);
    EXPECT_EQ(GetBkColor(context), 0x02FFFFFFu);
    EXPECT_EQ(GetROP2(context), R2_NOTXORPEN);
    EXPECT_EQ(GetBkMode(context), OPAQUE);
}

template <class Tool> class PaintTool : public testing::Test
{
};
using PaintTools = testing::Types<CBrush, CPen>;
// Runs the test below once for brushes and once for pens, so both need the same setters and style.
TYPED_TEST_SUITE(PaintTool, PaintTools);

TYPED_TEST(PaintTool, ChangesOneThingAtATime)
{
    const TypeParam before;
    TypeParam tool = before;
    tool.setColors(CColor(1), CColor(2));
    tool.setBackColor(CColor(3));
    tool.setPattern(kCheckerboard);
    tool.setTransferMode(TransferMode::Xor);
    EXPECT_EQ(tool.style(),
        (PaintStyle { .color = CColor(1),
            .backColor = CColor(3),
            .pattern = kCheckerboard,
            .mode = TransferMode::Xor }));
    EXPECT_EQ(before, TypeParam());
}

TEST_F(Painting, SetBitsOfPatternsHaveTheForegroundColor)
{
    // The highest bit of the first half is the top left pixel, the lowest bit of the second half
    // the bottom right one.
    fill(CBrush(Pattern { 0x80000000, 0x00000001 }, CColor(0xFF0000), CColor(0x0000FF)));
    EXPECT_EQ(pixel(0, 0), 0xFF0000u);
    EXPECT_EQ(pixel(1, 0), 0x0000FFu);
    EXPECT_EQ(pixel(7, 7), 0xFF0000u);
    EXPECT_EQ(pixel(0, 7), 0x0000FFu);
}

TEST_F(Painting, CopiesStayAsTheyWere)
{
    const CBrush before(CColor(0x112233));
    CBrush after = before;
    EXPECT_EQ(after, before);
    after.setColor(CColor(0x445566));
    EXPECT_EQ(before.color(), CColor(0x112233));
    EXPECT_NE(after, before);
    before.selectInto(context);
    EXPECT_EQ(GetTextColor(context), 0x02332211u);
    // Brushes with patterns are compared by their style, so setting the old color makes them equal
    // again.
    after.setColor(CColor(0x112233));
    EXPECT_EQ(after, before);
}

TEST_F(Painting, CopiesOfBitmapsHaveTheSamePicture)
{
    // Each row takes up a 16-bit word, whose low byte comes first in memory and holds the 8
    // pixels. Its highest bit is the leftmost pixel: 0x0001 sets pixel 7 and 0x0080 pixel 0.
    const uint16_t rows[] = { 0x0001, 0x0000, 0x0080 };
    const GdiHandle bitmap(CreateBitmap(8, 3, 1, 1, rows));
    const GdiHandle copy(copyBitmap(bitmap.get()));
    EXPECT_NE(copy, bitmap);
    EXPECT_EQ(getBitmapSize(copy.get()), (SIZE { 8, 3 }));
    const HDC source = CreateCompatibleDC(nullptr);
    SelectObject(source, copy.get());
    // When one bit per pixel is copied to a color bitmap, set bits get the background color, white
    // by default, and cleared bits the text color, black.
    BitBlt(context, 0, 0, 8, 3, source, 0, 0, SRCCOPY);
    DeleteDC(source);
    EXPECT_EQ(pixel(7, 0), 0xFFFFFFu);
    EXPECT_EQ(pixel(0, 0), 0u);
    EXPECT_EQ(pixel(0, 2), 0xFFFFFFu);

    EXPECT_EQ(copyBitmap(nullptr), nullptr);
    // GDI can fail without setting an error. With none set beforehand, the exception must still
    // carry a code, ERROR_OUTOFMEMORY.
    SetLastError(ERROR_SUCCESS);
    try {
        copyBitmap(GetStockObject(NULL_BRUSH));
        ADD_FAILURE() << "a brush is no bitmap";
    } catch (const CSystemError& error) {
        EXPECT_EQ(error.code(), DWORD { ERROR_OUTOFMEMORY });
    }
    EXPECT_EQ(getBitmapSize(nullptr), SIZE {});
    EXPECT_THROW(CSystemBitmap(4711), CSystemError);
}

TEST_F(Painting, BitmapsComeFromTheResources)
{
    // A bitmap resource is the header with the pixels right behind it, without the header that a
    // bitmap file has.
    static constexpr struct
    {
        BITMAPINFOHEADER header {
            .biSize = sizeof(header), .biWidth = 2, .biHeight = 1, .biPlanes = 1, .biBitCount = 32
        };
        uint32_t pixels[2] = { 0xFF0000, 0x0000FF };
    } kBitmap;
    constexpr WORD kBitmapType = 2;
    const ModuleResource resources[] = {
        { MAKEINTRESOURCEA(kBitmapType), 300, std::as_bytes(std::span(&kBitmap, 1)) },
    };
    const ModuleRegistration registration(resources, resources);
    const HINSTANCE before = getInstanceHandle();
    // Lets the bitmap be looked up in the registered module. The handle is shared by the whole
    // program, so it is put back as soon as the bitmap is loaded.
    setModuleHandles(registration.module());
    const CSystemBitmap bitmap(300);
    setModuleHandles(before);

    EXPECT_EQ(bitmap.size(), (SIZE { 2, 1 }));
    fill(CBrush(bitmap));
    EXPECT_EQ(pixel(0, 0), 0xFF0000u);
    EXPECT_EQ(pixel(1, 0), 0x0000FFu);
    // The bitmap is two pixels wide and repeats, so pixel 2 is like pixel 0.
    EXPECT_EQ(pixel(2, 0), 0xFF0000u);
    CBrush brush(kCheckerboard);
    // The bitmap takes the place of the checkerboard that the brush began with.
    brush.setPatternBitmap(bitmap);
    fill(brush);
    EXPECT_EQ(pixel(1, 0), 0x0000FFu);
    CPen pen;
    pen.setPatternBitmap(bitmap);
    EXPECT_FALSE(pen.isThin());
    // Each brush has a bitmap of its own.
    EXPECT_NE(CBrush(bitmap), CBrush(bitmap));
}

TEST_F(Painting, ThinPensFillNothing)
{
    struct Case
    {
        CPen pen;
        bool fills;
    };
    // A solid pen of width 0 or 1 is thin and selects the null brush. A wider one fills, and so
    // does one with a pattern whatever its width.
    for (const auto& [pen, fills] : {
             Case { CPen(kBlack, 0), false },
             Case { CPen(kBlack, 1), false },
             Case { CPen(kBlack, 2), true },
             Case { CPen(kCheckerboard), true },
         }) {
        pen.selectInto(context);
        EXPECT_EQ(hasBrush(), fills) << pen.width();
    }
}

TEST_F(Painting, PensTakeTheStyleOfOthers)
{
    // The pen takes over the brush's whole style, and the single size is used for both width and
    // height.
    const CPen pen(CBrush(kCheckerboard, CColor(0xFF0000)), 3);
    EXPECT_EQ(pen.height(), 3);
    EXPECT_EQ(pen, CPen(kCheckerboard, CColor(0xFF0000), kWhite, 3));
    EXPECT_EQ(CPen(pen, 1, 2).height(), 2);
    EXPECT_NE(CPen(pen, 1, 2), pen);
}

TEST_F(Painting, APatternOfThePenAloneHasItsColors)
{
    const CPen pen(kCheckerboard, CColor(0x0000FF), CColor(0x00FF00));
    // The brush is solid and only the pen has a pattern, so the pen's colors are used. In the
    // second case the brush has a pattern too, and its own color stays.
    CBrush(CColor(0xFF0000)).selectWithPenInto(context, pen);
    EXPECT_EQ(GetTextColor(context), colorToCOLORREF(CColor(0x0000FF)));
    CBrush(kCheckerboard, CColor(0xFF0000)).selectWithPenInto(context, pen);
    EXPECT_EQ(GetTextColor(context), colorToCOLORREF(CColor(0xFF0000)));
}

}
}
