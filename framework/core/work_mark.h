#pragma once

#include "framework/core/alive_guard.h"

namespace Zalmo {

// Sets a flag of an object as long as its work is on the stack, the report of a failure included. The work
// may run a loop, in which the object's turn comes again, and it may delete the object.
template <class T> class WorkMark
{
public:
    WorkMark(T& object, bool T::*isAtWork)
        : m_object(object)
        , m_isAtWork(isAtWork)
    {
        object.*isAtWork = true;
    }
    WorkMark(const WorkMark&) = delete;
    WorkMark& operator=(const WorkMark&) = delete;
    ~WorkMark()
    {
        if (m_object)
            m_object.get()->*m_isAtWork = false;
    }

private:
    const AliveGuard<T> m_object;
    bool T::*const m_isAtWork;
};

}
