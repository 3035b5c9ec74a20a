#include "standins/host/console_screen.h"

#include "standins/engine/dialogs.h"
#include "standins/host/model/text.h"
#include "standins/host/session.h"
#include "standins/host/user_screen.h"
#include "standins/windows/messages.h"
#include "standins/windows/window.h"
#include "standins/windows/window_messages.h"
#include "standins/windows/windows_driver.h"
#include <cstdlib>
#include <ostream>
#include <utility>

namespace host {

ConsoleScreen::ConsoleScreen(Editor& editor, std::ostream& errors)
    : m_editor(editor)
    , m_errors(errors)
{
    takeOver();
    WindowsDriver::setWaitHandler([&editor] { editor.idle(); });
}

ConsoleScreen::~ConsoleScreen()
{
    WindowsDriver::setUserGuide({});
    WindowsDriver::setWaitHandler({});
    WindowsDriver::setMessageBoxHandler({});
}

void ConsoleScreen::takeOverFromUser()
{
    m_hasUserLeft = true;
    takeOver();
}

void ConsoleScreen::takeOver()
{
    VxCore::Dialogs::setPromptHandler({});
    WindowsDriver::setUserGuide([this] { return cancelWindow(); });
    WindowsDriver::setMessageBoxHandler([this](const WindowsDriver::ShownMessageBox& box) {
        noteFailure(m_editor, box);
        m_errors << toConsole(toUtf8(box.text)) + '\n' << std::flush;
        return m_hasUserLeft ? WindowsDriver::declineMessageBox(box) : 0;
    });
}

bool ConsoleScreen::cancelWindow()
{
    if (m_isLooking)
        return false;
    // The user may have left in the midst of a drag, or of a choice from a menu.
    if (const HWND holder = GetCapture())
        SendMessageW(holder, WM_CANCELMODE, 0, 0);
    return VxCore::Dialogs::isModal() ? cancelDialog() : m_hasUserLeft && closePalette();
}

// As its close box does. A script that refuses for good would wait for ever.
bool ConsoleScreen::cancelDialog()
{
    constexpr int kPatience = 10;
    const HWND dialog = GetActiveWindow();
    if (!dialog || isToldToClose(dialog))
        return false;
    if (std::exchange(m_dialog, dialog) != dialog) {
        m_attempts = 0;
        m_errors << "Cancelled the dialog \"" << toUtf8(WindowsDriver::stateOf(dialog).title)
                 << "\": nobody can answer it without --ui or --display." << std::endl;
    }
    if (++m_attempts > kPatience) {
        m_errors << "The dialog does not close." << std::endl;
        std::_Exit(static_cast<int>(ExitStatus::Failed));
    }
    VxCore::Dialogs::cancel();
    return true;
}

// A program that follows the mouse looks for other messages first.
bool ConsoleScreen::isToldToClose(HWND dialog)
{
    MSG message;
    m_isLooking = true;
    const bool isTold = PeekMessageW(&message, dialog, WM_CLOSE, WM_CLOSE, PM_NOREMOVE);
    m_isLooking = false;
    return isTold;
}

// A script may look again and again whether its user is done with it. One that refuses to close stays.
bool ConsoleScreen::closePalette()
{
    for (const HWND window : WindowsDriver::topLevelWindows()) {
        if (window == m_editor.mainWindow() || !IsWindowVisible(window)
            || !m_closedPalettes.insert(window).second)
            continue;
        m_errors << "Closed the window \"" << toUtf8(WindowsDriver::stateOf(window).title)
                 << "\": nobody can see it any more." << std::endl;
        PostMessageW(window, WM_SYSCOMMAND, SC_CLOSE, 0);
        return true;
    }
    return false;
}

}
