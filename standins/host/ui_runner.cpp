#include "standins/host/ui_runner.h"

#include "standins/host/model/text.h"
#include "standins/host/script_elements.h"
#include "standins/windows/threads.h"
#include "standins/windows/windows_driver.h"
#include <algorithm>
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
    constexpr DWORD kPatience = 10000;
    countTime();
    if (m_isBegun && !WindowsDriver::isUserBusy()) {
        m_isBegun = false;
        m_waited = 0;
        ++m_current;
    }
    constexpr DWORD kPauseOfGlance = 20;
    const bool isTooEarly = Glance::isOn() && GetTickCount() - m_lastBegun < kPauseOfGlance;
    if (!m_isBegun && !isDone() && !isTooEarly && begin(m_steps[m_current])) {
        // To see a window takes no time.
        if (!m_steps[m_current].text.starts_with("wait"))
            m_lastBegun = GetTickCount();
        m_isBegun = true;
        return true;
    }
    if (m_waited >= kPatience)
        throw std::runtime_error(complaint());
    return false;
}

// What a script computes between two questions for input is no waiting, however long it takes.
void UiRunner::countTime()
{
    constexpr DWORD kLongestPause = 100;
    const DWORD now = GetTickCount();
    m_waited += std::min(now - m_lastAsked, kLongestPause);
    m_lastAsked = now;
}

bool UiRunner::begin(const UiStep& step) const
{
    try {
        return step.begin();
    } catch (const std::exception& error) {
        throw std::runtime_error(m_file + ", line " + std::to_string(step.line) + ": " + error.what());
    }
}

namespace {

// Each text once, as one reads them. One with several lines fits into no step.
std::string describeActiveWindow()
{
    const HWND window = GetActiveWindow();
    std::string description = '"' + toUtf8(WindowsDriver::stateOf(window).title) + '"';
    std::vector<WindowsDriver::Label> labels = WindowsDriver::labelsOf(window);
    std::ranges::stable_sort(
        labels, {}, [](const auto& label) { return std::pair(label.place.y, label.place.x); });
    std::vector<std::u16string> texts;
    for (const WindowsDriver::Label& label : labels) {
        if (std::ranges::find(texts, label.text) != texts.end()
            || label.text.find_first_of(u"\r\n") != label.text.npos)
            continue;
        description += (texts.empty() ? " with \"" : ", \"") + toUtf8(label.text) + '"';
        texts.push_back(label.text);
    }
    const std::vector<std::string> elements = describeElements(window);
    for (const std::string& element : elements)
        description += (&element == &elements.front() ? "; its elements are " : ", ") + element;
    return description;
}

}

std::string UiRunner::complaint() const
{
    const std::string window = describeActiveWindow();
    if (isDone())
        return m_file + ": no step is left, and the editor still waits for its user; the active window is "
            + window;
    const UiStep& step = m_steps[m_current];
    return m_file + ", line " + std::to_string(step.line) + ": not possible within 10 seconds: " + step.text
        + "; the active window is " + window;
}

}
