#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"

// Other programs.

constexpr DWORD DETACHED_PROCESS = 8;
constexpr DWORD STARTF_USESHOWWINDOW = 1;

struct STARTUPINFOW
{
    DWORD cb;
    DWORD dwFlags;
    WORD wShowWindow;
};

struct PROCESS_INFORMATION
{
    HANDLE hProcess;
    HANDLE hThread;
    DWORD dwProcessId;
    DWORD dwThreadId;
};

struct SECURITY_ATTRIBUTES;

// The command line begins with the program's path. A program is any executable file; it gets a session of its
// own without input or output.
STANDIN_API BOOL CreateProcessW(const WCHAR* application, WCHAR* commandLine, SECURITY_ATTRIBUTES* process,
    SECURITY_ATTRIBUTES* thread, BOOL inheritsHandles, DWORD flags, void* environment, const WCHAR* folder,
    STARTUPINFOW* startup, PROCESS_INFORMATION* information);

constexpr DWORD PROCESS_QUERY_INFORMATION = 0x400;
constexpr DWORD PROCESS_VM_READ = 0x10;
constexpr DWORD STILL_ACTIVE = 259;

// Fails when there is no such process.
STANDIN_API HANDLE OpenProcess(DWORD access, BOOL inherits, DWORD processId);
// STILL_ACTIVE for one that runs. The code of a process that this one has not started is lost with it: 0.
STANDIN_API BOOL GetExitCodeProcess(HANDLE process, DWORD* code);

// Of this process, in the system's form: an argument with blanks stands in double quotes.
STANDIN_API const WCHAR* GetCommandLineW();
// The parts of a command line; one block for LocalFree.
STANDIN_API WCHAR** CommandLineToArgvW(const WCHAR* commandLine, INT* count);
