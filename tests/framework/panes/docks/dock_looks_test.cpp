/*
 * Draws a window with docks and a size bar in four themes at three brightnesses, saves a picture
 * of each and compares single pixels with the theme's colors. Each round builds its own process
 * and window, and takes everything down again before the next one. The expected colors are asked
 * from CDrawTools while that process is alive, so they follow the theme under test.
 */
#include "framework/panes/docks/size_bar.h"
#include "framework/views/menus/menu.h"
#include "tests/framework/drawing/plugin_pictures.h"
#include "tests/framework/drawing/port_fixture.h"
#include "tests/framework/panes/docks/dock_fixture.h"

namespace Zalmo {
namespace {

TEST(DockLooks, FollowTheThemesAndTheBrightness)
{
    const PluginPictures pictures;
    for (int32_t theme = 0; theme < 4; ++theme) {
        for (const float brightness : { 1.0F, 0.5F, 0.25F }) {
            SCOPED_TRACE(testing::Message() << "theme " << theme << ", brightness " << brightness);
            ThemedProcess process;
            process.theme = theme;
            process.brightness = brightness;
            {
                // This block ends the lives of the bar, the docks, the panels, the menu and the
                // window, in this order, before the services are destroyed below.
                CWindow window(&process,
                    { .kind = kWin_PlainPopup,
                        .placement = CWindowPlacement::in(kWinState_Normal, { 10, 10, 280, 210 }) });
                window.start();
                CMenu menu({ .id = CObjID::menuID("test/menu") });
                Panels panels;
                panels.add(0, "LMN|PQ");
                panels['L'].menu = &menu;
                CBuildContext context;
                context.attributes.width = 200;
                context.attributes.height = 200;
                DockArea area(window, context, panels);
                area.initializeTree();
                // With the second dock closed, the first one gets the height that the pixel at
                // 100, 60 relies on.
                area.dock(1).collapse();
                const CSizeBar bar(window, { .frame = { 220, 0, 227, 200 } }, {});
                window.update();

                const WindowsDriver::Picture picture = WindowsDriver::pictureOf(window.getHandle());
                pictures.save(picture,
                    "docks-" + std::to_string(theme) + "-"
                        + std::to_string(static_cast<int>(100 * brightness)));
                // The pixels lie row by row, so a point is found at y * width + x. The mask drops
                // the highest byte, which is no part of the color.
                const auto at = [&](int32_t x, int32_t y) {
                    return CColor(
                        picture.pixels.at(static_cast<std::size_t>(y * picture.width + x)) & 0xFFFFFF);
                };
                const auto dimmed = [&](ColorKind kind) {
                    const CColor color = CDrawTools::instance(true)->getColor(kind);
                    // The cast cuts off the fraction: a channel of 255 at brightness 0.5 gives
                    // 127, not 128.
                    const auto scaled = [&](uint8_t channel) {
                        return static_cast<uint8_t>(brightness * static_cast<float>(channel));
                    };
                    return CColor(scaled(color.red()), scaled(color.green()), scaled(color.blue()));
                };
                EXPECT_EQ(at(100, 60), dimmed(kColor_FrontTab)) << "the panel in front";
                EXPECT_EQ(at(190, 2), dimmed(kColor_BackTab)) << "beside the tabs";
                EXPECT_EQ(at(222, 10), dimmed(kColor_Field)) << "the bar between two panes";
                EXPECT_EQ(at(220, 10), dimmed(kColor_Divider)) << "its edge";
            }
            // What lives longer than a window must go as well, or the next theme would meet the
            // services and the driver state of this one.
            CService::destroyAll();
            WindowsDriver::reset();
        }
    }
}

}
}
