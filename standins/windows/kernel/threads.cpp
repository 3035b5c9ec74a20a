#include "standins/windows/threads.h"
#include <mutex>
#include <unistd.h>

namespace {

std::recursive_mutex& lockOf(CRITICAL_SECTION* section)
{
    return *static_cast<std::recursive_mutex*>(section->lock);
}

}

void InitializeCriticalSection(CRITICAL_SECTION* section)
{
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

DWORD GetCurrentProcessId()
{
    return getpid();
}

HANDLE GetCurrentProcess()
{
    return reinterpret_cast<HANDLE>(~UINT_PTR { 0 });
}
