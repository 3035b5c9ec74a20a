/*
 * Holds the module handles, the process heap and the main thread's id for the whole library, and
 * answers questions about the system. The process module and the heap are fetched on first demand,
 * but the instance handle stays null until libraryEntry or setModuleHandles sets it. Until
 * becomeMainThread has run, isMainThread answers true on any thread.
 */
#include "framework/core/process/environment.h"

#include "standins/windows/memory.h"
#include "standins/windows/modules.h"
#include "standins/windows/threads.h"
#include <atomic>
#include <utility>

namespace Zalmo {

namespace {

HINSTANCE instanceHandle = nullptr;
HMODULE processModule = nullptr;
HANDLE processHeap = nullptr;
DllMainHook dllMainHook = nullptr;
// Atomic because other threads may ask isMainThread while it is being set; 0 means not set yet.
std::atomic<DWORD> mainThread = 0;

}

BOOL libraryEntry(HINSTANCE module, DWORD reason, void* reserved)
{
    // The handles come first, so that the hook can use them. The hook gets every reason, and its
    // answer is ignored.
    if (reason == DLL_PROCESS_ATTACH)
        setModuleHandles(module);
    if (dllMainHook)
        dllMainHook(module, reason, reserved);
    return TRUE;
}

DllMainHook setDllMainHook(DllMainHook hook)
{
    return std::exchange(dllMainHook, hook);
}

HINSTANCE getInstanceHandle()
{
    return instanceHandle;
}

HMODULE getProcessModuleHandle()
{
    // A null name means the program's own file, not this library.
    if (!processModule)
        processModule = GetModuleHandleW(nullptr);
    return processModule;
}

HANDLE getProcessHeap()
{
    if (!processHeap)
        processHeap = GetProcessHeap();
    return processHeap;
}

void setModuleHandles(HINSTANCE module)
{
    instanceHandle = module;
    getProcessModuleHandle();
    getProcessHeap();
}

void becomeMainThread()
{
    mainThread = GetCurrentThreadId();
}

bool isMainThread()
{
    // Before the framework has started there is only one thread.
    return mainThread == 0 || mainThread == GetCurrentThreadId();
}

bool isWindowsVersionAtLeast(WORD major, WORD minor, WORD servicePack)
{
    OSVERSIONINFOEXW wanted {};
    wanted.dwOSVersionInfoSize = sizeof(wanted);
    wanted.dwMajorVersion = major;
    wanted.dwMinorVersion = minor;
    wanted.wServicePackMajor = servicePack;
    DWORDLONG conditions = 0;
    // The system compares the major version first and looks at the lower fields only when the
    // higher ones are equal: 6.0 passes a test for 5.1 although its minor version is smaller.
    for (const DWORD field : { VER_MAJORVERSION, VER_MINORVERSION, VER_SERVICEPACKMAJOR })
        conditions = VerSetConditionMask(conditions, field, VER_GREATER_EQUAL);
    return VerifyVersionInfoW(
        &wanted, VER_MAJORVERSION | VER_MINORVERSION | VER_SERVICEPACKMAJOR, conditions);
}

bool isWindowsXPOrLater()
{
    return isWindowsVersionAtLeast(5, 1, 0);
}

bool isWindowsXPOrLaterForLocale()
{
    return isWindowsXPOrLater();
}

bool isWow64Process()
{
    // Worked out once, since the answer can't change while the process runs.
    static const bool answer = [] {
        using IsWow64ProcessFunction = BOOL (*)(HANDLE process, BOOL * isWow64);
        // Looked up at run time, so that the library also loads where kernel32 lacks the function;
        // the answer is then false, as it is when the call fails.
        const auto ask = reinterpret_cast<IsWow64ProcessFunction>(
            GetProcAddress(GetModuleHandleW(u"kernel32"), "IsWow64Process"));
        BOOL isWow64 = FALSE;
        return ask && ask(GetCurrentProcess(), &isWow64) && isWow64;
    }();
    return answer;
}

}
