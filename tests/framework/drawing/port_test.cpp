#include "tests/framework/drawing/port_fixture.h"

namespace Zalmo {
namespace {

const CBrush kRed(CColor(0xFF0000));
const CBrush kGreen(CColor(0x00FF00));
const CBrush kBlue(CColor(0x0000FF));

using Port = PortTest;

TEST_F(Port, CountsFromItsOrigin)
{
    port.setOrigin({ 100, 50 });
    EXPECT_EQ(port.getDrawingBounds(), CRect(100, 50, 140, 90));
    port.fillRect({ 110, 60, 112, 62 }, kRed);
    EXPECT_EQ(drawnArea(), CRect(10, 10, 12, 12));
    {
        CPortStateSaver saver(port);
        port.resetOrigin();
        port.setClip(CRegion(0, 0, 1, 1));
        EXPECT_EQ(port.getClip().getBounds(), CRect(0, 0, 1, 1));
    }
    EXPECT_EQ(port.getOrigin(), CPoint(100, 50));
    EXPECT_EQ(port.getClip().getBounds(), port.getDrawingBounds());
}

TEST_F(Port, DrawsLinesToTheirLastPixel)
{
    const struct
    {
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
    port.paintOval({ 10, 10, 30, 30 });
    EXPECT_EQ(pixel(20, 20), 0xFF0000u);
    port.invertRect({ 20, 20, 22, 22 });
    EXPECT_EQ(pixel(20, 20), 0x00FFFFu) << "twice is as before";
    port.invertRect({ 20, 20, 22, 22 });
    EXPECT_EQ(pixel(20, 20), 0xFF0000u);
}

TEST_F(Port, LetsOneEdgeWinEachCorner)
{
    const CSystemPort::EdgeBrushes edges { &kRed, &kGreen, &kBlue, &kGreen };
    const CRect rect(0, 0, 20, 20);
    const CRect insets(2, 2, 2, 2);
    port.fillEdges(rect, insets, edges, CSystemPort::WinningEdges::TopLeft);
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
    const CRegion exposed = port.scroll({ 0, 0, 20, 10 }, 5, 0);
    EXPECT_EQ(exposed.getBounds(), CRect(0, 0, 5, 10));
    EXPECT_EQ(pixel(14, 5), 0xFF0000u);
    EXPECT_EQ(pixel(15, 5), 0xFFFFFFu);
}

// Letters are 7 wide, 10 high above the base line and 3 below it.
TEST_F(Port, PutsTextWhereItIsAskedFor)
{
    const CFont font("Tahoma", 11);
    const FontMetrics metrics = port.getFontMetrics(font);
    EXPECT_EQ(metrics.ascent, 10);
    EXPECT_EQ(port.getTextWidth("abc", font), 21);
    EXPECT_EQ(port.getTextWidth("&abc", font, kTextHasMnemonic), 21);
    EXPECT_EQ(port.getTextSize("ab cd", font, 20, kTextWraps), CPoint(14, 26));

    port.drawText("H", { 20, 20 }, font, HorizontalAlignment::Left, TextAnchor::Baseline);
    const CRect onBaseline = drawnArea();
    EXPECT_EQ(onBaseline.bottom, 20);
    port.eraseRect(port.getBounds(), CBrush(kWhite));
    port.drawText("H", { 20, 10 }, font, HorizontalAlignment::Right, TextAnchor::CellTop);
    EXPECT_EQ(drawnArea().bottom, 20);
    EXPECT_LE(drawnArea().right, 20);
}

TEST_F(Port, ShortensTextsToAWidth)
{
    const struct
    {
        Truncation mode;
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
    for (const auto& [mode, letters, expected] : cases) {
        CStr text("0123456789");
        port.truncateText(text, CFont("Tahoma", 11), letters * 7 + 2, mode);
        EXPECT_EQ(text, expected);
    }
}

TEST_F(Port, FollowsTheTheme)
{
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
    process.contrast = 1;
    EXPECT_EQ(tools.getColor(kColor_Light).value, 0x50667Cu);

    EXPECT_EQ(tools.getUIFont().getFaceName(), "Tahoma");
    EXPECT_EQ(tools.getUIFont().getSize(), 11);
    EXPECT_EQ(getFontByKind(kFont_UISmallBold).getStyle(), CFont::kBold);
    EXPECT_EQ(&getFontByKind(-1), &tools.getFont(kFont_System));
}

TEST(DesktopPort, DrawsAtPlacesOfTheScreen)
{
    WindowsDriver::setMonitors({ { .area = { -100, 0, 0, 100 }, .workArea = { -100, 0, 0, 100 } },
        { .area = { 0, 0, 200, 100 }, .workArea = { 0, 0, 200, 100 }, .deviceName = u"Second" } });
    {
        ThemedProcess process;
        CDesktopPort whole;
        EXPECT_EQ(whole.getScreenBounds(), CRect(-100, 0, 200, 100));
        CDesktopPort port(CRect(20, 10, 60, 50));
        EXPECT_EQ(port.getDrawingBounds(), CRect(0, 0, 40, 40));
        EXPECT_EQ(port.drawingToScreen(CPoint(0, 0)), CPoint(20, 10));
        EXPECT_EQ(port.getClip().getBounds(), CRect(-120, -10, 180, 90));
        port.fillRect({ 0, 0, 2, 2 }, kRed);
        port.setOriginAndClip({ 20, 10 }, CRegion(20, 10, 60, 50));
        EXPECT_EQ(port.getClip().getBounds(), CRect(20, 10, 60, 50));
        port.fillRect({ 22, 12, 24, 14 }, kRed);
        const WindowsDriver::Picture screen = WindowsDriver::pictureOf(static_cast<HWND>(nullptr));
        for (const INT x : { 20, 22 }) {
            const INT place = (x - 10) * screen.width + 100 + x;
            EXPECT_EQ(screen.pixels[static_cast<std::size_t>(place)] & 0xFFFFFF, 0xFF0000u);
        }
        CService::destroyAll();
    }
    WindowsDriver::setMonitors({ {} });
}

}
}
