#pragma once

#include "standins/engine/live_object.h"

namespace VxCore {

// The prototypes of all classes with names of that form, in the order of their names.
std::vector<Ref<LiveObject>> getFactories(uint32_t naming);

}
