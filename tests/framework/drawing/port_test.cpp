/*
 * Draws with a port in memory and checks the pixels, from origins, shapes, lines and edges to
 * scrolling, pictures and text. Expected places are worked out by hand, with rectangles whose
 * right and bottom lie just outside what is drawn. Most tests get a new white port of 40 x 40
 * pixels from the fixture, so they do not depend on each other. The last one draws on a desktop of
 * two monitors instead, and has to set up and clear away its surroundings itself.
 */
#include "tests/framework/drawing/port_fixture.h"

#include "framework/core/process/environment.h"
#include "framework/drawing/icon_handle.h"
#include "standins/windows/cursor.h"
#include "standins/windows/module_registration.h"
#include "standins/windows/modules.h"

namespace Zalmo {
namespace {

const CBrush kRed(CColor(0xFF0000));
const CBrush kGreen(CColor(0x00FF00));
const CBrush kBlue(CColor(0x0000FF));

using Port = PortTest;

TEST_F(Port, CountsFromItsOrigin)
{
    // The origin is the drawing coordinate of the port's top left pixel. With 100, 50 there, the
    // point 110, 60 is the pixel 10, 10.
    port.setOrigin({ 100, 50 });
    EXPECT_EQ(port.getDrawingBounds(), CRect(100, 50, 140, 90));
    port.fillRect({ 110, 60, 112, 62 }, kRed);
    EXPECT_EQ(drawnArea(), CRect(10, 10, 12, 12));
    CPoint point(110, 60);
    CRect rect(110, 60, 112, 62);
    CRegion region(rect);
    port.drawingToLocal(point);
    port.drawingToLocal(rect);
    port.drawingToLocal(region);
    EXPECT_EQ(point, CPoint(10, 10));
    EXPECT_EQ(rect, drawnArea());
    EXPECT_EQ(region, CRegion(rect));
    {
        // Saves the origin and the clip together; both are back when the block ends. Inside it the
        // clip counts from the reset origin.
        CPortStateSaver saver(port);
        port.resetOrigin();
        port.setClip(CRegion(0, 0, 1, 1));
        EXPECT_EQ(port.getClip().getBounds(), CRect(0, 0, 1, 1));
    }
    EXPECT_EQ(port.getOrigin(), CPoint(100, 50));
    EXPECT_EQ(port.getClip().getBounds(), port.getDrawingBounds());
    // Subtracts from the origin: 100, 50 less 100, 0 leaves 0, 50.
    port.moveOriginBack({ 100, 0 });
    EXPECT_EQ(port.getOrigin(), CPoint(0, 50));
    port.resetOriginAndClip();
    EXPECT_EQ(port.getOrigin(), CPoint());
    EXPECT_EQ(port.getClip(), CRegion(port.getBounds()));
}

// With the tools of the port and with given ones.
TEST_F(Port, DrawsEveryShapeInEveryWay)
{
    constexpr CRect rect(5, 5, 35, 35);
    constexpr CSystemPort::Corner corner { 4 };
    const CRegion region(rect);
    const CPen pen(CColor(0x00FF00));
    struct Way
    {
        // The four are in the same order in every row below, and the trace numbers them from 0 to
        // 3.
        std::function<void()> rect, oval, roundRect, region;
        // Of the middle and of the left edge; the ground is red.
        uint32_t inside, edge;
    };
    // The ways go in pairs, first with given tools and then with those of the port. Inverting
    // comes last and has no tools: red 0xFF0000 turns into 0x00FFFF.
    const Way ways[] = {
        { [&] { port.fillRect(rect, kBlue); }, [&] { port.fillOval(rect, kBlue); },
            [&] { port.fillRoundRect(rect, corner, kBlue); }, [&] { port.fillRegion(region, kBlue); },
            0x0000FF, 0x0000FF },
        { [&] { port.paintRect(rect); }, [&] { port.paintOval(rect); },
            [&] { port.paintRoundRect(rect, corner); }, [&] { port.paintRegion(region); }, 0x0000FF,
            0x0000FF },
        { [&] { port.frameRect(rect, pen); }, [&] { port.frameOval(rect, pen); },
            [&] { port.frameRoundRect(rect, corner, pen); }, [&] { port.frameRegion(region, pen); }, 0xFF0000,
            0x00FF00 },
        { [&] { port.frameRect(rect); }, [&] { port.frameOval(rect); },
            [&] { port.frameRoundRect(rect, corner); }, [&] { port.frameRegion(region); }, 0xFF0000,
            0x00FF00 },
        { [&] { port.drawRect(rect, kBlue, pen); }, [&] { port.drawOval(rect, kBlue, pen); },
            [&] { port.drawRoundRect(rect, corner, kBlue, pen); },
            [&] { port.drawRegion(region, kBlue, pen); }, 0x0000FF, 0x00FF00 },
        { [&] { port.drawRect(rect); }, [&] { port.drawOval(rect); },
            [&] { port.drawRoundRect(rect, corner); }, [&] { port.drawRegion(region); }, 0x0000FF, 0x00FF00 },
        { [&] { port.eraseRect(rect, kBlue); }, [&] { port.eraseOval(rect, kBlue); },
            [&] { port.eraseRoundRect(rect, corner, kBlue); }, [&] { port.eraseRegion(region, kBlue); },
            0x0000FF, 0x0000FF },
        { [&] { port.eraseRect(rect); }, [&] { port.eraseOval(rect); },
            [&] { port.eraseRoundRect(rect, corner); }, [&] { port.eraseRegion(region); }, 0xFFFFFF,
            0xFFFFFF },
        { [&] { port.invertRect(rect); }, [&] { port.invertOval(rect); },
            [&] { port.invertRoundRect(rect, corner); }, [&] { port.invertRegion(region); }, 0x00FFFF,
            0x00FFFF },
    };
    for (const Way& way : ways) {
        for (const auto* draw : { &way.rect, &way.oval, &way.roundRect, &way.region }) {
            SCOPED_TRACE(testing::Message() << &way - ways << ", " << draw - &way.rect);
            // The ground and the tools are set again before each shape, because drawing with a
            // given brush changes the one that the port keeps.
            port.fillRect(port.getBounds(), kRed);
            port.setBrushAndPen(kBlue, pen);
            port.setBackground(CBrush(kWhite));
            (*draw)();
            EXPECT_EQ(pixel(20, 20), way.inside);
            // Halfway down, even the oval and the rounded rectangle reach the left edge, so one
            // place serves the four shapes. The pixel at 3 lies outside them and must stay red.
            EXPECT_EQ(pixel(5, 20), way.edge);
            EXPECT_EQ(pixel(3, 20), 0xFF0000u);
        }
    }
}

TEST_F(Port, DrawsLinesToTheirLastPixel)
{
    const struct
    {
        // GDI leaves out the last pixel of a line, but the port must include it: from 10 to 20
        // covers 11 pixels and ends at 21. A line without length still gives a dot as wide as the
        // pen, here 3 x 3 around its point.
        CPoint to;
        int32_t width;
        CRect drawn;
    } cases[] = {
        { { 20, 10 }, 1, { 10, 10, 21, 11 } },
        { { 10, 4 }, 1, { 10, 4, 11, 11 } },
        { { 14, 18 }, 1, { 10, 10, 15, 19 } },
        { { 10, 10 }, 3, { 9, 9, 12, 12 } },
    };
    for (const auto& [to, width, drawn] : cases) {
        port.eraseRect(port.getBounds(), CBrush(kWhite));
        port.drawLine({ 10, 10 }, to, CPen(kBlack, width));
        EXPECT_EQ(drawnArea(), drawn) << to.x << ", " << to.y;
    }
}

TEST_F(Port, KeepsWhatItHasDrawnWith)
{
    port.fillRect({ 0, 0, 5, 5 }, kRed);
    // No brush is given here, so the oval takes the red one of the call before.
    port.paintOval({ 10, 10, 30, 30 });
    EXPECT_EQ(pixel(20, 20), 0xFF0000u);
    port.invertRect({ 20, 20, 22, 22 });
    EXPECT_EQ(pixel(20, 20), 0x00FFFFu) << "twice is as before";
    port.invertRect({ 20, 20, 22, 22 });
    EXPECT_EQ(pixel(20, 20), 0xFF0000u);
}

TEST_F(Port, LetsOneEdgeWinEachCorner)
{
    // The order is left, top, right, bottom. Top and bottom share green, so each corner still
    // shows which of its two edges won.
    const CSystemPort::EdgeBrushes edges { &kRed, &kGreen, &kBlue, &kGreen };
    const CRect rect(0, 0, 20, 20);
    const CRect insets(2, 2, 2, 2);
    port.fillEdges(rect, insets, edges, CSystemPort::WinningEdges::TopLeft);
    // Left and top are both on the winning side here, and left goes before top. It also does so
    // below, where both are on the losing side. Right goes before bottom in the same way.
    EXPECT_EQ(pixel(0, 0), 0xFF0000u);
    EXPECT_EQ(pixel(0, 19), 0xFF0000u);
    EXPECT_EQ(pixel(19, 0), 0x00FF00u);
    EXPECT_EQ(pixel(19, 19), 0x0000FFu);
    EXPECT_EQ(pixel(10, 10), 0xFFFFFFu);
    port.fillEdges(rect, insets, edges, CSystemPort::WinningEdges::BottomRight);
    EXPECT_EQ(pixel(0, 0), 0xFF0000u);
    EXPECT_EQ(pixel(0, 19), 0x00FF00u);
    EXPECT_EQ(pixel(19, 0), 0x0000FFu);
    EXPECT_EQ(pixel(19, 19), 0x0000FFu);
}

TEST_F(Port, ScrollsAndTellsWhatIsNew)
{
    port.fillRect({ 0, 0, 10, 10 }, kRed);
    // The red square moves from 0 to 10 over to 5 to 15. The strip that it leaves, 5 wide, is what
    // the caller has to draw again.
    const CRegion exposed = port.scroll({ 0, 0, 20, 10 }, 5, 0);
    EXPECT_EQ(exposed.getBounds(), CRect(0, 0, 5, 10));
    EXPECT_EQ(pixel(14, 5), 0xFF0000u);
    EXPECT_EQ(pixel(15, 5), 0xFFFFFFu);
}

TEST_F(Port, PutsPicturesWhereTheirAnchorIs)
{
    static constexpr struct
    {
        // A bitmap resource has no file header: the info header comes first and the pixels follow
        // at once. Their zeros are black, which shows on the white port.
        BITMAPINFOHEADER header {
            .biSize = sizeof(header), .biWidth = 4, .biHeight = 1, .biPlanes = 1, .biBitCount = 32
        };
        uint32_t pixels[4] = {};
    } kBitmap;
    const ModuleResource resources[] = { { MAKEINTRESOURCEA(2), 300,
        std::as_bytes(std::span(&kBitmap, 1)) } };
    const ModuleRegistration registration(resources, resources);
    const HINSTANCE before = getInstanceHandle();
    setModuleHandles(registration.module());
    const CSystemBitmap bitmap(300);
    // The handle is put back as soon as the bitmap is made, because the registration ends with
    // this test and later ones must not find its module.
    setModuleHandles(before);
    // The anchor is a point and the share of the picture's size that lies before it: 20 - 4 * 0.5
    // = 18 and 20 - 1 = 19.
    port.drawBitmap(bitmap, PictureAnchor { { 20, 20 }, 0.5, 1 });
    EXPECT_EQ(drawnArea(), CRect(18, 19, 22, 20));

    const GdiHandle colors(CreateBitmap(16, 16, 1, 32, std::vector<uint32_t>(256, 0xFFFF0000).data()));
    const GdiHandle mask(CreateBitmap(16, 16, 1, 1, nullptr));
    // CreateIconIndirect copies both bitmaps, so the two handles still own theirs.
    ICONINFO info { .fIcon = TRUE, .hbmMask = mask.get(), .hbmColor = colors.get() };
    port.drawIcon(CIconHandle(CreateIconIndirect(&info)), PictureAnchor { { 30, 30 }, 1, 1 });
    // The icon goes from 30 - 16 = 14 to 30 and surrounds the earlier bitmap, so the bounds are
    // those of the icon alone.
    EXPECT_EQ(drawnArea(), CRect(14, 14, 30, 30));
}

TEST_F(Port, CopiesOverItself)
{
    EXPECT_TRUE(port.isColor());
    port.fillRect({ 0, 0, 10, 10 }, kRed);
    // Source and target share the pixels from 5 to 12, so copying in place could read what it has
    // just written. The red part is 10 wide and lands at 5, which makes 15 the end; the last two
    // columns copied are white.
    port.copyBitsViaOffscreen(port, { 0, 0, 12, 12 }, { 5, 5, 17, 17 });
    EXPECT_EQ(drawnArea(), CRect(0, 0, 15, 15));
}

// Letters are 7 wide, 10 high above the base line and 3 below it.
TEST_F(Port, PutsTextWhereItIsAskedFor)
{
    const CFont font("Tahoma", 11);
    const FontMetrics metrics = port.getFontMetrics(font);
    EXPECT_EQ(metrics.ascent, 10);
    EXPECT_EQ(port.getTextWidth("abc", font), 21);
    // The ampersand marks the next letter and takes no room of its own.
    EXPECT_EQ(port.getTextWidth("&abc", font, kTextHasMnemonic), 21);
    // Five letters would need 35 of the 20 pixels, so the text breaks at the space: two lines of 2
    // * 7 by 13.
    EXPECT_EQ(port.getTextSize("ab cd", font, 20, kTextWraps), CPoint(14, 26));

    port.drawText("H", { 20, 20 }, font, HorizontalAlignment::Left, TextAnchor::Baseline);
    const CRect onBaseline = drawnArea();
    EXPECT_EQ(onBaseline.bottom, 20);
    port.eraseRect(port.getBounds(), CBrush(kWhite));
    port.drawText("H", { 20, 10 }, font, HorizontalAlignment::Right, TextAnchor::CellTop);
    // The cell begins at 10 and the base line is 10 further down, so the letter ends at 20 as
    // before.
    EXPECT_EQ(drawnArea().bottom, 20);
    EXPECT_LE(drawnArea().right, 20);
}

// Scripts give any bounds.
TEST_F(Port, DrawsNothingAtTheEndsOfAllNumbers)
{
    const CFont font("Tahoma", 11);
    const CPen pen(CColor(0x00FF00));
    const CPen wide(CColor(0x00FF00), 5, 5);
    for (const int32_t end : { INT32_MIN, INT32_MAX }) {
        const CRect rect { end, end, end, end };
        // The 9 x 9 place is built inwards from the end, so its own corners do not overflow.
        // Centring it, widening it by a pen or moving text from it could still do so, and a
        // wrapped number might land within the port.
        const CRect edges =
            end < 0 ? CRect { end, end, end + 9, end + 9 } : CRect { end - 9, end - 9, end, end };
        for (const CRect& place : { rect, edges }) {
            port.drawOval(place, kBlue, pen);
            port.drawRoundRect(place, { 4 }, kBlue, pen);
            port.drawRect(place, kBlue, wide);
            port.fillFrame(place, { 3, 3, 3, 3 }, kBlue);
            port.drawLine({ place.left, place.top }, { place.right, place.bottom }, pen);
            // A line without length draws a dot around its point, so a wide pen reaches past the
            // end of the numbers.
            port.drawLine({ place.left, place.top }, { place.left, place.top }, wide);
            for (const auto horizontal : { HorizontalAlignment::Center, HorizontalAlignment::Right })
                for (const uint32_t flags : { 0u, uint32_t { kTextHasMnemonic } }) {
                    port.drawAlignedText("abc", place, font, horizontal, VerticalAlignment::Center, flags);
                    port.drawAlignedText("abc", place, font, horizontal, VerticalAlignment::Bottom, flags);
                    port.drawText("abc", { end, end }, font, horizontal, TextAnchor::LineTop, flags);
                }
        }
    }
    EXPECT_EQ(drawnArea(), CRect());
}

TEST_F(Port, ShortensTextsToAWidth)
{
    const struct
    {
        Truncation mode;
        // The width that fits, in letters and dots of 7 pixels. The 2 pixels added in the call are
        // too few for one more.
        int32_t letters;
        const char* text;
    } cases[] = {
        { Truncation::End, 9, "012345..." },
        { Truncation::Start, 9, "...456789" },
        { Truncation::Middle, 8, "012...89" },
        { Truncation::End, 10, "0123456789" },
        { Truncation::End, 3, "" },
        { Truncation::None, 3, "0123456789" },
    };
    // With room for 8, three go to the dots and five letters stay; the odd one goes to the front,
    // as in "012...89". Room for 3 would leave nothing but dots, so the text becomes empty.
    // Without truncation it stays whole, however narrow the width.
    for (const auto& [mode, letters, expected] : cases) {
        CStr text("0123456789");
        port.truncateText(text, CFont("Tahoma", 11), letters * 7 + 2, mode);
        EXPECT_EQ(text, expected);
    }
}

TEST_F(Port, FollowsTheTheme)
{
    // Fetched once and used for every theme, so the tools have to notice a change by themselves.
    // Theme 9 is unknown and gives the same gray as theme 0, but with the top byte set.
    CDrawTools& tools = *CDrawTools::instance(true);
    const std::pair<int32_t, uint32_t> faces[] = { { 0, 0xF0F0F0 }, { 1, 0xB8B8B8 }, { 2, 0x535353 },
        { 3, 0x323232 }, { 9, 0xFFF0F0F0 } };
    for (const auto& [theme, face] : faces) {
        process.theme = theme;
        EXPECT_EQ(tools.getColor(kColor_Face).value, face);
        EXPECT_EQ(tools.getBrush(kBrush_Window).color().value, face);
        EXPECT_EQ(tools.getColor(kColor_Frame), tools.getColor(kColor_Divider));
    }
    process.theme = 2;
    EXPECT_EQ(tools.getColor(kColor_Light).value, 0x333333u);
    // The theme stays at 2, so the new colour comes from the contrast alone.
    process.contrast = 1;
    EXPECT_EQ(tools.getColor(kColor_Light).value, 0x50667Cu);

    EXPECT_EQ(tools.getUIFont().getFaceName(), "Tahoma");
    EXPECT_EQ(tools.getUIFont().getSize(), 11);
    EXPECT_EQ(getFontByKind(kFont_UISmallBold).getStyle(), CFont::kBold);
    // Compares addresses: an unknown kind gives the system font itself, not an equal one.
    EXPECT_EQ(&getFontByKind(-1), &tools.getFont(kFont_System));
}

TEST(DesktopPort, DrawsAtPlacesOfTheScreen)
{
    // One monitor lies left of the main one, so places on the screen start at -100 and differ from
    // columns of the picture.
    WindowsDriver::setMonitors({ { .area = { -100, 0, 0, 100 }, .workArea = { -100, 0, 0, 100 } },
        { .area = { 0, 0, 200, 100 }, .workArea = { 0, 0, 200, 100 }, .deviceName = u"Second" } });
    {
        ThemedProcess process;
        CDesktopPort whole;
        EXPECT_EQ(whole.getScreenBounds(), CRect(-100, 0, 200, 100));
        CDesktopPort port(CRect(20, 10, 60, 50));
        EXPECT_EQ(port.getDrawingBounds(), CRect(0, 0, 40, 40));
        EXPECT_EQ(port.drawingToScreen(CPoint(0, 0)), CPoint(20, 10));
        EXPECT_EQ(port.screenOrigin(), CPoint(20, 10));
        // The clip is the whole desktop seen from the port, not the port's own area: -100 - 20 =
        // -120 and 200 - 20 = 180.
        EXPECT_EQ(port.getClip().getBounds(), CRect(-120, -10, 180, 90));
        port.fillRect({ 0, 0, 2, 2 }, kRed);
        // From here drawing coordinates are those of the screen, so the square at 22, 12 lies just
        // below and right of the first one at 20, 10.
        port.setOriginAndClip({ 20, 10 }, CRegion(20, 10, 60, 50));
        EXPECT_EQ(port.getClip().getBounds(), CRect(20, 10, 60, 50));
        port.fillRect({ 22, 12, 24, 14 }, kRed);
        const WindowsDriver::Picture screen = WindowsDriver::pictureOf(static_cast<HWND>(nullptr));
        for (const INT x : { 20, 22 }) {
            // The squares begin in the rows 10 and 12, which is x - 10. Adding 100 turns a place
            // on the screen into a column of the picture.
            const INT place = (x - 10) * screen.width + 100 + x;
            EXPECT_EQ(screen.pixels[static_cast<std::size_t>(place)] & 0xFFFFFF, 0xFF0000u);
        }
        // There is no fixture to do this here. It comes while the process still lives, and the
        // monitors change after the ports are gone.
        CService::destroyAll();
    }
    WindowsDriver::setMonitors({ {} });
}

}
}
