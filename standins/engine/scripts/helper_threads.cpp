#include "standins/engine/scripts/helper_threads.h"

#include <algorithm>
#include <exception>
#include <js/ContextOptions.h> // The next one does not bring all that it needs.
#include <js/HelperThreadAPI.h>
#include <thread>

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

void HelperThreads::finish()
{
    std::unique_lock lock(m_mutex);
    m_isQuiet.wait(lock, [this] { return m_threads == 0 || (m_tasks == 0 && m_idle == m_threads); });
}

void HelperThreads::addTask()
{
    const std::lock_guard lock(m_mutex);
    ++m_tasks;
    if (m_idle < m_tasks && m_threads < mostThreads())
        addThread();
    m_hasTask.notify_one();
}

void HelperThreads::addThread()
{
    try {
        std::thread([this] { work(); }).detach();
        ++m_threads;
    } catch (const std::exception&) {
        // The user may have as many as the system allows, or there is no memory for one. Those that are there
        // do the work, only later. Without any, the library does it where it needs the result.
    }
}

void HelperThreads::work()
{
    std::unique_lock lock(m_mutex);
    for (;;) {
        ++m_idle;
        m_isQuiet.notify_one();
        m_hasTask.wait(lock, [this] { return m_tasks > 0; });
        --m_idle;
        --m_tasks;
        lock.unlock();
        JS::RunHelperThreadTask();
        lock.lock();
    }
}

}
