#pragma once

#include "standins/windows/errors.h"

// A recursive lock; it exists from InitializeCriticalSection to DeleteCriticalSection.
struct CRITICAL_SECTION
{
    void* lock;
};

STANDIN_API void InitializeCriticalSection(CRITICAL_SECTION* section);
STANDIN_API void EnterCriticalSection(CRITICAL_SECTION* section);
STANDIN_API void LeaveCriticalSection(CRITICAL_SECTION* section);
STANDIN_API void DeleteCriticalSection(CRITICAL_SECTION* section);

STANDIN_API DWORD GetCurrentThreadId();
STANDIN_API HANDLE GetCurrentThread();
// How debuggers show the thread; only the calling thread can be named.
STANDIN_API HRESULT SetThreadDescription(HANDLE thread, const WCHAR* description);
STANDIN_API DWORD GetCurrentProcessId();
STANDIN_API HANDLE GetCurrentProcess();

// Milliseconds; the clock of message times and timers. Starts again at 0 after 2^32 ms.
STANDIN_API DWORD GetTickCount();
// A clock that stands still (windows_driver.h) is moved instead, at once.
STANDIN_API void Sleep(DWORD milliseconds);
