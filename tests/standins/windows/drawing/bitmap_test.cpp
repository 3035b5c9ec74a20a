/*
 * Copies, blends and loads pictures and looks at the pixels that arrive. The fixture provides the
 * target context, a surface that starts white, and rows(), which shows each row as letters: "r"
 * and "b" for red and blue, "#" for black, "." for white and "?" for other colours. Source gives a
 * test a second context with known pixels to copy from. Pixels are written as alpha, red, green
 * and blue, while a COLORREF has its red in the lowest byte.
 */
#include "standins/windows/bitmap.h"

#include "tests/standins/windows/drawing/drawing_fixture.h"

#include "standins/windows/cursor.h"
#include "standins/windows/drawing.h"
#include "standins/windows/errors.h"
#include "standins/windows/module_registration.h"
#include <cstring>

using testing::ElementsAre;

namespace {

// Takes the alpha of each pixel of the source, whose colours must already be multiplied by it. The
// other one ignores that alpha and goes by its constant 255 alone.
constexpr BLENDFUNCTION kByPixel { AC_SRC_OVER, 0, 255, AC_SRC_ALPHA };
constexpr BLENDFUNCTION kOpaque { AC_SRC_OVER, 0, 255, 0 };

// A bitmap of its own context, whose pixels are known.
class Source
{
public:
    Source(INT width, INT height, UINT bits, const void* pixels)
        : context(CreateCompatibleDC(nullptr))
        , m_bitmap(CreateBitmap(width, height, 1, bits, pixels))
    {
        SelectObject(context, m_bitmap);
    }
    // The context goes first, because a bitmap cannot be deleted while it is selected into one.
    ~Source()
    {
        DeleteDC(context);
        DeleteObject(m_bitmap);
    }
    // A copy would delete the same context and bitmap a second time.
    Source(const Source&) = delete;
    Source& operator=(const Source&) = delete;

    const HDC context;

private:
    HBITMAP m_bitmap;
};

// A picture as a resource has it: two rows of two, from the bottom.
struct StoredPicture
{
    // A positive height means that the lowest row is stored first, so the two blue pixels are the
    // lower row and the two red ones the upper.
    BITMAPINFOHEADER header { sizeof(BITMAPINFOHEADER), 2, 2, 1, 32, BI_RGB };
    uint32_t pixels[4] = { 0x0000FF, 0x0000FF, 0xFF0000, 0xFF0000 };
};

// An icon has a mask below the colours, and both count.
struct StoredIcon
{
    // The header of an icon counts the rows of colours and of the mask together, two and two.
    StoredIcon() { colors.header.biHeight = 4; }

    StoredPicture colors;
    // Rows are filled up to four bytes each. The bit that is set leaves out the second pixel of
    // the lower row, as this too begins at the bottom.
    uint8_t mask[8] = { 0x40 };
};

constexpr uint8_t kIconGroup[] = { 0, 0, 1, 0, 1, 0, 2, 2, 0, 0, 1, 0, 32, 0, 64, 0, 0, 0, 7, 0 };

// With DIB_PAL_COLORS the table after the header holds 16-bit indices into the context's palette
// instead of colours.
struct PalettedInfo
{
    BITMAPINFOHEADER header;
    WORD indices[256];
};

}

TEST_F(Drawing, CopiesStretch)
{
    const uint32_t pixels[] = { kRed, kBlue, kBlack, kWhite };
    const Source source(2, 2, 32, pixels);
    showWhite(8, 4);
    // Each pixel of the source becomes a square of two by two, beginning at column 1. The white
    // one cannot be told from the ground.
    EXPECT_TRUE(StretchBlt(context, 1, 0, 4, 4, source.context, 0, 0, 2, 2, SRCCOPY));
    EXPECT_THAT(rows(), ElementsAre(".rrbb...", ".rrbb...", ".##.....", ".##....."));

    // The sides have scales of their own.
    useScale(2);
    showWhite(8, 4);
    // The scale of the target doubles place and size, so column 1 becomes pixel 2 and the copy is
    // again four pixels wide. The source is still read in its own pixels.
    EXPECT_TRUE(StretchBlt(context, 1, 0, 2, 2, source.context, 0, 0, 2, 2, SRCCOPY));
    EXPECT_THAT(rows(), ElementsAre("..rrbb..", "..rrbb..", "..##....", "..##...."));
    EXPECT_FALSE(StretchBlt(context, 1, 0, -2, 2, source.context, 0, 0, 2, 2, SRCCOPY));
}

TEST_F(Drawing, SmallerCopiesAreTheMeanWhenAskedFor)
{
    // One pixel has to stand for four. The plain mode keeps one of them, 0x70, and HALFTONE takes
    // the mean: (0x10 + 0x30 + 0x50 + 0x70) / 4 = 0x40.
    const uint32_t pixels[] = { 0xFF100000, 0xFF300000, 0xFF500000, 0xFF700000 };
    const Source source(2, 2, 32, pixels);
    StretchBlt(context, 0, 0, 1, 1, source.context, 0, 0, 2, 2, SRCCOPY);
    EXPECT_EQ(pixel(0, 0), 0xFF700000);
    EXPECT_EQ(SetStretchBltMode(context, HALFTONE), BLACKONWHITE);
    StretchBlt(context, 0, 0, 1, 1, source.context, 0, 0, 2, 2, SRCCOPY);
    EXPECT_EQ(pixel(0, 0), 0xFF400000);
}

TEST_F(Drawing, CopiesKeepToWhatTheSourceHas)
{
    const uint32_t pixels[] = { kRed, kBlue, kBlack, kRed };
    const Source source(4, 1, 32, pixels);
    // From column 2 on, the source has two pixels of the six asked for and one row of the two.
    // What it does not have leaves the target as it was.
    EXPECT_TRUE(BitBlt(context, 0, 0, 6, 2, source.context, 2, 0, SRCCOPY));
    EXPECT_EQ(rows()[0], "#r..........");
    EXPECT_EQ(rows()[1], "............");
    // Four columns go into eight pixels, two each. The first two columns lie left of the source,
    // so four pixels stay untouched before red and blue come.
    EXPECT_TRUE(StretchBlt(context, 0, 1, 8, 1, source.context, -2, 0, 4, 1, SRCCOPY));
    EXPECT_EQ(rows()[1], "....rrbb....");

    // Onto itself, both ways.
    BitBlt(context, 1, 0, 4, 1, context, 0, 0, SRCCOPY);
    // Source and target overlap. Copying pixel by pixel from the left would read what was just
    // written and smear the "#" over the row.
    EXPECT_EQ(rows()[0], "##r.........");
    BitBlt(context, 0, 0, 4, 1, context, 1, 0, SRCCOPY);
    EXPECT_EQ(rows()[0], "#r..........");
}

TEST_F(Drawing, RasterOperationsGoByTheirBits)
{
    // The target is white, so SRCAND gives the source itself and SRCINVERT its opposite. PATINVERT
    // turns the brush's AA5500 into 55AAFF in the same way.
    const uint32_t above = 0xFF0FF0CC;
    const Source source(1, 1, 32, &above);
    const Tool brush(context, CreateSolidBrush(RGB(0xAA, 0x55, 0x00)));
    for (auto [operation, expected] : { std::pair { SRCCOPY, 0x0FF0CCu }, { SRCAND, 0x0FF0CCu },
             { SRCINVERT, 0xF00F33u }, { NOTSRCCOPY, 0xF00F33u }, { DSTINVERT, 0u }, { PATCOPY, 0xAA5500u },
             { PATINVERT, 0x55AAFFu }, { BLACKNESS, 0u }, { WHITENESS, 0xFFFFFFu } }) {
        showWhite(1, 1);
        EXPECT_TRUE(BitBlt(context, 0, 0, 1, 1, source.context, 0, 0, operation));
        EXPECT_EQ(pixel(0, 0), expected | kBlack) << std::hex << operation;
    }
}

TEST_F(Drawing, BlendingUsesAlphaOrLeavesItAlone)
{
    // The first pixel is half red, already multiplied by its alpha of 0x80. Over white, 0x7F of
    // the ground is added to each colour, which gives FF for red and 7F for the others. The second
    // one is fully transparent.
    const uint32_t pixels[] = { 0x80800000, 0x00000000, kBlue };
    const Source source(3, 1, 32, pixels);
    EXPECT_TRUE(AlphaBlend(context, 0, 0, 3, 1, source.context, 0, 0, 3, 1, kByPixel));
    EXPECT_EQ(pixel(0, 0), 0xFFFF7F7F);
    EXPECT_EQ(pixel(1, 0), kWhite);
    EXPECT_EQ(pixel(2, 0), kBlue);
    EXPECT_TRUE(AlphaBlend(context, 0, 0, 3, 1, source.context, 0, 0, 3, 1, kOpaque));
    EXPECT_EQ(pixel(0, 0), 0xFF800000);
    EXPECT_EQ(pixel(1, 0), kBlack);
    // 51 of 255 is a fifth: blue over white keeps four fifths of red and green, 0xCC, and stays
    // full in blue.
    EXPECT_TRUE(AlphaBlend(context, 0, 1, 1, 1, source.context, 2, 0, 1, 1, { AC_SRC_OVER, 0, 51, 0 }));
    EXPECT_EQ(pixel(0, 1), 0xFFCCCCFF);
    // The first number is the operation, and AC_SRC_OVER, which is 0, is the one that is taken.
    EXPECT_FALSE(AlphaBlend(context, 0, 0, 3, 1, source.context, 0, 0, 3, 1, { 1, 0, 255, 0 }));

    // The last argument is the colour to leave out, here black. The middle pixel has it, so the
    // ground shows between the other two, each twice as wide.
    EXPECT_TRUE(TransparentBlt(context, 4, 0, 6, 2, source.context, 0, 0, 3, 1, 0));
    EXPECT_EQ(rows()[1].substr(4), "??..bb..");
}

TEST_F(Drawing, ProgramsReachThePixelsOfSections)
{
    // The negative height puts the upper row first in memory. With three pixels a row, index 4 is
    // the second pixel of the second row.
    BITMAPINFO info { { sizeof(BITMAPINFOHEADER), 3, -2, 1, 32, BI_RGB } };
    void* bits = nullptr;
    const HBITMAP section = CreateDIBSection(nullptr, &info, DIB_RGB_COLORS, &bits, nullptr, 0);
    ASSERT_TRUE(section);
    auto* pixels = static_cast<uint32_t*>(bits);
    pixels[4] = kBlue;
    const HGDIOBJ previous = SelectObject(context, section);
    const RECT corner { 0, 0, 1, 1 };
    const Tool brush(context, CreateSolidBrush(kRedColor));
    FillRect(context, &corner, static_cast<HBRUSH>(GetCurrentObject(context, OBJ_BRUSH)));
    // The program and the context share one memory: what FillRect draws is there to read through
    // the pointer, and what was written through it is drawn.
    EXPECT_EQ(pixels[0], kRed);
    EXPECT_EQ(pixel(1, 1), kBlue);
    BITMAP description;
    EXPECT_EQ(GetObjectW(section, sizeof(description), &description), INT { sizeof(description) });
    EXPECT_EQ(description.bmWidthBytes, 12);
    EXPECT_EQ(description.bmBits, bits);
    // The section has to be out of the context before it can be deleted.
    SelectObject(context, previous);
    DeleteObject(section);
    EXPECT_EQ(GetObjectW(section, sizeof(description), &description), 0);

    // A positive height this time, so the first pixel in memory is in the lower row.
    BITMAPV5HEADER masks { sizeof(BITMAPV5HEADER), 3, 2, 1, 32, BI_BITFIELDS };
    masks.bV5RedMask = 0xFF0000;
    masks.bV5GreenMask = 0x00FF00;
    masks.bV5BlueMask = 0x0000FF;
    const auto* asInfo = reinterpret_cast<const BITMAPINFO*>(&masks);
    const HBITMAP fromBottom = CreateDIBSection(nullptr, asInfo, DIB_RGB_COLORS, &bits, nullptr, 0);
    static_cast<uint32_t*>(bits)[0] = kBlue;
    SelectObject(context, fromBottom);
    EXPECT_EQ(pixel(0, 1), kBlue);
    SelectObject(context, previous);
    DeleteObject(fromBottom);
    masks.bV5BlueMask = 0xFF;
    // Red and blue now claim the same bits, which no pixel could hold.
    masks.bV5RedMask = 0xFF;
    EXPECT_FALSE(CreateDIBSection(nullptr, asInfo, DIB_RGB_COLORS, &bits, nullptr, 0));
    // Almost 2 to the power of 64 bytes; the size must be refused and not wrap round to a small
    // one.
    info.bmiHeader.biWidth = 0x7FFFFFFF;
    info.bmiHeader.biHeight = 0x7FFFFFFF;
    EXPECT_FALSE(CreateDIBSection(nullptr, &info, DIB_RGB_COLORS, &bits, nullptr, 0));
    EXPECT_EQ(GetLastError(), ERROR_INVALID_PARAMETER);
}

TEST_F(Drawing, PalettesColorTheBytesOfSections)
{
    struct
    {
        // LOGPALETTE itself has room for one entry, and the other 255 follow directly behind it.
        LOGPALETTE palette { 0x300, 256, {} };
        PALETTEENTRY more[255] = {};
    } grey;
    // Three bytes set red, green and blue alike and leave the flags at zero. The greys run
    // backwards, from white at 0 to black at 255, so an index taken for a brightness would show.
    for (INT i = 0; i < 256; ++i)
        std::memset(grey.palette.palPalEntry + i, 255 - i, 3);
    const HPALETTE palette = CreatePalette(&grey.palette);
    const HDC eight = CreateCompatibleDC(nullptr);
    const HPALETTE before = SelectPalette(eight, palette, FALSE);
    RealizePalette(eight);
    PalettedInfo info { { sizeof(BITMAPINFOHEADER), 3, -1, 1, 8, BI_RGB }, {} };
    for (WORD i = 0; i < 256; ++i)
        info.indices[i] = i;
    void* bits = nullptr;
    const HBITMAP section =
        CreateDIBSection(eight, reinterpret_cast<BITMAPINFO*>(&info), DIB_PAL_COLORS, &bits, nullptr, 0);
    const HGDIOBJ noBitmap = SelectObject(eight, section);
    auto* bytes = static_cast<uint8_t*>(bits);
    bytes[1] = 255;
    bytes[2] = 0x80;
    // The untouched byte 0 is white, 255 is black, and 0x80 is 255 - 128 = 0x7F.
    EXPECT_TRUE(AlphaBlend(context, 0, 1, 3, 1, eight, 0, 0, 3, 1, kOpaque));
    EXPECT_EQ(pixel(0, 1), kWhite);
    EXPECT_EQ(pixel(1, 1), kBlack);
    EXPECT_EQ(pixel(2, 1), 0xFF7F7F7F);

    // What is drawn gets the nearest colour.
    const RECT first { 0, 0, 1, 1 };
    const HBRUSH brush = CreateSolidBrush(RGB(0x40, 0x40, 0x41));
    FillRect(eight, &first, brush);
    // The nearest grey is 0x40, which stands at 255 - 64 = 0xBF.
    EXPECT_EQ(bytes[0], 0xBF);
    DeleteObject(brush);
    // Bitmap and palette are taken out of the context before they are deleted.
    SelectObject(eight, noBitmap);
    SelectPalette(eight, before, FALSE);
    DeleteDC(eight);
    DeleteObject(section);
    DeleteObject(palette);
}

TEST_F(Drawing, TwoColorsBecomeTextAndGround)
{
    // The low byte comes first in memory and its highest bit is the leftmost pixel, so the row
    // begins with 0101. A 0 becomes the text colour, red, and a 1 the ground, blue.
    const WORD bits[] = { 0xFF5F };
    const Source mask(4, 1, 1, bits);
    SetTextColor(context, kRedColor);
    SetBkColor(context, kBlueColor);
    BitBlt(context, 0, 0, 4, 1, mask.context, 0, 0, SRCCOPY);
    EXPECT_EQ(rows()[0], "rbrb........");
    // The way back asks only for the ground.
    SetBkColor(context, kRedColor);
    // A pixel that equals the source's ground colour becomes 1 and the others 0, whatever their
    // colour: "rbrb" with a red ground gives 1010. Drawn back with black text, that is "r#r#".
    BitBlt(mask.context, 0, 0, 4, 1, context, 0, 0, SRCCOPY);
    SetTextColor(context, 0);
    BitBlt(context, 0, 1, 4, 1, mask.context, 0, 0, SRCCOPY);
    EXPECT_EQ(rows()[1], "r#r#........");
}

TEST_F(Drawing, IconsHaveAlphaOrAMask)
{
    // The colours of an icon are not multiplied by their alpha, unlike those for AlphaBlend: full
    // red with 0x80 gives the same pink over white. The flat one has the same alpha throughout, so
    // the mask decides there.
    const uint32_t smooth[] = { 0x80FF0000, 0x00FF0000, kBlue, kBlue };
    const uint32_t flat[] = { kRed, kRed, kBlue, kBlue };
    // Only one icon looks at the mask, which leaves out the second pixel.
    const WORD bits[] = { 0xFF40, 0xFF00 };
    const HBITMAP mask = CreateBitmap(2, 2, 1, 1, bits);
    for (auto [pixels, first, second] :
        { std::tuple { smooth, 0xFFFF7F7F, kWhite }, { flat, kRed, kWhite } }) {
        showWhite(4, 4);
        const HBITMAP colors = CreateBitmap(2, 2, 1, 32, pixels);
        ICONINFO info { TRUE, 0, 0, mask, colors };
        const HICON icon = CreateIconIndirect(&info);
        // The icon has pixels of its own, so the bitmap that it was made from may go before it is
        // drawn.
        DeleteObject(colors);
        EXPECT_TRUE(DrawIconEx(context, 0, 0, icon, 4, 4, 0, nullptr, DI_NORMAL));
        // Each pixel of the icon is drawn two by two, so these three places lie in its first, its
        // second and the lower left one.
        EXPECT_EQ(pixel(1, 1), first);
        EXPECT_EQ(pixel(2, 1), second);
        EXPECT_EQ(pixel(0, 2), kBlue);
        EXPECT_TRUE(DestroyIcon(icon));
        EXPECT_FALSE(DrawIconEx(context, 0, 0, icon, 4, 4, 0, nullptr, DI_NORMAL));
    }
    DeleteObject(mask);
}

TEST_F(Drawing, ResourcesAreLoadedInAnySize)
{
    static const StoredPicture picture;
    static const StoredIcon icon;
    // A whole picture has 40 bytes of header and 16 of pixels. The second entry ends after 50, in
    // the middle of the last pixels, and has to be refused.
    const ModuleResource resources[] = {
        { reinterpret_cast<const char*>(2), 5, std::as_bytes(std::span(&picture, 1)) },
        { reinterpret_cast<const char*>(2), 6, std::as_bytes(std::span(&picture, 1)).first(50) },
        { reinterpret_cast<const char*>(14), 5, std::as_bytes(std::span(kIconGroup)) },
        { reinterpret_cast<const char*>(3), 7, std::as_bytes(std::span(&icon, 1)) },
    };
    const ModuleRegistration registration(&picture, resources);
    const auto load = [&](UINT_PTR number, UINT kind, INT size) {
        return LoadImageW(
            registration.module(), reinterpret_cast<const WCHAR*>(number), kind, size, size, LR_DEFAULTCOLOR);
    };
    for (const INT size : { 0, 4 }) {
        const HBITMAP loaded = static_cast<HBITMAP>(load(5, IMAGE_BITMAP, size));
        const HGDIOBJ previous = SelectObject(context, loaded);
        // A size of 0 asks for the picture's own, two by two.
        EXPECT_EQ(rows().size(), size ? 4u : 2u);
        // The stored pixels have no alpha, so just their colours are compared. Red was stored last
        // and is on top.
        EXPECT_EQ(pixel(0, 0) & 0xFFFFFF, 0xFF0000u);
        EXPECT_EQ(pixel(0, size ? 2 : 1) & 0xFFFFFF, 0x0000FFu);
        SelectObject(context, previous);
        DeleteObject(loaded);
    }
    EXPECT_FALSE(load(6, IMAGE_BITMAP, 0));
    EXPECT_EQ(GetLastError(), ERROR_INVALID_PARAMETER);
    // There is an entry with the number 7, but of another type, so no bitmap is found under it.
    EXPECT_FALSE(load(7, IMAGE_BITMAP, 0));
    EXPECT_EQ(GetLastError(), ERROR_RESOURCE_NAME_NOT_FOUND);

    const HICON loaded = static_cast<HICON>(load(5, IMAGE_ICON, 4));
    // Without a size the icon is drawn as large as it was loaded, four by four. The lower row
    // shows only its blue left half, since the mask leaves out the rest.
    DrawIconEx(context, 0, 0, loaded, 0, 0, 0, nullptr, DI_NORMAL);
    EXPECT_EQ(rows()[1], "rrrr........");
    EXPECT_EQ(rows()[2], "bb..........");
    DestroyIcon(loaded);
}
