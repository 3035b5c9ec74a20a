/*
 * Keeps the timers in a plain list and turns those that are due into WM_TIMER messages. The caller
 * passes in the time, on one clock for both set and postDue, and can ask nextDue how long it may
 * wait.
 */
#include "standins/windows/windowing/timer_list.h"
#include <algorithm>

namespace {

constexpr UINT kShortestInterval = 10;
constexpr UINT kLongestInterval = 0x7FFFFFFF;

}

UINT_PTR TimerList::set(HWND window, UINT_PTR id, UINT milliseconds, TIMERPROC procedure, uint64_t now)
{
    static UINT_PTR lastId = 0;
    // The same id on the same window replaces the old timer. Without a window the id passed in is
    // ignored for a fresh one.
    if (window)
        kill(window, id);
    else
        id = ++lastId;
    const UINT interval = std::clamp(milliseconds, kShortestInterval, kLongestInterval);
    m_timers.push_back({ window, id, interval, procedure, now + interval });
    // An id of 0 is allowed for a window, but the answer 0 is a failure.
    return id ? id : 1;
}

bool TimerList::kill(HWND window, UINT_PTR id)
{
    return std::erase_if(
        m_timers, [&](const Timer& timer) { return timer.window == window && timer.id == id; });
}

void TimerList::forgetWindow(HWND window)
{
    std::erase_if(m_timers, [&](const Timer& timer) { return timer.window == window; });
}

void TimerList::postDue(uint64_t now, POINT cursor, MessageQueue& queue)
{
    for (Timer& timer : m_timers) {
        if (timer.due > now)
            continue;
        queue.postTimer({ timer.window, WM_TIMER, timer.id, reinterpret_cast<LPARAM>(timer.procedure),
            static_cast<DWORD>(now), cursor });
        // Counted from now, not from the missed moment: an interval of 10 due at 100 and seen at
        // 135 is next due at 145.
        timer.due = now + timer.interval;
    }
}

std::optional<uint64_t> TimerList::nextDue() const
{
    const auto next = std::ranges::min_element(m_timers, {}, &Timer::due);
    return next == m_timers.end() ? std::nullopt : std::optional(next->due);
}
