#include "framework/core/process/service.h"

namespace Zalmo {

namespace {

// A plain pointer, for holders may live before main and after it.
CService* newest = nullptr;

}

void CService::destroyAll()
{
    while (newest) {
        CService& service = *newest;
        service.leaveList();
        service.destroy();
    }
}

void CService::becomeNewest()
{
    leaveList();
    m_next = newest;
    newest = this;
}

void CService::leaveList()
{
    for (CService** link = &newest; *link; link = &(*link)->m_next)
        if (*link == this) {
            *link = m_next;
            break;
        }
    m_next = nullptr;
}

}
