/*
 * Draws one list with rows of every kind in four themes and at two display scales, saves a picture
 * of each and checks two background colours. fill() supplies the rows, and the test builds a new
 * process and window for each combination, lets all pending work finish, paints, and reads the
 * picture.
 */
#include "framework/controls/lists/list_box.h"
#include "framework/controls/scrolling/scroller.h"
#include "framework/drawing/draw_tools.h"
#include "framework/views/window.h"
#include "tests/framework/drawing/plugin_pictures.h"
#include "tests/framework/drawing/window_port_fixture.h"

namespace Zalmo {
namespace {

void fill(CListBox& list)
{
    const CPicture& folder = CDrawTools::instance(true)->getPicture(kPicture_FolderOpen);
    for (const ListBoxRow& row : std::initializer_list<ListBoxRow> {
             { "Background" },
             { "Layers", folder },
             {},
             { "Group g, selected", folder },
             { "Disabled", folder, ListBoxRow::kDisabled },
             { "", {}, ListBoxRow::kSeparator },
             { .title = "Indented", .indent = 12 },
             { "A rather long name that is cut" },
         })
        list.appendItem(std::make_unique<CListBoxItem>(list, row), Paint::Later);
    // Numbers count from 1, so this is the row titled "Group g, selected".
    list.selectNumber(4, Paint::Later);
}

TEST(ListLooks, FollowTheThemesOnEveryDisplay)
{
    const PluginPictures pictures;
    // Of a row, and of the one that is selected.
    constexpr std::pair<uint32_t, uint32_t> kColors[] = {
        { 0xE8E8E8, 0xBFBFBF },
        { 0xB0B0B0, 0x8F8F8F },
        { 0x4D4D4D, 0x333333 },
        { 0x2B2B2B, 0x474747 },
    };
    for (const int32_t scale : { 1, 2 }) {
        const ScopedScale scaled(scale);
        for (int32_t theme = 0; theme < 4; ++theme) {
            ThemedProcess process;
            process.theme = theme;
            {
                CWindow window(&process,
                    { .kind = kWin_PlainPopup,
                        .placement = CWindowPlacement::in(kWinState_Normal, { 10, 10, 210, 170 }) });
                window.start();
                auto& scroller = *new CScroller(window, { .frame = { 10, 10, 190, 150 } },
                    { .attributes = kScroller_XBar | kScroller_YBar | kScroller_WellFrame });
                auto& list = *new CListBox(scroller,
                    { .frame = scroller.getInteriorRect(kInterior_ScrollerPane),
                        .binding = kBind_Sizeable | kBind_Scrollable | kBind_LimitTopLeft,
                        .id = "list" },
                    { .font = CDrawTools::instance(true)->getUIFont() });
                fill(list);
                // kNeverWait keeps the loop from blocking when the queue runs empty.
                while (process.hasPendingWork())
                    process.processOneEvent(CProcess::kNeverWait);
                window.update();
                const WindowsDriver::Picture picture = WindowsDriver::pictureOf(window.getHandle());
                // Theme, then scale: "list-32" is theme 3 at scale 2.
                pictures.save(picture, "list-" + std::to_string(theme) + std::to_string(scale));
                const auto pixel = [&](int32_t x, int32_t y) {
                    // Points are given unscaled, while the picture's width is in real pixels.
                    // Scale times y rows plus scale times x is the same as scaling the whole sum.
                    return picture.pixels.at(static_cast<std::size_t>(scale * (y * picture.width + x)))
                        & 0xFFFFFF;
                };
                const auto [row, selected] = kColors[theme];
                // At 165 the point is far to the right of the title, so it shows plain background;
                // y 15 is in the first row and y 70 in the fourth, the selected one.
                EXPECT_EQ(pixel(165, 15), row) << theme;
                EXPECT_EQ(pixel(165, 70), selected) << theme;
            }
            CService::destroyAll();
            WindowsDriver::reset();
        }
    }
}

}
}
