#pragma once

#include "standins/windows/region.h"

#include <concepts>
#include <memory>

// What a drawing handle stands for: a region, a brush, a font. Handles are not used again, so that one that
// was deleted, or was none, means no other object.
class GdiObject
{
public:
    virtual ~GdiObject() = default;

    // What GetObjectW copies; the size needed when `out` is null.
    virtual INT describe(INT size, void* out) const { return 0; }
    // For those that keep a picture of their own: null when there is nothing to copy.
    virtual std::unique_ptr<GdiObject> copy() const { return nullptr; }
    // The system's own objects are deleted by nobody.
    virtual bool isStock() const { return false; }
};

HGDIOBJ addGdiObject(std::unique_ptr<GdiObject> object);
// Null, with ERROR_INVALID_HANDLE, for a handle that stands for nothing.
GdiObject* findGdiObject(HGDIOBJ handle);
// Takes the object out of the table; null for a handle that stands for nothing.
std::unique_ptr<GdiObject> takeGdiObject(HGDIOBJ handle);
void failWithInvalidObject();
// Without the system's own.
std::size_t countGdiObjects();

template <std::derived_from<GdiObject> Object> Object* gdiObjectOf(HGDIOBJ handle)
{
    auto* object = dynamic_cast<Object*>(findGdiObject(handle));
    if (!object)
        failWithInvalidObject();
    return object;
}

class RegionObject : public GdiObject
{
public:
    explicit RegionObject(Region region)
        : region(std::move(region))
    {
    }

    Region region;
};

// The kind of the region (region_handles.h).
INT kindOf(const Region& region);
