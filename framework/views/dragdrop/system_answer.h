#pragma once

#include "framework/core/errors/reporter.h"
#include "framework/core/view_keeper.h"
#include "standins/windows/com.h"
#include <new>

namespace Zalmo {

// What an object of ours answers to the system while something is dragged: nothing is thrown through it. The
// user hears of a failure here.
template <class Work> HRESULT answerSystem(HRESULT whenReported, Work work)
{
    const CViewKeeper keeper;
    try {
        return work();
    } catch (const std::bad_alloc&) {
        return E_OUTOFMEMORY;
    } catch (...) {
        reportCurrentException();
        return whenReported;
    }
}

}
