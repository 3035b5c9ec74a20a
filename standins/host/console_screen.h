#pragma once

#include "standins/host/editor.h"
#include <iosfwd>
#include <set>

namespace host {

// Without a user, message boxes are lines of text, and dialogs are cancelled. Waiting is idle time.
class ConsoleScreen
{
public:
    ConsoleScreen(Editor& editor, std::ostream& errors);
    ~ConsoleScreen();
    ConsoleScreen(const ConsoleScreen&) = delete;
    ConsoleScreen& operator=(const ConsoleScreen&) = delete;

    // The scripts go on without their user, who agrees to nothing any more.
    void takeOverFromUser();

private:
    void takeOver();
    bool cancelWindow();
    bool cancelDialog();
    bool isToldToClose(HWND dialog);
    bool closePalette();

    Editor& m_editor;
    std::ostream& m_errors;
    bool m_hasUserLeft = false;
    std::set<HWND> m_closedPalettes;
    HWND m_dialog = nullptr;
    int m_attempts = 0;
    bool m_isLooking = false;
};

}
