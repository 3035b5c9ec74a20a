/*
 * Counts the living keepers and collects discarded views; when the count falls to zero, the views
 * are destroyed and freed, which happens at once for a view discarded with no other keeper around.
 */
#include "framework/views/view_keeper.h"

#include "framework/core/lasting.h"
#include "framework/views/view.h"

namespace Zalmo {

namespace {

constinit std::size_t keeperCount = 0;

std::vector<CView*>& discardedViews()
{
    return lasting<[] { return std::vector<CView*>(); }>();
}

}

CViewKeeper::CViewKeeper()
{
    ++keeperCount;
}

CViewKeeper::~CViewKeeper()
{
    if (--keeperCount > 0)
        return;
    std::vector<CView*>& views = discardedViews();
    while (!views.empty()) {
        CView* view = views.back();
        // Off the list first: a keeper inside the destructor would empty the same list.
        views.pop_back();
        // The memory begins with the whole object, not with its view.
        void* memory = dynamic_cast<void*>(view);
        view->~CView();
        ::operator delete(memory);
    }
}

void CViewKeeper::discard(CView& view)
{
    const CViewKeeper keeper;
    discardedViews().push_back(&view);
}

}
