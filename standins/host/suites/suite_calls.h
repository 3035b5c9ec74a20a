#pragma once

#include "standins/host/suites/handles.h"
#include <new>

namespace host {

// Runs what a suite function does. No exception crosses into the plug-in: it gets the result.
template <class Action> HostResult answer(Action action) noexcept
{
    try {
        action();
        return 0;
    } catch (const Refusal& refusal) {
        return refusal.result;
    } catch (const std::bad_alloc&) {
        return kMemoryFull;
    } catch (...) {
        return kFailed;
    }
}

template <class Handle> HostResult makeHandle(Handle* out)
{
    return answer([&] { *out = handles().of(Handle()).add({}); });
}

template <class Handle> HostResult freeHandle(Handle handle)
{
    return answer([&] { handles().of(handle).take(handle); });
}

}
