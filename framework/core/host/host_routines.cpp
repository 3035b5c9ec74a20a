#include "framework/core/host/host_routines.h"

namespace Zalmo::HostRoutines {

namespace {

constexpr Routine<HostMemoryHandle(int32_t size)> newHandle { &CLumivorexPlugin::getHandleProcs, 0 };
constexpr Routine<void(HostMemoryHandle)> disposeForeignHandle { &CLumivorexPlugin::getHandleProcs, 7 };
constexpr Routine<HostResult(int32_t size, HostBufferHandle*)> newBuffer { &CLumivorexPlugin::getBufferProcs,
    0 };

template <class Handle> Handle requireMemory(Handle handle)
{
    constexpr HostResult kMemoryFull = -108;
    if (!handle)
        throw CLumivorexError(kMemoryFull);
    return handle;
}

}

HostMemoryHandle makeHandle(CLumivorexPlugin& plugin, int32_t size)
{
    return newHandle.find(plugin) ? requireMemory(newHandle(plugin, size)) : nullptr;
}

void disposeRegularHandle(CLumivorexPlugin& plugin, HostMemoryHandle handle)
{
    (disposeForeignHandle.find(plugin) ? disposeForeignHandle : disposeHandle)(plugin, handle);
}

HostBufferHandle makeBuffer(CLumivorexPlugin& plugin, int32_t size)
{
    if (!newBuffer.find(plugin))
        return nullptr;
    HostBufferHandle buffer = nullptr;
    newBuffer(plugin, size, &buffer);
    return requireMemory(buffer);
}

}
