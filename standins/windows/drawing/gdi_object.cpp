/*
 * Keeps the one table that turns handles into shared GDI objects, guarded by a mutex. Adding gives
 * a new handle, finding and holding look it up, and taking removes it; whoever still shares the
 * object keeps it alive after that. Stock objects can be found, but are neither taken nor counted.
 * A failed lookup leaves its reason in the last error.
 */
#include "standins/windows/drawing/gdi_object.h"

#include "standins/windows/errors.h"
#include "standins/windows/gdi_objects.h"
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

    struct Entry
    {
        std::shared_ptr<GdiObject> object;
        bool isStock;
    };

    HGDIOBJ add(std::shared_ptr<GdiObject> object, bool isStock)
    {
        std::lock_guard guard(lock);
        // The first handle is 0x20004, and the counter only goes up by 4, so a deleted handle
        // can't come to name a newer object.
        const HGDIOBJ handle = reinterpret_cast<HGDIOBJ>(lastHandle += 4);
        entries.emplace(handle, Entry { std::move(object), isStock });
        return handle;
    }

    template <class Condition> std::size_t count(Condition condition)
    {
        // The condition runs under the lock, which is not recursive, so it must not call back into
        // the table.
        std::lock_guard guard(lock);
        return std::ranges::count_if(
            entries, [&](const auto& entry) { return !entry.second.isStock && condition(entry.second); });
    }

    std::mutex lock;
    std::unordered_map<HGDIOBJ, Entry> entries;
    UINT_PTR lastHandle = 0x20000;
};

}

HGDIOBJ addGdiObject(std::shared_ptr<GdiObject> object)
{
    return GdiObjectTable::instance().add(std::move(object), false);
}

HGDIOBJ addStockObject(std::shared_ptr<GdiObject> object)
{
    return GdiObjectTable::instance().add(std::move(object), true);
}

GdiObject* findGdiObject(HGDIOBJ handle)
{
    // The shared pointer ends here: the result is valid only while the table or another owner
    // keeps the object.
    return holdGdiObject(handle).get();
}

std::shared_ptr<GdiObject> holdGdiObject(HGDIOBJ handle)
{
    GdiObjectTable& table = GdiObjectTable::instance();
    std::lock_guard guard(table.lock);
    const auto found = table.entries.find(handle);
    if (found != table.entries.end())
        return found->second.object;
    failWithInvalidObject();
    return nullptr;
}

std::shared_ptr<GdiObject> takeGdiObject(HGDIOBJ handle)
{
    GdiObjectTable& table = GdiObjectTable::instance();
    std::lock_guard guard(table.lock);
    const auto found = table.entries.find(handle);
    if (found == table.entries.end() || found->second.isStock) {
        failWithInvalidObject();
        return nullptr;
    }
    // Moved out before the entry is erased, and returned, so that the object's destructor runs
    // after the lock is released.
    auto taken = std::move(found->second.object);
    table.entries.erase(found);
    return taken;
}

std::size_t countGdiObjects()
{
    return GdiObjectTable::instance().count([](const auto&) { return true; });
}

std::size_t countGdiObjects(GdiKind kind)
{
    return GdiObjectTable::instance().count(
        [kind](const auto& entry) { return entry.object->kind() == kind; });
}

Refusal refuse()
{
    SetLastError(ERROR_INVALID_PARAMETER);
    return {};
}

void failWithInvalidObject()
{
    SetLastError(ERROR_INVALID_HANDLE);
}
