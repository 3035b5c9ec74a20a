#pragma once

#include "standins/windows/com.h"

// Counts the references of what programs hold; a new object has one, which is its maker's.
template <class... Interfaces> class CountedObject : public Interfaces...
{
public:
    ULONG AddRef() override { return ++m_references; }
    ULONG Release() override
    {
        const ULONG left = --m_references;
        if (left == 0)
            delete this;
        return left;
    }

protected:
    virtual ~CountedObject() = default;

private:
    ULONG m_references = 1;
};
