/*
 * Keeps a doubly linked list of guards in each guarded object, headed by m_guards, so that a dying
 * object can clear the pointers of those still watching it.
 */
#include "framework/core/alive_guard.h"

namespace Zalmo {

Guarded::~Guarded()
{
    loseGuards();
}

void Guarded::loseGuards()
{
    // Each unwatch() takes the first guard off the list, which ends the loop.
    while (m_guards)
        m_guards->unwatch();
}

void AliveGuardBase::watch(const Guarded* object)
{
    if (!object)
        return;
    m_object = object;
    m_next = object->m_guards;
    if (m_next)
        m_next->m_previous = this;
    object->m_guards = this;
}

void AliveGuardBase::unwatch()
{
    if (!m_object)
        return;
    (m_previous ? m_previous->m_next : m_object->m_guards) = m_next;
    if (m_next)
        m_next->m_previous = m_previous;
    m_object = nullptr;
    m_previous = m_next = nullptr;
}

}
