#pragma once

#include <cstddef>

namespace Zalmo {

class CMessenger;

// While one exists, a view that is deleted leaves the tree at once, but its memory stays until the last
// keeper has gone. What is asked of such a view does nothing: it is out of sight, inactive, and has no
// window, no parent and no children.
//
// Every operation of a messenger and of a view that runs hooks holds one, and so does whatever leads into the
// views: the window procedures and the trackers. So a hook or a handler goes on to its end in a view that a
// script has removed meanwhile.
class CViewKeeper
{
public:
    CViewKeeper() { ++s_count; }
    ~CViewKeeper()
    {
        if (--s_count == 0 && s_hasDiscarded)
            freeViews();
    }
    CViewKeeper(const CViewKeeper&) = delete;
    CViewKeeper& operator=(const CViewKeeper&) = delete;

private:
    friend class CView;
    // The view has left the tree. It is freed now or later.
    static void discard(CMessenger& view);
    static void freeViews();

    static inline std::size_t s_count = 0;
    static inline bool s_hasDiscarded = false;
};

}
