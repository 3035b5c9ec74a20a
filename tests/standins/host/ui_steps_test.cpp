#include "standins/host/ui_steps.h"

#include "standins/host/command_line.h"
#include "standins/host/ui_runner.h"
#include "standins/windows/controls.h"
#include "standins/windows/messages.h"
#include "standins/windows/windows_driver.h"
#include <gmock/gmock.h>

using namespace host;
using testing::ElementsAre;

namespace {

std::vector<std::string> g_log;

// Writes down what the user does.
LRESULT record(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    const auto add = [](const char* what, int first, int second) {
        g_log.push_back(std::string(what) + ' ' + std::to_string(first) + ' ' + std::to_string(second));
    };
    if (message == WM_LBUTTONDOWN)
        add("press", GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam));
    if (message == WM_KEYDOWN)
        add("key", static_cast<int>(wParam), GetKeyState(VK_SHIFT) < 0);
    if (message == WM_COMMAND && HIWORD(wParam) == BN_CLICKED)
        add("button", LOWORD(wParam), 0);
    return DefWindowProcW(window, message, wParam, lParam);
}

void carryOut(const std::string& steps)
{
    UiRunner runner("steps", readUiSteps("steps", steps));
    while (!runner.isDone()) {
        runner.goOn();
        for (MSG message; PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE);) {
            TranslateMessage(&message);
            DispatchMessageW(&message);
        }
    }
}

}

TEST(UiSteps, DoWhatAUserDoes)
{
    const HWND options = WindowsDriver::openWindow({ .className = u"Recorded",
        .procedure = record,
        .title = u"Options",
        .place = { 100, 100, 300, 200 } });
    CreateWindowExW(0, u"BUTTON", u"&Say \"when\"", WS_CHILD | WS_VISIBLE, 50, 50, 100, 20, options,
        reinterpret_cast<HMENU>(UINT_PTR { 7 }), nullptr, nullptr);
    const std::pair<const char*, std::vector<std::string>> cases[] = {
        { "wait \"Options\"\r\n\r\n", {} },
        { "click 12,3", { "press 12 3" } },
        { "double 12,3", { "press 12 3", "press 12 3" } },
        { "type \"a+\"", { "key 65 0", "key 16 1", "key 187 1" } },
        { "key F5\nkey Shift+Tab", { "key 116 0", "key 16 1", "key 9 1" } },
        { "  click   \"Say \"when\"\"", { "button 7 0" } },
    };
    for (const auto& [steps, log] : cases) {
        g_log.clear();
        carryOut(steps);
        EXPECT_EQ(g_log, log) << steps;
    }
    WindowsDriver::reset();
}

TEST(UiSteps, AreRefusedWithTheirLine)
{
    const std::pair<const char*, const char*> cases[] = {
        { "close\n\nclik \"OK\"", "steps, line 3: there is no step \"clik\"" },
        { "wait Options", "steps, line 1: a step is written wait \"TITLE\", not wait Options" },
        { "click 1,2,3", "steps, line 1: a step is written click \"TEXT\" or X,Y, not click 1,2,3" },
        { "double 1", "steps, line 1: a step is written double \"TEXT\" or X,Y, not double 1" },
        { "type \"a", "steps, line 1: a step is written type \"TEXT\", not type \"a" },
        { "key Shift+", "steps, line 1: there is no key \"Shift+\"" },
        { "key F13", "steps, line 1: there is no key \"F13\"" },
        { "close it", "steps, line 1: a step is written close, not close it" },
        { "shot \"Options\"",
            "steps, line 1: a step is written shot FILE.png or \"TITLE\" FILE.png, not shot \"Options\"" },
    };
    for (const auto& [steps, message] : cases) {
        try {
            readUiSteps("steps", steps);
            ADD_FAILURE() << steps;
        } catch (const CommandLine::WrongUsage& error) {
            EXPECT_STREQ(error.what(), message);
        }
    }
}
