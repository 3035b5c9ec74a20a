#pragma once

#include "standins/windows/com.h"

// What one program hands to another, by dragging it for instance: the same thing in several formats, of which
// the other one takes what it can use.

constexpr WORD CF_HDROP = 15;
// Formats of one's own: the same name gives every program the same number.
STANDIN_API UINT RegisterClipboardFormatW(const WCHAR* name);

// How the data come.
constexpr DWORD TYMED_NULL = 0;
constexpr DWORD TYMED_HGLOBAL = 1;
constexpr DWORD TYMED_ISTREAM = 4;
constexpr DWORD TYMED_ISTORAGE = 8;
constexpr DWORD TYMED_GDI = 16;

constexpr DWORD DVASPECT_CONTENT = 1;
struct DVTARGETDEVICE;

struct FORMATETC
{
    WORD cfFormat = 0;
    DVTARGETDEVICE* ptd = nullptr;
    DWORD dwAspect = DVASPECT_CONTENT;
    // -1 for all of it.
    LONG lindex = -1;
    // Several are possible.
    DWORD tymed = TYMED_NULL;
};

struct STGMEDIUM
{
    DWORD tymed = TYMED_NULL;
    union
    {
        HGLOBAL hGlobal = nullptr;
        HBITMAP hBitmap;
        // A stream or a storage.
        IUnknown* pstm;
    };
    // The owner of the data, if that is not the receiver of the medium.
    IUnknown* pUnkForRelease = nullptr;
};

STANDIN_API void ReleaseStgMedium(STGMEDIUM* medium);

inline constexpr GUID IID_IEnumFORMATETC { 0x103, 0, 0, { 0xC0, 0, 0, 0, 0, 0, 0, 0x46 } };
struct IEnumFORMATETC : IUnknown
{
    virtual HRESULT Next(ULONG count, FORMATETC* formats, ULONG* fetched) = 0;
    virtual HRESULT Skip(ULONG count) = 0;
    virtual HRESULT Reset() = 0;
    virtual HRESULT Clone(IEnumFORMATETC** copy) = 0;

protected:
    ~IEnumFORMATETC() = default;
};

constexpr HRESULT DV_E_FORMATETC = static_cast<HRESULT>(0x80040064);
constexpr HRESULT DV_E_DVTARGETDEVICE = static_cast<HRESULT>(0x80040065);
constexpr HRESULT DV_E_TYMED = static_cast<HRESULT>(0x80040069);
// There is no other description of the same data.
constexpr HRESULT DATA_S_SAMEFORMATETC = 0x40130;

constexpr DWORD DATADIR_GET = 1;

struct IAdviseSink;
struct IEnumSTATDATA;

inline constexpr GUID IID_IDataObject { 0x10E, 0, 0, { 0xC0, 0, 0, 0, 0, 0, 0, 0x46 } };
struct IDataObject : IUnknown
{
    virtual HRESULT GetData(FORMATETC* format, STGMEDIUM* medium) = 0;
    virtual HRESULT GetDataHere(FORMATETC* format, STGMEDIUM* medium) = 0;
    virtual HRESULT QueryGetData(FORMATETC* format) = 0;
    virtual HRESULT GetCanonicalFormatEtc(FORMATETC* format, FORMATETC* canonical) = 0;
    // The medium is the object's from then on if it is told to release it, and the caller's if that fails.
    virtual HRESULT SetData(FORMATETC* format, STGMEDIUM* medium, BOOL releases) = 0;
    virtual HRESULT EnumFormatEtc(DWORD direction, IEnumFORMATETC** formats) = 0;
    virtual HRESULT DAdvise(FORMATETC* format, DWORD flags, IAdviseSink* sink, DWORD* connection) = 0;
    virtual HRESULT DUnadvise(DWORD connection) = 0;
    virtual HRESULT EnumDAdvise(IEnumSTATDATA** connections) = 0;

protected:
    ~IDataObject() = default;
};

// A data object whose data are taken while its program goes on.
inline constexpr GUID IID_IAsyncOperation { 0x3D8B0590, 0xF691, 0x11D2,
    { 0x8E, 0xA9, 0x00, 0x60, 0x97, 0xDF, 0x5B, 0xD4 } };
struct IAsyncOperation : IUnknown
{
    virtual HRESULT SetAsyncMode(BOOL isAsync) = 0;
    virtual HRESULT GetAsyncMode(BOOL* isAsync) = 0;
    virtual HRESULT StartOperation(IUnknown* reserved) = 0;
    virtual HRESULT InOperation(BOOL* isRunning) = 0;
    virtual HRESULT EndOperation(HRESULT result, IUnknown* reserved, DWORD effects) = 0;

protected:
    ~IAsyncOperation() = default;
};
