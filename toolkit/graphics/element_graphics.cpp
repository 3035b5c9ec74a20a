#include "toolkit/graphics/element_graphics.h"

namespace Vantix {

Ref<LiveObject> newElementGraphics(ElementBase&)
{
    return nullptr;
}

}
