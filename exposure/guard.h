#pragma once

#include "standins/engine/error.h"
#include <new>

namespace Plexa {

// Runs what may throw where the engine calls, and turns the exception into a result code: the entry pushed
// last. The whole error goes into the engine's slot.
template <class Operation> int guarded(VxCore::Error* error, Operation operation)
{
    try {
        operation();
        return VxCore::kDone;
    } catch (const VxCore::Error& thrown) {
        if (error && thrown.getCode())
            *error = thrown;
        return thrown.getCode();
    } catch (const std::bad_alloc&) {
        return VxCore::kOutOfMemory;
    } catch (...) {
        return VxCore::kFailed;
    }
}

// The same where the engine only learns that it failed.
template <class Operation> int guarded(Operation operation)
{
    try {
        operation();
        return VxCore::kDone;
    } catch (...) {
        return VxCore::kFailed;
    }
}

}
