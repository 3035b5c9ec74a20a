/*
 * Builds critical sections on a recursive mutex from the heap, and gives out ids and handles for
 * the calling thread and process. InitializeCriticalSection must come before entering and
 * DeleteCriticalSection last, since the section holds only a pointer to the mutex.
 */
#include "standins/windows/threads.h"

#include "standins/windows/kernel/utf8.h"
#include <atomic>
#include <mutex>
#include <pthread.h>
#include <unistd.h>

namespace {

std::recursive_mutex& lockOf(CRITICAL_SECTION* section)
{
    return *static_cast<std::recursive_mutex*>(section->lock);
}

}

void InitializeCriticalSection(CRITICAL_SECTION* section)
{
    // Recursive, so a thread that holds the section can enter it again, and must leave it as
    // often.
    section->lock = new std::recursive_mutex;
}

void EnterCriticalSection(CRITICAL_SECTION* section)
{
    lockOf(section).lock();
}

void LeaveCriticalSection(CRITICAL_SECTION* section)
{
    lockOf(section).unlock();
}

void DeleteCriticalSection(CRITICAL_SECTION* section)
{
    delete &lockOf(section);
    section->lock = nullptr;
}

DWORD GetCurrentThreadId()
{
    static thread_local const DWORD id = gettid();
    return id;
}

HANDLE GetCurrentThread()
{
    return reinterpret_cast<HANDLE>(~UINT_PTR { 1 });
}

HRESULT SetThreadDescription(HANDLE, const WCHAR* description)
{
    // Linux takes 15 bytes and a terminator; a longer name would be refused as a whole.
    constexpr std::size_t kLongest = 15;
    pthread_setname_np(pthread_self(), narrow(description).substr(0, kLongest).c_str());
    return 0;
}

DWORD GetCurrentProcessId()
{
    // Programs ask at every look at a window, and the kernel is slow to answer.
    static std::atomic<DWORD> id = [] {
        // A forked child inherits the stored id, so the handler replaces it there.
        pthread_atfork(nullptr, nullptr, [] { id = getpid(); });
        return getpid();
    }();
    return id;
}

HANDLE GetCurrentProcess()
{
    return reinterpret_cast<HANDLE>(~UINT_PTR { 0 });
}
