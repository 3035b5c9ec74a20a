#pragma once

#include <atomic>
#include <condition_variable>
#include <mutex>
#include <thread>

struct JSContext;

namespace VxScript {

// Interrupts running scripts every 50 ms, so that the context's execution check can be asked. Its thread
// sleeps while no script runs, and there is none before the check is installed.
class ExecutionClock
{
public:
    static ExecutionClock& instance();

    void setWanted(bool isWanted);
    // Whether the time has come since the last call.
    bool takeDue() { return m_isDue.exchange(false, std::memory_order_relaxed); }

    // Stands for a script that runs.
    class Run
    {
    public:
        explicit Run(JSContext* context) { instance().begin(context); }
        Run(const Run&) = delete;
        Run& operator=(const Run&) = delete;
        ~Run() { instance().end(); }
    };

private:
    void begin(JSContext* context);
    void end();
    void tick(std::stop_token stop);

    std::mutex m_mutex;
    std::condition_variable_any m_change;
    JSContext* m_context = nullptr;
    int m_runs = 0;
    // To wake the thread takes as long as a small script.
    bool m_isAsleep = false;
    std::atomic<bool> m_isDue = false;
    std::jthread m_thread;
};

}
