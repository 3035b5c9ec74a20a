#pragma once

#include "standins/windows/drawing/region.h"
#include <vector>

// A row of pixels that becomes longer or shorter on its way from one place to another.
struct Stretch
{
    INT from;
    INT fromSize;
    INT to;
    INT toSize;

    struct Run
    {
        INT start;
        INT end;
    };

    INT toTarget(INT place) const;
    // Which pixels make each one of the target from `start` to `end`: all that it stands for, or the middle
    // one. Only those between `first` and `last` are there.
    std::vector<Run> runs(INT start, INT end, INT first, INT last, bool isMean) const;
};

// The same in both directions.
struct StretchedBox
{
    Stretch across;
    Stretch down;

    StretchedBox(const RECT& from, const RECT& to)
        : across { from.left, from.right - from.left, to.left, to.right - to.left }
        , down { from.top, from.bottom - from.top, to.top, to.bottom - to.top }
    {
    }

    bool changesSize() const { return across.fromSize != across.toSize || down.fromSize != down.toSize; }
    RECT toTarget(const RECT& area) const
    {
        return { across.toTarget(area.left), down.toTarget(area.top), across.toTarget(area.right),
            down.toTarget(area.bottom) };
    }
};
