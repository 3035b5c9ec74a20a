/*
 * Keeps one millisecond clock for the whole process, which runs with the steady clock of the
 * system until something freezes it. GetTickCount, Sleep and the free functions all go through
 * that one Clock, whose mutex covers its fields. While it is frozen, Sleep does not wait but moves
 * the time on and wakes the desktop. A FrozenClock keeps it frozen for as long as the object
 * lives.
 */
#include "standins/windows/kernel/clock.h"

#include "standins/windows/threads.h"
#include "standins/windows/windowing/desktop.h"
#include "standins/windows/windows_driver.h"
#include <chrono>
#include <mutex>
#include <thread>

namespace {

class Clock
{
public:
    static Clock& instance()
    {
        // Never deleted, so code that runs while statics are destroyed can still ask for the time.
        static auto& clock = *new Clock;
        return clock;
    }

    uint64_t now()
    {
        std::lock_guard guard(m_lock);
        return m_freezes ? m_frozenAt : realTime() + m_ahead;
    }

    bool isFrozen()
    {
        std::lock_guard guard(m_lock);
        return m_freezes > 0;
    }

    void freeze()
    {
        std::lock_guard guard(m_lock);
        if (m_freezes++ == 0)
            m_frozenAt = realTime() + m_ahead;
    }

    // Goes on from where it stood.
    void unfreeze()
    {
        std::lock_guard guard(m_lock);
        // The difference may wrap below zero, and the sum in now() wraps it back: frozen at 1000
        // and released at a real 1500, the clock shows 1100 when the real time is 1600.
        if (--m_freezes == 0)
            m_ahead = m_frozenAt - realTime();
    }

    void moveTo(uint64_t moment)
    {
        std::lock_guard guard(m_lock);
        if (m_freezes && moment > m_frozenAt)
            m_frozenAt = moment;
    }

    void pass(uint64_t milliseconds)
    {
        std::lock_guard guard(m_lock);
        (m_freezes ? m_frozenAt : m_ahead) += milliseconds;
    }

private:
    static uint64_t realTime()
    {
        const auto sinceStart = std::chrono::steady_clock::now().time_since_epoch();
        return std::chrono::duration_cast<std::chrono::milliseconds>(sinceStart).count();
    }

    std::mutex m_lock;
    uint64_t m_ahead = 0;
    uint64_t m_frozenAt = 0;
    int m_freezes = 0;
};

// Loops that wait for a timer look again.
void advanceFrozenClock(DWORD milliseconds)
{
    Desktop& desktop = Desktop::instance();
    // Held from reading to moving, so two sleeps of 10 and 20 from 100 end at 130, not at 120.
    std::lock_guard guard(desktop.lock);
    moveClockTo(clockNow() + milliseconds);
    desktop.wake();
}

}

uint64_t clockNow()
{
    return Clock::instance().now();
}

bool isClockFrozen()
{
    return Clock::instance().isFrozen();
}

void moveClockTo(uint64_t moment)
{
    Clock::instance().moveTo(moment);
}

void passTime(uint64_t milliseconds)
{
    Clock::instance().pass(milliseconds);
}

DWORD GetTickCount()
{
    return static_cast<DWORD>(clockNow());
}

void Sleep(DWORD milliseconds)
{
    if (isClockFrozen())
        advanceFrozenClock(milliseconds);
    else
        std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
}

WindowsDriver::FrozenClock::FrozenClock()
{
    Clock::instance().freeze();
}

WindowsDriver::FrozenClock::FrozenClock(DWORD now)
    : FrozenClock()
{
    // Unsigned subtraction goes forward across the overflow: from 0xFFFFFFF0 to 0x10 it advances
    // by 0x20.
    advance(now - GetTickCount());
}

WindowsDriver::FrozenClock::~FrozenClock()
{
    Clock::instance().unfreeze();
}

void WindowsDriver::FrozenClock::advance(DWORD milliseconds)
{
    advanceFrozenClock(milliseconds);
}
