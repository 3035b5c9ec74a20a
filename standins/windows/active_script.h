#pragma once

#include "standins/windows/automation.h"

// Script languages of the system, which run texts for other programs. There are none here but those that a
// program registers itself, as a class (com_servers.h) with this entry in the registry.

struct IActiveScriptError : IUnknown
{
    virtual HRESULT GetExceptionInfo(EXCEPINFO* information) = 0;

protected:
    ~IActiveScriptError() = default;
};

// What a language tells and asks the program for which it runs.
struct IActiveScriptSite : IUnknown
{
    virtual HRESULT GetLCID(LCID* locale) = 0;
    virtual HRESULT GetItemInfo(
        const WCHAR* name, DWORD wanted, IUnknown** item, ITypeInfo** information) = 0;
    virtual HRESULT GetDocVersionString(BSTR* version) = 0;
    virtual HRESULT OnScriptTerminate(const VARIANT* result, const EXCEPINFO* exception) = 0;
    virtual HRESULT OnStateChange(DWORD state) = 0;
    virtual HRESULT OnScriptError(IActiveScriptError* error) = 0;
    virtual HRESULT OnEnterScript() = 0;
    virtual HRESULT OnLeaveScript() = 0;

protected:
    ~IActiveScriptSite() = default;
};
inline constexpr GUID IID_IActiveScriptSite { 0x41530001, 0x4456, 0x11E6,
    { 0x9A, 0x2B, 0x41, 0x53, 0x44, 0x56, 0x00, 0x01 } };

constexpr DWORD SCRIPTSTATE_CONNECTED = 2;
constexpr DWORD SCRIPTTHREADID_ALL = 0xFFFFFFFE;
struct IActiveScript : IUnknown
{
    virtual HRESULT SetScriptSite(IActiveScriptSite* site) = 0;
    virtual HRESULT SetScriptState(DWORD state) = 0;
    virtual HRESULT AddTypeLib(const GUID& library, DWORD major, DWORD minor, DWORD flags) = 0;
    virtual HRESULT InterruptScriptThread(DWORD thread, const EXCEPINFO* exception, DWORD flags) = 0;
    virtual HRESULT Close() = 0;

protected:
    ~IActiveScript() = default;
};
inline constexpr GUID IID_IActiveScript { 0x41530002, 0x4456, 0x11E6,
    { 0x9A, 0x2B, 0x41, 0x53, 0x44, 0x56, 0x00, 0x01 } };

constexpr DWORD SCRIPTTEXT_ISVISIBLE = 2;
struct IActiveScriptParse : IUnknown
{
    virtual HRESULT InitNew() = 0;
    virtual HRESULT ParseScriptText(const WCHAR* text, const WCHAR* item, IUnknown* context,
        const WCHAR* delimiter, uint64_t source, ULONG firstLine, DWORD flags, VARIANT* result,
        EXCEPINFO* exception) = 0;

protected:
    ~IActiveScriptParse() = default;
};
inline constexpr GUID IID_IActiveScriptParse { 0x41530003, 0x4456, 0x11E6,
    { 0x9A, 0x2B, 0x41, 0x53, 0x44, 0x56, 0x00, 0x01 } };
