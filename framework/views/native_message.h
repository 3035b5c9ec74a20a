#pragma once

#include "standins/windows/types.h"

namespace Zalmo {

// A message of the system on its way through a window or a native control.
struct CNativeMessage
{
    UINT message;
    WPARAM wParam;
    LPARAM lParam;
};

}
