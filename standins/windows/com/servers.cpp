/*
 * Keeps two lists of objects on offer, class factories and running objects, and turns class ids
 * into text and back. Registering takes a reference and hands out a cookie; revoking with that
 * cookie gives the reference back. CoCreateInstance looks for a class that is not suspended, gets
 * its factory and lets it make the object.
 */
#include "standins/windows/com_servers.h"

#include <algorithm>
#include <cstdio>
#include <string>
#include <vector>

namespace {

struct Offer
{
    GUID classId;
    IUnknown* object;
    DWORD cookie;
    bool isSuspended = false;
};

DWORD nextCookie()
{
    // Shared by both lists, so a cookie of one does not match an offer in the other. The first is
    // 1.
    static DWORD cookie = 0;
    return ++cookie;
}

// Classes and running objects.
std::vector<Offer>& classObjects()
{
    static auto& offers = *new std::vector<Offer>;
    return offers;
}
std::vector<Offer>& activeObjects()
{
    static auto& offers = *new std::vector<Offer>;
    return offers;
}

// Takes the earliest offer when a class is there twice. The pointer comes without a reference of
// its own, so callers add one if they pass it on.
IUnknown* find(const std::vector<Offer>& offers, const GUID& classId)
{
    const auto found = std::ranges::find_if(
        offers, [&](const Offer& offer) { return offer.classId == classId && !offer.isSuspended; });
    return found == offers.end() ? nullptr : found->object;
}

DWORD add(std::vector<Offer>& offers, const GUID& classId, IUnknown* object, bool isSuspended)
{
    object->AddRef();
    offers.push_back({ classId, object, nextCookie(), isSuspended });
    return offers.back().cookie;
}

HRESULT remove(std::vector<Offer>& offers, DWORD cookie)
{
    const auto found = std::ranges::find(offers, cookie, &Offer::cookie);
    if (found == offers.end())
        return E_INVALIDARG;
    // Kept aside because erasing ends the iterator. The offer leaves the list before Release,
    // which may run code that comes back to the list.
    IUnknown* const object = found->object;
    offers.erase(found);
    object->Release();
    return S_OK;
}

}

HRESULT CoRegisterClassObject(const GUID& classId, IUnknown* factory, DWORD, DWORD flags, DWORD* cookie)
{
    *cookie = add(classObjects(), classId, factory, flags & REGCLS_SUSPENDED);
    return S_OK;
}

HRESULT CoRevokeClassObject(DWORD cookie)
{
    return remove(classObjects(), cookie);
}

HRESULT CoResumeClassObjects()
{
    for (Offer& offer : classObjects())
        offer.isSuspended = false;
    return S_OK;
}

HRESULT CoSuspendClassObjects()
{
    // Hides the offers made so far; one added later depends on its own flag.
    for (Offer& offer : classObjects())
        offer.isSuspended = true;
    return S_OK;
}

HRESULT RegisterActiveObject(IUnknown* object, const GUID& classId, DWORD, DWORD* cookie)
{
    *cookie = add(activeObjects(), classId, object, false);
    return S_OK;
}

HRESULT RevokeActiveObject(DWORD cookie, void*)
{
    return remove(activeObjects(), cookie);
}

HRESULT GetActiveObject(const GUID& classId, void*, IUnknown** object)
{
    constexpr HRESULT kNotRunning = static_cast<HRESULT>(0x800401E3);
    *object = find(activeObjects(), classId);
    if (!*object)
        return kNotRunning;
    (*object)->AddRef();
    return S_OK;
}

HRESULT CoCreateInstance(const GUID& classId, IUnknown* outer, DWORD, const GUID& interface, void** object)
{
    *object = nullptr;
    IUnknown* const found = find(classObjects(), classId);
    IClassFactory* factory = nullptr;
    // An object that is no factory counts as a missing class. A successful question brings a
    // reference, given back below once the factory has done its work.
    if (!found || !SUCCEEDED(found->QueryInterface(IID_IClassFactory, reinterpret_cast<void**>(&factory))))
        return REGDB_E_CLASSNOTREG;
    const HRESULT result = factory->CreateInstance(outer, interface, object);
    factory->Release();
    return result;
}

// Ids as text.

INT StringFromGUID2(const GUID& guid, WCHAR* text, INT size)
{
    // The size includes the closing zero: 38 characters and one more, all copied below. A smaller
    // buffer is left untouched.
    if (size < kGuidTextSize)
        return 0;
    char digits[kGuidTextSize];
    const BYTE* const d = guid.Data4;
    std::snprintf(digits, sizeof digits, "{%08X-%04X-%04X-%02X%02X-%02X%02X%02X%02X%02X%02X}", guid.Data1,
        guid.Data2, guid.Data3, d[0], d[1], d[2], d[3], d[4], d[5], d[6], d[7]);
    std::copy_n(digits, kGuidTextSize, text);
    return kGuidTextSize;
}

HRESULT CLSIDFromString(const WCHAR* text, GUID* guid)
{
    constexpr HRESULT kNoId = static_cast<HRESULT>(0x800401F3);
    *guid = {};
    const std::u16string_view whole(text ? text : u"");
    // Exactly 38 characters, braces included; on any failure the id stays all zeros.
    if (whole.size() != kGuidTextSize - 1)
        return kNoId;
    const std::string digits(whole.begin(), whole.end());
    unsigned part[11] = {};
    int length = 0;
    // The position stored by %n is not among the 11 counted fields. It stays 0 if the closing
    // brace is missing, and falls short of 38 if a field has too few digits and something follows
    // the brace, so both checks are needed.
    if (std::sscanf(digits.c_str(), "{%8X-%4X-%4X-%2X%2X-%2X%2X%2X%2X%2X%2X}%n", &part[0], &part[1], &part[2],
            &part[3], &part[4], &part[5], &part[6], &part[7], &part[8], &part[9], &part[10], &length)
            != 11
        || length != kGuidTextSize - 1)
        return kNoId;
    guid->Data1 = part[0];
    guid->Data2 = static_cast<WORD>(part[1]);
    guid->Data3 = static_cast<WORD>(part[2]);
    // The last eight fields are one byte each.
    std::copy_n(part + 3, 8, guid->Data4);
    return S_OK;
}
