#pragma once

#include <cstddef>

namespace Zalmo {

class CView;

// While one exists, a view that somebody deletes leaves the tree at once, but its memory stays until the last
// keeper has gone. So an operation that calls out may go on to its end in a view that a script has removed
// meanwhile; an AliveGuard tells it to stop.
//
// Whatever leads into the views holds one: the window procedures, the trackers, walks through the tree.
class CViewKeeper
{
public:
    CViewKeeper();
    ~CViewKeeper();
    CViewKeeper(const CViewKeeper&) = delete;
    CViewKeeper& operator=(const CViewKeeper&) = delete;

private:
    friend CView;
    // The view has left the tree. It is freed now or later.
    static void discard(CView& view);
};

}
