#pragma once

#include "standins/windows/automation.h"

// Objects that a program offers to other programs. All programs are one process here, so a caller gets the
// objects directly.

inline constexpr GUID IID_IClassFactory { 1, 0, 0, { 0xC0, 0, 0, 0, 0, 0, 0, 0x46 } };
struct IClassFactory : IUnknown
{
    virtual HRESULT CreateInstance(IUnknown* outer, const GUID& interface, void** object) = 0;
    virtual HRESULT LockServer(BOOL isLocked) = 0;

protected:
    ~IClassFactory() = default;
};

constexpr DWORD CLSCTX_LOCAL_SERVER = 4;
constexpr DWORD REGCLS_MULTIPLEUSE = 1;
// The class cannot be used before CoResumeClassObjects.
constexpr DWORD REGCLS_SUSPENDED = 4;
STANDIN_API HRESULT CoRegisterClassObject(
    const GUID& classId, IUnknown* factory, DWORD context, DWORD flags, DWORD* cookie);
STANDIN_API HRESULT CoRevokeClassObject(DWORD cookie);
STANDIN_API HRESULT CoResumeClassObjects();
STANDIN_API HRESULT CoSuspendClassObjects();

// The object of a program that runs, for those who do not want a new one.
constexpr DWORD ACTIVEOBJECT_STRONG = 0;
STANDIN_API HRESULT RegisterActiveObject(IUnknown* object, const GUID& classId, DWORD flags, DWORD* cookie);
STANDIN_API HRESULT RevokeActiveObject(DWORD cookie, void* reserved);
STANDIN_API HRESULT GetActiveObject(const GUID& classId, void* reserved, IUnknown** object);

// "{00020400-0000-0000-C000-000000000046}"
constexpr INT kGuidTextSize = 39;
STANDIN_API INT StringFromGUID2(const GUID& guid, WCHAR* text, INT size);
STANDIN_API HRESULT CLSIDFromString(const WCHAR* text, GUID* guid);
