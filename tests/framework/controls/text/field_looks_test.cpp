/*
 * Paints one window full of edit strings and combo boxes in four themes and at two display scales,
 * saves the pictures and checks a few pixels against a table of colours. For each pair the test
 * sets scale and theme, builds the window, runs the events until none are left, and only then
 * reads the picture. It then clicks the first combo box and does the same with the open list.
 * Services and driver are reset before the next pair, after the window has gone.
 */
#include "framework/controls/lists/combo_box.h"
#include "framework/controls/text/edit_string.h"
#include "framework/drawing/draw_tools.h"
#include "framework/views/popup.h"
#include "standins/windows/input.h"
#include "tests/framework/drawing/plugin_pictures.h"
#include "tests/framework/drawing/window_port_fixture.h"

namespace Zalmo {
namespace {

class FieldLooks : public testing::Test
{
protected:
    // A field in each of its states; the last one is an edit string that has the keyboard.
    void makeFields(CWindow& window)
    {
        const CFont font = CDrawTools::instance(true)->getUIFont();
        int32_t top = 10;
        // Puts each field 6 below the one before, so the tops are 10, 37, 64, 91, 118, 182 and
        // 209. The pixels that the test reads depend on these rows: a change of order or height
        // moves them.
        const auto edit = [&](const char* text, const CEditString::Look& look, uint32_t options,
                              int32_t height) {
            auto& field = *new CEditString(
                window, { .frame = { 10, top, 130, top + height }, .options = options }, font, look);
            field.setEditText(text);
            top += height + 6;
            return &field;
        };
        edit("Layer 1 copy", {}, 0, 21);
        edit("Disabled", {}, kView_Disabled, 21);
        edit("100,5 %", { .alignment = kAlign_Right }, 0, 21);
        edit("password", { .options = kEdit_Password }, 0, 21);
        edit("Several lines\r\nof text that go on, and on, and on, to the end of it all",
            { .options = kEdit_MultiLine | kEdit_CanScroll }, 0, 58);
        CEditString* focused = edit("Brush gjpqy", {}, 0, 21);
        edit("Read only", { .options = kEdit_ReadOnly }, 0, 21);

        top = 10;
        // Four boxes, 27 apart: the plain ones come first, enabled and then disabled, and the
        // editable ones after them.
        for (const uint32_t options : { kCombo_NoOptions, kCombo_Editable })
            for (const uint32_t state : { kView_NoOptions, kView_Disabled }) {
                auto& combo = *new CComboBox(window,
                    { .frame = { 140, top, 260, top + 21 }, .options = state }, font, { .options = options });
                const CPicture& folder = CDrawTools::instance(true)->getPicture(kPicture_FolderOpen);
                for (const char* title :
                    { "Normal", "Dissolve gjpq", "-", "Disabled", "With a picture", "Multiply" })
                    combo.appendItem(std::make_unique<CComboItem>(combo,
                        CComboItem::Content { .title = title,
                            .picture = *title == 'W' ? folder : CPicture(),
                            .isEnabled = std::string(title) != "Disabled",
                            .isSeparator = *title == '-' }));
                combo.setSelectedIndex(2);
                top += 27;
            }
        // Given when all fields exist, so that the focus ring is in the first picture.
        focused->takeTarget(Resign::Ask);
    }

    const PluginPictures pictures;
};

TEST_F(FieldLooks, FollowTheThemesOnEveryDisplay)
{
    // One row for each theme, in the order of its number, from the lightest to the darkest.
    struct Colors
    {
        uint32_t enabled;
        uint32_t disabled;
        uint32_t readOnly;
        uint32_t focus;
        uint32_t scrollTrack;
        uint32_t openList;
    };
    constexpr Colors kColors[] = {
        { 0xFCFCFC, 0xFAFAFA, 0xF0F0F0, 0x1E76E3, 0xF2F2F2, 0xFFFFFF },
        { 0xD1D1D1, 0xBDBDBD, 0xB8B8B8, 0x1473E6, 0xBABABA, 0xFFFFFF },
        { 0x454545, 0x4D4D4D, 0x535353, 0x1473E7, 0x4A4A4A, 0x454545 },
        { 0x292929, 0x292929, 0x323232, 0x0F64D2, 0x262626, 0x292929 },
    };
    for (const int32_t scale : { 1, 2 }) {
        // Must be in force before the process and its window are made, and outlive them both.
        const ScopedScale scaled(scale);
        for (int32_t theme = 0; theme < 4; ++theme) {
            ThemedProcess process;
            // Set before the window and its fields exist, so nothing is built with another theme.
            process.theme = theme;
            {
                CWindow window(&process,
                    { .kind = kWin_PlainPopup,
                        .features = kWin_CanTabStop,
                        .placement = CWindowPlacement::in(kWinState_Normal, { 10, 10, 280, 250 }) });
                window.start();
                makeFields(window);
                // Runs what is waiting without ever blocking; the loop ends as soon as no work is
                // pending.
                const auto settle = [&] {
                    while (process.hasPendingWork())
                        process.processOneEvent(CProcess::kNeverWait);
                };
                settle();
                window.update();
                const auto save = [&](HWND shown, const char* name) {
                    const WindowsDriver::Picture picture = WindowsDriver::pictureOf(shown);
                    // The name ends in theme and scale, so theme 0 at scale 1 is saved as
                    // "fields01".
                    pictures.save(picture, name + std::to_string(theme) + std::to_string(scale));
                    return picture;
                };
                const WindowsDriver::Picture picture = save(window.getHandle(), "fields");
                const auto pixel = [&](const WindowsDriver::Picture& shown, int32_t x, int32_t y) {
                    // Takes x and y unscaled, while the picture's width is in real pixels. At
                    // scale 2, in a picture 600 wide, 120, 20 gives 2 * (20 * 600 + 120) = 24240,
                    // which is row 40, column 240.
                    return shown.pixels.at(static_cast<std::size_t>(scale * (y * shown.width + x)))
                        & 0xFFFFFF;
                };
                EXPECT_EQ(pixel(picture, 120, 20), kColors[theme].enabled) << theme;
                EXPECT_EQ(pixel(picture, 120, 47), kColors[theme].disabled) << theme;
                EXPECT_EQ(pixel(picture, 120, 217), kColors[theme].readOnly) << theme;
                // Column 10 is the left edge of the field with the keyboard, which begins at 182,
                // so this is its ring.
                EXPECT_EQ(pixel(picture, 10, 190), kColors[theme].focus) << theme;
                EXPECT_EQ(pixel(picture, 126, 122), kColors[theme].scrollTrack) << theme;

                // The window stands at 10, 10 on the screen, so this hits 200, 20 inside it,
                // within the first combo box.
                WindowsDriver::click({ scale * (10 + 200), scale * (10 + 20) });
                settle();
                // Stops the test here if no list has opened, as the next lines use the popup.
                ASSERT_TRUE(CPopup::topPopup());
                CPopup::topPopup()->update();
                EXPECT_EQ(pixel(save(CPopup::topPopup()->getHandle(), "combolist"), 110, 8),
                    kColors[theme].openList)
                    << theme;
                save(window.getHandle(), "comboopen");
            }
            // The inner block has ended, so the window is gone before the services that its fields
            // drew with. The next theme or scale then starts with fresh ones.
            CService::destroyAll();
            WindowsDriver::reset();
        }
    }
}

}
}
