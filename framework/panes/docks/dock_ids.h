#pragma once

#include "framework/core/values/object_id.h"
#include <algorithm>

namespace Zalmo {

// Docks and their tabs have ids by their places, from reserved runs. Those beyond the end of a run share the
// last one.
constexpr uint32_t kLastIdInRun = 99;

constexpr CObjID idInRun(CObjID first, uint32_t index)
{
    return CObjID::fromNumber(first.number() + std::min(index, kLastIdInRun));
}

constexpr bool isInRun(CObjID id, CObjID first)
{
    return id.isInRange(first, idInRun(first, kLastIdInRun));
}

}
