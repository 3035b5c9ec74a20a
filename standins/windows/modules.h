#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"

// Modules: the running program, shared libraries, and the few system libraries whose functions are looked up
// by name. A module here carries no manifest, so there is no activation context to load another one under.

constexpr DWORD DLL_PROCESS_DETACH = 0;
constexpr DWORD DLL_PROCESS_ATTACH = 1;

// Null is the running program. A name is compared without regard to case and may lack ".dll".
STANDIN_API HMODULE GetModuleHandleW(const WCHAR* name);

// The module's path in Windows form. A path that does not fit is cut to the buffer, terminated, and the
// answer is the buffer's size, with ERROR_INSUFFICIENT_BUFFER as the last error.
STANDIN_API DWORD GetModuleFileNameW(HMODULE module, WCHAR* buffer, DWORD size);

STANDIN_API HMODULE LoadLibraryW(const WCHAR* name);
STANDIN_API BOOL FreeLibrary(HMODULE module);
STANDIN_API FARPROC GetProcAddress(HMODULE module, const char* name);

// Resources. A name or type is a text, or a number below 0x10000 in place of the pointer.
inline const char* MAKEINTRESOURCEA(WORD id)
{
    return reinterpret_cast<const char*>(UINT_PTR { id });
}

using ENUMRESNAMEPROCA = BOOL (*)(HMODULE module, const char* type, char* name, LONG_PTR argument);

using ENUMRESTYPEPROCA = BOOL (*)(HMODULE module, char* type, LONG_PTR argument);

STANDIN_API HRSRC FindResourceA(HMODULE module, const char* name, const char* type);
STANDIN_API DWORD SizeofResource(HMODULE module, HRSRC resource);
STANDIN_API HGLOBAL LoadResource(HMODULE module, HRSRC resource);
STANDIN_API void* LockResource(HGLOBAL data);
STANDIN_API BOOL FreeResource(HGLOBAL data);
STANDIN_API BOOL EnumResourceNamesA(
    HMODULE module, const char* type, ENUMRESNAMEPROCA procedure, LONG_PTR argument);
STANDIN_API BOOL EnumResourceTypesA(HMODULE module, ENUMRESTYPEPROCA procedure, LONG_PTR argument);

// The version of the system: 6.1, service pack 1.
struct OSVERSIONINFOEXW
{
    DWORD dwOSVersionInfoSize;
    DWORD dwMajorVersion;
    DWORD dwMinorVersion;
    DWORD dwBuildNumber;
    DWORD dwPlatformId;
    WCHAR szCSDVersion[128];
    WORD wServicePackMajor;
    WORD wServicePackMinor;
    WORD wSuiteMask;
    BYTE wProductType;
    BYTE wReserved;
};

constexpr DWORD VER_MINORVERSION = 0x01;
constexpr DWORD VER_MAJORVERSION = 0x02;
constexpr DWORD VER_SERVICEPACKMAJOR = 0x20;
constexpr BYTE VER_GREATER_EQUAL = 3;

STANDIN_API DWORDLONG VerSetConditionMask(DWORDLONG conditions, DWORD field, BYTE condition);
STANDIN_API BOOL VerifyVersionInfoW(OSVERSIONINFOEXW* wanted, DWORD fields, DWORDLONG conditions);

struct INITCOMMONCONTROLSEX
{
    DWORD dwSize;
    DWORD dwICC;
};

STANDIN_API BOOL InitCommonControlsEx(const INITCOMMONCONTROLSEX* classes);
