#pragma once

#include "toolkit/engine_types.h"

namespace Vantix {

// The mouse and the keys while an element draws itself.
struct DrawState
{
    bool isMouseOver = false;
    bool isLeftButtonPressed = false;
    bool isMiddleButtonPressed = false;
    bool isRightButtonPressed = false;
    bool hasFocus = false;
    // The bits of the keys that are held, and of the locks that are on.
    uint32_t modifierKeys = 0;
    uint32_t lockKeys = 0;
};

// As the handler of "onDraw" gets it.
Ref<LiveObject> newDrawStateObject(const DrawState& state);

}
