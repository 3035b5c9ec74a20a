#pragma once

#include "standins/windows/scroll.h"

struct ScrollRange
{
    INT low = 0;
    INT high = 100;
    UINT page = 0;
    INT position = 0;
    INT trackPosition = 0;
};

// Both look only at what fMask names. The page and the position are kept within the range.
void changeRange(ScrollRange& range, const SCROLLINFO& info);
void readRange(const ScrollRange& range, SCROLLINFO& info);
