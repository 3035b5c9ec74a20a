#pragma once

#include "standins/windows/types.h"

namespace Zalmo {

// A window that could not be painted would stay blank. True when all of it is painted once more, soon; false
// when that has failed, too.
bool paintOnceMore(HWND window);
// Closing the message about it brings the next painting, which may fail as well: each failure that stays is
// reported once. False the first time.
bool isFailureKnown(HWND window);
void forgetUnpainted(HWND window);

}
