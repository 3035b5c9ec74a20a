#pragma once

#include "standins/windows/types.h"

// The library's surroundings: its module, the program that loaded it, and the system.

namespace Zalmo {

// The entry that the system calls when it loads and unloads the library.
BOOL libraryEntry(HINSTANCE module, DWORD reason, void* reserved);
using DllMainHook = BOOL (*)(HINSTANCE module, DWORD reason, void* reserved);
// Called at the end of the library entry; answers the hook before.
DllMainHook setDllMainHook(DllMainHook hook);

// The library's own module, where its resources are.
HINSTANCE getInstanceHandle();
HMODULE getProcessModuleHandle();
HANDLE getProcessHeap();
// For a framework whose entry is not called.
void setModuleHandles(HINSTANCE module);

// The thread that started the framework, where everything runs that is not said to run elsewhere.
void becomeMainThread();
bool isMainThread();

bool isWindowsVersionAtLeast(WORD major, WORD minor, WORD servicePack);
// Selects the wide calls of the system, and the invariant locale for comparisons.
bool isWindowsXPOrLater();
bool isWindowsXPOrLaterForLocale();
bool isWow64Process();

constexpr bool usesMacAppearance()
{
    return false;
}
constexpr bool isFrameworkAvailable()
{
    return true;
}
constexpr uint32_t getFrameworkVersion()
{
    return 0x0100000F;
}
constexpr uint32_t getFrameworkBuild()
{
    return 15;
}
constexpr const char* getFrameworkVersionString()
{
    return "1.0.15";
}

}
