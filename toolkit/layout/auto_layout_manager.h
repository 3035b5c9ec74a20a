#pragma once

#include "toolkit/engine_types.h"

namespace Vantix {

class ElementBase;

// What a container has as its "layout" until a script gives it another.
Ref<LiveObject> newAutoLayoutManager(ElementBase& container);

}
