/*
 * Gives the time in milliseconds, either running with the steady clock or frozen and moved only by
 * calls. Running time is real time plus an offset, and unfreezing chooses that offset so that
 * there is no jump. FrozenClock freezes the one shared clock for as long as it lives.
 */
#include "standins/windows/clock.h"

#include "standins/windows/desktop.h"
#include "standins/windows/threads.h"
#include "standins/windows/windows_driver.h"

#include <chrono>
#include <mutex>

namespace {

class Clock
{
public:
    static Clock& instance()
    {
        // Never destroyed, so it can still be read while the process ends.
        static auto& clock = *new Clock;
        return clock;
    }

    uint64_t now()
    {
        std::lock_guard guard(lock_);
        return isFrozen_ ? frozenAt_ : realTime() + ahead_;
    }

    bool isFrozen()
    {
        std::lock_guard guard(lock_);
        return isFrozen_;
    }

    void freeze()
    {
        std::lock_guard guard(lock_);
        frozenAt_ = realTime() + ahead_;
        isFrozen_ = true;
    }

    // Goes on from where it stood.
    void unfreeze()
    {
        std::lock_guard guard(lock_);
        // May wrap below zero, and the sum in now() wraps back: frozen at 1000 with real time
        // 5000, real time 5010 gives 1010.
        ahead_ = frozenAt_ - realTime();
        isFrozen_ = false;
    }

    void moveTo(uint64_t moment)
    {
        std::lock_guard guard(lock_);
        if (isFrozen_ && moment > frozenAt_)
            frozenAt_ = moment;
    }

    void pass(uint64_t milliseconds)
    {
        std::lock_guard guard(lock_);
        (isFrozen_ ? frozenAt_ : ahead_) += milliseconds;
    }

private:
    static uint64_t realTime()
    {
        const auto sinceStart = std::chrono::steady_clock::now().time_since_epoch();
        return std::chrono::duration_cast<std::chrono::milliseconds>(sinceStart).count();
    }

    std::mutex lock_;
    uint64_t ahead_ = 0;
    uint64_t frozenAt_ = 0;
    bool isFrozen_ = false;
};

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

WindowsDriver::FrozenClock::FrozenClock()
{
    Clock::instance().freeze();
}

WindowsDriver::FrozenClock::FrozenClock(DWORD now)
    : FrozenClock()
{
    // Unsigned difference, so the clock only goes forward: from 0xFFFFFFF0 to 0x10 is 0x20.
    advance(now - GetTickCount());
}

WindowsDriver::FrozenClock::~FrozenClock()
{
    Clock::instance().unfreeze();
}

void WindowsDriver::FrozenClock::advance(DWORD milliseconds)
{
    Desktop& desktop = Desktop::instance();
    // The clock's own lock is taken inside this one, never the other way round.
    std::lock_guard guard(desktop.lock);
    moveClockTo(clockNow() + milliseconds);
    desktop.wake();
}
