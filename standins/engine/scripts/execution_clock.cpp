#include "standins/engine/scripts/execution_clock.h"

#include <chrono>
#include <jsapi.h>
#include <system_error>

namespace VxScript {

namespace {

constexpr std::chrono::milliseconds kPeriod(50);

}

ExecutionClock& ExecutionClock::instance()
{
    static ExecutionClock clock;
    return clock;
}

void ExecutionClock::setWanted(bool isWanted)
{
    if (!isWanted)
        m_thread = {};
    if (!isWanted || m_thread.joinable())
        return;
    try {
        m_thread = std::jthread([this](std::stop_token stop) { tick(stop); });
    } catch (const std::system_error&) {
        // The machine gives no more threads. Scripts run all the same, and nobody is asked about them.
    }
}

void ExecutionClock::begin(JSContext* context)
{
    const std::lock_guard lock(m_mutex);
    m_context = context;
    if (++m_runs == 1 && m_isAsleep)
        m_change.notify_one();
}

void ExecutionClock::end()
{
    const std::lock_guard lock(m_mutex);
    --m_runs;
}

void ExecutionClock::tick(std::stop_token stop)
{
    std::unique_lock lock(m_mutex);
    const auto sleepUntilScriptRuns = [&] {
        m_isAsleep = true;
        const bool isRunning = m_change.wait(lock, stop, [this] { return m_runs > 0; });
        m_isAsleep = false;
        return isRunning;
    };
    // A script may still run while the process ends.
    while (sleepUntilScriptRuns() && !stop.stop_requested()) {
        m_change.wait_for(lock, stop, kPeriod, [] { return false; });
        // Under the lock, so that the context is there.
        if (m_runs > 0) {
            m_isDue = true;
            JS_RequestInterruptCallback(m_context);
        }
    }
}

}
