#pragma once

#include "standins/windows/user/user.h"
#include "standins/windows/windowing/input_router.h"
#include "standins/windows/windowing/keyboard.h"
#include "standins/windows/windowing/timer_list.h"
#include "standins/windows/windowing/window_list.h"
#include <condition_variable>

// Everything that the windows of all programs share.
//
// Other threads post messages and ask for the state of keys: for the queue, the timers, the keyboard and the
// cursor there is the lock, and the system never calls out while holding it. The windows, and which of them
// is active, belong to the thread that made them; their procedures are called without the lock.
struct Desktop
{
    // Never destroyed: timers are still killed while the process ends.
    static Desktop& instance();

    std::mutex lock;
    std::condition_variable changed;
    // Counts what a thread that waits for messages has to look at.
    uint64_t changes = 0;
    MessageQueue queue;
    TimerList timers;
    Keyboard keyboard;
    POINT cursor = {};
    std::function<void()> waitHandler;
    std::function<bool()> userGuide;
    bool isWaitingForUser = false;

    WindowList windows;
    HWND active = nullptr;
    // While the active window is told that it is left, and how often that has happened.
    HWND nextActive = nullptr;
    uint64_t activations = 0;
    HWND focus = nullptr;
    HWND capture = nullptr;
    HCURSOR cursorShape = nullptr;
    // Whether this program is the one that the user works with, and who was active when it was left.
    bool isInFront = false;
    HWND activeBefore = nullptr;
    InputRouter router;
    User user;

    // Gives the message the moment and the place of the cursor.
    MSG stamped(MSG message) const;
    void post(const MSG& message);
    void wake();
};
