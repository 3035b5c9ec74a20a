/*
 * Checks what happens to message boxes, menus and palettes once takeOverFromUser() has been called
 * on the console screen. Each test sets up windows or questions through the simulated Windows
 * functions, lets the user leave before or during them, and looks at the answers and at what is
 * still open. Messages move only when look() or a waiting box handles them.
 */
#include "standins/host/console_screen.h"

#include "standins/engine/dialogs.h"
#include "standins/windows/input.h"
#include "standins/windows/message_box.h"
#include "standins/windows/messages.h"
#include "standins/windows/window.h"
#include "standins/windows/windows_driver.h"
#include <gmock/gmock.h>
#include <sstream>

using namespace host;

namespace {

class ConsoleScreenTest : public testing::Test
{
protected:
    // The driver is reached through static calls and outlives a test. It is reset here while
    // editor and screen still exist, as guides set by the tests hold a pointer to the fixture.
    void TearDown() override { WindowsDriver::reset(); }

    static void look()
    {
        // PeekMessageW returns at once when the queue is empty, so the loop ends; GetMessageW
        // would wait.
        for (MSG message; PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE);)
            DispatchMessageW(&message);
    }

    // The screen is built from the editor and the stream, so both have to be declared before it.
    Editor editor;
    std::ostringstream errors;
    ConsoleScreen screen { editor, errors };
};

}

TEST_F(ConsoleScreenTest, AgreesToNothingForAUserWhoHasLeft)
{
    // Before the user leaves, the default button answers, which MB_DEFBUTTON2 moves to No.
    // Afterwards the answer is Cancel where there is one, else No, and OK only if nothing else is
    // offered.
    const struct
    {
        UINT style;
        INT withoutUser;
        INT afterUser;
    } cases[] = {
        { MB_YESNO, IDYES, IDNO },
        { MB_YESNO | MB_DEFBUTTON2, IDNO, IDNO },
        { MB_YESNOCANCEL | MB_DEFBUTTON2, IDNO, IDCANCEL },
        { MB_OKCANCEL, IDOK, IDCANCEL },
        { MB_OK, IDOK, IDOK },
    };
    for (const auto& row : cases)
        EXPECT_EQ(MessageBoxW(nullptr, u"Delete?", u"Script", row.style), row.withoutUser) << row.style;
    screen.takeOverFromUser();
    for (const auto& row : cases)
        EXPECT_EQ(MessageBoxW(nullptr, u"Delete?", u"Script", row.style), row.afterUser) << row.style;
}

TEST_F(ConsoleScreenTest, CancelsTheQuestionBeforeWhichTheUserLeaves)
{
    for (const auto& [style, answer] : { std::pair { MB_YESNO, IDNO }, { MB_YESNOCANCEL, IDCANCEL } }) {
        WindowsDriver::setMessageBoxHandler([](const WindowsDriver::ShownMessageBox& box) {
            const VxCore::DialogModality modality;
            return WindowsDriver::showMessageBox(box);
        });
        // The guide runs while the box is already waiting, so the user leaves in the middle of the
        // question. The default would have been Yes; No or Cancel shows that the departure
        // decided.
        WindowsDriver::setUserGuide([this] {
            screen.takeOverFromUser();
            return false;
        });
        EXPECT_EQ(MessageBoxW(nullptr, u"Delete?", u"Script", style), answer);
    }
}

// They have left with the menu of a field open.
TEST_F(ConsoleScreenTest, EndsWhatTheUserWasInTheMidstOf)
{
    const HWND window = WindowsDriver::openWindow({ .className = u"Palette" });
    const HWND field = CreateWindowExW(
        0, u"EDIT", u"text", WS_CHILD | WS_VISIBLE, 0, 0, 90, 20, window, nullptr, nullptr, nullptr);
    const RECT place = WindowsDriver::stateOf(field).place;
    WindowsDriver::click({ place.left + 5, place.top + 5 }, VK_RBUTTON);
    bool wasMenuOpen = false;
    WindowsDriver::setUserGuide([&] {
        // An open menu holds the mouse capture. Noting that it was there keeps the last check from
        // passing merely because no menu ever opened.
        wasMenuOpen = GetCapture();
        if (wasMenuOpen)
            screen.takeOverFromUser();
        return false;
    });
    look();
    EXPECT_TRUE(wasMenuOpen);
    EXPECT_FALSE(GetCapture());
}

// A script looks again and again whether its palette is still open.
TEST_F(ConsoleScreenTest, ClosesPalettesForAUserWhoHasLeft)
{
    const HWND palette = WindowsDriver::openWindow({ .className = u"Palette", .title = u"Progress" });
    editor.mainWindow();
    // This first round shows that the palette stays open by itself, so its closing below comes
    // from the user's departure. The main window must survive that.
    look();
    EXPECT_TRUE(IsWindow(palette));
    screen.takeOverFromUser();
    look();
    EXPECT_FALSE(IsWindow(palette));
    EXPECT_TRUE(IsWindow(editor.mainWindow()));
    EXPECT_THAT(errors.str(), testing::HasSubstr("Progress"));
}
