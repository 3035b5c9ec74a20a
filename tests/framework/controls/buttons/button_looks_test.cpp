/*
 * Draws every button style of the fixture into a window and judges the result by its pixels. The
 * first test goes through two scales and four themes: fill() populates the window, look() paints
 * it and hands back a pixel reader, and the readings are compared with theme colors or with an
 * earlier picture. The second test compares whole pictures of one button in bright and dark
 * surroundings. Each round has its own process and window, and clears the shared services and the
 * driver once the window is gone.
 */
#include "framework/controls/buttons/check_button.h"
#include "framework/controls/buttons/icon_button_drop_down.h"
#include "framework/controls/buttons/push_button.h"
#include "framework/drawing/draw_tools.h"
#include "framework/views/builders/build_context.h"
#include "standins/windows/input.h"
#include "tests/framework/drawing/plugin_pictures.h"
#include "tests/framework/drawing/window_port_fixture.h"
#include "tests/framework/views/window_fixture.h"

namespace Zalmo {
namespace {

class ButtonLooks : public testing::Test
{
protected:
    // A column for each kind. Answers the one that has the keyboard.
    static CPane& fill(CWindow& window)
    {
        const CFont font = CDrawTools::instance(true)->getUIFont();
        // Columns are 90 apart and rows 30, starting at (10, 10): column 1, row 1 begins at (100,
        // 40). The pixels that the test reads depend on these numbers.
        const auto at = [](int32_t column, int32_t row, CPoint size, uint32_t options = 0) {
            return ViewParameters { .frame = rectAt({ 10 + 90 * column, 10 + 30 * row }, size),
                .options = options };
        };
        new CPushButton(window, at(0, 0, { 80, 25 }), font, "OK", { .isDefault = true });
        auto& cancel = *new CPushButton(window, at(0, 1, { 80, 25 }), font, "&Cancel", { .isCancel = true });
        new CPushButton(window, at(0, 2, { 80, 25 }, kView_Disabled), font, "Reset");
        // Takes the place of the fourth row, 10 + 30 * 3 = 100, and puts a button inside another
        // pane.
        auto& plain = *new CPane(window, { .frame = { 10, 100, 90, 130 }, .options = kView_Target });
        new CPushButton(plain, { .frame = { 0, 0, 80, 25 } }, font, "Load gjpqy...");

        const EButtonValue values[] = { kOn, kOff, kNeutral, kOn };
        // One row for each value, and a fourth that is on again but disabled.
        for (int32_t row = 0; row < 4; ++row) {
            const uint32_t options = row == 3 ? kView_Disabled : kView_NoOptions;
            new CCheckButton(window, at(1, row, { 80, 18 }, options), font, "Preview", values[row], true);
            new CRadioButton(window, at(2, row, { 80, 18 }, options), font, "Inside", values[row]);
        }

        const CIconButton::Icon icon { CDrawTools::instance(true)->getPicture(kPicture_FolderOpen) };
        const int32_t styles[] = { kButtonStyle_Default, kButtonStyle_Bevel, kButtonStyle_Tool,
            kButtonStyle_None };
        for (int32_t row = 0; row < 4; ++row) {
            // The last two have no edge that could show who has the keyboard.
            const uint32_t options = row < 2 ? kView_TabStop : kView_TabStop | kView_TargetRing;
            new CIconButton(window, at(3, row, { 26, 23 }, options), icon, styles[row]);
            new CIconButtonDropDown(window,
                { .frame = rectAt({ 310, 10 + 30 * row }, { 42, 23 }), .options = options }, icon,
                styles[row], kPushButton, row % 2 ? kOn : kOff);
            CBuildContext context;
            context.define("button_label", "&Apply");
            new CCustomButton(window, context,
                { .frame = rectAt({ 360, 10 + 30 * row }, { 60, 23 }),
                    .options = row == 3 ? kView_Disabled : kView_TabStop },
                kPushButton);
        }
        // Comes last so that the picture at rest already shows this button with the keyboard.
        cancel.takeTarget(Resign::Ask);
        return cancel;
    }

    const PluginPictures pictures;
};

TEST_F(ButtonLooks, FollowTheThemesOnEveryDisplay)
{
    for (const int32_t scale : { 1, 2 }) {
        const ScopedScale scaled(scale);
        for (int32_t theme = 0; theme < 4; ++theme) {
            ThemedProcess process;
            // Set before the window is made, so that it is drawn in this theme from the start.
            process.theme = theme;
            {
                CWindow window(&process,
                    { .kind = kWin_PlainPopup,
                        .features = kWin_CanTabStop,
                        .placement = CWindowPlacement::in(kWinState_Normal, { 10, 10, 440, 150 }) });
                window.start();
                const CPane* cancel = &fill(window);
                const auto look = [&](const char* name) {
                    // Pending work is done first, without waiting for more, so the picture shows a
                    // settled window.
                    while (process.hasPendingWork())
                        process.processOneEvent(CProcess::kNeverWait);
                    window.update();
                    const WindowsDriver::Picture picture = WindowsDriver::pictureOf(window.getHandle());
                    // The name ends in theme and scale: "buttons-rest01" is theme 0 at scale 1.
                    pictures.save(picture,
                        std::string("buttons-") + name + std::to_string(theme) + std::to_string(scale));
                    // The reader keeps its own copy of the picture, so atRest can still be asked
                    // after later calls of look().
                    return [=](int32_t x, int32_t y) {
                        // Takes unscaled places: scale * (y * width + x) is row scale * y and
                        // column scale * x, so at scale 2 (105, 22) reads (210, 44). The mask
                        // drops the highest byte and leaves the color.
                        return picture.pixels.at(static_cast<std::size_t>(scale * (y * picture.width + x)))
                            & 0xFFFFFF;
                    };
                };
                const auto color = [](ColorKind kind) {
                    return CDrawTools::instance(true)->getColor(kind).argb() & 0xFFFFFF;
                };
                const auto atRest = look("rest");
                // Both places lie in the check buttons' column, which starts at x = 100: (105, 22)
                // is 5 right and 12 down in row 0, and (105, 52) is the same spot in row 1.
                EXPECT_EQ(atRest(105, 22), color(kColor_BoxOn)) << "Preview, on";
                EXPECT_EQ(atRest(105, 52), color(kColor_Box)) << "Preview, off";
                // What has the keyboard shows it.
                for (uint32_t index = 0; scale == 1 && index < window.getChildCount(); ++index) {
                    CPane& pane = *window.getChildAt(index);
                    // Panes that can't take the keyboard have no such look to compare.
                    if (!pane.canBullseye() || !pane.isEnabled())
                        continue;
                    pane.takeTarget(Resign::Ask);
                    const auto focused = look("focus");
                    // The search goes 3 beyond the frame on each side, since a ring may be drawn
                    // around the button.
                    constexpr int32_t kRing = 3;
                    const CRect frame = pane.getFrame();
                    // Cancel had the keyboard in the picture at rest too, so for it no difference
                    // is asked.
                    bool isDifferent = &pane == cancel;
                    for (int32_t y = frame.top - kRing; y < frame.bottom + kRing; ++y)
                        for (int32_t x = frame.left - kRing; x < frame.right + kRing; ++x)
                            isDifferent |= focused(x, y) != atRest(x, y);
                    EXPECT_TRUE(isDifferent) << index << " in theme " << theme;
                }
                // The window is at (10, 10), so this is (50, 20) inside it, on the OK button. The
                // mouse button is not released before the picture is taken.
                WindowsDriver::moveMouse({ scale * (10 + 50), scale * (10 + 20) });
                WindowsDriver::pressButton(VK_LBUTTON);
                EXPECT_EQ(look("held")(25, 22), color(kColor_PushDefaultPressed)) << "OK, held";
            }
            // The window's block has ended by now, while the process still exists: services go
            // only after the window that used them.
            CService::destroyAll();
            WindowsDriver::reset();
        }
    }
}

TEST_F(ButtonLooks, HaveDarkPicturesWhereThereAreAny)
{
    // Paints a single drop-down button and returns its pixels. The picture is declared outside the
    // window's block so that it outlasts the window.
    const auto draw = [](float brightness, const char* darkArrow, const CStr& darkIcon = {}) {
        ThemedProcess process;
        process.brightness = brightness;
        WindowsDriver::Picture picture;
        {
            CWindow window(&process,
                { .kind = kWin_PlainPopup,
                    .placement = CWindowPlacement::in(kWinState_Normal, { 10, 10, 50, 40 }) });
            window.start();
            CBuildContext context;
            context.define("arrow", "Plus.png").define("icon", "New.png");
            // Without a dark arrow the attribute is left undefined, which is not the same as
            // defining it with some value.
            if (darkArrow)
                context.define("arrow_dbg", darkArrow);
            auto& button = *new CIconButtonDropDown(
                window, context, { .frame = { 0, 0, 40, 30 } }, {}, kButtonStyle_None, kPushButton);
            button.setDarkIcon(CPicture(darkIcon), Paint::Now);
            window.update();
            picture = WindowsDriver::pictureOf(window.getHandle());
        }
        CService::destroyAll();
        WindowsDriver::reset();
        return picture.pixels;
    };
    // The reference for the rest: a dark picture must change the pixels in the dark, and must
    // change nothing when it is bright or when there is none. Comparing inside EXPECT_TRUE keeps a
    // failure from printing all the pixels.
    const auto bright = draw(1, "Minus.png");
    EXPECT_TRUE(draw(0.2F, "Minus.png") != bright);
    EXPECT_TRUE(draw(0.2F, nullptr) == bright);
    EXPECT_TRUE(draw(0.2F, nullptr, "New.png") != bright);
    EXPECT_TRUE(draw(1, nullptr, "New.png") == bright);
}

}
}
