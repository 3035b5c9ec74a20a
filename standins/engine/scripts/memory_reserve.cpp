/*
 * Keeps 32 MiB of addresses mapped and unmaps them when an allocation fails, so that a retry may
 * find room. start() hooks this to operator new, the engine's out-of-memory callback and nursery
 * collections. They share one pointer, null while the reserve is given away.
 */
#include "standins/engine/scripts/memory_reserve.h"

#include <atomic>
#include <js/GCAPI.h>
#include <js/Interrupt.h>
#include <js/MemoryCallbacks.h>
#include <new>
#include <sys/mman.h>

namespace VxScript::MemoryReserve {

namespace {

// It is never written to, so it takes addresses only.
constexpr std::size_t kSize = 32u << 20;
std::atomic<void*> reserve = nullptr;

JSContext* user = nullptr;

bool give()
{
    // The exchange hands the pointer to one caller alone, so two threads that fail together do not
    // unmap it twice.
    void* const memory = reserve.exchange(nullptr);
    return memory && munmap(memory, kSize) == 0;
}

bool giveAndStop()
{
    const bool isGiven = give();
    if (isGiven)
        JS_RequestInterruptCallback(user);
    return isGiven;
}

// The objects that stay need another place. Without one, the library would end the process.
void lendToCollection(JSContext* context, JS::GCNurseryProgress progress, JS::GCReason)
{
    if (progress == JS::GCNurseryProgress::GC_NURSERY_COLLECTION_START)
        give();
    else if (!fill())
        JS_RequestInterruptCallback(context);
}

}

void start(JSContext* context)
{
    user = context;
    fill();
    // Returning makes operator new try again; once the reserve is gone, throwing ends that loop.
    std::set_new_handler([] {
        if (!giveAndStop())
            throw std::bad_alloc();
    });
    JS::SetOutOfMemoryCallback(
        context, [](JSContext*, void*) { giveAndStop(); }, nullptr);
    JS::SetGCNurseryCollectionCallback(context, lendToCollection);
}

bool fill()
{
    if (reserve)
        return true;
    void* const memory = mmap(nullptr, kSize, PROT_NONE, MAP_PRIVATE | MAP_ANONYMOUS | MAP_NORESERVE, -1, 0);
    if (memory == MAP_FAILED)
        return false;
    reserve = memory;
    return true;
}

}
