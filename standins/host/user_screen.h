#pragma once

#include "standins/display/display.h"
#include "standins/host/command_line.h"
#include "standins/host/ui_runner.h"
#include "standins/windows/windows_driver.h"
#include <functional>
#include <iosfwd>
#include <memory>

namespace host {

class Editor;

// A screen with a user: the steps of --ui, a person at --display, or a person who watches the steps. Message
// boxes are windows there.
class UserScreen
{
public:
    // Throws CommandLine::WrongUsage when a step is wrong or this build has no display, and
    // std::runtime_error when the display cannot be opened. `leave` is called when the display has gone, for
    // the scripts to go on without a user.
    UserScreen(Editor& editor, const CommandLine& line, std::ostream& errors, std::function<void()> leave);
    ~UserScreen();
    UserScreen(const UserScreen&) = delete;
    UserScreen& operator=(const UserScreen&) = delete;

    // After the last script: until the steps are done, or the person has closed what the scripts left open.
    void waitForUser();
    // The person has left.
    bool isClosed();

private:
    bool guide();
    Display::Person person() const;
    void endWhenClosed();
    void leaveWhenGone();
    bool takeStep();
    // Null when the person can leave without an answer.
    HWND openDialog();
    bool hasReasonToWait();
    bool areStepsLeft() const { return m_steps && !m_steps->isDone(); }

    Editor& m_editor;
    std::ostream& m_errors;
    const std::function<void()> m_leave;
    std::unique_ptr<UiRunner> m_steps;
    std::shared_ptr<Display> m_display;
    bool m_areScriptsDone = false;
    bool m_isWaiting = false;
    bool m_isClosed = false;
    // It was asked to close in place of the display.
    HWND m_askedDialog = nullptr;
};

// Whether the plug-in reports an error that ends no script, as in a handler. The editor knows of it then.
bool noteFailure(Editor& editor, const WindowsDriver::ShownMessageBox& box);

}
