#include "framework/core/view_keeper.h"

#include "framework/core/lasting.h"
#include "framework/core/messages/messenger.h"
#include <vector>

namespace Zalmo {

namespace {

std::vector<CMessenger*>& discardedViews()
{
    return lasting<[] { return std::vector<CMessenger*>(); }>();
}

}

void CViewKeeper::discard(CMessenger& view)
{
    const CViewKeeper keeper;
    try {
        discardedViews().push_back(&view);
        s_hasDiscarded = true;
    } catch (const std::bad_alloc&) {
        // Its memory is lost, which is better than the end of the program.
    }
}

void CViewKeeper::freeViews()
{
    std::vector<CMessenger*>& views = discardedViews();
    while (!views.empty()) {
        CMessenger* view = views.back();
        views.pop_back();
        // The memory begins with the whole object, not with its messenger.
        void* memory = dynamic_cast<void*>(view);
        view->~CMessenger();
        ::operator delete(memory);
    }
    s_hasDiscarded = false;
}

}
