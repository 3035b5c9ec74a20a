#pragma once

#include "standins/windows/windowing/message_queue.h"

// The running timers. They only post messages; what happens then is up to the loop that takes these.
class TimerList
{
public:
    UINT_PTR set(HWND window, UINT_PTR id, UINT milliseconds, TIMERPROC procedure, uint64_t now);
    bool kill(HWND window, UINT_PTR id);
    void forgetWindow(HWND window);

    // A timer that has missed several of its moments posts once.
    void postDue(uint64_t now, POINT cursor, MessageQueue& queue);
    std::optional<uint64_t> nextDue() const;

private:
    struct Timer
    {
        HWND window;
        UINT_PTR id;
        UINT interval;
        TIMERPROC procedure;
        uint64_t due;
    };

    std::vector<Timer> m_timers;
};
