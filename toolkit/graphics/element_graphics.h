#pragma once

#include "toolkit/engine_types.h"

namespace Vantix {

class ElementBase;

// The "graphics" of an element, for elements with a widget.
Ref<LiveObject> newElementGraphics(ElementBase& element);

}
