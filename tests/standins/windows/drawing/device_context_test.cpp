/*
 * Checks what device contexts keep and answer: coordinates, clipping, selected objects, and their
 * replies to bad handles. The first tests draw on the fixture's memory bitmap and read it back as
 * rows of characters. The later ones make windows, let pump() deal with their messages, draw
 * through window or screen contexts and read single pixels of the whole screen. Order matters
 * here: what was selected, released or deleted earlier decides what the next call answers.
 */
#include "standins/windows/device_context.h"

#include "tests/standins/windows/drawing/drawing_fixture.h"
#include "tests/standins/windows/recorder.h"

#include "standins/windows/drawing.h"
#include "standins/windows/errors.h"
#include "standins/windows/painting.h"
#include "standins/windows/region_handles.h"
#include "standins/windows/text_drawing.h"

// The scale comes first, then the window origin is taken off and the viewport origin added. For x,
// 2 and 4 become 4 and 8, then 2 and 6, then 3 and 7. For y, 3 and 4 become 6 and 8, then 2 and 4.
// So columns 3 to 6 of rows 2 and 3 are black.
TEST_F(Drawing, CoordinatesGoThroughTransformAndOrigins)
{
    useScale(2);
    SetWindowOrgEx(context, 2, 4, nullptr);
    SetViewportOrgEx(context, 1, 0, nullptr);
    const RECT area { 2, 3, 4, 4 };
    FillRect(context, &area, static_cast<HBRUSH>(GetStockObject(BLACK_BRUSH)));
    EXPECT_THAT(rows(),
        testing::ElementsAre("............", "............", "...####.....", "...####.....", "............",
            "............", "............", "............"));

    // Only what has been drawn on has a size.
    SIZE extent;
    EXPECT_TRUE(GetViewportExtEx(context, &extent));
    EXPECT_EQ(extent, (SIZE { 12, 8 }));
}

TEST_F(Drawing, TransformsOnlyScaleAndMove)
{
    XFORM read;
    EXPECT_TRUE(GetWorldTransform(context, &read));
    EXPECT_EQ(read.eM11, 1);
    const XFORM twice { 2, 0, 0, 2, 0, 0 };
    // Compatible mode refuses a world transform, so the context has to be switched to advanced
    // mode first.
    EXPECT_FALSE(SetWorldTransform(context, &twice));
    EXPECT_EQ(SetGraphicsMode(context, GM_ADVANCED), GM_COMPATIBLE);
    EXPECT_TRUE(SetWorldTransform(context, &twice));
    // The way back is barred while the transform is not the identity. A success would give the
    // previous mode, so 0 means failure.
    EXPECT_EQ(SetGraphicsMode(context, GM_COMPATIBLE), 0);
    // A quarter turn, a scale of zero and a mirrored x axis are refused. The doubling set before
    // stays in place, as eM22 shows below.
    for (const XFORM& refused : { XFORM { 0, 1, -1, 0, 0, 0 }, { 0, 0, 0, 0, 0, 0 }, { -1, 0, 0, 1, 0, 0 } })
        EXPECT_FALSE(SetWorldTransform(context, &refused));
    EXPECT_TRUE(GetWorldTransform(context, &read));
    EXPECT_EQ(read.eM22, 2);
}

TEST_F(Drawing, ClipRegionsAreCopiedPixels)
{
    useScale(2);
    const HRGN clip = CreateRectRgn(1, 1, 3, 2);
    // GetClipRgn fills a region that exists already, so an empty one is made to receive the
    // answer. It gives 0 for no clipping, 1 for a copied region and -1 for failure.
    const HRGN region = CreateRectRgn(9, 9, 9, 9);
    EXPECT_EQ(GetClipRgn(context, region), 0);
    EXPECT_EQ(SelectClipRgn(context, clip), SIMPLEREGION);
    // The context has its own copy, so the region can go at once without changing the clipping.
    DeleteObject(clip);
    EXPECT_EQ(GetClipRgn(context, region), 1);
    RECT bounds;
    GetRgnBox(region, &bounds);
    EXPECT_EQ(bounds, (RECT { 1, 1, 3, 2 }));

    // The scale does not touch the clipping, which stays at 1 to 3 by 1 to 2 in pixels. Of this
    // much larger fill only columns 1 and 2 of row 1 come through.
    const RECT all { 0, 0, 100, 100 };
    const auto black = static_cast<HBRUSH>(GetStockObject(BLACK_BRUSH));
    FillRect(context, &all, black);
    EXPECT_EQ(rows()[1], ".##.........");
    EXPECT_EQ(rows()[2], "............");
    SelectClipRgn(context, nullptr);
    FillRect(context, &all, black);
    EXPECT_EQ(rows()[2], "############");
    DeleteObject(region);
    EXPECT_EQ(GetClipRgn(context, region), -1);
}

TEST_F(Drawing, DeletedObjectsServeWhoeverHasThem)
{
    const HBRUSH brush = CreateSolidBrush(kRedColor);
    const HGDIOBJ before = SelectObject(context, brush);
    // A brush deleted while selected serves the context until another takes its place. The next
    // line still gets its handle back as the previous object, and after that it can no longer be
    // selected.
    EXPECT_TRUE(DeleteObject(brush));
    EXPECT_EQ(SelectObject(context, before), brush);
    EXPECT_EQ(SelectObject(context, brush), nullptr);
    EXPECT_EQ(GetCurrentObject(context, OBJ_BRUSH), before);
    // Deleting a stock object reports success but takes nothing away, so the context still has a
    // font.
    EXPECT_TRUE(DeleteObject(GetStockObject(SYSTEM_FONT)));
    EXPECT_NE(GetCurrentObject(context, OBJ_FONT), nullptr);
}

TEST_F(Drawing, HandlesThatAreNoneFail)
{
    const HDC deleted = CreateCompatibleDC(context);
    EXPECT_TRUE(DeleteDC(deleted));
    const HPEN pen = CreatePen(PS_SOLID, 1, 0);
    // A pen is no context either.
    for (const HDC none : { HDC {}, deleted, reinterpret_cast<HDC>(pen) }) {
        // Each round starts without an error, so that a code left by the round before cannot
        // satisfy the check at the end.
        SetLastError(ERROR_SUCCESS);
        // The sevens mark the outputs. They have to be there still once the calls have failed.
        XFORM transform { 7 };
        SIZE size { 7, 7 };
        TEXTMETRICW metrics { 7 };
        RECT area { 0, 0, 5, 5 };
        EXPECT_FALSE(DeleteDC(none));
        EXPECT_FALSE(GetWorldTransform(none, &transform));
        EXPECT_FALSE(GetViewportExtEx(none, &size));
        EXPECT_FALSE(GetTextMetricsW(none, &metrics));
        EXPECT_EQ(SetTextColor(none, 0), CLR_INVALID);
        EXPECT_EQ(SetROP2(none, R2_COPYPEN), 0);
        EXPECT_EQ(SelectObject(none, pen), nullptr);
        EXPECT_FALSE(Rectangle(none, 0, 0, 5, 5));
        EXPECT_EQ(FillRect(none, &area, static_cast<HBRUSH>(GetStockObject(BLACK_BRUSH))), 0);
        EXPECT_EQ(DrawTextW(none, u"text", -1, &area, 0), 0);
        // One bad context is enough to fail, whether it is the source or the target.
        EXPECT_FALSE(BitBlt(context, 0, 0, 5, 5, none, 0, 0, SRCCOPY));
        EXPECT_FALSE(BitBlt(none, 0, 0, 5, 5, context, 0, 0, SRCCOPY));
        EXPECT_EQ(CreateCompatibleBitmap(none, 5, 5), nullptr);
        EXPECT_EQ(GetLastError(), ERROR_INVALID_HANDLE);
        EXPECT_EQ(transform.eM11, 7);
        EXPECT_EQ(size.cx, 7);
        EXPECT_EQ(metrics.tmHeight, 7);
    }
    // Contexts go through DeleteDC and are refused here, even when they are alive.
    EXPECT_FALSE(DeleteObject(reinterpret_cast<HGDIOBJ>(context)));
    DeleteObject(pen);
}

TEST_F(Drawing, KindsOfObjectsAreCounted)
{
    // Counts are compared with those from before, since the fixture already holds a context.
    const std::size_t pens = countGdiObjects(GdiKind::Pen);
    const std::size_t contexts = countGdiObjects(GdiKind::Context);
    const HPEN pen = CreatePen(PS_SOLID, 1, 0);
    EXPECT_EQ(countGdiObjects(GdiKind::Pen), pens + 1);
    EXPECT_EQ(countGdiObjects(GdiKind::Context), contexts);
    DeleteObject(pen);
}

TEST(DeviceContext, MonitorsAnswerForThemselves)
{
    // The first monitor keeps its defaults. The second spans 1920 to 4480, which makes the 2560
    // pixels of HORZRES below.
    WindowsDriver::setMonitors({ {},
        { .area = { 1920, 0, 4480, 1440 }, .dotsPerInch = { 192, 192 }, .deviceName = u"\\\\.\\DISPLAY2" } });
    const HDC context = CreateICW(u"\\\\.\\DISPLAY2", nullptr, nullptr, nullptr);
    EXPECT_EQ(GetDeviceCaps(context, LOGPIXELSX), 192);
    EXPECT_EQ(GetDeviceCaps(context, HORZRES), 2560);
    EXPECT_EQ(GetDeviceCaps(context, BITSPIXEL), 32);
    EXPECT_TRUE(DeleteDC(context));
    EXPECT_EQ(CreateICW(u"\\\\.\\DISPLAY3", nullptr, nullptr, nullptr), nullptr);
    EXPECT_EQ(CreateDCW(u"PRINTER", nullptr, nullptr, nullptr), nullptr);
    // No fixture tidies up here, so the test itself has to take its monitors away.
    WindowsDriver::setMonitors({});
}

namespace {

constexpr uint32_t kBlackPixel = 0xFF000000;

// Adds reading and blackening to the windows that Recorder makes. Positions read are those of the
// screen: "main" starts at (100, 100), so (105, 105) lies five pixels into it.
class WindowContexts : public Recorder
{
protected:
    // A null window stands for the whole screen. Its pixels lie row by row, so y full rows are
    // skipped before x is added.
    static uint32_t screenPixel(INT x, INT y)
    {
        const auto screen = WindowsDriver::pictureOf(HWND {});
        return screen.pixels[static_cast<std::size_t>(y) * screen.width + x];
    }

    // The rectangle is larger than the windows drawn on, so a pixel of theirs that keeps its
    // colour was held back by clipping.
    static void blacken(HDC context)
    {
        const RECT all { 0, 0, 1000, 1000 };
        FillRect(context, &all, static_cast<HBRUSH>(GetStockObject(BLACK_BRUSH)));
    }
};

}

TEST_F(WindowContexts, DrawOnWhatCanBeSeen)
{
    // WS_CLIPCHILDREN keeps drawing on the parent off its visible child. The child starts at 10,
    // so (115, 115) belongs to it and (105, 105) does not.
    const HWND main = make("main", WS_POPUP | WS_VISIBLE | WS_CLIPCHILDREN);
    const HWND child = make("child", WS_CHILD | WS_VISIBLE, { 10, 10, 50, 50 }, main);
    pump();
    const HDC context = GetDC(main);
    blacken(context);
    EXPECT_EQ(screenPixel(105, 105), kBlackPixel);
    EXPECT_NE(screenPixel(115, 115), kBlackPixel);
    // The window shows more of itself while the context lives.
    ShowWindow(child, SW_HIDE);
    blacken(context);
    EXPECT_EQ(screenPixel(115, 115), kBlackPixel);
    // A context from GetDC is given back with ReleaseDC, for the window it came from, and just
    // once.
    EXPECT_FALSE(DeleteDC(context));
    EXPECT_EQ(ReleaseDC(child, context), 0);
    EXPECT_EQ(ReleaseDC(main, context), 1);
    EXPECT_EQ(ReleaseDC(main, context), 0);

    // A context can still be used and released after its window has gone, but no new one can be
    // had.
    const HDC orphan = GetDC(main);
    DestroyWindow(main);
    blacken(orphan);
    EXPECT_EQ(GetDC(main), nullptr);
    EXPECT_EQ(ReleaseDC(main, orphan), 1);
}

TEST_F(WindowContexts, OfTheirOwnKeepTheirState)
{
    // Taken before the class and the window exist, so that the equal count at the end shows that
    // the window's own context went with it.
    const std::size_t before = countGdiObjects();
    const WNDCLASSW description { .style = CS_OWNDC, .lpfnWndProc = DefWindowProcW, .lpszClassName = u"Own" };
    RegisterClassW(&description);
    const HWND window = CreateWindowExW(
        0, u"Own", u"", WS_POPUP | WS_VISIBLE, 0, 0, 100, 100, nullptr, nullptr, nullptr, nullptr);
    const HDC context = GetDC(window);
    SetTextColor(context, RGB(1, 2, 3));
    EXPECT_EQ(ReleaseDC(window, context), 1);
    // With CS_OWNDC the window has a lasting context. Releasing it neither ends nor resets it, so
    // the same handle and text colour come back.
    EXPECT_EQ(GetDC(window), context);
    EXPECT_EQ(GetTextColor(context), RGB(1, 2, 3));

    // Painting is held to what is due, and only painting.
    pump();
    // Waiting messages are handled first, so that just these ten by ten pixels are due. The window
    // sits at the origin of the screen, which puts (5, 5) inside them and (15, 15) outside.
    const RECT due { 0, 0, 10, 10 };
    InvalidateRect(window, &due, FALSE);
    PAINTSTRUCT paint;
    EXPECT_EQ(BeginPaint(window, &paint), context);
    blacken(context);
    EXPECT_EQ(screenPixel(5, 5), kBlackPixel);
    EXPECT_NE(screenPixel(15, 15), kBlackPixel);
    // EndPaint lifts the restriction, and the same handle reaches the whole window again.
    EndPaint(window, &paint);
    blacken(context);
    EXPECT_EQ(screenPixel(15, 15), kBlackPixel);

    // The context that includes the frame is a separate one, even for a window with its own.
    const HDC frame = GetWindowDC(window);
    EXPECT_NE(frame, context);
    ReleaseDC(window, frame);
    DestroyWindow(window);
    EXPECT_EQ(GetTextColor(context), CLR_INVALID);
    UnregisterClassW(u"Own", nullptr);
    EXPECT_EQ(countGdiObjects(), before);
}

TEST_F(WindowContexts, OfTheScreenDrawOverEverything)
{
    make("main", WS_POPUP | WS_VISIBLE);
    pump();
    const HDC screen = CreateDCW(u"DISPLAY", nullptr, nullptr, nullptr);
    const uint32_t before = screenPixel(105, 105);
    const HRGN area = CreateRectRgn(100, 100, 110, 110);
    // R2_NOT inverts what is there and ignores the brush, so painting twice brings the old pixels
    // back. Alpha stays opaque, which is why the expected value gets its top byte set again:
    // 0xFFFFFFFF would become 0xFF000000.
    SetROP2(screen, R2_NOT);
    PaintRgn(screen, area);
    EXPECT_EQ(screenPixel(105, 105), ~before | kBlackPixel);
    PaintRgn(screen, area);
    EXPECT_EQ(screenPixel(105, 105), before);
    DeleteObject(area);
    EXPECT_TRUE(DeleteDC(screen));
}

TEST_F(WindowContexts, WhatIsWrittenOnABitmapCanBeReadInTheWindow)
{
    const HWND main = make("main", WS_POPUP | WS_VISIBLE);
    pump();
    const HDC context = GetDC(main);
    const HDC buffer = CreateCompatibleDC(context);
    const HBITMAP bitmap = CreateCompatibleBitmap(context, 100, 20);
    const HGDIOBJ before = SelectObject(buffer, bitmap);
    // Logical x of -5 is now column 0 of the bitmap, so text written at 0 starts in column 5. The
    // copy below reads from -5 and so takes the whole bitmap.
    SetWindowOrgEx(buffer, -5, 0, nullptr);
    TextOutW(buffer, 0, 0, u"Close", 5);
    EXPECT_FALSE(WindowsDriver::findText(main, u"Close"));
    BitBlt(context, 50, 30, 100, 20, buffer, -5, 0, SRCCOPY);
    // The text travels with the copied pixels. The window starts at (100, 100), the copy at (50,
    // 30) within it and the text 5 further right. The point found lies 17 and 6 into the text,
    // which makes (172, 136).
    EXPECT_EQ(WindowsDriver::findText(main, u"Close"), (POINT { 100 + 50 + 5 + 17, 100 + 30 + 6 }));
    // Text that has been painted over no longer counts as shown.
    blacken(context);
    EXPECT_FALSE(WindowsDriver::findText(main, u"Close"));
    // The earlier bitmap goes back first, so that the new one is selected nowhere when it is
    // deleted.
    SelectObject(buffer, before);
    DeleteObject(bitmap);
    DeleteDC(buffer);
    ReleaseDC(main, context);
}
