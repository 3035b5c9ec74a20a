#include "scriptobjects/linkora/transport/thread.h"

#include "standins/engine/error.h"
#include <new>
#include <system_error>

namespace VxObjects {

namespace {

// With memory of its own in each thread, the byte would crash the search for leaks in one of some hundred
// runs: the sanitizer guesses where such memory begins.
[[gnu::tls_model("initial-exec")]] thread_local bool isThreadOfOurs = false;

}

bool Thread::isOnThread()
{
    return isThreadOfOurs;
}

void Thread::start()
{
    try {
        m_thread = std::thread([this] { runGuarded(); });
    } catch (const std::system_error&) {
        std::lock_guard guard(m_stateLock);
        m_error = VxCore::kNotPossibleHere;
    }
}

void Thread::runGuarded()
{
    isThreadOfOurs = true;
    SetThreadDescription(GetCurrentThread(), m_name);
    int32_t error = 0;
    try {
        run();
    } catch (const std::bad_alloc&) {
        error = VxCore::kOutOfMemory;
    } catch (...) {
        error = VxCore::kThrew;
    }
    std::lock_guard guard(m_stateLock);
    m_error = error;
    m_isDone = true;
    m_changed.notify_all();
}

bool Thread::join()
{
    constexpr std::chrono::minutes kLongestWait(10);

    std::unique_lock guard(m_stateLock);
    if (m_error == VxCore::kNotPossibleHere
        || !m_changed.wait_for(guard, kLongestWait, [&] { return m_isDone; }))
        return false;
    guard.unlock();
    if (m_thread.joinable())
        m_thread.join();
    return true;
}

void Thread::wake()
{
    std::lock_guard guard(m_stateLock);
    m_isWoken = true;
    m_changed.notify_all();
}

void Thread::sleep(uint32_t milliseconds)
{
    std::unique_lock guard(m_stateLock);
    m_changed.wait_for(guard, std::chrono::milliseconds(milliseconds), [&] { return m_isWoken; });
    m_isWoken = false;
}

bool Thread::isDone() const
{
    std::lock_guard guard(m_stateLock);
    return m_isDone;
}

int32_t Thread::getError() const
{
    std::lock_guard guard(m_stateLock);
    return m_error;
}

}
