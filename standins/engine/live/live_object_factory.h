#pragma once

#include "standins/engine/live_object.h"

namespace VxCore {

struct Factory
{
    Ref<LiveObject> prototype;
    uint32_t naming;
    const char* helpText;
};

// Those of all classes with names of that form, in the order of their names.
std::vector<Factory> getFactories(uint32_t naming);

}
