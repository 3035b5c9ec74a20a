#pragma once

#include "scriptobjects/linkora/vo_lock.h"
#include <condition_variable>
#include <mutex>
#include <thread>

namespace VxObjects {

// A thread with work of its own, which a subclass supplies. It is started once, and joined before it is
// destroyed.
class Thread : public VoLockable
{
public:
    // Debuggers show the name.
    explicit Thread(const char16_t* name)
        : m_name(name)
    {
    }
    virtual ~Thread() = default;
    Thread(const Thread&) = delete;
    Thread& operator=(const Thread&) = delete;

    void start();
    // Waits for the end, ten minutes at most; answers whether it has come.
    bool join();
    // Ends a sleep of the thread, or its next one.
    void wake();

    bool isDone() const;
    int32_t getError() const;
    // Whether the caller runs on such a thread, and not on the program's own.
    static bool isOnThread();

protected:
    virtual void run() = 0;
    // For the thread itself.
    void sleep(uint32_t milliseconds);

private:
    void runGuarded();

    const char16_t* m_name;
    mutable std::mutex m_stateLock;
    std::condition_variable m_changed;
    bool m_isDone = false;
    bool m_isWoken = false;
    int32_t m_error = 0;
    std::thread m_thread;
};

}
