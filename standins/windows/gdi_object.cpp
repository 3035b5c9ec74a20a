/*
 * Keeps the drawing objects in one table under a lock and hands out handles for them. addGdiObject
 * takes ownership, findGdiObject lends a pointer, and takeGdiObject gives ownership back;
 * DeleteObject and GetObjectW build on these.
 */
#include "standins/windows/gdi_object.h"

#include "standins/windows/drawing.h"
#include "standins/windows/errors.h"

#include <algorithm>
#include <mutex>
#include <unordered_map>

namespace {

struct GdiObjectTable
{
    // Never destroyed: objects are still deleted while the process ends.
    static GdiObjectTable& instance()
    {
        static auto& table = *new GdiObjectTable;
        return table;
    }

    std::mutex lock;
    std::unordered_map<HGDIOBJ, std::unique_ptr<GdiObject>> objects;
    UINT_PTR lastHandle = 0x20000;
};

}

HGDIOBJ addGdiObject(std::unique_ptr<GdiObject> object)
{
    GdiObjectTable& table = GdiObjectTable::instance();
    std::lock_guard guard(table.lock);
    // Counts up and never goes back, so a deleted handle is not given out again; the first is
    // 0x20004.
    const HGDIOBJ handle = reinterpret_cast<HGDIOBJ>(table.lastHandle += 4);
    table.objects.emplace(handle, std::move(object));
    return handle;
}

GdiObject* findGdiObject(HGDIOBJ handle)
{
    GdiObjectTable& table = GdiObjectTable::instance();
    std::lock_guard guard(table.lock);
    const auto found = table.objects.find(handle);
    if (found != table.objects.end())
        return found->second.get();
    failWithInvalidObject();
    return nullptr;
}

std::unique_ptr<GdiObject> takeGdiObject(HGDIOBJ handle)
{
    GdiObjectTable& table = GdiObjectTable::instance();
    std::lock_guard guard(table.lock);
    auto taken = table.objects.extract(handle);
    if (taken)
        return std::move(taken.mapped());
    failWithInvalidObject();
    return nullptr;
}

std::size_t countGdiObjects()
{
    GdiObjectTable& table = GdiObjectTable::instance();
    std::lock_guard guard(table.lock);
    // isStock runs under the lock and must not call back into the table, as std::mutex cannot be
    // locked twice by one thread.
    return std::ranges::count_if(table.objects, [](const auto& entry) { return !entry.second->isStock(); });
}

void failWithInvalidObject()
{
    SetLastError(ERROR_INVALID_HANDLE);
}

BOOL DeleteObject(HGDIOBJ handle)
{
    const GdiObject* object = findGdiObject(handle);
    // A stock object stays in the table and the answer is still true. Any other is destroyed here,
    // after takeGdiObject has released the lock.
    return object && (object->isStock() || takeGdiObject(handle));
}

INT GetObjectW(HGDIOBJ handle, INT size, void* out)
{
    const GdiObject* object = findGdiObject(handle);
    return object ? object->describe(size, out) : 0;
}
