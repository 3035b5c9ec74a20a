#include "standins/engine/scripts/helper_threads.h"

#include <algorithm>
#include <js/ContextOptions.h> // The next one does not bring all that it needs.
#include <js/HelperThreadAPI.h>
#include <system_error>

namespace VxScript {

namespace {

std::size_t mostThreads()
{
    return std::clamp(std::thread::hardware_concurrency(), 2u, 8u);
}

HelperThreads* offered = nullptr;

}

void HelperThreads::offer(std::size_t stackSize)
{
    offered = this;
    JS::SetHelperThreadTaskCallback([](JS::DispatchReason) { offered->addTask(); }, mostThreads(), stackSize);
}

void HelperThreads::addTask()
{
    const std::lock_guard lock(m_mutex);
    ++m_tasks;
    if (m_idle < m_tasks && m_threads.size() < mostThreads())
        addThread();
    m_change.notify_one();
}

void HelperThreads::addThread()
{
    try {
        m_threads.emplace_back([this](std::stop_token stop) { work(std::move(stop)); });
    } catch (const std::system_error&) {
        // The user may have as many as the system allows. Those that are there do the work, only later.
        if (m_threads.empty())
            throw;
    }
}

void HelperThreads::work(std::stop_token stop)
{
    std::unique_lock lock(m_mutex);
    for (;;) {
        ++m_idle;
        const bool hasTask = m_change.wait(lock, stop, [this] { return m_tasks > 0; });
        --m_idle;
        if (!hasTask)
            return;
        --m_tasks;
        lock.unlock();
        JS::RunHelperThreadTask();
        lock.lock();
    }
}

}
