#pragma once

#include "framework/core/host/lumivorex_error.h"
#include "framework/core/host/lumivorex_plugin.h"
#include <type_traits>

// The host's memory, and the resources of the plug-in's file.
namespace Zalmo::HostRoutines {

template <class Signature> struct Routine;

// A routine in one of the host's records, called like a function. Where the host has none it answers nothing:
// 0, false or null. An error that it reports is thrown.
template <class Result, class... Arguments> struct Routine<Result(Arguments...)>
{
    const HostRoutineRecord* (CLumivorexPlugin::*getRecord)();
    int16_t place;

    Result operator()(CLumivorexPlugin& plugin, Arguments... arguments) const
    {
        const auto routine = find(plugin);
        if (!routine)
            return Result();
        if constexpr (std::is_same_v<Result, HostResult>) {
            if (const HostResult result = routine(arguments...))
                throw CLumivorexError(result);
            return 0;
        } else {
            return routine(arguments...);
        }
    }

    // Null where the host has none.
    auto find(CLumivorexPlugin& plugin) const -> Result (*)(Arguments...)
    {
        const HostRoutineRecord* record = (plugin.*getRecord)();
        if (!record || record->count <= place)
            return nullptr;
        return reinterpret_cast<Result (*const*)(Arguments...)>(record + 1)[place];
    }
};

enum class MoveHigh : uint8_t { No, Yes };

// Throws when the host has no memory left.
HostMemoryHandle makeHandle(CLumivorexPlugin& plugin, int32_t size);
// For a handle of the system's own kind. Older hosts dispose of all handles alike.
void disposeRegularHandle(CLumivorexPlugin& plugin, HostMemoryHandle handle);
constexpr Routine<void(HostMemoryHandle)> disposeHandle { &CLumivorexPlugin::getHandleProcs, 1 };
constexpr Routine<int32_t(HostMemoryHandle)> getHandleSize { &CLumivorexPlugin::getHandleProcs, 2 };
constexpr Routine<HostResult(HostMemoryHandle, int32_t size)> setHandleSize {
    &CLumivorexPlugin::getHandleProcs, 3
};
constexpr Routine<void*(HostMemoryHandle, MoveHigh)> lockHandle { &CLumivorexPlugin::getHandleProcs, 4 };
constexpr Routine<void(HostMemoryHandle)> unlockHandle { &CLumivorexPlugin::getHandleProcs, 5 };
constexpr Routine<void(int32_t size)> recoverSpace { &CLumivorexPlugin::getHandleProcs, 6 };

// Throws when the host has no memory left.
HostBufferHandle makeBuffer(CLumivorexPlugin& plugin, int32_t size);
constexpr Routine<void*(HostBufferHandle, MoveHigh)> lockBuffer { &CLumivorexPlugin::getBufferProcs, 1 };
constexpr Routine<void(HostBufferHandle)> unlockBuffer { &CLumivorexPlugin::getBufferProcs, 2 };
constexpr Routine<void(HostBufferHandle)> freeBuffer { &CLumivorexPlugin::getBufferProcs, 3 };
constexpr Routine<int32_t()> getBufferSpace { &CLumivorexPlugin::getBufferProcs, 4 };

constexpr Routine<uint32_t(HostID type)> countResources { &CLumivorexPlugin::getResourceProcs, 0 };
constexpr Routine<HostMemoryHandle(HostID type, int16_t index)> getResource {
    &CLumivorexPlugin::getResourceProcs, 1
};
constexpr Routine<void(HostID type, int16_t index)> deleteResource { &CLumivorexPlugin::getResourceProcs, 2 };
constexpr Routine<HostResult(HostID type, HostMemoryHandle)> addResource {
    &CLumivorexPlugin::getResourceProcs, 3
};

}
