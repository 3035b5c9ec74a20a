#pragma once

#include <cstddef>
#include <cstdint>

// The system's own number and handle types. A wide character has 16 bits and a LONG 32, whatever the
// compiler's own types are.

using BOOL = int32_t;
using BYTE = uint8_t;
using WORD = uint16_t;
using DWORD = uint32_t;
using INT = int32_t;
using UINT = uint32_t;
using LONG = int32_t;
using ULONG = uint32_t;
using LONGLONG = int64_t;
using DWORDLONG = uint64_t;
using SIZE_T = std::size_t;
using UINT_PTR = std::uintptr_t;
using LONG_PTR = std::intptr_t;
using DWORD_PTR = std::uintptr_t;
using WPARAM = UINT_PTR;
using LPARAM = LONG_PTR;
using LRESULT = LONG_PTR;
using ATOM = WORD;
using LCID = DWORD;
using LANGID = WORD;
using HRESULT = int32_t;
using WCHAR = char16_t;

constexpr BOOL TRUE = 1;
constexpr BOOL FALSE = 0;

// Handles are opaque; each kind is a type of its own so that they cannot be mixed up.
using HANDLE = void*;
using HGLOBAL = void*;
using HMODULE = struct ModuleRecord*;
using HINSTANCE = HMODULE;
using HKEY = struct RegistryKeyRecord*;
using HRSRC = struct ResourceRecord*;
using HWND = struct WindowRecord*;
using HMENU = struct MenuRecord*;
using HMONITOR = struct MonitorRecord*;
using HACCEL = struct AcceleratorRecord*;
using HICON = struct IconRecord*;
using HCURSOR = HICON;
using HDC = struct DeviceContextRecord*;
using HGDIOBJ = struct GdiObjectRecord*;
using HFONT = HGDIOBJ;
using HBRUSH = HGDIOBJ;
using HPEN = HGDIOBJ;
using HBITMAP = HGDIOBJ;
using HRGN = HGDIOBJ;

using FARPROC = void (*)();

struct POINT
{
    LONG x;
    LONG y;

    friend bool operator==(const POINT&, const POINT&) = default;
};

struct SIZE
{
    LONG cx;
    LONG cy;

    friend bool operator==(const SIZE&, const SIZE&) = default;
};

struct RECT
{
    LONG left;
    LONG top;
    LONG right;
    LONG bottom;

    friend bool operator==(const RECT&, const RECT&) = default;
};
