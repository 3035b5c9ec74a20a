#include "toolkit/layout/auto_layout_manager.h"

namespace Vantix {

Ref<LiveObject> newAutoLayoutManager(ElementBase&)
{
    return newObject<LiveObject>("AutoLayoutManager");
}

}
