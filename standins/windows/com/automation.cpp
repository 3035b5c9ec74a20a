/*
 * Implements counted strings, variants and arrays, with the rules for who owns what. A string is
 * one block with its length in front, so the pointer handed out is not the one to free.
 * VariantClear and VariantCopy carry the ownership: they free or duplicate strings, count
 * references to objects, and destroy or copy whole arrays. Arrays keep each element as a VARIANT
 * whatever their type, so creating, copying, reading and writing them rests on those two
 * functions.
 */
#include "standins/windows/automation.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <cstring>
#include <optional>
#include <string_view>
#include <vector>

// The length stands before the text.
namespace {

// More than the length itself needs, so that the text starts at a multiple of eight bytes.
constexpr std::size_t kLengthSize = sizeof(uint64_t);

}

BSTR SysAllocStringLen(const WCHAR* text, UINT length)
{
    // One more character for the closing zero, added in the wider type so that the greatest length
    // cannot wrap. Three characters take 8 + 4 * 2 = 16 bytes.
    auto* const memory =
        static_cast<char*>(std::malloc(kLengthSize + (std::size_t { length } + 1) * sizeof(WCHAR)));
    if (!memory)
        return nullptr;
    // Counts characters, not bytes.
    std::memcpy(memory, &length, sizeof length);
    const BSTR copy = reinterpret_cast<BSTR>(memory + kLengthSize);
    // Without a text the characters stay unset for the caller to fill; only the closing zero is
    // written.
    if (text)
        std::copy_n(text, length, copy);
    copy[length] = 0;
    return copy;
}

BSTR SysAllocString(const WCHAR* text)
{
    // Measures up to the first zero; a text with zeros inside needs SysAllocStringLen.
    return text ? SysAllocStringLen(text, static_cast<UINT>(std::u16string_view(text).size())) : nullptr;
}

UINT SysStringLen(BSTR text)
{
    UINT length = 0;
    if (text)
        std::memcpy(&length, reinterpret_cast<char*>(text) - kLengthSize, sizeof length);
    return length;
}

void SysFreeString(BSTR text)
{
    if (text)
        std::free(reinterpret_cast<char*>(text) - kLengthSize);
}

// Variants.

void VariantInit(VARIANT* value)
{
    *value = {};
}

// Frees only what the variant owns. With VT_BYREF it merely points at something of another owner,
// which stays untouched.
HRESULT VariantClear(VARIANT* value)
{
    if (value->vt == VT_BSTR)
        SysFreeString(value->bstrVal);
    else if ((value->vt == VT_DISPATCH || value->vt == VT_UNKNOWN) && value->punkVal)
        value->punkVal->Release();
    else if ((value->vt & (VT_ARRAY | VT_BYREF)) == VT_ARRAY)
        SafeArrayDestroy(value->parray);
    *value = {};
    return S_OK;
}

struct SAFEARRAY
{
    // What callers pass in and get out; the elements are variants all the same.
    VARTYPE type;
    std::vector<SAFEARRAYBOUND> bounds;
    std::vector<VARIANT> elements;
};

namespace {

SAFEARRAY* copyOf(const SAFEARRAY& source)
{
    auto* const copy =
        new SAFEARRAY { source.type, source.bounds, std::vector<VARIANT>(source.elements.size()) };
    // The new elements start empty, so VariantCopy has nothing to free in them. An element that is
    // itself an array is copied in depth through the same path.
    for (std::size_t i = 0; i < source.elements.size(); ++i)
        VariantCopy(&copy->elements[i], &source.elements[i]);
    return copy;
}

}

HRESULT VariantCopy(VARIANT* target, const VARIANT* source)
{
    VARIANT copy = *source;
    if (source->vt == VT_BSTR)
        copy.bstrVal =
            source->bstrVal ? SysAllocStringLen(source->bstrVal, SysStringLen(source->bstrVal)) : nullptr;
    else if ((source->vt == VT_DISPATCH || source->vt == VT_UNKNOWN) && source->punkVal)
        source->punkVal->AddRef();
    else if ((source->vt & (VT_ARRAY | VT_BYREF)) == VT_ARRAY && source->parray)
        copy.parray = copyOf(*source->parray);
    // Comes after the copy has its own text, reference or array, so source and target may be the
    // same variant.
    VariantClear(target);
    *target = copy;
    return S_OK;
}

namespace {

std::optional<double> numberOf(const VARIANT& value)
{
    switch (value.vt) {
    case VT_I1:
        return value.cVal;
    case VT_UI1:
        return value.bVal;
    case VT_I2:
        return value.iVal;
    case VT_UI2:
        return value.uiVal;
    case VT_I4:
    case VT_INT:
        return value.lVal;
    case VT_UI4:
    case VT_UINT:
        return value.ulVal;
    case VT_I8:
        return static_cast<double>(value.llVal);
    case VT_UI8:
        // The unsigned value shares the signed field; without the inner cast, values from 2^63 up
        // would come out negative.
        return static_cast<double>(static_cast<uint64_t>(value.llVal));
    case VT_R4:
        return value.fltVal;
    case VT_R8:
        return value.dblVal;
    case VT_BOOL:
        // The stored number is taken as it is, so the usual true value, -1, gives -1 and not 1.
        return value.boolVal;
    default:
        return {};
    }
}

}

// Converts numbers to VT_I4 or VT_R8 and refuses every other pair. The target changes only on
// success, and it may be the source, whose number is read first.
HRESULT VariantChangeType(VARIANT* target, const VARIANT* source, WORD, VARTYPE type)
{
    constexpr HRESULT kOverflow = static_cast<HRESULT>(0x8002000A);
    const std::optional<double> number = numberOf(*source);
    if (!number || (type != VT_I4 && type != VT_R8))
        return DISP_E_TYPEMISMATCH;
    VARIANT result;
    result.vt = type;
    if (type == VT_R8) {
        result.dblVal = *number;
    } else {
        // Halves go to the even number.
        const double rounded = std::nearbyint(*number);
        // Written as a negated range so that a NaN fails too. The check follows the rounding:
        // 2147483647.4 still fits, 2147483647.5 does not.
        if (!(rounded >= INT32_MIN && rounded <= INT32_MAX))
            return kOverflow;
        result.lVal = static_cast<int32_t>(rounded);
    }
    VariantClear(target);
    *target = result;
    return S_OK;
}

// Arrays.

namespace {

// The first dimension varies fastest.
std::optional<std::size_t> placeOf(const SAFEARRAY& array, const LONG* indices)
{
    std::size_t place = 0;
    std::size_t step = 1;
    for (const SAFEARRAYBOUND& bound : array.bounds) {
        // Taken in 64 bits, since a large index minus a negative lower bound could overflow 32.
        // The caller must give one index for each dimension.
        const int64_t index = int64_t { *indices++ } - bound.lLbound;
        if (index < 0 || index >= bound.cElements)
            return {};
        // With dimensions of 2 and 3 elements counted from 0, the indices 1 and 2 give 1 * 1 + 2 *
        // 2 = 5, the last of six places.
        place += static_cast<std::size_t>(index) * step;
        step *= bound.cElements;
    }
    return place;
}

// Bytes that an element takes in the caller's memory. VT_VARIANT never gets here for copying, as
// its callers treat it first.
std::size_t sizeOf(VARTYPE type)
{
    switch (type) {
    case VT_I1:
    case VT_UI1:
        return 1;
    case VT_I2:
    case VT_UI2:
    case VT_BOOL:
        return 2;
    case VT_I4:
    case VT_UI4:
    case VT_INT:
    case VT_UINT:
    case VT_R4:
    case VT_ERROR:
        return 4;
    default:
        return 8;
    }
}

}

SAFEARRAY* SafeArrayCreate(VARTYPE type, UINT dimensions, const SAFEARRAYBOUND* bounds)
{
    std::size_t count = 1;
    for (UINT i = 0; i < dimensions; ++i)
        count *= bounds[i].cElements;
    auto* const array = new SAFEARRAY { type, { bounds, bounds + dimensions }, std::vector<VARIANT>(count) };
    // Elements have their type from the start, so reading one that was never written gives a zero
    // or null of that type.
    for (VARIANT& element : array->elements)
        element.vt = type == VT_VARIANT ? VARTYPE { VT_EMPTY } : type;
    return array;
}

HRESULT SafeArrayDestroy(SAFEARRAY* array)
{
    if (array)
        std::ranges::for_each(array->elements, [](VARIANT& element) { VariantClear(&element); });
    delete array;
    return S_OK;
}

UINT SafeArrayGetDim(const SAFEARRAY* array)
{
    return array ? static_cast<UINT>(array->bounds.size()) : 0;
}

HRESULT SafeArrayGetVartype(const SAFEARRAY* array, VARTYPE* type)
{
    if (!array)
        return E_INVALIDARG;
    *type = array->type;
    return S_OK;
}

HRESULT SafeArrayGetLBound(const SAFEARRAY* array, UINT dimension, LONG* bound)
{
    // Dimensions count from 1. A null array has none, so it is refused here as well.
    if (dimension == 0 || dimension > SafeArrayGetDim(array))
        return DISP_E_BADINDEX;
    *bound = array->bounds[dimension - 1].lLbound;
    return S_OK;
}

HRESULT SafeArrayGetUBound(const SAFEARRAY* array, UINT dimension, LONG* bound)
{
    if (dimension == 0 || dimension > SafeArrayGetDim(array))
        return DISP_E_BADINDEX;
    // The upper bound is itself a valid index: lower bound 1 with 3 elements gives 3. An empty
    // dimension gives one less than its lower bound.
    const SAFEARRAYBOUND& found = array->bounds[dimension - 1];
    *bound = static_cast<LONG>(int64_t { found.lLbound } + found.cElements - 1);
    return S_OK;
}

HRESULT SafeArrayGetElement(const SAFEARRAY* array, const LONG* indices, void* element)
{
    const auto place = array ? placeOf(*array, indices) : std::nullopt;
    if (!place)
        return DISP_E_BADINDEX;
    // Never cleared here: the copied string, reference or array passes to the caller, who has to
    // free it. What stood in the caller's memory before is overwritten, not freed.
    VARIANT copy;
    VariantCopy(&copy, &array->elements[*place]);
    if (array->type == VT_VARIANT)
        *static_cast<VARIANT*>(element) = copy;
    else
        std::memcpy(element, &copy.llVal, sizeOf(array->type));
    return S_OK;
}

HRESULT SafeArrayPutElement(SAFEARRAY* array, const LONG* indices, const void* element)
{
    const auto place = array ? placeOf(*array, indices) : std::nullopt;
    if (!place)
        return DISP_E_BADINDEX;
    // Only borrows the caller's value and is therefore not cleared; VariantCopy at the end makes
    // the array's own copy and frees the old element.
    VARIANT value;
    if (array->type == VT_VARIANT) {
        value = *static_cast<const VARIANT*>(element);
    } else {
        value.vt = array->type;
        // For strings and objects the argument is the pointer itself; for other types it is the
        // address of the value.
        if (sizeOf(array->type) == sizeof(void*)
            && (array->type == VT_BSTR || array->type == VT_DISPATCH || array->type == VT_UNKNOWN))
            value.bstrVal = static_cast<BSTR>(const_cast<void*>(element));
        else
            std::memcpy(&value.llVal, element, sizeOf(array->type));
    }
    return VariantCopy(&array->elements[*place], &value);
}
