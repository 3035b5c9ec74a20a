/*
 * Draws through window, desktop and wrapper ports and reads the result back from WindowsDriver or
 * the device context. The same logical drawing runs at different scales, directly and through a
 * buffer, and the pictures are compared pixel by pixel; the other tests check coordinates, the
 * window's shape and what a saver puts back. A scale has to be set before the window is made,
 * because its place is turned into pixels then.
 */
#include "tests/framework/drawing/window_port_fixture.h"

#include "framework/drawing/image.h"
#include "framework/platform/temporary_gdi_matrix.h"
#include "standins/windows/painting.h"
#include "standins/windows/region_handles.h"
#include "standins/windows/window.h"

namespace Zalmo {
namespace {

const CBrush kRed(CColor(0xFF0000));
const CBrush kGreen(CColor(0x00FF00));
const CBrush kBlue(CColor(0x0000FF));
const CPen kThin;

class ScreenPort : public testing::Test
{
protected:
    ~ScreenPort() override { CService::destroyAll(); }

private:
    // Declared before process and so destroyed after it, when the destructor's body has already
    // destroyed the services.
    DrawingObjectsCheck m_check;

protected:
    ThemedProcess process;
};

// Something of everything that goes through the origin, the clip and the scale.
void drawScene(CSystemPort& port)
{
    const CFont font("Tahoma", 11);
    port.fillRect({ 2, 2, 30, 20 }, kRed);
    port.frameRect({ 4, 4, 27, 17 }, kThin);
    port.drawRect({ 40, 2, 60, 20 }, kGreen, kThin);
    port.fillFrame({ 2, 25, 30, 45 }, { 3, 3, 3, 3 }, kBlue);
    // Inversion depends on what is there, so this has to follow the fills and frames it crosses.
    port.invertRect({ 10, 10, 20, 35 });
    port.drawLine({ 40, 25 }, { 60, 25 }, kThin);
    port.drawLine({ 40, 45 }, { 40, 30 }, kThin);
    port.drawLine({ 50, 35 }, { 50, 35 }, CPen(kBlue, 5));
    port.drawLine({ 65, 30 }, { 90, 30 }, CPen(kRed, 5));
    port.frameRegion(CRegion(65, 35, 95, 45), CPen(kGreen, 2));
    port.drawText("&Hi", { 72, 50 }, font, HorizontalAlignment::Left, TextAnchor::LineTop, kTextHasMnemonic);
    port.drawWrappedText("A b", { 72, 62, 85, 80 }, font, kGreen, HorizontalAlignment::Center);
    {
        const CPortStateSaver saver(port);
        CRegion corner;
        // An L shape: 30 by 20 without its lower right part. The fill is far larger, so the blue
        // that appears shows the clip. The block ends before the copy, which counts on the old
        // origin and clip.
        corner.setRectMinusRect({ 2, 50, 32, 70 }, { 12, 60, 32, 70 });
        port.setOriginAndClip({ 5, 5 }, corner);
        EXPECT_EQ(port.getClip(), corner);
        port.fillRect({ 0, 0, 200, 200 }, kBlue);
    }
    port.copyBits(port, { 2, 2, 32, 22 }, { 40, 50, 70, 70 });
    const CRegion exposed = port.scroll({ 0, 0, 100, 22 }, 0, 3);
    EXPECT_EQ(exposed, CRegion(0, 0, 100, 3));
}

TEST_F(ScreenPort, DrawsEachUnitAsSquareOfAFineDisplay)
{
    const auto pictureAt = [](int32_t scale, auto draw) {
        const ScopedScale scaled(scale);
        PaintedWindow window({ 10, 10, 110, 90 });
        draw(window);
        return window.picture();
    };
    const WindowsDriver::Picture plain = pictureAt(1, drawScene);
    const WindowsDriver::Picture fine = pictureAt(2, drawScene);
    ASSERT_EQ(fine.width, 2 * plain.width);
    ASSERT_EQ(fine.height, 2 * plain.height);
    for (INT y = 0; y < fine.height; ++y) {
        for (INT x = 0; x < fine.width; ++x) {
            // Integer division sends fine pixels 6 and 7 to plain pixel 3. ASSERT stops at the
            // first difference instead of reporting up to 32,000.
            ASSERT_EQ(fine.pixels[static_cast<std::size_t>(y * fine.width + x)],
                plain.pixels[static_cast<std::size_t>(y / 2 * plain.width + x / 2)])
                << x << ", " << y;
        }
    }

    // As views do it that draw into a buffer first.
    const WindowsDriver::Picture buffered = pictureAt(2, [](CSystemPort& window) {
        const CRect bounds = window.getBounds();
        // The buffer is sized in pixels, twice the bounds, while the matrix lets drawScene go on
        // in logical units. The copy happens while the matrix is still set, so both its rectangles
        // are logical.
        CImage& buffer = CDrawTools::instance(true)->getOffscreenImage(
            CDrawTools::Offscreen::Buffered, { 0, 0, 2 * bounds.right, 2 * bounds.bottom });
        const stSetTemporaryGDIMatrix scaled(buffer.getDC(), 2);
        buffer.eraseRect(bounds);
        drawScene(buffer);
        window.copyBits(buffer, bounds, bounds);
    });
    EXPECT_EQ(buffered.pixels, fine.pixels);
}

TEST_F(ScreenPort, KnowsItsPlaceOnEveryDisplay)
{
    for (const double scale : { 1, 2 }) {
        const ScopedScale scaled(scale);
        PaintedWindow port({ 100, 50, 160, 90 });
        // Drawing point (10, 0) is now the client's corner, at (100, 50) on the screen, so x
        // differs by 90 between the two. Client coordinates take no notice of the origin.
        port.setOrigin({ 10, 0 });
        EXPECT_EQ(port.getDrawingBounds(), CRect(10, 0, 70, 40));
        EXPECT_EQ(port.getScreenBounds(), CRect(100, 50, 160, 90));
        EXPECT_EQ(port.drawingToScreen(CPoint(10, 0)), CPoint(100, 50));
        EXPECT_EQ(port.screenToDrawing(CDoubleRect(100.5, 50, 110, 60)), CDoubleRect(10.5, 0, 20, 10));
        EXPECT_EQ(port.clientToScreen(CRegion(0, 0, 5, 5)), CRegion(100, 50, 105, 55));
        EXPECT_EQ(port.screenToClient(CDoublePoint(100.5, 50)), CDoublePoint(0.5, 0));

        CRegion update;
        // Drops what opening the window left to paint, so the update region comes from the next
        // call alone.
        ValidateRgn(port.getHWND(), nullptr);
        ZalmoSDKWrapper::instance().InvalidateRect(port.getHWND(), nullptr, false);
        EXPECT_EQ(update.setFromUpdateRegion(port.getHWND(), false), SIMPLEREGION);
        EXPECT_EQ(update.getBounds(), port.getBounds());
    }
}

TEST_F(ScreenPort, HasTheShapeOfItsWindow)
{
    PaintedWindow port({ 100, 50, 200, 150 });
    EXPECT_EQ(port.getWindowRegion(), CRegion(port.getBounds()));

    // With a frame the client area begins elsewhere than the window.
    SetWindowLongPtrW(port.getHWND(), GWL_STYLE, WS_CAPTION | WS_VISIBLE);
    // SWP_FRAMECHANGED makes the system compute the client area again for the new style.
    SetWindowPos(port.getHWND(), nullptr, 0, 0, 0, 0, SWP_FRAMECHANGED | SWP_NOMOVE | SWP_NOSIZE);
    const CPoint client = port.getScreenOrigin();
    ASSERT_GT(client.y, 50);
    // The system owns the region from here on. It is measured from the window's corner: its right
    // edge is at 100 + 60 = 160 on the screen, less the client's origin.
    SetWindowRgn(port.getHWND(), CreateRectRgn(0, 0, 60, 60), FALSE);
    EXPECT_EQ(port.getWindowRegion(), CRegion(0, 0, 160 - client.x, 110 - client.y));
}

TEST_F(ScreenPort, GivesBackWhatWasSelected)
{
    PaintedWindow port({ 0, 0, 40, 40 });
    port.drawLine({ 5, 5 }, { 5, 5 }, kThin);
    EXPECT_EQ(GetCurrentObject(port.getDC(), OBJ_BRUSH), GetStockObject(NULL_BRUSH));
    port.setOrigin({ 5, 3 });
    {
        const CDCStateSaver saver(port);
        port.setFont(CFont("Tahoma", 20));
        port.setBrush(CBrush(kWhite, TransferMode::Xor));
        port.resetOrigin();
    }
    EXPECT_EQ(GetCurrentObject(port.getDC(), OBJ_BRUSH), GetStockObject(NULL_BRUSH));
    EXPECT_EQ(GetROP2(port.getDC()), R2_COPYPEN);
    POINT patterns;
    GetBrushOrgEx(port.getDC(), &patterns);
    // Patterns repeat every 8 pixels and move against the origin: -5 and -3 become 3 and 5. Below,
    // 10 - 1 = 9 becomes 1, and 2 - 1 stays 1.
    EXPECT_EQ(patterns.x, 3);
    EXPECT_EQ(patterns.y, 5);
    port.setOrigin({ 1, 1 });
    port.setPatternOrigin(10, 2);
    GetBrushOrgEx(port.getDC(), &patterns);
    EXPECT_EQ(patterns.x, 1);
    EXPECT_EQ(patterns.y, 1);
}

TEST_F(ScreenPort, DrawsNothingWithoutAContext)
{
    CWrapperPort port(nullptr);
    EXPECT_EQ(port.getBounds(), CRect());
    EXPECT_TRUE(port.getClip().isEmpty());
    port.fillOval({ 0, 0, 10, 10 }, kRed);
    port.drawText("a", {}, HorizontalAlignment::Left, TextAnchor::Baseline);
    EXPECT_EQ(port.getTextWidth("a"), 0);
}

TEST_F(ScreenPort, DragsInUnitsOfTheDisplay)
{
    const ScopedScale scaled(2);
    CDesktopPort port(CRect(20, 10, 60, 50));
    // Two units from 20 on become pixels 40 to 43, so 39 and 44 lie just outside.
    port.fillRect(port.screenToDrawing(CRect(20, 10, 22, 12)), kRed);
    const WindowsDriver::Picture screen = WindowsDriver::pictureOf(static_cast<HWND>(nullptr));
    const auto pixel = [&](INT x, INT y) {
        return screen.pixels[static_cast<std::size_t>(y * screen.width + x)] & 0xFFFFFF;
    };
    EXPECT_EQ(pixel(40, 20), 0xFF0000u);
    EXPECT_EQ(pixel(43, 23), 0xFF0000u);
    EXPECT_NE(pixel(39, 20), 0xFF0000u);
    EXPECT_NE(pixel(44, 20), 0xFF0000u);
}

}
}
