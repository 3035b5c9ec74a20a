/*
 * Checks the look of pictures, cursors, frames, buttons and other controls by drawing them on a
 * port and comparing single pixels or the area that changed. Grounds of a known colour are laid
 * first, so that untouched places can be told from painted ones. Changing process.theme between
 * drawings makes the shared drawing tools answer with other colours and pictures. The last test
 * draws the controls in four themes into one buffer, at two scales, and saves the result as a
 * picture.
 */
#include "framework/drawing/button_graphic.h"
#include "framework/drawing/cursor.h"
#include "framework/drawing/frame_graphic.h"
#include "framework/drawing/icon_handle.h"
#include "framework/drawing/image.h"
#include "framework/drawing/widget_skin.h"
#include "framework/pixmaps/memory_pixmap.h"
#include "framework/pixmaps/pixmap_drivers.h"
#include "framework/pixmaps/sample_kernels.h"
#include "framework/platform/temporary_gdi_matrix.h"
#include "standins/windows/cursor.h"
#include "tests/framework/drawing/plugin_pictures.h"
#include "tests/framework/drawing/window_port_fixture.h"

namespace Zalmo {
namespace {

class Looks : public PortTest
{
protected:
    const PluginPictures pictures;
};

// One value for each plane.
std::unique_ptr<CMemoryPixmap> makePixmap(CPoint size, std::vector<uint32_t> values)
{
    // The number of values decides the number of planes, so fillPixmap, which gets only a pointer,
    // finds a value for each. Two values are grey and alpha, four are red, green, blue and alpha.
    auto pixmap = std::make_unique<CMemoryPixmap>(8, size.x, size.y, static_cast<int32_t>(values.size()));
    fillPixmap(*pixmap, values.data());
    return pixmap;
}

TEST_F(Looks, PicturesArePalerWhileInactive)
{
    const CPicture& chevron = CDrawTools::instance(true)->getPicture(kPicture_DiscloseChevronDown);
    ASSERT_FALSE(chevron.getNormalImage().isEmpty());
    // Compares addresses, not pixels: states that look alike must share one pixmap.
    const auto pixmapOf = [&](PictureState state) {
        return chevron.getStateImage(state).getPixmap(Resolution::Standard);
    };
    EXPECT_EQ(pixmapOf(PictureState::Rollover), pixmapOf(PictureState::Normal));
    EXPECT_EQ(pixmapOf(PictureState::Disabled), pixmapOf(PictureState::Inactive));
    ASSERT_NE(pixmapOf(PictureState::Inactive), pixmapOf(PictureState::Normal));

    const auto greatestAlpha = [](CMemoryPixmap* pixmap) {
        uint8_t greatest = 0;
        // Locks only the last plane, which holds the alpha.
        forEachRow<uint8_t>(
            [&](const uint8_t* row, int32_t width) {
                greatest = std::max(greatest, *std::max_element(row, row + width));
            },
            pixmap->lock({ pixmap->getPlaneCount() - 1, 1 }));
        return greatest;
    };
    EXPECT_EQ(greatestAlpha(pixmapOf(PictureState::Normal)), 255);
    // Inactive pictures keep 0.4 of their opacity: 255 * 0.4 = 102.
    EXPECT_EQ(greatestAlpha(pixmapOf(PictureState::Inactive)), 102);
}

TEST_F(Looks, PicturesAreLoadedOncePerTheme)
{
    CDrawTools& tools = *CDrawTools::instance(true);
    // A copy and not a reference, since the tools exchange the picture when the theme changes and
    // the old pixmap is still needed for the comparison.
    const CPictureImage light = tools.getPicture(kPicture_Plus).getNormalImage();
    EXPECT_EQ(tools.getPicture(kPicture_Plus).getNormalImage().getPixmap(Resolution::Standard),
        light.getPixmap(Resolution::Standard));
    process.theme = 3;
    EXPECT_NE(tools.getPicture(kPicture_Plus).getNormalImage().getPixmap(Resolution::Standard),
        light.getPixmap(Resolution::Standard));
    EXPECT_EQ(tools.getPicture(kPicture_PopoutRightAqua).getSize(), CPoint());
    // Relies on the pair kinds being numbered without gaps between these two.
    for (uint32_t kind = kImagePair_SliderGrooveLeft; kind <= kImagePair_IconTabFillBottom; ++kind)
        EXPECT_NE(tools.getImagePair(static_cast<ImagePairKind>(kind)).getSize(), CPoint()) << kind;
}

TEST_F(Looks, CursorsAreMadeOfPictures)
{
    const auto hotSpotOf = [](HCURSOR cursor) {
        ICONINFO description {};
        EXPECT_TRUE(GetIconInfo(cursor, &description));
        // GetIconInfo creates both bitmaps for the caller, who has to delete them.
        DeleteObject(description.hbmColor);
        DeleteObject(description.hbmMask);
        return CPoint(static_cast<int32_t>(description.xHotspot), static_cast<int32_t>(description.yHotspot));
    };
    CCustomCursor(*makePixmap({ 16, 16 }, { 0, 255 }), nullptr, { 5, 7 }).set();
    const HCURSOR shown = GetCursor();
    // A pixmap of no width makes no cursor, and set() then leaves the present one showing.
    CCustomCursor(*makePixmap({ 0, 16 }, { 0, 255 }), nullptr, {}).set();
    EXPECT_EQ(GetCursor(), shown);

    CIconCursor::standardCursor(26021).set();
    EXPECT_EQ(hotSpotOf(GetCursor()), CPictureImage(static_cast<uint16_t>(26021)).getHotSpot());
    CWaitCursor wait;
    wait.set();
    const HCURSOR first = GetCursor();
    // Each set() moves on by one picture. The first call showed picture one, these seven show the
    // others, and the ninth call comes round to the first again.
    for (int i = 1; i < 8; ++i) {
        wait.set();
        EXPECT_NE(GetCursor(), first);
    }
    wait.set();
    EXPECT_EQ(GetCursor(), first);
    SetCursor(nullptr);
}

TEST_F(Looks, OffscreensOnlyGrow)
{
    // The cases build on each other, as they share one offscreen. The second asks for 200 by 50:
    // the width grows to 204, the height stays 128. The third needs 300 rows, so the height
    // becomes 304 while the width is kept. The last has its edges the wrong way round and changes
    // no size.
    const struct
    {
        CRect rect;
        CPoint size;
    } cases[] = {
        { { 0, 0, 10, 10 }, { 128, 128 } },
        { { 5, 7, 205, 57 }, { 204, 128 } },
        { { 0, 0, 100, 300 }, { 204, 304 } },
        { { 8, 8, 2, 2 }, { 204, 304 } },
    };
    for (const auto& [rect, size] : cases) {
        CImage& image = CDrawTools::instance(true)->getOffscreenImage(CDrawTools::Offscreen::Color, rect);
        EXPECT_EQ(image.getPixmap()->getSize(), size);
        // The origin follows the wanted rectangle each time, even when the pixmap is reused as it
        // is.
        EXPECT_EQ(image.getOrigin(), CPoint(rect.left, rect.top));
    }
}

TEST_F(Looks, DrawsPixmapsOfEachForm)
{
    // On white, black with alpha 0x80 leaves 255 - 128 = 127, or 0x7F. With the same alpha, pure
    // red keeps its red at 0xFF, and green and blue come to 0x7F.
    const struct
    {
        std::vector<uint32_t> planes;
        uint32_t pixel;
    } cases[] = {
        { { 0x40 }, 0x404040 },
        { { 0x00, 0x80 }, 0x7F7F7F },
        { { 0x10, 0x20, 0x30 }, 0x102030 },
        { { 0xFF, 0x00, 0x00, 0x80 }, 0xFF7F7F },
    };
    for (const auto& [planes, expected] : cases) {
        port.eraseRect(port.getBounds(), CBrush(kWhite));
        const auto pixmap = makePixmap({ 4, 4 }, planes);
        port.drawPixmap(*pixmap, pixmap->getBounds(), { 10, 10, 18, 18 });
        // Reads the middle of the 8 by 8 target, to which the 4 by 4 pixmap is stretched.
        EXPECT_EQ(pixel(14, 14), expected) << planes.size();
        EXPECT_EQ(drawnArea(), CRect(10, 10, 18, 18)) << planes.size();
    }
}

TEST_F(Looks, PlacesPicturesAtAnAnchor)
{
    const CPictureImage image(makePixmap({ 10, 6 }, { 0, 255 }), nullptr);
    port.drawPictureImage(image, PictureAnchor { { 20, 20 }, 0.5, 1 });
    // The fractions say which point of the picture lies on the anchor. Across it is 20 - 0.5 * 10
    // = 15, down it is 20 - 1 * 6 = 14.
    EXPECT_EQ(drawnArea(), CRect(15, 14, 25, 20));

    port.eraseRect(port.getBounds(), CBrush(kWhite));
    // With only a pixmap of high resolution the picture counts half its pixels: 10 by 6 becomes 5
    // by 3.
    const CPictureImage onlyHigh(nullptr, makePixmap({ 10, 6 }, { 0, 255 }));
    port.drawPictureImage(onlyHigh, PictureAnchor { { 20, 20 } });
    EXPECT_EQ(drawnArea(), CRect(20, 20, 25, 23));
}

TEST_F(Looks, PaintsBrushesThroughPictures)
{
    const CBrush red(CColor(0xFF0000));
    const CPictureImage image(makePixmap({ 8, 8 }, { 0, 0, 0, 255 }), nullptr);
    // The mask is opaque everywhere, so nothing lies outside it and the brush has nothing to
    // paint.
    port.drawPictureMask(image, CRect(4, 4, 20, 20), red, CSystemPort::Covered::Outside);
    EXPECT_EQ(drawnArea(), CRect());
    port.drawPictureMask(image, CRect(4, 4, 20, 20), red, CSystemPort::Covered::Inside);
    EXPECT_EQ(drawnArea(), CRect(4, 4, 20, 20));
    EXPECT_EQ(pixel(10, 10), 0xFF0000u);

    port.eraseRect(port.getBounds(), CBrush(kWhite));
    CMemoryPixmap& pixmap = *image.getPixmap(Resolution::Standard);
    // The source is one column wider than the 8 that exist. A mask refuses such a part as a whole,
    // while drawPixmap below cuts it down.
    port.drawPixmapMask(pixmap, { 0, 0, 9, 8 }, { 4, 4, 20, 20 }, red, CSystemPort::Covered::Inside);
    EXPECT_EQ(drawnArea(), CRect()) << "there is no such part";
    port.drawPixmap(pixmap, { 4, 0, 12, 8 }, { 4, 4, 20, 20 });
    // Source columns 4 to 8 exist, half of those asked for. They fill half of the 16 units, from 4
    // to 12, and are not stretched over the rest.
    EXPECT_EQ(drawnArea(), CRect(4, 4, 12, 20)) << "the part that exists";
}

TEST_F(Looks, FramesTakeTheRoomThatTheySay)
{
    const CRect rect { 10, 10, 30, 30 };
    for (uint32_t style = 0; style < 70; ++style) {
        // The ground serves as a marker: a pixel that still has this colour counts as untouched by
        // the frame.
        port.eraseRect(port.getBounds(), CBrush(CColor(0x123456)));
        CFrameGraphic frame(rect, style);
        port.drawGraphic(frame);
        const CRect inside = frame.getInteriorRect();
        // The interior must be free in its outermost corners. Right and bottom are exclusive,
        // hence the - 1 on the next line.
        EXPECT_EQ(pixel(inside.left, inside.top), 0x123456u) << style;
        EXPECT_EQ(pixel(inside.right - 1, inside.bottom - 1), 0x123456u) << style;
        const CRect insets = CFrameGraphic::getStyleInsets(style);
        // Each edge is probed at its middle and must be painted exactly when the style claims room
        // there. A style with insets but no line fails, and so does a line without insets.
        EXPECT_EQ(pixel(rect.left, 20) != 0x123456u, insets.left > 0) << style;
        EXPECT_EQ(pixel(20, rect.top) != 0x123456u, insets.top > 0) << style;
        EXPECT_EQ(pixel(rect.right - 1, 20) != 0x123456u, insets.right > 0) << style;
        EXPECT_EQ(pixel(20, rect.bottom - 1) != 0x123456u, insets.bottom > 0) << style;
    }
    CFrameGraphic line(rect, kDividerRightUIB);
    port.drawGraphic(line);
    EXPECT_EQ(pixel(29, 20), 0xC1C1C1u);
    // The target ring lies outside the rectangle it marks, by 2 units on each side: 10 - 2 = 8 and
    // 30 + 2 = 32.
    EXPECT_EQ(CFrameBorder(kFrameTargetRing).getBorderRegion(rect).getBounds(), CRect(8, 8, 32, 32));
}

TEST_F(Looks, FramesLieInTheLight)
{
    CDrawTools& tools = *CDrawTools::instance(true);
    const CColor shadow = tools.getColor(kColor_Shadow);
    // The ring is three quarters of the shadow in each channel; 255 * 3 / 4 = 191, so the cast
    // loses nothing.
    const CColor ring(static_cast<uint8_t>(shadow.red() * 3 / 4),
        static_cast<uint8_t>(shadow.green() * 3 / 4), static_cast<uint8_t>(shadow.blue() * 3 / 4));
    const std::pair<char, CColor> colors[] = { { 's', shadow }, { 'h', tools.getColor(kColor_Highlight) },
        { 'f', tools.getColor(kColor_Face) }, { 'r', ring } };
    // Each case spells out the 5 by 5 pixels of a frame, one letter for a colour. A space is bare
    // ground, and a question mark is a colour that is not in the table. The raised frame, for
    // example, has highlight along the top and left and shadow along the bottom and right.
    const struct
    {
        FrameStyle style;
        std::array<std::string, 5> rows;
    } cases[] = {
        { kFrameOut3D, { "hhhhh", "h   s", "h   s", "h   s", "hssss" } },
        { kFrameIn3D, { "ssssh", "s   h", "s   h", "s   h", "hhhhh" } },
        { kFrameEtched, { "ssssh", "shhsh", "sh sh", "ssssh", "hhhhh" } },
        { kFrameTargetRing, { "fsssf", "ssrss", "sr rs", "ssrss", "fsssf" } },
        { kDividerLeftRight, { "?   ?", "?   ?", "?   ?", "?   ?", "?   ?" } },
        { kDividerTopUIB, { "?????", "     ", "     ", "     ", "     " } },
    };
    const CColor ground(0x123456);
    for (const auto& [style, expected] : cases) {
        port.eraseRect(port.getBounds(), CBrush(ground));
        CFrameGraphic frame({ 3, 3, 8, 8 }, style);
        port.drawGraphic(frame);
        std::array<std::string, 5> rows;
        for (INT y = 0; y < 5; ++y) {
            for (INT x = 0; x < 5; ++x) {
                const uint32_t drawn = pixel(3 + x, 3 + y);
                // The search takes the first match, so where two entries of a theme have the same
                // colour the earlier letter wins.
                const auto color = std::ranges::find(
                    colors, drawn, [](const auto& entry) { return entry.second.value & 0xFFFFFF; });
                rows[y] += drawn == ground.value ? ' ' : color == std::end(colors) ? '?' : color->first;
            }
        }
        EXPECT_EQ(rows, expected) << style;
    }
}

TEST_F(Looks, EdgesSuitTheWindowInEveryTheme)
{
    // The tools are asked again in each round, because the face colour belongs to the theme that
    // is set at that moment.
    for (process.theme = 1; process.theme < 4; ++process.theme)
        for (const FrameStyle style : { kFrameOut3D, kFrameIn3D, kFrameEtched }) {
            const int32_t face = CDrawTools::instance(true)->getColor(kColor_Face).red();
            CFrameGraphic frame({ 3, 3, 8, 8 }, style);
            port.drawGraphic(frame);
            // Opposite corners, one on the upper left and one on the lower right, which these
            // three styles both paint. The contrast has to be visible, above 8, yet stay below 64.
            for (const CPoint place : { CPoint(3, 3), CPoint(7, 7) }) {
                const int32_t contrast =
                    std::abs(static_cast<int32_t>(pixel(place.x, place.y) & 0xFF) - face);
                EXPECT_TRUE(contrast > 0x08 && contrast < 0x40) << style << " in theme " << process.theme;
            }
        }
}

// Blue lies all around, also where the button itself is dark.
TEST_F(Looks, RadioButtonsShowThatTheyHaveTheKeyboard)
{
    for (process.theme = 0; process.theme < 4; ++process.theme)
        for (const bool isOn : { false, true }) {
            port.eraseRect(port.getBounds());
            CWidgetSkin(port, port.getBounds())
                .paintRadioButton({ 0, 0, 20, 16 }, isOn, { .isFocused = true });
            // Counts the pixels whose blue exceeds their red by more than 0x70. Comparing the
            // channels instead of matching one colour also counts the softened pixels at the edge
            // of the ring. More than 60 of the 256 must pass.
            int32_t blue = 0;
            for (int32_t y = 0; y < 16; ++y)
                for (int32_t x = 0; x < 16; ++x)
                    blue += static_cast<int32_t>(pixel(x, y) & 0xFF)
                            - static_cast<int32_t>(pixel(x, y) >> 16 & 0xFF)
                        > 0x70;
            EXPECT_GT(blue, 60) << isOn << " in theme " << process.theme;
        }
}

TEST_F(Looks, WidgetsStayInTheirRectangle)
{
    CWidgetSkin skin(port, { 10, 10, 30, 20 });
    skin.paintButtonBody({ 5, 5, 35, 35 }, { .isPressed = true });
    // The skin's own rectangle bounds all it paints: the body reaches from 5 to 35, and only the
    // part inside 10, 10, 30, 20 arrives.
    EXPECT_EQ(drawnArea(), CRect(10, 10, 30, 20));
}

TEST_F(Looks, WidgetsHaveNoGaps)
{
    const auto expectColor = [&](const CRect& area, ColorKind kind) {
        for (int32_t y = area.top; y < area.bottom; ++y)
            for (int32_t x = area.left; x < area.right; ++x)
                EXPECT_EQ(pixel(x, y), CDrawTools::instance(true)->getColor(kind).value) << x << ", " << y;
    };
    const CRect whole = port.getBounds();
    CWidgetSkin skin(port, whole);
    skin.paintPushButton({ 0, 0, 40, 20 }, true, { .isPressed = true });
    // A tall strip and a wide one cross in the middle. Together they would show a seam where the
    // round ends meet the straight part.
    expectColor({ 14, 1, 27, 20 }, kColor_PushDefaultPressed);
    expectColor({ 5, 9, 36, 12 }, kColor_PushDefaultPressed);
    // Its mark goes through the middle, not to the corners.
    skin.paintCheckBox({ 0, 20, 20, 36 }, CheckValue::Checked, {});
    expectColor({ 3, 31, 6, 34 }, kColor_BoxOn);
    expectColor({ 11, 31, 14, 34 }, kColor_BoxOn);
    skin.paintCheckBox({ 0, 20, 20, 36 }, CheckValue::Mixed, {});
    expectColor({ 6, 27, 10, 29 }, kColor_BoxMark);

    // A thumb lies on its groove.
    const CBrush red(CColor(0xFF0000));
    port.fillRect(whole, red);
    skin.paintSliderThumb({ 10, 10, 21, 21 }, ThumbTip::Down);
    // The corner beside the downward tip stays red, so the thumb does not paint over the groove it
    // lies on.
    EXPECT_EQ(pixel(10, 20), 0xFF0000u);
    skin.paintSliderThumb({ 25, 10, 35, 21 }, ThumbTip::Left);
    // With the tip to the left the right side is straight, so its last column is outline nearly
    // from top to bottom.
    expectColor({ 34, 11, 35, 20 }, kColor_SliderThumbOutline);
    skin.paintSliderTrack({ 0, 30, 40, 36 });
    // The groove fills its full height, apart from 3 units at each end.
    expectColor({ 3, 30, 37, 36 }, kColor_SliderGroove);
}

TEST_F(Looks, RoundEndsMeetWhereThereIsNoRoomBetweenThem)
{
    CWidgetSkin skin(port, port.getBounds());
    // At 38 units high and 40 wide the two round ends take up almost the whole width. The middle
    // of the top must still be painted, while 27, 1 already lies past the curve and shows the same
    // ground as the corner.
    skin.paintPushButton({ 0, 0, 40, 38 }, false, {});
    EXPECT_NE(pixel(20, 1), pixel(39, 0));
    EXPECT_EQ(pixel(27, 1), pixel(39, 0));
}

TEST_F(Looks, BevelButtonsNeedAWindow)
{
    CBevelButtonGraphic bevel;
    bevel.setRect({ 5, 5, 32, 28 });
    bevel.setState({});
    port.drawGraphic(bevel);
    // No window was set, and then the bevel button draws nothing at all instead of failing.
    EXPECT_EQ(drawnArea(), CRect());

    CToolButtonGraphic tool;
    tool.setRect({ 0, 0, 23, 19 });
    EXPECT_EQ(tool.getContentRect(), CRect(2, 2, 21, 17));
    tool.setState({ .isPressed = true });
    // Pressing moves the content by one unit right and down and keeps its size, 19 by 15.
    EXPECT_EQ(tool.getContentRect(), CRect(3, 3, 22, 18));
}

// A look of one's own that differs from another one in a few drawings.
template <class Base> struct OwnLook : Base
{
    // These overrides note a letter instead of drawing. A dash in the result means that the base
    // class chose a drawing which is not among the four.
    void drawNormalOn(CSystemPort&) override { drawn = 'o'; }
    void drawInactiveOff(CSystemPort&) override { drawn = 'i'; }
    void drawInactiveMixed(CSystemPort&) override { drawn = 'm'; }
    void drawDefault(CSystemPort&) override { drawn = 'd'; }

    // For off, on, neutral, and a number that is no value.
    std::string drawnIn(CSystemPort& port, InterfaceState state, bool isDefault = false)
    {
        std::string all;
        for (const uint32_t value : { 0, 1, 2, 3 }) {
            // The explicit this-> is needed because the base depends on the template parameter.
            this->setState(state, isDefault);
            this->setValue(static_cast<EButtonValue>(value));
            // Reset for each value, or a letter from the round before would pass for this one.
            drawn = '-';
            port.drawGraphic(*this);
            all += drawn;
        }
        return all;
    }
    char drawn = '-';
};

TEST_F(Looks, StatesThatLookAlikeChangeTogether)
{
    OwnLook<CButtonGraphic> plain;
    OwnLook<CBevelButtonGraphic> bevel;
    OwnLook<CToolButtonGraphic> tool;
    OwnLook<CDisclosureButtonGraphic> disclosure;
    // The fourth letter equals the first in every string: a number that is no value looks like
    // off. Disabled buttons take the same drawings as inactive ones. For neutral, the plain button
    // falls back to the drawing for on, but the bevel button does not.
    const struct
    {
        InterfaceState state;
        const char* plain;
        const char* bevel;
        const char* tool;
        const char* disclosure;
    } cases[] = {
        { {}, "-oo-", "-o--", "-oo-", "-oo-" },
        { { .isPressed = true }, "----", "o--o", "oooo", "----" },
        { { .isRollover = true }, "-oo-", "----", "----", "----" },
        { { .isActive = false }, "i-mi", "i-mi", "i-mi", "i-mi" },
        { { .isEnabled = false }, "i-mi", "i-mi", "i-mi", "i-mi" },
        { { .isEnabled = false, .isActive = false }, "i-mi", "i-mi", "i-mi", "i-mi" },
    };
    for (const auto& expected : cases) {
        // Works only because expected is a reference into the array; a copy would have an
        // unrelated address.
        const int index = static_cast<int>(&expected - cases);
        EXPECT_EQ(plain.drawnIn(port, expected.state), expected.plain) << index;
        EXPECT_EQ(bevel.drawnIn(port, expected.state), expected.bevel) << index;
        EXPECT_EQ(tool.drawnIn(port, expected.state), expected.tool) << index;
        EXPECT_EQ(disclosure.drawnIn(port, expected.state), expected.disclosure) << index;
    }
    // A default button has one drawing whatever its value, and being pressed overrides it.
    EXPECT_EQ(plain.drawnIn(port, {}, true), "dddd");
    EXPECT_EQ(plain.drawnIn(port, { .isPressed = true }, true), "----");
}

// The controls in the four themes, drawn as views do it: in a buffer that has the scale of the window.
class LooksSheet : public Looks
{
protected:
    // The sheet must hold four columns 66 apart: the last begins at 10 + 198 = 208 and ends at
    // 268.
    static constexpr CPoint kSize { 280, 240 };

    static void drawTheme(CSystemPort& port, int32_t left)
    {
        CDrawTools& tools = *CDrawTools::instance(true);
        const CBrush& background = tools.getBrush(kBrush_Face);
        const CRect sheet = rectAt({ left, 0 }, kSize);
        port.fillRect(sheet, background);
        CWidgetSkin skin(port, sheet, &background);
        const WidgetState states[] = { {}, { .isPressed = true }, { .isFocused = true },
            { .isEnabled = false } };
        for (int32_t column = 0; column < 4; ++column) {
            const WidgetState state = states[column];
            const int32_t x = left + 10 + 66 * column;
            const CRect row { x, 8, x + 60, 30 };
            skin.paintPushButton(row, column == 0, state);
            skin.paintButtonBody(movedRect(row, 0, 28), state);
            skin.paintCheckBox({ x, 64, x + 20, 84 }, CheckValue::Checked, state);
            skin.paintCheckBox({ x + 14, 64, x + 34, 84 }, CheckValue::Mixed, state);
            skin.paintCheckBox({ x + 28, 64, x + 44, 84 }, CheckValue::Unchecked, state);
            skin.paintRadioButton({ x, 88, x + 20, 108 }, true, state);
            skin.paintRadioButton({ x + 20, 88, x + 40, 108 }, false, state);
            skin.paintPopupField(movedRect(row, 0, 104), state);
            skin.paintPopupButton(movedRect(row, 0, 132), 22, state);
            CDisclosureButtonGraphic disclosure;
            disclosure.setRect({ x + 44, 66, x + 61, 82 });
            disclosure.setValue(column % 2 ? kOn : kOff);
            // Passes on only whether the button is enabled, so the pressed and focused columns
            // show it in its plain state.
            disclosure.setState({ .isEnabled = state.isEnabled });
            port.drawGraphic(disclosure);
            // Takes four consecutive style numbers, one for each column, beginning with the sunken
            // frame.
            CFrameGraphic frame({ x + 44, 88, x + 60, 104 }, static_cast<uint32_t>(kFrameIn3D + column));
            port.drawGraphic(frame);
        }
        skin.paintSliderTrack({ left + 10, 186, left + 130, 189 });
        // The first entry spells out the pair, which gives the list its type; the second can then
        // be a bare brace.
        for (const auto& [x, tip] : { std::pair(40, ThumbTip::Up), { 80, ThumbTip::Down } })
            skin.paintSliderThumb(rectAt({ left + x, 182 }, { 11, 10 }), tip);
        skin.paintSliderThumb(rectAt({ left + 110, 182 }, { 10, 11 }), ThumbTip::Left);
        skin.paintAngleDial({ left + 140, 172, left + 180, 212 }, { left + 170, 182 });
        for (uint32_t kind = kPicture_Plus; kind <= kPicture_New; ++kind)
            port.drawPictureImage(tools.getPicture(static_cast<PictureKind>(kind)).getNormalImage(),
                PictureAnchor { { left + 2 + 17 * static_cast<int32_t>(kind), 225 }, 0.5, 0.5 });
    }
};

TEST_F(LooksSheet, FollowsTheThemesOnEveryDisplay)
{
    for (const int32_t scale : { 1, 2 }) {
        const ScopedScale scaled(scale);
        // Four sheets side by side, in device pixels: 1120 by 240 at scale 1 and 2240 by 480 at
        // scale 2.
        const CPoint pixels { 4 * kSize.x * scale, kSize.y * scale };
        CImage& buffer = CDrawTools::instance(true)->getOffscreenImage(
            CDrawTools::Offscreen::Buffered, rectAt({}, pixels));
        {
            // Lets drawTheme work in units at both scales. It ends with the block, before the
            // pixels are read.
            const stSetTemporaryGDIMatrix matrix(buffer.getDC(), scale);
            for (process.theme = 0; process.theme < 4; ++process.theme)
                drawTheme(buffer, kSize.x * process.theme);
        }
        const WindowsDriver::Picture picture = WindowsDriver::pictureOf(buffer.getDC());
        pictures.save(picture, "looks-" + std::to_string(scale));
        const auto pixelAt = [&](int32_t x, int32_t y) {
            // Offscreens may be wider than asked for, so the row length comes from the picture and
            // not from pixels. A place outside it throws.
            return picture.pixels.at(static_cast<std::size_t>(y * picture.width + x)) & 0xFFFFFF;
        };
        EXPECT_EQ(pixelAt(2, 2), 0xF0F0F0u);
        EXPECT_EQ(pixelAt(pixels.x - 1, pixels.y - 1), 0x323232u);
        // The middle of the second column, whose state is pressed, in the button body that spans
        // 36 to 58.
        EXPECT_EQ(pixelAt((10 + 66 + 30) * scale, 40 * scale), 0xBFBFBFu) << "a pressed button";
    }
}

}
}
