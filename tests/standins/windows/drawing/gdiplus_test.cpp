/*
 * Checks smooth drawing with the GDI+ calls on top of an ordinary device context. One graphics
 * object is set up over the fixture's context, along with a path, a red brush and a blue pen, and
 * all of them go before the context does. Tests fill and outline shapes and read the bitmap, where
 * "?" marks a blended pixel. Others check the status given for saved states, a lent context and
 * failures.
 */
#include "standins/windows/gdiplus.h"

#include "tests/standins/windows/drawing/drawing_fixture.h"

using testing::ElementsAre;

namespace {

// A test may replace the path, but has to leave a living one behind, since TearDown expects each
// deletion to succeed.
class SmoothDrawing : public Drawing
{
protected:
    // The base comes first, because the graphics object is made from its context.
    void SetUp() override
    {
        Drawing::SetUp();
        EXPECT_EQ(GdipCreateFromHDC(context, &graphics), Ok);
        EXPECT_EQ(GdipSetPageUnit(graphics, UnitPixel), Ok);
        EXPECT_EQ(GdipSetSmoothingMode(graphics, SmoothingModeHighQuality), Ok);
        EXPECT_EQ(GdipCreatePath(FillModeAlternate, &path), Ok);
        EXPECT_EQ(GdipCreateSolidFill(kRed, &brush), Ok);
        EXPECT_EQ(GdipCreatePen1(kBlue, 1, UnitWorld, &pen), Ok);
    }

    // The graphics object has to go before the base deletes the context it draws on.
    void TearDown() override
    {
        EXPECT_EQ(GdipDeletePen(pen), Ok);
        EXPECT_EQ(GdipDeleteBrush(brush), Ok);
        EXPECT_EQ(GdipDeletePath(path), Ok);
        EXPECT_EQ(GdipDeleteGraphics(graphics), Ok);
        Drawing::TearDown();
    }

    GpGraphics* graphics = nullptr;
    GpPath* path = nullptr;
    GpBrush* brush = nullptr;
    GpPen* pen = nullptr;
};

}

TEST_F(SmoothDrawing, StraightEdgesAreSharp)
{
    GdipAddPathRectangle(path, 1, 1, 6, 4);
    // In alternate mode, what lies inside both rectangles counts as outside. The second one
    // therefore cuts a hole at columns 3 and 4 of rows 2 and 3.
    GdipAddPathRectangle(path, 3, 2, 2, 2);
    EXPECT_EQ(GdipFillPath(graphics, brush, path), Ok);
    GdipDeletePath(path);
    GdipCreatePath(FillModeAlternate, &path);
    // The second line does not start where the first ends, so a side from (10, 1) to (10, 6) joins
    // them. Closing the figure adds the one from (8, 6) back to (8, 1).
    GdipAddPathLine(path, 8, 1, 10, 1);
    GdipAddPathLine(path, 10, 6, 8, 6);
    GdipClosePathFigure(path);
    EXPECT_EQ(GdipDrawPath(graphics, pen, path), Ok);
    EXPECT_THAT(rows(),
        ElementsAre("............", ".rrrrrr.bbb.", ".rr..rr.b.b.", ".rr..rr.b.b.", ".rrrrrr.b.b.",
            "........b.b.", "........bbb.", "............"));

    GpBrush* half;
    // Black with an alpha of 128 leaves 127 of the 255 of white, which is 0x7F in each colour. The
    // square runs from -1 to 1, so (0, 0) is the one pixel of the bitmap it covers.
    GdipCreateSolidFill(0x80000000, &half);
    EXPECT_EQ(GdipFillRectangleI(graphics, half, -1, -1, 2, 2), Ok);
    EXPECT_EQ(pixel(0, 0), 0xFF7F7F7F);
    EXPECT_EQ(pixel(1, 0), kWhite);
    GdipDeleteBrush(half);
}

TEST_F(SmoothDrawing, ShapesReachTheirOutline)
{
    GpPen* redPen;
    // The outline has the same red as the filling, so a gap between them would show as a mixed
    // pixel. Only the slanted corners are expected to be mixed.
    GdipCreatePen1(kRed, 1, UnitWorld, &redPen);
    // A square without its corners.
    constexpr GpPointF kCorners[] = { { 2, 1 }, { 6, 1 }, { 7, 2 }, { 7, 6 }, { 6, 7 }, { 2, 7 }, { 1, 6 },
        { 1, 2 } };
    // Seven lines join the eight corners, and closing the figure adds the last side.
    for (std::size_t i = 1; i < std::size(kCorners); ++i)
        GdipAddPathLine(path, kCorners[i - 1].X, kCorners[i - 1].Y, kCorners[i].X, kCorners[i].Y);
    GdipClosePathFigure(path);
    EXPECT_EQ(GdipFillPath(graphics, brush, path), Ok);
    EXPECT_EQ(GdipDrawPath(graphics, redPen, path), Ok);
    GdipDeletePen(redPen);
    EXPECT_THAT(rows(),
        ElementsAre("............", ".??rrr??....", ".?rrrrr?....", ".rrrrrrr....", ".rrrrrrr....",
            ".rrrrrrr....", ".?rrrrr?....", ".??rrr??...."));
}

TEST_F(SmoothDrawing, CurvesAreSmoothUnlessNobodyWantsThat)
{
    const auto hasMixedColors = [&] {
        // The graphics object draws on the bitmap the context holds at the time, so a fresh one
        // can be put under it.
        showWhite(12, 12);
        GdipFillEllipse(graphics, brush, 0, 0, 11, 11);
        EXPECT_EQ(pixel(5, 5), kRed);
        EXPECT_EQ(pixel(0, 0), kWhite);
        for (const std::string& row : rows())
            if (row.find('?') != std::string::npos)
                return true;
        return false;
    };
    EXPECT_TRUE(hasMixedColors());
    GraphicsState state = 0;
    EXPECT_EQ(GdipSaveGraphics(graphics, &state), Ok);
    GdipSetSmoothingMode(graphics, SmoothingModeNone);
    EXPECT_FALSE(hasMixedColors());
    // Restoring brings the smoothing back and uses the saved state up, so the same state is
    // refused below.
    EXPECT_EQ(GdipRestoreGraphics(graphics, state), Ok);
    EXPECT_TRUE(hasMixedColors());
    EXPECT_EQ(GdipRestoreGraphics(graphics, state), InvalidParameter);
}

TEST_F(SmoothDrawing, FollowsTheTransformOfTheContext)
{
    // The transform counts although it is set after the graphics object was made. The rectangle
    // from 1 to 3 becomes 2 to 6 and, less the origin of 2, columns 0 to 3.
    useScale(2);
    SetWindowOrgEx(context, 2, 0, nullptr);
    GdipFillRectangleI(graphics, brush, 1, 0, 2, 1);
    // The ends lie in the middle of logical pixels: 1.5 and 4.5 become 3 and 9, and less the
    // origin 1 and 7, so columns 1 to 6 are blue. The width of 1 becomes the two rows 4 and 5.
    GdipAddPathLine(path, 1, 2, 4, 2);
    GdipDrawPath(graphics, pen, path);
    EXPECT_EQ(rows()[1], "rrrr........");
    // A line is as wide as one logical pixel, and ends in the middle of the last.
    EXPECT_EQ(rows()[4], ".bbbbbb.....");
    EXPECT_EQ(rows()[5], ".bbbbbb.....");
    EXPECT_EQ(rows()[6], "............");
}

TEST_F(SmoothDrawing, TheContextIsLent)
{
    HDC lent = nullptr;
    EXPECT_EQ(GdipGetDC(graphics, &lent), Ok);
    EXPECT_EQ(lent, context);
    // While its context is lent, the graphics object neither draws nor flushes. Giving the context
    // back ends that, and it can be given back just once.
    EXPECT_EQ(GdipFillRectangleI(graphics, brush, 0, 0, 1, 1), ObjectBusy);
    EXPECT_EQ(GdipFlush(graphics, FlushIntentionSync), ObjectBusy);
    EXPECT_EQ(GdipReleaseDC(graphics, lent), Ok);
    EXPECT_EQ(GdipReleaseDC(graphics, lent), InvalidParameter);
    EXPECT_EQ(GdipFillRectangleI(graphics, brush, 0, 0, 1, 1), Ok);
}

TEST_F(SmoothDrawing, FailuresAreAnswered)
{
    GpPath* deleted;
    GdipCreatePath(FillModeAlternate, &deleted);
    GdipDeletePath(deleted);
    // A deleted path is refused wherever it is passed, be it to delete it again, to fill it or to
    // add to it.
    EXPECT_EQ(GdipDeletePath(deleted), InvalidParameter);
    EXPECT_EQ(GdipFillPath(graphics, brush, deleted), InvalidParameter);
    EXPECT_EQ(GdipAddPathLine(deleted, 0, 0, 1, 1), InvalidParameter);
    EXPECT_EQ(GdipFillPath(graphics, nullptr, path), InvalidParameter);
    // A pen is no brush.
    EXPECT_EQ(GdipFillPath(graphics, reinterpret_cast<GpBrush*>(pen), path), InvalidParameter);
    GpGraphics* none = nullptr;
    EXPECT_EQ(GdipCreateFromHDC(nullptr, &none), InvalidParameter);

    // The failure is meant for one drawing: that one gives the chosen status and leaves the bitmap
    // alone, and the next one succeeds.
    WindowsDriver::failNextSmoothDrawing(OutOfMemory);
    EXPECT_EQ(GdipFillRectangleI(graphics, brush, 0, 0, 1, 1), OutOfMemory);
    EXPECT_EQ(pixel(0, 0), kWhite);
    EXPECT_EQ(GdipFillRectangleI(graphics, brush, 0, 0, 1, 1), Ok);
    EXPECT_EQ(pixel(0, 0), kRed);
}
