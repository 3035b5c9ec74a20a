#pragma once

#include "standins/windows/threads.h"
#include <atomic>

namespace Zalmo {

// A lock for what other threads reach. A thread may enter it again. Asked after its own end, which happens
// while the process goes down, it does nothing.
class CCriticalSection
{
public:
    CCriticalSection()
    {
        InitializeCriticalSection(&m_section);
        m_initialised = true;
    }
    ~CCriticalSection()
    {
        m_initialised = false;
        DeleteCriticalSection(&m_section);
    }
    CCriticalSection(const CCriticalSection&) = delete;
    CCriticalSection& operator=(const CCriticalSection&) = delete;

    void enter()
    {
        if (m_initialised)
            EnterCriticalSection(&m_section);
    }
    void leave()
    {
        if (m_initialised)
            LeaveCriticalSection(&m_section);
    }

    // Holds the lock for a scope.
    class Lock
    {
    public:
        explicit Lock(CCriticalSection& section)
            : m_section(section)
        {
            m_section.enter();
        }
        ~Lock() { m_section.leave(); }
        Lock(const Lock&) = delete;
        Lock& operator=(const Lock&) = delete;

    private:
        CCriticalSection& m_section;
    };

private:
    CRITICAL_SECTION m_section;
    std::atomic<bool> m_initialised = false;
};

}
