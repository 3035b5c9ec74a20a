/*
 * Draws fills, text, ovals and patterns and looks at single pixels at several scales. One test
 * puts the four themes side by side in one window; colours and fonts are asked of CDrawTools at
 * the moment of drawing, so process.theme has to be set before each strip. There is no fixture
 * here, so the tests destroy the services themselves at the end.
 */
#include "tests/framework/drawing/plugin_pictures.h"
#include "tests/framework/drawing/window_port_fixture.h"

namespace Zalmo {
namespace {

// The width of one theme's strip: theme 2 begins at 420.
constexpr int32_t kWidth = 210;

void drawTheme(CSystemPort& port, int32_t left)
{
    CDrawTools& tools = *CDrawTools::instance(true);
    const auto textFont = [&](FontKind kind, CColor color) {
        CFont font = tools.getFont(kind);
        font.setTextColor(color);
        return font;
    };
    const CFont label = textFont(kFont_UI, tools.getColor(kColor_ContentText));
    port.fillRect({ left, 0, left + kWidth, 260 }, tools.getBrush(kBrush_Face));
    port.frameRect({ left + 10, 10, left + 200, 250 }, tools.getPen(kPen_Text));
    port.drawAlignedText("Layers & groups", { left + 20, 20, left + 190, 40 },
        textFont(kFont_UIBold, tools.getColor(kColor_ContentText)), HorizontalAlignment::Left,
        VerticalAlignment::Center);
    port.drawAlignedText("Not now", { left + 20, 40, left + 190, 60 }, label, HorizontalAlignment::Right,
        VerticalAlignment::Center, kTextDisabled);
    port.fillRoundRect({ left + 20, 70, left + 100, 94 }, { 8 }, tools.getBrush(kBrush_Selection));
    port.drawAlignedText("&OK", { left + 20, 70, left + 100, 94 }, textFont(kFont_UI, kWhite),
        HorizontalAlignment::Center, VerticalAlignment::Center, kTextHasMnemonic);
    port.drawOval({ left + 120, 70, left + 180, 110 }, tools.getBrush(kBrush_Field), tools.getPen(kPen_Text));
    port.drawLine({ left + 20, 120 }, { left + 190, 150 }, CPen(tools.getColor(kColor_Selection), 3));
    port.drawWrappedText("A longer text that needs more than one line.", { left + 20, 160, left + 190, 190 },
        label, tools.getBrush(kBrush_Face), HorizontalAlignment::Left);
    port.fillEdges({ left + 20, 200, left + 100, 240 }, { 2, 2, 2, 2 },
        { &tools.getBrush(kBrush_TabEdge), &tools.getBrush(kBrush_TabEdge),
            &tools.getBrush(kBrush_FrontTabText), &tools.getBrush(kBrush_FrontTabText) },
        CSystemPort::WinningEdges::TopLeft);
    port.fillRect(
        { left + 120, 200, left + 180, 240 }, CBrush(kCheckerboard, tools.getColor(kColor_Selection)));
    // Comes last because it inverts what is there: the right part of the checkerboard and the
    // plain face beside it.
    port.invertRect({ left + 150, 210, left + 190, 230 });
}

TEST(Themes, PatternsGrowWithTheDisplay)
{
    ThemedProcess process;
    for (const double scale : { 1.0, 1.5, 2.0 }) {
        const ScopedScale scaled(scale);
        PaintedWindow window({ 0, 0, 40, 40 });
        // Two columns of four pixels, and two rows.
        window.fillRect({ 0, 0, 40, 40 }, CBrush(Pattern { 0xF0F0F0F0, 0 }, CColor(0xFF0000)));
        const WindowsDriver::Picture picture = window.picture();
        for (const CPoint place :
            { CPoint(1, 1), CPoint(3, 3), CPoint(5, 1), CPoint(1, 5), CPoint(10, 18) }) {
            // The pattern repeats every 8 units: (10, 18) falls on (2, 2), which is set.
            const bool isSet = place.x % 8 < 4 && place.y % 8 < 4;
            // Takes the middle of a unit, away from its rounded edges: at 1.5, unit 3 gives 5.25,
            // so pixel 5, and unit 5 gives pixel 8. Four units cover 6 pixels there, so the first
            // is set and the second is not.
            const auto at = [&](int32_t value) { return static_cast<int32_t>((value + 0.5) * scale); };
            EXPECT_EQ(picture.pixels.at(static_cast<std::size_t>(at(place.y) * picture.width + at(place.x)))
                    & 0xFFFFFF,
                isSet ? 0xFF0000u : 0xFFFFFFu)
                << place.x << ',' << place.y << " at " << scale;
        }
    }
    // The windows and scales of the loop are gone by now; the process still lives.
    CService::destroyAll();
    WindowsDriver::reset();
}

TEST(Themes, LookTheSameOnEveryDisplay)
{
    const PluginPictures pictures;
    ThemedProcess process;
    for (const int32_t scale : { 1, 2 }) {
        const ScopedScale scaled(scale);
        PaintedWindow window({ 0, 0, 4 * kWidth, 260 });
        // The loop counts in process.theme itself, so that each strip is drawn with its own theme.
        // It ends at 4 and begins at 0 again for the next scale.
        for (process.theme = 0; process.theme < 4; ++process.theme)
            drawTheme(window, kWidth * process.theme);

        const WindowsDriver::Picture picture = window.picture();
        pictures.save(picture, "themes-" + std::to_string(scale));
        const struct
        {
            int32_t theme;
            uint32_t face;
            uint32_t button;
            uint32_t field;
        } cases[] = {
            { 0, 0xF0F0F0, 0x1E76E3, 0xE8E8E8 },
            { 1, 0xB8B8B8, 0x1473E6, 0xB0B0B0 },
            { 2, 0x535353, 0x1473E7, 0x4D4D4D },
            { 3, 0x323232, 0x0F64D2, 0x2B2B2B },
        };
        for (const auto& [theme, face, button, field] : cases) {
            const auto pixel = [&, left = kWidth * theme](int32_t x, int32_t y) {
                // Row times width plus column, both scaled: (150, 90) of theme 1 at scale 2 is
                // column 720 in row 180.
                const int32_t place = scale * y * picture.width + scale * (left + x);
                return picture.pixels.at(static_cast<std::size_t>(place)) & 0xFFFFFF;
            };
            // These places avoid the frame and the letters: (5, 5) is outside the frame, which
            // begins at 10, and (150, 90) is the middle of the oval.
            EXPECT_EQ(pixel(5, 5), face);
            EXPECT_EQ(pixel(30, 80), button);
            EXPECT_EQ(pixel(150, 90), field);
        }
    }
    CService::destroyAll();
}

}
}
