#pragma once

#include "standins/windows/windows_driver.h"
#include <deque>
#include <mutex>

// Who answers message boxes, opens files and looks after the screen in place of a user, and what was shown to
// them.
struct Attendant
{
    static Attendant& instance();

    std::mutex lock;
    std::deque<INT> answers;
    std::vector<WindowsDriver::ShownMessageBox> messageBoxes;
    std::vector<UINT> beeps;
    std::deque<std::u16string> menuChoices;
    std::vector<WindowsDriver::ShownMenu> menus;
    std::function<INT(const WindowsDriver::ShownMessageBox&)> messageBoxHandler;
    std::function<bool(const std::string&, const std::string&)> shellHandler;
    std::function<void()> clipboardHandler;
    std::function<void()> screenHandler;
};

// Does nothing where there is none.
void callHandler(std::function<void()> Attendant::*handler);
