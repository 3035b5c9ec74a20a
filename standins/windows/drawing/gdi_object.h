#pragma once

#include "standins/windows/drawing/region.h"
#include <concepts>
#include <memory>

enum class GdiKind {
    Region,
    Brush,
    Pen,
    Font,
    Palette,
    Bitmap,
    Context,
    SmoothGraphics,
    SmoothPath,
    SmoothBrush,
    SmoothPen
};

// What a drawing handle stands for: a region, a brush, a device context. Handles are not used again, so that
// one that was deleted, or was none, means no other object.
class GdiObject
{
public:
    explicit GdiObject(GdiKind kind)
        : m_kind(kind)
    {
    }
    virtual ~GdiObject() = default;

    GdiKind kind() const { return m_kind; }
    // What GetObjectW copies; the size needed when `out` is null.
    virtual INT describe(INT size, void* out) const { return 0; }
    // For those that keep a picture of their own: null when there is nothing to copy.
    virtual std::unique_ptr<GdiObject> copy() const { return nullptr; }

private:
    GdiKind m_kind;
};

// The answer 0, FALSE or null to a call that asks for something impossible; ERROR_INVALID_PARAMETER says so.
struct Refusal
{
    template <class Answer> operator Answer() const { return {}; }
};
Refusal refuse();

HGDIOBJ addGdiObject(std::shared_ptr<GdiObject> object);
// The system's own: it is never deleted, and not counted.
HGDIOBJ addStockObject(std::shared_ptr<GdiObject> object);
// Null, with ERROR_INVALID_HANDLE, for a handle that stands for nothing.
GdiObject* findGdiObject(HGDIOBJ handle);
// The same, to keep the object: it lives on without its handle.
std::shared_ptr<GdiObject> holdGdiObject(HGDIOBJ handle);
// Takes the object out of the table; null for a handle that stands for nothing.
std::shared_ptr<GdiObject> takeGdiObject(HGDIOBJ handle);
void failWithInvalidObject();
// Without the system's own.
std::size_t countGdiObjects();
std::size_t countGdiObjects(GdiKind kind);

template <std::derived_from<GdiObject> Object> Object* gdiObjectOf(HGDIOBJ handle)
{
    GdiObject* object = findGdiObject(handle);
    if (object && object->kind() == Object::kKind)
        return static_cast<Object*>(object);
    failWithInvalidObject();
    return nullptr;
}

template <std::derived_from<GdiObject> Object> std::shared_ptr<Object> holdGdiObjectOf(HGDIOBJ handle)
{
    return gdiObjectOf<Object>(handle) ? std::static_pointer_cast<Object>(holdGdiObject(handle)) : nullptr;
}

class RegionObject : public GdiObject
{
public:
    static constexpr GdiKind kKind = GdiKind::Region;

    explicit RegionObject(Region region)
        : GdiObject(kKind)
        , region(std::move(region))
    {
    }

    Region region;
};

// The kind of the region (region_handles.h).
INT kindOf(const Region& region);
