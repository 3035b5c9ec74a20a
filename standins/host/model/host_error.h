#pragma once

#include "standins/host/types.h"
#include <string>

namespace host {

enum HostError : HostResult {
    kCancelled = -128,
    kFreedHandle = -111,
    kNullHandle = -109,
    kMemoryFull = -108,
    kBadParameter = -50,
    kFileNotFound = -43,
    kFailed = -1,
    kNoSuchValue = 1,
    kWrongType = 2,
    kNoSuchObject = 3,
    kUnknownEvent = 4,
    kNotAvailable = 5,
};

// Thrown where the editor refuses something and caught at its edge, where it becomes a result and, for a
// played event, the text of the answer.
struct Refusal
{
    HostResult result;
    std::u16string message = {};
};

}
