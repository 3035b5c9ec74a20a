/*
 * Plays steps one at a time, driven by repeated calls of goOn. A call first adds the time waited,
 * then moves past a begun step once the driver no longer reports a busy user, and then tries to
 * begin the current one. A step that answers false is tried again at the next call, until the
 * driver's limit is reached.
 */
#include "standins/host/ui_runner.h"

#include "standins/host/model/text.h"
#include "standins/host/script_elements.h"
#include "standins/windows/threads.h"
#include "standins/windows/windows_driver.h"
#include <stdexcept>

namespace host {

UiRunner::UiRunner(std::string file, std::vector<UiStep> steps)
    : m_file(std::move(file))
    , m_steps(std::move(steps))
    , m_lastAsked(GetTickCount())
{
}

bool UiRunner::goOn()
{
    countTime();
    if (m_isBegun && !WindowsDriver::isUserBusy()) {
        m_isBegun = false;
        m_waited = 0;
        ++m_current;
    }
    const bool isTooEarly = Glance::isOver() && !WindowsDriver::isWaitingForUser();
    // The order matters: isDone guards the index, and begin comes last because it may already
    // click or type.
    if (!m_isBegun && !isDone() && !isTooEarly && begin(m_steps[m_current])) {
        // To see a window takes no time.
        if (!m_steps[m_current].text.starts_with("wait"))
            Glance::end();
        m_isBegun = true;
        return true;
    }
    if (m_waited >= WindowsDriver::kPatienceOfUser)
        throw std::runtime_error(complaint());
    return false;
}

void UiRunner::countTime()
{
    m_waited += WindowsDriver::countWaiting(m_lastAsked);
}

bool UiRunner::begin(const UiStep& step) const
{
    try {
        return step.begin();
    } catch (const std::exception& error) {
        // Puts the place in the file before the reason, as the caller prints only this text.
        throw std::runtime_error(m_file + ", line " + std::to_string(step.line) + ": " + error.what());
    }
}

namespace {

std::string describeActiveWindow()
{
    const HWND window = GetActiveWindow();
    std::string description = toUtf8(WindowsDriver::describeWindow(window));
    const std::vector<std::string> elements = describeElements(window);
    // The address tells the first element, which alone gets the introduction.
    for (const std::string& element : elements)
        description += (&element == &elements.front() ? "; its elements are " : ", ") + element;
    return description;
}

}

std::string UiRunner::complaint() const
{
    const std::string window = describeActiveWindow();
    // Once all steps are done, m_current is one past the last and must not be used as an index.
    if (isDone())
        return m_file + ": no step is left, and the editor still waits for its user; the active window is "
            + window;
    const UiStep& step = m_steps[m_current];
    return m_file + ", line " + std::to_string(step.line) + ": not possible within 10 seconds: " + step.text
        + "; the active window is " + window;
}

}
