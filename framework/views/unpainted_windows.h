#pragma once

#include "framework/core/values/rect.h"
#include "standins/windows/types.h"

namespace Zalmo {

// A window whose area could not be painted would stay blank there. True when all of it is painted once more,
// soon; false when that has failed, too.
bool paintOnceMore(HWND window, const CRect& area = {});
// Closing the message about it brings the next painting, which may fail as well: each failure that stays is
// reported once. False the first time.
bool isFailureKnown(HWND window);
// What is painted all the time, such as a progress bar, says nothing about the rest of its window.
void forgetUnpainted(HWND window, const CRect& painted = {});

}
