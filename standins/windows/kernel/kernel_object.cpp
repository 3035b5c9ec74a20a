/*
 * Keeps the table that leads from handles to shared objects. openHandle enters an object,
 * findObject lends it out and closeHandle takes it from the table; one lock guards both the map
 * and the counter.
 */
#include "standins/windows/kernel/kernel_object.h"

#include "standins/windows/errors.h"
#include "standins/windows/files.h"
#include <mutex>
#include <unordered_map>

namespace {

struct HandleTable
{
    std::mutex lock;
    std::unordered_map<HANDLE, std::shared_ptr<KernelObject>> objects;
    UINT_PTR last = 0;

    // Never destroyed: handles are still closed while the process ends.
    static HandleTable& instance()
    {
        static auto& table = *new HandleTable;
        return table;
    }
};

}

BOOL KernelObject::read(void*, DWORD, DWORD&)
{
    failWithInvalidHandle();
    return FALSE;
}

BOOL KernelObject::write(const void*, DWORD, DWORD&)
{
    failWithInvalidHandle();
    return FALSE;
}

HANDLE openHandle(std::shared_ptr<KernelObject> object)
{
    HandleTable& table = HandleTable::instance();
    std::lock_guard guard(table.lock);
    // Handles run 4, 8, 12 and so on. Null is not given out first, and the number of a closed
    // handle is not taken up again by the next object.
    const HANDLE handle = reinterpret_cast<HANDLE>(table.last += 4);
    table.objects.emplace(handle, std::move(object));
    return handle;
}

bool closeHandle(HANDLE handle)
{
    HandleTable& table = HandleTable::instance();
    std::unique_lock guard(table.lock);
    const auto closed = table.objects.extract(handle);
    // The lock must be released by hand: closed is destroyed before guard, and with it perhaps the
    // object. Its destructor may take long, as that of a mailslot does, or close handles itself.
    guard.unlock();
    return !closed.empty();
}

std::shared_ptr<KernelObject> findObject(HANDLE handle)
{
    HandleTable& table = HandleTable::instance();
    std::lock_guard guard(table.lock);
    const auto found = table.objects.find(handle);
    // The caller gets a share of its own, so the object outlives a CloseHandle from another
    // thread.
    return found == table.objects.end() ? nullptr : found->second;
}

void failWithInvalidHandle()
{
    SetLastError(ERROR_INVALID_HANDLE);
}

BOOL CloseHandle(HANDLE handle)
{
    if (closeHandle(handle))
        return TRUE;
    failWithInvalidHandle();
    return FALSE;
}
