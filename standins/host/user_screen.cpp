#include "standins/host/user_screen.h"

#include "standins/engine/context.h"
#include "standins/engine/debugger.h"
#include "standins/engine/dialogs.h"
#include "standins/engine/file_utils.h"
#include "standins/host/editor.h"
#include "standins/host/model/text.h"
#include "standins/host/session.h"
#include "standins/windows/files.h"
#include "standins/windows/message_box.h"
#include "standins/windows/messages.h"
#include "standins/windows/window.h"
#include "standins/windows/windows_driver.h"
#include <algorithm>
#include <dlfcn.h>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <ostream>

namespace host {

namespace {

std::unique_ptr<UiRunner> openSteps(const std::string& file)
{
    std::ifstream in(file);
    const std::string text { std::istreambuf_iterator<char>(in), {} };
    return std::make_unique<UiRunner>(file, readUiSteps(file, text));
}

std::unique_ptr<Display> openDisplay()
{
    const std::filesystem::path folder = toHostPath(VxCore::FileUtils::getStartupDir().getPath());
    // It stays in memory until the process ends.
    void* library = dlopen((folder / "libdirivo_display.so").c_str(), RTLD_NOW | RTLD_LOCAL);
    void* open = library ? dlsym(library, "openDisplay") : nullptr;
    if (!open)
        throw CommandLine::WrongUsage("this build has no --display; making one takes libsdl2-dev");
    return std::unique_ptr<Display>(reinterpret_cast<OpenDisplay*>(open)());
}

bool prompt(const VxCore::String& title, const VxCore::String& text, VxCore::String& answer)
{
    const auto typed = WindowsDriver::showPrompt(text.data(), title.data(), answer.data());
    if (typed)
        answer = *typed;
    return typed.has_value();
}

// A script that waits for a user cannot be told that there is none, so everything ends with it.
[[noreturn]] void endRun(std::ostream& errors, const std::string& reason, ExitStatus status)
{
    errors << reason << std::endl;
    std::_Exit(static_cast<int>(status));
}

}

bool noteFailure(Editor& editor, const WindowsDriver::ShownMessageBox& box)
{
    const bool isFailure = box.caption == u"Script Error" && box.style & MB_ICONERROR;
    editor.hasHandlerFailed |= isFailure && editor.hasStarted;
    return isFailure;
}

UserScreen::UserScreen(
    Editor& editor, const CommandLine& line, std::ostream& errors, std::function<void()> leave)
    : m_editor(editor)
    , m_errors(errors)
    , m_leave(std::move(leave))
{
    if (!line.stepsFile.empty())
        m_steps = openSteps(line.stepsFile);
    if (line.wantsDisplay) {
        m_display = openDisplay();
        // The interface has the size that the screen wants.
        m_editor.settings.properties['HDPI'] = 1;
    }
    m_editor.mainWindow();
    WindowsDriver::setMessageBoxHandler([this](const WindowsDriver::ShownMessageBox& box) {
        const bool isFailure = noteFailure(m_editor, box);
        if (isFailure)
            m_errors << toConsole(toUtf8(box.text)) + '\n' << std::flush;
        // No step is meant for a start-up script.
        if (isFailure && m_steps && !m_editor.hasStarted)
            return IDOK;
        // The editor and the framework ask without the engine, which counts the open dialogs.
        const VxCore::DialogModality modality;
        return WindowsDriver::showMessageBox(box);
    });
    VxCore::Dialogs::setPromptHandler(prompt);
    WindowsDriver::setUserGuide([this] { return guide(); });
    if (!m_display)
        return;
    // The plug-in puts its own check before this one, and takes that away after the screen has gone.
    VxCore::Context::setExecutionCheck(
        [this, display = std::weak_ptr(m_display), former = VxCore::Context::getExecutionCheck()](
            VxScript::Engine* engine) {
            if (const auto open = display.lock()) {
                open->refresh(person());
                leaveWhenGone();
                endWhenClosed();
            }
            return !former || former(engine);
        });
}

UserScreen::~UserScreen()
{
    m_leave();
}

void UserScreen::waitForUser()
{
    m_areScriptsDone = m_isWaiting = true;
    while (hasReasonToWait())
        VxCore::Dialogs::handleMessages(VxCore::Dialogs::Messages::WaitForNext);
    m_isWaiting = false;
}

HWND UserScreen::openDialog()
{
    if (areStepsLeft() || (!VxCore::Dialogs::isModal() && IsWindowEnabled(m_editor.mainWindow())))
        return nullptr;
    if (const HWND active = GetActiveWindow())
        return active;
    // The person works with another program.
    const std::vector<HWND> windows = WindowsDriver::topLevelWindows();
    const auto front = std::ranges::find_if(
        windows, [](HWND window) { return IsWindowVisible(window) && IsWindowEnabled(window); });
    return front == windows.end() ? nullptr : *front;
}

// The close box of the display stands for that of the dialog, unless the dialog has refused.
bool UserScreen::isClosed()
{
    if (m_isClosed || !m_display || !m_display->takeCloseRequest())
        return m_isClosed;
    const HWND dialog = openDialog();
    m_isClosed = !dialog || std::exchange(m_askedDialog, dialog) == dialog;
    if (!m_isClosed)
        PostMessageW(dialog, WM_SYSCOMMAND, SC_CLOSE, 0);
    return m_isClosed;
}

Display::Person UserScreen::person() const
{
    return areStepsLeft() ? Display::Person::Watches : Display::Person::Works;
}

void UserScreen::leaveWhenGone()
{
    if (!m_display || !m_display->isGone())
        return;
    m_errors << "The display has gone." << std::endl;
    m_display.reset();
    m_isClosed = true;
    // The person may have been in another program. Then no dialog is the active window.
    WindowsDriver::switchApplication(true);
    if (areStepsLeft())
        return;
    m_steps.reset();
    m_leave();
}

void UserScreen::endWhenClosed()
{
    if (m_display && isClosed())
        endRun(m_errors, "The display was closed before the scripts were done.", ExitStatus::Cancelled);
}

bool UserScreen::guide()
{
    bool hasWorked = false;
    // A dialog that opens meanwhile may find that the display has gone.
    if (const auto display = m_display) {
        hasWorked = display->attend(person());
        leaveWhenGone();
        if (!m_areScriptsDone)
            endWhenClosed();
    }
    // The steps wait for the debugger, however long that takes.
    if (VxScript::DebugAPI::isStandingStill())
        return hasWorked;
    // A person can take over after the last step; otherwise the editor must not wait for more.
    if (areStepsLeft() || (m_steps && !m_display))
        hasWorked |= takeStep();
    // A handler that looks for more ends first.
    if (!m_isWaiting || UiRunner::Glance::isOn() || hasReasonToWait())
        return hasWorked;
    // So that `waitForUser` ends.
    PostMessageW(nullptr, WM_NULL, 0, 0);
    return true;
}

bool UserScreen::takeStep()
{
    try {
        return m_steps->goOn();
    } catch (const std::exception& error) {
        endRun(m_errors, error.what(), ExitStatus::Failed);
    }
}

bool UserScreen::hasReasonToWait()
{
    if (m_editor.isQuitting)
        return false;
    if (m_steps)
        return !m_steps->isDone();
    const auto isLeftOpen = [this](HWND window) {
        return window != m_editor.mainWindow() && WindowsDriver::stateOf(window).isVisible;
    };
    return !isClosed() && std::ranges::any_of(WindowsDriver::topLevelWindows(), isLeftOpen);
}

}
