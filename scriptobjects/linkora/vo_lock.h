#pragma once

#include "framework/core/critical_section.h"

namespace VxObjects {

// Base of what two threads may touch. An object never calls out while its lock is held: an answer, a handler
// or a search for a program may need the same object on another thread.
class VoLockable
{
protected:
    VoLockable() = default;
    ~VoLockable() = default;

private:
    friend class ObjectLock;
    mutable Zalmo::CCriticalSection m_lock;
};

// Holds the lock of an object for a scope. A thread may hold it more than once.
class ObjectLock
{
public:
    explicit ObjectLock(const VoLockable& object)
        : m_lock(object.m_lock)
    {
    }

private:
    Zalmo::CCriticalSection::Lock m_lock;
};

}
