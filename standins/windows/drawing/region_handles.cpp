/*
 * Keeps Region values behind GDI region handles. Each call looks its handles up as RegionObject,
 * works on the region inside, and answers with the kind of region, a size or an error value. The
 * set operations are those of Region, so the code here only chooses between them and checks
 * handles.
 */
#include "standins/windows/region_handles.h"

#include "standins/windows/drawing/gdi_object.h"
#include <cstring>
#include <new>

namespace {

Region combined(const Region& first, const Region& second, INT mode)
{
    switch (mode) {
    case RGN_AND:
        return first & second;
    case RGN_OR:
        return first | second;
    case RGN_XOR:
        return first ^ second;
    case RGN_DIFF:
        return first - second;
    default:
        // RGN_COPY ends here, as does a mode that is not listed.
        return first;
    }
}

}

INT kindOf(const Region& region)
{
    if (region.isEmpty())
        return NULLREGION;
    // Equal areas have equal lists, so a single rectangle in the list means that the area is one.
    return region.rectangles().size() == 1 ? SIMPLEREGION : COMPLEXREGION;
}

HRGN CreateRectRgn(INT left, INT top, INT right, INT bottom)
try {
    return addGdiObject(std::make_unique<RegionObject>(Region(left, top, right, bottom)));
} catch (const std::bad_alloc&) {
    return nullptr;
}

INT CombineRgn(HRGN target, HRGN first, HRGN second, INT mode)
{
    auto* result = gdiObjectOf<RegionObject>(target);
    const auto* one = gdiObjectOf<RegionObject>(first);
    // A copy has no second source, so that handle is not looked up and may be null.
    const auto* other = mode == RGN_COPY ? one : gdiObjectOf<RegionObject>(second);
    if (!result || !one || !other)
        return RGN_ERROR;
    // The result is complete before it is assigned, so the target may also be one of the sources.
    result->region = combined(one->region, other->region, mode);
    return kindOf(result->region);
}

INT GetRgnBox(HRGN handle, RECT* bounds)
{
    const auto* object = gdiObjectOf<RegionObject>(handle);
    if (!object)
        return RGN_ERROR;
    *bounds = object->region.bounds();
    return kindOf(object->region);
}

DWORD GetRegionData(HRGN handle, DWORD size, RGNDATA* data)
{
    const auto* object = gdiObjectOf<RegionObject>(handle);
    if (!object)
        return 0;
    const auto rectangles = object->region.rectangles();
    const DWORD length = static_cast<DWORD>(rectangles.size_bytes());
    const DWORD needed = sizeof(RGNDATAHEADER) + length;
    // Without enough room nothing is written, and the caller learns how much to provide.
    if (!data || size < needed)
        return needed;
    data->rdh = { sizeof(RGNDATAHEADER), RDH_RECTANGLES, static_cast<DWORD>(rectangles.size()), length,
        object->region.bounds() };
    // An empty region may have a null pointer to its rectangles, which memcpy must not get even
    // for no bytes.
    if (length)
        std::memcpy(data->Buffer, rectangles.data(), length);
    return needed;
}
