/*
 * Checks which pixels the GDI calls touch when they draw lines, shapes, paths, regions, patterns
 * and scrolled areas. The tests select pens and brushes, draw on the fixture's small bitmap and
 * compare the outcome with expected pixels. The outcome depends on the state of the context, above
 * all on the graphics mode, which decides whether right and bottom edges belong to a rectangle.
 * showWhite gives a clean bitmap in between but leaves that state alone.
 */
#include "tests/standins/windows/drawing/drawing_fixture.h"

#include "standins/windows/drawing.h"
#include "standins/windows/monitor.h"
#include "standins/windows/region_handles.h"

using testing::ElementsAre;

TEST_F(Drawing, LinesLeaveOutTheirLastPixel)
{
    const Tool pen(context, CreatePen(PS_SOLID, 1, 0));
    // Each pair is a target and the last pixel before it. On the way from (1, 1) to (7, 3), the
    // line has reached 1 + 5/3 at x = 6, about 2.67, which is row 3.
    for (auto [to, end] : { std::pair { POINT { 5, 1 }, POINT { 4, 1 } }, { { 1, 5 }, { 1, 4 } },
             { { 6, 6 }, { 5, 5 } }, { { 7, 3 }, { 6, 3 } } }) {
        showWhite(8, 8);
        MoveToEx(context, 1, 1, nullptr);
        LineTo(context, to.x, to.y);
        EXPECT_EQ(pixel(1, 1), kBlack);
        EXPECT_EQ(pixel(end.x, end.y), kBlack);
        EXPECT_EQ(pixel(to.x, to.y), kWhite);
        // And back.
        showWhite(8, 8);
        // The start is drawn and the target is not, so the two change roles on the way back.
        MoveToEx(context, to.x, to.y, nullptr);
        LineTo(context, 1, 1);
        EXPECT_EQ(pixel(to.x, to.y), kBlack);
        EXPECT_EQ(pixel(1, 1), kWhite);
    }
}

TEST_F(Drawing, FarAwayPlacesCostNothing)
{
    const Tool pen(context, CreatePen(PS_SOLID, 1, 0));
    // The line spans 4000000000 in either direction, more than a 32-bit INT can hold. It runs
    // where x equals y, so row 3 has just column 3.
    MoveToEx(context, -2000000000, -2000000000, nullptr);
    LineTo(context, 2000000000, 2000000000);
    EXPECT_EQ(rows()[3], "...#........");
    // The top of the ellipse is at 5, so row 4 still shows the line alone.
    Ellipse(context, -2000000000, 5, 2000000000, 2000000000);
    EXPECT_EQ(rows()[4], "....#.......");
    const RECT all { INT32_MIN, 7, INT32_MAX, INT32_MAX };
    FillRect(context, &all, static_cast<HBRUSH>(GetStockObject(BLACK_BRUSH)));
    EXPECT_EQ(rows()[7], "############");
}

TEST_F(Drawing, ShapesHaveAnOutlineAndAFilling)
{
    showWhite(12, 6);
    const Tool brush(context, CreateSolidBrush(kRedColor));
    const Tool pen(context, CreatePen(PS_SOLID, 1, 0));
    // Compatible mode leaves out the right and bottom edges, so this covers columns 0 to 4 and
    // rows 0 to 3. Advanced mode includes them, so the next one covers columns 6 to 11 and rows 0
    // to 4.
    Rectangle(context, 0, 0, 5, 4);
    SetGraphicsMode(context, GM_ADVANCED);
    Rectangle(context, 6, 0, 11, 4);
    EXPECT_THAT(rows(),
        ElementsAre(
            "#####.######", "#rrr#.#rrrr#", "#rrr#.#rrrr#", "#####.#rrrr#", "......######", "............"));

    showWhite(12, 6);
    const LOGBRUSH color { BS_SOLID, kBlueColor, 0 };
    // PS_INSIDEFRAME keeps the outline of two pixels within the rectangle, which leaves two by two
    // pixels for the filling.
    const Tool inner(context, ExtCreatePen(PS_GEOMETRIC | PS_INSIDEFRAME, 2, &color, 0, nullptr));
    Rectangle(context, 0, 0, 6, 6);
    // Without a pen the ellipse is nothing but its filling.
    SelectObject(context, GetStockObject(NULL_PEN));
    Ellipse(context, 6, 0, 12, 6);
    EXPECT_THAT(rows(),
        ElementsAre(
            "bbbbbb.rrrr.", "bbbbbbrrrrrr", "bbrrbbrrrrrr", "bbrrbbrrrrrr", "bbbbbbrrrrrr", "bbbbbb.rrrr."));
}

TEST_F(Drawing, EveryShapeGrowsWithTheScale)
{
    const Tool pen(context, CreatePen(PS_SOLID, 1, 0));
    const auto draw = [&] {
        MoveToEx(context, 0, 0, nullptr);
        LineTo(context, 4, 4);
        MoveToEx(context, 5, 4, nullptr);
        LineTo(context, 2, 4);
        Rectangle(context, 6, 1, 9, 4);
        const RECT area { 10, 2, 12, 5 };
        FillRect(context, &area, static_cast<HBRUSH>(GetStockObject(BLACK_BRUSH)));
    };
    draw();
    // useScale switches to advanced mode, so the small picture needs it too. Otherwise the
    // rectangles would differ in their edges.
    SetGraphicsMode(context, GM_ADVANCED);
    showWhite(12, 6);
    draw();
    const auto small = rows();
    showWhite(24, 12);
    useScale(2);
    draw();
    const auto large = rows();
    // Each pixel has to become a block of two by two: (7, 3) in the large picture is compared with
    // (3, 1) in the small one.
    for (std::size_t y = 0; y < large.size(); ++y)
        for (std::size_t x = 0; x < large[y].size(); ++x)
            EXPECT_EQ(large[y][x], small[y / 2][x / 2]) << x << ", " << y;
}

TEST_F(Drawing, WidePensDrawPaths)
{
    const LOGBRUSH color { BS_SOLID, 0, 0 };
    const Tool pen(context,
        ExtCreatePen(
            PS_GEOMETRIC | PS_INSIDEFRAME | PS_ENDCAP_SQUARE | PS_JOIN_MITER, 3, &color, 0, nullptr));
    const Tool brush(context, CreateSolidBrush(kRedColor));
    BeginPath(context);
    MoveToEx(context, 2, 3, nullptr);
    LineTo(context, 8, 3);
    // A path that is still being recorded cannot be widened, so EndPath has to come first.
    EXPECT_FALSE(WidenPath(context));
    EXPECT_TRUE(EndPath(context));
    // The square caps add half of the width of 3 at either end, so 2 to 8 becomes 0.5 to 9.5 and
    // fills columns 1 to 9. Across, the line takes rows 2 to 4.
    EXPECT_TRUE(WidenPath(context));
    // The filling comes from the red brush and not from the pen. It uses the path up, so the
    // second call has nothing to fill.
    EXPECT_TRUE(FillPath(context));
    EXPECT_FALSE(FillPath(context));
    EXPECT_THAT(rows(),
        ElementsAre("............", "............", ".rrrrrrrrr..", ".rrrrrrrrr..", ".rrrrrrrrr..",
            "............", "............", "............"));
}

TEST_F(Drawing, RegionsAreFilledAndFramed)
{
    const HRGN region = CreateRectRgn(1, 0, 7, 5);
    const HRGN more = CreateRectRgn(4, 3, 11, 7);
    CombineRgn(region, region, more, RGN_OR);
    const Tool brush(context, CreateSolidBrush(kRedColor));
    EXPECT_TRUE(PaintRgn(context, region));
    // The frame lies within the region, so it replaces the outermost red pixels and follows the
    // inner corners of the union too.
    EXPECT_TRUE(FrameRgn(context, region, static_cast<HBRUSH>(GetStockObject(BLACK_BRUSH)), 1, 1));
    EXPECT_THAT(rows(),
        ElementsAre(".######.....", ".#rrrr#.....", ".#rrrr#.....", ".#rrrr#####.", ".####rrrrr#.",
            "....#rrrrr#.", "....#######.", "............"));
    DeleteObject(region);
    DeleteObject(more);
}

TEST_F(Drawing, MixModesGoByTheirBits)
{
    // Lays down the lower colour as a plain copy, then paints the upper one over it in the given
    // mode. R2_COPYPEN has to be set first, since the call before has left its own mode behind.
    const auto mixed = [&](INT mode, uint32_t pen, uint32_t below) {
        const Tool under(context, CreateSolidBrush(RGB(below >> 16, below >> 8 & 0xFF, below & 0xFF)));
        SetROP2(context, R2_COPYPEN);
        const HRGN all = CreateRectRgn(0, 0, 1, 1);
        PaintRgn(context, all);
        const Tool over(context, CreateSolidBrush(RGB(pen >> 16, pen >> 8 & 0xFF, pen & 0xFF)));
        EXPECT_NE(SetROP2(context, mode), 0);
        PaintRgn(context, all);
        DeleteObject(all);
        return pixel(0, 0) & 0xFFFFFF;
    };
    // The green bytes, 0xCC and 0xAA, contain all four pairings of two bits. Merging the colours
    // gives 0xFFEE55 and XOR gives 0x0F6655. Complements also set the top byte, which the mask
    // below removes.
    constexpr uint32_t kPen = 0xF0CC00;
    constexpr uint32_t kBelow = 0xFFAA55;
    for (auto [mode, expected] :
        { std::pair { R2_COPYPEN, kPen }, { R2_MERGEPEN, kPen | kBelow }, { R2_NOTXORPEN, ~(kPen ^ kBelow) },
            { R2_MERGENOTPEN, ~kPen | kBelow }, { R2_NOTCOPYPEN, ~kPen }, { R2_XORPEN, kPen ^ kBelow },
            { R2_BLACK, 0u }, { R2_WHITE, ~0u }, { R2_NOT, ~kBelow }, { R2_NOP, kBelow } })
        EXPECT_EQ(mixed(mode, kPen, kBelow), expected & 0xFFFFFF) << mode;
    // The modes end with R2_WHITE, which is 16.
    EXPECT_EQ(SetROP2(context, 17), 0);
}

TEST_F(Drawing, PatternsStartAtTheBrushOrigin)
{
    const WORD bits[] = { 0xFF7F, 0xFFFF, 0xFFFF, 0xFFFF, 0xFFFF, 0xFFFF, 0xFFFF, 0xFFFF };
    const HBITMAP dot = CreateBitmap(8, 8, 1, 1, bits);
    const LOGBRUSH pattern { BS_PATTERN, 0, reinterpret_cast<UINT_PTR>(dot) };
    const HBRUSH brush = CreateBrushIndirect(&pattern);
    // The brush has its own copy of the pattern, so the bitmap can go before the brush is used.
    DeleteObject(dot);
    SetTextColor(context, kRedColor);
    SetBkColor(context, kBlueColor);
    // The tiles of 8 by 8 are laid out from (3, 1) and not from the corner of the rectangle, so
    // the dot shows in row 1 at columns 3 and 11.
    SetBrushOrgEx(context, 3, 1, nullptr);
    const RECT area { 2, 0, 12, 8 };
    EXPECT_TRUE(FillRect(context, &area, brush));
    EXPECT_THAT(rows(),
        ElementsAre("..bbbbbbbbbb", "..brbbbbbbbr", "..bbbbbbbbbb", "..bbbbbbbbbb", "..bbbbbbbbbb",
            "..bbbbbbbbbb", "..bbbbbbbbbb", "..bbbbbbbbbb"));
    DeleteObject(brush);
    EXPECT_FALSE(FillRect(context, &area, brush));
    // A system colour can stand in for a brush when its index plus one is passed as the handle.
    EXPECT_TRUE(FillRect(context, &area, reinterpret_cast<HBRUSH>(UINT_PTR { COLOR_WINDOW + 1 })));
    EXPECT_EQ(pixel(2, 0), kWhite);
}

TEST_F(Drawing, ScrollingTellsWhatIsMissing)
{
    const Tool brush(context, CreateSolidBrush(kRedColor));
    const HRGN region = CreateRectRgn(0, 0, 2, 8);
    PaintRgn(context, region);
    RECT bounds;
    // The region that was painted now receives the area nothing was moved into. Everything goes 3
    // to the right, so columns 0 to 2 are missing. The old pixels there are left alone, hence red
    // at 0 and 1 as well as at 3 and 4.
    EXPECT_TRUE(ScrollDC(context, 3, 0, nullptr, nullptr, region, &bounds));
    EXPECT_EQ(rows()[0], "rr.rr.......");
    EXPECT_EQ(bounds, (RECT { 0, 0, 3, 8 }));
    RECT inRegion;
    GetRgnBox(region, &inRegion);
    EXPECT_EQ(inRegion, bounds);
    DeleteObject(region);
}
