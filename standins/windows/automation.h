/*
 * Declares the types and functions of COM automation. A caller asks IDispatch for the number of a
 * name, packs its arguments as VARIANTs into DISPPARAMS, and calls Invoke, which answers with a
 * VARIANT or fills an EXCEPINFO. Texts and arrays travel inside VARIANTs, whose tag decides how
 * they are read and freed. Programs rely on the numbers, the layout of the structures and the
 * order of the virtual methods, so none of these can be changed freely.
 */
#pragma once

#include "standins/windows/com.h"

// How programs call each other's objects without knowing their types: by name and number, with values that
// tell what they are.

constexpr HRESULT CLASS_E_NOAGGREGATION = static_cast<HRESULT>(0x80040110);
// The highest bit is set in each of these codes, which marks a failure.
constexpr HRESULT RPC_E_DISCONNECTED = static_cast<HRESULT>(0x80010108);
constexpr HRESULT RPC_E_SERVERCALL_RETRYLATER = static_cast<HRESULT>(0x8001010A);
constexpr HRESULT DISP_E_UNKNOWNINTERFACE = static_cast<HRESULT>(0x80020001);
constexpr HRESULT DISP_E_MEMBERNOTFOUND = static_cast<HRESULT>(0x80020003);
constexpr HRESULT DISP_E_TYPEMISMATCH = static_cast<HRESULT>(0x80020005);
constexpr HRESULT DISP_E_UNKNOWNNAME = static_cast<HRESULT>(0x80020006);
constexpr HRESULT DISP_E_EXCEPTION = static_cast<HRESULT>(0x80020009);
constexpr HRESULT DISP_E_BADINDEX = static_cast<HRESULT>(0x8002000B);

// Texts that the receiver frees. Null is an empty one.
using BSTR = WCHAR*;
// Takes a length, so the text may contain null characters; SysAllocString stops at the first.
STANDIN_API BSTR SysAllocStringLen(const WCHAR* text, UINT length);
STANDIN_API BSTR SysAllocString(const WCHAR* text);
STANDIN_API UINT SysStringLen(BSTR text);
STANDIN_API void SysFreeString(BSTR text);

struct IDispatch;
struct SAFEARRAY;

using VARTYPE = WORD;
// The values from 0x1000 on are flags, added to the type of the element: an array of texts is
// VT_ARRAY | VT_BSTR = 0x2008.
enum : VARTYPE {
    VT_EMPTY = 0,
    VT_NULL = 1,
    VT_I2 = 2,
    VT_I4 = 3,
    VT_R4 = 4,
    VT_R8 = 5,
    VT_CY = 6,
    VT_DATE = 7,
    VT_BSTR = 8,
    VT_DISPATCH = 9,
    VT_ERROR = 10,
    VT_BOOL = 11,
    VT_VARIANT = 12,
    VT_UNKNOWN = 13,
    VT_I1 = 16,
    VT_UI1 = 17,
    VT_UI2 = 18,
    VT_UI4 = 19,
    VT_I8 = 20,
    VT_UI8 = 21,
    VT_INT = 22,
    VT_UINT = 23,
    VT_VECTOR = 0x1000,
    VT_ARRAY = 0x2000,
    VT_BYREF = 0x4000,
    VT_RESERVED = 0x8000,
};

// All 16 bits are set, so a C++ true, which becomes 1, is not equal to it. Comparing with
// VARIANT_FALSE works for both.
constexpr int16_t VARIANT_TRUE = -1;
constexpr int16_t VARIANT_FALSE = 0;

// Only the member of the union that belongs to vt may be read. Set both together, or VariantClear
// frees something that is no text, array or object.
struct VARIANT
{
    VARTYPE vt = VT_EMPTY;
    // Fills the gap that puts the union at byte 8.
    WORD reserved[3] = {};
    union
    {
        // The widest number is the one set to 0, which clears all 8 bytes whichever member is used
        // later.
        int64_t llVal = 0;
        int8_t cVal;
        uint8_t bVal;
        int16_t iVal;
        uint16_t uiVal;
        int32_t lVal;
        uint32_t ulVal;
        float fltVal;
        double dblVal;
        int16_t boolVal;
        BSTR bstrVal;
        IUnknown* punkVal;
        IDispatch* pdispVal;
        SAFEARRAY* parray;
        // For VT_BYREF | VT_ARRAY, where the caller's own array may be replaced.
        SAFEARRAY** pparray;
        VARIANT* pvarVal;
    };
};

// For fresh memory: it does not look at the old content, so a value in use would leak its text or
// object.
STANDIN_API void VariantInit(VARIANT* value);
// Frees the text or array, and lets go of the object.
STANDIN_API HRESULT VariantClear(VARIANT* value);
STANDIN_API HRESULT VariantCopy(VARIANT* target, const VARIANT* source);
// Numbers into VT_I4 and VT_R8; nothing else is converted.
STANDIN_API HRESULT VariantChangeType(VARIANT* target, const VARIANT* source, WORD flags, VARTYPE type);

// Arrays know the type of their elements, which are copied in and out.
struct SAFEARRAYBOUND
{
    // The last index is lLbound + cElements - 1: 5 elements from 1 on end at 5.
    ULONG cElements;
    LONG lLbound;
};
STANDIN_API SAFEARRAY* SafeArrayCreate(VARTYPE type, UINT dimensions, const SAFEARRAYBOUND* bounds);
STANDIN_API HRESULT SafeArrayDestroy(SAFEARRAY* array);
STANDIN_API UINT SafeArrayGetDim(const SAFEARRAY* array);
STANDIN_API HRESULT SafeArrayGetVartype(const SAFEARRAY* array, VARTYPE* type);
// Dimensions count from 1.
STANDIN_API HRESULT SafeArrayGetLBound(const SAFEARRAY* array, UINT dimension, LONG* bound);
// The bound is itself an index, so a loop has to include it. No elements from 0 on give -1.
STANDIN_API HRESULT SafeArrayGetUBound(const SAFEARRAY* array, UINT dimension, LONG* bound);
// One index for each dimension.
STANDIN_API HRESULT SafeArrayGetElement(const SAFEARRAY* array, const LONG* indices, void* element);
STANDIN_API HRESULT SafeArrayPutElement(SAFEARRAY* array, const LONG* indices, const void* element);

using DISPID = LONG;
constexpr DISPID DISPID_VALUE = 0;
constexpr DISPID DISPID_UNKNOWN = -1;
// Names the new value among the arguments when a property is set.
constexpr DISPID DISPID_PROPERTYPUT = -3;
constexpr DISPID DISPID_NEWENUM = -4;

// Flags that can be combined: a caller that cannot tell a method from a property asks for 1 | 2 =
// 3.
constexpr WORD DISPATCH_METHOD = 1;
constexpr WORD DISPATCH_PROPERTYGET = 2;
constexpr WORD DISPATCH_PROPERTYPUT = 4;
constexpr WORD DISPATCH_PROPERTYPUTREF = 8;

// The last argument comes first, and the named ones before the rest.
struct DISPPARAMS
{
    // For f(a, b) element 0 is b and element 1 is a, so argument i of a call without names is at
    // cArgs - 1 - i.
    VARIANT* rgvarg = nullptr;
    DISPID* rgdispidNamedArgs = nullptr;
    UINT cArgs = 0;
    // These are part of cArgs, not added to it.
    UINT cNamedArgs = 0;
};

// The receiver frees the texts.
struct EXCEPINFO
{
    // An error is given either here or in scode, and the other is 0.
    WORD wCode = 0;
    WORD wReserved = 0;
    BSTR bstrSource = nullptr;
    BSTR bstrDescription = nullptr;
    BSTR bstrHelpFile = nullptr;
    DWORD dwHelpContext = 0;
    void* pvReserved = nullptr;
    // If set, it has to be called before the texts are read, as it fills them in.
    HRESULT (*pfnDeferredFillIn)(EXCEPINFO*) = nullptr;
    HRESULT scode = 0;
};

// What a type library says of an interface.
struct ITypeInfo : IUnknown
{
    virtual HRESULT GetIDsOfNames(WCHAR** names, UINT count, DISPID* ids) = 0;
    virtual HRESULT GetDocumentation(DISPID member, BSTR* name, BSTR* text) = 0;

protected:
    // Not public, so nobody can delete an object through its interface; it goes with its last
    // Release.
    ~ITypeInfo() = default;
};

inline constexpr GUID IID_NULL {};
inline constexpr GUID IID_IDispatch { 0x20400, 0, 0, { 0xC0, 0, 0, 0, 0, 0, 0, 0x46 } };
struct IDispatch : IUnknown
{
    virtual HRESULT GetTypeInfoCount(UINT* count) = 0;
    virtual HRESULT GetTypeInfo(UINT index, LCID locale, ITypeInfo** information) = 0;
    // The first name is the member, and the others are names of its arguments.
    virtual HRESULT GetIDsOfNames(
        const GUID& reserved, WCHAR** names, UINT count, LCID locale, DISPID* ids) = 0;
    // argumentError gets an index into rgvarg, which counts from the last argument.
    virtual HRESULT Invoke(DISPID member, const GUID& reserved, LCID locale, WORD flags,
        DISPPARAMS* parameters, VARIANT* result, EXCEPINFO* exception, UINT* argumentError) = 0;

protected:
    ~IDispatch() = default;
};

inline constexpr GUID IID_IEnumVARIANT { 0x20404, 0, 0, { 0xC0, 0, 0, 0, 0, 0, 0, 0x46 } };
struct IEnumVARIANT : IUnknown
{
    // May deliver fewer than asked for at the end; fetched tells how many elements are filled.
    virtual HRESULT Next(ULONG count, VARIANT* elements, ULONG* fetched) = 0;
    virtual HRESULT Skip(ULONG count) = 0;
    virtual HRESULT Reset() = 0;
    virtual HRESULT Clone(IEnumVARIANT** copy) = 0;

protected:
    ~IEnumVARIANT() = default;
};
