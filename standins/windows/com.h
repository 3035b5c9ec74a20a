#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"

// Objects of other programs and of the shell, known by their interfaces.

struct GUID
{
    DWORD Data1;
    WORD Data2;
    WORD Data3;
    BYTE Data4[8];

    friend bool operator==(const GUID&, const GUID&) = default;
};

constexpr HRESULT S_OK = 0;
constexpr HRESULT S_FALSE = 1;
constexpr HRESULT E_NOTIMPL = static_cast<HRESULT>(0x80004001);
constexpr HRESULT E_NOINTERFACE = static_cast<HRESULT>(0x80004002);
constexpr HRESULT E_POINTER = static_cast<HRESULT>(0x80004003);
constexpr HRESULT E_OUTOFMEMORY = static_cast<HRESULT>(0x8007000E);
// No such class.
constexpr HRESULT REGDB_E_CLASSNOTREG = static_cast<HRESULT>(0x80040154);
constexpr HRESULT E_INVALIDARG = static_cast<HRESULT>(0x80070057);
constexpr HRESULT E_FAIL = static_cast<HRESULT>(0x80004005);

constexpr bool SUCCEEDED(HRESULT result)
{
    return result >= 0;
}

struct IUnknown
{
    virtual HRESULT QueryInterface(const GUID& interface, void** object) = 0;
    virtual ULONG AddRef() = 0;
    virtual ULONG Release() = 0;

protected:
    ~IUnknown() = default;
};

inline constexpr GUID IID_IUnknown { 0, 0, 0, { 0xC0, 0, 0, 0, 0, 0, 0, 0x46 } };

constexpr DWORD CLSCTX_INPROC_SERVER = 1;
// Only for classes that were registered in this process (com_servers.h).
STANDIN_API HRESULT CoCreateInstance(
    const GUID& classId, IUnknown* outer, DWORD context, const GUID& interface, void** object);

// For memory that a call hands over to its caller.
STANDIN_API void CoTaskMemFree(void* memory);
