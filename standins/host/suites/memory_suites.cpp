/*
 * Gives plug-ins blocks of memory behind handles, each block being a std::string in the handle
 * tables. A block is made, locked for its address and finally disposed of; unlocking does nothing.
 */
#include "standins/host/suites/handles.h"
#include "standins/host/suites/suite_calls.h"
#include "standins/host/suites/suite_table.h"
#include <unistd.h>

namespace host {

namespace {

HostMemoryHandle makeMemory(int32_t size)
{
    HostMemoryHandle memory = nullptr;
    // A negative size gives a null handle, as running out of memory does. New memory is zeroed.
    if (size >= 0)
        answer([&] { memory = handles().memory.add(std::string(size, '\0')); });
    return memory;
}

template <class Handle> void dispose(Handle handle)
{
    freeHandle(handle);
}

void* lock(HostMemoryHandle memory)
{
    void* data = nullptr;
    // The address holds until the handle is disposed of, since values keep their slot while others
    // are added.
    answer([&] { data = valueOf(memory).data(); });
    return data;
}

// Memory never moves.
void unlock(HostMemoryHandle) { }

// A refused handle gives 0, just like an empty block.
int32_t getSize(HostMemoryHandle memory)
{
    int32_t size = 0;
    answer([&] { size = static_cast<int32_t>(valueOf(memory).size()); });
    return size;
}

constexpr HostHandleSuite kHandleSuite = {
    .make = makeMemory,
    .dispose = dispose,
    .disposeAlias = dispose,
    .lock = lock,
    .unlock = unlock,
    .getSize = getSize,
};

HostResult getFreeSpace(uint64_t* bytes)
{
    *bytes = static_cast<uint64_t>(sysconf(_SC_AVPHYS_PAGES)) * sysconf(_SC_PAGESIZE);
    return 0;
}

constexpr HostBufferSuite kBufferSuite = {
    .getFreeSpace = getFreeSpace,
};

}

std::span<const SuiteRow> memorySuites()
{
    static constexpr SuiteRow rows[] = {
        { HostHandleSuite::kName, 2, &kHandleSuite },
        { HostBufferSuite::kName, 2, &kBufferSuite },
    };
    return rows;
}

}
