#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"

// The registry: a file of the user's own, shared by every process that uses it. Key and value names are
// compared without regard to case. Results are error codes; the last error stays as it is.

inline const HKEY HKEY_CLASSES_ROOT = reinterpret_cast<HKEY>(UINT_PTR { 0x80000000 });
inline const HKEY HKEY_CURRENT_USER = reinterpret_cast<HKEY>(UINT_PTR { 0x80000001 });
inline const HKEY HKEY_LOCAL_MACHINE = reinterpret_cast<HKEY>(UINT_PTR { 0x80000002 });

constexpr DWORD KEY_READ = 0x20019;
constexpr DWORD KEY_WRITE = 0x20006;
constexpr DWORD KEY_ALL_ACCESS = 0xF003F;

constexpr DWORD REG_SZ = 1;
constexpr DWORD REG_BINARY = 3;
constexpr DWORD REG_DWORD = 4;

constexpr DWORD REG_CREATED_NEW_KEY = 1;
constexpr DWORD REG_OPENED_EXISTING_KEY = 2;

struct SECURITY_ATTRIBUTES;

STANDIN_API LONG RegOpenKeyExW(HKEY parent, const WCHAR* path, DWORD options, DWORD access, HKEY* key);
STANDIN_API LONG RegCreateKeyExW(HKEY parent, const WCHAR* path, DWORD reserved, const WCHAR* className,
    DWORD options, DWORD access, SECURITY_ATTRIBUTES* security, HKEY* key, DWORD* disposition);
STANDIN_API LONG RegCloseKey(HKEY key);

// A null name is the key's default value. A null buffer asks for the size only.
STANDIN_API LONG RegQueryValueExW(
    HKEY key, const WCHAR* name, DWORD* reserved, DWORD* type, BYTE* data, DWORD* size);
STANDIN_API LONG RegSetValueExW(
    HKEY key, const WCHAR* name, DWORD reserved, DWORD type, const BYTE* data, DWORD size);
